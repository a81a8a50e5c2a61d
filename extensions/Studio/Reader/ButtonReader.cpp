#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::Button;

static constexpr std::tuple kKeys{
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
    button.setScale9Enabled(options.get("scale9Enable", false));
    if (button.isScale9Enabled())
        readKeys(kScale9Keys, options, button);
    readKeys(kKeys, options, button);
}

} // namespace orvel2d::extension
