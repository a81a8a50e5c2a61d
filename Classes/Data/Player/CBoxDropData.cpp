/*
 * Keeps two records of drops: a total in which things of the same kind and id add up, and a list
 * for each run in which every drop stays an entry of its own. Each is filled by its own calls, so
 * an add to one doesn't show in the other. The getters check their indices and answer null or 0
 * outside.
 */
#include "Classes/Data/Player/CBoxDropData.h"

#include "Classes/Common/fit.h"

#include <algorithm>

namespace Dunmarrow {

using GameNet::SDropItem;

CBoxDropData &CBoxDropData::getInstance() {
    static CBoxDropData s_data;
    return s_data;
}

void CBoxDropData::Clear() {
    m_total.clear();
    // One empty run must remain, because AddRunDropItem writes to the last one and back() on an
    // empty vector is undefined.
    m_runs.assign(1, {});
}

static SDropItem makeDrop(int kind, int id, int count) {
    return {static_cast<std::uint8_t>(kind), static_cast<std::uint16_t>(id), count};
}

void CBoxDropData::AddDropItem(int kind, int id, int count) {
    const auto same =
        std::ranges::find_if(m_total, [&](const SDropItem &drop) { return drop.kind == kind && drop.id == id; });
    if (same == m_total.end())
        m_total.push_back(makeDrop(kind, id, count));
    else
        same->count = fit<std::int32_t>(std::int64_t{same->count} + count);
}

void CBoxDropData::AddRunDropItem(int kind, int id, int count) {
    m_runs.back().push_back(makeDrop(kind, id, count));
}

void CBoxDropData::NextRun() {
    m_runs.emplace_back();
}

// The pointer leads into the vector, so it holds only until drops are added or cleared.
static const SDropItem *dropAt(const std::vector<SDropItem> &drops, int index) {
    return index >= 0 && index < std::ssize(drops) ? &drops[index] : nullptr;
}

const SDropItem *CBoxDropData::GetDropItem(int index) const {
    return dropAt(m_total, index);
}

int CBoxDropData::GetSaoDangEveryTimesNum(int run) const {
    return run >= 0 && run < std::ssize(m_runs) ? static_cast<int>(m_runs[run].size()) : 0;
}

const SDropItem *CBoxDropData::GetRunDropItem(int run, int index) const {
    return run >= 0 && run < std::ssize(m_runs) ? dropAt(m_runs[run], index) : nullptr;
}

} // namespace Dunmarrow
