#pragma once

#include "standin/Payload.h"
#include "standin/Session.h"

#include <initializer_list>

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

} // namespace standin
