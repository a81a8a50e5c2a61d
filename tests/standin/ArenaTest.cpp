/*
 * Plays the arena and the rankings through client messages and checks the answers together with
 * the player's stored state. A fight takes two messages, a challenge that names the opponent and
 * then a report of the outcome, and without the first the second changes nothing. The lists come
 * back as binary pages, which one helper turns into short strings that are easy to compare. Mara,
 * the player, starts at place 13 behind twelve others, and the expected places follow from there.
 */
#include "standin/arena/Arena.h"
#include "standin/ranks/Ranks.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "tests/standin/RuleStage.h"

using namespace standin;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Each id is also the place its owner holds at the start, so a win over 9 takes Mara from 13 to 9.
constexpr std::uint64_t kBran = 1, kWilgar = 9, kNell = 12;

// "9 Wilgar", of all pages.
std::vector<std::string> placesIn(const Answers &answers, MessageName list) {
    std::vector<std::string> places;
    for (const Player::Told &told : answers.all) {
        if (told.name != list)
            continue;
        Fields page(told.payload.str());
        // The first byte of a page is passed over and the second is the number of records; a page
        // with none adds nothing.
        for (int left = page.skip(1).u8(); left > 0; --left) {
            // Cutting out a whole record of 987 bytes keeps the next one aligned, though only its
            // first 8 + 24 + 11 + 4 = 47 bytes are gone through.
            Fields record(page.bytes(987));
            // The name lies before the place in the record, so it has to be read first although it
            // is printed last.
            const std::string name = record.skip(8).text(24);
            places.push_back(std::to_string(record.skip(11).i32()) + " " + name);
        }
    }
    return places;
}

class ArenaRules : public RuleStage {
protected:
    Answers challenge(std::uint64_t id) { return ask(kArenaStart, Payload().u64(id)); }
    Answers report(bool isWon, std::uint64_t id) { return ask(kArenaResult, Payload().u8(isWon).u64(id)); }
    Answers fight(bool isWon, std::uint64_t id) {
        EXPECT_TRUE(challenge(id).has(kArenaStart));
        return report(isWon, id);
    }
    std::vector<std::string> opponents() { return placesIn(ask(kArenaOpponents), kArenaOpponents); }
};

} // namespace

TEST_F(ArenaRules, aWinOverABetterPlaceSwapsTheTwo) {
    EXPECT_EQ(record(192).i32(), 0);
    EXPECT_EQ(placesIn(ask(kArenaRanking), kArenaRanking).back(), "13 Mara");
    EXPECT_EQ(opponents().front(), "6 Perrin");
    const int honour = part<Purse>().honour;

    EXPECT_THAT(fight(false, kWilgar).all, IsEmpty());
    // Mara now holds 9 and Wilgar has dropped to 13, out of this list, which runs from four places
    // above Mara to three below.
    EXPECT_THAT(
        placesIn(fight(true, kWilgar), kArenaOpponents),
        ElementsAre("5 Osk", "6 Perrin", "7 Dunya", "8 Halvin", "9 Mara", "10 Thornby", "11 Ketterick", "12 Nell"));
    // Nell's 12 is worse than Mara's 9, so this win moves nobody and no lists are sent.
    EXPECT_THAT(fight(true, kNell).all, IsEmpty());
    signInAnew();
    const std::vector<std::string> ladder = placesIn(fight(true, kBran), kArenaRanking);
    EXPECT_THAT((std::vector{ladder.at(0), ladder.at(1), ladder.at(8), ladder.at(12)}),
                ElementsAre("1 Mara", "2 Merrow", "9 Bran", "13 Wilgar"));
    // A win is worth 20, as the next test shows, so the three wins make 60 and the defeat brings
    // the other 10.
    EXPECT_EQ(part<Purse>().honour, honour + 70);
}

