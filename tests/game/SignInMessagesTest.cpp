// The servers' answers on the way into the game.

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/NetWork/LoginInfo.h"
#include "tests/game/MessageStage.h"

using namespace Dunmarrow;
using standin::Payload;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Feeds the client raw server messages, then looks at the globals, the player and the open screen.
// Message 1/6 answers the login. From the game server, 2/8 brings the player record and drops the
// heroes held before, 2/9 brings the belongings, and 2/11 brings the missions and opens the first
// screen. That is why the tests send them in this order: belongings sent before the record would
// be lost.
class SignInMessages : public MessageStage {
protected:
    // The head takes 4 + 8 + 2 + 72 = 86 bytes and each server row 98. A refusal is sent as a bare
    // head of 86 bytes.
    static Payload loginReply(int servers) {
        Payload reply;
        reply.i32(0).u64(77).u16(servers).text("mara", 72);
        for (int i = 0; i < servers; ++i)
            reply.text("127.0.0.1", 40)
                .text("localhost", 20)
                .text("Row " + std::to_string(i), 28)
                .u16(i)
                .u16(9002)
                .i32(1)
                .u16(0);
        return reply;
    }

    // As the server sends it: the augury counts what was used.
    static Payload playerRecord(int level = 5, int guideStep = kFirstStepAtHome) {
        Payload record(753);
        record.u64(7000).text("Ailwin", 24).at(33).u16(level).at(85).u16(guideStep);
        // The 3 at byte 111 is what was used, and it is read back as an augury of 7.
        return record.at(111).u8(3).at(130).i32(125).at(158).i32(1010141).at(190).u16(9).at(240).u8(1);
    }

    // The counts name debris before heroes, but the rows that follow come as heroes, debris,
    // equips and items.
    static Payload objects(int debris, int heroes, int equips, int items) {
        return Payload().u16(debris).u16(heroes).u16(equips).u8(0).u16(items);
    }
    // The four skill levels fill bytes 27 to 34, which puts the equip at byte 35. A level of 0 is
    // read back as 1.
    static Payload hero(int id, int code, int position = -1, std::array<int, 4> skills = {}, int equip = 0) {
        Payload record(67);
        record.u16(id).u64(code).at(15).u16(1).u16(position).at(27);
        for (const int level : skills)
            record.u16(level);
        return record.u64(equip);
    }
};

} // namespace

TEST_F(SignInMessages, loginErrorsHaveTexts) {
    receive(1, 6, loginReply(2));
    ASSERT_EQ(g_gsServerList.size(), 2u);
    // Codes 7, 9 and -1 share text 271. The delay layer is opened anew in each pass, so every
    // refusal has to close it by itself.
    for (const auto &[result, text] : {std::pair(1, 265), {3, 267}, {6, 270}, {7, 271}, {9, 271}, {-1, 271}}) {
        AddNetDelayLayer(true);
        receive(1, 6, Payload(86).i32(result));
        EXPECT_EQ(tip(), GetString(std::uint32_t(text))) << result;
        EXPECT_FALSE(CNetDelayLayer::isOpen());
    }
    // A refusal leaves the list of the last good login as it was.
    EXPECT_EQ(g_gsServerList.size(), 2u);
}

TEST_F(SignInMessages, theServerListIsReplaced) {
    receive(1, 6, loginReply(200));
    // 200 rows come in, but the list stops at 128.
    EXPECT_EQ(g_gsServerList.size(), 128u);
    EXPECT_EQ(scene->GetCurInterfaceLayer(), SelectServerInterface);
    EXPECT_EQ(g_nServerStage, AtLoginServer);
    EXPECT_EQ(g_nAccountId, 77u);
    EXPECT_STREQ(LoginAccountRecord, "mara");

    Payload endless = loginReply(1);
    // From here on the texts have no closing zero. The server's name fills its whole field, 5
    // characters of "Row 0" and 23 of filler, so it is compared by length. The account name is cut
    // to 71 characters to leave room for the zero.
    endless.fillTexts();
    receive(1, 6, endless);
    ASSERT_EQ(g_gsServerList.size(), 1u);
    EXPECT_EQ(std::string(g_gsServerList[0].name, 28), "Row 0" + std::string(23, '~'));
    EXPECT_EQ(LoginAccountRecord[71], '\0');

    receive(1, 6, loginReply(0)); // no server is there: nothing changes but the line
    EXPECT_EQ(g_gsServerList.size(), 1u);
}

