// Nothing is in the tables that a player can't get. That the places which the game names for a thing do give it, the
// package's maker checks.

#include "rehearsal/Verdict.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Reward.h"

#include <set>

using namespace standin;

// Again and again: from missions, summons, parcels and treasures.
static std::set<std::pair<Kind, int>> whatIsGiven() {
    std::set<std::pair<Kind, int>> given;
    for (const TableRow &loot : table("Loot").rows())
        given.emplace(Kind(loot["kind"]), loot["id"]);
    for (const TableRow &mission : table("MissionBaseData").rows())
        for (int place = 0; place < mission["rewards"]; ++place)
            given.emplace(Kind(mission.at("reward", 2 * place)), mission.at("reward", 2 * place + 1));
    return given;
}

static bool areGiven(const char *name, Kind kind, const std::vector<int> &ids) {
    const auto given = whatIsGiven();
    std::string lacking;
    for (const int id : ids)
        if (!given.contains({kind, id}))
            lacking += " " + std::to_string(id);
    return judge(lacking.empty(), "of %zu %s, without a source:%s", ids.size(), name,
                 lacking.empty() ? " none" : lacking.c_str());
}

static std::vector<int> idsOf(const std::string &name) {
    std::vector<int> ids;
    for (const TableRow &row : table(name).rows())
        ids.push_back(row.id());
    return ids;
}

static bool sources(const Run::Arguments &) {
    readTables();
    const bool verdicts[] = {
        areGiven("items", Kind::Item, idsOf("ItemBaseData")), areGiven("pieces", Kind::Equip, idsOf("EquipBaseData")),
        areGiven("heroes", Kind::Hero, heroLines()), areGiven("kinds of souls", Kind::Souls, heroLines())};
    return std::ranges::all_of(verdicts, std::identity());
}

static const Run s_sources("sources", "", "every item, piece and hero can be had", sources);
