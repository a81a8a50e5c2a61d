/*
 * Checks how a hero's battle values come about from level, evolution steps, rank, skills,
 * equipment and the rest of the formation. Heroes are built from a server record or by id and then
 * read at once or changed step by step, with the expected sums written out so that the share of
 * each source shows. A place is kept twice, in the hero and in the player's table, so the tests of
 * shared talents move a hero with both SetHeroPos and SetDeckHeroByPos.
 */
#include "tests/player/World.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/PlayState.h"

using namespace Dunmarrow;
using Data::CHero;
using testing::ElementsAre;

namespace {
class Heroes : public SignedIn {};

// Several sums below rest on these numbers, so a change here changes them too. Level 10 counts as
// nine steps above the first, and a skill of level 3 as two.
GameNet::SSCHero wren() {
    GameNet::SSCHero record{.id = 10101, .uniqueCode = 900};
    record.evolutionStep = 4; // opens the second skill
    record.rankUpLevel = 1;
    record.rankUpExp = 7;
    record.level = 10;
    record.skillLevels[1] = 3;
    record.skillLevels[2] = 5;
    return record;
}
} // namespace

TEST_F(Heroes, AddUpLevelStepsRankAndTalents) {
    const GameNet::SSCHero record = wren();
    const auto hero = CHero::CreateHero(&record);
    // 1000 + 9 * 100 + 4 steps * 100, and 10 % for the rank
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(MaxHp), 2300 + 230);
    // 100 + 9 * 10 + 4 steps * 2 * 10 = 270, 20 % of that, and the talent's 20 + 2 * 2, which the rank doesn't raise
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(Attack), 270 + 54 + 24);
    // 155 is raised by 30 %, which is 46.5; the total of 201.5 comes back in the battle value
    // below.
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(Defence), 155 + 46.5f);
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(CriticalRate), 0.05f + 4 * 0.01f);
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(CriticalDamage), 0.5f);
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(AttackInterval), 2) << "the fourth skill is closed";
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(BlockBreak), 0.04f);
    // A number that stands for no property gives 0, whether it lies below zero or far above the
    // last one.
    for (const int prop : {-1, 10, 12, 4000})
        EXPECT_EQ(hero->GetBattlePropValue(prop), 0) << prop;

    // 126.5 + 403 + 348 + 0.9 + 50 + 40 = 968.4. The last term takes the skill levels 1 and 3; the
    // 5 in skillLevels[2] doesn't enter.
    EXPECT_FLOAT_EQ(hero->GetHeroBattleValue(), 2530 / 20.0f + 201.5f * 2 + 348 + 0.9f + 50 + 10 * (1 + 3));
    EXPECT_EQ(hero->GetShengGeExp(), 7);
    EXPECT_EQ(hero->GetEvoNeedLvl(), 25);
    EXPECT_EQ(hero->GetEvoColorLvl(), 1);
    EXPECT_EQ(hero->GetEvoPlusNum(), 0);
}

// A hero who has grown is the hero whom the server sends after the next sign-in.
TEST_F(Heroes, GrowInTheGameAsTheyDoOnTheServer) {
    GameNet::SSCHero before = wren();
    before.evolutionStep = 0;
    before.level = 1;
    before.rankUpLevel = 0;
    before.skillLevels[1] = before.skillLevels[2] = 1;
    GameNet::SSCHero after = wren();
    after.evolutionStep = 13;
    after.rankUpLevel = 2;
    after.level = 30;
    after.skillLevels[1] = 4;
    after.skillLevels[2] = after.skillLevels[3] = 2;

    const auto grown = CHero::CreateHeroFromRecord(&before);
    // Evolution comes before the skill levels, because its steps open the skills.
    for (int step = 1; step <= 13; ++step)
        grown->SetEvoLvl(step);
    // The level rises in two parts, with skills and rank in between, so that the result can't hang
    // on the order of the setters.
    grown->SetLevel(20);
    grown->SetSkillLvlByPos(1, 4, false);
    grown->SetSkillLvlByPos(2, 2, false);
    grown->SetSkillLvlByPos(3, 2, false);
    grown->SetShengGeLvl(2);
    grown->SetLevel(30);
    const auto sent = CHero::CreateHeroFromRecord(&after);
    for (int prop = 0; prop < BattlePropCount; ++prop)
        EXPECT_FLOAT_EQ(grown->GetBattlePropValue(prop), sent->GetBattlePropValue(prop)) << BattlePropName[prop];
    EXPECT_FLOAT_EQ(grown->GetHeroBattleValue(), sent->GetHeroBattleValue());
    // A speed bonus divides the interval: 2 / (1 + 0.25 + 0.25) = 1.33.
    EXPECT_FLOAT_EQ(grown->GetBattlePropValue(AttackInterval), 2 / 1.5f) << "the fourth skill, 25 + 25 % faster";

    // The setters ignore a number below the present one and stop at level 100, whereas a record is
    // taken as it is.
    grown->SetLevel(29);
    grown->SetEvoLvl(12);
    EXPECT_EQ(grown->GetLevel(), 30) << "nobody unlearns";
    EXPECT_EQ(grown->GetEvoLvl(), 13);
    grown->SetLevel(1000);
    EXPECT_EQ(grown->GetLevel(), 100);
    after.level = 120;
    EXPECT_EQ(CHero::CreateHeroFromRecord(&after)->GetLevel(), 120) << "what the server says holds";
}

