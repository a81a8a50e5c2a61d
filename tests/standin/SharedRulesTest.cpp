// Purse, awards, loot, levels and counting.

#include "standin/shared/Awards.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Loot.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "tests/standin/RuleStage.h"

using namespace standin;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Newcomer : public RuleStage {
protected:
    Newcomer() : RuleStage(Start::newcomer) {}
};

using Veteran = RuleStage;

} // namespace

TEST_F(Veteran, paysWithEveryKindOfMoneyOrIsRefused) {
    constexpr struct {
        Kind money;
        int offset, sum;
        Refusal tooLittle;
        bool isTold;
    } kCases[] = {
        {Kind::Gold, 47, 5'000'000, Refusal::TooLittleGold, true},
        {Kind::Diamonds, 59, 200'000, Refusal::TooFewDiamonds, true},
        {Kind::QuizScore, 88, 5000, Refusal::RewardNotReached, false},
        {Kind::Honour, 96, 5000, Refusal::TooLittleHonour, false},
        {Kind::Reputation, 136, 5000, Refusal::TooLittleReputation, false},
        {Kind::Merit, 140, 5000, Refusal::TooLittleMerit, false},
        {Kind::DonationPoints, 236, 5000, Refusal::TooFewDonationPoints, false},
    };
    for (const auto &with : kCases) {
        SCOPED_TRACE(with.offset);
        // Each sum is what a veteran starts with. It has to survive two refusals, of a price one
        // too high and of a negative one, which would otherwise add money; only then does the
        // payment leave exactly 7.
        for (const int price : {with.sum + 1, -1})
            EXPECT_EQ(act([&](Player &player) { pay(player, with.money, price); }).refusal(), with.tooLittle);
        EXPECT_EQ(act([&](Player &player) { pay(player, with.money, with.sum - 7); }).has(kMoneyChanged), with.isTold);
        EXPECT_EQ(record(with.offset).u16(), 7);
    }
}

TEST_F(Newcomer, sumsAndPilesEndWhereTheWireDoes) {
    constexpr int kMost = std::numeric_limits<int>::max();
    const Rewards plenty{{Kind::Gold, 0, kMost}, {Kind::Item, 101, kMost}, {Kind::Experience, 0, kMost}};
    grant(player(), plenty);
    // This second grant would carry the sums past what an int can hold. Gold and experience stop
    // at that limit, and a pile stops at 65535, the most for 16 bits.
    grant(player(), plenty);
    EXPECT_EQ(part<Purse>().gold, kMost);
    EXPECT_EQ(part<Bag>().itemCount(101), 65535);
    EXPECT_EQ(part<Role>().experience, kMost);
}

TEST_F(Newcomer, isGrantedEveryKindOfReward) {
    // These seven rewards become nine awards: two for the heroes, two for the pieces and one for
    // each of the other five.
    const Rewards rewards{{Kind::Hero, 10101, 2},  {Kind::Equip, 1021, 2}, {Kind::Item, 301, 4}, {Kind::Item, 301, 1},
                          {Kind::Souls, 10203, 6}, {Kind::Gold, 0, 500},   {Kind::Merit, 0, 30}};
    Awards awards;
    const Answers answers = act([&](Player &player) { awards = grant(player, rewards); });
    EXPECT_THAT(answers.names(), ElementsAre(kMoneyChanged));
    EXPECT_EQ(answers[kMoneyChanged].skip(1).i32(), 1500);
    ASSERT_EQ(awards.size(), 9u);
    // One byte for the count and 15 for each award.
    EXPECT_EQ(awardList(awards).str().size(), 1u + 9 * 15);

    // Reads him from his file again, so the checks below cover what is kept and not just what was
    // granted.
    signInAnew();
    Bag &bag = part<Bag>();
    EXPECT_EQ(part<Heroes>().hero(awards[0].code).id, 10101);
    EXPECT_EQ(awards[1].reward, (Reward{Kind::Hero, 10101, 1})); // the second is listed, and kept as souls
    // The captain he began with and the one new hero.
    EXPECT_EQ(part<Heroes>().all.size(), 2u);
    EXPECT_EQ(bag.shardCount(Kind::Souls, 10101), table("HeroBaseData").at(10101).at("souls", 0));
    EXPECT_NE(awards[2].code, awards[3].code);
    EXPECT_EQ(bag.equip(awards[3].code).id, 1021);
    // Pieces have a code each, while items of one sort share a pile: 4 and 1 make 5.
    EXPECT_EQ(awards[4].code, awards[5].code);
    EXPECT_EQ(bag.pile(awards[5].code).count, 5);
    // The souls were asked for as 10203 and are booked under 10201.
    EXPECT_EQ(awards[6].reward, (Reward{Kind::Souls, 10201, 6}));
    EXPECT_EQ(part<Purse>().merit, 30);
}

TEST_F(Veteran, aPileThatIsUsedUpIsGone) {
    // This is a copy, because the entry in the bag disappears once it is used up.
    const Pile pile = part<Bag>().items.front();
    const auto take = [&](int count) {
        return act([&](Player &) { part<Bag>().takeItems(pile.id, count); }).refusal();
    };
    EXPECT_EQ(take(pile.count + 1), Refusal::TooFewItems);
    EXPECT_EQ(take(-1), Refusal::TooFewItems);
    EXPECT_EQ(take(pile.count), Refusal::None);
    EXPECT_EQ(act([&](Player &) { part<Bag>().pile(pile.code); }).refusal(), Refusal::NoSuchItem);
}

TEST_F(Newcomer, lootFallsByItsWeights) {
    constexpr int kDraws = 1000;
    std::map<Kind, int> drawn;
    for (int i = 0; i < kDraws; ++i)
        ++drawn[drawLoot(player(), "gold summon").kind];
    // The margins are about three times the standard deviation of 1000 draws, which is 9.5 here
    // and 14.5 below. The fixed seed keeps the draws the same in each run.
    EXPECT_NEAR(drawn[Kind::Hero], kDraws * 0.1, 30);
    EXPECT_NEAR(drawn[Kind::Souls], kDraws * 0.3, 45);
    EXPECT_EQ(drawLoot(player(), "diamond summon", Kind::Hero).kind, Kind::Hero);
}

TEST(Loot, namesOnlyWhatThereIsAndGivesEveryHeroAndEveryPieceOfASet) {
    const std::map<Kind, std::string> kTables{{Kind::Hero, "HeroBaseData"},
                                              {Kind::Souls, "HeroBaseData"},
                                              {Kind::Equip, "EquipBaseData"},
                                              {Kind::Fragments, "EquipBaseData"},
                                              {Kind::Item, "ItemBaseData"}};
    std::set<std::pair<Kind, int>> given;
    std::set<std::string> sources;
    for (const TableRow &row : table("Loot").rows()) {
        const Kind kind = Kind(row["kind"]);
        // Kinds that aren't listed above, such as money, have no id to look up.
        EXPECT_TRUE(!kTables.contains(kind) || table(kTables.at(kind)).has(row["id"])) << row["id"];
        given.emplace(kind, row["id"]);
        sources.insert(row.text("source"));
    }
    for (const int line : heroLines())
        EXPECT_TRUE(given.contains({Kind::Hero, line})) << line;
    for (const TableRow &set : table("EquipCollocation").rows())
        for (const int piece : set.all("pieces"))
            EXPECT_TRUE(given.contains({Kind::Equip, piece})) << piece;
    for (const TableRow &treasure : table("Baoku").rows())
        EXPECT_TRUE(sources.contains("treasure " + std::to_string(treasure.id())));
}

TEST_F(Newcomer, experienceTurnsIntoLevelsOnlyWhenAsked) {
    const Table &levels = table("PlayerBaseData");
    // Pays for two levels with 5 left over. Granting only adds experience up; levelUp() spends it,
    // adds the stamina of both levels and raises the captain too, without a message.
    grant(player(), {{Kind::Experience, 0, levels.at(1)["exp"] + levels.at(2)["exp"] + 5}});
    EXPECT_EQ(part<Role>().level, 1);
    EXPECT_THAT(act(levelUp).names(), IsEmpty());
    EXPECT_EQ(part<Role>().level, 3);
    EXPECT_EQ(part<Role>().experience, 5);
    EXPECT_EQ(part<Points>().stamina, 100 + levels.at(1)["levelUpStamina"] + levels.at(2)["levelUpStamina"]);
    EXPECT_EQ(part<Heroes>().inSlot(0)->level, 3);

    addExperience(player(), std::numeric_limits<int>::max());
    levelUp(player());
    EXPECT_EQ(part<Role>().level, levels.rows().back().id());
    // The captain stops at the limit in his own row, whatever level the player has reached.
    EXPECT_EQ(part<Heroes>().inSlot(0)->level, table("HeroBaseData").at(kCaptainsLine)["levelLimit"]);
}

TEST_F(Newcomer, aFeatureOpensAtItsLevel) {
    const auto enterArena = [](Player &player) { requireOpen(player, "Open_Arena"); };
    gm("level 9");
    EXPECT_EQ(act(enterArena).refusal(), Refusal::LevelTooLow);
    gm("level 10");
    EXPECT_EQ(act(enterArena).refusal(), Refusal::None);
}

TEST_F(Newcomer, pointsComeBackUpToTheirLimits) {
    wait(kHour); // at the limit nothing is saved up
    gm("stamina 90");
    gm("points 18");
    // Skill points take 2 minutes each and stamina takes 5. So 18 becomes 19 after 120 seconds,
    // and after 300 there are 20 and 91.
    EXPECT_THAT(wait(119).names(), IsEmpty());
    EXPECT_EQ(wait(1)[kSkillPointsChanged].i32(), 19);
    const Answers afterFiveMinutes = wait(180);
    EXPECT_EQ(afterFiveMinutes[kSkillPointsChanged].i32(), 20);
    EXPECT_EQ(afterFiveMinutes[kStaminaChanged].i32(), 91);

    // This makes 16 minutes since the commands, with three full spans of 5: 90 has become 93, and
    // the next point is due in 4 minutes. The record tells it, not a message of its own.
    EXPECT_FALSE(signInAnew(11 * kMinute).has(kStaminaChanged));
    EXPECT_EQ(record(39).i32(), 93);
    EXPECT_EQ(record(130).i32(), 4 * kMinute);
    EXPECT_EQ(wait(kDay)[kStaminaChanged].i32(), levelRow(player())["staminaLimit"]);
    // Nothing grows past the limits by itself. Stamina that is added may go beyond them, but only
    // up to 9999.
    EXPECT_THAT(wait(kDay).names(), testing::UnorderedElementsAre(kGroceryOffer, kGmNotice));
    addStamina(player(), std::numeric_limits<int>::max());
    EXPECT_EQ(part<Points>().stamina, 9999);
}

TEST_F(Newcomer, noStaminaIsToldRightAfterAWin) {
    gm("stamina 50");
    wait(299);
    // The new point is due at 300 seconds, but levelUp() at 299 holds the message back for ten,
    // until 309.
    act(levelUp);
    EXPECT_THAT(wait(9).names(), IsEmpty());
    EXPECT_EQ(wait(1)[kStaminaChanged].i32(), 51);
}

TEST_F(Newcomer, aTaskCountsWhileItIsThereAndNotTaken) {
    constexpr int kArenaTask = 9, kProgress = 162, kArenaBattles = 150;
    // The level is too low for the task, whose byte stays 0, but the battle still goes into the
    // total, which ends at 1 + 300 + 1 + 1 = 303. The byte itself stops at 255.
    count(player(), Deed::ArenaBegun);
    EXPECT_EQ(record(kProgress + kArenaTask).u8(), 0);
    gm("level 20");
    count(player(), Deed::ArenaBegun, 300);
    EXPECT_EQ(record(kProgress + kArenaTask).u8(), 255);

    nextDay();
    count(player(), Deed::ArenaBegun);
    // Once its award is taken, the task stands still at the 1 of this new day.
    part<DailyTasks>().takenTypes.insert(kArenaTask);
    count(player(), Deed::ArenaBegun);
    EXPECT_EQ(record(kProgress + kArenaTask).u8(), 1);
    EXPECT_EQ(record(kArenaBattles).i32(), 303);
}

TEST_F(Newcomer, theCarnivalCountsEachTypeFromItsDayAndSignInsFromTheFirst) {
    constexpr int kSignIns = 1, kGoldSpent = 13;
    // The carnival counts gold spent only from this day of the table to the seventh. If it were
    // day 3, days 3 to 7 would count: 10 * (8 - 3) = 50.
    const int firstDay = (*table("SevenDay").find("type", kGoldSpent))["day"];
    wait(kMinute);
    for (int day = 1; day <= 8; ++day) {
        pay(player(), Kind::Gold, 10);
        // This count runs with the week of the role, so the eighth day begins again at 10.
        EXPECT_EQ(part<LimitedActivities>().counts[kGoldSpent], day <= 7 ? 10 * day : 10);
        nextDay();
    }
    EXPECT_EQ(part<Carnival>().counts[kGoldSpent], 10 * (8 - firstDay));
    // Eight more sign-ins follow the first, but none after the seventh day counts.
    EXPECT_EQ(part<Carnival>().counts[kSignIns], 7);
}

TEST_F(Veteran, buysAsOftenAsHisVipLevelAllows) {
    const TableRow &offer = table("ReSetBuyTimes").at(1);
    int diamonds = part<Purse>().diamonds;
    for (int time = 0; time < offer.at("vipTimes", 3); ++time) {
        const Answers answers = ask(kBuyAgain, Payload().u8(1));
        EXPECT_THAT(answers.names(), ElementsAre(kMoneyChanged, kBuyAgain));
        // Takes the price off the expected sum as well, since each time has a price of its own.
        EXPECT_EQ(answers[kMoneyChanged].skip(1).i32(), diamonds -= offer.at("costs", time));
    }
    EXPECT_EQ(ask(kBuyAgain, Payload().u8(1)).refusal(), Refusal::BoughtOften);
    EXPECT_EQ(record(120).u8(), offer.at("vipTimes", 3));
    nextDay();
    EXPECT_EQ(ask(kBuyAgain, Payload().u8(1)).refusal(), Refusal::None);
    // At 9999 there is no room, and the purchase is refused. One point below, it goes through and
    // ends at the limit.
    gm("stamina 9999");
    EXPECT_EQ(ask(kBuyAgain, Payload().u8(1)).refusal(), Refusal::NoRoomForMore);
    gm("stamina 9998");
    ask(kBuyAgain, Payload().u8(1));
    EXPECT_EQ(part<Points>().stamina, 9999);

    // Refused while skill points are left; from 0 a purchase brings 20.
    EXPECT_EQ(ask(kBuyAgain, Payload().u8(7)).refusal(), Refusal::SomeAreLeft);
    gm("points 0");
    ask(kBuyAgain, Payload().u8(7));
    EXPECT_EQ(part<Points>().skillPoints, 20);
}

TEST_F(Veteran, hasSomethingLeftToDoEverywhere) {
    const TableRow &lastChapter = table("ChapterData").rows().back();
    const Missions &missions = part<Missions>();
    EXPECT_EQ(missions.current, lastChapter.at("missions", 8));
    // Neither the current mission nor the current elite one has its stars yet, so both can still
    // be won.
    EXPECT_FALSE(missions.stars.contains(missions.current) || missions.stars.contains(missions.currentElite));
    EXPECT_EQ(missions.stars.size(), table("ChapterData").rows().size() * 10 - 2);
    EXPECT_EQ(carnivalDay(player()), 7);
    EXPECT_EQ(part<Carnival>().counts[1], 7);
    EXPECT_EQ(record(226).i32(), 50'000);

    Heroes &heroes = part<Heroes>();
    EXPECT_EQ(heroes.all.size(), 12u);
    EXPECT_FALSE(heroes.ofLine(heroLines().back()));
    for (const Hero &hero : heroes.all)
        EXPECT_LE(hero.level, hero.row()["levelLimit"]) << hero.id;
}

TEST_F(Veteran, aCommandThatMakesNoSenseChangesNothing) {
    // Empty, unknown, without a number, negative, too big for an int, with a word too many or out
    // of range: each is answered by a single error and leaves the gold as it was.
    for (const char *command :
         {"", "dance", "gold", "gold -1", "gold 99999999999", "gold 5 more", "level 0", "level 999", "mission 40101",
          "hero 7 1 0", "hero 11201 99 0", "souls 6 10101 1", "item 9 1"}) {
        const Answers answers = gm(command);
        EXPECT_THAT(answers.names(), ElementsAre(kServerError)) << command;
        EXPECT_EQ(answers.refusal(), Refusal::UnknownCommand) << command;
    }
    EXPECT_EQ(part<Purse>().gold, 5'000'000);
    // This one is well formed, but the rule for teams refuses it, so the answer differs from that
    // to an unknown command.
    EXPECT_EQ(gm("hero 20001 0 0").refusal(), Refusal::TeamNeedsCaptain);
}

TEST_F(Veteran, hisClockAndHisBanAreRemembered) {
    const Moment before = player().now();
    EXPECT_EQ(gm("ban 7200")[kChatForbidden].i32(), 7200);
    // Puts his clock on by an hour, which must still hold after he signs in anew. The ban runs by
    // the same clock, so 3600 of its 7200 seconds are left.
    EXPECT_TRUE(gm("hours 1").has(kGmNotice));
    signInAnew();
    EXPECT_EQ(record(35).i32(), before + kHour);
    EXPECT_EQ(record(745).i32(), kHour);
}
