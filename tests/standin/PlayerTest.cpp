// What every rule can rely on: the file, refusals, the calendar, time and chance.

#include "standin/events/Events.h"
#include "standin/letters/Letters.h"
#include "standin/shared/Days.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "tests/standin/RuleStage.h"

#include <nlohmann/json.hpp>

using namespace standin;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Tally {
    int count = 0;
    int yesterdays = 0;

    REMEMBERED(Tally, count, yesterdays)
};
// No default here equals what the older file further down brings, so a member that wasn't read
// would show.
struct Everything {
    enum class Sort { Plain, Rare };
    Sort sort = Sort::Rare;
    bool isOpen = true;
    // The largest 64-bit number, which a detour through floating point would round.
    std::uint64_t code = ~0ull;
    std::string name = "Mara, the first";
    std::array<int, 2> pair{1, 2};
    std::vector<Tally> list{{3, 4}};
    std::set<std::string> names{"b", "a"};
    std::map<int, Tally> byId{{7, {5, 6}}};

    REMEMBERED(Everything, sort, isOpen, code, name, pair, list, names, byId)
};
struct DailyTally : Daily {
    int count = 0;

    REMEMBERED(DailyTally, count)
};
struct WeeklyTally : Weekly {
    int count = 0;

    REMEMBERED(WeeklyTally, count)
};

// Takes effect by being constructed. It has to run before the daily parts are cleared, or
// yesterdays would be 0 after each day.
const DayEnds s_dayEnds([](Player &player) { player.part<Tally>().yesterdays = player.part<DailyTally>().count; });

class PlayerFile : public testing::Test {
protected:
    // Each call builds another player from the same file, so a test sees through it what was
    // really written. The seed matters only while the file holds no state of chance.
    Player open(std::uint64_t seed = 1) { return Player({.file = folder.path() + "mara-1.json"}, clock, seed); }

    TemporaryFolder folder;
    Clock clock;
};

using World = RuleStage;

} // namespace

TEST_F(PlayerFile, keepsWhatNobodyAsksFor) {
    open().act([](Player &player) {
        // JSON text has to be valid UTF-8, so saving must cope with the stray byte. What becomes
        // of it is left open, and only the start of the name is compared.
        player.part<Role>().name = "Mara\xE7"; // cut within a character
        player.part<Heroes>().add(kCaptainsLine);
    });
    // Only Role is asked for this time, so Heroes must pass from the old file into the new one
    // untouched.
    open().act([](Player &player) { player.part<Role>().level = 5; });
    Player player = open();
    EXPECT_THAT(player.part<Role>().name, testing::StartsWith("Mara"));
    EXPECT_EQ(player.part<Role>().level, 5);
    EXPECT_EQ(player.part<Heroes>().all.at(0).id, kCaptainsLine);
}

TEST_F(PlayerFile, holdsEveryKindOfMemberInAFormThatOlderFilesHave) {
    open().act([](Player &player) { player.part<Everything>(); });
    const nlohmann::json written = nlohmann::json::parse(folder.read("mara-1.json")).at("Everything");
    // The set comes out sorted, and the map is a list of pairs because JSON objects have only
    // strings for keys.
    EXPECT_EQ(written, nlohmann::json::parse(R"({"sort": 1, "isOpen": true, "code": 18446744073709551615,
        "name": "Mara, the first", "pair": [1, 2], "list": [{"count": 3, "yesterdays": 4}], "names": ["a", "b"],
        "byId": [[7, {"count": 5, "yesterdays": 6}]]})"));

    // Has no name and only half of each tally. Whatever a file lacks keeps its default.
    folder.write("mara-1.json", R"({"Everything": {"sort": 0, "isOpen": false, "code": 9, "pair": [8, 9],
        "list": [{"count": 1}, {"yesterdays": 2}], "names": [], "byId": [[1, {"count": 1}], [2, {"count": 2}]]}})");
    Player player = open();
    const Everything &read = player.part<Everything>();
    EXPECT_EQ(read.sort, Everything::Sort::Plain);
    EXPECT_FALSE(read.isOpen);
    EXPECT_EQ(read.code, 9u);
    EXPECT_EQ(read.name, "Mara, the first") << "the file is older";
    EXPECT_THAT(read.pair, ElementsAre(8, 9));
    ASSERT_EQ(read.list.size(), 2u);
    EXPECT_EQ(read.list[0].count, 1);
    EXPECT_EQ(read.list[1].yesterdays, 2);
    EXPECT_THAT(read.names, IsEmpty());
    ASSERT_EQ(read.byId.size(), 2u);
    EXPECT_EQ(read.byId.at(2).count, 2);
}

TEST_F(PlayerFile, isPutAsideWhenDamaged) {
    // The second damaged file gets a name of its own, so that the first isn't overwritten.
    for (const char *name : {"mara-1.json.damaged", "mara-1.json.damaged2"}) {
        folder.write("mara-1.json", "{\"Role\": {\"na");
        EXPECT_EQ(open().part<Role>().name, "");
        EXPECT_EQ(folder.read(name), "{\"Role\": {\"na");
    }
}

