#include "standin/shared/Heroes.h"

#include "standin/Tables.h"

#include <numeric>

namespace standin {

Hero &Heroes::add(int id) {
    Hero hero;
    hero.id = id;
    hero.code = ++lastCode;
    return all.emplace_back(hero);
}

Payload heroRecord(const Hero &hero) {
    Payload record(67);
    record.u16(hero.id).u64(hero.code).u8(hero.step).at(15).u16(hero.level).u16(hero.slot).at(27);
    for (const int level : hero.skills)
        record.u16(level);
    for (const std::uint64_t equip : hero.equips)
        record.u64(equip);
    return record;
}

int battleValue(const Hero &hero) {
    const TableRow &row = table("HeroBaseData").at(hero.id);
    const auto prop = [&](int index) {
        return row.value("props", 2 * index) + row.value("props", 2 * index + 1) * (hero.level - 1);
    };
    const int skillLevels = std::accumulate(hero.skills.begin(), hero.skills.end(), 0);
    return int(prop(0) / 20 + prop(1) + prop(2) * 2 + row["criticalDamage"] * 100) + 10 * skillLevels;
}

Payload heroSummaries(const std::vector<Hero> &heroes, int places) {
    Payload summaries(7 * places);
    for (const Hero &hero : heroes)
        if (hero.slot >= 0 && hero.slot < places)
            summaries.at(7 * hero.slot).u16(hero.id).u8(hero.step).i32(battleValue(hero));
    return summaries;
}

} // namespace standin
