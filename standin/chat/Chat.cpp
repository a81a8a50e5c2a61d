/*
 * Keeps the last lines of the world and alliance channels, sends them at sign-in, and has the
 * other people answer what the player writes. A written line goes through say, which stores it in
 * Talk; an answer from the lists in smallTalk.h follows after kSecondsToAnswer. Signs of life
 * bring further lines and notices in between. SmallTalk counts the turns of each list, and nextOf
 * makes an entry out of day and count. Private answers and notices are sent without being stored.
 * A ban given by GM command stops the player's lines to the world.
 */
#include "standin/chat/Chat.h"

#include "standin/Replies.h"
#include "standin/alliances/Alliances.h"
#include "standin/chat/smallTalk.h"
#include "standin/friends/Friends.h"
#include "standin/gm/GmCommands.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <numeric>

namespace standin {

namespace {

struct Said {
    // None of the others may have this id, since their lines would be taken for the player's.
    static constexpr std::uint64_t kThePlayer = 0;

    std::uint64_t speaker = kThePlayer; // or one of the others
    std::string text;
    Moment time = 0;

    REMEMBERED(Said, speaker, text, time)
};

// The last lines of both channels, for the next sign-in.
struct Talk {
    std::vector<Said> world;
    std::vector<Said> alliance;
    int allianceId = 0; // in which those were said

    REMEMBERED(Talk, world, alliance, allianceId)
};

// How often each kind has had its turn.
struct SmallTalk : Daily {
    int lines = 0;
    int luck = 0;
    int worldAnswers = 0;
    int allianceAnswers = 0;
    int friendsAnswers = 0;
    Moment last = 0;

