#pragma once

#include "platform/Notices.h"

#include <functional>
#include <memory>
#include <string>

namespace platform {

// Plays one long sound file and reads it as it goes, whatever else the program does meanwhile.
class MusicPlayer {
public:
    // Null for a file that can't be played and on a machine without a sound device.
    static std::unique_ptr<MusicPlayer> open(const std::string &path);
    ~MusicPlayer();

    void play();
    void pause();
    void rewind(); // goes on from the start, if it plays
    bool isPlaying() const;
    void setVolume(float volume);
    void setNumberOfLoops(long loops); // how often it starts again after its end; below 0 for ever

    // Called on the main thread: when the last loop has been heard, and when an interruption that cut the music off is
    // over.
    void listen(std::function<void()> finished, std::function<void()> interruptionEnded);

private:
    class Stream;

    explicit MusicPlayer(std::shared_ptr<Stream> stream);

    std::shared_ptr<Stream> m_stream;
    bool m_isCutOff = false; // by the interruption that lasts
    std::function<void()> m_onInterruptionEnded;
    Notices::Observer m_interruptionBegan;
    Notices::Observer m_interruptionEnded;
};

} // namespace platform
