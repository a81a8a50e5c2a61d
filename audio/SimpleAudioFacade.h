/*
 * Offers music and effects through one shared object that works on the manager's sound engine.
 * Music needs no id, as one track plays at a time. Effects are loaded, unloaded and started by
 * path, then stopped, paused and resumed by the number `playEffect` gave. Pointers from
 * `sharedEngine` must not be used after `end`.
 */
#pragma once

#include "audio/CDAudioInterruptTarget.h"
#include "audio/CDBufferManager.h"
#include "engine/base/StrongRef.h"

#include <cstdint>
#include <string>

class CDAudioManager;
class CDSoundEngine;
class CDSoundSource;

// What the front is built on, for those who need more than it: single effects, pitch, pan, the rewinding of music.
// Takes full paths.
class SimpleAudioEngine : public CDAudioInterruptTarget {
public:
    static SimpleAudioEngine *sharedEngine();
    static void end();

    SimpleAudioEngine();

    void preloadBackgroundMusic(const std::string &path);
    // Loops unless told otherwise, while the front's method of the same name defaults to playing
    // once.
    void playBackgroundMusic(const std::string &path, bool loop = true);
    void stopBackgroundMusic();
    void pauseBackgroundMusic();
    void resumeBackgroundMusic();
    void rewindBackgroundMusic();
    bool isBackgroundMusicPlaying() const;
    bool willPlayBackgroundMusic() const;
    float backgroundMusicVolume() const;
    void setBackgroundMusicVolume(float volume);

    void preloadEffect(const std::string &path);
    void unloadEffect(const std::string &path);
    std::uint32_t playEffect(const std::string &path, bool loop, float pitch = 1, float pan = 0, float gain = 1);
    void stopEffect(std::uint32_t effect);
    void pauseEffect(std::uint32_t effect);
    void resumeEffect(std::uint32_t effect);
    void stopAllEffects();
    void pauseAllEffects();
    void resumeAllEffects();
    float effectsVolume() const;
    void setEffectsVolume(float volume);
    orvel2d::StrongRef<CDSoundSource> soundSourceForFile(const std::string &path);

protected:
    void muteChanged() override;
    void enabledChanged() override;

private:
    // The order of these three counts: members are made in this order, and each of the last two is
    // built from the one before it.
    CDAudioManager *m_manager;
    CDSoundEngine *m_soundEngine;
    CDBufferManager m_bufferManager;
};
