/*
 * Places child widgets, draws a background behind them and clips them to the container's box.
 * Changes to children, size or layout type only set m_layoutDirty; sortAllChildren then calls
 * doLayout, which runs the pass for the current layout type and clears the mark. Each pass reads
 * the layout parameters that were supplied when the child was added or the type was set.
 * Background setters store their values first and apply them to a layer or picture if there is
 * one, so they may be called in any order. Drawing goes through visit, which picks the way of
 * clipping.
 */
#include "extensions/Studio/GUI/Layout.h"

#include "engine/base/CCArray.h"
#include "engine/matrix/matrixStack.h"
#include "engine/nodes/CCLayerGradient.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/rendering/Canvas.h"
#include "extensions/Studio/GUI/LayoutParameter.h"
#include "extensions/Studio/GUI/UIHelper.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

#include <GLES2/gl2.h>
#include <algorithm>

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("Layout", &Layout::createInstance);

// Both are negative, and the colour lies one step below the picture, so a picture with gaps shows
// the colour through them.
constexpr int kColorZ = -2;
constexpr int kImageZ = -1;

} // namespace

Layout::Layout() {
    m_widgetType = WidgetType::container;
}

Layout::~Layout() = default;

Layout *Layout::create() {
    return createObject<Layout>();
}

bool Layout::init() {
    if (!Widget::init())
        return false;
    ignoreContentAdaptWithSize(false);
    setSize(CCSizeZero);
    setAnchorPoint(CCPointZero);
    return true;
}

// Children

void Layout::addChild(CCNode *child, int z, int tag) {
    // The cast gives null for a node that is not a widget, and supplyLayoutParameterToChild
    // returns on null, so plain nodes can be added too.
    supplyLayoutParameterToChild(dynamic_cast<Widget *>(child));
    Widget::addChild(child, z, tag);
    m_layoutDirty = true;
}

void Layout::removeChild(CCNode *child, bool cleanup) {
    Widget::removeChild(child, cleanup);
    m_layoutDirty = true;
}

void Layout::removeAllChildrenWithCleanup(bool cleanup) {
    Widget::removeAllChildrenWithCleanup(cleanup);
    m_layoutDirty = true;
}

void Layout::sortAllChildren() {
    Widget::sortAllChildren();
    // Placement comes after the sort because the linear layouts stack the children in the order in
    // which they find them.
    doLayout();
}

bool Layout::hitTest(const CCPoint &scenePoint) {
    return CCRect(0, 0, m_size.width, m_size.height).containsPoint(convertToNodeSpace(scenePoint));
}

void Layout::onSizeChanged() {
    Widget::onSizeChanged();
    setContentSize(m_size);
    // Relative and linear placement both measure from m_size, so a new size makes the old
    // positions stale. The picture and the colour layers are adjusted at once and don't wait for
    // the layout pass.
    m_layoutDirty = true;
    fitBackGroundImage();
    if (m_colorLayer)
        m_colorLayer->setContentSize(m_size);
    if (m_gradientLayer)
        m_gradientLayer->setContentSize(m_size);
}

void Layout::onEnter() {
    Widget::onEnter();
    m_layoutDirty = true;
}

// Placement

