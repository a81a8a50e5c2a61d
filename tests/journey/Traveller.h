#pragma once

#include "extensions/Studio/GUI/Widget.h"
#include "standin/ServerThread.h"
#include "tests/journey/Script.h"
#include "tests/support/LogLines.h"

#include <chrono>
#include <functional>
#include <string>

// Somebody who plays the real program: sees what its window shows, and has a finger and a keyboard. What a script asks
// for and doesn't come within half a minute ends the program, with a word on what was awaited and what showed instead.
//
//     Script signIn(Traveller &traveller) {
//         co_await traveller.taps("loginlayer_1/5/1");
//         co_await traveller.shows("servers", "roleselectlayer");
//     }
class Traveller {
public:
    // Starts the game, plays the script and closes the window. The process ends with 0 if all went well and the game
    // logged no error. Pictures are named after the journey, and numbered.
    [[noreturn]] static void play(const std::string &journey, const std::function<Script(Traveller &)> &script);

    // To be awaited.
    class Wait {
    public:
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<> script) { m_traveller.wait(script, *this); }
        void await_resume() const {}

    private:
        friend class Traveller;
        Wait(Traveller &traveller, std::string what, std::function<bool()> condition)
            : m_traveller(traveller), m_what(std::move(what)), m_condition(std::move(condition)) {}

        Traveller &m_traveller;
        std::string m_what;
        std::function<bool()> m_condition;
    };
    Wait until(std::string what, std::function<bool()> condition);
    Wait frames(int count);
    Wait glimpses(const std::string &widget);               // on the screen, if only for a moment
    Wait sees(const std::string &widget);                   // on the screen, and at rest
    Script shows(std::string picture, std::string widget);  // takes a picture once it sees the widget
    Script taps(std::string widget);                        // once it sees it
    Script types(std::string text, std::string intoWidget); // taps it first

    void photograph(const std::string &picture);
    void forgives(const std::string &error) { m_forgiven.push_back(error); } // a part of the line in the log

    // A visible widget by the name of its layout file and the names or tags that lead to it, levels between them left
    // out: "loginlayer_1/5/1". Null when there is none. Of several the foremost counts.
    static orvel2d::ui::Widget *find(const std::string &path);

    standin::ServerThread servers; // keeps its players from one journey of a test to the next

private:
    explicit Traveller(std::string journey);

    void wait(std::coroutine_handle<> script, const Wait &wait);
    void look(); // once a frame
    [[noreturn]] void giveUp();
    bool minds(const std::string &line) const; // of the game's log

    std::string m_journey;
    LogLines m_log;
    std::vector<std::string> m_forgiven;
    int m_pictures = 0;
    std::coroutine_handle<> m_script;
    std::string m_awaited;
    std::function<bool()> m_condition;
    std::chrono::steady_clock::time_point m_end;
};
