// How far the player has come in each feature of the game. Most of it arrives on the way in, some while playing.

#include "Classes/Channel/AppUpdate.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/Awards.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "engine/base/CCLog.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;

#pragma pack(push, 1)

// Writes what the server reports about the player's progress into the stores that the rest of the
// game reads. A handler takes its fields in the order in which they were sent, and PopList passes
// the records of a list one by one to a lambda that stores them. Where a message replaces a whole
// state, the old one is cleared first; where observers are told, that comes last, so they find the
// new values. The structs up to the end of the packing are laid over the received bytes, so their
// field order, widths and packing must match what is sent.
struct _SSCShopItem {
    std::uint16_t goodsId;
    std::uint8_t count;
};

struct _SLoginUpdateVerInfo {
    std::uint32_t updates; // bit 0 a newer program, bit 1 newer resources
    char text[20];
    char secondText[20];
};

struct SChapterReward {
    std::uint16_t chapter;
    std::uint8_t kind;
    std::uint8_t stars;
};

// Packed, this takes 9 bytes. With the usual alignment three bytes of padding would follow the
// kind, and both numbers would be read from the wrong place.
struct _SSCTimeLimitActivityProgress {
    std::uint8_t kind;
    std::int32_t progress;
    std::int32_t coolDown;
};

#pragma pack(pop)

// --- Currencies, points and drops

static void Recv_NGL_Money(Reader &reader) {
    enum Money { Gold, Diamonds };
    const int kind = reader.PopRef<std::uint8_t>();
    // The amount is set as the new balance, not added to the old one. For a kind other than 0 or 1
    // it stays unread and nothing changes.
    if (kind == Gold)
        player().SetCurGold(reader.PopRef<std::int32_t>());
    else if (kind == Diamonds)
        player().SetCurDiamond(reader.PopRef<std::int32_t>());
}

// They come one at a time. A server that tells of more hasn't counted yet what is spent here already.
static void Recv_NGL_SkillPoints(Reader &reader) {
    const int told = reader.PopRef<std::int32_t>(), held = player().GetCurSkillTips();
    const bool isAhead = g_pGameNetManager->openRequests().isApplied(kRaiseSkill);
    // With 4 points held and 7 told, the player gets 5 while a skill raise is applied here but not
    // yet counted there, and 7 otherwise. A told number that isn't higher than the held one is
    // taken as it is.
    player().ResetCurSkillTips(isAhead && told > held ? held + 1 : told);
}

static void Recv_NGL_Stamina(Reader &reader) {
    player().ResetCurTili(reader.PopRef<std::int32_t>());
}

// The drops of one run of a sweep.
static void Recv_NGL_RunDrops(Reader &reader) {
    CBoxDropData &drops = CBoxDropData::getInstance();
    // Each drop goes two ways: into the record of this run and, as an award, to the player.
    reader.PopList<std::uint8_t, SSAwardItem>([&](const SSAwardItem &award) {
        drops.AddRunDropItem(award.kind, award.id, award.count);
        AddOneItemAward(award);
    });
    // One message is one run, so this stands behind the list and moves on even when the run
    // dropped nothing.
    drops.NextRun();
}

// --- What was done and received

static void Recv_NGL_ActivityInfo(Reader &reader) {
    CGmameResetBuyTimesData &attempts = CGmameResetBuyTimesData::getInstance();
    // Without this, records of activities that the message no longer names would stay.
    attempts.ClearActivityInfo();
    reader.PopList<std::uint8_t, _SSCActivityInfo>(
        [&](const _SSCActivityInfo &record) { attempts.addActivityInfo(&record); });
}

static void Recv_NGL_AchieveBits(Reader &reader) {
    CAchieveBaseDataList &achievements = tables().GetAchieveBaseDataList();
    reader.PopList<std::uint16_t, std::uint64_t>(
        [&](std::uint64_t received) { achievements.SetAchieveReceivedBits(received); });
    // The states are brought up to date once, after all the received bits are in.
    achievements.UpdateAllAchieveState();
    CPlayerObserver::tell(&CPlayerObserver::onAchievementsChanged);
}

static void Recv_NGL_PkShopBuyTimes(Reader &reader) {
    // The message names goods with their counts, so those it leaves out must not keep an older
    // count.
    tables().clearPkShopBuyTimes();
    reader.PopList<std::uint16_t, _SSCShopItem>(
        [](const _SSCShopItem &item) { tables().setPkShopBuyTime(item.goodsId, item.count); });
}

static void Recv_NGL_AdventureInfo(Reader &reader) {
    CCrazyAdventureData &adventure = CCrazyAdventureData::getInstance();
    adventure.setAdventureSelfData(reader.PopRef<_SAdventureInfo>());
    // The levels come without a stage number; their place in the list gives it, counted from 0.
    // The levels 5 and 3 go to stage 0 and stage 1.
    reader.PopList<std::uint8_t, std::uint8_t>(
        [&, stage = 0](int level) mutable { adventure.setMaxTaskStartNum(stage++, level); });
}

