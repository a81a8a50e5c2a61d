#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/ccTypes.h"

#include <memory>
#include <string>

namespace orvel2d::extension {

class CCEditBox;

// Hears of the editing in a box; it must outlive the box or be taken off it. It may close the box's screen at any time.
class CCEditBoxDelegate {
public:
    virtual ~CCEditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(CCEditBox *editBox) = 0;
    virtual void editBoxEditingDidEnd(CCEditBox *editBox) = 0;
    virtual void editBoxTextChanged(CCEditBox *editBox, const std::string &text) = 0;
    virtual void editBoxReturn(CCEditBox *editBox) = 0;  // right after the end, whatever ended it
    virtual void editBoxReturnKey(CCEditBox *editBox) {} // after that, where the return key has ended it
};

// The part of an edit box that the platform does: the text itself, its editing and its look.
class CCEditBoxImpl {
public:
    explicit CCEditBoxImpl(CCEditBox *editBox) : m_editBox(editBox) {}
    CCEditBoxImpl(const CCEditBoxImpl &) = delete;
    CCEditBoxImpl &operator=(const CCEditBoxImpl &) = delete;
    virtual ~CCEditBoxImpl() = default;

    void setDelegate(CCEditBoxDelegate *delegate) { m_delegate = delegate; }
    CCEditBoxDelegate *getDelegate() const { return m_delegate; }
    CCEditBox *getCCEditBox() const { return m_editBox; }

    virtual bool initWithSize(const CCSize &size) = 0;
    virtual void setFont(const char *fontName, int fontSize) = 0;
    virtual void setFontColor(const ccColor3B &color) = 0;
    virtual void setPlaceholderFont(const char *fontName, int fontSize) = 0;
    virtual void setPlaceholderFontColor(const ccColor3B &color) = 0;
    virtual void setInputMode(int mode) = 0;   // the kind of keyboard
    virtual void setInputFlag(int flag) = 0;   // 0 hides the text
    virtual void setMaxLength(int length) = 0; // UTF-16 units; below 0 is no limit
    virtual int getMaxLength() = 0;
    virtual void setReturnType(int type) = 0; // what stands on the return key
    virtual bool isEditing() = 0;
    virtual void setText(const char *text) = 0;
    virtual const char *getText() = 0;
    virtual void setPlaceHolder(const char *text) = 0;
    virtual void doAnimationWhenKeyboardMove(float duration, float distance) = 0;
    virtual void openKeyboard() = 0;
    virtual void closeKeyboard() = 0;

    // What happens to the box's node
    virtual void setPosition(const CCPoint &position) = 0;
    virtual void setVisible(bool visible) = 0;
    virtual void setContentSize(const CCSize &size) = 0;
    virtual void setAnchorPoint(const CCPoint &anchor) = 0;
    virtual void visit() = 0;
    virtual void onEnter() = 0;

protected:
    CCEditBoxDelegate *m_delegate = nullptr;
    CCEditBox *m_editBox;
};

std::unique_ptr<CCEditBoxImpl> createSystemEditBox(CCEditBox *editBox);

} // namespace orvel2d::extension
