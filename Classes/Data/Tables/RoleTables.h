#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>
#include <vector>

// Names for those who have none, and what the player's character has to say.

namespace Dunmarrow {

struct SRoleNameData {
    std::int32_t kind; // 1 a surname, 2 and 3 given names
    const char *part;
};

class CRoleNameBaseData : public CRowTable<SRoleNameData> {
public:
    // A name put together at random, in one buffer that the next call writes anew.
    const char *GetRoleNameBase() const;

protected:
    void readBuffer() override;
    void rowRead(SRoleNameData &row) override;

private:
    std::vector<const char *> m_parts[3]; // by kind
};

struct SRoleTalkData {
    std::int32_t id;
    std::int32_t gender;
    std::int32_t firstId, lastId; // the talks of a band of levels
    std::int32_t minLevel, maxLevel;
    std::int32_t soundId;
    const char *text;
};

// In this order stand: the talks of gender 1, those of gender 0, other ids below 300, ids from 300 without a gap. The
// general ones, for the levels 1 to 100, come last.
class CRoleTalkData : public CRowTable<SRoleTalkData> {
public:
    CRoleTalkData();

    // Picked at random; null only for an empty table.
    const SRoleTalkData *GetRoleTalkByGenderAndLvl(int gender, int level) const;

protected:
    void readBuffer() override;
    void rowRead(SRoleTalkData &row) override;

private:
    int pickPosition(int gender, int level) const;

    int m_lowIds = 0;        // below 300
    int m_specialLevels = 0; // rows that are not general
    int m_genders[2] = {};
};

} // namespace Dunmarrow
