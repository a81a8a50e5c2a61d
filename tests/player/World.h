#pragma once

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/SearchPaths.h"
#include "Classes/NetWork/GameEvents.h"
#include "engine/files/CCFileUtils.h"
#include "tests/support/TableFile.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

// The game's own tables, but for those that heroes and equipment are made of: these hold numbers that a person can work
// with.
namespace world {

inline constexpr double kNone[8] = {};
inline constexpr int kZeros[20] = {};

// Life, attack and defence rise by a tenth with each level. The other properties: 5 % critical hits that add half,
// a hit every two seconds, 1 to 4 % of the rest.
inline void addHero(TableFile &file, int id, const char *name, int life, int attack, int defence,
                    std::initializer_list<int> skills) {
    const int quality = id % 10;
    const int levelLimit = 100, fragments = 10, fragmentsNeeded = 20, strikePercent = 50;
    file.row(id, name, "", 0, quality, strikePercent, id % 1000, 2, levelLimit, quality - 1, 1, skills, double(life),
             life / 10.0, double(attack), attack / 10.0, double(defence), defence / 10.0, 0.05, 0.5, 0.0, 0.0, 2000.0,
             0.0, 0.01, 0.02, 0.03, 0.04, std::span(kZeros).first(10), fragments, fragmentsNeeded, 0);
}

// A talent: what it gives at level 1 and with every further one.
inline void addTalent(TableFile &file, int id, int target, int prop, double value, double growth) {
    file.row(id, "", "", 0, 0, 0, "", 0, 4, 0, 0.0, 0.0, target, prop, value, growth, 0, 0.0, 0.0, 0, 0, 0.0, 0.0, 0.0,
             0.0, std::span(kZeros).first(7));
}

// Its own property grows by a tenth with each level; refining adds 3 of it, and 1 % of critical hits.
inline void addEquip(TableFile &file, int id, int quality, int type, int prop, int value) {
    const int price = 100, refineLimit = 5, souls = 5;
    file.row(id, "", "", price, 0, id, quality, type, 0, refineLimit, 0, prop, double(value), value / 10.0, 0.0, souls,
             301, 7, 0.5, 0, 0, 0.0, prop, 3.0, 3, 0.01);
}

inline void writeTables(const TemporaryFolder &folder) {
    const auto write = [&](const char *name, const TableFile &file) {
        folder.write("data/" + std::string(name) + ".dat", file.bytes());
    };

    constexpr int kHimself = 7, kAll = 9, kInterval = 5;
    TableFile skills;
    addTalent(skills, 12, kHimself, 1, 20, 2);
    addTalent(skills, 13, kAll, 0, 30, 3);
    addTalent(skills, 14, kHimself, kInterval, 25, 25);
    addTalent(skills, 21, kAll, 1, 15, 5);
    addTalent(skills, 31, kAll, kInterval, 50, 0);
    write("SkillBaseData", skills);

    TableFile heroes;
    addHero(heroes, 10101, "Wren", 1000, 100, 50, {0, 12, 13, 14});
    addHero(heroes, 10102, "Wren", 1200, 120, 60, {0, 12, 13, 14});
    addHero(heroes, 10201, "Moth", 800, 200, 40, {21, 0, 0, 0});
    addHero(heroes, 10301, "Bell", 600, 60, 30, {0, 0, 0, 0});
    addHero(heroes, 10401, "Fern", 500, 50, 20, {31, 0, 0, 0});
    for (int id = 20001; id <= 20006; ++id)
        addHero(heroes, id, "nobody", 1000, 100, 50, {0, 0, 0, 0});
    write("HeroBaseData", heroes);

    // Wren beside Moth and Bell, and with the first piece of equipment.
    const int none[7] = {};
    write("HeroCollocation", TableFile()
                                 .row(10101, 2, 1, 11, 10201, 10301, 0, 0, 10, "", "", 3, 12, 301, 0, 0, 1, 20, "", "",
                                      none, "", "", none, "", "")
                                 .row(10401, 2, 3, 41, 302, 0, 0, 2, 50, "", "", 3, 42, 312, 0, 0, 2, 100, "", "", none,
                                      "", "", none, "", ""));

    TableFile steps;
    for (int step = 1; step <= 13; ++step)
        steps.row(step, 1.0, 2.0, 3.0, 0.01, (step + 3) / 4, step % 4, step * 5);
    write("HeroEvolutionValue", steps);
    write("HeroEvolutionMaterial", TableFile().row(2, 1, 1000, 501, 3, 502, 1, std::span(kZeros).first(12)));
    write("HeroBreak", TableFile().row(10101, 10102, 1000, 15));
    write("shenge", TableFile().row(1, 10, 1, 10.0, 20.0, 30.0).row(2, 20, 1, 20.0, 40.0, 60.0));

    TableFile equips;
    addEquip(equips, 301, 1, 1, 1, 50);
    addEquip(equips, 302, 2, 2, 2, 20);
    addEquip(equips, 303, 3, 3, 0, 200);
    addEquip(equips, 304, 4, 4, 0, 300);
    addEquip(equips, 311, 1, 1, 1, 80);
    addEquip(equips, 312, 2, 2, 2, 10);
    write("EquipBaseData", equips);
    write("EquipCollocation",
          TableFile()
              .row(7, "", 301, 302, 303, 304, 0, 0, 100.0, "", 0, 2, 10.0, "", 0, 0, 200.0, 1, 40.0, "")
              .row(8, "", 311, 312, 0, 0, 0, 1, 5.0, "", 0, 2, 10.0, "", 0, 0, 200.0, 1, 40.0, ""));
    const auto costs = [](int cost) { return std::vector<int>(6, cost); };
    write("EquipEnhance", TableFile().row(1, costs(10)).row(2, costs(20)).row(3, costs(31)));
    write("EquipEvolution",
          TableFile().row(1, costs(100), costs(100), costs(100)).row(2, costs(200), costs(200), costs(200)));

    TableFile items;
    for (const auto &[id, canBeUsed] : {std::pair(501, 0), {502, 1}, {503, 0}})
        items.row(id, "", "", 7, 0, 1, 1, 0, canBeUsed, 0, 0);
    write("ItemBaseData", items);

    TableFile tasks;
    struct {
        int id, type, target, lowestLevel, highestLevel, points;
    } const rows[] = {
        {1, 0, 3, 1, 5, 10}, {2, 0, 5, 6, 10, 20}, {3, 1, 1, 1, 10, 30}, {4, 2, 2, 8, 10, 5}, {5, 15, 1, 0, 10, 5}};
    for (const auto &[id, type, target, lowestLevel, highestLevel, points] : rows)
        tasks.row(id, type, "", 0.0, 0, "", target, lowestLevel, highestLevel, points, "", std::span(kZeros).first(14));
    write("EveryDayTask", tasks);

    // Each level asks for 100 experience and gives 10 stamina; the last one can't be left.
    TableFile levels;
    for (int level = 1; level <= 10; ++level)
        levels.row(level, 100 + level, level < 10 ? 100 : 1000, 0, 0, 20, 0, 0, 0, 50 + level, 10, 0, 0, 5, 3, 2, 0, 0,
                   0, 0, 0);
    write("PlayerBaseData", levels);
    write("PlayerBag", TableFile().row(1, 0, 5).row(2, 0, 10).row(3, 0, 20).row(4, 0, 40));
}

// Once for all tests of the program: tables can't be loaded again.
inline void load() {
    static const bool s_isLoaded = [] {
        const TemporaryFolder folder;
        writeTables(folder);
        initializePaths();
        orvel2d::CCFileUtils::sharedFileUtils()->addSearchPath(folder.path(), true);
        Dunmarrow::CGameDataManager::getInstance().InitAllData();
        orvel2d::CCFileUtils::purgeFileUtils();
        g_nTableLoadState = TablesLoaded;
        return true;
    }();
    static_cast<void>(s_isLoaded);
}

} // namespace world

