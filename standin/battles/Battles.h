#pragma once

#include "standin/Tables.h"
#include "standin/shared/Reward.h"

#include <optional>

namespace standin {

enum class BattleKind { None, Mission, Activity, Wizard, Boss, CrazyAdventure, Treasure, Festival, Arena };

// The battle that the player has begun and not yet reported. The client fights it, and is believed; so a result counts
// only once, and only for what was begun. Every kind has the same two rules:
//
//     static void startTreasure(Player &player, Fields request) {
//         … refusals …
//         beginBattle(player, {.kind = BattleKind::Treasure, .mission = box["mission"], .subject = box.id()});
//         player.send(kTreasureStart);
//     }
//
//     static void endTreasure(Player &player, Fields request) {
//         const std::optional<OpenBattle> battle = endBattle(player, BattleKind::Treasure);
//         if (!isWon)
//             return;
//         const int gold = battle ? goldOf(*battle) : 0; // a result that comes again is answered, with nothing
//         gain(player, Kind::Gold, gold);
//         sendVictory(player, battle ? dropsOf(*battle) : Rewards(), kTreasureResult, Payload().i32(gold).u8(0));
//     }
struct OpenBattle {
    BattleKind kind = BattleKind::None;
    int mission = 0;          // none in the arena
    std::int64_t subject = 0; // what else its kind must know: the activity, the box, the opponent
    Rewards drops{};          // drawn at the start
    int extraGold = 0;        // what the fight itself has dropped, as the client reports it
    int extraBoxes = 0;

    const TableRow &row() const { return table("MissionBaseData").at(mission); }

    REMEMBERED(OpenBattle, kind, mission, subject, drops, extraGold, extraBoxes)
};

void beginBattle(Player &player, OpenBattle battle);                  // one that was left open is forgotten
std::optional<OpenBattle> endBattle(Player &player, BattleKind kind); // nothing when none of that kind is open

// What the row of a mission says.
int staminaCostOf(const TableRow &mission);
int experienceOf(const TableRow &mission);
int goldOf(const TableRow &mission); // as the scene drops it, wave by wave
int lifeOf(const TableRow &monster, double level);
void requireLevelAndStamina(Player &player, const TableRow &mission, int rounds = 1);

// One draw of the rewards that are pictured for a mission. They aren't granted yet.
Rewards drawDrops(Player &player, const TableRow &mission, bool isFirstWin = false);
Payload dropFlags(const OpenBattle &battle); // which of its waves leave a box

bool isHunt(std::int64_t activity); // for material; else it is an event copy, where monsters bleed gold

// With what the fight itself has dropped.
int goldOf(const OpenBattle &battle);
Rewards dropsOf(const OpenBattle &battle);

// The end of every result that opens the win screen: the drops are granted and listed, the reply follows, and the level
// rises as it does there. Count and pay before it.
void sendVictory(Player &player, const Rewards &drops, MessageName reply, const Payload &payload = Payload());

// That, for the replies that tell of experience and gold; both are given.
struct Spoils {
    int experience = 0;
    int gold = 0;
    Rewards drops{};
};
Spoils spoilsOf(const OpenBattle &battle);
void sendSpoils(Player &player, MessageName reply, const Spoils &spoils = {});

} // namespace standin
