#include "tests/player/World.h"

#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Tables/ShopTables.h"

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
    void add(std::string line, std::optional<int> number = {}) {
        m_lines.push_back(number ? line + " " + std::to_string(*number) : line);
    }

    std::vector<std::string> m_lines;
};

std::map<int, int> s_events; // by sub-type

class Time : public SignedIn {
protected:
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
    void pass(int frames, float dt) {
        for (int i = 0; i < frames; ++i)
            player.UpdateTime(dt);
    }
};

} // namespace

TEST_F(Time, CountsSecondsOverFramesOfAnyLength) {
    record.successiveChargeTime = record.freeSummonTime = record.arenaCoolDown = 100;
    record.skillPointTime = 100;
    struct {
        float dt;
        int frames, events, summons;
    } const cases[] = {
        {0.25f, 20, 4, 5},                              // over a second, and a second reached
        {0.3f, 8, 2, 2},                                // 1.2 counts as one
        {0.6f, 10, 5, 5},  {1, 4, 2, 4}, {50, 3, 3, 3}, // a stall is one second
    };
    for (const auto &[dt, frames, events, summons] : cases) {
        signIn();
        pass(frames, dt);
        EXPECT_EQ(100 - player.GetCZSuccessioTime(), events) << dt;
        EXPECT_EQ(100 - player.getPvPCDTime(), events) << dt;
        EXPECT_EQ(100 - player.GetIBFriendCardLeftTime(), summons) << dt;
        EXPECT_EQ(100 - player.GetLeftSkillPointsTime(), summons) << dt;
    }
    player.ReleaseAllData();
    pass(5, 2);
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
    pass(1, 1.1f);
    EXPECT_EQ(clock(), std::pair(5, 0)) << "after 0:00";
    pass(1, 1.1f);
    EXPECT_EQ(clock(), std::pair(4, 59));
    EXPECT_EQ(events()[EventSystem::UI::SelfTiliTime], 2);
    player.SetCurTili(player.GetTiliLimt());
    pass(3, 1.1f);
    EXPECT_EQ(clock(), std::pair(4, 59)) << "full";
    EXPECT_EQ(events()[EventSystem::UI::SelfTiliTime], 0);
    player.ResetCurTili(3);
    EXPECT_EQ(clock(), std::pair(5, 0));
    EXPECT_EQ(events()[EventSystem::UI::SelfTiliTime], 1);
}

TEST_F(Time, TellsEachChangeOnce) {
    record.skillPoints = 20;
    signIn();
    Screen screen;
    player.SetCurGold(5);
    player.SetCurDiamond(5);
    player.AddExp(1);
    player.SetCurTili(7);
    player.SetCurTili(7);
    pass(3, 0.01f);
    EXPECT_THAT(screen.take(), ElementsAre("player"));
    EXPECT_EQ(events()[EventSystem::UI::RefreshPlayer], 1);

    player.AddCurSkillTips(-1);
    pass(1, 0.01f);
    EXPECT_THAT(screen.take(), IsEmpty()) << "19 points: the screen that spends them knows";
    player.AddCurSkillTips(1);
    pass(2, 0.01f);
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
    pass(1, 1.5f);
    EXPECT_THAT(screen.take(), ElementsAre("successive 0", "plot 1"));
    pass(1, 1.5f);
    EXPECT_THAT(screen.take(), ElementsAre("plot 0", "month card"));
    EXPECT_TRUE(player.GetStateFlag(4));
    EXPECT_EQ(events()[EventSystem::UI::AuguryTime], 1);
    pass(3, 1.5f);
    EXPECT_THAT(screen.take(), IsEmpty());
    EXPECT_TRUE(player.IsPlotCompetitionEventOver());
}

TEST_F(Time, RunsChargeRewardsInGroups) {
    record.skillPoints = 20;
    signIn();
    Screen screen;
    GameNet::_SSCExtraCharge charge{};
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

    pass(1, 1.1f);
    EXPECT_THAT(screen.take(), ElementsAre("single goes on 5"));
    pass(1, 1.1f);
    EXPECT_THAT(screen.take(), ElementsAre("single begins 3", "total begins 1"));
    pass(1, 1.1f);
    EXPECT_THAT(screen.take(), ElementsAre("single goes on 3", "total is over 0"));
}

TEST_F(Time, RefreshesTheShop) {
    SGroceryShopState state{};
    state.refreshLeftTime = 2;
    CGroceryShopData::getInstance().SetShopInfo(state);
    pass(4, 1.1f);
    EXPECT_EQ(CGroceryShopData::getInstance().GetRefreshLeftTime(), 0u);
    EXPECT_EQ(events()[EventSystem::UI::SecondTick], 1);
}

TEST_F(Time, RevivesAndCoolsDown) {
    CKillBossData &boss = CKillBossData::getInstance();
    GameNet::_SKillBossSelfInfo info{};
    std::memset(&info, 'x', 48);
    info.damage = 199;
    info.reviveSeconds = 1;
    boss.setSelfInfo(&info);
    EXPECT_EQ(std::strlen(boss.getFirstHurtName()), 23u);
    EXPECT_EQ(std::strlen(boss.getKillBossName()), 23u);
    EXPECT_EQ(boss.getRankGold(), 9);
    CLimitUiData::getInstance().setLimitCDTime(4, 2);
    CLimitUiData::getInstance().addLimitSequence(4);
    for (int i = 0; i < 5; ++i) {
        EXPECT_EQ(boss.IsReviveTimeIng(), i < 3) << i;
        tickKillBossData(0.4f);
        tickLimitUiData(0.4f);
    }
    EXPECT_EQ(CLimitUiData::getInstance().getLimitInfoBySequenceIndex(0)->cdTime, 1);
}

// Handlers remove their own screens, and others.
TEST_F(Time, ScreensMayEndWhileTheyAreTold) {
    struct Fragile : CPlayerObserver {
        std::optional<Fragile> *victim = nullptr;
        int told = 0;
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
