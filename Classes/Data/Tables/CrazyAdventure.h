#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>
#include <vector>

namespace Dunmarrow {

namespace GameNet {

#pragma pack(push, 1)
// A player's run, as the server sends it.
struct _SAdventureInfo {
    std::uint8_t floor; // from 1
    std::uint8_t stage; // 1 to 3; 4 when the last stage of the last floor is done
    std::uint16_t bestStars;
    std::uint16_t ownedStars; // won in this run
    std::uint16_t spentStars;
    std::uint8_t resetCount;
    std::int32_t buffs[6];       // bought for this run: percent for each battle property
    std::uint64_t perfectFloors; // a bit for each floor
};
#pragma pack(pop)
static_assert(sizeof(_SAdventureInfo) == 41);

} // namespace GameNet

// One of the three battles that a stage offers.
struct SCrazyAdventureData {
    std::int32_t values1[2]; // unused
    std::int32_t missionId;
    std::int32_t enemyAttack;
    std::int32_t crystals;
    std::int32_t reputation;
};

// The crazy adventure: a climb of floors with three stages each. At each stage the player chooses one of three battles,
// of difficulty 1 to 3, and wins as many stars. Stars buy buffs for the rest of the run. A floor with 9 stars is
// perfect and can later be passed without a battle.
//
// The table holds the battles, floor by floor, stage by stage, easiest first; beside it stand the player's run and what
// they chose at each stage. Main thread only, but for the loading.
class CCrazyAdventureData : public CRowTable<SCrazyAdventureData> {
public:
    static constexpr int kStages = 3;  // of a floor
    static constexpr int kChoices = 3; // of a stage
    static constexpr int kBuffs = sizeof(GameNet::_SAdventureInfo::buffs) / sizeof(std::int32_t);

    static CCrazyAdventureData &getInstance(); // the one made last: the configuration manager's

    CCrazyAdventureData();
    ~CCrazyAdventureData() override;

    // The run. Null and 0 for a floor, stage, choice or buff that doesn't exist.
    GameNet::_SAdventureInfo *getAdventureSelfData() { return &m_run; }
    void setAdventureSelfData(const GameNet::_SAdventureInfo &run) { m_run = run; }
    int getFloorNowHeight() const { return m_run.floor; }
    void setFloorHeight(int floor) { m_run.floor = static_cast<std::uint8_t>(floor); }
    int getGuangKaId() const { return m_run.stage; }
    void setGuangKaID(int stage) { m_run.stage = static_cast<std::uint8_t>(stage); }
    int getOwnStarNum() const { return m_run.ownedStars; }
    void setOwnStarNum(int stars) { m_run.ownedStars = static_cast<std::uint16_t>(stars); }
    void addOwnStarNum() { setOwnStarNum(getOwnStarNum() + m_selectedLevel); }
    void setConsumStarNum(int stars) { m_run.spentStars = static_cast<std::uint16_t>(stars); }
    void addConsumStarNum(int stars) { setConsumStarNum(m_run.spentStars + stars); }
    int getNowRelayStarNum() const { return m_run.ownedStars - m_run.spentStars; } // left to spend
    void updateMaxStarNum();
    void addResCount() { m_run.resetCount += 1; }
    int getCrazyAdventureAddBuff(int property) const;
    void addCrazyAdventureAddBuff(int property, int percent);
    void clearAddBuff();

    // The difficulty chosen at this stage, and those of all stages.
    int getSelectLv() const { return m_selectedLevel; }
    void setSelectLv(int level) { m_selectedLevel = level; }
    void setMaxTaskStartNum(int stage, int level);                    // stage of the whole adventure, from 0
    const SCrazyAdventureData *getNowAdventureData(int choice) const; // 0 to 2
    int getStageSelectLv(int stage) const;                            // 0 to 2, of this floor
    int getNowFloorStarNum() const;
    int getLastFloorStarNum() const; // of the floor below
    void saveStageSelectLv();
    void clearStageSelectLv();

    bool isLastStage() const { return m_run.stage > 2; }
    bool isAdventureOver() const;
    void setFloorPerfect(bool isPerfect); // false clears the mark of the next floor
    bool isFloorPerfect() const;

    void nextStage();      // after the result of this one was stored
    void AutoPassFloor();  // with three stars at each stage that is left
    void ResetAdventure(); // keeps the best number of stars and the perfect floors
    // Another player signs in.
    void clearPlayerMarks();

protected:
    void readBuffer() override;

private:
    int *choiceOf(int floor, int stage); // both from 1
    int starsAt(int floor, int stage) const;
    int floorStars(int floor) const;

    GameNet::_SAdventureInfo m_run{};
    std::vector<int> m_choices; // of each stage; 0: not played
    int m_selectedLevel = 0;
};

struct SCrazyAdventureAddBuffData {
    std::int32_t id;          // the stars that it costs
    std::int32_t percents[6]; // for each battle property
};

class CCrazyAdventureAddBuffData : public CRowTable<SCrazyAdventureAddBuffData> {
public:
    const SCrazyAdventureAddBuffData *getCrazyAdventureAddBuffData(int id) const;

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
