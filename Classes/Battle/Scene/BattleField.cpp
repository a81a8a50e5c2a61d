#include "Classes/Battle/Scene/BattleField.h"

#include "Classes/Battle/Rules/WarTerms.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using orvel2d::CCPoint;

namespace Dunmarrow::Battle {

namespace {

struct Spot {
    float x, y;

    operator CCPoint() const { return {x, y}; }
};

struct SlotPlaces {
    Spot own, opponent, monster, bossHit, bossHitOffset;
};

// clang-format off
constexpr SlotPlaces kPlaces[kSideSize + 1] = {
    {},
    {{386, 420}, {384,  800}, {384,  734}, {384, 940}, {   0, -270}},
    {{ 64, 405}, { 64,  854}, { 64,  790}, {284, 901}, {-123, -271}},
    {{718, 405}, {718,  854}, {718,  790}, {484, 901}, {  77, -271}},
    {{ 64, 170}, { 64, 1064}, { 64, 1000}, {284, 852}, {-123, -320}},
    {{718, 170}, {718, 1064}, {718, 1000}, {484, 850}, {  77, -322}},
    {{179, 170}, {179, 1064}, {179, 1000}, {310, 770}, { -97, -402}},
    {{603, 170}, {603, 1064}, {603, 1000}, {458, 770}, {  51, -402}},
    {{179, 405}, {179,  854}, {179,  790}, {290, 809}, {-117, -363}},
    {{603, 405}, {603,  854}, {603,  790}, {478, 809}, {  71, -363}},
    {{294, 170}, {294, 1064}, {294, 1000}, {340, 744}, { -67, -428}},
    {{488, 170}, {488, 1064}, {488, 1000}, {428, 744}, {  21, -428}},
};
// clang-format on

const SlotPlaces &placesOf(int slot) {
    return kPlaces[std::abs(slot) <= kSideSize ? std::abs(slot) : kNobody];
}

} // namespace

CCPoint GetHeroNodePoint(int slot) {
    return slot > 0 ? placesOf(slot).own : placesOf(slot).opponent;
}

CCPoint GetMonsterNodePoint(int slot) {
    return placesOf(slot).monster;
}

CCPoint GetMonsterBossNodePoint() {
    return {384, 1150};
}

CCPoint GetBossHitPoint(int slot) {
    return placesOf(slot).bossHit;
}

CCPoint GetBossHitOffset(int slot) {
    return placesOf(slot).bossHitOffset;
}

bool isInBackRow(int slot) {
    return std::ranges::count(kBackRow, std::abs(slot)) > 0;
}

float GetFlightRotation(const CCPoint &from, const CCPoint &to) {
    if (to.x == from.x || to.y == from.y)
        return 0;
    return std::atan2(to.x - from.x, to.y - from.y) * 180 / std::numbers::pi_v<float>;
}

CCPoint keptOnField(const CCPoint &middle, float width) {
    const float half = std::min(width, kFieldWidth) / 2;
    return {std::clamp(middle.x, half, kFieldWidth - half), middle.y};
}

} // namespace Dunmarrow::Battle
