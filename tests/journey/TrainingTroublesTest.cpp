/*
 * Checks that a training which can't go ahead takes nothing, and that one which does is paid for
 * once, whether the server refuses, answers late or is cut off. The scripts compare holdings or
 * single amounts from before a press with those after it. Calls to suffers and recovers frame the
 * presses that are to go wrong, so their place around a tap decides which request is hit. Popups
 * are cleared between rounds, or they would lie over the page that the next round opens.
 */
#include "tests/journey/kit/Steps.h"
#include "tests/journey/training.h"

using namespace Dunmarrow;
using namespace orvel2d;
using namespace training;

namespace {

// All that a training can take or give.
std::vector<int> holdings() {
    // Plain numbers, so that two snapshots compare by value: 7 amounts, then 6 values for each of
    // 3 heroes, 25 in all. The captain isn't among them, so a change to him would go unseen.
    std::vector<int> all{player().GetCurGold(), player().GetCurDiamond(), player().GetHeroNum(), itemsHeld(kTicket),
                         itemsHeld(403),        soulsHeld(kTilda),        soulsHeld(kMaud)};
    for (const CHero *each : {&hero(kTilda), &hero(kOrrin), &hero(kAilsa)})
        all.insert(all.end(), {each->GetID(), each->GetLevel(), each->GetEvoLvl(), each->GetShengGeLvl(),
                               each->GetShengGeExp(), each->GetSkillLvlByPos(0)});
    return all;
}

Script leavesPopups(Traveller &traveller) {
    co_await traveller.frames(2);
    // Takes the popups away directly, whatever buttons they have. The loop ends only because each
    // removal makes latest() move on to another popup or to none.
    while (const CFilterLayer *popup = CFilterLayer::latest())
        const_cast<CFilterLayer *>(popup)->removeFromParentAndCleanup(true);
}

Script lacksSomething(Traveller &traveller) {
    const std::string kGoldOffer = "money_product_layer";
    // Orrin is put at the end of every training tried below, while hero 10301 only stands at the
    // top level of his present form; the two get different words on the same tab.
    co_await traveller.findsChanged([](standin::Player &player) {
        standin::Hero &orrin = *player.part<standin::Heroes>().ofLine(kOrrin);
        orrin.id = 10206, orrin.level = 60, orrin.step = 13, orrin.promotion = 30;
        player.part<standin::Heroes>().ofLine(10301)->level = 50;
    });

    const struct {
        int line;
        TrainingTab tab;
        std::string verb, words;
    } finished[] = {
        {10301, EnhanceTab, "enhancelayer/'Up *'", "enhancelayer/'Highest level. A breakthrough raises it.'"},
        {kOrrin, EnhanceTab, "enhancelayer/'Up *'", "enhancelayer/'This hero has reached the highest level.'"},
        {kOrrin, EvolutionTab, "evolutionlayer/'Evolve'", "evolutionlayer/'This hero is fully evolved.'"},
        {kOrrin, BreakthroughTab, "tupolayer/'Break through'", "tupolayer/'This is the last form.'"},
        {kOrrin, PromotionTab, "shengelayer01/'Promote'", "shengelayer01/'The highest rank'"},
    };
    for (const auto &[line, tab, verb, words] : finished) {
        openHeroTraining(&hero(line), tab, false);
        // The words are waited for first: a missing button proves nothing until the page is there.
        co_await traveller.sees(words);
        EXPECT_FALSE(Traveller::find(verb)) << verb;
        traveller.photograph("finished");
    }

    // The rows share one game and must keep their order, since an order still holds for the rows
    // after it: "gold 10" serves the four rows with the gold offer that follow. Some lacks are one
    // short on purpose, such as 119 souls where 120 are asked. A row with nothing in told waits
    // for the layout in seen.
    const struct {
        std::string order;
        int line;
        TrainingTab tab;
        std::string button, told, seen = "";
    } cases[] = {
        {"", kAilsa, EvolutionTab, kEvolve, "Needs level 2"},
        {"", kAilsa, SkillTab, kSkill, "A skill's level can't pass its hero's."},
        {"item 201 9", kTilda, PromotionTab, kPromote, "You don't have enough material for a promotion."},
        {"item 403 3", kTilda, EvolutionTab, kEvolve, "You don't have enough material."},
        {"souls 7 10101 119", kTilda, BreakthroughTab, kBreak, "You don't have enough souls of this hero."},
        {"points 0", kTilda, SkillTab, kSkill, "You have no skill points left."},
        {"gold 10", kTilda, EnhanceTab, kLevelOnce, "", kGoldOffer},
        {"", kTilda, EnhanceTab, kLevelTen, "", kGoldOffer},
        {"", kTilda, SkillTab, kSkill, "", kGoldOffer},
        {"", kTilda, EvolutionTab, kEvolve, "", kGoldOffer},
        {"", kTilda, BreakthroughTab, kBreak, "", kGoldOffer},
        {"level 45", kTilda, EnhanceTab, kLevelTen, "A hero's level can't pass your own."},
        {"level 23", kTilda, EnhanceTab, "shengelayer/'Break'", "Breaking through opens at level 24."},
    };
    for (const auto &each : cases) {
        if (!each.order.empty())
            co_await traveller.orders(each.order);
        // Taken after the order, whose own change must not count as something the press took.
        const std::vector<int> before = holdings();
        openHeroTraining(&hero(each.line), each.tab, false);
        co_await traveller.taps(each.button);
        if (each.told.empty())
            co_await traveller.glimpses(each.seen);
        else
            co_await isTold(traveller, each.told);
        EXPECT_EQ(holdings(), before) << each.button;
        co_await leavesPopups(traveller);
    }
    EXPECT_TRUE(Traveller::find(kLevelTen)) << "a shut tab leaves the page";

    // The points are still at 0 from the table, so the offer to buy opens, but one diamond doesn't
    // pay for it. Leaving the second popup must close the offer too.
    co_await traveller.orders("diamonds 1");
    co_await traveller.taps("shengelayer/'Skills'");
    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await traveller.taps("skill_buy_tips/4");
    co_await traveller.taps("buy_tips_layer/7");
    EXPECT_FALSE(Traveller::find("skill_buy_tips"));

    // 3 souls are fewer than Maud costs, so the press must not bring her.
    co_await traveller.orders("souls 7 11201 3");
    OpenInterface(HeroListInterface);
    co_await traveller.taps("herolistlayer/'Souls'");
    co_await traveller.taps(kRaiseMaud);
    EXPECT_FALSE(player().GetHeroById(kMaud));
}

// Opens the page where a request's button is: a tab of Tilda's training, or the souls list when
// there is no tab.
Script comesTo(Traveller &traveller, std::optional<TrainingTab> tab) {
    if (tab) {
        openHeroTraining(&hero(kTilda), *tab, false);
    } else {
        OpenInterface(HeroListInterface);
        co_await traveller.taps("herolistlayer/'Souls'");
    }
}

// The first table is played against a refusal, a late answer and a lost one; the second only
// against a line that is cut before the press.
const struct Request {
    std::optional<TrainingTab> tab; // none: the souls
    std::string button;
} kAnswered[] = {{EvolutionTab, kEvolve}, {BreakthroughTab, kBreak}, {{}, kRaiseMaud}},
  kUnanswered[] = {{EnhanceTab, kLevelTen}, {SkillTab, kSkill}, {PromotionTab, kPromote}};

Script isRefused(Traveller &traveller) {
    // One snapshot serves all the rounds, since none of them may change anything.
    const std::vector<int> before = holdings();
    for (const Request &request : kAnswered) {
        co_await comesTo(traveller, request.tab);
        traveller.suffers("result 22");
        co_await traveller.taps(request.button);
        traveller.recovers();
        co_await traveller.frames(2);
        EXPECT_FALSE(CFilterLayer::latest()) << request.button;
        EXPECT_EQ(holdings(), before) << request.button;
    }
}

// The wait runs out, and the player presses again, for another hero if he can.
Script isAnsweredLate(Traveller &traveller) {
    for (const Request &request : kAnswered) {
        co_await comesTo(traveller, request.tab);
        // Silence has to begin before the press, so that this request is the one left waiting. It
        // lasts through the second press as well and ends only after it.
        traveller.suffers("silent");
        traveller.expects(Traveller::kWaitRunsOut);
        co_await traveller.taps(request.button);
        // On a tab the page turns to the captain, and the second press is his. The souls list
        // offers Maud alone, so there the script just lets 16 seconds pass.
        if (request.tab)
            co_await traveller.taps("shengelayer/6/[0]");
        else
            co_await traveller.waits(16);
        co_await traveller.taps(request.button);
        traveller.recovers();
        co_await traveller.waits(4);
        // Tilda's late answer must not turn the page away from the captain.
        if (request.tab)
            EXPECT_EQ(CHeroTrainLayer::instance()->GetCurHero(), &hero(kCaptain));
        co_await leavesPopups(traveller);
    }
    // Each answer must reach the hero who asked: one step and one new form for Tilda, the same for
    // the captain, and neither counted twice.
    EXPECT_EQ(hero(kTilda).GetEvoLvl(), 8);
    EXPECT_EQ(hero(kTilda).GetID(), 10105);
    EXPECT_EQ(hero(kCaptain).GetEvoLvl(), 7);
    EXPECT_EQ(hero(kCaptain).GetID(), 20004);
    EXPECT_TRUE(player().GetHeroById(kMaud));
}

// The first press is refused, the second answered late, and the third leaves before that answer is here.
Script buysPointsOnce(Traveller &traveller) {
    const std::string kBuy = "skill_buy_tips/4";
    co_await traveller.orders("points 0");
    co_await comesTo(traveller, SkillTab);
    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await traveller.sees(kBuy);
    // Takes off the price of a single purchase, though the button is pressed three times.
    const int left = player().GetCurDiamond() - numberAt("skill_buy_tips/6");
    traveller.suffers("result 22");
    co_await traveller.taps(kBuy);
    traveller.recovers();
    EXPECT_EQ(player().GetCurSkillTips(), 0);

    traveller.suffers("silent");
    traveller.expects(Traveller::kWaitRunsOut);
    co_await traveller.taps(kBuy);
    co_await traveller.waits(16);
    co_await traveller.taps(kBuy);
    traveller.recovers();
    co_await traveller.sees("heroinfo_skill_layer/'Full'");
    // Rests before counting, so that a second charge would have had time to show.
    co_await traveller.rests();
    EXPECT_EQ(player().GetCurDiamond(), left);
    EXPECT_EQ(player().GetSkillPointsBuyTimes(), 1);
}

Script comesBackUnlocked(Traveller &traveller) {
    co_await connectsAgain(traveller);
    co_await traveller.waits(1);
    EXPECT_FALSE(CFilterLayer::latest()) << "nothing stays locked";
}

Script losesTheLine(Traveller &traveller) {
    // Taken once for all the rounds: nothing may be applied on the client before the cut, nor turn
    // up after the new sign-in.
    const std::vector<int> before = holdings();
    for (const Request &request : kUnanswered) { // what can't be sent isn't applied
        co_await comesTo(traveller, request.tab);
        // The page is opened first and the line cut next, so that the press itself meets the dead
        // line.
        co_await traveller.losesTheLine();
        co_await traveller.taps(request.button);
        co_await comesBackUnlocked(traveller);
        EXPECT_EQ(holdings(), before) << request.button;
    }
}

// The server has done it, and the client never hears of it until the next sign-in.
Script losesTheAnswer(Traveller &traveller) {
    const int step = hero(kTilda).GetEvoLvl();
    for (const Request &request : kAnswered) {
        co_await comesTo(traveller, request.tab);
        co_await traveller.sees(request.button);
        const int left = player().GetCurGold() - numberAt(request.button + "/amount");
        // The order is what makes this case: silence first, so the press goes out but no answer
        // comes, and only then the cut. The gold must be gone after signing in again, which shows
        // that the server's state has replaced the client's.
        traveller.suffers("silent");
        co_await traveller.taps(request.button);
        co_await traveller.losesTheLine();
        traveller.recovers();
        co_await comesBackUnlocked(traveller);
        EXPECT_EQ(player().GetCurGold(), left) << request.button;
    }
    // Exactly one step, one new form and one payment of souls: coming back must not send the
    // requests again.
    EXPECT_EQ(hero(kTilda).GetEvoLvl(), step + 1);
    EXPECT_EQ(hero(kTilda).GetID(), 10105);
    EXPECT_EQ(soulsHeld(kMaud), 180);
}

} // namespace

TEST(TrainingTroubles, saysWhatIsLacking) {
    play({.name = "training-lacking", .frame = 0.05}, lacksSomething);
}

TEST(TrainingTroubles, outlastsABadServer) {
    // The refusals go first, because the late answers raise Maud, and after that there is nothing
    // left to refuse for her.
    play({.name = "training-troubles", .frame = 0.05}, [](Traveller &traveller) -> Script {
        co_await isRefused(traveller);
        co_await isAnsweredLate(traveller);
        co_await buysPointsOnce(traveller);
    });
}

TEST(TrainingTroubles, outlastsACutLine) {
    play({.name = "training-cut", .frame = 0.1}, [](Traveller &traveller) -> Script {
        co_await losesTheLine(traveller);
        co_await losesTheAnswer(traveller);
    });
}
