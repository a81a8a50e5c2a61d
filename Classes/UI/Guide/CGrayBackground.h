#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/SingleInstance.h"

#include <array>
#include <optional>

namespace Dunmarrow {

struct SFreshmanGuide;

// What the novice guide lays over the screen: the dark, with a hole round the one control that can be pressed, the
// finger, and Mrs. Latch with her words. Where there are only words, a tap anywhere leads on. It shows what it is told;
// which step that is, and when, is NoviceGuide's business.
class CGrayBackground : public CGameBaseLayer, public SingleInstance<CGrayBackground> {
public:
    bool init() override;
    void onExit() override;

    // Called every frame. The control's box is in the scene's points; words alone have none.
    void show(const SFreshmanGuide &step, const std::optional<orvel2d::CCRect> &control, float dt);
    void setPointerVisible(bool isVisible) { m_isPointerWanted = isVisible; } // until the next step

    bool isReady() const; // a tap counts now
    bool isOver() const;  // it goes without one
    orvel2d::CCPoint placeToTap() const;

    std::function<void()> onWordsTapped;
    std::function<void()> onControlTapped; // before the control itself hears of it

private:
    class Listener;

    void begin(const SFreshmanGuide &step);
    void showHole(const orvel2d::CCRect &hole);
    void placeSpeech();
    void placePointer();
    bool letsThrough(const orvel2d::CCPoint &place);
    void onTouchEnded(const orvel2d::CCPoint &start, const orvel2d::CCPoint &end);
    bool ccTouchBegan(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    std::array<orvel2d::ui::Widget *, 4> m_dark{}; // above, below, left and right of the hole
    orvel2d::ui::Widget *m_holeCorners = nullptr;
    orvel2d::ui::Widget *m_halo = nullptr;
    orvel2d::ui::Widget *m_speech = nullptr;
    orvel2d::CCNode *m_pointer = nullptr;

    const SFreshmanGuide *m_step = nullptr; // none while it is out of the scene
    std::optional<orvel2d::CCRect> m_control;
    orvel2d::CCRect m_hole, m_holeBefore; // it glides from step to step
    float m_age = 0;                      // of the step, in seconds
    bool m_isPointerWanted = true;
};

} // namespace Dunmarrow
