#include "standin/chat/Chat.h"
#include "tests/journey/kit/Liar.h"

TEST(DamagedMessages, crashNoHandler) {
    play({.name = "damaged-messages", .frame = 0.25}, [](Traveller &traveller) -> Script {
        Liar liar(traveller, 1);
        co_await liar.feedsEveryHandler();
    });
}

// What the server has said on the way in, and what the game's masters have, reaches every page again and again.
TEST(DamagedMessages, trueOnesMayComeTwiceAndOutOfTurn) {
    play({.name = "repeated-messages", .frame = 0.25}, [](Traveller &traveller) -> Script {
        Liar liar(traveller, 1, Liar::Repeats);
        co_await liar.makesAmends();
        standin::announce(traveller.serversPlayer(), "The house closes at ten.");
        co_await traveller.orders("points 20");
        co_await liar.repeatsOnEveryPage();
    });
}
