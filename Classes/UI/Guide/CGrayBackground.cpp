/*
 * Darkens the screen with four panels round a hole, and tells taps that lead on from those that
 * are swallowed. show runs each frame: it calls begin when the step changes, moves the hole
 * towards the control, and then places speech and finger from the same box. The layer's own touch
 * handler decides what reaches the screen, while the Listener child hears the end of a touch and
 * reports it through the two callbacks. Both sides ask letsThrough, so they agree on where the
 * control is.
 */
#include "Classes/UI/Guide/CGrayBackground.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "engine/director/CCDirector.h"
#include "engine/input/CCTouch.h"
#include "engine/input/CCTouchDispatcher.h"
#include "extensions/Studio/Armature/CCArmature.h"

#include <algorithm>
#include <cmath>

using namespace orvel2d;

namespace Dunmarrow {

static constexpr float kWidth = 768, kHeight = 1280;
static constexpr float kGlideSeconds = 0.25f;
static constexpr float kMargin = 14, kSmallestHole = 64;

// The layer swallows what must not reach the screen, and so never hears the end of what it lets through. This does.
class CGrayBackground::Listener : public CCLayer {
public:
    bool ccTouchBegan(CCTouch *touch, CCEvent *) override {
        // Claiming the touch is what brings its end here; the start is kept to tell a tap from a
        // drag.
        m_start = touch->getLocation();
        return true;
    }
    void ccTouchEnded(CCTouch *touch, CCEvent *) override {
        // The overlay may have left the scene while the finger was down; then the end of that
        // touch counts for nothing.
        if (auto *overlay = static_cast<CGrayBackground *>(getParent()); overlay && isRunning())
            overlay->onTouchEnded(m_start, touch->getLocation());
    }
    void registerWithTouchDispatcher() override {
        // One below the overlay's own priority, so it is asked before the overlay can swallow the
        // touch. The false keeps this delegate from swallowing it itself.
        CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, kGuidePriority - 1, false);
    }

private:
    CCPoint m_start;
};

bool CGrayBackground::init() {
    if (!initializeLayerFromJsonFile("json/guidelayer.json"))
        return false;
    // The four panels carry the tags 1 to 4 in the order of m_dark.
    for (int side = 0; side < std::ssize(m_dark); ++side)
        m_dark[side] = find(side + 1, find("dark"));
    m_holeCorners = find("hole", find("dark"));
    m_halo = find("halo");
    m_speech = find("speech");
    m_pointer = CGameDataManager::getInstance().createAnimationByID(kFingerEffect, CCPointZero, -1, 1, 0);
    // Without the animation the guide still works; placePointer checks for null.
    if (m_pointer)
        addChild(m_pointer);

    auto *listener = createObject<Listener>();
    listener->setTouchEnabled(true);
    addChild(listener);
    setTouchMode(kCCTouchesOneByOne);
    setTouchPriority(kGuidePriority);
    setTouchEnabled(true);
    return true;
}

void CGrayBackground::onExit() {
    // Makes the next show call begin even for the same step, so that its age starts at 0 and the
    // hole closes in from the whole screen again.
    m_step = nullptr;
    CGameBaseLayer::onExit();
}

// What is shown

static bool isAside(const SFreshmanGuide &step) {
    return step.overlayMode == SFreshmanGuide::kAside;
}

static CCPoint middleOf(const CCRect &box) {
    return box.origin + CCPoint(box.size.width, box.size.height) / 2;
}

static CCRect grown(const CCRect &box, float by) {
    return {box.origin.x - by, box.origin.y - by, box.size.width + 2 * by, box.size.height + 2 * by};
}

// On whole points, so that the dark has no seams.
static CCRect between(const CCRect &from, const CCRect &to, float share) {
    const auto mix = [share](float a, float b) { return std::round(std::lerp(a, b, share)); };
    // The least size is added to the right and upwards, as the origin stays put. A control 30 wide
    // grows to 58 with its margins and is raised to 64, so 6 more points open on its right.
    return {mix(from.origin.x, to.origin.x), mix(from.origin.y, to.origin.y),
            std::max(mix(from.size.width, to.size.width), kSmallestHole),
            std::max(mix(from.size.height, to.size.height), kSmallestHole)};
}

static void setBox(ui::Widget *widget, const CCRect &box) {
    widget->setAnchorPoint(CCPointZero);
    widget->setPosition(box.origin);
    // A hole that reaches past the screen gives a panel a negative size, which becomes 0 here. At
    // the start of a glide the hole's top is 1320, and the upper panel would be 1280 - 1320 = -40
    // high.
    widget->setSize({std::max(box.size.width, 0.0f), std::max(box.size.height, 0.0f)});
}

void CGrayBackground::begin(const SFreshmanGuide &step) {
    constexpr float kOutside = 40;
    // Read before m_step changes: the glide starts from the last hole if the last step had one,
    // else from a box 40 points beyond the screen on all sides, where no dark shows yet.
    m_holeBefore = m_step && m_control ? m_hole : grown({0, 0, kWidth, kHeight}, kOutside);
    m_step = &step;
    m_age = 0;
    m_isPointerWanted = true;
    find<ui::Label>("text", m_speech)->setText(step.text);
    find("dark")->setVisible(!isAside(step));
    if (!isAside(step))
        awaitGlance();
}

