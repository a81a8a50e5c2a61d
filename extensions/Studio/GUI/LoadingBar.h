#pragma once

#include "extensions/Studio/GUI/Scale9Widget.h"

namespace orvel2d::ui {

enum class LoadingBarType : int { left, right }; // the end that it fills from

// A picture shown to a percentage of its length.
class LoadingBar : public Scale9Widget {
public:
    static LoadingBar *create();
    static CCObject *createInstance() { return create(); }

    void loadTexture(const char *name, TextureResType type = TextureResType::file); // whole until the next percentage
    void setDirection(LoadingBarType direction);
    LoadingBarType getDirection() const { return m_direction; }
    void setPercent(int percent); // ignored outside 0 to 100 and while the bar has no length
    int getPercent() const { return m_percent; }
    void setScale9Enabled(bool enabled) override;
    void setCapInsets(const CCRect &insets);

    const CCSize &getContentSize() const override { return m_bar.textureSize(); }
    CCNode *getVirtualRenderer() override { return m_bar.node(); }
    const char *getDescription() const override { return "LoadingBar"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void replaceImages() override;
    void updateRenderers(RendererUpdate update) override;
    void copySpecialProperties(Widget *model) override;

private:
    void turnBar();
    void placeBar();
    void barRendererScaleChangedWithSize();
    void setScale9Scale();

    ImageRenderer m_bar;
    LoadingBarType m_direction = LoadingBarType::left;
    int m_percent = 100;
    float m_totalLength = 0; // of the full bar
};

} // namespace orvel2d::ui
