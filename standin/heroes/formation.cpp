// Who stands where when it comes to a fight.

#include "standin/Replies.h"
#include "standin/shared/Heroes.h"

namespace standin {

// Whoever stood there changes places with the hero, who may come from outside the formation.
static void placeHero(Player &player, Fields request) {
    Heroes &heroes = player.part<Heroes>();
    const int slot = request.u8();
    Hero &hero = heroes.hero(request.u64());
    require(slot != Hero::kCaptainsSlot && hero.slot != Hero::kCaptainsSlot, Refusal::TeamNeedsCaptain);
    require(slot < Hero::kSlots, Refusal::NoSuchHero);
    if (Hero *before = heroes.inSlot(slot))
        before->slot = hero.slot;
    hero.slot = slot;
}

// The client also tells which heroes are stronger beside each other; it works that out anew every time.
static const Replies s_replies{{kPlaceHero, placeHero}, {kCollocationChanged, accept}};

} // namespace standin
