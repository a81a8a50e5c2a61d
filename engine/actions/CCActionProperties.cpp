/*
 * Moves a node's rotation, position, scale, opacity or colour along with a progress that runs from
 * 0 to 1 and may overshoot under an ease. The create functions store the ends, startWithTarget
 * reads the node's present value where one is needed, and update writes a value worked out from
 * start and progress, so that rounding does not pile up over the frames. Moves differ: they also
 * take in what others did to the position since the last update. Copies carry the ends but not the
 * start values, which a copy reads at its own start.
 */
#include "engine/actions/CCActionProperties.h"

#include "engine/nodes/CCNodeRGBA.h"

namespace orvel2d {

namespace {

// Null for a stopped action and for a node without colour.
CCRGBAProtocol *colorsOf(CCNode *node) {
    // The cast gives null for a null node too, so the fades and the tint need no check of
    // m_target.
    return dynamic_cast<CCRGBAProtocol *>(node);
}

// Eases lead past both ends, where a colour stays at its limit.
std::uint8_t toByte(float value) {
    // The fraction is cut off, not rounded: 127.5 becomes 127.
    return static_cast<std::uint8_t>(value > 0 ? std::min(value, 255.f) : 0);
}

// The difference is taken as int and may be negative: from 200 to 100 at 0.25 gives 200 - 25 =
// 175.
std::uint8_t between(std::uint8_t from, std::uint8_t to, float progress) {
    return toByte(from + (to - from) * progress);
}

} // namespace

// Without a reverse of its own this action answers null there, as do CCScaleTo, CCFadeTo and
// CCTintTo.
CCRotateTo *CCRotateTo::create(float seconds, float angle) {
    return createWith<CCRotateTo>(&CCRotateTo::initWithDuration, seconds, angle, angle);
}

bool CCRotateTo::initWithDuration(float seconds, float angleX, float angleY) {
    m_x.destination = angleX;
    m_y.destination = angleY;
    return CCActionInterval::initWithDuration(seconds);
}

CCObject *CCRotateTo::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCRotateTo::m_x, &CCRotateTo::m_y);
}

// Whole turns are dropped from the start, then a way longer than half a turn is swapped for the
// other way round. From 350 to 10 the difference is -340, which becomes 20, so the node turns on
// to 370 rather than back. A difference of exactly 180 stays as it is.
void CCRotateTo::Turn::startAt(float angle) {
    start = std::fmod(angle, 360.f);
    difference = destination - start;
    if (difference > 180)
        difference -= 360;
    if (difference < -180)
        difference += 360;
}

void CCRotateTo::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    m_x.startAt(target->getRotationX());
    m_y.startAt(target->getRotationY());
}

void CCRotateTo::update(float progress) {
    if (!m_target)
        return;
    m_target->setRotationX(m_x.start + m_x.difference * progress);
    m_target->setRotationY(m_y.start + m_y.difference * progress);
}

CCRotateBy *CCRotateBy::create(float seconds, float angle) {
    return create(seconds, angle, angle);
}

CCRotateBy *CCRotateBy::create(float seconds, float angleX, float angleY) {
    auto *action = createWith<CCRotateBy>(&CCRotateBy::initWithDuration, seconds);
    action->m_angleX = angleX;
    action->m_angleY = angleY;
    return action;
}

CCObject *CCRotateBy::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCRotateBy::m_angleX, &CCRotateBy::m_angleY);
}

// Unlike CCRotateTo, the angles are taken as they are, so turning by 720 makes two full turns.
void CCRotateBy::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    m_startX = target->getRotationX();
    m_startY = target->getRotationY();
}

void CCRotateBy::update(float progress) {
    if (!m_target)
        return;
    m_target->setRotationX(m_startX + m_angleX * progress);
    m_target->setRotationY(m_startY + m_angleY * progress);
}

// Turns back by the same angles from wherever the node stands when the reversed action starts.
CCActionInterval *CCRotateBy::reverse() {
    return create(m_duration, -m_angleX, -m_angleY);
}

