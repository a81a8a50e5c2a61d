#pragma once

#include "engine/input/CCIMEDelegate.h"
#include "extensions/controls/CCControlButton.h"
#include "extensions/controls/CCEditBoxImpl.h"

namespace orvel2d::extension {

// A text of one line that the player edits in place. It is a button: a tap opens the keyboard. The platform's own text
// field does the editing, and where the keyboard would cover the box the whole view moves up.
class CCEditBox : public CCControlButton, public CCIMEDelegate {
public:
    CCEditBox();
    ~CCEditBox() override;

    // The other backgrounds may be null.
    static CCEditBox *create(const CCSize &size, CCScale9Sprite *normal, CCScale9Sprite *highlighted = nullptr,
                             CCScale9Sprite *disabled = nullptr);
    bool initWithSizeAndBackgroundSprite(const CCSize &size, CCScale9Sprite *background);

    void setDelegate(CCEditBoxDelegate *delegate);
    void setText(const char *text);
    const char *getText();
    void setPlaceHolder(const char *text);
    // The font counts once both are known.
    void setFontName(const char *name);
    void setFontSize(int size);
    void setFontColor(const ccColor3B &color);
    void setPlaceholderFontColor(const ccColor3B &color);
    void setMaxLength(int length); // UTF-16 units; an edit that would pass it is refused
    void setReturnType(int type);  // 1 done, 2 send, 3 search, 4 go

    using CCControlButton::setPosition;
    void setPosition(const CCPoint &position) override;
    void setAnchorPoint(const CCPoint &anchor) override;
    void setContentSize(const CCSize &size) override;
    void setVisible(bool visible) override;
    void visit() override;
    void onEnter() override;
    void onExit() override;

    void keyboardWillShow(CCIMEKeyboardNotificationInfo &info) override;
    void keyboardWillHide(CCIMEKeyboardNotificationInfo &info) override;

private:
    template <class... Asked, class... Given>
    void tellEditor(void (CCEditBoxImpl::*act)(Asked...), const Given &...given) {
        if (m_editBoxImpl)
            (m_editBoxImpl.get()->*act)(given...);
    }
    void touchUpInsideAction(CCObject *sender, CCControlEvent event);
    void applyFont();

    std::unique_ptr<CCEditBoxImpl> m_editBoxImpl; // null before the box is initialised, and while it goes
    std::string m_fontName;
    int m_fontSize = -1;
    float m_adjustHeight = 0; // by which the view was last asked to move up
};

} // namespace orvel2d::extension
