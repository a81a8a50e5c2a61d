// Who stands where when it comes to a fight.

#include "standin/Heroes.h"
#include "standin/Player.h"
#include "standin/Replies.h"

namespace standin {

// Whoever stood there makes room.
static void placeHero(Session &session, Fields request) {
    const int slot = request.u8();
    const std::uint64_t code = request.u64();
    for (Hero &hero : session.player().part<Heroes>().all) {
        if (hero.code == code)
            hero.slot = slot;
        else if (hero.slot == slot)
            hero.slot = -1;
    }
}

// The client also tells which heroes are stronger beside each other; it works that out anew every time.
static const Replies s_replies{{4, 4, placeHero}, {4, 11, accept}};

} // namespace standin
