/*
 * Checks the state of the signed-in player: limits, formation, experience, gold, stamina, flags
 * and what is kept in the shared data objects around it. Most tests change the player directly and
 * read the result; those that need other starting values edit the record and call signIn() again.
 * As the player, the tables and many settings are global, one test signs in a second player and
 * looks for leftovers of the first.
 */
#include "platform/Clock.h"
#include "tests/player/World.h"

#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/SevenDayTables.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class Player : public SignedIn {
protected:
    // Returns the table's own entry, not a copy. Signing in writes the player's name and icon into
    // it, so it has to be set afresh for each player.
    static SHeroBaseData &mainRole() { return *CGameDataManager::getInstance().GetBaseHeroData(20003); }
};
} // namespace

TEST_F(Player, SignsIn) {
    std::memset(record.name, 'n', sizeof(record.name)); // no zero at its end
    record.bagEnlargements = 3;
    record.gender = 1;
    record.chatForbidTime = 60;
    record.monthCardTime = 10;
    signIn();
    // The limit is 50 plus the level, and the three enlargements add 5, 10 and 20, which makes 90.
    EXPECT_EQ(player.GetEquipNumLimt(), 55 + 5 + 10 + 20);
    // Initialising again without releasing must set the limit anew; adding the enlargements to the
    // old one would give 125.
    player.InitPlayerData(&record); // the line was lost meanwhile
    EXPECT_EQ(player.GetEquipNumLimt(), 55 + 5 + 10 + 20);
    EXPECT_EQ(player.GetFriendsNumLimt(), 20);
    // The record holds the seconds left and the player a point in time. Two seconds of play allow
    // for the clock moving on between the calls.
    EXPECT_NEAR(player.GetChatForbidTime(), platform::Clock::seconds() + 60, 2);
    EXPECT_FALSE(player.checkAwardMonthlyCardAward());

    // The name is cut to 23 characters, so a field without a zero isn't read past its end.
    EXPECT_EQ(mainRole().name, std::string(23, 'n'));
    const int womansIcon = mainRole().icon;
    // The first sign-in replaced the icon in the shared entry, and ownIcon is what brings the
    // former one back.
    record.gender = 0;
    signIn();
    EXPECT_NE(mainRole().icon, womansIcon);
    EXPECT_EQ(mainRole().icon, mainRole().ownIcon);
}

