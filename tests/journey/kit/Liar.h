#pragma once

#include "Classes/NetWork/MessageName.h"
#include "tests/journey/kit/Dice.h"
#include "tests/journey/kit/Traveller.h"

#include <map>

namespace standin {
struct Message;
}

// Speaks in the server's name: messages that end too soon, true ones with some places overwritten, and random bytes.
// Whatever he says, and whenever, the game may complain but must not crash, so his journey forgives the log. The
// handlers that he tries are those that the message switch knows: a new one is among them without a word here.
class Liar {
public:
    Liar(Traveller &traveller, unsigned seed);
    ~Liar();

    Script feedsEveryHandler(); // each shorter length of its message, then tales
    void tellsATale();          // to any handler, unasked
    Script makesAmends();       // the player signs in anew, and is told the truth

    bool damagesAnswers = false; // some of the server's own, which find the screens waiting for them

private:
    void overhears(standin::Message &answer);
    void tells(MessageName name);
    Script feeds(MessageName name);

    Traveller &m_traveller;
    Dice m_dice;
    const std::uint16_t m_serverId;
    std::vector<MessageName> m_handled;
    std::map<std::pair<int, int>, std::string> m_heard; // the last true message of each name
};
