/*
 * Runs the application's main loop on SDL: each pass waits for its turn, empties the event queue
 * and then calls FrameSource::displayFrame. Window events go through Stages to the application,
 * mouse and fingers through Screen::toPicture to Touches, and keys and text to the key listener or
 * the current TextResponder. The loop begins only if didFinishLaunching agrees, and goes on until
 * Life::quit.
 */
#include "platform/Life.h"
#include "platform/FrameSource.h"
#include "platform/Keys.h"
#include "platform/Notices.h"
#include "platform/TextEntry.h"
#include "platform/Touches.h"
#include "platform/sdl/Screen.h"

#include <SDL.h>
#include <chrono>
#include <thread>

namespace platform {

namespace {

constexpr int kMouse = -1; // its id among the fingers

bool s_running = false;
std::function<void(Keys::Key)> s_keyListener;

// Passes on what the window tells of itself, in the one order that a phone knows: active, inactive, background.
class Stages {
public:
    explicit Stages(Life::Application &application) : m_application(application) {}

    // One return can be told twice, as restored and as focus gained. The flags remember what was
    // last passed on, so the application hears of it once.
    void windowChanged(Uint8 event) {
        switch (event) {
        case SDL_WINDOWEVENT_EXPOSED:
            return Screen::uncovered();
        case SDL_WINDOWEVENT_FOCUS_GAINED:
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
            return comeBack();
        // The stage stays active here, so when the focus returns comeBack has nothing to tell.
        case SDL_WINDOWEVENT_FOCUS_LOST: // a window beside others is still watched
            return Touches::cancelAll();
        case SDL_WINDOWEVENT_MINIMIZED:
            setActive(false);
            // Inactive has to come before background; comeBack goes the other way, foreground
            // before active.
            if (!std::exchange(m_inBackground, true))
                m_application.didEnterBackground();
            return;
        }
    }

private:
    void setActive(bool active) {
        if (std::exchange(m_active, active) == active)
            return;
        Notices::post({.name = active ? Life::kDidBecomeActive : Life::kWillResignActive});
        if (active)
            return m_application.didBecomeActive();
        Touches::cancelAll();
        m_application.willResignActive();
    }

    void comeBack() {
        if (std::exchange(m_inBackground, false))
            m_application.willEnterForeground();
        setActive(true);
    }

    Life::Application &m_application;
    bool m_active = false;
    bool m_inBackground = false;
};

// Takes pixels of the window. With a picture 768 wide at scale 1 in a window 1000 wide, the
// picture begins at 116, so x = 216 becomes 100. Nothing is cut off at the edges: x = 50 becomes
// -66.
void touch(Touches::Phase phase, int id, float x, float y) {
    const Touches::Touch touch = Screen::toPicture(id, x, y);
    Touches::send(phase, {&touch, 1});
}

// SDL gives fingers as fractions of the window, the mouse in its pixels: 0.5 in a window 1000 wide
// is 500.
void finger(Touches::Phase phase, const SDL_TouchFingerEvent &event) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Screen::window(), &width, &height);
    touch(phase, int(event.fingerId), event.x * float(width), event.y * float(height));
}

void pressInText(TextResponder &responder, const SDL_Keysym &key) {
    const bool selecting = key.mod & KMOD_SHIFT;
    // Other keys held with Ctrl go on to the switch below, so Ctrl and Left still moves left.
    // Typed characters don't come this way but as SDL_TEXTINPUT.
    if (key.mod & KMOD_CTRL) {
        switch (key.sym) {
        case SDLK_a:
            return responder.pressEditKey(EditKey::selectAll, selecting);
        case SDLK_c:
            return responder.pressEditKey(EditKey::copy, selecting);
        case SDLK_x:
            return responder.pressEditKey(EditKey::cut, selecting);
        case SDLK_v:
            return responder.pressEditKey(EditKey::paste, selecting);
        }
    }
    switch (key.sym) {
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return responder.insertText("\n");
    case SDLK_BACKSPACE:
        return responder.deleteBackward();
    case SDLK_DELETE:
        return responder.pressEditKey(EditKey::deleteForward, selecting);
    case SDLK_LEFT:
        return responder.pressEditKey(EditKey::left, selecting);
    case SDLK_RIGHT:
        return responder.pressEditKey(EditKey::right, selecting);
    case SDLK_HOME:
        return responder.pressEditKey(EditKey::home, selecting);
    case SDLK_END:
        return responder.pressEditKey(EditKey::end, selecting);
    }
}

