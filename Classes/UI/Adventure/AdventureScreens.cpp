#include "Classes/UI/Adventure/AdventureScreens.h"

#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/UI/Heroes/WhereToGet.h"

using namespace Dunmarrow;

int getMaxOpenChapterIndex() {
    const SChapterBaseData *chapter = CGameDataManager::getInstance().GetBaseChapterData(g_MissionProgress.chapterId);
    return chapter ? chapter->bigId : 1;
}

int getLevelLayerAfterBattle() {
    if (const SkipLayerInfoData &way = SkipLayerInfoData::getInstance(); way.isActive())
        return way.returnInterface();
    return isEliteMission(g_nCurMissionId) ? EliteChapterInterface : ChapterInterface;
}
