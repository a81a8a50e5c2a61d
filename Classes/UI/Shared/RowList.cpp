/*
 * Shows any number of entries in a scrolling table that lives inside a placeholder widget and
 * takes its size. The caller gives a count, a way to make a row and a way to fill it; rows are
 * made only as cells are needed and are reused for other entries, so the fill function runs again
 * whenever an entry comes into view. After each change of content or size the list is reloaded at
 * the distance it was scrolled, and the thumb, the land and the notice for an empty list are
 * brought into line.
 */
#include "Classes/UI/Shared/RowList.h"

#include "Classes/Game/TouchGroupEx.h"

#include <algorithm>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace Dunmarrow {

// Tag of the ListRow inside its cell. Each cell made here has one, which the casts from this tag
// rely on.
static constexpr int kRow = 1;

RowList *RowList::create(ui::Widget *place) {
    return createWith<RowList>(&RowList::initInPlace, place);
}

bool RowList::initInPlace(ui::Widget *place) {
    if (!initWithViewSize(place->getSize(), nullptr))
        return false;
    m_place = place;
    setDataSource(this);
    setVerticalFillOrder(kCCTableViewFillTopDown);
    setBounceable(false);
    setTouchEnabled(true);
    place->addNode(this);

    m_thumb = ui::ImageView::create();
    m_thumb->setScale9Enabled(true);
    m_thumb->loadTexture("json/texture/kind/thumb.png");
    m_thumb->setVisible(false);
    place->addChild(m_thumb);
    return true;
}

void RowList::onEnter() {
    // Must come before the base call: that lets the rows enter, and they copy their priority from
    // this list.
    if (const auto *screen = enclosing<ui::TouchGroup>(this))
        setTouchPriority(screen->getTouchPriority());
    CCTableViewEX::onEnter();
}

bool RowList::ccTouchBegan(CCTouch *touch, CCEvent *event) {
    return isWithinReach(this) && CCTableViewEX::ccTouchBegan(touch, event);
}

// Rows

void RowList::show(const char *layout, std::size_t count, FillRow fill) {
    // The file name serves as the kind. The maker keeps its own copy, because it is called later,
    // when the caller's pointer may be gone.
    showRows(
        layout, [file = std::string(layout)] { return ListRow::create(file.c_str()); }, count, std::move(fill));
}

void RowList::showRows(const std::string &kind, MakeRow make, std::size_t count, FillRow fill) {
    const bool isSameKind = kind == m_kind;
    // Set before anything below, since both refilling and reloading call it.
    m_fill = std::move(fill);
    if (isSameKind && count == m_count)
        return refill();
    // Read while count and content are still the old ones. Another kind of row starts at the top.
    const float distance = isSameKind ? scrolled() : 0;
    if (!isSameKind)
        changeRows(kind, std::move(make));
    // If no row could be made its height is 0, and the list then counts as empty.
    m_count = m_rowSize.height > 0 ? count : 0;
    reloadAt(distance);
    showEmpty();
}

void RowList::changeRows(const std::string &kind, MakeRow make) {
    // Reloading with no entries moves the cells in use to the queue, which the loop then empties.
    // Otherwise a row of the old kind would be handed to the new fill function.
    m_count = 0;
    reloadData();
    while (dequeueCell()) { // they hold the other kind
    }
    m_kind = kind;
    m_make = std::move(make);
    // Made ahead of any cell because the table needs the row's size; tableCellAtIndex uses this
    // row for the first new cell.
    m_firstRow = m_make();
    m_rowSize = m_firstRow ? m_firstRow->GetLayout()->getSize() : CCSizeZero;
}

CCTableViewCell *RowList::tableCellAtIndex(CCTableView *, unsigned index) {
    CCTableViewCell *cell = dequeueCell();
    if (!cell) {
        // The reference keeps the row alive until the cell has taken it as a child.
        const StrongRef<ListRow> row = m_firstRow ? std::exchange(m_firstRow, nullptr) : StrongRef(m_make());
        if (!row)
            return nullptr;
        cell = CCTableViewCell::create();
        cell->addChild(row, 0, kRow);
    }
    m_fill(*static_cast<ListRow *>(cell->getChildByTag(kRow)), index);
    return cell;
}

