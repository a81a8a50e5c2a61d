/*
 * Plays the crazy adventure from its door to its top, as scripts that a Traveller carries out by
 * tapping widgets and waiting for others, which are named by their paths on the screen. The short
 * scripts at the top enter the adventure, win a stage or claim from the box, and the longer ones
 * await them in turn. Two of the long ones first change the server's player, so that a run begins
 * far up or already lost. The rest is about what must hold when the line breaks: the server's
 * flags, the game's own flag and the screen have to agree again after connecting.
 */
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "standin/adventure/Adventure.h"
#include "standin/shared/Role.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

Script setsOut(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.taps("shape_doors/['The crazy adventure']/enter");
    co_await traveller.sees("crazy_adventure");
}

Script winsStage(Traveller &traveller, int stars) {
    co_await traveller.taps("crazy_adventure/choices/" + std::to_string(stars) + "/fight");
    co_await isPaidFor(traveller, fightsToTheEnd(traveller));
    co_await traveller.taps("sljianglilayer/Button");
}

// The row is found by its text, such as "6 stars". Its button must turn into 'Claimed', and then
// the reward animation must be over, so that the next claim or tap doesn't meet it.
Script claims(Traveller &traveller, std::string row) {
    co_await traveller.taps("shape_list_popup/['" + row + "']/'Claim'");
    co_await traveller.sees("shape_list_popup/['" + row + "']/'Claimed'");
    co_await traveller.until("the chest has opened", [] { return !CRewardAnimationLayer::isOpen(); });
}

// With rows still unclaimed, the first tap on close only brings the warning, and the second one
// closes the box. What follows may be the popup with the buffs, which has the same layout name, so
// finding shape_list_popup afterwards doesn't mean that the box is still there.
Script leavesTheRestInTheBox(Traveller &traveller) {
    co_await traveller.taps("shape_list_popup/close");
    co_await isTold(traveller, "There is still something in the box.*");
    co_await traveller.taps("shape_list_popup/close");
}

Script climbsFallsAndBeginsAnew(Traveller &traveller) {
    co_await setsOut(traveller);
    co_await traveller.shows("first", "crazy_adventure/'Stage 1 of 3'");
    EXPECT_FALSE(Traveller::find("crazy_adventure/pass"));
    // Three stages with 3 stars each make 9, just enough for the last of the three rows in the
    // box.
    for (int stage = 1; stage <= 3; ++stage)
        co_await winsStage(traveller, 3);
    co_await traveller.shows("box", "shape_list_popup/'The box of floor 1'");
    for (const char *row : {"3 stars", "6 stars", "9 stars"})
        co_await claims(traveller, row);
    co_await traveller.taps("'Climb on'");
    co_await traveller.shows("buffs", "shape_list_popup/'For the way'");
    co_await traveller.taps("shape_list_popup/[1]/'Buy'");
    co_await traveller.shows("second", "crazy_adventure/'Floor 2'");
    // Nine stars were won on floor 1 and 3 are left, so the buff took 6 of them.
    EXPECT_TRUE(Traveller::find("crazy_adventure/'3 to spend'"));
    co_await winsStage(traveller, 1);

    co_await traveller.taps("crazy_adventure/choices/2/fight");
    co_await givesUp(traveller);
    co_await traveller.taps("battle_faillayer/BtnOk");
    co_await traveller.shows("lost", "crazy_adventure/reset");
    // A lost run offers no further fight. What remains is the reset, and the shop, which must
    // still open.
    EXPECT_FALSE(Traveller::find("crazy_adventure/fight"));
    co_await traveller.taps("crazy_adventure/shop");
    co_await traveller.shows("shop", "dui_huan_shoplayer");
    co_await traveller.taps("dui_huan_shoplayer/close");

    co_await traveller.taps("crazy_adventure/reset");
    co_await traveller.taps("shape_entry_popup/cost");
    co_await traveller.shows("anew", "crazy_adventure/'0 won'");
    // This button was missing on the first visit. Floor 1 has since been won with its full nine
    // stars, and that outlasts the reset.
    co_await traveller.taps("crazy_adventure/pass");
    co_await claims(traveller, "9 stars");
    co_await leavesTheRestInTheBox(traveller);
    co_await traveller.taps("shape_list_popup/[0]/'Buy'");
    co_await traveller.sees("crazy_adventure/'Floor 2'");
}