TEST_F(Heroes, TurnIntoFragmentsWhenTheLineIsOwned) {
    CHero *first = addHero(10101);
    ASSERT_TRUE(first);
    EXPECT_FALSE(addHero(10102)) << "another form of the same hero";
    EXPECT_EQ(player.GetHeroNum(), 1);
    // Both forms share one pile. The refused 10102 adds 10, which are found under 10101, and the
    // refused 10101 makes it 20, which are found under 10102.
    EXPECT_EQ(player.GetDebrisById(7, 10101)->GetDebrisPileNum(), 10);
    EXPECT_FALSE(CHero::CreateHeroByID(10101, 50));
    EXPECT_EQ(player.GetDebrisById(7, 10102)->GetDebrisPileNum(), 20);
    EXPECT_FALSE(addHero(999)) << "unknown";

    g_playMode = 1; // heroes of the opening battle
    const auto actor = CHero::CreateHeroByID(10101, 51);
    // Put back before the ASSERT, which leaves the test at once when it fails and would keep the
    // mode set.
    g_playMode = 2;
    ASSERT_TRUE(actor);
    EXPECT_EQ(actor->GetLevel(), 1);
    // Still 20: in mode 1 an owned line neither blocks the hero nor pays fragments.
    EXPECT_EQ(player.GetDebrisById(7, 10101)->GetDebrisPileNum(), 20);
}

TEST_F(Heroes, GiveTalentsToTheWholeFormation) {
    CHero *moth = addHero(10201, 1, 0);
    CHero *wrenHero = addHero(10101, 1, 1, 8); // gives 30 life
    CHero *bell = addHero(10301, 1);
    for (int i = 0; i < 2; ++i) // twice gives no more
        player.CalcDeckPassiveSkills();
    const float mothAttack = moth->GetBattlePropValue(Attack), mothLife = moth->GetBattlePropValue(MaxHp);
    EXPECT_FLOAT_EQ(mothAttack, 200 + 15) << "its own talent";
    EXPECT_FLOAT_EQ(mothLife, 800 + 30) << "Wren's";
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(MaxHp), 600) << "not in the formation";

    bell->SetHeroPos(2, true);
    player.SetDeckHeroByPos(bell, 2);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(MaxHp), 630);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Attack), 60 + 15);
    EXPECT_FLOAT_EQ(moth->GetBattlePropValue(MaxHp), mothLife);

    // Level 3 gives 15 + 2 * 5 = 25, and the others get it without another CalcDeckPassiveSkills.
    moth->SetSkillLvlByPos(0, 3, false);
    EXPECT_FLOAT_EQ(moth->GetBattlePropValue(Attack), 200 + 25);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Attack), 60 + 25);
    moth->SetSkillLvlByPos(0, 1, false);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(Attack), 60 + 25) << "a lower level only keeps the number";

    // Leaving works both ways: Bell loses Wren's 30 life, and Wren keeps the 8 steps * 20 and the
    // own talent's 20 but loses Moth's 25.
    wrenHero->SetHeroPos(-1, true);
    player.SetDeckHeroByPos(nullptr, 1);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(MaxHp), 600);
    EXPECT_FLOAT_EQ(wrenHero->GetBattlePropValue(Attack), wrenHero->GetBaseBattlePropValue(Attack) + 8 * 20 + 20)
        << "Moth's talent stays with the others";
}

