#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Dunmarrow {

// A message between the player and a friend.
struct SRecordChatMsg {
    static constexpr char kSent = 's', kReceived = 'r';

    std::uint64_t time; // seconds since 1970
    std::string text;   // behind one of the two letters

    bool isSent() const { return text.starts_with(kSent); }
    std::string_view words() const { return std::string_view(text).substr(1); }
    bool operator==(const SRecordChatMsg &) const = default;
};

// What the player and his friends have written to each other. No server keeps it: each role has a file of its own in
// the writable folder, which is read once while he is signed in, and replaced as a whole when he leaves.
//
// The file holds the number of friends (i32); for each his id (u64) and the number of messages (i32); for each of these
// its time (u64), the length of its text (i32) and the text. Of a damaged one, what stands before the damage counts,
// and it stays beside the new one.
class CPrivateChatHistory : private Data::CPlayerObserver {
public:
    using Conversation = std::vector<SRecordChatMsg>;

    static CPrivateChatHistory &getInstance();

    const Conversation &conversationWith(std::uint64_t friendId) { return m_conversations[friendId]; }
    void append(std::uint64_t friendId, char direction, const std::string &words); // with the present time
    void sortByTime(std::uint64_t friendId);

    void loadPrivateChatRecords(); // adds those of the file, unless they are here already
    void savePrivateChatRecords(); // a failure leaves the file as it was

private:
    CPrivateChatHistory() = default;

    void onPlayerLeaves() override;
    bool parse(std::string_view bytes); // false when they are damaged
    std::string serialized() const;

    std::map<std::uint64_t, Conversation> m_conversations;
    bool m_isFileRead = false;
    bool m_isFileDamaged = false;
};

} // namespace Dunmarrow
