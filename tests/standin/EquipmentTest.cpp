/*
 * Sends the requests that improve, wear, compose, sell and use what lies in the bag, and compares
 * gold, piles and pieces before and after. Pieces and piles are named by 64-bit codes that the bag
 * gives out, while the small numbers below say what kind they are. Amounts are set right at the
 * edge, one short and then just enough, so that both the price and the refusal are pinned down. A
 * request is carried out whole or leaves everything as it was.
 */
#include "standin/equipment/Equipment.h"

#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

using namespace standin;

namespace {

constexpr int kSword = 1011, kShield = 1012, kSpear = 1031, kBow = 1081;
constexpr int kBread = 101, kParcel = 111, kSawdust = 301;

class Equipment : public RuleStage {
protected:
    Bag &bag() { return part<Bag>(); }
    int gold() { return part<Purse>().gold; }
    Hero &hero(int index) { return part<Heroes>().all.at(index); }
    // Sets the pile to this count, whatever it was before, and returns the code by which messages
    // name it.
    std::uint64_t pile(int id, int count) { return bag().setItemCount(id, count); }

    // The place counts from 1 in the message but from 0 in Hero::equips, so place 1 is equips[0]
    // and place 0 fits nothing.
    Answers change(bool isPutOn, int place, int wearer, std::uint64_t piece) {
        return ask(kChangeEquip, Payload().u8(isPutOn).u8(place).u64(hero(wearer).code).u64(piece));
    }
    static Payload listOf(std::initializer_list<std::uint64_t> codes) {
        Payload list;
        // The number of codes goes first, in one byte, so a list can hold no more than 255.
        list.u8(int(codes.size()));
        for (const std::uint64_t code : codes)
            list.u64(code);
        return list;
    }
};

} // namespace

TEST_F(Equipment, risesAsFarAsGoldAndLevelsAllow) {
    // The first three levels of the sword cost 80, 110 and 140. So 330 gold reaches level 3, while
    // 329 stops at 2 with 139 left. At player level 2 the sword stops at 2 although 810 gold
    // remain.
    const struct {
        bool isAllTheWay;
        int playerLevel, from, gold, to, goldLeft;
        Refusal refusal = Refusal::None;
    } cases[] = {
        {false, 50, 0, 1000, 1, 920},
        {false, 50, 0, 80, 1, 0},
        {true, 50, 0, 330, 3, 0},
        {true, 50, 0, 329, 2, 139},
        {true, 2, 0, 1000, 2, 810},
        {true, 50, 0, 79, 0, 79, Refusal::TooLittleGold},
        {false, 50, 50, 900000, 50, 900000, Refusal::EquipAtLevelLimit},
    };
    for (const auto &one : cases) {
        // Names the case by its index when one fails.
        SCOPED_TRACE(&one - cases);
        gm("level " + std::to_string(one.playerLevel));
        gm("gold " + std::to_string(one.gold));
        const std::uint64_t sword = bag().addEquip(kSword, one.from);
        // Must be asked before the request, which changes the level and the gold it depends on.
        EXPECT_EQ(canEnhance(player(), bag().equip(sword)), one.refusal == Refusal::None);
        EXPECT_EQ(ask(kEnhanceEquip, Payload().u8(one.isAllTheWay).u64(sword)).refusal(), one.refusal);
        EXPECT_EQ(bag().equip(sword).level, one.to);
        EXPECT_EQ(gold(), one.goldLeft);
    }
}

TEST_F(Equipment, isRefinedForGoldAndMaterialOrNotAtAll) {
    const std::uint64_t spear = bag().addEquip(kSpear);
    const auto refine = [&](std::uint64_t piece) { return ask(kRefineEquip, Payload().u64(piece)).refusal(); };
    gm("gold 1099");
    EXPECT_EQ(refine(spear), Refusal::TooLittleGold);
    gm("gold 1100");
    pile(kSawdust, 1);
    // There is enough gold here but one sawdust too few. Nothing may be taken for this, as the
    // last try needs the full 1100 gold.
    EXPECT_EQ(refine(spear), Refusal::TooFewItems);
    EXPECT_EQ(refine(bag().addEquip(kSword)), Refusal::EquipAtRefineLimit);
    pile(kSawdust, 2);
    EXPECT_EQ(refine(spear), Refusal::None);
    EXPECT_EQ(std::tuple(bag().equip(spear).refineLevel, gold(), bag().itemCount(kSawdust)), std::tuple(1, 0, 0));
}

