/*
 * Runs a page of rows with strips above and below: a head, two rows of tabs, a foot button and the
 * player's own rank. findParts collects them once; the showRows overloads all end in show, which
 * gives the rows to m_list. Whatever shows or hides a strip must then call arrange, which stacks
 * the visible strips and leaves the room between them to the rows. A tapped tab refills the page
 * and sends the list to its start.
 */
#include "Classes/UI/Shared/CListShape.h"

#include <algorithm>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace Dunmarrow {

static constexpr const char *kTabRows[] = {"tabs", "subtabs"};

bool CListShape::initList(const ShapeFrame &frame) {
    return initShape(layoutOf("list", frame), frame) && findParts();
}

bool CListShape::initDoors(int back) {
    return initShape("json/shape_doors.json", ShapeFrame::page(back)) && findParts();
}

// Takes the tabs by tag from 1 up to the first gap. The strips start hidden and appear when their
// setters are given something to show. Without a RowList it returns false and the page fails to
// open.
bool CListShape::findParts() {
    m_body = find("body");
    for (const TabRow row : {UpperTabs, LowerTabs}) {
        Widget *strip = part(kTabRows[row]);
        for (int tag = 1; auto *tab = dynamic_cast<Button *>(strip->getChildByTag(tag)); ++tag)
            m_tabs[row].add(*this, tab, [this, row] { onTabTapped(row); });
        setShown(strip, false);
    }
    setShown(find("button", part("head")), false);
    setShown(part("foot"), false);
    m_list = RowList::create(part("rows"));
    return m_list;
}

// Rows

template <class Row>
void CListShape::show(std::vector<Row> rows, const std::optional<RankRow> &own) {
    // Read before the call, since the rows are moved into the lambda among its arguments, whose
    // order of evaluation is not fixed. From then on the lambda owns the rows and serves them by
    // index.
    const std::size_t count = rows.size();
    m_list->show(Row::kLayout, count,
                 [rows = std::move(rows)](ListRow &row, std::size_t index) { showRow(row, rows[index]); });
    part("own")->setVisible(own.has_value());
    if (own)
        showRank(find("row", part("own")), *own);
    showHeadLine();
}

void CListShape::showRows(std::vector<ClaimRow> rows) {
    // Ready rows come first, taken ones last, all others between. The sort is stable, so Taken,
    // Ready A, Ready B becomes Ready A, Ready B, Taken.
    std::ranges::stable_sort(rows, {}, [](const ClaimRow &row) {
        return row.state == ClaimState::Ready ? 0 : row.state == ClaimState::Taken ? 2 : 1;
    });
    show(std::move(rows));
}

void CListShape::showRows(std::vector<StageRow> rows) {
    show(std::move(rows));
}

void CListShape::showRows(std::vector<DoorRow> rows) {
    show(std::move(rows));
}

void CListShape::showRows(std::vector<RankRow> rows, const std::optional<RankRow> &own) {
    // A copy, because `own` is const and the mark that sets this row apart is added here.
    std::optional<RankRow> marked = own;
    if (marked)
        marked->isOwn = true;
    show(std::move(rows), marked);
}

// Above and below them

void CListShape::everySecond() {
    showHeadLine();
}

// The button must have its state before this runs, for the room of the line depends on it;
// setHeadButton therefore ends here. With neither button nor words the whole head goes, and
// arrange gives its room to the rows.
void CListShape::showHeadLine() {
    constexpr float kAlone = 644, kBesideButton = 456;
    Widget *head = part("head");
    const bool hasButton = find("button", head)->isVisible();
    const std::string words = headLine();
    auto *line = find<Label>("line", head);
    line->setFitWidth(hasButton ? kBesideButton : kAlone);
    line->setText(words);
    head->setVisible(hasButton || !words.empty());
    arrange();
}

void CListShape::setHeadButton(const Verb &verb) {
    setVerb(*this, find<Button>("button", part("head")), verb, ButtonLook::Teal);
    showHeadLine();
}

Widget *CListShape::addHead(const char *layout) {
    Layout *head = loadLayout(layout);
    // An empty Layout stands in for one that does not load, so that the caller and arrange still
    // have a widget to work with.
    m_ownHead = head ? head : Layout::create();
    m_body->addChild(m_ownHead);
    arrange();
    return m_ownHead;
}

void CListShape::setFootButton(const Verb &verb) {
    setShown(part("foot"), !verb.word.empty());
    setVerb(*this, find<Button>("button", part("foot")), verb, ButtonLook::Gold);
    arrange();
}

void CListShape::setTabs(const std::vector<Tab> &tabs, TabRow row) {
    constexpr float kLeft = 18, kRoom = 688, kGap = 6, kWidest = 226, kBesideWord = 20, kNewsFromEnd = 4;
    constexpr int kNews = 1;
    const std::vector<Button *> &buttons = m_tabs[row].buttons();
    // Tabs beyond the buttons of the layout are left out.
    const std::size_t count = std::min(tabs.size(), buttons.size());
    setShown(part(kTabRows[row]), count > 0);
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        Button *button = buttons[i];
        setShown(button, i < count);
        if (i >= count)
            continue;
        // The last tab needs no gap after it, so one gap is added to the room before dividing.
        // Three tabs: floor(694 / 3) - 6 = 225. Two would get 341 and are held to 226.
        const float width = std::min(kWidest, std::floor((kRoom + kGap) / float(count)) - kGap);
        button->setSize(CCSize(width, button->getSize().height));
        // The position is the middle of the button: the second of three stands at 18 + 231 + 112.5
        // = 361.5.
        button->setPositionX(kLeft + (width + kGap) * float(i) + width / 2);
        auto *word = find<Label>("word", button);
        word->setFitWidth(width - kBesideWord);
        word->setText(tabs[i].word);
        find(kNews, button)->setPositionX(width / 2 - kNewsFromEnd);
        m_tabs[row].setNews(i, tabs[i].hasNews);
    }
    // The open tab may have gone with the new list, so the first is opened instead. With no tabs
    // the count is 0 and this runs too.
    if (openedTab(row) >= count)
        openTab(0, row);
    arrange();
}

void CListShape::onTabTapped(TabRow) {
    refill();
    m_list->toStart();
}

void CListShape::arrange() {
    // `top` sinks and `bottom` rises as strips are placed. In a body 1000 high, a head of 60 and
    // tabs of 80 stand at 940 and 860.
    float top = m_body->getSize().height, bottom = 0;
    for (Widget *above : {part("head"), m_ownHead, part("tabs"), part("subtabs")})
        if (above && above->isVisible())
            above->setPositionY(top -= above->getSize().height);
    // std::exchange places the strip at the old bottom and raises it for the next: a foot of 90
    // stands at 0, the own rank of 70 at 90, and the rows get 160 to 860.
    for (Widget *below : {part("foot"), part("own")})
        if (below->isVisible())
            below->setPositionY(std::exchange(bottom, bottom + below->getSize().height));
    Widget *rows = part("rows");
    rows->setPositionY(bottom);
    rows->setSize(CCSize(m_body->getSize().width, top - bottom));
    // Comes last, because the list has to fit the size that the rows were given just before.
    m_list->fitPlace();
}

} // namespace Dunmarrow
