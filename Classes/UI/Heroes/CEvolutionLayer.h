#pragma once

#include "Classes/UI/Heroes/CTrainingPage.h"
#include "Classes/UI/Shared/PendingRequest.h"

namespace Dunmarrow {

struct SHeroEvolutionData;

// Evolution: gold and up to four materials for the next step. A material leads to where it can be had. The step is
// applied when the server has agreed.
class CEvolutionLayer : public CTrainingPage, public SingleInstance<CEvolutionLayer> {
public:
    static CEvolutionLayer *create() { return orvel2d::createObject<CEvolutionLayer>(); }
    bool init() override;

    void SetEvoInfo();
    void RefreshMaterialCount();
    void refresh() override { SetEvoInfo(); }

    void OnEvolutionSuccess();

private:
    void showMaterial(int slot, const SHeroEvolutionData *step);
    void OnEvolutionClicked();
    void SendEvolutionRequest(const Data::CHero &hero);
    void OnMaterialClicked(int slot);

    std::array<BeforeAndAfter, kTrainedProps> m_props;
    orvel2d::ui::Button *m_evolve = nullptr;
    PendingRequest<Remembered<Data::CHero>> m_evolution;
};

} // namespace Dunmarrow
