/*
 * Fills a text label from a layout file: readKeys runs the table from top to bottom, so the text
 * comes after the font, area and alignment.
 */
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

#include <strings.h>

namespace orvel2d::extension {

using ui::Label;

// A font file lies with the pictures; other names are those of the system's fonts.
static void setFontName(Label &label, const std::string &name) {
    const std::size_t dot = name.rfind('.');
    // "Hei.TTF" becomes "json/Hei.TTF"; "Arial" has no dot and stays.
    const bool isFile = dot != std::string::npos && strcasecmp(name.c_str() + dot, ".ttf") == 0;
    label.setFontName(isFile ? "json/" + name : name);
}

// The + makes a plain function pointer of the lambda, the form from which TakenBy can tell the
// value's type. Font sizes above 300 are cut to 300 by setFontSizeOf.
static constexpr std::tuple kKeys{
    Key{"touchScaleEnable", false, &Label::setTouchScaleChangeEnabled},
    Key{"fontSize", 20, &setFontSizeOf<Label>},
    Key{"fontName", kDefaultFontName, &setFontName},
    Key{"area", kIfPresent, &Label::setTextAreaSize},
    Key{"hAlignment", kIfPresent, &Label::setTextHorizontalAlignment},
    Key{"vAlignment", kIfPresent, &Label::setTextVerticalAlignment},
    Key{"fitWidth", 0.0f, &Label::setFitWidth},
    Key{"text", "Text Label", +[](Label &label, const std::string &text) { label.setText(text); }},
};

void setOwnProps(Label &label, const LayoutOptions &options) {
    readKeys(kKeys, options, label);
}

} // namespace orvel2d::extension
