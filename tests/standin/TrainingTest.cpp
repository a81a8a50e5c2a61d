/*
 * Trains heroes by request and looks at their levels, or at the reason for a refusal. The stage's
 * text orders set the player's level, gold and goods between requests, and the tests also change
 * heroes directly to bring them to their limits. What one step sets stays in force for the next,
 * so the order of the steps is part of each test.
 */
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

using namespace standin;

namespace {

constexpr int kTilda = 10101, kAilsa = 11101, kMaud = 11201;

class Training : public RuleStage {
protected:
    // The player must own a hero of this line, as the result is dereferenced at once. It is a
    // reference, so tests can write to the hero itself.
    Hero &hero(int line) { return *part<Heroes>().ofLine(line); }
    Payload about(int line) { return Payload().u64(hero(line).code); }
};

} // namespace

TEST_F(Training, tenLevelsEndAtThePlayersLevelOrHisGold) {
    ask(kEnhanceHero, about(kAilsa).u8(1));
    EXPECT_EQ(hero(kAilsa).level, 11);
    gm("level 13");
    ask(kEnhanceHero, about(kAilsa).u8(1));
    EXPECT_EQ(hero(kAilsa).level, 13);

    // The player's level is now out of the way and the gold covers exactly the steps from 13 and
    // from 14, so the ten levels asked for end after two.
    gm("level 50");
    gm("gold " + std::to_string(table("HeroEnhance").at(13)["gold"] + table("HeroEnhance").at(14)["gold"]));
    ask(kEnhanceHero, about(kAilsa).u8(1));
    EXPECT_EQ(hero(kAilsa).level, 15);
    EXPECT_EQ(part<Purse>().gold, 0);
}

TEST_F(Training, theCaptainCatchesUpWithThePlayerWhenHeBreaksThrough) {
    gm("level 60");
    EXPECT_EQ(hero(kCaptainsLine).level, 50);
    ask(kBreakThrough, about(kCaptainsLine));
    EXPECT_EQ(hero(kCaptainsLine).level, 60);
}

// The client asks for none of these, unless it is behind the server.
TEST_F(Training, refusesWhatCannotBe) {
    // Puts this hero at the end of his evolution, breakthroughs and promotions, so that the
    // requests below meet a limit and not a lack of goods.
    hero(10201).id = 10206, hero(10201).step = 13, hero(10201).promotion = 30;
    hero(10301).level = 50;
    // An order runs just before its request and its effect lasts for the later cases, so new cases
    // can't be put in just anywhere. After "level 5" the same breakthrough that lacked fragments
    // is refused for the level, which shows that the level is checked first.
    const struct {
        std::string order;
        MessageName name;
        Payload request;
        Refusal why;
    } cases[] = {
        {"", kEnhanceHero, Payload().u64(999).u8(0), Refusal::NoSuchHero},
        {"", kEnhanceHero, about(kCaptainsLine).u8(0), Refusal::CannotTrain},
        {"", kEnhanceHero, about(10301).u8(1), Refusal::HeroAtLevelLimit},
        {"", kRaiseSkill, about(kTilda).u8(2), Refusal::SkillClosed},
        {"", kRaiseSkill, about(10201).u8(4), Refusal::SkillClosed},
        {"", kRaiseSkill, about(kAilsa).u8(0), Refusal::SkillAtLimit},
        {"", kEvolveHero, about(10201), Refusal::CannotEvolve},
        {"", kEvolveHero, about(kAilsa), Refusal::CannotEvolve},
        {"", kBreakThrough, about(10201), Refusal::CannotBreakThrough},
        {"", kPromoteHero, about(10201).u8(0), Refusal::PromotionAtLimit},
        {"", kRaiseHeroFromSouls, Payload().u16(kTilda), Refusal::TooFewSoulsForHero},
        {"", kRaiseHeroFromSouls, Payload().u16(kMaud + 1), Refusal::TooFewSoulsForHero},
        {"souls 7 11201 1", kRaiseHeroFromSouls, Payload().u16(kMaud), Refusal::TooFewSoulsForHero},
        {"points 0", kRaiseSkill, about(kTilda).u8(0), Refusal::TooFewSkillPoints},
        {"item 431 3", kEvolveHero, about(kTilda), Refusal::TooFewItems},
        {"item 201 9", kPromoteHero, about(kTilda).u8(1), Refusal::TooFewItems},
        {"souls 7 10101 119", kBreakThrough, about(kTilda), Refusal::TooFewFragments},
        {"gold 5", kEnhanceHero, about(kTilda).u8(1), Refusal::TooLittleGold},
        {"level 5", kEvolveHero, about(kTilda), Refusal::LevelTooLow},
        {"", kBreakThrough, about(kTilda), Refusal::LevelTooLow},
        {"", kPromoteHero, about(kTilda).u8(0), Refusal::LevelTooLow},
    };
    for (const auto &each : cases) {
        if (!each.order.empty())
            gm(each.order);
        EXPECT_EQ(ask(each.name, each.request).refusal(), each.why) << &each - cases;
    }
}
