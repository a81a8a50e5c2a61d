/*
 * Lets game time pass for a signed-in player and checks what the clocks show and who hears of it.
 * A test fills `record`, signs in again so that the player starts from it, and calls pass(), which
 * moves the clocks and then sends out the pending changes. Screens are told directly, while UI
 * events wait in a queue until events() delivers and counts them. Both take() and events() empty
 * what they return, so each check sees only what is new.
 */
#include "tests/player/World.h"

#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Tables/ShopTables.h"

#include <array>
#include <map>
#include <optional>

using namespace Dunmarrow;
using Data::CPlayerObserver;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down what a screen would be told.
class Screen : public CPlayerObserver {
public:
    std::vector<std::string> take() { return std::exchange(m_lines, {}); }

    void onPlayerChanged() override { add("player"); }
    void onSkillPointsChanged() override { add("skill points"); }
    void onFreeSummonTick() override { add("summon"); }
    void onSuccessiveChargeTick(int left) override { add("successive", left); }
    void onPlotCompetitionTick(int left) override { add("plot", left); }
    void onMonthCardRanOut() override { add("month card"); }
    void onChargeGroupTick(ChargeKind kind, ChargeStep step, int group, bool force) override {
        static constexpr const char *kSteps[] = {"begins", "goes on", "is over"};
        add((kind == SingleCharge ? "single " : "total ") + std::string(kSteps[step]) + (force ? "!" : ""), group);
    }

private:
    // The number is optional and has no default of 0, because 0 is a real value here: a last tick
    // reads "successive 0".
    void add(std::string line, std::optional<int> number = {}) {
        m_lines.push_back(number ? line + " " + std::to_string(*number) : line);
    }

    std::vector<std::string> m_lines;
};

std::map<int, int> s_events; // by sub-type

class Time : public SignedIn {
protected:
    // The base class has already signed in, so whatever that queued is delivered and dropped here,
    // and a test counts from zero.
    Time() {
        RegisterEventHandler(EventSystem::UIEvent,
                             [](EventSystem::strEventMsg *event) { s_events[event->subType] += 1; });
        events();
    }
    ~Time() override { RegisterEventHandler(EventSystem::UIEvent, nullptr); }

    static std::map<int, int> events() {
        s_events.clear();
        DispatchEvents(0);
        return std::exchange(s_events, {});
    }
    // The whole span goes into one update, so pass(100) tests a leap and not a hundred ticks.
    void pass(int seconds) {
        player.UpdateTime(seconds);
        player.DispatchChangeFlags();
    }
};

} // namespace

TEST_F(Time, PassesASecondOrANightAtOnce) {
    record.successiveChargeTime = record.freeSummonTime = record.arenaCoolDown = record.monthCardTime = 3600;
    record.skillPointTime = 100;
    constexpr int kNight = 8 * 3600;
    // The skill point clock starts again at 120 one second after it reaches 0. Of 3599 seconds,
    // 101 lead to that restart; the other 3498 are 29 rounds of 120 and 18 more, which leaves 102.
    // The other clocks stop at 0.
    for (const auto &[seconds, left, toSkillPoint] :
         {std::array{1, 3599, 99}, {100, 3500, 0}, {101, 3499, 120}, {3599, 1, 102}, {kNight, 0, 101}}) {
        signIn();
        pass(seconds);
        EXPECT_EQ(player.GetCZSuccessioTime(), left) << seconds;
        EXPECT_EQ(player.getPvPCDTime(), left) << seconds;
        EXPECT_EQ(player.GetIBFriendCardLeftTime(), left) << seconds;
        EXPECT_EQ(player.checkAwardMonthlyCardAward(), left == 0) << seconds;
        EXPECT_EQ(player.GetLeftSkillPointsTime(), toSkillPoint) << seconds;
    }
    player.ReleaseAllData();
    pass(5);
    EXPECT_EQ(player.getPvPCDTime(), 0) << "nobody is signed in";
}

