// The game master's commands for what all themes share.

#include "standin/MessageNames.h"
#include "standin/chat/Chat.h"
#include "standin/gm/GmCommands.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

namespace {

// These numbers go to the client in kGmData to say which value has changed, so they have to stay
// as they are. They jump from 5 to 8, and count on from there to 14 for VipLevel.
enum class Counter {
    Stamina = 1,
    QuizScore,
    Gold,
    Diamonds,
    Level,
    SkillPoints = 8,
    Mission,
    Experience,
    Honour,
    Reputation,
    Merit,
    VipLevel
};

} // namespace

static void tell(Player &player, Counter counter, int value) {
    player.send(kGmData, Payload().u8(int(counter)).i32(value));
}

// Makes a command out of each kind of money, as a command is a plain function pointer and can
// carry no data. The sum replaces what the player had and isn't added to it.
template <Kind kMoney, Counter kCounter, int kMost = std::numeric_limits<int>::max()>
static void setSum(Player &player, GmArguments arguments) {
    const int sum = arguments.number(0, kMost);
    setMoney(player, kMoney, sum);
    tell(player, kCounter, sum);
}

static void setStamina(Player &player, GmArguments arguments) {
    // The assignment's value is passed on, so what is stored and what is told are the same. A
    // number out of range is refused before anything is stored.
    tell(player, Counter::Stamina, player.part<Points>().stamina = arguments.number(0, Points::kMostStamina));
}

static void setSkillPoints(Player &player, GmArguments arguments) {
    tell(player, Counter::SkillPoints,
         player.part<Points>().skillPoints = arguments.number(0, Points::kMostSkillPoints));
}

static void setExperience(Player &player, GmArguments arguments) {
    tell(player, Counter::Experience, player.part<Role>().experience = arguments.number());
}

static void setVipLevel(Player &player, GmArguments arguments) {
    // The last row sets the limit, so the table has to end with the highest level.
    tell(player, Counter::VipLevel,
         player.part<Role>().vipLevel = arguments.number(0, table("VIP").rows().back().id()));
}

static void setPlayerLevel(Player &player, GmArguments arguments) {
    // A level without a row of its own is refused here, before setLevel is reached.
    const int level = arguments.row("PlayerBaseData").id();
    setLevel(player, level);
    tell(player, Counter::Level, level);
}

// Going on to a later page of the map opens the first elite mission of the page that is left.
static void setMission(Player &player, GmArguments arguments) {
    const Table &chapters = table("ChapterData");
    Missions &missions = player.part<Missions>();
    const int mission = arguments.row("MissionBaseData").id();
    // An elite mission moves only the elite progress and leaves the ordinary one where it is.
    if (chapters.find("eliteMission", mission)) {
        missions.currentElite = mission;
    } else {
        // A mission's hundreds are its chapter: 305 belongs to chapter 3. The old page has to be
        // read before current is overwritten below. Going back, or staying on the same page,
        // leaves the elite progress alone.
        const int pageBefore = chapters.at(missions.current / 100)["bigId"];
        const TableRow &chapter = chapters.at(mission / 100, Refusal::UnknownCommand);
        if (chapter["bigId"] > pageBefore)
            missions.currentElite = (*chapters.find("bigId", pageBefore))["eliteMission"];
        missions.current = mission;
    }
    tell(player, Counter::Mission, mission);
}

static std::uint64_t dismiss(Heroes &heroes, int id) {
    const Hero *hero = heroes.ofLine(id);
    require(hero, Refusal::NoSuchHero);
    require(hero->slot != Hero::kCaptainsSlot, Refusal::TeamNeedsCaptain);
    // The code is copied, since erasing from the vector leaves the pointer to the hero invalid.
    const std::uint64_t code = hero->code;
    std::erase_if(heroes.all, [code](const Hero &one) { return one.code == code; });
    return code;
}

