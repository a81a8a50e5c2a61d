/*
 * Fills the platform's globals from two JSON files through SettingsObject. readPlatformConfig
 * takes the platform's name from the first, then hands sections of the second to small readers. A
 * key that is absent or of the wrong type leaves its global untouched, and an absent section
 * behaves like one without keys. The name leads to g_nPlatformId, which in turn selects the list
 * of login servers, so that order must stay.
 */
#include "Classes/Common/PlatformConfig.h"

#include "Classes/Common/SettingsObject.h"

#include <string_view>
#include <utility>

std::string PlatformName;
std::int32_t g_nUseHost = 0;

std::array<SLoginServerAddress, 2> LoginServerAddress{};
std::string ServerKey = "7K4M9P5";
std::int32_t g_nPlatformId = 0;

std::string BlackFont;
bool MultiPlatformKey = false;
std::vector<std::string> PlatformSetNames;
std::int32_t FreshmanStatus = 1;
std::int32_t KillBossMissionID = 0;
std::int32_t EliteMissionIDBegin = 0;
std::int32_t EliteMissionIDEnd = 0;
std::int32_t g_iMoneyExchangeDiamandRate = 500;
SFestivalLimt FestivalLimt{};
std::map<std::string, Dunmarrow::SQQ_Join_Group> QQJoinGroups;
std::array<std::int32_t, 20> BuffShowStatus{};
SLevelFunctionLimit LevelFunctionLimit{};
std::int32_t QTE_Tap_Enable = 0;
SHeroScale HeroScale{};
SChatLimits Chat;

// By kind of buff.
static constexpr std::array kBuffKeys{
    "Buff_None",          "Buff_AttackPowerVary",    "Buff_DefencePowerVary",  "Buff_AttackSpeedVary",
    "Buff_RestoreHP_Inc", "Buff_ShieldHP_Inc",       "Buff_RageVary",          "Buff_CriticalPowerVary",
    "Buff_CallGhost_Inc", "Buff_HurtHP_Inc",         "Buff_DizzyPower_Inc",    "Buff_SilentPower_Inc",
    "Buff_Rebound_Inc",   "Buff_Expose_Inc",         "Buff_Violent_Inc",       "Buff_SeriousInjury_Inc",
    "Buff_BloodFury_Inc", "Buff_BlockRating_Change", "Buff_BlockValue_Change", "Buff_DamageRate_Change"};
// The kind of buff is the index into both arrays, and the loop in readPlatformConfig runs over the
// keys, so a key too many would write past the end. Only the lengths are compared here; the order
// of the keys is not.
static_assert(kBuffKeys.size() == std::tuple_size_v<decltype(BuffShowStatus)>);

static void readFeatures(const SettingsObject &limits) {
    SLevelFunctionLimit &levels = LevelFunctionLimit;
    limits.read("Open_Achievement", levels.Open_Achievement);
    limits.read("Open_HeroEvo", levels.Open_HeroEvo);
    limits.read("Open_Friend", levels.Open_Friend);
    limits.read("Open_Augury", levels.Open_Augury);
    limits.read("Open_SaoDang", levels.Open_SaoDang);
    limits.read("Open_MateialForEvo", levels.Open_MateialForEvo);
    limits.read("Open_GoldWar", levels.Open_GoldWar);
    limits.read("Open_Arena", levels.Open_Arena);
    limits.read("Open_EquipRefine", levels.Open_EquipRefine);
    limits.read("Open_FightEnd", levels.Open_FightEnd);
    limits.read("Open_Wizard", levels.Open_Wizard);
    limits.read("Open_Treasure", levels.Open_Treasure);
    limits.read("Open_Crazy", levels.Open_Crazy);
    limits.read("Open_HeroShenGe", levels.Open_HeroShenGe);
    limits.read("Open_KillBoss", levels.Open_KillBoss);
    limits.read("Open_GetHero", levels.Open_GetHero);
    limits.read("Open_QTE", levels.Open_QTE);
    limits.read("Open_Auto_Tap", levels.Open_Auto_Tap);
    limits.read("Open_TuPo", levels.Open_TuPo);
    limits.read("Open_Bench_Mode", levels.Open_Bench_Mode);
    limits.read("Open_AllianceEvent", levels.Open_AllianceEvent);
}

static void readFestival(const SettingsObject &festival) {
    festival.read("BeginTimesTamp", FestivalLimt.BeginTimesTamp);
    festival.read("EndTimesTamp", FestivalLimt.EndTimesTamp);
    festival.read("ChallengeID", FestivalLimt.ChallengeID);
    festival.read("ChallengeTime", FestivalLimt.ChallengeTime);
}

static void readChat(const SettingsObject &chat) {
    chat.read("ChatWorldInterval", Chat.ChatWorldInterval);
    chat.read("ChatGuildInterval", Chat.ChatGuildInterval);
    chat.read("ChatWorldLevelLimit", Chat.ChatWorldLevelLimit);
    chat.read("ChatWorldChargeLimit", Chat.ChatWorldChargeLimit);
    chat.read("ChatWorldDuplicateCount", Chat.ChatWorldDuplicateCount);
    chat.read("ChatWorldDuplicateInterval", Chat.ChatWorldDuplicateInterval);
    chat.read("ChatWorldDuplicatedLimitInterval", Chat.ChatWorldDuplicatedLimitInterval);
    chat.read("ChatWorldDuplicatedLimitSlice", Chat.ChatWorldDuplicatedLimitSlice);
}