namespace {

// How a widget lies along one axis beside a stretch of it: inside, against either end or in the middle, or outside.
enum class Side { atStart, atMiddle, atEnd, before, after };

struct Stretch {
    float start, end;
};

// Where the anchor lies then; the margins push away from what the widget lies against.
float place(Side side, const Stretch &beside, float anchor, float extent) {
    // For a stretch from 0 to 200, an anchor of 0.25 and an extent of 40, the results are 10 at
    // the start, 90 in the middle, 170 at the end, -30 before and 210 after. In the middle case
    // the widget covers 80 to 120.
    switch (side) {
    case Side::atStart:
        return beside.start + anchor * extent;
    case Side::atMiddle:
        return (beside.start + beside.end) / 2 - extent * (0.5f - anchor);
    case Side::atEnd:
        return beside.end - (1 - anchor) * extent;
    case Side::before:
        return beside.start - (1 - anchor) * extent;
    case Side::after:
        return beside.end + anchor * extent;
    }
    return 0;
}

// A start margin pushes towards larger coordinates and an end margin towards smaller ones: a
// margin of 5 gives 5 for atStart but -5 for atEnd. A widget in the middle ignores both margins.
float marginShift(Side side, float startMargin, float endMargin) {
    switch (side) {
    case Side::atStart:
    case Side::after:
        return startMargin;
    case Side::atEnd:
    case Side::before:
        return -endMargin;
    default:
        return 0;
    }
}

// On y the start is the bottom and the end is the top, so topLeft is atStart on x and atEnd on y.
struct Alignment {
    Side x, y;
};

// By RelativeAlign; those from aboveLeft on refer to a sibling, the others to the container.
constexpr Alignment kAlignments[] = {
    {Side::atStart, Side::atEnd},  {Side::atStart, Side::atEnd},    {Side::atMiddle, Side::atEnd},
    {Side::atEnd, Side::atEnd},    {Side::atStart, Side::atMiddle}, {Side::atMiddle, Side::atMiddle},
    {Side::atEnd, Side::atMiddle}, {Side::atStart, Side::atStart},  {Side::atMiddle, Side::atStart},
    {Side::atEnd, Side::atStart},  {Side::atStart, Side::after},    {Side::atMiddle, Side::after},
    {Side::atEnd, Side::after},    {Side::before, Side::atEnd},     {Side::before, Side::atMiddle},
    {Side::before, Side::atStart}, {Side::after, Side::atEnd},      {Side::after, Side::atMiddle},
    {Side::after, Side::atStart},  {Side::atStart, Side::before},   {Side::atMiddle, Side::before},
    {Side::atEnd, Side::before},
};

// Adds a default parameter only where the child has none of this type, so margins and alignment
// that were set earlier survive a change of layout type.
template <class Parameter>
void ensureParameter(Widget *child) {
    if (!child->getLayoutParameter<Parameter>())
        child->setLayoutParameter(Parameter::create());
}

} // namespace

void Layout::setLayoutType(LayoutType type) {
    m_layoutType = type;
    // Children that are already there need parameters of the new type, or the next pass would skip
    // them. An absolute layout supplies none and leaves the positions alone.
    for (Widget *child : Widget::getChildren()->as<Widget>())
        supplyLayoutParameterToChild(child);
    m_layoutDirty = true;
}

void Layout::supplyLayoutParameterToChild(Widget *child) const {
    if (!child)
        return;
    if (m_layoutType == LayoutType::linearVertical || m_layoutType == LayoutType::linearHorizontal)
        ensureParameter<LinearLayoutParameter>(child);
    else if (m_layoutType == LayoutType::relative)
        ensureParameter<RelativeLayoutParameter>(child);
}

void Layout::doLayout() {
    if (!m_layoutDirty)
        return;
    if (m_layoutType == LayoutType::linearVertical)
        layOutVertically();
    else if (m_layoutType == LayoutType::linearHorizontal)
        layOutHorizontally();
    else if (m_layoutType == LayoutType::relative)
        layOutRelatively();
    // Cleared last, so a mark set while the children are being placed is cleared with it. An
    // absolute layout has no pass and just loses its mark.
    m_layoutDirty = false;
}

// Both linear layouts push a widget by its left and top margins, whatever its gravity.
void Layout::layOutVertically() {
    // `top` is the height still free, and it moves down from the upper edge. In a container 300
    // high, a child 50 high with anchor 0.5 and a top margin of 10 gets y = 300 - 25 - 10 = 265.
    // If its bottom is then at 240 and its bottom margin is 5, the next child starts from 235.
    float top = m_size.height;
    for (Widget *child : Widget::getChildren()->as<Widget>()) {
        const auto *parameter = child->getLayoutParameter<LinearLayoutParameter>();
        // A child without a linear parameter keeps its position and takes up no room in the stack.
        if (!parameter)
            continue;
        const LinearGravity gravity = parameter->getGravity();
        // Gravities that make no sense across a vertical stack, such as top or none, fall back to
        // the left edge.
        const Side side = gravity == LinearGravity::right              ? Side::atEnd
                          : gravity == LinearGravity::centerHorizontal ? Side::atMiddle
                                                                       : Side::atStart;
        const CCPoint anchor = child->getAnchorPoint();
        const CCSize size = child->getSize();
        const Margin &margin = parameter->getMargin();
        child->setPosition(CCPoint(place(side, {0, m_size.width}, anchor.x, size.width) + margin.left,
                                   place(Side::before, {top, top}, anchor.y, size.height) - margin.top));
        top = child->getBottomInParent() - margin.bottom;
    }
}

