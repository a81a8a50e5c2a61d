#pragma once

#include "audio/CDAudioInterruptTarget.h"
#include "engine/base/StrongRef.h"
#include "platform/SoundDevice.h"

#include <atomic>
#include <cstdint>
#include <future>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <vector>

class CDBufferLoadRequest;
class CDSoundSource;

// What `playSound` gives in place of a source.
constexpr std::uint32_t CD_SOUND_REFUSED = 0xFEEDBAB; // off, nothing loaded under that id, or the group is held
constexpr std::uint32_t CD_SOURCE_NONE = 0xFEEDFAC;   // no source is free, or OpenAL refused

// Posted when a sound can't be played because an interruption took the context away.
constexpr const char *kCDN_BadAlContext = "kCDN_BadAlContext";

// Plays short sounds, up to 32 at once. A loaded sound goes by the number of its buffer. Each play takes the next
// source of a group in turn and cuts off what that one was playing; so the oldest sound makes room.
//
// Buffers may be loaded on any thread; everything else belongs to the main thread.
class CDSoundEngine : public CDAudioInterruptTarget {
public:
    static void setMixerSampleRate(float rate); // of engines made later

    CDSoundEngine();
    ~CDSoundEngine() override;

    bool functioning() const { return m_context != nullptr; } // false on a machine without a sound device
    int sourceTotal() const { return static_cast<int>(m_sources.size()); }
    std::size_t sourceGroupTotal() const { return m_sourceGroups.size(); }
    std::int32_t lastErrorCode() const { return m_lastErrorCode; }
    ALCcontext_struct *openALContext() const { return m_context.get(); }
    bool getGainWorks() const { return m_getGainWorks; }

    float masterGain() const { return m_gain; }
    void setMasterGain(float gain); // of all its sounds; kept for later while muted

    bool loadBuffer(int soundId, const std::string &path);
    // The samples are copied.
    bool loadBufferFromData(int soundId, const void *data, std::int32_t format, std::int32_t size,
                            std::int32_t frequency);
    bool unloadBuffer(int soundId); // silences whoever plays it
    bool validateBufferId(int soundId) const;
    int bufferTotal() const;
    // -1 for a sound that isn't loaded.
    float bufferDurationInSeconds(int soundId) const;
    std::int32_t bufferSizeInBytes(int soundId) const;
    std::int32_t bufferFrequencyInHertz(int soundId) const;

    // Loads them one after the other on a thread of their own; a notice tells of the end. What failed is found with
    // `validateBufferId`.
    void loadBuffersAsynchronously(std::vector<orvel2d::StrongRef<CDBufferLoadRequest>> requests);
    float asynchLoadProgress() const { return m_asynchLoadProgress; }
    void setAsynchLoadProgress(float progress) { m_asynchLoadProgress = progress; }

    // Deals the sources out to groups, in order; at first one group has them all.
    void defineSourceGroups(std::span<const int> counts);
    void setSourceGroupNonInterruptible(int group, bool nonInterruptible); // then no sound makes room for another
    void setSourceGroupEnabled(int group, bool held); // true holds the group: it falls silent and refuses every sound
    bool sourceGroupEnabled(int group);
    void stopSourceGroup(int group);

    // Gives the source that plays it, or one of the two refusals.
    std::uint32_t playSound(int soundId, int group, float pitch, float pan, float gain, bool loop);
    void stopSound(std::uint32_t source);
    void pauseSound(std::uint32_t source);
    void resumeSound(std::uint32_t source);
    void stopAllSounds();
    void pauseAllSounds();
    void resumeAllSounds();

    // A source for the caller alone until he lets go of it; null when there is none. The caller owns it.
    orvel2d::StrongRef<CDSoundSource> soundSourceForSound(int soundId, int group);

protected:
    void muteChanged() override;
    void enabledChanged() override;

private:
    friend class CDSoundSource;

    struct Buffer {
        std::uint32_t name = 0; // OpenAL's; 0 while nothing is loaded
        std::int32_t format = 0;
        std::int32_t size = 0;
        std::int32_t frequency = 0;
    };
    struct Source {
        std::uint32_t name = 0;
        std::uint32_t buffer = 0;             // the name of what it plays
        CDSoundSource *soundSource = nullptr; // who has it for himself
    };
    struct SourceGroup {
        std::span<Source> sources;
        std::size_t next = 0; // where the next search starts
        bool held = false;
        bool nonInterruptible = false;
    };

    // OpenAL, its errors and the tables below belong to one caller at a time.
    class Turn {
    public:
        explicit Turn(const CDSoundEngine &engine);

    private:
        std::lock_guard<std::recursive_mutex> m_lock;
        platform::SoundDevice::Use m_use;
    };

    void generateSources();
    void testGetGain();
    std::optional<Buffer> loadedBuffer(int soundId) const;
    SourceGroup *sourceGroup(int group);
    Source *takeSource(int group);
    bool attach(Source &source, std::uint32_t buffer);
    bool start(Source &source, std::uint32_t buffer, float pitch, float pan, float gain, bool loop);

    mutable std::recursive_mutex m_mutex;
    platform::SoundDevice::Context m_context;
    std::vector<Buffer> m_buffers;
    std::vector<Source> m_sources;
    std::vector<SourceGroup> m_sourceGroups;
    float m_gain = 1; // the master gain, also while muted
    std::atomic<std::int32_t> m_lastErrorCode = 0;
    bool m_getGainWorks = false;
    std::atomic<float> m_asynchLoadProgress = 0;
    std::atomic<bool> m_closing = false;
    std::vector<std::future<void>> m_loads; // waited for at the end
};