TEST_F(Time, BringsStaminaBackEveryFiveMinutes) {
    const auto clock = [&] {
        int minutes, seconds;
        player.GetCurTiliTickTime(minutes, seconds);
        return std::pair(minutes, seconds);
    };
    for (const auto &[seconds, shown] : {std::pair(301, std::pair(5, 1)), {360, {5, 0}}, {61, {1, 1}}, {-5, {0, 0}}}) {
        player.SetCurTiliTickTime(seconds);
        EXPECT_EQ(clock(), shown) << seconds;
    }
    pass(1);
    EXPECT_EQ(clock(), std::pair(5, 0)) << "after 0:00";
    pass(1);
    EXPECT_EQ(clock(), std::pair(4, 59));
    // From 4:59, 299 seconds lead to 0:00 and one more to 5:00; the remaining 3300 are eleven full
    // rounds. The leap adds one event, not twelve, so three passes make three.
    pass(3600);
    EXPECT_EQ(clock(), std::pair(5, 0));
    EXPECT_EQ(events()[EventSystem::UI::SelfTiliTime], 3);
    player.SetCurTili(player.GetTiliLimt());
    pass(3);
    EXPECT_EQ(clock(), std::pair(5, 0)) << "full: the next one takes its whole time";
    EXPECT_EQ(events()[EventSystem::UI::SelfTiliTime], 0);
    // Less stamina leaves the running clock alone, more stamina starts it afresh. Three resets and
    // one pass account for the four events.
    player.ResetCurTili(3);
    pass(60);
    player.ResetCurTili(2);
    EXPECT_EQ(clock(), std::pair(4, 0)) << "energy was spent, none has come";
    player.ResetCurTili(3);
    EXPECT_EQ(clock(), std::pair(5, 0));
    EXPECT_EQ(events()[EventSystem::UI::SelfTiliTime], 4);
}

TEST_F(Time, TellsEachChangeOnce) {
    record.skillPoints = 20;
    signIn();
    Screen screen;
    // Five calls before the first dispatch make one line, and the second dispatch has nothing left
    // to tell.
    player.SetCurGold(5);
    player.SetCurDiamond(5);
    player.AddExp(1);
    player.SetCurTili(7);
    player.SetCurTili(7);
    player.DispatchChangeFlags();
    player.DispatchChangeFlags();
    EXPECT_THAT(screen.take(), ElementsAre("player"));
    EXPECT_EQ(events()[EventSystem::UI::RefreshPlayer], 1);

    player.AddCurSkillTips(-1);
    player.DispatchChangeFlags();
    EXPECT_THAT(screen.take(), IsEmpty()) << "19 points: the screen that spends them knows";
    player.AddCurSkillTips(1);
    player.DispatchChangeFlags();
    EXPECT_THAT(screen.take(), ElementsAre("skill points", "player"));
}

TEST_F(Time, EndsEvents) {
    record.successiveChargeTime = 1;
    record.plotCompetitionTime = 2;
    record.monthCardTime = 2;
    record.skillPoints = 20;
    record.auguries = 1;
    record.auguryTime = 1;
    record.freeSummonTime = -1; // closed
    signIn();
    Screen screen;
    pass(1);
    EXPECT_THAT(screen.take(), ElementsAre("successive 0", "plot 1"));
    pass(1);
    EXPECT_THAT(screen.take(), ElementsAre("plot 0", "month card"));
    EXPECT_TRUE(player.GetStateFlag(4));
    // The count covers both passes, so a clock that had one second left is reported once and not
    // again.
    EXPECT_EQ(events()[EventSystem::UI::AuguryTime], 1);
    pass(3);
    EXPECT_THAT(screen.take(), IsEmpty());
    EXPECT_TRUE(player.IsPlotCompetitionEventOver());
}