Script passesTheLastFloors(Traveller &traveller) {
    // The five bits let floors 1 to 5 be passed. Ten stages are won: three on each of floors 1 to
    // 3 and the first of floor 4, which is why the run stands at stage 2. They gave 10 * 3 = 30
    // stars, and as many are spent.
    co_await traveller.findsChanged([](standin::Player &player) {
        player.part<standin::PerfectFloors>().bits = 0b11111;
        player.part<standin::CrazyRun>() = {.floor = 4, .stage = 2, .stars = std::vector(10, 3), .spentStars = 30};
    });
    co_await setsOut(traveller);

    co_await traveller.taps("crazy_adventure/pass");
    co_await traveller.sees("shape_list_popup/'The box of floor 4'");
    OpenInterface(HomePageInterface); // however the box goes, the run goes on
    co_await traveller.seesNo("shape_list_popup");
    co_await setsOut(traveller);
    co_await traveller.sees("crazy_adventure/'Floor 5'");

    co_await traveller.taps("crazy_adventure/pass");
    co_await leavesTheRestInTheBox(traveller);
    co_await traveller.shows("top", "crazy_adventure/'You have climbed to the very top.'");
    EXPECT_FALSE(Traveller::find("shape_list_popup")) << "there is nothing left to buy buffs for";

    co_await traveller.taps("crazy_adventure/ranking");
    // Five floors of three stages with 3 stars each make 45.
    co_await traveller.shows("ranking", "shape_list_popup/rows/[0]/'45'");
    co_await traveller.reads("shape_list_popup/own/place", "1");
}

Script losesWithoutALine(Traveller &traveller) {
    co_await setsOut(traveller);
    co_await traveller.taps("crazy_adventure/choices/3/fight");
    co_await seesTheWarBegin(traveller);
    co_await traveller.losesTheLine();
    // The war is left by a direct call while the line is down, so the server can learn of the
    // defeat only after the restart below. Its flag is checked for that reason, and not just the
    // reset button.
    Front::CWarFront::getInstance().exitWar();
    co_await traveller.taps("duanxian_layer/BtnRestart");
    co_await traveller.taps("battle_faillayer/BtnOk");
    co_await traveller.sees("crazy_adventure/reset");
    EXPECT_TRUE(standin::hasFlag(traveller.serversPlayer(), standin::Flag::AdventureLost));

    co_await traveller.taps("crazy_adventure/reset");
    co_await traveller.taps("shape_entry_popup/cost");
    // The line breaks right after the reset is paid. Connecting again must not bring back the
    // defeat that the game had kept to report.
    co_await traveller.losesTheLine();
    co_await connectsAgain(traveller);
    EXPECT_FALSE(CPlayer::getInstance().getCrazyAdventureFlag()) << "the defeat was of the run before";
}

// The server has heard the tap, and its answer is lost.
Script tapsAndLosesTheLine(Traveller &traveller, std::string button) {
    // The server has to fall silent before the tap, or its answer could still get through. It must
    // speak again before connectsAgain, which needs its answers.
    traveller.suffers("silent");
    co_await traveller.taps(button);
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await connectsAgain(traveller);
}

Script losesAnswers(Traveller &traveller) {
    co_await traveller.findsChanged([](standin::Player &player) {
        // Floors 1 and 2 may be passed without a fight, and the lost run makes the reset button
        // appear at once.
        player.part<standin::PerfectFloors>().bits = 0b11;
        standin::setFlag(player, standin::Flag::AdventureLost);
    });
    co_await setsOut(traveller);

    co_await traveller.taps("crazy_adventure/reset");
    co_await tapsAndLosesTheLine(traveller, "shape_entry_popup/cost");
    EXPECT_FALSE(Traveller::find("shape_entry_popup")) << "it is paid";
    co_await tapsAndLosesTheLine(traveller, "crazy_adventure/pass");
    // The box of the passed floor is there without another tap on pass: the server had counted it,
    // and the game learnt so on connecting.
    co_await claims(traveller, "9 stars");
    co_await leavesTheRestInTheBox(traveller);
    co_await traveller.taps("shape_list_popup/close");

    // Here the server refuses and its refusal is lost too, so the run must still stand on floor 2
    // with no box open.
    traveller.suffers("result 82"); // this one isn't done
    co_await tapsAndLosesTheLine(traveller, "crazy_adventure/pass");
    EXPECT_FALSE(Traveller::find("shape_list_popup"));
    EXPECT_TRUE(Traveller::find("crazy_adventure/'Floor 2'"));
    co_await traveller.taps("mainbottomlayer/Button_friends"); // now the rest of what he missed comes
    co_await traveller.rests();
}

} // namespace

TEST(CrazyAdventureJourney, aFloorItsBoxAndBuffADefeatAndAReset) {
    play({.name = "crazy", .frame = kLongFrame}, climbsFallsAndBeginsAnew);
}

TEST(CrazyAdventureJourney, endsAtTheTop) {
    play({.name = "crazy-top", .frame = kLongFrame}, passesTheLastFloors);
}

TEST(CrazyAdventureJourney, aDefeatReachesTheServerOnTheNextLine) {
    play({.name = "crazy-line", .frame = kLongFrame}, losesWithoutALine);
}

TEST(CrazyAdventureJourney, aResetAndAPassCountThoughTheirAnswersAreLost) {
    play({.name = "crazy-answers", .frame = kLongFrame}, losesAnswers);
}
