// The battle's scene, told by hand what a war would tell it.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Battle/Scene/CEffectManage.h"
#include "Classes/Battle/Scene/FighterBars.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "platform/Errand.h"
#include "tests/game/HomeStage.h"

#include <thread>

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;
using namespace orvel2d;
using extension::CCArmature;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int kBossMission = 70001, kHeroLook = 7, kMonsterLook = 101, kLeaderLook = 136;

// A war that runs and in which nobody does anything: its events are only listed.
class Scene : public HomeStage {
protected:
    Scene() {
        replaceInterface(HomePageInterface, createBlank);
        open();
    }
    ~Scene() override {
        scene->ClearAllLayers();
        data.resetBattleData();
        for (const int look : {kHeroLook, kMonsterLook}) // their pictures go with the stage
            extension::CCArmatureDataManager::sharedArmatureDataManager()->removeArmatureFileInfo(
                fighterFigureFile(look));
        // Some tests change these two shared values. They are put back so that the next test
        // doesn't start under automatic control or in a battle mode.
        data.setTapState(ManualControl);
        g_nBattleMode = 0;
    }

    // Opens the battle in the way the game does and then puts a fresh war in place of the one it
    // started. The files are loaded in the background, so the loop keeps giving up its time slice
    // and drawing frames of zero length until the scene has begun its war. Events raised on the
    // way are dropped, and the layer is fetched last because it exists only once the battle has
    // opened.
    void open() {
        g_nBattleMode = 1;
        g_nCurMissionId = kBossMission;
        g_pveBattleType = MissionBattle;
        war.ResetWar();
        data.initPreloadEffectList();
        while (war.GetWarStatus() == Front::NoWar) {
            std::this_thread::yield();
            stage.frame(0);
        }
        war.ResetWar();
        war.setWarStart();
        ClearBaseEvents();
        layer = g_CurBattleLayer;
    }

    // Puts a fighter into each slot. Positive slots are the player's side and get the hero's look;
    // -1 gets the leader's look, and the other negative ones the monster's. So {4, -1, -8} gives
    // the looks 7, 136 and 101.
    void enter(std::initializer_list<int> slots) {
        for (const int slot : slots)
            layer->ShowFighter({{}, false, slot, slot > 0 ? kHeroLook : slot == -1 ? kLeaderLook : kMonsterLook, 1});
    }

    // Those of one type that were raised since the last call.
    template <class Event>
    static std::vector<Event> raised() {
        // The handler has no captures and can reach the list only because it is static. As this is
        // a template, each type of event has a list of its own.
        static std::vector<Event> s_events;
        const auto before = RegisterBaseEventHandler(
            Event::kType, [](strBaseEvent *event) { s_events.push_back(*static_cast<Event *>(event)); });
        // This dispatches all waiting events, not just those of the wanted type; the others go to
        // their usual handlers. The former handler is put back afterwards, and the exchange leaves
        // the list empty for the next call.
        DispatchBaseEvents();
        RegisterBaseEventHandler(Event::kType, before);
        return std::exchange(s_events, {});
    }

    template <class Node>
    static void collect(CCNode *node, std::vector<Node *> &found) {
        if (auto *one = dynamic_cast<Node *>(node))
            found.push_back(one);
        // The qualified call goes to CCNode's own version even where a subclass overrides
        // getChildren(), so the walk follows the real node tree. A node without children may have
        // no array at all.
        if (CCArray *children = node->CCNode::getChildren())
            for (CCNode *child : children->as<CCNode>())
                collect(child, found);
    }
    template <class Node = CCNode>
    std::vector<Node *> all() const {
        std::vector<Node *> found;
        collect(layer, found);
        return found;
    }
    // Compares whole names, so "jntx_a_301_2" is not found by asking for "jntx_a_301". The order
    // is that of the tree, a parent before its children.
    std::vector<CCArmature *> armatures(const std::string &name) const {
        std::vector<CCArmature *> found = all<CCArmature>();
        std::erase_if(found, [&name](const CCArmature *one) { return one->getName() != name; });
        return found;
    }
    ui::Widget *widget(const WidgetKey &key) const { return findWidget(layer->GetLayout(), key); }

