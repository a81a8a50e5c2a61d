/*
 * Works the training pages by touch, as a player would, and holds the figures on the screen
 * against what the player and the heroes then have. The first test trains one hero in a single
 * game, so each script builds on the levels, the gold and the open page that the one before it
 * left. The second starts from a lack, follows the links to the stages that give the missing
 * thing, and checks that the way leads back to where it began. Prices are read before a button is
 * pressed, because the press changes both the purse and the label.
 */
#include "Classes/UI/Guide/GuideTargets.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/training.h"

using namespace Dunmarrow;
using namespace orvel2d;
using namespace training;

namespace {

// Touches the layout itself and waits until it has gone. The name comes by value, so the coroutine
// keeps its own copy while it is suspended.
Script closesShow(Traveller &traveller, std::string layout) {
    co_await traveller.taps(layout);
    co_await traveller.seesNo(layout);
}

// The gold on the button is the gold that goes, and the life in green is the life that comes.
Script getsWhatIsShown(Traveller &traveller, int line, std::string button, std::string life) {
    // Price and promise must be read before the tap, since the page then turns to the next step.
    // With 2000 gold and 500 on the button, 1500 must be left.
    co_await traveller.sees(button);
    const int left = player().GetCurGold() - numberAt(button + "/amount");
    const int promised = numberAt(life + "/4");
    // A price read as 0 would let the gold check below pass though nothing was paid.
    EXPECT_LT(left, player().GetCurGold()) << button;
    co_await traveller.taps(button);
    EXPECT_EQ(player().GetCurGold(), left) << button;
    // The hero is looked up again by line, because a breakthrough changes the ID. The label holds
    // a whole number, so a difference of 1 is allowed for rounding.
    EXPECT_NEAR(hero(line).GetBattlePropValue(MaxHp), promised, 1) << button;
}

Script changesHerWeapon(Traveller &traveller) {
    const int attack = wholeOf(hero(kTilda).GetBattlePropValue(Attack));
    co_await traveller.taps("heroinfo_pro_layer/15/1/5");
    co_await traveller.taps("equip_infolayer/'Change'");
    co_await traveller.taps("selectheequiplayer/[3]/4");
    co_await traveller.taps("selectheequiplayer/'Done'");
    // The minus sign says that the chosen piece is weaker than the old one; the check below asks
    // only that the attack has changed.
    co_await traveller.glimpses("'Attack -*'");
    co_await traveller.waits(0.3);
    traveller.photograph("other-piece");
    EXPECT_NE(wholeOf(hero(kTilda).GetBattlePropValue(Attack)), attack);
    // The page must show the new attack too, not just the hero's own values.
    EXPECT_TRUE(Traveller::find("heroinfo_pro_layer/'" +
                                std::to_string(wholeOf(hero(kTilda).GetBattlePropValue(Attack))) + "'"));
}

// Ends with the hero list in front again, which callsUpMaud needs for its first tap.
Script looksAtAHero(Traveller &traveller) {
    OpenInterface(HeroListInterface);
    co_await traveller.shows("heroes", "herolistlayer/[5]/17");
    // The captain has row 0, so the guide's target must be in row 1.
    EXPECT_EQ(findGuideTarget(24), Traveller::find("herolistlayer/[1]/17")) << "the guide passes the captain by";
    co_await traveller.taps("herolistlayer/['Tilda Weir +1']/herolistitemlayer/3");
    co_await traveller.shows("hero", "heroinfo_pro_layer/'45/50'");
    co_await changesHerWeapon(traveller);
    co_await traveller.taps("heroinfo_pro_layer/12");
    co_await traveller.drags("heroinfo_pro_layer/'Skills'", {0, 200});
    co_await traveller.shows("values", "heroinfo_pro_layer/'Block rate'");
    co_await traveller.taps("heroinfo_pro_layer/15/5");
    co_await traveller.shows("skill", "heroskillinfo_tips_layer/'Level 20'");
    co_await traveller.tapsAt({384, 640});
    EXPECT_TRUE(Traveller::find("heroskillinfo_tips_layer")) << "a touch on its card keeps it";
    co_await traveller.tapsAt({384, 300});
    co_await traveller.seesNo("heroskillinfo_tips_layer");
    co_await traveller.taps("heroinfo_pro_layer/13");
}

Script callsUpMaud(Traveller &traveller) {
    co_await traveller.taps("herolistlayer/'Souls'");
    co_await traveller.shows("souls", "herolistlayer/[0]/'Queen Maud'");
    // Counts on 200 souls at the start: with a price of 20, 180 must be left. It is worked out
    // now, while her row stands first and shows the price.
    const int left = 200 - numberAt("herolistlayer/[0]/herolistitemlayer_1/5");
    co_await traveller.taps(kRaiseMaud);
    co_await traveller.waits(1.5);
    co_await traveller.taps("jianglitips_001/'Splendid'");
    co_await traveller.waits(1.5);
    co_await traveller.tapsAt({384, 640});
    co_await traveller.seesNo("callonelayer");
    EXPECT_EQ(soulsHeld(kMaud), left);
    // Looked up by name this time, as her row need not stay at the top once she is raised.
    co_await traveller.scrollsTo("herolistlayer/['Queen Maud']/'Yours'");
    co_await traveller.taps("herolistlayer/['Queen Maud']/12");
    co_await traveller.shows("souls-in-words", "hero_soul_skipinfo_layer/'Receives those who bring diamonds.'");
    co_await traveller.taps("hero_soul_skipinfo_layer/2");
    co_await traveller.taps("herolistlayer/'Heroes'");
    co_await traveller.reads("herolistlayer/5", "13");
}

Script promotes(Traveller &traveller) {
    co_await traveller.taps("shengelayer/'Promote'");
    // One point goes in by itself first, so the button asks for only the other 9 of 10. Together
    // they fill the gauge, which starts again at 0 of 20.
    co_await traveller.taps(kPoint);
    co_await traveller.reads("shengelayer01/22/text", "1 / 10");
    co_await traveller.reads(kPromote + "/amount", "9");
    co_await traveller.waits(1.5);
    traveller.photograph("promotion");
    co_await traveller.taps(kPromote);
    co_await traveller.reads("shengelayer01/22/text", "0 / 20");
    co_await traveller.reads("shengelayer01/50/2", "+0.8%");
    co_await traveller.reads("shengelayer01/50/4", "+1.6%");
    EXPECT_EQ(itemsHeld(kTicket), 4990);
}

Script buysLevels(Traveller &traveller) {
    co_await traveller.taps("shengelayer/'Level'");
    // She is at 45 of 50, so the button offers the 5 levels that are left.
    co_await traveller.shows("levels", kLevelTen + "/'Up 5'");
    co_await getsWhatIsShown(traveller, kTilda, kLevelOnce, "enhancelayer/24");
    co_await traveller.waits(0.3);
    traveller.photograph("level-up");

    // The single level above has brought her to 46, so the next two cost what rows 46 and 47 say.
    // With 7 gold on top of that, the button must offer 2 levels, take her to 48 and leave the 7.
    const int twoLevels = standin::table("HeroEnhance").at(46)["gold"] + standin::table("HeroEnhance").at(47)["gold"];
    co_await traveller.orders("gold " + std::to_string(twoLevels + 7));
    co_await traveller.reads(kLevelTen + "/amount", std::to_string(twoLevels));
    co_await traveller.taps(kLevelTen + "/'Up 2'");
    EXPECT_EQ(hero(kTilda).GetLevel(), 48);
    EXPECT_EQ(player().GetCurGold(), 7);
    co_await traveller.shows("one-level", kLevelTen + "/'Max'");
    // Skills, evolution and breakthrough are paid for in gold too, and 7 would not cover them.
    co_await traveller.orders("gold 5000000");
}

Script raisesSkills(Traveller &traveller) {
    // With a single point, one tap uses them up; that starts the countdown and gives the player a
    // reason to buy.
    co_await traveller.orders("points 1");
    co_await traveller.taps("shengelayer/'Skills'");
    co_await traveller.shows("skills", "heroinfo_skill_layer/9/'Opens at purple +2'");
    const int left = player().GetCurGold() - numberAt(kSkill + "/8");
    co_await traveller.taps(kSkill);
    EXPECT_EQ(player().GetCurGold(), left);
    co_await traveller.reads("heroinfo_skill_layer/7/6", "Lv.21");
    co_await traveller.shows("no-points", "heroinfo_skill_layer/'Next point in 1:5*'");

    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await traveller.shows("points-offered", "skill_buy_tips/4");
    const int diamonds = player().GetCurDiamond() - numberAt("skill_buy_tips/6");
    co_await traveller.taps("skill_buy_tips/4");
    co_await traveller.sees("heroinfo_skill_layer/'Full'");
    EXPECT_EQ(player().GetCurDiamond(), diamonds);
}

// Evolves her twice, because the two shows differ: the first step brings a new skill, the second
// brings none and must not announce one. Only the second goes through getsWhatIsShown, as the
// first stops to look at the material and tries the early touch.
Script evolves(Traveller &traveller) {
    co_await traveller.taps("shengelayer/'Evolve'");
    co_await traveller.shows("evolution", kEvolve);
    co_await traveller.taps("evolutionlayer/5");
    co_await traveller.shows("material", "skipinfo_layer/'You have 200'");
    co_await traveller.taps("skipinfo_layer/2");
    co_await traveller.taps(kEvolve);
    co_await traveller.waits(0.7);
    co_await traveller.tapsAt({384, 640}); // too early to close it
    traveller.photograph("evolving");
    co_await traveller.shows("evolved", "evolutionlayerCircle/4/'Callused Hands'");
    co_await closesShow(traveller, "evolutionlayerCircle");
    co_await traveller.sees("shengelayer/'Tilda Weir +2'");

    co_await getsWhatIsShown(traveller, kTilda, kEvolve, "evolutionlayer/28");
    co_await traveller.sees("evolutionlayerCircle/'Tilda Weir +2'");
    EXPECT_FALSE(Traveller::find("evolutionlayerCircle/'New skill'"));
    co_await closesShow(traveller, "evolutionlayerCircle");
}

Script breaksThrough(Traveller &traveller) {
    co_await traveller.sees("shengelayer/53/1"); // the dot
    co_await traveller.taps("shengelayer/'Break'");
    // 200 souls are held and 120 asked, so 80 are left afterwards, and the next form asks for 180.
    co_await traveller.shows("breakthrough", "tupolayer/'200 / 120'");
    co_await getsWhatIsShown(traveller, kTilda, kBreak, "tupolayer/28");
    co_await traveller.waits(1.6);
    co_await traveller.shows("broken-through", "breakthroughlayer2");
    co_await traveller.sees("breakthroughlayer2/8/4"); // the crit rate has risen
    co_await closesShow(traveller, "breakthroughlayer2");
    co_await traveller.sees("tupolayer/'80 / 180'");
    // Her place in the deck must lead to the new form as well.
    EXPECT_EQ(player().GetDeckHeroByPos(1)->GetID(), 10105);

    co_await traveller.orders("level 55"); // his form holds the captain at 50
    // Turns the same page to the captain. He needs no souls, so his page must not offer a way to
    // get more.
    co_await traveller.taps("shengelayer/6/[0]");
    co_await traveller.shows("captains-breakthrough", "tupolayer/'The captain breaks through without souls.'");
    co_await getsWhatIsShown(traveller, kCaptain, kBreak, "tupolayer/28");
    // His level goes as far as his form allows: 50 before the breakthrough, the player's full 55
    // after it. It isn't bought, so his level page has no button for it.
    EXPECT_EQ(hero(kCaptain).GetLevel(), 55);
    co_await closesShow(traveller, "breakthroughlayer2");
    EXPECT_FALSE(Traveller::find("tupolayer/'Get more'"));
    co_await traveller.taps("shengelayer/'Level'");
    co_await traveller.shows("captain", "enhancelayer/27");
    EXPECT_FALSE(Traveller::find("enhancelayer/'Up *'"));
}

// The order matters: Maud is raised from the list before Tilda's page covers it, buysLevels
// refills the gold for the steps after it, and breaksThrough comes last because it leaves the page
// on the captain.
Script trainsTilda(Traveller &traveller) {
    co_await looksAtAHero(traveller);
    co_await callsUpMaud(traveller);
    co_await traveller.taps("herolistlayer/['Tilda Weir +1']/17");
    co_await promotes(traveller);
    co_await buysLevels(traveller);
    co_await raisesSkills(traveller);
    co_await evolves(traveller);
    co_await breaksThrough(traveller);
    co_await traveller.tapsAt(kBack);
    co_await traveller.sees("herolistlayer");
}

// --- Where to get it

constexpr int kMoonSalt = 403;

Script sweepsForMaterial(Traveller &traveller) {
    // 3 is too few for the evolution, and the check after the sweep counts from the same 3.
    co_await traveller.orders("item 403 3");
    // The training is entered from the deck, which is why the way back must end there.
    co_await traveller.taps("mainbottomlayer/Button_sprite");
    co_await traveller.taps("deckhero/'Train'");
    co_await traveller.sees("enhancelayer");
    openHeroTraining(&hero(kTilda), EvolutionTab, true);
    co_await traveller.shows("too-little", "evolutionlayer/5/1");
    co_await traveller.taps("evolutionlayer/5");
    co_await traveller.taps("skipinfo_layer/['Painted Forest']/go");
    co_await traveller.taps("shape_list_popup/['Painted Forest']/first");
    co_await traveller.taps("'Done'");
    co_await traveller.taps("shape_list_popup/close");
    EXPECT_GT(itemsHeld(kMoonSalt), 3);
    // What a sweep yields isn't fixed here, so the popup is held against what the player has now.
    co_await traveller.reads("skipinfo_layer/17", "You have " + std::to_string(itemsHeld(kMoonSalt)));
    co_await traveller.taps("skipinfo_layer/2");
    // This data is one shared instance, so it must be inactive once the popup is closed, or it
    // would reach into the scripts that follow.
    EXPECT_FALSE(SkipLayerInfoData::getInstance().isActive());
    EXPECT_FALSE(Traveller::find("evolutionlayer/5/1")) << "nothing is short any more";
    co_await traveller.tapsAt(kBack);
    co_await traveller.sees("deckhero");
}

// Follows a source's link into a stage, fights it out and leaves by the reward page. It doesn't
// check where that leads, so the caller must look for the popup it set out from.
Script winsAndComesBack(Traveller &traveller, std::string go, std::string stage) {
    co_await traveller.taps(go);
    co_await traveller.taps("shape_list_popup/" + stage + "/fight");
    co_await fightsToTheEnd(traveller);
    co_await traveller.waits(4);
    co_await traveller.taps("sljianglilayer/Button");
}

Script fightsForMaterial(Traveller &traveller) {
    // The sweep has already added to the stock, so the gain is measured from here.
    const int held = itemsHeld(kMoonSalt);
    openHeroTraining(&hero(kTilda), EvolutionTab, true);
    co_await traveller.taps("evolutionlayer/5");
    co_await winsAndComesBack(traveller, "skipinfo_layer/['Painted Forest']/go", "['Painted Forest']");
    EXPECT_GT(itemsHeld(kMoonSalt), held);
    co_await traveller.shows("back", "skipinfo_layer/'You have " + std::to_string(itemsHeld(kMoonSalt)) + "'");
    co_await traveller.taps("skipinfo_layer/2");
    // Still +1: the fight was for the material, and nothing has been evolved with it.
    co_await traveller.sees("shengelayer/'Tilda Weir +1'");
    co_await traveller.tapsAt(kBack);
    co_await traveller.sees("deckhero");
}

Script fightsForSouls(Traveller &traveller) {
    constexpr int kFenn = 10601;
    OpenInterface(HeroListInterface);
    co_await traveller.taps("herolistlayer/'Souls'");
    co_await traveller.taps("herolistlayer/['Lady Fenn']/12");
    co_await traveller.shows("souls", "hero_soul_skipinfo_layer/'Elite chapter 1'");
    co_await winsAndComesBack(traveller, "hero_soul_skipinfo_layer/go", "[0]");
    EXPECT_GT(soulsHeld(kFenn), 200);
    co_await traveller.reads("hero_soul_skipinfo_layer/8", std::to_string(soulsHeld(kFenn)));
    co_await traveller.taps("hero_soul_skipinfo_layer/2");
    // Her row in the list has to carry the new number as well, not just the popup.
    co_await traveller.scrollsTo("herolistlayer/['Lady Fenn']/'" + std::to_string(soulsHeld(kFenn)) + "'");
}

} // namespace

TEST(TrainingJourney, makesAHeroStrongerInEveryWay) {
    play({"training"}, trainsTilda);
}

TEST(TrainingJourney, leadsToWhatIsLackingAndBack) {
    // A coroutine's return type can't be deduced, so the lambda has to name Script. It captures
    // nothing, since captures would live in the lambda and not in the coroutine's frame.
    play({.name = "training-sources", .frame = 0.1}, [](Traveller &traveller) -> Script {
        co_await sweepsForMaterial(traveller);
        co_await fightsForMaterial(traveller);
        co_await fightsForSouls(traveller);
    });
}
