#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

#include <cstdint>
#include <optional>

// Asks for the gifts of one letter, or of all. The answer doesn't say of which: when it comes, the second marks those
// that were asked for, whatever screen is open by then.
void claimGifts(std::optional<std::uint64_t> letterId);
void markClaimedGifts();

namespace Dunmarrow {

class RowList;

// The player's letters: those whose gifts still wait stand first, and of either kind the oldest.
class CGiftLayer : public CFilterLayer, public SingleInstance<CGiftLayer>, public Data::CPlayerObserver {
public:
    static CGiftLayer *create() { return orvel2d::createObject<CGiftLayer>(); }
    bool init() override;

    void refreshAfterReceive(); // the list; what is open in front of it stays
    void onGiftsChanged() override { refreshAfterReceive(); }

private:
    void askForCode();

    RowList *m_list = nullptr;
    orvel2d::ui::Label *m_count = nullptr;
};

} // namespace Dunmarrow
