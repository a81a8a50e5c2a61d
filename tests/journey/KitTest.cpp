#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CCTableViewEX.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/findWidget.h"
#include "Classes/NetWork/GameEvents.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/GUI/ListView.h"
#include "platform/Chance.h"
#include "platform/Clock.h"
#include "standin/Server.h"
#include "tests/journey/kit/Traveller.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <thread>

// What every journey relies on: that a traveller reaches what he is sent to, and notices what goes wrong.

using namespace orvel2d;
using namespace orvel2d::extension;
using Dunmarrow::Data::CPlayer;
using testing::HasSubstr;

namespace {

// One list of each kind, side by side, and one that goes sideways below them.
class Lists : public Dunmarrow::CFilterLayer, public CCTableViewDataSource, public CCTableViewDelegate {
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
        scroll->setInnerContainerSize({kRow.width * kRows, kRow.height});
        for (int row = 0; row < kRows; ++row) {
            list->pushBackCustomItem(createRow("item", row));
            ui::Widget *card = createRow("card", row);
            card->setPosition({kRow.width * float(row), 0});
            scroll->addChild(card);
        }

        m_table = Dunmarrow::CCTableViewEX::create(this, {240, 500});
        m_table->setDirection(kCCScrollViewDirectionVertical);
        m_table->setVerticalFillOrder(kCCTableViewFillTopDown);
        m_table->setPosition({400, 500});
        m_table->setDelegate(this);
        m_table->setTouchPriority(m_popupPriority);
        m_table->reloadData();
        addChild(m_table);
        return true;
    }

    CCSize cellSizeForTable(CCTableView *) override { return kRow; }
    unsigned numberOfCellsInTableView(CCTableView *) override { return kRows; }
    CCTableViewCell *tableCellAtIndex(CCTableView *table, unsigned index) override {
        CCTableViewCell *cell = CCTableViewCell::create();
        auto *label = CCLabelTTF::create(("cell " + std::to_string(index)).c_str(), "", 20);
        label->setPosition({120, 50});
        cell->addChild(label);
        return cell;
    }
    void tableCellTouched(CCTableView *, CCTableViewCell *cell) override {
        tapped += "cell " + std::to_string(cell->getIdx());
    }

private:
    template <class List>
    List *place(List *list, const char *name, const CCRect &box) {
        list->setName(name);
        list->setPosition(box.origin);
        list->setSize(box.size);
        list->setTouchEnabled(true);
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

    Dunmarrow::CCTableViewEX *m_table = nullptr;
};

Script reachesRows(Traveller &traveller) {
    constexpr std::pair<const char *, const char *> kCases[] = {
        {"lists/list/[25]/take", "item 25"},
        {"lists/['item 39']/take", "item 39"},
        {"'item 0'", "item 0"},
        {"lists/scroll/[9]/take", "card 9"},
        {"lists/'card 1'", "card 1"},
        {"['cell 39']", "cell 39"},
        {"['cell 2']", "cell 2"},
        {"[30]/'cell *'", "cell 30"},
        {"[0]/'cell *'", "cell 0"},
    };
    co_await traveller.sees("loginlayer_1");
    auto *lists = createObject<Lists>();
    Dunmarrow::Game::CRootScene::getInstance()->Add2ndNodeChild(lists);
    for (const auto &[path, row] : kCases) {
        co_await traveller.taps(path);
        EXPECT_EQ(std::exchange(lists->tapped, ""), row) << path;
    }
}

Script buysStamina(Traveller &traveller) {
    co_await traveller.taps("topinfolayer/4");
    co_await traveller.taps("TiliTipsLayer/6");
}

} // namespace

TEST(Kit, dragsListsToTheirRows) {
    play({.name = "kit-lists", .start = Start::launch}, reachesRows);
    play({.name = "kit-lists", .start = Start::launch, .frame = 0.25}, reachesRows);
}

TEST(Kit, failsOnAllThatIsMissingOrWrong) {
    const std::string troubles = troublesOf({.name = "kit-troubles"}, [](Traveller &traveller) -> Script {
        Dunmarrow::findWidget<ui::Button>(Traveller::find<ui::Widget>("topinfolayer"), "NoButton");
        ui::ImageView::create()->loadTexture("json/texture/no_picture.png");
        ui::ImageView::create()->loadTexture("no_frame.png", ui::TextureResType::spriteFrame);
        CCArmature::create("no_figure");
        PushSoundEffectMsg(54321);
        GetString(65432);
        EXPECT_EQ(1 + 1, 3);
        traveller.expects("no such error");
        traveller.suffers("silent");
        co_await buysStamina(traveller);
        co_await traveller.waits(16);
    });
    for (const char *trouble : {"NoButton", "no_picture.png", "no_frame.png", "no_figure", "54321", "65432", "1 + 1",
                                "never said: no such error", Traveller::kWaitRunsOut})
        EXPECT_THAT(troubles, HasSubstr(trouble));
}

TEST(Kit, tellsWhatItAwaitedInVainAndWhatShowed) {
    const std::string troubles = troublesOf({.name = "kit-vain", .start = Start::launch, .frame = 0.25},
                                            [](Traveller &traveller) -> Script { co_await traveller.taps("'Exit'"); });
    EXPECT_THAT(troubles, HasSubstr("waits in vain for 'Exit'"));
    EXPECT_THAT(troubles, HasSubstr("loginlayer_1"));
}

TEST(Kit, holdsBackAndRefusesAnswers) {
    play({.name = "kit-faults", .frame = 0.25}, [](Traveller &traveller) -> Script {
        const CPlayer &player = CPlayer::getInstance();
        traveller.suffers("result 23");
        co_await buysStamina(traveller);
        co_await traveller.sees("'" + std::string(GetErrorTips(23)) + "'");
        traveller.recovers();

        traveller.suffers("silent");
        traveller.expects(Traveller::kWaitRunsOut);
        co_await buysStamina(traveller);
        co_await traveller.waits(16);
        EXPECT_EQ(player.GetTiLiBuyTimes(), 0);
        traveller.recovers();
        co_await traveller.rests();
        EXPECT_EQ(player.GetTiLiBuyTimes(), 1);

        co_await traveller.comesBackTomorrow();
        EXPECT_EQ(player.GetTiLiBuyTimes(), 0);
    });
}

// The second time, the machine is slow at other moments.
TEST(Kit, playsTheSameGameEveryTime) {
    const TemporaryFolder folder;
    for (const int delay : {0, 30}) {
        play({.name = "kit-same", .start = Start::newPlayer}, [&](Traveller &traveller) -> Script {
            co_await traveller.until("a slow machine", [&, frames = 5]() mutable {
                std::this_thread::sleep_for(std::chrono::milliseconds(delay));
                return frames-- == 0;
            });
            co_await traveller.signsInAnew(1);
            EXPECT_NEAR(traveller.server().clock.seconds(), double(platform::Clock::now()) / 1e6, 0.001);
            folder.write(std::to_string(delay), std::to_string(platform::Clock::now()) + " " +
                                                    std::to_string(platform::Chance::below(1'000'000)));
        });
    }
    EXPECT_NE(folder.read("0"), "");
    EXPECT_EQ(folder.read("0"), folder.read("30"));
}
