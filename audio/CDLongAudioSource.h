#pragma once

#include "audio/CDAudioInterruptTarget.h"
#include "platform/MusicPlayer.h"

#include <memory>
#include <string>

class CDLongAudioSource;

class CDLongAudioSourceDelegate {
public:
    virtual void cdAudioSourceDidFinishPlaying(CDLongAudioSource *source) {}
    virtual void cdAudioSourceFileDidChange(CDLongAudioSource *source) {}

protected:
    ~CDLongAudioSourceDelegate() = default;
};

// Plays one whole file at a time: music, or a long speech.
class CDLongAudioSource : public CDAudioInterruptTarget {
public:
    // Keeps the player when it is the file that is loaded already: that one is rewound and silent.
    void load(const std::string &filePath);

    void play();
    void stop(); // keeps its place, as `pause` does, but `resumeBackgroundMusic` leaves it alone
    void pause();
    void rewind();
    void resume();
    bool isPlaying() const;

    float volume() const { return m_volume; }
    void setVolume(float volume);
    long numberOfLoops() const { return m_numberOfLoops; }
    void setNumberOfLoops(long loops); // -1 for ever, 0 once

    const platform::MusicPlayer *audioSourcePlayer() const { return m_player.get(); }
    const std::string &audioSourceFilePath() const { return m_audioSourceFilePath; }
    CDLongAudioSourceDelegate *delegate() const { return m_delegate; }
    void setDelegate(CDLongAudioSourceDelegate *delegate) { m_delegate = delegate; }
    bool backgroundMusic() const { return m_backgroundMusic; }
    void setBackgroundMusic(bool backgroundMusic) { m_backgroundMusic = backgroundMusic; }
    bool paused() const { return m_paused; }
    bool systemPaused() const { return m_systemPaused; }
    void setSystemPaused(bool paused) { m_systemPaused = paused; } // it played when the program went to rest

protected:
    void muteChanged() override;
    void enabledChanged() override;

private:
    void openPlayer(const std::string &filePath);
    void applyVolume();

    std::unique_ptr<platform::MusicPlayer> m_player; // null while nothing is loaded
    std::string m_audioSourceFilePath;
    CDLongAudioSourceDelegate *m_delegate = nullptr;
    long m_numberOfLoops = 0;
    float m_volume = 1;
    bool m_backgroundMusic = false;
    bool m_paused = false;
    bool m_systemPaused = false;
};