    Front::CWarFront &war = Front::CWarFront::getInstance();
    CBattleLayerData &data = CBattleLayerData::getInstance();
    CBattleLayer *layer = nullptr;
};

strAttack attackOf(int attacker, std::initializer_list<int> targets, Action action) {
    strAttack attack{.attacker = attacker, .action = action};
    for (const int target : targets)
        attack.targets.add(target);
    return attack;
}

} // namespace

TEST_F(Scene, answersATapAtOnceButNotTooOftenNorOnTheBar) {
    stage.tap({384, 640});
    EXPECT_EQ(armatures("touch").size(), 1u);
    // This second tap follows without any time between, so the two together may raise one event
    // only.
    stage.tap({384, 640});
    EXPECT_EQ(raised<strAutoReleaseEvent>().size(), 1u);
    pass(0.1);
    // The pause before this tap makes sure that it is refused for its place on the bar and not for
    // coming too soon. The same holds for the last tap, which is refused because the battle runs
    // by itself.
    stage.tap({384, 185});
    pass(0.1);
    data.setTapState(AutoControl);
    stage.tap({384, 640});
    EXPECT_THAT(raised<strAutoReleaseEvent>(), IsEmpty());
}

TEST_F(Scene, fliesEachKindOfEffectInItsTime) {
    constexpr int kArrow = 10, kBrambles = 53;
    enter({6, 8, -1, -8, -9});
    EffectManage::CEffectManage::loadSkillEffect(kArrow);
    EffectManage::CEffectManage::loadSkillEffect(kBrambles);
    data.addPreloadId(CBattleLayerData::SkillEffects, kArrow);
    data.addPreloadId(CBattleLayerData::SkillEffects, kBrambles);
    // Returns the time that the layer gives for the flight. Zero means that nothing was sent off,
    // as when the target's or the attacker's slot is empty.
    const auto fly = [this](int attacker, std::initializer_list<int> targets, int effect) {
        return layer->ShowAttackEffect(
            {.attack = attackOf(attacker, targets, SmallSkill), .effectId = effect, .displayValue = flightOf(effect)});
    };
    EXPECT_FLOAT_EQ(fly(-8, {8}, kArrow), 0.3f);
    // Half a turn can come out as 180 or as -180, hence the absolute value.
    EXPECT_NEAR(std::abs(armatures("jntx_a_010").at(0)->getRotation()), 180, 1) << "straight down";
    EXPECT_FLOAT_EQ(fly(6, {-1}, kArrow), 0.4f) << "from the back row";
    EXPECT_EQ(fly(6, {-2}, kArrow), 0) << "nobody stands there";
    EXPECT_EQ(fly(7, {-1}, kArrow), 0);
    EXPECT_GT(fly(8, {-1, -8, -9}, kBrambles), 0.5f);
    EXPECT_GT(fly(6, {-1, -8, -9}, kBrambles), 0.5f);
    // Two attacks on three targets each have been shown by now, and still there is a single
    // armature of this effect.
    EXPECT_EQ(armatures("jntx_a_053").size(), 1u);
}

TEST_F(Scene, hitsWhenTheAttackerIsBesideHisTarget) {
    enter({4, -9});
    for (const Action action : {NormalAttack, SmallSkill}) {
        layer->QueueAttackEffect({{}, attackOf(4, {-9}, action), 0, 1});
        // Runs for two seconds at most, drawing the scene and moving the battle's data on by the
        // same step. raised() empties its list, so each check sees the events of the last frame.
        // If the hit never comes, the loop just ends, and the distance below tells of it.
        for (int frame = 0; frame < 120 && raised<strSkillHitEvent>().empty(); ++frame) {
            stage.frame();
            battleDataUpdate(1.0f / 60);
        }
        const CCPoint attacker = layer->GetFighterNode(4).getEffectPoint();
        EXPECT_LT(pointLength(attacker - layer->GetFighterCenter(-9)), 100) << action;
        pass(1);
        // After the blow he has to be back at his own place, or the second kind of attack would
        // start from the wrong one.
        EXPECT_LT(pointLength(layer->GetFighterNode(4).getEffectPoint() - layer->GetFighterCenter(4)), 1) << action;
    }
}

