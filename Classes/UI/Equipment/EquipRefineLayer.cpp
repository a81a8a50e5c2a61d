/*
 * Raises a piece by one refining level in exchange for gold and a material. nextCost finds the
 * price that the popup shows and the request relies on. SendRefineRequest checks that it can be
 * paid and remembers piece and price in s_refining; OnRefineSuccess takes them out again, changes
 * the model and then refreshes the popup, if one is open. As the pending request belongs to no
 * instance, the answer takes effect even after the popup that asked has closed.
 */
#include "Classes/UI/Equipment/EquipRefineLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RisingTexts.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CEquip;

namespace {

// What the answer will need. The price is a copy, because the piece may have gone by then and its
// cost could no longer be looked up through it.
struct Refining {
    Remembered<CEquip> equip;
    SEquipRefineData::Cost cost;
};

PendingRequest<Refining> s_refining;
// Signing out forgets the request, so an answer that comes later finds nothing to take and
// OnRefineSuccess returns at once.
const SignOutReset s_reset([] { s_refining = {}; });

// Null for a piece that can't be refined further.
const SEquipRefineData::Cost *nextCost(const CEquip &equip) {
    // The price belongs to the level to be reached: a piece at 4 of 5 reads the row of level 5,
    // while one at 5 of 5 would need level 6 and the table isn't asked.
    const int level = equip.GetRefineLvl() + 1;
    const SEquipRefineData *row =
        level <= equip.GetRefineLimt() ? CGameDataManager::getInstance().GetEquipRefineDataByRefineLvl(level) : nullptr;
    // Qualities count from 1 and the costs from 0, so quality 3 reads costs[2]. A quality outside
    // the row gives null, which callers treat like a piece at its limit.
    if (!row || equip.GetQuality() < 1 || equip.GetQuality() > std::ssize(row->costs))
        return nullptr;
    return &row->costs[equip.GetQuality() - 1];
}

} // namespace

bool isRefiningOpen() {
    constexpr std::uint32_t kOpensAtText = 144;
    return hasLevel(LevelFunctionLimit.Open_EquipRefine, kOpensAtText);
}

void showEquipRefineLayer(const CEquip &equip) {
    showPopup<EquipRefineLayer>(equip);
}

