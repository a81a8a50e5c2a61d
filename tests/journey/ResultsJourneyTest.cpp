/*
 * Fights battles through the client's screens and checks where each result leads and what it costs
 * or gives. Each TEST hands one script to play(), which runs it with a Traveller that taps widgets
 * by path and waits for others to appear. The scripts first put the player's progress in place, on
 * the server's side or by orders, and later read the outcome from widgets or from the client's own
 * data, such as CPlayer and g_MissionProgress. The steps share one game, so a battle has to be
 * left before the next one begins.
 */
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/Affording.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Role.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

// The last mission of the first chapter is still to be won, and its story to be heard.
Script standsBeforeFirstNight(Traveller &traveller) {
    co_await traveller.findsChanged([](standin::Player &player) {
        player.part<standin::Missions>().stars.erase(10109);
        player.part<standin::Missions>().current = 10109;
        player.part<standin::Missions>().currentElite = 0;
        player.part<standin::Role>().lastPlot = 1010631;
        std::erase_if(player.part<standin::Heroes>().all,
                      [](const auto &hero) { return standin::lineOf(hero.id) == 10201; });
    });
}

Script winsAndGoesOn(Traveller &traveller) {
    co_await standsBeforeFirstNight(traveller);
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await traveller.taps("levelmap/'Behind the Curtain'");
    co_await traveller.taps("shape_list_popup/['First Night']/fight");
    co_await traveller.shows("story", "plotlayer/'You are late, player. That line*'");
    EXPECT_TRUE(Front::CWarFront::getInstance().IsWarPause());
    co_await traveller.taps("plotlayer/words");
    co_await traveller.shows("answer", "plotlayer/speaker/'player'");
    // Lost first, so that the same mission is fought twice: the defeat must leave out the closing
    // story and keep 10109 open for a second try.
    co_await givesUp(traveller);
    co_await traveller.sees("battle_faillayer/BtnOk");
    // Gives a story the time to turn up, or its absence would prove little.
    co_await traveller.waits(1);
    EXPECT_FALSE(Traveller::find("plotlayer")) << "it tells how the battle was won";
    co_await traveller.taps("battle_faillayer/BtnOk");
    co_await entersMission(traveller, 10109);
    co_await fightsToTheEnd(traveller);

    co_await traveller.sees("callonelayer");
    co_await traveller.waits(2);
    co_await traveller.tapsAt({384, 640});
    co_await traveller.shows("level", "new_lvup_layer/onward");
    co_await traveller.taps("new_lvup_layer/onward");
    co_await traveller.shows("story-after", "plotlayer/'This is not in the book*'");
    // Taps on until the layer is gone, so the story may have however many lines.
    while (Traveller::find("plotlayer"))
        co_await traveller.taps("plotlayer/words");
    co_await traveller.taps("xingongneng_tips_layer/'Later'");
    co_await traveller.shows("won", "sljianglilayer/ButtonNext");
    EXPECT_EQ(Traveller::textOf("sljianglilayer/LabelExp"), "280");
    // He started at level nine, so this victory has carried him one level up.
    EXPECT_EQ(Traveller::textOf("sljianglilayer/lvLabel"), "10");

    // The button goes straight into the next mission, whose story opens before any map is seen.
    // Giving that one up leads to the map, now at Chapter 2 with 20101 as the current mission.
    co_await traveller.taps("sljianglilayer/ButtonNext");
    co_await traveller.sees("plotlayer/'Five minutes, I said.*'");
    EXPECT_FALSE(Traveller::find("sljianglilayer"));
    co_await givesUp(traveller);
    co_await traveller.shows("lost", "battle_faillayer/BtnOk");
    co_await traveller.taps("battle_faillayer/BtnOk");
    co_await traveller.sees("levelmap/'Chapter 2'");
    EXPECT_EQ(g_MissionProgress.missionId, 20101);
}

Script losesForWantOfStrength(Traveller &traveller) {
    co_await traveller.orders("level 30");
    co_await traveller.orders("mission 30101");
    // Read after the orders, which may change it, and before the mission is entered, so that the
    // two readings differ by what the defeat costs.
    const int stamina = CPlayer::getInstance().GetCurTili();
    co_await entersMission(traveller, 30101);
    co_await fightsToTheEnd(traveller);
    co_await traveller.taps("battle_faillayer/'Train the team'");
    co_await traveller.seesNo("pvebattlelayer");
    EXPECT_EQ(CPlayer::getInstance().GetCurTili(), stamina);
}

