/*
 * Shows what the hero's rank gives him and what the next one costs, and buys points towards it.
 * SetShengGeInfo draws everything from the hero on the stage; promote sends the request, then
 * changes that hero itself and lets onTrained draw the page again. Both take their points from
 * pointsFor, so the price on a button is the price that is asked.
 */
#include "Classes/UI/Heroes/CShengGeProLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace orvel2d;
using Dunmarrow::Data::CHero;

namespace Dunmarrow {

namespace {

constexpr int kTicket = 201;
constexpr std::uint32_t kTooFewTicketsText = 109, kPromotedText = 501;

// Null below the first rank and above the last.
const SHeroShengGeData *rankOf(const CHero &hero, int ahead = 0) {
    return CGameDataManager::getInstance().GetShengGeDataByLvl(hero.GetShengGeLvl() + ahead);
}

// At 30 of 100 points a whole rank takes the other 70. The lower bound keeps a hero with more
// points than the rank needs from getting a negative price.
int pointsFor(CShengGeProLayer::Mode mode, const CHero &hero, const SHeroShengGeData &next) {
    return mode == CShengGeProLayer::OnePoint ? 1 : std::max(next.experience - hero.GetShengGeExp(), 0);
}

// A hero without a rank gets a zero here, so the line is still filled.
std::string bonusText(const SHeroShengGeData *rank, int prop) {
    return "+" + formatValueText(rank ? rank->percents[prop] : 0, false) + "%";
}

} // namespace

bool CShengGeProLayer::init() {
    if (!initPage("json/shengelayer01.json"))
        return false;
    m_rank = BeforeAndAfter(find(18));
    m_bonuses = findChanges<Defence + 1>(m_layout, 50);
    m_buttons[OnePoint] = onTap(4, [this] { promote(OnePoint); });
    m_buttons[WholeRank] = onTap(2, [this] {
        checkNoviceGuideClickAtTrigger(kWholeRankTrigger);
        promote(WholeRank);
    });
    markGuideTarget(m_buttons[WholeRank], kWholeRankTrigger);
    return true;
}

void CShengGeProLayer::SetShengGeInfo() {
    constexpr int kTicketsTag = 8, kPointsTag = 22, kLastRankMarkTag = 24;
    const CHero *shown = hero();
    if (!shown)
        return;
    showBonuses(*shown);
    // Null at the last rank: then the mark replaces the progress, and both buttons go.
    const SHeroShengGeData *next = rankOf(*shown, 1);
    find<ui::Label>(kTicketsTag)->setText(std::to_string(itemsHeld(kTicket)));
    find(kLastRankMarkTag)->setVisible(!next);
    find(kPointsTag)->setVisible(next);
    if (next)
        setProgress(find(kPointsTag), shown->GetShengGeExp(), next->experience);
    for (const Mode mode : {OnePoint, WholeRank}) {
        setShown(m_buttons[mode], next);
        // With 70 points to go and 3 tickets a point, the whole rank reads 210 and the single
        // point 3.
        if (next)
            find<ui::Label>("amount", find("price", m_buttons[mode]))
                ->setText(std::to_string(pointsFor(mode, *shown, *next) * next->costPerPoint));
    }
}

void CShengGeProLayer::showBonuses(const CHero &hero) {
    // At the last rank nothing lies ahead, so both sides show the present rank instead of reading
    // a row that isn't there.
    const int ahead = rankOf(hero, 1) ? 1 : 0;
    m_rank.show(std::to_string(hero.GetShengGeLvl()), std::to_string(hero.GetShengGeLvl() + ahead));
    for (int prop = MaxHp; prop <= Defence; ++prop)
        m_bonuses[prop].show(bonusText(rankOf(hero), prop), bonusText(rankOf(hero, ahead), prop));
}

void CShengGeProLayer::promote(Mode mode) {
    CHero *trained = hero();
    if (!trained)
        return;
    const SHeroShengGeData *next = rankOf(*trained, 1);
    if (!next)
        return;
    const int points = pointsFor(mode, *trained, *next);
    const int tickets = points * next->costPerPoint;
    // This has to come before the changes below: if it fails, the hero must stay as he is.
    if (!SendRequestAndApply({.itemId = kTicket, .itemCount = tickets, .tooFewItemsText = kTooFewTicketsText},
                             kPromoteHero, trained->GetUniqueCode(), std::uint8_t{mode}))
        return;

    // The new rank starts from zero points, and nothing is carried over. A whole rank always gets
    // here; a single point does so only as the last one, such as 99 + 1 of 100.
    if (trained->GetShengGeExp() + points >= next->experience) {
        // Taken before the rank changes, since showGains compares these values with the hero's new
        // ones.
        const TrainedProps before = trainedPropsOf(*trained);
        trained->SetShengGeExp(0);
        trained->SetShengGeLvl(trained->GetShengGeLvl() + 1);
        showGains(GetString(kPromotedText), *trained, before);
    } else {
        trained->SetShengGeExp(trained->GetShengGeExp() + points);
    }
    countForTask(kPromotionTask);
    m_effects.play(m_layout, kPromotedEffect, {kMiddle, 1.5f}, [] { nextGuideStepIfTriggerIn({kPromotedTrigger}); });
    PushSoundEffectMsg(kPromoteSound);
    // Comes after the hero has changed, because it reads him again for the page and the red dots.
    onTrained();
}

} // namespace Dunmarrow
