/*
 * Makes up the other players from a short list of names, levels and hero lines, and brings the
 * player himself into the same form. lineUp derives quality, level, skills and equipment from the
 * level alone, without any chance, and leaves the fighting values to fightersOf. The list is built
 * at the first call of others() and the same one is handed out from then on.
 */
#include "standin/shared/Others.h"

#include "standin/shared/Role.h"

#include <algorithm>
#include <initializer_list>

namespace standin {

int Other::value() const {
    int sum = 0;
    for (const Fighter &fighter : heroes)
        sum += fighter.value;
    return sum;
}

// Heroes evolve a good while after they could.
static int stepAt(int level) {
    // A hero of level 48 has the steps that need level 32 or less.
    return int(std::ranges::count_if(table("HeroEvolutionValue").rows(),
                                     [level](const TableRow &step) { return step["heroLevel"] <= level * 2 / 3; }));
}

// Ten levels bring the next set.
static void dress(Hero &hero, std::vector<Equip> &bag) {
    constexpr int kFirstPiece = 1011, kNextSet = 10;
    // Level 48 begins at 1011 + 4 * 10 = 1051 and takes the next id for each further piece.
    for (int id = kFirstPiece + hero.level / 10 * kNextSet; std::uint64_t & worn : hero.equips) {
        // A piece is known by its place in the bag, counted from 1, so a hero must take the number
        // before the piece is added.
        worn = bag.size() + 1;
        bag.push_back({id++, worn, hero.level / 2, hero.level / 12});
    }
}

// Twenty levels bring heroes of the next quality, twelve the pieces for one more. The captain is the player's own
// figure.
static std::vector<Fighter> lineUp(int level, std::initializer_list<int> lines) {
    const int quality = 1 + level / 20;
    std::vector<Hero> heroes{{.id = kCaptainsLine - 1 + quality}};
    for (const int line : lines)
        heroes.push_back({.id = 10000 + 100 * line + quality});
    std::vector<Equip> bag;
    for (int slot = 0; Hero & hero : heroes) {
        hero.slot = slot++;
        // Each place further back is one level lower, but never below 1.
        hero.level = std::max(level - hero.slot, 1);
        hero.step = stepAt(hero.level);
        hero.promotion = hero.level / 15;
        hero.skills.fill(1 + level / 6);
        // At level 48 the slots 0 to 3 are dressed, the captain among them; below level 12 nobody
        // is.
        if (hero.slot < level / 12)
            dress(hero, bag);
    }
    return fightersOf(heroes, bag);
}

const std::vector<Other> &others() {
    static const std::vector<Other> s_others = [] {
        struct {
            const char *name;
            int gender, level;
            std::initializer_list<int> lines;
        } const rows[] = {
            {"Bran", 0, 48, {8, 12, 11, 5, 9, 6, 1, 10, 7, 2}},
            {"Merrow", 1, 41, {12, 10, 7, 4, 1, 9, 6, 3, 8, 11}},
            {"Pebble", 0, 37, {3, 8, 10, 2, 5, 6, 9, 1, 4, 7}},
            {"Isolde", 1, 33, {11, 2, 12, 5, 8, 6, 3, 9, 10, 1}},
            {"Osk", 0, 26, {5, 6, 9, 3, 1, 4, 7, 2}},
            {"Perrin", 0, 21, {1, 4, 7, 10, 6, 2, 3, 5}},
            {"Dunya", 1, 17, {2, 11, 6, 1, 4, 3}},
            {"Halvin", 0, 14, {4, 1, 5, 3, 2, 6}},
            {"Wilgar", 0, 13, {3, 1, 2}},
            {"Thornby", 1, 12, {6, 5}},
            {"Ketterick", 0, 11, {1}},
            {"Nell", 1, 10, {}},
        };
        std::vector<Other> all;
        // Ids count from 1 in the order of the rows, so a row put in between shifts the ids of
        // those after it.
        for (const auto &[name, gender, level, lines] : rows)
            all.push_back({all.size() + 1, name, gender, level, lineUp(level, lines)});
        return all;
    }();
    return s_others;
}

Other asOthersSee(Player &player) {
    const Role &role = player.part<Role>();
    return {roleIdOf(player), role.name, role.gender, role.level,
            fightersOf(player.part<Heroes>().all, player.part<Bag>().equips)};
}

int powerOf(Player &player) {
    // The client's last word counts unless the heroes as they stand now come to more.
    return std::max(player.part<Role>().battleValue, asOthersSee(player).value());
}

} // namespace standin