static std::uint64_t recruit(Player &player, int id, int level, int step) {
    Heroes &heroes = player.part<Heroes>();
    const std::uint64_t code = grant(player, {{Kind::Hero, id, 1}}).front().code;
    // Level and step are set only if the hero of this line is the very one just granted. One with
    // another code keeps his own.
    if (Hero &hero = *heroes.ofLine(id); hero.code == code) {
        hero.level = level;
        hero.step = step;
    }
    return code;
}

// Level 0 takes the hero away.
static void setHero(Player &player, GmArguments arguments) {
    constexpr int kSkillLevel = 1;
    const TableRow &row = arguments.row("HeroBaseData");
    // The words are read in this order: hero, level, step. The step is needed even when level 0
    // sends the hero away.
    const int level = arguments.number(0, row["levelLimit"]);
    const int step = arguments.number(0, table("HeroEvolutionValue").rows().back().id());
    const std::uint64_t code =
        level == 0 ? dismiss(player.part<Heroes>(), row.id()) : recruit(player, row.id(), level, step);
    // For a hero who was sent away this carries the code he had, with level 0.
    player.send(kGmHero, Payload().u8(0).u16(row.id()).u64(code).u16(level).u8(step).u16(kSkillLevel));
}

static void setShards(Player &player, GmArguments arguments) {
    // The first number chooses between souls and fragments, and with it the table in which the
    // second is looked up. The command is called "souls" but sets both.
    const Kind kind = Kind(arguments.number(int(Kind::Souls), int(Kind::Fragments)));
    const int id = arguments.row(kind == Kind::Souls ? "HeroBaseData" : "EquipBaseData").id();
    const int count = arguments.number(0, Bag::kMostInPile);
    // The count replaces the old one, so 0 empties the pile.
    player.part<Bag>().setShardCount(kind, id, count);
    player.send(kGmDebris, Payload().u16(id).u8(int(kind)).u16(count));
}

static void addEquip(Player &player, GmArguments arguments) {
    const int id = arguments.row("EquipBaseData").id();
    player.send(kGmEquip, Payload().u8(1).u8(0).u16(id).u64(player.part<Bag>().addEquip(id)).u16(0).u8(0));
}

static void setItems(Player &player, GmArguments arguments) {
    const int id = arguments.row("ItemBaseData").id();
    const int count = arguments.number(0, Bag::kMostInPile);
    // The code that setItemCount returns is sent along, so the count has to be set before the
    // message is complete.
    player.send(kGmItem, Payload().u16(1).u8(0).u16(id).u64(player.part<Bag>().setItemCount(id, count)).u16(count));
}

static void passHours(Player &player, GmArguments arguments) {
    // The clock can only be moved forward, by up to 8784 hours at a time. 48 hours are two days.
    constexpr int kAYear = 366 * 24;
    player.moveClock(arguments.number(0, kAYear) * kHour);
    // The client isn't sent the values that depend on the time, so the player is asked to come in
    // again.
    announce(player, "Time has passed. Close the game and open it again.");
}

// The ceiling for the quiz score is 32767, while the other sums may go up to the largest int.
static const GmCommands s_commands{
    {"stamina", setStamina},
    {"quiz", setSum<Kind::QuizScore, Counter::QuizScore, std::numeric_limits<std::int16_t>::max()>},
    {"gold", setSum<Kind::Gold, Counter::Gold>},
    {"diamonds", setSum<Kind::Diamonds, Counter::Diamonds>},
    {"level", setPlayerLevel},
    {"points", setSkillPoints},
    {"mission", setMission},
    {"exp", setExperience},
    {"honour", setSum<Kind::Honour, Counter::Honour>},
    {"reputation", setSum<Kind::Reputation, Counter::Reputation>},
    {"merit", setSum<Kind::Merit, Counter::Merit>},
    {"vip", setVipLevel},
    {"hero", setHero},
    {"souls", setShards},
    {"equip", addEquip},
    {"item", setItems},
    {"hours", passHours},
};

} // namespace standin
