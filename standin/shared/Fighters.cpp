// What a hero is worth, worked out as the client does it, and like there in single precision.

#include "standin/shared/Fighters.h"

#include <algorithm>
#include <numeric>

namespace standin {

namespace {

// The values are also positions in table columns such as "props", "growth" and "percents", so the
// order can't be changed here alone.
enum Prop { Life, Attack, Defence, Critical, CriticalDamage, kProps };

// The properties that count for a battle value.
struct Props : std::array<float, kProps> {
    // Sets all the values to zero; a plain std::array of floats would start with undefined ones,
    // and the sums build on them.
    Props() : std::array<float, kProps>{} {}

    void add(int prop, float value) {
        // Tables may name properties beyond these five, which have no part in a battle value and
        // would lie outside the array.
        if (prop < kProps)
            (*this)[prop] += value;
    }
    void add(const TableRow &row, const std::string &column, int pair = 0, int times = 1) { // a property and its value
        // Pair 0 is in cells 0 and 1 of the column, pair 1 in cells 2 and 3.
        add(row.at(column, 2 * pair), float(row.real(column, 2 * pair + 1)) * float(times));
    }
};

enum TalentTarget { Himself = 7, Team = 9 };

} // namespace

static int openSkills(const Hero &hero) {
    constexpr int kOpeningSteps[] = {0, 4, 8, 13};
    // A hero at step 8 has reached 0, 4 and 8, and so has three skills open.
    return int(std::ranges::count_if(kOpeningSteps, [&](int step) { return hero.step >= step; }));
}

// Adds the talents among his open skills that work on the given target. Each is worth its base
// plus its growth for every skill level above the first.
static void addTalents(Props &props, const Hero &hero, TalentTarget target) {
    constexpr int kTalent = 4;
    for (int slot = 0; slot < openSkills(hero); ++slot) {
        const TableRow *skill = table("SkillBaseData").find(hero.row().at("skills", slot));
        if (skill && (*skill)["type"] == kTalent && (*skill)["target"] == target)
            props.add((*skill)["prop"],
                      float(skill->real("talent")) + float(skill->real("talent", 1)) * float(hero.skills[slot] - 1));
    }
}

// By his level and his evolution.
static Props grownProps(const Hero &hero) {
    const TableRow &row = hero.row(), &firstForm = table("HeroBaseData").at(lineOf(hero.id));
    Props props;
    // Level 1 has the bare base value: a base of 100 with a growth of 10 makes 140 at level 5.
    for (const int prop : {Life, Attack, Defence})
        props[prop] =
            float(row.real("props", 2 * prop)) + float(row.real("props", 2 * prop + 1)) * float(hero.level - 1);
    props[Critical] = float(row.real("critical"));
    props[CriticalDamage] = float(row.real("criticalDamage"));
    for (const TableRow &step : table("HeroEvolutionValue").rows()) {
        // Relies on the rows coming in ascending order of their steps; the bonuses of all steps up
        // to his own add up.
        if (step.id() > hero.step)
            break;
        for (const int prop : {Life, Attack, Defence})
            props[prop] += float(firstForm.real("props", 2 * prop + 1)) * float(step.real("growth", prop));
        props[Critical] += float(step.real("critical"));
    }
    return props;
}

static bool wears(const Fighter &fighter, int equipId) {
    return std::ranges::count(fighter.pieces, equipId, &Equip::id) > 0;
}

static Props wornProps(const Fighter &fighter) {
    Props props;
    for (const Equip &piece : fighter.pieces) {
        if (piece.id == 0)
            continue;
        const TableRow &row = piece.row();
        // Pieces start at level 0, so the level counts in full, unlike that of a hero.
        props.add(row["prop"], float(row.real("value")) + float(row.real("growth")) * float(piece.level));
        for (const int pair : {0, 1})
            props.add(row, "refine", pair, piece.refineLevel);
    }
    for (const TableRow &set : table("EquipCollocation").rows()) {
        // Counts the different pieces of the set that he wears. The bonuses add up: whoever wears
        // four gets those for two and three as well.
        const auto worn = std::ranges::count_if(set.all("pieces"), [&](int id) { return wears(fighter, id); });
        if (worn >= 2)
            props.add(set, "two");
        if (worn >= 3)
            props.add(set, "three");
        if (worn >= 4)
            for (const int pair : {0, 1})
                props.add(set, "four", pair);
    }
    return props;
}

// Notes those that hold, and gives their percents. Company counts from the bag too.
static Props findBonuses(Fighter &fighter, const std::vector<int> &ownedLines) {
    // The cells of a bonus: its type, its id, three partners from cell 2 to 4, then the property
    // and the percent. kPartners and kProp also mark the two ends of the range checked below.
    enum Cell { kType, kId, kPartners, kProp = 5, kPercent };
    constexpr int kWithHeroes = 1;
    Props percents;
    const TableRow *line = table("HeroCollocation").find(lineOf(fighter.id));
    for (int number = 1; line && number <= (*line)["count"]; ++number) {
        const std::vector<int> bonus = line->all("bonus" + std::to_string(number));
        const auto isThere = [&](int partner) {
            // A partner of 0 is an unused cell and never stands in the way. Otherwise it is a line
            // of heroes that must be owned, or a piece that this fighter must wear.
            return partner == 0 || (bonus[kType] == kWithHeroes ? std::ranges::count(ownedLines, partner) > 0
                                                                : wears(fighter, partner));
        };
        if (!std::all_of(&bonus.at(kPartners), &bonus.at(kProp), isThere))
            continue;
        fighter.bonuses.push_back(bonus[kId]);
        percents.add(bonus[kProp], float(bonus.at(kPercent)));
    }
    return percents;
}

// Percents from bonuses and promotion work only on what level and evolution gave. If he has grown
// to 1000, has 100 from his own talents and 10 percent, he gets 1100 + 100, and then the team's
// talents and his equipment on top.
static int battleValue(const Fighter &fighter, const Props &percents, const Props &teamTalents) {
    const Props grown = grownProps(fighter), worn = wornProps(fighter);
    const TableRow *promotion = table("shenge").find(fighter.promotion);
    Props own = grown, all;
    addTalents(own, fighter, Himself);
    for (const int prop : {Life, Attack, Defence, Critical}) {
        const float percent = percents[prop] + (promotion ? float(promotion->real("percents", prop)) : 0);
        all[prop] = own[prop] + teamTalents[prop] + grown[prop] * percent / 100 + worn[prop];
    }
    // Levels of skills that aren't open yet don't count.
    const int skillLevels = std::accumulate(fighter.skills.begin(), fighter.skills.begin() + openSkills(fighter), 0);
    // Critical damage comes from own, so neither percents, team nor equipment change it. The sum
    // is cut down to a whole number only at the very end.
    return int(all[Life] / 20 + all[Defence] * 2 + all[Attack] + all[Critical] * 10 + own[CriticalDamage] * 100 +
               10 * float(skillLevels));
}

// Works in two passes, because a fighter's value depends on the others: the first collects the
// owned lines and the team's talents, the second finds bonuses and works out the values.
std::vector<Fighter> fightersOf(const std::vector<Hero> &owned, const std::vector<Equip> &bag) {
    constexpr int kLineUp = 11;
    std::vector<Fighter> fighters;
    std::vector<int> ownedLines;
    Props teamTalents;
    for (const Hero &hero : owned) {
        // Comes before the check of the slot, since heroes outside the formation count as company
        // too.
        ownedLines.push_back(lineOf(hero.id));
        if (hero.slot == Hero::kNoSlot)
            continue;
        Fighter &fighter = fighters.emplace_back(Fighter{hero});
        for (const Equip &piece : bag)
            if (std::ranges::count(hero.equips, piece.code) > 0)
                fighter.pieces.at(piece.place()) = piece;
        addTalents(teamTalents, hero, Team);
    }
    for (Fighter &fighter : fighters) {
        Props onTheBench; // he gives there, and gets nothing
        addTalents(onTheBench, fighter, Team);
        const Props percents = findBonuses(fighter, ownedLines);
        // Slots from 11 on are the bench, where he has only the team talents that he brings
        // himself.
        fighter.value = battleValue(fighter, percents, fighter.slot < kLineUp ? teamTalents : onTheBench);
    }
    return fighters;
}

Payload heroSummaries(const std::vector<Fighter> &fighters, int places) {
    Payload summaries(7 * places);
    // A place takes 2 + 1 + 4 bytes, so slot 2 begins at byte 14. Fighters in slots beyond the
    // asked places are left out.
    for (const Fighter &fighter : fighters)
        if (fighter.slot < places)
            summaries.at(7 * fighter.slot).u16(fighter.id).u8(fighter.step).i32(fighter.value);
    return summaries;
}

} // namespace standin
