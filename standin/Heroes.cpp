/*
 * Numbers new heroes with a running code and writes a hero's 67-byte record.
 */
#include "standin/Heroes.h"

namespace standin {

Hero &Heroes::add(int id) {
    Hero hero;
    hero.id = id;
    hero.code = ++lastCode;
    return all.emplace_back(hero);
}

// Bytes that at() jumps over, such as 11 to 14, stay zero.
Payload heroRecord(const Hero &hero) {
    Payload record(67);
    record.u16(hero.id).u64(hero.code).u8(hero.step).at(15).u16(hero.level).u16(hero.slot).at(27);
    for (const int level : hero.skills)
        record.u16(level);
    return record;
}

} // namespace standin
