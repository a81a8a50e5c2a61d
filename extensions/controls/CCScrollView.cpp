/*
 * Moves a container node behind a clipping window as fingers drag or pinch it. ccTouchMoved hands
 * one finger to scrollWithTouch and two to zoomWithTouches; a release starts decelerateScrolling
 * or lets slideBack return the content to its range. Steps go through setContentOffset, which
 * places the container and tells the delegate, while glides run as a tagged action on the
 * container with a scheduled method reporting them. m_stepFrame, the frame of the last step,
 * decides whether the content counts as moving and whether it coasts. Drawing is enclosed by
 * beforeDraw and afterDraw, which set the scissor and put it back.
 */
#include "extensions/controls/CCScrollView.h"

#include "engine/actions/CCActionInstant.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/director/CCDirector.h"
#include "engine/files/CCDevice.h"
#include "engine/input/CCTouch.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/platform/ios/CCEGLView.h"

#include <GLES2/gl2.h>

namespace orvel2d::extension {

namespace {

constexpr float kTapReach = 7.0f / 160; // inches that a finger may go and still tap
constexpr float kSlideBackSeconds = 0.15f;
// Applied per frame and not per second, so the time of coasting depends on the frame rate.
constexpr float kDeceleration = 0.95f; // of each step's distance
constexpr float kInset = 0.2f;         // of the view, for coasting past an end
// Marks the glide among the container's actions, so that it can be found, stopped or left to
// finish.
constexpr int kOffsetAction = 0x0FF5E7;

// The mean of both view scales turns points into pixels, and the DPI turns these into inches. 10
// points at scale 2 and 320 DPI are 0.0625 inches, more than kTapReach, which is 0.04375.
float inches(float points) {
    const CCEGLView *view = CCEGLView::sharedOpenGLView();
    return points * (view->getScaleX() + view->getScaleY()) / 2 / float(CCDevice::getDPI());
}

} // namespace

CCScrollView::CCScrollView() = default;
CCScrollView::~CCScrollView() = default;

bool CCScrollView::init() {
    return initWithViewSize(CCSize(200, 200), nullptr);
}

bool CCScrollView::initWithViewSize(const CCSize &size, CCNode *container) {
    if (!CCLayer::init())
        return false;
    m_container = container ? container : CCLayer::create();
    setViewSize(size);
    setTouchEnabled(true);
    m_delegate = nullptr;
    m_bounceable = true;
    m_clippingToBounds = true;
    m_direction = kCCScrollViewDirectionBoth;
    m_container->setPosition(CCPointZero);
    // m_container must be set by now: addChild compares the child with it and would otherwise try
    // to put the container into itself.
    addChild(m_container);
    m_minScale = m_maxScale = 1;
    return true;
}

// Sizes

void CCScrollView::setViewSize(const CCSize &size) {
    m_viewSize = size;
    // The base method is named because the override here would resize the container instead of the
    // window.
    CCLayer::setContentSize(size);
}

void CCScrollView::setContentSize(const CCSize &size) {
    // There is no container until initWithViewSize has made or taken one.
    if (!m_container)
        return;
    m_container->setContentSize(size);
    updateInset();
}

const CCSize &CCScrollView::getContentSize() const {
    return m_container ? m_container->getContentSize() : CCLayer::getContentSize();
}

void CCScrollView::updateInset() {
    if (!m_container)
        return;
    // A view of 200 x 200 on content of 200 x 500 has offsets from (0, -300) to (0, 0). With a
    // reach of 40 the limits become (-40, -340) and (40, 40).
    const CCPoint reach(m_viewSize.width * kInset, m_viewSize.height * kInset);
    m_maxInset = maxContainerOffset() + reach;
    m_minInset = minContainerOffset() - reach;
}

// Offset

CCPoint CCScrollView::getContentOffset() const {
    return m_container->getPosition();
}

CCPoint CCScrollView::minContainerOffset() const {
    const CCSize &size = m_container->getContentSize();
    // Scaled content counts, so zooming changes the range. Content smaller than the view gives a
    // positive minimum, above the maximum of 0.
    return {m_viewSize.width - size.width * m_container->getScaleX(),
            m_viewSize.height - size.height * m_container->getScaleY()};
}

void CCScrollView::setContentOffset(const CCPoint &offset, bool animated) {
    if (animated)
        return setContentOffsetInDuration(offset, kSlideBackSeconds);
    CCPoint place = offset;
    if (!m_bounceable) {
        // Without bouncing the offset is held in its range: with y from -300 to 0, a y of 30
        // becomes 0.
        const CCPoint min = minContainerOffset(), max = maxContainerOffset();
        place = CCPoint(std::max(min.x, std::min(max.x, offset.x)), std::max(min.y, std::min(max.y, offset.y)));
    }
    m_container->setPosition(place);
    tellScrolled();
}

void CCScrollView::setContentOffsetInDuration(const CCPoint &offset, float seconds) {
    m_container->stopActionByTag(kOffsetAction); // two at once would pull it to and fro
    // The callback runs only when the move reaches its end. A glide stopped by its tag never gets
    // there, so stopScrolling unschedules the reporting itself.
    CCAction *action = CCSequence::createWithTwoActions(
        CCMoveTo::create(seconds, offset),
        CCCallFuncN::create(this, callfuncN_selector(CCScrollView::stoppedAnimatedScroll)));
    action->setTag(kOffsetAction);
    m_container->runAction(action);
    // The action moves the container; this method only reports each frame to the delegate.
    schedule(schedule_selector(CCScrollView::performedAnimatedScroll));
}

unsigned CCScrollView::framesSinceStep() const {
    // Unsigned arithmetic wraps: with m_stepFrame at kLongAgo, frame 1000 gives 2147484648, far
    // above what counts as moving or as a short rest.
    return CCDirector::sharedDirector()->getTotalFrames() - m_stepFrame;
}

void CCScrollView::noteStep() {
    m_stepFrame = CCDirector::sharedDirector()->getTotalFrames();
}

void CCScrollView::stopScrolling() {
    m_stepFrame = kLongAgo;
    m_container->stopActionByTag(kOffsetAction);
    unschedule(schedule_selector(CCScrollView::performedAnimatedScroll));
    unschedule(schedule_selector(CCScrollView::decelerateScrolling));
}

void CCScrollView::performedAnimatedScroll(float) {
    if (m_dragging)
        return unschedule(schedule_selector(CCScrollView::performedAnimatedScroll));
    // Keeps isMoving true during a glide, so that a finger put down then counts as stopping the
    // content and not as a tap.
    noteStep();
    tellScrolled();
}

void CCScrollView::stoppedAnimatedScroll(CCNode *) {
    unschedule(schedule_selector(CCScrollView::performedAnimatedScroll));
    // One more report, so that the delegate sees the final offset.
    tellScrolled();
}

void CCScrollView::tellScrolled() {
    // The delegate may release the view or itself during the call, so both are held until it
    // returns. One that is no CCObject gives null here and is called all the same.
    const StrongRef<CCScrollView> self = this;
    const StrongRef<CCObject> delegate = dynamic_cast<CCObject *>(m_delegate);
    if (m_delegate)
        m_delegate->scrollViewDidScroll(this);
}

// Content that is smaller than the view goes to the left and to the top.
void CCScrollView::relocateContainer(bool animated) {
    const CCPoint min = minContainerOffset(), max = maxContainerOffset(), old = getContentOffset();
    // The order of min and max decides when the content is smaller and min exceeds max. Content of
    // 100 x 100 in a view of 200 x 200 has min (100, 100) and max (0, 0): x ends at 0, the left,
    // and y at 100, the top.
    CCPoint place = old;
    if (m_direction != kCCScrollViewDirectionVertical)
        place.x = std::min(std::max(old.x, min.x), max.x);
    if (m_direction != kCCScrollViewDirectionHorizontal)
        place.y = std::max(std::min(old.y, max.y), min.y);
    // Content already in its range starts no glide and causes no report.
    if (place.x != old.x || place.y != old.y)
        setContentOffset(place, animated);
}

void CCScrollView::decelerateScrolling(float) {
    // A new finger takes over, and coasting ends at the next frame.
    if (m_dragging)
        return unschedule(schedule_selector(CCScrollView::decelerateScrolling));

    noteStep();
    const CCPoint place = getContentOffset() + m_scrollDistance;
    m_container->setPosition(place);
    m_scrollDistance = m_scrollDistance * kDeceleration;
    // A bouncing view may coast past its ends as far as updateInset allows; any other stops at the
    // ends.
    const CCPoint max = m_bounceable ? m_maxInset : maxContainerOffset();
    const CCPoint min = m_bounceable ? m_minInset : minContainerOffset();
    // setContentOffset calls the delegate, which may drop the last reference, and members are
    // still read afterwards.
    const StrongRef<CCScrollView> self = this;
    setContentOffset(place);
    if (!m_running)
        return; // the delegate has closed the screen

    // Both axes must have slowed to one point per step. A distance of 20 gets there after 59
    // steps.
    const bool isSlow = std::abs(m_scrollDistance.x) <= 1 && std::abs(m_scrollDistance.y) <= 1;
    // The comparison is strict, so reaching a limit exactly also ends the coasting. An axis that
    // the view does not scroll is ignored.
    const bool isInside = (m_direction == kCCScrollViewDirectionVertical || (place.x > min.x && place.x < max.x)) &&
                          (m_direction == kCCScrollViewDirectionHorizontal || (place.y > min.y && place.y < max.y));
    if (isSlow || !isInside) {
        unschedule(schedule_selector(CCScrollView::decelerateScrolling));
        // Brings back content that coasted past its end; within the range it does nothing.
        relocateContainer(true);
    }
}

// Zoom

float CCScrollView::getZoomScale() const {
    return m_container->getScale();
}

// What lies between the fingers, or in the middle of the view, stays where it is.
void CCScrollView::setZoomScale(float scale) {
    if (m_container->getScale() == scale)
        return;
    // A m_touchLength of 0 means that no pinch has been measured, so the middle of the view is the
    // fixed point.
    const CCPoint center =
        convertToWorldSpace(m_touchLength == 0 ? CCPoint(m_viewSize.width / 2, m_viewSize.height / 2) : m_touchPoint);
    // Must be taken before the scale changes: it names the spot of the content that lies under the
    // fixed point now.
    const CCPoint inContainer = m_container->convertToNodeSpace(center);
    m_container->setScale(std::max(m_minScale, std::min(m_maxScale, scale)));
    // How far scaling has carried that spot away; adding it to the offset puts the spot back.
    const CCPoint moved = center - m_container->convertToWorldSpace(inContainer);
    const StrongRef<CCScrollView> self = this;
    const StrongRef<CCObject> delegate = dynamic_cast<CCObject *>(m_delegate);
    if (m_delegate)
        m_delegate->scrollViewDidZoom(this);
    setContentOffset(getContentOffset() + moved);
}

// Touches

void CCScrollView::registerWithTouchDispatcher() {
    // The false means that touches are not swallowed, so handlers after this one can still get
    // them.
    CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, getTouchPriority(), false);
}

