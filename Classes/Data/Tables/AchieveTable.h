#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>
#include <vector>

namespace Dunmarrow {

// An achievement, and how far the player is with it.
struct strAchieveItem {
    enum State : std::int32_t { InProgress, Complete, Received };

    std::int32_t id;   // the row's place, from 1
    std::int32_t kind; // 0 to 15
    std::int32_t bit;  // its place, 0 to 55, in the mask of what was received of its kind
    const char *name;
    const char *description;
    std::int32_t parameter; // what a hero or a piece must have to count
    const char *icon;       // json/texture/pic/%s.png
    std::int32_t target;
    SRewardItem rewards[4];
    State state;

    // These notice when it is complete.
    int GetProgress();
    int GetProgressPercent();
    bool IsComplete();

    bool IsReceived() const { return state == Received; }
    void SetReceived() { state = Received; }
};

// Achievements of one kind follow one another, in file order, and the kinds in theirs. Of each kind one is current: the
// first that wasn't received.
class CAchieveBaseDataList : public CRowTable<strAchieveItem> {
public:
    strAchieveItem *GetAchieveIdx(int id);
    // The top byte of the mask is the kind.
    void SetAchieveReceivedBits(std::uint64_t mask);
    void UpdateAllAchieveState();
    bool HasAchieveToReceive();
    // The current ones: first those complete, then those in progress, then those received.
    void GetAchieveShowList(std::vector<strAchieveItem *> &list);
    // Another player signs in.
    void clearPlayerMarks();

protected:
    void readBuffer() override;
    void rowRead(strAchieveItem &row) override;

private:
    static constexpr int kKinds = 16;

    struct Kind {
        int first = 0, end = 0; // positions of its rows, from 0
        int current = -1;
    };

    std::span<strAchieveItem> rowsOf(const Kind &kind) { return rows().subspan(kind.first, kind.end - kind.first); }
    // The first not received, or null.
    strAchieveItem *select(Kind &kind);

    Kind m_kinds[kKinds];
};

} // namespace Dunmarrow
