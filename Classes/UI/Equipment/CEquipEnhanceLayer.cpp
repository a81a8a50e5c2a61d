/*
 * Shows a piece's level and value before and after the next level, and raises it for gold by one
 * level or by as many as levelsFor offers. A tap leads through SendEnhanceRequest, which checks
 * the piece and its price, to ApplyEnhance, which changes the local piece, redraws and starts the
 * rising texts. When they end, OnFlyActionEnd moves the novice guide on if it is waiting for that.
 * The piece is looked up through m_equip at each use, since it may be gone by then.
 */
#include "Classes/UI/Equipment/CEquipEnhanceLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/LevelOffer.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RisingTexts.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CEquip;
using Dunmarrow::Data::LevelOffer;
using Dunmarrow::Data::levelsFor;

void showEquipEnhanceLayer(const CEquip &equip) {
    Game::CRootScene::getInstance()->Add2ndNodeChild(CEquipEnhanceLayer::create(equip));
}

namespace Dunmarrow {

CEquipEnhanceLayer *CEquipEnhanceLayer::create(const CEquip &equip) {
    return createWith<CEquipEnhanceLayer>(&CEquipEnhanceLayer::initWithEquip, equip);
}

bool CEquipEnhanceLayer::initWithEquip(const CEquip &equip) {
    constexpr int kName = 3, kIcon = 4, kClose = 7, kOneLevel = 18, kAllAtOnce = 19;
    constexpr std::uint32_t kLevelText = 41;
    if (!initGrowth("json/equip_qianghualayer.json", kPopupPriority, kIcon, kName, equip))
        return false;
    setCaption("level", GetString(kLevelText));
    setCaption("value", battlePropName(equip.GetEquipProType()));
    m_level = {find("level"), {.before = 13, .arrow = 15, .after = 14}};
    m_value = {find("value"), {.before = 5, .arrow = 16, .after = 6}};
    m_level.blink();
    m_value.blink();
    m_oneLevel = onTap(kOneLevel, [this] { SendEnhanceRequest(false); });
    m_allAtOnce = onTap(kAllAtOnce, [this] { enhanceAllAtOnce(); });
    markGuideTarget(m_allAtOnce, kAllLevelsAtOnceStep);
    markGuideTarget(onTap(kClose, [this] { leave(); }), kCloseEnhancingStep);
    return true;
}

void CEquipEnhanceLayer::onEnter() {
    CEquipGrowthLayer::onEnter();
    RefreshEnhanceInfo();
    nextGuideStepIf(kAllLevelsAtOnceStep);
}

void CEquipEnhanceLayer::RefreshEnhanceInfo() {
    const CEquip *equip = m_equip.find();
    if (!equip)
        return;
    const int level = equip->GetLevel();
    // No price means that there is no further level. A piece at level 7 with a price shows 7 and
    // 8; without one it shows 7 twice, and both buttons give way to the "finished" widget.
    const std::optional<int> price = equip->priceOfLevel(level + 1);
    const CEquip::PropValues &values = equip->GetAllPropValue();
    // Only the part that grows with the level is replaced here; values[1] is added below as it
    // stands.
    const float next = price ? equip->GetBase()->GetBasePropValueByLvl(level + 1) : values[0];
    m_level.show(std::to_string(level), std::to_string(level + (price ? 1 : 0)));
    m_value.show(std::to_string(equip->GetRefinePropSum()), std::to_string(wholeOf(next + values[1])));

    setShown(m_oneLevel, price.has_value());
    setShown(m_allAtOnce, price.has_value());
    find("finished")->setVisible(!price);
    const LevelOffer all = levelsFor({equip});
    setPrice(m_oneLevel, Currency::Gold, price.value_or(0));
    setPrice(m_allAtOnce, Currency::Gold, all.price);
    find<ui::Label>("word", m_allAtOnce)->setText(all.levels > 1 ? say(kUpText, all.levels) : say(kMaxText));
}

bool CEquipEnhanceLayer::SendEnhanceRequest(bool isAllAtOnce) {
    CEquip *equip = m_equip.find();
    const std::optional<int> price = equip ? equip->priceOfLevel(equip->GetLevel() + 1) : std::nullopt;
    if (!price)
        return false;
    if (!equip->IsCanLevelUp()) {
        ShowTipsMessage(GetString(kPieceAtPlayersLevelText));
        return false;
    }
    // The request carries a flag and the piece's code but no number of levels. The offer is
    // therefore reckoned once, before the gold is spent, and the same offer gives both the price
    // and the levels that ApplyEnhance adds.
    const LevelOffer offer = isAllAtOnce ? levelsFor({equip}) : LevelOffer{1, *price};
    if (!SendRequestAndApply({.gold = offer.price}, kEnhanceEquip, std::uint8_t{isAllAtOnce}, equip->GetUniqueCode()))
        return false;
    ApplyEnhance(*equip, offer.levels);
    return true;
}

// The guide's pupil watches the texts rise; if nothing rises, the guide goes on at once.
void CEquipEnhanceLayer::enhanceAllAtOnce() {
    // Asked before checkNoviceGuideClickAt, after which the guide may already stand at another
    // step.
    const bool isGuided = isGuideStep(kAllLevelsAtOnceStep);
    checkNoviceGuideClickAt(kAllLevelsAtOnceStep);
    const bool isSent = SendEnhanceRequest(true);
    // The delay layer put up here stays until OnFlyActionEnd takes it away, so that method has to
    // run even if the popup is left early.
    if (isGuided && isSent)
        AddNetDelayLayer(false);
    else if (isGuided)
        nextGuideStepIf(kPieceRisingStep);
}

void CEquipEnhanceLayer::ApplyEnhance(CEquip &equip, int levels) {
    countForTask(kEquipLevelTask, levels);
    // The level is set before anything is redrawn, since the screens read it from the piece. If
    // the piece gains 12 a level and rises by 3, the text below tells of 36.
    equip.SetLevel(equip.GetLevel() + levels);
    showGrowthBelow();
    RefreshEnhanceInfo();
    celebrate(kLevelUpText, {propChangeText(equip.GetEquipProType(), equip.GetModifyPropValue() * levels)},
              [this] { OnFlyActionEnd(); });
}

void CEquipEnhanceLayer::OnFlyActionEnd() {
    if (!isGuideStep(kPieceRisingStep))
        return;
    RemoveNetDelayLayer();
    nextGuideStepIf(kPieceRisingStep);
}

void CEquipEnhanceLayer::leave() {
    // Comes before the check of the closing step, because the guide has to get past
    // kPieceRisingStep first. Outside that step it does nothing.
    OnFlyActionEnd(); // the texts go too
    checkNoviceGuideClickAt(kCloseEnhancingStep);
    close();
}

} // namespace Dunmarrow
