#pragma once

#include "extensions/Studio/GUI/Button.h"

#include <cstdint>
#include <string>

// What fills the kinds of resources/screens/kinds.ui that have states. Each function takes a widget of the kind that it
// names, and sets all that a former call may have left.

namespace Dunmarrow {

inline constexpr orvel2d::ccColor3B kInk{0x14, 0x24, 0x2E};    // text
inline constexpr orvel2d::ccColor3B kSoft{0x6E, 0x63, 0x50};   // captions, and what is done or locked
inline constexpr orvel2d::ccColor3B kCut{0xFF, 0xF9, 0xEC};    // text on dark
inline constexpr orvel2d::ccColor3B kOwnRow{0xF1, 0xF2, 0x9D}; // tints the player's row among those of others
inline constexpr orvel2d::ccColor3B kDimmed{0x42, 0x42, 0x42}; // tints a figure that is locked

// A widget that is only invisible still takes touches; one that isn't shown doesn't. Showing a widget wakes all that
// lies in it: hide those after it.
void setShown(orvel2d::ui::Widget *widget, bool isShown);

// `gold`, `teal`, their small forms and the cost buttons. Gold is the next step; grey is only what can't be pressed at
// all, and takes no touches. With too little money a button stays as it is.
enum class ButtonLook { Gold, Teal, Grey };
void setButtonLook(orvel2d::ui::Button *button, ButtonLook look);
void setWordColor(orvel2d::ui::Button *button, const orvel2d::ccColor3B &color); // of its title, or its #word

// `price`, `cost` and `tealcost`. The numbers are those of the kinds of reward.
enum class Currency { Gold = 4, Energy, Diamonds, Merit = 9, Experience, Honour, Reputation, Donation };
void setPrice(orvel2d::ui::Widget *widget, Currency currency, std::int64_t amount);
void setPrice(orvel2d::ui::Widget *widget, Currency currency, const std::string &words); // "Free", "7/10"

// `stars`: the first are lit, the others pale.
void showStars(orvel2d::ui::Widget *stars, int lit);

// `progress` and `gauge`: "212 / 300".
void setProgress(orvel2d::ui::Widget *bar, std::int64_t done, std::int64_t aim);
std::string progressText(std::int64_t done, std::int64_t aim);

// `locked`: "Level 24".
void showLockedUntil(orvel2d::ui::Widget *locked, int level);

// `claim`, whose buttons are #go and #claim. On the way it shows how far; locked, the level that is its aim.
enum class ClaimState { None, OnTheWay, Go, Ready, Taken, Locked };
void showClaim(orvel2d::ui::Widget *claim, ClaimState state, std::int64_t done = 0, std::int64_t aim = 0);

// `chest`: shut unless it is ready or taken.
void showChest(orvel2d::ui::Widget *chest, ClaimState state, int needed);

} // namespace Dunmarrow