CCMoveBy *CCMoveBy::create(float seconds, const CCPoint &delta) {
    auto *action = createWith<CCMoveBy>(&CCMoveBy::initWithDuration, seconds);
    action->m_delta = delta;
    return action;
}

CCObject *CCMoveBy::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCMoveBy::m_delta);
}

void CCMoveBy::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    // With both equal, the first update sees no movement by others.
    m_start = m_previous = target->getPosition();
}

void CCMoveBy::update(float progress) {
    moveTo(m_delta * progress);
}

// Whatever moved the node since the last update shifts the start as well. Say the start is 0, the
// delta 100 and the node was put at 50; if someone moves it to 60, the start becomes 10, and
// progress 0.6 places it at 70. Setting start plus offset alone would wipe out the other movement.
void CCMoveBy::moveTo(const CCPoint &offset) {
    if (!m_target)
        return;
    m_start = m_start + (m_target->getPosition() - m_previous);
    m_previous = m_start + offset;
    m_target->setPosition(m_previous);
}

CCActionInterval *CCMoveBy::reverse() {
    return CCMoveBy::create(m_duration, m_delta * -1);
}

CCMoveTo *CCMoveTo::create(float seconds, const CCPoint &position) {
    auto *action = createWith<CCMoveTo>(&CCMoveTo::initWithDuration, seconds);
    action->m_end = position;
    return action;
}

CCObject *CCMoveTo::copyWithZone(CCZone *zone) {
    // The inherited reverse reads m_delta, which a start fills in; with it, a copy can be reversed
    // the same way as the original.
    return copyAction(*this, zone, &CCMoveTo::m_delta, &CCMoveTo::m_end);
}

void CCMoveTo::startWithTarget(CCNode *target) {
    CCMoveBy::startWithTarget(target);
    // The way is fixed here. Movement by others is still added on top, so the node then ends
    // beside m_end by that much.
    m_delta = m_end - target->getPosition();
}

CCJumpBy *CCJumpBy::create(float seconds, const CCPoint &delta, float height, unsigned jumps) {
    auto *action = createWith<CCJumpBy>(&CCJumpBy::initWithDuration, seconds);
    action->m_delta = delta;
    action->m_height = height;
    action->m_jumps = jumps;
    return action;
}

CCObject *CCJumpBy::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCJumpBy::m_delta, &CCJumpBy::m_height, &CCJumpBy::m_jumps);
}

// share is the progress within the current hop, and 4 * share * (1 - share) is a parabola that is
// 0 at both ends and 1 in the middle. With 2 jumps, progress 0.25 gives share 0.5 and the full
// height, and 0.5 gives share 0, back on the line. At progress 1 the share is 0 again, so the move
// ends exactly at its delta; with 0 jumps it is a plain move.
void CCJumpBy::update(float progress) {
    const float share = std::fmod(progress * m_jumps, 1.f);
    moveTo(m_delta * progress + CCPoint(0, m_height * 4 * share * (1 - share)));
}

// The height keeps its sign: the way back hops upwards too.
CCActionInterval *CCJumpBy::reverse() {
    return create(m_duration, m_delta * -1, m_height, m_jumps);
}

CCScaleTo *CCScaleTo::create(float seconds, float scale) {
    return create(seconds, scale, scale);
}

CCScaleTo *CCScaleTo::create(float seconds, float scaleX, float scaleY) {
    auto *action = createWith<CCScaleTo>(&CCScaleTo::initWithDuration, seconds);
    action->m_endX = scaleX;
    action->m_endY = scaleY;
    return action;
}

CCObject *CCScaleTo::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCScaleTo::m_endX, &CCScaleTo::m_endY);
}

void CCScaleTo::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    m_startX = target->getScaleX();
    m_startY = target->getScaleY();
    m_deltaX = m_endX - m_startX;
    m_deltaY = m_endY - m_startY;
}

void CCScaleTo::update(float progress) {
    if (!m_target)
        return;
    m_target->setScaleX(m_startX + m_deltaX * progress);
    m_target->setScaleY(m_startY + m_deltaY * progress);
}

CCScaleBy *CCScaleBy::create(float seconds, float factor) {
    return create(seconds, factor, factor);
}

