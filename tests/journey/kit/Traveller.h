#pragma once

#include "extensions/Studio/GUI/Widget.h"
#include "tests/journey/kit/Script.h"

#include <functional>
#include <gtest/gtest.h>
#include <string>

// A journey plays the real program against the stand-in servers, with a finger and a keyboard. A feature has its own in
// tests/journey/FEATUREJourneyTest.cpp; each `play` is a fresh game in a process of its own.
//
//     Script buysStamina(Traveller &traveller) {
//         co_await traveller.orders("stamina 5");
//         co_await traveller.taps("topinfolayer/4");
//         co_await traveller.shows("asked", "TiliTipsLayer"); // build/shots/stamina-01-asked.png
//         co_await traveller.taps("TiliTipsLayer/'Buy'");
//         co_await traveller.reads("topinfolayer/3/4", "105/*");
//         EXPECT_EQ(CPlayer::getInstance().GetTiLiBuyTimes(), 1); // EXPECT_…, for ASSERT_… can't leave a script
//     }
//     TEST(StaminaJourney, isBought) { play({"stamina"}, buysStamina); }
//
// A script may be a lambda, await other scripts, and call whatever the game offers, OpenInterface for one: it runs on
// the main thread, between two frames. A start costs a second or two, so the cases of a table are best a loop in one
// script, unless each needs a fresh game.
//
// TIME is the journey's own. It begins at noon on Wednesday, 11 June 2025, for client and servers alike, and a frame
// passes only when no message, file or web page is on its way. With the fixed seed, a journey is the same every time.
//
// PATHS name what is on the screen, by keys from the outside in; levels between them can be left out, and of several
// that fit the foremost counts. What is hidden or switched off isn't there.
//     loginlayer_1/5/BtnOk    the layout json/loginlayer_1.json, in it the tag 5, in that the name BtnOk
//     bag/'Sell'   'Lv. *'    a text, in a layout or anywhere, floating ones too; * stands for anything
//     bag/[7]/BtnUse          row 7, from 0, of a table view, list view, scroll view or page view
//     bag/['Bread']/BtnUse    the row that has this text, name or layout in it
//
// A journey FAILS
// - on what it awaits in vain for 30 s of the game's time,
// - on texts that touch, run over their edge or are cut, in a picture that it `shows`,
// - on every error in the game's log: a missing widget, file, picture, figure, movement, sound, text or table row, and
//   a wait overlay that runs out, among them,
// - when it ends in the game, and the player who signs in anew isn't the one that the client believed in (Beliefs.h).
// It then tells its last steps and what showed. What the game printed is in build/shots/NAME.log.

namespace standin {
class Player;
class Server;
} // namespace standin
class Traveller;
class World;

enum class Start {
    veteran,   // on the home page, at level 50, with everything open
    levelNine, // on the home page, the guide behind him
    newPlayer, // "Wren", on the home page the moment that the role is made, spared the opening and the guide
    guided,    // "Wren", as any new player: the opening begins (Guide.h)
    launch,    // before the first frame
};

struct Journey {
    std::string name; // of its pictures and its log; no two alike
    Start start = Start::veteran;
    double frame = 1.0 / 60; // seconds, 0.25 at most: long ones get through a battle sooner
    unsigned seed = 1;       // of the client's chance and the server's
    std::string folder = ""; // with a "/": where client and servers save, for a journey that goes on from another
    // Called when the servers stand and before the game is launched.
    std::function<void(standin::Server &)> prepare = {};
    bool isHasty = false; // frames go on while files are read, though no time passes; no two runs are alike then
};

using Story = std::function<Script(Traveller &)>;
void play(const Journey &journey, const Story &story);
std::string troublesOf(const Journey &journey, const Story &story); // why `play` would fail; "" if it wouldn't

// Everything that gives a Script or a Wait is to be awaited.
class Traveller {
public:
    static constexpr double kPatience = 30;                                        // seconds
    static constexpr const char *kWaitRunsOut = "The server's answer didn't come"; // for `expects`

    class Wait;

    // Looking
    Wait glimpses(std::string path); // there, if only for a moment
    Wait sees(std::string path);     // there, and at rest
    Wait seesNo(std::string path);
    Wait reads(std::string path, std::string text);      // a label, button or field; * stands for anything
    Script shows(std::string picture, std::string path); // photographs, once that is seen and has faded in
    void photograph(const std::string &picture);         // at once, as build/shots/JOURNEY-01-PICTURE.png

