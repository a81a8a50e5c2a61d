#pragma once

// The numbers by which screens know where the novice guide stands, as the table fresh_player_Tips has them.

// What a step waits for. Several steps may share one, so that a screen needn't know the lessons that lead through it.
enum GuideTrigger : int {
    // The places of the lower bar and of the home page
    kToSummoningTrigger = 1,
    kToTeamTrigger = 4,
    kToAdventureTrigger = 8,
    kToHomeTrigger = 22,
    kToHeroesTrigger = 23,
    kToTrialsTrigger = 38,
    kToFriendsTrigger = 42,
    kToEquipmentTrigger = 44,

    // Summoning, and the team
    kOneForGoldTrigger = 2,
    kOneForDiamondsTrigger = 3,
    kAfterGoldSummonTrigger = 35,
    kAfterDiamondSummonTrigger = 36,
    kEmptySlotTrigger = 5,
    kTickHeroTrigger = 6,
    kConfirmHeroTrigger = 7,
    kTrainFromTeamTrigger = 15,

    // The adventure
    kChapterTrigger = 9,
    kFightTrigger = 10,
    kBeforeFirstBattleTrigger = 11,
    kInFirstBattleTrigger = 12,
    kBackToMapTrigger = 13,
    kAfterLaterBattleTrigger = 51,

    // Training
    kTrainFromListTrigger = 24,
    kTenLevelsTrigger = 16,
    kEnhancedTrigger = 34,
    kSkillTabTrigger = 37,
    kEvolutionTabTrigger = 18,
    kMaterialTrigger = 19,
    kCloseSourcesTrigger = 20,
    kEvolveTrigger = 21,
    kEvolvedTrigger = 27,
    kBreakThroughTrigger = 26,
    kBrokenThroughTrigger = 40,
    kPromotionTabTrigger = 25,
    kWholeRankTrigger = 48,
    kPromotedTrigger = 49,

    // Equipment
    kEquipSlotTrigger = 28,
    kTickPieceTrigger = 29,
    kConfirmPieceTrigger = 30,
    kWornTrigger = 50,
    kOpenRefiningTrigger = 45,
    kRefineTrigger = 46,
    kRefinedTrigger = 47,

    kSearchFriendsTrigger = 43,
};

// The steps that a screen knows by their own number.
enum GuideStep : int {
    // The opening battle, after kOpeningStep
    kTapStageStep = 1001,
    kAutoButtonStep = 1003,
    kThreatStep = 1004, // until then, the monsters are held back
    kPressIconStep = 1005,
    kHitPromptStep = 1006,
    kLastWordsStep = 1007,

    kBeforePlacingStep = 1107,
    kAfterPlacingStep = 1110,
    kLeaveTrainingStep = 1126,
    kEnhancePieceStep = 1141,
    kAllLevelsAtOnceStep = 1142,
    kPieceRisingStep = 1143,
    kCloseEnhancingStep = 1144,
    kSkillsLessonStep = 1176, // the first for which the player has to rise again
    kFirstSkillStep = 1180,
    kEventsLessonStep = 1187,
    kEventsStep = 1188,
    kArenaLessonStep = 1190,
    kArenaStep = 1191, // it goes on when the bar has left for the arena
    kChallengeStep = 1192,
    kEvolutionLessonStep = 1200,
    kFriendsLessonStep = 1300,
    kSearchOpensStep = 1306,
    kRefiningLessonStep = 1400,
    kRefiningOpensStep = 1406,
    kFriendMailStep = 1411,
    kMailTabStep = 1413,
    kPromotionLessonStep = 1500,
    kNoMoreLessonsStep = 1700,

    // The way to the first star reward
    kFirstStarRewardStep = 1600,
    kStarButtonStep = 1601,
    kClaimStarRewardStep = 1602,
    kStarRewardTakenStep = 1603,
    kLastStarRewardStep = 1604,
};
