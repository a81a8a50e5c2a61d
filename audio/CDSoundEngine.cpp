/*
 * Plays sounds from buffers in memory through a limited set of OpenAL sources. A sound is loaded
 * into m_buffers under an id; playSound() looks the id up, takes a source from a group, ties the
 * buffer to it and starts it. The groups are spans into m_sources, which the constructor fills, so
 * that vector must not grow or move afterwards. A Turn holds the mutex and the context during work
 * with OpenAL, and may be nested. If no context could be opened, there are no sources and loading
 * is refused.
 */
#include "audio/CDSoundEngine.h"

#include "audio/CDAsynchBufferLoader.h"
#include "audio/CDLoadAudioData.h"
#include "audio/CDSoundSource.h"
#include "audio/CDUtilities.h"
#include "platform/Notices.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <chrono>
#include <cmath>

using orvel2d::StrongRef;

static constexpr int kMostSources = 32;
static constexpr int kFirstBuffers = 64;
static constexpr int kMoreBuffers = 16;

static float s_mixerSampleRate = 44100;

// Begins without a fault of others.
CDSoundEngine::Turn::Turn(const CDSoundEngine &engine) : m_lock(engine.m_mutex), m_use(engine.m_context) {
    alGetError();
}

void CDSoundEngine::setMixerSampleRate(float rate) {
    // Read only by the constructor, so it has to be set before the engine is made.
    s_mixerSampleRate = rate;
}

CDSoundEngine::CDSoundEngine() : m_buffers(kFirstBuffers) {
    platform::SoundDevice::setRate(static_cast<int>(s_mixerSampleRate));
    m_context = platform::SoundDevice::openContext();
    if (!functioning())
        return;
    alcMakeContextCurrent(m_context.get());
    const Turn turn(*this);
    generateSources();
    m_sourceGroups = {{.sources = m_sources}};
    testGetGain();
}

CDSoundEngine::~CDSoundEngine() {
    // The loaders hold a reference to m_closing and use this engine, so nothing may be taken down
    // while they run. Clearing m_loads waits for their threads, as futures of std::async do when
    // destroyed.
    m_closing = true;
    m_loads.clear();
    if (!functioning())
        return;
    stopAllSounds();
    const Turn turn(*this);
    // Sources go first, as they may still hold buffers. A CDSoundSource can outlive the engine, so
    // its pointer to it is cleared.
    for (Source &source : m_sources) {
        if (source.soundSource)
            source.soundSource->m_engine = nullptr;
        alDeleteSources(1, &source.name);
    }
    for (const Buffer &buffer : m_buffers)
        alDeleteBuffers(1, &buffer.name);
}

void CDSoundEngine::generateSources() {
    while (sourceTotal() < kMostSources) {
        Source source;
        alGenSources(1, &source.name);
        // A device may offer fewer than 32 sources: the first refusal ends the loop, and the
        // engine works with those it got.
        if (alGetError() != AL_NO_ERROR)
            return;
        m_sources.push_back(source);
    }
}

void CDSoundEngine::testGetGain() {
    if (m_sources.empty())
        return;
    float gain = 0;
    alSourcef(m_sources[0].name, AL_GAIN, 0.7f);
    alGetSourcef(m_sources[0].name, AL_GAIN, &gain);
    m_getGainWorks = gain == 0.7f;
}

void CDSoundEngine::setMasterGain(float gain) {
    m_gain = std::fmax(gain, 0.f); // a fader may go a little below
    muteChanged();
}

void CDSoundEngine::muteChanged() {
    if (!functioning())
        return;
    const Turn turn(*this);
    alListenerf(AL_GAIN, mute() ? 0 : m_gain);
}

void CDSoundEngine::enabledChanged() {
    if (!enabled())
        stopAllSounds();
}

bool CDSoundEngine::loadBuffer(int soundId, const std::string &path) {
    if (!functioning())
        return false; // before the file is read for nothing, each time that the sound shall play
    const auto data = CDLoadAudioData(CDUtilities::fullPathFromRelativePath(path));
    // Passing no data empties the id, so that a failed load doesn't leave the former sound under
    // it.
    if (!data)
        return loadBufferFromData(soundId, nullptr, 0, 0, 0);
    return loadBufferFromData(soundId, data->samples.data(), data->format, static_cast<int>(data->samples.size()),
                              data->frequency);
}

bool CDSoundEngine::loadBufferFromData(int soundId, const void *data, std::int32_t format, std::int32_t size,
                                       std::int32_t frequency) {
    if (!functioning() || soundId < 0)
        return false;
    const Turn turn(*this);
    // Grows to the next multiple of 16 above the id: 64 gives 80 buffers, 100 gives 112.
    if (soundId >= bufferTotal())
        m_buffers.resize(static_cast<std::size_t>(soundId) / kMoreBuffers * kMoreBuffers + kMoreBuffers);
    if (!unloadBuffer(soundId) || !data)
        return false;
    Buffer buffer{.name = 0, .format = format, .size = size, .frequency = frequency};
    alGenBuffers(1, &buffer.name);
    alBufferData(buffer.name, format, data, size, frequency);
    m_lastErrorCode = alGetError();
    if (m_lastErrorCode != AL_NO_ERROR) {
        alDeleteBuffers(1, &buffer.name);
        return false;
    }
    m_buffers[static_cast<std::size_t>(soundId)] = buffer;
    return true;
}

