/*
 * Holds the private messages of the role that is signed in, by friend id, and moves them to and
 * from the role's file. append() changes only the memory. Saving reads the file first if that
 * hasn't happened yet, since the file is replaced as a whole and older messages would be lost.
 * When the player leaves, all is saved and then forgotten, flags included, so that the next role's
 * file is read afresh.
 */
#include "Classes/Data/Player/CPrivateChatHistory.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/Paths.h"
#include "Classes/Data/Player/CPlayer.h"
#include "platform/Clock.h"
#include "platform/WholeFile.h"

#include <algorithm>
#include <cstring>

namespace Dunmarrow {

namespace {

constexpr std::int32_t kLongestText = 1023;

// Asks for the role id at each call, so saving must happen while the model still has the role that
// wrote the messages.
std::string fileOfRole() {
    return RootWritePath + std::to_string(Data::CPlayer::getInstance().GetRoleId()) + ".bin";
}

template <class Number>
bool take(std::string_view &bytes, Number &number) {
    // Too few bytes leave both the view and the number as they were.
    if (bytes.size() < sizeof number)
        return false;
    std::memcpy(&number, bytes.data(), sizeof number);
    bytes.remove_prefix(sizeof number);
    return true;
}

bool takeCount(std::string_view &bytes, std::int32_t &count) {
    return take(bytes, count) && count >= 0;
}

bool takeMessage(std::string_view &bytes, SRecordChatMsg &message) {
    std::int32_t length = 0;
    if (!take(bytes, message.time) || !takeCount(bytes, length) || length > kLongestText || length > std::ssize(bytes))
        return false;
    const std::string_view text = bytes.substr(0, length);
    // The text ends at the first zero byte, but the view moves on by the full length, or the next
    // message would be read from the wrong place: of 6 bytes "rhi", zero, "xx", the text is "rhi"
    // and all 6 are passed.
    message.text = text.substr(0, text.find('\0'));
    bytes.remove_prefix(length);
    return true;
}

template <class Number>
void put(std::string &bytes, Number number) {
    bytes.append(reinterpret_cast<const char *>(&number), sizeof number);
}

bool CompareChatMsgTime(const SRecordChatMsg &first, const SRecordChatMsg &second) {
    return first.time < second.time;
}

} // namespace

CPrivateChatHistory &CPrivateChatHistory::getInstance() {
    static CPrivateChatHistory s_history;
    return s_history;
}

void CPrivateChatHistory::append(std::uint64_t friendId, char direction, const std::string &words) {
    m_conversations[friendId].push_back({std::uint64_t(platform::Clock::seconds()), direction + words});
}

void CPrivateChatHistory::sortByTime(std::uint64_t friendId) {
    // Stable, because times are whole seconds: messages of the same second keep their order.
    std::ranges::stable_sort(m_conversations[friendId], CompareChatMsgTime);
}

void CPrivateChatHistory::loadPrivateChatRecords() {
    const std::string path = fileOfRole();
    // The flag is set before anything is tried, so a missing or damaged file isn't read again for
    // this role either.
    if (std::exchange(m_isFileRead, true) || !platform::isThere(path))
        return;
    std::size_t size = 0;
    const auto bytes = platform::readWholeFile(path, size);
    m_isFileDamaged = !bytes || !parse({reinterpret_cast<const char *>(bytes.get()), size});
    if (m_isFileDamaged)
        logWarning("The private messages in %s can't all be read", path.c_str());
}

void CPrivateChatHistory::savePrivateChatRecords() {
    if (m_conversations.empty())
        return;
    loadPrivateChatRecords();
    const std::string path = fileOfRole();
    // If the damaged file can't be put aside, the flag stays and the file isn't replaced, which
    // keeps what is left in it.
    m_isFileDamaged = m_isFileDamaged && !platform::putAside(path);
    if (m_isFileDamaged || !platform::replaceFile(path, serialized()))
        logError("The private messages can't be saved in %s", path.c_str());
}

// What couldn't be saved goes too: it must not reach the next role.
void CPrivateChatHistory::onPlayerLeaves() {
    savePrivateChatRecords();
    m_conversations.clear();
    m_isFileRead = m_isFileDamaged = false;
}

bool CPrivateChatHistory::parse(std::string_view bytes) {
    std::int32_t friends = 0;
    if (!takeCount(bytes, friends))
        return false;
    for (; friends > 0; --friends) {
        std::uint64_t friendId = 0;
        std::int32_t messages = 0;
        if (!take(bytes, friendId) || !takeCount(bytes, messages))
            return false;
        Conversation &conversation = m_conversations[friendId];
        for (; messages > 0; --messages) {
            SRecordChatMsg message{};
            if (!takeMessage(bytes, message))
                return false;
            // An empty text has no letter for its direction, and words() would throw on it.
            if (!message.text.empty())
                conversation.push_back(std::move(message));
        }
    }
    // Bytes left over after the last friend count as damage too.
    return bytes.empty();
}

// Must write the order that parse() reads. One friend with the single text "shi" takes 4 + 8 + 4 +
// 8 + 4 + 3 = 31 bytes.
std::string CPrivateChatHistory::serialized() const {
    std::string bytes;
    put(bytes, std::int32_t(m_conversations.size()));
    for (const auto &[friendId, conversation] : m_conversations) {
        put(bytes, friendId);
        put(bytes, std::int32_t(conversation.size()));
        for (const SRecordChatMsg &message : conversation) {
            put(bytes, message.time);
            put(bytes, std::int32_t(message.text.size()));
            bytes += message.text;
        }
    }
    return bytes;
}

} // namespace Dunmarrow
