#include "extensions/Studio/GUI/ScrollView.h"

#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("ScrollView", &ScrollView::createInstance);

constexpr float kShortestSlide = 0.016f; // seconds; a shorter one gives no speed
constexpr float kTopSpeed = 1000;        // points a second
constexpr float kInertiaAcceleration = -1000;
constexpr float kBounceSeconds = 0.2f;

} // namespace

// The inner container

ScrollInnerContainer *ScrollInnerContainer::create() {
    return createObject<ScrollInnerContainer>();
}

const CCSize &ScrollInnerContainer::getLayoutSize() const {
    const Widget *parent = getWidgetParent();
    return parent ? parent->getSize() : getSize();
}

// The view

ScrollView *ScrollView::create() {
    return createObject<ScrollView>();
}

bool ScrollView::init() {
    if (!ScrollingLayout::init())
        return false;
    setTouchEnabled(true);
    setClippingEnabled(true);
    m_innerContainer->setTouchEnabled(false); // so that a touch between the children reaches the view
    return true;
}

void ScrollView::initRenderer() {
    ScrollingLayout::initRenderer();
    m_innerContainer = ScrollInnerContainer::create();
    ScrollingLayout::addChild(m_innerContainer, 1, 1);
}

void ScrollView::onEnter() {
    ScrollingLayout::onEnter();
    scheduleUpdate();
}

// Children

void ScrollView::addChild(CCNode *child, int z, int tag) {
    m_innerContainer->addChild(child, z, tag);
}

void ScrollView::removeChild(CCNode *child, bool cleanup) {
    m_innerContainer->removeChild(child, cleanup);
}

void ScrollView::removeAllChildrenWithCleanup(bool cleanup) {
    m_innerContainer->removeAllChildrenWithCleanup(cleanup);
}

Widget *ScrollView::getChildByTag(int tag) const {
    return m_innerContainer->getChildByTag(tag);
}

Widget *ScrollView::getChildByName(const char *name) const {
    return m_innerContainer->getChildByName(name);
}

CCArray *ScrollView::getChildren() const {
    return m_innerContainer->getChildren();
}

unsigned ScrollView::getChildrenCount() const {
    return m_innerContainer->getChildrenCount();
}

void ScrollView::addNode(CCNode *node, int z, int tag) {
    m_innerContainer->addNode(node, z, tag);
}

CCNode *ScrollView::getNodeByTag(int tag) const {
    return m_innerContainer->getNodeByTag(tag);
}

CCArray *ScrollView::getNodes() const {
    return m_innerContainer->getNodes();
}

void ScrollView::removeNode(CCNode *node, bool cleanup) {
    m_innerContainer->removeNode(node, cleanup);
}

void ScrollView::removeNodeByTag(int tag, bool cleanup) {
    m_innerContainer->removeNodeByTag(tag, cleanup);
}

void ScrollView::removeAllNodes() {
    m_innerContainer->removeAllNodes();
}

void ScrollView::setLayoutType(LayoutType type) {
    m_innerContainer->setLayoutType(type);
}

LayoutType ScrollView::getLayoutType() const {
    return m_innerContainer->getLayoutType();
}

// Sizes

// Widgets are told of their size more often than it changes, and then the content stays where it is.
void ScrollView::onSizeChanged() {
    ScrollingLayout::onSizeChanged();
    if (m_size.equals(m_placedSize))
        return;
    m_placedSize = m_size;
    const CCSize &inner = m_innerContainer->getSize();
    m_innerContainer->setSize(CCSize(std::max(inner.width, m_size.width), std::max(inner.height, m_size.height)));
    m_innerContainer->setPosition(CCPoint(0, lowestPosition().y));
}

const CCSize &ScrollView::getInnerContainerSize() const {
    return m_innerContainer->getSize();
}

// Content that grows or shrinks does so at its lower end and, once its right end shows, at that.
void ScrollView::setInnerContainerSize(const CCSize &size) {
    const CCSize old = getInnerContainerSize();
    const CCSize inner(std::max(size.width, m_size.width), std::max(size.height, m_size.height));
    m_innerContainer->setSize(inner);
    const bool rightEndShows = m_innerContainer->getRightInParent() <= m_size.width;
    if (scrolls(ScrollDirection::vertical) || (scrolls(ScrollDirection::horizontal) && rightEndShows))
        scrollChildren(rightEndShows ? old.width - inner.width : 0, old.height - inner.height);

    const CCPoint lowest = lowestPosition(), place = m_innerContainer->getPosition();
    m_innerContainer->setPosition(CCPoint(std::clamp(place.x, lowest.x, 0.0f), std::clamp(place.y, lowest.y, 0.0f)));
}

