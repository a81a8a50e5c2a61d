#pragma once

#include "extensions/Studio/GUI/ImageRenderer.h"

namespace orvel2d {
class CCLayerColor;
class CCLayerGradient;
} // namespace orvel2d

namespace orvel2d::ui {

enum class LayoutType : int { absolute, linearVertical, linearHorizontal, relative };
enum class LayoutClippingType : int { stencil, scissor };
enum class LayoutBackGroundColorType : int { none, solid, gradient };

// The container: root of every screen's tree, and base of lists, pages and scroll views. It may have a background and
// clip what is in it, and it can place its widgets by their layout parameters. That happens at the next draw after
// something has changed.
//
// Other than a plain widget's, its own coordinates begin at its lower left corner, whatever its anchor point.
class Layout : public Widget {
public:
    Layout();
    ~Layout() override;

    static Layout *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    // Background
    void setBackGroundColorType(LayoutBackGroundColorType type);
    void setBackGroundColor(const ccColor3B &color);
    void setBackGroundGradientColors(const ccColor3B &start, const ccColor3B &end);
    void setBackGroundColorOpacity(std::uint8_t opacity);
    void setBackGroundColorVector(const CCPoint &vector);
    void setBackGroundImage(const char *name, TextureResType type = TextureResType::file);
    void setBackGroundImageScale9Enabled(bool enabled);
    bool isBackGroundImageScale9Enabled() const { return m_imageScale9Enabled; }
    void setBackGroundImageCapInsets(const CCRect &insets) { m_image.setCapInsets(insets); }
    void setBackGroundImageColor(const ccColor3B &color);
    void setBackGroundImageOpacity(std::uint8_t opacity);

    // Clipping. A `stencil` has the sides of a turned or slanted container; a `scissor` is always upright.
    virtual void setClippingEnabled(bool enabled) { m_clippingEnabled = enabled; }
    virtual bool isClippingEnabled() const { return m_clippingEnabled; }
    void setClippingType(LayoutClippingType type) { m_clippingType = type; }
    CCRect getClippingRect(); // in scene coordinates

    // Placement
    virtual void setLayoutType(LayoutType type);
    virtual LayoutType getLayoutType() const { return m_layoutType; }
    virtual void doLayout();

    using Widget::addChild;
    void addChild(CCNode *child, int z, int tag) override;
    using Widget::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void sortAllChildren() override;
    bool hitTest(const CCPoint &scenePoint) override;
    const char *getDescription() const override { return "Layout"; }
    void onEnter() override;
    void visit() override;

protected:
    void onSizeChanged() override;
    void copySpecialProperties(Widget *model) override;

    bool m_layoutDirty = true;

private:
    void supplyLayoutParameterToChild(Widget *child) const;
    void layOutVertically();
    void layOutHorizontally();
    void layOutRelatively();
    bool placeRelatively(Widget *child, bool besideSiblings);
    void makeBackGroundImage();
    void fitBackGroundImage();
    void stencilClippingVisit();
    void scissorClippingVisit();

    LayoutType m_layoutType = LayoutType::absolute;
    bool m_clippingEnabled = false;
    LayoutClippingType m_clippingType = LayoutClippingType::stencil;

    // Both layers and the picture are renderers and live by being in the tree.
    LayoutBackGroundColorType m_colorType = LayoutBackGroundColorType::none;
    CCLayerColor *m_colorLayer = nullptr;
    CCLayerGradient *m_gradientLayer = nullptr;
    ccColor3B m_solidColor = ccWHITE;
    ccColor3B m_gradientStartColor = ccWHITE;
    ccColor3B m_gradientEndColor = ccWHITE;
    CCPoint m_gradientVector{0, -1};
    std::uint8_t m_colorOpacity = 255;
    ImageRenderer m_image;
    bool m_imageScale9Enabled = false;
    ccColor3B m_imageColor = ccWHITE;
    std::uint8_t m_imageOpacity = 255;
};

} // namespace orvel2d::ui
