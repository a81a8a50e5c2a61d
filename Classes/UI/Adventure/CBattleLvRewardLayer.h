#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// What the stars of a page of the map bring, or those of a floor of the crazy adventure.
class CBattleLvRewardLayer : public CListShape, public SingleInstance<CBattleLvRewardLayer> {
public:
    struct Stars {
        int chapter;
        int kind; // as in the table
        int won;
    };

    // `onClaimed` follows each reward that is taken while it is open.
    static CBattleLvRewardLayer *create(const Stars &stars, std::function<void()> onClaimed);
    static void onRewardReceived(); // the player has it already; it is marked even when the popup has gone

protected:
    bool initWithStars(const Stars &stars, std::function<void()> onClaimed);
    void fill() override;
    bool hasRewardReady() const { return m_hasRewardReady; } // when it was last filled

private:
    std::string headLine() const override;
    void leave() override;

    Stars m_stars{};
    bool m_hasRewardReady = false;
    std::function<void()> m_onClaimed;
};

} // namespace Dunmarrow
