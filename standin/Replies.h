#pragma once

#include "standin/Hooks.h"
#include "standin/MessageNames.h"
#include "standin/Player.h"

#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

namespace standin {

class Session;

// What the game server does with a player's request.
using Rule = void (*)(Player &player, Fields request);

struct Reply {
    using Answer = void (*)(Session &session, Fields request); // for what comes before there is a player

    Reply(MessageName name, Rule rule) : name(name), rule(rule) {}
    Reply(MessageName name, Answer answer) : name(name), answer(answer) {}

    MessageName name;
    Rule rule = nullptr;
    Answer answer = nullptr;
};

// A table at the end of a theme's file makes its rules known:
//     static const Replies s_replies{{kPlaceHero, placeHero}, {kReportText, accept}};
class Replies {
public:
    Replies(std::initializer_list<Reply> replies);

    static const Reply *find(MessageName name); // null when nothing answers it
};

void follow(Rule rule, Player &player, Fields request);

// For requests that get no answer.
void accept(Player &player, Fields request);

// For those that only ask for what is sent at other times too.
template <void (*kSend)(Player &)>
void answerWith(Player &player, Fields) {
    kSend(player);
}

// A message holds 4096 bytes, so a long list goes out in several. `send` gets the records of each, how many they are,
// and whether it is the last; it has 16 bytes for itself. An empty list is one message too.
template <class Send>
void inPages(const std::vector<Payload> &records, Send send) {
    constexpr std::size_t kMost = Payload::kMostBytes - 16;
    std::string page;
    int count = 0;
    for (const Payload &record : records) {
        if (page.size() + record.str().size() > kMost)
            send(std::exchange(page, {}), std::exchange(count, 0), false);
        page += record.str();
        ++count;
    }
    send(page, count, true);
}

} // namespace standin
