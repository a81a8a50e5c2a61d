#pragma once

#include <cstddef>
#include <cstdint>

// The player and all belongings, as the game server sends it. Names and texts may fill their field to the last byte,
// without a zero: whoever keeps a record ends them.
namespace Dunmarrow::GameNet {

#pragma pack(push, 1)

struct SSCHero {
    static constexpr int kCombinations = 4;

    std::uint16_t id;
    std::uint64_t uniqueCode;
    std::uint8_t evolutionStep = 0;
    std::uint16_t rankUpLevel = 0;
    std::uint16_t rankUpExp = 0;
    std::uint16_t level = 1;
    std::int16_t position = -1;                     // in the formation; -1: none
    std::uint16_t combinations[kCombinations] = {}; // ids of the active ones; 0: none
    std::uint16_t skillLevels[4] = {};              // 0 counts as 1
    std::uint64_t equipUniqueCodes[4] = {};         // worn in the slots 1 to 4; 0: none
};

struct SSCEquip {
    std::uint16_t id;
    std::uint64_t uniqueCode;
    std::uint8_t unused10[2] = {};
    std::uint16_t level = 0;
    std::uint8_t refineLevel = 0;
};

struct SSCItem {
    std::uint16_t id;
    std::uint64_t uniqueCode;
    std::uint16_t count;
};

enum EAwardKind : std::uint8_t {
    AwardHero = 1,
    AwardItem = 2,
    AwardEquip = 3,
    AwardGold = 4,
    AwardStamina = 5,
    AwardDiamonds = 6,
    AwardHeroDebris = 7,
    AwardEquipDebris = 8,
    AwardBattleValue = 9,
    AwardExp = 10,
    AwardHonour = 11,
    AwardReputation = 12,
    AwardDonatePts = 13
};

// How many records of each kind a message of belongings holds, in the order hero, fragment, equipment, partner, item.
struct SSCItemInfo {
    std::uint16_t debris;
    std::uint16_t heroes;
    std::uint16_t equips;
    std::uint8_t partners;
    std::uint16_t items;
};

struct SSCPartnerObject {
    std::uint8_t unused[5];
};

// Fragments of a hero or of a piece of equipment.
struct SSCDebris {
    std::uint16_t id;
    std::uint8_t kind; // as of awards
    std::uint16_t count;
};

struct SSAwardItem {
    std::uint8_t kind = 0;
    std::uint16_t id = 0;
    std::int32_t count = 0;
    std::uint64_t uniqueCode = 0; // of a new hero, item or piece of equipment
};

// An award as the screens show it.
struct SShowRaiseHero : SSAwardItem {
    std::uint8_t isOwned = 0; // a hero of a line that the player had before

    void SetShowRaiseHeroData(const SSAwardItem &award, bool owned) { *this = {award, owned}; }
};
using SNetDropLottery = SShowRaiseHero; // from a summon

// A hero of another player.
struct SHeroSummary {
    std::uint16_t heroId; // 0: an empty place
    std::uint8_t evolutionStep;
    std::int32_t battleValue;
};

struct SSCFriendData {
    std::uint64_t roleId;
    char name[24];
    std::uint8_t gender;
    std::uint16_t level;
    SHeroSummary heroes[11];
    std::uint8_t canGiveStamina; // the player to this friend, today
    std::uint8_t staminaGift;    // from this friend: 0 none, 1 waits, 2 collected
};

struct SSAllianceApplicantData {
    std::uint64_t roleId;
    char name[24];
    std::uint8_t gender;
    std::uint16_t level;
    SHeroSummary heroes[17];
};

struct SSAllianceMemberData : SSAllianceApplicantData {
    std::uint8_t position = 0;       // EGuildPosition
    std::int32_t offlineSeconds = 0; // 0: online
    std::int32_t donateValue = 0;
};

struct SSAllianceData {
    std::uint32_t id; // 0: in no alliance
    char name[27];
    char notice[303];
    std::uint8_t icon;
    std::uint8_t level;
    std::int32_t exp;
    std::uint8_t joinState;
    std::uint16_t memberCount;
    std::int32_t points;
};

struct SMissionChallengeDataInfo {
    std::uint32_t missionId;
    std::uint8_t attempts; // used today, as the next
    std::uint8_t resets;
    std::uint8_t stars; // 0 to 3
};

struct _SSCActivityInfo {
    std::uint16_t activityId;
    std::uint8_t challenges;
    std::uint8_t resets;
};

struct _SKillBossSelfInfo {
    char firstHurtName[24]; // who hurt the boss most
    char killerName[24];
    std::int32_t rank;
    std::int32_t damage;
    std::uint8_t unused56[8];
    std::int32_t reviveSeconds;
};

// One drop of a battle.
struct SDropItem {
    std::uint8_t kind; // as of awards
    std::uint16_t id;
    std::int32_t count;
};

// A letter in the mail box, with what lies in it.
struct _SSCPresent_Login {
    std::uint64_t id;
    std::uint8_t unused8[24];
    char title[50];
    char text[100];
    SDropItem rewards[5]; // kind 0: none
    std::uint8_t unused217[35];
    std::int32_t time; // seconds since 1970
    std::uint8_t isReceived;
};

// Rewards for money spent, in groups that run one after another. Bit n of the last two stands for award n.
struct SChargeGroup {
    std::int32_t secondsToStart;
    std::int32_t secondsToEnd;
    std::uint32_t reached;
    std::uint32_t received;

