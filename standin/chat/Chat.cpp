#include "standin/chat/Chat.h"

#include "standin/Replies.h"
#include "standin/gm/GmCommands.h"
#include "standin/shared/Others.h"

#include <algorithm>
#include <iterator>

namespace standin {

static constexpr struct {
    const char *name, *text;
} kLines[] = {
    {"Bran", "two places left in our alliance"},
    {"Merrow", "has anybody seen my other boot"},
    {"Pebble", "who is up for the attic tonight? I bring soup"},
    {"Osk", "the chandelier moved. it was not me"},
    {"Isolde", "selling nothing, just saying good evening"},
    {"Halvin", "row G again. seat 12 again"},
    {"Perrin", "Hob built me a door. there was no wall"},
    {"Dunya", "Finnock apologised to a trout. twice"},
    {"Thornby", "is the soup meant to look back"},
    {"Pebble", "found Merrow's boot. a bird lives in it"},
};

// A hero won, a piece of equipment, a page of the handbook, a poster, a VIP level.
static constexpr struct {
    int type;
    const char *name;
    int value;
} kNotices[] = {{1, "Merrow", 10803}, {2, "Osk", 1041}, {3, "Isolde", 0}, {4, "Bran", 20003}, {5, "Halvin", 2}};

static Payload chatRecord(int line, Moment time) {
    const auto &[name, text] = kLines[line];
    const Other &other = *std::ranges::find(others(), name, &Other::name);
    Payload record;
    record.u64(other.id).text(name, 24).u8(other.gender).u16(other.level).i32(other.value()).i32(time).text(text, 120);
    return record;
}

// What was said shortly before.
static void sendChatHistory(Player &player) {
    constexpr int kCount = 4, kSecondsBetween = 130;
    Payload history;
    history.u8(kCount);
    for (int line = 0; line < kCount; ++line)
        history.add(chatRecord(line, player.now() - (kCount - line) * kSecondsBetween));
    player.send(kWorldChatHistory, history);
}

void announce(Player &player, const std::string &text) {
    constexpr int kSeconds = 30;
    player.send(kGmNotice, Payload().i32(kSeconds).text(text, 300));
}

static void welcome(Player &player) {
    announce(player, "The doors open at dusk. Good evening! Please leave large monsters at the cloakroom.");
}

namespace {

struct SmallTalk : Daily {
    int beats = 0;

    REMEMBERED(SmallTalk, beats)
};

} // namespace

// A client that has heard nothing for 15 seconds asks for a sign of life. With it comes what is said on the server.
static void giveSignOfLife(Player &player, Fields) {
    player.send(kHeartbeat);
    const int beat = player.part<SmallTalk>().beats++;
    if (beat % 2 == 0) {
        player.send(kWorldChatLine, chatRecord((4 + beat / 2) % std::size(kLines), player.now()));
    } else {
        const auto &[type, name, value] = kNotices[beat / 2 % std::size(kNotices)];
        player.send(kWorldNotice, Payload().u8(type).text(name, 24).u16(value));
    }
}

static void ban(Player &player, GmArguments arguments) {
    const int seconds = arguments.number(0, 52 * kWeek);
    ChatBan &ban = player.part<ChatBan>();
    ban.end = player.now() + seconds;
    player.send(kChatForbidden, Payload().i32(seconds).i32(++ban.count));
}

static void writeBan(Player &player, Payload &record) {
    const ChatBan &ban = player.part<ChatBan>();
    record.at(745).i32(player.secondsUntil(ban.end)).i32(ban.count);
}

static const OnTheWayIn s_onTheWayIn(sendChatHistory);
static const OnceInside s_onceInside(welcome);
static const RecordFields s_recordFields(writeBan);
static const GmCommands s_commands{{"ban", ban}};
static const Replies s_replies{{kHeartbeat, giveSignOfLife}};

} // namespace standin
