/*
 * Checks the shared pieces that show heroes and equipment: star rows, value texts, skill
 * descriptions, figures with their glow, and the rows, slots and cards of lists. Small helpers are
 * called on bare widgets and compared by place or text. The larger views are bound to panels of
 * one sampler layout, filled from heroes and pieces that HeroStage adds to the player, and
 * photographed at the end.
 */
#include "Classes/UI/Shared/HeroDisplay.h"

#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/UI/Shared/BeforeAndAfter.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/HeroViews.h"
#include "Classes/UI/Shared/RisingTexts.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "tests/shared/HeroStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;
using testing::ElementsAreArray;

using HeroDisplay = HeroStage;

// Skips hidden stars and keeps the order of the children, so a result tells which star stands
// where and not just which places are taken.
static std::vector<float> placesOfStars(ui::Widget *parent) {
    std::vector<float> places;
    for (const auto *star : parent->getChildren()->as<ui::Widget>())
        if (star->isVisible())
            places.push_back(star->getPositionX());
    return places;
}

TEST_F(HeroDisplay, fillsARowOfStarsFromItsCentre) {
    auto *parent = ui::Widget::create();
    // Nine stars are asked for and five are seen, though six children exist; the layouts below
    // show the sixth as well.
    createStarIcons(parent, 9, 9, 0, 7, 10);
    ASSERT_EQ(placesOfStars(parent).size(), 5u);
    StarIcons stars;
    for (unsigned i = 0; i < stars.size(); ++i)
        stars[i] = static_cast<ui::ImageView *>(parent->getChildren()->objectAtIndex(i));

    // The first stars stand in the middle and later ones alternate outwards. An odd count begins
    // on the centre: 566, then 40 to either side. An even count straddles it by half a spacing: 4
    // stars around 88 with spacing 20 give 88-10, 88+10, 88-30, 88+30. Halves are cut towards
    // zero, so spacing 5 gives 2 and 7 instead of 2.5 and 7.5.
    const struct {
        int count, centre, spacing;
        std::vector<float> places;
    } rows[] = {{3, 566, 40, {566, 606, 526}},      {4, 88, 20, {78, 98, 58, 118}},
                {6, 0, 5, {-2, 2, -7, 7, -12, 12}}, {6, 0, 10, {-5, 5, -15, 15, -25, 25}},
                {5, 0, 10, {0, 10, -10, 20, -20}},  {0, 0, 10, {}}};
    for (const auto &[count, centre, spacing, places] : rows) {
        layoutStarIcons(stars, count, 6, centre, spacing);
        EXPECT_THAT(placesOfStars(parent), ElementsAreArray(places)) << count;
    }
    EXPECT_EQ(parent->getChildrenCount(), 6u);
    EXPECT_EQ(parent->getChildByTag(6000)->getPositionY(), 7);

    // The old 99 has to go. Here the places run from left to right: four of them, 10 apart around
    // 0, begin at -15.
    std::vector<float> places{99};
    calcCenteredPositionsX(places, 4, 4, 0, 10);
    EXPECT_THAT(places, ElementsAre(-15, -5, 5, 15));
}

TEST_F(HeroDisplay, writesValues) {
    // Plain values lose their fraction, 1234.9 becoming 1234, while rates are multiplied by 100
    // and keep decimals without trailing zeros: 0.0105 becomes 1.05%. A value of zero is still
    // written.
    const struct {
        int prop;
        float value;
        const char *text;
    } cases[] = {{Attack, 1234.9f, "+1234"},       {MaxHp, 0, "+0"},
                 {CriticalRate, 0.125f, "+12.5%"}, {CriticalDamage, 1, "+100%"},
                 {BlockRate, 0.0105f, "+1.05%"},   {BlockRate, 0, "+0%"},
                 {AttackInterval, 2, "as it was"}};
    auto *label = ui::Label::create();
    for (const auto &[prop, value, text] : cases) {
        // Set anew for each case, so that AttackInterval, which leaves the label alone, can be
        // told from a property that was written.
        label->setText("as it was");
        setBattlePropText(label, prop, "+", value);
        EXPECT_EQ(textOf(label), text);
    }
    // 1e20 has 21 digits, far more than an integer of 64 bits can hold, and all of them must come
    // out.
    EXPECT_EQ(formatValueText(1e20f, false).size(), 21u);
    EXPECT_EQ(propChangeText(Attack, 12.7f), "Attack +12");
    EXPECT_EQ(propChangeText(MaxHp, -30), "Life -30");
    // Two decimals are kept here, 1.50%, where setBattlePropText drops trailing zeros.
    EXPECT_THAT(propChangeText(CriticalRate, 0.015f), testing::EndsWith("+1.50%"));
    EXPECT_STREQ(battlePropName(-1), battlePropName(77));
}

