/*
 * Throws the loot of a battle out as coins and boxes, and reports each value when its particle
 * reaches its counter. Each update first moves every particle one step through its states, then
 * tests it against the last touch, and finally tells the counter of arrivals and drops them. Gold
 * that is picked up by a touch also shows its value as a rising number. Positions are relative to
 * the layer, which stands at GoldEffectPoint. Particles and numbers hold plain pointers to sprites
 * in the batch node, so a sprite and its entry have to go together.
 */
#include "Classes/Battle/Scene/CGoldSystemLayer.h"

#include "Classes/Common/LayoutConstants.h"
#include "Classes/Common/TextTools.h"
#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "platform/Chance.h"

#include <algorithm>
#include <cmath>

using namespace orvel2d;
namespace Chance = platform::Chance;

namespace Dunmarrow::Effect {

static const CCPoint kGoldCounter(14, 260), kBoxCounter(-210, 260);
static constexpr float kGround = -800;
static constexpr float kBounceTime = 0.25f, kRestTime = 1.5f, kFlightTime = 0.75f;
static constexpr float kFramesPerSecond = 60;
static constexpr int kCoinFrame = 10, kBoxFrame = 11; // after the ten digits

static float eitherWay() {
    return 2 * Chance::fraction() - 1;
}

// Splitting 103 into 10 gives nine coins of 10 and a last one of 13; 3 into 5 gives four of 0 and
// one of 3. There must be at least one coin, for the division and for back().
std::vector<int> splitIntoCoins(int gold, int coins) {
    std::vector<int> values(coins, gold / coins);
    values.back() += gold % coins;
    return values;
}

// A coin or a box

strParticle::strParticle(LootKind kind, int value, CCSprite *sprite) : m_kind(kind), m_value(value), m_sprite(sprite) {
    constexpr float kRiseSpread = 150, kFallExtra = 300, kSideSpread = 384, kLeastGravity = 4500;
    const float riseTime = 0.1f + 0.5f * Chance::fraction(), rise = 5 + kRiseSpread * Chance::fraction();
    // Speed and gravity follow from a chosen height and the time to reach it. A rise of 80 in 0.1
    // s gives a speed of 1600 and a gravity of 16000. In 0.4 s it gives 400 and 1000; the gravity
    // is then lifted to 4500, and the particle turns back at about 18 instead of 80.
    m_velocity.y = 2 * rise / riseTime;
    m_gravity = std::max(m_velocity.y / riseTime, kLeastGravity);
    m_burstTime = riseTime + std::sqrt(3 * (rise + kFallExtra) / m_gravity);
    // Spread over the whole burst, so that the particle comes down at most 384 to either side of
    // the origin.
    m_velocity.x = kSideSpread * eitherWay() / m_burstTime;
    m_direction = Chance::below(2) == 0 ? -1 : 1;
}

// The timer counts from the start of each state. The bounce and the rest begin exactly on the
// ground, whatever height the step before them reached.
void strParticle::enter(State state) {
    m_state = state;
    m_timer = 0;
    if (state == BounceUp || state == Rest)
        m_position.y = kGround;
}

void strParticle::burst() {
    if (m_timer <= m_burstTime)
        m_position = m_velocity * m_timer - CCPoint(0, m_gravity * m_timer * m_timer / 2);
    if (m_timer > m_burstTime || m_position.y < kGround)
        enter(BounceUp);
}

void strParticle::takeOff() {
    // The curve's two inner points lie near a quarter and three quarters of the way, each moved by
    // up to a quarter of the way on both axes. For a way of (200, 1000), the first is 0 to 100
    // across and 0 to 500 up from the start. So particles that rest side by side fly apart.
    const CCPoint end = IsGold() ? kGoldCounter : kBoxCounter, way = end - m_position;
    const auto near = [&](float part) {
        const float x = eitherWay(), y = eitherWay();
        return m_position + way * part + CCPoint(way.x * x, way.y * y) * 0.25f;
    };
    m_curve = {m_position, near(0.25f), near(0.75f), end};
    enter(Flight);
}

CCPoint strParticle::BezierPoint(float part) const {
    const float rest = 1 - part;
    return m_curve[0] * (rest * rest * rest) + m_curve[1] * (3 * rest * rest * part) +
           m_curve[2] * (3 * rest * part * part) + m_curve[3] * (part * part * part);
}

void strParticle::Update(float dt) {
    const float frames = dt * kFramesPerSecond;
    m_timer += dt;
    if (m_state == Burst) {
        burst();
    } else if (m_state == Rest) {
        if (m_timer > kRestTime)
            takeOff();
    } else if (m_timer > (m_state == Flight ? kFlightTime : kBounceTime)) {
        // Relies on the order of the enum: BounceUp leads to BounceDown, that to Rest, and Flight
        // to Arrived. Burst and Rest have their own ways out above.
        enter(State(m_state + 1));
    } else if (m_state == Flight) {
        m_position = BezierPoint(m_timer / kFlightTime);
    } else {
        // The bounce goes up by about 25 in its quarter second and down by about 20; entering Rest
        // takes away the difference.
        m_position = m_position + (m_state == BounceUp ? CCPoint(m_direction * 0.5f * frames, 100 * dt)
                                                       : CCPoint(m_direction * 0.1f * frames, -80 * dt));
    }
    if (!m_sprite)
        return;
    m_sprite->setPosition(m_position);
    // One percent smaller per sixtieth of a second, whatever the frame rate: after a flight of
    // 0.75 s a box has about 64% of its size.
    if (m_state == Flight && !IsGold())
        m_sprite->setScale(m_sprite->getScaleX() * std::pow(0.99f, frames));
}

bool strParticle::CheckPickup(const CCPoint &touch) {
    constexpr float kMargin = 30;
    if (m_state != Rest || m_timer >= kRestTime || !m_sprite)
        return false;
    const CCSize size = m_sprite->getContentSize();
    // A finger covers what it points at: the area reaches further up than down.
    const CCRect area(m_position.x - size.width / 2 - kMargin, m_position.y - size.height / 2, size.width + 2 * kMargin,
                      2 * size.height);
    if (!area.containsPoint(touch))
        return false;
    // The next Update() pushes the timer past the limit and takes off. Until then the check for
    // kRestTime above refuses a second pickup, so the number is shown once.
    m_timer = kRestTime;
    return true;
}

// The layer

CGoldSystemLayer *CGoldSystemLayer::create(Counter onArrival) {
    auto *layer = createObject<CGoldSystemLayer>();
    layer->m_onArrival = std::move(onArrival);
    layer->setPosition(GoldEffectPoint);
    layer->createBatchNode("json/texture/pic/sz/pic_shuzizuhe_006.png", "json/texture/pic/sz/pic_shuzizuhe_006.plist");
    return layer;
}

void CGoldSystemLayer::createBatchNode(const char *texture, const char *sheet) {
    constexpr int kCapacity = 50;
    CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(sheet, texture);
    m_batch = CCSpriteBatchNode::create(texture, kCapacity);
    if (m_batch)
        addChild(m_batch);
}

void CGoldSystemLayer::onEnter() {
    CCLayer::onEnter();
    scheduleUpdate();
}

void CGoldSystemLayer::onExit() {
    unscheduleUpdate();
    // Particles and numbers are forgotten together with their sprites. The counter is not told of
    // what was still on its way.
    m_particles.clear();
    m_numbers.clear();
    m_lastTouch.reset();
    if (m_batch)
        m_batch->removeAllChildrenWithCleanup(true);
    CCLayer::onExit();
}

void CGoldSystemLayer::setLastTouchPoint(const std::optional<CCPoint> &onField) {
    // The touch comes in field coordinates and is kept in those of the layer. It stays in force
    // until another call replaces or clears it.
    m_lastTouch = onField ? std::optional(*onField - GoldEffectPoint) : std::nullopt;
}

static CCSprite *createFrame(int frame) {
    return CCSprite::createWithSpriteFrameName(formatString("pic_shuzi8_%03d.png", frame));
}

void CGoldSystemLayer::AddParticle(LootKind kind, int value) {
    CCSprite *sprite = m_batch ? createFrame(kind == GoldLoot ? kCoinFrame : kBoxFrame) : nullptr;
    if (sprite)
        m_batch->addChild(sprite, kind == GoldLoot ? 0 : 2);
    m_particles.emplace_back(kind, value, sprite);
}

void CGoldSystemLayer::ShowGoldNumber(int value, const CCPoint &point) {
    constexpr float kDigitWidth = 30;
    CCSprite *first = nullptr;
    // The first digit carries the others as children, 30 apart: for 250, the 5 stands at 30 and
    // the 0 at 60. A minus sign or a digit without a picture is left out and leaves no gap.
    for (const char character : std::to_string(value)) {
        CCSprite *digit = m_batch && character != '-' ? createFrame(character - '0') : nullptr;
        if (!digit)
            continue;
        digit->setAnchorPoint(CCPointZero);
        if (first) {
            digit->setPosition({kDigitWidth * float(first->getChildrenCount() + 1), 0});
            first->addChild(digit);
        } else {
            first = digit;
        }
    }
    if (!first)
        return;
    first->setPosition(point);
    // Lets UpdateNumbers() fade the whole number through its first digit.
    first->setCascadeOpacityEnabled(true);
    m_batch->addChild(first, 3);
    m_numbers.push_back({first});
}

void CGoldSystemLayer::update(float dt) {
    UpdateParticles(dt);
    UpdateNumbers(dt);
}

void CGoldSystemLayer::UpdateParticles(float dt) {
    for (strParticle &particle : m_particles) {
        particle.Update(dt);
        if (m_lastTouch && particle.CheckPickup(*m_lastTouch) && particle.IsGold())
            ShowGoldNumber(particle.value(), particle.position());
        if (!particle.IsHide())
            continue;
        // The counter must not add particles to this layer from here: the vector could move while
        // the loop runs over it.
        m_onArrival(particle.kind(), particle.value());
        if (particle.sprite())
            particle.sprite()->removeFromParentAndCleanup(true);
    }
    std::erase_if(m_particles, [](const strParticle &particle) { return particle.IsHide(); });
}

void CGoldSystemLayer::UpdateNumbers(float dt) {
    constexpr float kRising = 0.3f, kFading = 0.3f, kLife = 0.8f, kSpeed = 180, kFadeSpeed = 300;
    for (strGoldNum &number : m_numbers) {
        number.age += dt;
        // Full opacity for 0.3 s, then a fade over the next 0.3 s, at most by 90: at an age of 0.5
        // s the opacity is about 195, and from 0.6 s on it stays near 165.
        const float faded = std::clamp(number.age - kRising, 0.0f, kFading) * kFadeSpeed;
        number.sprite->setPosition(number.sprite->getPosition() + CCPoint(0, kSpeed * dt));
        number.sprite->setOpacity(std::uint8_t(255 - faded));
        if (number.age > kLife)
            number.sprite->removeFromParentAndCleanup(true);
    }
    // The same test as for the removal above, so no entry outlives its sprite.
    std::erase_if(m_numbers, [](const strGoldNum &number) { return number.age > kLife; });
}

} // namespace Dunmarrow::Effect
