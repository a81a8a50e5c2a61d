/*
 * Steers a single OpenAL source on behalf of one holder. Calls on the source go through `ask`,
 * which waits for the engine's turn, passes the source's name and keeps the error for `lastError`.
 * Pitch, pan and looping are read back from OpenAL, while the gain and the sound id are remembered
 * here. With `m_engine` null, setters do nothing and getters give their defaults.
 */
#include "audio/CDSoundSource.h"

#include "platform/Notices.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <cmath>

CDSoundSource::CDSoundSource(CDSoundEngine *engine, CDSoundEngine::Source &source, int soundId)
    : m_engine(engine), m_source(&source), m_soundId(soundId) {
    // The source comes from the engine's common stock, so every property is set anew; otherwise
    // the settings of an earlier sound would carry over.
    source.soundSource = this;
    setPitch(1);
    setPan(0);
    setGain(1);
    setLooping(false);
}

CDSoundSource::~CDSoundSource() {
    // `m_source` lies in the engine's own table and may be touched only while the engine exists.
    if (m_engine)
        m_source->soundSource = nullptr;
}

// `type_identity_t` leaves deduction to the function alone, so the plain zeros in `setPan` convert
// to floats.
template <class... Arguments>
bool CDSoundSource::ask(void (*function)(std::uint32_t, Arguments...),
                        std::type_identity_t<Arguments>... arguments) const {
    if (!m_engine)
        return false;
    // Held until the error is read, so that `alGetError` can't report another thread's call.
    const CDSoundEngine::Turn turn(*m_engine);
    function(m_source->name, arguments...);
    m_lastError = alGetError();
    return m_lastError == AL_NO_ERROR;
}

std::int32_t CDSoundSource::integer(std::int32_t property) const {
    // Stays 0 when the call fails, which reads as neither playing nor looping.
    ALint value = 0;
    ask(alGetSourcei, property, &value);
    return value;
}

bool CDSoundSource::play() {
    if (!enabled())
        return false;
    if (alcGetCurrentContext())
        return ask(alSourcePlay);
    platform::Notices::post({.name = kCDN_BadAlContext});
    return false;
}

bool CDSoundSource::stop() {
    return ask(alSourceStop);
}

bool CDSoundSource::pause() {
    return ask(alSourcePause);
}

bool CDSoundSource::rewind() {
    return ask(alSourceRewind);
}

bool CDSoundSource::isPlaying() const {
    return integer(AL_SOURCE_STATE) == AL_PLAYING;
}

float CDSoundSource::pitch() const {
    float pitch = 0;
    ask(alGetSourcef, AL_PITCH, &pitch);
    return pitch;
}

void CDSoundSource::setPitch(float pitch) {
    ask(alSourcef, AL_PITCH, pitch);
}

void CDSoundSource::setGain(float gain) {
    // -0.02 becomes 0, for instance.
    m_gain = std::fmax(gain, 0.f); // a fader may go a little below
    muteChanged();
}

float CDSoundSource::pan() const {
    float position[3] = {};
    ask(alGetSourcefv, AL_POSITION, position);
    return position[0];
}

void CDSoundSource::setPan(float pan) {
    ask(alSource3f, AL_POSITION, pan, 0, 0);
}

bool CDSoundSource::looping() const {
    return integer(AL_LOOPING) != 0;
}

void CDSoundSource::setLooping(bool looping) {
    ask(alSourcei, AL_LOOPING, looping);
}

void CDSoundSource::setSoundId(int soundId) {
    if (!m_engine)
        return;
    // One turn covers both look-up and attachment, so no other thread can unload the buffer in
    // between. If either step fails, the old id stays.
    const CDSoundEngine::Turn turn(*m_engine);
    const auto buffer = m_engine->loadedBuffer(soundId);
    if (buffer && m_engine->attach(*m_source, buffer->name))
        m_soundId = soundId;
}

float CDSoundSource::durationInSeconds() const {
    return m_engine ? m_engine->bufferDurationInSeconds(m_soundId) : -1;
}

void CDSoundSource::muteChanged() {
    // Muting sends 0 but leaves `m_gain` alone, so unmuting brings the former loudness back.
    ask(alSourcef, AL_GAIN, mute() ? 0 : m_gain);
}

void CDSoundSource::enabledChanged() {
    if (!enabled())
        stop();
}
