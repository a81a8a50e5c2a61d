#pragma once

#include "Classes/NetWork/RankRecords.h"

#include <cstddef>
#include <memory>
#include <vector>

namespace Dunmarrow {

namespace Data {
class CHero;
}

// The arena as the server has last told it: the best twenty, and the eight whom the player may challenge, usually with
// himself among them. Both lists keep the server's order, and in place of its value each record has the honour that its
// rank brings. The one who is challenged gets his heroes made for the battle.
//
// A slot outside a list gives an empty record.
class CCompetitionRankData {
public:
    using Record = GameNet::SRankBaseInfo;
    using Heroes = std::vector<Data::CHero *>;

    // What is to happen when both lists have arrived.
    enum OpenLaterType { OpenArena, ShowVictory };

    static CCompetitionRankData &getInstance();
    CCompetitionRankData();
    ~CCompetitionRankData();
    void ResetData(); // the player leaves

    // A list may come in several packets; the first takes the place of the old list.
    void beginAreanRankPacket() { m_ranking.beginPacket(); }
    void addAreanRankInfo(const Record &record) { add(m_ranking, record); }
    void setAreanRankRecvFinish(bool isAwaited) { m_ranking.finish(isAwaited); } // by the arena, not the rankings
    void beginCompetitionRankPacket() { m_opponents.beginPacket(); }
    void addCompetitionRankInfo(const Record &record) { add(m_opponents, record); }
    void setCompetitionRecvFinish() { m_opponents.finish(true); }
    void clearAreanRank() { m_ranking.clear(); }
    void clearCompetitionRank() { m_opponents.clear(); }
    void forgetOpenLists(); // the line was cut, or they are asked for anew: their rest won't come
    bool takeBothLists();   // true once, when both have arrived and neither is empty
    void setOpenLaterType(OpenLaterType type) { m_openLaterType = type; }
    OpenLaterType getOpenLayerType() const { return m_openLaterType; }

    int getAreanRankNum() const { return static_cast<int>(m_ranking.records.size()); }
    const Record &getAreanRankInfo(int slot) const { return m_ranking.at(slot); }
    int getCompetitionRankNum() const { return static_cast<int>(m_opponents.records.size()); }
    const Record &getCompetitionRankInfo(int slot) const { return m_opponents.at(slot); }
    static int getStoneByRank(const Record &record);

    // The player's own record, as it was seen last; -1 until then.
    int getMyAreanIndex() const { return m_ranking.ownSlot; }
    int getMyCompetitionIndex() const { return m_opponents.ownSlot; }
    int getMyRankValue() const { return m_ownRank; }
    void setMyRankValue(int rank) { m_ownRank = rank; }

    // The opponent who is challenged. Naming a slot chooses him.
    void setComIndex(int slot) { m_challenged = slot; }
    const Record &getCompetitionRankData(int slot);
    const Record &getCompetitionRankData() const { return m_opponents.at(m_challenged); }
    int getChallangeCaptainSex() const { return getCompetitionRankData().gender; }
    bool isRankImproved() const; // by a win over him

    void buildChallengeHeroes(int slot); // those of the last challenge go
    Heroes getChallengeHeroes() const;
    Heroes getChallengeBenchHeroes() const;

private:
    struct List {
        std::size_t capacity;
        std::vector<Record> records{};
        int ownSlot = -1;
        bool isArriving = false;
        bool isFinished = false;

        void beginPacket();
        void clear();
        void finish(bool isAwaited);
        const Record &at(int slot) const;
    };
    static constexpr std::size_t kRankingSize = 20, kOpponents = 8;

    void add(List &list, const Record &record);
    Heroes challengeHeroes(std::size_t first, std::size_t end) const;

    List m_ranking{kRankingSize};
    List m_opponents{kOpponents};
    int m_ownRank = 0;
    int m_challenged = -1;
    OpenLaterType m_openLaterType = OpenArena;
    std::vector<std::unique_ptr<Data::CHero>> m_heroes;
};

} // namespace Dunmarrow