TEST_F(SignInMessages, errorsOfTheGameServer) {
    const struct {
        int code;
        bool isSentAway;
    } cases[] = {{4, true}, {5, false}, {10, true}, {136, false}};
    for (const auto &[code, isSentAway] : cases) {
        receive(2, 1, Payload().i32(code));
        EXPECT_EQ(CNetDisconnectTipsLayer::isOpen(), isSentAway) << code;
        // The layer would otherwise stay open and spoil the next case, which may expect none.
        if (isSentAway)
            CNetDisconnectTipsLayer::instance()->removeFromParentAndCleanup(true);
        EXPECT_EQ(tip(), GetErrorTips(std::uint32_t(code)));
    }
    // These codes have no text, and the tip has to be empty rather than keep the one from the loop
    // above.
    for (const int code : {137, -1}) {
        receive(2, 1, Payload().i32(code));
        EXPECT_EQ(tip(), "");
    }
}

TEST_F(SignInMessages, thePlayerIsTakenIn) {
    receive(2, 9, objects(0, 1, 0, 0).bytes(hero(10101, 1).str()));
    receive(2, 8, playerRecord());
    EXPECT_EQ(player.GetHeroNum(), 0); // those of another player
    EXPECT_STREQ(player.GetPlayerName(), "Ailwin");
    EXPECT_EQ(player.GetCurAuguryVal(), 7);
    EXPECT_EQ(player.GetAnnouncedFunction(), 9);
    EXPECT_EQ(g_MissionProgress.shownPlotId, 1010141);
    EXPECT_EQ(g_nServerStage, AtGameServer);
    int minutes, seconds;
    player.GetCurTiliTickTime(minutes, seconds);
    // The record holds 125 seconds, which is 2 minutes and 5 seconds, and 2 * 100 + 5 is 205.
    EXPECT_EQ(minutes * 100 + seconds, 205);

    receive(2, 9, objects(0, 1, 0, 0).bytes(hero(10101, 1).str()));
    AddNetDelayLayer(true);
    // Unlike 2/8, this message renews the record of the same player: the heroes stay, and the
    // augury is worked out afresh from the 3 used instead of being lowered again.
    receive(2, 31, playerRecord(6));
    EXPECT_EQ(player.GetHeroNum(), 1);
    EXPECT_EQ(player.GetLevel(), 6);
    EXPECT_EQ(player.GetCurAuguryVal(), 7);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
}

// His line may have gone while the role was made, and he has come in by the list of servers.
TEST_F(SignInMessages, whoHasNoStepOfTheGuideBeginsWithTheOpening) {
    const struct {
        int guided, step, opens;
    } cases[] = {{1, 0, OpeningInterface}, {1, kFirstStepAtHome, HomePageInterface}, {0, 0, HomePageInterface}};
    for (const auto &[guided, step, opens] : cases) {
        FreshmanStatus = guided;
        // A finished entry leaves this flag set, so it is cleared to make each case an entry from
        // outside the game.
        g_bInGame = false;
        receive(2, 8, playerRecord(1, step));
        receive(2, 11, Payload().i32(0).i32(0).i32(0));
        EXPECT_EQ(scene->GetCurInterfaceLayer(), opens) << guided << ", " << step;
    }
    FreshmanStatus = 1;
}

TEST_F(SignInMessages, halfARecordIsALostLine) {
    receive(2, 8, playerRecord());
    receive(2, 9, objects(0, 1, 0, 0).bytes(hero(10101, 1).str()));
    for (const int id : {8, 31}) {
        AddNetDelayLayer(true);
        // The pass before has closed the line, so it must be open again for the loss to show.
        unit.SetNetStatus(NetTcpUnit::Open);
        receive(2, id, Payload().bytes(playerRecord(9).str().substr(0, 700)));
        EXPECT_EQ(getNetConnectState(), LineClosed) << id; // what follows is dropped
        EXPECT_FALSE(CNetDelayLayer::isOpen());
        EXPECT_EQ(tip(), "The connection was lost.");
        // The record cut to 700 of its 753 bytes carries level 9. That the level stays 5 shows
        // that nothing is taken from a record that isn't whole.
        EXPECT_EQ(player.GetLevel(), 5);
    }
}

