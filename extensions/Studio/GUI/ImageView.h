#pragma once

#include "extensions/Studio/GUI/ImageRenderer.h"

namespace orvel2d::ui {

// One picture, as large as its file or stretched to the widget's size.
class ImageView : public Widget {
public:
    static ImageView *create();
    static CCObject *createInstance() { return create(); }

    void loadTexture(const char *name, TextureResType type = TextureResType::file);
    void setScale9Enabled(bool enabled); // the size is then the custom one
    bool isScale9Enabled() const { return m_scale9Enabled; }
    void setCapInsets(const CCRect &insets) { m_image.setCapInsets(insets); }

    void setAnchorPoint(const CCPoint &anchor) override;
    const CCSize &getContentSize() const override { return m_image.textureSize(); }
    void ignoreContentAdaptWithSize(bool ignore) override;
    CCNode *getVirtualRenderer() override { return m_image.node(); }
    const char *getDescription() const override { return "ImageView"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void updateTextureColor() override;
    void updateTextureOpacity() override;
    void updateTextureRGBA() override;
    void updateFlippedX() override;
    void updateFlippedY() override;
    Widget *createCloneInstance() override;
    void copySpecialProperties(Widget *model) override;

private:
    void fit();

    ImageRenderer m_image;
    bool m_scale9Enabled = false;
    bool m_previousIgnoreSize = true; // to return to when nine-slicing ends
};

} // namespace orvel2d::ui
