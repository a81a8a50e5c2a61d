/*
 * Makes an effect's armature from the game data, hangs it on a widget, and releases the effect's
 * files by its id when it is removed or replaced.
 */
#include "Classes/Game/EffectFigure.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectTable.h"
#include "extensions/Studio/GUI/Widget.h"

using namespace orvel2d;

namespace Dunmarrow {

void EffectFigure::show(ui::Widget *parent, int z, int effect, const CCPoint &position, float scaleX, float scaleY) {
    // Must come before m_effect changes, as the old id is needed to release the old files.
    remove();
    m_armature = CGameDataManager::getInstance().createAnimationByID(effect, position, -1, 1, 0);
    if (!m_armature)
        return;
    m_effect = effect;
    m_armature->setScaleX(scaleX);
    m_armature->setScaleY(scaleY);
    parent->addNode(m_armature, z);
}

void EffectFigure::remove() {
    if (!m_armature)
        return;
    m_armature->removeFromParentAndCleanup(true);
    m_armature = nullptr;
    CGameDataManager::getInstance().GetEffectData().releaseEffect(m_effect);
}

} // namespace Dunmarrow
