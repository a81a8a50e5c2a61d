/*
 * Creates, moves and retires particles over time. The init functions set the values, from defaults
 * or a list, and schedule update, which emits new particles, ages and moves the living ones and
 * passes their positions to updateQuadWithParticle. Living particles fill the front of
 * m_particles, from 0 to m_particleCount - 1, without gaps: addParticle appends there, and update
 * closes a gap with the last one. A particle's rates are fixed at birth by initParticle and
 * applied per second by move, in one of two modes, gravity or radius.
 */
#include "engine/particles/CCParticleSystem.h"

#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"
#include "engine/base/base64.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/CCImage.h"
#include "engine/files/compression.h"
#include "engine/rendering/CCTextureCache.h"
#include "platform/Chance.h"

#include <algorithm>
#include <cmath>

namespace orvel2d {

namespace {

constexpr float kRadiansPerDegree = 0.017453292f;
constexpr float kDegreesPerRadian = 57.29578f;

// Shifts the value by a random part of the variance to either side: 10 with variance 2 and a
// fraction of 0.25 gives 10 + 2 * (0.5 - 1) = 9.
float vary(float value, float variance) {
    return value + variance * (2 * platform::Chance::fraction() - 1);
}

ccColor4F vary(const ccColor4F &value, const ccColor4F &variance) {
    const auto part = [](float one, float its) { return std::clamp(vary(one, its), 0.0f, 1.0f); };
    return {part(value.r, variance.r), part(value.g, variance.g), part(value.b, variance.b), part(value.a, variance.a)};
}

} // namespace

bool CCParticleSystem::init() {
    return initWithTotalParticles(150);
}

bool CCParticleSystem::initWithTotalParticles(unsigned count) {
    m_totalParticles = std::min<unsigned>(count, kMaxParticles);
    // The vector must hold at least m_totalParticles entries, as addParticle checks only against
    // that number.
    m_particles.assign(m_totalParticles, {});
    m_particleCount = 0;
    m_isActive = true;
    m_blendFunc = kBlendPremultiplied;
    m_positionType = kCCPositionTypeFree;
    m_emitterMode = kCCParticleModeGravity;
    m_isAutoRemoveOnFinish = false;
    scheduleUpdateWithPriority(1);
    return true;
}

bool CCParticleSystem::initWithFile(const char *plistFile) {
    // Stored before the list is read, since initTexture uses it as the cache key of an embedded
    // picture.
    m_plistFile = CCFileUtils::sharedFileUtils()->fullPathForFilename(plistFile);
    const auto dictionary = StrongRef<CCDictionary>::adopt(CCDictionary::loadFromFile(m_plistFile.c_str()));
    const std::string name = plistFile;
    // fx/fire.plist gives the folder fx/. Without a slash rfind returns npos, which plus 1 wraps
    // to 0 and leaves the folder empty.
    if (dictionary && initWithDictionary(dictionary, name.substr(0, name.rfind('/') + 1)))
        return true;
    unscheduleUpdate(); // or the scheduler would keep what its creator drops
    return false;
}

bool CCParticleSystem::initWithDictionary(CCDictionary *dictionary, const std::string &folder) {
    struct Value {
        const char *key;
        float CCParticleSystem::*member;
    };
    using Self = CCParticleSystem;
    static constexpr Value kValues[] = {
        {"angle", &Self::m_angle},
        {"angleVariance", &Self::m_angleVar},
        {"duration", &Self::m_duration},
        {"startParticleSize", &Self::m_startSize},
        {"startParticleSizeVariance", &Self::m_startSizeVar},
        {"finishParticleSize", &Self::m_endSize},
        {"finishParticleSizeVariance", &Self::m_endSizeVar},
        {"rotationStart", &Self::m_startSpin},
        {"rotationStartVariance", &Self::m_startSpinVar},
        {"rotationEnd", &Self::m_endSpin},
        {"rotationEndVariance", &Self::m_endSpinVar},
        {"particleLifespan", &Self::m_life},
        {"particleLifespanVariance", &Self::m_lifeVar},
    };
    static constexpr Value kGravityValues[] = {
        {"speed", &Self::m_speed},
        {"speedVariance", &Self::m_speedVar},
        {"radialAcceleration", &Self::m_radialAccel},
        {"radialAccelVariance", &Self::m_radialAccelVar},
        {"tangentialAcceleration", &Self::m_tangentialAccel},
        {"tangentialAccelVariance", &Self::m_tangentialAccelVar},
    };
    static constexpr Value kRadiusValues[] = {
        {"maxRadius", &Self::m_startRadius},
        {"maxRadiusVariance", &Self::m_startRadiusVar},
        {"minRadius", &Self::m_endRadius},
        {"rotatePerSecond", &Self::m_rotatePerSecond},
        {"rotatePerSecondVariance", &Self::m_rotatePerSecondVar},
    };
    const auto number = [&](const std::string &key) { return dictionary->valueForKey(key)->floatValue(); };
    const auto integer = [&](const char *key) { return dictionary->valueForKey(key)->intValue(); };
    const auto color = [&](const std::string &key) -> ccColor4F {
        return {number(key + "Red"), number(key + "Green"), number(key + "Blue"), number(key + "Alpha")};
    };
    const auto readValues = [&](std::span<const Value> values) {
        for (const Value &value : values)
            this->*value.member = number(value.key);
    };

    // Has to come first: it resets mode and blend function, which the values read below then
    // replace. The clamp keeps a negative number from turning into a huge unsigned one.
    if (!initWithTotalParticles(std::clamp(integer("maxParticles"), 0, kMaxParticles)))
        return false;
    readValues(kValues);
    m_blendFunc = {static_cast<GLenum>(integer("blendFuncSource")),
                   static_cast<GLenum>(integer("blendFuncDestination"))};
    m_startColor = color("startColor");
    m_startColorVar = color("startColorVariance");
    m_endColor = color("finishColor");
    m_endColorVar = color("finishColorVariance");
    setPosition(number("sourcePositionx"), number("sourcePositiony"));
    m_posVar = {number("sourcePositionVariancex"), number("sourcePositionVariancey")};

    m_emitterMode = integer("emitterType");
    if (m_emitterMode == kCCParticleModeGravity) {
        readValues(kGravityValues);
        m_gravity = {number("gravityx"), number("gravityy")};
        m_rotationIsDir = dictionary->valueForKey("rotationIsDir")->boolValue();
    } else if (m_emitterMode == kCCParticleModeRadius) {
        readValues(kRadiusValues);
        m_endRadiusVar = 0;
    } else {
        return false;
    }
    // Fills the system within one lifespan: 100 particles living 2 seconds need 50 per second.
    // m_life must have been read by now.
    m_emissionRate = m_totalParticles / m_life;
    return initTexture(*dictionary, folder);
}

// The picture stands beside the list, whatever folder its name gives, or inside it: text of packed bytes.
bool CCParticleSystem::initTexture(const CCDictionary &dictionary, const std::string &folder) {
    m_opacityModifyRGB = false;
    const std::string &name = dictionary.valueForKey("textureFileName")->str();
    CCTextureCache *textures = CCTextureCache::sharedTextureCache();
    if (!name.empty()) {
        CCFileUtils *files = CCFileUtils::sharedFileUtils();
        const bool notify = files->isPopupNotify();
        // A missing file is no error yet, as the picture may be inside the list, so the popup is
        // held back for this one call.
        files->setPopupNotify(false);
        CCTexture2D *texture = textures->addImage((folder + name.substr(name.rfind('/') + 1)).c_str());
        files->setPopupNotify(notify);
        if (texture) {
            setTexture(texture);
            return true;
        }
    }

    const std::string &packed = dictionary.valueForKey("textureImageData")->str();
    if (packed.empty())
        return true; // draws nothing
    // Many lists give their pictures the same name, so the list's own is the key.
    CCTexture2D *texture = textures->textureForKey(m_plistFile.c_str());
    if (!texture) {
        std::vector<std::uint8_t> picture;
        const auto image = StrongRef<CCImage>::adopt(new CCImage);
        // The text is decoded, inflated and then read as an image. This is skipped as long as the
        // cache holds the result under the list's path.
        if (ZipUtils::inflateMemory(decodeBase64(packed), picture) <= 0 ||
            !image->initWithImageData(picture.data(), picture.size()))
            return false;
        texture = textures->addUIImage(image, m_plistFile.c_str());
    }
    setTexture(texture);
    return true;
}

bool CCParticleSystem::addParticle() {
    if (m_particleCount >= m_totalParticles)
        return false;
    initParticle(m_particles[m_particleCount]);
    ++m_particleCount;
    return true;
}

void CCParticleSystem::initParticle(tCCParticle &particle) {
    particle.timeToLive = std::max(0.0f, vary(m_life, m_lifeVar));
    const float life = particle.timeToLive;
    particle.pos.x = vary(m_sourcePosition.x, m_posVar.x);
    particle.pos.y = vary(m_sourcePosition.y, m_posVar.y);

    const ccColor4F start = vary(m_startColor, m_startColorVar);
    const ccColor4F end = vary(m_endColor, m_endColorVar);
    particle.color = start;
    // Change per second, so that the end value is reached as life runs out: 0.2 to 1.0 in 2
    // seconds gives 0.4. A life of 0 makes the quotients useless, but update drops such a particle
    // before it moves.
    particle.deltaColor = {(end.r - start.r) / life, (end.g - start.g) / life, (end.b - start.b) / life,
                           (end.a - start.a) / life};

    particle.size = std::max(0.0f, vary(m_startSize, m_startSizeVar));
    // The marker is compared with the plain setting, before variance, and keeps the size constant.
    particle.deltaSize = m_endSize == kCCParticleStartSizeEqualToEndSize
                             ? 0
                             : (std::max(0.0f, vary(m_endSize, m_endSizeVar)) - particle.size) / life;
    particle.rotation = vary(m_startSpin, m_startSpinVar);
    particle.deltaRotation = (vary(m_endSpin, m_endSpinVar) - particle.rotation) / life;
    particle.startPos = emitterPosition();

    const float angle = vary(m_angle, m_angleVar) * kRadiansPerDegree;
    if (m_emitterMode == kCCParticleModeGravity) {
        auto &own = particle.modeA;
        own.dir = CCPoint(std::cos(angle), std::sin(angle)) * vary(m_speed, m_speedVar);
        own.radialAccel = vary(m_radialAccel, m_radialAccelVar);
        own.tangentialAccel = vary(m_tangentialAccel, m_tangentialAccelVar);
        // Points the particle along its flight in place of the start spin; straight up, an angle
        // of 90 degrees, gives -90.
        if (m_rotationIsDir)
            particle.rotation = -kDegreesPerRadian * pointToAngle(own.dir);
    } else {
        auto &own = particle.modeB;
        own.radius = vary(m_startRadius, m_startRadiusVar);
        const float endRadius = vary(m_endRadius, m_endRadiusVar);
        own.deltaRadius = m_endRadius == kCCParticleStartRadiusEqualToEndRadius ? 0 : (endRadius - own.radius) / life;
        own.angle = angle;
        // Holds radians per second despite its name, since move adds it to an angle in radians.
        own.degreesPerSecond = vary(m_rotatePerSecond, m_rotatePerSecondVar) * kRadiansPerDegree;
    }
}

// World space for free particles, the node's own position otherwise. initParticle stores the
// result and update subtracts it from a newer one, so both have to use this method.
CCPoint CCParticleSystem::emitterPosition() {
    return m_positionType == kCCPositionTypeFree ? convertToWorldSpace(CCPointZero) : m_position;
}

void CCParticleSystem::resetSystem() {
    m_isActive = true;
    m_elapsed = 0;
    // The living are not removed here but run out at the next update of a visible system, which
    // also frees their slots.
    for (m_particleIdx = 0; m_particleIdx < m_particleCount; ++m_particleIdx)
        m_particles[m_particleIdx].timeToLive = 0;
}

void CCParticleSystem::setTotalParticles(unsigned count) {
    m_totalParticles = std::min<unsigned>(count, kMaxParticles);
    if (m_totalParticles > m_particles.size())
        m_particles.assign(m_totalParticles, {});
    resetSystem();
}

void CCParticleSystem::emit(float dt) {
    // Seconds between two particles. At 50 per second this is 0.02, so a dt of 0.05 on a counter
    // of 0 emits two and carries 0.01 over.
    const float rate = 1 / m_emissionRate;
    // A full system saves up no time, or it would release a burst once places become free.
    if (m_particleCount < m_totalParticles)
        m_emitCounter += dt;
    while (m_emitCounter > rate && addParticle())
        m_emitCounter -= rate;
    m_elapsed += dt;
    if (m_duration != kCCParticleDurationInfinity && m_duration < m_elapsed) {
        m_isActive = false;
        m_elapsed = m_duration;
        m_emitCounter = 0;
    }
}

void CCParticleSystem::update(float dt) {
    if (m_isActive && m_emissionRate != 0)
        emit(dt);

    m_particleIdx = 0;
    const CCPoint emitter = emitterPosition();
    // While the system is hidden, particles neither age nor move, though emit above goes on.
    while (m_visible && m_particleIdx < m_particleCount) {
        tCCParticle &particle = m_particles[m_particleIdx];
        particle.timeToLive -= dt;
        if (particle.timeToLive > 0) {
            move(particle, dt);
            // Unless grouped, a particle does not follow the emitter. If that was at x 100 at the
            // birth and is now at 130, a particle with pos.x 5 is placed at 5 - 30 = -25 from it,
            // which is still 105.
            const bool leftBehind = m_positionType != kCCPositionTypeGrouped;
            updateQuadWithParticle(particle, leftBehind ? particle.pos - (emitter - particle.startPos) : particle.pos);
            ++m_particleIdx;
            continue;
        }
        // The last living particle fills the gap and the index stays, so that one gets its turn
        // next. With 5 alive and the one at 1 ending, slot 4 is copied to 1 and 4 remain.
        particle = m_particles[--m_particleCount];
        if (m_particleCount == 0 && m_isAutoRemoveOnFinish) {
            // Removal from the parent may drop the last reference to this object while its method
            // is still running.
            const StrongRef<CCNode> keep(this);
            unscheduleUpdate();
            removeFromParentAndCleanup(true);
            return;
        }
    }
    postStep();
}

void CCParticleSystem::move(tCCParticle &particle, float dt) const {
    if (m_emitterMode == kCCParticleModeGravity) {
        auto &own = particle.modeA;
        // At the centre there is no outward direction to normalize, so only gravity acts there.
        const bool centred = particle.pos.x == 0 && particle.pos.y == 0;
        const CCPoint outwards = centred ? CCPointZero : pointNormalize(particle.pos);
        const CCPoint sideways(-outwards.y, outwards.x);
        own.dir = own.dir + (outwards * own.radialAccel + sideways * own.tangentialAccel + m_gravity) * dt;
        particle.pos = particle.pos + own.dir * dt;
    } else {
        auto &own = particle.modeB;
        own.angle += own.degreesPerSecond * dt;
        own.radius += own.deltaRadius * dt;
        // The place follows from angle and radius alone, so the one set by initParticle is
        // replaced. The minus puts angle 0 and radius 10 at (-10, 0).
        particle.pos = CCPoint(std::cos(own.angle), std::sin(own.angle)) * -own.radius;
    }
    particle.color.r += particle.deltaColor.r * dt;
    particle.color.g += particle.deltaColor.g * dt;
    particle.color.b += particle.deltaColor.b * dt;
    particle.color.a += particle.deltaColor.a * dt;
    particle.size = std::max(0.0f, particle.size + particle.deltaSize * dt);
    particle.rotation += particle.deltaRotation * dt;
}

void CCParticleSystem::setTexture(CCTexture2D *texture) {
    if (texture == m_texture)
        return;
    m_texture = texture;
    updateBlendFunc();
}

void CCParticleSystem::setBlendFunc(ccBlendFunc blendFunc) {
    if (blendFunc == m_blendFunc)
        return;
    m_blendFunc = blendFunc;
    updateBlendFunc();
}

void CCParticleSystem::updateBlendFunc() {
    if (!m_texture)
        return;
    // The flag is on only when the premultiplied blend meets a premultiplied texture. With another
    // texture that blend gives way to the non-premultiplied one; other blends stay as chosen.
    m_opacityModifyRGB = false;
    if (m_blendFunc != kBlendPremultiplied)
        return;
    if (m_texture->hasPremultipliedAlpha())
        m_opacityModifyRGB = true;
    else
        m_blendFunc = kBlendNonPremultiplied;
}

bool CCParticleSystem::isBlendAdditive() const {
    return m_blendFunc == kBlendAdditive;
}

// Switching off returns to the blend that suits the texture, or to the premultiplied one as long
// as there is none.
void CCParticleSystem::setBlendAdditive(bool additive) {
    if (additive)
        m_blendFunc = kBlendAdditive;
    else
        m_blendFunc = m_texture && !m_texture->hasPremultipliedAlpha() ? kBlendNonPremultiplied : kBlendPremultiplied;
}

} // namespace orvel2d
