#pragma once

#include "Classes/NetWork/WizardRecords.h"

#include <array>
#include <span>

namespace Dunmarrow {

// One of the ten in a wizard contest.
struct strWizardPlayerInfo {
    enum Kind { Opponent, Robot, Self = 3 };

    int getRank() const { return rank; }
    int getEveryTrunkTime(int turn) const { return info.turnTimes[turn]; } // milliseconds for turn 0 to 9
    std::int64_t timeOfTurns(int count) const;                             // of the first so many

    GameNet::SWizardCharInfo info{};
    Kind kind = Opponent;
    int rank = 0; // from 1
};

// The wizard contest that is being fought: the player races nine others through the ten waves of a battle. Their times
// are known from the start, his own are taken turn by turn. Before the first turn all are ranked by their battle value,
// from then on by their time so far.
class CEventWizardManager {
public:
    static constexpr int kOpponents = 9;

    static CEventWizardManager &getInstance();

    void resetData() { *this = {}; }
    void setPlayerInfo(int slot, const GameNet::SWizardCharInfo &opponent); // dropped beyond the last slot
    void clearPlayerInfoFrom(int slot);                                     // robots take the slots from there on
    void setSelfInfo();                                                     // the field is complete with him

    void onBattleTurnEnd(int wave, float seconds);
    int getTurnsPlayed() const { return m_turnsPlayed; }

    const strWizardPlayerInfo &getSelfWizardInfo() const { return m_entries.back(); }
    std::span<const strWizardPlayerInfo> getEntries() const { return m_entries; }

private:
    void rankEntries();

    std::array<strWizardPlayerInfo, kOpponents + 1> m_entries;
    int m_turnsPlayed = 0;
};

} // namespace Dunmarrow

inline Dunmarrow::GameNet::SSCWizardAward g_WizardAward{}; // for the last contest
