#pragma once

#include "engine/actions/CCActionInterval.h"
#include "engine/base/CCGeometry.h"
#include "engine/base/ccTypes.h"

namespace orvel2d {

// Actions that lead one property of their node from where it stands at the start. Colour and opacity need a node with
// the colour interface; on any other they only take their time.

// Turns to an angle in degrees, the shorter way round.
class CCRotateTo : public CCActionInterval {
public:
    static CCRotateTo *create(float seconds, float angle);
    virtual bool initWithDuration(float seconds, float angleX, float angleY);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void update(float progress) override;

private:
    struct Turn {
        float destination = 0, start = 0, difference = 0;
        void startAt(float angle);
    };
    Turn m_x, m_y;
};

class CCRotateBy : public CCActionInterval {
public:
    static CCRotateBy *create(float seconds, float angle);
    static CCRotateBy *create(float seconds, float angleX, float angleY);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void update(float progress) override;
    CCActionInterval *reverse() override;

private:
    float m_angleX = 0, m_startX = 0;
    float m_angleY = 0, m_startY = 0;
};

// Adds its share to wherever the node is, so that several moves at once, and whoever else places the node, add up.
class CCMoveBy : public CCActionInterval {
public:
    static CCMoveBy *create(float seconds, const CCPoint &delta);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void update(float progress) override;
    CCActionInterval *reverse() override;

protected:
    void moveTo(const CCPoint &offset); // from the start

    CCPoint m_delta;

private:
    CCPoint m_start, m_previous;
};

class CCMoveTo : public CCMoveBy {
public:
    static CCMoveTo *create(float seconds, const CCPoint &position);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;

private:
    CCPoint m_end;
};

// Moves in a number of hops of the same height.
class CCJumpBy : public CCMoveBy {
public:
    static CCJumpBy *create(float seconds, const CCPoint &delta, float height, unsigned jumps);

    CCObject *copyWithZone(CCZone *zone) override;
    void update(float progress) override;
    CCActionInterval *reverse() override;

private:
    float m_height = 0;
    unsigned m_jumps = 0;
};

class CCScaleTo : public CCActionInterval {
public:
    static CCScaleTo *create(float seconds, float scale);
    static CCScaleTo *create(float seconds, float scaleX, float scaleY);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void update(float progress) override;

protected:
    float m_startX = 0, m_startY = 0;
    float m_endX = 0, m_endY = 0;
    float m_deltaX = 0, m_deltaY = 0;
};

// Its ends are factors.
class CCScaleBy : public CCScaleTo {
public:
    static CCScaleBy *create(float seconds, float factor);
    static CCScaleBy *create(float seconds, float factorX, float factorY);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    CCActionInterval *reverse() override;
};

class CCFadeIn : public CCActionInterval {
public:
    static CCFadeIn *create(float seconds);

    CCObject *copyWithZone(CCZone *zone) override;
    void update(float progress) override;
    CCActionInterval *reverse() override;
};

class CCFadeOut : public CCActionInterval {
public:
    static CCFadeOut *create(float seconds);

    CCObject *copyWithZone(CCZone *zone) override;
    void update(float progress) override;
    CCActionInterval *reverse() override;
};

class CCFadeTo : public CCActionInterval {
public:
    static CCFadeTo *create(float seconds, std::uint8_t opacity);
    bool initWithDuration(float seconds, std::uint8_t opacity);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void update(float progress) override;

protected:
    std::uint8_t opacityAt(float progress) const;

    std::uint8_t m_toOpacity = 0;
    std::uint8_t m_fromOpacity = 0;
};

class CCTintTo : public CCActionInterval {
public:
    static CCTintTo *create(float seconds, std::uint8_t red, std::uint8_t green, std::uint8_t blue);

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void update(float progress) override;

private:
    ccColor3B m_to{}, m_from{};
};

} // namespace orvel2d