TEST_F(Time, RunsChargeRewardsInGroups) {
    record.skillPoints = 20;
    signIn();
    Screen screen;
    GameNet::_SSCExtraCharge charge{};
    // Array places count from 0 and group numbers from 1, so these are groups 3 and 5. Both are
    // open at once; 5 is the one reported until its 2 seconds are up, then 3 takes over. The last
    // two numbers are bit masks of awards reached and received: 0b10 marks award 1 of group 3 as
    // reached.
    charge.single[2] = {0, 100, 0b10, 0};
    charge.single[4] = {0, 2, 0, 0b1};
    charge.total[0].group = {2, 3, 0, 0};
    player.InitExtraChargeData(&charge);
    EXPECT_THAT(screen.take(), ElementsAre("single begins! 5"));
    EXPECT_EQ(player.GetValidEachExtraCharge(), 5);
    EXPECT_TRUE(player.IsEachExtraChargeAwardReceived(5, 0));
    EXPECT_TRUE(player.IsEachExtraChargeAwardReached(3, 1));
    EXPECT_FALSE(player.IsEachExtraChargeAwardReached(3, 40));
    EXPECT_EQ(player.GetEachExtraChargeValue(0) + player.GetEachExtraChargeValue(16), 0);

    pass(1);
    EXPECT_THAT(screen.take(), ElementsAre("single goes on 5"));
    pass(1);
    EXPECT_THAT(screen.take(), ElementsAre("single begins 3", "total begins 1"));
    pass(1);
    EXPECT_THAT(screen.take(), ElementsAre("single goes on 3", "total is over 0"));
}

TEST_F(Time, RefreshesTheShop) {
    SGroceryShopState state{};
    state.refreshLeftTime = 2;
    CGroceryShopData::getInstance().SetShopInfo(state);
    // The third second comes after the time has run out: the unsigned counter has to stay at 0 and
    // not wrap round.
    pass(1);
    pass(1);
    pass(1);
    EXPECT_EQ(CGroceryShopData::getInstance().GetRefreshLeftTime(), 0u);
    EXPECT_EQ(events()[EventSystem::UI::SecondTick], 1);
}

TEST_F(Time, RevivesAndCoolsDown) {
    CKillBossData &boss = CKillBossData::getInstance();
    GameNet::_SKillBossSelfInfo info{};
    // Fills both names to the last byte with no closing zero, so they have to be cut to 23
    // characters.
    std::memset(&info, 'x', 48);
    info.damage = 199;
    info.reviveSeconds = 120;
    boss.setSelfInfo(&info);
    EXPECT_EQ(std::strlen(boss.getFirstHurtName()), 23u);
    EXPECT_EQ(std::strlen(boss.getKillBossName()), 23u);
    EXPECT_EQ(boss.getRankGold(), 9);
    info.damage = -1;
    boss.setSelfInfo(&info);
    EXPECT_EQ(boss.getSelfHurtValue(), 0);
    CLimitUiData::getInstance().setLimitCDTime(4, 200);
    CLimitUiData::getInstance().addLimitSequence(4);
    // The first 150 seconds outlast the 120 of the revival and leave 50 of the cool-down's 200;
    // the second 150 must end at 0, not at -100.
    for (const bool isResting : {true, false}) {
        EXPECT_EQ(boss.IsReviveTimeIng(), isResting);
        tickKillBossData(150);
        tickLimitUiData(150);
    }
    EXPECT_EQ(CLimitUiData::getInstance().getLimitInfoBySequenceIndex(0)->cdTime, 0);
}

// Handlers remove their own screens, and others.
TEST_F(Time, ScreensMayEndWhileTheyAreTold) {
    struct Fragile : CPlayerObserver {
        std::optional<Fragile> *victim = nullptr;
        int told = 0;
        // Counts first and resets last: when the victim is this very object, no member may be
        // touched afterwards.
        void onPlayerChanged() override {
            told += 1;
            if (victim)
                victim->reset();
        }
    };
    Screen first;
    std::optional<Fragile> itself(std::in_place), other(std::in_place), killer(std::in_place);
    itself->victim = &itself;
    killer->victim = &other;
    Screen last;
    player.SetCurGold(1);
    player.DispatchChangeFlags();
    EXPECT_FALSE(itself || other);
    player.SetCurGold(1);
    player.DispatchChangeFlags();
    EXPECT_EQ(killer->told, 2);
    EXPECT_EQ(first.take().size() + last.take().size(), 4u);
}
