/*
 * Checks the source tables for what the game relies on: ids that exist, rows in their order,
 * prices that leave no gain in going round. SourceTable finds cells by the name of their column.
 * Factories such as counts and exist build checks for given columns, while functions such as
 * checkGuide hold the rules of a single table. rules() lists the checks under the names of their
 * tables, and checkTable runs those of one table in the order of that list, handing them FindTable
 * to reach the others. A check reports by calling fail on the cell at fault.
 */
#include "tools/pack/tableRules.h"

#include <algorithm>
#include <set>
#include <span>

namespace pack {

// The table must have a head: at(0) throws if there is no first row or if that row has no cell.
SourceTable::SourceTable(std::vector<Row> rows) : m_rows(std::move(rows)), m_head(m_rows.at(0).at(0)) {
    // A head cell with a '=' gets no index, so the columns after it are counted as if it weren't
    // there: the head id, x=5, name puts name at 1. What follows a ':' or '[' is cut off, so that
    // checks can ask for the bare name.
    for (const Cell &column : m_rows[0])
        if (column.text.find('=') == std::string::npos)
            m_columns.emplace(column.text.substr(0, column.text.find_first_of(":[")), m_columns.size());
    // From here on m_rows holds data only, and the first of them is what counts and the other
    // checks see as the first row.
    m_rows.erase(m_rows.begin());
}

const Cell &SourceTable::cell(const Row &row, const std::string &column) const {
    auto found = m_columns.find(column);
    // The code after a fail relies on its not returning, here and in the checks below: the next
    // line would otherwise read through the end of the map.
    if (found == m_columns.end())
        m_head.fail("this table needs a column named '" + column + "'");
    return row[found->second];
}

std::vector<Cell> SourceTable::values(const Row &row, const std::string &column) const {
    return splitRun(cell(row, column));
}

// Blanks separate the values, and several in a row count as one. An empty cell gives no values at
// all, so callers that need one use at().
std::vector<Cell> splitRun(const Cell &cell) {
    std::vector<Cell> values;
    for (size_t at = 0; (at = cell.text.find_first_not_of(' ', at)) != std::string::npos;) {
        size_t end = std::min(cell.text.find(' ', at), cell.text.size());
        values.push_back({cell.text.substr(at, end - at), cell.place});
        // Moves the place to the value itself, so that a message points at it and not at the start
        // of the cell: in "12 7" the 7 lies 3 columns further on.
        values.back().place.column += int(at);
        at = end;
    }
    return values;
}

namespace {

using Check = std::function<void(const SourceTable &table, const FindTable &others)>;

// The kinds of goods.
enum : long long { kHero = 1, kItem, kPiece, kGold, kSouls = 7, kFragments };

// The column counts the rows.
Check counts(const std::string &column, long long first = 1) {
    // The column and the first number are copied into the check, for it outlives this call in the
    // list of rules.
    return [=](const SourceTable &table, const FindTable &) {
        // Rows count up from here by one: with first = 0, four rows must read 0, 1, 2, 3. A gap, a
        // repeat or a swapped row fails at the first number that is off.
        long long wanted = first;
        for (const Row &row : table.rows()) {
            if (table.number(row, column) != wanted) {
                table.cell(row, column)
                    .fail("this must be " + std::to_string(wanted) + ": these rows are found by their place");
            }
            wanted += 1;
        }
    };
}

// The values of several columns as one key. Vectors compare from the front, so the first column
// named weighs most when rows are put in order.
std::vector<long long> numbers(const SourceTable &table, const Row &row, const std::vector<std::string> &columns) {
    std::vector<long long> key(columns.size());
    std::ranges::transform(columns, key.begin(), [&](const std::string &column) { return table.number(row, column); });
    return key;
}

Check isUnique(const std::vector<std::string> &columns) {
    return [=](const SourceTable &table, const FindTable &) {
        std::map<std::vector<long long>, int> lines;
        for (const Row &row : table.rows()) {
            const Cell &cell = table.cell(row, columns[0]);
            // emplace leaves an entry that is already there as it was, so first then points at the
            // earlier row and the message can name its line.
            auto [first, isNew] = lines.emplace(numbers(table, row, columns), cell.place.line);
            if (!isNew)
                cell.fail("line " + std::to_string(first->second) + " has the same " + columns[0]);
        }
    };
}

Check ascends(const std::vector<std::string> &columns) {
    return [=](const SourceTable &table, const FindTable &) {
        // An empty key is less than any other, so the first row passes.
        std::vector<long long> previous;
        for (const Row &row : table.rows()) {
            std::vector<long long> key = numbers(table, row, columns);
            // Equal keys are allowed. By points and level, 10 2 may be followed by 10 2 or 20 1,
            // but not by 10 1.
            if (key < previous)
                table.cell(row, columns[0]).fail("the rows must stand in the order of their " + columns[0]);
            previous = key;
        }
    };
}

// Rows that are alike in these columns follow one another.
Check standTogether(const std::vector<std::string> &columns) {
    return [=](const SourceTable &table, const FindTable &) {
        std::set<std::vector<long long>> done;
        std::vector<long long> previous;
        for (const Row &row : table.rows()) {
            std::vector<long long> key = numbers(table, row, columns);
            // A key other than the previous one begins a group, and insert refuses it if that
            // group was there before. The keys 1 1 2 1 fail at the fourth row; the second passes
            // because it equals the one before it.
            if (key != previous && !done.insert(key).second)
                table.cell(row, columns[0]).fail("the rows of one " + columns[0] + " must stand together");
            previous = key;
        }
    };
}

// A run's numbers, with the zeros that need not be written.
std::vector<long long> runOf(const SourceTable &table, const Row &row, const std::string &column, size_t length) {
    std::vector<long long> run;
    for (const Cell &value : table.values(row, column))
        run.push_back(value.integer());
    // Fills up with zeros, or cuts off what goes beyond length, so callers can read fixed places
    // without asking how much was written: "6 0 12" with a length of 5 becomes 6 0 12 0 0.
    run.resize(length);
    return run;
}

// Goes through the rows from the top and gives the first match, or null if there is none. The
// pointer leads into the table's own rows, so it must not outlive them.
const Row *findRow(const SourceTable &table, long long id, const std::string &key = "id") {
    auto found = std::ranges::find(table.rows(), id, [&](const Row &row) { return table.number(row, key); });
    return found == table.rows().end() ? nullptr : &*found;
}

void findIn(const FindTable &others, const std::string &name, const Cell &value, const std::string &key = "id") {
    // 0 passes before the other table is even asked for, so a run can hold empty places. Callers
    // that go on to use the row must deal with 0 themselves.
    if (long long id = value.integer(); id != 0 && !findRow(others(name), id, key))
        value.fail(name + " has no " + key + " " + value.text);
}

// What the column names is in the other table: its first value and every so many from there on. 0 names nothing.
Check exist(const std::string &column, const std::string &other, size_t first = 0, size_t every = 1) {
    return [=](const SourceTable &table, const FindTable &others) {
        for (const Row &row : table.rows()) {
            std::vector<Cell> values = table.values(row, column);
            // With first 0 and every 6, as for the waves of a mission, the values 0, 6, 12 and so
            // on are looked up and those between are left alone.
            for (size_t i = first; i < values.size(); i += every)
                findIn(others, other, values[i]);
        }
    };
}

// Goods by kind and id: heroes and their souls, items, equipment and its shards. Other kinds need no id.
Check goodsExist(const std::string &column, size_t width = 3, size_t idAt = 1) {
    return [=](const SourceTable &table, const FindTable &others) {
        const std::map<long long, std::string> tables = {{kHero, "HeroBaseData"},
                                                         {kSouls, "HeroBaseData"},
                                                         {kItem, "ItemBaseData"},
                                                         {kPiece, "EquipBaseData"},
                                                         {kFragments, "EquipBaseData"}};
        for (const Row &row : table.rows()) {
            std::vector<Cell> values = table.values(row, column);
            // Each entry is width values long, its kind first and its id idAt places later. In "1
            // 5 1 4 0 500" the first entry looks for hero 5, and the second is gold, which isn't
            // in the map and passes. WizardRankAward has the id third, hence its idAt of 2.
            for (size_t i = 0; i + idAt < values.size(); i += width) {
                auto known = tables.find(values[i].integer());
                if (known != tables.end())
                    findIn(others, known->second, values[i + idAt]);
            }
        }
    };
}

Check hasRows(size_t count) {
    return [=](const SourceTable &table, const FindTable &) {
        if (table.rows().size() != count) {
            table.rows().back()[0].fail("this table has " + std::to_string(count) + " rows, not " +
                                        std::to_string(table.rows().size()));
        }
    };
}

// Forms of a hero follow each other, and the last digit of their ids is their quality.
void checkHeroLines(const SourceTable &table, const FindTable &) {
    std::set<long long> ids;
    for (const Row &row : table.rows()) {
        const Cell &id = table.cell(row, "id");
        long long quality = table.number(row, "quality");
        // The id goes in before the test, because a form of quality 1 looks for itself: id - 1 +
        // 1.
        ids.insert(id.integer());
        // Only rows read so far are in ids, which is what enforces the order. A form with the id
        // 1003 and quality 3 needs 1001 and 1002 above it.
        if (!ids.contains(id.integer() - quality + 1) || (quality > 1 && !ids.contains(id.integer() - 1))) {
            id.fail(
                "the forms of a hero stand in the order of their qualities, from 1, with ids that follow each other");
        }
        if (table.values(row, "skills").size() != 4)
            table.cell(row, "skills").fail("a hero has four skills");
    }
}

// The game reads the cost of every level that a hero can have, and never the last row.
void checkHeroLevels(const SourceTable &table, const FindTable &others) {
    const SourceTable &heroes = others("HeroBaseData");
    for (const Row &hero : heroes.rows()) {
        constexpr long long kOpeningHeroes = 30000; // nobody trains these
        // With a limit of 60 the table needs at least 61 rows; 60 rows fail, since 60 >= 60.
        if (heroes.number(hero, "id") < kOpeningHeroes &&
            heroes.number(hero, "levelLimit") >= (long long)table.rows().size()) {
            table.rows().back()[0].fail("heroes reach level " + heroes.cell(hero, "levelLimit").text +
                                        "; this table must have a row more");
        }
    }
}

void checkDescriptions(const SourceTable &table, const FindTable &) {
    for (const Row &row : table.rows()) {
        const Cell &text = table.cell(row, "description");
        size_t places = 0;
        // Each %s adds 1, and any other use of a percent sign adds 100, which pushes the sum
        // beyond the three values allowed. So "%d" or a lone % at the end fails even if the number
        // of values would fit.
        for (size_t at = 0; (at = text.text.find('%', at)) != std::string::npos; at += 2)
            places += text.text.compare(at, 2, "%s") == 0 ? 1 : 100;
        size_t values = table.values(row, "values").size();
        if (places != values || values < 1 || values > 3)
            text.fail("a skill's text has a %s for each of its values, one to three");
    }
}

void checkFigureFiles(const SourceTable &table, const FindTable &) {
    for (const Row &row : table.rows()) {
        const Cell &file = table.cell(row, "figure");
        if (!file.text.ends_with(".ExportJson"))
            file.fail("a figure's file ends in .ExportJson");
    }
}

// The stars of a player are counted over the ordinary missions before the latest.
void checkMissionOrder(const SourceTable &table, const FindTable &) {
    constexpr long long kOrdinary = 1;
    long long previous = 0;
    bool isOrdinary = true;
    for (const Row &row : table.rows()) {
        const Cell &id = table.cell(row, "id");
        // isOrdinary takes the state of this row and wasOrdinary that of the row before. It starts
        // as true, so that the first row may be ordinary. Once another kind has come, a later
        // ordinary mission fails whatever its id.
        bool wasOrdinary = std::exchange(isOrdinary, table.values(row, "kind").at(0).integer() == kOrdinary);
        if (isOrdinary && (!wasOrdinary || id.integer() < previous))
            id.fail("the ordinary missions stand first, in the order of their ids");
        // Also set by rows of other kinds, which does no harm: an ordinary row after one of those
        // has failed already.
        previous = id.integer();
    }
}

void checkWaves(const SourceTable &table, const FindTable &) {
    constexpr size_t kWaveCells = 6;
    for (const Row &row : table.rows()) {
        // Six values make a wave, so 12 values are two waves, and the column waves must say 2.
        size_t written = table.values(row, "wave").size() / kWaveCells;
        if (table.number(row, "waves") != (long long)written)
            table.cell(row, "waves").fail(std::to_string(written) + " waves are written");
    }
}

void checkChapters(const SourceTable &table, const FindTable &) {
    for (const Row &row : table.rows()) {
        long long wanted = table.number(row, "id") * 100;
        for (const Cell &mission : table.values(row, "missions")) {
            // wanted is raised before it is compared, so chapter 3 must list 301, 302, 303 and so
            // on, without a gap and in this order.
            if (mission.integer() != ++wanted) {
                mission.fail("the missions of a chapter are its id * 100 + 1, 2 and so on; this must be " +
                             std::to_string(wanted));
            }
        }
    }
}

// A mission that takes energy brings experience, and nothing else does.
void checkExperience(const SourceTable &table, const FindTable &) {
    constexpr size_t kEnergy = 0, kExperience = 2;
    for (const Row &row : table.rows()) {
        std::vector<long long> costs = runOf(table, row, "costs", 5);
        // Both must be above zero or neither. "6 0 12" passes and so does a run of zeros, while
        // "6" fails because its missing experience reads as 0.
        if ((costs[kEnergy] > 0) != (costs[kExperience] > 0))
            table.cell(row, "costs").fail("a mission brings experience if it takes energy, and only then");
    }
}

// Missions are swept in a moment: no level may give back the energy that its experience takes at the best of them.
void checkEnergyOfLevels(const SourceTable &table, const FindTable &others) {
    constexpr size_t kLowestLevel = 3, kEnergy = 0, kExperience = 2;
    const SourceTable &missions = others("MissionBaseData");
    for (const Row &level : table.rows()) {
        const long long given = table.number(level, "levelUpStamina"), needed = table.number(level, "exp");
        for (const Row &mission : missions.rows()) {
            const std::vector<long long> costs = runOf(missions, mission, "costs", 5);
            // Compares given / needed with energy / experience, multiplied out so that no division
            // rounds. If a level needs 100 experience and a mission brings 10 for 6 energy, the
            // level takes 60 energy: giving back 60 fails (600 >= 600) and 59 passes. Missions
            // that open above this level don't count. Those without experience must be left out,
            // for with no energy either both sides would be 0 and the test would hold.
            if (runOf(missions, mission, "kind", 4)[kLowestLevel] <= table.number(level, "level") &&
                costs[kExperience] > 0 && given * costs[kExperience] >= needed * costs[kEnergy])
                table.cell(level, "levelUpStamina")
                    .fail("in mission " + missions.cell(mission, "id").text + " this level takes no more than that");
        }
    }
}

// What a bonus's cells say.
struct Bonus {
    static constexpr long long kWithHeroes = 1;

