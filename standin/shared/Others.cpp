#include "standin/shared/Others.h"

#include <algorithm>
#include <initializer_list>

namespace standin {

int Other::value() const {
    int sum = 0;
    for (const Hero &hero : heroes)
        sum += battleValue(hero);
    return sum;
}

// Twenty levels bring heroes of the next quality. The captain is the player's own figure.
static std::vector<Hero> lineUp(int level, std::initializer_list<int> lines) {
    const int quality = 1 + level / 20;
    std::vector<Hero> heroes(1 + lines.size());
    heroes[0].id = kCaptainsLine - 1 + quality;
    std::ranges::transform(lines, heroes.begin() + 1, [&](int line) {
        Hero hero;
        hero.id = 10000 + 100 * line + quality;
        return hero;
    });
    for (int slot = 0; slot < int(heroes.size()); ++slot) {
        heroes[slot].slot = slot;
        heroes[slot].level = std::max(level - slot, 1);
        heroes[slot].skills.fill(1 + level / 6);
    }
    return heroes;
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
            {"Wilgar", 0, 10, {3, 1, 2, 5}},
            {"Thornby", 1, 8, {6, 5, 1}},
            {"Ketterick", 0, 5, {1, 2}},
            {"Nell", 1, 2, {1}},
        };
        std::vector<Other> all;
        for (const auto &[name, gender, level, lines] : rows)
            all.push_back({all.size() + 1, name, gender, level, lineUp(level, lines)});
        return all;
    }();
    return s_others;
}

} // namespace standin
