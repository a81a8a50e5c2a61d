/*
 * Holds an emitter's settings and its particles, and leaves the drawing to a subclass. An init
 * method sets the system up, after which update is called with the time gone by. The live
 * particles are handed one after another to updateQuadWithParticle, then postStep is called once.
 * m_particleIdx links the two sides: it tells the subclass which particle it is being given, and
 * afterwards how many to draw. Setters written out here only store their value, without checking
 * it or touching a particle.
 */
#pragma once

#include "engine/base/StrongRef.h"
#include "engine/base/ccTypes.h"
#include "engine/nodes/CCNode.h"
#include "engine/nodes/CCTextureProtocol.h"
#include "engine/rendering/CCTexture2D.h"

#include <string>
#include <vector>

namespace orvel2d {

class CCDictionary;

// Has to be asked for: m_duration starts at 0, which is not this value.
inline constexpr float kCCParticleDurationInfinity = -1;
// No real size is negative, so -1 is free to serve as a mark in the same float. The same goes for
// the radius below.
inline constexpr float kCCParticleStartSizeEqualToEndSize = -1;     // as end size
inline constexpr float kCCParticleStartRadiusEqualToEndRadius = -1; // as end radius
// The enum has no name, so a mode travels as a plain int, and the compiler won't object to a
// number that is neither of the two.
enum { kCCParticleModeGravity, kCCParticleModeRadius };

// Where particles stay when their emitter moves: in the world, in the emitter's parent, or with the emitter.
enum tCCPositionType { kCCPositionTypeFree, kCCPositionTypeRelative, kCCPositionTypeGrouped };

// Changes are per second; angles in degrees, but for the radius mode's, which are radians.
struct tCCParticle {
    CCPoint pos; // relative to the emitter
    CCPoint startPos;
    ccColor4F color;
    ccColor4F deltaColor;
    float size;
    float deltaSize;
    float rotation;
    float deltaRotation;
    float timeToLive;
    // The two modes' values lie side by side and not in a union, so writing one set leaves the
    // other intact. The price is that each particle carries both.
    struct {
        CCPoint dir;
        float radialAccel;
        float tangentialAccel;
    } modeA; // gravity
    struct {
        float angle;
        // Radians per second in spite of the name, like the angle that it changes. A value in
        // degrees has to be converted before it is stored here.
        float degreesPerSecond;
        float radius;
        float deltaRadius;
    } modeB; // radius
};

// Emits, moves and retires particles. Most values come in pairs: a particle gets one at random, at most the variance
// (`Var`) away from the value. The live particles are the first of the array; a dead one gives its place to the last.
class CCParticleSystem : public CCNode, public CCTextureProtocol {
public:
    static constexpr int kMaxParticles = 16384; // a list that asks for more gets these

    bool init() override;
    bool initWithFile(const char *plistFile);
    // Virtual so that a subclass can make its own storage to match. An override has to call this
    // one first, because m_particles has its new size only afterwards.
    virtual bool initWithTotalParticles(unsigned count);

    bool addParticle(); // false when there are as many as there may be
    void resetSystem(); // starts anew
    void update(float dt) override;
    // A step of no length. It goes through the virtual update, so a subclass that overrides that
    // is called here too.
    virtual void updateWithNoTime() { update(0); }

    virtual bool isActive() const { return m_isActive; }
    // How many are alive now, while getTotalParticles tells how many there may be.
    virtual unsigned getParticleCount() const { return m_particleCount; }
    virtual unsigned getTotalParticles() const { return m_totalParticles; }
    // A subclass with an array alongside m_particles has to override this and let its own array
    // grow too, or the particle index would run past its end.
    virtual void setTotalParticles(unsigned count); // starts anew

    virtual float getDuration() const { return m_duration; }
    virtual void setDuration(float duration) { m_duration = duration; }
    // The getters that return a reference give the field itself, not a copy. One that is kept
    // shows later changes and must not outlive the system.
    virtual const CCPoint &getSourcePosition() const { return m_sourcePosition; }
    virtual void setSourcePosition(const CCPoint &sourcePosition) { m_sourcePosition = sourcePosition; }
    virtual const CCPoint &getPosVar() const { return m_posVar; }
    virtual void setPosVar(const CCPoint &posVar) { m_posVar = posVar; }
    virtual float getLife() const { return m_life; }
    virtual void setLife(float life) { m_life = life; }
    virtual float getLifeVar() const { return m_lifeVar; }
    // With a life of 2 and a variance of 0.5 a particle lives between 1.5 and 2.5 seconds. Nothing
    // is clamped here, so a variance greater than the value makes a range that reaches below zero.
    virtual void setLifeVar(float lifeVar) { m_lifeVar = lifeVar; }
    virtual float getAngle() const { return m_angle; }
    virtual void setAngle(float angle) { m_angle = angle; }
    virtual float getAngleVar() const { return m_angleVar; }
    virtual void setAngleVar(float angleVar) { m_angleVar = angleVar; }

