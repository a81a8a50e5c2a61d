/*
 * Fades and bends built on one pattern: CDPropertyModifier holds a curve with its two values, and
 * CDModifierOf ties it to a target through member functions given as template arguments. modify()
 * asks the interpolator for the value at t, hands it to setTargetProperty() and, at the end, calls
 * stopTarget() if wanted. The interpolator remembers no t, so curve and values may be changed
 * between two calls and count from the next one. The aliases at the end name ready combinations.
 */
#pragma once

#include "audio/CDLongAudioSource.h"
#include "audio/CDSoundEngine.h"
#include "audio/CDSoundSource.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <cstdint>
#include <typeinfo>

// linear moves evenly, sCurve starts and ends gently, exponential falls fast at first but rises
// slowly at first. Halfway from 0 to 1 they give 0.5, 0.5 and about 0.03.
enum class CDInterpolation : std::int32_t { linear, sCurve, exponential };

// The curve between two values; t goes from 0 to 1.
class CDFloatInterpolator {
public:
    CDFloatInterpolator(CDInterpolation type, float start, float end) : m_type(type), m_start(start), m_end(end) {}

    float interpolate(float t) const;

    CDInterpolation interpolationType() const { return m_type; }
    void setInterpolationType(CDInterpolation type) { m_type = type; }
    float start() const { return m_start; }
    void setStart(float start) { m_start = start; }
    float end() const { return m_end; }
    void setEnd(float end) { m_end = end; }

private:
    CDInterpolation m_type;
    float m_start;
    float m_end;
};

// Moves one property of something that sounds. It has no clock: whoever wants a fade calls `modify` with a growing t.
class CDPropertyModifier : public orvel2d::CCObject {
public:
    void modify(float t);

    CDInterpolation interpolationType() const { return m_interpolator.interpolationType(); }
    void setInterpolationType(CDInterpolation type) { m_interpolator.setInterpolationType(type); }
    float startValue() const { return m_interpolator.start(); }
    void setStartValue(float value) { m_interpolator.setStart(value); }
    float endValue() const { return m_interpolator.end(); }
    void setEndValue(float value) { m_interpolator.setEnd(value); }
    bool stopTargetWhenComplete() const { return m_stopTargetWhenComplete; }
    void setStopTargetWhenComplete(bool stop) { m_stopTargetWhenComplete = stop; }

    virtual float targetProperty() const = 0;
    virtual const std::type_info &allowableType() const = 0;

protected:
    CDPropertyModifier(CDInterpolation type, float start, float end) : m_interpolator(type, start, end) {}

    virtual void setTargetProperty(float value) = 0;
    virtual void stopTarget() = 0;

private:
    CDFloatInterpolator m_interpolator;
    // Looked at in each modify() with t at 1 or above, so calls past the end stop the target
    // again.
    bool m_stopTargetWhenComplete = false;
};

// Keeps its target alive.
template <class Target, void (Target::*Set)(float), float (Target::*Get)() const, auto Stop>
class CDModifierOf : public CDPropertyModifier {
public:
    // The target must not be null: no later call checks m_target.
    CDModifierOf(Target *target, CDInterpolation type, float start, float end)
        : CDPropertyModifier(type, start, end), m_target(target) {}

    // Asks the target, not the curve, so the value needn't lie between start and end.
    float targetProperty() const override { return (m_target->*Get)(); }
    const std::type_info &allowableType() const override { return typeid(Target); }

protected:
    void setTargetProperty(float value) override { (m_target->*Set)(value); }
    // For CDLongAudioSourceFader this is pause(), not stop(), so background music that was faded
    // out can go on with resumeBackgroundMusic().
    void stopTarget() override { (m_target->*Stop)(); }

private:
    orvel2d::StrongRef<Target> m_target;
};

using CDLongAudioSourceFader = CDModifierOf<CDLongAudioSource, &CDLongAudioSource::setVolume,
                                            &CDLongAudioSource::volume, &CDLongAudioSource::pause>;
using CDSoundSourceFader =
    CDModifierOf<CDSoundSource, &CDSoundSource::setGain, &CDSoundSource::gain, &CDSoundSource::stop>;
using CDSoundSourcePanner =
    CDModifierOf<CDSoundSource, &CDSoundSource::setPan, &CDSoundSource::pan, &CDSoundSource::stop>;
using CDSoundSourcePitchBender =
    CDModifierOf<CDSoundSource, &CDSoundSource::setPitch, &CDSoundSource::pitch, &CDSoundSource::stop>;
using CDSoundEngineFader = CDModifierOf<CDSoundEngine, &CDSoundEngine::setMasterGain, &CDSoundEngine::masterGain,
                                        &CDSoundEngine::stopAllSounds>;
