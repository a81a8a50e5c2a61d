/*
 * Keeps a tree of widgets in step with the sizes of their parents, the finger and the scene. Sizes
 * run down the tree: onSizeChanged has the widget children work out their own size and place, and
 * they pass it on to theirs. Touches run up: tellTouch reports to the parents first and calls the
 * listener afterwards, if the touch still concerns it. Fractions and absolute values describe the
 * same size and position, and the setters convert between them while the widget is running;
 * onEnter settles what was set before.
 */
#include "extensions/Studio/GUI/Widget.h"

#include "engine/base/CCArray.h"
#include "engine/input/CCTouch.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/Studio/GUI/ImageRenderer.h"
#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/LayoutParameter.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

#include <cmath>

namespace orvel2d::ui {

namespace {

// 50 of 200 gives 0.25; a whole of 0 gives 0 instead of a division by zero.
float fraction(float part, float whole) {
    return whole > 0 ? part / whole : 0;
}

// The directions are independent here: 50 × 20 in a parent of 100 × 0 gives (0.5, 0).
CCPoint fractionOf(const CCSize &size, const CCSize &whole) {
    return {fraction(size.width, whole.width), fraction(size.height, whole.height)};
}

// Of a parent without extent in either direction, a place is no fraction at all.
CCPoint fractionOf(const CCPoint &place, const CCSize &whole) {
    return whole.width > 0 && whole.height > 0 ? CCPoint(place.x / whole.width, place.y / whole.height) : CCPointZero;
}

} // namespace

Widget::Widget() : m_widgetChildren(CCArray::create()), m_nodes(CCArray::create()) {}

Widget::~Widget() = default;

Widget *Widget::create() {
    return createObject<Widget>();
}

bool Widget::init() {
    if (!CCNodeRGBA::init())
        return false;
    // The renderers come first, because setBright runs the hooks with which a subclass changes
    // their look.
    initRenderer();
    setBright(true);
    // m_ignoreSize starts as false, so this call isn't cut short and takes the size from the
    // content.
    ignoreContentAdaptWithSize(true);
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    return true;
}

// States

void Widget::setEnabled(bool enabled) {
    m_enabled = enabled;
    // Reaches the children present now; one that is added later keeps its own state.
    for (Widget *child : m_widgetChildren->as<Widget>())
        child->setEnabled(enabled);
}

void Widget::setBright(bool bright) {
    m_bright = bright;
    if (bright) {
        // Without this reset, setBrightStyle would take a widget that was normal before it went
        // dark for unchanged and leave the disabled look on it.
        m_brightStyle = BrightStyle::none;
        setBrightStyle(BrightStyle::normal);
    } else {
        onPressStateChangedToDisabled();
    }
}

void Widget::setBrightStyle(BrightStyle style) {
    if (style == m_brightStyle)
        return;
    m_brightStyle = style;
    if (style == BrightStyle::normal)
        onPressStateChangedToNormal();
    else if (style == BrightStyle::highlight)
        onPressStateChangedToPressed();
}

void Widget::setFocused(bool focused) {
    if (focused == m_focused)
        return;
    // Kept even while the disabled look stays, since onTouchEnded reads it to tell a release on
    // the widget from one outside.
    m_focused = focused;
    if (m_bright)
        setBrightStyle(focused ? BrightStyle::highlight : BrightStyle::normal);
    else
        onPressStateChangedToDisabled();
}

// Children

void Widget::addChild(CCNode *child, int z, int tag) {
    auto *widget = dynamic_cast<Widget *>(child);
    if (!widget)
        return addNode(child, z, tag);
    // Widgets are entered twice, here for lookups and layout and in the base class for drawing.
    // Renderers bypass this method and so appear in neither m_widgetChildren nor m_nodes.
    m_widgetChildren->addObject(widget);
    CCNodeRGBA::addChild(widget, z, tag);
}

void Widget::removeChild(CCNode *child, bool cleanup) {
    // The base class may drop the last reference to the child, and the two lists still need its
    // pointer afterwards.
    const StrongRef<CCNode> kept = child;
    CCNodeRGBA::removeChild(child, cleanup);
    m_widgetChildren->removeObject(child);
    m_nodes->removeObject(child);
}

void Widget::removeAllChildrenWithCleanup(bool cleanup) {
    const std::span<CCObject *> children = m_widgetChildren->slots();
    // Strong references in a separate list keep the children alive and the loop steady once
    // m_widgetChildren is empty. Renderers and other nodes stay where they are.
    const std::vector<StrongRef<CCObject>> leaving(children.begin(), children.end());
    m_widgetChildren->removeAllObjects();
    for (const StrongRef<CCObject> &child : leaving)
        CCNodeRGBA::removeChild(static_cast<Widget *>(child.get()), cleanup);
}

Widget *Widget::getChildByTag(int tag) const {
    for (Widget *child : m_widgetChildren->as<Widget>())
        if (child->getTag() == tag)
            return child;
    return nullptr;
}

Widget *Widget::getChildByName(const char *name) const {
    // The name is compared with a std::string and must not be null. Widgets start out named
    // "default", so that name finds the first one that was never renamed.
    for (Widget *child : m_widgetChildren->as<Widget>())
        if (child->m_name == name)
            return child;
    return nullptr;
}

unsigned Widget::getChildrenCount() const {
    return m_widgetChildren->count();
}

void Widget::sortAllChildren() {
    // Read before the base class sorts, as the flag may be reset by then. The widget list holds
    // the same children a second time and has to follow their new order.
    const bool mustSort = m_reorderChildDirty;
    CCNodeRGBA::sortAllChildren();
    if (mustSort)
        sortInDrawingOrder(*m_widgetChildren);
}

Widget *Widget::getWidgetParent() const {
    return dynamic_cast<Widget *>(m_parent);
}

// Other nodes

void Widget::addNode(CCNode *node) {
    addNode(node, node->getZOrder(), node->getTag());
}

void Widget::addNode(CCNode *node, int z) {
    addNode(node, z, node->getTag());
}

void Widget::addNode(CCNode *node, int z, int tag) {
    m_nodes->addObject(node);
    CCNodeRGBA::addChild(node, z, tag);
}

CCNode *Widget::getNodeByTag(int tag) const {
    for (CCNode *node : m_nodes->as<CCNode>())
        if (node->getTag() == tag)
            return node;
    return nullptr;
}

void Widget::removeNode(CCNode *node, bool cleanup) {
    // The qualified call passes over overrides of removeChild, so the node leaves this widget even
    // if a subclass sends its children elsewhere.
    Widget::removeChild(node, cleanup);
}

void Widget::removeNodeByTag(int tag, bool cleanup) {
    if (CCNode *node = getNodeByTag(tag))
        removeNode(node, cleanup);
}

void Widget::removeAllNodes() {
    // Taking the last node anew in each round works while the list shrinks; removeChild must take
    // it out of m_nodes, or the loop would not end.
    while (CCObject *last = m_nodes->lastObject())
        Widget::removeChild(static_cast<CCNode *>(last), true);
}

// Size and position

CCSize Widget::sizeOfParent() const {
    if (const Widget *parent = getWidgetParent())
        return parent->m_size;
    // Without a parent the size is zero, of which fractionOf makes the fraction 0.
    return m_parent ? m_parent->getContentSize() : CCSizeZero;
}

void Widget::setSize(const CCSize &size) {
    // Stored even while it is ignored, so that it can return when
    // ignoreContentAdaptWithSize(false) is called.
    m_customSize = size;
    m_size = m_ignoreSize ? getContentSize() : size;
    // Outside the scene the parent may still change, so the fraction waits for onEnter. Inside, 50
    // × 20 in a parent of 200 × 100 gives (0.25, 0.2).
    if (m_running)
        m_sizePercent = fractionOf(m_customSize, sizeOfParent());
    onSizeChanged();
}

void Widget::setSizePercent(const CCPoint &percent) {
    m_sizePercent = percent;
    // Outside the scene just the fraction is stored. On entering, it becomes a size if the size
    // type is percent; with an absolute type it is replaced by the fraction of the custom size.
    if (m_running) {
        const CCSize parent = sizeOfParent();
        m_customSize = CCSize(parent.width * percent.x, parent.height * percent.y);
    }
    m_size = m_ignoreSize ? getContentSize() : m_customSize;
    onSizeChanged();
}

void Widget::ignoreContentAdaptWithSize(bool ignore) {
    if (ignore == m_ignoreSize)
        return;
    m_ignoreSize = ignore;
    m_size = ignore ? getContentSize() : m_customSize;
    onSizeChanged();
}

void Widget::onSizeChanged() {
    // Since updateSizeAndPosition calls this method again on the child, a change reaches the
    // widgets further down too.
    for (Widget *child : m_widgetChildren->as<Widget>())
        child->updateSizeAndPosition();
}

void Widget::updateSizeAndPosition() {
    // A widget parent answers with its layout size, which a subclass may define apart from its own
    // size. Without a parent nothing changes.
    if (const Widget *parent = getWidgetParent())
        updateSizeAndPosition(parent->getLayoutSize());
    else if (m_parent)
        updateSizeAndPosition(m_parent->getContentSize());
}

void Widget::updateSizeAndPosition(const CCSize &parentSize) {
    // The size type says which of the two values leads. In a parent of 200 × 100, an absolute 50 ×
    // 20 sets the fraction (0.25, 0.2), while a fraction of (0.5, 0.5) sets a custom size of 100 ×
    // 50.
    if (m_sizeType == SizeType::absolute)
        m_sizePercent = fractionOf(m_customSize, parentSize);
    else if (m_sizeType == SizeType::percent)
        m_customSize = CCSize(parentSize.width * m_sizePercent.x, parentSize.height * m_sizePercent.y);
    m_size = m_ignoreSize ? getContentSize() : m_customSize;
    // Comes after m_size is set, because the children measure themselves against it.
    onSizeChanged();

    CCPoint position = getPosition();
    if (m_positionType == PositionType::absolute)
        m_positionPercent = fractionOf(position, parentSize);
    else if (m_positionType == PositionType::percent)
        position = CCPoint(parentSize.width * m_positionPercent.x, parentSize.height * m_positionPercent.y);
    setPosition(position);
}

void Widget::setPosition(const CCPoint &position) {
    // Keeps the fraction in step with a widget moved inside the scene. Before that, a fraction set
    // by setPositionPercent has to survive until onEnter.
    if (m_running) {
        if (const Widget *parent = getWidgetParent())
            m_positionPercent = fractionOf(position, parent->m_size);
    }
    CCNodeRGBA::setPosition(position);
}

void Widget::setPositionPercent(const CCPoint &percent) {
    m_positionPercent = percent;
    // Outside the scene the fraction waits for updateSizeAndPosition, which uses it if the
    // position type is percent.
    const Widget *parent = m_running ? getWidgetParent() : nullptr;
    if (parent)
        setPosition(CCPoint(parent->m_size.width * percent.x, parent->m_size.height * percent.y));
}

float Widget::getLeftInParent() const {
    // At x 100 with anchor 0.5 and width 40, the left edge is at 80 and the right one at 120. The
    // widget's scale isn't counted.
    return getPosition().x - getAnchorPoint().x * m_size.width;
}

float Widget::getBottomInParent() const {
    return getPosition().y - getAnchorPoint().y * m_size.height;
}

float Widget::getRightInParent() const {
    return getLeftInParent() + m_size.width;
}

float Widget::getTopInParent() const {
    return getBottomInParent() + m_size.height;
}

CCPoint Widget::getWorldPosition() {
    return convertToWorldSpace(CCPointZero);
}

void Widget::updateAnchorPoint() {
    // setAnchorPoint gets a copy, not a reference to the very value that it is about to set.
    setAnchorPoint(CCPoint(getAnchorPoint()));
}

// Touches

void Widget::keepTouchEventListener(CCObject *listener, SEL_TouchEvent selector) {
    addTouchEventListener(listener, selector);
    // Replaces the listener kept before. A later addTouchEventListener doesn't release it, and a
    // listener that owns this widget would form a cycle with it.
    m_keptListener = listener;
}

bool Widget::onTouchBegan(CCTouch *touch, CCEvent *) {
    // Cleared first, so that a refused touch doesn't leave the answer of the one before it in
    // isHit.
    m_hit = false;
    if (!m_enabled || !m_touchEnabled)
        return false;
    m_touchStartPos = touch->getLocation();
    m_hit = hitTest(m_touchStartPos) && isInClippingParentArea(m_touchStartPos);
    if (!m_hit)
        return false;
    // Has to precede the report: a parent may take the focus away while it hears of the touch, and
    // tellTouch then keeps the beginning from the listener.
    setFocused(true);
    tellTouch(TouchEventType::began, touch, TouchEventType::began);
    return true;
}

void Widget::onTouchMoved(CCTouch *touch, CCEvent *) {
    m_touchMovePos = touch->getLocation();
    // Sliding off the widget ends the highlight and sliding back restores it, so the last move
    // decides what a release counts as.
    setFocused(hitTest(m_touchMovePos));
    tellTouch(TouchEventType::moved, touch, TouchEventType::moved);
}

void Widget::onTouchEnded(CCTouch *touch, CCEvent *) {
    m_touchEndPos = touch->getLocation();
    // Read before the focus is cleared. The parents hear of an ended touch either way, but the
    // listener hears a cancelled one if the finger had left the widget.
    const bool wasFocused = m_focused;
    setFocused(false);
    tellTouch(TouchEventType::ended, touch, wasFocused ? TouchEventType::ended : TouchEventType::cancelled);
}

void Widget::onTouchCancelled(CCTouch *touch, CCEvent *) {
    setFocused(false);
    tellTouch(TouchEventType::cancelled, touch, TouchEventType::cancelled);
}

// The parents hear of a touch first. If one of them ends the screen, the widget and its listener live until both know.
void Widget::tellTouch(TouchEventType phase, CCTouch *touch, TouchEventType event) {
    const StrongRef<Widget> kept = this;
    const StrongRef<CCObject> target = m_touchListener.target();
    // Also a sign to this method itself: if the parents take the widget out of the scene, the
    // cancelling in onExit runs a nested tellTouch that leaves this null.
    m_currentTouch = touch;
    tellParent(phase, touch->getLocation());
    // Else the widget has left the scene meanwhile, and its listener knows that the touch is over; or the finger has
    // only stopped what it lies in.
    if (m_currentTouch && (event != TouchEventType::began || m_focused))
        callTouchListener(event);
    m_currentTouch = nullptr;
}

void Widget::tellParent(TouchEventType phase, const CCPoint &point) {
    const bool isRelease = phase == TouchEventType::ended || phase == TouchEventType::cancelled;
    // A release goes up once, and after a beginning. When onTouchEnded has reported it, the
    // cancelling from onExit stops here.
    if (isRelease && !m_isParentPressed)
        return;
    // Set before the report, so that a call nested in it already sees the new state. Moves leave
    // it alone.
    if (phase != TouchEventType::moved)
        m_isParentPressed = !isRelease;
    Widget::interceptTouchEvent(phase, this, point); // not this widget's own
}

void Widget::interceptTouchEvent(TouchEventType phase, Widget *sender, const CCPoint &point) {
    // The call is virtual: the report climbs until an override keeps it or no widget parent is
    // left. The strong reference holds the parent while it handles the touch.
    if (const StrongRef<Widget> parent = getWidgetParent())
        parent->interceptTouchEvent(phase, sender, point);
}

bool Widget::isTouchMovedFurtherThan(float distance) const {
    // From a start at x 100, a distance of 5 is not exceeded at 105 but is at 106.
    return distance < std::abs(m_touchMovePos.x - m_touchStartPos.x);
}

bool Widget::hitTest(const CCPoint &scenePoint) {
    const CCPoint &anchor = getAnchorPoint();
    // The origin is the anchor point: 100 × 40 with anchor (0.5, 0.5) runs from (-50, -20) to (50,
    // 20). Converting the point instead of the box takes care of scale and rotation.
    const CCRect box(-m_size.width * anchor.x, -m_size.height * anchor.y, m_size.width, m_size.height);
    return box.containsPoint(convertToNodeSpace(scenePoint));
}

bool Widget::isInClippingParentArea(const CCPoint &scenePoint) {
    // A part of the widget that a clipping layout cuts off must not take touches. The climb ends
    // at the first parent that is no widget.
    for (Widget *parent = getWidgetParent(); parent; parent = parent->getWidgetParent()) {
        const auto *layout = dynamic_cast<Layout *>(parent);
        if (layout && layout->isClippingEnabled() && !parent->hitTest(scenePoint))
            return false;
    }
    return true;
}

// Look

void Widget::setFlipX(bool flip) {
    m_flippedX = flip;
    updateFlippedX();
}

void Widget::setFlipY(bool flip) {
    m_flippedY = flip;
    updateFlippedY();
}

// The renderers take the colour over; none is handed down the tree.
void Widget::setColor(const ccColor3B &color) {
    m_realColor = color;
    updateTextureColor();
}

void Widget::setOpacity(std::uint8_t opacity) {
    m_realOpacity = opacity;
    updateTextureOpacity();
}

CCPoint Widget::fitRenderer(CCNode *renderer) {
    // Taking the size over first means that the renderer is then fitted to its own size.
    // onSizeChanged doesn't run here.
    if (m_ignoreSize)
        m_size = renderer->getContentSize();
    const CCPoint scale = fillingScale(renderer->getContentSize(), m_size);
    renderer->setScale(scale.x, scale.y);
    return scale;
}

CCPoint Widget::fitText(CCLabelTTF *label) {
    // Has to come before the measuring, since the wrapping decides how large the picture is.
    label->setDimensions(m_ignoreSize ? CCSizeZero : m_size);
    // Around the box, the picture of a text has room for its stroke. Shrinking it for that would only blur the text.
    constexpr float kStrokeRoom = 2;
    const CCSize &picture = label->getContentSize();
    // In a box of 100 × 30, a picture of 102 × 32 keeps its scale of 1, while one 103 wide goes
    // through fitRenderer.
    const bool fits = picture.width <= m_size.width + kStrokeRoom && picture.height <= m_size.height + kStrokeRoom;
    if (m_ignoreSize || !fits)
        return fitRenderer(label);
    label->setScale(1);
    return {1, 1};
}

void Widget::updateColorToRenderer(CCNode *renderer) const {
    // A renderer without the colour protocol is passed over.
    if (auto *colored = dynamic_cast<CCRGBAProtocol *>(renderer))
        colored->setColor(m_realColor);
}

void Widget::updateOpacityToRenderer(CCNode *renderer) const {
    if (auto *colored = dynamic_cast<CCRGBAProtocol *>(renderer))
        colored->setOpacity(m_realOpacity);
}

void Widget::updateRGBAToRenderer(CCNode *renderer) const {
    updateColorToRenderer(renderer);
    updateOpacityToRenderer(renderer);
}

// What others attach

void Widget::setLayoutParameter(LayoutParameter *parameter) {
    // The type is the index, so a new parameter replaces the one of its type and leaves the
    // others. Null is ignored and doesn't empty a slot.
    if (parameter)
        m_layoutParameters[static_cast<std::size_t>(parameter->getLayoutType())] = parameter;
}

LayoutParameter *Widget::getLayoutParameter(LayoutParameterType type) const {
    return m_layoutParameters[static_cast<std::size_t>(type)];
}

// Copies

Widget *Widget::clone() {
    Widget *copy = createCloneInstance();
    copy->copyProperties(this);
    copy->copyClonedWidgetChildren(this);
    return copy;
}

// A class that no layout file can name is copied as the one that it derives from, or as a plain widget.
Widget *Widget::createCloneInstance() {
    // The cast isn't checked: the name from getDescription has to stand for a widget class.
    auto *copy = extension::ObjectFactory::getInstance()->createObject(getDescription());
    return copy ? static_cast<Widget *>(copy) : create();
}

void Widget::copyProperties(Widget *model) {
    setEnabled(model->m_enabled);
    setVisible(model->isVisible());
    setBright(model->m_bright);
    setTouchEnabled(model->m_touchEnabled);
    setZOrder(model->getZOrder());
    setTag(model->getTag());
    m_name = model->m_name;
    m_actionTag = model->m_actionTag;
    // These are written directly, because the setters would recompute the size and tell the
    // children. They are in place before copySpecialProperties, which may build on them.
    m_ignoreSize = model->m_ignoreSize;
    m_size = model->m_size;
    m_customSize = model->m_customSize;
    copySpecialProperties(model);
    // Follows the special properties, so that setters used there can't leave other fractions
    // behind.
    m_sizeType = model->m_sizeType;
    m_sizePercent = model->m_sizePercent;
    m_positionType = model->m_positionType;
    m_positionPercent = model->m_positionPercent;
    // The copy isn't running yet, so this leaves the fraction just copied as it is.
    setPosition(model->getPosition());
    setAnchorPoint(model->getAnchorPoint());
    setScaleX(model->getScaleX());
    setScaleY(model->getScaleY());
    setRotationX(model->getRotationX());
    setRotationY(model->getRotationY());
    setFlipX(model->m_flippedX);
    setFlipY(model->m_flippedY);
    setColor(model->getColor());
    setOpacity(model->getOpacity());
    for (const StrongRef<LayoutParameter> &parameter : model->m_layoutParameters)
        if (parameter)
            setLayoutParameter(parameter->clone());
    onSizeChanged();
}

void Widget::copyClonedWidgetChildren(Widget *model) {
    for (Widget *child : model->getChildren()->as<Widget>())
        addChild(child->clone());
}

// Life in the scene

void Widget::onEnter() {
    // Done before the base class takes over, so that children entering the scene find the size of
    // this widget settled.
    updateSizeAndPosition();
    CCNodeRGBA::onEnter();
}

void Widget::onExit() {
    // A finger that is still down ends its touch elsewhere, when the listener may be gone.
    if (const StrongRef<CCTouch> touch = std::exchange(m_touch, nullptr))
        onTouchCancelled(touch, nullptr);
    tellParent(TouchEventType::cancelled, m_touchStartPos); // if its own handler takes it away before they know
    unscheduleUpdate();
    CCNodeRGBA::onExit();
}

void Widget::visit() {
    // Skipping the visit leaves out everything below the widget too.
    if (m_enabled)
        CCNodeRGBA::visit();
}

} // namespace orvel2d::ui
