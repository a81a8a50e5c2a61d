#include "standin/shared/Role.h"

#include "standin/Player.h"
#include "standin/Tables.h"

#include <algorithm>
#include <ctime>

namespace standin {

std::uint64_t idOf(const std::string &name) {
    std::uint64_t id = 0xCBF29CE484222325;
    for (const unsigned char c : name)
        id = (id ^ c) * 0x100000001B3;
    return id;
}

static constexpr int kSecondsForAPoint = 5 * 60;

void countStamina(Role &role, std::int64_t now) {
    const std::int64_t points = std::max<std::int64_t>(now - role.staminaTime, 0) / kSecondsForAPoint;
    const int limit = int(table("PlayerBaseData").at(role.level)["staminaLimit"]);
    if (role.stamina + points < limit) {
        role.stamina += int(points);
        role.staminaTime += points * kSecondsForAPoint;
    } else {
        role.stamina = std::max(role.stamina, limit);
        role.staminaTime = now;
    }
}

int secondsToStamina(const Role &role, std::int64_t now) {
    return kSecondsForAPoint - int((now - role.staminaTime) % kSecondsForAPoint);
}

Today &today(Player &player) {
    const std::time_t now = player.now();
    std::tm local{};
    localtime_r(&now, &local);
    const std::int64_t day = local.tm_year * 366 + local.tm_yday;
    Today &today = player.part<Today>();
    if (today.day != day)
        today = {.day = day};
    return today;
}

} // namespace standin
