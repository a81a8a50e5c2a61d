/*
 * Puts equipment on heroes, moves it between them and takes it off, and checks that the owner, the
 * slot and the hero's values change together. SetOwner is the call that does this, for a worn
 * piece, a free one or null, and bonuses for sets and for matching heroes have to follow without a
 * further call. The later tests check selling prices, how items and fragments pile up, and how
 * many levels a sum of gold buys.
 */
#include "tests/player/World.h"

#include "Classes/Data/Player/LevelOffer.h"
#include "Classes/Data/Player/ListSelections.h"
#include "tests/support/LogLines.h"

using namespace Dunmarrow;
using Data::CDebrisItem;
using Data::levelsFor;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class Equipment : public SignedIn {};
} // namespace

TEST_F(Equipment, CountsWhileItIsWorn) {
    CHero *bell = addHero(10301);
    CEquip *sword = addEquip(301, 2, 2); // attack 50 + 2 * 5, refined by 2 * 3 and 2 * 1 %
    // 50 + 10 + 6: the percentage from refining is not part of this sum and shows up in the
    // critical rate below.
    EXPECT_EQ(sword->GetRefinePropSum(), 66);
    sword->SetOwner(bell);
    // Giving a piece to the hero who already wears it must not add its values twice.
    sword->SetOwner(bell);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Attack), 60 + 66);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(CriticalRate), 0.05f + 0.02f);
    EXPECT_EQ(bell->GetEquipUniqueIdByPos(1), sword->GetUniqueCode());
    for (int slot = 0; slot <= 5; ++slot)
        EXPECT_EQ(bell->IsTheHeroEquipOne(slot, sword->GetUniqueCode()), slot == 1) << slot;
    // The piece is worn, so its new level has to reach the hero at once: 5 more attack, 66 + 5 =
    // 71.
    sword->SetLevel(3);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Attack), 60 + 71);
    sword->SetOwner(nullptr);
    // Compared exactly, since taking a piece off must leave no rounding error behind.
    EXPECT_EQ(bell->GetBattlePropValue(Attack), 60);
    EXPECT_EQ(bell->GetEquipUniqueIdByPos(1), 0u);
}

TEST_F(Equipment, ChangesPlaces) {
    CHero *wren = addHero(10101), *bell = addHero(10301);
    CEquip *sword = addEquip(301), *club = addEquip(311), *spare = addEquip(301);
    sword->SetOwner(wren);
    club->SetOwner(bell);
    sword->SetOwner(bell); // both have one: they swap
    EXPECT_EQ(club->GetOwner(), wren);
    EXPECT_FLOAT_EQ(wren->GetEquipBattlePropVal(Attack), 80);
    EXPECT_FLOAT_EQ(bell->GetEquipBattlePropVal(Attack), 50);

    spare->SetOwner(bell); // nobody had it: the other comes off
    EXPECT_FALSE(sword->IsEquipUsed());
    EXPECT_FLOAT_EQ(bell->GetEquipBattlePropVal(Attack), 50);
    EXPECT_EQ(bell->GetEquipByPos(1), spare);

    // Destroying a worn piece takes it off first, and destroying a hero frees what the hero wore,
    // so neither side keeps a pointer to something gone.
    player.DestoryEquip(spare->GetUniqueCode());
    EXPECT_FLOAT_EQ(bell->GetEquipBattlePropVal(Attack), 0);
    EXPECT_FALSE(bell->GetEquipByPos(1));
    player.DestoryHeroObject(wren);
    EXPECT_FALSE(club->IsEquipUsed());
}

// What the server says of the heroes counts once the pieces are there, each for one hero only.
TEST_F(Equipment, FindsItsHeroAfterSigningIn) {
    const std::uint64_t code = 555;
    GameNet::SSCHero record{.id = 10101, .uniqueCode = 1};
    // Index 0 in the record is slot 1 on the hero.
    record.equipUniqueCodes[0] = code;
    CHero *wren = player.AddHero(CHero::CreateHero(&record));
    record.id = 10301;
    record.uniqueCode = 2;
    CHero *bell = player.AddHero(CHero::CreateHero(&record));
    // The next piece gets code 555, which both records name.
    lastCode = code - 1;
    CEquip *sword = addEquip(301);
    ASSERT_EQ(wren->GetEquipUniqueIdByPos(1), code);
    // The hero carries the code already, but that must not pass for worn: the attack is added only
    // now.
    sword->SetOwner(wren);
    EXPECT_FLOAT_EQ(wren->GetEquipBattlePropVal(Attack), 50);
    sword->SetOwner(bell); // the server had named both
    EXPECT_FLOAT_EQ(wren->GetEquipBattlePropVal(Attack), 0);
    EXPECT_FLOAT_EQ(bell->GetEquipBattlePropVal(Attack), 50);
    // The hero who lost the piece must forget its code too, or both would claim it.
    EXPECT_EQ(wren->GetEquipUniqueIdByPos(1), 0u);
}