TEST_F(Scene, showsSkillNumbersFromBothSidesAndKeepsOthersApart) {
    enter({2, 3, -1, -3});
    // Two attackers hit the same target, and each needs a carrier of its own. The digits are not
    // drawn by the carrier itself but by a label that takes the place of its bone's picture.
    for (const int attacker : {2, 3})
        layer->ShowDamageNumber({{}, attacker, -1, 1280, SkillNumber, 0});
    for (CCArmature *carrier : armatures("jntx_a_2000"))
        EXPECT_TRUE(dynamic_cast<ui::LabelAtlas *>(carrier->getBone("Layer1")->getDisplayRenderNode()));
    EXPECT_EQ(armatures("jntx_a_2000").size(), 2u);

    // Labels that are in the tree already are counted first, so that the last check tells whether
    // the three new numbers have gone.
    const std::size_t counters = all<ui::LabelAtlas>().size();
    for (int hit = 0; hit < 3; ++hit)
        layer->ShowDamageNumber({{}, 2, -3, 123456, AttackNumber, 0});
    std::vector<float> heights;
    for (ui::LabelAtlas *number : all<ui::LabelAtlas>()) {
        if (number->getStringValue() != std::string("123456"))
            continue;
        // Half the scaled width is added to the middle of the number to get its right edge, which
        // must stay within the 768 of the screen; the extra 0.1 allows for rounding.
        EXPECT_LE(number->getPositionX() + number->getContentSize().width * number->getScaleX() / 2, 768.1f);
        // Each number is compared with all those before it, so no two of the three may stand
        // within 30 of each other.
        for (const float other : heights)
            EXPECT_GT(std::abs(number->getPositionY() - other), 30);
        heights.push_back(number->getPositionY());
    }
    EXPECT_EQ(heights.size(), 3u);
    pass(2);
    EXPECT_EQ(all<ui::LabelAtlas>().size(), counters);
}

TEST_F(Scene, takesANumberAlongWhenItsFighterStepsBack) {
    enter({4, -9});
    const auto wayFromHome = [this] {
        return pointLength(layer->GetFighterNode(4).getEffectPoint() - layer->GetFighterCenter(4));
    };
    layer->QueueAttackEffect({{}, attackOf(4, {-9}, NormalAttack), 0, 1});
    // Waits until he is far out at his target, so that the number appears there and not at home.
    for (int frame = 0; frame < 120 && wayFromHome() < 700; ++frame)
        stage.frame();
    layer->ShowDamageNumber({{}, -9, 4, 316, AttackNumber, 0});
    pass(0.6);
    // Unless he is back by now, the distance of the number from his place would prove nothing. A
    // number left where it first appeared would be some 700 away and not within 250.
    ASSERT_LT(wayFromHome(), 100);
    const auto numbers = all<ui::LabelAtlas>();
    const auto number = std::ranges::find(numbers, std::string("316"), &ui::LabelAtlas::getStringValue);
    ASSERT_NE(number, numbers.end());
    EXPECT_LT(pointLength((*number)->getPosition() - layer->GetFighterCenter(4)), 250);
}

TEST_F(Scene, endsAWaveOnceWhenItsLastMonsterHasGone) {
    enter({-1, -8});
    data.setDropBoxFlagFromServer(1, 0);
    // One of two monsters goes, so the wave has to last: even after three seconds no event may
    // come.
    layer->ShowMonsterRemoval({{}, -8, 0});
    pass(3);
    EXPECT_THAT(raised<strNextWaveEvent>(), IsEmpty());
    layer->ShowMonsterRemoval({{}, -1, 0});
    pass(0.2);
    layer->ShowMonsterRemoval({{}, -1, 0}); // the server says so too
    pass(7);
    // The last monster was removed twice, but the wave ends once and its box is counted once.
    EXPECT_EQ(raised<strNextWaveEvent>().size(), 1u);
    EXPECT_EQ(layer->getTrueBoxNum(), 1);
}

