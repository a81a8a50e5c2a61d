#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"

#include <array>
#include <cstdint>
#include <deque>

namespace Dunmarrow {

struct SMyseriousTreasureBaseData;

enum TreasureState : std::uint8_t { TreasureLocked, TreasureGuarded, TreasureFree, TreasureSearching, TreasureDone };

inline constexpr int kTreasureBoxes = 5;
inline constexpr int kTreasurePlaces = 4; // for heroes, in each

namespace GameNet {

#pragma pack(push, 1)
struct _STreasureBox {
    std::uint8_t number; // from 1; 0 after a harvest
    std::uint8_t state;
    std::int32_t secondsLeft;
    std::uint8_t property;                  // unused
    std::uint16_t heroIds[kTreasurePlaces]; // 0: nobody
};

struct _STreasuryEventLog {
    static constexpr int kLastWithRewards = 2, kLastKind = 7;

    struct Reward {
        std::uint8_t kind;
        std::uint16_t id;
        std::int32_t count;
    };

    std::uint8_t unused[4];
    std::uint8_t kind; // from 1
    union {
        Reward rewards[4];
        char text[28];
    };
};
#pragma pack(pop)
static_assert(sizeof(_STreasureBox) == 15 && sizeof(_STreasuryEventLog) == 33);

} // namespace GameNet

// The five treasure boxes and their logs. Replies fill it, the treasure screens read it; it outlives both. A box goes
// by its place, 0 to 4, and one of them is the selected one: that which is looked at or fought for.
class CMyseriousTreasureUIData : private Data::CPlayerObserver {
public:
    using Heroes = std::array<std::uint16_t, kTreasurePlaces>;
    using EventLog = std::deque<GameNet::_STreasuryEventLog>; // the latest first

    static CMyseriousTreasureUIData &getInstance();

    // From the server, which numbers the boxes from 1. What names no box is dropped.
    void setTreasureBox(const GameNet::_STreasureBox &record);
    void addEventLog(int number, const GameNet::_STreasuryEventLog &record);
    void clearEventLogs(); // before the server is asked for them
    void setFirstReceiveBoxInfoFlag() { m_hasBoxes = true; }
    bool getFirstReceiveBoxInfoFlag() const { return m_hasBoxes; }

    const GameNet::_STreasureBox &getTreasureBox(int place) const { return m_boxes.at(place); }
    void unlockBoxesByLevel();
    bool isHeroInTreasure(int heroId) const; // in any form: he may break through while he is away
    void updateCountdowns(int seconds);

    int getSelectIndex() const { return m_selected; }
    void setSelectIndex(int place) { m_selected = place; }
    const GameNet::_STreasureBox &getSelectTreasureBox() const { return getTreasureBox(m_selected); }
    const EventLog &getSelectEventLog() const { return m_logs.at(m_selected); }
    const SMyseriousTreasureBaseData *getSelectTreasureBase() const; // null where the table is too short
    int getSelectTreasureBaseID() const;                             // 0 then

    // These change the selected box.
    void setTreasureState(std::uint8_t state) { selected().state = state; }
    void setSelectTreasureBoxProperty(std::uint8_t property) { selected().property = property; }
    void beginSearch(const Heroes &heroes, int seconds);
    void resetSelectTreasureBox(std::uint8_t property); // it is free again
    void clearSelectEventLog() { m_logs.at(m_selected).clear(); }

private:
    void onPlayerLeaves() override;
    GameNet::_STreasureBox &selected() { return m_boxes.at(m_selected); }

    std::array<GameNet::_STreasureBox, kTreasureBoxes> m_boxes{};
    std::array<EventLog, kTreasureBoxes> m_logs;
    int m_selected = 0;
    bool m_hasBoxes = false;
};

} // namespace Dunmarrow

void tickMysteriousTreasureData(int seconds);
