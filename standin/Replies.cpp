#include "standin/Replies.h"

#include <map>
#include <utility>

namespace standin {

static std::map<std::pair<int, int>, Answer> &table() {
    static std::map<std::pair<int, int>, Answer> s_table;
    return s_table;
}

Replies::Replies(std::initializer_list<Reply> replies) {
    for (const auto &[type, id, answer] : replies)
        table()[{type, id}] = answer;
}

Answer Replies::find(int type, int id) {
    const auto found = table().find({type, id});
    return found == table().end() ? nullptr : found->second;
}

void accept(Session &, Fields) {}

} // namespace standin