TEST_F(Scene, letsTheLifeThatABossHasLostTrailBehind) {
    enter({-1});
    auto *trail = findWidget<ui::LoadingBar>(widget(999), TrailBarTag);
    layer->SetHeroHpPercent(-1, 40);
    std::vector<int> steps;
    for (int step = 0; step < 12; ++step) {
        layer->update(0.3f);
        steps.push_back(trail->getPercent());
    }
    // Each step takes a third of what is left, rounded down, but at least 1. From 100 down to 40
    // that is 60 / 3 = 20, giving 80, then 40 / 3 = 13, giving 67, and so on. Without the least
    // step of 1 the bar would stop at 42, where 2 / 3 gives nothing, and never reach 40.
    EXPECT_THAT(steps, ElementsAre(80, 67, 58, 52, 48, 46, 44, 43, 42, 41, 40, 40));
}

TEST_F(Scene, answersATapBeforeTheShotHits) {
    constexpr int kSwing = 987;
    EffectManage::CEffectManage::loadSkillEffect(kSwing);
    data.addPreloadId(CBattleLayerData::SkillEffects, kSwing);
    enter({1, -8});
    layer->ShowTapAttack({{}, kSwing, 1, -8});
    // No time has passed since the attack was shown, so both the blade and the monster's movement
    // must have begun in the call itself.
    EXPECT_EQ(armatures("jntx_a_987").size(), 1u);
    CCArmature *monster = armatures("m_b_0101").at(0);
    // Tells which movement the monster is in by comparing its running length with that of "souji".
    EXPECT_EQ(monster->GetArmatureTotalTime(), monster->getAnimation()->GetMovementTotalTime("souji"));

    // In mode 2 the other side has a leader who shoots as well. His shot adds a second
    // "jntx_a_986" but no further "jntx_a_987".
    g_nBattleMode = 2;
    enter({-1});
    layer->ShowTapAttack({{}, kSwing, -1, 1});
    EXPECT_EQ(armatures("jntx_a_986").size(), 2u);
    EXPECT_EQ(armatures("jntx_a_987").size(), 1u) << "only the player's blade has a light";
}

TEST_F(Scene, showsAChantUntilItEnds) {
    enter({-1, -8});
    // Slot -8 starts its chant twice and must still have one armature, which makes two in all.
    // Ending the chant of -1 then has to leave the other one alone.
    for (const int slot : {-1, -8, -8}) {
        layer->ShowChantStart({{}, slot, MonsterChantEffect, 2.5f});
        layer->SetChantPercent(slot, 60);
    }
    pass(1.5);
    stage.savePicture("battle-chant");
    EXPECT_EQ(armatures("jntx_a_703").size(), 2u);
    layer->EndHeroChant(-1);
    EXPECT_EQ(armatures("jntx_a_703").size(), 1u);
}

TEST_F(Scene, showsEachLastingBuffOnceAndInItsOwnPlace) {
    enter({2});
    // The attack buff is added twice and shown once. The defence buff has to stand beside it, more
    // than 20 to the right, so that neither covers the other.
    for (const BuffKind kind : {Buff_AttackPowerVary, Buff_AttackPowerVary, Buff_DefencePowerVary})
        layer->ShowBuffEffect({{}, 2, kind, true, true, BuffAdded});
    // The fourth argument is part of what tells buffs apart: taking away the one with false must
    // leave the one with true in place.
    layer->ShowBuffEffect({{}, 2, Buff_AttackPowerVary, false, true, BuffRemoved}); // he never had that one
    pass(3);
    ASSERT_EQ(armatures("jntx_a_301_2").size(), 1u);
    EXPECT_GT(armatures("jntx_a_302_2").at(0)->getPositionX(), armatures("jntx_a_301_2")[0]->getPositionX() + 20);
    layer->ShowBuffEffect({{}, 2, Buff_AttackPowerVary, true, true, BuffRemoved});
    EXPECT_THAT(armatures("jntx_a_301_2"), IsEmpty());
}

