#pragma once

#include "standin/Player.h"
#include "standin/shared/Reward.h"

#include <set>

namespace standin {

// What has been claimed on the pages of the events. The carnival, the limited activities and the daily tasks lie with
// their counts, in shared/Counting.h; what may be claimed once a day is a Flag.
struct Claims {
    Moment signedInAt = 0; // as the client was told
    int signInRow = 0;     // today's, from 0
    int loginAwardRow = 0;
    std::uint32_t growthGifts = 0; // bit n: that of level 5 n
    std::set<int> achievements;    // ids
    std::set<int> achieved;        // ids of those that may be claimed, whatever the team has lost since

    REMEMBERED(Claims, signedInAt, signInRow, loginAwardRow, growthGifts, achievements, achieved)
};

struct WeeklyClaims : Weekly {
    int storyCompetition = 0;       // a bit for each entry
    std::set<int> battleValueGoals; // ids

    REMEMBERED(WeeklyClaims, storyCompetition, battleValueGoals)
};

struct Auguries : Daily {
    int made = 0;
    Moment next = 0;

    REMEMBERED(Auguries, made, next)
};

int secondsUntilAugury(Player &player); // cuts a longer rest to that of his VIP level

int storyCompetitionTakers(Player &player, int entry); // from 0

// How far he is with a kind of Achieve; the parameter is what a hero or a piece must have to count.
enum class Achievement {
    Level,
    Gold,
    Waves,
    ArenaBattles,
    Power,
    Stars,
    EliteStars,
    AdventureStars,
    PiecesRefined,
    PiecesOfQuality,
    SkillLevels,
    HeroesOfQuality,
    HeroesEvolved,
    HeroesTrained,
    HeroesPromoted,
    ArenaPlace,
};
std::int64_t progressOf(Player &player, Achievement kind, int parameter);

// The end of most claims: the rewards are his, and he is told so.
void handOut(Player &player, MessageName claim, const Rewards &rewards);

} // namespace standin
