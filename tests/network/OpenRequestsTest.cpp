#include "Classes/NetWork/OpenRequests.h"

#include "tests/support/ReceivedPacket.h"

#include <cctype>
#include <gtest/gtest.h>
#include <map>

// L is applied at once, B and C are awaited. b and c answer those, ! refuses something, and . answers a heartbeat; the
// first one has left ahead of all. _ is a long silence, and v a second wait in vain for all that is awaited.
TEST(OpenRequests, endByWhatTheServerShows) {
    const struct {
        const char *story, *open;
        bool isRefused = false; // L
    } cases[] = {
        {".LB!", "B", true},
        {".L.B!", "B"}, // its heartbeat will say so
        {".L.B!.", ""},
        {".BL!", "BL"},
        {".BCc", "B"},
        {".LBb!", ""},
        {".LBv_", "LB"},
        {".BC..", ""},

        // Without heartbeats
        {"LB!", "L"},
        {"LB!b", "", true},
        {"LB!Bb", ""},
        {"LB!!", "", true},
        {"BL!", "L"},
        {"BC!", "C"},
        {"LBCc!", ""},
        {"L!", "", true},
        {"L_!", ""},
        {"LB!_b", ""},
        {"BvLB!", "L"},
        {"b!", ""},
    };
    for (const auto &[story, open, isRefused] : cases) {
        OpenRequests requests;
        requests.onNewLine();
        std::map<OpenRequests::Number, char> numbers;
        const auto nameOf = [](char letter) { return MessageName{7, std::uint8_t(std::toupper(letter))}; };
        for (const char *step = story; *step; ++step) {
            if (std::isupper(*step)) {
                const auto [type, id] = nameOf(*step);
                numbers[requests.add(*ReceivedPacket(type, id, ""),
                                     *step == 'L' ? OpenRequests::Applied : OpenRequests::Awaited)] = *step;
            } else if (std::islower(*step) && *step != 'v') {
                requests.onAnswer(nameOf(*step));
            } else if (*step == 'v') {
                for (const auto &[number, letter] : numbers)
                    if (letter != 'L')
                        requests.waitAgain(number);
                requests.onWaitInVain();
            } else {
                *step == '!'   ? requests.onRefusal()
                : *step == '_' ? requests.onSilence()
                               : void(requests.onHeartbeat());
            }
        }
        std::string left;
        for (const auto &[number, letter] : numbers)
            if (requests.isOpen(number))
                left += letter;
        EXPECT_EQ(left, open) << story;
        EXPECT_EQ(requests.takeAppliedRefused(), isRefused) << story;
    }
}