CCScaleBy *CCScaleBy::create(float seconds, float factorX, float factorY) {
    auto *action = createWith<CCScaleBy>(&CCScaleBy::initWithDuration, seconds);
    action->m_endX = factorX;
    action->m_endY = factorY;
    return action;
}

CCObject *CCScaleBy::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCScaleBy::m_endX, &CCScaleBy::m_endY);
}

// The base has worked out the way to m_endX and m_endY as if they were scales, so both deltas are
// replaced. A node at scale 2 with factor 1.5 gets a delta of 1 and ends at 3. The factors
// themselves stay untouched for the next start and for reverse, and the inherited update does the
// rest.
void CCScaleBy::startWithTarget(CCNode *target) {
    CCScaleTo::startWithTarget(target);
    m_deltaX = m_startX * m_endX - m_startX;
    m_deltaY = m_startY * m_endY - m_startY;
}

// Undoes a factor of 4 with 0.25; the factors must not be 0.
CCActionInterval *CCScaleBy::reverse() {
    return create(m_duration, 1 / m_endX, 1 / m_endY);
}

CCFadeIn *CCFadeIn::create(float seconds) {
    return createWith<CCFadeIn>(&CCFadeIn::initWithDuration, seconds);
}

CCObject *CCFadeIn::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone);
}

// Begins at 0 whatever opacity the node had, since no start value is read.
void CCFadeIn::update(float progress) {
    if (auto *colors = colorsOf(m_target))
        colors->setOpacity(toByte(progress * 255));
}

CCActionInterval *CCFadeIn::reverse() {
    return CCFadeOut::create(m_duration);
}

CCFadeOut *CCFadeOut::create(float seconds) {
    return createWith<CCFadeOut>(&CCFadeOut::initWithDuration, seconds);
}

CCObject *CCFadeOut::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone);
}

// Begins at full opacity, even on a node that was half transparent before.
void CCFadeOut::update(float progress) {
    if (auto *colors = colorsOf(m_target))
        colors->setOpacity(toByte((1 - progress) * 255));
}

CCActionInterval *CCFadeOut::reverse() {
    return CCFadeIn::create(m_duration);
}

CCFadeTo *CCFadeTo::create(float seconds, std::uint8_t opacity) {
    return createWith<CCFadeTo>(&CCFadeTo::initWithDuration, seconds, opacity);
}

bool CCFadeTo::initWithDuration(float seconds, std::uint8_t opacity) {
    m_toOpacity = opacity;
    return CCActionInterval::initWithDuration(seconds);
}

CCObject *CCFadeTo::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCFadeTo::m_toOpacity);
}

void CCFadeTo::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    // On a node without colour the old value stays, which does not matter, as update skips such a
    // node.
    if (const auto *colors = colorsOf(target))
        m_fromOpacity = colors->getOpacity();
}

// An ease that overshoots passes the target value too: from 100 to 200 at 1.25 gives 225, and only
// 0 and 255 stop it.
std::uint8_t CCFadeTo::opacityAt(float progress) const {
    return between(m_fromOpacity, m_toOpacity, progress);
}

void CCFadeTo::update(float progress) {
    if (auto *colors = colorsOf(m_target))
        colors->setOpacity(opacityAt(progress));
}

CCTintTo *CCTintTo::create(float seconds, std::uint8_t red, std::uint8_t green, std::uint8_t blue) {
    auto *action = createWith<CCTintTo>(&CCTintTo::initWithDuration, seconds);
    action->m_to = ccc3(red, green, blue);
    return action;
}

CCObject *CCTintTo::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCTintTo::m_to);
}

void CCTintTo::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    if (const auto *colors = colorsOf(target))
        m_from = colors->getColor();
}

void CCTintTo::update(float progress) {
    // The channels are mixed one by one but set in a single call, so the node does not see a
    // half-changed colour.
    if (auto *colors = colorsOf(m_target))
        colors->setColor(ccc3(between(m_from.r, m_to.r, progress), between(m_from.g, m_to.g, progress),
                              between(m_from.b, m_to.b, progress)));
}

} // namespace orvel2d