void CCScrollView::setTouchEnabled(bool enabled) {
    CCLayer::setTouchEnabled(enabled);
    if (enabled)
        return;
    // The touches must go first, since slideBack does nothing while one is tracked.
    forgetTouches();
    slideBack();
}

void CCScrollView::onEnter() {
    // The base call comes first because slideBack needs m_running.
    CCLayer::onEnter();
    slideBack();
}

void CCScrollView::onExit() {
    forgetTouches();
    CCLayer::onExit();
}

void CCScrollView::forgetTouches() {
    m_dragging = m_touchMoved = false;
    m_touches.clear();
}

bool CCScrollView::isTracked(const CCTouch *touch) const {
    return std::ranges::find(m_touches, touch, &StrongRef<CCTouch>::get) != m_touches.end();
}

void CCScrollView::dropTouch(CCTouch *touch) {
    std::erase(m_touches, touch);
    // The flags last until the last finger leaves. After a pinch m_dragging is still false, so the
    // finger that remains does not begin to scroll.
    if (m_touches.empty())
        m_dragging = m_touchMoved = false;
}

bool CCScrollView::ccTouchBegan(CCTouch *touch, CCEvent *) {
    // Once a finger has begun to scroll, or has stopped moving content, m_touchMoved refuses
    // further ones. A pinch therefore has to start before the first finger moves.
    if (!m_visible || !m_running || m_touches.size() > 2 || m_touchMoved ||
        !getViewRect().containsPoint(touch->getLocation()))
        return false;
    if (!isTracked(touch))
        m_touches.emplace_back(touch);
    if (m_touches.size() == 1) {
        m_touchPoint = convertTouchToNodeSpace(touch);
        // Must be read before the next line resets m_stepFrame, on which isMoving depends.
        m_touchMoved = isMoving();
        // A finger that lifts without having scrolled must not set the content coasting.
        m_stepFrame = kLongAgo;
        m_dragging = true;
        m_scrollDistance = CCPointZero;
        m_touchLength = 0;
    } else if (m_touches.size() == 2) {
        m_touchPoint = (convertTouchToNodeSpace(m_touches[0]) + convertTouchToNodeSpace(m_touches[1])) / 2;
        m_touchLength = distanceInContainer();
        // This ends scrolling by one finger and lets ccTouchMoved take the zoom branch.
        m_dragging = false;
    }
    return true;
}

