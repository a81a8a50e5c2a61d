/*
 * Feeds made-up SDL events, one a frame, through the program's run loop and compares what comes
 * back as one line of words. The fixture is at once the application, the text responder and the
 * listener for touches, keys and keyboard notices. All these roles write into one string through
 * tell(), so the order between different kinds of event is checked along with their content. A
 * test builds its events with the small static makers and hands them to run(), which may be called
 * again on the same window. The frame test at the end needs no events and drives FrameSource by
 * hand.
 */
#include "platform/Display.h"
#include "platform/FrameSource.h"
#include "platform/Keys.h"
#include "platform/Life.h"
#include "platform/MainQueue.h"
#include "platform/TextEntry.h"
#include "platform/Touches.h"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace platform;

namespace {

// A window whose program writes down all that it is told.
class Input : public testing::Test, protected Life::Application, protected TextResponder {
protected:
    void SetUp() override {
        // If the window can't be opened, the assertion leaves SetUp here. gtest then skips the
        // test's body but still calls TearDown, which may thus find listeners that were never set.
        ASSERT_TRUE(Display::open("Input", {300, 500}));
        Touches::listen([this](Touches::Phase phase, std::span<const Touches::Touch> touches) {
            for (const auto &touch : touches) {
                // Indexed by the number of the phase, so the names must stand in the order of
                // Touches::Phase. The keyboard's names below depend on their enum in the same way.
                const char *names[] = {"began", "moved", "ended", "cancelled"};
                // Rounded to whole numbers, so that the expected strings don't hang on the last
                // digits of a scaled coordinate.
                tell(names[int(phase)], int(std::lround(touch.x)), int(std::lround(touch.y)));
            }
        });
        Keys::listen([this](Keys::Key key) { tell(key == Keys::Key::back ? "back" : "menu"); });
        TextEntry::listen([this](const KeyboardNotice &notice) {
            const char *names[] = {"willShow", "didShow", "willHide", "didHide"};
            tell(names[notice.phase], int(notice.end.y), int(notice.end.height));
        });
    }
    void TearDown() override {
        // The editing ends while the listeners are still there, and the queue is emptied so that a
        // notice still waiting is delivered now and not in the next test. The listeners hold this,
        // so they must be gone before the fixture is.
        TextEntry::end(*this);
        MainQueue::run(); // the keyboard's last notice
        Touches::listen(nullptr);
        Keys::listen(nullptr);
        TextEntry::listen(nullptr);
        FrameSource::stop();
        Display::close();
    }

    // Runs the program with these events, one a frame, and gives what it was told of them.
    std::string run(std::vector<SDL_Event> events) {
        // What was told between two runs is dropped here, so a result holds only what this run
        // caused.
        m_told.clear();
        std::size_t next = 0;
        // Each frame pushes a single event, and the first frame without one quits: with three
        // events, frames one to three push and frame four ends the loop.
        FrameSource::start(1, [&] {
            if (next < events.size())
                SDL_PushEvent(&events[next++]);
            else
                Life::quit();
        });
        EXPECT_EQ(Life::run(*this), 0);
        return m_told;
    }

    static SDL_Event window(SDL_WindowEventID what) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = what;
        return event;
    }
    // SDL gives a motion the mask of the buttons held, but a press the number of its button: the
    // right one is number 3 with mask 4. Button 0 makes a motion with nothing held; it has no
    // mask, so it is kept away from SDL_BUTTON.
    static SDL_Event mouse(Uint32 type, int x, int y, int button = SDL_BUTTON_LEFT) {
        SDL_Event event{.type = type};
        if (type == SDL_MOUSEMOTION)
            event.motion = {.type = type, .state = Uint32(button ? SDL_BUTTON(button) : 0), .x = x, .y = y};
        else
            event.button = {.type = type, .button = Uint8(button), .x = x, .y = y};
        return event;
    }
    static SDL_Event key(SDL_Keycode code, int modifiers = 0) {
        SDL_Event event{.type = SDL_KEYDOWN};
        event.key.keysym = {.sym = code, .mod = Uint16(modifiers)};
        return event;
    }
    static SDL_Event typed(const char *text) {
        SDL_Event event{.type = SDL_TEXTINPUT};
        // The event holds a fixed array, so a longer text is cut to fit and still ends in a zero.
        std::snprintf(event.text.text, sizeof event.text.text, "%s", text);
        return event;
    }
    static SDL_Event composed(const char *text) {
        SDL_Event event{.type = SDL_TEXTEDITING};
        std::snprintf(event.edit.text, sizeof event.edit.text, "%s", text);
        return event;
    }

