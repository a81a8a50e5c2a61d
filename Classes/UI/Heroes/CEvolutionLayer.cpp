/*
 * Shows what the next evolution step gives and costs, and carries it out. Everything starts from
 * nextStepOf, whose null means that there is nothing to offer, and materialsOf, which cuts the
 * step's slots down to those in use. A tap on the button checks level, gold and materials and
 * sends the request with the hero remembered. Only OnEvolutionSuccess changes the hero: it finds
 * him again, applies the step, plays the animation if the page is on stage, and has the hero
 * screens redrawn.
 */
#include "Classes/UI/Heroes/CEvolutionLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/CHeroTrainLayer.h"
#include "Classes/UI/Heroes/EvolutionAnimationLayer.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace orvel2d;
using Dunmarrow::Data::CHero;

namespace Dunmarrow {

namespace {

using Material = SHeroEvolutionData::Material;

constexpr int kMaterialSlots = 4, kFirstMaterialTag = 5;
constexpr std::uint32_t kNeedsLevelText = 67;

// Null for nobody, and at the last step.
const SHeroEvolutionData *nextStepOf(const CHero *hero) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    if (!hero || hero->GetEvoLvl() >= tables.GetEvoLvlLimit())
        return nullptr;
    // The key joins race and present step: race 2 at step 3 looks up 203. It stays unambiguous
    // only while steps are below 100. A missing row is logged and then treated by the callers like
    // the last step.
    const SHeroEvolutionData *step = tables.GetHeroEvolutionDataByUnion(hero->GetRace() * 100 + hero->GetEvoLvl());
    if (!step)
        logAssert();
    return step;
}

std::span<const Material> materialsOf(const SHeroEvolutionData *step) {
    if (!step)
        return {};
    const auto slots = std::span(step->materials).first(kMaterialSlots);
    // The first slot without an item ends the list, so the table must fill its slots from the
    // front: ids 11, 12, 0, 13 give two materials. With no empty slot all four count. The result
    // is a view into the table row, not a copy.
    return {slots.begin(), std::ranges::find(slots, 0, &Material::itemId)};
}

Evolution evolve(CHero &hero, const SHeroEvolutionData &step) {
    // Values and open skills are noted before the step is raised, so that the animation can
    // compare old with new. The step comes in as a parameter because, once the hero is raised,
    // nextStepOf would return the row after it.
    Evolution evolution{&hero, trainedPropsOf(hero), hero.GetOpenSkillNum(), {}};
    hero.SetEvoLvl(hero.GetEvoLvl() + 1);
    for (const Material &material : materialsOf(&step)) {
        useUpItems(material.itemId, material.count);
        // An item that the table doesn't know is still used up, but has no picture to show and is
        // left out.
        if (const SItemBaseData *item = CGameDataManager::getInstance().GetItemBaseByID(material.itemId))
            evolution.consumed.push_back(item);
    }
    return evolution;
}

} // namespace

bool CEvolutionLayer::init() {
    if (!initPage("json/evolutionlayer.json"))
        return false;
    m_props = findChanges<kTrainedProps>(m_layout, 28);
    m_evolve = onTap(4, [this] { OnEvolutionClicked(); });
    markGuideTarget(m_evolve, kEvolveTrigger);
    // Slots 0 to 3 sit at tags 5 to 8. The taps are bound once and look up the material when they
    // come, so they hold for whichever hero is shown.
    for (int slot = 0; slot < kMaterialSlots; ++slot)
        onTap<ui::Widget>(kFirstMaterialTag + slot, [this, slot] { OnMaterialClicked(slot); });
    markGuideTarget(find(kFirstMaterialTag), kMaterialTrigger);
    return true;
}

void CEvolutionLayer::SetEvoInfo() {
    constexpr int kLevelTag = 22;
    constexpr ccColor3B kLacking{0xB8, 0x36, 0x24};
    const CHero *shown = hero();
    if (!shown)
        return;
    const SHeroEvolutionData *step = nextStepOf(shown);
    for (int prop = 0; prop < kTrainedProps; ++prop) {
        const float now = shown->GetBattlePropValue(prop);
        // Asks for the step after the present one. At the last step the gain is 0, and both
        // columns show the same value.
        const float gain = step ? shown->GetAddedValForEvolution(prop, shown->GetEvoLvl() + 1) : 0;
        m_props[prop].showProp(prop, now, now + withBonuses(*shown, prop, gain));
    }
    RefreshMaterialCount();
    find("complete")->setVisible(!step);
    setShown(m_evolve, step);
    setPrice(m_evolve, Currency::Gold, step ? step->goldCost : 0);
    auto *level = find<ui::Label>(kLevelTag);
    level->setVisible(step);
    level->setText(say(kNeedsLevelText, shown->GetEvoNeedLvl()));
    level->setColor(shown->GetLevel() < shown->GetEvoNeedLvl() ? kLacking : kSoft);
}

