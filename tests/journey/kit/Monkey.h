#pragma once

#include "tests/journey/kit/Dice.h"
#include "tests/journey/kit/Scenery.h"
#include "tests/journey/kit/Traveller.h"

#include <map>
#include <optional>
#include <set>

class Liar;

// A player who knows nothing of the game, and taps, drags and types on whatever it shows, while the line is slow or cut
// now and then. He is curious: he likes best what he has seldom pressed, and what has led to such things. From time to
// time he looks for the home page with nothing but his finger, and the journey fails if he finds no way; as always it
// fails on an error in the log, and when the client believes something else than the server.
//
// The same seed makes him do the same. The journey's log has each of his actions, and a line "--- meets layout NAME"
// for every interface, layout and request when he first comes upon it.
class Monkey {
public:
    static constexpr std::string_view kMeets = "--- meets ";

    Monkey(Traveller &traveller, unsigned seed);
    ~Monkey();

    // Each ends on the home page.
    Script plays(int actions);
    Script playsAgainst(Liar &liar, int actions);

    // From the launch on: he finds his own way in, is signed out, and finds it again. It ends before the door.
    Script comesAndGoes(int actions);

private:
    using Control = Scenery::Control;
    struct Memory {
        int presses = 0;
        float promise = 0;     // what the best control was worth that showed after it
        bool leadsOut = false; // it has closed a popup, or led home
    };

    Script acts();
    void looks();
    void meets(const std::string &thing);
    float worthOf(const Control &control);
    Control picks();
    Control anywhere();

    // Finger and keyboard
    void does(const std::string &what); // counts as an action
    void does(const std::string &verb, const Control &control);
    Script pauses();
    Script taps();
    Script insists();
    Script tapsBlindly();
    Script tapsInHaste();
    Script tapsWithTwoFingers();
    Script holds();
    Script leafsThrough(Control list);
    Script drags();
    Script pulls(Control control, orvel2d::CCPoint step);
    Script types();
    Script watches();

    // What befalls him
    Script losesTheLine();
    Script waitsForASlowServer();
    Script putsTheWindowAway();
    Script hasATurnOfFortune();

    // MonkeyHome.cpp
    static std::optional<orvel2d::CCPoint> placeOfTheGuide(); // where its finger points
    Script goesHome();
    Script triesTheMenu(bool &isHome);
    Control likeliestWayOut(std::map<std::string, int> &tries);
    Script signsInAnew();

    // MonkeyEntrance.cpp
    Script waitsForTheUpdate();
    Script findsTheWayIn();
    Script meetsAnIllServer();
    Script isSignedOut(int platformId); // on which he signs in next

    Traveller &m_traveller;
    Dice m_dice;
    Scenery m_scenery;
    std::map<std::string, Memory> m_memories;
    Memory *m_lastPressed = nullptr; // until he has seen what came of it
    std::set<std::string> m_met;
    int m_actions = 0;
};