    static orvel2d::CCNode *find(const std::string &path); // null when it isn't there
    template <class Node>
    static Node *find(const std::string &path) {
        return dynamic_cast<Node *>(find(path));
    }
    static std::string textOf(const std::string &path);       // "" when it isn't there
    static orvel2d::CCPoint placeOf(const std::string &path); // its middle, in points of the scene: up is up

    // Touching. Those that take a path wait until it is seen and no overlay keeps fingers off, and drag the lists that
    // it lies in until it is in view. All end when the server's answers have been handled.
    Script taps(std::string path);
    Script tapsAt(orvel2d::CCPoint place); // at once, whatever is there
    Script presses(std::string path);      // and stays down
    Script moves(orvel2d::CCPoint way, double seconds = 0.2);
    Script lifts();
    Script drags(std::string path, orvel2d::CCPoint way); // presses, moves and lifts
    Script scrollsTo(std::string path);
    Script types(std::string text, std::string path); // behind what the field holds, and ends with Return

    // Waiting
    Wait until(std::string what, std::function<bool()> condition, double seconds = kPatience);
    Wait frames(int count);
    Wait waits(double seconds); // frame by frame
    Wait rests();               // until all that was asked is answered, and the answers are handled

    // The servers. They run between the frames too, so a script may read and change what they keep.
    standin::Server &server();
    standin::Player &serversPlayer();         // who is signed in
    Script orders(std::string command);       // a game master's, without its "/gm": "gold 5"
    void suffers(const std::string &fault);   // of the game server: "silent" holds answers back, "result 22" refuses
    void recovers();                          // ends all faults; what was held back arrives
    Script losesTheLine();                    // the server hangs up, and is ready for the next call
    Script signsInAnew(double hoursAway = 0); // checks the beliefs, stays away, and is back on the home page
    Script comesBackTomorrow() { return signsInAnew(24); }
    // Signs in anew, then changes what the server keeps of him, and signs in to it.
    Script findsChanged(std::function<void(standin::Player &)> change, double hoursAway = 0);
    Script returns(double hoursAway = 0); // signs in anew, and checks nothing: the client was lied to
    Script minimises(double hours);       // the window; a machine that sleeps does the same to the game

    // What would fail the journey otherwise. Said before it happens.
    void expects(std::string error);  // a part of a line in the log, which must come
    void forgives(std::string error); // likewise, which may
    void excuses(std::string field);  // the beginning of a belief's name, which may differ at the next check

    // For those who bring steps of their own.
    void note(const std::string &step);               // in the log, and among the last steps of a failure
    [[noreturn]] void giveUp(const std::string &why); // "waits in vain for …"

    class [[nodiscard]] Wait {
    public:
        bool await_ready() { return m_condition(); }
        void await_suspend(std::coroutine_handle<> script);
        void await_resume() const {}

    private:
        friend class Traveller;
        Wait(Traveller &traveller, std::string what, std::function<bool()> condition, double seconds);

        Traveller &m_traveller;
        std::string m_what;
        std::function<bool()> m_condition;
        std::coroutine_handle<> m_script;
        long m_lastFrame;
    };

private:
    friend std::string troublesOf(const Journey &journey, const Story &story);

    Traveller(const Journey &journey, World &world);

    // Journey.cpp
    void travel(const Story &story);
    Script wholeWay(const Story &story);
    void betweenFrames();
    void readLog();

    // WayIn.cpp
    Script arrives();
    Script entersServer(int serverId);
    Script createsRole();

    // Traveller.cpp
    long framesIn(double seconds) const;
    Wait comesToRest(std::string what, std::function<std::optional<orvel2d::CCPoint>()> place);
    Script swipes(orvel2d::CCNode *list, orvel2d::CCPoint way);
    void putsFingerDown(const orvel2d::CCPoint &place);

    struct Error {
        std::string words;
        bool isOwed;
    };

    const Journey &m_journey;
    World &m_world;
    Wait *m_wait = nullptr; // in the script, which stands still meanwhile
    long m_frame = 0;
    bool m_isTimeStopped = false;
    orvel2d::CCPoint m_finger;
    int m_pictures = 0;
    std::vector<std::string> m_steps;
    std::vector<Error> m_errors;
    std::vector<std::string> m_excused;
};
