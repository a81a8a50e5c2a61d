#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The stages of one chapter, ordinary or elite, to be fought or swept. It opens over the map, and over the popups that
// say where something can be had.
class CEliteInnerLayer : public CListShape, public SingleInstance<CEliteInnerLayer>, public Data::CPlayerObserver {
public:
    static constexpr int kPriority = kShapePriority;

    static CEliteInnerLayer *create() { return orvel2d::createObject<CEliteInnerLayer>(); }
    bool init() override { return initList(ShapeFrame::popup("stages", kPriority)); }

    void showChapterOf(int missionId); // scrolled to that one

    static int takeSweptMission(); // the answer is here; he may have turned to another mission meanwhile

private:
    void fill() override;
    void onPlayerChanged() override { refill(); } // stamina and level
    StageRow rowOf(const SMissionBaseData &mission, int number);

    std::vector<int> m_missions;
};

} // namespace Dunmarrow
