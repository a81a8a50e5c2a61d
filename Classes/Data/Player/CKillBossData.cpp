#include "Classes/Data/Player/CKillBossData.h"

#include <cstring>
#include <iterator>

namespace Dunmarrow {

CKillBossData &CKillBossData::getInstance() {
    static CKillBossData s_data;
    return s_data;
}

void CKillBossData::setSelfInfo(const void *record) {
    std::memcpy(&m_record, record, sizeof(m_record));
    *std::rbegin(m_record.firstHurtName) = '\0';
    *std::rbegin(m_record.killerName) = '\0';
}

int CKillBossData::getRankGold() const {
    return static_cast<int>(m_record.damage * 0.05);
}

void CKillBossData::UpdateTime(float dt) {
    m_clock += dt;
    if (m_clock <= 1)
        return;
    m_clock = 0;
    if (m_record.reviveSeconds > 0)
        m_record.reviveSeconds -= 1;
}

} // namespace Dunmarrow

void tickKillBossData(float dt) {
    Dunmarrow::CKillBossData::getInstance().UpdateTime(dt);
}
