/*
 * Sets up the platform's edit field inside a layout widget and acts as its own delegate. Creation
 * fixes look, length and place; entering the scene takes over the screen's touch priority. The
 * editing events are only logged, while the return key calls the screen's handler.
 */
#include "Classes/UI/Shared/TextBox.h"

#include "Classes/Game/TouchGroupEx.h"
#include "Classes/UI/Shared/Kinds.h"
#include "engine/base/CCLog.h"
#include "extensions/controls/CCScale9Sprite.h"

using namespace orvel2d;

namespace Dunmarrow {

TextBox *TextBox::create(ui::Widget *place, const char *hint, int mostCharacters) {
    return createWith<TextBox>(&TextBox::initInPlace, place, hint, mostCharacters);
}

bool TextBox::initInPlace(ui::Widget *place, const char *hint, int mostCharacters) {
    constexpr ccColor3B kHint{0xA3, 0x98, 0x7F};
    constexpr int kFontSize = 26, kDone = 1;
    constexpr float kMargin = 16;
    const CCSize size = place->getSize();
    // The margin comes off both sides: a place 300 wide leaves 268 for the text.
    if (!initWithSizeAndBackgroundSprite(CCSize(size.width - 2 * kMargin, size.height),
                                         extension::CCScale9Sprite::create()))
        return false;
    setPosition(CCPoint(size.width / 2, size.height / 2));
    setFontName("Paint Boy");
    setFontSize(kFontSize);
    setFontColor(kInk);
    setPlaceholderFontColor(kHint);
    setPlaceHolder(hint);
    setMaxLength(mostCharacters);
    setReturnType(kDone);
    setDelegate(this);
    setTag(kTag);
    place->addNode(this, 1);
    return true;
}

void TextBox::onEnter() {
    // Looked up on entering, because the place needn't be under its screen yet when the box is
    // created. The base class's onEnter follows, so it already finds the new priority.
    if (const auto *screen = enclosing<ui::TouchGroup>(this))
        setTouchPriority(screen->getTouchPriority());
    CCEditBox::onEnter();
}

void TextBox::editBoxEditingDidBegin(CCEditBox *box) {
    CCLog("editBox %p DidBegin !", static_cast<void *>(box));
}

void TextBox::editBoxEditingDidEnd(CCEditBox *box) {
    CCLog("editBox %p DidEnd !", static_cast<void *>(box));
}

// Never the text itself: a gift code is worth money.
void TextBox::editBoxTextChanged(CCEditBox *box, const std::string &text) {
    // Logs the length in bytes, which for text beyond ASCII is more than its characters.
    CCLog("editBox %p TextChanged, %zu bytes", static_cast<void *>(box), text.size());
}

void TextBox::editBoxReturn(CCEditBox *box) {
    CCLog("editBox %p was returned !", static_cast<void *>(box));
}

void TextBox::editBoxReturnKey(CCEditBox *) {
    if (m_onReturn && isRunning()) // the end may have closed the screen
        m_onReturn();
}

} // namespace Dunmarrow