TEST_F(ArenaRules, aResultCountsOnceAndForWhomHeHasChallenged) {
    const int honour = part<Purse>().honour;
    EXPECT_TRUE(report(true, kBran).has(kArenaOpponents)) << "he waits for the lists";
    EXPECT_EQ(part<Arena>().place, 13);
    challenge(kNell);
    // The report names Bran, but the win counts against Nell, who was challenged: Mara gets 12,
    // not 1. The second report finds no open challenge and adds nothing.
    report(true, kBran);
    report(true, kBran);
    EXPECT_EQ(part<Arena>().place, 12);
    EXPECT_EQ(part<Purse>().honour, honour + 20);
    EXPECT_EQ(part<TodaysAttempts>().arena.used, 1);
    EXPECT_EQ(record(222).i32(), 5 * kMinute) << "until the next";
}

TEST_F(ArenaRules, refusesStrangersHimselfTheEleventhAndTheYoung) {
    EXPECT_EQ(challenge(99).refusal(), Refusal::NobodyFound);
    EXPECT_EQ(challenge(asOthersSee(player()).id).refusal(), Refusal::NobodyFound);
    // Defeats use up challenges as well, and they leave Nell in her place.
    for (int i = 0; i < TodaysAttempts::kArenaChallenges; ++i)
        fight(false, kNell);
    EXPECT_EQ(challenge(kNell).refusal(), Refusal::NoChallengesLeft);
    beginAs(Start::newcomer);
    EXPECT_EQ(challenge(kNell).refusal(), Refusal::LevelTooLow);
}

TEST_F(ArenaRules, yesterdaysPlaceBringsALetter) {
    const auto prizes = [this] { return lettersOf("From the arena"); };
    nextDay();
    EXPECT_THAT(prizes(), IsEmpty()) << "he has never looked in";
    fight(true, kWilgar);
    nextDay();
    signInAnew();
    EXPECT_THAT(prizes(), ElementsAre(Rewards{{Kind::Diamonds, 0, 500}, {Kind::Honour, 0, 200}}));
}

TEST_F(ArenaRules, whoIsTooYoungLooksOnWithoutAPlace) {
    beginAs(Start::levelNine);
    // The day turns after each pass, so two nights have gone by when the letters are looked at.
    for (int day = 0; day < 2; ++day, nextDay()) {
        const std::vector<std::string> ladder = placesIn(ask(kArenaRanking), kArenaRanking);
        EXPECT_THAT((std::vector{ladder.front(), ladder.back()}), ElementsAre("1 Bran", "12 Nell"));
        EXPECT_EQ(record(192).i32(), 0);
    }
    EXPECT_THAT(lettersOf("From the arena"), IsEmpty());
    gm("level 10");
    EXPECT_EQ(placesIn(ask(kArenaRanking), kArenaRanking).back(), "13 Mara");
}

TEST_F(ArenaRules, aRankingHasHimOnlyWithAValue) {
    const auto ranking = [this] { return placesIn(ask(kBattleValueRanking), kBattleValueRanking); };
    ask(kHeroBattleValues, Payload().i32(0));
    // With a sum of 0 he is left out of the list, and his place is given as 0, not as the one
    // after the last.
    EXPECT_EQ(ranking().size(), others().size());
    EXPECT_EQ(placeIn(player(), Ranking::BattleValue), 0);
    ask(kHeroBattleValues, Payload().i32(others()[1].value()));
    EXPECT_THAT(ranking(), testing::IsSupersetOf({"1 Bran", "2 Mara", "3 Merrow", "13 Nell"}));
    EXPECT_EQ(bestOther(Ranking::Wizard).id, kBran);
    constexpr int kMost = std::numeric_limits<int>::max();
    // The values are added up, and two of the largest int would overflow; the sum stops at the
    // limit.
    ask(kHeroBattleValues, Payload().i32(kMost).i32(kMost));
    EXPECT_EQ(part<Role>().battleValue, kMost);
}

TEST_F(ArenaRules, aRankingHasOnlyThoseToWhomTheThingIsOpen) {
    const std::pair<MessageName, const char *> lists[] = {
        {kWizardRanking, "7 Dunya"}, {kCrazyAdventureRanking, "6 Perrin"}, {kBossRanking, "5 Osk"}};
    for (const auto &[list, last] : lists)
        EXPECT_EQ(placesIn(ask(list), list).back(), last);
}