namespace Dunmarrow {

EquipRefineLayer *EquipRefineLayer::create(const CEquip &equip) {
    return createWith<EquipRefineLayer>(&EquipRefineLayer::initWithEquip, equip);
}

bool EquipRefineLayer::initWithEquip(const CEquip &equip) {
    constexpr int kName = 7, kIcon = 8, kClose = 11, kRefine = 23;
    if (!initGrowth("json/equip_jinglianlayer.json", kDetailPriority, kIcon, kName, equip))
        return false;
    setCaption("first", battlePropName(equip.GetBase()->refineProps[0].kind));
    setCaption("second", battlePropName(equip.GetBase()->refineProps[1].kind));
    m_level = {find("level"), {.before = 42, .arrow = 30, .after = 43}};
    m_props[0] = {find("first"), {.before = 9, .arrow = 4, .after = 10}};
    m_props[1] = {find("second"), {.before = 45, .arrow = 6, .after = 47}};
    m_close = onTap(kClose, [this] { close(); });
    m_refine = onTap(kRefine, [this] { OnRefineClicked(); });
    markGuideTarget(m_refine, kRefineTrigger);
    return true;
}

void EquipRefineLayer::onEnter() {
    CEquipGrowthLayer::onEnter();
    // The figures are filled in here, not in initWithEquip, so they are read from the model again
    // each time the popup enters.
    RefreshRefineInfo();
    nextGuideStepIf(kRefiningOpensStep);
}

void EquipRefineLayer::RefreshRefineInfo() {
    const CEquip *equip = m_equip.find();
    // The piece may have left the bag while the popup was open; the figures then stay as they
    // were.
    if (!equip)
        return;
    const SEquipRefineData::Cost *cost = nextCost(*equip);
    // Writes one line for the present level and the next, with textAt turning a level into text.
    // With a cost, level 4 reads +4 and +5; without one both sides read +4, and no value is asked
    // for beyond the last level.
    const auto show = [level = equip->GetRefineLvl(),
                       next = equip->GetRefineLvl() + (cost ? 1 : 0)](const BeforeAndAfter &line, auto textAt) {
        line.show("+" + textAt(level), "+" + textAt(next));
    };
    show(m_level, [](int level) { return std::to_string(level); });
    for (const int i : {0, 1})
        show(m_props[i], [equip, i](int level) {
            return battlePropText(equip->GetBase()->refineProps[i].kind, equip->GetRefinePropValueByLvl(level, i));
        });
    SetNextLevelVisible(cost);
    if (cost)
        showCost(*cost);
}

void EquipRefineLayer::SetNextLevelVisible(bool isVisible) {
    // The button and the material card show together, and "finished" takes their place when there
    // is no next level.
    setShown(m_refine, isVisible);
    find("material")->setVisible(isVisible);
    find("finished")->setVisible(!isVisible);
}

void EquipRefineLayer::showCost(const SEquipRefineData::Cost &cost) {
    constexpr int kNeeded = 20, kMaterial = 22, kHeld = 39;
    constexpr std::uint32_t kHeldText = 73, kTakesText = 78;
    ui::Widget *card = find("material");
    const SItemBaseData *item = CGameDataManager::getInstance().GetItemBaseByID(cost.itemId);
    const ThingView material{find<ui::ImageView>("icon", card), find<ui::Label>(kMaterial, card)};
    material.show(item);
    // An item that the table lacks has no name to read, so the label is then left as material.show
    // made it.
    if (item)
        material.name->setText(formatString("%s%s:", GetString(kTakesText), item->name));
    find<ui::Label>(kNeeded, card)->setText(std::to_string(cost.itemCount));
    // Counted afresh at each refresh, which is why OnRefineSuccess uses up the items before it
    // refreshes the popup.
    find<ui::Label>(kHeld, card)->setText(say(kHeldText, itemsHeld(cost.itemId)));
    setPrice(m_refine, Currency::Gold, cost.gold);
}

void EquipRefineLayer::OnRefineClicked() {
    checkNoviceGuideClickAtTrigger(kRefineTrigger);
    if (!SendRefineRequest())
        nextGuideStepIfTriggerIn({kRefinedTrigger}); // no texts will rise for the guide to wait for
}

bool EquipRefineLayer::SendRefineRequest() {
    constexpr std::uint32_t kAtLimitText = 39, kNoMaterialText = 40;
    const CEquip *equip = m_equip.find();
    // A null cost also covers a piece that is gone, so the return below can use equip once cost
    // has passed.
    const SEquipRefineData::Cost *cost = equip ? nextCost(*equip) : nullptr;
    if (!cost)
        ShowTipsMessage(GetString(kAtLimitText));
    // Evaluated from left to right: the cost is read only if there is one, and send comes last, so
    // nothing is remembered or sent unless gold and material both suffice.
    return cost && canPayGold(cost->gold) && hasItems(cost->itemId, cost->itemCount, kNoMaterialText) &&
           s_refining.send({equip, *cost}, kRefineEquip, equip->GetUniqueCode());
}

void EquipRefineLayer::OnRefineSuccess() {
    const std::optional<Refining> refining = s_refining.take();
    // Without a remembered request it isn't known what to raise or use up, so the answer is
    // dropped.
    if (!refining)
        return;
    // Comes before the piece is looked up, since the material is spent even if the piece has left
    // the bag meanwhile.
    useUpItems(refining->cost.itemId, refining->cost.itemCount);
    CEquip *equip = refining->equip.find();
    if (!equip)
        return;
    equip->SetRefineLvl(equip->GetRefineLvl() + 1);
    // Runs before the check for an open popup, so it happens whether or not the player has closed
    // it.
    showGrowthBelow();
    if (!isOpen())
        return;
    instance()->RefreshRefineInfo();
    // The open popup may be about another piece by now. It is refreshed anyway, as the amount of
    // material held may have changed, but the effect is kept for the piece that rose.
    if (instance()->m_equip.find() == equip)
        instance()->PlayRefineEffect(*equip);
}

void EquipRefineLayer::PlayRefineEffect(const CEquip &equip) {
    constexpr std::uint32_t kRefinedText = 29;
    // The binding takes exactly two properties, so a table with a third wouldn't compile here.
    // Their values are what one level adds.
    const auto &[first, second] = equip.GetBase()->refineProps;
    // While the guide waits for the refined trigger the popup can't be closed with its button,
    // because OnPropFlyEnd has to run to move the guide on.
    m_close->setTouchEnabled(!isGuideTriggerIn({kRefinedTrigger})); // which waits for the texts
    celebrate(kRefinedText, {propChangeText(first.kind, first.value), propChangeText(second.kind, second.value)},
              [this] { OnPropFlyEnd(); });
}

void EquipRefineLayer::OnPropFlyEnd() {
    // Done whether or not the guide had locked the button, so it can't stay locked after the texts
    // have flown.
    m_close->setTouchEnabled(true);
    nextGuideStepIfTriggerIn({kRefinedTrigger});
}

} // namespace Dunmarrow