static void readPercent(const SettingsObject &object, const char *key, float &factor) {
    // A local takes the number, so that a missing key leaves the factor alone. Dividing by 100.f
    // keeps the fraction: 85 becomes 0.85, where whole numbers would give 0.
    std::int32_t percent = 0;
    if (object.read(key, percent))
        factor = percent / 100.f;
}

static void readGroups(const SettingsObject &groups) {
    for (const char *name : {"QQ1", "QQ2"}) {
        const SettingsObject group = groups.object(name);
        if (!group)
            continue;
        // Reached only for a group that the file has, since operator[] adds the entry. A new
        // record is all zeros, so a text that is missing or too long leaves an empty field.
        Dunmarrow::SQQ_Join_Group &record = QQJoinGroups[name];
        group.read("key", record.key);
        group.read("Id", record.Id);
    }
}

static void readSwitches(const SettingsObject &config) {
    config.read("BlackFont", BlackFont);
    config.read("ServerKey", ServerKey);
    // The file gives a number, of which 1 alone means yes; 0 or 2 turns the switch off, and a
    // missing key leaves it as it was.
    std::int32_t isMultiPlatform = 0;
    if (config.read("MultiPlatformKey", isMultiPlatform))
        MultiPlatformKey = isMultiPlatform == 1;
    if (MultiPlatformKey)
        PlatformSetNames = config.object("PlatformSet").keys();
    // Set anew before the read, so that a second reading without the key gives 1 and not the value
    // read before.
    FreshmanStatus = 1;
    config.read("FreshmanStatus", FreshmanStatus);
    config.read("KillBossMissionID", KillBossMissionID);
    config.read("EliteMissionIDBegin", EliteMissionIDBegin);
    config.read("EliteMissionIDEnd", EliteMissionIDEnd);
    config.read("MoneyExchangeDiamandRate", g_iMoneyExchangeDiamandRate);
}

static std::int32_t findPlatformId(const SettingsObject &config) {
    std::int32_t id = 0;
    for (const SettingsObject &platform : config.objects("PlatformInfo")) {
        std::string name;
        // The entry's name must begin with PlatformName, so the platform "abc" matches an entry
        // "abc_2" but not "ab". The first match ends the search, even where its PlatformID cannot
        // be read and id stays 0.
        if (platform.read("PlatformName", name) && name.starts_with(PlatformName)) {
            platform.read("PlatformID", id);
            break;
        }
    }
    return id;
}

// Those that don't fit into a record are left out, and so is what follows the second.
static void readLoginServers(const SettingsObject &config) {
    const char *list = "Ip_Port";
    // Here the fixed word is the longer side: PlatformName may be any leading part of it.
    if (g_nPlatformId == 0)
        list = std::string_view("neiwang").starts_with(PlatformName) ? "Ip_Port_neiwang" : "Ip_Port_unknown";
    auto next = LoginServerAddress.begin();
    for (const SettingsObject &entry : config.objects(list)) {
        // New and zeroed for each entry, so that nothing carries over from the one before.
        SLoginServerAddress address{};
        // Read at 32 bits, then tested against 16: 70000 or -1 drops the entry instead of being
        // cut to another port.
        std::int32_t port = 0;
        if (next == LoginServerAddress.end())
            return;
        // An absent key passes and leaves zeros; only a value that is present but unusable drops
        // the entry.
        const auto fits = [&](const char *key, auto &value) { return entry.read(key, value) || !entry.has(key); };
        if (fits("Ip", address.Ip) && fits("host", address.host) && fits("Port", port) &&
            std::in_range<std::uint16_t>(port)) {
            address.Port = static_cast<std::uint16_t>(port);
            *next++ = address;
        }
    }
}

void readPlatformConfig() {
    // Later steps refill these two only in some cases, so what an earlier call left has to go
    // first.
    PlatformSetNames.clear();
    QQJoinGroups.clear();
    const auto platform = SettingsObject::fromFile("Platform.json");
    if (!platform)
        return;
    const bool hasName = platform.read("PlatformName", PlatformName);
    platform.read("UseHost", g_nUseHost);

    const auto config = SettingsObject::fromFile("localization/config.json");
    // Without this file PlatformName and g_nUseHost may already be new, while the id and the login
    // servers keep what they had.
    if (!config)
        return;
    readSwitches(config);
    readFestival(config.object("FestivalLimt"));
    readGroups(config.object("Group_QQ"));
    const SettingsObject buffs = config.object("BuffShowStatus");
    for (std::size_t kind = 0; kind < kBuffKeys.size(); ++kind)
        buffs.read(kBuffKeys[kind], BuffShowStatus[kind]);
    readFeatures(config.object("LevelFunctionLimit"));
    config.object("Battle").read("QTE_Tap_Enable", QTE_Tap_Enable);
    const SettingsObject scale = config.object("HeroScale");
    readPercent(scale, "Hero_scale", HeroScale.Hero_scale);
    readPercent(scale, "Hero_Captain", HeroScale.Hero_Captain);
    readChat(config.object("Chat"));
    // Without a name there is nothing to look up, and the id stays as it was. It has to be settled
    // before readLoginServers picks its list.
    if (hasName)
        g_nPlatformId = findPlatformId(config);
    readLoginServers(config);
}
