#pragma once

#include "Classes/Battle/Rules/WarEvents.h"
#include "extensions/Studio/GUI/Widget.h"

#include <vector>

namespace Dunmarrow::Battle {

// The numbers of hits and healing, above all fighters and effects and whole on the screen. A critical hit pops, a
// skill's is thrown aside, all others rise; each goes by itself, and with its fighter when he steps back. Many come at
// once, so a new one takes the place near its fighter where it covers least of the others; those that it still covers
// make way.
class FloatingNumbers {
public:
    // The stand is what moves with the fighter.
    void ShowFloatingNumber(orvel2d::ui::Widget *field, const orvel2d::CCPoint &fighter, orvel2d::CCNode *stand,
                            const strNumberEvent &number, bool isFromTheLeft);
    void followFighters(); // every frame

private:
    struct Shown {
        orvel2d::StrongRef<orvel2d::CCNode> node;
        orvel2d::CCSize size;
        orvel2d::CCPoint offset; // from its node to where it is read
        orvel2d::StrongRef<orvel2d::CCNode> stand;
        orvel2d::CCPoint standPoint;

        orvel2d::CCPoint place() const { return node->getPosition() + offset; }
        float areaUnder(const orvel2d::CCPoint &middle, const orvel2d::CCSize &cover) const;
    };

    orvel2d::CCPoint freePlaceNear(const orvel2d::CCPoint &wish, const orvel2d::CCSize &size) const;
    void makeWayFor(const orvel2d::CCPoint &place, const orvel2d::CCSize &size);

    std::vector<Shown> m_shown;
};

} // namespace Dunmarrow::Battle