// He may be whole, and a new role must not take his place.
TEST_F(PlayerFile, isLeftAloneWhileItCannotBeRead) {
    const std::string file = folder.path() + "mara-1.json";
    // A link to itself exists but can't be opened, which must not be taken for a player without a
    // file.
    std::filesystem::create_symlink(file, file);
    EXPECT_THROW(open(), std::runtime_error);
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
    EXPECT_THROW(open(), std::runtime_error);
    std::filesystem::remove(file);

    // This is sound JSON, but the level isn't a number. Opening succeeds, and the fault shows only
    // when Role is asked for, after the gold has been changed; that gold must not reach the file.
    const std::string slip = R"({"Purse": {"gold": 7}, "Role": {"level": "five"}})";
    folder.write("mara-1.json", slip);
    Player player = open();
    const auto levelUp = [](Player &player) {
        player.part<Purse>().gold = 9;
        ++player.part<Role>().level;
    };
    // The second try shows that the first hasn't left an empty Role behind, which would then be
    // saved over the real one.
    for (int times = 2; times > 0; --times) {
        try {
            player.act(levelUp);
            ADD_FAILURE();
        } catch (const std::runtime_error &error) {
            EXPECT_THAT(error.what(), testing::StartsWith(file + ", Role: "));
        }
    }
    EXPECT_EQ(folder.read("mara-1.json"), slip);
}

// A client that is mistaken may join an alliance before it has made its role.
TEST_F(PlayerFile, knowsTheRoleToComeByItsId) {
    Player player = open();
    const std::uint64_t id = roleIdOf(player);
    player.act([](Player &player) { makeRole(player, "Mara", 0, Start::newcomer); });
    EXPECT_EQ(roleIdOf(player), id);
}

TEST_F(PlayerFile, carriesChanceOn) {
    Player undisturbed = open(7);
    const int first = undisturbed.roll(1'000'000), second = undisturbed.roll(1'000'000);
    EXPECT_NE(first, second);
    open(7).act([&](Player &player) { EXPECT_EQ(player.roll(1'000'000), first); });
    // Seed 8 is ignored: the file carries on after the single roll made in act().
    EXPECT_EQ(open(8).roll(1'000'000), second);
}

// kServerError is the only answer. The message about the money is withdrawn with the payment, and
// so is the plan: nothing comes in 5 seconds, though it was due after 1.
TEST_F(World, aRefusalTakesEverythingBack) {
    const int gold = part<Purse>().gold;
    part<Tally>().count = 1;
    const Answers answers = act([](Player &player) {
        pay(player, Kind::Gold, 10);
        ++player.part<Tally>().count;
        ++player.part<WeeklyTally>().count; // which nobody had asked for before
        player.later(1, [](Player &player) { player.send(kHeartbeat); });
        refuse(Refusal::SoldOut);
    });
    EXPECT_THAT(answers.names(), ElementsAre(kServerError));
    EXPECT_EQ(answers.refusal(), Refusal::SoldOut);
    EXPECT_EQ(part<Purse>().gold, gold);
    EXPECT_EQ(part<Tally>().count, 1);
    EXPECT_EQ(part<WeeklyTally>().count, 0);
    EXPECT_THAT(wait(5).names(), IsEmpty());
}

TEST_F(World, soDoesARequestThatIsTooShort) {
    // Reading past the end throws. Unlike a refusal, which becomes an answer, act() passes this on
    // to its caller, but it takes back the count all the same.
    const auto rule = [](Player &player) {
        ++player.part<Tally>().count;
        Fields("").u8();
    };
    EXPECT_THROW(act(rule), std::out_of_range);
    EXPECT_EQ(part<Tally>().count, 0);
}

TEST_F(World, whatIsPlannedComesInOrderAndOnce) {
    const auto plan = [](Player &player) {
        // The later one is planned first, to show that the time decides the order.
        player.later(20, [](Player &player) { player.send(kQuizResult); });
        player.later(2, [](Player &player) { player.send(kQuizOpponent); });
    };
    act(plan);
    EXPECT_THAT(wait(1.9).names(), IsEmpty());
    EXPECT_THAT(wait(30).names(), ElementsAre(kQuizOpponent, kQuizResult));
    EXPECT_THAT(wait(30).names(), IsEmpty());

    act(plan);
    // The player object stays the same, so it is loadPlayer itself that drops the plans.
    act(loadPlayer);
    EXPECT_THAT(wait(30).names(), IsEmpty());
}

TEST_F(World, onlyASignInBeginsADay) {
    part<Tally>().count = part<DailyTally>().count = 3;
    setFlag(player(), Flag::PrayedAtNoon);
    // It is 23:00 of the same day now, and the wait leads to 01:00 of the next. The daily count
    // outlasts midnight and goes only with the next sign-in.
    signInAnew(11 * kHour);
    wait(2 * kHour);
    EXPECT_EQ(part<DailyTally>().count, 3);

    signInAnew();
    EXPECT_EQ(part<DailyTally>().count, 0);
    EXPECT_EQ(part<Tally>().count, 3);
    EXPECT_EQ(part<Tally>().yesterdays, 3);
    EXPECT_FALSE(hasFlag(player(), Flag::PrayedAtNoon));
    EXPECT_TRUE(hasFlag(player(), Flag::GuideFinished));
}