void CCScrollView::ccTouchMoved(CCTouch *touch, CCEvent *) {
    if (!m_visible || !isTracked(touch))
        return;
    if (m_touches.size() == 1 && m_dragging)
        scrollWithTouch();
    else if (m_touches.size() == 2 && !m_dragging)
        zoomWithTouches();
}

void CCScrollView::scrollWithTouch() {
    const CCPoint point = convertTouchToNodeSpace(m_touches.front());
    CCPoint move = point - m_touchPoint;
    if (!m_touchMoved) {
        const float distance = m_direction == kCCScrollViewDirectionVertical     ? move.y
                               : m_direction == kCCScrollViewDirectionHorizontal ? move.x
                                                                                 : pointLength(move);
        // m_touchPoint stays at the start until the reach is passed, so slow movement adds up. In
        // a view with one direction only that axis counts.
        if (std::abs(inches(distance)) < kTapReach)
            return;
        move = CCPointZero; // or the content would jump by what a tap may move
    }
    // Updated even when the finger is outside the view, so the content does not jump when it comes
    // back in.
    m_touchPoint = point;
    m_touchMoved = true;
    if (!getViewRect().containsPoint(convertToWorldSpace(point)))
        return;
    if (m_direction == kCCScrollViewDirectionVertical)
        move.x = 0;
    else if (m_direction == kCCScrollViewDirectionHorizontal)
        move.y = 0;
    // The last move becomes the first step of coasting after the release.
    m_scrollDistance = move;
    noteStep();
    setContentOffset(getContentOffset() + move);
}

