#include "Classes/UI/Trials/CEventCopyLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Trials/TrialScreens.h"

#include <algorithm>

using namespace Dunmarrow;

namespace {

const InterfaceScreen<CEventCopyLayer> s_screen(EventCopyInterface);

constexpr std::uint32_t kTitleText = 330;
constexpr int kFirstEventCopy = 101, kLastEventCopy = 300;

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

DoorRow rowOf(const ActivityItem &copy) {
    const auto text = [](const char *cell) { return cell ? cell : ""; };
    return {.picture = formatString("json/texture/pic/%s.png", text(copy.picture)),
            .name = text(copy.texts3[0]),
            .line = text(copy.texts3[1]),
            .level = LevelFunctionLimit.Open_GoldWar,
            .enter = {.act = [id = copy.id] { openCopyStages(id); }}};
}

std::vector<const ActivityItem *> eventCopies() {
    std::vector<const ActivityItem *> copies;
    for (const auto &[id, record] : CGmameResetBuyTimesData::getInstance().GetActivitys()) {
        if (id < kFirstEventCopy || id > kLastEventCopy)
            continue;
        if (const ActivityItem *copy = CGameDataManager::getInstance().GetGameActivity(id))
            copies.push_back(copy);
    }
    std::ranges::stable_sort(copies, {}, &ActivityItem::pageSlot);
    return copies;
}

// What opens first comes first, so that the shut doors stand together at the end.
std::vector<DoorRow> doors() {
    std::vector<DoorRow> rows{rowOf(kHunts)};
    for (const ActivityItem *copy : eventCopies())
        rows.push_back(rowOf(*copy));
    for (const Door &door : kContests)
        rows.push_back(rowOf(door));
    std::ranges::stable_sort(rows, {}, &DoorRow::level);
    return rows;
}

} // namespace

void openTrialsAt(const SFunctionOpen &function) {
    OpenInterface(EventCopyInterface);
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
    if (const auto door = std::ranges::find(rows, function.level, &DoorRow::level); door != rows.end())
        list()->scrollTo(std::size_t(door - rows.begin()));
}

} // namespace Dunmarrow
