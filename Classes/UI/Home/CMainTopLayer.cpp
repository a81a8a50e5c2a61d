/*
 * Shows the player's level, experience, money, stamina and battle value in a bar that screens hand
 * on to each other, and shortens large amounts for it. init() looks the widgets up once, and the
 * refreshing methods then write into them what CPlayer holds at that moment. onEnter() and each
 * observed change lead to RefreshInfo(), while a change of stamina alone goes only to
 * RefreshTili(). Taps lead on to the player's details, the stamina offer and the shops.
 */
#include "Classes/UI/Home/CMainTopLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Home/PurchaseTips.h"
#include "Classes/UI/Home/sharedBar.h"
#include "Classes/UI/Menu/CSelf_RoleInfoLayer.h"
#include "Classes/UI/Shops/ShopScreens.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

void AddMainTopLayer(CCNode *screen) {
    Dunmarrow::attachSharedBar<Dunmarrow::CMainTopLayer>(screen);
}

void RemoveMainTopLayer() {
    // The cleanup ends what still moves on the bar. The bar itself is kept, and the next
    // AddMainTopLayer() brings the same one back.
    Dunmarrow::detachSharedBar<Dunmarrow::CMainTopLayer>(true);
}

static std::string inTenThousands(std::int32_t value) {
    constexpr std::int32_t kWan = 10'000, kYi = 100'000'000;
    // What is left below ten thousand is dropped, and a part that is zero isn't written: 123,456
    // gives 12万, 250,000,000 gives 2亿5000万, 100,000,000 just 1亿. Below 10,000 the text would be
    // empty, which FormatLargeNumber() rules out with its limit.
    const std::int32_t high = value / kYi, low = value % kYi / kWan;
    return (high > 0 ? std::to_string(high) + "亿" : "") + (low > 0 ? std::to_string(low) + "万" : "");
}

// Millions keep up to two places behind the point. Nothing is rounded up: it would show more than there is to spend.
static std::string inThousands(std::int32_t value, const char *thousand, const char *million) {
    constexpr std::int32_t kThousand = 1'000, kMillion = 1'000'000;
    if (value < kMillion)
        return std::to_string(value / kThousand) + thousand;
    // The whole division cuts the third place off before floating point comes in: 1,239,999 gives
    // 123 and so 1.23. %g leaves out zeros at the end, so 1,500,000 is 1.5, and its six digits
    // suffice for the largest value, 2147.48.
    const std::int32_t hundredths = value / (kMillion / 100);
    return formatString("%g%s", hundredths / 100.0, million);
}

std::string FormatLargeNumber(std::int32_t value) {
    constexpr std::int32_t kLarge = 100'000;
    constexpr const char *kThousand = "千", *kMillion = "百万";
    if (value < kLarge)
        return std::to_string(value);
    const char *thousand = GetWord(kThousand);
    // This compares addresses, not letters. GetWord() handing back the very pointer it was given
    // means that there is no other word, so the same constant must be used in both places.
    return thousand == kThousand ? inTenThousands(value) : inThousands(value, thousand, GetWord(kMillion));
}

namespace Dunmarrow {

bool CMainTopLayer::init() {
    if (!initializeLayerFromJsonFileWithPriority("json/topinfolayer.json", 0))
        return false;
    auto *panel = find<ui::ImageView>(3);
    m_expBar = find<ui::LoadingBar>(1, panel);
    m_diamonds = find<ui::Label>(2, panel);
    m_gold = find<ui::Label>(3, panel);
    m_stamina = find<ui::Label>(4, panel);
    m_exp = find<ui::Label>(5, panel);
    m_name = find<ui::Label>(7, panel);
    m_head = find<ui::ImageView>(13, panel);
    m_level = find<ui::Label>(14, panel);
    m_battleValue = find<ui::LabelAtlas>(2);
    m_vip = {.sign = find<ui::ImageView>(9), .digits = {find<ui::ImageView>(11), find<ui::ImageView>(10)}};

    onTap(m_head, AddSelfRoleInfoLayer);
    onTap(4, [this] { buyStamina(); });
    auto *recharge = onTap(7, [this] { showRechargeShopLayer(this, false); });
    onTap(8, showMoneyProductLayer);
    m_rechargeGlint.show(recharge, 0, kRechargeEffect, CCPointZero);
    m_expBar->setPercent(0);
    return true;
}

void CMainTopLayer::onEnter() {
    CGameBaseLayer::onEnter();
    RefreshInfo();
}

void CMainTopLayer::SetLayerTouchEnabled(bool enabled) {
    m_touchGroup->setTouchEnabled(enabled);
}

void CMainTopLayer::onPlayerChanged() {
    // A bar that isn't running can let the change pass, as onEnter() reads everything anew.
    if (IsLayoutRunning())
        RefreshInfo();
}

void CMainTopLayer::RefreshInfo() {
    const CPlayer &player = CPlayer::getInstance();
    const bool isLastLevel = player.GetLevel() >= CGameDataManager::getInstance().GetMaxPlayerLvl();
    // On the last level the needed amount stands for both numbers, so the bar is full.
    const int nextLevel = player.GetPlayerBaseData()->exp, exp = isLastLevel ? nextLevel : player.GetExp();
    // What a task has brought beyond the next level waits there for a battle.
    m_expBar->setPercent(nextLevel > 0 ? wholeOf(float(std::min(exp, nextLevel)) / float(nextLevel) * 100) : 0);
    m_exp->setText(formatString("%d/%d", exp, nextLevel));
    m_head->loadTexture(GetPlayerHeadPicture());
    m_battleValue->setStringValue(std::to_string(player.GetDeckBattleValue()));
    RefreshTili();
    m_name->setText(player.GetPlayerName());
    m_level->setText(std::to_string(player.GetLevel()));
    m_diamonds->setText(std::to_string(player.GetCurDiamond()));
    m_gold->setText(FormatLargeNumber(player.GetCurGold()));
    m_vip.show(player.GetVipLvl());
}

void CMainTopLayer::RefreshTili() {
    const CPlayer &player = CPlayer::getInstance();
    m_stamina->setText(formatString("%d/%d", player.GetCurTili(), player.GetTiliLimt()));
}

void CMainTopLayer::buyStamina() {
    constexpr std::uint32_t kNoMoreToday = 220;
    if (!AddTiLiTipsLayer())
        ShowTipsMessage(GetString(kNoMoreToday));
}

} // namespace Dunmarrow
