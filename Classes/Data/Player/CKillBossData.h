#pragma once

#include "Classes/NetWork/PlayerRecords.h"

namespace Dunmarrow {

// How the player stands in the fight of all against the boss.
class CKillBossData {
public:
    static CKillBossData &getInstance();

    void setSelfInfo(const void *record); // GameNet::_SKillBossSelfInfo
    const GameNet::_SKillBossSelfInfo *getSelfInfo() const { return &m_record; }
    const char *getFirstHurtName() const { return m_record.firstHurtName; }
    const char *getKillBossName() const { return m_record.killerName; }
    int getSelfRank() const { return m_record.rank; }
    int getSelfHurtValue() const { return m_record.damage; }
    int getRankGold() const; // that the damage brings

    // After a fight the player has to wait.
    void setReviveTime(int seconds) { m_record.reviveSeconds = seconds; }
    int getReviveTime() const { return m_record.reviveSeconds; }
    bool IsReviveTimeIng() const { return m_record.reviveSeconds > 0; }
    void UpdateTime(int seconds);

private:
    GameNet::_SKillBossSelfInfo m_record{};
};

} // namespace Dunmarrow

void tickKillBossData(int seconds);