    REMEMBERED(SmallTalk, lines, luck, worldAnswers, allianceAnswers, friendsAnswers, last)
};

} // namespace

static constexpr int kLineWidth = 120;

// Each entry comes once before any comes again, and every day they come in another order.
template <class Entry, int kCount>
static const Entry &nextOf(Player &player, const Entry (&list)[kCount], int &turn) {
    // A stride that shares no factor with the count passes through the whole list before it
    // repeats. With 12 entries on day 1001 the remainder is 5; the stride 6 shares a factor with
    // 12 and becomes 7, so the indexes run 5, 0, 7, 2. The search ends at kCount + 1 at the
    // latest.
    const int day = int(player.now() / kDay);
    int stride = 1 + day % kCount;
    while (std::gcd(stride, kCount) != 1)
        ++stride;
    // The caller's counter moves on here, so each list needs one of its own.
    return list[(day + turn++ * stride) % kCount];
}

static Payload chatRecord(Player &player, const Said &said) {
    Payload record;
    if (said.speaker == Said::kThePlayer) {
        // Read at the moment of sending: an old line shows the name and level that the player has
        // now.
        const Role &role = player.part<Role>();
        record.u64(roleIdOf(player)).text(role.name, 24).u8(role.gender).u16(role.level).i32(powerOf(player));
    } else {
        const Other &other = otherWithId(said.speaker);
        record.u64(other.id).text(other.name, 24).u8(other.gender).u16(other.level).i32(other.value());
    }
    record.i32(said.time);
    if (said.text.size() < kLineWidth)
        return record.text(said.text, kLineWidth);
    return record.bytes(said.text.substr(0, kLineWidth)); // it fills its field
}

static Said smallTalk(Player &player, Moment time) {
    const auto &[name, text] = nextOf(player, kLines, player.part<SmallTalk>().lines);
    // Every name in kLines has to belong to one of the others, whose id the line then carries.
    return {std::ranges::find(others(), name, &Other::name)->id, text, time};
}

static std::vector<Said> &linesOf(Player &player, MessageName channel) {
    Talk &talk = player.part<Talk>();
    const int allianceId = player.part<Membership>().allianceId;
    // exchange() stores the present alliance and hands back the former one, so after a change the
    // old alliance's lines are dropped, whichever channel was asked for.
    if (std::exchange(talk.allianceId, allianceId) != allianceId)
        talk.alliance.clear();
    return channel == kWorldChatLine ? talk.world : talk.alliance;
}

// The player's own lines don't come back to him.
static void say(Player &player, MessageName channel, const Said &said) {
    constexpr std::size_t kKept = 20;
    std::vector<Said> &lines = linesOf(player, channel);
    lines.push_back(said);
    // One line is added at a time, so dropping one is enough to hold 20.
    if (lines.size() > kKept)
        lines.erase(lines.begin());
    if (said.speaker != Said::kThePlayer)
        player.send(channel, chatRecord(player, said));
}

static void sendLines(Player &player, MessageName history, const std::vector<Said> &lines) {
    Payload list;
    list.u8(int(lines.size()));
    for (const Said &said : lines)
        list.add(chatRecord(player, said));
    player.send(history, list);
}

// Before his first evening, people were talking already.
static void sendChatHistory(Player &player) {
    constexpr int kFirstLines = 4, kSecondsBetween = 130;
    std::vector<Said> &world = linesOf(player, kWorldChatLine);
    // An empty channel gets four lines, 520, 390, 260 and 130 seconds old; with three there
    // already, only one is added. They are put in directly, since say would also send each by
    // itself.
    for (int line = int(world.size()); line < kFirstLines; ++line)
        world.push_back(smallTalk(player, player.now() - (kFirstLines - line) * kSecondsBetween));
    sendLines(player, kWorldChatHistory, world);
    if (player.part<Membership>().allianceId != 0)
        sendLines(player, kAllianceChatHistory, linesOf(player, kAllianceChatLine));
}

// The list mustn't be empty, so writeToAlliance looks at its fellows first.
template <class Person>
static const Person &anyOf(Player &player, const std::vector<Person> &people) {
    return people[player.roll(int(people.size()))];
}

static int secondsBanned(Player &player) {
    ChatBan &ban = player.part<ChatBan>();
    return player.secondsUntil(ban.end, ban.seconds);
}

static void writeToWorld(Player &player, Fields request) {
    const std::string text = request.text(kLineWidth);
    if (text.empty() || secondsBanned(player) > 0)
        return;
    say(player, kWorldChatLine, {Said::kThePlayer, text, player.now()});
    player.later(kSecondsToAnswer, [](Player &player) {
        const char *answer = nextOf(player, kWorldAnswers, player.part<SmallTalk>().worldAnswers);
        say(player, kWorldChatLine, {anyOf(player, others()).id, answer, player.now()});
    });
}

static void writeToAlliance(Player &player, Fields request) {
    const std::string text = request.text(kLineWidth);
    require(player.part<Membership>().allianceId != 0, Refusal::NotInAlliance);
    if (text.empty())
        return;
    say(player, kAllianceChatLine, {Said::kThePlayer, text, player.now()});
    player.later(kSecondsToAnswer, [](Player &player) {
        // Asked for when the answer is due, since the player may have left or be alone by then.
        const std::vector<std::uint64_t> fellows = fellowsOf(player);
        if (fellows.empty())
            return;
        const char *answer = nextOf(player, kAllianceAnswers, player.part<SmallTalk>().allianceAnswers);
        say(player, kAllianceChatLine, {anyOf(player, fellows), answer, player.now()});
    });
}

static void writeToFriend(Player &player, Fields request) {
    const Other &other = otherWithId(request.u64());
    require(isFriend(player, other), Refusal::NoSuchPlayer);
    // The other is captured by reference and must outlive the delay. Friendship is checked a
    // second time because it may end meanwhile.
    player.later(kSecondsToAnswer, [&other](Player &player) {
        if (!isFriend(player, other))
            return;
        const char *answer = nextOf(player, kFriendsAnswers, player.part<SmallTalk>().friendsAnswers);
        player.send(kPrivateChatLine, Payload().u64(other.id).text(answer, kLineWidth));
    });
}

void announce(Player &player, const std::string &text, int seconds) {
    player.send(kGmNotice, Payload().i32(seconds).text(text, 300));
}

Moment lastHeard(Player &player, std::uint64_t id) {
    Moment last = 0;
    // Read without linesOf, so nothing is cleared here. Someone whose lines have been pushed out
    // by newer ones counts as never heard.
    const Talk &talk = player.part<Talk>();
    for (const std::vector<Said> *lines : {&talk.world, &talk.alliance})
        for (const Said &said : *lines)
            if (said.speaker == id)
                last = std::max(last, said.time);
    return last;
}

static void welcome(Player &player) {
    announce(player, "The doors open at dusk. Good evening! Please leave large monsters at the cloakroom.");
}

// A client asks for a sign of life behind what it has asked, and when it has heard nothing for 15 seconds. Now and then
// it hears with it what is said on the server.
static void giveSignOfLife(Player &player, Fields) {
    constexpr int kPause = 30;
    player.send(kHeartbeat);
    SmallTalk &talk = player.part<SmallTalk>();
    // With abs, a clock that was set back doesn't silence the talk: last 1000 and now 200 differ
    // by 800, while -800 would stay below the pause.
    if (std::abs(player.now() - talk.last) < kPause)
        return;
    talk.last = player.now();
    // Each turn raises one of the two counters, so the sum changes between even and odd, and lines
    // and notices alternate.
    if ((talk.lines + talk.luck) % 2 == 0)
        return say(player, kWorldChatLine, smallTalk(player, player.now()));
    const auto &[type, name, value] = nextOf(player, kLuck, talk.luck);
    player.send(kWorldNotice, Payload().u8(type).text(name, 24).u16(value));
}

static void ban(Player &player, GmArguments arguments) {
    const int seconds = arguments.number(0, 52 * kWeek);
    ChatBan &ban = player.part<ChatBan>();
    ban.end = player.now() + seconds;
    ban.seconds = seconds;
    // The count is raised before it is sent, so the message includes this ban.
    player.send(kChatForbidden, Payload().i32(seconds).i32(++ban.count));
}

static void writeBan(Player &player, Payload &record) {
    record.at(745).i32(secondsBanned(player)).i32(player.part<ChatBan>().count);
}

static const OnTheWayIn s_onTheWayIn(sendChatHistory);
static const OnceInside s_onceInside(welcome);
static const RecordFields s_recordFields(writeBan);
static const GmCommands s_commands{{"ban", ban}};
static const Replies s_replies{{kHeartbeat, giveSignOfLife},
                               {kPrivateChatLine, writeToFriend},
                               {kWorldChatLine, writeToWorld},
                               {kAllianceChatLine, writeToAlliance}};

} // namespace standin
