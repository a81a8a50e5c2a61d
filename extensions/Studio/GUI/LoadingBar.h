#pragma once

#include "extensions/Studio/GUI/ImageRenderer.h"

namespace orvel2d::ui {

enum class LoadingBarType : int { left, right }; // the end that it fills from

// A picture shown to a percentage of its length.
class LoadingBar : public Widget {
public:
    static LoadingBar *create();
    static CCObject *createInstance() { return create(); }

    void loadTexture(const char *name, TextureResType type = TextureResType::file); // whole until the next percentage
    void setDirection(LoadingBarType direction);
    LoadingBarType getDirection() const { return m_direction; }
    void setPercent(int percent); // ignored outside 0 to 100 and while the bar has no length
    int getPercent() const { return m_percent; }
    void setScale9Enabled(bool enabled); // the size is then the custom one
    bool isScale9Enabled() const { return m_scale9Enabled; }
    void setCapInsets(const CCRect &insets) { m_bar.setCapInsets(insets); }

    const CCSize &getContentSize() const override { return m_bar.textureSize(); }
    void ignoreContentAdaptWithSize(bool ignore) override;
    CCNode *getVirtualRenderer() override { return m_bar.node(); }
    const char *getDescription() const override { return "LoadingBar"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void updateTextureColor() override;
    void updateTextureOpacity() override;
    void updateTextureRGBA() override;
    Widget *createCloneInstance() override;
    void copySpecialProperties(Widget *model) override;

private:
    void makeBar();
    void turnBar();
    void placeBar();
    void barRendererScaleChangedWithSize();
    void setScale9Scale();

    ImageRenderer m_bar;
    LoadingBarType m_direction = LoadingBarType::left;
    int m_percent = 100;
    float m_totalLength = 0; // of the full bar
    bool m_scale9Enabled = false;
    bool m_previousIgnoreSize = true; // to return to when nine-slicing ends
};

} // namespace orvel2d::ui
