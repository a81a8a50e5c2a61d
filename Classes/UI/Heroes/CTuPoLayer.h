#pragma once

#include "Classes/UI/Heroes/CTrainingPage.h"
#include "Classes/UI/Shared/PendingRequest.h"

namespace Dunmarrow {

// The breakthrough: for gold and his own souls a hero becomes the next form of his line. To the model that is another
// hero, with a code that the server names, who takes over all that the first has learned and worn.
class CTuPoLayer : public CTrainingPage, public SingleInstance<CTuPoLayer> {
public:
    static CTuPoLayer *create() { return orvel2d::createObject<CTuPoLayer>(); }
    bool init() override;
    void onExit() override;

    void SetTuPoInfo();
    void RefreshFragmentProgress();
    void refresh() override { SetTuPoInfo(); }

    void OnBreakThroughSuccess(std::uint64_t uniqueCode);

private:
    void showValues(const Data::CHero &hero);
    void OnBreakThroughClicked();
    void OnSoulSourceClicked();
    void PlayBreakThroughEffect(const Remembered<Data::CHero> &hero, float criticalRateBefore);
    void endEffect();

    std::array<BeforeAndAfter, kTrainedProps> m_props;
    BeforeAndAfter m_levelLimit;
    orvel2d::ui::Button *m_breakThrough = nullptr;
    orvel2d::StrongRef<orvel2d::CCNode> m_effectHost; // over the popups, while the effect plays
    PendingRequest<Remembered<Data::CHero>> m_request;
};

} // namespace Dunmarrow
