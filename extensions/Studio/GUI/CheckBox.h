/*
 * Keeps a choice that a finished touch flips and that code can set as well; the listener hears of
 * the touch only. The pictures are members held by value, but their nodes come into being in
 * initRenderer, so loading, anchor and size need that call first. Selection and look are separate:
 * the look decides which background and which cross are meant, the selection whether that cross is
 * seen.
 */
#pragma once

#include "extensions/Studio/GUI/ImageRenderer.h"

namespace orvel2d::ui {

// The state after the change. As a number, selected is 0 and unselected is 1, so the value must
// not be read as a truth value.
enum class CheckBoxEventType : int { selected, unselected };

using SEL_CheckBoxEvent = void (CCObject::*)(CCObject *, CheckBoxEventType);
// Takes a qualified name such as Class::method. The cast turns a method of a class derived from
// CCObject into the common type, and a method with other parameters does not compile.
#define checkboxevent_selector(FUNCTION) static_cast<orvel2d::ui::SEL_CheckBoxEvent>(&FUNCTION)

// A box with a cross that a touch sets and takes away. It has a background for each look, and a cross for the normal
// and the disabled one.
class CheckBox : public Widget {
public:
    static CheckBox *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    // A null or empty name leaves that picture as it is.
    void loadTextures(const char *backGround, const char *backGroundSelected, const char *cross,
                      const char *backGroundDisabled, const char *frontCrossDisabled,
                      TextureResType type = TextureResType::file);
    void loadTextureBackGround(const char *name, TextureResType type = TextureResType::file);
    void loadTextureBackGroundSelected(const char *name, TextureResType type = TextureResType::file); // while pressed
    void loadTextureFrontCross(const char *name, TextureResType type = TextureResType::file);
    void loadTextureBackGroundDisabled(const char *name, TextureResType type = TextureResType::file);
    void loadTextureFrontCrossDisabled(const char *name, TextureResType type = TextureResType::file);

    void setSelectedState(bool selected); // tells nobody
    bool getSelectedState() const { return m_selected; }
    void addEventListenerCheckBox(CCObject *target, SEL_CheckBoxEvent selector) { m_listener.set(target, selector); }

    void setAnchorPoint(const CCPoint &anchor) override;
    const CCSize &getContentSize() const override;
    void onTouchEnded(CCTouch *touch, CCEvent *event) override;
    // The normal background, even while another one is showing.
    CCNode *getVirtualRenderer() override { return m_backGround.node(); }
    const char *getDescription() const override { return "CheckBox"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void onPressStateChangedToNormal() override;
    void onPressStateChangedToPressed() override;
    void onPressStateChangedToDisabled() override;
    void updateRenderers(RendererUpdate update) override;
    void updateFlippedX() override;
    void updateFlippedY() override;
    void copySpecialProperties(Widget *model) override;

private:
    // Pointers to the members below, in drawing order; they are good for as long as the box lives.
    std::array<ImageRenderer *, 5> images();
    void load(ImageRenderer &image, const char *name, TextureResType type);
    void fit(ImageRenderer &image);
    void showLook();

    ImageRenderer m_backGround;
    ImageRenderer m_backGroundSelected;
    ImageRenderer m_frontCross;
    ImageRenderer m_backGroundDisabled;
    ImageRenderer m_frontCrossDisabled;
    // Kept while the box is disabled or pressed, so the cross is there again when the look changes
    // back.
    bool m_selected = false;
    Listener<CCObject *, CheckBoxEventType> m_listener;
};

} // namespace orvel2d::ui
