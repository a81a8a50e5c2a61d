#pragma once

#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/LabelAtlas.h"

// The widgets that go with a fighter. Its bars are white, and take the colour that they are given.

namespace Dunmarrow::Battle {

// Only a boss's group has a name and a trail.
enum BarGroupTag : int { RaceTag = 1, NamePlateTag, NameTag, TrailBarTag = 5, HpBarTag, EnergyBarTag, CaptainIconTag };

const char *raceImageFile(int race); // null for what is no race

orvel2d::ui::ImageView *createHeroBloodBar(const char *raceImage);
orvel2d::ui::ImageView *createBossBloodBar(const char *raceImage);
orvel2d::ui::ImageView *createChantBar(bool isMonster); // what fills it has the tag of a life bar
orvel2d::ui::LabelAtlas *createNumberAtlasLabel(int value, const char *digitImage);

} // namespace Dunmarrow::Battle
