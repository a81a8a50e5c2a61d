/*
 * Stores the rankings by type and answers for the current one. The type is set first; then records
 * are added one by one and read by index. For the arena, count and records come from
 * CCompetitionRankData, and the player's own value is fetched from the model that counts it.
 */
#include "Classes/Data/Player/CRankListData.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CrazyAdventure.h"

namespace Dunmarrow {

using GameNet::SRankBaseInfo;

CRankListData &CRankListData::getInstance() {
    static CRankListData s_rankings;
    return s_rankings;
}

// The current type falls back to 0 as well, so setRankType() has to come before the next
// setRankData().
void CRankListData::clearAllRankData() {
    *this = {};
    CCompetitionRankData::getInstance().clearAreanRank();
}

void CRankListData::clearRankData(int type) {
    if (type >= 1 && type < kTypes)
        m_rankings[type].records.clear();
    else
        logAssert();
}

void CRankListData::setRankType(int type) {
    if (type >= 0 && type < kTypes)
        m_type = type;
    else
        logAssert();
}

void CRankListData::setRankData(const SRankBaseInfo &record) {
    constexpr std::size_t kMostRecords = 20;
    // Without a type nothing is stored, so slot 0 stays empty and getRankNum() gives 0 for it.
    // Records after the twentieth are dropped silently.
    if (m_type == 0)
        logAssert();
    else if (current().records.size() < kMostRecords)
        m_rankings[m_type].records.push_back(record);
}

int CRankListData::getRankNum() const {
    return m_type == ArenaRanks ? CCompetitionRankData::getInstance().getAreanRankNum()
                                : static_cast<int>(current().records.size());
}

// A pointer into m_rankings holds only until that list grows or is cleared.
const SRankBaseInfo *CRankListData::getRankInfo(int index) const {
    if (index < 0 || index >= getRankNum())
        return nullptr;
    return m_type == ArenaRanks ? &CCompetitionRankData::getInstance().getAreanRankInfo(index)
                                : &current().records[index];
}

std::uint32_t CRankListData::getSelfRankValue() const {
    const Data::CPlayer &player = Data::CPlayer::getInstance();
    switch (m_type) {
    case BattleValueRanks:
        return player.GetDeckBattleValue();
    case MissionStarRanks:
        return CGmameResetBuyTimesData::getInstance().GetTotalStarNum();
    case ArenaRanks:
        return player.getHonor();
    case WizardRanks:
        return player.GetScore();
    case CrazyAdventureRanks:
        return CCrazyAdventureData::getInstance().getOwnStarNum();
    case BossRanks:
        return CKillBossData::getInstance().getSelfHurtValue();
    default:
        return 0;
    }
}

} // namespace Dunmarrow
