/*
 * Keeps the one table that leads from a message's name to its reply, and runs a rule as a single
 * act of the player.
 */
#include "standin/Replies.h"

#include <map>

namespace standin {

// Made at its first use, so static Replies in other files can fill it whatever order they are
// initialized in.
static std::map<MessageName, Reply> &table() {
    static std::map<MessageName, Reply> s_table;
    return s_table;
}

Replies::Replies(std::initializer_list<Reply> replies) {
    for (const Reply &reply : replies)
        if (!table().emplace(reply.name, reply).second)
            throw std::logic_error("two rules for " + std::to_string(reply.name.type) + "/" +
                                   std::to_string(reply.name.id));
}

const Reply *Replies::find(MessageName name) {
    const auto found = table().find(name);
    return found == table().end() ? nullptr : &found->second;
}

void follow(Rule rule, Player &player, Fields request) {
    player.act([&](Player &) {
        rule(player, request);
        if (player.isInGame())
            TimePasses::run(player);
    });
}

void accept(Player &, Fields) {}

} // namespace standin