    // Puts a space before every word but the first, so the whole can be compared with a plain
    // sentence.
    void tell(const std::string &what) { m_told += (m_told.empty() ? "" : " ") + what; }
    void tell(const std::string &what, int x, int y) {
        tell(what + "(" + std::to_string(x) + "," + std::to_string(y) + ")");
    }

    bool didFinishLaunching() override { return true; }
    void willResignActive() override { tell("inactive"); }
    void didBecomeActive() override { tell("active"); }
    void didEnterBackground() override { tell("background"); }
    void willEnterForeground() override { tell("foreground"); }
    // Quits the loop itself, so that nothing after SDL_QUIT is told even if events are left in the
    // list.
    void willTerminate() override {
        tell("terminate");
        Life::quit();
    }

    void insertText(const std::string &text) override { tell("+" + text); }
    void deleteBackward() override { tell("-"); }
    void setMarkedText(const std::string &text, int) override { tell("~" + text); }
    // The key is written as its enum number and selecting as 0 or 1: edit(0,1) is left with shift
    // held. Reordering EditKey changes the expected strings.
    void pressEditKey(EditKey key, bool selecting) override { tell("edit", int(key), selecting); }
    void didResignResponder() override { tell("resigned"); }

    std::string m_told;
};

} // namespace

// Losing the focus alone tells nothing. The first gain gives "active", the next loss and gain are
// silent, and minimizing gives "inactive background". Focus changes while minimized are silent
// too, until restoring gives "foreground active".
TEST_F(Input, lifeFollowsTheWindow) {
    EXPECT_EQ(run({window(SDL_WINDOWEVENT_FOCUS_GAINED), window(SDL_WINDOWEVENT_FOCUS_LOST),
                   window(SDL_WINDOWEVENT_FOCUS_GAINED), window(SDL_WINDOWEVENT_MINIMIZED),
                   window(SDL_WINDOWEVENT_FOCUS_LOST), window(SDL_WINDOWEVENT_FOCUS_GAINED),
                   window(SDL_WINDOWEVENT_RESTORED), SDL_Event{.type = SDL_QUIT}, window(SDL_WINDOWEVENT_MINIMIZED)}),
              "active inactive background foreground active terminate");
}

// The window never had the focus, so there is no "inactive" before "background"; restoring alone
// makes the program active.
TEST_F(Input, aWindowComesBackWithoutTheFocus) {
    EXPECT_EQ(run({window(SDL_WINDOWEVENT_MINIMIZED), window(SDL_WINDOWEVENT_RESTORED)}),
              "background foreground active");
}

// A motion with no button held and a press of the right button leave no trace.
TEST_F(Input, mouseIsOneFinger) {
    EXPECT_EQ(run({mouse(SDL_MOUSEMOTION, 1, 1, 0), mouse(SDL_MOUSEBUTTONDOWN, 10, 20), mouse(SDL_MOUSEMOTION, 11, 22),
                   mouse(SDL_MOUSEBUTTONUP, 12, 24), mouse(SDL_MOUSEBUTTONDOWN, 5, 5, SDL_BUTTON_RIGHT)}),
              "began(10,20) moved(11,22) ended(12,24)");
}

// The finger is cancelled where it was last seen, without waiting for a button release that may
// never come.
TEST_F(Input, losingTheFocusTakesTheFingersAway) {
    EXPECT_EQ(run({window(SDL_WINDOWEVENT_FOCUS_GAINED), mouse(SDL_MOUSEBUTTONDOWN, 10, 20),
                   window(SDL_WINDOWEVENT_FOCUS_LOST)}),
              "active began(10,20) cancelled(10,20)");
    EXPECT_FALSE(Touches::anyDown());
}

