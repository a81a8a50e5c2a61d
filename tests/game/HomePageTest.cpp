/*
 * Uses the home page as a player would, by taps, drags and waiting, then reads labels, dots,
 * positions, pixels or the requests that reached the test's server. Player data is changed
 * directly or by server messages, and the bars take it up at once, at a timed refresh or when the
 * page is opened again. The bars are shared instances that move from screen to screen, so several
 * tests leave the page and come back to see them brought up to date. Activity times and flags are
 * globals, which the test of the event buttons resets at its end.
 */
#include "Classes/UI/Home/CHomePageLayer.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CEquip.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Home/CTopMoneyLayer.h"
#include "Classes/UI/Home/PurchaseTips.h"
#include "tests/game/HomeStage.h"

#include <limits>

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;

namespace {

class HomePage : public HomeStage {
protected:
    HomePage() {
        openHomePage();
        stage.frames(2);
    }

    // The moon is seen at the right end only.
    bool isAtRightEnd() const { return stage.pixel(300, 920) == ccc3(0xFF, 0xF1, 0xC9); }
};

} // namespace

TEST_F(HomePage, showsWhoThePlayerIsAndAllWays) {
    stage.savePicture("home");
    const CMainTopLayer *bar = CMainTopLayer::instance();
    // Tag 3 is the panel in the layout and also the gold label inside it, so the labels are looked
    // up from the panel.
    ui::Widget *panel = findWidget(bar->GetLayout(), 3);
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 7)), "Ailsa");
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 14)), "48");
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 3)), "98200");
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 2)), "3480");
    player.SetCurGold(123'456'789);
    player.DispatchChangeFlags();
    // Further digits are cut off and not rounded: 123,456,789 would otherwise read 123.46M.
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 3)), "123.45M");
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 4)), "86/" + std::to_string(player.GetTiliLimt()));

    RegisterEventTypeHandlers();
    // This change comes from the server: the message carries the new stamina, and dispatching the
    // events brings it to the label without a call of DispatchChangeFlags here.
    receive(2, 18, standin::Payload().i32(77));
    DispatchEvents(0);
    EXPECT_THAT(textOf(findWidget<ui::Label>(panel, 4)), testing::StartsWith("77/"));

    player.SetLevel(1);
    player.SetExp(std::numeric_limits<int>::max()); // more percent than any number holds
    player.DispatchChangeFlags();
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 14)), "1");
    // The label keeps the raw number while the bar stops at 100. Multiplying this experience by
    // 100 would overflow 32 bits, so the percentage needs a wider type or a check first.
    EXPECT_EQ(findWidget<ui::LoadingBar>(panel, 1)->getPercent(), 100);
    EXPECT_EQ(textOf(findWidget<ui::Label>(panel, 5)), "2147483647/" + std::to_string(player.GetPlayerBaseData()->exp));

    player.SetLevel(CGameDataManager::getInstance().GetMaxPlayerLvl());
    player.SetExp(0);
    player.DispatchChangeFlags();
    EXPECT_EQ(findWidget<ui::LoadingBar>(panel, 1)->getPercent(), 100) << "no level is left to wait for";
}

TEST_F(HomePage, figureAnswersATouch) {
    const CCPoint figure{570, 450};
    stage.tap(figure);
    stage.frame();
    stage.savePicture("home-talk");
    const ccColor3B said = stage.pixel(300, 760);
    EXPECT_EQ(said, ccc3(0xFF, 0xF9, 0xEC));
    // The tap at 1.8 seconds is ignored, and by 2.1 seconds the bubble is gone. Had that tap begun
    // the talk anew, the pixel would still have the bubble's colour.
    pass(1.8);
    stage.tap(figure); // it has not finished
    pass(0.3);
    stage.frame();
    EXPECT_NE(stage.pixel(300, 760), said);
    stage.tap(figure);
    stage.frame();
    EXPECT_EQ(stage.pixel(300, 760), said);
}