TEST_F(Scene, leavesAGraveOnlyWhereNoReserveComes) {
    enter({2, 3});
    layer->ShowChantStart({{}, 2, SpotlightEffect, 2});
    // Fighter 2 is reported dead twice, yet gets one grave. Fighter 3 gets none, because a
    // replacement takes his slot before the time is up.
    for (const int fallen : {2, 3, 2})
        layer->ShowFighterDeath(fallen);
    layer->ShowReplacementFighter({{}, true, 3, kHeroLook, 2});
    // The chant of a fallen fighter may still be updated and ended by messages that come late, and
    // neither may disturb the grave.
    layer->SetChantPercent(2, 50);
    pass(2);
    layer->EndHeroChant(2);
    ASSERT_EQ(armatures("jntx_a_989").size(), 1u);
    // 64 is where slot 2 stands, so the grave that is left belongs to him and not to fighter 3.
    EXPECT_EQ(armatures("jntx_a_989")[0]->getPositionX(), 64);
    EXPECT_EQ(armatures("m_b_0007").size(), 1u);
    EXPECT_TRUE(layer->GetFighterNode(3).IsLive());
}

TEST_F(Scene, crownsASuccessorInTheCaptainsPlace) {
    enter({1, 3, -8});
    // The war is paused by hand here, but nothing in the test starts it again. That it runs at the
    // end is the work of the captain's change.
    war.setWarPause();
    layer->ShowCaptainChange({{}, 1, 3});
    layer->ShowTapAttack({{}, 0, 1, -8});
    EXPECT_THAT(armatures("jntx_a_986"), IsEmpty()) << "nobody shoots meanwhile";
    pass(3);
    // The successor keeps slot 3 but now stands at the captain's place, while slot 1 no longer has
    // a living fighter.
    EXPECT_EQ(layer->GetFighterNode(3).getGroupPoint().x, 386);
    EXPECT_FALSE(layer->GetFighterNode(1).IsLive());
    EXPECT_TRUE(war.IsWarStart());
}

TEST_F(Scene, closesRanksAmongTheIconsAndScrollsWhenTheyAreMany) {
    enter({1, 2, 3, 4, 5, 6});
    // Slot 3 is armed twice and slot 9 is empty, so three icons come of five calls. An icon is
    // found by its slot as its tag.
    for (const int slot : {3, 1, 3, 2, 9}) // nobody stands at 9
        layer->UpdateMaxSkillIcon(UltimateArmed, slot, kHeroLook);
    ui::Widget *row = widget("ScrollView");
    EXPECT_EQ(row->getChildrenCount(), 3u);
    EXPECT_NEAR(row->getChildByTag(2)->getWorldPosition().x, 411, 1);
    EXPECT_EQ(findGuideTarget(1005), row->getChildByTag(1));
    layer->UpdateMaxSkillIcon(UltimateSpent, 1, 0);
    // When the icon of slot 1 goes, that of slot 2 moves up by one place, from 411 to 296, which
    // makes 115 for each icon.
    EXPECT_NEAR(row->getChildByTag(2)->getWorldPosition().x, 296, 1);
    EXPECT_FALSE(widget("RightArrow")->isVisible());

    // Together with 2 and 3, which are still there, this makes six icons, enough to need the
    // arrow. The icon of slot 6 is pressed after the row has had time to scroll.
    for (const int slot : {1, 4, 5, 6})
        layer->UpdateMaxSkillIcon(UltimateArmed, slot, kHeroLook);
    press(widget("RightArrow"));
    pass(0.5);
    press(row->getChildByTag(6));
    const auto asked = raised<strUltimateReadyEvent>();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].position, 6);
}