// Of the inner container: there its upper right corner lies on the view's. The highest is (0, 0).
CCPoint ScrollView::lowestPosition() const {
    const CCSize &inner = m_innerContainer->getSize();
    return {std::min(0.0f, m_size.width - inner.width), std::min(0.0f, m_size.height - inner.height)};
}

// Jumps

void ScrollView::jumpToDestination(const CCPoint &destination) {
    const CCPoint lowest = lowestPosition();
    CCPoint place = destination;
    if (scrolls(ScrollDirection::vertical) && place.y <= 0)
        place.y = std::max(place.y, lowest.y);
    if (scrolls(ScrollDirection::horizontal) && place.x <= 0)
        place.x = std::max(place.x, lowest.x);
    m_innerContainer->setPosition(place);
}

void ScrollView::jumpToBottom() {
    jumpToDestination(CCPoint(m_innerContainer->getPosition().x, 0));
}

void ScrollView::jumpToTop() {
    jumpToPercentVertical(0);
}

void ScrollView::jumpToRight() {
    jumpToDestination(CCPoint(lowestPosition().x, m_innerContainer->getPosition().y));
}

void ScrollView::jumpToPercentVertical(float percent) {
    jumpToDestination(CCPoint(m_innerContainer->getPosition().x, lowestPosition().y * (1 - percent / 100)));
}

// Steps

bool ScrollView::scrolls(ScrollDirection direction) const {
    return int(m_direction) & int(direction);
}

void ScrollView::moveChildren(float offsetX, float offsetY) {
    m_innerContainer->setPosition(m_innerContainer->getPosition() + CCPoint(offsetX, offsetY));
}

float ScrollView::gapAt(Edge edge) const {
    switch (edge) {
    case Edge::top:
        return m_size.height - m_innerContainer->getTopInParent();
    case Edge::bottom:
        return m_innerContainer->getBottomInParent();
    case Edge::left:
        return m_innerContainer->getLeftInParent();
    case Edge::right:
        return m_size.width - m_innerContainer->getRightInParent();
    }
    return 0;
}

// The step along its axis that makes the gap at an edge so wide.
float ScrollView::stepToGap(Edge edge, float gap) const {
    const float missing = gap - gapAt(edge);
    return edge == Edge::bottom || edge == Edge::left ? missing : -missing;
}

// Whether a step opens the gap at an edge to so many points or more, or closes it to that or less. `step` then becomes
// the one that ends there.
bool ScrollView::reaches(Edge edge, float gap, bool opens, float offset, float &step) const {
    const float limit = stepToGap(edge, gap);
    const bool forwards = opens == (edge == Edge::bottom || edge == Edge::left);
    if (forwards ? offset < limit : offset > limit)
        return false;
    step = limit;
    return true;
}

bool ScrollView::scrollChildren(float offsetX, float offsetY) {
    tell(ScrollViewEventType::scrolling);
    if (m_direction == ScrollDirection::none)
        return true;
    const CCPoint mostGap = m_bounceEnabled ? CCPoint(m_size.width / 3, m_size.height / 3) : CCPointZero;
    bool isFree = true;
    const auto follow = [&](Edge edge, float gap, float offset, float &step) {
        if (reaches(edge, gap, true, offset, step)) {
            isFree = false;
            tell(ScrollViewEventType(int(ScrollViewEventType::scrollToTop) + int(edge)));
        }
    };
    // A view that scrolls one way always looks at both ends.
    const bool both = m_direction == ScrollDirection::both;
    CCPoint step;
    if (scrolls(ScrollDirection::horizontal)) {
        step.x = offsetX;
        if (!both || offsetX < 0)
            follow(Edge::right, mostGap.x, offsetX, step.x);
        if (!both || offsetX > 0)
            follow(Edge::left, mostGap.x, offsetX, step.x);
    }
    if (scrolls(ScrollDirection::vertical)) {
        step.y = offsetY;
        if (!both || offsetY > 0)
            follow(Edge::bottom, mostGap.y, offsetY, step.y);
        if (!both || offsetY < 0)
            follow(Edge::top, mostGap.y, offsetY, step.y);
    }
    moveChildren(step.x, step.y);
    return isFree;
}