// Everything that the first of two players could leave behind in one run of the program.
TEST_F(Player, LeavesNothingToTheNext) {
    record.bagEnlargements = 4;
    record.arenaCoolDown = 100;
    signIn();
    addHero(10101, 1, 0);
    addEquip(301)->SetOwner(player.GetDeckHeroByPos(0));
    player.AddItemAward(501, 1, 1);
    CDebrisItem::CreateOrAddDebris({.kind = 7, .id = 10201, .count = 5});
    GameNet::SSCFriendData someone{.roleId = 5};
    player.AddFriend(CFriend::CreateFriend(&someone))->SetFriendTag(CFriend::Fan);
    someone.roleId = 6;
    addToFriendList(&someone);
    const GameNet::SSAllianceData alliance{.id = 3, .points = 400};
    player.SetPlayerExtData(&alliance);
    const std::uint16_t done[7] = {1, 2, 3, 4, 5, 6, 7};
    player.SetPlotCompetitionDoneNum(done);
    // The batch stays open with a hero in it, so that the last lines of the test can show that
    // nobody waits for a place any more.
    player.BeginAwardBatch();
    player.AddHeroAward(10301, 30);

    g_bCollocationEnabled = 1;
    g_HeroSortType = 6;
    g_SelectIndexList = {1, 2};
    g_EquipDeckInfo.slot = 2;
    g_MissionProgress.missionId = 10105;
    const GameNet::SMissionChallengeDataInfo mission{10101, 1, 0, 3};
    CGmameResetBuyTimesData::getInstance().setMissionChallengeData(&mission);
    CBoxDropData::getInstance().AddDropItem(2, 501, 1);
    CKillBossData::getInstance().setReviveTime(120);
    CLimitUiData &limits = CLimitUiData::getInstance();
    limits.addLimitSequence(13);
    limits.setLimitProgress(13, 1'000'000'000);
    CBattleLvRewardData &rewards = CBattleLvRewardData::getInstance();
    // The id is kept and not the entry, since it is needed again after the second sign-in.
    const int firstReward = rewards.getChapterRewardData(1, 1)->first;
    rewards.setRewardReceived(1, 1, rewards.getBattleLvRewardBase(firstReward)->stars);

    // Emptied first, so that nothing of the first player can come in through the record.
    record = {};
    record.roleId = 8000;
    record.level = 2;
    signIn();
    // None of the counts can be negative, so a sum of 0 means that each of them is 0.
    EXPECT_EQ(player.GetHeroNum() + player.GetDeckHeroNum() + player.GetFriendNum() + getFriendListNum(), 0);
    EXPECT_FALSE(player.GetItemInBagById(501));
    EXPECT_FALSE(player.GetDebrisById(7, 10201));
    EXPECT_FALSE(player.HasFriendRedPoint());
    EXPECT_FALSE(player.IsBelongAlliance());
    EXPECT_FALSE(player.HasAllianceBoxToOpen());
    EXPECT_EQ(player.GetEquipNumLimt(), 52);
    EXPECT_EQ(player.GetPlotCompetitionDoneNum(6), 0);
    EXPECT_EQ(g_bCollocationEnabled, 0);
    EXPECT_EQ(g_HeroSortType, 5);
    EXPECT_THAT(g_SelectIndexList, IsEmpty());
    EXPECT_EQ(g_EquipDeckInfo.slot, -1);
    EXPECT_EQ(g_MissionProgress.missionId, 0);
    EXPECT_EQ(CGmameResetBuyTimesData::getInstance().GetTotalStarNum(), 0);
    EXPECT_FALSE(CBoxDropData::getInstance().GetDropItem(0));
    EXPECT_FALSE(CKillBossData::getInstance().IsReviveTimeIng());
    EXPECT_FALSE(limits.HasRewardToReceive());
    // Put into the sequence again, because without that there would be no reward to find even if
    // the progress had survived.
    limits.addLimitSequence(13);
    EXPECT_FALSE(limits.HasRewardToReceive());
    limits.setLimitProgress(13, 1'000'000'000);
    EXPECT_TRUE(limits.HasRewardToReceive()) << "the goals are still there";
    EXPECT_FALSE(rewards.getBattleLvRewardBase(firstReward)->received);
    player.AutoPutHeroOnDeck();
    EXPECT_EQ(player.GetDeckHeroNum(), 0);
}

TEST_F(Player, KeepsTheFormation) {
    addHero(10101, 1, 0);
    // Places run from 0 to 17. 10 is the last of the first range and 11 the first of the second,
    // so these two heroes stand on either side of the border.
    addHero(10201, 1, 10);
    addHero(10301, 1, 11);
    addHero(10401, 1, 17);
    CHero *lost = addHero(20001, 1, 18);
    EXPECT_EQ(lost->GetPos(), -1) << "there is no such place";
    // Both numbers lie just outside the table and must change nothing.
    player.SetDeckHeroByPos(lost, 18);
    player.SetDeckHeroByPos(lost, -1);
    std::vector<CHero *> heroes;
    const auto idsOf = [&](int range) {
        player.GetDeckHeroes(heroes, range);
        std::vector<int> all;
        for (const CHero *hero : heroes)
            all.push_back(hero->GetID());
        return all;
    };
    EXPECT_THAT(idsOf(0), ElementsAre(10101, 10201));
    EXPECT_THAT(idsOf(1), ElementsAre(10301, 10401));
    EXPECT_THAT(idsOf(2), ElementsAre(10101, 10201, 10301, 10401));
    EXPECT_EQ(player.GetCaptainHeroID(), 10101);
    int value = 0;
    // heroes still holds the whole formation from the last idsOf(2). Each value is cut to an int
    // before it is added; cutting the sum instead could give a higher number.
    for (const CHero *hero : heroes)
        value += static_cast<int>(hero->GetHeroBattleValue());
    EXPECT_EQ(player.GetDeckBattleValue(), value);

    // A screen may take a hero out first.
    player.GetHeroById(10101)->SetHeroPos(-1, true);
    // The hero no longer knows the place, so the player's table has to be searched for the
    // pointer, or it would keep one to a destroyed hero.
    player.DestoryHeroObject(player.GetHeroById(10101));
    EXPECT_FALSE(player.GetDeckHeroByPos(0));
    EXPECT_EQ(player.GetCaptainHeroID(), 0);
    EXPECT_FALSE(player.GetDeckHeroByPos(-1));
    EXPECT_FALSE(player.GetDeckHeroByPos(18));
}

TEST_F(Player, PutsANewHeroIntoAFreePlace) {
    addHero(10101, 1, 0);
    addHero(10201, 1, 2);
    // Place 1 is free. The batch holds heroes 30 and 31, and 32 comes after its end. With 30 gone,
    // 31 is the one to be placed.
    player.BeginAwardBatch();
    player.AddHeroAward(10301, 30);
    player.AddHeroAward(10401, 31);
    player.EndAwardBatch();
    player.AddHeroAward(20001, 32);
    player.DestoryHero(30); // gone before it could be placed
    player.AutoPutHeroOnDeck();
    EXPECT_EQ(player.GetDeckHeroByPos(1), player.GetHeroById(10401));
    EXPECT_EQ(player.GetHeroById(10401)->GetPos(), 1);
    EXPECT_EQ(player.GetDeckHeroByPos(2), player.GetHeroById(10201));
    // The first call has used up the batch, so 32 stays out although there are free places.
    player.AutoPutHeroOnDeck();
    EXPECT_EQ(player.GetDeckHeroNum(), 3) << "only those of one batch, and only one of them";
}

TEST_F(Player, RisesSeveralLevelsAtOnce) {
    CHero *captain = addHero(20001, 5, 0);
    std::uint16_t before, after;
    player.SetCurTili(50);
    // A level costs 100 here, so this is one short.
    player.AddExp(99);
    player.CheckLevelUp(before, after);
    EXPECT_EQ(after, 5);
    EXPECT_EQ(g_nLevelUpStamina, 0);

    player.AddExp(1);
    player.CheckLevelUp(before, after);
    EXPECT_EQ(after, 6) << "exactly enough";
    EXPECT_EQ(g_nLevelUpStamina, 10);

    // 207 pays for two levels and leaves 7. The stamina reported is that of the last check, 10 for
    // each level, while the player has got 30 in all.
    player.AddExp(2 * 100 + 7);
    player.CheckLevelUp(before, after);
    EXPECT_EQ(before, 6);
    EXPECT_EQ(after, 8);
    EXPECT_EQ(player.GetLevel(), 8);
    EXPECT_EQ(player.GetExp(), 7);
    EXPECT_EQ(player.GetCurTili(), 50 + 30);
    EXPECT_EQ(g_nLevelUpStamina, 20);
    // 100 plus the level.
    EXPECT_EQ(player.GetTiliLimt(), 108);
    EXPECT_EQ(captain->GetLevel(), 8);

    // Together more than a signed 32 bit number holds, so the experience must not be kept in one.
    player.AddExp(1'000'000'000);
    player.AddExp(2'000'000'000);
    player.CheckLevelUp(before, after);
    EXPECT_EQ(player.GetLevel(), 10) << "the last";
    EXPECT_GT(player.GetExp(), 2'000'000'000);
    player.CheckLevelUp(before, after);
    EXPECT_EQ(player.GetLevel(), 10);
}

// The server takes 100 and then 50, and something else happens meanwhile.
TEST_F(Player, PaysBeforeTheServerTellsWhatIsLeft) {
    // told is what the server sends one after the other, shown what the player sees after each;
    // both need the same length. A payment is held back until the told gold falls by just its
    // price. In the fourth case 900 settles the 100, and 930 less the open 50 shows 880.
    const struct {
        const char *what;
        std::vector<int> told, shown;
    } cases[] = {
        {"nothing", {900, 850}, {850, 850}},
        {"nothing, and it tells both at once", {850}, {850}},
        {"a gain before", {1030, 930, 880}, {880, 880, 880}},
        {"a gain between", {900, 930, 880}, {850, 880, 880}},
        {"a gain as high as the price", {900, 1000, 950}, {850, 950, 950}},
        {"a purchase for 100 before", {900, 800, 750}, {850, 750, 750}},
        {"the first has cost less", {910, 860}, {760, 710}},
    };
    for (const auto &[what, told, shown] : cases) {
        // Each case starts clean, because the one before ended with ForgetPaidGold.
        player.SetCurGold(1000);
        player.PayGold(100);
        player.PayGold(50);
        player.ForgetPaidGold();
        EXPECT_EQ(player.GetCurGold(), 850) << "it has taken both, and tells it later";
        for (std::size_t i = 0; i < told.size(); ++i) {
            player.SetCurGold(told[i]);
            EXPECT_EQ(player.GetCurGold(), shown[i]) << what << ", " << told[i];
        }
        player.ForgetPaidGold();
        EXPECT_EQ(player.GetCurGold(), told.back()) << what;
    }
}

TEST_F(Player, CountsWhatIsSpentAndGained) {
    player.SetCurTili(9990);
    player.AddCurTili(20);
    EXPECT_EQ(player.GetCurTili(), 9999);
    player.SubCurTili(20000);
    EXPECT_EQ(player.GetCurTili(), 0);

    CLimitUiData &limits = CLimitUiData::getInstance();
    // Emptying the sequence doesn't touch the progress, which is kept by kind, so each kind can be
    // put into slot 0 and read there.
    const auto progress = [&](int kind) {
        limits.ClearSequence();
        limits.addLimitSequence(kind);
        return limits.getLimitInfoBySequenceIndex(0)->progress;
    };
    CSevenDayUIData &carnival = CSevenDayUIData::getInstance();
    carnival.setCDTime(60); // its last day: all counts
    player.SetCurGold(500);
    player.SetCurGold(120);
    player.SetCurGold(120);
    player.PayGold(20); // counts when the server tells it
    // 380 and 20 were spent, together 400. Telling 120 twice adds nothing, and the payment of 20
    // isn't counted a second time.
    player.SetCurGold(100);
    player.SetCurDiamond(100);
    player.SetCurDiamond(70);
    player.AddChargeValue(6);
    EXPECT_EQ(progress(15), 500);
    EXPECT_EQ(progress(13), 400);
    EXPECT_EQ(progress(12), 30);
    EXPECT_EQ(progress(17), 6);
    // The difference between the two is about twice what an int holds, so it has to be worked out
    // in a wider type and the progress capped.
    player.SetCurGold(INT32_MIN);
    player.SetCurGold(INT32_MAX);
    EXPECT_EQ(progress(15), INT32_MAX);
    EXPECT_EQ(carnival.getTaskProgress({.type = 15}), INT32_MAX);

    player.setHonor(5);
    player.subHonor(7);
    // Unlike stamina, honor isn't stopped at 0.
    EXPECT_EQ(player.getHonor(), -2);
    player.setPkScroce(32000);
    player.addPkScroce(1000);
    EXPECT_EQ(player.getPkScroce(), 32767);
    player.SetGoldCoinRecord(1LL << 40);
    EXPECT_EQ(player.GetAchieveProgress(1, 0), INT32_MAX);
}

TEST_F(Player, GivesSkillPointsBackInTime) {
    player.SetCurSkillTips(25);
    EXPECT_EQ(player.GetCurSkillTips(), 20);
    EXPECT_EQ(player.GetLeftSkillPointsTime(), 0);
    // At the full 20 no time runs; one point less starts the 120 seconds.
    player.AddCurSkillTips(-1);
    EXPECT_EQ(player.GetLeftSkillPointsTime(), 120);
    player.AddCurSkillTips(-30);
    EXPECT_EQ(player.GetCurSkillTips(), 0);
}

TEST_F(Player, KeepsMarks) {
    player.SetStateFlag(7, true);
    // Some marks share one number: the second prayer is bit 9 and the growth mark bit 7, so either
    // way of setting one is seen by the other.
    player.SetPrayFlag(true, 1);
    EXPECT_TRUE(player.getGrowUpOpenFlag());
    EXPECT_TRUE(player.GetStateFlag(9));
    EXPECT_FALSE(player.GetPrayFlag(0));
    // Shifting by a negative number or by the full width is undefined in C++, so these bits must
    // be turned away before the shift.
    for (const int bit : {-1, 32, 64, 1000}) {
        player.SetStateFlag(bit, true);
        player.SetVipGiftFlag(bit, true);
        player.SetPrayFlag(true, bit);
        EXPECT_FALSE(player.GetStateFlag(bit) || player.GetVipGiftFlag(bit) || player.GetPrayFlag(bit)) << bit;
    }
    player.SetPlotCompetitionAwardFlag(7, true);
    player.SetPlotCompetitionAwardFlag(8, true);
    EXPECT_TRUE(player.GetPlotCompetitionAwardFlag(7));
    EXPECT_FALSE(player.GetPlotCompetitionAwardFlag(8));
    player.setGrowUpOpenFlag(false);
    EXPECT_FALSE(player.GetStateFlag(7));
}

TEST_F(Player, AsksMoreForEveryRevival) {
    EXPECT_EQ(player.GetReviveCost(), 0);
    player.AddAttackBossCount(1);
    EXPECT_EQ(player.GetReviveCost(), 1);
    player.AddReviveCount(7);
    // One attack and seven revivals are counted, yet the cost is 5 and not 8.
    EXPECT_EQ(player.GetReviveCost(), 5);
}

TEST_F(Player, LimitsGiftsOfStamina) {
    for (int i = 0; i < 7; ++i) {
        player.DecGiveFriendTiliTimes(0);
        // There are counters 0 and 1 only; a 2 would write into the field behind them.
        player.DecGiveFriendTiliTimes(2);
    }
    EXPECT_EQ(player.GetGiveFriendTiliTimes(0), 0);
    EXPECT_EQ(player.GetGiveFriendTiliTimes(1), 3);
    EXPECT_EQ(player.getReputation(), 0) << "what follows the two counters";
    // The record holds what was given, so more than the limit must leave 0 and not a negative
    // number.
    record.staminaGifts[0] = 200;
    signIn();
    EXPECT_EQ(player.GetGiveFriendTiliTimes(0), 0);
}

TEST(PrayTimes, AreNoonAndEvening) {
    // The hour at the end of a window is already outside: 11 and 12 belong to the first, 13 to
    // none.
    for (const auto &[hour, window] : {std::pair(10, -1), {11, 0}, {12, 0}, {13, -1}, {17, 1}, {18, 1}, {19, -1}}) {
        std::tm time{};
        time.tm_hour = hour;
        EXPECT_EQ(getPrayTimeIndex(time), window) << hour;
    }
}