TEST_F(Heroes, HaveTheSameValuesWhicheverWayTheFormationCameAbout) {
    const auto values = [](const std::vector<CHero *> &heroes) {
        std::vector<float> all;
        for (const CHero *hero : heroes)
            for (int prop = 0; prop < BattlePropCount; ++prop)
                all.push_back(hero->GetBattlePropValue(prop));
        return all;
    };
    const std::vector<CHero *> signedIn = {addHero(10201, 5, 0), addHero(10101, 5, 1, 13), addHero(10401, 5, 2)};
    player.CalcDeckPassiveSkills();
    // Copied as numbers, because the next sign-in removes the heroes that signedIn points to.
    const auto expected = values(signedIn);

    this->signIn();
    const std::vector<CHero *> placed = {addHero(10201, 5), addHero(10101, 5, -1, 13), addHero(10401, 5)};
    // The same number picks the hero and the place, so the formation ends up as the first one did.
    // Place 0 is set in the table twice, which must not add its talents twice.
    for (const int position : {2, 0, 1}) {
        if (position == 0) // screens do it in either order
            player.SetDeckHeroByPos(placed[position], position);
        placed[position]->SetHeroPos(position, true);
        player.SetDeckHeroByPos(placed[position], position);
    }
    // Sums added up in another order may round differently, so the values are compared as floats
    // and not bit by bit.
    EXPECT_THAT(values(placed), testing::Pointwise(testing::FloatEq(), expected));
}

TEST_F(Heroes, AttackFasterOrSlower) {
    CHero *fern = addHero(10401, 1, 0);
    CHero *bell = addHero(10301, 1, 1);
    player.CalcDeckPassiveSkills();
    EXPECT_FLOAT_EQ(bell->GetBattlePropValue(AttackInterval), 2 / 1.5f) << "Fern makes the others half as fast again";
    EXPECT_FLOAT_EQ(fern->GetBattlePropValue(AttackInterval), 2);
    // The rate joins the bonus from Fern: 2 / (1 + 0.5 + 0.5) = 1.
    EXPECT_FLOAT_EQ(bell->GetBattlePropValueByRate(AttackInterval, 0.5f), 1);
    // 1 + 0.5 - 1 = 0.5 would stretch the interval to 4, but it is held at 2.
    EXPECT_FLOAT_EQ(bell->GetBattlePropValueByRate(AttackInterval, -1), 2) << "never slower";
    EXPECT_FLOAT_EQ(bell->GetBattlePropValueByRate(Attack, 0.5f), 90);
    EXPECT_FLOAT_EQ(bell->GetBattlePropValueByRate(BlockRate, 0.5f), 0);
}

