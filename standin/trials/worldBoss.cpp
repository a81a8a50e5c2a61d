// The world boss, who is whole again each day. The others hurt him while the player does.

#include "standin/Hooks.h"
#include "standin/Replies.h"
#include "standin/battles/Battles.h"
#include "standin/gm/GmCommands.h"
#include "standin/letters/Letters.h"
#include "standin/ranks/Ranks.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

namespace {

// Part of a player, so each player has a boss of his own, and the wounds by everybody are those
// within that player's day.
struct WorldBoss : Daily {
    int wounds = 0;     // by everybody
    std::string killer; // empty while he lives

    // The player's part.
    int damage = 0;
    // How much of the gold for the day's damage has been given already.
    int goldPaid = 0;
    int fights = 0;
    int revives = 0;
    Moment nextFight = 0;

    REMEMBERED(WorldBoss, wounds, killer, damage, goldPaid, fights, revives, nextFight)
};

} // namespace

static constexpr int kSecondsAfterDefeat = 120;

static const TableRow &bossMission() {
    return table("MissionBaseData").at(config("KillBossMissionID"));
}

// He stands first in the mission's only wave.
static int wholeLife() {
    constexpr int kBossLifeLevel = 4;
    // The mission's wave leads to a monster group, the group's first place to the monster, and the
    // mission's level at index 4 sets how much life that monster has.
    const TableRow &mission = bossMission();
    const TableRow &boss = table("MonsterBaseData").at(table("monstergroup").at(mission["wave"])["places"]);
    return lifeOf(boss, mission.real("levels", kBossLifeLevel));
}

// Worked out from the wounds each time rather than stored, and never below 0, even if the wounds
// exceed his whole life.
static int lifeLeft(Player &player) {
    return std::max(wholeLife() - player.part<WorldBoss>().wounds, 0);
}

// Gives what it has really taken.
static int hurt(Player &player, int damage, const std::string &fighter) {
    WorldBoss &boss = player.part<WorldBoss>();
    // With 300 left, a blow of 500 takes 300 and a negative one takes nothing, so wounds can't be
    // healed by a blow.
    const int taken = std::clamp(damage, 0, lifeLeft(player));
    boss.wounds += taken;
    // A blow that takes nothing doesn't count, so one that falls on a dead boss can't replace the
    // name of his killer.
    if (taken > 0 && lifeLeft(player) == 0)
        boss.killer = fighter;
    return taken;
}

static void hurtByPlayer(Player &player, int damage) {
    player.part<WorldBoss>().damage += hurt(player, damage, player.part<Role>().name);
}

// The best of the others stands for them all and may be named as the killer. What they take isn't
// added to the player's own damage.
static void hurtByOthers(Player &player, int damage) {
    hurt(player, damage, bestOther(Ranking::Boss).name);
}

static int secondsToRest(Player &player) {
    return player.secondsUntil(player.part<WorldBoss>().nextFight, kSecondsAfterDefeat);
}

// The first name is that of the day's leader, which is the player himself at place 1. Names and
// numbers fill 24 + 24 + 4 + 4 = 56 bytes; the seconds at 64 end the record at 68.
static Payload bossRecord(Player &player) {
    const WorldBoss &boss = player.part<WorldBoss>();
    const int place = placeIn(player, Ranking::Boss);
    Payload record(68);
    record.text(place == 1 ? player.part<Role>().name : bestOther(Ranking::Boss).name, 24).text(boss.killer, 24);
    return record.i32(place).i32(boss.damage).at(64).i32(secondsToRest(player));
}

static void tellOfBoss(Player &player, Fields) {
    player.send(kBossState, bossRecord(player));
}

static void startFight(Player &player, Fields) {
    requireOpen(player, "Open_KillBoss");
    require(lifeLeft(player) > 0, Refusal::ActivityOver);
    require(secondsToRest(player) == 0, Refusal::StillWaiting);
    beginBattle(player, {.kind = BattleKind::Boss, .mission = bossMission().id()});
    count(player, Deed::BossBegun);
    player.send(kBossStart, Payload().i32(lifeLeft(player)));
}

