/*
 * Works out the difference between two poses, and carries colours between a pose and the engine's
 * colour type. Differences in colour may be negative.
 */
#include "extensions/Studio/Armature/data/CCBaseData.h"

#include <numbers>

namespace orvel2d::extension {

namespace {

constexpr float kFullTurn = 6.2831855f;

// Corrects by one full turn at most: 4 becomes about -2.28. The turn has to lie within one and a
// half full turns of zero.
float shorterWay(float turn) {
    if (turn > std::numbers::pi)
        turn -= kFullTurn;
    if (turn < -std::numbers::pi)
        turn += kFullTurn;
    return turn;
}

} // namespace

void CCBaseData::subtract(const CCBaseData &from, const CCBaseData &to, bool limit) {
    x = to.x - from.x;
    y = to.y - from.y;
    scaleX = to.scaleX - from.scaleX;
    scaleY = to.scaleY - from.scaleY;
    skewX = to.skewX - from.skewX;
    skewY = to.skewY - from.skewY;
    // Once there was a colour, all that follows has one: else the last one would stay.
    useColorInfo = useColorInfo || from.useColorInfo || to.useColorInfo;
    a = useColorInfo ? to.a - from.a : 0;
    r = useColorInfo ? to.r - from.r : 0;
    g = useColorInfo ? to.g - from.g : 0;
    b = useColorInfo ? to.b - from.b : 0;
    if (limit) {
        skewX = shorterWay(skewX);
        skewY = shorterWay(skewY);
    }
    // Comes after the limit, which would take a whole turn away again. With tweenRotate 1 skewX
    // grows and skewY falls by 6.28: one turn clockwise.
    const double turns = to.tweenRotate * std::numbers::pi * 2;
    skewX = static_cast<float>(skewX + turns);
    skewY = static_cast<float>(skewY - turns);
}

void CCBaseData::setColor(const ccColor4B &color) {
    a = color.a;
    r = color.r;
    g = color.g;
    b = color.b;
}

ccColor4B CCBaseData::getColor() const {
    return ccc4(r, g, b, a);
}

} // namespace orvel2d::extension
