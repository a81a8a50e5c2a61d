#include "tests/journey/kit/OtherServers.h"

#include "standin/MessageNames.h"
#include "standin/Player.h"
#include "standin/shared/Purse.h"

using namespace standin;

static constexpr double kNextFrame = 0.05, kSeldom = 3;

// Nobody handles it.
static void drop(Message &message) {
    message = {};
}

static bool is(const Message &message, MessageName name) {
    return MessageName{message.type, message.id} == name;
}

static void answersNoHeartbeats(Server &server) {
    server.onAnswer = [](Message &answer) {
        if (is(answer, kHeartbeat))
            drop(answer);
    };
}

// Gold and diamonds are told behind the answer and the heartbeat, or later still: then several payments at once. What
// is told late is known by a byte more, which the game doesn't read.
static void tellMoneyAfter(Server &server, double seconds) {
    server.onAnswer = [&server, seconds](Message &answer) {
        const std::size_t usual = Payload().u8(0).i32(0).str().size();
        if (!is(answer, kMoneyChanged) || answer.payload.size() > usual)
            return;
        const bool isDiamonds = Fields(answer.payload).u8() != 0;
        server.sessions().back().player().later(seconds, [isDiamonds](Player &player) {
            const Purse &purse = player.part<Purse>();
            player.send(kMoneyChanged, Payload().u8(isDiamonds).i32(isDiamonds ? purse.diamonds : purse.gold).u8(0));
        });
        drop(answer);
    };
}

std::span<const OtherServer> otherServers() {
    static constexpr OtherServer kServers[] = {
        {"ours", [](Server &) {}, 0},
        {"without-heartbeats", answersNoHeartbeats, 0},
        {"money-last", [](Server &server) { tellMoneyAfter(server, kNextFrame); }, 2 * kNextFrame},
        {"money-seldom", [](Server &server) { tellMoneyAfter(server, kSeldom); }, kSeldom + 1},
    };
    return kServers;
}
