/*
 * Checks how gold is spent on worn equipment and how heroes are summoned. The tests set the purse
 * or the equipment directly, send one request and compare the levels, prizes and money left with
 * sums worked out by hand. Exact amounts matter, because a purse that ends at zero, or a refusal
 * for want of money, shows what was charged and what was free.
 */
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "tests/standin/RuleStage.h"

using namespace standin;
using testing::ElementsAre;

namespace {

class Team : public RuleStage {};

class Summons : public RuleStage {
protected:
    enum Call { kOneForGold = 1, kTenForGold, kOneForDiamonds, kTenForDiamonds };

    // The ids of the heroes among its prizes.
    std::vector<int> summon(Call call) {
        const Answers answers = ask(kSummonHeroes, Payload().u8(call));
        Fields awards = answers[kSummonHeroes];
        const int count = awards.u8();
        EXPECT_EQ(count, call == kTenForGold || call == kTenForDiamonds ? 10 : 1);
        std::vector<int> heroes;
        // Kind and id are read for each award, hero or not, and 12 bytes are skipped after them;
        // otherwise the next award would be read from the wrong place.
        for (int i = 0; i < count; ++i, awards.skip(12))
            if (const int kind = awards.u8(), id = awards.u16(); Kind(kind) == Kind::Hero)
                heroes.push_back(id);
        return heroes;
    }
};

} // namespace

TEST_F(Team, sharesTheGoldAmongTheWornPieces) {
    constexpr int kSword = 1011, kHelm = 1013; // their levels cost 80, 110, 140 …
    // With 379 gold the sword takes 80, the helm 80 and the sword 110, and the 109 left can't pay
    // the helm's next 110. With 139 the sword at level 2 would need 140, so the helm alone rises.
    // A sword at 50 is at its limit and leaves all 190 to the helm.
    const struct {
        int swordFrom, gold, sword, helm, goldLeft;
        Refusal refusal = Refusal::None;
    } cases[] = {
        {0, 80, 1, 0, 0},
        {0, 379, 2, 1, 109},
        {2, 139, 2, 1, 59},
        {50, 190, 50, 2, 0},
        {0, 79, 0, 0, 79, Refusal::TooLittleGold},
    };
    for (const auto &one : cases) {
        Hero &hero = part<Heroes>().all.back();
        hero.equips = {part<Bag>().addEquip(kSword, one.swordFrom), 0, part<Bag>().addEquip(kHelm), 0};
        part<Purse>().gold = one.gold;
        const Answers answers = ask(kEnhanceWornEquips, Payload().u64(hero.code));
        EXPECT_EQ(answers.refusal(), one.refusal);
        EXPECT_EQ(part<Purse>().gold, one.goldLeft);
        if (one.refusal != Refusal::None)
            continue;
        EXPECT_EQ(answers.all.size(), 2u) << "the gold is told once";
        Fields levels = answers[kEnhanceWornEquips];
        // Braces make the four reads happen from left to right, which plain function arguments
        // would not promise.
        EXPECT_THAT((std::vector{levels.u16(), levels.u16(), levels.u16(), levels.u16()}),
                    ElementsAre(one.sword, 0, one.helm, 0));
    }
}

TEST_F(Team, strengthensNothingBeyondThePlayersLevel) {
    const std::uint64_t captain = part<Heroes>().inSlot(0)->code;
    part<Purse>().gold = 50'000'000;
    EXPECT_EQ(ask(kEnhanceWornEquips, Payload().u64(captain))[kEnhanceWornEquips].u16(), 50);
    EXPECT_EQ(ask(kEnhanceWornEquips, Payload().u64(captain)).refusal(), Refusal::EquipAtLevelLimit);
    EXPECT_EQ(ask(kEnhanceWornEquips, Payload().u64(part<Heroes>().all.back().code)).refusal(), Refusal::NoSuchEquip);
}

TEST_F(Summons, areFreeFiveTimesADayAndOnceInTwentyFourHours) {
    // With an empty purse a summon can succeed only if it is free, so the refusals below show that
    // the free ones are used up.
    part<Purse>() = {};
    for (int day = 0; day < 2; ++day, nextDay()) {
        for (int i = 0; i < 5; ++i)
            summon(kOneForGold);
        summon(kOneForDiamonds);
        wait(60);
        EXPECT_EQ(record(80).i32(), kDay - 60);
        EXPECT_EQ(record(84).u8(), 0);
        EXPECT_EQ(ask(kSummonHeroes, Payload().u8(kOneForGold)).refusal(), Refusal::TooLittleGold);
        EXPECT_EQ(ask(kSummonHeroes, Payload().u8(kOneForDiamonds)).refusal(), Refusal::TooFewDiamonds);
    }
    for (const int unknown : {0, 5})
        EXPECT_EQ(ask(kSummonHeroes, Payload().u8(unknown)).refusal(), Refusal::NotForSale);
}

TEST_F(Summons, bringABeginnerHisTeam) {
    beginAs(Start::newcomer);
    for (const int line : {10501, 10401, 10301})
        EXPECT_THAT(summon(kOneForGold), ElementsAre(line));
}

TEST_F(Summons, keepTheirPromisesOfAHero) {
    // Enough for twenty gold summons of ten and ten single diamond summons. The extra diamond
    // summon before the second loop is the free one; it must come first, or one of the ten would
    // cost nothing and money would be left over.
    part<Purse>() = {.gold = 20 * 90'000, .diamonds = 10 * 2500};
    for (int i = 0; i < 20; ++i)
        EXPECT_FALSE(summon(kTenForGold).empty());
    summon(kOneForDiamonds);
    for (int i = 0; i < 10; ++i) {
        EXPECT_FALSE(hasFlag(player(), Flag::FirstDiamondDraw));
        EXPECT_EQ(summon(kOneForDiamonds).size(), 1u);
        EXPECT_TRUE(hasFlag(player(), Flag::FirstDiamondDraw));
        // Cleared by hand so that the promise of the first paid draw can be tried again in the
        // next round.
        setFlag(player(), Flag::FirstDiamondDraw, false);
    }
    EXPECT_EQ(part<Purse>().gold + part<Purse>().diamonds, 0);
}
