#pragma once

#include <cstdint>

// The game's sounds go by their ids in the sound table. Screens don't call the manager: they queue a sound event.

extern std::int32_t g_iSoundPreloadCount; // rows of the table that the preloading has passed

// The file in the sound folder of the platform; null for a platform that has none. The text is formatString's.
const char *GetSoundPath(const char *fileName);

void preloadAllSoundEffect(); // all that don't loop

void PlayGameSound(int kind, int soundId, int action);

// The volumes of ClientSettings.h, 0 to 100.
void ApplySoundVolume();
void SetMusicVolume(int volume);
void SetEffectVolume(int volume);

namespace Dunmarrow {

class CSoundManager {
public:
    static CSoundManager &getInstance();

    void handSound(int kind, int soundId, int action); // as a sound event has them
    void playMusic(int soundId);                       // goes on if it is the one that plays
    void playEffect(int soundId);

    void ApplyVolume();
    void SetMusicVolume(int volume);
    void SetEffectVolume(int volume);

private:
    int m_iCurMusicID = 0; // 0: none
};

} // namespace Dunmarrow
