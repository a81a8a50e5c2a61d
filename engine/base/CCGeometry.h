#pragma once

namespace orvel2d {

// Points, sizes and rectangles are plain values; equality allows FLT_EPSILON in each component.
class CCPoint {
public:
    float x = 0;
    float y = 0;

    constexpr CCPoint() = default;
    constexpr CCPoint(float x, float y) : x(x), y(y) {}

    void setPoint(float newX, float newY) {
        x = newX;
        y = newY;
    }
    constexpr CCPoint operator+(const CCPoint &other) const { return {x + other.x, y + other.y}; }
    constexpr CCPoint operator-(const CCPoint &other) const { return {x - other.x, y - other.y}; }
    constexpr CCPoint operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr CCPoint operator/(float divisor) const { return {x / divisor, y / divisor}; }
    bool equals(const CCPoint &other) const;
};

class CCSize {
public:
    float width = 0;
    float height = 0;

    constexpr CCSize() = default;
    constexpr CCSize(float width, float height) : width(width), height(height) {}

    void setSize(float newWidth, float newHeight) {
        width = newWidth;
        height = newHeight;
    }
    bool equals(const CCSize &other) const;
};

// The minimum corner and an extent; a negative extent stays as it is.
class CCRect {
public:
    CCPoint origin;
    CCSize size;

    constexpr CCRect() = default;
    constexpr CCRect(float x, float y, float width, float height) : origin(x, y), size(width, height) {}

    void setRect(float x, float y, float width, float height) { *this = CCRect(x, y, width, height); }
    float getMinX() const { return origin.x; }
    float getMaxX() const { return origin.x + size.width; }
    float getMinY() const { return origin.y; }
    float getMaxY() const { return origin.y + size.height; }
    bool equals(const CCRect &other) const;
    // Both count the edges as inside.
    bool containsPoint(const CCPoint &point) const;
    bool intersectsRect(const CCRect &other) const;
};

inline constexpr CCPoint CCPointZero;
inline constexpr CCSize CCSizeZero;
inline constexpr CCRect CCRectZero;

// The brace notation of property lists: {x,y}, {w,h}, {{x,y},{w,h}}. Bad text gives zeros.
CCPoint CCPointFromString(const char *text);
CCSize CCSizeFromString(const char *text);
CCRect CCRectFromString(const char *text);

float pointLength(const CCPoint &point);
float pointDistance(const CCPoint &one, const CCPoint &other);
CCPoint pointNormalize(const CCPoint &point); // (1, 0) for a vector without length
float pointToAngle(const CCPoint &point);     // radians
float clampFloat(float value, float oneEnd, float otherEnd);
unsigned long nextPowerOfTwo(unsigned long x);

} // namespace orvel2d
