#pragma once

// The order in which popups are offered a touch: each of these is asked before those above it, and all of them before
// the screens, which have 0. A popup takes a step further down than any from which it can be opened.
enum TouchPriority : int {
    kUnderResultsPriority = -90, // the result of a sweep or a battle may open over it
    kPopupPriority = -100,       // opened from a screen
    kShapePriority = -150,       // a list or a poster that is opened from a screen
    kSecondPopupPriority = -200, // may be opened from a popup
    kThirdPopupPriority = -210,  // may be opened from one of those
    kExchangeShopPriority = -250,
    kOfferPriority = -300,
    kDetailPriority = -400, // tells or asks about one thing of what is open
    kExitBattlePriority = -401,
    kAllianceQuestionPriority = -410,
    kOverDetailsPriority = -500,
    kSummoningPriority = -501,
    kFrontPriority = -1020, // over all that a feature opens for itself
    kOverFrontPriority = -1021,
    kDialoguePriority = -1600,

    // What can come over anything: rewards, and the way to more gold and diamonds.
    kRewardsPriority = -2000,
    kGoldOfferPriority = kRewardsPriority,
    kRechargePriority = -2001,
    kPaymentTipPriority = -2005,
    kGoldBoughtPriority = -2010,
    kHeroPreviewPriority = -2021,
    kRewardAnimationPriority = -2031,
    kOddsPriority = -2040,

    kGuidePriority = -2046,
    kWaitingPriority = -2047, // for the server, or for the line
    kTopmostPriority = -2048,
};