// A player who has just signed in, at level 5 and with nothing yet.
class SignedIn : public testing::Test {
protected:
    using CHero = Dunmarrow::Data::CHero;
    using CEquip = Dunmarrow::Data::CEquip;

    SignedIn() : player(Dunmarrow::Data::CPlayer::getInstance()) {
        world::load();
        record.roleId = 7000;
        std::strcpy(record.name, "Ailwin");
        record.level = 5;
        signIn();
    }
    ~SignedIn() override {
        player.ReleaseAllData();
        ClearEvents();
    }

    void signIn() {
        player.ReleaseAllData();
        player.InitPlayerData(&record);
    }

    // As the server sends them. Codes count up from 1.
    CHero *addHero(int id, int level = 1, int position = -1, int step = 0) {
        Dunmarrow::GameNet::SSCHero hero{.id = std::uint16_t(id), .uniqueCode = ++lastCode};
        hero.level = std::uint16_t(level);
        hero.position = std::int16_t(position);
        hero.evolutionStep = std::uint8_t(step);
        return player.AddHero(CHero::CreateHero(&hero));
    }
    CEquip *addEquip(int id, int level = 0, int refineLevel = 0) {
        const Dunmarrow::GameNet::SSCEquip equip{
            std::uint16_t(id), ++lastCode, {}, std::uint16_t(level), std::uint8_t(refineLevel)};
        return player.AddEquip(CEquip::CreateEquip(&equip));
    }

    Dunmarrow::Data::CPlayer &player;
    Dunmarrow::GameNet::_SSCPlayerData record{};
    std::uint64_t lastCode = 0;
};
