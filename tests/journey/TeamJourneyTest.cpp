/*
 * Plays the team screen by tapping through it: turning its pages, changing who stands where,
 * equipping, strengthening, and filling the team from one hero up. Small helpers bridge two views
 * of the same team: nameAt and levelsWornAt read the client's player, while slotOf and tapsSlot
 * find the place on the screen. The scripts that seesToHisTeam chains run in one session, so each
 * starts from the formation, the selected slot and the equipment that the one before it left. The
 * trouble script refuses, delays and loses answers, and checks that nothing is changed twice or on
 * the wrong hero.
 */
#include "Classes/Common/GameTexts.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Team/CHeroSelectListLayer.h"
#include "Classes/UI/Team/QualityFilterLayer.h"
#include "standin/shared/Heroes.h"
#include "tests/journey/kit/Steps.h"
#include "tests/journey/kit/Traveller.h"

#include <gmock/gmock.h>
#include <set>

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;
using testing::ElementsAre;

namespace {

const std::string kTeam = "mainbottomlayer/Button_sprite", kName = "deckhero/12", kReplace = "deckhero/'Replace'",
                  kSwitch = "deckhero/29", kBest = "deckhero/33", kStrengthen = "deckhero/27";

// An empty position gives an empty name, so a comparison fails with a readable message where a
// null hero would crash.
std::string nameAt(int position) {
    const CHero *hero = player().GetDeckHeroByPos(position);
    return hero ? hero->GetHeroName() : "";
}

// The parts of a slot have the tags of slots, so a path can't name one.
ui::Widget *slotOf(int position) {
    if (position < CPlayer::kLineUpSize)
        return Traveller::find<ui::Widget>("deckhero")->getChildByTag(11)->getChildByTag(position + 1);
    return Traveller::find<ui::Widget>("deckhero/28/[" + std::to_string(position - CPlayer::kLineUpSize) + "]");
}

// Waiting for the screen comes first, because slotOf goes straight on to the children of what it
// finds.
Script tapsSlot(Traveller &traveller, int position) {
    co_await traveller.sees("deckhero");
    co_await traveller.tapsAt(slotOf(position)->convertToWorldSpace({0, 0}));
}

// The row is found by the beginning of the name. An empty name makes the pattern '*', which fits
// any row; gathersEveryHero uses that to take whoever is offered.
Script chooses(Traveller &traveller, std::string name) {
    co_await traveller.taps("selectherolayer/['" + name + "*']/25");
    co_await traveller.taps("selectherolayer/'Confirm'");
}

// Empty places are left out, so the size tells how many pieces are worn: a hero with one sword of
// level 50 gives {50}, a hero without equipment an empty list. The position must hold a hero.
std::vector<int> levelsWornAt(int position) {
    std::vector<int> levels;
    for (int place = 1; place <= CHero::kEquipSlots; ++place)
        if (const Data::CEquip *piece = player().GetDeckHeroByPos(position)->GetEquipByPos(place))
            levels.push_back(piece->GetLevel());
    return levels;
}

Script turnsThePages(Traveller &traveller) {
    co_await traveller.shows("captain", "deckhero");
    EXPECT_FALSE(Traveller::find(kReplace));
    for (const int position : {8, 2, 3}) { // of eleven, these stand to the captain's right
        // Dragging to the left brings the neighbour on the right. The pages follow the places on
        // the field and not the numbers of the positions, hence 8 before 2.
        co_await traveller.drags("deckhero/15", {-320, 0});
        co_await traveller.reads(kName, nameAt(position) + "*");
    }
    EXPECT_FALSE(Traveller::find("heroinfo_pro_layer")) << "a drag is no tap";
    co_await traveller.tapsAt(Traveller::placeOf("deckhero/15"));
    co_await traveller.sees("heroinfo_pro_layer/'" + nameAt(3) + "*'");
    co_await traveller.taps("heroinfo_pro_layer/13");
    co_await traveller.taps(kTeam);
    EXPECT_FALSE(Traveller::find(kReplace)) << "the bar leads to the captain";

    co_await tapsSlot(traveller, 1);
    co_await traveller.reads(kName, "Tilda Weir*");
    co_await traveller.shows("hero", "deckhero/'Same River'");
    EXPECT_EQ(Traveller::find<ui::Label>("deckhero/'Same River'")->getColor().b, 0) << "it is active";
}

Script changesTheFormation(Traveller &traveller) {
    // Tilda Weir is at 1 and Hob at 3. Choosing somebody who already has a place makes the two
    // swap, so nobody drops out.
    co_await traveller.taps(kReplace);
    co_await traveller.taps("selectherolayer/['Hob*']/25");
    co_await traveller.taps("selectherolayer/['Hob*']/25"); // it stays ticked
    co_await traveller.shows("choice", "selectherolayer");
    co_await traveller.taps("selectherolayer/'Confirm'");
    EXPECT_EQ(nameAt(1) + ", " + nameAt(3), "Hob, Tilda Weir");

    // Ailsa comes from outside the team, so this time there is no swap: she takes position 1 and
    // Hob loses his place.
    co_await traveller.taps(kReplace);
    co_await chooses(traveller, "Ailsa");
    co_await traveller.reads(kName, "Ailsa");

    co_await traveller.taps(kSwitch); // Hob alone is without a place
    // With an empty bench the switch opens the choice first. Confirming without a tick must leave
    // the bench empty and closed.
    co_await traveller.taps("selectherolayer/'Confirm'");
    EXPECT_FALSE(Traveller::find("deckhero/'The bench'"));
    co_await traveller.taps(kSwitch);
    EXPECT_FALSE(Traveller::find("selectherolayer/'Ailsa'"));
    co_await chooses(traveller, "Hob");
    EXPECT_EQ(nameAt(11), "Hob");
    co_await traveller.shows("bench", "deckhero/'The bench'");
    // Everyone he owns has a place by now, so there is nobody to offer for this slot.
    co_await tapsSlot(traveller, 13);
    co_await isTold(traveller, "You have no other hero for this place. Summon some more.");

    co_await traveller.orders("hero 11201 1 0");
    // He taps the fifth slot of the bench, but Queen Maud goes to 12, the first one free after Hob
    // at 11.
    co_await tapsSlot(traveller, 15);
    co_await chooses(traveller, "Queen Maud");
    EXPECT_EQ(nameAt(12), "Queen Maud");
    // A swap also works across the two parts of the team: King Orrin leaves position 2 for the
    // bench and Queen Maud takes it.
    co_await traveller.taps(kReplace);
    co_await chooses(traveller, "King Orrin");
    EXPECT_EQ(nameAt(2) + ", " + nameAt(12), "Queen Maud, King Orrin");
    co_await traveller.taps(kSwitch);
    // The switch leads back to the slot that was selected before, position 1, and not to the
    // captain.
    co_await traveller.reads(kName, "Ailsa");
}

Script fitsOut(Traveller &traveller) {
    const std::string life = Traveller::textOf("deckhero/13");
    co_await traveller.taps(kBest);
    co_await traveller.waits(0.3);
    traveller.photograph("best");
    EXPECT_NE(Traveller::textOf("deckhero/13"), life);
    co_await traveller.taps(kBest);
    co_await isTold(traveller, "You have nothing better to put on.");

    // This is whoever stands at position 1, and since changesTheFormation that is Ailsa. The
    // reference may be kept here because no hero breaks through in this script; breaking through
    // makes another object.
    const CHero &tilda = *player().GetDeckHeroByPos(1);
    float before = 0;
    // The first sum pays for a part of the levels and the second for the rest: each round has to
    // cost something, so 40000 can't have been enough for everything. What is kept in before
    // belongs to the last round, the one whose gain is read below.
    for (const int gold : {40000, 50000000}) {
        before = tilda.GetBattlePropValue(MaxHp);
        co_await traveller.orders("gold " + std::to_string(gold));
        // The price has to be read before the tap, which changes it.
        const int left = gold - numberAt(kStrengthen + "/amount");
        EXPECT_LT(left, gold);
        co_await traveller.taps(kStrengthen);
        EXPECT_EQ(player().GetCurGold(), left);
    }
    co_await traveller.waits(0.3);
    traveller.photograph("strengthened");
    const std::string gained = Traveller::textOf("'Life +*'"); // by two of the pieces
    // The number is cut out after the plus sign: "Life +120" gives 120.
    EXPECT_NEAR(std::atof(gained.substr(gained.find('+') + 1).c_str()), tilda.GetBattlePropValue(MaxHp) - before, 2);
    // The pieces stop at 50, the player's own level, which is why the next press is turned down
    // with that reason.
    EXPECT_THAT(levelsWornAt(1), ElementsAre(50, 50, 50, 50));
    co_await traveller.taps(kStrengthen);
    co_await isTold(traveller, "A piece's level can't pass your own.");

    co_await tapsSlot(traveller, 0); // what he wore comes off
    co_await traveller.taps(kBest);
    co_await traveller.taps("deckhero/17");
    co_await traveller.taps("equip_infolayer/close");

    co_await tapsSlot(traveller, 4);
    co_await traveller.taps("deckhero/16");
    co_await traveller.taps("selectheequiplayer/['Blunt Prop Sword']/4");
    co_await traveller.taps("selectheequiplayer/'Done'");
    co_await traveller.sees("deckhero/16/'Blunt Prop Sword'");
    co_await traveller.glimpses("'Attack +*'");
}

// The hero who comes back from it is another object, with another code.
Script breaksThrough(Traveller &traveller) {
    // Position 4 is still selected from fitsOut, and its hero wears the one sword chosen there.
    const std::string life = Traveller::textOf("deckhero/13");
    co_await traveller.taps("deckhero/'Train'");
    co_await traveller.taps("shengelayer/'Break'");
    co_await traveller.taps("tupolayer/2");
    co_await traveller.taps("breakthroughlayer2/'Tap to go on'");
    co_await traveller.seesNo("breakthroughlayer2");
    co_await traveller.tapsAt({56, 1232}); // back
    co_await traveller.reads(kName, nameAt(4) + "*");
    EXPECT_NE(Traveller::textOf("deckhero/13"), life);
    // Strengthening after the return shows that the request names the new hero. The single 50 is
    // the sword, so it came through the change with him.
    co_await traveller.taps(kStrengthen);
    EXPECT_THAT(levelsWornAt(4), ElementsAre(50));
}

Script readsTheHandbook(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_friends");
    co_await traveller.taps("mainbottomlayer_01/6");
    co_await traveller.taps("menulayer/Button_shop");
    co_await traveller.reads("herotujian_layer/8/text", "4 / 4");
    co_await traveller.taps("herotujian_layer/7");
    co_await traveller.reads("herotujian_layer/8/text", "3 / 4");
    // Queen Maud is dimmed because he doesn't own her yet. changesTheFormation gives her to him,
    // so the handbook has to be read before that.
    co_await traveller.shows("handbook", "herotujian_layer/11/[0]/'Queen Maud'");
    EXPECT_EQ(Traveller::find<ui::Widget>("herotujian_layer/11/[0]/icon")->getColor().r, kDimmed.r);
    EXPECT_EQ(Traveller::find<ui::Widget>("herotujian_layer/11/[3]/icon")->getColor().r, 255);
    co_await traveller.taps("herotujian_layer/11/[0]/icon");
    co_await traveller.shows("stranger", "heroinfo_pro_layer/'Queen Maud'");
    EXPECT_FALSE(Traveller::find("heroinfo_pro_layer/15/1/2")) << "nothing can be put on her";
    // Either tap would do something if it got through the card: turn the page back to 4 / 4, or
    // close the handbook.
    for (const char *covered : {"herotujian_layer/6", "herotujian_layer/close"})
        co_await traveller.tapsAt(Traveller::placeOf(covered));
    EXPECT_EQ(Traveller::textOf("herotujian_layer/8/text"), "3 / 4") << "the hero's card covers the handbook";
    co_await traveller.taps("heroinfo_pro_layer/13");
    co_await traveller.taps("herotujian_layer/close");
}

Script choosesQualities(Traveller &traveller) {
    // The same filter is opened three times, so the script has to own it; otherwise it would be
    // released once it is taken off the scene.
    const StrongRef<QualityFilterLayer> filter = QualityFilterLayer::create();
    std::vector<std::vector<int>> told;
    filter->SetCallback([&] { told.push_back(filter->GetSelectedQualities()); });
    // Three rounds give two answers. All three tells 2, 3 and 4. Choosing by quality with nothing
    // ticked tells nothing. The last round ticks one box, which tells 3, and relies on the way of
    // choosing being kept from the round before.
    for (const char *choice : {"'All three'", "'Choose by quality'", "6/4"}) {
        Game::CRootScene::getInstance()->Add2ndNodeChild(filter);
        co_await traveller.taps(std::string("sell_selecthero_tipslayer/") + choice);
        // This holds in the first round alone, before the callback has been called.
        if (told.empty())
            traveller.photograph("qualities");
        co_await traveller.taps("sell_selecthero_tipslayer/'Confirm'");
    }
    EXPECT_THAT(told, ElementsAre(ElementsAre(2, 3, 4), ElementsAre(3)));
}

Script seesToHisTeam(Traveller &traveller) {
    co_await readsTheHandbook(traveller);
    co_await choosesQualities(traveller);
    co_await traveller.taps(kTeam);
    co_await turnsThePages(traveller);
    co_await changesTheFormation(traveller);
    co_await fitsOut(traveller);
    co_await breaksThrough(traveller);
}

Script meetsWithTrouble(Traveller &traveller) {
    co_await traveller.taps(kTeam);
    co_await tapsSlot(traveller, 2);
    co_await traveller.taps(kStrengthen);
    co_await isTold(traveller, "This hero wears no equipment.");

    // The veteran's first two wear pieces of level 20, the others nothing.
    const struct {
        std::string button;
        int position, other;
        std::vector<int> after;
    } requests[] = {{kBest, 2, 3, {0, 0, 0, 0}}, {kStrengthen, 1, 0, {50, 50, 50, 50}}};
    for (const auto &request : requests) {
        // Both are noted before the first press, so that a change to either hero while the answers
        // fail is noticed.
        const std::vector<int> before = levelsWornAt(request.position), others = levelsWornAt(request.other);
        co_await tapsSlot(traveller, request.position);
        traveller.suffers("result 27");
        co_await traveller.taps(request.button);
        co_await isTold(traveller, GetErrorTips(27));
        traveller.recovers();

        traveller.suffers("silent");
        for (int press = 1; press <= 2; ++press) { // the second only waits again
            traveller.expects(Traveller::kWaitRunsOut);
            co_await traveller.taps(request.button);
            co_await traveller.waits(16);
            // He moves on to the other hero, so the second press is made with that one selected,
            // and the late answer finds him on the screen. Neither may have an effect on him.
            co_await tapsSlot(traveller, request.other);
        }
        // Until the answer comes the client changes nothing by itself.
        EXPECT_EQ(levelsWornAt(request.position), before);
        traveller.recovers();
        co_await traveller.rests();
        // The answer belongs to the hero it was asked for, although another is on the screen:
        // position 2 gets four new pieces of level 0, or the pieces at position 1 rise from 20 to
        // 50.
        EXPECT_EQ(levelsWornAt(request.position), request.after);
        EXPECT_EQ(levelsWornAt(request.other), others);
    }

    co_await tapsSlot(traveller, 4);
    co_await traveller.taps(kReplace);
    co_await traveller.taps("selectherolayer/['Hob*']/25");
    co_await traveller.losesTheLine();
    co_await traveller.taps("selectherolayer/'Confirm'");
    // Hob stood at 3 from the start. The swap with position 4 is not made when it can't be sent,
    // so the client doesn't run ahead of the server.
    EXPECT_EQ(nameAt(3), "Hob") << "the server couldn't be told";
    co_await traveller.taps("duanxian_layer/BtnRestart");

    // With the player at 60 his own level no longer holds the pieces at 50. The first press uses
    // up what is left, and the second is turned down for the pieces' own limit.
    co_await traveller.orders("level 60");
    co_await tapsSlot(traveller, 1);
    co_await traveller.taps(kStrengthen);
    co_await traveller.taps(kStrengthen);
    co_await isTold(traveller, "These pieces are at their limit.");
    co_await traveller.signsInAnew();

    co_await traveller.taps(kTeam);
    traveller.suffers("silent");
    co_await traveller.taps(kStrengthen);
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await traveller.taps("duanxian_layer/BtnRestart");
    // The request whose answer was lost must not block the next one: the hero at 3 wore nothing
    // and now gets all four pieces.
    co_await tapsSlot(traveller, 3);
    co_await traveller.taps(kBest);
    EXPECT_EQ(levelsWornAt(3).size(), 4u);
    co_await traveller.signsInAnew();

    co_await traveller.taps(kTeam);
    co_await tapsSlot(traveller, 3);
    co_await traveller.orders("gold 79");
    co_await traveller.taps(kStrengthen);
    co_await traveller.sees("money_product_layer");
}

// A talent for the whole team is for those who fight. Whoever sits on the bench has no share, however he came there.
Script sitsOnTheBench(Traveller &traveller) {
    constexpr int kOrrin = 10201, kLoyalSubjectsStep = 13;
    // The step is set on the server's player, so the client learns of it from there.
    co_await traveller.findsChanged(
        [](standin::Player &player) { player.part<standin::Heroes>().ofLine(kOrrin)->step = kLoyalSubjectsStep; });

    co_await traveller.taps(kTeam);
    co_await traveller.taps(kSwitch);
    co_await chooses(traveller, "Ailsa");
    // The two come to the bench in different ways. Ailsa was chosen for it from outside the team;
    // Hob swaps with her out of the main team, where he had his share until then and has to lose
    // it.
    co_await traveller.taps(kReplace);
    co_await chooses(traveller, "Hob");
    co_await traveller.signsInAnew();

    // He breaks through, and the answer comes when the player is back with his team.
    co_await traveller.taps(kTeam);
    co_await traveller.taps(kSwitch);
    const std::string life = Traveller::textOf("deckhero/13");
    co_await traveller.taps("deckhero/'Train'");
    co_await traveller.taps("shengelayer/'Break'");
    traveller.suffers("silent");
    traveller.expects(Traveller::kWaitRunsOut);
    co_await traveller.taps("tupolayer/2");
    co_await traveller.waits(16);
    co_await traveller.tapsAt({56, 1232}); // back
    // The wait has run out without an answer, so the old value must still stand.
    co_await traveller.reads("deckhero/13", life);
    traveller.recovers();
    co_await traveller.rests();
    // He taps nothing after the answer has come, so the open screen has to renew the number by
    // itself.
    EXPECT_NE(Traveller::textOf("deckhero/13"), life);
}

// Collects the nodes behind twelve rows, twice over. A node used again for another row counts once
// in the set, so at most 8 prove that the list reuses its rows; the second round would catch new
// ones made on the way back.
Script scrollsThroughAll(Traveller &traveller) {
    std::set<CCNode *> rows;
    for (int round = 0; round < 2; ++round) {
        for (int index = 0; index < 12; ++index) {
            const std::string row = "selectherolayer/rows/[" + std::to_string(index) + "]/25";
            co_await traveller.scrollsTo(row);
            rows.insert(Traveller::find(row));
        }
    }
    EXPECT_LE(rows.size(), 8u) << "no more than fit the list";
}

Script gathersEveryHero(Traveller &traveller) {
    constexpr int kEmptySlotTrigger = 5;
    // One hero is left, the captain, so every other position starts empty.
    co_await traveller.findsChanged([](standin::Player &player) { player.part<standin::Heroes>().all.resize(1); });

    co_await traveller.taps(kTeam);
    co_await traveller.shows("alone", "deckhero");
    // The guide has to point at the first empty slot, the one next in turn after the captain's.
    EXPECT_EQ(findGuideTarget(kEmptySlotTrigger), slotOf(1));
    co_await tapsSlot(traveller, 1);
    co_await isTold(traveller, "You have no other hero for this place. Summon some more.");
    co_await traveller.taps(kSwitch);
    co_await isTold(traveller, "The bench opens at level 30.");

    for (const int line : standin::heroLines())
        co_await traveller.orders("hero " + std::to_string(line) + " 1 0");
    // There are heroes enough now, so it is the low level that keeps this slot shut.
    co_await tapsSlot(traveller, 7);
    EXPECT_FALSE(CHeroSelectListLayer::isOpen());
    co_await traveller.orders("level 30"); // which opens it at once
    co_await traveller.taps(kSwitch);
    // The level is no longer the reason, so the refusal has to be the other one: there are empty
    // places in the main team.
    co_await isTold(traveller, "Fill your main team first.");
    co_await tapsSlot(traveller, 7);
    co_await scrollsThroughAll(traveller);
    co_await chooses(traveller, "Gilt");
    // He tapped slot 7, but the team fills up without gaps, so Gilt goes to 1.
    EXPECT_EQ(nameAt(1), "Gilt");
    co_await traveller.reads(kName, "Gilt");

    // Since position 1 is taken, each round fills exactly the next one. The mark on the bar has to
    // stay as long as a place is empty and go with the last.
    for (int position = 2; position < CPlayer::kLineUpSize; ++position) {
        EXPECT_TRUE(Traveller::find(kTeam + "/1"));
        co_await tapsSlot(traveller, position);
        co_await chooses(traveller, "");
        co_await traveller.reads(kName, nameAt(position));
    }
    EXPECT_FALSE(Traveller::find(kTeam + "/1"));
}

} // namespace

TEST(TeamJourney, theVeteranSeesToHisTeam) {
    play({.name = "team", .frame = 0.05}, seesToHisTeam);
}

TEST(TeamJourney, nothingIsPaidOrWonTwice) {
    play({.name = "team-trouble", .frame = 0.1}, meetsWithTrouble);
}

TEST(TeamJourney, theBenchIsWorthTheSameAfterSigningIn) {
    play({.name = "team-bench", .frame = 0.1}, sitsOnTheBench);
}

// The journey needs a player below level 30, because it checks the closed slot and the closed
// bench before it raises him.
TEST(TeamJourney, growsFromTheCaptainAloneToEveryHero) {
    play({.name = "team-growing", .start = Start::levelNine, .frame = 0.05}, gathersEveryHero);
}