// Measured in the container's own coordinates, so the same finger distance gives a smaller length
// at a larger scale.
float CCScrollView::distanceInContainer() {
    return pointDistance(m_container->convertTouchToNodeSpace(m_touches[0]),
                         m_container->convertTouchToNodeSpace(m_touches[1]));
}

void CCScrollView::zoomWithTouches() {
    // The current scale times this length is the distance in the view, so repeated calls do not
    // add up. Fingers going from 100 to 150 apart at scale 1 ask for 1.5; at 1.5 the length reads
    // 100 and the request stays 1.5, before setZoomScale limits it.
    const float length = distanceInContainer();
    if (m_touchLength == 0)
        m_touchLength = length; // both fingers began in one place
    else
        setZoomScale(getZoomScale() * length / m_touchLength);
}

// A touch handler may have hidden the view or closed its screen: the touch goes all the same. Content on which the
// finger has rested before it left stays there.
void CCScrollView::ccTouchEnded(CCTouch *touch, CCEvent *) {
    // In frames: a last step in frame 100 still coasts on a release in frame 104, but not in 105.
    constexpr unsigned kShortRest = 4;
    const bool coasts =
        m_visible && m_running && m_touches.size() == 1 && isTracked(touch) && framesSinceStep() <= kShortRest;
    // Only after coasts is worked out, which needs the touch still in the list.
    dropTouch(touch);
    if (coasts)
        schedule(schedule_selector(CCScrollView::decelerateScrolling));
    else
        slideBack();
}

