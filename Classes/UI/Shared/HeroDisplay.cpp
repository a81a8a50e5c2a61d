/*
 * Turns a hero's, skill's or figure's numbers into pictures, colours and positions on widgets that
 * the caller owns. Star rows and centred positions share the arithmetic of placeInRow, and names
 * and portraits share the clamped grade, so a grade out of range still gets a colour and frame.
 * The functions keep no state of their own: a star, name or glow added to a widget is found again
 * by its tag. A figure goes into its widget before its glow, since showing a figure removes all
 * nodes there.
 */
#include "Classes/UI/Shared/HeroDisplay.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/LayoutConstants.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/findWidget.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"

#include <algorithm>

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;
using orvel2d::extension::CCArmature;
using orvel2d::extension::CCArmatureDataManager;
using orvel2d::ui::ImageView;
using orvel2d::ui::Label;
using orvel2d::ui::Widget;

namespace {

constexpr int kHighestGrade = 6;
constexpr int kStarsOfALayout = std::tuple_size_v<StarIcons>;

// Places go outwards in turn, odd indexes to the right. With centre 100 and spacing 20, three give
// 100, 120, 80, and four give 90, 110, 70, 130. Five add 140 and 60 to the first three.
int placeInRow(int index, int count, int centre, int spacing) {
    const bool isRight = index % 2 == 1;
    if (count % 2 == 1)
        return isRight ? centre + (index + 1) / 2 * spacing : centre - index / 2 * spacing;
    // An even row has nothing on the centre itself: the first pair stands half a spacing away from
    // it, each later pair one spacing further.
    const int away = spacing / 2 + index / 2 * spacing;
    return isRight ? centre + away : centre - away;
}

ImageView *addStar(Widget *parent, float y) {
    auto *star = ImageView::create();
    star->loadTexture("json/texture/pic/pic_wuxing_001.png");
    star->setPositionY(y);
    parent->addChild(star);
    return star;
}

// The tag lets a later call find the star that an earlier one added, so a row that is filled again
// doesn't gather more of them. Height, order and scale are taken from the first star to match the
// layout's own.
ImageView *sixthStar(ImageView *first) {
    constexpr int kSixthTag = 6000;
    Widget *parent = first->getWidgetParent();
    if (auto *present = dynamic_cast<ImageView *>(parent->getChildByTag(kSixthTag)))
        return present;
    ImageView *star = addStar(parent, first->getPositionY());
    star->setTag(kSixthTag);
    star->setZOrder(first->getZOrder());
    star->setScale(first->getScaleX());
    return star;
}

// A plus below 1 is left out, so the name stands alone.
void setGradedName(Label *label, const char *name, int grade, int plus) {
    label->setText(plus < 1 ? name : formatString("%s +%d", name, plus));
    label->setColor(getGradeColor(grade));
}

} // namespace

StarIcons findStarIcons(Widget *parent, int firstTag) {
    StarIcons icons;
    for (int i = 0; i < kStarsOfALayout; ++i)
        icons[i] = findWidget<ImageView>(parent, firstTag + i);
    return icons;
}

// `count` is how many are lit, `places` how many are looked after: with 3 of 5, the last two are
// hidden. Icons past `places` are left as they were. With 6 places the sixth star is made even if
// it stays hidden, and icons[0] must exist, as it is the model for it.
void layoutStarIcons(const StarIcons &icons, int count, int places, int centre, int spacing) {
    for (int i = 0; i < std::min(places, kStarsOfALayout + 1); ++i) {
        ImageView *star = i < kStarsOfALayout ? icons[i] : sixthStar(icons[0]);
        star->setVisible(i < count);
        if (i < count)
            star->setPositionX(float(placeInRow(i, count, centre, spacing)));
    }
}

// At most five, so that layoutStarIcons doesn't reach for a sixth. Each call adds new stars to the
// parent; it doesn't look for earlier ones.
void createStarIcons(Widget *parent, int count, int places, int centre, int y, int spacing) {
    places = std::min(places, kStarsOfALayout);
    StarIcons icons{};
    for (int i = 0; i < places; ++i)
        icons[i] = addStar(parent, float(y));
    layoutStarIcons(icons, count, places, centre, spacing);
}

// The places come from the middle outwards, so they are sorted at the end: 100, 120, 80 becomes
// 80, 100, 120. They are reckoned for the whole `count`, even when `places` cuts the list short.
void calcCenteredPositionsX(std::vector<float> &positions, int count, int places, int centre, int spacing) {
    positions.clear();
    for (int i = 0; i < std::min(count, places); ++i)
        positions.push_back(float(placeInRow(i, count, centre, spacing)));
    std::ranges::sort(positions);
}

ccColor3B getGradeColor(int grade) {
    return getQualityColor(std::clamp(grade, 1, kHighestGrade));
}

// Without a hero the label keeps its old text and colour.
void setHeroNameLabel(Label *label, const CHero *hero) {
    if (hero)
        setGradedName(label, hero->GetHeroName(), hero->GetEvoColorLvl(), hero->GetEvoPlusNum());
}

// A missing row counts as grade 1 with no plus.
void setHeroNameLabelByCoefficient(Label *label, const char *name, const SEvolutionCoefficientData *evolution) {
    setGradedName(label, name, evolution ? evolution->colourGrade : 1, evolution ? evolution->nameSuffix : 0);
}

