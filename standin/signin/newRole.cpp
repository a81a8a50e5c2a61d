/*
 * Fills a new role with what it owns at the start. begin() gives either a single hero and nothing
 * more, or a role of level nine with heroes, a bag, a finished first chapter, letters and friends.
 * The helpers each fill one part of the player, except addHeroes(), which also needs the bag
 * because the heroes wear pieces from it. The role's name is left untouched.
 */
#include "standin/signin/newRole.h"

#include "standin/Player.h"
#include "standin/friends/Friends.h"
#include "standin/letters/Letters.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Role.h"

namespace standin {

static constexpr int kMainRoleHero = 20001;

static void addHeroes(Heroes &heroes, Bag &bag) {
    const std::uint64_t crossbow = bag.addEquip(1021, 9), mail = bag.addEquip(1022, 8), boots = bag.addEquip(1023, 6);
    const std::uint64_t sword = bag.addEquip(1011, 6), shield = bag.addEquip(1012, 5), ring = bag.addEquip(1014, 2);
    // Each row lists id, step, level, slot, skills and the codes of the worn pieces. Empty braces
    // and zeros mean nothing is worn there, and the last hero has slot -1, outside the slots 0 to
    // 4 that the others fill.
    const struct {
        int id, step, level, slot;
        std::array<int, 4> skills;
        std::array<std::uint64_t, 4> equips;
    } rows[] = {
        {kMainRoleHero, 1, 9, 0, {3, 2, 1, 1}, {crossbow, mail, boots}},
        {10101, 1, 9, 1, {3, 2, 1, 1}, {sword, shield, 0, ring}},
        {10201, 1, 8, 2, {2, 2, 1, 1}, {}},
        {10301, 0, 7, 3, {2, 1, 1, 1}, {}},
        {10401, 0, 5, 4, {1, 1, 1, 1}, {}},
        {10601, 0, 2, -1, {1, 1, 1, 1}, {}},
    };
    for (const auto &[id, step, level, slot, skills, equips] : rows) {
        // add() makes the hero, and the row then overwrites what differs from a fresh one.
        Hero &hero = heroes.add(id);
        hero.step = step;
        hero.level = level;
        hero.slot = slot;
        hero.skills = skills;
        hero.equips = equips;
    }
}

static void fillBag(Bag &bag) {
    bag.addEquip(1013);
    bag.addEquip(1031);
    // The spelled-out first pair settles the type of the list, and the braces after it follow that
    // type.
    for (const auto &[id, count] :
         {std::pair(101, 4), {102, 2}, {111, 1}, {201, 3}, {301, 24}, {302, 5}, {401, 6}, {411, 3}, {421, 4}})
        bag.addItem(id, count);
    bag.fragments = {{7, 10501, 14}, {7, 10701, 22}, {8, 1032, 6}};
}

static void winFirstChapter(Missions &missions) {
    int mission = 10101;
    // The id counts up with each result, so the nine missions are 10101 to 10109, and the last has
    // one star.
    for (const int stars : {3, 3, 3, 2, 3, 3, 2, 3, 1})
        missions.won.push_back({mission++, 0, 0, stars});
    // The next ordinary mission opens the second chapter, as its number no longer follows on from
    // 10109.
    missions.current = 20101;
    missions.currentElite = 60101;
}

static void writeLetters(Letters &letters, Moment now) {
    letters.add(now, "First night", "You were on before the soup got cold. Here is your share.",
                {{4, 0, 5000}, {2, 101, 2}});
    // back() is the letter just added, so this must stay directly behind the first add(). The
    // other two letters are not marked as received.
    letters.all.back().isReceived = true;
    letters.add(now, "From the cloakroom", "You left this here in spring. It was no trouble. It hummed a little.",
                {{2, 111, 1}});
    letters.add(now, "公告 The second half", "It is still being rehearsed. Something for the wait.",
                {{6, 0, 100}, {2, 102, 1}, {7, 10501, 3}});
}

void begin(Player &player, bool fromNothing) {
    Role &role = player.part<Role>();
    // Both times start at the same moment, so no stamina is owed for the time before the role
    // existed.
    role.created = role.staminaTime = player.now();
    // The early return keeps all that follows away from a role that starts from nothing; its level
    // and money are not touched here.
    if (fromNothing) {
        player.part<Heroes>().add(kMainRoleHero).slot = 0;
        return;
    }
    role.level = 9;
    role.experience = 360;
    role.stamina = 86;
    role.gold = 18600;
    role.diamonds = 3480;
    addHeroes(player.part<Heroes>(), player.part<Bag>());
    fillBag(player.part<Bag>());
    winFirstChapter(player.part<Missions>());
    writeLetters(player.part<Letters>(), player.now());
    // The list is replaced as a whole, and fields that are not named keep their defaults.
    player.part<Friends>().all = {
        {.name = "Merrow", .gift = 1}, {.name = "Perrin"}, {.name = "Wilgar", .follows = true}};
}

} // namespace standin
