// Who stands where when it comes to a fight, and all that a hero wears strengthened at once.

#include "standin/Replies.h"
#include "standin/equipment/Equipment.h"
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

static void enhanceWornEquips(Player &player, Fields request) {
    const Hero &hero = player.part<Heroes>().hero(request.u64());
    Bag &bag = player.part<Bag>();
    std::vector<Equip *> worn;
    for (const std::uint64_t code : hero.equips)
        if (code != 0)
            worn.push_back(&bag.equip(code));
    require(!worn.empty(), Refusal::NoSuchEquip);
    enhanceInTurn(player, worn);

    Payload levels;
    for (const std::uint64_t code : hero.equips)
        levels.u16(code != 0 ? bag.equip(code).level : 0);
    player.send(kEnhanceWornEquips, levels);
}

// The client also tells which heroes are stronger beside each other; it works that out anew every time.
static const Replies s_replies{
    {kPlaceHero, placeHero}, {kEnhanceWornEquips, enhanceWornEquips}, {kCollocationChanged, accept}};

} // namespace standin