void setHeroPortrait(ImageView *image, int picture, int grade) {
    image->loadTexture(formatString("json/texture/monster/a/m_a_%04d.png", picture));
    setAwardQualityFrame(image, std::clamp(grade, 1, kHighestGrade));
}

void setHeroPortrait(ImageView *image, const CHero &hero) {
    setHeroPortrait(image, hero.GetIconId(), hero.GetEvoColorLvl());
}

// Races count from 1 and the array from 0, hence the minus one. Any race but 1 to 3 hides the
// badge before the array is read.
void setRaceBadge(ImageView *image, int race) {
    constexpr const char *kBadges[] = {"lan", "hong", "huang"};
    const bool isRace = race >= 1 && race <= std::ssize(kBadges);
    image->setVisible(isRace);
    if (isRace)
        image->loadTexture(formatString("json/texture/pic/pic_timu_%s.png", kBadges[race - 1]));
}

// Positions below kLineUpSize are the team's; a hero on deck at a later one sits on the bench.
void setDeckBadge(ImageView *image, const CHero &hero) {
    constexpr int kTeam = 1, kBench = 3;
    image->setVisible(hero.IsHeroOndeck());
    if (hero.IsHeroOndeck())
        image->loadTexture(formatString("json/texture/pic/pic_shangzhen_%03d.png",
                                        hero.GetPos() < Data::CPlayer::kLineUpSize ? kTeam : kBench));
}

void setSkillIcon(ImageView *icon, const SKillBaseData *skill) {
    icon->setVisible(skill);
    if (skill)
        icon->loadTexture(formatString("json/texture/jnm/jnm_%03d.png", skill->icon));
}

void setSkillIconWithName(ImageView *icon, const SKillBaseData *skill) {
    constexpr int kNameTag = 1;
    setSkillIcon(icon, skill);
    // Found by its tag on later calls, so the label is made once for an icon. Its text is emptied
    // when there is no skill.
    auto *name = dynamic_cast<Label *>(icon->getChildByTag(kNameTag));
    if (!name) {
        name = Label::create();
        name->setPosition({0, -70});
        name->setFontName("htm");
        name->setFontSize(20);
        icon->addChild(name, 0, kNameTag);
    }
    name->setText(skill ? skill->name : "");
}

// The name serves twice, for the file and for the armature in it: figure 12 is m_b_0012. A figure
// that can't be made is logged by its number, and callers have to take null.
CCArmature *createMonsterBossArmature(int figure) {
    const std::string name = formatString("m_b_%04d", figure);
    const std::string file = "json/texture/monster/b/" + name + ".ExportJson";
    // Read anew: its sheet may have gone with the unused textures of the last screen.
    CCArmatureDataManager *files = CCArmatureDataManager::sharedArmatureDataManager();
    files->removeArmatureFileInfo(file);
    files->addArmatureFileInfo(file);
    CCArmature *armature = CCArmature::create(name.c_str());
    if (armature)
        armature->getAnimation()->playWithIndex(0);
    else
        logErrorValue(figure);
    return armature;
}

// The widget is emptied first, so when the figure can't be made it stays empty. Any placement but
// the three named leaves the figure where it was created.
CCArmature *showHeroArmatureInWidget(Widget *widget, int figure, int placement, float scale) {
    widget->removeAllNodes();
    CCArmature *armature = createMonsterBossArmature(figure);
    if (!armature)
        return nullptr;
    armature->setAnchorPoint(AnchorCenter);
    armature->setScale(scale);
    widget->addNode(armature);

    const float x = armature->getOffsetOriginPoint().x * scale;
    // With the anchor in its middle, this height puts the figure's feet on the widget's lower
    // edge, measured from the widget's centre. A figure 400 high at scale 0.5 in a widget 300 high
    // gets -50: its feet are 100 lower, at -150. kFeetBelow then makes it -120.
    const float onLowerEdge = (armature->getContentSize().height * scale - widget->getSize().height) / 2;
    if (placement == kCentred)
        armature->setPosition({x, 0});
    else if (placement == kFeetBelow || placement == kFeetFarBelow)
        armature->setPosition({x, onLowerEdge - (placement == kFeetBelow ? 70.f : 120.f)});
    return armature;
}

// Below grade 2 it returns before anything is removed, so an earlier glow would stay;
// showHeroArmatureInWidget clears it.
CCArmature *showHeroEvoEffect(Widget *widget, const CHero *hero) {
    constexpr int kGlowTag = 1;
    const int grade = hero ? std::min(hero->GetEvoColorLvl(), kHighestGrade) : 1;
    if (!widget || grade <= 1)
        return nullptr;
    widget->removeNodeByTag(kGlowTag, true);
    // The effects follow each other by grade, from grade 2: that one gets kFirstGlowEffect itself,
    // grade 6 the one 4 further. Higher grades were cut to 6 above, so the number doesn't run past
    // them.
    CCArmature *glow =
        CGameDataManager::getInstance().createAnimationByID(kFirstGlowEffect + grade - 2, ZeroPoint, -1, 1, 0);
    // Order -1 puts it behind the figure, which is added with the default order.
    if (glow)
        widget->addNode(glow, -1, kGlowTag);
    return glow;
}
