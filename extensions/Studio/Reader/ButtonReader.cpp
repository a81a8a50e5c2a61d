#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::Button;

static constexpr std::tuple kKeys{
    Key{"scale9Enable", false, &Button::setScale9Enabled},
    Key{"normalData", kIfPresent, &Button::loadTextureNormal},
    Key{"pressedData", kIfPresent, &Button::loadTexturePressed},
    Key{"disabledData", kIfPresent, &Button::loadTextureDisabled},
    Key{"textColor", ccWHITE, &Button::setTitleColor},
    Key{"fontSize", 14.f, &Button::setTitleFontSize},
    Key{"fontName", kDefaultFontName, &Button::setTitleFontName},
    Key{"text", kIfPresent, &Button::setTitleText},
};

static constexpr std::tuple kScale9Keys{
    Key{"capInsets", CCRectZero, &Button::setCapInsets},
    Key{"scale9", kIfPresent, &Button::setSize},
};

void setOwnProps(Button &button, const LayoutOptions &options) {
    readKeys(kKeys, options, button);
    if (button.isScale9Enabled())
        readKeys(kScale9Keys, options, button);
}

} // namespace orvel2d::extension
