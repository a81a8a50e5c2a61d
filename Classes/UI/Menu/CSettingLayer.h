#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "extensions/Studio/GUI/Slider.h"

namespace Dunmarrow {

// The volumes of music and effects. They change under the finger, and stay when the popup closes.
class CSettingLayer : public CFilterLayer {
public:
    static CSettingLayer *create() { return orvel2d::createObject<CSettingLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void RefreshVolume();

private:
    orvel2d::ui::Slider *addSlider(const orvel2d::CCPoint &position);
    void onSlide(orvel2d::CCObject *slider, orvel2d::ui::SliderEventType event);

    orvel2d::ui::Slider *m_music = nullptr;
    orvel2d::ui::Slider *m_effects = nullptr;
};

} // namespace Dunmarrow
