#pragma once

#include "extensions/Studio/GUI/Scale9Widget.h"

namespace orvel2d {
class CCLabelTTF;
}

namespace orvel2d::ui {

// The push button: a picture for each of its three looks, and a title. Without a picture for being pressed, the normal
// one grows a little, or darkens where it is nine-sliced.
class Button : public Scale9Widget {
public:
    static Button *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    void loadTextures(const char *normal, const char *pressed, const char *disabled,
                      TextureResType type = TextureResType::file);
    void loadTextureNormal(const char *name, TextureResType type = TextureResType::file);
    void loadTexturePressed(const char *name, TextureResType type = TextureResType::file);
    void loadTextureDisabled(const char *name, TextureResType type = TextureResType::file);
    void setScale9Enabled(bool enabled) override;
    void setCapInsets(const CCRect &insets);
    void setCapInsetsNormalRenderer(const CCRect &insets);
    void setCapInsetsPressedRenderer(const CCRect &insets);
    void setCapInsetsDisabledRenderer(const CCRect &insets);
    void setPressedActionEnabled(bool enabled) { m_pressedActionEnabled = enabled; } // grows under the finger

    void setTitleText(const char *text);
    const char *getTitleText() const;
    void setTitleColor(const ccColor3B &color);
    const ccColor3B &getTitleColor() const { return m_titleColor; }
    void setTitleFontSize(float size);
    float getTitleFontSize() const;
    void setTitleFontName(const char *name);
    const char *getTitleFontName() const;
    void setTitleRise(float rise); // above the middle, for a picture that has its thickness below its face

    // One that is off is not drawn, as no widget is; enabled again by itself, it shows its disabled picture.
    void setEnabledAndVisible(bool enabled, bool visible);

    void setAnchorPoint(const CCPoint &anchor) override;
    const CCSize &getContentSize() const override { return m_normal.image.textureSize(); }
    CCNode *getVirtualRenderer() override;
    const char *getDescription() const override { return "Button"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void replaceImages() override;
    void onPressStateChangedToNormal() override;
    void onPressStateChangedToPressed() override;
    void onPressStateChangedToDisabled() override;
    void updateRenderers(RendererUpdate update) override;
    void updateFlippedX() override;
    void updateFlippedY() override;
    void copySpecialProperties(Widget *model) override;

private:
    struct Look {
        ImageRenderer image;
        CCPoint scale{1, 1}; // that makes the picture as large as the button
        bool isLoaded = false;
    };

    std::array<Look *, 3> looks() { return {&m_normal, &m_pressed, &m_disabled}; }
    void load(Look &look, const char *name, TextureResType type);
    void fit(Look &look);
    void showOnly(const Look &look);

    Look m_normal;
    Look m_pressed;
    Look m_disabled;
    CCLabelTTF *m_title = nullptr;
    ccColor3B m_titleColor = ccWHITE;
    float m_titleRise = 0;
    bool m_pressedActionEnabled = false;
};

} // namespace orvel2d::ui
