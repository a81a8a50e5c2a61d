/*
 * Lets a rule break off a request from any depth of calls: refuse throws a Refused that carries
 * the reason, and require does the same when its condition is false. Nothing after a failed check
 * runs, and no function on the way has to hand back an error code.
 */
#pragma once

namespace standin {

// Why the game server refuses a request. The client has a text for each.
enum class Refusal {
    None = 0, // never sent
    // The numbers go to the client as they stand, in an i32, so a gap such as that between 7 and
    // 14 must not be closed by renumbering. Session::signIn sends this one itself and doesn't
    // throw it.
    SignedInElsewhere = 5,
    InvalidName = 7,
    NameIsTaken = 14,
    NobodyFound = 15,
    InvalidAccount = 17,
    UnknownCommand = 21,
    TooLittleGold = 22,
    TooFewDiamonds = 23,
    NoRoomForMore = 24,
    LevelTooLow = 25,
    VipLevelTooLow = 26,

    NoSuchHero = 27,
    CannotEvolve = 28,
    CannotTrain = 29,
    HeroAtLevelLimit = 30,
    CannotBreakThrough = 33,
    TeamNeedsCaptain = 37,
    TooFewSoulsForHero = 39,
    PromotionAtLimit = 40,
    SkillClosed = 41,
    SkillAtLimit = 42,
    TooFewSkillPoints = 43,

    NoSuchItem = 44,
    TooFewItems = 45,
    ItemCannotBeUsed = 46,
    TooFewFragments = 47,

    MissionNotReached = 48,
    NoSuchBattle = 49,
    NoAttemptsLeft = 50,
    TooLittleStamina = 51,
    ActivityNotOpen = 52,
    ActivityOver = 53,
    NoChallengesLeft = 54,
    TooFewStarsToSweep = 55,
    EliteNotReached = 56,

    NotForSale = 57,
    SoldOut = 58,
    BoughtOften = 59,
    RefreshedOften = 60,
    SomeAreLeft = 61,
    CannotBeReset = 62,
    TooLittleHonour = 63,
    TooLittleReputation = 64,
    TooLittleMerit = 65,
    GoldBoughtOften = 66,

    NoSuchLetter = 67,
    NoSuchPlayer = 68,
    FriendsAtLimit = 70,
    FriendsAlready = 71,
    StaminaGivenAlready = 74,
    NoStaminaToTake = 78,
    StaminaTakenOften = 79,

    NoSuchReward = 80,
    RewardTaken = 81,
    RewardNotReached = 82,

    NoSuchEquip = 83,
    EquipDoesNotFit = 85,
    EquipAtLevelLimit = 86,
    EquipAtRefineLimit = 88,
    TooFewFragmentsForEquip = 91,
    EquipCannotBeTakenApart = 92,
    EquipIsWorn = 93,

    NoGrowthPlan = 95,
    NoMonthCard = 96,
    NoAuguriesLeft = 97,
    AugurRests = 98,
    PrayedAlready = 101,
    StillWaiting = 103,
    WaitIsOver = 104,
    TooFewAdventureStars = 105,
    TreasureNotHeld = 108,
    TreasureHeldAlready = 109,
    SearchNotOver = 110,
    HeroIsAway = 111,
    NoSuchCode = 114,
    CodeUsed = 115,

    NoSuchAlliance = 119,
    NoSuchMember = 120,
    NotInAlliance = 121,
    InAllianceAlready = 122,
    RankTooLow = 124,
    LeaderCannotLeave = 126,
    NoSuchApplicant = 129,
    DonatedOften = 132,
    TooFewAlliancePoints = 133,
    TooFewDonationPoints = 134,
    AllianceLevelTooLow = 135,
    AllianceNameIsTaken = 136,
};

// It has no base class, so a handler for std::exception, such as the one in Session::orSendAway,
// doesn't catch it.
struct Refused {
    Refusal why;
};

// Ends the request. The client hears only the refusal, and whatever the rule has changed or sent so far is taken back
// (Player::act).
[[noreturn]] inline void refuse(Refusal why) {
    throw Refused{why};
}

// The condition says what must hold: require(gold >= 50, Refusal::TooLittleGold) goes on with 50
// and refuses with 49. It returns only when that is true, so the lines below the call may rely on
// it.
inline void require(bool condition, Refusal otherwise) {
    if (!condition)
        refuse(otherwise);
}

} // namespace standin