TEST_F(HomePage, landFollowsTheFinger) {
    // Ten small moves with a frame after each let the land follow as under a real finger, and the
    // 2 seconds after the release let it come to rest before a pixel is read.
    const auto drag = [&](float from, float to) {
        stage.touchBegan({from, 900});
        for (int step = 1; step <= 10; ++step) {
            stage.touchMoved({from + (to - from) * float(step) / 10, 900});
            stage.frame();
        }
        stage.touchEnded({to, 900});
        pass(2);
        stage.frame();
    };
    drag(500, 200);
    EXPECT_TRUE(isAtRightEnd());
    // With touch switched off, a drag that would lead away from the right end leaves the land
    // where it is.
    CHomePageLayer::instance()->setScrollViewTouchEnable(false);
    drag(200, 700);
    EXPECT_TRUE(isAtRightEnd());
    CHomePageLayer::instance()->setScrollViewTouchEnable(true);
    drag(200, 700);
    drag(200, 700);
    EXPECT_FALSE(isAtRightEnd());
    stage.savePicture("home-left");
    leaveHomePage();
    // The page opens at the right end again, although it was left further to the left.
    OpenInterface(HomePageInterface);
    stage.frame();
    EXPECT_TRUE(isAtRightEnd());
    EXPECT_EQ(shown<CImageNoticeLayer>(), nullptr); // once a run is enough
}

TEST_F(HomePage, barsGoWithTheScreenThatIsShown) {
    auto *other = createObject<CCLayer>();
    stage.show(other);
    attachMainBottomLayer(other);
    attachMainBottomLayer(other);
    AddMainTopLayer(other);
    EXPECT_EQ(CMainBottomLayer::instance()->getParent(), other);
    EXPECT_EQ(CMainTopLayer::instance()->getParent(), other);
    // Attaching the bottom bar a second time adds no second child, so it and the top bar make 2.
    EXPECT_EQ(other->getChildrenCount(), 2u);
    AddTopMoneyLayer(other);
    // The money layer has one instance, so adding it to another screen moves it there.
    AddTopMoneyLayer(CHomePageLayer::instance());
    EXPECT_EQ(CTopMoneyLayer::instance()->getParent(), CHomePageLayer::instance());
    RemoveTopMoneyLayer();
    stage.frame();
    EXPECT_EQ(CTopMoneyLayer::instance(), nullptr);

    scene->ClearAllLayers(); // the player signs out
    ReleaseSharedLayers();
    EXPECT_EQ(CMainTopLayer::instance(), nullptr);
    // Nothing is left of the old bars after the sign-out, so opening the page has to make new ones
    // and attach them.
    OpenInterface(HomePageInterface);
    EXPECT_EQ(CMainTopLayer::instance()->getParent(), CHomePageLayer::instance());
}

TEST_F(HomePage, vipSignHasAsManyDigitsAsTheLevel) {
    const auto *bar = CMainTopLayer::instance();
    // The tags are listed as the sign reads: the sign itself, the first digit, the second digit.
    // Level 7 therefore gives \"xx-\", and level 0 hides even the sign.
    const auto shown = [&](int level) {
        player.SetVipLvl(level);
        CMainTopLayer::instance()->RefreshInfo();
        std::string text;
        for (const int tag : {9, 11, 10})
            text += findWidget(bar->GetLayout(), tag)->isVisible() ? 'x' : '-';
        return text;
    };
    EXPECT_EQ(shown(0), "---");
    EXPECT_EQ(shown(7), "xx-");
    EXPECT_EQ(shown(12), "xxx");
    stage.frame();
    stage.savePicture("home-vip");
}