void CCScrollView::ccTouchCancelled(CCTouch *touch, CCEvent *) {
    dropTouch(touch);
    // A cancelled touch never coasts; the content just returns to its range.
    slideBack();
}

// A finger may have stopped the content past its end, or held it there when the screen went.
void CCScrollView::slideBack() {
    // A glide under way is left to finish instead of being started anew. Fingers that remain keep
    // their hold on the content.
    if (!m_running || !m_touches.empty() || m_container->getActionByTag(kOffsetAction))
        return;
    m_stepFrame = kLongAgo; // whatever a finger did, it stands now
    if (m_bounceable)
        relocateContainer(true);
}

// Drawing

void CCScrollView::addChild(CCNode *child, int z, int tag) {
    child->setIgnoreAnchorPointForPosition(false);
    // Puts the container's position at its lower left corner, which the content offset relies on.
    // Children of the container are placed by that corner too.
    child->setAnchorPoint(CCPointZero);
    if (child == m_container)
        CCLayer::addChild(child, z, tag);
    else
        m_container->addChild(child, z, tag);
}

CCRect CCScrollView::getViewRect() {
    const CCPoint corner = convertToWorldSpace(CCPointZero);
    float scaleX = getScaleX(), scaleY = getScaleY();
    for (const CCNode *node = getParent(); node; node = node->getParent()) {
        scaleX *= node->getScaleX();
        scaleY *= node->getScaleY();
    }
    const CCSize size(m_viewSize.width * scaleX, m_viewSize.height * scaleY);
    // A negative scale makes the size negative. With the corner at x = 300 and a width of -200,
    // the rectangle starts at 100 and is 200 wide.
    return {std::min(corner.x, corner.x + size.width), std::min(corner.y, corner.y + size.height), std::abs(size.width),
            std::abs(size.height)};
}

void CCScrollView::visit() {
    if (!m_visible)
        return;
    beforeDraw();
    CCLayer::visit();
    afterDraw();
}

void CCScrollView::beforeDraw() {
    if (!m_clippingToBounds)
        return;
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    CCRect rect = getViewRect();
    // Emptied before each drawing, because afterDraw takes a value here to mean that an outer
    // scissor was active.
    m_outerScissor.reset();
    if (view->isScissorEnabled()) {
        const CCRect parent = m_outerScissor.emplace(view->getScissorRect());
        if (!rect.intersectsRect(parent))
            return;
        // Inside another clipped view only the common part may be drawn: 50 to 250 within 0 to 200
        // leaves 50 to 200, a width of 150.
        const float x = std::max(rect.getMinX(), parent.getMinX()), y = std::max(rect.getMinY(), parent.getMinY());
        rect = CCRect(x, y, std::min(rect.getMaxX(), parent.getMaxX()) - x,
                      std::min(rect.getMaxY(), parent.getMaxY()) - y);
    }
    glEnable(GL_SCISSOR_TEST);
    view->setScissorInPoints(rect.origin.x, rect.origin.y, rect.size.width, rect.size.height);
}

void CCScrollView::afterDraw() {
    if (!m_clippingToBounds)
        return;
    // With no outer scissor the test is switched off; otherwise the outer rectangle returns, so
    // that what the outer view draws next is clipped as before.
    if (!m_outerScissor)
        return glDisable(GL_SCISSOR_TEST);
    const auto &[corner, size] = *m_outerScissor;
    CCEGLView::sharedOpenGLView()->setScissorInPoints(corner.x, corner.y, size.width, size.height);
}

} // namespace orvel2d::extension
