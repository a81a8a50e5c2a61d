/*
 * Holds pages in a row and derives their places from two values, the current index and m_offset,
 * the current page's distance from its resting place. A drag changes the offset through
 * scrollPages(); the release picks a page and scrollToPage() starts a turn, which update() carries
 * on frame by frame until the offset is back at 0 and the listener is told. Changes to the row or
 * the size end a turn through updatePages().
 */
#include "extensions/Studio/GUI/PageView.h"

#include "engine/base/CCArray.h"
#include "engine/input/CCTouch.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("PageView", &PageView::createInstance);

constexpr float kFarthestTurn = 100; // points that always turn the page
constexpr float kTurnSeconds = 0.2f;

} // namespace

PageView::PageView() : m_pages(CCArray::create()) {}
PageView::~PageView() = default;

PageView *PageView::create() {
    return createObject<PageView>();
}

bool PageView::init() {
    if (!ScrollingLayout::init())
        return false;
    // Hides the neighbours, which lie right beside the view.
    setClippingEnabled(true);
    setTouchEnabled(true);
    return true;
}

void PageView::onEnter() {
    ScrollingLayout::onEnter();
    // Without it scrollToPage() would set up a turn that no frame carries out.
    scheduleUpdate();
}

// Pages

Layout *PageView::getPage(int index) const {
    if (index < 0 || index >= int(m_pages->count()))
        return nullptr;
    return static_cast<Layout *>(m_pages->objectAtIndex(unsigned(index)));
}

void PageView::addPage(Layout *page) {
    insertPage(page, int(m_pages->count()));
}

void PageView::insertPage(Layout *page, int index) {
    if (!page || index < 0 || m_pages->containsObject(page))
        return;
    // An index past the end is cut to the count. The current index stays, so a page put in at or
    // before it moves the shown one a place to the right.
    m_pages->insertObject(page, std::min(unsigned(index), m_pages->count()));
    if (!page->getSize().equals(m_size))
        page->setSize(m_size);
    page->setPosition(CCPointZero);
    addChild(page);
    placePages();
}

void PageView::removePage(Layout *page) {
    if (page)
        removeChild(page);
}

void PageView::removePageAtIndex(int index) {
    removePage(getPage(index));
}

void PageView::removeChild(CCNode *child, bool cleanup) {
    // Keeps the page alive after the array has let go of it, until the base class has removed it.
    const StrongRef<CCNode> kept = child;
    m_pages->removeObject(child);
    ScrollingLayout::removeChild(child, cleanup);
    updatePages();
}

void PageView::removeAllChildrenWithCleanup(bool cleanup) {
    m_pages->removeAllObjects();
    ScrollingLayout::removeAllChildrenWithCleanup(cleanup);
    updatePages();
}

// Places

void PageView::onSizeChanged() {
    ScrollingLayout::onSizeChanged();
    for (Layout *page : m_pages->as<Layout>())
        page->setSize(m_size);
    updatePages();
}

// After the row or its size has changed.
void PageView::updatePages() {
    // Stays 0 for an empty row, where the upper limit would otherwise be -1.
    m_curPageIndex = std::clamp(m_curPageIndex, 0, std::max(0, int(m_pages->count()) - 1));
    endMovement();
}

// Puts every page in its place. A turn is over then, and the next frame tells of it.
void PageView::endMovement() {
    // m_isAutoScrolling is left alone: if a turn was under way, update() finds no distance left,
    // clears the flag and calls the listener.
    m_offset = m_autoScrollDistance = 0;
    placePages();
}

void PageView::placePages() {
    // With a width of 300, page 1 current and an offset of -50, the pages stand at -350, -50 and
    // 250.
    float x = m_offset - m_size.width * float(m_curPageIndex);
    for (Layout *page : m_pages->as<Layout>()) {
        page->setPosition(CCPoint(x, page->getPosition().y));
        x += m_size.width;
    }
}

void PageView::jumpToPage(int index) {
    if (!getPage(index) || index == m_curPageIndex)
        return;
    m_curPageIndex = index;
    endMovement();
}

void PageView::scrollToPage(int index) {
    if (!getPage(index))
        return;
    // Measures the offset from the new page, so nothing jumps on the screen. Dragged by -120 at a
    // width of 300, a turn to the next page starts with -120 + 300 = 180, which is where that page
    // already stands. It then has -180 to go at 900 points a second.
    m_offset += m_size.width * float(index - std::exchange(m_curPageIndex, index));
    m_autoScrollDistance = -m_offset;
    m_autoScrollSpeed = std::abs(m_offset) / kTurnSeconds;
    m_isAutoScrolling = true;
}

void PageView::update(float dt) {
    if (!m_isAutoScrolling)
        return;
    const float most = m_autoScrollSpeed * dt;
    // The last step is the remaining distance itself, so the subtraction gives exactly 0 and the
    // comparison below can rely on it.
    const float step = std::clamp(m_autoScrollDistance, -most, most);
    m_autoScrollDistance -= step;
    m_isAutoScrolling = m_autoScrollDistance != 0;
    scrollPages(step);
    // Comes last, with the flag already cleared, so that a handler may start the next turn.
    if (!m_isAutoScrolling)
        m_listener.call(this, PageViewEventType::turning);
}

// The last page stays at the view's right edge at least, the first one at its left.
bool PageView::scrollPages(float offset) {
    if (m_pages->count() == 0)
        return false;
    // With three pages of 300 and page 1 current, the offset may run from -300 to 300; with page 0
    // current, from -600 to 0.
    const float mostRight = m_size.width * float(m_curPageIndex);
    const float mostLeft = mostRight - m_size.width * float(m_pages->count() - 1);
    const float wanted = m_offset + offset;
    m_offset = offset < 0 ? std::max(wanted, mostLeft) : std::min(wanted, mostRight);
    placePages();
    return m_offset == wanted;
}

// The finger

void PageView::onTouchMoved(CCTouch *touch, CCEvent *) {
    m_touchMovePos = touch->getLocation();
    followMove(touch, m_touchMovePos);
    tellTouch(TouchEventType::moved, touch, TouchEventType::moved); // a finger that leaves the view keeps it focused
}

void PageView::handlePressLogic(const CCPoint &point) {
    m_touchMoveStartLocation = convertToNodeSpace(point).x;
}

void PageView::handleMoveLogic(const CCPoint &point) {
    const float x = convertToNodeSpace(point).x;
    // The start moves along with the finger, so each call passes on just the step since the last
    // one.
    scrollPages(x - std::exchange(m_touchMoveStartLocation, x));
}

void PageView::handleReleaseLogic(const CCPoint &) {
    // A view 150 wide turns at 75 points, one 300 wide at 100. Where there is no neighbour, the
    // current page is the target and slides back.
    const float needed = std::min(m_size.width / 2, kFarthestTurn);
    const int turn = m_offset <= -needed ? 1 : m_offset >= needed ? -1 : 0;
    scrollToPage(getPage(m_curPageIndex + turn) ? m_curPageIndex + turn : m_curPageIndex);
}

// Copies

void PageView::copySpecialProperties(Widget *model) {
    if (dynamic_cast<PageView *>(model))
        ScrollingLayout::copySpecialProperties(model);
}

void PageView::copyClonedWidgetChildren(Widget *model) {
    // Goes through addPage() so that the clones enter m_pages too and take this view's size.
    if (const auto *view = dynamic_cast<PageView *>(model))
        for (Layout *page : view->m_pages->as<Layout>())
            addPage(static_cast<Layout *>(page->clone()));
}

} // namespace orvel2d::ui
