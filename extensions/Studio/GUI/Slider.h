#pragma once

#include "extensions/Studio/GUI/Scale9Widget.h"

namespace orvel2d::ui {

enum class SliderEventType : int { percentChanged };

using SEL_SliderEvent = void (CCObject::*)(CCObject *, SliderEventType); // (the slider, the event)
#define sliderevent_selector(FUNCTION) static_cast<orvel2d::ui::SEL_SliderEvent>(&FUNCTION)

// A ball that the player drags along a bar, for a value from 0 to 100. Bar, progress and ball lie around the widget's
// position, whatever its anchor point.
class Slider : public Scale9Widget {
public:
    static Slider *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    void loadBarTexture(const char *name, TextureResType type = TextureResType::file);
    void loadProgressBarTexture(const char *name, TextureResType type = TextureResType::file);
    void loadSlidBallTextures(const char *normal, const char *pressed, const char *disabled,
                              TextureResType type = TextureResType::file);
    void loadSlidBallTextureNormal(const char *name, TextureResType type = TextureResType::file);
    void loadSlidBallTexturePressed(const char *name, TextureResType type = TextureResType::file);
    void loadSlidBallTextureDisabled(const char *name, TextureResType type = TextureResType::file);
    void setCapInsetsBarRenderer(const CCRect &insets) { m_bar.setCapInsets(insets); }
    void setCapInsetsProgressBarRenderer(const CCRect &insets) { m_progress.setCapInsets(insets); }

    void setPercent(int percent); // tells nobody
    int getPercent() const { return m_percent; }
    // Told of every touch and every move of the finger, whether or not the value has changed.
    void addEventListenerSlider(CCObject *target, SEL_SliderEvent selector) { m_listener.set(target, selector); }

    const CCSize &getContentSize() const override;
    bool onTouchBegan(CCTouch *touch, CCEvent *event) override;
    void onTouchMoved(CCTouch *touch, CCEvent *event) override;
    CCNode *getVirtualRenderer() override { return m_bar.node(); }
    const char *getDescription() const override { return "Slider"; }

protected:
    void onSizeChanged() override;
    void initRenderer() override;
    void replaceImages() override;
    void onPressStateChangedToNormal() override;
    void onPressStateChangedToPressed() override;
    void onPressStateChangedToDisabled() override;
    void updateRenderers(RendererUpdate update) override;
    void copySpecialProperties(Widget *model) override;

private:
    std::array<ImageRenderer *, 3> balls() { return {&m_ballNormal, &m_ballPressed, &m_ballDisabled}; }
    void loadBall(ImageRenderer &ball, const char *name, TextureResType type);
    void showOnlyBall(const ImageRenderer &ball);
    void fitBar();
    void fitProgress();
    void followFinger(const CCPoint &scenePoint);

    ImageRenderer m_bar;
    ImageRenderer m_progress;
    CCSize m_progressSize; // of all of it
    ImageRenderer m_ballNormal;
    ImageRenderer m_ballPressed;
    ImageRenderer m_ballDisabled;
    CCNode *m_ball = nullptr; // holds the three and is what moves
    float m_barLength = 0;
    int m_percent = 0;
    Listener<CCObject *, SliderEventType> m_listener;
};

} // namespace orvel2d::ui