bool CDSoundEngine::unloadBuffer(int soundId) {
    // loadBufferFromData() calls this within its own Turn, so the mutex has to be recursive.
    const Turn turn(*this);
    if (soundId < 0 || soundId >= bufferTotal())
        return false;
    const Buffer buffer = std::exchange(m_buffers[static_cast<std::size_t>(soundId)], {});
    if (buffer.name == 0)
        return true;
    // OpenAL refuses to delete a buffer while a source holds it.
    for (Source &source : m_sources)
        if (source.buffer == buffer.name)
            attach(source, 0);
    alDeleteBuffers(1, &buffer.name);
    m_lastErrorCode = alGetError();
    return m_lastErrorCode == AL_NO_ERROR;
}

// Stops what the source played. False when OpenAL refuses.
bool CDSoundEngine::attach(Source &source, std::uint32_t buffer) {
    alSourceStop(source.name);
    alSourcei(source.name, AL_BUFFER, static_cast<ALint>(buffer));
    m_lastErrorCode = alGetError();
    if (m_lastErrorCode != AL_NO_ERROR)
        return false;
    // Noted only on success, so that unloadBuffer() still finds the source by the buffer it really
    // holds.
    source.buffer = buffer;
    return true;
}

std::optional<CDSoundEngine::Buffer> CDSoundEngine::loadedBuffer(int soundId) const {
    const std::lock_guard guard(m_mutex);
    if (soundId < 0 || soundId >= bufferTotal() || m_buffers[static_cast<std::size_t>(soundId)].name == 0)
        return std::nullopt;
    // A copy, since m_buffers may be resized or the slot emptied as soon as the lock is gone.
    return m_buffers[static_cast<std::size_t>(soundId)];
}

bool CDSoundEngine::validateBufferId(int soundId) const {
    return loadedBuffer(soundId).has_value();
}

int CDSoundEngine::bufferTotal() const {
    const std::lock_guard guard(m_mutex);
    return static_cast<int>(m_buffers.size());
}

static int bytesPerFrame(std::int32_t format) {
    switch (format) {
    case AL_FORMAT_MONO8:
        return 1;
    case AL_FORMAT_MONO16:
    case AL_FORMAT_STEREO8:
        return 2;
    default:
        return 4;
    }
}

float CDSoundEngine::bufferDurationInSeconds(int soundId) const {
    const auto buffer = loadedBuffer(soundId);
    if (!buffer)
        return -1;
    // 176400 bytes at 44100 Hz in 16-bit stereo: 176400 / 44100 / 4 = 1 second.
    return static_cast<float>(buffer->size) / static_cast<float>(buffer->frequency) /
           static_cast<float>(bytesPerFrame(buffer->format));
}

std::int32_t CDSoundEngine::bufferSizeInBytes(int soundId) const {
    const auto buffer = loadedBuffer(soundId);
    return buffer ? buffer->size : -1;
}

std::int32_t CDSoundEngine::bufferFrequencyInHertz(int soundId) const {
    const auto buffer = loadedBuffer(soundId);
    return buffer ? buffer->frequency : -1;
}

