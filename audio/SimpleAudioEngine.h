#pragma once

#include "engine/base/TypeInfo.h"

#include <cstdint>
#include <string>

namespace OrvelSound {

using orvel2d::TypeInfo;

// Music and effects by the names of their files: all that the game needs of the sound. One track of music plays at a
// time, and up to 32 effects. What can't be found or read is silent. Volumes go from 0 to 1.
class SimpleAudioEngine : public TypeInfo {
public:
    static SimpleAudioEngine *sharedEngine();
    static void end(); // the next call starts everything anew

    long getClassTypeInfo() override;

    void preloadBackgroundMusic(const std::string &path);
    void playBackgroundMusic(const std::string &path, bool loop = false);
    void stopBackgroundMusic(bool releaseData = false);
    void pauseBackgroundMusic();
    void resumeBackgroundMusic();
    void setBackgroundMusicVolume(float volume);

    void preloadEffect(const std::string &path);
    std::uint32_t playEffect(const std::string &path, bool loop = false); // the effect's id
    void stopAllEffects();
    void setEffectsVolume(float volume);
};

} // namespace OrvelSound
