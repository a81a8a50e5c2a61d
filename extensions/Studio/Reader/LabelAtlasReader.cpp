#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

// All keys belong to the character map: they count only with a file of its own.
void setOwnProps(ui::LabelAtlas &label, const LayoutOptions &options) {
    const ResourcePath map = options.getObject("charMapFileData").getResourcePath();
    if (map.type != ui::TextureResType::file)
        return;
    const bool isBinary = options.isBinary();
    const auto cell = [&](const char *key, float usual) { return int(options.get(key, isBinary ? 0 : usual)); };
    label.setProperty(options.get("stringValue", isBinary ? "" : "0123456789"), map.path, cell("itemWidth", 24),
                      cell("itemHeight", 32), options.get("startCharMap", ""));
}

} // namespace orvel2d::extension
