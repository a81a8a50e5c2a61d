#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

// How the game behaves where it is published: Platform.json names the platform, localization/config.json holds the
// rest. Read once at start; what a file doesn't give keeps the value that stands here or, without one, 0.

// Platform.json
extern std::string PlatformName;
extern std::int32_t g_nUseHost; // not 0: the login server is reached by its host name

// The login servers, tried in turn.
struct SLoginServerAddress {
    char Ip[32];
    char host[32];
    std::uint16_t Port;
};
extern std::array<SLoginServerAddress, 2> LoginServerAddress;
extern std::string ServerKey;      // opens the key record that every connection begins with
extern std::int32_t g_nPlatformId; // 0 for a platform that "PlatformInfo" doesn't know

extern std::string BlackFont;
extern bool MultiPlatformKey;
extern std::vector<std::string> PlatformSetNames;
extern std::int32_t FreshmanStatus; // the novice guide runs while it is not 0; 1 without the key
extern std::int32_t KillBossMissionID;
extern std::int32_t EliteMissionIDBegin;
extern std::int32_t EliteMissionIDEnd;
extern std::int32_t g_iMoneyExchangeDiamandRate; // 500 without the key

struct SFestivalLimt {
    std::int64_t BeginTimesTamp;
    std::int64_t EndTimesTamp;
    std::int32_t ChallengeID;
    std::int32_t ChallengeTime;
};
extern SFestivalLimt FestivalLimt;

namespace Dunmarrow {

struct SQQ_Join_Group {
    char Id[16];
    char key[64];
};

} // namespace Dunmarrow
extern std::map<std::string, Dunmarrow::SQQ_Join_Group> QQJoinGroups; // "QQ1" and "QQ2"

// By kind of buff: the battle shows an icon for it when not 0.
extern std::array<std::int32_t, 20> BuffShowStatus;

// The player's level from which a feature is open.
struct SLevelFunctionLimit {
    std::int32_t Open_Achievement;
    std::int32_t Open_HeroEvo;
    std::int32_t Open_Friend;
    std::int32_t Open_Augury;
    std::int32_t Open_SaoDang;
    std::int32_t Open_MateialForEvo;
    std::int32_t Open_GoldWar;
    std::int32_t Open_Arena;
    std::int32_t Open_EquipRefine;
    std::int32_t Open_FightEnd;
    std::int32_t Open_Wizard;
    std::int32_t Open_Treasure;
    std::int32_t Open_Crazy;
    std::int32_t Open_HeroShenGe;
    std::int32_t Open_KillBoss;
    std::int32_t Open_GetHero;
    std::int32_t Open_QTE;
    std::int32_t Open_Auto_Tap;
    std::int32_t Open_TuPo;
    std::int32_t Open_Bench_Mode;
    std::int32_t Open_AllianceEvent;
};
extern SLevelFunctionLimit LevelFunctionLimit;

extern std::int32_t QTE_Tap_Enable;

// Factors; the file gives percent.
struct SHeroScale {
    float Hero_scale;
    float Hero_Captain;
};
extern SHeroScale HeroScale;

// Intervals are seconds.
struct SChatLimits {
    std::int32_t ChatWorldInterval = 10;
    std::int32_t ChatGuildInterval = 30;
    std::int32_t ChatWorldLevelLimit = 20;
    std::int32_t ChatWorldChargeLimit = 200;
    std::int32_t ChatWorldDuplicateCount = 5;
    std::int32_t ChatWorldDuplicateInterval = 60;
    std::int32_t ChatWorldDuplicatedLimitInterval = 60;
    std::int32_t ChatWorldDuplicatedLimitSlice = 1800;
};
extern SChatLimits Chat;

void readPlatformConfig();
