/*
 * Judges whether a chat line may go out now. Lines to everybody pass the checks for level,
 * payment, ban and interval in that order, and the first that fails gives the tip; a refused line
 * changes no state. Lines to the alliance have only an interval, with a clock of its own, and
 * other channels pass freely.
 */
#include "Classes/Data/Player/CChatRules.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CPlayer.h"

namespace Dunmarrow {

using Data::CPlayer;

// The 1 makes the wait end after the last forbidden second: with end 100 and now 95 the player
// reads 6.
static ChatVerdict waitUntil(std::int64_t end, std::int64_t now, ChatVerdict::Tip tip) {
    return {false, tip, fit<int>(end - now + 1)};
}

// One that follows another soon is longer than that.
static void ban(CPlayer &player, std::int64_t now) {
    // Bans grow until the slice has gone by since the last one ended. With an interval of 60, the
    // first lasts 60 seconds, the next 120, the third 180; after a quiet slice it is 60 again.
    const bool isForgiven = std::int64_t{player.GetChatForbidTime()} + Chat.ChatWorldDuplicatedLimitSlice < now;
    const std::int64_t before = isForgiven ? 0 : player.GetChatForbidAccumulation();
    player.SetChatForbidAccumulation(fit<int>(before + Chat.ChatWorldDuplicatedLimitInterval));
    player.SetChatForbidTime(fit<int>(now + player.GetChatForbidAccumulation()));
}

CChatRules &CChatRules::getInstance() {
    static CChatRules s_rules;
    return s_rules;
}

ChatVerdict CChatRules::CanSendChatMsg(ChatChannel channel, std::int64_t now, const std::string &text) {
    if (channel == WorldChat)
        return judgeWorldLine(now, text);
    if (channel == AllianceChat) {
        if (const std::int64_t next = m_lastAllianceLine + Chat.ChatGuildInterval; now < next)
            return waitUntil(next, now, ChatVerdict::AllianceWaits);
        m_lastAllianceLine = now;
    }
    return {};
}

ChatVerdict CChatRules::judgeWorldLine(std::int64_t now, const std::string &text) {
    CPlayer &player = CPlayer::getInstance();
    if (player.GetLevel() < Chat.ChatWorldLevelLimit)
        return {false, ChatVerdict::LevelTooLow, Chat.ChatWorldLevelLimit};
    if (std::int64_t{player.GetChargeRealRMB()} < Chat.ChatWorldChargeLimit)
        return {false, ChatVerdict::PaidTooLittle};
    if (now < player.GetChatForbidTime())
        return waitUntil(player.GetChatForbidTime(), now, ChatVerdict::Banned);
    if (const std::int64_t next = m_lastWorldLine + Chat.ChatWorldInterval; now < next)
        return waitUntil(next, now, ChatVerdict::WorldWaits);
    // Set before the check for repeats, since a repeated line leaves as well.
    m_lastWorldLine = now;
    if (Chat.ChatWorldDuplicateCount <= 0 || !isRepeated(now, text))
        return {};
    ban(player, now);
    return {true, ChatVerdict::Repeated};
}

bool CChatRules::isRepeated(std::int64_t now, const std::string &text) {
    constexpr std::size_t kTooOften = 5; // the setting only switches the check on
    m_recent.push_back({now, text});
    // With an interval of 0 even the line just added goes, hence the test for empty.
    while (!m_recent.empty() && m_recent.front().time + Chat.ChatWorldDuplicateInterval <= now)
        m_recent.pop_front();
    // A single different line among those still remembered is enough to pass.
    return m_recent.size() >= kTooOften &&
           std::ranges::all_of(m_recent, [&](const ChatUnit &unit) { return unit.text == text; });
}

} // namespace Dunmarrow
