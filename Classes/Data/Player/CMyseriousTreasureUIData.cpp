/*
 * Keeps the state, remaining time and heroes of the treasure boxes, with a log for each. Records
 * arrive numbered from 1 and are stored by place from 0; numbers, states and log kinds out of
 * range are dropped. A box goes from locked to guarded by the player's level, to searching through
 * beginSearch, to done when updateCountdowns reaches zero, and to free through
 * resetSelectTreasureBox. The methods for the selected box work on m_selected, so setSelectIndex
 * has to come before them.
 */
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/countDown.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/TreasureTable.h"

void tickMysteriousTreasureData(int seconds) {
    Dunmarrow::CMyseriousTreasureUIData::getInstance().updateCountdowns(seconds);
}

namespace Dunmarrow {

using GameNet::_STreasureBox;

CMyseriousTreasureUIData &CMyseriousTreasureUIData::getInstance() {
    static CMyseriousTreasureUIData s_data;
    return s_data;
}

static bool isBoxNumber(int number) {
    return number >= 1 && number <= kTreasureBoxes;
}

// Box number 3 lands at index 2 and replaces the whole record there. Number 0 would give index -1,
// so the check comes first.
void CMyseriousTreasureUIData::setTreasureBox(const _STreasureBox &record) {
    if (isBoxNumber(record.number) && record.state <= TreasureDone)
        m_boxes[record.number - 1] = record;
}

void CMyseriousTreasureUIData::addEventLog(int number, const GameNet::_STreasuryEventLog &record) {
    if (isBoxNumber(number) && record.kind >= 1 && record.kind <= record.kLastKind)
        m_logs[number - 1].push_front(record);
}

void CMyseriousTreasureUIData::clearEventLogs() {
    m_logs.fill({});
}

// Place and table row advance together, so box 0 is judged by row 0. A box without a row stays
// locked, and one past the locked state isn't set back.
void CMyseriousTreasureUIData::unlockBoxesByLevel() {
    for (int place = 0; _STreasureBox & box : m_boxes) {
        const SMyseriousTreasureBaseData *row = CGameDataManager::getInstance().GetMyseriousTreasureBaseData(place++);
        if (box.state == TreasureLocked && row && Data::CPlayer::getInstance().GetLevel() >= row->openLevel)
            box.state = TreasureGuarded;
    }
}

static int lineOf(int heroId) {
    const SHeroBaseData *form = CGameDataManager::getInstance().GetBaseHeroData(heroId);
    return form ? form->GetHeroPrimitiveID() : heroId;
}

// Both sides are reduced to the primitive ID, so another form of the same hero matches. Empty
// places are skipped before the comparison.
bool CMyseriousTreasureUIData::isHeroInTreasure(int heroId) const {
    for (const _STreasureBox &box : m_boxes)
        for (int place = 0; place < kTreasurePlaces; ++place)
            if (box.heroIds[place] != 0 && lineOf(box.heroIds[place]) == lineOf(heroId))
                return true;
    return false;
}

// The step from a positive time to zero makes a box done. Without wasAwaited, locked and free
// boxes, whose time is zero too, would become done at the next tick.
void CMyseriousTreasureUIData::updateCountdowns(int seconds) {
    for (_STreasureBox &box : m_boxes) {
        const bool wasAwaited = box.secondsLeft > 0;
        box.secondsLeft = countDown(box.secondsLeft, seconds);
        if (wasAwaited && box.secondsLeft == 0)
            box.state = TreasureDone;
    }
}

const SMyseriousTreasureBaseData *CMyseriousTreasureUIData::getSelectTreasureBase() const {
    return CGameDataManager::getInstance().GetMyseriousTreasureBaseData(m_selected);
}

int CMyseriousTreasureUIData::getSelectTreasureBaseID() const {
    const SMyseriousTreasureBaseData *row = getSelectTreasureBase();
    return row ? row->id : 0;
}

// A search of zero seconds is done at once, because updateCountdowns finishes just those boxes
// that had time left.
void CMyseriousTreasureUIData::beginSearch(const Heroes &heroes, int seconds) {
    _STreasureBox &box = selected();
    box.state = seconds > 0 ? TreasureSearching : TreasureDone;
    box.secondsLeft = seconds;
    for (int place = 0; place < kTreasurePlaces; ++place)
        box.heroIds[place] = heroes[place];
}

// Fields not named here become zero: the number, the time and the heroes, who thereby count as
// back.
void CMyseriousTreasureUIData::resetSelectTreasureBox(std::uint8_t property) {
    selected() = {.state = TreasureFree, .property = property};
}

// The instance outlives the player, so the next one must start without these boxes and logs.
void CMyseriousTreasureUIData::onPlayerLeaves() {
    m_boxes = {};
    clearEventLogs();
    m_selected = 0;
    m_hasBoxes = false;
}

} // namespace Dunmarrow
