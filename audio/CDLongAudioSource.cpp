/*
 * Drives one platform player and keeps volume, loops and mute itself, so that they outlive a
 * change of file and reach each new player. Two marks tell why it is silent: m_paused lets
 * resumeBackgroundMusic() go on, while m_systemPaused belongs to the program's leaving and return.
 * Without a player the calls only change what is kept.
 */
#include "audio/CDLongAudioSource.h"

#include "audio/CDAudioManager.h"
#include "audio/CDUtilities.h"

void CDLongAudioSource::load(const std::string &filePath) {
    m_paused = false;
    // A file that failed to open leaves no player, so loading the same path again tries anew.
    const bool isNew = !m_player || filePath != m_audioSourceFilePath;
    if (isNew) {
        openPlayer(filePath);
    } else {
        m_player->pause();
        m_player->rewind();
    }
    if (!m_player)
        return;
    applyVolume();
    m_player->setNumberOfLoops(m_numberOfLoops);
    if (isNew && m_delegate)
        m_delegate->cdAudioSourceFileDidChange(this);
}

void CDLongAudioSource::openPlayer(const std::string &filePath) {
    m_audioSourceFilePath = filePath;
    m_player = platform::MusicPlayer::open(CDUtilities::fullPathFromRelativePath(filePath));
    if (!m_player)
        return;
    const auto finished = [this] {
        if (m_delegate)
            m_delegate->cdAudioSourceDidFinishPlaying(this);
    };
    const auto interruptionEnded = [this] {
        // Background music goes on only if the mode allows it by now; any other source does so
        // regardless.
        if (!m_backgroundMusic || CDAudioManager::sharedManager()->willPlayBackgroundMusic())
            m_player->play();
    };
    m_player->listen(finished, interruptionEnded);
}

void CDLongAudioSource::play() {
    if (!enabled())
        return;
    m_systemPaused = false;
    resume();
}

void CDLongAudioSource::resume() {
    m_paused = false;
    if (m_player)
        m_player->play();
}

void CDLongAudioSource::stop() {
    m_paused = false;
    if (m_player)
        m_player->pause();
}

void CDLongAudioSource::pause() {
    stop();
    // Set after stop(), which clears it.
    m_paused = true;
}

void CDLongAudioSource::rewind() {
    m_paused = false;
    if (m_player)
        m_player->rewind();
}

bool CDLongAudioSource::isPlaying() const {
    return m_player && m_player->isPlaying();
}

void CDLongAudioSource::setVolume(float volume) {
    m_volume = volume;
    applyVolume();
}

void CDLongAudioSource::setNumberOfLoops(long loops) {
    m_numberOfLoops = loops;
    if (m_player)
        m_player->setNumberOfLoops(loops);
}

void CDLongAudioSource::muteChanged() {
    applyVolume();
}

void CDLongAudioSource::enabledChanged() {
    if (enabled())
        return;
    pause();
    // Also takes away the mark that pause() has just set, so that resumeBackgroundMusic() can't
    // revive the music.
    rewind();
}

void CDLongAudioSource::applyVolume() {
    if (m_player)
        m_player->setVolume(mute() ? 0 : m_volume);
}
