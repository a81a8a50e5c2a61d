// Pieces of equipment are sold or taken apart. Half of what was spent on them comes back.

#include "standin/Replies.h"
#include "standin/equipment/Equipment.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"

namespace standin {

// Those that the request names leave the bag.
static std::vector<Equip> takePieces(Player &player, Fields &request) {
    Bag &bag = player.part<Bag>();
    std::vector<Equip> pieces;
    for (int left = request.u8(); left > 0; --left) {
        // The piece is copied before it leaves the bag, because its levels are still needed to
        // work out what comes back.
        pieces.push_back(bag.equip(request.u64()));
        // A worn piece must stay, or a hero's place would hold the code of a piece that is gone.
        require(!player.part<Heroes>().wearing(pieces.back().code), Refusal::EquipIsWorn);
        bag.removeEquip(pieces.back().code);
    }
    return pieces;
}

// The member pointer chooses which part of the cost is added up, gold or count. A piece never
// refined gives 0.
static int spentOnRefining(const Equip &piece, int RefiningCost::*what) {
    int spent = 0;
    for (int level = 1; level <= piece.refineLevel; ++level)
        spent += refiningCost(piece, level).*what;
    return spent;
}

// Only what was spent is halved, rounded down: a sellPrice of 100 with 60 for refining and 25 for
// enhancing gives 100 + 42.
static int sellPrice(const Equip &piece) {
    int spent = spentOnRefining(piece, &RefiningCost::gold);
    for (int level = 1; level <= piece.level; ++level)
        spent += enhancingPrice(piece, level);
    return piece.row()["sellPrice"] + spent / 2;
}

static void sellEquips(Player &player, Fields request) {
    std::int64_t gold = 0;
    for (const Equip &piece : takePieces(player, request))
        gold += sellPrice(piece);
    gain(player, Kind::Gold, gold);
    player.send(kSellEquips, Payload().i32(gold));
}

static void decomposeEquips(Player &player, Fields request) {
    constexpr int kPiles = 3, kPileBytes = 12;
    // Counts by item id, so pieces that yield the same item share an entry. The halving is done
    // for each piece: 4 from the table and 7 spent give 4 + 3.
    std::map<int, int> items;
    for (const Equip &piece : takePieces(player, request))
        items[piece.row().at("takenApart", 0)] +=
            piece.row().at("takenApart", 1) + spentOnRefining(piece, &RefiningCost::count) / 2;
    require(items.size() <= kPiles, Refusal::EquipCannotBeTakenApart);
    Payload piles(kPiles * kPileBytes);
    // The bag gets the full count, but the answer names no more than one pile holds. An entry
    // takes 8 + 2 + 2 bytes.
    for (const auto &[id, count] : items)
        piles.u64(player.part<Bag>().addItems(id, count)).u16(id).u16(std::min(count, Bag::kMostInPile));
    player.send(kDecomposeEquips, piles);
}

static const Replies s_replies{{kSellEquips, sellEquips}, {kDecomposeEquips, decomposeEquips}};

} // namespace standin