TEST_F(SignInMessages, theGuideWaitsForTheLevelThatOpensAFeature) {
    LevelFunctionLimit.Open_Friend = 9;
    auto *row = const_cast<SFreshmanGuide *>(CGameDataManager::getInstance().GetGuideInfoData(1300));
    ASSERT_TRUE(row);
    // The row belongs to the shared guide table, so the old value is kept and put back at the end.
    const int before = std::exchange(row->nextStep, 1310);
    // With the feature set to open at level 9, step 1300 stays at level 8 and moves on to 1310 at
    // level 9. Step 9999 stands as it was received.
    const struct {
        int step, level, stands;
    } cases[] = {{1300, 8, 1300}, {1300, 9, 1310}, {1192, 8, 1400}, {9999, 9, 9999}};
    for (const auto &[step, level, stands] : cases) {
        receive(2, 8, playerRecord(level, step));
        EXPECT_EQ(g_GuideId, stands) << step << " at " << level;
    }
    // Later tests read the same table and globals.
    row->nextStep = before;
    LevelFunctionLimit = {};
    g_GuideId = 1101;
}

TEST_F(SignInMessages, belongings) {
    receive(2, 8, playerRecord());
    // Of the five heroes three remain: 10102 turns into debris because 10101 is already there, and
    // id 9 is dropped. The last equip and the last item carry the id 9 as well.
    Payload message = objects(2, 5, 2, 2);
    message.bytes(hero(10101, 1, 0, {0, 0, 2, 0}).str());
    message.bytes(hero(10201, 2, 1, {}, 21).str()).bytes(hero(10301, 3, 99, {}, 21).str());
    message.bytes(hero(10102, 4).str()); // of the same line as the first
    message.bytes(hero(9, 5).str());     // of none
    message.u16(10103).u8(7).u16(6).u16(1031).u8(8).u16(2);
    message.u16(1011).u64(21).u16(0).u16(4).u8(2).u16(9).u64(22).u16(0).u16(0).u8(0);
    message.u16(101).u64(31).u16(5).u16(9).u64(32).u16(1);
    receive(2, 9, message);
    // The 10101 here is the current mission, not the hero with the same number.
    receive(2, 11, Payload().i32(10101).i32(0).i32(0));

    ASSERT_EQ(player.GetHeroNum(), 3);
    const Data::CHero *captain = player.GetDeckHeroByPos(0);
    for (const auto &[slot, level] : {std::pair(0, 1), {1, 1}, {2, 2}, {3, 1}})
        EXPECT_EQ(captain->GetSkillLvlByPos(slot), level);
    EXPECT_FALSE(player.GetHeroById(10301)->IsHeroOndeck());
    // The 6 pieces arrive under 10103 but are counted under 10101, the first id of that line.
    EXPECT_EQ(player.GetDebrisById(7, 10101)->GetDebrisPileNum(), 15 + 6); // a hero of the second form gives 15
    EXPECT_EQ(player.GetDebrisById(8, 1031)->GetDebrisPileNum(), 2);
    const Data::CEquip *sword = player.GetEquipByUniqueCode(21);
    ASSERT_TRUE(sword);
    EXPECT_EQ(sword->GetOwner(), player.GetHeroById(10201)); // the first who wears it
    EXPECT_EQ(sword->GetLevel() * 10 + sword->GetRefineLvl(), 42);
    EXPECT_EQ(player.GetItemInBagById(101)->GetPileNum(), 5);
    EXPECT_EQ(g_bCollocationEnabled, 1);
}

