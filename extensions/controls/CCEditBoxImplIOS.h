#pragma once

#include "engine/base/StrongRef.h"
#include "extensions/controls/CCEditBoxImpl.h"
#include "platform/TextField.h"

namespace orvel2d {
class CCLabelTTF;
class CCSprite;
} // namespace orvel2d

namespace orvel2d::extension {

// Edits in the platform's text field, which is drawn over the box while it has the keyboard. Otherwise two labels show
// the text or, where there is none, the placeholder. In a box higher than two lines the text wraps.
class CCEditBoxImplIOS : public CCEditBoxImpl, private platform::TextField::Owner {
public:
    explicit CCEditBoxImplIOS(CCEditBox *editBox) : CCEditBoxImpl(editBox) {}

    bool initWithSize(const CCSize &size) override;
    void setFont(const char *fontName, int fontSize) override;
    void setFontColor(const ccColor3B &color) override;
    void setPlaceholderFont(const char *fontName, int fontSize) override {} // it follows the text's
    void setPlaceholderFontColor(const ccColor3B &color) override;
    void setInputMode(int mode) override {} // there is but one keyboard
    void setInputFlag(int flag) override;
    void setMaxLength(int length) override { m_maxTextLength = length; }
    int getMaxLength() override { return m_maxTextLength; }
    void setReturnType(int type) override {}
    bool isEditing() override { return m_textField.isEditing(); }
    void setText(const char *text) override;
    const char *getText() override { return m_textField.text().c_str(); }
    void setPlaceHolder(const char *text) override;
    void doAnimationWhenKeyboardMove(float duration, float distance) override;
    void openKeyboard() override;
    void closeKeyboard() override { m_textField.endEditing(); }

    void setPosition(const CCPoint &position) override { adjustTextFieldPosition(); }
    void setVisible(bool visible) override {} // the field is part of the box's node
    void setContentSize(const CCSize &size) override;
    void setAnchorPoint(const CCPoint &anchor) override { adjustTextFieldPosition(); }
    void visit() override;
    void onEnter() override;

private:
    void didBeginEditing() override;
    void didEndEditing() override;
    void didPressReturn() override;
    bool shouldChangeTo(const std::string &text) override;
    void textChanged() override;

    void keepAlive();
    void showInactiveText();
    void updateFieldStyle();
    void adjustTextFieldPosition();
    void drawField();

    platform::TextField m_textField{*this};
    // All three are the box's children.
    CCSprite *m_fieldPicture = nullptr;
    CCLabelTTF *m_label = nullptr;
    CCLabelTTF *m_placeHolderLabel = nullptr;
    int m_maxTextLength = -1;
};

} // namespace orvel2d::extension
