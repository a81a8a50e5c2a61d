#pragma once

#include <functional>
#include <string>

// Typing. One responder at a time has the keyboard.
namespace platform {

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
};

enum class EditKey { left, right, home, end, deleteForward, selectAll, copy, cut, paste };

class TextResponder {
public:
    virtual void insertText(const std::string &text) = 0; // UTF-8; "\n" for the return key
    virtual void deleteBackward() = 0;
    // What an input method holds and has not yet inserted, with the caret's place in it, in characters. Empty when it
    // has let go.
    virtual void setMarkedText(const std::string &text, int caret) = 0;
    // Whether it draws that itself; for one that doesn't, the input method shows it.
    virtual bool showsMarkedText() const { return false; }
    virtual void pressEditKey(EditKey key, bool selecting) {}
    // A finger that comes while it has the keyboard, in pixels of the picture. False where it is none of its business;
    // then the typing ends.
    virtual bool takeTouch(float x, float y) { return false; }
    virtual void didResignResponder() {} // the keyboard went to another responder, or away

protected:
    ~TextResponder() = default;
};

// What a phone says of its keyboard. Ours takes no room on the screen: both rectangles lie along the picture's lower
// edge, in pixels from its top left corner, and are of height 0.
struct KeyboardNotice {
    enum Phase { willShow, didShow, willHide, didHide } phase;
    Rect begin, end;
    double duration = 0;
};

namespace TextEntry {

// Gives the responder the keyboard. The notices willShow and willHide come at once; didShow and didHide follow at the
// next frame that finds no finger on the screen, so that the tap which asked for the keyboard ends as a tap.
void begin(TextResponder &responder);
void end(TextResponder &responder); // nothing if the keyboard is another's
TextResponder *responder();

void placeCaret(const Rect &rect); // where an input method shows its choices, in pixels of the picture

void listen(std::function<void(const KeyboardNotice &notice)> listener); // the one listener; null for none

std::string clipboard();
void setClipboard(const std::string &text);

} // namespace TextEntry

} // namespace platform
