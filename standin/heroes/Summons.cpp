/*
 * Draws heroes and other loot for gold or diamonds. A summon uses up a free turn if there is one
 * and is paid for otherwise; then draw grants the rewards one by one, and the list of them is the
 * answer. Single and tenfold offers share this path and differ in price, number of draws and
 * whether a hero is owed.
 */
#include "standin/heroes/Summons.h"

#include "standin/Hooks.h"
#include "standin/Replies.h"
#include "standin/Tables.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Goods.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Loot.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

namespace standin {

// The rows of HeroLottery. The client counts them from 1.
enum Offer { kOneForGold, kTenForGold, kOneForDiamonds, kTenForDiamonds };

// What the table allows less what was used, which is counted in a daily part.
static int freeGoldSummonsLeft(Player &player) {
    return table("HeroLottery").at(kOneForGold)["freeTimes"] - player.part<FreeGoldSummons>().used;
}

static void writeSummons(Player &player, Payload &record) {
    record.at(76).i32(kDay).i32(player.secondsUntil(player.part<FreeDiamondSummon>().next, kDay));
    record.u8(freeGoldSummonsLeft(player));
}

// Uses it up, if there is one.
static bool takeFreeSummon(Player &player, int offer) {
    if (offer == kOneForGold && freeGoldSummonsLeft(player) > 0) {
        ++player.part<FreeGoldSummons>().used;
        return true;
    }
    if (offer == kOneForDiamonds && player.secondsUntil(player.part<FreeDiamondSummon>().next, kDay) == 0) {
        // The next free one comes a full day after this one was used, not at the turn of the day.
        player.part<FreeDiamondSummon>().next = player.now() + kDay;
        return true;
    }
    return false;
}

// A beginner's draws for gold bring him a team.
static std::optional<Reward> firstCompanion(Player &player) {
    constexpr std::size_t kTeam = 4;
    Heroes &heroes = player.part<Heroes>();
    // Gives the first of the three who is missing while the team is smaller than four. A beginner
    // with one hero who draws ten times for gold gets these three first and then seven pieces of
    // loot.
    for (const int line : {kRusk, kFinnock, kHob})
        if (heroes.all.size() < kTeam && !heroes.ofLine(line))
            return Reward{Kind::Hero, line, 1};
    return {};
}

// Each is granted before the next is drawn. Where a hero is owed and none has come, the last is one.
static Awards draw(Player &player, bool isForGold, int draws, bool isHeroOwed) {
    Awards awards;
    while (draws-- > 0) {
        std::optional<Reward> reward = isForGold ? firstCompanion(player) : std::nullopt;
        // draws has already been lowered here, so it is 0 in the last round: ten draws see 9 down
        // to 0.
        if (!reward)
            reward = drawLoot(player, isForGold ? "gold summon" : "diamond summon",
                              isHeroOwed && draws == 0 ? std::optional(Kind::Hero) : std::nullopt);
        // Any hero settles the debt, a companion too, and the last draw is then as open as the
        // others.
        isHeroOwed &= reward->kind != Kind::Hero;
        awards.push_back(grant(player, {*reward}).at(0));
    }
    return awards;
}

static void summon(Player &player, Fields request) {
    // The client's 1 to 4 become rows 0 to 3.
    const TableRow &row = table("HeroLottery").at(request.u8() - 1, Refusal::NotForSale);
    const int offer = row.id();
    const bool isForGold = offer == kOneForGold || offer == kTenForGold;
    const int draws = offer == kTenForGold || offer == kTenForDiamonds ? 10 : 1;
    bool isHeroOwed = draws > 1;
    if (!takeFreeSummon(player, offer)) {
        pay(player, isForGold ? Kind::Gold : Kind::Diamonds, row[isForGold ? "gold" : "diamonds"]);
        // Only a paid draw counts as the first; a free one neither promises a hero nor uses up the
        // promise.
        if (offer == kOneForDiamonds && !hasFlag(player, Flag::FirstDiamondDraw)) {
            setFlag(player, Flag::FirstDiamondDraw);
            isHeroOwed = true;
        }
    }
    count(player, isForGold ? Deed::GoldDraw : Deed::DiamondDraw, draws);
    player.send(kSummonHeroes, awardList(draw(player, isForGold, draws, isHeroOwed)));
}

static const Replies s_replies{{kSummonHeroes, summon}};
static const RecordFields s_recordFields(writeSummons);

} // namespace standin