TEST_F(World, weeksRunFromTheMakingOfTheRole) {
    part<WeeklyTally>().count = 3;
    // After 22 of these 23 hours one is left, and 2 more end an hour into the next week.
    EXPECT_EQ(secondsLeftInWeek(player()), 23 * kHour);
    signInAnew(22 * kHour);
    EXPECT_EQ(part<WeeklyTally>().count, 3);
    signInAnew(2 * kHour);
    EXPECT_EQ(part<WeeklyTally>().count, 0);
    EXPECT_EQ(secondsLeftInWeek(player()), kWeek - kHour);
}

TEST_F(World, itIsToldOnceThatADayOrAWeekHasEnded) {
    // From 23:00 on: 23:30 is too early, 00:30 is past midnight, and 01:30 brings nothing new. At
    // 11:30 the week is over too, since it ended 23 hours after the first noon, at 11:00.
    signInAnew(11 * kHour);
    EXPECT_FALSE(wait(30 * kMinute).has(kGmNotice));
    EXPECT_TRUE(wait(kHour).has(kGmNotice));
    EXPECT_FALSE(wait(kHour).has(kGmNotice));
    EXPECT_TRUE(wait(10 * kHour).has(kGmNotice)) << "the week has ended too";
    signInAnew();
    EXPECT_FALSE(wait(kHour).has(kGmNotice));
}

TEST_F(World, aClockThatWasAheadIsPutRight) {
    constexpr int kOffer = 3; // one for diamonds
    for (const int ahead : {30 * kDay, 5 * kHour}) {
        signInAnew(ahead);
        gm("stamina 10");
        gm("points 0");
        EXPECT_TRUE(ask(kAskAugury, Payload().u8(1)).has(kAskAugury));
        EXPECT_TRUE(ask(kSummonHeroes, Payload().u8(kOffer)).has(kSummonHeroes));
        part<DailyTally>().count = 1;
        signInAnew(-ahead);
        EXPECT_EQ(currentDay(player()), dayByTheClock(player()));
        // Five hours ahead of noon is still the same day, so the count of 1 stays. Thirty days
        // ahead is another day, and the count starts at 0. The comparison yields just these two
        // numbers.
        EXPECT_EQ(part<DailyTally>().count, ahead < kDay);
        EXPECT_LE(secondsLeftInWeek(player()), kWeek);
        EXPECT_LE(record(80).i32(), kDay) << "the free summon";
        EXPECT_LE(record(107).i32(), 6 * kHour) << "the augur";
        const int toAugury = record(107).i32();
        const Answers later = wait(5 * kMinute);
        EXPECT_EQ(record(107).i32(), std::max(toAugury - 5 * kMinute, 0));
        // Stamina grows by one in 5 minutes and skill points by one in 2, so 10 becomes 11 and 0
        // becomes 2. Both would stand still if growth were reckoned from the time ahead.
        EXPECT_EQ(later[kStaminaChanged].i32(), 11);
        EXPECT_EQ(later[kSkillPointsChanged].i32(), 2);
    }
}

TEST_F(World, awardsOfTheDayMoveOnWhenTakenAndSignInsBeginWithTheMonth) {
    constexpr int kSignInRow = 69, kLoginAwardRow = 70;
    setFlag(player(), Flag::SignInAwardTaken);
    setFlag(player(), Flag::LoginAwardTaken);
    // The first new day moves both rows on; the second doesn't, since nothing was taken in
    // between.
    nextDay();
    nextDay();
    EXPECT_EQ(record(kSignInRow).u8(), 1);
    EXPECT_EQ(record(kLoginAwardRow).u8(), 1);
    // From the 12th, 30 days lead into the next month, which sets back the sign-ins alone.
    signInAnew(30 * kDay);
    EXPECT_EQ(record(kSignInRow).u8(), 0);
    EXPECT_EQ(record(kLoginAwardRow).u8(), 1);
}

TEST_F(World, aLetterIsAnnouncedAndHoldsFiveRewards) {
    const std::size_t before = part<Letters>().all.size();
    const Answers answers = act([](Player &player) {
        // A letter holds five rewards, so 7 make one letter of 5 and one of 2, each announced.
        sendLetter(player, "Thanks", "For all.", Rewards(7, {Kind::Item, 101, 1}));
    });
    EXPECT_THAT(answers.names(), ElementsAre(kGiftArrived, kGiftArrived));
    EXPECT_EQ(signInAnew()[kGiftList].skip(1).u16(), int(before) + 2);
    EXPECT_EQ(part<Letters>().all.at(before).rewards.size(), 5u);
    EXPECT_EQ(part<Letters>().all.back().rewards.size(), 2u);
}
