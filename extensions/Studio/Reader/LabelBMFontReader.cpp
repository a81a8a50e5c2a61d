/*
 * Sets text and font of a bitmap-font label from a layout file, in the order of the table.
 */
#include "extensions/Studio/GUI/LabelBMFont.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::LabelBMFont;

static void setFont(LabelBMFont &label, const ResourcePath &font) {
    // setFntFile takes a bare path, so a font of another type is passed over.
    if (font.type == ui::TextureResType::file)
        label.setFntFile(font.path.c_str());
}

static constexpr std::tuple kKeys{
    Key{"text", "Text Label", &LabelBMFont::setText},
    Key{"fileNameData", kIfPresent, &setFont},
};

void setOwnProps(LabelBMFont &label, const LayoutOptions &options) {
    readKeys(kKeys, options, label);
}

} // namespace orvel2d::extension
