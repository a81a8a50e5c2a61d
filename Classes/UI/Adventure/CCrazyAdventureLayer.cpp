/*
 * Shows a run through floors of stages, where the player picks one of several battles per stage,
 * and carries the run on after a win or a passed floor. The run itself lives in a shared data
 * object; the screen is redrawn from it after each change. A tap on a battle records the choice
 * and asks the server, and a win comes back through onCrazyAdventureWon, which counts the stars
 * and moves to the next stage or the floor's box. Passing a whole floor needs the server's
 * agreement, and a lost answer is made up for by comparing reputation once the line is back.
 */
#include "Classes/UI/Adventure/CCrazyAdventureLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CurrentBattle.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/CrazyAdventurePopups.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shared/CBattleReminder.h"
#include "Classes/UI/Shared/ShapeRows.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "Classes/UI/Shops/ShopScreens.h"

using namespace orvel2d;
using Dunmarrow::CCrazyAdventureLayer;

void onCrazyAdventureWon() {
    // Without an open screen a win isn't counted here, since the counting is done by the screen's
    // own method.
    if (CCrazyAdventureLayer *screen = CCrazyAdventureLayer::instance())
        screen->onBattleWin();
}

static Dunmarrow::PendingRequest<int> s_pass; // asked for with so much reputation

static int reputation() {
    return Dunmarrow::Data::CPlayer::getInstance().getReputation();
}

static void passFloor() {
    // The data moves first, because openBoxLayer redraws the screen from it. This happens even
    // when the screen is closed.
    Dunmarrow::CCrazyAdventureData::getInstance().AutoPassFloor();
    if (CCrazyAdventureLayer *screen = CCrazyAdventureLayer::instance())
        screen->openBoxLayer();
}

void onCrazyFloorPassed() {
    // Ends the wait, so that a later return of the line can't pass the same floor a second time.
    s_pass.take();
    passFloor();
}

namespace {

// The answer was lost with the line, but its reputation has come: the server is on the next floor.
struct LostPass : Dunmarrow::Data::CPlayerObserver {
    void onLineBack() override {
        // Asked for with 500 reputation and now at 620, the pass went through and the floor is
        // passed here too; still at 500, nothing is done. An equal amount doesn't count as an
        // answer.
        if (const std::optional<int> before = s_pass.takeLost(); before && reputation() > *before)
            passFloor();
    }
} s_lostPass;

const UnderWay s_passing([] { return s_pass.isOpen(); }); // a box may follow

} // namespace