// Movement without a finger

void ScrollView::update(float dt) {
    if (m_autoScroll)
        autoScrollChildren(dt);
    if (m_bouncing)
        bounceChildren(dt);
    m_isOnItsWay &= isPressed() || m_autoScroll || m_bouncing;
    if (isPressed())
        m_slidTime += dt;
}

void ScrollView::startAutoScrollChildrenWithDestination(const CCPoint &destination, float seconds, bool attenuated) {
    const CCPoint way = destination - m_innerContainer->getPosition();
    if (seconds <= 0) {
        stopAutoScrollChildren();
        return moveChildren(way.x, way.y);
    }
    const float length = pointLength(way);
    const float speed = (attenuated ? 2 : 1) * length / seconds;
    startAutoScrollChildrenWithOriginalSpeed(pointNormalize(way), speed, attenuated, -speed / seconds);
    m_autoScrollHasDestination = true;
    m_autoScrollDestination = destination;
}

void ScrollView::startAutoScrollChildrenWithOriginalSpeed(const CCPoint &direction, float speed, bool attenuated,
                                                          float acceleration) {
    stopAutoScrollChildren();
    m_autoScroll = true;
    m_autoScrollDirection = direction;
    m_autoScrollOriginalSpeed = speed;
    m_autoScrollAttenuated = attenuated;
    m_autoScrollAcceleration = acceleration;
    m_autoScrollHasDestination = false;
}

void ScrollView::stopAutoScrollChildren() {
    m_autoScroll = false;
    m_autoScrollOriginalSpeed = 0;
    m_autoScrollTime = 0;
}

void ScrollView::autoScrollChildren(float dt) {
    const float before = std::exchange(m_autoScrollTime, m_autoScrollTime + dt);
    bool goesOn = true;
    float speed = m_autoScrollOriginalSpeed;
    if (m_autoScrollAttenuated) {
        goesOn = speed + m_autoScrollAcceleration * m_autoScrollTime > 0;
        speed += m_autoScrollAcceleration * (before + dt / 2); // the mean of this frame
    }
    if (goesOn) {
        CCPoint step = m_autoScrollDirection * (speed * dt);
        goesOn = !m_autoScrollHasDestination || checkCustomScrollDestination(step);
        goesOn &= scrollChildren(step.x, step.y);
    } else if (m_autoScrollHasDestination) { // it has come to rest between two frames
        const CCPoint rest = m_autoScrollDestination - m_innerContainer->getPosition();
        scrollChildren(rest.x, rest.y);
    }
    if (!goesOn) {
        stopAutoScrollChildren();
        checkNeedBounce();
    }
}

// False when the step arrives; it then ends on the destination.
bool ScrollView::checkCustomScrollDestination(CCPoint &step) const {
    CCPoint way = m_autoScrollDestination - m_innerContainer->getPosition();
    way = CCPoint(scrolls(ScrollDirection::horizontal) ? way.x : 0, scrolls(ScrollDirection::vertical) ? way.y : 0);
    if (pointLength(way) > pointLength(step))
        return true;
    step = way;
    return false;
}

// Edges past their place spring back; false when there are none.
bool ScrollView::checkNeedBounce() {
    if (!m_bounceEnabled)
        return false;
    CCPoint way;
    for (const Edge edge : {Edge::bottom, Edge::top, Edge::right, Edge::left}) {
        if (gapAt(edge) <= 0)
            continue;
        (edge == Edge::bottom || edge == Edge::top ? way.y : way.x) = stepToGap(edge, 0);
        tell(ScrollViewEventType(int(ScrollViewEventType::scrollToTop) + int(edge)));
    }
    if (way.x == 0 && way.y == 0)
        return false;
    startBounceChildren(way);
    return true;
}

void ScrollView::startBounceChildren(const CCPoint &way) {
    m_bouncing = true;
    m_bounceDirection = pointNormalize(way);
    m_bounceSpeed = pointLength(way) / kBounceSeconds;
}

