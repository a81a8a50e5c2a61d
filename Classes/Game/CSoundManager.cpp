/*
 * Turns the sound ids of the table into files of the platform's sound folder and hands those to
 * the audio engine. A sound event comes in through PlayGameSound and handSound, which picks
 * playEffect or playMusic; both look up the row, then its file, and give up quietly where either
 * is lacking. The manager itself remembers just the id of the current music. The switches and
 * volumes are globals of the client, and the engine hears of a changed volume through ApplyVolume.
 */
#include "Classes/Game/CSoundManager.h"

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/Paths.h"
#include "Classes/Common/ResourceUnreadable.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SoundTable.h"
#include "Classes/NetWork/GameEvents.h"
#include "audio/SimpleAudioEngine.h"
#include "engine/files/CCFileUtils.h"

#include <algorithm>

using Dunmarrow::CGameDataManager;
using Dunmarrow::CSoundManager;

std::int32_t g_iSoundPreloadCount = 0;

static OrvelSound::SimpleAudioEngine *engine() {
    return OrvelSound::SimpleAudioEngine::sharedEngine();
}

const char *GetSoundPath(const char *fileName) {
    switch (PlatformType) {
    case WindowsPlatform:
        return formatString("sound/win/%s", fileName);
    case AndroidPlatform:
        return formatString("sound/android/%s", fileName);
    case IosPlatform:
        return formatString("sound/ios/%s", fileName);
    default:
        return nullptr;
    }
}

// Null for a sound without a file.
static const char *pathOf(const Dunmarrow::strSoundBaseData &sound) {
    const char *path = isNonEmptyString(sound.file) ? GetSoundPath(sound.file) : nullptr;
    auto *files = orvel2d::CCFileUtils::sharedFileUtils();
    // A path whose file is missing is reported, but still returned. Null thus means that the row
    // names no file or the platform has no folder, not that the file couldn't be found.
    if (path && !files->isFileExist(files->fullPathForFilename(path))) {
        logError("There is no sound file %s", path);
        ResourceUnreadable::runAll();
    }
    return path;
}

// Null, with a line in the log, for a number that the table doesn't have.
static const Dunmarrow::strSoundBaseData *findSound(int soundId) {
    const Dunmarrow::strSoundBaseData *sound = CGameDataManager::getInstance().GetSoundBaseDataByMap(soundId);
    if (!sound)
        logError("There is no sound %d", soundId);
    return sound;
}

void preloadAllSoundEffect() {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const int count = tables.GetSoundBaseDataNum();
    // Goes through the rows by their position, not by sound id, so gaps between the ids don't
    // matter.
    for (int i = 0; i < count; ++i) {
        const Dunmarrow::strSoundBaseData *sound = tables.GetSoundBaseDataByArray(static_cast<unsigned int>(i));
        const char *path = sound->loop == 0 ? pathOf(*sound) : nullptr;
        if (path)
            engine()->preloadEffect(path);
        // Rows that are skipped count too, so a first run over 40 rows, 10 of them looping, ends
        // at 40 and not at 30.
        ++g_iSoundPreloadCount;
        g_iLoadingStage = LoadingSounds;
    }
}

void PlayGameSound(int kind, int soundId, int action) {
    CSoundManager::getInstance().handSound(kind, soundId, action);
}

void ApplySoundVolume() {
    CSoundManager::getInstance().ApplyVolume();
}

void SetMusicVolume(int volume) {
    CSoundManager::getInstance().SetMusicVolume(volume);
}

void SetEffectVolume(int volume) {
    CSoundManager::getInstance().SetEffectVolume(volume);
}

CSoundManager &CSoundManager::getInstance() {
    static CSoundManager s_instance;
    return s_instance;
}

void CSoundManager::handSound(int kind, int soundId, int action) {
    namespace Sound = EventSystem::Sound;
    if (kind != Sound::Effect && kind != Sound::Music)
        return;
    if (action != Sound::Play)
        logAssert();
    else if (kind == Sound::Effect)
        playEffect(soundId);
    else
        playMusic(soundId);
}

void CSoundManager::playMusic(int soundId) {
    // Asking for the music that already plays must not start it from the beginning. An id of 0
    // changes nothing; it doesn't stop the music.
    if (soundId == 0 || soundId == m_iCurMusicID || MusicEnabled == 0)
        return;
    // Forgotten before the lookup, so that an id that fails is not taken for the current one and
    // can be asked for again.
    m_iCurMusicID = 0;
    const strSoundBaseData *sound = findSound(soundId);
    if (!sound)
        return gameLog::tips("can't find the music ID", __func__, 138); // the number that the line is known by
    const char *path = pathOf(*sound);
    if (!path)
        return;
    engine()->playBackgroundMusic(path, sound->loop != 0);
    m_iCurMusicID = soundId;
}

void CSoundManager::playEffect(int soundId) {
    if (EffectsEnabled == 0)
        return;
    const strSoundBaseData *sound = findSound(soundId);
    const char *path = sound ? pathOf(*sound) : nullptr;
    if (path)
        engine()->playEffect(path, sound->loop != 0);
}

void CSoundManager::ApplyVolume() {
    // The settings hold percent and the engine gets a fraction: 75 becomes 0.75. Without the cast,
    // the integer division would give 0 for everything below 100.
    engine()->setEffectsVolume(static_cast<float>(EffectsVolume) / 100);
    engine()->setBackgroundMusicVolume(static_cast<float>(MusicVolume) / 100);
}

void CSoundManager::SetMusicVolume(int volume) {
    // The setting itself is kept in range, so 130 is stored as 100 and -5 as 0.
    MusicVolume = std::clamp(volume, 0, 100);
    ApplyVolume();
}

void CSoundManager::SetEffectVolume(int volume) {
    EffectsVolume = std::clamp(volume, 0, 100);
    ApplyVolume();
}
