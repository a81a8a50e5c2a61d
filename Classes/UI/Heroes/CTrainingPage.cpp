/*
 * Holds what the pages of the training share: finding the hero, working out his gains and letting
 * them rise as texts. The hero is asked of the open CHeroTrainLayer each time, so a page follows
 * the stage without being told. A page must call initPage in its init, as showGains and onExit use
 * the node made there.
 */
#include "Classes/UI/Heroes/CTrainingPage.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/UI/Heroes/CHeroTrainLayer.h"
#include "Classes/UI/Shared/RisingTexts.h"

using namespace orvel2d;
using Dunmarrow::Data::CHero;

namespace Dunmarrow {

TrainedProps trainedPropsOf(const CHero &hero) {
    TrainedProps props;
    for (int prop = 0; prop < kTrainedProps; ++prop)
        props[prop] = hero.GetBattlePropValue(prop);
    return props;
}

// The shares are added up first and applied once: a gain of 50 with 10 percent from the rank and 5
// from an active bond becomes 57.5. Properties after Defence get no share.
float withBonuses(const CHero &hero, int prop, float gain) {
    if (prop > Defence)
        return gain;
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SHeroShengGeData *rank = tables.GetShengGeDataByLvl(hero.GetShengGeLvl());
    float percent = rank ? rank->percents[prop] : 0;
    if (const SHeroCollocationData *bonds = tables.GetHeroCollocationByID(hero.GetID()))
        for (const SHeroCollocationItem &bond : std::span(bonds->entries).first(bonds->entryCount))
            if (bond.property == prop && hero.IsCollocationActive(bond.id))
                percent += float(bond.value);
    return gain + gain * percent / 100;
}

bool CTrainingPage::initPage(const char *layout) {
    if (!initializeLayerFromJsonFile(layout))
        return false;
    addChild(m_flyHost = CCNode::create());
    return true;
}

void CTrainingPage::onExit() {
    m_effects.clear();
    // Texts still on their way go with their actions, so none is left over for the next visit.
    m_flyHost->removeAllChildrenWithCleanup(true);
    CGameBaseLayer::onExit();
}

CHero *CTrainingPage::hero() {
    // Without an open training there is no hero either, so callers have to check for null.
    const CHeroTrainLayer *frame = CHeroTrainLayer::instance();
    return frame ? frame->GetCurHero() : nullptr;
}

void CTrainingPage::onTrained() {
    refresh();
    if (CHeroTrainLayer *frame = CHeroTrainLayer::instance())
        frame->RefreshHeroTips();
}

void CTrainingPage::showGains(const std::string &headline, const CHero &hero, const TrainedProps &before,
                              std::function<void()> then) {
    constexpr float kHeadlineY = 815, kGainY[] = {690, 740, 640};
    constexpr int kRise = 260;
    constexpr float kSeconds = 1.5f;
    std::vector<RisingText> texts{{headline, kHeadlineY}};
    // Whole values are compared, so a gain that doesn't move the whole number gets no line. The
    // height goes by property, and one without a gain leaves its place empty.
    for (int prop = MaxHp; prop <= Defence; ++prop)
        if (const int gain = wholeOf(hero.GetBattlePropValue(prop)) - wholeOf(before[prop]); gain > 0)
            texts.push_back({propChangeText(prop, float(gain)), kGainY[prop]});
    showRisingTexts(m_flyHost, texts, kRise, kSeconds, std::move(then));
}

} // namespace Dunmarrow
