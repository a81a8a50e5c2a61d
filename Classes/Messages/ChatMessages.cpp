// What players and the server say.

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CPrivateChatHistory.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Social/CFriendMessageLayer.h"
#include "platform/Clock.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;

// The text is a fixed field of the message, turned into a string first. The length and offset that
// the check reports are of no use here; only its verdict is.
static bool isReadable(const SChatWorld &line) {
    int length = 0, offset = 0;
    return isValidUtf8(fieldText(line.text).c_str(), length, offset);
}

// Strangers and followers aren't heard.
static void Recv_NET_GS_CHAT_PRIVATE(Reader &reader) {
    const auto &message = reader.PopRef<_SChatInfo>();
    CFriend *sender = CPlayer::getInstance().GetFriendByUniqueCode(message.roleId);
    // An unknown sender and one who is known but not close are treated alike: the message is
    // dropped without a trace in the history.
    if (!sender || !sender->IsClose())
        return;
    sender->SetNewMessageTag(true);
    // The line is in the history before the layer is refreshed, so that the refresh can find it.
    CPrivateChatHistory::getInstance().append(message.roleId, SRecordChatMsg::kReceived, fieldText(message.text));
    refreshFriendMessageLayer(message.roleId);
    CPlayerObserver::tell(&CPlayerObserver::onFriendNews);
}

// The player's own words stand there since they were sent.
template <ChatChannel kChannel>
static void hearChat(Reader &reader) {
    const auto &line = reader.PopRef<SChatWorld>();
    // A line that isn't valid UTF-8 is dropped before it reaches the history or an observer.
    if (line.roleId == CPlayer::getInstance().GetRoleId() || !isReadable(line))
        return;
    g_ChatHistory[kChannel].PushBackData(line);
    // Observers of a channel learn only that it has changed and look into the history themselves,
    // so the line has to be there first. World chat has a second notice that carries the line
    // itself.
    CPlayerObserver::tell(&CPlayerObserver::onChatChanged, kChannel);
    if (kChannel == WorldChat)
        CPlayerObserver::tell(&CPlayerObserver::onWorldChat, line);
}

// What was said before the player came.
template <ChatChannel kChannel>
static void hearChatHistory(Reader &reader) {
    // Unlike in hearChat(), the player's own lines are kept, as this is the past and nothing else
    // has put them there. Nor is onChatChanged told.
    reader.PopList<std::uint8_t, SChatWorld>([](const SChatWorld &line) {
        if (isReadable(line))
            g_ChatHistory[kChannel].PushBackData(line);
        if (kChannel == WorldChat)
            CPlayerObserver::tell(&CPlayerObserver::onWorldChat, line);
    });
}

static void Recv_NET_GS_CHAT_WORLD_NOTICE(Reader &reader) {
    const auto &notice = reader.PopRef<S_Net_WorldNotice>();
    // Stored before observers are told. As with world chat there are two notices: one names the
    // channel, the other brings the text.
    g_WorldNotices.PushBackData(notice);
    CPlayerObserver::tell(&CPlayerObserver::onChatChanged, WorldNotices);
    CPlayerObserver::tell(&CPlayerObserver::onWorldNotice, notice);
}

static void Recv_NET_GS_CHAT_GM_NOTICE(Reader &reader) {
    CPlayerObserver::tell(&CPlayerObserver::onGMNotice, reader.PopRef<SGMNoticeInfo>());
}

static void Recv_NET_GS_CHAT_FORBID(Reader &reader) {
    const int seconds = reader.PopRef<std::int32_t>();
    const int count = reader.PopRef<std::int32_t>();
    // The server sends how long the ban lasts, and what is kept is the moment it ends: with the
    // clock at 1000, a ban of 60 seconds is stored as 1060.
    CPlayer::getInstance().SetChatForbidTime(fit<int>(platform::Clock::seconds() + seconds));
    CPlayer::getInstance().SetChatForbidAccumulation(count);
}

// The channel is a template argument, so one function body serves both chats, and each line of the
// table still names a plain function.
static constexpr MessageHandler kHandlers[] = {
    {kWorldChatHistory, hearChatHistory<WorldChat>}, {kAllianceChatHistory, hearChatHistory<AllianceChat>},
    {kWorldChatLine, hearChat<WorldChat>},           {kWorldNotice, Recv_NET_GS_CHAT_WORLD_NOTICE},
    {kGmNotice, Recv_NET_GS_CHAT_GM_NOTICE},         {kAllianceChatLine, hearChat<AllianceChat>},
    {kChatForbidden, Recv_NET_GS_CHAT_FORBID},       {kPrivateChatLine, Recv_NET_GS_CHAT_PRIVATE},
};
static const MessageTable s_table(kHandlers);
