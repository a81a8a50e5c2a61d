#include "tests/journey/kit/DotFollower.h"

// A little of what `rehearse dots` does at length.

TEST(RedDotsJourney, leadToSomething) {
    for (const auto &[role, start] :
         {std::pair{"new", Start::newPlayer}, {"nine", Start::levelNine}, {"veteran", Start::veteran}})
        play({std::string("dots-") + role, start, 0.25}, [](Traveller &traveller) -> Script {
            DotFollower follower(traveller, 1);
            co_await follower.follows(6);
        });
}