TEST_F(HeroDisplay, describesASkillWithEachValueInItsOwnForm) {
    // A copy of the table's row, because the description and the count of values are changed
    // below.
    SKillBaseData timber = *CGameDataManager::getInstance().GetBaseSkillData(11);
    EXPECT_THAT(
        GetSkillDescription(&timber, 3),
        testing::MatchesRegex("Fells the front row for [0-9.]+%? extra damage. It then loses [0-9.]+ life a second."));
    // The std::string makes this a comparison of the texts; two plain char pointers would be
    // compared by address.
    EXPECT_NE(std::string(GetSkillDescription(&timber, 3)), GetSkillDescription(&timber, 4));
    timber.description = "%d of %n"; // as a patch might bring it
    EXPECT_STREQ(GetSkillDescription(&timber, 1), "%d of %n");
    // With a count of 4 there is no description at all, so callers have to expect null.
    timber.valueCount = 4;
    EXPECT_EQ(GetSkillDescription(&timber, 1), nullptr);
}

TEST_F(HeroDisplay, standsAFigureInItsWidgetBeforeTheLightOfItsGrade) {
    auto *podium = ui::Widget::create();
    podium->ignoreContentAdaptWithSize(false);
    podium->setSize({200, 200});
    showHeroArmatureInWidget(podium, 8, kCentred, 1);
    extension::CCArmature *figure = showHeroArmatureInWidget(podium, 7, kFeetBelow, 0.5f);
    ASSERT_TRUE(figure);
    EXPECT_NEAR(figure->boundingBox().getMinY(), -170, 2);

    const CCNode *glow = showHeroEvoEffect(podium, addHero(kTilda, 3));
    ASSERT_TRUE(glow);
    EXPECT_LT(glow->getZOrder(), figure->getZOrder());
    EXPECT_FALSE(showHeroEvoEffect(podium, addHero(kOrrin)));
    // The second figure has taken the place of the first; otherwise there would be three nodes
    // together with the glow.
    EXPECT_EQ(podium->getNodes()->count(), 2u);

    // An id without a figure gives null but still empties the widget, the glow included.
    EXPECT_FALSE(showHeroArmatureInWidget(podium, 9999, kCentred, 1));
    EXPECT_EQ(podium->getNodes()->count(), 0u);
}

// The names behind # are those that findWidget looks up below, and the bare numbers used as keys
// there are tags. The last line makes four slots, slot_1 to slot_4, each 148 further right: 48,
// 196, 344, 492.
static constexpr char kSampler[] = R"(
backdrop
panel #card 0,0 768x90
  namecard 40,16
panel #hero 22,96 724x135
  herorow
    smallgold end-16,mid "Train"
panel #equip 22,231 724x135
  equiprow
    smallgold end-16,6 156x52 "Strengthen"
    smallteal end-16,64 156x52 "Refine"
detail 64,440 640x640
  subject 24,214 "Level"
    heading 352,32 right "12/22"
    label 24,74 "Attack" colour=soft
    label 352,74 right "+58"
    smallgold end-16,mid 186x66 "Strengthen"
  change #life 24,336 592x48 "Life" now=332 at=378 then=450
  change #rate 24,394 592x48 "Critical hits" now=332 at=378 then=450
  row 24,460 592x152
  equipslot #slot_[1-4] 48,472 step=148,0 fit=140
)";

