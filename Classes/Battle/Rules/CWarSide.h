#pragma once

#include "Classes/Battle/Rules/CHeroInWar.h"

#include <array>
#include <span>
#include <vector>

namespace Dunmarrow {
struct SMissionBaseData;
}

namespace Dunmarrow::Front {

// One side of the war: eleven places, by slot from 0, and the heroes on its bench.
class CWarSide {
public:
    using Heroes = std::span<Data::CHero *const>;

    explicit CWarSide(bool isOwn);

    void clear();
    // The heroes close ranks from the first place on, which is the captain's.
    void lineUp(Heroes heroes, Heroes reserves, int captainShield);
    void loadWave(const SMissionBaseData &mission, int wave); // from 0

    // The next from the bench takes the place of a fallen hero, but never the captain's. Null if nobody does.
    const Data::CHero *ReplaceWithReserve(Hero::CHeroInWar &fallen);
    bool hasLiving() const;
    bool isBeaten() const; // nobody lives, and nobody is about to come

    Hero::CHeroInWar &operator[](int slot) { return m_fighters[slot]; }
    const Hero::CHeroInWar &operator[](int slot) const { return m_fighters[slot]; }
    auto begin() { return m_fighters.begin(); }
    auto end() { return m_fighters.end(); }

private:
    void enter(Hero::CHeroInWar &place, const Data::CHero &hero, bool isReplacement) const;
    bool isReplaced(const Hero::CHeroInWar &fighter) const;

    bool m_isOwn;
    std::array<Hero::CHeroInWar, Battle::kSideSize> m_fighters;
    std::vector<const Data::CHero *> m_reserves; // the last comes first
};

} // namespace Dunmarrow::Front
