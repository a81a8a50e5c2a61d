#include "Classes/UI/Equipment/CEquipEnhanceLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/Counting.h"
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
using Dunmarrow::Data::CPlayer;

static std::optional<int> nextPrice(const CEquip &equip) {
    return equip.priceOfLevel(equip.GetLevel() + 1);
}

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
    const std::optional<int> price = nextPrice(*equip);
    const std::string value = std::to_string(equip->GetRefinePropSum());
    if (price) {
        const float next = equip->GetBase()->GetBasePropValueByLvl(level + 1) + equip->GetCurPropValue(1);
        m_level.show(std::to_string(level), std::to_string(level + 1));
        m_value.show(value, std::to_string(wholeOf(next)));
    } else {
        m_level.show(std::to_string(level));
        m_value.show(value);
    }
    setPrice(m_oneLevel, Currency::Gold, price.value_or(0));
    setPrice(m_allAtOnce, Currency::Gold, std::max<std::int64_t>(CaluteLvlForCurGold(*equip).price, price.value_or(0)));
}

CEquipEnhanceLayer::Step CEquipEnhanceLayer::CaluteLvlForCurGold(const CEquip &equip) {
    Step step;
    for (int level = equip.GetLevel() + 1; level <= CPlayer::getInstance().GetLevel(); ++level) {
        const std::optional<int> price = equip.priceOfLevel(level);
        if (!price || step.price + *price > CPlayer::getInstance().GetCurGold())
            break;
        step = {step.levels + 1, step.price + *price};
    }
    return step;
}

bool CEquipEnhanceLayer::CheckCanEnhance(const CEquip &equip) {
    constexpr std::uint32_t kAtLimitText = 182;
    const std::optional<int> price = nextPrice(equip);
    if (price && !canPayGold(*price))
        return false;
    if (price && equip.GetLevel() < CPlayer::getInstance().GetLevel())
        return true;
    ShowTipsMessage(GetString(price ? kPieceAtPlayersLevelText : kAtLimitText));
    return false;
}

bool CEquipEnhanceLayer::SendEnhanceRequest(bool isAllAtOnce) {
    CEquip *equip = m_equip.find();
    if (!equip || !CheckCanEnhance(*equip))
        return false;
    const Step step = isAllAtOnce ? CaluteLvlForCurGold(*equip) : Step{1, *nextPrice(*equip)};
    if (!SendRequestAndApply({.gold = step.price}, kEnhanceEquip, std::uint8_t{isAllAtOnce}, equip->GetUniqueCode()))
        return false;
    ApplyEnhance(*equip, step.levels);
    return true;
}

// The guide's pupil watches the texts rise; if nothing rises, the guide goes on at once.
void CEquipEnhanceLayer::enhanceAllAtOnce() {
    const bool isGuided = isGuideStep(kAllLevelsAtOnceStep);
    checkNoviceGuideClickAt(kAllLevelsAtOnceStep);
    const bool isSent = SendEnhanceRequest(true);
    if (isGuided && isSent)
        AddNetDelayLayer(false);
    else if (isGuided)
        nextGuideStepIf(kPieceRisingStep);
}

void CEquipEnhanceLayer::ApplyEnhance(CEquip &equip, int levels) {
    countForTask(kEquipLevelTask, levels);
    equip.SetLevel(equip.GetLevel() + levels);
    showGrowthBelow();
    RefreshEnhanceInfo();
    m_isCelebrating = true;
    celebrate(kLevelUpText, {propChangeText(equip.GetEquipProType(), equip.GetModifyPropValue() * levels)},
              [this] { OnFlyActionEnd(); });
}

void CEquipEnhanceLayer::OnFlyActionEnd() {
    m_isCelebrating = false;
    if (isGuideStep(kPieceRisingStep)) {
        RemoveNetDelayLayer();
        nextGuideStepIf(kPieceRisingStep);
    }
    if (!isVisible())
        CloseLayer();
}

// While the texts rise it only hides; its buttons must not spend gold unseen.
void CEquipEnhanceLayer::leave() {
    if (!m_isCelebrating)
        return CloseLayer();
    setVisible(false);
    m_touchGroup->setTouchEnabled(false);
}

void CEquipEnhanceLayer::CloseLayer() {
    checkNoviceGuideClickAt(kCloseEnhancingStep);
    close();
}

} // namespace Dunmarrow
