/*
 * Plays the adventure screens as a player would, with coroutines that tap, drag and wait for items
 * named by paths. Each test gives play() one of them along with a name and, where needed, another
 * starting state. Small scripts for opening and closing a chapter are awaited inside the larger
 * ones. find() and textOf() look at once, so they come after a step that has already waited for
 * the screen.
 */
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "tests/journey/kit/Traveller.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

// The name is taken by value: the coroutine keeps its own copy while it is suspended. The popup
// bears the chapter's name as its title, so waiting for it also proves that the right chapter
// opened.
Script opensChapter(Traveller &traveller, std::string name) {
    co_await traveller.taps("levelmap/'" + name + "'");
    co_await traveller.sees("shape_list_popup/title/'" + name + "'");
}

Script closesPopup(Traveller &traveller) {
    co_await traveller.taps("shape_list_popup/close");
}

Script looksAtBothMaps(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await traveller.shows("latest", "levelmap/'Chapter 3'");
    EXPECT_TRUE(Traveller::find("levelmap/'23/27'"));
    // The map shows no button where it has no further page: none for later ones here, and none for
    // earlier ones on page 1 below.
    EXPECT_FALSE(Traveller::find("levelmap/later"));
    co_await traveller.drags("levelmap/'The Last Act'", {70, 0}); // wiping over a chapter doesn't open it
    EXPECT_FALSE(Traveller::find("shape_list_popup"));
    co_await opensChapter(traveller, "The Last Act");
    co_await traveller.shows("stages", "shape_list_popup/'Flowers from the Gods'");
    co_await closesPopup(traveller);
    for (const std::string page : {"2", "1"}) {
        co_await traveller.taps("levelmap/earlier");
        co_await traveller.shows("page", "levelmap/'Chapter " + page + "'");
    }
    EXPECT_FALSE(Traveller::find("levelmap/earlier"));

    // The ordinary map was left on page 1, yet the elite map opens on its own latest page.
    co_await traveller.taps("levelmap/elite");
    co_await traveller.shows("elite", "levelmap/'Elite 3'");
    co_await opensChapter(traveller, "The Last Act");
    co_await traveller.shows("elite-stage", "shape_list_popup/'Held Over'");
}

Script sweeps(Traveller &traveller) {
    const CPlayer &player = CPlayer::getInstance();
    const std::string stage = "shape_list_popup/['The Wrong Thunder']/";
    const int stamina = player.GetCurTili(), level = player.GetLevel();
    int recounts = 0;
    SkipLayerInfoData::getInstance().InitData(true, 0, 0);
    // The counter lives in this coroutine's frame, so the callback must not be called once the
    // script has ended.
    SkipLayerInfoData::getInstance().SetCallBackFunc([&recounts] { ++recounts; });
    openEliteInnerLayer(30105);
    co_await traveller.taps(stage + "first");
    co_await traveller.shows("once", "shape_list_popup/'Run 1'");
    EXPECT_EQ(Traveller::textOf("shape_list_popup/LabelExp"), "1210");
    // One run costs 6, which the amounts below rest on.
    EXPECT_EQ(player.GetCurTili(), stamina - 6);
    co_await traveller.taps("'Done'");
    EXPECT_EQ(recounts, 1) << "who has sent him here counts anew";
    SkipLayerInfoData::getInstance().RestSkipData();

    // 20 pays for three runs, 3 × 6 = 18, and so the button offers three. After that 2 is left,
    // too little for even one; the button now names the attempts that remain, 10 - 1 - 3 = 6, and
    // leads to buying stamina.
    co_await traveller.orders("stamina 20");
    co_await traveller.taps(stage + "'Sweep ×3'");
    co_await traveller.taps("'Done'");
    co_await traveller.taps(stage + "'Sweep ×6'");
    co_await traveller.taps("TiliTipsLayer/'Buy'");
    co_await traveller.taps("shape_list_popup/['Painted Forest']/'Sweep ×10'");
    // Ten runs are enough for a new level, whose layer has to be closed before the list of runs
    // can be read.
    co_await traveller.shows("level", "new_lvup_layer/onward");
    EXPECT_GT(player.GetLevel(), level);
    co_await traveller.taps("new_lvup_layer/onward");
    co_await traveller.shows("ten", "shape_list_popup/'Run 1'");
    co_await traveller.scrollsTo("shape_list_popup/['Run 10']");
    co_await traveller.taps("'Done'");

    co_await traveller.sees("shape_list_popup/['Painted Forest']/'0/10'");
    // With no attempt left, the fight button opens a popup whose cost button brings back all ten.
    co_await traveller.taps("shape_list_popup/['Painted Forest']/fight");
    co_await traveller.taps("shape_entry_popup/cost");
    co_await traveller.sees("shape_list_popup/['Painted Forest']/'10/10'");
}

