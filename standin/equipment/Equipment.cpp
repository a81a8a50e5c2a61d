// Pieces of equipment are made, worn and bettered.

#include "standin/equipment/Equipment.h"

#include "standin/Replies.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

// The level is the one to be reached. Qualities count from 1 and the gold list from 0, so a piece
// of quality 3 takes entry 2.
int enhancingPrice(const Equip &piece, int level) {
    return table("EquipEnhance").at(level).at("gold", piece.row()["quality"] - 1);
}

RefiningCost refiningCost(const Equip &piece, int level) {
    const TableRow &row = table("EquipEvolution").at(level, Refusal::EquipAtRefineLimit);
    // The costs list holds three numbers for each quality, in the order item, count and gold.
    // Quality 2 starts at 3 * (2 - 1) = 3 and takes entries 3, 4 and 5.
    const int first = 3 * (piece.row()["quality"] - 1);
    return {row.at("costs", first), row.at("costs", first + 1), row.at("costs", first + 2)};
}

// Both limits are strict: a piece at the player's own level stays there. The row of the next level
// must exist, so callers ask this before enhancingPrice, which looks that row up.
static bool isBelowLimits(Player &player, const Equip &piece) {
    return piece.level < player.part<Role>().level && table("EquipEnhance").has(piece.level + 1);
}

bool canEnhance(Player &player, const Equip &piece) {
    return isBelowLimits(player, piece) && enhancingPrice(piece, piece.level + 1) <= player.part<Purse>().gold;
}

// Gives what is to be paid for it.
static int addLevel(Player &player, Equip &piece) {
    // Gold is neither compared nor taken here. The caller adds up what is returned and pays it in
    // one sum.
    require(isBelowLimits(player, piece), Refusal::EquipAtLevelLimit);
    count(player, Deed::EquipLevel);
    // The level rises before the price is looked up, so a piece going from 4 to 5 costs what row 5
    // says.
    return enhancingPrice(piece, ++piece.level);
}

void enhanceInTurn(Player &player, const std::vector<Equip *> &pieces) {
    // An empty list is refused here too, as any_of finds nothing in it. The limits are asked
    // before the gold so that the refusal names the right reason.
    require(std::ranges::any_of(pieces, [&](const Equip *piece) { return isBelowLimits(player, *piece); }),
            Refusal::EquipAtLevelLimit);
    require(std::ranges::any_of(pieces, [&](const Equip *piece) { return canEnhance(player, *piece); }),
            Refusal::TooLittleGold);
    // Nothing is paid until the end, so the running price is held against the gold he had at the
    // start.
    const int gold = player.part<Purse>().gold;
    std::int64_t price = 0;
    // The exchange clears the mark as a round begins, and a piece that rises sets it again. The
    // loop ends after a round in which none rose.
    for (bool hasRisen = true; std::exchange(hasRisen, false);) {
        for (Equip *piece : pieces) {
            // With 100 gold and first levels at 30 and 50, both rise for 80. If the next cost 40
            // and 20, the first is passed over and the second still rises, to 100 exactly.
            if (isBelowLimits(player, *piece) && price + enhancingPrice(*piece, piece->level + 1) <= gold) {
                price += addLevel(player, *piece);
                hasRisen = true;
            }
        }
    }
    pay(player, Kind::Gold, price);
}

// The client has raised the level already, and hears only of the gold.
static void enhanceEquip(Player &player, Fields request) {
    const bool isAllTheWay = request.u8() != 0;
    Equip &piece = player.part<Bag>().equip(request.u64());
    const int gold = player.part<Purse>().gold;
    std::int64_t price = addLevel(player, piece);
    // Just the levels after the first are held to the gold on hand; the price of the first goes to
    // pay as it is.
    while (isAllTheWay && isBelowLimits(player, piece) && price + enhancingPrice(piece, piece.level + 1) <= gold)
        price += addLevel(player, piece);
    pay(player, Kind::Gold, price);
}

static void refineEquip(Player &player, Fields request) {
    Bag &bag = player.part<Bag>();
    Equip &piece = bag.equip(request.u64());
    requireOpen(player, "Open_EquipRefine");
    require(piece.refineLevel < piece.row()["refineLimit"], Refusal::EquipAtRefineLimit);
    // The cost is that of the level just reached: from 2 to 3 it is row 3. Taking a piece apart
    // adds up rows 1 to refineLevel, so the two must keep counting alike.
    const RefiningCost cost = refiningCost(piece, ++piece.refineLevel);
    pay(player, Kind::Gold, cost.gold);
    bag.takeItems(cost.item, cost.count);
    count(player, Deed::Refining);
    player.send(kRefineEquip, Payload());
}

// What the hero wore there goes to whoever had the piece before.
static void putOn(Heroes &heroes, Hero &hero, const Equip &piece) {
    // This is a reference, and the former wearer must get its old value before it is overwritten.
    // If one hero wears 7 and another 9, putting 9 on the first leaves 7 with the second. An empty
    // place passes on its 0, and a hero who already wears the piece ends as he was.
    std::uint64_t &place = hero.equips.at(piece.place());
    if (Hero *former = heroes.wearing(piece.code))
        former->equips.at(piece.place()) = place;
    place = piece.code;
}

static void changeEquip(Player &player, Fields request) {
    const bool isPutOn = request.u8() != 0;
    // The request counts places from 1, the heroes' lists from 0.
    const int place = request.u8() - 1;
    Heroes &heroes = player.part<Heroes>();
    Hero &hero = heroes.hero(request.u64());
    const Equip &piece = player.part<Bag>().equip(request.u64());
    // The place must be the piece's own, and to be taken off the piece must be the one this hero
    // wears there.
    require(piece.place() == place && (isPutOn || hero.equips.at(place) == piece.code), Refusal::EquipDoesNotFit);
    if (isPutOn)
        putOn(heroes, hero, piece);
    else
        hero.equips.at(place) = 0;
    player.send(kChangeEquip, Payload());
}

static void wearEquips(Player &player, Fields request) {
    Heroes &heroes = player.part<Heroes>();
    Hero &hero = heroes.hero(request.u64());
    // A place may come up once in a request; otherwise a later piece would push out one put on
    // just before.
    std::set<int> places;
    for (int left = request.u8(); left > 0; --left) {
        const Equip &piece = player.part<Bag>().equip(request.u64());
        require(places.insert(piece.place()).second, Refusal::EquipDoesNotFit);
        putOn(heroes, hero, piece);
    }
    player.send(kWearEquips, Payload());
}

static void composeEquip(Player &player, Fields request) {
    const TableRow &row = table("EquipBaseData").at(request.u16(), Refusal::NoSuchEquip);
    Bag &bag = player.part<Bag>();
    // Fragments are kept under the id of the piece they make, and the row's souls say how many it
    // takes.
    bag.takeShards(Kind::Fragments, row.id(), row["souls"], Refusal::TooFewFragmentsForEquip);
    player.send(kComposeEquip, Payload().u64(bag.addEquip(row.id())));
}

static const Replies s_replies{{kEnhanceEquip, enhanceEquip},
                               {kRefineEquip, refineEquip},
                               {kChangeEquip, changeEquip},
                               {kWearEquips, wearEquips},
                               {kComposeEquip, composeEquip}};

} // namespace standin
