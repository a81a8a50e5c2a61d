// The five treasures: each is won once from its guard, and can then be searched again and again.

#include "standin/Replies.h"
#include "standin/battles/Battles.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Loot.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

namespace {

constexpr int kPlaces = 4; // for heroes

// The order matters: the code compares states with >=, and the number itself goes to the client.
enum State { kLocked, kGuarded, kHeld, kSearching, kDone };

struct Search {
    std::vector<int> heroes; // their ids when they set out; none: nobody is searching
    Moment ends = 0;

    REMEMBERED(Search, heroes, ends)
};

struct Treasures {
    // An entry means that the treasure is won. Harvesting empties the search but keeps the entry.
    std::map<int, Search> held; // by their ids

    REMEMBERED(Treasures, held)
};

// Takes the request by reference, so that the caller reads on behind the id.
const TableRow &treasureOf(Fields &request) {
    return table("Baoku").at(request.u8(), Refusal::NoSuchBattle);
}

const TableRow &guardOf(const TableRow &treasure) {
    return table("MissionBaseData").at(treasure["mission"]);
}

// Throws for a treasure that isn't held, so ask stateOf() first.
Search &searchOf(Player &player, const TableRow &treasure) {
    return player.part<Treasures>().held.at(treasure.id());
}

// The state isn't stored but worked out from the entry, the heroes and the time. The level matters
// only until the treasure is won.
State stateOf(Player &player, const TableRow &treasure) {
    if (!player.part<Treasures>().held.contains(treasure.id()))
        return player.part<Role>().level < treasure["level"] ? kLocked : kGuarded;
    Search &search = searchOf(player, treasure);
    return search.heroes.empty()                                       ? kHeld
           : player.secondsUntil(search.ends, treasure["seconds"]) > 0 ? kSearching
                                                                       : kDone;
}

// Needs a treasure that is held. There is one entry for each hero, with his name in a field of
// fixed size.
void sendLog(Player &player, const TableRow &treasure) {
    constexpr int kSetOut = 3, kTextBytes = 28;
    const std::vector<int> &heroes = searchOf(player, treasure).heroes;
    Payload log;
    log.u8(treasure.id()).u8(int(heroes.size()));
    for (const int hero : heroes)
        log.i32(0).u8(kSetOut).text(table("HeroBaseData").at(hero).text("name"), kTextBytes);
    player.send(kTreasureLog, log);
}

void listTreasures(Player &player, Fields) {
    requireOpen(player, "Open_Treasure");
    Payload list;
    list.u8(int(table("Baoku").rows().size()));
    for (const TableRow &treasure : table("Baoku").rows()) {
        const State state = stateOf(player, treasure);
        // A copy, because the padding below would otherwise add heroes with id 0 to the player's
        // own search.
        Search search = state >= kSearching ? searchOf(player, treasure) : Search();
        if (!search.heroes.empty())
            sendLog(player, treasure);
        list.u8(treasure.id()).u8(state).i32(player.secondsUntil(search.ends)).u8(0);
        // Each treasure takes four places in the list: three heroes are followed by one 0.
        search.heroes.resize(kPlaces);
        for (const int hero : search.heroes)
            list.u16(hero);
    }
    player.send(kTreasureBoxList, list);
}

void startTreasure(Player &player, Fields request) {
    const TableRow &treasure = treasureOf(request);
    // Two checks, so that the client learns whether the level is missing or the guard is already
    // beaten.
    require(stateOf(player, treasure) != kLocked, Refusal::LevelTooLow);
    require(stateOf(player, treasure) == kGuarded, Refusal::TreasureHeldAlready);
    beginBattle(player, {.kind = BattleKind::Treasure, .mission = treasure["mission"], .subject = treasure.id()});
    player.send(kTreasureStart);
}

void endTreasure(Player &player, Fields request) {
    const int id = request.u8(), isWon = request.u8();
    // Comes before the look at the result, so that a defeat ends the battle too.
    const std::optional<OpenBattle> battle = endBattle(player, BattleKind::Treasure);
    if (!isWon)
        return;
    int gold = 0;
    // A victory counts only for the treasure that the battle was begun for; otherwise the reply
    // goes out with no gold.
    if (battle && battle->subject == id) {
        // Leaves an entry that is already there as it is, with its search.
        player.part<Treasures>().held.try_emplace(id);
        gold = goldOf(*battle);
        gain(player, Kind::Gold, gold);
    }
    sendVictory(player, {}, kTreasureResult, Payload().i32(gold).u8(0));
}

// By his line: he may have broken through since he left.
bool isAway(Player &player, int heroId) {
    // Goes through every held treasure, not just the one that is asked about, and compares the
    // lines of both heroes.
    for (const auto &[id, search] : player.part<Treasures>().held)
        if (std::ranges::count(search.heroes, lineOf(heroId), lineOf) > 0)
            return true;
    return false;
}

void explore(Player &player, Fields request) {
    const TableRow &treasure = treasureOf(request);
    const int count = request.u8();
    // Also two checks: a treasure that isn't won is refused differently from one whose search is
    // running or waits for its harvest.
    require(stateOf(player, treasure) >= kHeld, Refusal::TreasureNotHeld);
    require(stateOf(player, treasure) == kHeld, Refusal::SearchNotOver);
    require(count >= 1 && count <= kPlaces, Refusal::NoSuchHero);
    Search &search = searchOf(player, treasure);
    for (int place = 0; place < count; ++place) {
        const int hero = player.part<Heroes>().hero(request.u64()).id;
        // The heroes added so far are already in the player's search, so one who is named twice is
        // refused the second time.
        require(!isAway(player, hero), Refusal::HeroIsAway);
        search.heroes.push_back(hero);
    }
    search.ends = player.now() + treasure["seconds"];
    // A search costs the stamina of the guard's mission; where that is 0, no stamina message is
    // sent.
    if (const int stamina = staminaCostOf(guardOf(treasure)); stamina > 0) {
        payStamina(player, stamina);
        sendStamina(player);
    }
    sendLog(player, treasure);
}

void harvest(Player &player, Fields request) {
    const TableRow &treasure = treasureOf(request);
    require(stateOf(player, treasure) == kDone, Refusal::SearchNotOver);
    // Takes the finished search out and leaves an empty one, which puts the treasure back to
    // kHeld, ready for the next. The number of heroes sets the number of draws: three heroes bring
    // three rewards.
    Rewards found(std::exchange(searchOf(player, treasure), {}).heroes.size());
    for (Reward &reward : found)
        reward = drawLoot(player, "treasure " + std::to_string(treasure.id()));
    player.send(kHarvestTreasure, Payload().u8(0).add(awardList(grant(player, found))));
}

const Replies s_replies{{kTreasureBoxList, listTreasures},
                        {kTreasureStart, startTreasure},
                        {kTreasureResult, endTreasure},
                        {kExploreTreasure, explore},
                        {kHarvestTreasure, harvest}};

} // namespace

} // namespace standin
