/*
 * Compares, tests and measures points, sizes and rectangles, and reads them from brace notation.
 * The three readers share readPair, which gives two numbers or nothing; CCRectFromString first
 * splits its text into the two pairs.
 */
#include "engine/base/CCGeometry.h"

#include <cfloat>

namespace orvel2d {

namespace {

bool nearly(float one, float other) {
    // The bound is absolute. Different floats of size 1 or more are at least FLT_EPSILON apart, so
    // from there on only identical values pass.
    return std::fabs(one - other) < FLT_EPSILON;
}

// The two numbers of "{1,2}"; what stands around the braces is ignored.
std::optional<std::pair<float, float>> readPair(std::string_view text) {
    const auto open = text.find('{'), close = text.find('}');
    if (open == text.npos || close == text.npos || close < open)
        return std::nullopt;
    const std::string inner(text.substr(open + 1, close - open - 1));
    const auto comma = inner.find(',');
    // Exactly one comma, with something on each side: "1,", ",2" and "1,2,3" are all refused.
    if (inner.find('{') != inner.npos || comma == inner.npos || comma == 0 || comma + 1 == inner.size() ||
        inner.find(',', comma + 1) != inner.npos)
        return std::nullopt;
    // atof stops at the comma, so "1,2" gives 1 and then, read from behind the comma, 2. A part
    // that is no number counts as 0 and isn't refused.
    return std::pair(static_cast<float>(std::atof(inner.c_str())),
                     static_cast<float>(std::atof(inner.c_str() + comma + 1)));
}

} // namespace

bool CCPoint::equals(const CCPoint &other) const {
    return nearly(x, other.x) && nearly(y, other.y);
}

bool CCSize::equals(const CCSize &other) const {
    return nearly(width, other.width) && nearly(height, other.height);
}

bool CCRect::equals(const CCRect &other) const {
    return origin.equals(other.origin) && size.equals(other.size);
}

bool CCRect::containsPoint(const CCPoint &point) const {
    // A rectangle with a negative extent contains no point: with x 10 and width -5, a point would
    // need an x of at least 10 and at most 5.
    return point.x >= getMinX() && point.x <= getMaxX() && point.y >= getMinY() && point.y <= getMaxY();
}

bool CCRect::intersectsRect(const CCRect &other) const {
    return !(getMaxX() < other.getMinX() || other.getMaxX() < getMinX() || getMaxY() < other.getMinY() ||
             other.getMaxY() < getMinY());
}

CCPoint CCPointFromString(const char *text) {
    const auto pair = readPair(text ? text : "");
    return pair ? CCPoint(pair->first, pair->second) : CCPointZero;
}

CCSize CCSizeFromString(const char *text) {
    const auto pair = readPair(text ? text : "");
    return pair ? CCSize(pair->first, pair->second) : CCSizeZero;
}

CCRect CCRectFromString(const char *text) {
    const std::string_view all(text ? text : "");
    const auto open = all.find('{');
    auto close = all.find('}');
    // Goes on to the third closing brace, the outer one. In "{{1,2},{3,4}}" that is at index 12,
    // which leaves "{1,2},{3,4}" as the inner text.
    for (int more = 0; more < 2 && close != all.npos; ++more)
        close = all.find('}', close + 1);
    if (open == all.npos || close == all.npos || close < open)
        return CCRectZero;

    const std::string_view inner = all.substr(open + 1, close - open - 1);
    // The search starts at the first pair's closing brace and so passes the comma within that
    // pair. In the example the brace is at 4 and the comma at 5.
    const auto comma = inner.find(',', std::min(inner.find('}'), inner.size()));
    if (comma == inner.npos)
        return CCRectZero;
    const auto origin = readPair(inner.substr(0, comma)), size = readPair(inner.substr(comma + 1));
    return origin && size ? CCRect(origin->first, origin->second, size->first, size->second) : CCRectZero;
}

float pointLength(const CCPoint &point) {
    return std::sqrt(point.x * point.x + point.y * point.y);
}

float pointDistance(const CCPoint &one, const CCPoint &other) {
    return pointLength(one - other);
}

CCPoint pointNormalize(const CCPoint &point) {
    const float length = pointLength(point);
    return length == 0 ? CCPoint(1, 0) : point / length;
}

float pointToAngle(const CCPoint &point) {
    return std::atan2(point.y, point.x);
}

float clampFloat(float value, float oneEnd, float otherEnd) {
    // The ends may come in either order: 12 between 10 and 0 gives 10.
    return std::min(std::max(value, std::min(oneEnd, otherEnd)), std::max(oneEnd, otherEnd));
}

unsigned long nextPowerOfTwo(unsigned long x) {
    // Taking 1 off first lets a power of two stay itself. The loop then sets all bits below the
    // highest: 5 becomes 4, then 7, and 8 is returned. For 0 the subtraction wraps around and the
    // result is 0 again.
    --x;
    for (int shift = 1; shift <= 16; shift *= 2)
        x |= x >> shift;
    return x + 1;
}

} // namespace orvel2d
