#pragma once

#include "engine/base/ccTypes.h"

#include <array>
#include <vector>

namespace orvel2d::ui {
class ImageView;
class Label;
class Widget;
} // namespace orvel2d::ui
namespace orvel2d::extension {
class CCArmature;
}
namespace Dunmarrow {
struct SEvolutionCoefficientData;
struct SHeroBaseData;
struct SKillBaseData;
namespace Data {
class CHero;
}
} // namespace Dunmarrow

// How screens show a hero and its skills. A hero's quality is its number of stars; its grade, which evolution raises,
// is the colour of its name and frame. What the tables lack is hidden.

inline constexpr int kMostStars = 6;
inline constexpr int kGradeOfSouls = 4; // whoever they belong to

// Rows round a centre, filled from there outwards. Layouts hold five stars; a sixth is added when six places are asked.
using StarIcons = std::array<orvel2d::ui::ImageView *, 5>;
StarIcons findStarIcons(orvel2d::ui::Widget *parent, int firstTag = 50);
void layoutStarIcons(const StarIcons &icons, int count, int places, int centre, int spacing);
void createStarIcons(orvel2d::ui::Widget *parent, int count, int places, int centre, int y, int spacing);
void calcCenteredPositionsX(std::vector<float> &positions, int count, int places, int centre, int spacing); // ascending

orvel2d::ccColor3B getGradeColor(int grade); // 1 to 6; the nearest for any other

// "Ailsa +2", in the colour of the grade.
void setHeroNameLabel(orvel2d::ui::Label *label, const Dunmarrow::Data::CHero *hero);
// For a hero that the player hasn't got. Without a row it has not evolved.
void setHeroNameLabelByCoefficient(orvel2d::ui::Label *label, const char *name,
                                   const Dunmarrow::SEvolutionCoefficientData *evolution);

// In the frame of the grade. `picture` is a base record's `icon`.
void setHeroPortrait(orvel2d::ui::ImageView *image, int picture, int grade);
void setHeroPortrait(orvel2d::ui::ImageView *image, const Dunmarrow::Data::CHero &hero);
void setRaceBadge(orvel2d::ui::ImageView *image, int race);
void setDeckBadge(orvel2d::ui::ImageView *image, const Dunmarrow::Data::CHero &hero); // team, bench, or hidden

void setSkillIcon(orvel2d::ui::ImageView *icon, const Dunmarrow::SKillBaseData *skill);
// The name stands below it, in its child 1; a white one is made where the layout has none.
void setSkillIconWithName(orvel2d::ui::ImageView *icon, const Dunmarrow::SKillBaseData *skill);

// The large figure of a hero or monster, breathing. Null when its file is missing.
orvel2d::extension::CCArmature *createMonsterBossArmature(int figure);

// Where a figure stands in the image that holds it.
enum HeroPlacement {
    kFeetBelow = 1,    // 70 below its lower edge
    kCentred = 2,      // its middle in the middle
    kFeetFarBelow = 3, // 120 below
};
// In place of all figures and effects that the widget held. Null when there is no such figure.
orvel2d::extension::CCArmature *showHeroArmatureInWidget(orvel2d::ui::Widget *widget, int figure, int placement,
                                                         float scale);
// The light behind an evolved hero's figure. For one of grade 1 nothing changes, and null comes back.
orvel2d::extension::CCArmature *showHeroEvoEffect(orvel2d::ui::Widget *widget, const Dunmarrow::Data::CHero *hero);
