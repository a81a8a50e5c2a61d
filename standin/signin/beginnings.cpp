// What a role has when it is made. The themes add their own (RoleBegins).

#include "standin/shared/Bag.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Goods.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "standin/signin/SignIn.h"

namespace standin {

// Fills in everything a role owns at the moment it is made. makeRole() writes a fresh Role, hands
// over to one of three beginnings according to the server's start, and finally runs the hooks of
// RoleBegins. The beginnings write directly into the player's parts and build on one another:
// heroes refer to equipment by the codes the bag gave out, and skipTheLessons() reads the level
// and the current mission, so it comes last in the two beginnings that use it.
static constexpr int kGuidesSword = 1011;

static void beginAsNewcomer(Player &player) {
    // The whole purse is replaced, so money that is not named goes back to its default.
    player.part<Purse>() = {.gold = 1000, .diamonds = 100};
    player.part<Heroes>().add(kCaptainsLine).slot = Hero::kCaptainsSlot;
    player.part<Bag>().addEquip(kGuidesSword);
}

// He has been taught and told all that came before the mission that he has reached.
static void skipTheLessons(Player &player) {
    constexpr int kLastGuideStep = 1604;
    Role &role = player.part<Role>();
    role.guideStep = kLastGuideStep;
    setFlag(player, Flag::GuideFinished);
    // Each row that fits overwrites the one before, so the last one in the table's order stays.
    // The rows have to be sorted by level for that to be the highest.
    for (const TableRow &function : table("OpenNewFunction").rows())
        if (function["level"] <= role.level)
            role.lastFunction = function["level"];
    for (const TableRow &scene : table("plot").rows())
        if (scene["mission"] < player.part<Missions>().current)
            role.lastPlot = scene["mission"] * 100 + scene["kind"] * 10 + scene["step"];
}

// --- A few evenings in

static void addHeroesOfLevelNine(Heroes &heroes, Bag &bag) {
    // The pieces go into the bag first, for a hero wears them by the code that addEquip() returns.
    const std::uint64_t crossbow = bag.addEquip(1021, 9), mail = bag.addEquip(1022, 8), boots = bag.addEquip(1023, 6);
    const std::uint64_t sword = bag.addEquip(1011, 6), shield = bag.addEquip(1012, 5), ring = bag.addEquip(1014, 2);
    // The list is assigned as a whole, in place of whatever heroes were there. A 0 among the
    // equips leaves that place empty.
    heroes.all = {
        {.id = kCaptainsLine,
         .step = 1,
         .level = 9,
         .slot = 0,
         .skills = {3, 1, 1, 1},
         .equips = {crossbow, mail, boots}},
        {.id = kTilda, .step = 1, .level = 9, .slot = 1, .skills = {3, 1, 1, 1}, .equips = {sword, shield, 0, ring}},
        {.id = kOrrin, .step = 1, .level = 8, .slot = 2, .skills = {2, 1, 1, 1}},
        {.id = kHob, .level = 7, .slot = 3, .skills = {2, 1, 1, 1}},
        {.id = kFinnock, .level = 5, .slot = 4},
        {.id = kFenn, .level = 2},
    };
    // These heroes did not come through add(), so they get their codes here. Counting lastCode up
    // keeps the codes distinct from those given out later.
    for (Hero &hero : heroes.all)
        hero.code = ++heroes.lastCode;
}

static void fillBagOfLevelNine(Bag &bag) {
    bag.addEquip(1013);
    bag.addEquip(1031);
    // The first pair is spelled out because the type of the list is deduced from it; the bare
    // braces after it are converted to that type.
    for (const auto &[id, count] : {std::pair(kButteredBread, 4),
                                    {kYesterdaysStew, 2},
                                    {kForgottenParcel, 1},
                                    {kEncoreTicket, 3},
                                    {kSiftedSawdust, 24},
                                    {kSpareCog, 5},
                                    {kTideTable, 6},
                                    {kScorchedScript, 3},
                                    {kWrenFeather, 4}})
        bag.addItems(id, count);
    bag.shards = {{Kind::Souls, kRusk, 14}, {Kind::Souls, kBrine, 22}, {Kind::Fragments, 1032, 6}};
}

static void winFirstChapter(Missions &missions) {
    const auto &chapters = table("ChapterData").rows();
    int place = 0;
    // Nine results for the first nine missions of the first chapter, 23 stars together. The
    // chapter's row must list at least that many.
    for (const int stars : {3, 3, 3, 2, 3, 3, 2, 3, 1})
        missions.stars[chapters[0].at("missions", place++)] = stars;
    // The ordinary missions move on to the second chapter, while the elite mission of the first is
    // still open.
    missions.current = chapters[1]["missions"];
    missions.currentElite = chapters[0]["eliteMission"];
}

static void beginAtLevelNine(Player &player) {
    player.part<Role>().level = 9;
    player.part<Role>().experience = 360;
    player.part<Points>().stamina = 86;
    player.part<Purse>() = {.gold = 18'600, .diamonds = 3480};
    addHeroesOfLevelNine(player.part<Heroes>(), player.part<Bag>());
    fillBagOfLevelNine(player.part<Bag>());
    winFirstChapter(player.part<Missions>());
    // Comes last, since it needs the level and the current mission set above.
    skipTheLessons(player);
}

// --- The veteran: every screen is open to him, and there is still something to do on each

static Hero &addSeasonedHero(Heroes &heroes, int line, int level, int slot) {
    constexpr int kToFourthForm = 3;
    Hero &hero = heroes.add(line + kToFourthForm);
    hero.step = 7;
    hero.level = level;
    hero.slot = slot;
    hero.skills = {20, 20, 1, 1}; // the last two open at later steps
    return hero;
}

static void wearSet(Hero &hero, Bag &bag, int set) {
    constexpr int kLevel = 20;
    for (const int id : table("EquipCollocation").at(set).all("pieces")) {
        // Each piece is made new in the bag and then worn by its code. The piece itself knows its
        // place, so the order of the set does not matter, and at() throws if the place does not
        // exist.
        const Equip &piece = bag.equip(bag.addEquip(id, kLevel));
        hero.equips.at(piece.place()) = piece.code;
    }
}

static void addVeteransHeroes(Heroes &heroes, Bag &bag, int level) {
    constexpr int kCompanions = 10, kSouls = 200;
    const std::vector<int> lines = heroLines();
    addSeasonedHero(heroes, kCaptainsLine, level, Hero::kCaptainsSlot);
    // The companions stand in slots 1 to 10, five levels below the captain: 45 when he has 50.
    // With the one added after the loop, heroLines() must name at least 11 lines.
    for (int i = 0; i < kCompanions; ++i)
        addSeasonedHero(heroes, lines.at(i), level - 5, i + 1);
    heroes.add(lines.at(kCompanions)); // the lines behind this one are still to be won
    // Both slots must be filled by now, since inSlot() is dereferenced without a test.
    wearSet(*heroes.inSlot(0), bag, 3);
    wearSet(*heroes.inSlot(1), bag, 2);
    // Souls are given for every line, also for those whose hero is already there.
    for (const int line : lines)
        bag.addShards(Kind::Souls, line, kSouls);
}

static void fillVeteransBag(Bag &bag) {
    for (const TableRow &item : table("ItemBaseData").rows())
        bag.addItems(item.id(), item.id() == kEncoreTicket ? 5000 : 200);
    for (const TableRow &piece : table("EquipBaseData").rows())
        bag.addEquip(piece.id());
    // Exactly as many fragments as the row of the piece names under "souls".
    for (const int id : {1032, 1061})
        bag.addShards(Kind::Fragments, id, table("EquipBaseData").at(id)["souls"]);
}

static void winAllButTheLast(Missions &missions) {
    const auto &chapters = table("ChapterData").rows();
    for (const TableRow &chapter : chapters) {
        for (const int mission : chapter.all("missions"))
            missions.stars[mission] = 3;
        missions.stars[chapter["eliteMission"]] = 3;
    }
    missions.current = chapters.back().all("missions").back();
    missions.currentElite = chapters.back()["eliteMission"];
    // The loop has given three stars to every mission, so the two that are current lose theirs
    // again to count as not yet won.
    missions.stars.erase(missions.current);
    missions.stars.erase(missions.currentElite);
    // The mission just before the last keeps two stars, so there is one still to improve. This
    // relies on the ids within a chapter being consecutive.
    missions.stars[missions.current - 1] = 2;
}

static void beginAsVeteran(Player &player) {
    constexpr int kDaysBefore = 6, kOtherMoney = 5000;
    Role &role = player.part<Role>();
    // Subtracted from the time that makeRole() has set: the role is six days and one hour old.
    role.created -= kDaysBefore * kDay + kHour;
    role.level = 50;
    role.vipLevel = 3;
    count(player, Deed::DaySignedIn, kDaysBefore);
    player.part<Points>().stamina = 500;
    // Assigned before the other kinds of money are gained, for replacing the purse afterwards
    // would undo whatever gain() put into it.
    player.part<Purse>() = {.gold = 5'000'000, .diamonds = 200'000};
    for (const Kind money : {Kind::QuizScore, Kind::Merit, Kind::Honour, Kind::Reputation, Kind::DonationPoints})
        gain(player, money, kOtherMoney);
    addVeteransHeroes(player.part<Heroes>(), player.part<Bag>(), role.level);
    fillVeteransBag(player.part<Bag>());
    winAllButTheLast(player.part<Missions>());
    skipTheLessons(player);
}

void makeRole(Player &player, const std::string &name, int gender, Start start) {
    // Replaces the whole role, so it has to come before the beginnings, which set level and
    // experience.
    player.part<Role>() = {.id = roleIdOf(player), .name = name, .gender = gender, .created = player.now()};
    switch (start) {
    case Start::newcomer:
        beginAsNewcomer(player);
        break;
    case Start::levelNine:
        beginAtLevelNine(player);
        break;
    case Start::veteran:
        beginAsVeteran(player);
        break;
    }
    // The beginnings replace the purse as a whole, so this total can only be set after them. A
    // newcomer starts it at 1000.
    player.part<Purse>().goldEverGained = player.part<Purse>().gold;
    RoleBegins::run(player, start);
}

} // namespace standin
