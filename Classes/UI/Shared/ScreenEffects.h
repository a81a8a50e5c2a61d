#pragma once

#include "engine/base/StrongRef.h"
#include "engine/nodes/CCNode.h"

#include <functional>
#include <set>
#include <vector>

namespace Dunmarrow {

// The effects that a screen plays once: a member of the screen. Each removes itself at its end and then calls; so does
// one that can't be made, in the next frame, so that nothing waits for it. Those that still play when the screen goes
// are taken along without a call, and the files of all are given back. (One that stays is an EffectFigure.)
//
//     m_effects.play(m_icon, kEnhancedEffect, {.scale = 0.5f}, [this] { refresh(); });
class ScreenEffects {
public:
    struct Place {
        orvel2d::CCPoint position{0, 0};
        float scale = 1;
        int z = 100;
    };

    ScreenEffects() = default;
    ScreenEffects(const ScreenEffects &) = delete;
    ScreenEffects &operator=(const ScreenEffects &) = delete;
    ~ScreenEffects() { clear(); }

    // The parent is a widget or any other node.
    void play(orvel2d::CCNode *parent, int effect, const Place &place, std::function<void()> then = {});
    void clear(); // for the `onExit` of a screen that is kept

private:
    std::vector<orvel2d::StrongRef<orvel2d::CCNode>> m_playing;
    std::set<int> m_loaded;
};

} // namespace Dunmarrow

// Widgets take other nodes by a way of their own.
void addPlainNode(orvel2d::CCNode *parent, orvel2d::CCNode *node, int z);
