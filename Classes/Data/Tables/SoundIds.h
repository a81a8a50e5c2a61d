#pragma once

// The rows of the table GameSound that the code asks for. The voices of heroes, monsters and skills are named by their
// own tables, and a button sounds by itself (kButtonSound).

enum MusicId : int { // for PushMusicMsg
    kHomeMusic = 1,
    kVictoryMusic = 8,
    kDefeatMusic = 9,
    kOpeningMusic = 10, // the world boss has it too
    kSummonMusic = 17,
    kQuizMusic = 30,
};
inline constexpr int kBattleMusic[] = {6, 7, 19};

enum SoundId : int { // for PushSoundEffectMsg and onTap
    kRightAnswerSound = 3,
    kWrongAnswerSound = 4,
    kBreakthroughSound = 11,
    kSaleSound = 12,
    kEquipSound = 14,
    kCoinSound = 16,
    kPreviewSound = 18,
    kHisCrySound = 22,
    kHerCrySound = 24,
    kRewardSound = 28,
    kEnhanceSound = 29,
    kQuizEndSound = 31,
    kSummonSound = 33,
    kEvolveSound = 36,
    kSkillSound = 37,
    kPromoteSound = 38,
    kPromptSound = 51,
    kStrikeSound = 52,
};
inline constexpr int kShoutSounds[2][2] = {{20, 21}, {34, 35}}; // two for each gender
