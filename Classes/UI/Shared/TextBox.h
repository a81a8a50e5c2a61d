#pragma once

#include "extensions/Studio/GUI/Widget.h"
#include "extensions/controls/CCEditBox.h"

#include <functional>

namespace Dunmarrow {

// A line of text that the player edits with the platform's own field, in the game's look. It fills a `textbox` of its
// screen's layout, hides with it, and takes touches at the screen's priority:
//
//     m_code = TextBox::create(find("code"), GetString(kCodeHint), 16);
class TextBox : public orvel2d::extension::CCEditBox, private orvel2d::extension::CCEditBoxDelegate {
public:
    static constexpr int kTag = 100; // in its place

    static TextBox *create(orvel2d::ui::Widget *place, const char *hint, int mostCharacters); // the place keeps it

    // The return key does what the button beside the box does.
    void onReturn(std::function<void()> handler) { m_onReturn = std::move(handler); }

    void onEnter() override;

private:
    bool initInPlace(orvel2d::ui::Widget *place, const char *hint, int mostCharacters);

    void editBoxEditingDidBegin(CCEditBox *) override;
    void editBoxEditingDidEnd(CCEditBox *) override;
    void editBoxTextChanged(CCEditBox *, const std::string &text) override;
    void editBoxReturn(CCEditBox *) override;
    void editBoxReturnKey(CCEditBox *) override;

    std::function<void()> m_onReturn;
};

} // namespace Dunmarrow
