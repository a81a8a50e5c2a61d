/*
 * Sets up a slider from its options: the table gives scale 9, the pictures of bar and ball, and
 * the percentage, and a scale 9 slider then gets its length.
 */
#include "extensions/Studio/GUI/Slider.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::Slider;

static constexpr std::tuple kKeys{
    Key{"scale9Enable", false, &Slider::setScale9Enabled},
    Key{"barFileNameData", kIfPresent, &Slider::loadBarTexture},
    Key{"progressBarData", kIfPresent, &Slider::loadProgressBarTexture},
    Key{"ballNormalData", kIfPresent, &Slider::loadSlidBallTextureNormal},
    Key{"ballPressedData", kIfPresent, &Slider::loadSlidBallTexturePressed},
    Key{"ballDisabledData", kIfPresent, &Slider::loadSlidBallTextureDisabled},
    Key{"percent", 0, &Slider::setPercent},
};

// Changes the width only; the height is the one the slider has at this moment.
static void setLength(Slider &slider, float length) {
    slider.setSize(CCSize(length, slider.getContentSize().height));
}
static constexpr Key kLength{"length", ByForm{290.f, 0.f}, &setLength};

void setOwnProps(Slider &slider, const LayoutOptions &options) {
    readKeys(kKeys, options, slider);
    // Must follow readKeys, which sets the flag asked here.
    if (slider.isScale9Enabled())
        kLength.read(options, slider);
}

} // namespace orvel2d::extension
