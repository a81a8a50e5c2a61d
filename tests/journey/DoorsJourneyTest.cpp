/*
 * Checks how screens are entered and what bars the way: doors that open at a level, attempts that
 * are bought anew, and new functions that are announced. The scripts set the player's level, money
 * and used attempts through orders or on the server itself, then open a screen by a tap or by
 * calling the game's own function. What they expect is read from the screen, from the player's
 * data or from the current interface of the root scene.
 */
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Menu/COpenFunctionLayer.h"
#include "Classes/UI/Shared/CBattleReminder.h"
#include "Classes/UI/Trials/TrialScreens.h"
#include "standin/Server.h"
#include "standin/friends/Friends.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Role.h"
#include "tests/journey/kit/Traveller.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

Script looksAtTheDoors(Traveller &traveller) {
    co_await traveller.findsChanged([](standin::Player &player) {
        player.part<standin::Role>().level = 1;
        player.part<standin::Friends>().all = {{.name = "Osk", .follows = true}};
    });
    co_await traveller.sees("mainbottomlayer_01/4/1");
    co_await traveller.taps("mainbottomlayer_01/4");
    co_await traveller.sees("friendranklayer");
    co_await traveller.taps("mainbottomlayer/Button_friends");

    // Level 12 is enough for the Cloakroom but short of the 26 that the Curtain Call asks for.
    co_await traveller.orders("level 12");
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.shows("open", "shape_doors/[2]/'The Cloakroom'");
    co_await traveller.taps("shape_doors/['Curtain Call']/door");
    co_await traveller.sees("'This opens at level 26.'");
    // The text has to fade before the photograph, which is to show the shut door without it.
    co_await traveller.seesNo("'This opens at level 26.'");
    traveller.photograph("shut");

    co_await traveller.taps("mainbottomlayer/Button_friends");
    openTrialsAt({.level = 8});
    co_await traveller.frames(2);
    EXPECT_TRUE(Traveller::find("shape_doors/'Material hunts'")) << "scrolled to it";
}

Script buysAttemptsAnew(Traveller &traveller) {
    constexpr int kMission = 10101, kCopy = 101;
    co_await traveller.orders("vip 2");
    co_await traveller.orders("diamonds 7000");
    // This is the server's own count for the one player in the game. The reference is used up
    // before the next wait.
    standin::TodaysAttempts &today = traveller.server().playersInGame().at(0)->part<standin::TodaysAttempts>();
    today.missions[kMission].used = today.arena.used = 10;
    today.activities[kCopy].used = 2;

    const struct {
        ReminderKind kind;
        std::uint32_t id;
        std::string price;
    } offers[] = {{MissionReminder, kMission, "500"},
                  {ArenaReminder, 0, "1000"},
                  {CopyReminder, kCopy, "2000"},
                  {CrazyAdventureReminder, 0, "2500"}};
    // Counts the calls of the callback: each of the four purchases must call it once. The prices
    // add up to 500 + 1000 + 2000 + 2500 = 6000, which leaves 1000 of the 7000 diamonds.
    int resets = 0;
    for (const auto &offer : offers) {
        showBattleReminder(offer.kind, nullptr, offer.id, [&resets] { ++resets; });
        co_await traveller.shows("offer", "shape_entry_popup/cost/'" + offer.price + "'");
        co_await traveller.taps("shape_entry_popup/cost");
        co_await traveller.sees("'Done, for " + offer.price + " diamonds.'");
        co_await traveller.seesNo("'Done, for *'");
        EXPECT_FALSE(CBattleReminder::isOpen());
    }
    EXPECT_EQ(resets, 4);
    EXPECT_EQ(CPlayer::getInstance().GetCurDiamond(), 1000);

    // The one reset of this mission was bought above, so a text comes in place of an offer. The
    // arena still makes an offer, but 1000 diamonds don't cover it, and paying leads to the popup
    // for buying more.
    showBattleReminder(MissionReminder, nullptr, kMission);
    co_await traveller.sees("'No resets are left today.*'");
    showBattleReminder(ArenaReminder, nullptr); // the second costs 1500
    co_await traveller.taps("shape_entry_popup/cost");
    co_await traveller.taps("buy_tips_layer/7");
}

// Most of these screens are entered for the first time here, and not by their own door.
Script followsWhatIsAnnounced(Traveller &traveller) {
    constexpr int kArenaCode = 28;
    const CGameDataManager &tables = CGameDataManager::getInstance();
    // Forgets what was announced before, so that the functions of the lowest levels count as new
    // too.
    CPlayer::getInstance().SetAnnouncedFunction(0);
    for (int level = 1; level <= tables.GetMaxPlayerLvl(); ++level) {
        const SFunctionOpen *function = tables.GetOpenFunctionBaseByLvl(level);
        if (!function)
            continue;
        // Starts from the home page each time. Otherwise two functions in a row with the same
        // place would let the check pass without 'Show me' having led anywhere.
        OpenInterface(HomePageInterface);
        co_await traveller.orders("level " + std::to_string(level));
        ShowOpenFunctionTips();
        co_await traveller.taps("xingongneng_tips_layer/'Show me'");
        // The table's code for the arena isn't the number of its interface, so it is translated;
        // the other codes are used as interface numbers directly.
        const int place = function->jumpCode == kArenaCode ? CompetitionInterface : function->jumpCode;
        co_await traveller.until(function->name,
                                 [place] { return Game::CRootScene::getInstance()->GetCurInterfaceLayer() == place; });
        // Gives a refusal time to appear, since arriving at the place doesn't yet show that the
        // function is open at this level.
        co_await traveller.waits(0.5);
        EXPECT_FALSE(Traveller::find("'This opens at level *'")) << function->name;
        if (function->jumpParameter != 0 || function->pointerX != 0 || place == HeroTrainInterface)
            traveller.photograph("level-" + std::to_string(level));
    }
    co_await traveller.orders("level 50");
}

} // namespace

TEST(DoorsJourney, openByThePlayersLevel) {
    play({"doors", Start::levelNine}, looksAtTheDoors);
}

TEST(DoorsJourney, attemptsAreBoughtAnew) {
    play({"reminder"}, buysAttemptsAnew);
}

TEST(DoorsJourney, everyNewFunctionIsShownToThePlayer) {
    play({.name = "announced", .frame = 0.1}, followsWhatIsAnnounced);
}
