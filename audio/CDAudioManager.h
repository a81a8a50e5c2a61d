#pragma once

#include "audio/CDAudioInterruptTarget.h"
#include "audio/CDLongAudioSource.h"
#include "engine/base/StrongRef.h"
#include "platform/AudioSession.h"
#include "platform/Notices.h"

#include <array>
#include <functional>
#include <string>
#include <vector>

class CDSoundEngine;

enum class CDAudioMode { effectsOnly, effectsAndMusic, musicWhenAlone, mediaPlayback, playAndRecord };
enum class CDAudioManagerState { none, beingCreated, created };
enum class CDResignBehavior { playOn, stopAndResume, stop };

constexpr const char *kCDN_AudioManagerInitialised = "kCDN_AudioManagerInitialised";

// The top of the game's sound: the engine for effects, two sources for whole files, the first of them for the
// background music, and what the machine's other sound asks of them. The mode tells whether music may play at all.
class CDAudioManager : public CDAudioInterruptTarget, private CDLongAudioSourceDelegate {
public:
    // The one manager, made on first use; any thread may ask. Music plays when nothing else does, unless `configure`
    // said otherwise before.
    static CDAudioManager *sharedManager();
    static CDAudioManagerState sharedManagerState();
    static void configure(CDAudioMode mode);
    static void initAsynchronously(CDAudioMode mode); // a notice tells when it is there
    static void end();

    explicit CDAudioManager(CDAudioMode mode);
    ~CDAudioManager() override;

    void setMode(CDAudioMode mode);
    bool audioSessionSetCategory(platform::AudioSession::Category category);
    bool audioSessionSetActive(bool active);
    bool isOtherAudioPlaying() const;
    bool isDeviceMuted() const;

    CDSoundEngine *soundEngine() const { return m_soundEngine; }
    CDLongAudioSource *audioSourceForChannel(int channel) const; // 0 for the music, 1; null for any other
    CDLongAudioSource *audioSourceLoad(const std::string &path, int channel);

    void preloadBackgroundMusic(const std::string &path);
    void playBackgroundMusic(const std::string &path, bool loop);
    void stopBackgroundMusic();
    void pauseBackgroundMusic();
    void resumeBackgroundMusic(); // only after a pause
    void rewindBackgroundMusic();
    bool isBackgroundMusicPlaying() const;
    bool willPlayBackgroundMusic() const { return m_willPlayBackgroundMusic; }
    void setBackgroundMusicCompletionListener(std::function<void()> listener);

    // What happens to the two sources when the program leaves the foreground. With `autoHandle` the manager hears of it
    // by itself; otherwise its owner calls the three functions below.
    void setResignBehavior(CDResignBehavior behavior, bool autoHandle);
    void applicationWillResignActive();
    void applicationDidBecomeActive();
    void applicationWillTerminate();

    void audioSessionInterrupted();
    void audioSessionResumed(); // may take five seconds when the machine is unwilling

protected:
    void muteChanged() override;
    void enabledChanged() override;

private:
    void cdAudioSourceDidFinishPlaying(CDLongAudioSource *source) override;
    void badAlContextHandler();
    void takeCategory(platform::AudioSession::Category category, bool withMusic);

    CDLongAudioSource *backgroundMusic() const { return m_audioSourceChannels[0]; }

    orvel2d::StrongRef<CDSoundEngine> m_soundEngine;
    std::array<orvel2d::StrongRef<CDLongAudioSource>, 2> m_audioSourceChannels;
    CDAudioMode m_mode;
    std::function<void()> m_backgroundMusicCompletionListener;
    bool m_willPlayBackgroundMusic = false;
    bool m_resigned = false;
    bool m_interrupted = false;
    CDResignBehavior m_resignBehavior = CDResignBehavior::playOn;
    std::vector<platform::Notices::Observer> m_observers;
    bool m_isObservingAppEvents = false;
};