// Or a piece that changes hands would stay with a hero who is gone.
TEST_F(Equipment, IsWornInItsOwnSlotOnly) {
    lastCode = 554;
    CEquip *shield = addEquip(302);
    CHero *wren = addHero(10101);
    GameNet::SSCHero record{.id = 10301, .uniqueCode = 1};
    record.equipUniqueCodes[0] = shield->GetUniqueCode(); // where weapons are worn
    CHero *bell = player.AddHero(CHero::CreateHero(&record));
    CEquip *sword = addEquip(301), *otherShield = addEquip(302);
    EXPECT_FALSE(bell->GetEquipByPos(1));
    sword->SetOwner(wren);
    otherShield->SetOwner(wren);
    // Slot 1 of Bell's record names a shield, so there is nothing to swap. Handing that shield to
    // Wren would push out the one worn there, which could then not be freed along with Wren.
    sword->SetOwner(bell);
    EXPECT_FALSE(shield->IsEquipUsed());
    player.DestoryHeroObject(wren);
    EXPECT_FALSE(otherShield->IsEquipUsed());
}

TEST_F(Equipment, GivesMoreInSets) {
    CHero *bell = addHero(10301);
    // Takes off the hero's own 600, so that only what the pieces and the set add is left.
    const auto life = [&] { return bell->GetBattlePropValue(MaxHp) - 600; };
    std::vector<CEquip *> pieces;
    for (const int id : {301, 302, 303, 304})
        pieces.push_back(addEquip(id));
    // Shares its slot with 302, so while it is worn the set of four can't be complete.
    CEquip *other = addEquip(312); // of another set, between the two
    pieces[0]->SetOwner(bell);
    EXPECT_FLOAT_EQ(life(), 0);
    other->SetOwner(bell);
    EXPECT_FLOAT_EQ(life(), 0);
    pieces[2]->SetOwner(bell);
    EXPECT_FLOAT_EQ(life(), 200 + 100) << "its own and that of two pieces";
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Defence), 30 + 10);
    // Set bonuses add up: two pieces give 100 life, the third adds 10 defence, and the fourth
    // brings 200 life and 40 attack more.
    pieces[3]->SetOwner(bell);
    EXPECT_FLOAT_EQ(life(), 200 + 300 + 100);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Defence), 30 + 10 + 10) << "three pieces";
    pieces[1]->SetOwner(bell);
    EXPECT_FLOAT_EQ(life(), 200 + 300 + 100 + 200) << "all four";
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Attack), 60 + 50 + 40);
    EXPECT_FALSE(other->IsEquipUsed());
    const std::uint64_t codes[5] = {1, other->GetUniqueCode(), other->GetUniqueCode(), 12345, 0};
    // Only the piece of the other set goes on, in its own slot. A code that is unknown, 0 or in
    // the wrong place leaves the slot as it is: 303 and 304 stay on with 200 + 300 and still earn
    // the 100 for two pieces, while the bonus for four is gone.
    bell->EquipAll(codes);
    EXPECT_FLOAT_EQ(life(), 200 + 300 + 100);
    bell->UnequipAll();
    EXPECT_EQ(life(), 0);
    EXPECT_EQ(bell->GetBattlePropValue(Attack), 60);
}