TEST_F(Input, touchesFollowThePictureInAWindowOfAnotherShape) {
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 800, 1000); // twice as large, with 100 at each side
    // The scale is 2 with bars of 100, so x 400 becomes (400 - 100) / 2 = 150 and y 500 becomes
    // 250. A point in the bar isn't clamped: x 0 becomes -50.
    EXPECT_EQ(
        run({mouse(SDL_MOUSEBUTTONDOWN, 100, 0), mouse(SDL_MOUSEMOTION, 400, 500), mouse(SDL_MOUSEBUTTONUP, 0, 0)}),
        "began(0,0) moved(150,250) ended(-50,0)");
    EXPECT_EQ(Display::size().width, 300);
    // After the slide the top of the window shows row 50 of the picture, and touches have to
    // follow.
    Display::slide(0, 50);
    EXPECT_EQ(run({mouse(SDL_MOUSEBUTTONDOWN, 100, 0), mouse(SDL_MOUSEBUTTONUP, 100, 0)}), "began(0,50) ended(0,50)");
}

TEST_F(Input, typingReachesTheResponder) {
    // Without a responder, typed text goes nowhere, while escape is still told as the back key.
    EXPECT_EQ(run({key(SDLK_ESCAPE), key(SDLK_a), typed("a")}), "back");
    TextEntry::begin(*this);
    // The string starts with didShow because run() clears what begin() had caused before it. An
    // empty composition is passed on as a bare "~", return arrives as a line break, and control
    // with v becomes an edit key.
    EXPECT_EQ(run({typed("é"), composed("ni"), composed(""), typed("你"), key(SDLK_BACKSPACE),
                   key(SDLK_LEFT, KMOD_LSHIFT), key(SDLK_v, KMOD_LCTRL), key(SDLK_RETURN), key(SDLK_MENU)}),
              "didShow(500,0) +é ~ni ~ +你 - edit(0,1) edit(8,0) +\n menu");
}

TEST_F(Input, keyboardWaitsForTheFingerThatAskedForIt) {
    // Takes the place of the fixture's own touch listener, so only the end of a touch is written
    // down.
    Touches::listen([this](Touches::Phase phase, std::span<const Touches::Touch>) {
        if (phase == Touches::Phase::began)
            TextEntry::begin(*this);
        else
            tell("ended");
    });
    // The responder gets keys at once, as the "-" shows, but didShow waits until the finger is up
    // and its end was told.
    EXPECT_EQ(run({mouse(SDL_MOUSEBUTTONDOWN, 10, 20), key(SDLK_BACKSPACE), mouse(SDL_MOUSEBUTTONUP, 10, 20)}),
              "willShow(500,0) - ended didShow(500,0)");

    struct Other final : TextResponder {
        void insertText(const std::string &) override {}
        void deleteBackward() override {}
        void setMarkedText(const std::string &, int) override {}
    } other;
    m_told.clear();
    // Another responder takes over without the keyboard hiding, so only "resigned" is told. Ending
    // the old one then has no effect, since it no longer holds the keyboard.
    TextEntry::begin(other); // the keyboard stays
    TextEntry::end(*this);
    EXPECT_EQ(m_told, "resigned");
    // Must come before other goes out of scope. willHide is told at once, didHide only when the
    // loop runs.
    TextEntry::end(other);
    EXPECT_EQ(m_told, "resigned willHide(500,0)");
    EXPECT_EQ(run({}), "didHide(500,0)");
}

TEST_F(Input, framesComeAtTheirIntervalAndMayStopThemselves) {
    int calls = 0;
    FrameSource::start(3, [&calls] { ++calls; });
    // With an interval of 3, calls fall on frames 3 and 6; the seventh is too early for another.
    for (int i = 0; i < 7; ++i)
        FrameSource::displayFrame();
    EXPECT_EQ(calls, 2);

    // The outer callback replaces itself while it runs and then still uses its capture to set 100,
    // so it must stay alive until it returns. The inner one stops the source and still adds its
    // 10, and the remaining frames add nothing.
    FrameSource::start(0, [&calls] {
        FrameSource::start(1, [&calls] {
            FrameSource::stop();
            calls += 10;
        });
        calls = 100;
    });
    for (int i = 0; i < 5; ++i)
        FrameSource::displayFrame();
    EXPECT_EQ(calls, 110);
}
