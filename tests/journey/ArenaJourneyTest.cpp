#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "standin/MessageNames.h"
#include "standin/adventure/Adventure.h"
#include "standin/arena/Arena.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Missions.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;
using standin::Payload;

namespace {

// In these paths a bracket picks a row by index, counted from 0, or by a quoted name in it; a bare
// quoted part is a text to find.
const std::string kArenaButton = "mainbottomlayer/Button_competiton", kRanksButton = "mainbottomlayer_01/10";
const std::string kArena = "jjc_layer/", kDeck = "jjc01_layer/", kRanks = "shape_list_page/";

CCompetitionRankData &arena() {
    return CCompetitionRankData::getInstance();
}

// Looks a row up by name because a won fight can move people to other places, which would make a
// fixed index point at somebody else.
std::string rowOf(const std::string &name) {
    return kArena + "rows/['" + name + "']/";
}

std::string ownRow() {
    return rowOf(player().GetPlayerName());
}

// --- The arena

// The server has worked out the values that a deck shows; the client makes the heroes that fight.
void expectFightersAsShown() {
    for (int slot = 0; slot < arena().getCompetitionRankNum(); ++slot) {
        // The team is built anew for each slot and must be built before it is fetched. Hero i is
        // then compared with record.heroes[i], so the check relies on the built team keeping the
        // record's order with no gaps.
        const GameNet::SRankBaseInfo &record = arena().getCompetitionRankInfo(slot);
        arena().buildChallengeHeroes(slot);
        const std::vector<Data::CHero *> heroes = arena().getChallengeHeroes();
        // An empty team would skip the loop below and pass without comparing anything.
        EXPECT_FALSE(heroes.empty());
        for (std::size_t i = 0; i < heroes.size(); ++i)
            EXPECT_EQ(int(heroes[i]->GetHeroBattleValue()), int(record.heroes[i].battleValue))
                << record.name << "'s hero " << i;
    }
}

Script looksAround(Traveller &traveller) {
    co_await traveller.taps(kArenaButton);
    co_await traveller.shows("opponents", ownRow() + "'13'");
    // Btn2 is what starts a fight in beats(), so his own row must not have one.
    EXPECT_FALSE(Traveller::find(ownRow() + "Btn2"));
    EXPECT_TRUE(findGuideTarget(1192));
    EXPECT_EQ(Traveller::textOf(kArena + "LabelNum"), "10/10");
    expectFightersAsShown();

    co_await traveller.taps(ownRow() + "ImageHead");
    // The deck opened from the arena row must agree with the value the client works out for the
    // player's deck, whatever that value is.
    co_await traveller.sees(kDeck + "'" + std::to_string(player().GetDeckBattleValue()) + "'");
    co_await traveller.taps(kDeck + "9");

    co_await traveller.taps(kArena + "BtnRank");
    co_await traveller.shows("ranking", rowOf("Bran") + "'2000'");
    // Rows of the ranking open a deck through Btn1 but offer no fight.
    EXPECT_FALSE(Traveller::find(kArena + "Btn2"));
    co_await traveller.taps(rowOf("Bran") + "Btn1");
    co_await traveller.shows("deck", kDeck + "10/1/'Bran'");
    EXPECT_FALSE(Traveller::find(kDeck + "'Remove'"));
    co_await traveller.taps(kDeck + "9");
}

Script spendsHonour(Traveller &traveller) {
    co_await traveller.taps(kArena + "BtnExchange");
    co_await traveller.shows("exchange", kArena + "rows/[2]/'5 left'");
    co_await traveller.taps(kArena + "rows/[2]/BtnBuy");
    co_await traveller.taps("bulk_purchase_layer/10");
    // These 4600 are the base for the honour that climbs() expects after its fights.
    co_await traveller.reads(kArena + "Labelrongyuzhi", "4600");
    co_await traveller.sees(kArena + "rows/[2]/'4 left'");
    OpenInterface(HomePageInterface);
    co_await traveller.taps(kArenaButton);
    co_await traveller.sees(ownRow() + "'13'");
}

// The strings are taken by value so that the coroutine owns them while it is suspended. The rank
// is the place he should hold after the win, which can be the one he already had.
Script beats(Traveller &traveller, std::string name, std::string rank) {
    co_await traveller.taps(rowOf(name) + "Btn2");
    co_await fightsToTheEnd(traveller);
    co_await traveller.shows("won", "sljianglilayer/Button");
    co_await traveller.reads("sljianglilayer/LabelExp", "20");
    co_await traveller.reads("sljianglilayer/LabelGold", rank);
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.reads(kArena + "Labelpaiming", rank);
}

Script climbs(Traveller &traveller) {
    co_await looksAround(traveller);
    co_await spendsHonour(traveller);
    // He starts at 13 and takes Perrin's 6, which leaves 13 to Perrin; the last step of this
    // script looks for him there.
    co_await beats(traveller, "Perrin", "6");
    co_await traveller.shows("swapped", ownRow() + "'6'");
    // This win must leave him at 6: beating somebody doesn't always change his place.
    co_await beats(traveller, "Dunya", "6");
    co_await beats(traveller, "Merrow", "2");
    // Checked again because the list now holds the places and teams as they are after the swaps.
    expectFightersAsShown();
    // Three fights from 10 leave 7, and three wins at 20 honour each turn 4600 into 4660.
    EXPECT_EQ(Traveller::textOf(kArena + "LabelNum"), "7/10");
    EXPECT_EQ(Traveller::textOf(kArena + "Labelrongyuzhi"), "4660");
    co_await traveller.taps(kArena + "BtnRank");
    co_await traveller.scrollsTo(rowOf("Perrin") + "'13'");
}

// With the captain alone, and one challenge left.
Script losesTheLastAndBuysMore(Traveller &traveller) {
    co_await traveller.findsChanged([](standin::Player &player) {
        player.part<standin::Arena>().place = 2;
        // Nine of ten used leaves one challenge for the lost fight. With resets at 1, one more
        // purchase still goes through, and the next one is refused at the end of the script.
        player.part<standin::TodaysAttempts>().arena = {.used = 9, .resets = 1};
        // Takes everybody but the captain off the deck, so that the fight with Bran ends on the
        // defeat screen awaited below.
        for (standin::Hero &hero : player.part<standin::Heroes>().all)
            hero.slot = hero.slot == standin::Hero::kCaptainsSlot ? hero.slot : standin::Hero::kNoSlot;
    });

    co_await traveller.taps(kArenaButton);
    co_await traveller.taps(rowOf("Bran") + "Btn2");
    co_await fightsToTheEnd(traveller);
    co_await traveller.taps("battle_faillayer/BtnOk");
    co_await traveller.shows("none-left", kArena + "'0/10'");
    // A defeat uses up the challenge but leaves him at place 2.
    EXPECT_EQ(Traveller::textOf(kArena + "Labelpaiming"), "2");
    EXPECT_EQ(Traveller::textOf(kArena + "Labelrongyuzhi"), "5010");
    // With none left, the challenge button opens the purchase popup instead of a battle. It is
    // closed here and opened again by its own button, so both ways in are tried.
    co_await traveller.taps(rowOf("Bran") + "Btn2");
    co_await traveller.taps("shape_entry_popup/close");
    co_await traveller.taps(kArena + "AddChangeNumBtn");
    co_await traveller.taps("shape_entry_popup/cost");
    co_await traveller.reads(kArena + "LabelNum", "10/10");

    // Uses up the bought challenges on the server without fighting ten times; the resets are left
    // as the purchase made them.
    co_await traveller.findsChanged(
        [](standin::Player &player) { player.part<standin::TodaysAttempts>().arena.used = 10; });
    co_await traveller.taps(kArenaButton);
    co_await traveller.taps(kArena + "AddChangeNumBtn");
    co_await isTold(traveller, "You have no challenges left today.");
}

// --- The rankings

Script readsEveryRanking(Traveller &traveller) {
    co_await traveller.findsChanged([](standin::Player &player) {
        // The stars add up to 3 + 3 + 2 = 8, the value of his own that tab 4 must show.
        player.part<standin::CrazyRun>() = {.floor = 2, .stars = {3, 3, 2}};
    });

    const std::string name = player().GetPlayerName(), own = kRanks + "own/";
    co_await traveller.taps(kRanksButton);
    co_await traveller.reads(own + "value", std::to_string(player().GetDeckBattleValue()));
    co_await traveller.shows("power", kRanks + "rows/['" + name + "']/'" + Traveller::textOf(own + "value") + "'");
    // Read before the tap, since the deck that opens must repeat the number the row showed.
    const std::string power = Traveller::textOf(kRanks + "rows/['Merrow']/value");
    co_await traveller.taps(kRanks + "rows/['Merrow']/head");
    co_await traveller.sees(kDeck + "'" + power + "'");
    co_await traveller.taps(kDeck + "9");

    // He leads the star ranking, so his own total is expected both in the first row and in his own
    // line.
    const std::string stars = std::to_string(CGmameResetBuyTimesData::getInstance().GetTotalStarNum());
    // Each entry gives a tab, the value in its first row, and the place and value in the player's
    // own line. Tab 5 has him unranked, with a dash for his place.
    const struct {
        std::string tab, first, ownPlace, ownValue;
    } tabs[] = {{"2", stars, "1", stars}, {"3", "", "13", ""}, {"4", "36", "7", "8"}, {"5", "223488", "–", "0"}};
    for (const auto &[tab, first, ownPlace, ownValue] : tabs) {
        co_await traveller.taps(kRanks + "tabs/" + tab);
        co_await traveller.shows("tab", kRanks + "rows/['Bran']");
        EXPECT_EQ(Traveller::textOf(kRanks + "rows/[0]/value"), first);
        EXPECT_EQ(Traveller::textOf(own + "place"), ownPlace);
        EXPECT_EQ(Traveller::textOf(own + "value"), ownValue);
    }
    co_await traveller.taps(kRanks + "'Alliance'");
    co_await traveller.shows("alliances", kRanks + "rows/[1]/gonghui_item_layer03");
    // Alliances are ranked here and not players, so his own place must be gone from the page.
    EXPECT_FALSE(Traveller::find(own + "place"));

    // With the server silent, rows can come only from what the client has kept. The check
    // therefore looks at once and doesn't wait.
    traveller.suffers("silent");
    co_await traveller.taps(kRanks + "tabs/2");
    EXPECT_TRUE(Traveller::find(kRanks + "rows/['Bran']")) << "it isn't asked for again";
    traveller.recovers();

    // Leaving the rankings doesn't take the arena's list along.
    co_await traveller.taps(kArenaButton);
    co_await traveller.taps(kArena + "BtnRank");
    co_await traveller.sees(rowOf("Bran") + "Btn1");

    // The boss and crazy adventure popups must start with the same values as tabs 5 and 4, since
    // both ways in show the same rankings.
    const struct {
        RankType type;
        std::string title, first;
    } popups[] = {{WizardRanks, "Wizard contest", "4800"},
                  {BossRanks, "Curtain Call", "223488"},
                  {CrazyAdventureRanks, "Crazy adventure", "36"}};
    for (const auto &[type, title, first] : popups) {
        requestRanking(type, RanksForPopup);
        co_await traveller.shows("popup", "shape_list_popup/'" + title + "'");
        EXPECT_EQ(Traveller::textOf("shape_list_popup/rows/[0]/value"), first);
        EXPECT_EQ(Traveller::textOf("shape_list_popup/own/name"), name);
        // Closed before the next request, so that the next title and rows aren't looked for behind
        // an old popup.
        co_await traveller.taps("shape_list_popup/close");
    }
}

// --- What a server shouldn't send

// Every field at its greatest; of his heroes one is known, and the bench is worth 6.
Payload oddRecord() {
    Payload record;
    // The first 52 bytes come before the heroes. The name starts at byte 8 and runs for 24
    // characters with a line break inside and no zero after it.
    record.bytes(std::string(52, '\xFF')).at(8).bytes("Odd\none with no end at a");
    // Seventeen heroes of 55 bytes each follow, 987 bytes in all. The number 5 bytes into each is
    // 0 for the first eleven and 1 for the last six, which gives the bench its 6.
    for (int slot = 0; slot < 17; ++slot)
        record.at(52 + 55 * slot).bytes(std::string(55, '\xFF')).at(57 + 55 * slot).i32(slot < 11 ? 0 : 1);
    // Written last, because the loop has filled these two bytes with 0xFF. The first hero becomes
    // 10101 and the others keep 65535.
    return record.at(52).u16(10101);
}

Payload page(bool isLast, int count) {
    Payload message;
    // A page says first whether it ends the list and how many records it holds. Only the last page
    // carries the closing number, so page(false, n) leaves the list open.
    message.u8(isLast).u8(count);
    for (int i = 0; i < count; ++i)
        message.add(oddRecord());
    return isLast ? message.i32(-5) : message;
}

// The server turns the request down, so that the script can answer in its place.
Script asksInVain(Traveller &traveller, std::string button) {
    // The fault is set before the tap so that it meets this request, and lifted afterwards so that
    // later ones are answered.
    traveller.suffers("result 22");
    co_await traveller.taps(button);
    traveller.recovers();
}

Script losesTheLineAndConnects(Traveller &traveller) {
    co_await traveller.losesTheLine();
    co_await connectsAgain(traveller);
}

Script meetsOddLists(Traveller &traveller) {
    traveller.forgives("ASSERT");
    traveller.forgives("[65535]"); // the tables have no such row
    co_await traveller.taps(kRanksButton);
    co_await asksInVain(traveller, kRanks + "tabs/2");
    EXPECT_FALSE(Traveller::find(kRanks + "'Nobody is ranked yet.'")) << "nobody has said so";
    // A finished list with no records is what brings the text up; the refusal before it must not.
    co_await serverSends(traveller, standin::kMissionStarRanking, page(true, 0));
    co_await traveller.shows("empty", kRanks + "'Nobody is ranked yet.'");
    co_await asksInVain(traveller, kRanks + "tabs/5");
    co_await serverSends(traveller, standin::kBossRanking, page(true, 2));
    co_await traveller.shows("odd", kRanks + "rows/[1]/head");
    co_await traveller.taps(kRanks + "rows/[1]/head");
    co_await traveller.shows("odd-deck", kDeck + "10/1/'Tilda Weir'");
    // Slots 11 to 16 count 1 each, and this sum is shown although none of those heroes is known.
    EXPECT_TRUE(Traveller::find(kDeck + "'6'"));
    // The second hero has the unknown id 65535, so his place stays empty.
    EXPECT_FALSE(Traveller::find(kDeck + "10/2/1"));
    co_await traveller.taps(kDeck + "9");

    // Lists without their ends are asked for again, and begin anew.
    for (const auto &[tab, list] : {std::pair("3", standin::kArenaRanking), {"4", standin::kCrazyAdventureRanking}}) {
        co_await asksInVain(traveller, kRanks + "tabs/" + tab);
        // Four records come and the list stays open. After the next tap the first row must be
        // Bran, which shows that the odd records weren't kept in front of the new ones.
        co_await serverSends(traveller, list, page(false, 4));
        co_await traveller.taps(kRanks + "tabs/" + tab);
        co_await traveller.sees(kRanks + "rows/[0]/'Bran'");
    }

    // So does a popup's, that went with the line.
    traveller.suffers("result 22");
    requestRanking(BossRanks, RanksForPopup);
    // Gives the refusal time to arrive before the fault is lifted.
    co_await traveller.rests();
    traveller.recovers();
    co_await serverSends(traveller, standin::kBossRanking, page(false, 4));
    co_await losesTheLineAndConnects(traveller);
    // Half a list must not open the popup, not even once the line is back.
    EXPECT_FALSE(Traveller::find("shape_list_popup"));
    requestRanking(BossRanks, RanksForPopup);
    co_await traveller.sees("shape_list_popup/rows/[0]/'Bran'");
    co_await traveller.taps("shape_list_popup/close");

    // An arena without the player: his old slot is a stranger's now.
    co_await traveller.taps(kArenaButton);
    co_await asksInVain(traveller, kArenaButton);
    co_await serverSends(traveller, standin::kArenaRanking, page(true, 1));
    co_await serverSends(traveller, standin::kArenaOpponents, page(false, 4));
    // The two pages join into one list of eight, which makes rows/[7] below the last of them.
    co_await serverSends(traveller, standin::kArenaOpponents, page(true, 4));
    co_await traveller.shows("strangers", kArena + "rows/[0]/'Odd one*'");
    co_await traveller.taps(kArena + "rows/[7]/Btn2");
    EXPECT_FALSE(Traveller::find("pvebattlelayer")) << "the server knows no such man";

    co_await asksInVain(traveller, kArenaButton);
    // Only half of the opponents arrive before the line goes; the next visit must show the real
    // list with him at 13 again.
    co_await serverSends(traveller, standin::kArenaOpponents, page(false, 4));
    co_await losesTheLineAndConnects(traveller);
    co_await traveller.taps(kArenaButton);
    co_await traveller.sees(ownRow() + "'13'");
}

} // namespace

TEST(ArenaJourney, climbsTheLadder) {
    play({"arena", Start::veteran, kLongFrame}, climbs);
}

// Place 2 is written to the server here and not won, so this test doesn't depend on the climb.
TEST(ArenaJourney, losesTheLastChallengeAndBuysMore) {
    play({"arena-lost", Start::veteran, kLongFrame}, losesTheLastAndBuysMore);
}

TEST(ArenaJourney, readsEveryRanking) {
    play({"ranks"}, readsEveryRanking);
}

TEST(ArenaJourney, meetsOddLists) {
    play({"ranks-odd"}, meetsOddLists);
}
