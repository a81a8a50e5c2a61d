/*
 * Brings the result screens in and finds the way out of them. Leaving picks an interface from the
 * kind of battle and its outcome. Going on to a further mission rests on one lookup, which yields
 * either a mission id or the text that says why there is none; the test for a next mission and the
 * entering of it both use it, so they can't disagree.
 */
#include "Classes/Battle/Results/waysOn.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Shared/Animations.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"

using namespace orvel2d;
using namespace Dunmarrow;
using namespace Dunmarrow::Battle;

void showBattleResult(CCNode *screen) {
    if (screen)
        screen->setTag(kBattleResultTag);
    Game::CRootScene::getInstance()->Add2ndNodeChild(screen);
}

// From above, under fingers that still fight.
void slideIn(CCNode *layout, std::function<void()> then) {
    // The move ends at the origin whatever position the layout had before, and awaitGlance gets
    // the same 0.3 seconds as the slide.
    constexpr float kWay = 640, kSeconds = 0.3f;
    awaitGlance(kSeconds);
    layout->setPositionY(kWay);
    layout->runAction(
        CCSequence::createWithTwoActions(CCMoveTo::create(kSeconds, CCPointZero), callAction(std::move(then))));
}

// A server battle is sorted out first, so g_pveBattleType is consulted only for the others.
static int interfaceAfterBattle(bool isWon) {
    if (isServerBattle())
        return CompetitionInterface;
    switch (g_pveBattleType) {
    case MissionBattle:
        return getLevelLayerAfterBattle();
    case ActivityBattle:
        return isWon && IsMaterialActivity(g_nCurActivityId) ? EventMaterialInterface : EventCopyInterface;
    case WizardBattle:
        return isWon ? WizardEndInterface : EventWizardInterface;
    case CrazyAdventureBattle:
        return CrazyAdventureInterface;
    case TreasureBattle:
        return TreasureInterface;
    default:
        return HomePageInterface;
    }
}

void leaveBattle(bool isWon) {
    const int next = interfaceAfterBattle(isWon);
    // Both chapter interfaces need the battle's chapter chosen before they open, hence the order.
    if (next == ChapterInterface || next == EliteChapterInterface)
        reopenChapterOfBattle();
    OpenInterface(next);
}

enum Text : std::uint32_t { kChapterShutText = 120, kAllWonText = 121 };

// The mission that follows, or why none does.
struct WayOn {
    // 0 stands for no mission; only then does the reason below count.
    int mission = 0;
    Text why = kAllWonText;
};

static WayOn eliteAfter(const SChapterBaseData &chapter) {
    const SChapterBaseData *next = CGameDataManager::getInstance().GetBaseChapterDataByIndex(chapter.index + 1);
    if (!next)
        return {};
    // A next chapter exists here but lies on a page beyond the open ones, so the reason differs
    // from having won them all.
    if (next->bigId > getMaxOpenChapterIndex())
        return {.why = kChapterShutText};
    return {.mission = next->eliteMission};
}

static const SChapterBaseData *chapterOfElite(int missionId) {
    return CGameDataManager::getInstance().GetChapterBaseByEliteMissionID(missionId);
}

static WayOn wayOnAfter(int missionId) {
    // The elite lookup decides the kind: a mission that is no chapter's elite is treated as an
    // ordinary one.
    if (const SChapterBaseData *chapter = chapterOfElite(missionId))
        return eliteAfter(*chapter);
    const SMissionBaseData *next = getMissionAfter(missionId);
    return {.mission = next ? next->id : 0};
}

bool isMissionAfter(int missionId) {
    return wayOnAfter(missionId).mission != 0;
}

void enterMissionAfter(int missionId) {
    // Elite missions lead only to elite ones and ordinary to ordinary, so the kind of the mission
    // just fought also serves as the kind of the next in the request.
    const WayOn next = wayOnAfter(missionId);
    if (next.mission == 0)
        ShowTipsMessage(GetString(next.why));
    else
        SendEnterBattleRequest(next.mission, 0, MissionBattle, !chapterOfElite(missionId));
}