    long long kind, id;
    // A set, so that the order in which a row lists its partners doesn't matter when bonuses are
    // compared.
    std::set<long long> members; // the row's own line among them
    long long property, percent;

    // checkPartners rests on this: two rows tell of the same bonus only if kind, id, members,
    // property and percent all agree.
    bool operator==(const Bonus &) const = default;
};

std::vector<Bonus> bonusesOf(const SourceTable &table, const Row &row) {
    std::vector<Bonus> bonuses;
    for (long long place = 1; place <= table.number(row, "count"); ++place) {
        std::vector<long long> run = runOf(table, row, "bonus" + std::to_string(place), 7);
        bonuses.push_back({run[0], run[1], {table.number(row, "line"), run[2], run[3], run[4]}, run[5], run[6]});
        // 0 is an empty place for a partner, not a member.
        bonuses.back().members.erase(0);
    }
    return bonuses;
}

// The game looks for a new hero's bonuses in his own row only, and gives them to all his partners.
void checkPartners(const SourceTable &table, const FindTable &others) {
    for (const Row &row : table.rows()) {
        int place = 0;
        for (const Bonus &bonus : bonusesOf(table, row)) {
            const std::string column = "bonus" + std::to_string(++place);
            const bool isOfHeroes = bonus.kind == Bonus::kWithHeroes;
            std::vector<Cell> values = table.values(row, column);
            // Places 2 to 4 hold the partners. The Cells are read again here, because a Bonus has
            // only numbers and a message needs the place of the value.
            for (size_t i = 2; i < std::min<size_t>(values.size(), 5); ++i) {
                findIn(others, isOfHeroes ? "HeroBaseData" : "EquipBaseData", values[i]);
                // Equipment has no row in this table that could name the bonus in return, and an
                // empty place has no partner.
                if (!isOfHeroes || values[i].integer() == 0)
                    continue;
                const Row *partner = findRow(table, values[i].integer(), "line");
                // The bonus may stand at another place in the partner's row, but must be equal in
                // all its parts. As members include the row's own line, this holds only if the
                // partner names this hero too.
                if (!partner || std::ranges::count(bonusesOf(table, *partner), bonus) == 0)
                    values[i].fail("this bonus must stand in the row of " + values[i].text + " too, under the same id");
            }
        }
    }
}

// The team's screen shows a bonus's name without its last byte.
void checkBonusNames(const SourceTable &table, const FindTable &) {
    constexpr size_t kLongest = 15;
    for (const Row &row : table.rows()) {
        for (long long place = 1; place <= table.number(row, "count"); ++place) {
            const Cell &name = table.cell(row, "name" + std::to_string(place));
            // The 15 bytes include the blank, which leaves 14 for what is seen; a letter that
            // takes several bytes counts as that many. An empty name fails too, since it doesn't
            // end in a blank.
            if (name.text.size() > kLongest || !name.text.ends_with(' '))
                name.fail("a bonus's name has at most 15 bytes, and the last is a blank");
        }
    }
}

void checkLastStep(const SourceTable &table, const FindTable &) {
    constexpr size_t kOpensLastSkill = 13;
    // Counting rows is enough, because counts("step") stands before this in the rules: with 13
    // rows, the last one is step 13.
    if (table.rows().size() < kOpensLastSkill)
        table.rows().back()[0].fail("a hero's fourth skill opens at step 13, which this table must have");
}

// Every race can take every step, and the player is told where its items are to be had.
void checkEvolutions(const SourceTable &table, const FindTable &others) {
    std::map<long long, size_t> stepsOfRace;
    for (const Row &row : table.rows()) {
        stepsOfRace[table.number(row, "race")] += 1;
        std::vector<Cell> items = table.values(row, "items");
        // Every second value is an item. It is looked up in SkipToMaterial by the column item,
        // which is where the player is told of places; that the item itself exists is a rule of
        // its own.
        for (size_t i = 0; i < items.size(); i += 2)
            findIn(others, "SkipToMaterial", items[i], "item");
    }
    for (auto [race, steps] : stepsOfRace) {
        // Races are known from this table alone, so each race that has a row must have as many as
        // HeroEvolutionValue. The rule that race and step are unique keeps a repeated step from
        // filling a gap unseen.
        if (steps != others("HeroEvolutionValue").rows().size()) {
            table.rows().back()[0].fail("race " + std::to_string(race) +
                                        " needs a row for each step of HeroEvolutionValue");
        }
    }
}

// An x becomes the player's name.
void checkLines(const SourceTable &table, const FindTable &) {
    for (const Row &row : table.rows()) {
        for (const char *column : {"text1", "text2", "text3", "text4"}) {
            const Cell &line = table.cell(row, column);
            size_t x = line.text.find('x');
            // The first x in the line decides: "Hi x!" passes, while "Next, x!" fails at the x of
            // Next. An x may be the last letter, for a string can be read one past its end and
            // gives a null character there, which is no letter.
            if (x != std::string::npos && ((x > 0 && std::isalpha(line.text[x - 1])) || std::isalpha(line.text[x + 1])))
                line.fail("an x stands for the player's name, so the words before it can't have one");
        }
    }
}

bool drops(const SourceTable &missions, const Row &mission, long long kind, long long id) {
    // Seven pairs of kind and id. Places that aren't written read as kind 0, which matches none of
    // the goods that callers ask for.
    const std::vector<long long> rewards = runOf(missions, mission, "reward", 14);
    for (size_t i = 0; i < rewards.size(); i += 2)
        if (rewards[i] == kind && rewards[i + 1] == id)
            return true;
    return false;
}

// The player is sent to this mission for these goods.
void checkDrops(const FindTable &others, const Cell &place, long long mission, long long kind, long long id) {
    const SourceTable &missions = others("MissionBaseData");
    // Unlike findIn, this makes no exception for 0: without a row for the mission the check fails.
    // Callers whose runs may hold zeros leave them out first.
    const Row *row = findRow(missions, mission);
    if (!row || !drops(missions, *row, kind, id))
        place.fail("mission " + std::to_string(mission) + " has no " + std::to_string(id) + " among its rewards");
}

// Where to get things: a hunt for material, with each of its missions, or one mission. None on the maps is left out,
// for a mission can be won only a few times a day.
void checkPlaces(const SourceTable &table, const FindTable &others) {
    constexpr long long kHunt = 1, kOnTheMap = 1;
    const SourceTable &missions = others("MissionBaseData");
    for (const Row &row : table.rows()) {
        const long long item = table.number(row, "item");
        // All missions that this row leads to, gathered over its hunts and single missions for the
        // search at the end.
        std::set<long long> told;
        std::vector<Cell> values = table.values(row, "places");
        // Pairs of a kind and an id. With kind 1 the id is that of a hunt in GameActivity,
        // otherwise that of a mission.
        for (size_t i = 0; i + 1 < values.size(); i += 2) {
            const Cell &place = values[i + 1];
            const bool isHunt = values[i].integer() == kHunt;
            findIn(others, isHunt ? "GameActivity" : "MissionBaseData", place);
            const SourceTable &hunts = others("GameActivity");
            const Row *hunt = isHunt ? findRow(hunts, place.integer()) : nullptr;
            // A hunt stands for all of its missions, and each of them must give the item, not just
            // one. A place that is itself a mission goes through the same loop as a run of one.
            for (const Cell &mission : hunt ? hunts.values(*hunt, "missions") : std::vector{place}) {
                checkDrops(others, place, mission.integer(), kItem, item);
                told.insert(mission.integer());
            }
        }
        // Now the other way round: a mission on the maps that gives the item must be among those
        // told. Missions of other kinds are checked if they are named, but may be left out.
        for (const Row &mission : missions.rows()) {
            const bool isOnTheMap = runOf(missions, mission, "kind", 4)[0] == kOnTheMap;
            if (isOnTheMap && drops(missions, mission, kItem, item) && !told.contains(missions.number(mission, "id")))
                table.cell(row, "item").fail("mission " + missions.cell(mission, "id").text + " gives it too");
        }
    }
}

void checkSoulPlaces(const SourceTable &table, const FindTable &others) {
    for (const Row &row : table.rows()) {
        for (const Cell &mission : table.values(row, "missions"))
            if (mission.integer() != 0)
                checkDrops(others, mission, mission.integer(), kSouls, table.number(row, "line"));
    }
}

// The further down a hunt leads, the more it brings, and each of its places shows that.
void checkHunts(const SourceTable &table, const FindTable &others) {
    constexpr long long kLastHunt = 100;
    const SourceTable &missions = others("MissionBaseData");
    for (const Row &hunt : table.rows()) {
        // Begins anew for each hunt, so its first place must bring at least one item.
        long long previous = 0;
        for (const Cell &place : table.values(hunt, "missions")) {
            const Row *mission = findRow(missions, place.integer());
            // An id that has no mission is reported by the exist rule, which stands earlier in the
            // list, so what is passed over here is 0. Hunts with an id above 100 are not held to
            // the order.
            if (!mission || table.number(hunt, "id") > kLastHunt)
                continue;
            const long long items = missions.number(*mission, "items");
            // Each place must bring strictly more than the last: 3, 5, 8 items pass, and 3, 3 fail
            // at the second. A place whose rewards are 0 fails whatever it brings.
            if (missions.number(*mission, "rewards") == 0 || items <= previous)
                place.fail("this must bring more items than the place before it, and show them");
            previous = items;
        }
    }
}

// What a thing is for stands on it, in the word of whatever takes it.
void checkUses(const SourceTable &table, const FindTable &others) {
    constexpr long long kFood = 2, kParcel = 3;
    std::map<long long, std::string> uses = {{201, "Promotes"}}; // the game knows these tickets by their id
    // Gives a word to each item that the named table takes. every is the length of an entry, whose
    // first value is the item's id: three values in the costs of EquipEvolution, two in the items
    // of HeroEvolutionMaterial.
    const auto note = [&](const std::string &name, const std::string &column, size_t every, const std::string &use) {
        const SourceTable &taker = others(name);
        for (const Row &row : taker.rows()) {
            const std::vector<Cell> values = taker.values(row, column);
            for (size_t i = 0; i < values.size(); i += every)
                uses[values[i].integer()] = use;
        }
    };
    note("EquipEvolution", "costs", 3, "Refines");
    // Comes second and so has the last word: an item that both tables take must say "Evolves".
    note("HeroEvolutionMaterial", "items", 2, "Evolves");
    for (const Row &item : table.rows()) {
        const long long type = table.number(item, "type");
        // The type goes before the tables: food and parcels have their word even if nothing takes
        // them.
        const std::string use = type == kFood ? "energy" : type == kParcel ? "Open" : uses[table.number(item, "id")];
        const Cell &description = table.cell(item, "description");
        // uses[] makes an empty word for an id that was never noted. It has to be stopped here,
        // because every description contains an empty word and would pass the next test.
        if (use.empty())
            description.fail("nothing takes this item");
        if (description.text.find(use) == std::string::npos)
            description.fail("this must say what the item is for: '" + use + "'");
    }
}

// --- What things cost. Nothing may be bought, bettered, taken apart and sold in a circle that leaves more than it
// took.

long long sellPriceOf(const FindTable &others, const std::string &name, long long id) {
    const SourceTable &table = others(name);
    const Row *row = findRow(table, id);
    // An id that isn't in the table is worth nothing, so the price checks don't trip over it; the
    // exist rules report it.
    return row ? table.number(*row, "sellPrice") : 0;
}

// The gold that goods can be turned into. Heroes and souls can't be sold.
long long goldFor(const FindTable &others, const std::vector<Cell> &goods) {
    // Goods are kind, id and count. at() throws if fewer than three values are written.
    const long long id = goods.at(1).integer(), count = goods.at(2).integer();
    switch (goods.at(0).integer()) {
    case kItem:
        return count * sellPriceOf(others, "ItemBaseData", id);
    case kPiece:
        return count * sellPriceOf(others, "EquipBaseData", id);
    case kGold:
        return count;
    case kFragments: {
        const SourceTable &pieces = others("EquipBaseData");
        const Row *piece = findRow(pieces, id);
        // Shards are worth their part of the piece: if it sells for 900 and takes 30, ten of them
        // are worth 10 * 900 / 30 = 300. Multiplying first keeps the rounding to the end, and the
        // 1 guards against dividing by 0 for a piece without souls.
        return piece ? count * pieces.number(*piece, "sellPrice") / std::max(pieces.number(*piece, "souls"), 1LL) : 0;
    }
    default:
        return 0;
    }
}

// Half as many things as refining took come back, but all of one kind: nothing that refining takes may be cheaper.
void checkTakingApart(const SourceTable &table, const FindTable &others) {
    constexpr size_t kQualities = 6, kCells = 3;
    const SourceTable &refining = others("EquipEvolution");
    for (const Row &piece : table.rows()) {
        // The item that comes back, then how many of it.
        const std::vector<Cell> gained = table.values(piece, "takenApart");
        const long long worth = sellPriceOf(others, "ItemBaseData", gained.at(0).integer());
        // The same worth is allowed: 5 items at 20 gold pass for a piece that sells for 100, and 6
        // fail.
        if (gained.at(1).integer() * worth > table.number(piece, "sellPrice"))
            gained[1].fail("so many are worth more than the piece");
        for (const Row &level : refining.rows()) {
            const std::vector<long long> costs = runOf(refining, level, "costs", kQualities * kCells);
            // Each of the six qualities has three cells in a row's costs, the first of them the
            // material: quality 1 reads cell 0, quality 2 cell 3, quality 6 cell 15. at() throws
            // for a quality outside 1 to 6.
            const long long material = costs.at(kCells * (table.number(piece, "quality") - 1));
            // Tested for every level of refining, since the material may differ from one to the
            // next.
            if (sellPriceOf(others, "ItemBaseData", material) < worth)
                gained[0].fail("this is dearer than " + std::to_string(material) + ", which refining takes");
        }
    }
}

void checkMarket(const SourceTable &table, const FindTable &others) {
    for (const Row &row : table.rows()) {
        const long long gold = goldFor(others, table.values(row, "goods"));
        // Only offers for gold can be set against gold directly; others pass here. A price equal
        // to what the goods sell for is allowed, as nothing is gained by it.
        if (table.number(row, "costType") == kGold && gold > table.number(row, "price"))
            table.cell(row, "price").fail("whoever sells these goods gets " + std::to_string(gold) + " gold");
    }
}

struct Ware {
    // After wareOf, equipment that was found has its quality as id and its number of shards as
    // count.
    long long kind, id, count;
};

// Goods as they are compared with others: all equipment of a quality is alike, and counts by its shards.
Ware wareOf(const FindTable &others, std::span<const Cell> goods) {
    const Ware ware{goods[0].integer(), goods[1].integer(), goods[2].integer()};
    const SourceTable &pieces = others("EquipBaseData");
    const Row *piece = ware.kind == kPiece || ware.kind == kFragments ? findRow(pieces, ware.id) : nullptr;
    if (!piece)
        return ware;
    // Two pieces of quality 3 that take 30 shards each become 60 shards of quality 3, and so can
    // be compared with an offer of 10 shards of another piece of that quality.
    const long long shards = ware.kind == kPiece ? pieces.number(*piece, "souls") : 1;
    return {kFragments, pieces.number(*piece, "quality"), ware.count * shards};
}

constexpr long long kGoldForADiamond = 1200; // at level 60, the first time in a day

// In gold; 0 if the market doesn't have it.
double priceInMarket(const FindTable &others, const Ware &ware) {
    if (ware.kind == kGold)
        return double(ware.count);
    const SourceTable &market = others("randomShop");
    // 0 means that no offer has been found yet, which is why the first price is taken as it is and
    // not put through min.
    double lowest = 0;
    for (const Row &row : market.rows()) {
        const Ware offer = wareOf(others, market.values(row, "goods"));
        if (offer.kind != ware.kind || offer.id != ware.id)
            continue;
        // A price that isn't in gold is taken to be in diamonds.
        const long long rate = market.number(row, "costType") == kGold ? 1 : kGoldForADiamond;
        // The offer's price is scaled to the count that is wanted: if 10 cost 5 diamonds, 20 cost
        // 5 * 1200 * 20 / 10 = 12000 gold. Dividing as double keeps the fractions of small counts.
        const double price = double(market.number(row, "price") * rate * ware.count) / double(offer.count);
        lowest = lowest == 0 ? price : std::min(lowest, price);
    }
    return lowest;
}

// A gift is sold once, and is a bargain at any level.
void checkVipGifts(const SourceTable &table, const FindTable &others) {
    constexpr size_t kCells = 3;
    for (const Row &row : table.rows()) {
        const std::vector<Cell> gifts = table.values(row, "gifts");
        double gold = 0;
        // What the market doesn't have adds nothing, so the gift must be a bargain by the rest
        // alone.
        for (size_t i = 0; i < gifts.size(); i += kCells)
            gold += priceInMarket(others, wareOf(others, std::span(gifts).subspan(i, kCells)));
        // Rounded down: goods for 12500 gold make 10 diamonds, and the gift may cost 9 at most.
        const long long diamonds = (long long)(gold / kGoldForADiamond);
        if (table.number(row, "giftPrice") >= diamonds)
            table.cell(row, "giftPrice").fail("the market has all this for " + std::to_string(diamonds) + " diamonds");
    }
}

// Donation points are had for gold, at every level of an alliance for another sum, and can be kept.
void checkAllianceShop(const SourceTable &table, const FindTable &others) {
    constexpr size_t kGoldGiven = 0, kOwnPoints = 3;
    const SourceTable &levels = others("AllianceLVL");
    for (const Row &row : table.rows()) {
        const long long gold = goldFor(others, table.values(row, "goods")), price = table.number(row, "price");
        for (const Row &level : levels.rows()) {
            const std::vector<long long> donation = runOf(levels, level, "donations", 4);
            // The points for one purchase cost price * given / points in gold, and the goods must
            // not sell for more. The division is multiplied out: if 1000 gold bring 10 points, a
            // price of 50 points costs 5000 gold, so goods worth 5001 fail (50010 > 50000) and
            // goods worth 5000 pass. A level whose donation brings no own points passes, with 0 on
            // the left.
            if (gold * donation[kOwnPoints] > price * donation[kGoldGiven]) {
                table.cell(row, "price")
                    .fail("whoever sells these goods gets " + std::to_string(gold) +
                          " gold, and can donate less for them");
            }
        }
    }
}

void checkFloors(const SourceTable &table, const FindTable &) {
    // 27 rows make three floors, and a table without rows passes.
    if (table.rows().size() % 9 != 0)
        table.rows().back()[0].fail("a floor has nine rows: three stages with three battles each");
}

// Each of the four shops counts from an id of its own.
void checkShopIds(const SourceTable &table, const FindTable &) {
    // With 0 as the number before the first, the first shop begins at 1 by the same test as any
    // other row.
    long long previous = 0;
    for (const Row &row : table.rows()) {
        const Cell &cell = table.cell(row, "id");
        long long id = cell.integer();
        // The ids 1, 2, 3, 100, 101, 200 pass: 100 and 200 open a shop, the others follow the id
        // before them. 1, 2, 4 fails at the 4.
        if (id != previous + 1 && id != 100 && id != 200 && id != 300)
            cell.fail("the ids of a shop run without a gap from 1, 100, 200 or 300");
        previous = id;
    }
}

void checkVipPurchases(const SourceTable &table, const FindTable &others) {
    const SourceTable &vips = others("VIP");
    // Goes from 0 up to the number of rows in VIP, both included. The rows there count from 1, so
    // level 0 has none, yet needs a row here as well.
    for (long long level = 0; level <= (long long)vips.rows().size(); ++level)
        if (std::ranges::none_of(table.rows(), [&](const Row &row) { return table.number(row, "vipLevel") == level; }))
            table.rows().back()[0].fail("no row names the VIP level " + std::to_string(level));
}

// From group to group, as a player goes who follows it.
void checkGuide(const SourceTable &table, const FindTable &) {
    constexpr long long kFirstStep = 1101, kLastStep = 1700;
    for (const Row &row : table.rows())
        if (!findRow(table, table.number(row, "nextStep")))
            table.cell(row, "nextStep").fail("there is no such step");
    // The steps already taken. Without them a guide that leads back to one of its own steps would
    // keep this loop running for ever.
    std::set<long long> passed;
    for (long long id = kFirstStep; id != kLastStep;) {
        const Row *row = findRow(table, id);
        if (!row || !passed.insert(id).second)
            (row ? *row : table.rows().back())[0].fail("the steps must lead from 1101 to 1700");
        // The next number goes first, and nextStep counts only where a group ends: from 1101 and
        // 1102 the walk goes on to 1103, and if there is no 1104, to the nextStep of 1103. The
        // other steps need a valid nextStep too, though the walk doesn't follow it.
        id = findRow(table, id + 1) ? id + 1 : table.number(*row, "nextStep");
    }
}

const std::multimap<std::string, Check> &rules() {
    // Built on the first call and kept. A multimap leaves entries with the same name in the order
    // in which they are written, so a rule can build on those above it for the same table: in
    // HeroEvolutionValue, counts comes before checkLastStep. It can't build on the rules of
    // another table in this way, for checkTable runs those of one name only.
    static const std::multimap<std::string, Check> rules = {
        {"HeroBaseData", isUnique({"id"})},
        {"HeroBaseData", checkHeroLines},
        {"HeroBaseData", exist("skills", "SkillBaseData")},
        {"HeroBaseData", exist("effects", "SkillEffectData")},
        {"HeroBaseData", exist("sound", "GameSound")},
        {"HeroCollocation", isUnique({"line"})},
        {"HeroCollocation", exist("line", "HeroBaseData")},
        {"HeroCollocation", checkPartners},
        {"HeroCollocation", checkBonusNames},
        {"HeroEnhance", counts("level")},
        {"HeroEnhance", checkHeroLevels},
        {"HeroEvolutionMaterial", isUnique({"race", "step"})},
        {"HeroEvolutionMaterial", exist("items", "ItemBaseData", 0, 2)},
        {"HeroEvolutionMaterial", checkEvolutions},
        {"HeroEvolutionValue", counts("step")},
        {"HeroEvolutionValue", checkLastStep},
        {"HeroBreak", isUnique({"id"})},
        {"HeroBreak", exist("id", "HeroBaseData")},
        {"HeroBreak", exist("next", "HeroBaseData")},
        {"shenge", counts("level")},
        {"TuJian", exist("heroes", "HeroBaseData")},
        {"HeroLottery", counts("type", 0)},
        {"HeroLottery", hasRows(4)},
        {"30daysSignDebris", hasRows(12)},
        {"30daysSignDebris", exist("hero", "HeroBaseData")},

        {"SkillBaseData", isUnique({"id"})},
        {"SkillBaseData", checkDescriptions},
        {"SkillBaseData", exist("effects", "SkillEffectData")},
        {"SkillEnhance", counts("level")},
        {"SkillEffectData", isUnique({"id"})},
        {"SkillEffectData", checkFigureFiles},
        {"SkillEffectData", exist("sound", "GameSound")},
        {"EffectData", counts("id")},
        {"GameSound", isUnique({"id"})},

        {"MonsterBaseData", isUnique({"id"})},
        {"MonsterBaseData", exist("skills", "SkillBaseData")},
        {"monstergroup", isUnique({"id"})},
        {"monstergroup", exist("places", "MonsterBaseData", 0, 2)},
        {"MissionBaseData", isUnique({"id"})},
        {"MissionBaseData", checkMissionOrder},
        {"MissionBaseData", checkWaves},
        {"MissionBaseData", exist("wave", "monstergroup", 0, 6)},
        {"MissionBaseData", goodsExist("reward", 2)},
        {"MissionBaseData", checkExperience},
        {"ChapterData", isUnique({"id"})},
        {"ChapterData", standTogether({"bigId"})},
        {"ChapterData", checkChapters},
        {"ChapterData", exist("missions", "MissionBaseData")},
        {"ChapterData", exist("eliteMission", "MissionBaseData")},
        {"BattleLvReward", counts("position")},
        {"BattleLvReward", standTogether({"chapter", "kind"})},
        {"BattleLvReward", goodsExist("rewards")},
        {"plot", isUnique({"mission", "kind", "step"})},
        {"plot", exist("mission", "MissionBaseData")},
        {"plot", checkLines},
        {"CrazyAdventureData", checkFloors},
        {"CrazyAdventureData", exist("mission", "MissionBaseData")},
        {"Baoku", counts("id")},
        {"Baoku", hasRows(5)},
        {"Baoku", exist("mission", "MissionBaseData")},
        {"GameActivity", isUnique({"id"})},
        {"GameActivity", exist("missions", "MissionBaseData")},
        {"GameActivity", checkHunts},

        {"ItemBaseData", isUnique({"id"})},
        {"ItemBaseData", checkUses},
        {"SkipToMaterial", exist("item", "ItemBaseData")},
        {"SkipToMaterial", checkPlaces},
        {"SkipToSoul", exist("line", "HeroBaseData")},
        {"SkipToSoul", exist("missions", "MissionBaseData")},
        {"SkipToSoul", checkSoulPlaces},
        {"EquipBaseData", isUnique({"id"})},
        {"EquipBaseData", exist("takenApart", "ItemBaseData", 0, 3)},
        {"EquipBaseData", checkTakingApart},
        {"EquipCollocation", exist("pieces", "EquipBaseData")},
        {"EquipEnhance", counts("level")},
        {"EquipEvolution", counts("level")},
        {"EquipEvolution", exist("costs", "ItemBaseData", 0, 3)},

        {"PlayerBaseData", counts("level")},
        {"PlayerBaseData", checkEnergyOfLevels},
        {"PlayerBag", counts("times")},
        {"ReSetBuyTimes", counts("kind")},
        {"EveryDayTask", isUnique({"id"})},
        {"EveryDayTask", goodsExist("rewards")},
        {"EveryDayTaskBox", counts("box")},
        {"EveryDayTaskBox", hasRows(3)},
        {"EveryDayTaskBox", goodsExist("rewards")},
        {"Achieve", counts("id")},
        {"Achieve", ascends({"kind"})},
        {"Achieve", isUnique({"kind", "bit"})},
        {"Achieve", goodsExist("rewards")},
        {"fresh_player_Tips", isUnique({"id"})},
        {"fresh_player_Tips", checkGuide},
        {"OpenNewFunction", isUnique({"level"})},
        {"WorldNotice", counts("type")},

        {"VIP", counts("level")},
        {"VIP", goodsExist("gifts")},
        {"VIP", checkVipGifts},
        {"money_product", counts("times")},
        {"money_product", checkVipPurchases},
        {"PKScoreShop", checkShopIds},
        {"PKScoreShop", goodsExist("goods")},
        {"randomShop", isUnique({"id"})},
        {"randomShop", goodsExist("goods")},
        {"randomShop", checkMarket},
        {"ShopRecharge", isUnique({"id"})},
        {"competitionhonur", counts("id")},
        {"AllianceLVL", counts("level")},
        {"AllianceShop", ascends({"level"})},
        {"AllianceShop", goodsExist("goods")},
        {"AllianceShop", checkAllianceShop},
        {"AllianceJiFen", ascends({"points", "level"})},
        {"AllianceJiFen", goodsExist("rewards")},
        {"pkrobot", counts("id")},
        {"MagicRobot", counts("id")},
        {"WizardMatch", exist("mission", "MissionBaseData")},
        {"WizardRankAward", goodsExist("rewards", 3, 2)},

        {"SigninAward", ascends({"id"})},
        {"SigninAward", goodsExist("rewards")},
        {"ChargeActivityAward", standTogether({"activity", "group"})},
        {"ChargeActivityAward", goodsExist("rewards")},
        {"SevenDay", counts("id")},
        {"SevenDay", goodsExist("rewards")},
        {"SevenDayAward", counts("level")},
        {"SevenDayAward", goodsExist("reward")},
        {"ActivityTypeIDData", counts("id")},
        {"ActivityTypeIDData", exist("finishedId", "ActivityInfoBasicData")},
        {"ActivityTypeIDData", exist("rewardId", "ActivityInfoBasicData")},
        {"ActivityInfoBasicData", isUnique({"id"})},
        {"ActivityInfoBasicData", goodsExist("rewards")},
        {"LimitActivity", isUnique({"id"})},
        {"LimitActivity", goodsExist("rewards")},
    };
    return rules;
}

} // namespace

void checkTable(const std::string &name, const SourceTable &table, const FindTable &others) {
    // A table that has no rules gives an empty range and passes.
    for (auto [rule, end] = rules().equal_range(name); rule != end; ++rule)
        rule->second(table, others);
}

} // namespace pack
