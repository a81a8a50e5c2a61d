/*
 * Runs the bar with the six main buttons from one table, kPlaces, which gives each button its
 * interface and its guide trigger. init binds the buttons and finds the red dots, and a tap goes
 * through openPlace. As the bar moves from screen to screen, onEnter marks the current place anew
 * and starts a timer of one second for two of the dots; onExit stops it.
 */
#include "Classes/UI/Home/CMainBottomLayer.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Home/sharedBar.h"

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

void attachMainBottomLayer(CCNode *screen) {
    Dunmarrow::attachSharedBar<Dunmarrow::CMainBottomLayer>(screen);
}

void detachMainBottomLayer() {
    Dunmarrow::detachSharedBar<Dunmarrow::CMainBottomLayer>(true);
}

namespace Dunmarrow {

namespace {

// The 0 of CompetitionInterface is never used as a trigger: init marks that button with kArenaStep
// instead, and openPlace returns before it reads the field.
constexpr struct Place {
    const char *button;
    int interface;
    int guideTrigger;
} kPlaces[] = {
    {"Button_risk", ChapterInterface, kToAdventureTrigger}, {"Button_activity", EventCopyInterface, kToTrialsTrigger},
    {"Button_sprite", DeckInterface, kToTeamTrigger},       {"Button_call", CallEquipInterface, kToSummoningTrigger},
    {"Button_friends", HomePageInterface, kToHomeTrigger},  {"Button_competiton", CompetitionInterface, 0},
};

void openPlace(const Place &place) {
    // Checked before anything else, so a tap without a line makes no sound and does not move the
    // guide on.
    if (!hasLine())
        return;
    PushSoundEffectMsg(kButtonSound);
    if (place.interface == CompetitionInterface)
        return enterCompetition();
    checkNoviceGuideClickAtTrigger(place.guideTrigger);
    if (place.interface == DeckInterface)
        return openDeckOnCaptain();
    OpenInterface(place.interface);
}

} // namespace

bool CMainBottomLayer::init() {
    if (!initializeLayerFromJsonFile("json/mainbottomlayer.json"))
        return false;
    for (const Place &place : kPlaces) {
        // The closure refers to the entry of kPlaces, not to the loop's variable. The table is
        // static, so it outlives the bar.
        ui::Button *button = onQuietTap(place.button, [&place] { openPlace(place); });
        markGuideTarget(button, place.interface == CompetitionInterface ? kArenaStep : place.guideTrigger);
    }
    m_eventCopyDot = find<ui::ImageView>("RedImage", find("Button_activity"));
    m_deckDot = find<ui::ImageView>(1, find("Button_sprite"));
    m_summonDot = find<ui::ImageView>(1, find("Button_call"));
    return true;
}

void CMainBottomLayer::onEnter() {
    CGameBaseLayer::onEnter();
    const int shown = Game::CRootScene::getInstance()->GetCurInterfaceLayer();
    // The elite chapters have no button of their own and count as the chapters.
    const int here = shown == EliteChapterInterface ? ChapterInterface : shown;
    // All buttons are set, not just the current one, because the mark from the previous screen
    // must go.
    for (const Place &place : kPlaces)
        find(place.button)->setBright(place.interface != here);
    RefreshActivityRedPoint();
    RefreshSpriteRedPoint();
    RefreshCallRedPoint();
    schedule(schedule_selector(CMainBottomLayer::onSecond), 1);
}

void CMainBottomLayer::onExit() {
    unschedule(schedule_selector(CMainBottomLayer::onSecond));
    CGameBaseLayer::onExit();
    // openPlace does no guide check for the arena, so its step is checked here, when the bar
    // leaves.
    checkNoviceGuideClickAt(kArenaStep);
}

void CMainBottomLayer::SetLayerTouchEnabled(bool enabled) {
    m_touchGroup->setTouchEnabled(enabled);
}

void CMainBottomLayer::RefreshActivityRedPoint() {
    m_eventCopyDot->setEnabled(false);
}

void CMainBottomLayer::RefreshSpriteRedPoint() {
    const CPlayer &player = CPlayer::getInstance();
    std::vector<Data::CHero *> lineUp;
    player.GetDeckHeroes(lineUp, LineUpRange);
    // With 3 heroes in the line-up and a threshold of 4 there is a free place. The dot still needs
    // a hero outside the deck: 10 owned and 10 in the deck show none.
    const bool hasFreePlace = std::ssize(lineUp) < getThresholdGrade(player.GetLevel(), LineUpRange);
    m_deckDot->setVisible(hasFreePlace && player.GetHeroNum() > player.GetDeckHeroNum());
}

void CMainBottomLayer::RefreshCallRedPoint() {
    const CPlayer &player = CPlayer::getInstance();
    m_summonDot->setVisible(player.IsAvailableFreeToCall() && !player.IsEquipBagFull());
}

// The activity dot is left out, as its refresh has the same result whenever it runs.
void CMainBottomLayer::onSecond(float) {
    RefreshSpriteRedPoint();
    RefreshCallRedPoint();
}

} // namespace Dunmarrow
