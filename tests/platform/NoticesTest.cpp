/*
 * Checks that a notice reaches the observers of its name in the order they were added, and that
 * observers may change while it goes out.
 */
#include "platform/Notices.h"

#include <gtest/gtest.h>
#include <optional>

using namespace platform;

TEST(Notices, reachObserversOfTheirNameInOrder) {
    std::string heard;
    const auto first = Notices::observe("login", [&](const auto &notice) { heard += "1" + notice.texts.at("uid"); });
    const auto other = Notices::observe("logout", [&](const auto &) { heard += "x"; });
    const auto second = Notices::observe("login", [&](const auto &notice) { heard += "2" + notice.texts.at("uid"); });
    Notices::post({.name = "login", .texts = {{"uid", "a"}}});
    EXPECT_EQ(heard, "1a2a");
}

TEST(Notices, observersComeAndGoWhileTheyAreTold) {
    std::string heard;
    std::optional<Notices::Observer> first, second, third;
    first = Notices::observe("event", [&](const auto &) {
        heard += "1";
        // The first observer removes itself while its function runs, and the second before its
        // turn, which must then be skipped. The third, added meanwhile, hears only the next
        // notice: "1", then "13".
        first.reset();
        second.reset();
        third = Notices::observe("event", [&](const auto &) { heard += "3"; });
    });
    second = Notices::observe("event", [&](const auto &) { heard += "2"; });
    Notices::post({.name = "event"});
    EXPECT_EQ(heard, "1");
    Notices::post({.name = "event"});
    EXPECT_EQ(heard, "13");
}
