/*
 * Gives each message of the protocol a name, so that senders and handlers agree on its two
 * numbers. The type picks a row of kModules in GameNetManager.cpp and the id a slot in that
 * module's handler table. Both numbers go out in the packet, so changing one here breaks the
 * understanding with the server. A name alone handles nothing: a received message also needs a row
 * in a MessageTable. A new type needs its place in kModules and a slot in GameNetManager, or
 * registerMessage turns its rows away.
 */
#pragma once

#include "Classes/NetWork/MessageName.h"

// The login server.
inline constexpr MessageName kAccountSignIn{1, 6};

// The way into the game, and the role's state.
inline constexpr MessageName kServerError{2, 1}; // told: any request is refused
inline constexpr MessageName kCreateRole{2, 4};
// Ids may have gaps, such as 5 here. A message with such an id finds no handler, and this module
// drops it without a complaint.
inline constexpr MessageName kNoRoleYet{2, 6}; // told
// Sent without a body. GameNetManager puts one right behind each request that it keeps as open,
// besides those sent by its timer.
inline constexpr MessageName kHeartbeat{2, 7};
// Messages that are only told pass through the same Dispatch as replies, and so they too end
// IsAwaitingAnswer.
inline constexpr MessageName kPlayerData{2, 8}; // told
inline constexpr MessageName kObjectList{2, 9}; // told
// A vector sent with SendRequest carries no count, so the number of values follows only from the
// size of the packet.
inline constexpr MessageName kHeroBattleValues{2, 10};
inline constexpr MessageName kMissionProgress{2, 11};    // told, as the last on the way in
inline constexpr MessageName kGiftList{2, 12};           // told
inline constexpr MessageName kActivityAttempts{2, 13};   // told
inline constexpr MessageName kMoneyChanged{2, 15};       // told
inline constexpr MessageName kSweepRunDrops{2, 16};      // told
inline constexpr MessageName kSkillPointsChanged{2, 17}; // told
inline constexpr MessageName kStaminaChanged{2, 18};     // told
inline constexpr MessageName kAchievementsTaken{2, 19};  // told
inline constexpr MessageName kSaveGuideStep{2, 20};
// Goes by plain SendRequest, which doesn't keep it among the open requests.
inline constexpr MessageName kPlotShown{2, 21};
inline constexpr MessageName kGoodsBought{2, 22}; // told
inline constexpr MessageName kFunctionAnnounced{2, 23};
inline constexpr MessageName kVersionVerdict{2, 26};      // told
inline constexpr MessageName kCrazyAdventureState{2, 27}; // told
inline constexpr MessageName kStarRewardsTaken{2, 28};    // told
inline constexpr MessageName kLoadPlayer{2, 29};
inline constexpr MessageName kReloadPlayer{2, 31}; // after a lost connection
inline constexpr MessageName kAskAugury{2, 32};
// The two directions carry different things, so the handler can't read the message as an echo of
// the request.
inline constexpr MessageName kGuideFinished{2, 33};    // from the server it brings a step
inline constexpr MessageName kWorldChatHistory{2, 34}; // told
inline constexpr MessageName kPlotCompetitionCounts{2, 35};
inline constexpr MessageName kPaymentKey{2, 36};               // told; the client has no use for it
inline constexpr MessageName kCarnivalState{2, 37};            // told
inline constexpr MessageName kBattleValueActivityState{2, 38}; // told
inline constexpr MessageName kLimitActivityState{2, 39};       // told
// The highest id of this module: 40 needs 41 slots, just what kModules gives it. A higher one with
// a handler makes the table grow.
inline constexpr MessageName kAllianceChatHistory{2, 40};      // told

// A game master's command, and what it may change.
inline constexpr MessageName kGmCommand{3, 1};
// These come under ids of their own, not under that of the command, so each kind of change needs
// its own handler row.
inline constexpr MessageName kGmHero{3, 2};        // told
inline constexpr MessageName kGmData{3, 3};        // told
inline constexpr MessageName kGmDebris{3, 4};      // told
inline constexpr MessageName kGmEquip{3, 5};       // told
inline constexpr MessageName kGmChargeReset{3, 6}; // told
inline constexpr MessageName kGmItem{3, 7};        // told

// Heroes.
inline constexpr MessageName kEvolveHero{4, 1};
inline constexpr MessageName kEnhanceHero{4, 2};
inline constexpr MessageName kRaiseSkill{4, 3};
inline constexpr MessageName kPlaceHero{4, 4};
// Follows on 4, as 5 and 6 have no name here; the ids are the protocol's and can't be closed up.
inline constexpr MessageName kBreakThrough{4, 7};
inline constexpr MessageName kRaiseHeroFromSouls{4, 8};
inline constexpr MessageName kPromoteHero{4, 9};
inline constexpr MessageName kEnhanceWornEquips{4, 10};
inline constexpr MessageName kCollocationChanged{4, 11};

