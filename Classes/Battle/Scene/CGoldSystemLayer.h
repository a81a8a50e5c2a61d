#pragma once

#include "engine/nodes/CCLayer.h"

#include <array>
#include <functional>
#include <optional>
#include <vector>

namespace orvel2d {
class CCSprite;
class CCSpriteBatchNode;
} // namespace orvel2d

namespace Dunmarrow::Effect {

enum LootKind { GoldLoot = 1, BoxLoot };

// One coin or box on its way: it bursts out of the layer's origin, bounces once at the feet of the back row, rests, and
// flies to its counter.
class strParticle {
public:
    strParticle(LootKind kind, int value, orvel2d::CCSprite *sprite);

    void Update(float dt);
    bool CheckPickup(const orvel2d::CCPoint &touch); // true when it rests there: it leaves with the next step

    bool IsGold() const { return m_kind == GoldLoot; }
    bool IsHide() const { return m_state == Arrived; }
    LootKind kind() const { return m_kind; }
    int value() const { return m_value; }
    const orvel2d::CCPoint &position() const { return m_position; }
    orvel2d::CCSprite *sprite() const { return m_sprite; }

private:
    enum State { Burst, BounceUp, BounceDown, Rest, Flight, Arrived };

    void enter(State state);
    void burst();
    void takeOff();
    orvel2d::CCPoint BezierPoint(float part) const;

    LootKind m_kind;
    int m_value;
    orvel2d::CCSprite *m_sprite; // null when its picture is missing: the value arrives all the same
    State m_state = Burst;
    float m_timer = 0;
    orvel2d::CCPoint m_position;
    orvel2d::CCPoint m_velocity;
    float m_gravity;
    float m_burstTime;
    float m_direction;
    std::array<orvel2d::CCPoint, 4> m_curve;
};

// The loot of a battle, all of it drawn in one call. It stands at a fixed place of the field, from which it knows the
// ground and the two counters.
class CGoldSystemLayer : public orvel2d::CCLayer {
public:
    using Counter = std::function<void(LootKind kind, int value)>;

    static CGoldSystemLayer *create(Counter onArrival);

    void AddParticle(LootKind kind, int value);
    void ShowGoldNumber(int value, const orvel2d::CCPoint &point); // in this layer
    // What rests under the last touch is picked up, also when it lands there later.
    void setLastTouchPoint(const std::optional<orvel2d::CCPoint> &onField);

    void onEnter() override;
    void onExit() override; // what is still on its way is dropped
    void update(float dt) override;

private:
    struct strGoldNum {
        orvel2d::CCSprite *sprite; // the first digit, which holds the others
        float age = 0;
    };

    void createBatchNode(const char *texture, const char *sheet);
    void UpdateParticles(float dt);
    void UpdateNumbers(float dt);

    Counter m_onArrival;
    orvel2d::CCSpriteBatchNode *m_batch = nullptr; // null when the sheet is missing
    std::optional<orvel2d::CCPoint> m_lastTouch;
    std::vector<strParticle> m_particles;
    std::vector<strGoldNum> m_numbers;
};

// A sum in so many equal coins; the last one takes what is left over.
std::vector<int> splitIntoCoins(int gold, int coins);

} // namespace Dunmarrow::Effect