static void tellLife(Player &player) {
    player.send(kBossDamage, Payload().i32(lifeLeft(player)));
    if (lifeLeft(player) == 0)
        player.send(kBossKilled);
}

static bool isFighting(Player &player) {
    return player.part<OpenBattle>().kind == BattleKind::Boss;
}

static void takeDamageSoFar(Player &player, Fields request) {
    const int damage = request.i32();
    require(isFighting(player), Refusal::NoSuchBattle);
    hurtByPlayer(player, damage);
    // Half of what is left after the player's blow, rounded down, so this can't kill. From 1000, a
    // blow of 300 leaves 700 and the others take 300 more; at the next 300, 100 are left and they
    // take only 50.
    hurtByOthers(player, std::min(damage, lifeLeft(player) / 2)); // the last blow is the player's
    tellLife(player);
}

// The gold goes by the day's damage, as the client works it out, so that no coin is lost between two fights.
static void endFight(Player &player, Fields request) {
    constexpr int kDamageForGold = 20;
    const int damage = request.i32();
    if (endBattle(player, BattleKind::Boss)) {
        hurtByPlayer(player, damage);
        WorldBoss &boss = player.part<WorldBoss>();
        ++boss.fights;
        const int earned = boss.damage / kDamageForGold;
        // Pays the difference to what was paid before. Two fights of 30 damage bring 30 / 20 = 1
        // and then 60 / 20 - 1 = 2 coins, where each taken alone would bring 1.
        gain(player, Kind::Gold, earned - std::exchange(boss.goldPaid, earned));
        if (lifeLeft(player) > 0)
            boss.nextFight = player.now() + kSecondsAfterDefeat;
    }
    player.send(kBossResult, bossRecord(player));
}

static void revive(Player &player, Fields) {
    constexpr int kHighestPrice = 5;
    WorldBoss &boss = player.part<WorldBoss>();
    require(secondsToRest(player) > 0, Refusal::WaitIsOver);
    // The first revival of the day costs 1 diamond, the second 2, and from the fifth on each costs
    // 5.
    pay(player, Kind::Diamonds, std::min(++boss.revives, kHighestPrice));
    boss.nextFight = 0;
    player.send(kBuyBossRevive, Payload().i32(0));
}

static void setLife(Player &player, GmArguments arguments) {
    const int life = arguments.number(0, wholeLife());
    WorldBoss &boss = player.part<WorldBoss>();
    // Whole again first, because hurt takes no more than the life that is left. To set 200 of 1000
    // he then loses 800; a life of 0 also gives him a killer. The player's own damage stays as it
    // is.
    boss.wounds = 0;
    boss.killer.clear();
    hurtByOthers(player, wholeLife() - life);
    if (isFighting(player))
        tellLife(player);
}

static std::int64_t todaysDamage(Player &player) {
    return player.part<WorldBoss>().damage;
}

// A fight counts here once endFight has closed it; one that was only begun earns no letter.
static void thankForFighting(Player &player) {
    constexpr int kMerit = 300;
    if (player.part<WorldBoss>().fights > 0)
        sendLetter(player, "Curtain Call", "You stood up to him. He is back, and has asked after you.",
                   {{Kind::Merit, 0, kMerit}});
}

static void writeFights(Player &player, Payload &record) {
    const WorldBoss &boss = player.part<WorldBoss>();
    record.at(144).u8(boss.fights).u8(boss.revives);
}

// kBossKilled has no entry, as it is only sent, by tellLife.
static const Replies s_replies{{kBossState, tellOfBoss},
                               {kBossStart, startFight},
                               {kBossDamage, takeDamageSoFar},
                               {kBossResult, endFight},
                               {kBuyBossRevive, revive}};
static const GmCommands s_commands{{"boss", setLife}};
static const OwnValue s_ownValue(Ranking::Boss, todaysDamage);
static const DayEnds s_dayEnds(thankForFighting);
static const RecordFields s_recordFields(writeFights);

} // namespace standin
