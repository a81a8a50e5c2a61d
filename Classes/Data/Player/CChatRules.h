#pragma once

#include "Classes/Data/Player/ChatHistory.h"

#include <cstdint>
#include <deque>
#include <string>

namespace Dunmarrow {

// Whether a line may leave, and what the player is told about it.
struct ChatVerdict {
    enum Tip : std::uint32_t { NoTip, LevelTooLow = 272, PaidTooLittle, Repeated, WorldWaits, AllianceWaits, Banned };

    bool isAllowed = true;
    Tip tip = NoTip; // the number of its text
    int number = 0;  // that it names: the level to reach, or the seconds to wait

    bool operator==(const ChatVerdict &) const = default;
};

// Who may write to everybody or to his alliance, and how often, by the settings under "Chat". It remembers for as long
// as the program runs, so signing in anew gets nobody round it.
class CChatRules {
public:
    static CChatRules &getInstance();

    // A line that is allowed counts as sent. That which repeats the others once too often still leaves, and bans him.
    ChatVerdict CanSendChatMsg(ChatChannel channel, std::int64_t now, const std::string &text);
    void clearChatUnits() { m_recent.clear(); } // somebody else signs in

private:
    struct ChatUnit {
        std::int64_t time;
        std::string text;
    };

    ChatVerdict judgeWorldLine(std::int64_t now, const std::string &text);
    bool isRepeated(std::int64_t now, const std::string &text);

    std::deque<ChatUnit> m_recent; // his lines to everybody, the oldest first
    std::int64_t m_lastWorldLine = 0;
    std::int64_t m_lastAllianceLine = 0;
};

} // namespace Dunmarrow
