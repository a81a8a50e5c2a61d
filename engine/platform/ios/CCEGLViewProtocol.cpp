/*
 * Converts between design points and screen pixels with one scale for each axis and a viewport
 * rectangle, all worked out when a design resolution is set. Viewport, scissor and touch code read
 * these same values, so setFrameSize comes first, then setDesignResolutionSize, then drawing and
 * input. A finger gets a slot when it lands, is found again by the screen's id when it moves, and
 * gives the slot back when it ends or is cancelled; the delegate is told after the slots are up to
 * date.
 */
#include "engine/platform/ios/CCEGLViewProtocol.h"
#include "engine/base/CCSet.h"
#include "engine/director/CCDirector.h"
#include "engine/input/CCTouchDelegate.h"

#include <GLES2/gl2.h>
#include <algorithm>

namespace orvel2d {

CCEGLViewProtocol::~CCEGLViewProtocol() = default;

// The scales, the viewport rectangle and the policy keep their old values until
// setDesignResolutionSize runs again.
void CCEGLViewProtocol::setFrameSize(float width, float height) {
    m_screenSize = m_designResolutionSize = CCSize(width, height);
}

CCSize CCEGLViewProtocol::getVisibleSize() const {
    if (m_resolutionPolicy != kResolutionNoBorder)
        return m_designResolutionSize;
    // A 960x640 screen with a 480x360 design has a scale of 2, so 480x320 points show.
    return {m_screenSize.width / m_scaleX, m_screenSize.height / m_scaleY};
}

CCPoint CCEGLViewProtocol::getVisibleOrigin() const {
    if (m_resolutionPolicy != kResolutionNoBorder)
        return CCPointZero;
    // With the same numbers this is (0, (360 - 320) / 2) = (0, 20): 20 points are cropped at the
    // bottom and as many at the top.
    return {(m_designResolutionSize.width - m_screenSize.width / m_scaleX) / 2,
            (m_designResolutionSize.height - m_screenSize.height / m_scaleY) / 2};
}

void CCEGLViewProtocol::setDesignResolutionSize(float width, float height, ResolutionPolicy policy) {
    // A zero would be divided by just below; the layout stays as it was.
    if (width == 0 || height == 0)
        return;
    m_scaleX = m_screenSize.width / width;
    m_scaleY = m_screenSize.height / height;
    switch (policy) {
    case kResolutionNoBorder:
        // The larger scale leaves no side short: 960x640 over 480x360 gives max(2, 1.78) = 2.
        m_scaleX = m_scaleY = std::max(m_scaleX, m_scaleY);
        break;
    case kResolutionShowAll:
        m_scaleX = m_scaleY = std::min(m_scaleX, m_scaleY);
        break;
    case kResolutionFixedHeight:
        m_scaleX = m_scaleY;
        // Replaces the width passed in. Rounding up leaves no bare strip: a 1000x640 screen with a
        // design height of 300 has a scale of 2.133 and needs 468.75 points, so it gets 469.
        width = std::ceil(m_screenSize.width / m_scaleX);
        break;
    case kResolutionFixedWidth:
        m_scaleY = m_scaleX;
        height = std::ceil(m_screenSize.height / m_scaleY);
        break;
    default:
        break;
    }
    m_designResolutionSize = CCSize(width, height);
    const CCSize shown(width * m_scaleX, height * m_scaleY);
    // Centred, so an area larger than the screen has a negative corner: 720 pixels on 640 start at
    // -40.
    m_viewPortRect = CCRect((m_screenSize.width - shown.width) / 2, (m_screenSize.height - shown.height) / 2,
                            shown.width, shown.height);
    m_resolutionPolicy = policy;

    CCDirector *director = CCDirector::sharedDirector();
    director->setWinSize(m_designResolutionSize);
    director->createStatsLabel();
    director->setGLDefaultValues();
}

void CCEGLViewProtocol::setViewPortInPoints(float x, float y, float w, float h) {
    glViewport(int(x * m_scaleX + m_viewPortRect.origin.x), int(y * m_scaleY + m_viewPortRect.origin.y),
               int(w * m_scaleX), int(h * m_scaleY));
}

void CCEGLViewProtocol::setScissorInPoints(float x, float y, float w, float h) {
    // Edges are rounded, not sizes, so neighbours neither overlap nor leave a gap: at a scale of
    // 1.5 and no offset, points 1 to 2 become pixels 2 to 3, and points 2 to 3 become pixels 3 to
    // 5.
    const auto column = [this](float place) { return int(std::lround(place * m_scaleX + m_viewPortRect.origin.x)); };
    const auto row = [this](float place) { return int(std::lround(place * m_scaleY + m_viewPortRect.origin.y)); };
    const int left = column(x), bottom = row(y);
    // glScissor refuses a negative size and would leave the old box in force.
    glScissor(left, bottom, std::max(column(x + w) - left, 0), std::max(row(y + h) - bottom, 0));
}

bool CCEGLViewProtocol::isScissorEnabled() {
    return glIsEnabled(GL_SCISSOR_TEST);
}

CCRect CCEGLViewProtocol::getScissorRect() {
    GLfloat box[4];
    glGetFloatv(GL_SCISSOR_BOX, box);
    return {(box[0] - m_viewPortRect.origin.x) / m_scaleX, (box[1] - m_viewPortRect.origin.y) / m_scaleY,
            box[2] / m_scaleX, box[3] / m_scaleY};
}

void CCEGLViewProtocol::setViewName(const char *name) {
    if (name && *name)
        std::snprintf(m_viewName.data(), m_viewName.size(), "%s", name);
}

CCEGLViewProtocol::TouchSlot *CCEGLViewProtocol::findSlot(int screenId) {
    // An emptied slot keeps its old screenId and a fresh one has 0, so the id counts only while
    // the slot holds a touch.
    const auto slot = std::ranges::find_if(
        m_touchSlots, [screenId](const TouchSlot &slot) { return slot.touch && slot.screenId == screenId; });
    return slot == m_touchSlots.end() ? nullptr : &*slot;
}

void CCEGLViewProtocol::placeTouch(TouchSlot &slot, float x, float y) {
    slot.touch->setTouchInfo(int(&slot - m_touchSlots.data()), (x - m_viewPortRect.origin.x) / m_scaleX,
                             (y - m_viewPortRect.origin.y) / m_scaleY);
}

void CCEGLViewProtocol::handleTouchesBegin(int count, const int *ids, const float *xs, const float *ys) {
    const auto touches = StrongRef<CCSet>::adopt(new CCSet);
    for (int i = 0; i < count; ++i) {
        if (findSlot(ids[i]))
            continue;
        const auto free = std::ranges::find_if(m_touchSlots, [](const TouchSlot &slot) { return !slot.touch; });
        // A sixth finger gets no slot, so its moves and its end are passed over as well.
        if (free == m_touchSlots.end())
            break;
        *free = {ids[i], StrongRef<CCTouch>::adopt(new CCTouch)};
        placeTouch(*free, xs[i], ys[i]);
        touches->addObject(free->touch);
    }
    if (touches->count() && m_touchDelegate)
        m_touchDelegate->touchesBegan(touches, nullptr);
}

void CCEGLViewProtocol::handleTouchesMove(int count, const int *ids, const float *xs, const float *ys) {
    const auto touches = StrongRef<CCSet>::adopt(new CCSet);
    for (int i = 0; i < count; ++i) {
        if (TouchSlot *slot = findSlot(ids[i])) {
            placeTouch(*slot, xs[i], ys[i]);
            touches->addObject(slot->touch);
        }
    }
    if (touches->count() && m_touchDelegate)
        m_touchDelegate->touchesMoved(touches, nullptr);
}

// The touches of the fingers that left, whose slots are free again.
StrongRef<CCSet> CCEGLViewProtocol::takeEndedTouches(int count, const int *ids, const float *xs, const float *ys) {
    auto touches = StrongRef<CCSet>::adopt(new CCSet);
    for (int i = 0; i < count; ++i) {
        if (TouchSlot *slot = findSlot(ids[i])) {
            placeTouch(*slot, xs[i], ys[i]);
            touches->addObject(slot->touch);
            // This comes last, since placeTouch works on the slot's touch.
            slot->touch = nullptr;
        }
    }
    return touches;
}

void CCEGLViewProtocol::handleTouchesEnd(int count, const int *ids, const float *xs, const float *ys) {
    const StrongRef<CCSet> touches = takeEndedTouches(count, ids, xs, ys);
    if (m_touchDelegate)
        m_touchDelegate->touchesEnded(touches, nullptr);
}

void CCEGLViewProtocol::handleTouchesCancel(int count, const int *ids, const float *xs, const float *ys) {
    const StrongRef<CCSet> touches = takeEndedTouches(count, ids, xs, ys);
    if (m_touchDelegate)
        m_touchDelegate->touchesCancelled(touches, nullptr);
}

} // namespace orvel2d
