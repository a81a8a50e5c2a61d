/*
 * Keeps the state of a climb and answers which battle, stars and buffs belong to its current
 * place. The floor and stage in m_run select both a table row and an entry of m_choices, which
 * holds the level chosen at each stage. A result is added to the stars and saved for its stage
 * before nextStage moves on, since nextStage judges the floor by the saved choices. Lookups
 * outside the table give null or 0.
 */
#include "Classes/Data/Tables/CrazyAdventure.h"

#include "Classes/Common/fit.h"
#include "Classes/Data/Tables/aboutPlayer.h"

#include <algorithm>
#include <iterator>

namespace Dunmarrow {

static constexpr int kFloorRows = CCrazyAdventureData::kStages * CCrazyAdventureData::kChoices;
static constexpr int kMostStars = 3; // at a stage

static CCrazyAdventureData *s_instance = nullptr;

CCrazyAdventureData &CCrazyAdventureData::getInstance() {
    if (s_instance)
        return *s_instance;
    // Made on the first call that finds no other instance; its constructor enters it in s_instance
    // until a later one takes over.
    static CCrazyAdventureData s_own;
    return s_own;
}

CCrazyAdventureData::CCrazyAdventureData() {
    s_instance = this;
}

CCrazyAdventureData::~CCrazyAdventureData() {
    // An older instance that goes must not unset a newer one.
    if (s_instance == this)
        s_instance = nullptr;
}

void CCrazyAdventureData::readBuffer() {
    readRows([](auto &cells, SCrazyAdventureData &row) {
        cells(row.values1, row.missionId, row.enemyAttack, row.crystals, row.reputation);
    });
    // Three rows make one stage, so 27 rows give 9 entries. Reading the table again forgets the
    // choices.
    m_choices.assign(GetBaseDataNum() / kChoices, 0);
}

void CCrazyAdventureData::updateMaxStarNum() {
    m_run.bestStars = std::max(m_run.bestStars, m_run.ownedStars);
}

int CCrazyAdventureData::getCrazyAdventureAddBuff(int property) const {
    return property >= 0 && property < kBuffs ? m_run.buffs[property] : 0;
}

void CCrazyAdventureData::addCrazyAdventureAddBuff(int property, int percent) {
    // The sum is taken in 64 bits so that it can't overflow before fit narrows it.
    if (property >= 0 && property < kBuffs)
        m_run.buffs[property] = fit<std::int32_t>(std::int64_t{m_run.buffs[property]} + percent);
}

void CCrazyAdventureData::clearAddBuff() {
    for (int property = 0; property < kBuffs; ++property)
        m_run.buffs[property] = 0;
}

int *CCrazyAdventureData::choiceOf(int floor, int stage) {
    // Floor 2, stage 3 gives 1 * 3 + 3 - 1 = 5, the sixth stage of the adventure.
    const int index = (floor - 1) * kStages + stage - 1;
    return floor >= 1 && stage >= 1 && stage <= kStages && index < std::ssize(m_choices) ? &m_choices[index] : nullptr;
}

int CCrazyAdventureData::starsAt(int floor, int stage) const {
    const int *choice = const_cast<CCrazyAdventureData *>(this)->choiceOf(floor, stage);
    return choice ? *choice : 0;
}

int CCrazyAdventureData::floorStars(int floor) const {
    return starsAt(floor, 1) + starsAt(floor, 2) + starsAt(floor, 3);
}

void CCrazyAdventureData::setMaxTaskStartNum(int stage, int level) {
    if (stage >= 0 && stage < std::ssize(m_choices))
        m_choices[stage] = level;
}

const SCrazyAdventureData *CCrazyAdventureData::getNowAdventureData(int choice) const {
    const bool exists =
        m_run.floor >= 1 && m_run.stage >= 1 && m_run.stage <= kStages && choice >= 0 && choice < kChoices;
    // Floor 2, stage 3, choice 1 gives 9 + 6 + 1 = row 16, counted from 0.
    return exists ? rowAt((m_run.floor - 1) * kFloorRows + (m_run.stage - 1) * kChoices + choice, 0) : nullptr;
}

int CCrazyAdventureData::getStageSelectLv(int stage) const {
    return starsAt(m_run.floor, stage + 1);
}

int CCrazyAdventureData::getNowFloorStarNum() const {
    return floorStars(m_run.floor);
}

int CCrazyAdventureData::getLastFloorStarNum() const {
    // On floor 1 this asks for floor 0, which has no entries and so counts 0 stars.
    return floorStars(m_run.floor - 1);
}

void CCrazyAdventureData::saveStageSelectLv() {
    if (int *choice = choiceOf(m_run.floor, m_run.stage))
        *choice = m_selectedLevel;
}

void CCrazyAdventureData::clearStageSelectLv() {
    std::ranges::fill(m_choices, 0);
}

bool CCrazyAdventureData::isAdventureOver() const {
    // True as soon as the last stage is reached, even before it is won; nextStage relies on this
    // to stay on the last floor.
    return m_run.floor == GetBaseDataNum() / kFloorRows && m_run.stage >= kStages;
}

// The mask has room for 64 floors.
static std::uint64_t floorBit(int index) {
    return index >= 0 && index < 64 ? std::uint64_t{1} << index : 0;
}

void CCrazyAdventureData::setFloorPerfect(bool isPerfect) {
    if (isPerfect)
        m_run.perfectFloors |= floorBit(m_run.floor - 1);
    else
        m_run.perfectFloors &= ~floorBit(m_run.floor);
}

bool CCrazyAdventureData::isFloorPerfect() const {
    return (m_run.perfectFloors & floorBit(m_run.floor - 1)) != 0;
}

void CCrazyAdventureData::nextStage() {
    // Must come before the floor is raised, because setFloorPerfect marks by the current floor.
    // Three stages with 3 stars each make the 9 that count as perfect.
    if (isLastStage())
        setFloorPerfect(getNowFloorStarNum() == kStages * kMostStars);
    if (isLastStage() && !isAdventureOver()) {
        m_run.floor += 1;
        m_run.stage = 1;
    } else {
        m_run.stage += 1;
    }
}

void CCrazyAdventureData::AutoPassFloor() {
    m_selectedLevel = kMostStars;
    // From stage 2 this passes stages 2 and 3 for 6 stars. The floor itself isn't left: the stage
    // ends at 3 and nextStage has to follow.
    for (int stage = std::max<int>(m_run.stage, 1); stage <= kStages; ++stage) {
        m_run.stage = static_cast<std::uint8_t>(stage);
        addOwnStarNum();
        saveStageSelectLv();
        // After the stars were added, or the best would lag one stage behind.
        updateMaxStarNum();
        aboutPlayer::countAdventureStars(kMostStars);
    }
}

void CCrazyAdventureData::ResetAdventure() {
    clearAddBuff();
    clearStageSelectLv();
    m_run.floor = 1;
    m_run.stage = 1;
    m_run.spentStars = 0;
    m_run.ownedStars = 0;
    addResCount();
}

void CCrazyAdventureData::clearPlayerMarks() {
    // The floor becomes 0, so lookups find nothing until a new run is set.
    m_run = {};
    m_selectedLevel = 0;
    clearStageSelectLv();
}

void CCrazyAdventureAddBuffData::readBuffer() {
    readRows([](auto &cells, SCrazyAdventureAddBuffData &row) { cells(row.id, row.percents); },
             &SCrazyAdventureAddBuffData::id);
}

const SCrazyAdventureAddBuffData *CCrazyAdventureAddBuffData::getCrazyAdventureAddBuffData(int id) const {
    return findRow(id, assertLine("getCrazyAdventureAddBuffData", 241));
}

} // namespace Dunmarrow
