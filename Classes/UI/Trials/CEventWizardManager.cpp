/*
 * Keeps the standings of a wizard contest and ranks them anew after each turn. The setup has an
 * order: resetData, then the opponents by slot, robots for the slots left over, and the player
 * last, for setSelfInfo ranks the whole field. Each finished wave then adds to the player's times,
 * ranks the field by the turns played so far and opens the standings. The player has the last
 * entry throughout, which getSelfWizardInfo relies on.
 */
#include "Classes/UI/Trials/CEventWizardManager.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/RobotTables.h"
#include "Classes/UI/Trials/TrialScreens.h"
#include "platform/Chance.h"

#include <algorithm>

namespace Dunmarrow {

using Data::CPlayer;
using GameNet::kWizardTurns;
using GameNet::SWizardCharInfo;

namespace {

// Clears the contest when the player leaves, so that the next one does not find it. The award lies
// outside the manager and needs a line of its own.
struct Forgetting : Data::CPlayerObserver {
    void onPlayerLeaves() override {
        CEventWizardManager::getInstance().resetData();
        g_WizardAward = {};
    }
} s_forgetting;

// Makes up an opponent from the player's level up to 5 above it: at level 40, from 40 to 45. The
// robot rows are drawn by ids from 1. If no row is found, the captain, battle value and times stay
// 0.
SWizardCharInfo drawRobot() {
    constexpr int kWomenInHundred = 51, kMostLevelsAhead = 5;
    using platform::Chance::below;
    const CGameDataManager &tables = CGameDataManager::getInstance();
    SWizardCharInfo robot{.gender = below(100) < kWomenInHundred,
                          .level = fit<std::uint16_t>(CPlayer::getInstance().GetLevel() + below(kMostLevelsAhead + 1))};
    if (const char *name = tables.GetRandRoleNameBase())
        copyStringN(robot.name, name);
    if (const SMagicRobotData *row = tables.GetMagicRobotData(1 + below(tables.GetMagicRobotNum()))) {
        robot.captainId = fit<std::uint16_t>(row->id);
        robot.battleValue = row->battleValue;
        for (int turn = 0; turn < kWizardTurns; ++turn)
            robot.turnTimes[turn] = row->turnTimes[turn];
    }
    return robot;
}

} // namespace

// The count may be at most kWizardTurns, as it is not checked here.
std::int64_t strWizardPlayerInfo::timeOfTurns(int count) const {
    std::int64_t sum = 0;
    for (int turn = 0; turn < count; ++turn)
        sum += getEveryTrunkTime(turn);
    return sum;
}

CEventWizardManager &CEventWizardManager::getInstance() {
    static CEventWizardManager s_manager;
    return s_manager;
}

void CEventWizardManager::setPlayerInfo(int slot, const SWizardCharInfo &opponent) {
    if (slot >= 0 && slot < kOpponents)
        m_entries[slot] = {opponent, strWizardPlayerInfo::Opponent};
}

void CEventWizardManager::clearPlayerInfoFrom(int slot) {
    for (; slot < kOpponents; ++slot)
        m_entries[slot] = {drawRobot(), strWizardPlayerInfo::Robot};
}

void CEventWizardManager::setSelfInfo() {
    const CPlayer &player = CPlayer::getInstance();
    SWizardCharInfo self{.roleId = player.GetRoleId(),
                         .gender = fit<std::uint8_t>(player.GetRoleGender()),
                         .level = fit<std::uint16_t>(player.GetLevel()),
                         .captainId = fit<std::uint16_t>(player.GetCaptainHeroID()),
                         .battleValue = player.GetDeckBattleValue()};
    copyStringN(self.name, player.GetPlayerName());
    m_entries.back() = {self, strWizardPlayerInfo::Self};
    // Ranks by battle value only while m_turnsPlayed is 0, which this does not reset itself.
    rankEntries();
}

// Waves beyond the tenth count for the last turn.
void CEventWizardManager::onBattleTurnEnd(int wave, float seconds) {
    const int turn = std::min(wave, kWizardTurns - 1);
    // Added and not set, because several late waves share the last turn: waves 9 and 10 both go to
    // turn 9. A wave of 12.5 seconds adds 12500.
    m_entries.back().info.turnTimes[turn] += wholeOf(seconds * 1000);
    m_turnsPlayed = turn + 1;
    // Needs the new time and turn count above, and must come before the standings open, which show
    // the ranks.
    rankEntries();
    openWizardJoinLayer(WizardStandings);
}

// Sorts pointers and leaves the entries in their slots, so the player stays last in the array.
// Battle values are negated because the highest comes first, while for times the lowest does. On a
// tie the earlier slot ranks higher, so the player comes after his equals.
void CEventWizardManager::rankEntries() {
    std::array<strWizardPlayerInfo *, kOpponents + 1> order;
    std::ranges::transform(m_entries, order.begin(), [](strWizardPlayerInfo &entry) { return &entry; });
    std::ranges::stable_sort(order, {}, [this](const strWizardPlayerInfo *entry) {
        return m_turnsPlayed > 0 ? entry->timeOfTurns(m_turnsPlayed) : -std::int64_t{entry->info.battleValue};
    });
    for (int rank = 1; strWizardPlayerInfo * entry : order)
        entry->rank = rank++;
}

} // namespace Dunmarrow
