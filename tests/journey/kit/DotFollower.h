#pragma once

#include "tests/journey/kit/Dice.h"
#include "tests/journey/kit/Scenery.h"
#include "tests/journey/kit/Traveller.h"

#include <map>

// A player who trusts the red dots. From the home page he goes after one, then after those to which it has led him, to
// the last, and there he presses what is gold. A dot has lied, and the journey fails, when it is still there and he has
// got nothing: there was nothing to read, and no button that the server didn't refuse.
class DotFollower {
public:
    DotFollower(Traveller &traveller, unsigned seed) : m_traveller(traveller), m_dice(seed) {}

    Script follows(int dots); // fewer, when none is left

private:
    using Control = Scenery::Control;

    Script comesHome();
    Script goesToTheLast();
    Script takesWhatIsThere(bool &hasGained);
    Script taps(Control control);
    std::vector<Control> newsAhead() const;

    Traveller &m_traveller;
    Dice m_dice;
    // Of what lies side by side, as tabs and rows do, he goes after one. Without a name: after none.
    std::map<std::string, Control> m_chosen;
    std::string m_way;
};