void Layout::layOutHorizontally() {
    // `left` moves right with each child. A child 80 wide with anchor 0.5 and a left margin of 10
    // gets x = 0 + 40 + 10 = 50; if its right edge is then at 90 and its right margin is 5, the
    // next one starts from 95.
    float left = 0;
    for (Widget *child : Widget::getChildren()->as<Widget>()) {
        const auto *parameter = child->getLayoutParameter<LinearLayoutParameter>();
        if (!parameter)
            continue;
        const LinearGravity gravity = parameter->getGravity();
        // The bottom is the start because y grows upwards. Every gravity other than bottom and
        // centerVertical means the top edge here.
        const Side side = gravity == LinearGravity::bottom           ? Side::atStart
                          : gravity == LinearGravity::centerVertical ? Side::atMiddle
                                                                     : Side::atEnd;
        const CCPoint anchor = child->getAnchorPoint();
        const CCSize size = child->getSize();
        const Margin &margin = parameter->getMargin();
        child->setPosition(CCPoint(place(Side::after, {left, left}, anchor.x, size.width) + margin.left,
                                   place(side, {0, m_size.height}, anchor.y, size.height) - margin.top));
        left = child->getRightInParent() + margin.right;
    }
}

void Layout::layOutRelatively() {
    const ObjectRange<Widget> children = Widget::getChildren()->as<Widget>();
    for (Widget *child : children)
        if (auto *parameter = child->getLayoutParameter<RelativeLayoutParameter>())
            parameter->m_placed = false;
    // Who refers to a sibling waits for it. Those that wait for each other end in the corner.
    for (bool hasPlaced = true; hasPlaced;) {
        // The loop ends because a widget counts as progress only once, when it is marked as
        // placed. If A refers to B and B to C, and they are visited in that order, the first round
        // places C, the second B and the third A; the fourth places nothing and stops. The |=
        // calls placeRelatively for each child, even after one has succeeded.
        hasPlaced = false;
        for (Widget *child : children)
            hasPlaced |= placeRelatively(child, true);
    }
    // Whoever is still waiting is placed without looking for its sibling, which leaves only the
    // margin shift as its position.
    for (Widget *child : children)
        placeRelatively(child, false);
}

// False where nothing was left to do, or nothing can be done yet.
bool Layout::placeRelatively(Widget *child, bool besideSiblings) {
    auto *parameter = child->getLayoutParameter<RelativeLayoutParameter>();
    if (!parameter || parameter->m_placed)
        return false;
    CCPoint position;
    // The value is the index into kAlignments, so the table must keep the order of RelativeAlign.
    // Entry 0 makes `none` behave like topLeft. A negative value turns into a huge index and fails
    // the range check below.
    const auto align = static_cast<std::size_t>(parameter->m_align);
    if (align < std::size(kAlignments)) {
        const auto [sideX, sideY] = kAlignments[align];
        const Margin &margin = parameter->getMargin();
        // On y the bottom margin is the start margin and the top one the end margin. For topRight
        // with 8 on the right and 6 on top the shift is (-8, -6).
        position =
            CCPoint(marginShift(sideX, margin.left, margin.right), marginShift(sideY, margin.bottom, margin.top));
        Stretch x{0, m_size.width}, y{0, m_size.height};
        const bool inContainer = parameter->m_align < RelativeAlign::aboveLeft;
        const char *siblingName = parameter->getRelativeToWidgetName();
        // Stays null for alignments in the container, for an empty or unmatched name, and in the
        // closing round. An alignment beside a sibling then keeps the margin shift alone and still
        // counts as placed, so others can go on.
        const Widget *sibling = nullptr;
        if (!inContainer && besideSiblings && *siblingName)
            sibling = UIHelper::seekWidgetByRelativeName(this, siblingName);
        if (sibling) {
            // Its edges are final only after it has been placed in this pass; returning false
            // leaves this child for a later round.
            if (!sibling->getLayoutParameter<RelativeLayoutParameter>()->m_placed)
                return false;
            // The sibling's edges replace those of the container. For belowCenter beside a sibling
            // that covers x 100 to 200 and y 50 to 90, a child of 40 by 20 with its anchor in the
            // middle gets x = 150 and y = 50 - 10 = 40, or 34 with a top margin of 6.
            x = {sibling->getLeftInParent(), sibling->getRightInParent()};
            y = {sibling->getBottomInParent(), sibling->getTopInParent()};
        }
        if (inContainer || sibling) {
            const CCPoint anchor = child->getAnchorPoint();
            const CCSize size = child->getSize();
            position =
                position + CCPoint(place(sideX, x, anchor.x, size.width), place(sideY, y, anchor.y, size.height));
        }
    }
    child->setPosition(position);
    parameter->m_placed = true;
    return true;
}