// A list's rows are used again, so each is filled twice.
TEST_F(HeroDisplay, fillsRowsSlotsAndCards) {
    ui::Widget *sampler = open(kSampler)->GetLayout();
    Data::CHero *orrin = addHero(kOrrin, 7, 11);
    Data::CEquip *sword = addEquip(kSword, 12, 2);
    sword->SetOwner(orrin);

    ui::Widget *hero = findWidget(sampler, "hero");
    const HeroRow heroRow(hero);
    // Tilda comes first, without a place in the team, so that Orrin's badge and name show that the
    // row takes on the next hero completely. His evolution step 7 is written as +1 behind the
    // name; her step 0 adds nothing.
    heroRow.show(*addHero(kTilda));
    EXPECT_EQ(seen(hero, 9), "Tilda Weir");
    EXPECT_FALSE(heroRow.deckBadge->isVisible());
    heroRow.show(*orrin);
    EXPECT_EQ(seen(hero, 9), "King Orrin +1");
    EXPECT_EQ(findWidget(hero, 9)->getColor(), ccc3(201, 0, 255));
    EXPECT_TRUE(heroRow.deckBadge->isVisible());
    HeroNameCard(findWidget(sampler, "card"), 4, 7).show(*orrin);

    ui::Widget *equip = findWidget(sampler, "equip");
    const EquipRow equipRow(equip);
    // In this order: attack, level, refining, wearer. A label that is hidden counts as empty,
    // which is how a new piece that nobody wears shows the last three.
    const auto facts = [&] { return std::vector{seen(equip, 13), seen(equip, 18), seen(equip, 20), seen(equip, 14)}; };
    equipRow.show(*addEquip(1011));
    EXPECT_THAT(facts(), ElementsAre("Attack: 10", "", "", ""));
    equipRow.show(*sword);
    EXPECT_THAT(facts(),
                ElementsAre("Attack: 226", testing::EndsWith("+12"), testing::EndsWith(": 2%"), "Worn by King Orrin"));

    const ThingView head{findWidget<ui::ImageView>(sampler, 4), findWidget<ui::Label>(sampler, 3),
                         findWidget<ui::Label>(sampler, 6)};
    // No item has this id, so the icon is hidden; the sword after it has to fill the same view
    // again.
    head.show(CGameDataManager::getInstance().GetItemBaseByID(9999));
    EXPECT_FALSE(head.icon->isVisible());
    head.show(sword->GetBase());
    EXPECT_EQ(seen(sampler, 6), "They will remember how you left.");

    ui::Widget *life = findWidget(sampler, "life");
    // Equal texts leave the second label empty, as nothing changes.
    BeforeAndAfter(life).show("6678", "6678");
    EXPECT_EQ(seen(life, 4), "");
    BeforeAndAfter(life).showProp(MaxHp, 6678.5f, 6930);
    EXPECT_EQ(seen(life, 2) + " " + seen(life, 4), "6678 6930");
    BeforeAndAfter(findWidget(sampler, "rate")).showProp(CriticalRate, 0.05f, 0.054f);

    for (int slot = 1; slot <= 4; ++slot) {
        const EquipSlot view(findWidget(sampler, formatString("slot_%d", slot)));
        view.show(sword);
        // Each slot is given the sword first and then what Orrin wears at that position. He wears
        // just the sword, at position 1, so slots 2 to 4 must lose its name and level again; slot
        // 1 reads the name followed by 12.
        view.show(orrin->GetEquipByPos(slot));
        EXPECT_EQ(seen(view.widget, 4) + seen(view.widget, 7), slot == 1 ? "The Final Bow12" : "");
    }
    showRisingTexts(sampler, {{propChangeText(Attack, 105), 90}, {GetString(27), 140}}, 175, 1.5f);
    photograph("heroes-and-pieces");
}
