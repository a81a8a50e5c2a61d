/*
 * Keeps, for each kind of limited activity, its progress, countdown and rewards, and the order in
 * which kinds are shown. A reward goes from Open to Reached when progress meets its target, and to
 * Received once it is marked as collected. The display slots hold kind numbers, and the questions
 * about waiting rewards go through these slots.
 */
#include "Classes/Data/Player/CLimitUiData.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/countDown.h"
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"

#include <algorithm>
#include <iterator>

namespace Dunmarrow {

// Appends without looking for duplicates or comparing with the progress. A full list logs an
// assertion and drops the reward.
void SLimitItemInfo::setID(int rewardId, int state) {
    if (rewardCount < std::ssize(rewards))
        rewards[rewardCount++] = {rewardId, state};
    else
        logAssert();
}

// Only Open rewards can move, so a received one is never offered again, and falling progress takes
// nothing back. The target itself is enough: 10 of 10 counts as reached.
void SLimitItemInfo::setRewardByAddProgress() {
    for (Reward &reward : std::span(rewards).first(rewardCount)) {
        const SLimitActivityData *goal =
            reward.state == Open ? CGameDataManager::getInstance().GetLimitBaseData(reward.id) : nullptr;
        if (goal && goal->target <= progress)
            reward.state = Reached;
    }
}

static bool hasReached(const SLimitItemInfo &info) {
    const auto rewards = std::span(info.rewards).first(info.rewardCount);
    return std::ranges::find(rewards, SLimitItemInfo::Reached, &SLimitItemInfo::Reward::state) != rewards.end();
}

CLimitUiData &CLimitUiData::getInstance() {
    static CLimitUiData s_data;
    return s_data;
}

void CLimitUiData::setLimitItemID(int kind, int rewardId, int state) {
    if (isKind(kind))
        m_kinds[kind].setID(rewardId, state);
    else
        logAssert();
}

void CLimitUiData::setLimitProgress(int kind, int value) {
    if (!isKind(kind)) {
        logAssert();
        return;
    }
    m_kinds[kind].progress = value;
    m_kinds[kind].setRewardByAddProgress();
}

void CLimitUiData::addLimitProgress(int kind, int amount) {
    if (!isKind(kind)) {
        logAssert();
        return;
    }
    // The sum is formed in 64 bits, so that it can't overflow before it is fitted to int.
    setLimitProgress(kind, fit<int>(std::int64_t{m_kinds[kind].progress} + amount));
}

void CLimitUiData::setLimitCDTime(int kind, int seconds) {
    if (isKind(kind))
        m_kinds[kind].cdTime = seconds;
    else
        logAssert();
}

void CLimitUiData::UpdateCDTime(int seconds) {
    for (SLimitItemInfo &info : m_kinds)
        info.cdTime = countDown(info.cdTime, seconds);
}

// Unlike in the setters above, an unknown kind is ignored without an assertion.
void CLimitUiData::setRewardReceived(int kind, int rewardId) {
    if (!isKind(kind))
        return;
    for (SLimitItemInfo::Reward &reward : std::span(m_kinds[kind].rewards).first(m_kinds[kind].rewardCount))
        if (reward.id == rewardId)
            reward.state = SLimitItemInfo::Received;
}

void CLimitUiData::setRewardFlag() {
    setRewardReceived(CGameDataManager::getInstance().GetLimitTypeByID(m_waitingId), m_waitingId);
}

// Slots fill from the front and are only emptied together, so a kind already listed is met before
// a free slot. With 3, 5, 0 in the first slots, adding 5 stops at the second and adding 7 takes
// the third. When no slot is free, a new kind is left out.
void CLimitUiData::addLimitSequence(int kind) {
    if (!isKind(kind)) {
        logAssert();
        return;
    }
    for (std::int32_t &slot : m_sequence) {
        if (slot == 0)
            slot = kind;
        if (slot == kind)
            return;
    }
}

void CLimitUiData::ClearSequence() {
    m_isShown = false;
    std::ranges::fill(m_sequence, 0);
}

// Null for a slot out of range and for an empty one, which holds 0.
const SLimitItemInfo *CLimitUiData::getLimitInfoBySequenceIndex(int slot) const {
    return slot >= 0 && slot < kSlots && m_sequence[slot] != 0 ? &m_kinds[m_sequence[slot]] : nullptr;
}

bool CLimitUiData::IsKindHasReward(int slot) const {
    const SLimitItemInfo *info = getLimitInfoBySequenceIndex(slot);
    return info && hasReached(*info);
}

// Looks only at kinds that have a slot; a reached reward of another kind doesn't count.
bool CLimitUiData::HasRewardToReceive() const {
    for (int slot = 0; slot < kSlots; ++slot)
        if (IsKindHasReward(slot))
            return true;
    return false;
}

// The reward ids and their number stay, as they don't belong to the player; only states, progress
// and countdowns start over.
void CLimitUiData::clearPlayerMarks() {
    for (SLimitItemInfo &info : m_kinds) {
        info.progress = info.cdTime = 0;
        for (SLimitItemInfo::Reward &reward : info.rewards)
            reward.state = SLimitItemInfo::Open;
    }
    m_waitingId = 0;
    ClearSequence();
}

} // namespace Dunmarrow

void tickLimitUiData(int seconds) {
    if (g_nTableLoadState != TablesPending) // until then the loading thread fills it
        Dunmarrow::CLimitUiData::getInstance().UpdateCDTime(seconds);
}
