#include "tests/journey/kit/Monkey.h"

// A little of what `rehearse monkey` does at length.

static Script playsAWhile(Traveller &traveller) {
    Monkey monkey(traveller, 1);
    co_await monkey.plays(150);
}

TEST(MonkeyJourney, breaksNothingAsTheVeteran) {
    play({"monkey-veteran", Start::veteran, 0.25}, playsAWhile);
}

TEST(MonkeyJourney, breaksNothingAsANewPlayer) {
    play({"monkey-new", Start::newPlayer, 0.25}, playsAWhile);
}
