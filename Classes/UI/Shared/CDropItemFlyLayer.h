#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "Classes/UI/Shared/ScreenEffects.h"

#include <array>
#include <vector>

// Shows what the player has got; giving it is the caller's matter (ReadShowRaiseHeroes does both). A popup that is open
// begins anew with these.
void showDropItemFly(const std::vector<Dunmarrow::GameNet::SShowRaiseHero> &rewards);

namespace Dunmarrow {

// Rewards appear one after the other, four to a row. Once a row is there, the button brings the next; after the last
// it closes the popup, and the heroes among the rewards get their preview.
class CDropItemFlyLayer : public CFilterLayer, public SingleInstance<CDropItemFlyLayer> {
public:
    static CDropItemFlyLayer *create() { return orvel2d::createObject<CDropItemFlyLayer>(); }
    bool init() override;

    void SetDropItems(const std::vector<GameNet::SShowRaiseHero> &rewards);

private:
    static constexpr int kInARow = 4;

    void PlayOpenEffect();
    void ShowNextRow();
    void confirm();

    orvel2d::ui::Widget *m_panel = nullptr;
    std::array<orvel2d::ui::ImageView *, kInARow> m_slots{};
    std::vector<GameNet::SShowRaiseHero> m_rewards;
    int m_shown = 0; // of the rewards, with the present row
    bool m_isRowThere = true;
    ScreenEffects m_effects;
};

} // namespace Dunmarrow
