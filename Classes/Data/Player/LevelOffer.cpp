/*
 * Works out how many levels a button can sell and at what total price, by playing the purchases
 * through against the player's level and gold without changing either. One function climbs with a
 * single hero, the other lets pieces of equipment take turns and turns to cheapestLevel when not
 * one level could be bought.
 */
#include "Classes/Data/Player/LevelOffer.h"

#include "Classes/Data/Player/CEquip.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/shorthands.h"

#include <algorithm>

namespace Dunmarrow::Data {

LevelOffer levelsFor(const CHero &hero, int mostLevels) {
    const int last = std::min(hero.GetLevel() + mostLevels, player().GetLevel());
    LevelOffer offer;
    // The row of a level holds the price of leaving it. For a hero at 10, a player at 12 and
    // mostLevels 5, last is 12, so with enough gold the steps from 10 and 11 are sold: 2 levels.
    for (int level = hero.GetLevel(); level < hero.GetLevelUpLimit(); ++level) {
        const SHeroEnhanceData *row = tables().GetHeroEnhanceDataByLvl(level);
        const bool isFirst = offer.levels == 0;
        if (!row || (!isFirst && (level >= last || offer.price + row->goldCost > player().GetCurGold())))
            break;
        offer = {offer.levels + 1, offer.price + row->goldCost};
    }
    return offer;
}

// Of those that can rise; if none can, of all.
static LevelOffer cheapestLevel(const std::vector<const CEquip *> &pieces) {
    std::optional<std::pair<bool, int>> cheapest;
    for (const CEquip *piece : pieces)
        if (const std::optional<int> price = piece->priceOfLevel(piece->GetLevel() + 1)) {
            // false sorts before true, so a piece that can rise for 500 wins over one that can't
            // for 100.
            const std::pair each(!piece->IsCanLevelUp(), *price);
            cheapest = std::min(each, cheapest.value_or(each));
        }
    return cheapest ? LevelOffer{1, cheapest->second} : LevelOffer{};
}

// Who can't rise in one turn can't in the next: it only gets dearer.
LevelOffer levelsFor(const std::vector<const CEquip *> &pieces) {
    LevelOffer offer;
    std::vector<const CEquip *> rising = pieces;
    for (int turn = 1; !rising.empty(); ++turn) {
        // The test also buys, so each piece sees the gold already spent by those before it. With
        // 100 gold and first prices of 30 and 50, both rise; at 80 spent, a second level for 40 is
        // refused and that piece drops out.
        std::erase_if(rising, [&](const CEquip *piece) {
            const int level = piece->GetLevel() + turn;
            const std::optional<int> price = level <= player().GetLevel() ? piece->priceOfLevel(level) : std::nullopt;
            const bool isPaid = price && offer.price + *price <= player().GetCurGold();
            if (isPaid)
                offer = {offer.levels + 1, offer.price + *price};
            return !isPaid;
        });
    }
    return offer.levels > 0 ? offer : cheapestLevel(pieces);
}

} // namespace Dunmarrow::Data
