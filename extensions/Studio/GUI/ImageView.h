/*
 * Declares a widget around one ImageRenderer, to which most of its calls are passed on. The
 * renderer's node is made in replaceImages, so anchor, flips and insets of a nine-slice picture
 * need that to have run.
 */
#pragma once

#include "extensions/Studio/GUI/Scale9Widget.h"

namespace orvel2d::ui {

// One picture, as large as its file or stretched to the widget's size.
class ImageView : public Scale9Widget {
public:
    static ImageView *create();
    static CCObject *createInstance() { return create(); }

    void loadTexture(const char *name, TextureResType type = TextureResType::file);
    void setCapInsets(const CCRect &insets) { m_image.setCapInsets(insets); }

    void setAnchorPoint(const CCPoint &anchor) override;
    // The size of the picture as loaded, which differs from the widget's own when that is a custom
    // one.
    const CCSize &getContentSize() const override { return m_image.textureSize(); }
    CCNode *getVirtualRenderer() override { return m_image.node(); }
    const char *getDescription() const override { return "ImageView"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void replaceImages() override;
    void updateRenderers(RendererUpdate update) override;
    void updateFlippedX() override;
    void updateFlippedY() override;
    void copySpecialProperties(Widget *model) override;

private:
    void fit();

    ImageRenderer m_image;
};

} // namespace orvel2d::ui
