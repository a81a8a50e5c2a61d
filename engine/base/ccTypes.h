#pragma once

#include <algorithm>
#include <cstdint>

namespace orvel2d {

struct ccColor3B {
    std::uint8_t r, g, b;
    bool operator==(const ccColor3B &) const = default;
};

struct ccColor4B {
    std::uint8_t r, g, b, a;
    bool operator==(const ccColor4B &) const = default;
};

struct ccColor4F {
    float r, g, b, a;
    bool operator==(const ccColor4F &) const = default;
};

constexpr ccColor3B ccc3(std::uint8_t r, std::uint8_t g, std::uint8_t b) {
    return {r, g, b};
}
constexpr ccColor4B ccc4(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) {
    return {r, g, b, a};
}
constexpr ccColor4F ccc4f(float r, float g, float b, float a) {
    return {r, g, b, a};
}

// Parts from 0 to 1 as bytes; what lies outside is cut to them.
constexpr ccColor4B colorBytes(const ccColor4F &color) {
    const auto byte = [](float part) -> std::uint8_t { return part > 0 ? std::min(part, 1.0f) * 255 : 0; };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

inline constexpr ccColor3B ccWHITE{255, 255, 255};
inline constexpr ccColor3B ccBLACK{0, 0, 0};

// GL blend factors.
struct ccBlendFunc {
    std::uint32_t src, dst;
    bool operator==(const ccBlendFunc &) const = default;
};

inline constexpr ccBlendFunc kBlendPremultiplied{1, 0x0303};         // GL_ONE, GL_ONE_MINUS_SRC_ALPHA
inline constexpr ccBlendFunc kBlendNonPremultiplied{0x0302, 0x0303}; // GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA
inline constexpr ccBlendFunc kBlendAdditive{0x0302, 1};              // GL_SRC_ALPHA, GL_ONE

struct ccVertex2F {
    float x, y;
};

struct ccVertex3F {
    float x, y, z;
};

struct ccTex2F {
    float u, v;
};

// The vertex of sprites and atlases, as the GL sees it.
struct ccV3F_C4B_T2F {
    ccVertex3F vertices;
    ccColor4B colors;
    ccTex2F texCoords;
};
static_assert(sizeof(ccV3F_C4B_T2F) == 24);

// v grows downwards in the picture.
struct ccV3F_C4B_T2F_Quad {
    ccV3F_C4B_T2F tl, bl, tr, br;
};
static_assert(sizeof(ccV3F_C4B_T2F_Quad) == 96);

// The draw node's vertex.
struct ccV2F_C4B_T2F {
    ccVertex2F vertices;
    ccColor4B colors;
    ccTex2F texCoords;
};
static_assert(sizeof(ccV2F_C4B_T2F) == 20);

enum CCTextAlignment : int { kCCTextAlignmentLeft, kCCTextAlignmentCenter, kCCTextAlignmentRight };
enum CCVerticalTextAlignment : int {
    kCCVerticalTextAlignmentTop,
    kCCVerticalTextAlignmentCenter,
    kCCVerticalTextAlignmentBottom
};

} // namespace orvel2d
