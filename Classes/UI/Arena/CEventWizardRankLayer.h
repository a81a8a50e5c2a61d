#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The ranking of one of the trials, over the screen that has asked for it. It opens when the list has arrived.
class CEventWizardRankLayer : public CListShape, public SingleInstance<CEventWizardRankLayer> {
public:
    enum RankTab { WizardTab, BossTab, CrazyAdventureTab };

    static CEventWizardRankLayer *create(RankTab tab);

private:
    bool initWithTab(RankTab tab);
    void selectTab(RankTab tab);
    void fill() override;
};

} // namespace Dunmarrow

void AddEventWizardRankLayer(Dunmarrow::CEventWizardRankLayer::RankTab tab); // one that is open stays as it is
