/*
 * Lists the doors to the trials, sorted by the level at which each opens. Three sources feed one
 * list: the hunts, the event copies open at the moment, and a fixed table of contests. Both fill
 * and setFuncBase build it through doors(), so a place found in one is the place shown by the
 * other as long as the copies and levels stay the same. From outside, openTrialsAt opens the
 * screen and then scrolls it to a function's door.
 */
#include "Classes/UI/Trials/CEventCopyLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CurrentBattle.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Trials/Copies.h"
#include "Classes/UI/Trials/TrialScreens.h"

#include <algorithm>

using namespace Dunmarrow;

namespace {

const InterfaceScreen<CEventCopyLayer> s_screen(EventCopyInterface, ScreenNeeds::OnlyTheModel);

constexpr std::uint32_t kTitleText = 330;

// The level is a pointer to a member, so the fixed table names only where a limit is found; its
// value is read when a row is made. Of the texts, the hunts take 331 as their name and 332 as
// their line.
struct Door {
    const char *picture;
    std::uint32_t nameText; // its line is the next
    std::int32_t SLevelFunctionLimit::*level;
    void (*enter)();
};

constexpr Door kHunts{"hunts", 331, &SLevelFunctionLimit::Open_MateialForEvo,
                      [] { OpenInterface(EventMaterialInterface); }};
constexpr Door kContests[] = {
    {"wizard", 333, &SLevelFunctionLimit::Open_Wizard, [] { OpenInterface(EventWizardInterface); }},
    {"quiz", 335, &SLevelFunctionLimit::Open_FightEnd, [] { OpenInterface(EventPkInterface); }},
    {"treasure", 337, &SLevelFunctionLimit::Open_Treasure, enterMysteriousTreasure},
    {"crazy", 339, &SLevelFunctionLimit::Open_Crazy, enterCrazyAdventure},
    {"boss", 341, &SLevelFunctionLimit::Open_KillBoss, enterEventWithLevel14},
};

DoorRow rowOf(const Door &door) {
    return {.picture = formatString("json/texture/door/%s.png", door.picture),
            .name = GetString(door.nameText),
            .line = GetString(door.nameText + 1),
            .level = LevelFunctionLimit.*door.level,
            .enter = {.act = door.enter}};
}

// What opens first comes first, so that the shut doors stand together at the end.
std::vector<DoorRow> doors() {
    std::vector<DoorRow> rows{rowOf(kHunts)};
    for (const ActivityItem *copy : openCopies(Battle::IsEventCopyActivity))
        rows.push_back(doorOf(*copy, LevelFunctionLimit.Open_GoldWar));
    for (const Door &door : kContests)
        rows.push_back(rowOf(door));
    // Stable, so doors with equal levels keep the order in which they were added: hunts, event
    // copies, contests.
    std::ranges::stable_sort(rows, {}, &DoorRow::level);
    return rows;
}

} // namespace

void openTrialsAt(const SFunctionOpen &function) {
    OpenInterface(EventCopyInterface);
    // The screen has to be open before there is an instance to scroll; if it did not open, nothing
    // more happens.
    if (CEventCopyLayer *trials = CEventCopyLayer::instance())
        trials->setFuncBase(function);
}

namespace Dunmarrow {

void CEventCopyLayer::fill() {
    setTitle(GetString(kTitleText));
    showRows(doors());
}

void CEventCopyLayer::setFuncBase(const SFunctionOpen &function) {
    const std::vector<DoorRow> rows = doors();
    // Takes the first door of that exact level: among 5, 12, 12 and 20, a function of level 12
    // scrolls to index 1. Without a match the list stays where it is.
    if (const auto door = std::ranges::find(rows, function.level, &DoorRow::level); door != rows.end())
        list()->scrollTo(std::size_t(door - rows.begin()));
}

} // namespace Dunmarrow