Script sweepsOnASlowLine(Traveller &traveller) {
    const std::string swept = "shape_list_popup/['The Wrong Thunder']/", other = "shape_list_popup/['Painted Forest']/";
    openEliteInnerLayer(30105);
    // The answer to the sweep stays out, and the traveller is told beforehand that a wait will run
    // out.
    traveller.suffers("silent");
    traveller.expects(Traveller::kWaitRunsOut);
    co_await traveller.taps(swept + "first");
    co_await traveller.taps(other + "'Sweep ×10'"); // when the overlay has given up
    traveller.recovers();
    co_await traveller.taps("'Done'");
    // The late answer arrives after another mission was tapped. It must still count for the first:
    // 10 - 1 = 9 there, while the other keeps all its ten.
    co_await traveller.sees(other + "'10/10'");
    co_await traveller.scrollsTo(swept + "'9/10'");
}

Script claimsStarRewards(Traveller &traveller) {
    const int gold = CPlayer::getInstance().GetCurGold();
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await traveller.taps("levelmap/rewards");
    co_await traveller.shows("ready", "shape_list_popup/'23 / 27'");
    // 23 stars reach the rows for 9 and 18, but not the one for 27. The news mark must stay until
    // the second of them is claimed.
    for (const std::string row : {"9 stars", "18 stars"}) {
        EXPECT_TRUE(Traveller::find("levelmap/rewards/news"));
        co_await traveller.taps("shape_list_popup/['" + row + "']/'Claim'");
        co_await traveller.sees("shape_list_popup/['" + row + "']/'Claimed'");
        // The next row is tapped only when the reward animation is over.
        co_await traveller.until("the chest has opened", [] { return !CRewardAnimationLayer::isOpen(); });
    }
    EXPECT_FALSE(Traveller::find("levelmap/rewards/news"));
    EXPECT_EQ(CPlayer::getInstance().GetCurGold(), gold + 9000 + 18000);

    // After a new sign-in the state comes from the server, so 'Claimed' can't be just what the
    // screen remembered.
    co_await traveller.signsInAnew();
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await traveller.taps("levelmap/rewards");
    co_await traveller.shows("taken", "shape_list_popup/'Claimed'");
    EXPECT_FALSE(Traveller::find("shape_list_popup/'Claim'"));
}

Script findsWhatIsShut(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_risk");
    // The ordinary chapter opens and names the level that a mission needs. The elite chapter of
    // the same name gives only a message. The asterisk in that text matches the apostrophe, which
    // would otherwise end the quoted name.
    co_await opensChapter(traveller, "The Long Interval");
    co_await traveller.shows("stages", "shape_list_popup/['Lukewarm Soup']/'Level 10'");
    co_await closesPopup(traveller);
    co_await traveller.taps("levelmap/elite");
    co_await traveller.sees("levelmap/'Elite 1'");
    co_await traveller.taps("levelmap/later");
    co_await traveller.taps("levelmap/'The Long Interval'");
    co_await traveller.shows("elite", "'You haven*t reached this mission yet.'");
}

} // namespace

TEST(AdventureJourney, bothMapsOpenOnTheLatestPage) {
    play({"maps"}, looksAtBothMaps);
}

TEST(AdventureJourney, sweepsAsOftenAsAttemptsAndEnergyAllow) {
    play({"sweep"}, sweeps);
}

TEST(AdventureJourney, aLateSweepCountsForTheMissionThatWasSwept) {
    play({.name = "sweep-late", .frame = 0.1}, sweepsOnASlowLine);
}

TEST(AdventureJourney, starRewardsAreClaimedOnce) {
    play({"star-rewards"}, claimsStarRewards);
}

TEST(AdventureJourney, whatIsNotReachedStaysShut) {
    play({"maps-shut", Start::levelNine}, findsWhatIsShut);
}
