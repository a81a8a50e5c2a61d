/*
 * Holds the one battle that a player can have open, and reckons what a mission costs and yields.
 * Drops are drawn by drawDrops and kept in the battle; loot reported by the scene is added to it
 * within limits. At the end endBattle takes the battle out, spoilsOf sums it up, and sendSpoils
 * pays experience and gold before sendVictory grants the drops and answers. The figures come from
 * the mission's table row, whose columns are lists read by cell.
 */
#include "standin/battles/Battles.h"

#include "standin/Replies.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Goods.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

// The cells of a mission's columns "costs" and "kind".
static constexpr int kStaminaCell = 0, kExperienceCell = 2, kGoldBaseCell = 4, kLevelCell = 3;
static constexpr int kCellsOfWave = 6; // in the column "wave"

void beginBattle(Player &player, OpenBattle battle) {
    // Replaces whatever battle was open, along with its drops and extra loot.
    player.part<OpenBattle>() = std::move(battle);
}

std::optional<OpenBattle> endBattle(Player &player, BattleKind kind) {
    OpenBattle &battle = player.part<OpenBattle>();
    // The battle is handed over and a blank one left in its place, so its spoils can't be taken
    // out twice. If the kind differs, the open battle stays as it is.
    return battle.kind == kind ? std::optional(std::exchange(battle, {})) : std::nullopt;
}

int staminaCostOf(const TableRow &mission) {
    return mission.at("costs", kStaminaCell);
}

int experienceOf(const TableRow &mission) {
    return mission.at("costs", kExperienceCell);
}

// In single precision, like the scene, or the two would differ by a coin.
int goldOf(const TableRow &mission) {
    constexpr int kGoldCell = 3;
    int gold = 0;
    // Each wave is cut to whole coins before it is added: a base of 7 with the factor 1.5 in two
    // waves gives 10 + 10 = 20, not 21.
    for (int wave = 0; wave < mission["waves"]; ++wave)
        gold += int(float(mission.at("costs", kGoldBaseCell)) *
                    float(mission.real("wave", wave * kCellsOfWave + kGoldCell)));
    return gold;
}

int lifeOf(const TableRow &monster, double level) {
    // The first cell is the life at level 1, the second what each further level adds: 100 and 20
    // give 150 at level 3.5.
    return int(monster.real("props", 0) + (level - 1) * monster.real("props", 1));
}

static int lifeOfMonsters(const TableRow &mission) {
    constexpr int kBossCell = 2, kLifeLevel = 1, kBossLifeLevel = 4;
    int life = 0;
    for (int wave = 0; wave < mission["waves"]; ++wave) {
        const std::vector<int> places = table("monstergroup").at(mission.at("wave", wave * kCellsOfWave)).all("places");
        const int boss = mission.at("wave", wave * kCellsOfWave + kBossCell);
        // The list holds pairs with the monster first, and 0 marks an empty place. The boss is
        // given as a place counted from 1, hence place + 1; he has a level of his own.
        for (int place = 0; 2 * place < std::ssize(places); ++place)
            if (const int monster = places[2 * place]; monster != 0)
                life += lifeOf(table("MonsterBaseData").at(monster),
                               mission.real("levels", place + 1 == boss ? kBossLifeLevel : kLifeLevel));
    }
    return life;
}

void requireLevelAndStamina(Player &player, const TableRow &mission, int rounds) {
    require(player.part<Role>().level >= mission.at("kind", kLevelCell), Refusal::LevelTooLow);
    // Checks the stamina for all rounds together, so 5 rounds at 6 need 30. Nothing is taken away
    // here.
    require(player.part<Points>().stamina >= rounds * staminaCostOf(mission), Refusal::TooLittleStamina);
}