void ScrollView::stopBounceChildren() {
    m_bouncing = false;
    m_bounceSpeed = 0;
}

void ScrollView::bounceChildren(float dt) {
    const CCPoint step = m_bounceDirection * (m_bounceSpeed * dt);
    if (!bounceScrollChildren(step.x, step.y))
        stopBounceChildren();
}

bool ScrollView::bounceScrollChildren(float offsetX, float offsetY) {
    CCPoint step(offsetX, offsetY);
    bool isFree = true;
    const auto close = [&](Edge edge, float offset, float &step) {
        if (reaches(edge, 0, false, offset, step)) {
            isFree = false;
            tell(ScrollViewEventType(int(ScrollViewEventType::bounceTop) + int(edge)));
        }
    };
    if (offsetX != 0)
        close(offsetX > 0 ? Edge::right : Edge::left, offsetX, step.x);
    if (offsetY != 0)
        close(offsetY > 0 ? Edge::top : Edge::bottom, offsetY, step.y);
    moveChildren(step.x, step.y);
    return isFree;
}

// The finger

void ScrollView::handlePressLogic(const CCPoint &point) {
    m_touchBeganPoint = m_touchMovingPoint = convertToNodeSpace(point);
    stopAutoScrollChildren();
    stopBounceChildren();
    m_slidTime = 0;
    m_isOnItsWay = false;
}

void ScrollView::handleMoveLogic(const CCPoint &point) {
    m_isOnItsWay = true;
    const CCPoint moved = convertToNodeSpace(point);
    const CCPoint offset = moved - std::exchange(m_touchMovingPoint, moved);
    if (m_direction != ScrollDirection::none)
        scrollChildren(scrolls(ScrollDirection::horizontal) ? offset.x : 0,
                       scrolls(ScrollDirection::vertical) ? offset.y : 0);
}

void ScrollView::handleReleaseLogic(const CCPoint &point) {
    m_touchEndedPoint = convertToNodeSpace(point);
    endRecordSlidAction();
}

// Lets the content glide on with the mean speed of the whole press.
void ScrollView::endRecordSlidAction() {
    if (checkNeedBounce())
        return;
    const bool glides = m_inertiaScrollEnabled && m_slidTime > kShortestSlide;
    CCPoint way = m_touchEndedPoint - m_touchBeganPoint;
    way = CCPoint(scrolls(ScrollDirection::horizontal) ? way.x : 0, scrolls(ScrollDirection::vertical) ? way.y : 0);
    const float speed = glides ? std::min(pointLength(way) / m_slidTime, kTopSpeed) : 0;
    if (m_restsApart > 0) {
        const float seconds = speed / -kInertiaAcceleration;
        comeToRest(m_innerContainer->getPosition() + pointNormalize(way) * (speed * seconds / 2), seconds);
    } else if (glides) {
        startAutoScrollChildrenWithOriginalSpeed(pointNormalize(way), speed, true, kInertiaAcceleration);
        m_slidTime = 0;
    }
}

// At the nearest place where it may.
void ScrollView::comeToRest(const CCPoint &place, float seconds) {
    constexpr float kShortest = 0.25f;
    const CCPoint lowest = lowestPosition(), now = m_innerContainer->getPosition();
    const auto nearest = [this](float place, float lowest) {
        return std::clamp(std::round(place / m_restsApart) * m_restsApart, lowest, 0.0f);
    };
    const CCPoint rest(scrolls(ScrollDirection::horizontal) ? nearest(place.x, lowest.x) : now.x,
                       scrolls(ScrollDirection::vertical) ? nearest(place.y, lowest.y) : now.y);
    if (pointLength(rest - now) > 0)
        startAutoScrollChildrenWithDestination(rest, std::max(seconds, kShortest), true);
}

// Copies

void ScrollView::copySpecialProperties(Widget *model) {
    const auto *view = dynamic_cast<ScrollView *>(model);
    if (!view)
        return;
    ScrollingLayout::copySpecialProperties(model);
    setInnerContainerSize(view->getInnerContainerSize());
    setDirection(view->m_direction);
    setBounceEnabled(view->m_bounceEnabled);
    setInertiaScrollEnabled(view->m_inertiaScrollEnabled);
    setRestsApart(view->m_restsApart);
}

} // namespace orvel2d::ui