TEST_F(Scene, gradesAPromptOnceWhateverEndsIt) {
    enter({2});
    const CCPoint ring = layer->GetFighterCenter(2);
    // A tap is graded by its moment and by its distance from the ring's centre. One that is 92
    // away still earns a grade, while the one 93 away gets none, and neither does one right on the
    // centre that comes after 73 frames.
    const struct {
        int frames;
        float beside;
        Grade grade;
    } kCases[] = {{32, 0, GoodGrade}, {40, 92, GreatGrade}, {47, 93, NoGrade}, {73, 0, NoGrade}};
    for (const auto &[frames, beside, grade] : kCases) {
        // The prompt is asked for twice while the first is still open, and that must not release
        // the fighter's action twice.
        layer->RequestPrompt(2);
        layer->RequestPrompt(2);
        stage.frames(frames);
        stage.tap(ring + CCPoint(beside, 0));
        pass(2);
        const auto released = raised<strHeroActionEvent>();
        // An action is released even without a grade, or the fighter would wait for ever after a
        // missed prompt.
        ASSERT_EQ(released.size(), 1u) << frames;
        EXPECT_EQ(released[0].grade, grade) << frames;
    }
    data.setTapState(AutoWithUltimates);
    for (int round = 0; round < 10; ++round) {
        layer->RequestPrompt(2);
        // Three frames of 0.9 seconds cover the whole prompt without a tap.
        pass(2.7, 0.9f);
        EXPECT_EQ(raised<strHeroActionEvent>().size(), 1u) << "several moments in one frame";
    }
}

TEST_F(Scene, bringsEveryCoinToTheCounterAndThoseThatAreTouchedSooner) {
    // 100 / 7 is 14, so six coins carry 84 and the last one takes the remaining 16. That way no
    // gold is lost by rounding.
    EXPECT_THAT(Effect::splitIntoCoins(100, 7), ElementsAre(14, 14, 14, 14, 14, 14, 16));
    for (const bool isTouched : {false, true}) {
        const int before = layer->getTrueGoldNum();
        layer->ShowGoldDrop(1205);
        // Takes the first coin of the first batch and follows it until it has fallen far enough to
        // be touched.
        CCNode *coin = *all<CCSpriteBatchNode>().at(0)->getChildren()->as<CCNode>().begin();
        while (coin->getPositionY() > -800)
            stage.frame();
        stage.frames(36);
        if (isTouched)
            stage.tap(coin->getPosition() + CCPoint(389, 989));
        // By now a touched drop has been counted in full and an untouched one not at all. Three
        // seconds later both must have brought the same 1205.
        stage.frames(55);
        EXPECT_EQ(layer->getTrueGoldNum() - before, isTouched ? 1205 : 0);
        pass(3);
        EXPECT_EQ(layer->getTrueGoldNum() - before, 1205);
    }
}

TEST_F(Scene, takesNothingAlongIntoTheNextBattle) {
    // Counted before anything has happened, so that whatever the first battle leaves behind shows
    // as a surplus at the end.
    const std::size_t nodes = all().size();
    enter({1, 2, -1});
    layer->ShowTapAttack({{}, 0, 1, -1});
    layer->UpdateMaxSkillIcon(UltimateArmed, 1, kHeroLook);
    layer->RequestPrompt(1);
    layer->ShowGoldDrop(50);
    layer->ShowDamageNumber({{}, 1, -1, 9, AttackNumber, 0});
    layer->ShowFighterDeath(2);
    layer->ShowMonsterRemoval({{}, -1, 0});
    const CBattleLayer *first = layer;
    open();
    // The second battle runs in the same layer object. What the first one left would therefore not
    // go away with its layer but has to be cleared.
    ASSERT_EQ(layer, first);
    // Long enough for delayed actions of the first battle to come due, such as the end of the wave
    // that the monster's removal would bring.
    pass(6);
    EXPECT_EQ(all().size(), nodes);
    EXPECT_EQ(layer->getTrueGoldNum(), 0);
    EXPECT_EQ(data.getMaxSkillIconCount(), 0);
    EXPECT_THAT(raised<strNextWaveEvent>(), IsEmpty());

    OpenInterface(HomePageInterface);
    // Closing the battle also unloads the figures it had loaded, here that of the leader with look
    // 136.
    EXPECT_FALSE(extension::CCArmatureDataManager::sharedArmatureDataManager()->getArmatureData("m_b_0136"));
}

