/*
 * Lists the treasures as doors and, for one not yet won, shows the guard to be fought. A tap on a
 * door selects its box in the shared treasure data, and the state of that box decides between the
 * exploring screen and the guard's. The guard's screen takes its whole content from that
 * selection, so it must be made before the screen opens.
 */
#include "Classes/UI/Adventure/CMysteriousTreasureLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/TreasureTable.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Adventure/BattleEntry.h"

namespace Dunmarrow {

static const InterfaceScreen<CMysteriousTreasureLayer> s_treasures(TreasureInterface);
static const InterfaceScreen<CMysteriousTreasureDescribeLayer> s_guard(TreasureDescribeInterface);

enum Text : std::uint32_t {
    kFightText = 303,
    kTitleText = 337,
    kStateTexts = 950, // and the state
    kWavesText = 955,
    kSearchTakesText,
    kRulesText
};

static CMyseriousTreasureUIData &treasures() {
    return CMyseriousTreasureUIData::getInstance();
}

bool CMysteriousTreasureLayer::init() {
    if (!initDoors(EventCopyInterface))
        return false;
    setTitle(GetString(kTitleText));
    return true;
}

static void enter(int place) {
    // The box read on the next line is the selected one, so this has to come first.
    treasures().setSelectIndex(place);
    // States are compared by order: from TreasureFree upwards the guard is behind the player,
    // below it he must still be met.
    const bool isHeld = treasures().getSelectTreasureBox().state >= TreasureFree;
    OpenInterface(isHeld ? TreasureExploreInterface : TreasureDescribeInterface);
}

static std::string stateText(const GameNet::_STreasureBox &box) {
    // States below TreasureGuarded share its text. Only the text for a running search is used as a
    // format and takes the time left.
    const char *text = GetString(kStateTexts + std::max<std::uint32_t>(box.state, TreasureGuarded));
    return box.state == TreasureSearching ? formatString(text, clockText(box.secondsLeft).c_str()) : text;
}

// The server tells of the boxes only once, and the player's level rises.
void CMysteriousTreasureLayer::fill() {
    // Boxes are unlocked before their states are read, or a door could show the state from before
    // the player's last rise in level.
    treasures().unlockBoxesByLevel();
    std::vector<DoorRow> doors;
    // The rows end at the first place without table data. Place 0 has picture door1, and every
    // action keeps its own copy of the place.
    for (int place = 0; const auto *row = CGameDataManager::getInstance().GetMyseriousTreasureBaseData(place); ++place)
        doors.push_back({.picture = formatString("json/texture/treasure/door%d.png", place + 1),
                         .name = row->name ? row->name : "",
                         .line = stateText(treasures().getTreasureBox(place)),
                         .level = row->openLevel,
                         .enter = {.act = [place] { enter(place); }}});
    showRows(std::move(doors));
}

bool CMysteriousTreasureDescribeLayer::init() {
    return initEntry(ShapeFrame::page(TreasureInterface));
}

CEntryShape::Poster CMysteriousTreasureDescribeLayer::poster() {
    const SMyseriousTreasureBaseData *row = treasures().getSelectTreasureBase();
    const SMissionBaseData *guard = row ? CGameDataManager::getInstance().GetBaseMissionData(row->missionId) : nullptr;
    // A guard is looked up only through a row, so this one test covers both pointers; without them
    // the poster is empty.
    if (!guard)
        return {};
    return {
        .title = formatString("%s", row->name),
        .picture = formatString("json/texture/treasure/guard%d.png", treasures().getSelectIndex() + 1),
        .rules = say(kRulesText, row->description),
        .facts = {{GetString(kWavesText), std::to_string(guard->waveCount)},
                  {GetString(kSearchTakesText), clockText(row->seconds)}},
        .verb = {GetString(kFightText), [id = guard->id] { SendEnterBattleRequest(id, 0, TreasureBattle, false); }}};
}

} // namespace Dunmarrow