ListRow *RowList::rowAt(std::size_t index) const {
    const CCTableViewCell *cell = cellAtIndex(unsigned(index));
    return cell ? static_cast<ListRow *>(cell->getChildByTag(kRow)) : nullptr;
}

void RowList::refill() {
    for (std::size_t index = 0; index < m_count; ++index)
        if (ListRow *row = rowAt(index))
            m_fill(*row, index);
}

// Places

float RowList::scrolled() const {
    // The lowest offset is the top of the list. With a view of 600 and content of 1000 it is -400,
    // so an offset of -250 means 150 scrolled.
    return m_count > 0 ? getContentOffset().y - minContainerOffset().y : 0;
}

void RowList::reloadAt(float distance) {
    reloadData();
    // The lowest offset is asked for after the reload, as it depends on the new length.
    setContentOffset(CCPoint(0, minContainerOffset().y + distance));
    showThumb();
    showLand();
}

void RowList::toStart() {
    // Otherwise a scroll still under way would carry the list off again.
    stopScrolling();
    setContentOffset(CCPoint(0, minContainerOffset().y));
}

void RowList::fitPlace() {
    if (m_place->getSize().equals(getViewSize()))
        return;
    if (ui::Widget *empty = m_place->getChildByName("empty")) // it keeps to the middle
        empty->setPositionY(empty->getPositionY() + (m_place->getSize().height - getViewSize().height) / 2);
    const float distance = scrolled();
    setViewSize(m_place->getSize());
    reloadAt(distance);
}

void RowList::scrollViewDidScroll(CCScrollView *view) {
    CCTableViewEX::scrollViewDidScroll(view);
    showThumb();
}

// The thumb at the right edge tells how long the list is, and which part of it shows.
void RowList::showThumb() {
    constexpr float kWidth = 6, kShortest = 40, kMargin = 12;
    if (!m_thumb)
        return;
    const CCSize view = getViewSize();
    const float length = getContentSize().height, track = view.height - 2 * kMargin;
    m_thumb->setVisible(length > view.height);
    // Also keeps the division below from meeting a list exactly as long as its view.
    if (length <= view.height)
        return;
    const CCSize size(kWidth, std::max(kShortest, track * view.height / length));
    if (!size.equals(m_thumb->getSize()))
        m_thumb->setSize(size);
    // With a view of 600 and content of 1200, the track is 576 and the thumb 288. Scrolled by 300
    // of 600, it has passed 144 of its 288, and its centre lies at 600 - 12 - 144 - 144 = 300.
    const float passed = scrolled() / (length - view.height) * (track - size.height);
    m_thumb->setPosition(CCPoint(view.width - kMargin + kWidth / 2, view.height - kMargin - passed - size.height / 2));
}

// The land lies below the last row. Where it doesn't fit there, only smudges of it would show between the rows.
void RowList::showLand() {
    // Five rows of 100 in a view of 800 leave 300: land 250 high shows, land 320 high doesn't.
    if (ui::Widget *land = m_place->getChildByName("land"))
        land->setVisible(getViewSize().height - m_rowSize.height * float(m_count) >= land->getSize().height);
}

void RowList::setEmptyTexts(const char *whatIsMissing, const char *whereItComesFrom) {
    ui::Widget *empty = findWidget(m_place, "empty");
    findWidget<ui::Label>(empty, "text")->setText(whatIsMissing);
    findWidget<ui::Label>(empty, "hint")->setText(whereItComesFrom);
    // Brings the notice up to date at once, so the texts may be set before or after the rows.
    showEmpty();
}

void RowList::showEmpty() {
    // A list whose notice has no text shows none, even without rows.
    if (ui::Widget *empty = m_place->getChildByName("empty"))
        empty->setVisible(m_count == 0 && *findWidget<ui::Label>(empty, "text")->getStringValue());
}

} // namespace Dunmarrow
