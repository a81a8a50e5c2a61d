#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Heroes/CTrainingPage.h"

namespace Dunmarrow {

// Promotion. Tickets buy points, one or all that the next rank still takes, and each rank adds a share to life, attack
// and defence. The server doesn't answer; it works out the same.
class CShengGeProLayer : public CTrainingPage, public SingleInstance<CShengGeProLayer> {
public:
    static CShengGeProLayer *create() { return orvel2d::createObject<CShengGeProLayer>(); }
    bool init() override;

    void SetShengGeInfo();
    void refresh() override { SetShengGeInfo(); }

    enum Mode : std::uint8_t { OnePoint, WholeRank }; // as the request says it

private:
    void showBonuses(const Data::CHero &hero);
    void promote(Mode mode);

    BeforeAndAfter m_rank;
    std::array<BeforeAndAfter, Defence + 1> m_bonuses;
    std::array<orvel2d::ui::Button *, WholeRank + 1> m_buttons{};
};

} // namespace Dunmarrow
