#pragma once

#include "Classes/Data/Player/CEveryDayUIData.h"

// What the player's deeds count towards. The server counts the same by itself and tells it only at the sign-in.

// The types of the table of daily tasks, but for the one that goes by the VIP level.
enum DailyTask : int {
    kMissionTask = 0,
    kEliteMissionTask = 1,
    kDiamondSummonTask = 2,
    kGoldSummonTask = 3,
    kHeroLevelTask = 4,
    kSkillLevelTask = 5,
    kEquipLevelTask = 6,
    kAuguryTask = 7,
    kEventCopyTask = 8,
    kArenaTask = 9,
    kRefiningTask = 10,
    kWizardTask = 11,
    kCrazyAdventureTask = 12,
    kPromotionTask = 13,
    kBossTask = 14,
};

inline void countForTask(DailyTask task, int amount = 1) {
    Dunmarrow::CEveryDayUIData::getInstance().AddTaskProgress(task, amount);
}

// For countForEvents: the types of the carnival's tasks, which are the kinds of the limited activities too.
enum EventCount : int {
    kDaysSignedIn = 1,
    kMissionsWon = 2,
    kEliteMissionsWon = 3,
    kGoldPurchases = 4,
    kStaminaPurchases = 5,
    kWizardContests = 6,
    kEventCopiesBegun = 7,
    kHuntsBegun = 8,
    kArenaBattlesBegun = 9,
    kGoldSummons = 10,
    kDiamondSummons = 11,
    kDiamondsSpent = 12,
    kGoldSpent = 13,
    kSkillsRaised = 14,
    kGoldGained = 15,
    kCrazyAdventureStars = 16,
    kDiamondsRecharged = 17,
    // These are not counted, but looked up in what the player has.
    kHeroesEvolved = 18,
    kHeroesPromoted = 19,
    kPiecesRefined = 20,
};

// The kinds of the table of achievements. CPlayer::AddAchieveCount counts waves, arena battles and skills; the others
// are looked up in what the player has.
enum AchievementKind : int {
    kLevelAchievement = 0,
    kGoldAchievement = 1,
    kWavesAchievement = 2,
    kArenaAchievement = 3,
    kPowerAchievement = 4,
    kStarsAchievement = 5,
    kEliteStarsAchievement = 6,
    kCrazyStarsAchievement = 7,
    kRefinedPiecesAchievement = 8,
    kPieceQualityAchievement = 9,
    kSkillsAchievement = 10,
    kHeroQualityAchievement = 11,
    kEvolvedHeroesAchievement = 12,
    kHeroLevelAchievement = 13,
    kPromotedHeroesAchievement = 14,
    kArenaRankAchievement = 15,
};