// Background

void Layout::setBackGroundColorType(LayoutBackGroundColorType type) {
    if (type == m_colorType)
        return;
    m_colorType = type;
    // The member becomes null before the layer leaves the tree, because the tree is what keeps the
    // layer alive and the other setters test this pointer.
    if (m_colorLayer)
        removeRenderer(std::exchange(m_colorLayer, nullptr));
    if (m_gradientLayer)
        removeRenderer(std::exchange(m_gradientLayer, nullptr));
    // A new layer takes over the stored size, colours and opacity, so values that were set while
    // there was no layer count now. For `none` both pointers simply stay null.
    if (type == LayoutBackGroundColorType::solid) {
        m_colorLayer = CCLayerColor::create();
        m_colorLayer->setContentSize(m_size);
        m_colorLayer->setOpacity(m_colorOpacity);
        m_colorLayer->setColor(m_solidColor);
        addRenderer(m_colorLayer, kColorZ);
    } else if (type == LayoutBackGroundColorType::gradient) {
        m_gradientLayer = CCLayerGradient::create();
        m_gradientLayer->setContentSize(m_size);
        m_gradientLayer->setOpacity(m_colorOpacity);
        m_gradientLayer->setStartColor(m_gradientStartColor);
        m_gradientLayer->setEndColor(m_gradientEndColor);
        m_gradientLayer->setVector(m_gradientVector);
        addRenderer(m_gradientLayer, kColorZ);
    }
}

void Layout::setBackGroundColor(const ccColor3B &color) {
    m_solidColor = color;
    if (m_colorLayer)
        m_colorLayer->setColor(color);
}

void Layout::setBackGroundGradientColors(const ccColor3B &start, const ccColor3B &end) {
    m_gradientStartColor = start;
    m_gradientEndColor = end;
    if (m_gradientLayer) {
        m_gradientLayer->setStartColor(start);
        m_gradientLayer->setEndColor(end);
    }
}

void Layout::setBackGroundColorOpacity(std::uint8_t opacity) {
    // One opacity serves both kinds of layer, so it carries over when the type changes between
    // solid and gradient.
    m_colorOpacity = opacity;
    if (m_colorLayer)
        m_colorLayer->setOpacity(opacity);
    if (m_gradientLayer)
        m_gradientLayer->setOpacity(opacity);
}

void Layout::setBackGroundColorVector(const CCPoint &vector) {
    m_gradientVector = vector;
    if (m_gradientLayer)
        m_gradientLayer->setVector(vector);
}

void Layout::makeBackGroundImage() {
    addRenderer(m_image.makeNode(m_imageScale9Enabled), kImageZ);
    fitBackGroundImage();
}

// A nine-slice picture fills the container, a plain one keeps its size in the middle.
void Layout::fitBackGroundImage() {
    if (!m_image.node())
        return;
    m_image.node()->setPosition(CCPoint(m_size.width / 2, m_size.height / 2));
    if (m_imageScale9Enabled)
        m_image.fill(m_size);
}

void Layout::setBackGroundImage(const char *name, TextureResType type) {
    if (!name || !*name)
        return;
    if (!m_image.node())
        makeBackGroundImage();
    m_image.load(name, type);
    fitBackGroundImage();
    // Colour and opacity are applied again after each load, which also covers values set before
    // there was a picture node.
    setBackGroundImageColor(m_imageColor);
    setBackGroundImageOpacity(m_imageOpacity);
}

void Layout::setBackGroundImageScale9Enabled(bool enabled) {
    if (enabled == m_imageScale9Enabled)
        return;
    m_imageScale9Enabled = enabled;
    // The old node has to leave the tree first, since makeNode supplies another one for the
    // changed mode. The picture is then loaded again by its stored name; with an empty name
    // setBackGroundImage returns early and the new node stays without a picture.
    if (m_image.node())
        removeRenderer(m_image.node());
    makeBackGroundImage();
    setBackGroundImage(m_image.name(), m_image.type());
}

void Layout::setBackGroundImageColor(const ccColor3B &color) {
    m_imageColor = color;
    // The cast gives null both without a node and for a node that has no colour of its own; the
    // stored value waits for the next load.
    if (auto *colored = dynamic_cast<CCRGBAProtocol *>(m_image.node()))
        colored->setColor(color);
}