    virtual const CCPoint &getGravity() const { return m_gravity; }
    // Unlike the two accelerations, gravity has no field in tCCParticle: it belongs to the system
    // and not to the single particle.
    virtual void setGravity(const CCPoint &gravity) { m_gravity = gravity; }
    virtual float getSpeed() const { return m_speed; }
    virtual void setSpeed(float speed) { m_speed = speed; }
    virtual float getSpeedVar() const { return m_speedVar; }
    virtual void setSpeedVar(float speedVar) { m_speedVar = speedVar; }
    virtual float getTangentialAccel() const { return m_tangentialAccel; }
    virtual void setTangentialAccel(float tangentialAccel) { m_tangentialAccel = tangentialAccel; }
    virtual float getTangentialAccelVar() const { return m_tangentialAccelVar; }
    virtual void setTangentialAccelVar(float tangentialAccelVar) { m_tangentialAccelVar = tangentialAccelVar; }
    virtual float getRadialAccel() const { return m_radialAccel; }
    virtual void setRadialAccel(float radialAccel) { m_radialAccel = radialAccel; }
    virtual float getRadialAccelVar() const { return m_radialAccelVar; }
    virtual void setRadialAccelVar(float radialAccelVar) { m_radialAccelVar = radialAccelVar; }
    virtual bool getRotationIsDir() const { return m_rotationIsDir; }
    virtual void setRotationIsDir(bool rotationIsDir) { m_rotationIsDir = rotationIsDir; }

    virtual float getStartRadius() const { return m_startRadius; }
    virtual void setStartRadius(float startRadius) { m_startRadius = startRadius; }
    virtual float getStartRadiusVar() const { return m_startRadiusVar; }
    virtual void setStartRadiusVar(float startRadiusVar) { m_startRadiusVar = startRadiusVar; }
    virtual float getEndRadius() const { return m_endRadius; }
    virtual void setEndRadius(float endRadius) { m_endRadius = endRadius; }
    virtual float getEndRadiusVar() const { return m_endRadiusVar; }
    virtual void setEndRadiusVar(float endRadiusVar) { m_endRadiusVar = endRadiusVar; }
    virtual float getRotatePerSecond() const { return m_rotatePerSecond; }
    virtual void setRotatePerSecond(float rotatePerSecond) { m_rotatePerSecond = rotatePerSecond; }
    virtual float getRotatePerSecondVar() const { return m_rotatePerSecondVar; }
    virtual void setRotatePerSecondVar(float rotatePerSecondVar) { m_rotatePerSecondVar = rotatePerSecondVar; }

    virtual float getStartSize() const { return m_startSize; }
    virtual void setStartSize(float startSize) { m_startSize = startSize; }
    virtual float getStartSizeVar() const { return m_startSizeVar; }
    virtual void setStartSizeVar(float startSizeVar) { m_startSizeVar = startSizeVar; }
    virtual float getEndSize() const { return m_endSize; }
    virtual void setEndSize(float endSize) { m_endSize = endSize; }
    virtual float getEndSizeVar() const { return m_endSizeVar; }
    virtual void setEndSizeVar(float endSizeVar) { m_endSizeVar = endSizeVar; }
    virtual const ccColor4F &getStartColor() const { return m_startColor; }
    virtual void setStartColor(const ccColor4F &startColor) { m_startColor = startColor; }
    virtual const ccColor4F &getStartColorVar() const { return m_startColorVar; }
    virtual void setStartColorVar(const ccColor4F &startColorVar) { m_startColorVar = startColorVar; }
    virtual const ccColor4F &getEndColor() const { return m_endColor; }
    virtual void setEndColor(const ccColor4F &endColor) { m_endColor = endColor; }
    virtual const ccColor4F &getEndColorVar() const { return m_endColorVar; }
    virtual void setEndColorVar(const ccColor4F &endColorVar) { m_endColorVar = endColorVar; }
    virtual float getStartSpin() const { return m_startSpin; }
    virtual void setStartSpin(float startSpin) { m_startSpin = startSpin; }
    virtual float getStartSpinVar() const { return m_startSpinVar; }
    virtual void setStartSpinVar(float startSpinVar) { m_startSpinVar = startSpinVar; }
    virtual float getEndSpin() const { return m_endSpin; }
    virtual void setEndSpin(float endSpin) { m_endSpin = endSpin; }
    virtual float getEndSpinVar() const { return m_endSpinVar; }
    virtual void setEndSpinVar(float endSpinVar) { m_endSpinVar = endSpinVar; }
    virtual float getEmissionRate() const { return m_emissionRate; }
    virtual void setEmissionRate(float emissionRate) { m_emissionRate = emissionRate; }

