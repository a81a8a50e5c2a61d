#pragma once

#include <string>

// How the program shares the machine's sound with others. A desktop lets everybody play and never takes the sound away;
// tests do.
namespace platform::AudioSession {

// Notices, as when the phone rings. In between everything is silent and stands still.
constexpr const char *kInterruptionBegan = "audio interruption began";
constexpr const char *kInterruptionEnded = "audio interruption ended";

enum class Category { ambient, soloAmbient, playback, playAndRecord }; // alone or beside others

bool setCategory(Category category);
bool setActive(bool active);
bool isOtherAudioPlaying();
std::string route(); // what the sound comes out of

void beginInterruption();
void endInterruption();
void setOtherAudioPlaying(bool playing);
void refuseActivation(int times);

} // namespace platform::AudioSession