// Two heroes in one place, a piece on two heroes and one that isn't there.
TEST_F(SignInMessages, whatIsNamedTwiceCountsOnce) {
    receive(2, 8, playerRecord());
    Payload message = objects(0, 3, 2, 0);
    message.bytes(hero(10101, 1, 0, {}, 21).str()).bytes(hero(10201, 2, 1, {}, 21).str());
    message.bytes(hero(10301, 3, 1, {}, 99).str());
    message.u16(1011).u64(21).u16(0).u16(4).u8(2).u16(1011).u64(22).u16(0).u16(0).u8(0);
    receive(2, 9, message);
    // The message comes twice to show that a second pass over deck and equips changes nothing.
    for (int i = 0; i < 2; ++i)
        receive(2, 11, Payload().i32(10101).i32(0).i32(0));

    const Data::CHero *captain = player.GetDeckHeroByPos(0);
    Data::CHero *second = player.GetHeroById(10201), *third = player.GetHeroById(10301);
    // Both heroes claim position 1. The later one gets it and the earlier one leaves the deck.
    EXPECT_EQ(player.GetDeckHeroByPos(1), third);
    EXPECT_FALSE(second->IsHeroOndeck());
    // The second hero loses piece 21 to the captain, who was read first, and piece 99 doesn't
    // exist. The sum is 0 only if both slots are empty.
    EXPECT_EQ(second->GetEquipUniqueIdByPos(1) + third->GetEquipUniqueIdByPos(1), 0u);

    Data::CEquip *sword = player.GetEquipByUniqueCode(21);
    // Giving the second hero another piece must not disturb the captain's hold on the sword he
    // once claimed too.
    player.GetEquipByUniqueCode(22)->SetOwner(second);
    EXPECT_EQ(sword->GetOwner(), captain);
    EXPECT_EQ(captain->GetEquipByPos(1), sword);
}

TEST_F(SignInMessages, theDoorOpensAtTheCurrentMission) {
    const struct {
        std::uint32_t received;
        int chapter, index, mission;
        const char *complaint;
    } cases[] = {{0, 101, 0, 10101, nullptr},
                 {10105, 101, 4, 10105, nullptr},
                 {20103, 201, 2, 20103, nullptr},
                 {10110, 101, 0, 10101, "error wMisssionId"},
                 {99999, 101, 0, 10101, "error wStoryId"},
                 {4000000000, 101, 0, 10101, "error wStoryId"}};
    // Mission 10105 splits into chapter 101 and number 05, which is index 4 counted from 0. An id
    // of 0 means the first mission and isn't complained about. For 10110 the chapter exists but
    // the mission doesn't, for 99999 not even the chapter, and both fall back to 10101.
    for (const auto &[received, chapter, index, mission, complaint] : cases) {
        receive(2, 8, playerRecord());
        // The home page is closed first, so that finding it open below proves that the message
        // opened it.
        CloseInterface(HomePageInterface);
        OpenInterface(SelectServerInterface);
        LogLines log;
        // The third number counts the mission rows behind it, here one for the same mission.
        receive(2, 11, Payload().i32(received).i32(60101).i32(1).i32(received).u8(2).u8(1).u8(9));
        EXPECT_EQ(g_MissionProgress.chapterId, chapter);
        EXPECT_EQ(g_MissionProgress.missionIndex, index);
        EXPECT_EQ(g_MissionProgress.missionId, mission);
        EXPECT_EQ(g_MissionProgress.eliteMissionId, 60101);
        EXPECT_TRUE(g_MissionProgress.hasStars);
        EXPECT_EQ(CGmameResetBuyTimesData::getInstance().getMissionChallengeData(received)->stars, 3);
        EXPECT_EQ(scene->GetCurInterfaceLayer(), HomePageInterface);
        EXPECT_TRUE(g_bInGame);
        if (complaint)
            EXPECT_THAT(log.take(), testing::Contains(HasSubstr(complaint)));
    }

    receive(2, 8, playerRecord(1, 0));
    receive(2, 11, Payload().i32(0).i32(0).i32(0));
    forgetNewRole();
    // Whoever is sent into the opening stands at 10000, not at 10101 like the others who come with
    // mission 0.
    EXPECT_EQ(g_MissionProgress.missionId, 10000);
    EXPECT_EQ(scene->GetCurInterfaceLayer(), OpeningInterface);
}

// Also who had a role before his line was lost.
TEST_F(SignInMessages, whoHasNoRoleChoosesOne) {
    for (const bool wasInGame : {false, true}) {
        receive(2, 8, playerRecord());
        g_bInGame = wasInGame;
        OpenInterface(HomePageInterface);
        // The message has no body; its arrival alone leads to the choice of a role.
        receive(2, 6);
        EXPECT_EQ(scene->GetCurInterfaceLayer(), SelectRoleInterface);
        EXPECT_FALSE(g_bInGame);
    }
}
