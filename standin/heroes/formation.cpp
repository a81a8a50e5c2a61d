// Who stands where when it comes to a fight.

#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/shared/Heroes.h"

#include <algorithm>

namespace standin {

// Whoever stood there changes places with the hero, who may come from outside the formation.
static void placeHero(Session &session, Fields request) {
    const int slot = request.u8();
    auto &heroes = session.player().part<Heroes>().all;
    const auto hero = std::ranges::find(heroes, request.u64(), &Hero::code);
    if (hero == heroes.end())
        return;
    const auto before = std::ranges::find(heroes, slot, &Hero::slot);
    if (before != heroes.end())
        before->slot = hero->slot;
    hero->slot = slot;
}

// The client also tells which heroes are stronger beside each other; it works that out anew every time.
static const Replies s_replies{{4, 4, placeHero}, {4, 11, accept}};

} // namespace standin
