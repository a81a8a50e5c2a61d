/*
 * Holds two popups about skills: a card that tells what a skill does at a level, and an offer to
 * buy skill points for diamonds. The offer reads its price and the purchases left each time it
 * enters the scene. Its buy button sends the request, and the popup stays until onPurchase reports
 * that the points have come.
 */
#include "Classes/UI/Heroes/SkillPopups.h"

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "engine/input/CCTouch.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

void AddSkillInfoLayer(const SKillBaseData *skill, int level) {
    if (!skill)
        return;
    if (CSkillInfoLayer *popup = showPopup<CSkillInfoLayer>())
        popup->SetSkillInfo(*skill, level);
}

void AddBuySkillPointsTipsLayer() {
    showFrontPopup<CBuySkillPointsTipsLayer>();
}

int skillPointPurchasesLeft() {
    const int allowed = CGameDataManager::getInstance().getVipResetTimes(SkillPointsReset);
    // Never below 0: with 3 allowed and 4 already bought, none is left.
    return std::max(allowed - CPlayer::getInstance().GetSkillPointsBuyTimes(), 0);
}

namespace Dunmarrow {

void CSkillInfoLayer::SetSkillInfo(const SKillBaseData &skill, int level) {
    constexpr std::uint32_t kLevelText = 162;
    auto *icon = find<ui::ImageView>(1);
    setSkillIcon(icon, &skill);
    find<ui::Label>(2, icon)->setText(skill.name);
    find<ui::Label>(3, icon)->setText(say(kLevelText, level));
    // Tag 1 is used twice: in the popup it is the icon, and within the icon it is the description.
    find<ui::Label>(1, icon)->setText(GetSkillDescription(&skill, level));
}

void CSkillInfoLayer::ccTouchEnded(CCTouch *touch, CCEvent *) {
    // In the layout's own coordinates, so the touch is converted first. The card reaches from 123
    // to 645 across and from 495 to 785 upwards.
    const CCRect card(123, 495, 522, 290);
    if (!card.containsPoint(m_layout->convertTouchToNodeSpace(touch)))
        close();
}

bool CBuySkillPointsTipsLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/skill_buy_tips.json", kDetailPriority))
        return false;
    onTap(4, [this] { buy(); });
    onTap(5, [this] { close(); });
    return true;
}

void CBuySkillPointsTipsLayer::onEnter() {
    CFilterLayer::onEnter();
    RefreshBuyInfo();
}

void CBuySkillPointsTipsLayer::RefreshBuyInfo() {
    const SResetPurchaseData *row = CGameDataManager::getInstance().getRestTimeBaseData(SkillPointsReset);
    // Kept in m_price so that buy checks and reports the same price that the player sees. Without
    // a row it is 0.
    m_price = row ? row->costAfter(CPlayer::getInstance().GetSkillPointsBuyTimes()) : 0;
    find<ui::Label>(6)->setText(std::to_string(m_price));
    find<ui::Label>(7)->setText(std::to_string(skillPointPurchasesLeft()));
}

void CBuySkillPointsTipsLayer::buy() {
    constexpr int kForSkillPoints = 4;
    constexpr std::uint32_t kNoPurchaseLeftText = 77;
    // Too few diamonds close the popup, while a used-up allowance only gives a message and leaves
    // it open.
    if (!canPayDiamonds(m_price))
        return close();
    if (skillPointPurchasesLeft() < 1)
        return ShowTipsMessage(GetString(kNoPurchaseLeftText));
    onDiamondConsume(kForSkillPoints, m_price);
    SendRequestAndWait(kBuyAgain, std::uint8_t{SkillPointsReset});
}

void CBuySkillPointsTipsLayer::onPurchase(int kind) {
    // Purchases of other kinds are reported here as well. A popup that has already left its parent
    // isn't closed again.
    if (kind == SkillPointsReset && getParent())
        close();
}

} // namespace Dunmarrow
