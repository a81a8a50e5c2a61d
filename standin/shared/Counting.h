#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"

#include <array>
#include <set>

namespace standin {

// What daily tasks, events and achievements count. The client counts the same by itself, so nothing is sent.
enum class Deed {
    MissionWon, // or swept once
    EliteWon,
    WaveBeaten,
    HuntBegun,
    EventCopyBegun,
    EventCopyEnded,
    ArenaBegun,
    WizardsListed,
    BossBegun,
    AdventureBegun,
    AdventureStar,
    HeroLevel,
    SkillLevel,
    Promotion,
    EquipLevel,
    Augury,
    Refining,
    GoldDraw,
    DiamondDraw,
    GoldBought,
    StaminaBought,
    DiamondsBought,
    // The purse and the calendar count these.
    DiamondsSpent,
    GoldSpent,
    GoldGained,
    DaySignedIn,
};

void count(Player &player, Deed deed, int times = 1);

struct DailyTasks : Daily {
    static constexpr int kTypes = 16;
    static constexpr int kVipType = 15; // goes by the VIP level, and is always done

    std::array<int, kTypes> progress{};
    int points = 0;
    std::set<int> takenTypes;
    std::set<int> takenBoxes; // 0 to 2

    REMEMBERED(DailyTasks, progress, points, takenTypes, takenBoxes)
};

const TableRow *dailyTask(Player &player, int type); // the one for his level, or null

// By the types of the table SevenDay, which are the kinds of LimitActivity too.
using EventCounts = std::array<int, 21>;

// A role's first seven days. Each type counts from its own day on.
struct Carnival {
    EventCounts counts{};
    std::set<int> taken; // ids

    REMEMBERED(Carnival, counts, taken)
};

int carnivalSecondsLeft(Player &player);
int carnivalDay(Player &player); // 1 to 7; 0 when it is over

struct LimitedActivities : Weekly {
    EventCounts counts{};
    std::set<int> taken; // ids

    REMEMBERED(LimitedActivities, counts, taken)
};

// For achievements; their other kinds look at what he has.
struct Feats {
    int waves = 0;
    int arenaBattles = 0;
    int skillLevels = 0;
    int adventureStars = 0; // the most of one run

    REMEMBERED(Feats, waves, arenaBattles, skillLevels, adventureStars)
};

} // namespace standin
