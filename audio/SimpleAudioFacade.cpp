/*
 * Sends music to the audio manager and effects to the sound engine that this manager owns. For
 * effects, the buffer manager first turns the path into a sound id, and the engine then plays that
 * id. Paths are passed on as they come, and refusals go back to the caller unchecked. The lock
 * covers only the making and ending of the shared instance, not the calls on it.
 */
#include "audio/SimpleAudioFacade.h"

#include "audio/CDAudioManager.h"
#include "audio/CDSoundEngine.h"
#include "audio/CDSoundSource.h"

#include <mutex>

static std::mutex s_lock;
static SimpleAudioEngine *s_sharedEngine = nullptr;

SimpleAudioEngine *SimpleAudioEngine::sharedEngine() {
    // Held while the constructor runs, so two threads can't make two engines. The mutex isn't
    // recursive: nothing called under it may ask for `sharedEngine` again.
    const std::lock_guard guard(s_lock);
    if (!s_sharedEngine)
        s_sharedEngine = new SimpleAudioEngine;
    return s_sharedEngine;
}

void SimpleAudioEngine::end() {
    const std::lock_guard guard(s_lock);
    // Let go before the manager ends, because the engine keeps bare pointers to the manager and
    // its sound engine.
    if (SimpleAudioEngine *engine = std::exchange(s_sharedEngine, nullptr))
        engine->release();
    CDAudioManager::end();
}

SimpleAudioEngine::SimpleAudioEngine()
    : m_manager(CDAudioManager::sharedManager()), m_soundEngine(m_manager->soundEngine()),
      m_bufferManager(m_soundEngine) {}

void SimpleAudioEngine::preloadBackgroundMusic(const std::string &path) {
    m_manager->preloadBackgroundMusic(path);
}

void SimpleAudioEngine::playBackgroundMusic(const std::string &path, bool loop) {
    m_manager->playBackgroundMusic(path, loop);
}

void SimpleAudioEngine::stopBackgroundMusic() {
    m_manager->stopBackgroundMusic();
}

void SimpleAudioEngine::pauseBackgroundMusic() {
    m_manager->pauseBackgroundMusic();
}

void SimpleAudioEngine::resumeBackgroundMusic() {
    m_manager->resumeBackgroundMusic();
}

void SimpleAudioEngine::rewindBackgroundMusic() {
    m_manager->rewindBackgroundMusic();
}

bool SimpleAudioEngine::isBackgroundMusicPlaying() const {
    return m_manager->isBackgroundMusicPlaying();
}

bool SimpleAudioEngine::willPlayBackgroundMusic() const {
    return m_manager->willPlayBackgroundMusic();
}

float SimpleAudioEngine::backgroundMusicVolume() const {
    // The music's volume is that of channel 0, asked of its source directly and not of the
    // manager.
    return m_manager->audioSourceForChannel(0)->volume();
}

void SimpleAudioEngine::setBackgroundMusicVolume(float volume) {
    m_manager->audioSourceForChannel(0)->setVolume(volume);
}

void SimpleAudioEngine::preloadEffect(const std::string &path) {
    // The same request that `playEffect` makes; the id is dropped here, since the later play looks
    // it up by path again.
    m_bufferManager.bufferForFile(path, true);
}

void SimpleAudioEngine::unloadEffect(const std::string &path) {
    m_bufferManager.releaseBufferForFile(path);
}

std::uint32_t SimpleAudioEngine::playEffect(const std::string &path, bool loop, float pitch, float pan, float gain) {
    // Effects all go to group 0. When no sound is loaded under the id, `playSound` answers with
    // `CD_SOUND_REFUSED`, so a failed load needs no check here.
    return m_soundEngine->playSound(m_bufferManager.bufferForFile(path, true), 0, pitch, pan, gain, loop);
}

// The number names a source, not a single play. Once later effects have gone round the group, an
// old number may stand for another sound.
void SimpleAudioEngine::stopEffect(std::uint32_t effect) {
    m_soundEngine->stopSound(effect);
}

void SimpleAudioEngine::pauseEffect(std::uint32_t effect) {
    m_soundEngine->pauseSound(effect);
}

void SimpleAudioEngine::resumeEffect(std::uint32_t effect) {
    m_soundEngine->resumeSound(effect);
}

void SimpleAudioEngine::stopAllEffects() {
    m_soundEngine->stopAllSounds();
}

void SimpleAudioEngine::pauseAllEffects() {
    m_soundEngine->pauseAllSounds();
}

void SimpleAudioEngine::resumeAllEffects() {
    m_soundEngine->resumeAllSounds();
}

float SimpleAudioEngine::effectsVolume() const {
    return m_soundEngine->masterGain();
}

void SimpleAudioEngine::setEffectsVolume(float volume) {
    // One gain for the whole sound engine, apart from the `gain` given with each effect.
    m_soundEngine->setMasterGain(volume);
}

orvel2d::StrongRef<CDSoundSource> SimpleAudioEngine::soundSourceForFile(const std::string &path) {
    // Draws on the same group as `playEffect`, so a source held for long is one fewer for ordinary
    // effects. May be null.
    return m_soundEngine->soundSourceForSound(m_bufferManager.bufferForFile(path, true), 0);
}

void SimpleAudioEngine::muteChanged() {
    // Reads the state through `mute()`, which must hold the new value by the time this runs.
    m_manager->setMute(mute());
}

void SimpleAudioEngine::enabledChanged() {
    m_manager->setEnabled(enabled());
}
