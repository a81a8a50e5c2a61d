#pragma once

#include "Classes/NetWork/MessageName.h"
#include "standin/Wire.h"
#include "tests/journey/kit/Dice.h"
#include "tests/journey/kit/Traveller.h"

#include <map>

// Speaks in the server's name: messages that end too soon, true ones with some places overwritten, and random bytes. Or
// only what the server has truly said since he came, but again, late and out of turn.
//
// Whatever he says, and whenever, the game may complain but must not crash, so his journey forgives the log. The
// handlers that he tries are those that the message switch knows: a new one is among them without a word here.
class Liar {
public:
    enum Manner { Invents, Repeats };

    Liar(Traveller &traveller, unsigned seed, Manner manner = Invents);
    ~Liar();

    Script feedsEveryHandler();  // each shorter length of its message, then tales
    void speaks();               // unasked, in his manner
    Script repeatsOnEveryPage(); // that can be opened by itself, and in a battle
    Script makesAmends();        // the player signs in anew, and is told the truth

    bool isTruthful() const { return m_manner == Repeats; }

    bool damagesAnswers = false; // some of the server's own, which find the screens waiting for them

private:
    void overhears(standin::Message &answer);
    void repeats();
    Script repeatsFor(int frames);
    void tells(MessageName name);
    Script feeds(MessageName name);

    Traveller &m_traveller;
    Dice m_dice;
    const Manner m_manner;
    const std::uint16_t m_serverId;
    std::vector<MessageName> m_handled;
    std::map<std::pair<int, int>, std::string> m_heard; // the last true message of each name
    std::vector<standin::Message> m_said;               // all of them, in their order
};
