/*
 * Holds the single record of the player's boss fight, taken over whole from the server and then
 * counted down by the tick.
 */
#include "Classes/Data/Player/CKillBossData.h"

#include "Classes/Data/Player/countDown.h"

#include <algorithm>
#include <cstring>
#include <iterator>

namespace Dunmarrow {

CKillBossData &CKillBossData::getInstance() {
    static CKillBossData s_data;
    return s_data;
}

void CKillBossData::setSelfInfo(const void *record) {
    // The source must hold at least a full record. The last byte of both names is then zeroed,
    // since they are read as C strings.
    std::memcpy(&m_record, record, sizeof(m_record));
    m_record.damage = std::max(m_record.damage, 0);
    *std::rbegin(m_record.firstHurtName) = '\0';
    *std::rbegin(m_record.killerName) = '\0';
}

int CKillBossData::getRankGold() const {
    // Fractions are dropped: 1999 damage brings 99.
    return static_cast<int>(m_record.damage * 0.05);
}

void CKillBossData::UpdateTime(int seconds) {
    m_record.reviveSeconds = countDown(m_record.reviveSeconds, seconds);
}

} // namespace Dunmarrow

void tickKillBossData(int seconds) {
    Dunmarrow::CKillBossData::getInstance().UpdateTime(seconds);
}