TEST_F(Equipment, isSwappedBetweenHeroesAndFitsOnlyItsPlace) {
    const std::uint64_t first = hero(0).equips[0], second = hero(1).equips[0];
    ASSERT_TRUE(first && second);
    EXPECT_TRUE(change(true, 1, 0, second).has(kChangeEquip));
    // The second hero gets the piece that the first had worn, so neither place becomes empty.
    EXPECT_EQ(std::pair(hero(0).equips[0], hero(1).equips[0]), std::pair(second, first));

    EXPECT_EQ(change(true, 2, 0, first).refusal(), Refusal::EquipDoesNotFit);
    EXPECT_EQ(change(true, 0, 0, first).refusal(), Refusal::EquipDoesNotFit);
    // This hero now wears the other piece, and only what he wears can be taken off him.
    EXPECT_EQ(change(false, 1, 0, first).refusal(), Refusal::EquipDoesNotFit);
    EXPECT_TRUE(change(false, 1, 0, second).has(kChangeEquip));
    EXPECT_EQ(hero(0).equips[0], 0);

    const std::uint64_t shield = bag().addEquip(kShield);
    const auto wear = [&](const Payload &list) { return ask(kWearEquips, Payload().u64(hero(0).code).add(list)); };
    // The codes stand for the places in order, and both pieces belong to the first; the shield is
    // what fits the second.
    EXPECT_EQ(wear(listOf({second, first})).refusal(), Refusal::EquipDoesNotFit);
    EXPECT_TRUE(wear(listOf({second, shield})).has(kWearEquips));
    EXPECT_EQ(std::pair(hero(0).equips[0], hero(0).equips[1]), std::pair(second, shield));
}

TEST_F(Equipment, isMadeOfEnoughFragments) {
    const int needed = table("EquipBaseData").at(kSpear)["souls"];
    // One fragment short of two spears, so the first is made and the second refused, with the
    // remaining needed - 1 untouched.
    bag().setShardCount(Kind::Fragments, kSpear, 2 * needed - 1);
    const std::uint64_t code = ask(kComposeEquip, Payload().u16(kSpear))[kComposeEquip].u64();
    EXPECT_EQ(bag().equip(code).id, kSpear);
    EXPECT_EQ(ask(kComposeEquip, Payload().u16(kSpear)).refusal(), Refusal::TooFewFragmentsForEquip);
    EXPECT_EQ(bag().shardCount(Kind::Fragments, kSpear), needed - 1);
}

TEST_F(Equipment, goesWholeOrNotAtAll) {
    const std::uint64_t sword = bag().addEquip(kSword);
    const std::size_t pieces = bag().equips.size();
    for (const MessageName way : {kSellEquips, kDecomposeEquips}) {
        // The loose sword could go, but the worn piece beside it stops the whole list.
        EXPECT_EQ(ask(way, listOf({sword, hero(0).equips[0]})).refusal(), Refusal::EquipIsWorn);
        // The same sword named twice counts as missing the second time, so it cannot be paid for
        // twice.
        EXPECT_EQ(ask(way, listOf({sword, sword})).refusal(), Refusal::NoSuchEquip);
        EXPECT_EQ(bag().equips.size(), pieces);
    }
}

