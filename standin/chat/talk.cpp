// What is said on the server while the player is there. A client that has heard nothing for 15 seconds asks for a sign
// of life, and gets one.

#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/shared/Others.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <iterator>

namespace standin {

// The first four are sent as history, and the signs of life go on from the fifth. Each name must
// occur in others(), where chatRecord finds the rest of the speaker's data.
static constexpr struct {
    const char *name, *text;
} kLines[] = {
    {"Bran", "two places left in our alliance"},
    {"Merrow", "has anybody seen my other boot"},
    {"小石", "今晚谁去阁楼？我带汤"},
    {"Osk", "the chandelier moved. it was not me"},
    {"Isolde", "selling nothing, just saying good evening"},
    {"Halvin", "row G again. seat 12 again"},
    {"Perrin", "Hob built me a door. there was no wall"},
    {"Dunya", "Finnock apologised to a trout. twice"},
    {"Thornby", "is the soup meant to look back"},
    {"小石", "找到 Merrow 的靴子了，里面住着一只鸟"},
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
static void sendChatHistory(Session &session) {
    constexpr int kCount = 4, kSecondsBetween = 130;
    Payload history;
    history.u8(kCount);
    // The lines are dated 520, 390, 260 and 130 seconds before now, the oldest first.
    for (int line = 0; line < kCount; ++line)
        history.bytes(chatRecord(line, session.player().now() - (kCount - line) * kSecondsBetween).str());
    session.send(2, 34, history);
}

static void announce(Session &session) {
    constexpr int kSeconds = 30;
    session.send(10, 4,
                 Payload().i32(kSeconds).text(
                     "The doors open at dusk. 晚上好！ Please leave large monsters at the cloakroom.", 300));
}

static void giveSignOfLife(Session &session, Fields) {
    session.send(2, 7);
    Role &role = session.player().part<Role>();
    // Kept so that the client is told of its stamina only when countStamina has raised it.
    const int stamina = role.stamina;
    countStamina(role, session.player().now());
    if (role.stamina > stamina)
        session.send(2, 18, Payload().i32(role.stamina));

    // The count is the session's own; even beats bring a line and odd ones a notice.
    const int beat = session.signsOfLife++;
    if (beat % 2 == 0) {
        // Beat 0 gives index 4 and beat 2 index 5; beat 12 makes 10, which starts over at 0.
        session.send(10, 2, chatRecord((4 + beat / 2) % std::size(kLines), session.player().now()));
    } else {
        // The halved beat counts the notices: beats 1 and 3 give entries 0 and 1, and beat 11 is
        // back at 0.
        const auto &[type, name, value] = kNotices[beat / 2 % std::size(kNotices)];
        session.send(10, 3, Payload().u8(type).text(name, 24).u16(value));
    }
}

// The history goes out on the way in, the announcement only once the player is inside.
static const Arrival s_onTheWay(sendChatHistory);
static const Arrival s_inside(announce, Arrival::inside);
static const Replies s_replies{{2, 7, giveSignOfLife}};

} // namespace standin
