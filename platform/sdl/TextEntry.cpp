/*
 * Gives typed text to one responder at a time and tells one listener when the keyboard comes or
 * goes. begin() and end() switch SDL's text input on and off; the "will" notice goes out at once,
 * while the "did" notice waits in the main queue until no finger is down. Each coming or going
 * raises a counter, by which a waiting notice finds out that it is out of date.
 */
#include "platform/TextEntry.h"
#include "platform/Display.h"
#include "platform/MainQueue.h"
#include "platform/Touches.h"
#include "platform/sdl/Screen.h"

#include <SDL.h>

namespace platform::TextEntry {

static TextResponder *s_responder = nullptr;
static std::function<void(const KeyboardNotice &)> s_listener;
static unsigned s_changes = 0; // how often the keyboard has come or gone

// The keyboard covers nothing here: on a display of 1024 by 768 the frame is {0, 768, 1024, 0}, a
// line along the bottom.
static Rect lowerEdge() {
    const Display::Size size = Display::size();
    return {0, float(size.height), float(size.width), 0};
}

static void tell(KeyboardNotice::Phase phase) {
    if (s_listener)
        s_listener({phase, lowerEdge(), lowerEdge()});
}

// Posts itself anew for as long as a finger is down. A notice posted as change 5 is dropped once
// the counter stands at 6, so a late didShow can't follow a willHide.
static void tellWhenNoFingerIsDown(KeyboardNotice::Phase phase, unsigned change) {
    MainQueue::post([phase, change] {
        if (change != s_changes)
            return; // it has changed again since
        if (Touches::anyDown())
            tellWhenNoFingerIsDown(phase, change);
        else
            tell(phase);
    });
}

void begin(TextResponder &responder) {
    if (s_responder == &responder)
        return;
    // The new responder is in place before the old one hears of it: should the old one call end()
    // then, it is no longer the responder and nothing stops.
    TextResponder *previous = std::exchange(s_responder, &responder);
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, responder.showsMarkedText() ? "0" : "1");
    SDL_StartTextInput();
    placeCaret(lowerEdge());
    // When one responder takes over from another the keyboard stays, so no notice goes out and the
    // change isn't counted.
    if (previous) {
        previous->didResignResponder();
        return;
    }
    tellWhenNoFingerIsDown(KeyboardNotice::didShow, ++s_changes);
    tell(KeyboardNotice::willShow);
}

void end(TextResponder &responder) {
    if (s_responder != &responder)
        return;
    // Cleared before the responder is told, so that a second end() from within didResignResponder
    // returns at once.
    s_responder = nullptr;
    SDL_StopTextInput();
    tellWhenNoFingerIsDown(KeyboardNotice::didHide, ++s_changes);
    responder.didResignResponder();
    tell(KeyboardNotice::willHide);
}

TextResponder *responder() {
    return s_responder;
}

void placeCaret(const Rect &rect) {
    if (!Screen::window())
        return;
    // toWindow converts points, not sizes, so two opposite corners go through it and the size is
    // their difference.
    float left = rect.x, top = rect.y, right = rect.x + rect.width, bottom = rect.y + rect.height;
    Screen::toWindow(left, top);
    Screen::toWindow(right, bottom);
    const SDL_Rect place{int(left), int(top), int(right - left), int(bottom - top)};
    SDL_SetTextInputRect(&place);
}

void listen(std::function<void(const KeyboardNotice &notice)> listener) {
    s_listener = std::move(listener);
}

std::string clipboard() {
    // The text is ours to release, and with SDL_free, since SDL allocated it.
    char *text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

void setClipboard(const std::string &text) {
    SDL_SetClipboardText(text.c_str());
}

} // namespace platform::TextEntry
