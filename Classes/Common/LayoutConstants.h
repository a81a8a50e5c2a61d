/*
 * Gives the screens fixed points, sizes and rectangles as compile-time constants, ready before any
 * static object is built. The battle tables are indexed by slot number, so one index finds a
 * fighter's place in the lower half, in the upper half, among monsters or against a boss. The two
 * boss tables belong together: one gives a strike point, the other the effect's distance from it.
 */
#pragma once

#include "engine/base/CCGeometry.h"
#include "extensions/Studio/GUI/LayoutParameter.h"

#include <array>

// Places that several screens share, in points of the 768 x 1280 design.

inline constexpr orvel2d::CCPoint ZeroPoint(0, 0);
// Anchors are fractions of a node's own width and height, counted from its lower left corner, so
// (0, 1) is the top left.
inline constexpr orvel2d::CCPoint AnchorCenter(0.5f, 0.5f);
inline constexpr orvel2d::CCPoint AnchorTopLeft(0, 1);
inline constexpr orvel2d::CCPoint AnchorBottomRight(1, 0);
inline constexpr orvel2d::CCPoint AnchorBottomCenter(0.5f, 0);
inline constexpr orvel2d::CCSize ZeroSize(0, 0);
inline constexpr orvel2d::CCRect ZeroRect(0, 0, 0, 0);
inline constexpr orvel2d::ui::Margin ZeroMargin(0, 0, 0, 0);

inline constexpr orvel2d::CCPoint GoldEffectPoint(389, 989); // the gold that falls in a battle

// The eleven fighters of a side stand at 1 to 11; no slot uses the first point.
using SlotPoints = std::array<orvel2d::CCPoint, 12>;

// The slot number is the index itself, with nothing subtracted. Slots 2, 8, 1, 9 and 3 form the
// front row from left to right, slot 1 standing 15 points ahead at y 420; slots 4, 6, 10, 11, 7
// and 5 form the back row at y 170.
inline constexpr SlotPoints HeroSlotPoints{{{0, 0},
                                            {386, 420},
                                            {64, 405},
                                            {718, 405},
                                            {64, 170},
                                            {718, 170},
                                            {179, 170},
                                            {603, 170},
                                            {179, 405},
                                            {603, 405},
                                            {294, 170},
                                            {488, 170}}};

// Nearly the same columns in the upper half, where the back row has the greater y: 1064 against
// 854 in front. Slot 1, at y 800, is again the nearest to the other side.
inline constexpr SlotPoints EnemyHeroSlotPoints{{{0, 0},
                                                 {384, 800},
                                                 {64, 854},
                                                 {718, 854},
                                                 {64, 1064},
                                                 {718, 1064},
                                                 {179, 1064},
                                                 {603, 1064},
                                                 {179, 854},
                                                 {603, 854},
                                                 {294, 1064},
                                                 {488, 1064}}};

// Keeps the x of EnemyHeroSlotPoints and lowers the y by 64, as from 1064 to 1000; slot 1 alone
// comes down by 66, from 800 to 734.
inline constexpr SlotPoints MonsterSlotPoints{{{0, 0},
                                               {384, 734},
                                               {64, 790},
                                               {718, 790},
                                               {64, 1000},
                                               {718, 1000},
                                               {179, 1000},
                                               {603, 1000},
                                               {179, 790},
                                               {603, 790},
                                               {294, 1000},
                                               {488, 1000}}};

// Where each attacker strikes a monster boss, and where the boss's own effect then stands from it.
inline constexpr SlotPoints BossSlotPoints{{{0, 0},
                                            {384, 940},
                                            {284, 901},
                                            {484, 901},
                                            {284, 852},
                                            {484, 850},
                                            {310, 770},
                                            {458, 770},
                                            {290, 809},
                                            {478, 809},
                                            {340, 744},
                                            {428, 744}}};

// Each offset goes with the point of the same index in BossSlotPoints. For slots 2 to 11, point
// minus offset is (407, 1172): slot 2 gives 284 + 123 and 901 + 271. Slot 1 gives (384, 1210).
// Moving a point alone shifts that result, so change both tables together.
inline constexpr SlotPoints BossSlotOffsets{{{0, 0},
                                             {0, -270},
                                             {-123, -271},
                                             {77, -271},
                                             {-123, -320},
                                             {77, -322},
                                             {-97, -402},
                                             {51, -402},
                                             {-117, -363},
                                             {71, -363},
                                             {-67, -428},
                                             {21, -428}}};

// Given as x, y, width and height: this one covers x 649 to 759 and y 1015 to 1070.
inline constexpr orvel2d::CCRect LayoutRect1(649, 1015, 110, 55);
inline constexpr orvel2d::CCRect LayoutRect2(622, 189, 105, 60);
inline constexpr orvel2d::CCRect ListTouchRect(278, 186, 205, 60); // for isTouchInRects, in a selection list's layout