TEST_F(Equipment, BelongsToSomeHeroes) {
    CHero *fern = addHero(10401); // 50 % defence with 302, 100 % with 312
    CEquip *first = addEquip(302), *second = addEquip(312);
    first->SetOwner(fern);
    EXPECT_THAT(fern->GetActiveCollocations(), ElementsAre(41));
    // The 50 % are taken of the hero's own 20 alone: 20 * 1.5 + 20 = 50, not 40 * 1.5 = 60.
    EXPECT_FLOAT_EQ(fern->GetBattlePropValue(Defence), 20 * 1.5f + 20);
    second->SetOwner(fern);
    EXPECT_THAT(fern->GetActiveCollocations(), ElementsAre(42)) << "one goes, the other comes";
    EXPECT_FLOAT_EQ(fern->GetBattlePropValue(Defence), 20 * 2 + 10);
    second->SetOwner(nullptr);
    EXPECT_THAT(fern->GetActiveCollocations(), IsEmpty());
    EXPECT_FLOAT_EQ(fern->GetBattlePropValue(Defence), 20);
}

TEST_F(Equipment, HeroesAreStrongerTogether) {
    CHero *wren = addHero(10101), *moth = addHero(10201);
    // Heroes that are there already are looked at again only through UpdateCollocation. One call
    // on Wren reaches all three.
    g_bCollocationEnabled = 1;
    wren->UpdateCollocation();
    EXPECT_FALSE(wren->IsCollocationActive(11)) << "Bell is missing";
    CHero *bell = addHero(10301);
    wren->UpdateCollocation();
    // A second call must change nothing, or the bonus would be added twice.
    wren->UpdateCollocation();
    for (const CHero *hero : {wren, moth, bell})
        EXPECT_THAT(hero->GetActiveCollocations(), ElementsAre(11)) << hero->GetHeroName();
    EXPECT_FLOAT_EQ(wren->GetBattlePropValue(MaxHp), 1100);
    EXPECT_FLOAT_EQ(moth->GetBattlePropValue(MaxHp), 880);
    // The share has to be worked out anew from the higher value that comes with the level.
    wren->SetLevel(2);
    EXPECT_FLOAT_EQ(wren->GetBattlePropValue(MaxHp), 1210);

    player.DestoryHeroObject(wren);
    wren = addHero(10101);
    EXPECT_TRUE(wren->IsCollocationActive(11)) << "found at once, now that all is there";
}

TEST_F(Equipment, Sells) {
    EXPECT_EQ(addEquip(301)->GetSellPrice(), 100);
    // Half of what the levels cost comes back, rounded down: 10 + 20 + 31 = 61 gives 30. Two
    // refinements cost 300 more, and half of 361 is 180.
    EXPECT_EQ(addEquip(301, 3)->GetSellPrice(), 100 + 30) << "half of 61";
    EXPECT_EQ(addEquip(301, 3, 2)->GetSellPrice(), 100 + 180) << "half of 361";
    EXPECT_EQ(addEquip(301, 3, 2)->GetRefineSellValue(), 7 + 150);
    EXPECT_EQ(addEquip(301, 60000, 200)->GetSellPrice(), 100 + 180) << "the tables know no more";
}

TEST_F(Equipment, ItemsPileUpToALimit) {
    Data::CItem *item = player.AddItemAward(501, 10, 5);
    ASSERT_TRUE(item);
    // A second award joins the pile, and the code 11 that came with it is not used.
    EXPECT_EQ(player.AddItemAward(501, 11, 2), item);
    EXPECT_EQ(item->GetPileNum(), 7);
    // 7 + 65535 stops at the limit instead of wrapping round.
    player.AddItemAward(501, 12, 65535);
    EXPECT_EQ(item->GetPileNum(), 65535);
    // A negative count takes away. At zero the item leaves the bag and null is returned, so the
    // pointer from above is not used after this.
    EXPECT_FALSE(player.AddItemAward(501, 13, -65535)) << "none are left";
    EXPECT_FALSE(player.GetItemInBagById(501));
    EXPECT_FALSE(player.AddItemAward(501, 14, 0));
    EXPECT_FALSE(player.AddItemAward(999, 14, 1)) << "unknown";
    EXPECT_FALSE(player.GetItemInBagById(501));

    player.AddItemAward(502, 20, 3)->SetPileNum(0);
    EXPECT_FALSE(player.GetItemInBagById(502));
    const GameNet::SSCItem none{502, 21, 0};
    EXPECT_FALSE(player.AddItem(Data::CItem::CreateItem(&none)));
}

