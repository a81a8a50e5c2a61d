/*
 * Plays one-shot effects on a screen's nodes. For each one, a holder node goes under the parent,
 * carries the armature, waits for its end, takes itself out and then calls what follows. The
 * screen's object keeps references to the holders and the ids of the effects, so that clear can
 * cut short what still runs and release the files.
 */
#include "Classes/UI/Shared/ScreenEffects.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectTable.h"
#include "Classes/UI/Shared/Animations.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/GUI/Widget.h"

using namespace orvel2d;
using namespace orvel2d::extension;

void addPlainNode(CCNode *parent, CCNode *node, int z) {
    if (auto *widget = dynamic_cast<ui::Widget *>(parent))
        widget->addNode(node, z);
    else
        parent->addChild(node, z);
}

namespace Dunmarrow {

namespace {

// Holds an effect, and what follows it.
class Playing : public CCNode {
public:
    void start(CCArmature *armature, std::function<void()> then) {
        m_then = std::move(then);
        if (!armature) {
            runAction(callAction([this] { end(); }));
            return;
        }
        armature->getAnimation()->setMovementEventCallFunc(this, movementevent_selector(Playing::onMovement));
        addChild(armature);
    }

private:
    // Whatever event isn't the start counts as the end, so an animation that repeats stops at its
    // first report after starting.
    void onMovement(CCArmature *, int event, const std::string &) {
        if (event != kMovementStart)
            end();
    }

    // A second call finds no parent and does nothing. The callback is moved out and called last,
    // when the holder is already gone, so it may play another effect or clear them all.
    void end() {
        if (!getParent())
            return;
        const std::function<void()> then = std::exchange(m_then, {});
        retain();
        autorelease(); // its armature is still at work
        removeFromParentAndCleanup(true);
        if (then)
            then();
    }

    std::function<void()> m_then;
};

} // namespace

// Holders that have ended stay referenced until the next play or clear. The new one needs its
// parent before it starts, since end does nothing without one.
void ScreenEffects::play(CCNode *parent, int effect, const Place &place, std::function<void()> then) {
    std::erase_if(m_playing, [](const auto &node) { return !node->getParent(); });
    auto *playing = createObject<Playing>();
    addPlainNode(parent, playing, place.z);
    playing->start(CGameDataManager::getInstance().createAnimationByID(effect, place.position, -1, place.scale, 0),
                   std::move(then));
    m_playing.emplace_back(playing);
    m_loaded.insert(effect);
}

// Both members are emptied before their contents are worked through. The holders go first and the
// files they draw from after them; no callback runs, because only end calls it.
void ScreenEffects::clear() {
    for (const auto &node : std::exchange(m_playing, {}))
        node->removeFromParentAndCleanup(true);
    for (const int effect : std::exchange(m_loaded, {}))
        CGameDataManager::getInstance().GetEffectData().releaseEffect(effect);
}

} // namespace Dunmarrow