namespace Dunmarrow {

static const InterfaceScreen<CCrazyAdventureLayer> s_screen(CrazyAdventureInterface, ScreenNeeds::OnlyTheModel);

enum Text : std::uint32_t {
    kFloorText = 930,
    kStageText,
    kStarsWonText,
    kStarsLeftText,
    kLostText,
    kClimbedText,
    kBestText
};

static CCrazyAdventureData &run() {
    return CCrazyAdventureData::getInstance();
}

static bool isLost() {
    return Data::CPlayer::getInstance().getCrazyAdventureFlag();
}

// Behind the last stage there is no battle.
static bool isRunOver() {
    // The first choice stands for the whole stage: if it has no battle, the run has come to its
    // end.
    return isLost() || !run().getNowAdventureData(0);
}

static void fight(int choice) {
    const SCrazyAdventureData *battle = run().getNowAdventureData(choice);
    if (!battle)
        return;
    // Choices count from 0, the recorded level from 1, so the first card is level 1. It must be
    // recorded before the battle, because the request names the floor and stage but not the
    // choice, and onBattleWin saves it afterwards.
    run().setSelectLv(choice + 1);
    g_nCurMissionId = battle->missionId;
    g_nBattleMode = ClientsBattle;
    g_pveBattleType = CrazyAdventureBattle;
    SendRequestAndWait(kCrazyAdventureStart, run().getAdventureSelfData()->floor, run().getAdventureSelfData()->stage);
}

bool CCrazyAdventureLayer::init() {
    if (!initShape("json/crazy_adventure.json", ShapeFrame::page(EventCopyInterface)))
        return false;
    onTap("ranking", [] { requestRanking(CrazyAdventureRanks, RanksForPopup); });
    onTap("shop", [this] { openPopup(createExchangeShop(ReputationShop)); });
    // The cards are named from 1 in the layout, while each handler keeps its own copy of the
    // choice counted from 0.
    for (int choice = 0; choice < CCrazyAdventureData::kChoices; ++choice)
        onTap(find("fight", find(choice + 1, find("choices"))), [choice] { fight(choice); });
    // The reputation is read at the tap, not when the screen is built; LostPass needs the amount
    // from just before the request.
    onTap(find("pass", find("choices")), [] { s_pass.send(reputation(), kPassCrazyAdventureFloor); });
    onTap(find("reset", find("end")), [this] { showBattleReminder(CrazyAdventureReminder, this); });
    return true;
}

// What it shows

void CCrazyAdventureLayer::fill() {
    showRun();
    showBuffs();
    ui::Widget *choices = find("choices");
    // The choices and the end take each other's place, so exactly one of them is shown.
    setShown(choices, !isRunOver());
    setShown(find("end"), isRunOver());
    // Leaves before the cards are filled, since a run that is over has no use for them.
    if (isRunOver())
        return showEnd();
    for (int choice = 0; choice < CCrazyAdventureData::kChoices; ++choice)
        showChoice(choice);
    // Passing is offered for a perfect floor; otherwise the hint stands in for the button.
    setShown(find("pass", choices), run().isFloorPerfect());
    find("hint", choices)->setVisible(!run().isFloorPerfect());
}

void CCrazyAdventureLayer::showRun() {
    constexpr int kStages = CCrazyAdventureData::kStages;
    setTitle(say(kFloorText, run().getFloorNowHeight()));
    // Capped, so that a number beyond the last stage still reads as the last one.
    find<ui::Label>("stage")->setText(say(kStageText, std::min(run().getGuangKaId(), kStages), kStages));
    find<ui::Label>("amount", find("won"))->setText(say(kStarsWonText, run().getOwnStarNum()));
    find<ui::Label>("amount", find("left"))->setText(say(kStarsLeftText, run().getNowRelayStarNum()));
}

void CCrazyAdventureLayer::showBuffs() {
    constexpr ccColor3B kGain{0x1E, 0x7A, 0x45};
    for (int property = 0; property < CCrazyAdventureData::kBuffs; ++property) {
        // Properties count from 0 and their widgets from 1: property 0 fills widget 1.
        ui::Widget *buff = find(property + 1, find("buffs"));
        const int percent = run().getCrazyAdventureAddBuff(property);
        find<ui::Label>("caption", buff)->setText(battlePropName(property));
        auto *value = find<ui::Label>("value", buff);
        value->setText(formatString("+%d%%", percent));
        // A property without a bonus still shows its +0%, in the softer colour.
        value->setColor(percent > 0 ? kGain : kSoft);
    }
}

void CCrazyAdventureLayer::showChoice(int choice) {
    const SCrazyAdventureData *battle = run().getNowAdventureData(choice);
    const SMissionBaseData *mission =
        battle ? CGameDataManager::getInstance().GetBaseMissionData(battle->missionId) : nullptr;
    ui::Widget *card = find(choice + 1, find("choices"));
    // A card is hidden both when the stage has no such choice and when its mission has no row;
    // what follows needs both rows.
    setShown(card, mission != nullptr);
    if (!mission)
        return;
    showEnemy(find<ui::ImageView>("enemy", find("arch", card)), enemyOf(*mission));
    // The same number that fight records as the level: the card of choice 0 gets 1.
    showStars(find("stars", card), choice + 1);
    find<ui::Label>("attack", card)->setText(std::to_string(battle->enemyAttack));
    find<ui::Label>("crystals", card)->setText(std::to_string(battle->crystals));
    find<ui::Label>("reputation", card)->setText(std::to_string(battle->reputation));
}

void CCrazyAdventureLayer::showEnd() {
    ui::Widget *end = find("end");
    find("lost", end)->setVisible(isLost());
    find("climbed", end)->setVisible(!isLost());
    // A run ends in two ways, by defeat or by getting past the last stage, and the picture and the
    // words must follow the same flag.
    find<ui::Label>("words", end)->setText(GetString(isLost() ? kLostText : kClimbedText));
    find<ui::Label>("best", end)
        ->setText(say(kBestText, run().getOwnStarNum(), int(run().getAdventureSelfData()->bestStars)));
}

// How the run goes on

void CCrazyAdventureLayer::onBattleWin() {
    // The stars are added before the best is updated, so that this win counts towards it. The
    // choice is saved before nextStage, while the run still stands on the stage that was won.
    run().addOwnStarNum();
    run().saveStageSelectLv();
    run().updateMaxStarNum();
    // On a floor's last stage the run isn't moved on here; the box opens in its place.
    if (run().isLastStage())
        return openBoxLayer();
    run().nextStage();
    refreshLayer();
}

void CCrazyAdventureLayer::openBoxLayer() {
    // Redrawn first, so that the screen behind the box already shows the new state.
    refreshLayer();
    openPopup(CFloorBoxLayer::create());
}

void CCrazyAdventureLayer::offerBuffs() {
    // Buffs are for battles still to come, so a run that is lost or complete gets no offer.
    if (!isRunOver())
        openPopup(CBuffOfferLayer::create());
}

} // namespace Dunmarrow
