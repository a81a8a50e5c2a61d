/*
 * Puts together random names and picks random talks. While the rows are read, each rowRead gathers
 * what the picks need: name parts by kind, and counts that tell where a group of talks begins. The
 * talk picks work on places in the table, so they rely on the order of its rows.
 */
#include "Classes/Data/Tables/RoleTables.h"

#include "Classes/Common/TextTools.h"
#include "platform/Chance.h"

#include <cstdio>

namespace Dunmarrow {

void CRoleNameBaseData::readBuffer() {
    readRows([](auto &cells, SRoleNameData &row) { cells(row.kind, row.part); });
}

void CRoleNameBaseData::rowRead(SRoleNameData &row) {
    // An unknown kind is reported and left out; a row without a part is left out silently.
    if (row.kind < 1 || row.kind > 3)
        gameLog::assertInfo("role name base data error!", "readBuffer", __LINE__);
    else if (row.part)
        m_parts[row.kind - 1].push_back(row.part);
}

const char *CRoleNameBaseData::GetRoleNameBase() const {
    static char s_name[64];
    const auto &[surnames, otherNames, givenNames] = m_parts;
    // A name takes one part of kind 1 and one of kind 3, so both lists need an entry. Otherwise
    // the sizes of the three lists are logged and returned as the name.
    if (surnames.empty() || givenNames.empty()) {
        std::snprintf(s_name, sizeof(s_name), "X:%zu,M:%zu,W:%zu", surnames.size(), otherNames.size(),
                      givenNames.size());
        logTipsFormat("GetRoleNameBase", __LINE__, "[ORVEL]: ERROR: %s", s_name);
        return s_name;
    }
    const char *surname = surnames[platform::Chance::below(int(surnames.size()))];
    const char *givenName = givenNames[platform::Chance::below(int(givenNames.size()))];
    const int length = std::snprintf(s_name, sizeof(s_name), "%s%s", surname, givenName);
    int checked, broken;
    // snprintf returns the full length, so 64 or more means that the name was cut to 63 bytes,
    // perhaps inside a letter of several bytes.
    if (length >= static_cast<int>(sizeof(s_name)) && !isValidUtf8(s_name, checked, broken))
        s_name[broken] = '\0'; // no half letter at the end
    return s_name;
}

// Ids from here on belong to bands of levels.
static constexpr int kFirstBandId = 300;

CRoleTalkData::CRoleTalkData() {}

void CRoleTalkData::readBuffer() {
    readRows([](auto &cells, SRoleTalkData &row) {
        cells(row.id, row.gender, row.firstId, row.lastId, row.minLevel, row.maxLevel, row.soundId, row.text);
    });
}

void CRoleTalkData::rowRead(SRoleTalkData &row) {
    // Both counts double as places: m_lowIds is where id 300 stands, m_specialLevels where the
    // general talks begin.
    m_lowIds += row.id < kFirstBandId;
    m_specialLevels += row.minLevel != 1 || row.maxLevel != 100;
    if (row.gender == 0 || row.gender == 1)
        m_genders[row.gender] += 1;
}

const SRoleTalkData *CRoleTalkData::GetRoleTalkByGenderAndLvl(int gender, int level) const {
    const int position = pickPosition(gender, level);
    const SRoleTalkData *talk = rowAt(position, 0);
    return talk ? talk : rowAt(0, 0);
}

// Below 0 where there is nothing to pick from.
static int pickFrom(std::int64_t first, std::int64_t count) {
    return count > 0 ? static_cast<int>(first + platform::Chance::below(int(count))) : -1;
}

int CRoleTalkData::pickPosition(int gender, int level) const {
    // Three times in four the gender decides. Of the remaining quarter, three in four go by level
    // and the rest take a general talk.
    if (platform::Chance::below(4) != 0) {
        if (gender == 1)
            return pickFrom(0, m_genders[1]);
        // The talks of gender 0 follow directly on those of gender 1, so the count of the latter
        // is their first place.
        return gender == 0 ? pickFrom(m_genders[1], m_genders[0]) : 0;
    }
    if (platform::Chance::below(4) != 0) {
        const auto bands = rows().subspan(m_lowIds);
        // General rows match levels 1 to 100 as well; they must come last, or they would be found
        // before the proper band.
        const auto band = std::ranges::find_if(
            bands, [level](const SRoleTalkData &row) { return row.minLevel <= level && level <= row.maxLevel; });
        if (band == bands.end())
            return 0;
        // Turns ids into places. With 120 low ids, a band from 310 to 314 starts at 120 + 310 -
        // 300 = 130 and has 5 talks, at places 130 to 134.
        return pickFrom(std::int64_t{m_lowIds} + band->firstId - kFirstBandId,
                        std::int64_t{band->lastId} - band->firstId + 1);
    }
    return pickFrom(m_specialLevels, GetBaseDataNum() - m_specialLevels);
}

} // namespace Dunmarrow
