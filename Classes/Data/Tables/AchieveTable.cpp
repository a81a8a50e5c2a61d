/*
 * Holds the achievements and tracks how far the player is with each. Loading groups the rows into
 * one range for each kind; the server's masks then mark what was received, and select makes the
 * first remaining row of a kind the current one. Progress is asked of the player on demand, and
 * asking is also what turns a row from InProgress to Complete. The list for the screen reads only
 * the stored states, so select has to have run before it.
 */
#include "Classes/Data/Tables/AchieveTable.h"

#include "Classes/Data/Tables/aboutPlayer.h"

namespace Dunmarrow {

// Of the arena's ranks the first is the best, and 0 is none.
static constexpr int kArenaRank = 15;

static bool isReached(int progress, const strAchieveItem &item) {
    // A lower rank is better: with a target of 100, rank 80 has reached it, 120 hasn't, and
    // neither has 0.
    if (item.kind == kArenaRank)
        return progress > 0 && progress <= item.target;
    return progress >= item.target;
}

static int askPlayer(const strAchieveItem &item) {
    return std::max(aboutPlayer::achieveProgress(item.kind, item.parameter), 0);
}

int strAchieveItem::GetProgress() {
    // Once complete, a row stays so and the player is no longer asked, even if his value drops
    // later, as a rank can.
    if (state != InProgress)
        return target;
    const int progress = askPlayer(*this);
    if (!isReached(progress, *this))
        return progress;
    state = Complete;
    return target;
}

int strAchieveItem::GetProgressPercent() {
    if (state != InProgress)
        return 100;
    const int progress = askPlayer(*this);
    if (isReached(progress, *this)) {
        state = Complete;
        return 100;
    }
    // Each rank short of the target costs one percent: for a target of 100, rank 130 gives 70, and
    // 200 or worse gives 0.
    if (kind == kArenaRank)
        return progress > 0 ? std::max(100 - (progress - target), 0) : 0;
    // The product is taken in 64 bits because progress * 100 can exceed an int. The target can't
    // be 0 here: progress is at least 0, so such a row was already reached above.
    return static_cast<int>(std::int64_t{progress} * 100 / target);
}

bool strAchieveItem::IsComplete() {
    if (state == InProgress)
        GetProgress();
    return state == Complete;
}

void CAchieveBaseDataList::readBuffer() {
    readRows([](auto &cells, strAchieveItem &row) {
        cells(row.id, row.kind, row.bit, row.name, row.description, row.parameter, row.icon, row.target, row.rewards);
    });
}

void CAchieveBaseDataList::rowRead(strAchieveItem &row) {
    const int position = indexOf(row);
    if (row.id != position + 1)
        gameLog::assertion("readBuffer", __LINE__);
    if (row.kind < 0 || row.kind >= kKinds)
        return;
    Kind &kind = m_kinds[row.kind];
    // A gap since the kind's last row starts a new range. If kind 0 fills positions 0 to 4, the
    // first row of kind 1 finds end 0 at position 5 and sets first to 5. Rows of one kind must
    // therefore be adjacent, or only their last run is kept.
    if (kind.end != position)
        kind.first = position;
    kind.end = position + 1;
}

strAchieveItem *CAchieveBaseDataList::GetAchieveIdx(int id) {
    return rowAt(id, 1, assertLine("GetAchieveIdx", __LINE__));
}

strAchieveItem *CAchieveBaseDataList::select(Kind &kind) {
    const auto items = rowsOf(kind);
    const auto next = std::ranges::find_if_not(items, &strAchieveItem::IsReceived);
    if (next == items.end()) {
        // With everything received, the last row stays current so that it can still be shown. A
        // kind without rows has end 0 and gets -1, which the show list skips.
        kind.current = kind.end - 1;
        return nullptr;
    }
    kind.current = indexOf(*next);
    // Called for its effect on the state, which may become Complete.
    next->GetProgress();
    return &*next;
}

void CAchieveBaseDataList::SetAchieveReceivedBits(std::uint64_t mask) {
    constexpr int kBits = 56; // the byte above them names the kind
    const std::uint64_t kind = mask >> kBits;
    if (kind >= kKinds)
        return;
    // Marks are only added, never taken away; clearPlayerMarks does that. The test of the bit's
    // range keeps the kind's byte from being read as marks and the shift within the mask's width.
    for (strAchieveItem &item : rowsOf(m_kinds[kind]))
        if (item.bit >= 0 && item.bit < kBits && (mask >> item.bit & 1))
            item.SetReceived();
    select(m_kinds[kind]);
}

void CAchieveBaseDataList::UpdateAllAchieveState() {
    for (Kind &kind : m_kinds)
        select(kind);
}

bool CAchieveBaseDataList::HasAchieveToReceive() {
    return std::ranges::any_of(m_kinds, [this](const Kind &kind) {
        const auto items = rowsOf(kind);
        // Searches afresh instead of using current, so the answer doesn't depend on select having
        // run.
        const auto next = std::ranges::find_if_not(items, &strAchieveItem::IsReceived);
        return next != items.end() && next->IsComplete();
    });
}

void CAchieveBaseDataList::GetAchieveShowList(std::vector<strAchieveItem *> &list) {
    list.clear();
    for (const auto state : {strAchieveItem::Complete, strAchieveItem::InProgress, strAchieveItem::Received})
        for (const Kind &kind : m_kinds)
            if (kind.current >= 0 && rows()[kind.current].state == state)
                list.push_back(&rows()[kind.current]);
}

void CAchieveBaseDataList::clearPlayerMarks() {
    for (strAchieveItem &item : rows())
        item.state = strAchieveItem::InProgress;
    for (Kind &kind : m_kinds)
        kind.current = -1;
}

} // namespace Dunmarrow
