#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/StrongRef.h"
#include "extensions/Studio/Armature/CCArmature.h"

namespace orvel2d::ui {
class Widget;
}

namespace Dunmarrow {

// An effect that a screen shows for as long as it is there, and whose files it gives back then. Where the effect can't
// be made, the screen goes without.
class EffectFigure {
public:
    EffectFigure() = default;
    EffectFigure(const EffectFigure &) = delete;
    EffectFigure &operator=(const EffectFigure &) = delete;
    ~EffectFigure() { remove(); }

    // In place of the one that was shown. Below 0, the horizontal scale mirrors it.
    void show(orvel2d::ui::Widget *parent, int z, int effect, const orvel2d::CCPoint &position, float scaleX = 1,
              float scaleY = 1);
    void remove();

    orvel2d::extension::CCArmature *armature() const { return m_armature; } // null when nothing is shown

private:
    orvel2d::StrongRef<orvel2d::extension::CCArmature> m_armature;
    int m_effect = 0;
};

} // namespace Dunmarrow