void Layout::setBackGroundImageOpacity(std::uint8_t opacity) {
    m_imageOpacity = opacity;
    if (auto *colored = dynamic_cast<CCRGBAProtocol *>(m_image.node()))
        colored->setOpacity(opacity);
}

// Clipping

namespace {

CCRect intersection(const CCRect &one, const CCRect &other) {
    const float left = std::max(one.getMinX(), other.getMinX()), right = std::min(one.getMaxX(), other.getMaxX());
    const float bottom = std::max(one.getMinY(), other.getMinY()), top = std::min(one.getMaxY(), other.getMaxY());
    // Boxes that don't meet give a size of zero and not a negative one: x from 0 to 50 against 80
    // to 150 has its left at 80 and its right at 50, so the width becomes 0.
    return CCRect(left, bottom, std::max(right - left, 0.0f), std::max(top - bottom, 0.0f));
}

} // namespace

void Layout::visit() {
    // A disabled or hidden container returns before any child is visited, so its whole subtree
    // stays undrawn.
    if (!m_enabled || !m_visible)
        return;
    if (!m_clippingEnabled)
        Widget::visit();
    else if (m_clippingType == LayoutClippingType::stencil)
        stencilClippingVisit();
    else if (m_clippingType == LayoutClippingType::scissor)
        scissorClippingVisit();
}

void Layout::stencilClippingVisit() {
    kmGLPushMatrix();
    transform();
    // Made while the container's own transform is on the matrix stack, so that the opening turns
    // and slants with it. The matrix is popped before the children are visited, but `opening`
    // lives until the function ends and so spans that visit.
    const Canvas::Opening opening(m_size);
    kmGLPopMatrix();
    Widget::visit();
}

// Drawing stays inside the container's upright box, and inside that of whoever has set one before.
void Layout::scissorClippingVisit() {
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    // The scissor is one state shared by the whole view, so the earlier setting is remembered here
    // and put back after the children are drawn.
    const bool isInside = view->isScissorEnabled();
    const CCRect outer = view->getScissorRect();
    const CCRect box = isInside ? intersection(getClippingRect(), outer) : getClippingRect();
    glEnable(GL_SCISSOR_TEST);
    view->setScissorInPoints(box.origin.x, box.origin.y, box.size.width, box.size.height);
    Widget::visit();
    view->setScissorInPoints(outer.origin.x, outer.origin.y, outer.size.width, outer.size.height);
    // The test is switched off only if it was off before; otherwise whoever set the outer box
    // would lose its clipping for the rest of its drawing.
    if (!isInside)
        glDisable(GL_SCISSOR_TEST);
}

CCRect Layout::getClippingRect() {
    // The transformed rectangle is the upright box around the container: a square of 100 turned by
    // 45 degrees gives a box about 141 wide and high.
    const CCRect box = CCRectApplyAffineTransform(CCRect(0, 0, m_size.width, m_size.height), nodeToWorldTransform());
    // The nearest clipping ancestor is enough, because its own call goes on to the ancestors above
    // it. Widgets in between that don't clip are passed over.
    for (Widget *parent = getWidgetParent(); parent; parent = parent->getWidgetParent()) {
        auto *layout = dynamic_cast<Layout *>(parent);
        if (layout && layout->isClippingEnabled())
            return intersection(box, layout->getClippingRect());
    }
    return box;
}

// Copies

void Layout::copySpecialProperties(Widget *model) {
    const auto *layout = dynamic_cast<Layout *>(model);
    if (!layout)
        return;
    // The mode goes first so that the picture is loaded into the right kind of node straight away.
    // A model without a picture name leaves this container's picture as it is.
    setBackGroundImageScale9Enabled(layout->m_imageScale9Enabled);
    setBackGroundImage(layout->m_image.name(), layout->m_image.type());
    setBackGroundImageCapInsets(layout->m_image.capInsets());
    setBackGroundColorType(layout->m_colorType);
    setBackGroundColor(layout->m_solidColor);
    setBackGroundGradientColors(layout->m_gradientStartColor, layout->m_gradientEndColor);
    setBackGroundColorOpacity(layout->m_colorOpacity);
    setBackGroundColorVector(layout->m_gradientVector);
    // Also supplies parameters of the copied type to children that are already here.
    setLayoutType(layout->m_layoutType);
    setClippingEnabled(layout->m_clippingEnabled);
    setClippingType(layout->m_clippingType);
}

} // namespace orvel2d::ui
