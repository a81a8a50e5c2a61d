/*
 * Lets the player set the volumes of music and effects with two sliders. The sliders take their
 * places from the stored volumes on entry, each move sets a volume at once, and the settings are
 * written when the popup leaves the stage.
 */
#include "Classes/UI/Menu/CSettingLayer.h"

#include "Classes/Common/ClientSettings.h"
#include "Classes/Game/CSoundManager.h"
#include "Classes/Game/TouchPriorities.h"

using namespace orvel2d;

namespace Dunmarrow {

bool CSettingLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/shezhilayer.json", kSecondPopupPriority))
        return false;
    onTap("BtnOk", [this] { close(); });
    onTap("BtnClose", [this] { close(); });
    m_music = addSlider({455, 730});
    m_effects = addSlider({455, 598});
    return true;
}

ui::Slider *CSettingLayer::addSlider(const CCPoint &position) {
    constexpr char kBall[] = "json/texture/pic/pic_shezhi_006.png";
    ui::Slider *slider = ui::Slider::create();
    slider->setTouchEnabled(true);
    slider->loadBarTexture("json/texture/pic/pic_shezhi_007.png");
    slider->loadSlidBallTextures(kBall, kBall, "");
    slider->loadProgressBarTexture("json/texture/pic/pic_shezhi_008.png");
    slider->setPosition(position);
    slider->setZOrder(4);
    slider->addEventListenerSlider(this, sliderevent_selector(CSettingLayer::onSlide));
    // The layout keeps the slider alive from here on, and the members only point to it.
    m_layout->addChild(slider);
    return slider;
}

void CSettingLayer::onSlide(CCObject *slider, ui::SliderEventType) {
    // Both sliders share this handler, so the sender tells them apart.
    if (slider == m_music)
        SetMusicVolume(m_music->getPercent());
    else
        SetEffectVolume(m_effects->getPercent());
}

void CSettingLayer::onEnter() {
    CFilterLayer::onEnter();
    RefreshVolume();
}

void CSettingLayer::onExit() {
    // Written once on leaving, not at each step of a slide.
    writeMusicSettings();
    CFilterLayer::onExit();
}

void CSettingLayer::RefreshVolume() {
    m_music->setPercent(MusicVolume);
    m_effects->setPercent(EffectsVolume);
}

} // namespace Dunmarrow
