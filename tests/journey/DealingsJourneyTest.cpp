#include "tests/journey/kit/Dealer.h"

// A little of what `rehearse dealings` does at length.
TEST(DealingsJourney, agreeWithTheServerWhateverHappens) {
    for (const OtherServer &server : otherServers())
        play({.name = std::string("dealings-") + server.name, .frame = 0.25, .prepare = server.prepare},
             [&](Traveller &traveller) -> Script {
                 Dealer dealer(traveller, 1, server);
                 co_await dealer.deals(10);
             });
}
