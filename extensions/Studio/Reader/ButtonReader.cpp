/*
 * Gives a button what a layout file says of it: setOwnProps settles the scale-9 props first, then
 * runs kKeys in row order.
 */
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
    Key{"fontSize", 14.f, &setFontSizeOf<Button>},
    Key{"fontName", kDefaultFontName, &Button::setTitleFontName},
    Key{"titleRise", 0.0f, &Button::setTitleRise},
    Key{"text", kIfPresent, &Button::setTitleText},
};

// Apart from kKeys because it counts only for a button with scale 9 on; a JSON file without it
// sets an empty rectangle.
static constexpr Key kCapInsets{"capInsets", CCRectZero, &Button::setCapInsets};

void setOwnProps(Button &button, const LayoutOptions &options) {
    button.setScale9Enabled(options.get("scale9Enable", false));
    if (button.isScale9Enabled()) {
        kCapInsets.read(options, button);
        // A JSON file without the two keeps the size that the button already has.
        if (options.isBinary() || options.has("scale9", {"Width", "Height"})) // a binary file that lacks them means 0
            button.setSize(options.get("scale9", CCSizeZero));
    }
    readKeys(kKeys, options, button);
}

} // namespace orvel2d::extension
