#include "tests/journey/kit/Dealer.h"

// A little of what `rehearse dealings` does at length.
TEST(DealingsJourney, agreeWithTheServerWhateverHappens) {
    play({.name = "dealings", .frame = 0.25}, [](Traveller &traveller) -> Script {
        Dealer dealer(traveller, 1);
        co_await dealer.deals(25);
    });
}