void CEvolutionLayer::RefreshMaterialCount() {
    for (int slot = 0; slot < kMaterialSlots; ++slot)
        showMaterial(slot, nextStepOf(hero()));
}

void CEvolutionLayer::showMaterial(int slot, const SHeroEvolutionData *step) {
    constexpr int kShortageTag = 1, kNeededTag = 2, kHeldTag = 3;
    constexpr ccColor3B kShort{255, 122, 92};
    const auto materials = materialsOf(step);
    ui::Widget *cell = find(kFirstMaterialTag + slot);
    setShown(cell, slot < std::ssize(materials));
    // Also a guard: with two materials, slots 2 and 3 stop here instead of reading past the end of
    // the span.
    if (!cell->isVisible())
        return;
    const auto [itemId, needed] = materials[slot];
    const int held = itemsHeld(itemId);
    ThingView{find<ui::ImageView>("icon", cell), find<ui::Label>("name", cell)}.show(
        CGameDataManager::getInstance().GetItemBaseByID(itemId));
    find(kShortageTag, cell)->setVisible(held < needed);
    find<ui::Label>(kNeededTag, cell)->setText(std::to_string(needed));
    // The slash belongs to the held number: 3 of 5 is written as "3/" and "5" in two labels, of
    // which only the first changes colour.
    find<ui::Label>(kHeldTag, cell)->setText(formatString("%d/", held));
    find(kHeldTag, cell)->setColor(held < needed ? kShort : ccWHITE);
}

void CEvolutionLayer::OnMaterialClicked(int slot) {
    const auto materials = materialsOf(nextStepOf(hero()));
    // Without a hero the list is empty, so this return also guards the use of hero() below.
    if (slot >= std::ssize(materials))
        return;
    AddMaterialSkipLayer(CHeroTrainLayer::instance(), materials[slot].itemId, HeroTrainInterface, hero()->GetID());
    checkNoviceGuideClickAtTrigger(kMaterialTrigger);
}

void CEvolutionLayer::OnEvolutionClicked() {
    const CHero *trained = hero();
    const SHeroEvolutionData *step = nextStepOf(trained);
    if (!step)
        return;
    if (trained->GetLevel() < trained->GetEvoNeedLvl())
        return ShowTipsMessage(say(kNeedsLevelText, trained->GetEvoNeedLvl()).c_str());
    const auto materials = materialsOf(step);
    const auto isHeld = [](const Material &material) { return hasItems(material.itemId, material.count); };
    // The check for an empty list is needed because all_of is true of no materials at all.
    if (canPayGold(step->goldCost) && std::ranges::all_of(materials, isHeld) && !materials.empty())
        SendEvolutionRequest(*trained);
}

void CEvolutionLayer::SendEvolutionRequest(const CHero &hero) {
    m_evolution.send(&hero, kEvolveHero, hero.GetUniqueCode());
}

// The show is only for a player who is still here.
void CEvolutionLayer::OnEvolutionSuccess() {
    // An answer to no pending request, or about a hero who is gone, ends as null and is dropped by
    // the check below.
    CHero *evolved = m_evolution.take().value_or(nullptr).find();
    const SHeroEvolutionData *step = nextStepOf(evolved);
    if (!step)
        return;
    checkNoviceGuideClickAtTrigger(kEvolveTrigger);
    Evolution evolution = evolve(*evolved, *step);
    if (isRunning())
        Game::CRootScene::getInstance()->Add2ndNodeChild(EvolutionAnimationLayer::create(std::move(evolution)));
    // The hero on the page now, who may be another than the one evolved if the player has switched
    // since the request.
    CHeroTrainLayer::showHeroesAnew(hero());
}

} // namespace Dunmarrow
