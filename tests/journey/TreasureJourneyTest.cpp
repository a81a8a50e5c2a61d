#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "standin/MessageNames.h"
#include "standin/Player.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;

namespace {

const std::string kSearch = "shape_list_page/";

Script looksAtTheTreasures(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.taps("shape_doors/['Hidden treasure']/enter");
    co_await traveller.sees("shape_doors/'Left Luggage'");
}

Script enters(Traveller &traveller, std::string treasure) {
    co_await traveller.taps("shape_doors/['" + treasure + "']/enter");
}

Script wins(Traveller &traveller, std::string treasure) {
    co_await enters(traveller, treasure);
    co_await traveller.shows("guard", "shape_entry_page/'" + treasure + "'");
    co_await traveller.taps("shape_entry_page/main");
    co_await isPaidFor(traveller, fightsToTheEnd(traveller));
    co_await traveller.taps("sljianglilayer/Button");
    // Waits until the door itself says it is won, as enters() then leads to the search and no
    // longer to the guard.
    co_await traveller.sees("shape_doors/['" + treasure + "']/'Yours.*'");
}

Script places(Traveller &traveller, std::string hero, int place) {
    co_await traveller.taps("treasure_party/" + std::to_string(place));
    co_await traveller.taps("selectherolayer/['" + hero + "*']/25");
    co_await traveller.taps("selectherolayer/4");
    co_await traveller.reads("treasure_party/" + std::to_string(place) + "/name", hero);
}

Script harvests(Traveller &traveller) {
    co_await traveller.taps(kSearch + "'Harvest'");
    co_await traveller.until("the chest has opened", [] { return !CRewardAnimationLayer::isOpen(); });
    co_await traveller.shows("harvest", "shape_list_popup/'Brought home'");
    co_await traveller.taps("'Done'");
    EXPECT_EQ(CBoxDropData::getInstance().GetDropNum(), 0);
    co_await traveller.sees(kSearch + "'Nobody is searching.'");
}

// Lines that our own server never writes: finds, a name that fills its field, and what has no text or no box.
Script hearsMoreNews(Traveller &traveller) {
    standin::Payload finds, robbers, unknown;
    // Every line is 33 bytes: 4, then 1, then a body of 28. Here two finds of 7 bytes and 14 zeros
    // fill it; the robbers' name takes all 28 with letters and leaves no closing zero.
    finds.i32(0).u8(1).u8(4).u16(0).i32(12000).u8(2).u16(301).i32(2).bytes(std::string(14, 0));
    robbers.i32(0).u8(6).bytes(std::string(28, 'a'));
    unknown.i32(0).u8(200).text("", 28);
    traveller.serversPlayer().act([&](standin::Player &player) {
        // The 3 counts the lines that follow and must change with them.
        for (const int box : {0, 1, 6})
            player.send(standin::kTreasureLog, standin::Payload().u8(box).u8(3).add(finds).add(robbers).add(unknown));
    });
    // The robbers were sent after the finds and so stand above them, and the line sent last, which
    // has no text, doesn't take the top.
    co_await traveller.shows("news", kSearch + "[0]/'" + std::string(28, 'a') + " met robbers.'");
    EXPECT_TRUE(Traveller::find(kSearch + "[1]/'12000'"));
    EXPECT_EQ(CMyseriousTreasureUIData::getInstance().getSelectEventLog().size(), 4u);
}

Script winsSearchesAndHarvests(Traveller &traveller) {
    co_await looksAtTheTreasures(traveller);
    co_await wins(traveller, "Left Luggage");
    co_await enters(traveller, "Left Luggage");
    co_await traveller.taps(kSearch + "'Send'");
    co_await isTold(traveller, "Choose a hero first.");
    co_await places(traveller, "Hob", 1);
    co_await places(traveller, "Finnock", 2);
    co_await traveller.taps("treasure_party/4");
    // Rusk shows that the list is filled. Only then does it mean something that Hob is missing
    // from it.
    co_await traveller.sees("selectherolayer/['Rusk*']");
    EXPECT_FALSE(Traveller::find("selectherolayer/['Hob*']")) << "he stands in one place only";
    co_await traveller.taps("selectherolayer/4");
    traveller.photograph("chosen");
    co_await traveller.taps(kSearch + "'Send'");
    co_await traveller.shows("searching", kSearch + "[0]/'Finnock set out.'");
    co_await hearsMoreNews(traveller);

    // The first search still runs while the second treasure is won, which the countdown on its
    // door has to show.
    co_await traveller.taps(kSearch + "back");
    co_await wins(traveller, "The Wardrobe");
    co_await traveller.shows("doors", "shape_doors/['Left Luggage']/'Back in 00:5*'");
    co_await enters(traveller, "The Wardrobe");
    co_await traveller.taps("treasure_party/1");
    co_await traveller.shows("choice", "selectherolayer");
    co_await traveller.taps("selectherolayer/4");
    EXPECT_TRUE(CMyseriousTreasureUIData::getInstance().isHeroInTreasure(10301)) << "in any form";
    co_await places(traveller, "King Orrin", 3);
    co_await traveller.taps(kSearch + "'Send'");

    co_await traveller.taps(kSearch + "back");
    co_await enters(traveller, "Left Luggage");
    co_await traveller.minimises(1);
    co_await traveller.shows("back", kSearch + "'They are back.'");
    co_await harvests(traveller);

    // The second search was sent before this new sign-in, so its state and its news have to come
    // back with it.
    co_await traveller.signsInAnew(1);
    co_await looksAtTheTreasures(traveller);
    co_await traveller.sees("shape_doors/['The Wardrobe']/'Ready to harvest'");
    co_await enters(traveller, "The Wardrobe");
    co_await traveller.sees(kSearch + "'King Orrin set out.'");
    co_await harvests(traveller);
}

Script growsIntoATreasure(Traveller &traveller) {
    co_await traveller.orders("level 18");
    co_await looksAtTheTreasures(traveller);
    co_await traveller.taps("shape_doors/['The Wardrobe']/door");
    co_await traveller.shows("locked", "'This opens at level 24.'");
    // The doors stay open while the level rises, so they have to unlock without being opened anew.
    co_await traveller.orders("level 24");
    co_await enters(traveller, "The Wardrobe");
    co_await traveller.taps("shape_entry_page/main");
    co_await givesUp(traveller);
    co_await traveller.taps("battle_faillayer/BtnOk");
    co_await traveller.sees("shape_doors/['The Wardrobe']/'Still guarded'");
}

} // namespace

TEST(TreasureJourney, isWonSearchedAndHarvested) {
    play({.name = "treasure", .frame = 0.1}, winsSearchesAndHarvests);
}

TEST(TreasureJourney, opensWithTheLevelAndStaysGuardedAfterADefeat) {
    // The values stand for name, start and frame, in that order.
    play({"treasure-locked", Start::levelNine, 0.1}, growsIntoATreasure);
}
