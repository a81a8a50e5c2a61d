/*
 * Keeps chat and world notices in fixed arrays of 20, filled from the front, so index 0 is the
 * oldest and iteration stops at the count held.
 */
#pragma once

#include "Classes/NetWork/ChatRecords.h"

#include <algorithm>
#include <array>

namespace Dunmarrow::GameNet {

// The last 20 of what was said, the oldest first.
template <class Record>
class RecentMessages {
public:
    void PushBackData(const Record &record) {
        // With 20 held, the record at index 0 is dropped, the rest move down one and the new one
        // lands at index 19.
        if (m_count == int(m_records.size()))
            std::shift_left(m_records.begin(), m_records.end(), 1);
        else
            ++m_count;
        m_records[m_count - 1] = record;
    }
    void ReleaseAllData() { *this = {}; }

    int size() const { return m_count; }
    const Record &operator[](int index) const { return m_records[index]; }
    const Record *begin() const { return m_records.data(); }
    const Record *end() const { return begin() + m_count; }

private:
    int m_count = 0;
    std::array<Record, 20> m_records{};
};

using SAllChatWorlMsg = RecentMessages<SChatWorld>;
using SWholeWorldNoticeMsg = RecentMessages<S_Net_WorldNotice>;

} // namespace Dunmarrow::GameNet

enum ChatChannel { WorldChat, AllianceChat, WorldNotices };

// Only WorldChat (0) and AllianceChat (1) index this array; notices have another record type and
// go into g_WorldNotices.
inline Dunmarrow::GameNet::SAllChatWorlMsg g_ChatHistory[2]; // by channel
inline Dunmarrow::GameNet::SWholeWorldNoticeMsg g_WorldNotices;
