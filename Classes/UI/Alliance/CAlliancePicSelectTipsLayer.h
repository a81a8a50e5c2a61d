#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace orvel2d::ui {
class ScrollView;
}

namespace Dunmarrow {

// All emblems, of which the player marks one. Its button hands that to the screen that has opened it.
class CAlliancePicSelectTipsLayer : public CFilterLayer, public SingleInstance<CAlliancePicSelectTipsLayer> {
public:
    using OnChosen = std::function<void(int emblem)>;

    static void open(int emblem, OnChosen onChosen); // unless it is open
    bool init() override;

private:
    void InitSelectPic(OnChosen onChosen, int emblem);
    void select(int emblem);

    orvel2d::ui::ScrollView *m_emblems = nullptr;
    OnChosen m_onChosen;
    int m_selected = 0;
};

} // namespace Dunmarrow
