#pragma once

#include <functional>
#include <string>
#include <vector>

namespace orvel2d {
class CCNode;
}

// What a hero or a piece has gained rises from the middle of the screen in large letters, and fades. The texts remove
// themselves, or make room for the next ones of their host; `then` is called only behind those that have risen to the
// end. A screen that is kept gives them a host of their own and empties it in its `onExit`.

struct RisingText {
    std::string text;
    float y; // where it begins
};

// "Attack+12", "Life-30", "Critical hits+1.50%"
std::string propChangeText(int prop, float change);

void showRisingTexts(orvel2d::CCNode *host, const std::vector<RisingText> &texts, int rise, float seconds,
                     std::function<void()> then = {});

// What another piece has changed for its hero: it pops in first.
void showChangeText(orvel2d::CCNode *host, const std::string &text);
