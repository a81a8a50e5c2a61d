// What makes a hero stronger, and what makes one of souls. The client works out the same results by itself.

#include "standin/Replies.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Goods.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

// Answers the client's requests to train a hero or to make one of souls. The list at the end ties
// each message name to its handler. A handler reads the fields in their order in the request,
// checks the rules with require, takes the price from purse or bag and changes the player's own
// hero in place, through the reference that heroOf returns.
static Hero &heroOf(Player &player, Fields &request) {
    return player.part<Heroes>().hero(request.u64());
}

// One level, or as many of the next ten as the gold allows.
static void enhance(Player &player, Fields request) {
    constexpr int kMostLevels = 10;
    Hero &hero = heroOf(player, request);
    const int wanted = hero.level + (request.u8() ? kMostLevels : 1);
    // The lowest of three bounds counts. At level 37 with the flag set, a limit of 60 and a player
    // of level 42, he wants 47 and stops at 42.
    const int last = std::min({wanted, hero.row()["levelLimit"], player.part<Role>().level});
    require(lineOf(hero.id) != kCaptainsLine, Refusal::CannotTrain);
    require(hero.level < last, Refusal::HeroAtLevelLimit);

    const auto nextPrice = [&hero] { return table("HeroEnhance").at(hero.level)["gold"]; };
    const int before = hero.level;
    std::int64_t price = 0;
    // The first level is added whatever the purse holds, so pay decides on it; further ones are
    // added while the whole sum still fits. nextPrice reads the level just reached. With 250 gold
    // and prices of 100, 110 and 120, two levels are bought for 210.
    do {
        price += nextPrice();
        ++hero.level;
    } while (hero.level < last && price + nextPrice() <= player.part<Purse>().gold);
    pay(player, Kind::Gold, price);
    count(player, Deed::HeroLevel, hero.level - before);
}

static void raiseSkill(Player &player, Fields request) {
    constexpr int kOpeningSteps[] = {0, 4, 8, 13};
    Hero &hero = heroOf(player, request);
    const int slot = request.u8();
    // The slot comes from the request and then serves as an index, so its range is checked first.
    // Slot 2 opens at step 8.
    require(slot < std::ssize(kOpeningSteps) && hero.step >= kOpeningSteps[slot], Refusal::SkillClosed);
    int &level = hero.skills[slot];
    require(level < hero.level, Refusal::SkillAtLimit);
    pay(player, Kind::Gold, table("SkillEnhance").at(level++, Refusal::SkillAtLimit).at("gold", slot));
    require(player.part<Points>().skillPoints-- > 0, Refusal::TooFewSkillPoints);
    count(player, Deed::SkillLevel);
    player.send(kRaiseSkill);
}

static void evolve(Player &player, Fields request) {
    requireOpen(player, "Open_HeroEvo");
    Hero &hero = heroOf(player, request);
    // The step rises first, so that both tables are asked for the step he is to reach: from 3 it
    // is row 4.
    const TableRow &step = table("HeroEvolutionValue").at(++hero.step, Refusal::CannotEvolve);
    const TableRow *cost = table("HeroEvolutionMaterial").find([&hero](const TableRow &row) {
        return row["race"] == hero.row()["race"] && row["step"] == hero.step;
    });
    require(cost && hero.level >= step["heroLevel"], Refusal::CannotEvolve);
    pay(player, Kind::Gold, (*cost)["gold"]);
    const std::vector<int> items = cost->all("items"); // each with its number
    // Written with i + 1, the bound also suits an empty list, where size() - 1 would wrap round.
    for (std::size_t i = 0; i + 1 < items.size(); i += 2)
        player.part<Bag>().takeItems(items[i], items[i + 1]);
    player.send(kEvolveHero);
}

static void breakThrough(Player &player, Fields request) {
    requireOpen(player, "Open_TuPo");
    Hero &hero = heroOf(player, request);
    const TableRow &cost = table("HeroBreak").at(hero.id, Refusal::CannotBreakThrough);
    pay(player, Kind::Gold, cost["gold"]);
    // The souls are those of the old form, so they are taken before the id changes.
    player.part<Bag>().takeShards(Kind::Souls, hero.id, cost["souls"]);
    hero.id = cost["next"];
    hero.code = ++player.part<Heroes>().lastCode;
    setLevel(player, player.part<Role>().level); // the captain catches up: his old form may have held him back
    player.send(kBreakThrough, Payload().u64(hero.code));
}

static void raiseFromSouls(Player &player, Fields request) {
    const TableRow &line = table("HeroBaseData").at(request.u16(), Refusal::NoSuchHero);
    const int souls = line.at("souls", 1);
    Heroes &heroes = player.part<Heroes>();
    // The id must be the one that stands for its whole line, and he may not have a hero of that
    // line yet.
    require(line.id() == lineOf(line.id()) && souls > 0 && !heroes.ofLine(line.id()), Refusal::TooFewSoulsForHero);
    player.part<Bag>().takeShards(Kind::Souls, line.id(), souls, Refusal::TooFewSoulsForHero);
    player.send(kRaiseHeroFromSouls, Payload().u64(heroes.add(line["raised"]).code));
}

// One point, or all that the next rank still takes.
static void promote(Player &player, Fields request) {
    requireOpen(player, "Open_HeroShenGe");
    Hero &hero = heroOf(player, request);
    const TableRow &next = table("shenge").at(hero.promotion + 1, Refusal::PromotionAtLimit);
    // With 30 points needed, 12 gathered and the flag set, 18 are bought; at 3 tickets a point
    // that makes 54. From below the mark neither way goes past it, so the reset to 0 loses
    // nothing.
    const int points = request.u8() ? std::max(next["points"] - hero.promotionPoints, 0) : 1;
    player.part<Bag>().takeItems(kEncoreTicket, points * next["itemsPerPoint"]);
    hero.promotionPoints += points;
    if (hero.promotionPoints >= next["points"]) {
        hero.promotionPoints = 0;
        ++hero.promotion;
    }
    count(player, Deed::Promotion);
}

static const Replies s_replies{{kEnhanceHero, enhance},
                               {kRaiseSkill, raiseSkill},
                               {kEvolveHero, evolve},
                               {kBreakThrough, breakThrough},
                               {kRaiseHeroFromSouls, raiseFromSouls},
                               {kPromoteHero, promote}};

} // namespace standin
