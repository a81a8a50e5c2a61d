#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Shared/Kinds.h"

#include <functional>
#include <string>

namespace Dunmarrow {

// What a button of a shape says and does. Without a word it isn't there, without an act it is grey.
struct Verb {
    std::string word;
    std::function<void()> act;
    int guideMark = 0;
};

struct Fact {
    std::string caption;
    std::string value;
};

// Where a shape is shown.
struct ShapeFrame {
    enum Kind {
        Page,     // an interface between the two bars
        BarePage, // one without them
        Inset,    // a child of a screen that has its own strip above y 296, and the bars
        Popup,    // over everything, until it is closed or the interface under it changes
    };

    static ShapeFrame page(int back = 0) { return {Page, back}; } // the interface that its back button opens
    static ShapeFrame barePage() { return {BarePage}; }
    static ShapeFrame inset() { return {Inset}; }
    static ShapeFrame popup(int priority = kShapePriority) { return {Popup, 0, priority}; }
    // Of a list, with what it is about above it: a picture of json/texture/marquee/.
    static ShapeFrame popup(const char *marquee, int priority = kShapePriority) {
        return {Popup, 0, priority, marquee};
    }

    Kind kind = Page;
    int back = 0;
    int priority = 0;
    const char *marquee = nullptr;
};

// The base of the screens that have no layout of their own, only a shape (CListShape, CEntryShape) and what fills it.
// It gives them their frame, and has them fill themselves from the model whenever they come onto the screen.
class CShapeLayer : public CFilterLayer {
public:
    void refill(); // the model has changed; one that isn't shown waits until it is

    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    void SetLayerTouchEnabled(bool enabled) override;

protected:
    [[nodiscard]] bool initShape(const std::string &layout, const ShapeFrame &frame);
    static std::string layoutOf(const char *shape, const ShapeFrame &frame);

    virtual void fill() = 0;
    virtual void everySecond() {}
    virtual void leave(); // the close button or the back button is tapped

    void setTitle(const std::string &title);
    void setBackdrop(const char *picture);                       // of a page: another of the whole screen
    orvel2d::ui::Button *closeButton() const { return m_close; } // of a popup

private:
    ShapeFrame m_frame;
    orvel2d::ui::Button *m_close = nullptr;
    int m_interface = 0; // that a popup was opened over
    float m_sinceSecond = 0;
};

// Its word goes into the button's title, or into its #word.
void setVerb(CGameBaseLayer &screen, orvel2d::ui::Button *button, const Verb &verb, ButtonLook look);

} // namespace Dunmarrow