static void Recv_NGL_BattleLvReward(Reader &reader) {
    CBattleLvRewardData &rewards = CBattleLvRewardData::getInstance();
    // Nothing is cleared first, so the message only adds marks to those already set.
    reader.PopList<std::uint8_t, SChapterReward>(
        [&](const SChapterReward &reward) { rewards.setRewardReceived(reward.chapter, reward.kind, reward.stars); });
}

static void Recv_NGL_GuideStep(Reader &reader) {
    // The step is taken as sent, without the move to the next one that the login makes.
    g_GuideId = reader.PopRef<std::uint16_t>();
}

// --- Events

static void Recv_NGL_PlotCompetition(Reader &reader) {
    // Exactly seven counts are read, with no length in front of them. A different number would
    // shift the reading of the message.
    std::uint16_t counts[7];
    for (std::uint16_t &count : counts)
        count = reader.PopRef<std::uint16_t>();
    player().SetPlotCompetitionDoneNum(counts);
    CPlayerObserver::tell(&CPlayerObserver::onPlotCompetitionCounted);
}

static void Recv_NGL_SevenDay(Reader &reader) {
    CSevenDayUIData &carnival = CSevenDayUIData::getInstance();
    carnival.setCDTime(reader.PopRef<std::int32_t>());
    // Here the place in the list is the type, counted from 1: the values 4 and 9 become the
    // progress of type 1 and type 2.
    reader.PopList<std::uint8_t, std::int32_t>(
        [&, type = 1](int progress) mutable { carnival.setSevenDayTypeProgressFromSever(type++, progress); });
    // The rows also count from 1, and any byte other than zero means that the reward was received.
    // A row left out of the middle would shift all the flags behind it.
    reader.PopList<std::uint8_t, std::uint8_t>(
        [row = 1](bool isReceived) mutable { tables().SetSevenDayBaseDataRewardFlag(row++, isReceived); });
}

static void Recv_NGL_BattleValueActivity(Reader &reader) {
    g_nBattleValueActivityTime = reader.PopRef<std::int32_t>();
    // The list holds only the ids of finished awards; flags of others aren't touched here.
    reader.PopList<std::uint16_t, std::uint16_t>([](int id) { tables().SetBattleValueFinishedAwardFlag(id); });
    CPlayerObserver::tell(&CPlayerObserver::onBattleValueActivityChanged);
}

static void Recv_NGL_LimitActivity(Reader &reader) {
    CLimitUiData &activities = CLimitUiData::getInstance();
    // The sequence is built anew in the order of the records; without this a repeated message
    // would add to the old one.
    activities.ClearSequence();
    reader.PopList<std::uint8_t, _SSCTimeLimitActivityProgress>([&](const _SSCTimeLimitActivityProgress &activity) {
        // This is raised by a record, so an empty list doesn't raise it.
        activities.setShowActivityFlag(true);
        activities.addLimitSequence(activity.kind);
        activities.setLimitProgress(activity.kind, activity.progress);
        activities.setLimitCDTime(activity.kind, activity.coolDown);
    });
    // The second list gives bare reward ids, so the activity kind that each belongs to is looked
    // up in the tables.
    reader.PopList<std::uint8_t, std::uint16_t>(
        [&](int rewardId) { activities.setRewardReceived(tables().GetLimitTypeByID(rewardId), rewardId); });
    CPlayerObserver::tell(&CPlayerObserver::onLimitActivitiesChanged);
}

// --- Versions

static void Recv_NGL_Version(Reader &reader) {
    const auto &version = reader.PopRef<_SLoginUpdateVerInfo>();
    // The fields are made into strings first, because the log and the call below take texts that
    // end in a null. Both strings live until that call returns.
    const std::string text = fieldText(version.text), secondText = fieldText(version.secondText);
    orvel2d::CCLog("Recv_NGL_Version[%d]", int(version.updates));
    orvel2d::CCLog("Recv_NGL_Version[%s]", text.c_str());
    orvel2d::CCLog("Recv_NGL_Version[%s]", secondText.c_str());
    onUpdateResourceResult(version.updates, text.c_str(), secondText.c_str());
}

// The handlers above are static and are reached only through this table, so a new one does nothing
// until it has a row here.
static constexpr MessageHandler kHandlers[] = {
    {kActivityAttempts, Recv_NGL_ActivityInfo},
    {kMoneyChanged, Recv_NGL_Money},
    {kSweepRunDrops, Recv_NGL_RunDrops},
    {kSkillPointsChanged, Recv_NGL_SkillPoints},
    {kStaminaChanged, Recv_NGL_Stamina},
    {kAchievementsTaken, Recv_NGL_AchieveBits},
    {kGoodsBought, Recv_NGL_PkShopBuyTimes},
    {kVersionVerdict, Recv_NGL_Version},
    {kCrazyAdventureState, Recv_NGL_AdventureInfo},
    {kStarRewardsTaken, Recv_NGL_BattleLvReward},
    {kGuideFinished, Recv_NGL_GuideStep},
    {kPlotCompetitionCounts, Recv_NGL_PlotCompetition},
    {kCarnivalState, Recv_NGL_SevenDay},
    {kBattleValueActivityState, Recv_NGL_BattleValueActivity},
    {kLimitActivityState, Recv_NGL_LimitActivity},
};
static const MessageTable s_table(kHandlers);