// Else the player could change the team whose files are being loaded.
TEST_F(Scene, keepsFingersOffUntilAllItsFilesAreReadAndOpensThen) {
    // Lies below whatever the loading puts on top and counts the touches that still get through to
    // it.
    struct Witness : CCLayer {
        int touches = 0;
        bool ccTouchBegan(CCTouch *, CCEvent *) override { return ++touches > 0; }
    };
    // The fixture has already opened a battle, which has to go before the loading can be watched
    // from its start.
    scene->ClearAllLayers();
    data.resetBattleData();
    auto *below = createObject<Witness>();
    below->setTouchMode(kCCTouchesOneByOne);
    below->setTouchEnabled(true);
    scene->Add1stNodeChild(below);
    const auto touchesAfterOneMore = [&] {
        stage.touchBegan({384, 640});
        stage.touchEnded({384, 640});
        return below->touches;
    };
    // Shows that the witness can be touched at all. Otherwise the unchanged count after the
    // loading has begun would prove nothing.
    EXPECT_EQ(touchesAfterOneMore(), 1);
    data.initPreloadEffectList();
    EXPECT_EQ(touchesAfterOneMore(), 1);
    // The reading is awaited without drawing a frame, so the results are still to be taken over
    // when the frames below begin.
    while (platform::Errand::isAnyUnderWay())
        std::this_thread::yield();
    stage.frames(3); // their time stands still, and so has room for all files
    EXPECT_EQ(scene->GetCurInterfaceLayer(), BattleInterface);
}

TEST_F(Scene, doesNotOpenForAPlayerWhoHasSignedOutMeanwhile) {
    scene->ClearAllLayers();
    data.initPreloadEffectList();
    // Comes in the middle of the loading, as when the player signs out before the battle has
    // opened.
    ReleaseSharedLayers();
    struct Witness : CCObject {
        bool hasArrived = false;
        void onLoaded(float) { hasArrived = true; }
    } witness;
    auto *files = extension::CCArmatureDataManager::sharedArmatureDataManager();
    files->addArmatureFileInfoAsync(fighterFigureFile(18), &witness, schedule_selector(Witness::onLoaded)); // the last
    // Once this file has arrived, the earlier ones have been dealt with too, and the battle would
    // have opened by now if it were going to. The file was asked for by the test, so the test also
    // removes it.
    while (!witness.hasArrived)
        stage.frame(0);
    EXPECT_NE(scene->GetCurInterfaceLayer(), BattleInterface);
    files->removeArmatureFileInfo(fighterFigureFile(18));
    data.resetBattleData();
}

TEST_F(Scene, startsASoundOnceInAFrame) {
    // Static because the handler has no captures and could not reach a local list.
    static std::vector<int> s_heard;
    ClearEvents();
    RegisterEventHandler(EventSystem::SoundEvent, [](EventSystem::strEventMsg *event) {
        s_heard.push_back(static_cast<EventSystem::Sound::strSoundMsg *>(event)->soundId);
    });
    for (int frame = 0; frame < 2; ++frame) {
        // Sound 75 is asked for twice in each frame and heard once. The next frame starts afresh,
        // so both sounds are heard again.
        for (const int sound : {75, 72, 75})
            PushSoundEffectMsg(sound);
        DispatchEvents(0);
    }
    // Taken off again, so that the sounds of later tests don't end up in this list.
    RegisterEventHandler(EventSystem::SoundEvent, nullptr);
    EXPECT_THAT(s_heard, ElementsAre(75, 72, 75, 72));
}
