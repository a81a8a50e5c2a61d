#pragma once

#include "Classes/Game/TipsMessage.h"
#include "extensions/controls/CCEditBox.h"
#include "standin/Player.h"
#include "tests/journey/kit/Traveller.h"

#include <cstdlib>

// For journeys that sit through battles or countdowns.
inline constexpr double kLongFrame = 0.1;

inline int numberAt(const std::string &path) {
    return std::atoi(Traveller::textOf(path).c_str());
}

// The line is lost, and the game asks what to do.
inline Script connectsAgain(Traveller &traveller) {
    co_await traveller.taps("duanxian_layer/BtnRestart");
    co_await traveller.seesNo("duanxian_layer");
}

// A floating message comes, and goes. The page below may say the same.
inline Script isTold(Traveller &traveller, std::string tip) {
    const auto floats = [&tip] {
        const orvel2d::CCNode *text = Traveller::find("'" + tip + "'");
        return text && dynamic_cast<const Dunmarrow::CTipsLayer *>(text->getParent());
    };
    co_await traveller.until("to be told '" + tip + "'", floats);
    co_await traveller.until("the message to go", [&] { return !floats(); });
}

// The rewards, one card after the other.
inline Script takesWhatIsShown(Traveller &traveller) {
    while (Traveller::find("jianglitips_001")) {
        co_await traveller.taps("jianglitips_001/'Splendid'");
        co_await traveller.frames(2);
    }
}

// Types into the TextBox at that place, in place of what it holds.
inline Script fillsBox(Traveller &traveller, std::string place, std::string text) {
    const std::string box = place + "/100";
    co_await traveller.sees(box);
    Traveller::find<orvel2d::extension::CCEditBox>(box)->setText("");
    co_await traveller.types(text, box);
}

// What no rule of the server would say.
inline Script serverSends(Traveller &traveller, standin::MessageName name, standin::Payload payload) {
    traveller.serversPlayer().send(name, payload);
    co_await traveller.orders("points 20"); // it leaves with the next answer
}
