/*
 * Gives a role its id, keeps its state bits and writes its fields into the player record. The bits
 * share one number in Role and are reached through hasFlag and setFlag; a hook clears the daily
 * ones when a day begins.
 */
#include "standin/shared/Role.h"

#include "standin/Hooks.h"

namespace standin {

std::uint64_t idOf(const std::string &name) {
    // This is the 64-bit FNV-1a hash. The bytes are taken as unsigned, or names beyond ASCII would
    // get other ids where char is signed.
    std::uint64_t id = 0xCBF29CE484222325;
    for (const unsigned char c : name)
        id = (id ^ c) * 0x100000001B3;
    return id;
}

// A file that names no id goes by the role's name. Who has no role yet has the id that it will get.
std::uint64_t roleIdOf(Player &player) {
    const Role &role = player.part<Role>();
    if (role.id != 0)
        return role.id;
    const auto &[account, serverId, file] = player.seat();
    return idOf(role.name.empty() ? account + "/" + std::to_string(serverId) : role.name);
}

bool hasFlag(Player &player, Flag flag) {
    return player.part<Role>().flags >> int(flag) & 1;
}

void setFlag(Player &player, Flag flag, bool isSet) {
    // Flips the bit only where it differs, so setting a flag twice leaves it set.
    if (hasFlag(player, flag) != isSet)
        player.part<Role>().flags ^= 1u << int(flag);
}

static void clearDailyFlags(Player &player) {
    using enum Flag;
    for (const Flag flag :
         {SignInAwardTaken, LoginAwardTaken, MonthCardAwardTaken, PrayedAtNoon, PrayedInTheEvening, AdventureLost})
        setFlag(player, flag, false);
}

static void writeRole(Player &player, Payload &record) {
    const Role &role = player.part<Role>();
    // Takes the id from roleIdOf, since the field itself may be 0.
    record.at(0).u64(roleIdOf(player)).text(role.name, 24).u8(role.gender).u16(role.level).i32(player.now());
    record.at(43).i32(role.experience);
    record.at(85).u16(role.guideStep);
    record.at(112).u64(role.flags);
    record.at(158).i32(role.lastPlot);
    record.at(190).u16(role.lastFunction);
    record.at(197).u16(role.vipLevel);
    record.at(737).i32(role.created);
}

static const DayBegins s_dayBegins(clearDailyFlags);
static const RecordFields s_recordFields(writeRole);

} // namespace standin
