#pragma once

#include "standin/Payload.h"
#include "standin/Session.h"

#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

namespace standin {

// What the servers do with a request. The replies of a theme lie in a file of their own, and a table at its end makes
// them known:
//     static const Replies s_replies{{2, 7, heartbeat}, {17, 1, accept}};
using Answer = void (*)(Session &session, Fields request);

struct Reply {
    int type;
    int id;
    Answer answer;
};

class Replies {
public:
    Replies(std::initializer_list<Reply> replies);

    static Answer find(int type, int id); // null when nothing answers it
};

// For requests that get no answer.
void accept(Session &session, Fields request);

// What a player is told on the way into the game, between who he is and the door; or, once inside, behind it. The files
// of replies make it known likewise:
//     static const Arrival s_arrival(sendLetters);
class Arrival {
public:
    enum Place { onTheWay, inside };
    using Tell = void (*)(Session &session);

    explicit Arrival(Tell tell, Place place = onTheWay);

    static void tellAll(Session &session, Place place);
};

// A message holds 4096 bytes, so a long list goes out in several. `send` gets the records of each, how many they are,
// and whether it is the last; it has 16 bytes for itself. An empty list is one message too.
template <class Send>
void inPages(const std::vector<Payload> &records, Send send) {
    constexpr std::size_t kMost = 4096 - 16;
    std::string page;
    int count = 0;
    for (const Payload &record : records) {
        if (page.size() + record.str().size() > kMost) {
            send(std::exchange(page, {}), std::exchange(count, 0), false);
        }
        page += record.str();
        ++count;
    }
    send(page, count, true);
}

} // namespace standin
