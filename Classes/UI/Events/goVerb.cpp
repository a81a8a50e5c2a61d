/*
 * Turns a task's type number into the action of its button. wayTo looks up a plain function and
 * the level it needs, and goVerb wraps the two in a Verb that checks the level, removes the popup
 * and then calls the function. A type that has no row gives an empty Verb.
 */
#include "Classes/UI/Events/goVerb.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Events/EventTexts.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Home/PurchaseTips.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shops/ShopScreens.h"

namespace Dunmarrow::Event {

namespace {

struct Way {
    void (*go)() = nullptr;
    // Stays 0 where the row names no limit; goVerb hands it to hasLevel either way.
    int level = 0;
};

// One instance per interface, so that the number is part of the function and it still fits the
// bare pointer in Way.
template <InterfaceIndex kInterface>
void open() {
    OpenInterface(kInterface);
}

void offerEnergy() {
    if (!AddTiLiTipsLayer())
        ShowTipsMessage(GetString(kNoMoreEnergyText));
}

// With no hero at position 0 nothing opens, though the popup has already gone by then.
void trainTheCaptain() {
    if (Data::CHero *captain = Data::CPlayer::getInstance().GetDeckHeroByPos(0))
        openHeroTraining(captain, SkillTab, true);
}

Way wayTo(int type) {
    switch (type) {
    case kDaysSignedIn:
        // The lambda must not capture, or it would no longer convert to the function pointer.
        return {[] { openEventPage(SignInPage); }};
    case kMissionsWon:
        return {open<ChapterInterface>};
    case kEliteMissionsWon:
        return {open<EliteChapterInterface>};
    case kGoldPurchases:
    case kGoldGained:
        return {showMoneyProductLayer};
    case kStaminaPurchases:
        return {offerEnergy};
    case kWizardContests:
        return {open<EventWizardInterface>, LevelFunctionLimit.Open_Wizard};
    case kEventCopiesBegun:
        return {open<EventCopyInterface>, LevelFunctionLimit.Open_GoldWar};
    case kHuntsBegun:
        return {open<EventMaterialInterface>, LevelFunctionLimit.Open_MateialForEvo};
    case kArenaBattlesBegun:
        return {enterCompetition, LevelFunctionLimit.Open_Arena};
    case kGoldSummons:
    case kDiamondSummons:
    case kDiamondsSpent:
        return {open<CallEquipInterface>};
    case kGoldSpent:
    case kSkillsRaised:
    case kHeroesEvolved:
    case kHeroesPromoted:
        return {trainTheCaptain};
    case kCrazyAdventureStars:
        return {enterCrazyAdventure, LevelFunctionLimit.Open_Crazy};
    case kDiamondsRecharged:
        return {[] { showRechargeShopLayer(nullptr, false); }};
    case kPiecesRefined:
        return {open<EquipListInterface>};
    }
    return {};
}

} // namespace

Verb goVerb(CGameBaseLayer &popup, int type) {
    const Way way = wayTo(type);
    if (!way.go)
        return {};
    // The popup is held by reference, so the action must not outlive it; way is copied, since the
    // local one ends with this call.
    return {.act = [&popup, way] {
        // Asked before the popup is removed, so a player below the level keeps it open.
        if (!hasLevel(way.level))
            return;
        const auto go = way.go; // the row ends with its popup
        popup.removeFromParentAndCleanup(true);
        go();
    }};
}

} // namespace Dunmarrow::Event
