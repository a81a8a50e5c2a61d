#pragma once

#include "standin/MessageName.h"

namespace standin {

// The login server.
constexpr MessageName kAccountSignIn{1, 6};

// The way into the game, and the role's state.
constexpr MessageName kServerError{2, 1}, kCreateRole{2, 4}, kNoRoleYet{2, 6}, kHeartbeat{2, 7}, kPlayerData{2, 8},
    kObjectList{2, 9}, kHeroBattleValues{2, 10}, kMissionProgress{2, 11}, kGiftList{2, 12}, kActivityAttempts{2, 13},
    kMoneyChanged{2, 15}, kSweepRunDrops{2, 16}, kSkillPointsChanged{2, 17}, kStaminaChanged{2, 18},
    kAchievementsTaken{2, 19}, kSaveGuideStep{2, 20}, kPlotShown{2, 21}, kGoodsBought{2, 22}, kFunctionAnnounced{2, 23},
    kVersionVerdict{2, 26}, kCrazyAdventureState{2, 27}, kStarRewardsTaken{2, 28}, kLoadPlayer{2, 29},
    kReloadPlayer{2, 31}, kAskAugury{2, 32}, kGuideFinished{2, 33}, kWorldChatHistory{2, 34},
    kPlotCompetitionCounts{2, 35}, kPaymentKey{2, 36}, kCarnivalState{2, 37}, kBattleValueActivityState{2, 38},
    kLimitActivityState{2, 39}, kAllianceChatHistory{2, 40};

// A game master's command, and what it may change.
constexpr MessageName kGmCommand{3, 1}, kGmHero{3, 2}, kGmData{3, 3}, kGmDebris{3, 4}, kGmEquip{3, 5},
    kGmChargeReset{3, 6}, kGmItem{3, 7};

// Heroes.
constexpr MessageName kEvolveHero{4, 1}, kEnhanceHero{4, 2}, kRaiseSkill{4, 3}, kPlaceHero{4, 4}, kBreakThrough{4, 7},
    kRaiseHeroFromSouls{4, 8}, kPromoteHero{4, 9}, kEnhanceWornEquips{4, 10}, kCollocationChanged{4, 11};

// Battles, sweeps and the quiz.
constexpr MessageName kMissionStart{6, 1}, kMissionResult{6, 2}, kBattleDrops{6, 3}, kActivityStart{6, 4},
    kActivityResult{6, 5}, kWizardOpponents{6, 6}, kWizardResult{6, 7}, kArenaStart{6, 8}, kArenaResult{6, 9},
    kSweepMission{6, 10}, kBossStart{6, 11}, kBossDamage{6, 12}, kBossResult{6, 13}, kQuizStart{6, 14},
    kQuizOpponent{6, 15}, kQuizQuestions{6, 16}, kQuizRound{6, 17}, kQuizResult{6, 18}, kCrazyAdventureStart{6, 19},
    kBuyCrazyAdventureBuff{6, 20}, kCrazyAdventureResult{6, 21}, kPassCrazyAdventureFloor{6, 22},
    kBattleExtraLoot{6, 23}, kTreasureStart{6, 24}, kTreasureResult{6, 25}, kFestivalStart{6, 26},
    kFestivalResult{6, 27};

// What costs money.
constexpr MessageName kSummonHeroes{7, 1}, kBuyExchangeGoods{7, 2}, kResetAttempts{7, 3}, kBuyAgain{7, 4},
    kRecharged{7, 5}, kBuyHonourGoods{7, 6}, kBuyBossRevive{7, 7}, kBuyGroceryGoods{7, 9}, kGroceryOffer{7, 10},
    kBuyGold{7, 11}, kBuyVipGift{7, 12};

// Letters.
constexpr MessageName kTakeGift{8, 1}, kGiftArrived{8, 2};

// Friends.
constexpr MessageName kAddFriend{9, 1}, kSearchFriend{9, 2}, kRecommendFriends{9, 3}, kFriendList{9, 4},
    kNewFollower{9, 5}, kAnswerFollower{9, 6}, kGiveFriendStamina{9, 7}, kDeleteFriend{9, 8}, kTakeFriendStamina{9, 9};

// Chat.
constexpr MessageName kPrivateChatLine{10, 1}, kWorldChatLine{10, 2}, kWorldNotice{10, 3}, kGmNotice{10, 4},
    kAllianceChatLine{10, 5}, kChatForbidden{10, 6};

// Rewards to claim.
constexpr MessageName kClaimLoginAward{11, 1}, kClaimSignIn{11, 2}, kClaimAchievement{11, 3}, kClaimGrowthFund{11, 5},
    kClaimPrayer{11, 6}, kClaimMonthCard{11, 7}, kClaimStarReward{11, 8}, kClaimDailyTask{11, 9},
    kClaimDailyBox{11, 10}, kRedeemGiftCode{11, 11}, kClaimSuccessiveCharge{11, 12}, kClaimPlotCompetition{11, 13},
    kClaimCarnivalTask{11, 14}, kClaimCarnivalPrize{11, 15}, kClaimBattleValueGoal{11, 16}, kClaimLimitActivity{11, 17},
    kClaimSingleCharge{11, 18}, kClaimTotalCharge{11, 19};

// Items.
constexpr MessageName kItemAwards{12, 1}, kSellItems{12, 2}, kUseItem{12, 3};

// Rankings.
constexpr MessageName kWizardRanking{13, 1}, kArenaRanking{13, 3}, kArenaOpponents{13, 4}, kBossRanking{13, 5},
    kCrazyAdventureRanking{13, 6}, kMissionStarRanking{13, 7}, kBattleValueRanking{13, 8};

// The state of events.
constexpr MessageName kGrowthFundBought{14, 1}, kBossState{14, 2}, kBossKilled{14, 3}, kTreasureBoxList{14, 4},
    kExploreTreasure{14, 5}, kHarvestTreasure{14, 6}, kTreasureLog{14, 7}, kExtraChargeState{14, 8};

// Equipment.
constexpr MessageName kSellEquips{15, 2}, kRefineEquip{15, 3}, kEnhanceEquip{15, 4}, kChangeEquip{15, 5},
    kComposeEquip{15, 6}, kDecomposeEquips{15, 7}, kWearEquips{15, 8};

// Alliances.
constexpr MessageName kAllianceInfo{16, 1}, kAllianceRanking{16, 2}, kAlliancesToJoin{16, 3},
    kAllianceMemberList{16, 4}, kAllianceMemberChanged{16, 5}, kAllianceApplicantList{16, 6},
    kAllianceApplicantChanged{16, 7}, kFoundAlliance{16, 8}, kDissolveAlliance{16, 9}, kQuitAlliance{16, 10},
    kApplyToAlliance{16, 11}, kWithdrawApplication{16, 12}, kAnswerApplicant{16, 13}, kAppointViceLeader{16, 14},
    kKickMember{16, 15}, kHandOverAlliance{16, 16}, kSetAllianceJoinMode{16, 17}, kSetAllianceEmblem{16, 19},
    kDonateToAlliance{16, 20}, kClaimAllianceBox{16, 21}, kBuyAllianceGoods{16, 22}, kSearchAlliance{16, 23};

// What the client reports of itself.
constexpr MessageName kReportText{17, 1};

} // namespace standin