// The listener comes before the text, so Escape goes back even during text entry. Only a first
// press counts for it, while repeats reach the text, where a held Backspace goes on deleting.
void press(const SDL_KeyboardEvent &event) {
    const SDL_Keycode key = event.keysym.sym;
    if ((key == SDLK_ESCAPE || key == SDLK_AC_BACK) && !event.repeat && s_keyListener)
        s_keyListener(Keys::Key::back);
    else if ((key == SDLK_MENU || key == SDLK_APPLICATION) && !event.repeat && s_keyListener)
        s_keyListener(Keys::Key::menu);
    else if (TextResponder *responder = TextEntry::responder())
        pressInText(*responder, event.keysym);
}

void handle(SDL_Event &event, Life::Application &application, Stages &stages) {
    using Phase = Touches::Phase;
    TextResponder *responder = TextEntry::responder();
    switch (event.type) {
    case SDL_QUIT:
        // This only tells the application; the loop itself runs on until Life::quit.
        Notices::post({.name = Life::kWillTerminate});
        return application.willTerminate();
    case SDL_WINDOWEVENT:
        return stages.windowChanged(event.window.event);
    // Display::open has SDL make no mouse events from touches nor touches from the mouse, so one
    // press does not arrive twice.
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            touch(event.type == SDL_MOUSEBUTTONDOWN ? Phase::began : Phase::ended, kMouse, float(event.button.x),
                  float(event.button.y));
        return;
    case SDL_MOUSEMOTION:
        // Motion without the left button held belongs to no touch.
        if (event.motion.state & SDL_BUTTON_LMASK)
            touch(Phase::moved, kMouse, float(event.motion.x), float(event.motion.y));
        return;
    case SDL_FINGERDOWN:
        return finger(Phase::began, event.tfinger);
    case SDL_FINGERMOTION:
        return finger(Phase::moved, event.tfinger);
    case SDL_FINGERUP:
        return finger(Phase::ended, event.tfinger);
    case SDL_KEYDOWN:
        return press(event.key);
    case SDL_TEXTINPUT:
        if (responder)
            responder->insertText(event.text.text);
        return;
    case SDL_TEXTEDITING:
        if (responder)
            responder->setMarkedText(event.edit.text, event.edit.start);
        return;
    case SDL_TEXTEDITING_EXT:
        if (responder)
            responder->setMarkedText(event.editExt.text, event.editExt.start);
        // Unlike the other text events, this one carries memory that the receiver must free, even
        // when nobody is entering text.
        SDL_free(event.editExt.text);
        return;
    }
}

} // namespace

void Keys::listen(std::function<void(Key key)> listener) {
    s_keyListener = std::move(listener);
}

int Life::run(Application &application, const std::function<void()> &pace) {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::microseconds kDisplayFrame{16'667};
    constexpr std::chrono::milliseconds kShortRest{2};

    // Set before launching, so that a quit from within didFinishLaunching holds and the loop never
    // starts.
    s_running = true;
    if (!application.didFinishLaunching())
        return 1;
    Stages stages(application);
    // The display paces the loop where it makes the program wait for it; where it doesn't, the clock does. A display
    // that shows a little more than sixty frames a second leaves a short rest of each: waiting for that, too, would add
    // up until a frame comes too late for its turn.
    for (Clock::time_point next = Clock::now(); s_running;) {
        if (pace)
            pace();
        else
            std::this_thread::sleep_until(next);
        // A quit leaves the remaining events in the queue, though this pass still calls
        // displayFrame.
        for (SDL_Event event; s_running && SDL_PollEvent(&event);)
            handle(event, application, stages);
        FrameSource::displayFrame();
        const Clock::time_point now = Clock::now();
        next += kDisplayFrame;
        // From next = 0, a frame done at 5 ms leaves next at 16.667, and the clock waits for it.
        // One done at 16 ms would rest under 2 ms, so next becomes 16 and the coming pass starts
        // at once. This also drops lost time after a long frame instead of hurrying to catch up.
        if (next < now + kShortRest)
            next = now;
    }
    return 0;
}

void Life::quit() {
    s_running = false;
}

} // namespace platform
