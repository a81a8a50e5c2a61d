#pragma once

#include "Classes/NetWork/RankRecords.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Dunmarrow {

// The server's rankings, the first 20 of each. One type is current: it is the one that is asked for, filled and shown.
//     1 battle value, 2 stars of missions, 3 arena, 4 wizard contest, 5 stars of the crazy adventure, 6 damage to the
//     world's boss, 7 alliances, whose list has a record of its own
// The arena keeps its ranking itself (CCompetitionRankData), and is asked for it.
class CRankListData {
public:
    static constexpr int kTypes = 8; // 0 stands for none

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

    // The screen that has asked: 1 the one of all rankings, 2 the activity for battle values, 0 another.
    void setRankListLayerType(int type) { m_askedBy = type; }
    bool isFromAllRankLayer() const { return m_askedBy == 1; }
    bool isFromBattleValueLayer() const { return m_askedBy == 2; }

private:
    struct Ranking {
        std::vector<GameNet::SRankBaseInfo> records;
        int selfRank = 0;
    };

    const Ranking &current() const { return m_rankings[m_type]; }

    std::array<Ranking, kTypes> m_rankings;
    int m_type = 0;
    int m_askedBy = 0;
};

} // namespace Dunmarrow
