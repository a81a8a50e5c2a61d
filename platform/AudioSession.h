#pragma once

#include <string>

// How the program shares the machine's sound with others. A desktop lets everybody play and never takes the sound away;
// tests do.
namespace platform::AudioSession {

class Delegate {
public:
    virtual void beginInterruption() = 0;
    virtual void endInterruption() = 0;

protected:
    ~Delegate() = default;
};

void setDelegate(Delegate *delegate);

bool setCategory(const std::string &category);
bool setActive(bool active);
bool isOtherAudioPlaying();
std::string route(); // what the sound comes out of

// As when the phone rings: everything falls silent and stands still until it's over.
void interrupt();
void endInterruption();
void setOtherAudioPlaying(bool playing);

} // namespace platform::AudioSession
