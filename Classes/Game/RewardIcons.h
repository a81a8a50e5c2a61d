#pragma once

#include "engine/base/ccTypes.h"

#include <cstdint>
#include <initializer_list>

namespace orvel2d::ui {
class ImageView;
class Label;
} // namespace orvel2d::ui

// Dresses an image as a reward: its picture, a frame in its quality, a corner mark or a row of stars, how many, and its
// name in the colour of its quality. Dressing the same image again replaces what it showed.
//
// The kind is an EAwardKind; currencies need no id, and 0 hides the icon.
void setAwardIcon(orvel2d::ui::ImageView *icon, orvel2d::ui::Label *nameLabel, int kind, int id, int count);
// The same in a row, where the name has room to tell souls from their hero.
void setGoodsIcon(orvel2d::ui::ImageView *icon, orvel2d::ui::Label *nameLabel, int kind, int id, int count);
// Only the picture in its frame, and the name. False, and no picture, for what the tables don't have.
bool setAwardPicture(orvel2d::ui::ImageView *icon, orvel2d::ui::Label *nameLabel, int kind, int id);
const char *getAwardNameText(std::uint8_t kind, std::uint16_t id);

orvel2d::ccColor3B getQualityColor(int quality); // 1 to 6; white for any other
orvel2d::ccColor3B getQualityColorOnDark(int quality);
void setAwardQualityFrame(orvel2d::ui::ImageView *icon, int quality);
void setAwardCountLabel(orvel2d::ui::ImageView *icon, int count);                  // below the picture; hidden for 0
orvel2d::ui::Label *setAwardNumberLabel(orvel2d::ui::ImageView *icon, int number); // on a tag in the lower right corner
void setAwardMark(orvel2d::ui::ImageView *icon, int kind);
void setAwardCornerImage(orvel2d::ui::ImageView *icon, const char *path);
void removeAwardCornerImage(orvel2d::ui::ImageView *icon);
void addAwardStarIcons(orvel2d::ui::ImageView *icon, int count);

void setCurrencyIcon(orvel2d::ui::ImageView *image, int currency);
// One picture for each decimal digit, `step` apart; the first holds the others.
orvel2d::ui::ImageView *createDigitSpriteNumber(int value, int step, int style);

bool isValueInList(int value, std::initializer_list<int> list);
bool isEliteMission(int mission);
// How many slots of a deck are open at a player's level. The range is LineUpRange or BenchRange.
int getThresholdGrade(int level, int range);