TEST_F(HomePage, largeNumbersAreCountedAsThePackageSpeaks) {
    // Both ways shorten from 100,000 on, cut instead of rounding and leave negative numbers as
    // they are. English drops the fraction of thousands and keeps up to two decimals of millions.
    // Chinese counts in ten thousands and hundred millions: 150,500,000 is 1 hundred million and
    // 5050 ten thousands, while in 100,009,999 the remaining 9999 is too small to be named.
    constexpr struct {
        std::int32_t value;
        const char *english, *chinese;
    } kCases[] = {
        {0, "0", "0"},
        {99'999, "99999", "99999"},
        {100'000, "100K", "10万"},
        {999'999, "999K", "99万"},
        {5'000'000, "5M", "500万"},
        {99'999'999, "99.99M", "9999万"},
        {100'000'000, "100M", "1亿"},
        {100'009'999, "100M", "1亿"},
        {150'500'000, "150.5M", "1亿5050万"},
        {2'147'483'647, "2147.48M", "21亿4748万"},
        {-200'000'000, "-200000000", "-200000000"},
    };
    for (const auto &each : kCases)
        EXPECT_EQ(FormatLargeNumber(each.value), each.english);

    const TemporaryFolder withoutWords;
    withoutWords.write("localization/chs/fonts/strings.xml",
                       "<plist><dict><key>Number</key><string>1</string></dict></plist>");
    // The order matters: the folder goes to the front of the search path, the remembered file
    // locations are dropped, and then the strings are loaded again. Otherwise the file found
    // earlier could still be used.
    CCFileUtils::sharedFileUtils()->addSearchPath(withoutWords.path(), true);
    CCFileUtils::sharedFileUtils()->purgeCachedEntries();
    LoadStrings();
    for (const auto &each : kCases)
        EXPECT_EQ(FormatLargeNumber(each.value), each.chinese);
}

TEST_F(HomePage, staminaIsBoughtWhileTheDayAllowsIt) {
    constexpr int kStamina = 4, kBuy = 6, kPrice = 8, kLeft = 9;
    const CMainTopLayer *bar = CMainTopLayer::instance();
    press(bar, kStamina);
    stage.savePicture("buy-stamina");
    EXPECT_EQ(textOf(CTiLiTipsLayer::instance(), kPrice), "500");
    EXPECT_EQ(textOf(CTiLiTipsLayer::instance(), kLeft), "6");
    EXPECT_TRUE(AddTiLiTipsLayer()); // that it is open is enough
    // Takes away what was asked so far, so that the next check sees the purchase alone.
    requests();
    press(CTiLiTipsLayer::instance(), kBuy);
    EXPECT_THAT(requests(), ElementsAre("7/4:1"));
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    receive(7, 4, standin::Payload().u8(1));
    stage.frame();
    EXPECT_FALSE(CTiLiTipsLayer::isOpen() || CNetDelayLayer::isOpen());
    EXPECT_EQ(player.GetCurTili(), 186);
    // The second answer adds another 100 although no window is open, and it counts as a purchase.
    // That is why the next price is that of the third.
    receive(7, 4, standin::Payload().u8(1)); // an answer that came late
    EXPECT_EQ(player.GetCurTili(), 286);

    press(bar, kStamina); // the third
    EXPECT_EQ(textOf(CTiLiTipsLayer::instance(), kPrice), "1000");
    // One diamond short of the price: the window gives way to the one about diamonds, and nothing
    // is sent to the server.
    player.SetCurDiamond(999);
    press(CTiLiTipsLayer::instance(), kBuy);
    stage.savePicture("no-diamonds");
    EXPECT_FALSE(CTiLiTipsLayer::isOpen());
    EXPECT_TRUE(CBuyDiamondTipsLayer::isOpen());
    press(CBuyDiamondTipsLayer::instance(), 7);
    EXPECT_FALSE(CBuyDiamondTipsLayer::isOpen());
    EXPECT_THAT(requests(), ElementsAre());

    // Two purchases are made already; four more bring them to the 6 that the day allows. From then
    // on the button gives a tip and opens no window.
    for (int purchases = 2; purchases < 6; ++purchases)
        player.AddTiLiBuyTimes(1);
    press(bar, kStamina);
    EXPECT_FALSE(CTiLiTipsLayer::isOpen());
    EXPECT_EQ(tip(), "You can't buy more energy today.");
}

TEST_F(HomePage, dotsTellWhereSomethingWaits) {
    const auto dot = [](const CGameBaseLayer *bar, const WidgetKey &button) {
        return findWidget(findWidget(bar->GetLayout(), button), 1)->isVisible();
    };
    const CMainBottomLayer *bar = CMainBottomLayer::instance();
    // Setting the level changes the dot at once, whereas a newly added hero is noticed at the
    // bar's timed refresh, which the waits of 1.2 seconds cover.
    const auto hasPlaces = [&](int level) {
        player.SetLevel(level);
        return dot(bar, "Button_sprite");
    };
    const auto addHero = [&](int number, int position) {
        GameNet::SSCHero hero{.id = std::uint16_t(10001 + 100 * number),
                              .uniqueCode = std::uint64_t(number),
                              .position = std::int16_t(position)};
        player.AddHero(Data::CHero::CreateHero(&hero));
    };
    // Five heroes fill positions 0 to 4. The sixth, at -1, has no place, so the dot depends on
    // whether the level offers a further one: level 5 does, level 4 doesn't.
    for (int position = 0; position < 5; ++position)
        addHero(position + 1, position);
    EXPECT_FALSE(hasPlaces(5)) << "nobody is free";
    addHero(6, -1);
    pass(1.2);
    EXPECT_TRUE(dot(bar, "Button_sprite"));
    EXPECT_FALSE(hasPlaces(4));

    // While he stays at home, a summon becomes free and a task is fulfilled.
    constexpr int kDailyTasks = 5, kMissionsWon = 0;
    // Signing in again sets the free summon one second ahead. UpdateTime(1) lets that second run
    // out later, while the page stays open.
    signIn([](auto &record) {
        record.level = 48;
        record.freeSummonTime = 1;
    });
    // The tasks are taken from the new record before the page opens, so the dot for them starts
    // hidden.
    CEveryDayUIData::getInstance().InitFromPlayer();
    leaveHomePage();
    openHomePage();
    EXPECT_FALSE(dot(bar, "Button_call"));
    EXPECT_FALSE(dot(CMainBottomLayer2::instance(), kDailyTasks));
    player.UpdateTime(1);
    CEveryDayUIData::getInstance().AddTaskProgress(kMissionsWon, 99);
    pass(1.2);
    EXPECT_TRUE(dot(bar, "Button_call"));
    EXPECT_TRUE(dot(CMainBottomLayer2::instance(), kDailyTasks));

    // A summon may bring a piece, and is refused while there is no room for one.
    for (GameNet::SSCEquip sword{.id = 1011, .uniqueCode = 1000}; !player.IsEquipBagFull(); ++sword.uniqueCode)
        player.AddEquip(Data::CEquip::CreateEquip(&sword));
    pass(1.2);
    EXPECT_FALSE(dot(bar, "Button_call"));
}

TEST_F(HomePage, buttonsOfEventsLeaveNoGaps) {
    constexpr int kFirstCharge = 15, kFestival = 14, kLimited = 20;
    const CMainBottomLayer2 *bar = CMainBottomLayer2::instance();
    // Buttons stand 136 points apart, the first 172 below the top of 1280. A button at y 972 gives
    // (1280 - 972 - 172) / 136 + 1 = 2, and a disabled one gives 0.
    const auto place = [&](int tag) { // from the top
        const ui::Widget *button = findWidget(bar->GetLayout(), tag);
        return button->isEnabled() ? int(1280 - button->getPositionY() - 172) / 136 + 1 : 0;
    };
    EXPECT_EQ(place(kFirstCharge), 2);
    EXPECT_EQ(place(kFestival), 4);
    EXPECT_EQ(place(kLimited), 0);

    // With these activities on, the limited button takes place 2 and pushes the two others down by
    // one.
    CSevenDayUIData::getInstance().setCDTime(100'000);
    CLimitUiData::getInstance().setShowActivityFlag(true);
    g_nBattleValueActivityTime = 100;
    leaveHomePage();
    OpenInterface(HomePageInterface);
    stage.frame();
    stage.savePicture("home-events");
    EXPECT_EQ(place(kFirstCharge), 3);
    EXPECT_EQ(place(kFestival), 5);
    const auto left = [&](int tag) { return findWidget(bar->GetLayout(), tag)->getLeftInParent(); };
    EXPECT_EQ(place(kLimited), 2);
    EXPECT_EQ(left(kLimited), 404);
    // The end of this countdown frees a spot in the row, and the limited button moves 120 points
    // to the right at the next refresh.
    g_nBattleValueActivityTime = 0;
    pass(1.2);
    EXPECT_EQ(left(kLimited), 524);
    // Once the reward is taken its button goes at once, and the festival button closes the gap by
    // moving from 5 to 4.
    player.setFeeRewardTag(1);
    EXPECT_EQ(place(kFirstCharge), 0);
    EXPECT_EQ(place(kFestival), 4);

    // These singletons outlive the test, and later tests would otherwise find the extra buttons.
    CSevenDayUIData::getInstance().setCDTime(0);
    CLimitUiData::getInstance().setShowActivityFlag(false);
}

TEST_F(HomePage, mainPlacesNeedAConnection) {
    g_nConnectPhase = NothingSent;
    press(CMainBottomLayer::instance(), "Button_risk");
    EXPECT_EQ(g_nConnectPhase, NothingSent);
    // Pressing while connected left the phase alone. After the disconnect and a step, the same
    // press marks the line as missed.
    unit.Disconnect();
    unit.Step();
    press(CMainBottomLayer::instance(), "Button_risk");
    EXPECT_EQ(g_nConnectPhase, LineMissed);
}

TEST_F(HomePage, alliancesAndArenaOpenAtTheirLevel) {
    constexpr int kAlliance = 17;
    // A blank screen stands in for the arena, as just the requests matter here.
    replaceInterface(CompetitionInterface, createBlank);
    const CMainBottomLayer *main = CMainBottomLayer::instance();
    const CMainBottomLayer2 *bar = CMainBottomLayer2::instance();
    requests();
    // One level short gives a tip and sends nothing, both here and for the arena below.
    player.SetLevel(LevelFunctionLimit.Open_AllianceEvent - 1);
    press(bar, kAlliance);
    EXPECT_EQ(tip(), "Alliances open at level 15.");
    player.SetLevel(LevelFunctionLimit.Open_Arena - 1);
    press(main, "Button_competiton");
    EXPECT_EQ(tip(), "The arena opens at level 10.");
    EXPECT_THAT(requests(), ElementsAre());

    // The level is reached but the player belongs to no alliance, so the page for outsiders opens
    // without asking the server.
    player.SetLevel(LevelFunctionLimit.Open_AllianceEvent);
    press(bar, kAlliance);
    EXPECT_EQ(Game::CRootScene::getInstance()->GetCurInterfaceLayer(), NotAllianceMemberInterface);
    EXPECT_THAT(requests(), ElementsAre());
    OpenInterface(HomePageInterface);
    stage.frame();
    player.SetAllianceId(7);
    press(bar, kAlliance);
    // Taking the waiting layer away lets the second press reach the button; the single request
    // then shows that the button itself holds back while an answer is due.
    RemoveNetDelayLayer();
    press(bar, kAlliance);
    EXPECT_THAT(requests(), ElementsAre("16/1:0")) << "once until it is answered";
    RemoveNetDelayLayer();
    stage.frame();
    press(main, "Button_competiton");
    EXPECT_THAT(requests(), ElementsAre("13/3:0", "13/4:0"));
}

TEST_F(HomePage, everyButtonLeavesAWayHome) {
    const auto pressAll = [&](const CGameBaseLayer *bar) {
        for (CCObject *child : *bar->GetLayout()->getChildren()) {
            auto *button = dynamic_cast<ui::Button *>(child);
            if (!button || !button->isEnabled() || button->getTag() == 6 || button->getTag() == 9) // menu and groups
                continue;
            press(button);
            // The answers are sent after every press, asked for or not. A window that still waits
            // after them would fail the next check.
            receive(13, 8, standin::Payload().u8(1).u8(0).i32(0)); // the rankings that were asked for
            for (const int arenaList : {3, 4})
                receive(13, arenaList, standin::Payload().u8(1).u8(1).bytes(std::string(987, '\0')).i32(1));
            EXPECT_FALSE(CNetDelayLayer::isOpen()) << button->getName() << button->getTag();
            EXPECT_TRUE(CMainBottomLayer::instance()->isRunning()) << "a way home";
            // Brings the bars back under the home page, so that the next button can be pressed.
            OpenInterface(HomePageInterface);
        }
    };
    pressAll(CMainBottomLayer::instance());
    pressAll(CMainBottomLayer2::instance());
}
