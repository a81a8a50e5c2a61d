#pragma once

#include "Classes/NetWork/PlayerRecords.h"

#include <cstdint>

namespace Dunmarrow {

struct SEquipBaseData;
struct SHeroBaseData;

namespace Data {

// Fragments from which a hero or a piece of equipment is made. Those of a hero serve all forms of its line.
class CDebrisItem {
public:
    // Adds to the player's pile, or makes it. Fragments of what the tables don't know are left out.
    static void CreateOrAddDebris(const GameNet::SSAwardItem &award);

    int GetDebrisType() const { return m_record.kind; }
    const SHeroBaseData *GetDebrisHeroBase() const; // the line's first form
    const SEquipBaseData *GetDebrisEquipBase() const;
    int GetDebrisPileNum() const { return m_record.count; }
    // With 0 or less the player loses the pile: it is gone when this returns. More than 65535 don't fit.
    void SetDebrisPileNum(int count);

    int GetComposeNum() const; // fragments that it takes
    bool IsEnough() const { return m_record.count >= GetComposeNum(); }
    std::int64_t GetDebrisSortKey() const;

private:
    CDebrisItem(const GameNet::SSCDebris &record, const SHeroBaseData *hero, const SEquipBaseData *equip)
        : m_record(record), m_hero(hero), m_equip(equip) {}

    GameNet::SSCDebris m_record;
    const SHeroBaseData *m_hero; // one of the two is set
    const SEquipBaseData *m_equip;
};

} // namespace Data
} // namespace Dunmarrow
