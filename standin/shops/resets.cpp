// Today's attempts are bought anew: at a mission, in the arena, in a copy, or for another crazy adventure.

#include "standin/Replies.h"
#include "standin/Tables.h"
#include "standin/adventure/Adventure.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "standin/shops/Shops.h"

namespace standin {

// Sells a fresh set of today's attempts for diamonds. resetAttempts() reads a kind and an id,
// finds the matching counter and daily limit, and leaves the payment and the clearing to reset(),
// or to resetCrazyAdventure() for a run. The number of resets outlives the clearing, because the
// next price is worked out from it.
enum ResetKind { kMission = 2, kArena, kActivity, kCrazyAdventure = 8 }; // of ReSetBuyTimes

static void reset(Player &player, int kind, Attempts &attempts, int daily) {
    const int price = priceOfBuyingAgain(player, kind, attempts.resets);
    // Nothing is sold while attempts are left: with a limit of 3, a player who has used 2 is
    // refused, and one who has used 3 goes back to 0 used.
    require(attempts.used >= daily, Refusal::SomeAreLeft);
    pay(player, Kind::Diamonds, price);
    attempts = {0, attempts.resets + 1};
}

static void resetCrazyAdventure(Player &player) {
    CrazyRun &run = player.part<CrazyRun>();
    pay(player, Kind::Diamonds, priceOfBuyingAgain(player, kCrazyAdventure, run.resets));
    // Whatever is not named here returns to its default, so the run starts over and only the count
    // of resets is carried on.
    run = {.resets = run.resets + 1};
    setFlag(player, Flag::AdventureLost, false);
}

static void resetAttempts(Player &player, Fields request) {
    constexpr int kDailyAttempts = 1; // among a mission's costs
    const int kind = request.u8(), id = request.i32();
    TodaysAttempts &today = player.part<TodaysAttempts>();
    // Looked up only in the cases that need a row, since the arena and the crazy adventure have no
    // use for the id.
    const auto rowOf = [id](const char *name) -> auto & { return table(name).at(id, Refusal::CannotBeReset); };
    switch (kind) {
    case kMission:
        reset(player, kind, today.missions[id], rowOf("MissionBaseData").at("costs", kDailyAttempts));
        break;
    case kArena:
        reset(player, kind, today.arena, TodaysAttempts::kArenaChallenges);
        break;
    case kActivity:
        reset(player, kind, today.activities[id], rowOf("GameActivity")["dailyChallenges"]);
        break;
    case kCrazyAdventure:
        resetCrazyAdventure(player);
        break;
    default:
        refuse(Refusal::CannotBeReset);
    }
    player.send(kResetAttempts, Payload().u8(kind).i32(id).i32(0));
}

static const Replies s_replies{{kResetAttempts, resetAttempts}};

} // namespace standin
