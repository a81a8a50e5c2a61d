#pragma once

#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/ShapeRows.h"
#include "Classes/UI/Shared/Tabs.h"

#include <array>
#include <optional>

namespace Dunmarrow {

// A screen that is a list: of things to claim, of stages, of doors or of ranks. Above the rows it may have a line with
// a button, widgets of its own and two rows of tabs; below them one more button. It says in `fill` what it shows now:
//
//     bool CGrowUpLayer::init() { return initList(ShapeFrame::popup("growth")); }
//
//     void CGrowUpLayer::fill() {
//         setTitle(GetString(kFundText));
//         std::vector<ClaimRow> rows;
//         for (const SGrowUpData &step : steps())
//             rows.push_back({.title = step.name, .rewards = {step.reward}, .state = stateOf(step),
//                             .verb = {.act = [&step] { claim(step); }}});
//         showRows(std::move(rows));
//     }
//
// Filled again, the list stays where it was scrolled to. A tap on a tab fills it anew, from its start; each tab may
// have another kind of row.
class CListShape : public CShapeLayer {
public:
    RowList *list() const { return m_list; }

protected:
    struct Tab {
        std::string word;
        bool hasNews = false;
    };
    enum TabRow { UpperTabs, LowerTabs };

    [[nodiscard]] bool initList(const ShapeFrame &frame);
    [[nodiscard]] bool initDoors(int back = 0); // a page whose rows are as wide as the screen

    void showRows(std::vector<ClaimRow> rows); // those that are ready come first, those that are taken last
    void showRows(std::vector<StageRow> rows);
    void showRows(std::vector<DoorRow> rows);
    void showRows(std::vector<RankRow> rows, const std::optional<RankRow> &own = {}); // his own stays below them

    virtual std::string headLine() const { return {}; } // time left, a sum; asked each second
    void setHeadButton(const Verb &verb);
    orvel2d::ui::Widget *addHead(const char *layout); // once: a layout 724 wide, below the line
    void setFootButton(const Verb &verb);

    void setTabs(const std::vector<Tab> &tabs, TabRow row = UpperTabs); // up to eight; the open one stays, if it can
    std::size_t openedTab(TabRow row = UpperTabs) const { return m_tabs[row].opened(); }
    void openTab(std::size_t index, TabRow row = UpperTabs) { m_tabs[row].open(index); } // for the next `fill`
    virtual void onTabTapped(TabRow row);

    void everySecond() override;

private:
    bool findParts();
    template <class Row>
    void show(std::vector<Row> rows, const std::optional<RankRow> &own = {});
    void showHeadLine();
    void arrange();
    orvel2d::ui::Widget *part(const char *name) const { return find(name, m_body); }

    orvel2d::ui::Widget *m_body = nullptr;
    orvel2d::ui::Widget *m_ownHead = nullptr;
    RowList *m_list = nullptr;
    std::array<Tabs, 2> m_tabs;
};

} // namespace Dunmarrow
