/*
 * Finds heroes by code, line, slot or worn piece, makes new ones and packs them into records. All
 * the searches go through first, which returns a pointer into the vector all; adding a hero may
 * move that vector, so such pointers and references mustn't be kept across add.
 */
#include "standin/shared/Heroes.h"

#include <algorithm>

namespace standin {

int lineOf(int heroId) {
    // The forms of a line have consecutive ids in order of quality: 10103 with quality 3 gives
    // 10101.
    return heroId - table("HeroBaseData").at(heroId)["quality"] + 1;
}

std::vector<int> heroLines() {
    std::vector<int> lines;
    for (const TableRow &row : table("HeroBaseData").rows())
        if (row["quality"] == 1 && row["breaksThrough"] && row.id() != kCaptainsLine)
            lines.push_back(row.id());
    return lines;
}

Hero &Heroes::add(int id) {
    return all.emplace_back(Hero{.id = id, .code = ++lastCode});
}

static Hero *first(std::vector<Hero> &heroes, auto fits) {
    const auto found = std::ranges::find_if(heroes, fits);
    return found == heroes.end() ? nullptr : &*found;
}

Hero &Heroes::hero(std::uint64_t code) {
    Hero *found = first(all, [code](const Hero &hero) { return hero.code == code; });
    require(found, Refusal::NoSuchHero);
    return *found;
}

Hero *Heroes::ofLine(int heroId) {
    return first(all, [line = lineOf(heroId)](const Hero &hero) { return lineOf(hero.id) == line; });
}

Hero *Heroes::inSlot(int slot) {
    return first(all, [slot](const Hero &hero) { return hero.slot == slot; });
}

Hero *Heroes::wearing(std::uint64_t equipCode) {
    return first(all, [equipCode](const Hero &hero) {
        // A code of 0 is an empty place, and without this check would match a hero who has one.
        return equipCode != 0 && std::ranges::count(hero.equips, equipCode) > 0;
    });
}

Payload heroRecord(const Hero &hero) {
    Payload record(67);
    record.u16(hero.id).u64(hero.code).u8(hero.step).u16(hero.promotion).u16(hero.promotionPoints);
    // The fields so far take 19 bytes; skills begin at 27, and 8 bytes of them with 32 of
    // equipment fill the 67.
    record.u16(hero.level).u16(hero.slot).at(27);
    for (const int level : hero.skills)
        record.u16(level);
    for (const std::uint64_t equip : hero.equips)
        record.u64(equip);
    return record;
}

} // namespace standin
