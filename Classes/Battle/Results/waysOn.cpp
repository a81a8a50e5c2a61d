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
    constexpr float kWay = 640, kSeconds = 0.3f;
    awaitGlance(kSeconds);
    layout->setPositionY(kWay);
    layout->runAction(
        CCSequence::createWithTwoActions(CCMoveTo::create(kSeconds, CCPointZero), callAction(std::move(then))));
}

void offerStoryAfterBattle() {
    OpenPlotLayer(PlotAfterMission, 1);
}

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
    if (next == ChapterInterface || next == EliteChapterInterface)
        reopenChapterOfBattle();
    OpenInterface(next);
}

enum Text : std::uint32_t { kChapterShutText = 120, kAllWonText = 121 };

static void enterEliteMissionAfter(const SChapterBaseData &chapter) {
    const SChapterBaseData *next = CGameDataManager::getInstance().GetBaseChapterDataByIndex(chapter.index + 1);
    if (!next)
        ShowTipsMessage(GetString(kAllWonText));
    else if (next->bigId > getMaxOpenChapterIndex())
        ShowTipsMessage(GetString(kChapterShutText));
    else
        SendEnterBattleRequest(next->eliteMission, 0, MissionBattle, false);
}

void enterMissionAfter(int missionId) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    if (const SChapterBaseData *chapter = tables.GetChapterBaseByEliteMissionID(missionId))
        return enterEliteMissionAfter(*chapter);
    if (const SMissionBaseData *next = getMissionAfter(missionId))
        SendEnterBattleRequest(next->id, 0, MissionBattle, true);
    else
        ShowTipsMessage(GetString(kAllWonText));
}
