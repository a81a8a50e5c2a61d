/*
 * Checks that a tap on a path first brings the wanted row into view, whichever kind of list holds
 * it. Lists builds a ListView, a sideways ScrollView and a RowList whose rows write their own name
 * into tapped when they are pressed. reachesRows hangs it into the running game once the sign-in
 * page is there, then walks through its cases and compares what was pressed with what was meant.
 */
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Shared/RowList.h"
#include "extensions/Studio/GUI/ListView.h"
#include "tests/journey/kit/Traveller.h"

// A traveller reaches the row that he is sent to, and presses nothing on the way.

using namespace orvel2d;

namespace {

// One list of each kind, side by side, and one that goes sideways below them.
class Lists : public Dunmarrow::CFilterLayer {
public:
    static constexpr int kRows = 40;
    static constexpr CCSize kRow{240, 100};
    std::string tapped;

    bool init() override {
        m_popupPriority = -1;
        m_touchGroup = ui::TouchGroup::create();
        m_touchGroup->setTouchPriority(m_popupPriority);
        addChild(m_touchGroup);
        m_layout = ui::Layout::create();
        m_layout->setName("json/lists.json");
        m_touchGroup->addWidget(m_layout);

        auto *list = place(ui::ListView::create(), "list", {0, 500, 240, 500});
        auto *scroll = place(ui::ScrollView::create(), "scroll", {0, 200, 700, 100});
        scroll->setDirection(ui::ScrollDirection::horizontal);
        // Forty cards of 240 make 9600, of which the box shows 700, so fewer than three whole
        // cards are in view at once.
        scroll->setInnerContainerSize({kRow.width * kRows, kRow.height});
        for (int row = 0; row < kRows; ++row) {
            list->pushBackCustomItem(createRow("item", row));
            ui::Widget *card = createRow("card", row);
            card->setPosition({kRow.width * float(row), 0});
            scroll->addChild(card);
        }

        auto *table = Dunmarrow::RowList::create(place(ui::Layout::create(), "rows", {260, 500, 500, 400}));
        // Each filled row takes its text from the index, and the tap handler holds its own copy of
        // it.
        table->show("json/loginselectitem.json", kRows, [this](Dunmarrow::ListRow &row, std::size_t index) {
            ui::Widget *card = row.find("fwqxz_0");
            const std::string text = "cell " + std::to_string(index);
            row.find<ui::Label>("Label_name", card)->setText(text);
            card->setTouchEnabled(true);
            row.onTap(
                card, [this, text] { tapped += text; }, 0);
        });
        return true;
    }

private:
    template <class List>
    List *place(List *list, const char *name, const CCRect &box) {
        list->setName(name);
        list->setPosition(box.origin);
        list->setSize(box.size);
        // The plain Layout only lends its place to the RowList and isn't made touchable here.
        list->setTouchEnabled(!std::is_same_v<List, ui::Layout>);
        list->setClippingEnabled(true);
        m_layout->addChild(list);
        return list;
    }

    ui::Widget *createRow(const std::string &kind, int number) {
        const std::string text = kind + " " + std::to_string(number);
        auto *row = ui::Layout::create();
        row->setSize(kRow);
        auto *label = ui::Label::create();
        label->setName("take");
        label->setText(text);
        label->setPosition({60, 50});
        label->setTouchEnabled(true);
        onTap(
            label, [this, text] { tapped += text; }, 0);
        row->addChild(label);
        return row;
    }
};

Script reachesRows(Traveller &traveller) {
    // The cases use a row's number, a text in it or a text alone, and send each list back and
    // forth: the first goes to 25, to 39 and back to 0. The last path names no list; the others
    // have a row 0 too, but no text there begins with cell.
    constexpr std::pair<const char *, const char *> kCases[] = {
        {"lists/list/[25]/take", "item 25"},
        {"lists/['item 39']/take", "item 39"},
        {"'item 0'", "item 0"},
        {"lists/scroll/[9]/take", "card 9"},
        {"lists/'card 1'", "card 1"},
        {"['cell 39']", "cell 39"},
        {"lists/['cell 2']/fwqxz_0", "cell 2"},
        {"lists/rows/[30]/'cell *'", "cell 30"},
        {"[0]/'cell *'", "cell 0"},
    };
    co_await traveller.sees("loginlayer_1");
    auto *lists = createObject<Lists>();
    Dunmarrow::Game::CRootScene::getInstance()->Add2ndNodeChild(lists);
    for (const auto &[path, row] : kCases) {
        co_await traveller.taps(path);
        // Handlers append, so a row pressed by the drag would stay visible, as in item 3item 25.
        // The exchange empties the string for the next case.
        EXPECT_EQ(std::exchange(lists->tapped, ""), row) << path;
    }
}

} // namespace

TEST(KitLists, areDraggedToTheirRows) {
    play({.name = "kit-lists", .start = Start::launch}, reachesRows);
    play({.name = "kit-lists", .start = Start::launch, .frame = 0.25}, reachesRows);
}
