#pragma once

#include <cstdint>

namespace Dunmarrow {

// The goals of one kind of limited activity and how far the player is.
struct SLimitItemInfo {
    enum State { Open, Reached, Received };
    struct Reward {
        std::int32_t id;
        std::int32_t state;
    };

    std::int32_t rewardCount;
    std::int32_t progress;
    std::int32_t cdTime; // seconds
    Reward rewards[10];

    void setID(int rewardId, int state);
    void setRewardByAddProgress();
};

// The limited activities: 21 kinds, of which the screen shows up to five. The tables tell it the goals, the server and
// the game the progress. Operations on a kind that doesn't exist change nothing.
class CLimitUiData {
public:
    static constexpr int kKinds = 21;
    static constexpr int kSlots = 5;

    static CLimitUiData &getInstance();

    void setLimitItemID(int kind, int rewardId, int state);
    void setLimitProgress(int kind, int value);
    void addLimitProgress(int kind, int amount);
    void setLimitCDTime(int kind, int seconds);
    void UpdateCDTime(int seconds);
    void setRewardReceived(int kind, int rewardId);
    // The reward that was asked for, until the server answers.
    void setWaitInfo(int rewardId) { m_waitingId = rewardId; }
    void setRewardFlag();

    // The kinds shown, in the order in which the server names them.
    void addLimitSequence(int kind);
    void ClearSequence();
    const SLimitItemInfo *getLimitInfoBySequenceIndex(int slot) const;
    bool IsKindHasReward(int slot) const;
    bool HasRewardToReceive() const;
    bool IsShow() const { return m_isShown; }
    void setShowActivityFlag(bool isShown) { m_isShown = isShown; }

    // Another player signs in.
    void clearPlayerMarks();

private:
    static bool isKind(int kind) { return kind >= 0 && kind < kKinds; }

    SLimitItemInfo m_kinds[kKinds] = {};
    std::int32_t m_sequence[kSlots] = {}; // 0: free
    bool m_isShown = false;
    std::int32_t m_waitingId = 0;
};

} // namespace Dunmarrow

void tickLimitUiData(int seconds);