void CDSoundEngine::loadBuffersAsynchronously(std::vector<StrongRef<CDBufferLoadRequest>> requests) {
    // Drops only finished loads; destroying the future of a running one would wait for it here.
    std::erase_if(m_loads,
                  [](const auto &load) { return load.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    m_asynchLoadProgress = 0;
    // m_closing goes as std::cref, since std::async copies its arguments and a copy wouldn't show
    // what the destructor sets.
    m_loads.push_back(
        std::async(std::launch::async, CDAsynchBufferLoader(std::move(requests), this), std::cref(m_closing)));
}

void CDSoundEngine::defineSourceGroups(std::span<const int> counts) {
    stopAllSounds();
    m_sourceGroups.clear();
    std::span<Source> left = m_sources;
    for (const int wanted : counts) {
        // With 32 sources, counts of 4, 8 and 40 give groups of 4, 8 and 20; a negative count
        // gives an empty group. Sources beyond the counts belong to no group, so takeSource()
        // doesn't find them.
        const std::size_t count = std::min(left.size(), static_cast<std::size_t>(std::max(wanted, 0)));
        m_sourceGroups.push_back({.sources = left.first(count)});
        left = left.subspan(count);
    }
}

CDSoundEngine::SourceGroup *CDSoundEngine::sourceGroup(int group) {
    const bool isThere = group >= 0 && group < static_cast<int>(m_sourceGroups.size());
    return isThere ? &m_sourceGroups[static_cast<std::size_t>(group)] : nullptr;
}

void CDSoundEngine::setSourceGroupNonInterruptible(int group, bool nonInterruptible) {
    if (SourceGroup *found = sourceGroup(group))
        found->nonInterruptible = nonInterruptible;
}

void CDSoundEngine::setSourceGroupEnabled(int group, bool held) {
    SourceGroup *found = sourceGroup(group);
    if (!found)
        return;
    // True holds the group back: its sounds stop and playSound() refuses it until false comes.
    found->held = held;
    if (held)
        stopSourceGroup(group);
}

bool CDSoundEngine::sourceGroupEnabled(int group) {
    const SourceGroup *found = sourceGroup(group);
    return found && found->held;
}

void CDSoundEngine::stopSourceGroup(int group) {
    const SourceGroup *found = sourceGroup(group);
    if (!found)
        return;
    for (const Source &source : found->sources)
        stopSound(source.name);
}

static bool isPlaying(std::uint32_t source) {
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}

// The next of the group that nobody has for himself; null when there is none.
CDSoundEngine::Source *CDSoundEngine::takeSource(int groupId) {
    SourceGroup *group = sourceGroup(groupId);
    const std::size_t count = group ? group->sources.size() : 0;
    for (std::size_t tried = 0; tried < count; ++tried) {
        // Goes round the group, beginning after the one taken last: with 4 sources and next at 3
        // it tries 3, 0, 1, 2. Unless the group is non-interruptible, a source that still plays
        // may be taken, and its sound is cut off.
        const std::size_t place = (group->next + tried) % count;
        Source &source = group->sources[place];
        if (source.soundSource || (group->nonInterruptible && isPlaying(source.name)))
            continue;
        group->next = (place + 1) % count;
        return &source;
    }
    return nullptr;
}

std::uint32_t CDSoundEngine::playSound(int soundId, int group, float pitch, float pan, float gain, bool loop) {
    const bool isInterrupted = !alcGetCurrentContext();
    {
        const Turn turn(*this);
        const auto buffer = loadedBuffer(soundId);
        // Refusals come first, so that a sound which couldn't play anyway posts no notice.
        if (!enabled() || !buffer || sourceGroupEnabled(group))
            return CD_SOUND_REFUSED;
        if (!isInterrupted) {
            Source *source = takeSource(group);
            return source && start(*source, buffer->name, pitch, pan, gain, loop) ? source->name : CD_SOURCE_NONE;
        }
    }
    // Outside the block, so that the mutex is free while observers act: CDAudioManager may spend
    // five seconds on getting the session back. This sound itself isn't tried again.
    platform::Notices::post({.name = kCDN_BadAlContext});
    return CD_SOURCE_NONE;
}

bool CDSoundEngine::start(Source &source, std::uint32_t buffer, float pitch, float pan, float gain, bool loop) {
    if (!attach(source, buffer))
        return false;
    alSourcef(source.name, AL_PITCH, pitch);
    alSourcei(source.name, AL_LOOPING, loop);
    alSourcef(source.name, AL_GAIN, gain);
    // pan becomes the place to the left or right of the listener. OpenAL places only mono sounds,
    // so stereo ones ignore it.
    alSource3f(source.name, AL_POSITION, pan, 0, 0);
    // Forgets errors from the settings above, so that only a failed play counts.
    alGetError();
    alSourcePlay(source.name);
    m_lastErrorCode = alGetError();
    return m_lastErrorCode == AL_NO_ERROR;
}

void CDSoundEngine::stopSound(std::uint32_t source) {
    const Turn turn(*this);
    alSourceStop(source);
}

void CDSoundEngine::pauseSound(std::uint32_t source) {
    const Turn turn(*this);
    alSourcePause(source);
}

void CDSoundEngine::resumeSound(std::uint32_t source) {
    const Turn turn(*this);
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    // alSourcePlay would start a stopped source from its beginning, so resumeAllSounds() would
    // bring back sounds long over.
    if (state == AL_PAUSED)
        alSourcePlay(source);
}

void CDSoundEngine::stopAllSounds() {
    for (const Source &source : m_sources)
        stopSound(source.name);
}

void CDSoundEngine::pauseAllSounds() {
    for (const Source &source : m_sources)
        pauseSound(source.name);
}

void CDSoundEngine::resumeAllSounds() {
    for (const Source &source : m_sources)
        resumeSound(source.name);
}

StrongRef<CDSoundSource> CDSoundEngine::soundSourceForSound(int soundId, int group) {
    const Turn turn(*this);
    const auto buffer = loadedBuffer(soundId);
    if (!buffer)
        return nullptr;
    Source *source = takeSource(group);
    if (!source || !attach(*source, buffer->name))
        return nullptr;
    return StrongRef<CDSoundSource>::adopt(new CDSoundSource(this, *source, soundId));
}
