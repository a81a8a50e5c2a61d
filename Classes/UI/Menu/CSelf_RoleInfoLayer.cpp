/*
 * Fills the player's own page with name, money, level, battle value and stamina.
 * AddSelfRoleInfoLayer makes the page, fills it by RefreshInfo and only then puts it on stage,
 * where onEnter starts the stamina times. RefreshTiliInfo does nothing off stage, which is why the
 * times can't be filled any earlier.
 */
#include "Classes/UI/Menu/CSelf_RoleInfoLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Shops/ShopScreens.h"

using namespace orvel2d;
using Dunmarrow::CSelf_RoleInfoLayer;
using Dunmarrow::Data::CPlayer;

void AddSelfRoleInfoLayer() {
    if (CSelf_RoleInfoLayer::isOpen())
        return;
    CSelf_RoleInfoLayer *panel = CSelf_RoleInfoLayer::create();
    if (!panel)
        return;
    panel->RefreshInfo();
    Dunmarrow::Game::CRootScene::getInstance()->Add2ndNodeChild(panel);
}

namespace Dunmarrow {

bool CSelf_RoleInfoLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/roleinfolayer.json", kSecondPopupPriority))
        return false;
    m_name = find<ui::Label>(3);
    m_diamonds = find<ui::Label>(4);
    m_gold = find<ui::Label>(5);
    m_level = find<ui::Label>(8);
    m_stamina = find<ui::Label>(10);
    m_battleValue = find<ui::Label>(13);
    m_counting = find("counting");
    // Both times are looked up inside the counting widget, so hiding that widget hides them
    // together.
    m_nextPoint = find<ui::Label>(14, m_counting);
    m_untilFull = find<ui::Label>(15, m_counting);
    m_vip = {.sign = find<ui::ImageView>(17), .digits = {find<ui::ImageView>(18), find<ui::ImageView>(19)}};
    onTap(6, [this] { close(); });
    RefreshHeadIcon();
    return true;
}

void CSelf_RoleInfoLayer::onEnter() {
    CFilterLayer::onEnter();
    RefreshTiliInfo(true);
}

void CSelf_RoleInfoLayer::RefreshHeadIcon() {
    find<ui::ImageView>(16)->loadTexture(GetPlayerHeadPicture());
}

void CSelf_RoleInfoLayer::RefreshInfo() {
    const CPlayer &player = CPlayer::getInstance();
    m_name->setText(player.GetPlayerName());
    m_diamonds->setText(std::to_string(player.GetCurDiamond()));
    m_gold->setText(FormatLargeNumber(player.GetCurGold()));
    m_stamina->setText(formatString("%d/%d", player.GetCurTili(), player.GetTiliLimt()));
    m_level->setText(std::to_string(player.GetLevel()));
    m_battleValue->setText(std::to_string(player.GetDeckBattleValue()));
    m_vip.show(player.GetVipLvl());
    // The sign reacts to a tap only from VIP level 1 on.
    if (player.GetVipLvl() > 0)
        onTap(m_vip.sign, [this] {
            close();
            showVipPrivilegePage(nullptr, false);
        });
}

void CSelf_RoleInfoLayer::RefreshTiliInfo(bool refreshCount) {
    constexpr int kMinutesAPoint = 5;
    if (!isRunning())
        return;
    const CPlayer &player = CPlayer::getInstance();
    const int stamina = player.GetCurTili(), limit = player.GetTiliLimt();
    if (refreshCount)
        m_stamina->setText(formatString("%d/%d", stamina, limit));
    // Either the countdown or the "full" sign shows, never both. At or above the limit there is
    // nothing to count, so the times are left alone.
    m_counting->setVisible(stamina < limit);
    find("full")->setVisible(stamina >= limit);
    if (stamina >= limit)
        return;
    int minutes = 0, seconds = 0;
    player.GetCurTiliTickTime(minutes, seconds);
    // The point now under way has its own minutes, and each further one takes five. With 97 of 100
    // and 3:20 to go, that is 3 + 5 * 2 = 13 minutes, so 800 seconds are shown. Stamina below zero
    // counts as zero.
    const int minutesInAll = minutes + kMinutesAPoint * (limit - std::max(stamina, 0) - 1);
    m_nextPoint->setText(formatString("%d:%02d", minutes, seconds));
    m_untilFull->setText(clockText(minutesInAll * 60 + seconds));
}

} // namespace Dunmarrow
