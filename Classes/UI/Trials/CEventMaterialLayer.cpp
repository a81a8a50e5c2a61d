/*
 * Lists the hunts open at the moment as doors and shows on each how many of today's attempts are
 * left. It can also be entered with one hunt's stages already open above it.
 */
#include "Classes/UI/Trials/CEventMaterialLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CurrentBattle.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Trials/Copies.h"
#include "Classes/UI/Trials/TrialScreens.h"
#include "Classes/UI/Trials/TrialTexts.h"

void openMaterialHunt(int activityId) {
    OpenInterface(EventMaterialInterface);
    // Comes second, so that the stages lie over the list of hunts.
    openCopyStages(activityId);
}

namespace Dunmarrow {

static const InterfaceScreen<CEventMaterialLayer> s_screen(EventMaterialInterface, ScreenNeeds::OnlyTheModel);

bool CEventMaterialLayer::init() {
    return initDoors(EventCopyInterface);
}

void CEventMaterialLayer::fill() {
    setTitle(GetString(Trial::kHuntsText));
    std::vector<DoorRow> rows;
    for (const ActivityItem *hunt : openCopies(Battle::IsMaterialActivity)) {
        rows.push_back(doorOf(*hunt, LevelFunctionLimit.Open_MateialForEvo));
        // Replaces the line that doorOf gave the row, and is read at each fill, so a refill is
        // needed after attempts change.
        rows.back().line = say(Trial::kAttemptsLeftText, attemptsLeft(*hunt), hunt->dailyChallenges);
    }
    showRows(std::move(rows));
}

} // namespace Dunmarrow
