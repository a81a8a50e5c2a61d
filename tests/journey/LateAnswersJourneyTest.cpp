// What is asked for twice is paid once, and what comes when nobody waits for it any more is there.

#include "standin/shared/Levels.h"
#include "tests/journey/kit/Steps.h"
#include "tests/journey/training.h"

using namespace training;

namespace {

// What to press, where its price is written and how to leave the page. bought reads the number
// that the purchase changes, and brings is the change it makes when it is paid once.
struct Purchase {
    std::string button, price, leave;
    int (*bought)();
    int brings;
};

constexpr const char *kFreeSummon = "seconds to the free summon"; // which begin with the answer

Script pressesInVain(Traveller &traveller, std::string button) {
    // The wait has to be expected before it runs out. After 16 the press has been given up, so the
    // same button can be pressed again.
    traveller.expects(Traveller::kWaitRunsOut);
    co_await traveller.taps(button);
    co_await traveller.waits(16);
}

Script isAnsweredWhenHeHasLeft(Traveller &traveller, Purchase purchase) {
    co_await traveller.sees(purchase.button);
    // All three are read before the first press, while the price is still on the screen.
    const int before = purchase.bought(), diamonds = player().GetCurDiamond(), price = numberAt(purchase.price);
    traveller.suffers("silent");
    co_await pressesInVain(traveller, purchase.button);
    co_await pressesInVain(traveller, purchase.button);
    // He is away from the page before any answer is let in. Both presses then come to one payment:
    // stamina that starts at 5 must end at 105, not at 205.
    co_await traveller.taps(purchase.leave);
    traveller.recovers();
    co_await traveller.rests();
    EXPECT_EQ(purchase.bought(), before + purchase.brings) << purchase.button;
    EXPECT_EQ(player().GetCurDiamond(), diamonds - price) << purchase.button;
}

Script buysInImpatience(Traveller &traveller) {
    traveller.excuses(kFreeSummon);
    co_await traveller.orders("stamina 5");
    co_await traveller.taps("topinfolayer/4");
    co_await isAnsweredWhenHeHasLeft(traveller, {"TiliTipsLayer/6", "TiliTipsLayer/8", "TiliTipsLayer/7",
                                                 [] { return player().GetCurTili(); }, 100});
    co_await traveller.taps("mainbottomlayer/Button_call");
    // The flag is read as a number, so spending the free summon takes it from 1 to 0 and brings
    // -1.
    co_await isAnsweredWhenHeHasLeft(traveller, {"conjure_equiplayer/22", "conjure_equiplayer/22/amount",
                                                 "mainbottomlayer/Button_friends",
                                                 [] { return int(player().IsFreeForIBCard()); }, -1});

    co_await traveller.orders("points 0");
    openHeroTraining(&hero(kTilda), SkillTab, false);
    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await isAnsweredWhenHeHasLeft(traveller, {"skill_buy_tips/4", "skill_buy_tips/6", "skill_buy_tips/5",
                                                 [] { return player().GetCurSkillTips(); }, 20});
}

// What the purchase has cost doesn't tell that the summon was paid.
Script summonsWhileAPurchaseIsLate(Traveller &traveller) {
    traveller.excuses(kFreeSummon);
    co_await traveller.orders("stamina 5");
    co_await traveller.taps("topinfolayer/4");
    co_await traveller.sees("TiliTipsLayer/6");
    traveller.suffers("silent");
    co_await pressesInVain(traveller, "TiliTipsLayer/6");
    co_await traveller.taps("TiliTipsLayer/7");
    co_await traveller.taps("mainbottomlayer/Button_call");
    // Still free here and no longer free at the end, so the change can come only from the summon
    // that is pressed next.
    EXPECT_TRUE(player().IsFreeForIBCard());
    co_await pressesInVain(traveller, "conjure_equiplayer/22");
    co_await traveller.taps("mainbottomlayer/Button_friends");
    traveller.recovers();
    co_await traveller.rests();
    EXPECT_FALSE(player().IsFreeForIBCard());
}

Script hasGoldForOneLevel(Traveller &traveller) {
    openHeroTraining(&hero(kTilda), EnhanceTab, false);
    co_await traveller.sees(kLevelOnce);
    const int level = hero(kTilda).GetLevel();
    // The gold is exactly the price shown for one level, so the first tap leaves 0. The client has
    // to subtract it by itself, since no answer arrives, and the two further taps mustn't raise
    // the level.
    co_await traveller.orders("gold " + Traveller::textOf(kLevelOnce + "/amount"));
    traveller.suffers("silent"); // nobody tells him what is left
    for (int taps = 0; taps < 3; ++taps)
        co_await traveller.tapsAt(Traveller::placeOf(kLevelOnce));
    EXPECT_EQ(hero(kTilda).GetLevel(), level + 1);
    EXPECT_EQ(player().GetCurGold(), 0);
    co_await traveller.taps("money_product_layer/8");
    traveller.recovers();
    co_await traveller.rests();
}

// The page shows it already, so all comes anew.
Script isRefusedWhatIsShown(Traveller &traveller) {
    const int level = hero(kTilda).GetSkillLvlByPos(0);
    openHeroTraining(&hero(kTilda), SkillTab, false);
    co_await traveller.sees(kSkill);
    const int gold = player().GetCurGold();
    // Only the server loses the points. The client still counts him as able to pay, shows the
    // higher level and has to take it back when the refusal comes, with the gold as it was and the
    // points at 0.
    traveller.serversPlayer().part<standin::Points>().skillPoints = 0;
    co_await traveller.taps(kSkill);
    co_await traveller.until("the skill falls back", [=] { return hero(kTilda).GetSkillLvlByPos(0) == level; });
    co_await traveller.sees("mainbottomlayer");
    EXPECT_EQ(player().GetCurGold(), gold);
    EXPECT_EQ(player().GetCurSkillTips(), 0);
}

} // namespace

TEST(LateAnswersJourney, bringWhatWasPaidOnce) {
    play({.name = "late-answers", .frame = 0.05}, buysInImpatience);
    play({.name = "late-purchase", .frame = 0.05}, summonsWhileAPurchaseIsLate);
}

TEST(LateAnswersJourney, arentNeededToKnowWhatIsLeft) {
    play({.name = "paid-at-once", .frame = 0.05}, hasGoldForOneLevel);
    play({.name = "refused-too-late", .frame = 0.05}, isRefusedWhatIsShown);
}