Script fightsForMaterial(Traveller &traveller) {
    constexpr int kMoonSalt = 403;
    // A coroutine lambda keeps its captures in the closure, not in its own frame. This one has a
    // name and outlives both calls; a temporary could be gone when the script resumes.
    const auto goesToTheForest = [&]() -> Script {
        co_await traveller.taps("skipinfo_layer/['Painted Forest']/go");
        co_await traveller.taps("shape_list_popup/['Painted Forest']/fight");
    };
    co_await traveller.orders("item 403 3");
    openHeroTraining(CPlayer::getInstance().GetDeckHeroByPos(1), EvolutionTab, true);
    co_await traveller.taps("evolutionlayer/5");
    co_await goesToTheForest();
    co_await fightsToTheEnd(traveller);
    co_await traveller.sees("sljianglilayer/Button");
    EXPECT_FALSE(Traveller::find("sljianglilayer/ButtonNext"));
    // The finger stays down until lifts(), and the tip is expected for just that long.
    co_await traveller.presses("sljianglilayer/60/'1'");
    co_await traveller.sees("item_tip_info/'Sifted Sawdust'");
    co_await traveller.lifts();
    co_await traveller.seesNo("item_tip_info");
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.reads("skipinfo_layer/17", "You have 5");
    EXPECT_EQ(itemsHeld(kMoonSalt), 5);

    co_await goesToTheForest();
    co_await givesUp(traveller);
    co_await traveller.taps("battle_faillayer/'Strengthen pieces'");
    co_await traveller.sees("equiplistlayer");
    // Leaving by another button has to drop the way back to the hero, which the first round
    // followed.
    EXPECT_FALSE(SkipLayerInfoData::getInstance().isActive());
}

Script fightsCopies(Traveller &traveller) {
    const struct {
        const char *picture;
        int mission, activity, kind;
    } copies[] = {{"mission", 30109, 0, MissionBattle},
                  {"hunt", 40301, 3, ActivityBattle},
                  {"event-copy", 41101, 101, ActivityBattle},
                  {"festival", 91001, 0, FestivalBattle}};
    for (const auto &copy : copies) {
        SendEnterBattleRequest(copy.mission, copy.activity, copy.kind, false);
        co_await isPaidFor(traveller, fightsToTheEnd(traveller));
        if (copy.kind == MissionBattle)
            co_await traveller.sees("plotlayer/'That was the last page.'");
        while (Traveller::find("plotlayer"))
            co_await traveller.taps("plotlayer/words");
        co_await traveller.shows(copy.picture, "sljianglilayer/Button");
        co_await traveller.taps("sljianglilayer/Button");
        co_await traveller.seesNo("pvebattlelayer");
    }
    // An event copy given up after ten seconds ends on the reward layer, not on battle_faillayer
    // as a mission does.
    SendEnterBattleRequest(41202, 102, ActivityBattle, false);
    co_await seesTheWarBegin(traveller);
    co_await traveller.waits(10);
    co_await isPaidFor(traveller, givesUp(traveller));
    co_await traveller.shows("event-copy-lost", "sljianglilayer/Button");
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.seesNo("pvebattlelayer");
}

} // namespace

TEST(ResultsJourney, aMissionWithItsStoryIsWonAndLeadsToTheNext) {
    play({"victory", Start::levelNine, kLongFrame}, winsAndGoesOn);
}

TEST(ResultsJourney, aDefeatCostsNothing) {
    play({"defeat", Start::levelNine, kLongFrame}, losesForWantOfStrength);
}

TEST(ResultsJourney, aBattleForMaterialLeadsBackToTheHero) {
    play({.name = "for-material", .frame = kLongFrame}, fightsForMaterial);
}

TEST(ResultsJourney, copiesAndTheFestivalAreCountedAlikeOnBothSides) {
    play({.name = "copies", .frame = kLongFrame}, fightsCopies);
}
