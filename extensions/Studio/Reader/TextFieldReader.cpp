/*
 * Sets up a text field from its options. The table of common keys comes first, since it switches
 * the length limit and the password mode on or off; the values that belong to them follow, and the
 * text comes last.
 */
#include "extensions/Studio/GUI/TextField.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::TextField;

namespace {

constexpr std::tuple kKeys{
    Key{"placeHolder", "inputs words here", &TextField::setPlaceHolder},
    Key{"fontSize", 20, &setFontSizeOf<TextField>},
    Key{"fontName", kDefaultFontName, &TextField::setFontName},
    Key{"touchSize", kIfPresent, &TextField::setTouchSize},
    Key{"maxLengthEnable", false, &TextField::setMaxLengthEnabled},
    Key{"passwordEnable", false, &TextField::setPasswordEnabled},
};
constexpr Key kMaxLength{"maxLength", 10, &TextField::setMaxLength};
constexpr Key kPasswordStyle{"passwordStyleText", "*", &TextField::setPasswordStyleText};
constexpr Key kText{"text", "Text Field", &TextField::setText};

// Read for JSON files only; in a binary file these keys have no effect here.
constexpr std::tuple kJsonKeys{
    Key{"area", kIfPresent, &TextField::setTextAreaSize},
    Key{"hAlignment", kIfPresent, &TextField::setTextHorizontalAlignment},
    Key{"vAlignment", kIfPresent, &TextField::setTextVerticalAlignment},
};

} // namespace

void setOwnProps(TextField &field, const LayoutOptions &options) {
    readKeys(kKeys, options, field);
    // A JSON file's maxLength of 5 is ignored while maxLengthEnable is false; a binary file's is
    // set even then.
    if (options.isBinary() || field.isMaxLengthEnabled())
        kMaxLength.read(options, field);
    if (options.isBinary() || field.isPasswordEnabled())
        kPasswordStyle.read(options, field);
    if (!options.isBinary())
        readKeys(kJsonKeys, options, field);
    // By now the limit and the password style are in place for the text.
    kText.read(options, field);
}

} // namespace orvel2d::extension
