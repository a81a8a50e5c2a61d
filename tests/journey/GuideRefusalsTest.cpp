// The novice guide where the press that it asks for is refused, by the screen or by the server.

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "standin/friends/Friends.h"
#include "tests/journey/lessons.h"

namespace {

struct Refused {
    int group, step;
    const char *order;          // that takes away what the step needs; null: the server refuses
    int standsAt, standsAtHome; // after the press, and when he has gone home
};

Script isRefused(Traveller &traveller, Refused each) {
    co_await beginsAt(traveller, each.group);
    if (each.order)
        co_await traveller.orders(each.order);
    co_await followsTheGuide(traveller, {.until = each.step});
    if (!each.order)
        traveller.suffers("result 22");
    co_await followsTheFinger(traveller);
    traveller.recovers();
    co_await traveller.waits(0.5);
    EXPECT_EQ(g_GuideId, each.standsAt) << "refused at " << each.step;
    EXPECT_FALSE(Dunmarrow::CNetDelayLayer::isOpen()) << "refused at " << each.step;
    EXPECT_FALSE(isNoviceGuideShown() && g_GuideId == each.step) << "refused at " << each.step;

    // What is left of the group, if anything, ends; and the home page doesn't hold him to it.
    co_await followsTheGuide(traveller);
    OpenInterface(HomePageInterface);
    co_await traveller.rests();
    EXPECT_EQ(g_GuideId, each.standsAtHome) << "refused at " << each.step;
}

Script isRefusedEarly(Traveller &traveller) {
    constexpr Refused kCases[] = {
        {1101, 1103, nullptr, 1103, 1103}, {1110, 1113, "stamina 0", 1114, 1111}, {1120, 1123, "gold 0", 1123, 1135},
        {1134, 1138, nullptr, 1138, 1176}, {1134, 1142, "gold 0", 1144, 1176},
    };
    co_await traveller.orders("hero 10501 1 0");
    co_await traveller.orders("level 2");
    for (const Refused &each : kCases)
        co_await isRefused(traveller, each);
}

Script isRefusedLater(Traveller &traveller) {
    constexpr Refused kCases[] = {
        {1176, 1180, "gold 0", 1187, 1188}, {1200, 1206, "gold 0", 1206, 1301}, {1190, 1191, nullptr, 1191, 1191},
        {1190, 1192, nullptr, 1192, 1401},  {1400, 1406, "gold 0", 1408, 1501}, {1500, 1504, "item 201 0", 1505, 1700},
    };
    co_await traveller.findsChanged([](standin::Player &player) { // else he knows some of it
        player.part<standin::Friends>().all.clear();
        for (standin::Hero &hero : player.part<standin::Heroes>().all)
            hero.step = 0;
    });
    co_await traveller.orders("level 22");
    for (const Refused &each : kCases)
        co_await isRefused(traveller, each);
}

TEST(GuideRefusals, trapNobody) {
    play({"guide-refused", Start::newPlayer, 0.2}, isRefusedEarly);
    play({"guide-refused-later", Start::levelNine, 0.2}, isRefusedLater);
}

} // namespace