TEST_F(Heroes, HurtByAtLeastOne) {
    const CHero *bell = addHero(10301); // attack 60, half of it by hand
    // (40 + 60) * 3 - 20 = 280, doubled to 560. CalcHurtValueWithCoef takes the same arguments and
    // leaves out the last doubling.
    EXPECT_EQ(bell->CalcHurtValue(20, 40, 0.5f, 2, 1), ((40 + 60) * 3 - 20) * 2);
    EXPECT_EQ(bell->CalcHurtValueWithCoef(20, 40, 0.5f, 2, 1), (40 + 60) * 3 - 20);
    EXPECT_EQ(bell->CalcHurtValue(59, 0, 0, 1, 0), 1);
    EXPECT_EQ(bell->CalcHurtValue(1000, 0, 0, 1, 0), 1);
    // 60 * 0.065 = 3.9 is cut and not rounded.
    EXPECT_EQ(bell->CalcHurtValue(0, 0, 0, 0.065f, 0), 3) << "3.9";
    // The product is far beyond an int, and converting such a float is undefined in C++, so it has
    // to be capped first.
    EXPECT_EQ(bell->CalcHurtValue(0, 0, 0, 1e30f, 0), 2'000'000'000);

    // Both rolls have a chance of exactly none or all, so the result doesn't hang on the random
    // number.
    EXPECT_EQ(bell->RollCritical(0, 1, 0.05f), 0) << "no chance";
    EXPECT_FLOAT_EQ(bell->RollCritical(0.95f, 1, 0), 1.5f) << "certain";
}

TEST_F(Heroes, ShowWhatCanBeDoneForThem) {
    CHero *hero = addHero(10101, 5);
    // The player has level 5, so a limit of 5 is just open, while the 6 set further down is
    // closed.
    LevelFunctionLimit.Open_TuPo = 5;
    player.SetCurGold(1000);
    EXPECT_FALSE(hero->IsCanLevelUp()) << "as high as the player";
    EXPECT_TRUE(addHero(10201, 4)->IsCanLevelUp());
    EXPECT_FALSE(addHero(20001, 4)->IsCanLevelUp()) << "the captain rises by himself";
    EXPECT_FALSE(hero->IsCanBreakThrough());
    EXPECT_FALSE(hero->IsCanEvolution());

    player.AddItemAward(501, 60, 3);
    EXPECT_FALSE(hero->IsCanEvolution()) << "one material of two";
    player.AddItemAward(502, 61, 1);
    EXPECT_TRUE(hero->IsCanEvolution());
    EXPECT_FALSE(hero->HasUpgradeTip()) << "only heroes of the formation ask for care";
    hero->SetHeroPos(0, true);
    EXPECT_TRUE(hero->HasUpgradeTip());

    // Fragments of 10102 count for 10101 as well; 14 are one too few.
    Data::CDebrisItem::CreateOrAddDebris({.kind = 7, .id = 10102, .count = 14});
    EXPECT_FALSE(hero->IsCanBreakThrough());
    Data::CDebrisItem::CreateOrAddDebris({.kind = 7, .id = 10102, .count = 1});
    EXPECT_TRUE(hero->IsCanBreakThrough());
    const CHero *fern = addHero(10401, 5);
    EXPECT_FALSE(fern->IsSkillCanLevelUp()) << "no points";
    player.ResetCurSkillTips(1);
    EXPECT_TRUE(fern->IsSkillCanLevelUp());
    EXPECT_FALSE(hero->IsSkillCanLevelUp()) << "he has only closed ones";

    // Materials and fragments are still there, so it is the gold alone that takes the tip away.
    player.SetCurGold(0);
    EXPECT_FALSE(hero->HasUpgradeTip()) << "nothing can be paid";
    player.SetCurGold(1000);
    LevelFunctionLimit.Open_HeroEvo = 6;
    EXPECT_FALSE(hero->IsCanEvolution()) << "not open yet";
    LevelFunctionLimit.Open_HeroEvo = 0;
}

TEST_F(Heroes, OfOtherPlayersKeepToTheirRecord) {
    GameNet::SSCHero record = wren();
    record.position = 0;
    record.combinations[0] = 11; // 10 % life
    record.combinations[2] = 12; // 20 % attack
    const auto hero = CHero::CreateHeroForPvp(&record);
    EXPECT_THAT(hero->GetActiveCollocations(), ElementsAre(11, 12));
    // The percentages of rank and bonus are added, not multiplied: 1 + 0.1 + 0.1 = 1.2, which
    // gives 2760. The empty combinations[1] is passed over.
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(MaxHp), 2300 * 1.2f);
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(Attack), 270 * 1.4f + 24);

    const CGameDataManager &tables = CGameDataManager::getInstance();
    // Slots 9 and -1 are refused, which leaves the two pieces that make up the set.
    for (const int slot : {1, 2, 9, -1})
        hero->InitPvpEquipBaseData(tables.GetEquipBaseData(300 + slot), slot);
    hero->SetEquipBattlePropVal(Defence, 5);
    hero->SetEquipBattlePropVal(99, 5);
    // Called once the pieces are in, since it is their number that decides on the bonus.
    hero->CalcEquipCollocationProp();
    EXPECT_FLOAT_EQ(hero->GetBattlePropValue(MaxHp), 2300 * 1.2f + 100) << "two pieces of a set";
    EXPECT_FLOAT_EQ(hero->GetEquipBattlePropVal(Defence), 5);
    EXPECT_EQ(player.GetHeroNum(), 0);
}