// Battles, sweeps and the quiz.
inline constexpr MessageName kMissionStart{6, 1};
inline constexpr MessageName kMissionResult{6, 2};
// Update may end its frame between this message and the result, so what it brings has to be kept
// until then.
inline constexpr MessageName kBattleDrops{6, 3}; // told, before the result that they belong to
inline constexpr MessageName kActivityStart{6, 4};
inline constexpr MessageName kActivityResult{6, 5};
inline constexpr MessageName kWizardOpponents{6, 6};
inline constexpr MessageName kWizardResult{6, 7};
inline constexpr MessageName kArenaStart{6, 8};
inline constexpr MessageName kArenaResult{6, 9};
inline constexpr MessageName kSweepMission{6, 10};
inline constexpr MessageName kBossStart{6, 11};
// The reply has the same name and is told apart only by its direction.
inline constexpr MessageName kBossDamage{6, 12}; // the reply says what life it has left
inline constexpr MessageName kBossResult{6, 13};
// Of the quiz's messages the client sends the start and the rounds; the opponent, the questions
// and the result come by themselves, each to its own handler.
inline constexpr MessageName kQuizStart{6, 14};
inline constexpr MessageName kQuizOpponent{6, 15};  // told
inline constexpr MessageName kQuizQuestions{6, 16}; // told
inline constexpr MessageName kQuizRound{6, 17};
inline constexpr MessageName kQuizResult{6, 18}; // told
inline constexpr MessageName kCrazyAdventureStart{6, 19};
inline constexpr MessageName kBuyCrazyAdventureBuff{6, 20};
inline constexpr MessageName kCrazyAdventureResult{6, 21};
inline constexpr MessageName kPassCrazyAdventureFloor{6, 22};
// Not to be mixed up with kBattleDrops, which the server tells by itself.
inline constexpr MessageName kBattleExtraLoot{6, 23}; // gold and boxes that the fight itself dropped
inline constexpr MessageName kTreasureStart{6, 24};
inline constexpr MessageName kTreasureResult{6, 25};
inline constexpr MessageName kFestivalStart{6, 26};
inline constexpr MessageName kFestivalResult{6, 27};

// What costs money.
inline constexpr MessageName kSummonHeroes{7, 1};
inline constexpr MessageName kBuyExchangeGoods{7, 2};
inline constexpr MessageName kResetAttempts{7, 3};
inline constexpr MessageName kBuyAgain{7, 4};  // stamina or skill points
// Comes without a request, so its handler can't count on a screen that waits for it.
inline constexpr MessageName kRecharged{7, 5}; // told
inline constexpr MessageName kBuyHonourGoods{7, 6};
inline constexpr MessageName kBuyBossRevive{7, 7};
inline constexpr MessageName kBuyGroceryGoods{7, 9};
// Not to be sent just to refresh a screen, since each request is a purchase. Sent as
// OpenRequests::Awaited, a second one doesn't leave while the first is awaited.
inline constexpr MessageName kGroceryOffer{7, 10}; // asking for it buys a new one
inline constexpr MessageName kBuyGold{7, 11};
inline constexpr MessageName kBuyVipGift{7, 12};

// Letters.
inline constexpr MessageName kTakeGift{8, 1};
// This module's ids begin with 1, and its table has 3 slots: 1 and 2 can be handled, 3 and above
// are reported through assertInfo.
inline constexpr MessageName kGiftArrived{8, 2}; // told

// Friends.
inline constexpr MessageName kAddFriend{9, 1};
inline constexpr MessageName kSearchFriend{9, 2};
inline constexpr MessageName kRecommendFriends{9, 3};
// The list comes by itself, so nothing here asks for it again.
inline constexpr MessageName kFriendList{9, 4};  // told
inline constexpr MessageName kNewFollower{9, 5}; // told
inline constexpr MessageName kAnswerFollower{9, 6};
inline constexpr MessageName kGiveFriendStamina{9, 7};
inline constexpr MessageName kDeleteFriend{9, 8};
// The last id that the table of 10 slots has room for; without a handler row, a message 10 would
// be reported as out of range.
inline constexpr MessageName kTakeFriendStamina{9, 9};

// Chat.
inline constexpr MessageName kPrivateChatLine{10, 1};
inline constexpr MessageName kWorldChatLine{10, 2};
// A notice has its own id beside the chat lines, so it can be handled apart from what players
// write.
inline constexpr MessageName kWorldNotice{10, 3}; // told
inline constexpr MessageName kGmNotice{10, 4};    // told
inline constexpr MessageName kAllianceChatLine{10, 5};
inline constexpr MessageName kChatForbidden{10, 6}; // told

