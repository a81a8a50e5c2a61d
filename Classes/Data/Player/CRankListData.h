#pragma once

#include "Classes/NetWork/RankRecords.h"

#include <array>
#include <cstdint>
#include <vector>

enum RankType {
    BattleValueRanks = 1,
    MissionStarRanks,
    ArenaRanks,
    WizardRanks,
    CrazyAdventureRanks,
    BossRanks,
    AllianceRanks
};
enum RankAsker { RanksForPopup, RanksForRankList, RanksForBattleValueActivity };

namespace Dunmarrow {

// The server's rankings, the first 20 of each. One type is current: it is the one that is asked for, filled and shown.
// The arena keeps its ranking itself (CCompetitionRankData), and is asked for it; the alliances' has other records, and
// isn't here.
class CRankListData {
public:
    static constexpr int kTypes = AllianceRanks + 1; // 0 stands for none

    static CRankListData &getInstance();

    void clearAllRankData();      // the arena's ranking too
    void clearRankData(int type); // what is known of the player's own rank stays

    void setRankType(int type);
    int getRankType() const { return m_type; }

    // Of the current type.
    void setRankData(const GameNet::SRankBaseInfo &record); // the next of the list
    int getRankNum() const;
    const GameNet::SRankBaseInfo *getRankInfo(int index) const; // null outside
    void setSelfRank(int rank) { m_rankings[m_type].selfRank = rank; }
    int getSelfRank() const { return current().selfRank; }
    std::uint32_t getSelfRankValue() const;

    // The screen that has asked.
    void setRankListLayerType(RankAsker asker) { m_askedBy = asker; }
    bool isFromAllRankLayer() const { return m_askedBy == RanksForRankList; }
    bool isFromBattleValueLayer() const { return m_askedBy == RanksForBattleValueActivity; }

private:
    struct Ranking {
        std::vector<GameNet::SRankBaseInfo> records;
        int selfRank = 0;
    };

    const Ranking &current() const { return m_rankings[m_type]; }

    std::array<Ranking, kTypes> m_rankings;
    int m_type = 0;
    RankAsker m_askedBy = RanksForPopup;
};

} // namespace Dunmarrow
