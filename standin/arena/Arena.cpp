/*
 * Runs the arena's ladder, in which the player stands among the others. The rivals are kept as a
 * list in order and his place as a number beside it, so a rival's place must be worked out with
 * placeOf. A challenge opens a battle that remembers the opponent; its end settles attempt and
 * honour, and a win over a better place swaps the two. When the day ends, his place decides the
 * prize that comes by letter.
 */
#include "standin/arena/Arena.h"

#include "standin/Replies.h"
#include "standin/battles/Battles.h"
#include "standin/letters/Letters.h"
#include "standin/ranks/Ranks.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

#include <algorithm>

namespace standin {

// He begins below them all. Who is too young for it may look on.
static Arena &enteredArena(Player &player) {
    Arena &arena = player.part<Arena>();
    // Filled once, in the order of the others; after that only swapPlaces changes the order.
    if (arena.rivals.empty())
        std::ranges::transform(others(), std::back_inserter(arena.rivals), &Other::id);
    // His place stays 0 while the arena is closed to him. Later he begins last: with 50 rivals, in
    // place 51.
    if (arena.place == 0 && isOpenAt(player.part<Role>().level, "Open_Arena"))
        arena.place = int(arena.rivals.size()) + 1;
    return arena;
}

// 0 for an id that is no rival's.
static int placeOf(const Arena &arena, std::uint64_t id) {
    const auto rival = std::ranges::find(arena.rivals, id);
    const int amongRivals = rival == arena.rivals.end() ? 0 : int(rival - arena.rivals.begin()) + 1;
    // The list has no gap for the player, so rivals from his place on stand one further down. If
    // he is in place 3, the rival at index 1 has place 2, and the one at index 2 has place 4. An
    // id not found stays 0.
    return amongRivals + (arena.place > 0 && amongRivals >= arena.place);
}

static void swapPlaces(Arena &arena, int betterPlace) {
    const auto loser = arena.rivals.begin() + betterPlace - 1;
    // The loser goes to the end of the stretch between the two, and those between move up one
    // index. From place 5 against place 2, he moves from index 1 to index 3, which is place 5 once
    // the player has place 2; the places between keep their holders. The better place must be
    // smaller than the player's.
    std::rotate(loser, loser + 1, arena.rivals.begin() + arena.place - 1);
    arena.place = betterPlace;
}

// So many places round his own, or from the first.
static void sendLadder(Player &player, MessageName list, int places) {
    const Arena &arena = enteredArena(player);
    // The ladder holds pointers, so this copy must live until the ladder has been sent.
    const Other self = asOthersSee(player);
    std::vector<Ranked> ladder;
    if (arena.place > 0)
        ladder.push_back({&self, 0, arena.place});
    for (const Other &other : others())
        ladder.push_back({&other, 0, placeOf(arena, other.id)});
    std::ranges::sort(ladder, {}, &Ranked::place);
    const int all = int(ladder.size()), shown = std::min(places, all);
    // His place is in the middle where possible, and the clamp keeps the window inside the ladder.
    // With 8 of 51 shown, place 30 gives places 26 to 33, place 2 gives 1 to 8, and place 51 gives
    // 44 to 51. Without a place it starts at the first.
    const int first = std::clamp(arena.place - 1 - shown / 2, 0, all - shown);
    sendRanked(player, list, std::span(ladder).subspan(first, shown), arena.place);
}

static void sendRanking(Player &player) {
    constexpr int kPlaces = 20;
    sendLadder(player, kArenaRanking, kPlaces);
}

static void sendOpponents(Player &player) {
    constexpr int kPlaces = 8;
    sendLadder(player, kArenaOpponents, kPlaces);
}

static void challenge(Player &player, Fields request) {
    const std::uint64_t opponent = request.u64();
    requireOpen(player, "Open_Arena");
    // Only compared here; settle counts the attempt when the battle ends.
    require(player.part<TodaysAttempts>().arena.used < TodaysAttempts::kArenaChallenges, Refusal::NoChallengesLeft);
    // enteredArena fills the ladder if need be. An id that is no rival's, the player's own
    // included, has place 0 and is refused.
    require(placeOf(enteredArena(player), opponent) > 0, Refusal::NobodyFound);
    beginBattle(player, {.kind = BattleKind::Arena, .subject = std::int64_t(opponent)});
    count(player, Deed::ArenaBegun);
    player.send(kArenaStart);
}

static constexpr int kCoolDown = 5 * kMinute;

static void settle(Player &player, bool isWon) {
    constexpr int kHonourWon = 20, kHonourLost = 10;
    ++player.part<TodaysAttempts>().arena.used;
    player.part<Arena>().nextChallenge = player.now() + kCoolDown;
    gain(player, Kind::Honour, isWon ? kHonourWon : kHonourLost);
    if (isWon)
        levelUp(player);
}

// Only who has beaten a better place waits for an answer: both lists.
static void endChallenge(Player &player, Fields request) {
    const bool isWon = request.u8() != 0;
    const std::uint64_t named = request.u64();
    const std::optional<OpenBattle> battle = endBattle(player, BattleKind::Arena);
    // Without an open arena battle nothing is gained and no place changes, so a result counts once
    // for each challenge.
    if (battle)
        settle(player, isWon);
    Arena &arena = enteredArena(player);
    // The opponent noted at the start goes before the one that the request names.
    const int place = placeOf(arena, battle ? battle->subject : named);
    if (!isWon || place == 0 || place > arena.place)
        return;
    if (battle)
        swapPlaces(arena, place);
    sendRanking(player);
    sendOpponents(player);
}

static void sendPrize(Player &player) {
    // Read directly and not through enteredArena, so the end of a day doesn't put anybody on the
    // ladder.
    const int place = player.part<Arena>().place;
    const TableRow *prize = table("competitionhonur").find([place](const TableRow &row) {
        // Both ends belong to the range. If no row holds his place, no letter is sent.
        return row["rankFrom"] <= place && place <= row["rankTo"];
    });
    if (prize)
        sendLetter(player, "From the arena", "You ended the day in place " + std::to_string(place) + ".",
                   {{Kind::Diamonds, 0, (*prize)["stones"]}, {Kind::Honour, 0, (*prize)["honour"]}});
}

static void writeArena(Player &player, Payload &record) {
    Arena &arena = player.part<Arena>();
    record.at(192).i32(arena.place);
    record.at(222).i32(player.secondsUntil(arena.nextChallenge, kCoolDown));
}

static const DayEnds s_dayEnds(sendPrize);
static const RecordFields s_recordFields(writeArena);
static const Replies s_replies{{kArenaRanking, answerWith<sendRanking>},
                               {kArenaOpponents, answerWith<sendOpponents>},
                               {kArenaStart, challenge},
                               {kArenaResult, endChallenge}};

} // namespace standin