TEST_F(Equipment, FragmentsPileUpByLine) {
    const auto add = [](int kind, int id, int count) {
        CDebrisItem::CreateOrAddDebris(
            {.kind = std::uint8_t(kind), .id = std::uint16_t(id), .count = count, .uniqueCode = 0});
    };
    const auto heroPiles = [&] {
        std::vector<int> ids;
        for (const auto &debris : player.GetDebrisInContainerByType(0))
            ids.push_back(debris->GetDebrisHeroBase()->id);
        return ids;
    };
    // Fragments of 10102 go onto the pile of 10101, the first of its line: 15 + 4 = 19.
    add(7, 10102, 15);
    add(7, 10101, 4);
    add(7, 10201, 20);
    add(7, 10301, 30);
    // An unknown hero, a count of 0 and a kind that is not for heroes must make no pile.
    add(7, 999, 5);
    add(7, 10401, 0);
    add(5, 10401, 5);
    EXPECT_EQ(player.GetDebrisById(7, 10101)->GetDebrisPileNum(), 19);
    EXPECT_THAT(heroPiles(), ElementsAre(10101, 10201, 10301)) << "those that are enough stand last";
    EXPECT_TRUE(player.IsDebrisCanCompose(0));
    addHero(10301);
    // The order follows who is owned at the time of the call, so the list has to be fetched again
    // after a hero is added.
    EXPECT_THAT(heroPiles(), ElementsAre(10301, 10101, 10201)) << "those of owned heroes first";
    addHero(10201);
    // The piles of owned heroes no longer count here, and the 19 of 10101 are one short of the 20
    // that were enough for 10201.
    EXPECT_FALSE(player.IsDebrisCanCompose(0));

    add(8, 304, 4);
    add(8, 301, 70000);
    add(8, 999, 5);
    const auto &equipPiles = player.GetDebrisInContainerByType(1);
    ASSERT_EQ(equipPiles.size(), 2u);
    // The 4 fragments are too few, so they stand before the pile that is enough.
    EXPECT_EQ(equipPiles[0]->GetDebrisEquipBase()->id, 304);
    EXPECT_EQ(equipPiles[1]->GetDebrisPileNum(), 65535);
    EXPECT_TRUE(player.IsDebrisCanCompose(1));
    // Any count below one removes the pile, as 0 does for items.
    player.GetDebrisById(8, 301)->SetDebrisPileNum(-1);
    EXPECT_FALSE(player.GetDebrisById(8, 301));
    EXPECT_FALSE(player.IsDebrisCanCompose(1));

    LogLines log;
    // An unknown container gives an empty list and a single line in the log, and does not stop the
    // program.
    EXPECT_THAT(player.GetDebrisInContainerByType(2), IsEmpty());
    EXPECT_THAT(log.take(), ElementsAre(testing::StartsWith("[E][ORVEL]: ASSERT: {GetDebrisInContainerByType,")));
}

// The first level costs 10, the second 20, the third and last 31.
TEST_F(Equipment, RisesInTurnAsFarAsTheGoldGoes) {
    const std::vector<const CEquip *> pieces{addEquip(301), addEquip(302, 1)};
    const auto offerFor = [&](int gold) {
        player.SetCurGold(gold);
        const Data::LevelOffer offer = levelsFor(pieces);
        return std::pair(offer.levels, int(offer.price));
    };
    // The offer is never empty while a level can be gained, so the price may be more than the
    // player has and must be compared with the gold.
    EXPECT_EQ(offerFor(0), std::pair(1, 10)) << "what is lacking for the next";
    EXPECT_EQ(offerFor(10), std::pair(1, 10));
    EXPECT_EQ(offerFor(49), std::pair(2, 30));
    // The lowest piece goes first: the sword rises for 10, then both pieces for 20 each. Raising
    // the sword alone would cost 10 + 20 + 31 = 61. With 49 the third step is one short, so the
    // offer stays at 30.
    EXPECT_EQ(offerFor(50), std::pair(3, 50));
    EXPECT_EQ(offerFor(1000), std::pair(5, 10 + 20 + 31 + 20 + 31));
    // No levels means there is nothing to raise, either because every piece is at its last level
    // or because there are no pieces.
    EXPECT_EQ(levelsFor({addEquip(301, 3)}).levels, 0) << "the last level";
    EXPECT_EQ(levelsFor(std::vector<const CEquip *>()).levels, 0);
}