static Reward drawDrop(Player &player, const TableRow &mission, Kind kind, int id, bool isFirstWin) {
    constexpr int kSouls = 3, kDiamonds = 100, kWinsForPiece = 3;
    switch (kind) {
    case Kind::Item:
        return {kind, id, mission["items"]};
    case Kind::Souls:
        // The first win brings the hero himself, unless the player has one of that line already;
        // then, and at later wins, it is souls.
        if (isFirstWin && !player.part<Heroes>().ofLine(id))
            return {Kind::Hero, id, 1};
        return {kind, id, kSouls};
    case Kind::Equip:
        // Certain at the first win, without a roll. A count of 0 means no piece, and drawDrops
        // leaves it out.
        return {kind, id, isFirstWin || player.roll(kWinsForPiece) == 0 ? 1 : 0};
    case Kind::Diamonds:
        return {kind, id, kDiamonds};
    default: // gold falls by itself
        return {};
    }
}

Rewards drawDrops(Player &player, const TableRow &mission, bool isFirstWin) {
    Rewards drops;
    for (int place = 0; place < mission["rewards"]; ++place) {
        // The column holds pairs of kind and id: place 2 is in cells 4 and 5.
        const Reward drop = drawDrop(player, mission, Kind(mission.at("reward", 2 * place)),
                                     mission.at("reward", 2 * place + 1), isFirstWin);
        if (drop.count > 0)
            drops.push_back(drop);
    }
    return drops;
}

Payload dropFlags(const OpenBattle &battle) {
    const int waves = battle.row()["waves"];
    Payload flags;
    flags.u8(waves);
    // Counting down puts the flags on the last waves: 3 waves with 2 drops give 0, 1, 1. Drops
    // beyond the number of waves get no flag of their own.
    for (int left = waves; left > 0; --left)
        flags.u16(left <= std::ssize(battle.drops));
    return flags;
}

bool isHunt(std::int64_t activity) {
    constexpr int kLastHunt = 100;
    return activity <= kLastHunt;
}

int goldOf(const OpenBattle &battle) {
    return goldOf(battle.row()) + battle.extraGold;
}

Rewards dropsOf(const OpenBattle &battle) {
    // A copy, so that asking twice doesn't add the boxes to the battle twice.
    Rewards drops = battle.drops;
    drops.push_back({Kind::Item, kSiftedSawdust, battle.extraBoxes});
    return drops;
}

void sendVictory(Player &player, const Rewards &drops, MessageName reply, const Payload &payload) {
    player.send(kBattleDrops, awardList(grant(player, drops)));
    player.send(reply, payload);
    // Comes last, when sendSpoils has already added the experience.
    levelUp(player);
}

Spoils spoilsOf(const OpenBattle &battle) {
    // Only reckons; the player gets nothing until sendSpoils.
    return {experienceOf(battle.row()), goldOf(battle), dropsOf(battle)};
}

void sendSpoils(Player &player, MessageName reply, const Spoils &spoils) {
    addExperience(player, spoils.experience);
    if (spoils.gold > 0)
        gain(player, Kind::Gold, spoils.gold);
    sendVictory(player, spoils.drops, reply, Payload().i32(spoils.experience).i32(spoils.gold));
}

// For well-timed great strikes, and half of the damage where monsters bleed gold. The strongest team does thirteen times
// as much as would kill them.
static int mostExtraGold(Player &player, const OpenBattle &battle) {
    constexpr int kGoldForLevel = 200, kGoldForLife = 10;
    const int ofStrikes = kGoldForLevel * player.part<Role>().level;
    const bool isEventCopy = battle.kind == BattleKind::Activity && !isHunt(battle.subject);
    // At level 30 the strikes allow 6000. An event copy whose monsters have 1500 life together
    // allows 15000 more, so 21000.
    return isEventCopy ? ofStrikes + kGoldForLife * lifeOfMonsters(battle.row()) : ofStrikes;
}

// It comes before the result, and again when that is sent again.
static void noteExtraLoot(Player &player, Fields request) {
    constexpr int kMostBoxes = 5;
    const int gold = request.i32(), boxes = request.u16();
    OpenBattle &battle = player.part<OpenBattle>();
    // Set and not added, so the same message sent again doesn't double the loot. A negative amount
    // becomes 0, and too much is cut to the limit.
    battle.extraGold = std::clamp(gold, 0, mostExtraGold(player, battle));
    battle.extraBoxes = std::min(boxes, kMostBoxes);
}

static const Replies s_replies{{kBattleExtraLoot, noteExtraLoot}};

} // namespace standin
