#include "Classes/UI/Events/goVerb.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CPlayer.h"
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

enum TaskType {
    DaysSignedIn = 1,
    Missions,
    EliteMissions,
    GoldBought,
    EnergyBought,
    WizardContests,
    EventCopies,
    Hunts,
    ArenaFights,
    GoldSummons,
    DiamondSummons,
    DiamondsSpent,
    GoldSpent,
    SkillsRaised,
    GoldEarned,
    CrazyStars,
    DiamondsBought,
    HeroesEvolved,
    HeroesPromoted,
    PiecesRefined,
};

struct Way {
    void (*go)() = nullptr;
    int level = 0;
};

template <InterfaceIndex kInterface>
void open() {
    OpenInterface(kInterface);
}

void offerEnergy() {
    if (!AddTiLiTipsLayer())
        ShowTipsMessage(GetString(kNoMoreEnergyText));
}

void trainTheCaptain() {
    if (Data::CHero *captain = Data::CPlayer::getInstance().GetDeckHeroByPos(0))
        openHeroTraining(captain, EnhanceTab, true);
}

Way wayTo(int type) {
    switch (type) {
    case DaysSignedIn:
        return {[] { openEventPage(SignInPage); }};
    case Missions:
        return {open<ChapterInterface>};
    case EliteMissions:
        return {open<EliteChapterInterface>};
    case GoldBought:
    case GoldEarned:
        return {showMoneyProductLayer};
    case EnergyBought:
        return {offerEnergy};
    case WizardContests:
        return {open<EventWizardInterface>, LevelFunctionLimit.Open_Wizard};
    case EventCopies:
        return {open<EventCopyInterface>, LevelFunctionLimit.Open_GoldWar};
    case Hunts:
        return {open<EventMaterialInterface>, LevelFunctionLimit.Open_MateialForEvo};
    case ArenaFights:
        return {enterCompetition, LevelFunctionLimit.Open_Arena};
    case GoldSummons:
    case DiamondSummons:
    case DiamondsSpent:
        return {open<CallEquipInterface>};
    case GoldSpent:
    case SkillsRaised:
    case HeroesEvolved:
    case HeroesPromoted:
        return {trainTheCaptain};
    case CrazyStars:
        return {enterCrazyAdventure, LevelFunctionLimit.Open_Crazy};
    case DiamondsBought:
        return {[] { showRechargeShopLayer(nullptr, false); }};
    case PiecesRefined:
        return {open<EquipListInterface>};
    }
    return {};
}

} // namespace

Verb goVerb(CGameBaseLayer &popup, int type) {
    const Way way = wayTo(type);
    if (!way.go)
        return {};
    return {.act = [&popup, way] {
        if (!hasLevel(way.level))
            return;
        const auto go = way.go; // the row ends with its popup
        popup.removeFromParentAndCleanup(true);
        go();
    }};
}

} // namespace Dunmarrow::Event
