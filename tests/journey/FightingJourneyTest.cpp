#include "tests/journey/kit/Battles.h"

namespace {

TEST(FightingJourney, playsItselfToTheEnd) {
    play({"fighting-auto", Start::veteran, 0.1}, [](Traveller &traveller) -> Script {
        co_await entersMission(traveller, 30109);
        co_await fightsToTheEnd(traveller);
        co_await traveller.sees("sljianglilayer");
    });
}

} // namespace
