#pragma once

#include "Classes/Game/CCTableViewEX.h"
#include "Classes/UI/Shared/ListRow.h"

#include <functional>
#include <string>
#include <typeinfo>

namespace Dunmarrow {

// The scrolling list of a screen, in the place that its layout gives it (the kind `rows`). The first entry is at the
// top, and there are only as many rows as can be seen. It takes touches whenever its screen's widgets do, at their
// priority, and shows the place's `empty` while it has nothing. A screen says how many entries there are, and how one
// fills a row:
//
//     m_list = RowList::create(find("rows"));
//
//     m_list->show("json/friendrow.json", m_friends.size(), [this](ListRow &row, std::size_t index) {
//         row.find<ui::Label>("name")->setText(m_friends[index].name);
//         row.onTap("talk", [this, index] { talkTo(m_friends[index]); });
//     });
//     m_list->show<CMailRow>(m_mails.size(), [this](CMailRow &row, std::size_t index) { row.show(m_mails[index]); });
//
// `fill` is called later too, as rows come into view: show the list anew whenever what it reads has changed. The list
// stays where it was scrolled to; a screen that turns to another tab goes on with `toStart`.
class RowList : public CCTableViewEX, private orvel2d::extension::CCTableViewDataSource {
public:
    static RowList *create(orvel2d::ui::Widget *place); // the place keeps it

    void show(const char *layout, std::size_t count, std::function<void(ListRow &, std::size_t)> fill);
    template <class Row, class Fill>
    void show(std::size_t count, Fill fill) {
        showRows(typeid(Row).name(), &Row::create, count,
                 [fill](ListRow &row, std::size_t index) { fill(static_cast<Row &>(row), index); });
    }
    void refill(); // the rows in view, where they are: a finger that rests on one stays there

    void toStart();
    void scrollTo(std::size_t index) { triggerViewIdx(int(index)); }
    void setEmptyTexts(const char *whatIsMissing, const char *whereItComesFrom);
    void fitPlace(); // after the place has got another size

    std::size_t count() const { return m_count; }
    ListRow *rowAt(std::size_t index) const; // null while it is out of view

    void onEnter() override;
    bool ccTouchBegan(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void scrollViewDidScroll(orvel2d::extension::CCScrollView *view) override;

private:
    using MakeRow = std::function<ListRow *()>;
    using FillRow = std::function<void(ListRow &, std::size_t)>;

    bool initInPlace(orvel2d::ui::Widget *place);
    void showRows(const std::string &kind, MakeRow make, std::size_t count, FillRow fill);
    void changeRows(const std::string &kind, MakeRow make);
    float scrolled() const; // from the top
    void reloadAt(float scrolled);
    void showEmpty();
    void showThumb();
    void showLand();

    orvel2d::CCSize cellSizeForTable(orvel2d::extension::CCTableView *) override { return m_rowSize; }
    unsigned numberOfCellsInTableView(orvel2d::extension::CCTableView *) override { return unsigned(m_count); }
    orvel2d::extension::CCTableViewCell *tableCellAtIndex(orvel2d::extension::CCTableView *, unsigned index) override;

    orvel2d::ui::Widget *m_place = nullptr;
    orvel2d::ui::ImageView *m_thumb = nullptr;
    std::string m_kind; // of the rows: their layout or their class
    MakeRow m_make;
    FillRow m_fill;
    orvel2d::StrongRef<ListRow> m_firstRow; // made to be measured, until a cell takes it
    orvel2d::CCSize m_rowSize;
    std::size_t m_count = 0;
};

} // namespace Dunmarrow
