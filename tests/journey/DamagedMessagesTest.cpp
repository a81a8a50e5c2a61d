#include "tests/journey/kit/Liar.h"

TEST(DamagedMessages, crashNoHandler) {
    play({.name = "damaged-messages", .frame = 0.25}, [](Traveller &traveller) -> Script {
        Liar liar(traveller, 1);
        co_await liar.feedsEveryHandler();
    });
}
