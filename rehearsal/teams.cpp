/*
 * Gives a traveller's player on the server a new team of a chosen level. Both scripts first empty
 * his heroes and bag through beginAnew, then add heroes in line-up order, and end with
 * traveller.returns().
 */
#include "rehearsal/teams.h"

#include "Classes/Game/RewardIcons.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Role.h"

using namespace standin;

static Hero &addHero(Heroes &heroes, int line, int level) {
    Hero &hero = heroes.add(line);
    hero.slot = int(heroes.all.size()) - 1;
    hero.level = level;
    // The next id is the line's next form; the first whose limit is at least the level is taken,
    // so some form has to reach it.
    while (hero.row()["levelLimit"] < level)
        ++hero.id;
    return hero;
}

static Heroes &beginAnew(Player &player, int level) {
    player.part<Role>().level = level;
    player.part<Role>().experience = 0;
    player.part<Bag>() = {};
    return player.part<Heroes>() = {};
}

Script bringsFullTeam(Traveller &traveller, int level) {
    constexpr int kLineUp = 0;
    const auto steps = std::ranges::count_if(table("HeroEvolutionValue").rows(),
                                             [level](const TableRow &step) { return step["heroLevel"] <= level; });
    std::vector<int> lines = heroLines();
    // The captain goes in front, so that cutting the list to the places of the level can't drop
    // him.
    lines.insert(lines.begin(), kCaptainsLine);
    lines.resize(getThresholdGrade(level, kLineUp));
    Heroes &heroes = beginAnew(traveller.serversPlayer(), level);
    for (const int line : lines) {
        Hero &hero = addHero(heroes, line, level);
        // Both halves round down: 5 allowed steps give 2, and level 20 gives skills of 6. Below
        // level 3 the skills stay at 1.
        hero.step = int(steps / 2);
        hero.skills.fill(std::max(level / 3, 1));
    }
    return traveller.returns();
}

Script bringsGuidesTeam(Traveller &traveller, int level) {
    constexpr int kFirstSummoned = 10501;
    Heroes &heroes = beginAnew(traveller.serversPlayer(), level);
    for (const int line : {kCaptainsLine, kFirstSummoned})
        addHero(heroes, line, level);
    return traveller.returns();
}