TEST_F(Equipment, bringsBackHalfOfWhatWasSpentOnIt) {
    const auto bettered = [&](int id) {
        Equip &piece = bag().equip(bag().addEquip(id, 2));
        piece.refineLevel = 2;
        return piece.code;
    };
    gm("gold 0");
    // The plain sword brings 100. The spear brings its own price and half of the gold put into two
    // levels and two refinings: 3770 / 2 = 1885.
    const int price = 100 + table("EquipBaseData").at(kSpear)["sellPrice"] + (180 + 240 + 1100 + 2250) / 2;
    EXPECT_EQ(ask(kSellEquips, listOf({bag().addEquip(kSword), bettered(kSpear)}))[kSellEquips].i32(), price);
    EXPECT_EQ(gold(), price);

    // A pile that is there already keeps its code, so the answer can be checked against it.
    const std::uint64_t sawdust = pile(kSawdust, 1);
    const Answers answers =
        ask(kDecomposeEquips, listOf({bag().addEquip(kSword), bettered(kBow), bag().addEquip(kSword)}));
    Fields piles = answers[kDecomposeEquips];
    // The braces make the three reads run from left to right; in the parentheses of a plain call
    // their order would be open. The count is 2 for the swords, 40 for the bow and half of the 12
    // spent on refining, 48 in all.
    EXPECT_EQ((std::tuple{piles.u64(), piles.u16(), piles.u16()}), std::tuple(sawdust, kSawdust, 2 + 40 + (4 + 8) / 2));
    // After the next code the id is 0, so the second pile of the answer is empty.
    EXPECT_EQ(piles.skip(8).u16(), 0);
    EXPECT_EQ(bag().itemCount(kSawdust), 1 + 48);
}

TEST_F(Equipment, itemsAreUsedOnlyAsWhatTheyAre) {
    const auto use = [&](MessageName way, int id, int count) {
        // The pile is filled up to 100 at each call, which is why 97 are left after each use of
        // three.
        return ask(way, Payload().u64(pile(id, 100)).u8(count));
    };
    EXPECT_EQ(use(kUseItem, kParcel, 1).refusal(), Refusal::ItemCannotBeUsed);
    EXPECT_EQ(use(kItemAwards, kBread, 1).refusal(), Refusal::ItemCannotBeUsed);
    EXPECT_EQ(use(kUseItem, kBread, 101).refusal(), Refusal::TooFewItems);
    EXPECT_EQ(use(kUseItem, kBread, 0).refusal(), Refusal::TooFewItems);

    const int stamina = part<Points>().stamina;
    EXPECT_THAT(use(kUseItem, kBread, 3).names(), testing::ElementsAre(kUseItem));
    EXPECT_EQ(std::pair(part<Points>().stamina, bag().itemCount(kBread)), std::pair(stamina + 60, 97));
    gm("stamina 9995");
    use(kUseItem, kBread, 3);
    // Three loaves are worth 60, but only 4 fit below the limit of 9999; all three are eaten all
    // the same. Once the limit is reached, a further one is refused and kept.
    EXPECT_EQ(std::pair(part<Points>().stamina, bag().itemCount(kBread)), std::pair(9999, 97)) << "some is lost";
    EXPECT_EQ(use(kUseItem, kBread, 1).refusal(), Refusal::NoRoomForMore);

    // Counted before the parcels are opened, so that the difference below is the number of new
    // pieces.
    const std::size_t pieces = bag().equips.size();
    const int awards = use(kItemAwards, kParcel, 100)[kItemAwards].u8();
    EXPECT_EQ(awards, 6 + bag().equips.size() - pieces) << "each piece by itself, and all else summed";
    EXPECT_EQ(bag().itemCount(kParcel), 0);
}

TEST_F(Equipment, itemsAreSoldAsFarAsThereAreAny) {
    gm("gold 0");
    const std::uint64_t bread = pile(kBread, 5), sawdust = pile(kSawdust, 5);
    const auto sell = [&](int count) {
        return ask(kSellItems, Payload().u8(2).u64(bread).u16(5).u64(sawdust).u16(count));
    };
    EXPECT_EQ(sell(6).refusal(), Refusal::TooFewItems);
    // Had the refused sale taken the bread, this one could not sell five loaves and bring the full
    // 600.
    EXPECT_EQ(sell(2)[kSellItems].i32(), 600);
    EXPECT_EQ(std::tuple(gold(), bag().itemCount(kBread), bag().itemCount(kSawdust)), std::tuple(600, 0, 3));
}
