#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Heroes/CTrainingPage.h"

namespace Dunmarrow {

// A hero's four skills. Each level costs gold and a skill point; the points come back with time, and can be bought
// when none is left. The level is applied as soon as it is asked for.
class SkillLayer : public CTrainingPage, public SingleInstance<SkillLayer>, public Data::CPlayerObserver {
public:
    static SkillLayer *create() { return orvel2d::createObject<SkillLayer>(); }
    bool init() override;

    void SetSkillInfo();
    void UpdateSkillPoints();
    void refresh() override { SetSkillInfo(); }
    void onSkillPointsChanged() override;

private:
    void showSkill(const Data::CHero &hero, int slot);
    void raise(int slot);

    std::array<orvel2d::ui::Widget *, Data::CHero::kSkillSlots> m_slots{};
    orvel2d::ui::Button *m_buy = nullptr;
};

} // namespace Dunmarrow