// Rewards to claim.
inline constexpr MessageName kClaimLoginAward{11, 1};
inline constexpr MessageName kClaimSignIn{11, 2};
inline constexpr MessageName kClaimAchievement{11, 3};
// Id 4 is skipped. A message {11, 4} would still lie inside the table of 20 slots and be dropped
// in silence, while {11, 20} would be reported.
inline constexpr MessageName kClaimGrowthFund{11, 5};
inline constexpr MessageName kClaimPrayer{11, 6};
inline constexpr MessageName kClaimMonthCard{11, 7};
inline constexpr MessageName kClaimStarReward{11, 8};
inline constexpr MessageName kClaimDailyTask{11, 9};
inline constexpr MessageName kClaimDailyBox{11, 10};
inline constexpr MessageName kRedeemGiftCode{11, 11};
inline constexpr MessageName kClaimSuccessiveCharge{11, 12};
inline constexpr MessageName kClaimPlotCompetition{11, 13};
inline constexpr MessageName kClaimCarnivalTask{11, 14};
inline constexpr MessageName kClaimCarnivalPrize{11, 15};
inline constexpr MessageName kClaimBattleValueGoal{11, 16};
inline constexpr MessageName kClaimLimitActivity{11, 17};
inline constexpr MessageName kClaimSingleCharge{11, 18};
inline constexpr MessageName kClaimTotalCharge{11, 19};

// Items.
inline constexpr MessageName kItemAwards{12, 1}; // told: what a used item held
inline constexpr MessageName kSellItems{12, 2};
inline constexpr MessageName kUseItem{12, 3};

// Rankings.
inline constexpr MessageName kWizardRanking{13, 1};
// Id 2 is skipped, as 4 is among the rewards.
inline constexpr MessageName kArenaRanking{13, 3};
inline constexpr MessageName kArenaOpponents{13, 4};
inline constexpr MessageName kBossRanking{13, 5};
inline constexpr MessageName kCrazyAdventureRanking{13, 6};
inline constexpr MessageName kMissionStarRanking{13, 7};
inline constexpr MessageName kBattleValueRanking{13, 8};

// The state of events.
inline constexpr MessageName kGrowthFundBought{14, 1}; // told
inline constexpr MessageName kBossState{14, 2};
// Told on its own, so a boss screen can learn of the end without asking for kBossState.
inline constexpr MessageName kBossKilled{14, 3}; // told
inline constexpr MessageName kTreasureBoxList{14, 4};
inline constexpr MessageName kExploreTreasure{14, 5};
inline constexpr MessageName kHarvestTreasure{14, 6};
inline constexpr MessageName kTreasureLog{14, 7};      // told
inline constexpr MessageName kExtraChargeState{14, 8}; // told

// Equipment.
inline constexpr MessageName kSellEquips{15, 2};
// This module has no complaint in kModules: an id past its 9 slots is dropped like one without a
// handler.
inline constexpr MessageName kRefineEquip{15, 3};
inline constexpr MessageName kEnhanceEquip{15, 4};
inline constexpr MessageName kChangeEquip{15, 5};
inline constexpr MessageName kComposeEquip{15, 6};
inline constexpr MessageName kDecomposeEquips{15, 7};
// One request for the whole set, where kChangeEquip is a message of its own.
inline constexpr MessageName kWearEquips{15, 8}; // several at once

// Alliances.
inline constexpr MessageName kAllianceInfo{16, 1};
inline constexpr MessageName kAllianceRanking{16, 2};
inline constexpr MessageName kAlliancesToJoin{16, 3};
inline constexpr MessageName kAllianceMemberList{16, 4};       // told
// A single change has its own id, apart from the full list, and the applicants below follow the
// same pattern.
inline constexpr MessageName kAllianceMemberChanged{16, 5};    // told
inline constexpr MessageName kAllianceApplicantList{16, 6};    // told
inline constexpr MessageName kAllianceApplicantChanged{16, 7}; // told
inline constexpr MessageName kFoundAlliance{16, 8};
inline constexpr MessageName kDissolveAlliance{16, 9};
inline constexpr MessageName kQuitAlliance{16, 10};
inline constexpr MessageName kApplyToAlliance{16, 11};
inline constexpr MessageName kWithdrawApplication{16, 12};
inline constexpr MessageName kAnswerApplicant{16, 13};
inline constexpr MessageName kAppointViceLeader{16, 14}; // or dismiss him
// A handler for this name has to deal with the player's own removal, not with the success of a
// kick that he asked for.
inline constexpr MessageName kKickMember{16, 15};        // from the server: the player himself is out
inline constexpr MessageName kHandOverAlliance{16, 16};
inline constexpr MessageName kSetAllianceJoinMode{16, 17};
// Id 18 is skipped between the join mode and this one.
inline constexpr MessageName kSetAllianceEmblem{16, 19};
inline constexpr MessageName kDonateToAlliance{16, 20};
inline constexpr MessageName kClaimAllianceBox{16, 21};
inline constexpr MessageName kBuyAllianceGoods{16, 22};
// Id 23 fills the last of the 24 slots that kModules gives the alliances.
inline constexpr MessageName kSearchAlliance{16, 23};

// What the client reports of itself.
inline constexpr MessageName kReportText{17, 1};
