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

static std::vector<std::pair<Arrival::Place, Arrival::Tell>> &arrivals() {
    static std::vector<std::pair<Arrival::Place, Arrival::Tell>> s_arrivals;
    return s_arrivals;
}

Arrival::Arrival(Tell tell, Place place) {
    arrivals().push_back({place, tell});
}

void Arrival::tellAll(Session &session, Place place) {
    for (const auto &[where, tell] : arrivals())
        if (where == place)
            tell(session);
}

} // namespace standin