void CGrayBackground::show(const SFreshmanGuide &step, const std::optional<CCRect> &control, float dt) {
    // Steps are told apart by address and the pointer is kept, so the caller must pass the same
    // lasting row in each frame, not a copy.
    if (&step != m_step)
        begin(step);
    m_age += dt;
    m_control = control;
    // Only the origin is converted; the size is taken as it comes, so the overlay must have the
    // same scale as the scene.
    if (m_control)
        m_control->origin = convertToNodeSpace(control->origin);

    const float left = 1 - std::min(m_age / kGlideSeconds, 1.0f);
    // Fast at first, then slowing: after 0.125 of the 0.25 seconds left is 0.5, and 1 - 0.125 =
    // 0.875 of the way is done. The target is read anew in each frame, so the hole follows a
    // control that moves.
    const float glided = 1 - left * left * left;
    showHole(m_control ? between(m_holeBefore, grown(*m_control, kMargin), glided) : CCRect());
    m_speech->setScale(std::lerp(0.9f, 1.0f, glided));
    find("onward", m_speech)->setVisible(!m_control && isReady());
    placeSpeech();
    placePointer();
}

void CGrayBackground::showHole(const CCRect &hole) {
    constexpr float kHaloWidth = 3;
    m_hole = hole;
    m_holeCorners->setVisible(m_control.has_value());
    m_halo->setVisible(m_control.has_value());
    // With no control the hole is empty at the origin: this panel then covers the whole 768 by
    // 1280, and the other three have no area.
    setBox(m_dark[0], {0, hole.getMaxY(), kWidth, kHeight - hole.getMaxY()});
    setBox(m_dark[1], {0, 0, kWidth, hole.getMinY()});
    setBox(m_dark[2], {0, hole.getMinY(), hole.getMinX(), hole.size.height});
    setBox(m_dark[3], {hole.getMaxX(), hole.getMinY(), kWidth - hole.getMaxX(), hole.size.height});
    if (!m_control)
        return;
    setBox(m_holeCorners, hole);
    setBox(m_halo, grown(hole, kHaloWidth));
}

static constexpr float kHand = 120; // how far it reaches from its tip

// The tip is off the middle, so that the control's word can still be read.
static CCPoint tipOffset(const CCRect &control) {
    return {control.size.width * 0.3f, -control.size.height * 0.25f};
}

// The hand hangs below its tip and to the right, unless the screen ends there.
static CCPoint handTurn(const CCRect &control) {
    const CCPoint tip = middleOf(control) + tipOffset(control);
    // Turns left once the tip is beyond 768 - 90 = 678, and upwards once it is less than 120 above
    // the bottom edge.
    return {tip.x + kHand * 0.75f > kWidth ? -1.0f : 1.0f, tip.y < kHand ? -1.0f : 1.0f};
}

// Where the row puts it; else beside the control, towards the middle of the screen.
void CGrayBackground::placeSpeech() {
    // For a control from 900 to 1000 the middle is 900 - 120 - 90 - 85 = 605, which leaves room
    // for the hand. For one from 300 to 400, whose hand hangs down, it is 400 + 56 + 85 = 541.
    constexpr float kUsual = 400, kHalf = 85, kGap = 56, kLatch = 90;
    float middle = kUsual;
    if (m_step->speechY != 0)
        middle = float(m_step->speechY);
    else if (m_control && middleOf(*m_control).y > kHeight / 2)
        middle = m_control->getMinY() - kHand - kLatch - kHalf;
    else if (m_control)
        middle = m_control->getMaxY() + (handTurn(*m_control).y < 0 ? kHand : kGap) + kHalf;
    m_speech->setPositionY(std::round(middle));
}

void CGrayBackground::placePointer() {
    if (!m_pointer)
        return;
    m_pointer->setVisible(m_control && m_isPointerWanted && isReady());
    if (!m_control)
        return;
    const CCPoint turn = handTurn(*m_control), offset = tipOffset(*m_control);
    m_pointer->setScaleX(turn.x);
    m_pointer->setScaleY(turn.y);
    // The offset is mirrored with the hand. On a control 200 wide with its middle at 660 the tip
    // would be at 720, too far right, so it goes to 600 instead.
    m_pointer->setPosition(middleOf(*m_control) + CCPoint(turn.x * offset.x, turn.y * offset.y));
}

// Touches

// Beside an aside the player goes on tapping, and it must be read all the same.
bool CGrayBackground::isReady() const {
    constexpr float kReading = 2.5f;
    return m_step && (isAside(*m_step) ? m_age >= kReading : !CTouchIsolationLayer::isOpen());
}

// The play goes on under an aside, and may need the guide again.
bool CGrayBackground::isOver() const {
    constexpr float kSeconds = 6;
    return m_step && isAside(*m_step) && m_age >= kSeconds;
}

CCPoint CGrayBackground::placeToTap() const {
    return m_control ? middleOf(*m_control) : CCPoint(kWidth / 2, kHeight / 2);
}

bool CGrayBackground::letsThrough(const CCPoint &place) {
    // Tests the control's own box, not the wider hole: a touch on the margin round the control is
    // held back.
    return !m_step || isAside(*m_step) || (m_control && m_control->containsPoint(convertToNodeSpace(place)));
}

bool CGrayBackground::ccTouchBegan(CCTouch *touch, CCEvent *) {
    // True claims the touch and so keeps it from the screen below.
    return !letsThrough(touch->getLocation());
}

// A finger that has dragged the control's list has not pressed the control.
void CGrayBackground::onTouchEnded(const CCPoint &start, const CCPoint &end) {
    constexpr float kTrembling = 10;
    // The start must lie on the control and the finger may move less than 10 points. Where there
    // are only words, neither place nor distance matters, only that the step is ready.
    if (m_control && letsThrough(start) && pointDistance(start, end) < kTrembling) {
        onControlTapped();
    } else if (!m_control && isReady()) {
        PushSoundEffectMsg(kButtonSound);
        onWordsTapped();
    }
}

} // namespace Dunmarrow