    bool isRunning() const { return secondsToStart <= 0 && secondsToEnd > 0; }
};

struct STotalChargeGroup {
    SChargeGroup group;
    std::uint32_t unused16;
};

struct _SSCExtraCharge {
    SChargeGroup single[16];
    STotalChargeGroup total[8];
    std::uint8_t unused416[80];
};

struct SDailyTaskRecord {
    std::uint8_t progress[16]; // by type of task
    std::int32_t activityPoints;
    std::uint64_t received; // bit t: the task of type t; bit 63 - b: box b
};

struct SArenaChallenges {
    std::uint8_t used; // today, as the next
    std::uint8_t resets;
};

struct _SSCPlayerData {
    std::uint64_t roleId;
    char name[24];
    std::uint8_t gender;
    std::uint16_t level;
    std::int32_t serverTime;
    std::int32_t stamina;
    std::int32_t exp;
    std::int32_t gold;
    std::int64_t goldCoinRecord; // all gold ever gained
    std::int32_t diamonds;
    std::uint8_t unused63[4];
    std::uint8_t gmFlag;
    std::uint8_t bagEnlargements;
    std::uint8_t signInIndex;
    std::uint8_t loginAwardIndex;
    std::int32_t score;
    std::uint8_t unused75;
    std::int32_t freeSummonInterval; // seconds, as are all times
    std::int32_t freeSummonTime;     // to the next free summon for diamonds; -1: there is none
    std::uint8_t freeGoldSummons;
    std::uint16_t guideStep;
    std::uint8_t pkCount;
    std::int16_t pkScore;
    std::uint32_t growthGifts; // bit n: the reward of level 5 * n was received
    std::uint16_t firstChargeTag;
    std::int32_t honour;
    std::uint8_t monthCardDays;
    std::int32_t monthCardTime;
    SArenaChallenges arena;
    std::int32_t auguryTime;
    std::int8_t auguries; // left; on the wire, those made of ten
    std::uint32_t stateFlags;
    std::uint8_t unused116[4];
    std::uint8_t staminaPurchases;
    std::int32_t skillPoints;
    std::uint8_t skillPointPurchases;
    std::int32_t skillPointTime;
    std::int32_t staminaTime;
    std::uint8_t staminaGifts[2]; // given to friends, collected from them
    std::int32_t reputation;
    std::int32_t battleValue; // a currency
    std::uint8_t bossAttacks;
    std::uint8_t bossRevives;
    std::int32_t monstersKilled;
    std::int32_t arenaBattles;
    std::int32_t skillLevelUps;
    std::uint32_t shownPlotId;
    SDailyTaskRecord dailyTasks;
    std::uint16_t announcedFunction;
    std::uint32_t arenaRank;
    std::uint8_t wizardEntries;
    std::uint16_t vipLevel;
    std::uint16_t moneyProductTimes;
    std::int32_t charged;
    std::uint32_t vipGifts; // bit n: that of VIP level n was received
    std::uint16_t successiveChargeDays;
    std::uint8_t successiveChargeAwards; // received ones, as bits
    std::int32_t successiveChargeTime;
    std::uint8_t plotCompetitionAwards;
    std::int32_t plotCompetitionTime;
    std::uint8_t festivalChallenges;
    std::int32_t arenaCoolDown;
    std::int32_t paidDiamonds;
    std::uint32_t allianceId; // 0: none
    std::uint8_t allianceDonations;
    std::uint8_t allianceBoxes; // opened ones, as bits
    std::int32_t donationPoints;
    std::uint8_t isRechargeOpen;
    _SSCExtraCharge extraCharges;
    std::uint32_t createTime;
    std::uint32_t realCharge;
    std::int32_t chatForbidTime; // on the wire from now on, in the model the moment it ends
    std::int32_t chatForbidCount;
};

#pragma pack(pop)

static_assert(sizeof(SSCHero) == 67 && offsetof(SSCHero, position) == 17 && offsetof(SSCHero, equipUniqueCodes) == 35);
static_assert(sizeof(SSCEquip) == 15 && offsetof(SSCEquip, level) == 12);
static_assert(sizeof(SSCItem) == 12 && sizeof(SSCDebris) == 5 && sizeof(SSAwardItem) == 15 && sizeof(SDropItem) == 7);
static_assert(sizeof(SSCItemInfo) == 9 && sizeof(SSCPartnerObject) == 5 && sizeof(SShowRaiseHero) == 16);
static_assert(sizeof(_SSCPresent_Login) == 257 && offsetof(_SSCPresent_Login, time) == 252);
static_assert(sizeof(SSCFriendData) == 114 && offsetof(SSCFriendData, canGiveStamina) == 112);
static_assert(sizeof(SSAllianceApplicantData) == 154 && sizeof(SSAllianceMemberData) == 163);
static_assert(sizeof(SSAllianceData) == 347 && offsetof(SSAllianceData, icon) == 334);
static_assert(sizeof(SMissionChallengeDataInfo) == 7 && sizeof(_SSCActivityInfo) == 4);
static_assert(sizeof(_SKillBossSelfInfo) == 68 && sizeof(_SSCExtraCharge) == 496);
static_assert(sizeof(_SSCPlayerData) == 753);
static_assert(offsetof(_SSCPlayerData, diamonds) == 59 && offsetof(_SSCPlayerData, pkCount) == 87);
static_assert(offsetof(_SSCPlayerData, arena) == 105 && offsetof(_SSCPlayerData, stateFlags) == 112);
static_assert(offsetof(_SSCPlayerData, staminaGifts) == 134 && offsetof(_SSCPlayerData, dailyTasks) == 162);
static_assert(offsetof(_SSCPlayerData, arenaRank) == 192 && offsetof(_SSCPlayerData, vipGifts) == 205);
static_assert(offsetof(_SSCPlayerData, arenaCoolDown) == 222 && offsetof(_SSCPlayerData, allianceId) == 230);
static_assert(offsetof(_SSCPlayerData, extraCharges) == 241 && offsetof(_SSCPlayerData, createTime) == 737);

} // namespace Dunmarrow::GameNet
