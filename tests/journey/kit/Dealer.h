#pragma once

#include "Classes/Game/CInterfaceLayer.h"
#include "tests/journey/kit/Dice.h"
#include "tests/journey/kit/OtherServers.h"
#include "tests/journey/kit/Traveller.h"

#include <span>
#include <vector>

// From an interface, by these taps.
struct Way {
    const char *name;
    InterfaceIndex from;
    std::vector<std::string> taps = {};
};

// The last tap makes the deal.
std::span<const Way> payments(); // each can be made once by the veteran, in this order and without a game master
std::span<const Way> claims();   // for these he may have to wait, or to do something first

// A player who pays, sells, trains, summons and claims at random, while answers come late, requests are refused, and
// the line is cut at any moment. After each deal the journey fails if he believes something else than the server, if he
// has paid more than the button said, has pressed in vain, or was signed in anew without need.
class Dealer {
public:
    Dealer(Traveller &traveller, unsigned seed, const OtherServer &server = otherServers()[0]);
    ~Dealer();

    Script deals(int times);

private:
    void isHeard(const standin::Message &request); // by the server
    void serverFallsSilent();
    Script makes(const Way &deal);
    Script comesTo(const Way &deal, bool &isThere);
    Script hasATurnOfFortune();

    // What may happen at the press
    Script presses(std::string button);
    Script pressesTwice(std::string button);
    Script waitsInVain(std::string button); // and presses again
    Script pressesAgain(std::string button);
    Script isRefused(std::string button);
    Script losesTheLineBefore(std::string button);
    Script losesTheRequest(std::string button);
    Script losesTheAnswer(std::string button);
    Script losesTheLineAfter(std::string button);

    Traveller &m_traveller;
    Dice m_dice;
    const double m_delay; // of what the server tells
    std::function<void(const standin::Message &request)> m_atNextRequest;
    int m_heard = 0, m_signIns = 0;
    bool m_isUndone = false;        // what he had been shown already
    std::int64_t m_agreed = 0;      // what he may have to pay
    std::int64_t m_shownBefore = 0; // his gold and diamonds at the first press
};
