#pragma once

#include "Classes/NetWork/PlayerRecords.h"

#include <vector>

namespace Dunmarrow {

// What the last battle, or the last sweep of several runs, has dropped. The result screens show it.
class CBoxDropData {
public:
    static CBoxDropData &getInstance();

    void Clear();

    // All drops, each kind of thing once.
    void AddDropItem(int kind, int id, int count);
    int GetDropNum() const { return static_cast<int>(m_total.size()); }
    const GameNet::SDropItem *GetDropItem(int index) const; // null outside, as below

    // A sweep's drops run by run, as they came. Runs count from 0.
    void AddRunDropItem(int kind, int id, int count);
    void NextRun();
    int GetSaoDangEveryTimesNum(int run) const; // drops of that run
    const GameNet::SDropItem *GetRunDropItem(int run, int index) const;
    int GetSaoDangSumTimes() const { return m_sweepCount; } // runs that the player has asked for
    void SetSaoDangSumTimes(int count) { m_sweepCount = count; }

private:
    using Drops = std::vector<GameNet::SDropItem>;

    Drops m_total;
    std::vector<Drops> m_runs{1}; // the last is the current one
    int m_sweepCount = 0;
};

} // namespace Dunmarrow