    // The caller gets a plain pointer and no share in the ownership. It is null as long as no
    // texture is set.
    CCTexture2D *getTexture() const override { return m_texture; }
    void setTexture(CCTexture2D *texture) override;
    ccBlendFunc getBlendFunc() const override { return m_blendFunc; }
    void setBlendFunc(ccBlendFunc blendFunc) override;
    virtual bool isBlendAdditive() const;
    virtual void setBlendAdditive(bool additive);
    virtual bool isOpacityModifyRGB() const { return m_opacityModifyRGB; }
    // Looked at when a particle's colours are written, so vertices already made keep their colours
    // until they are next written. The blend function isn't adapted to it.
    virtual void setOpacityModifyRGB(bool modify) { m_opacityModifyRGB = modify; }

    virtual tCCPositionType getPositionType() const { return m_positionType; }
    virtual void setPositionType(tCCPositionType type) { m_positionType = type; }
    virtual bool isAutoRemoveOnFinish() const { return m_isAutoRemoveOnFinish; }
    virtual void setAutoRemoveOnFinish(bool remove) { m_isAutoRemoveOnFinish = remove; }
    virtual int getEmitterMode() const { return m_emitterMode; }
    virtual void setEmitterMode(int mode) { m_emitterMode = mode; }

protected:
    bool initWithDictionary(CCDictionary *dictionary, const std::string &folder);
    bool initTexture(const CCDictionary &dictionary, const std::string &folder);
    void initParticle(tCCParticle &particle);
    void emit(float dt);
    // Const, so it can alter the particle it is given but not the array or the count. Retiring a
    // dead particle is therefore left to the caller.
    void move(tCCParticle &particle, float dt) const;
    CCPoint emitterPosition(); // where the emitter is for particles that it may leave behind

    // For what draws: each particle as it is at the moment.
    virtual void updateQuadWithParticle(const tCCParticle &particle, const CCPoint &position) {}
    // Does nothing unless overridden, so a subclass that finishes its work particle by particle
    // can leave it alone.
    virtual void postStep() {} // after all of them
    virtual void updateBlendFunc();

    std::string m_plistFile; // its full path
    // Its size is the room there is, not the number alive. An index doesn't stay with a particle:
    // when number 1 of five dies, number 4 moves into its place and four are left, so nothing may
    // remember a particle by its index.
    std::vector<tCCParticle> m_particles;
    // Subclasses rely on both meanings. The quads are written at this index and drawn up to it, so
    // it must go up without gaps and be left at the count.
    unsigned m_particleIdx = 0; // the particle that is being moved; after that, how many there are to draw
    unsigned m_particleCount = 0;
    unsigned m_totalParticles = 0;
    bool m_isActive = true;
    float m_elapsed = 0;
    // Carried from one update to the next, because a frame can be shorter than the time for one
    // particle. At 10 a second a particle takes 0.1 s, so a frame of 0.016 s would never yield one
    // by itself.
    float m_emitCounter = 0; // seconds of emission that no particle has come of yet
    float m_duration = 0;
    CCPoint m_sourcePosition;
    CCPoint m_posVar;
    float m_life = 0;
    float m_lifeVar = 0;
    float m_angle = 0;
    float m_angleVar = 0;
    CCPoint m_gravity;
    float m_speed = 0;
    float m_speedVar = 0;
    float m_tangentialAccel = 0;
    float m_tangentialAccelVar = 0;
    float m_radialAccel = 0;
    float m_radialAccelVar = 0;
    bool m_rotationIsDir = false;
    float m_startRadius = 0;
    float m_startRadiusVar = 0;
    float m_endRadius = 0;
    float m_endRadiusVar = 0;
    float m_rotatePerSecond = 0;
    float m_rotatePerSecondVar = 0;
    float m_startSize = 0;
    float m_startSizeVar = 0;
    float m_endSize = 0;
    float m_endSizeVar = 0;
    ccColor4F m_startColor{};
    ccColor4F m_startColorVar{};
    ccColor4F m_endColor{};
    ccColor4F m_endColorVar{};
    float m_startSpin = 0;
    float m_startSpinVar = 0;
    float m_endSpin = 0;
    float m_endSpinVar = 0;
    float m_emissionRate = 0;

    // Holds the texture for as long as the system uses it. It may be null, so code that draws or
    // reads the texture's size has to check first.
    StrongRef<CCTexture2D> m_texture;
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    bool m_opacityModifyRGB = false; // vertex colours are multiplied by their alpha
    tCCPositionType m_positionType = kCCPositionTypeFree;
    bool m_isAutoRemoveOnFinish = false;
    int m_emitterMode = kCCParticleModeGravity;
};

} // namespace orvel2d
