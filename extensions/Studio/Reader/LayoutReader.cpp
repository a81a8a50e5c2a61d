/*
 * Sets what a panel has beyond other widgets: its background colours and picture, clipping and the
 * kind of layout. The colours come first, with fallbacks that depend on the form of the file and
 * the class of the panel; then the table of keys is read, and last come the cap insets and the
 * picture. The insets depend on a flag that the table sets, so the table must be read before them.
 */
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/Studio/GUI/PageView.h"
#include "extensions/Studio/Reader/GUIReader.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::Layout;

namespace {

constexpr std::tuple kKeys{
    Key{"clipAble", false, &Layout::setClippingEnabled},
    Key{"backGroundScale9Enable", false, &Layout::setBackGroundImageScale9Enabled},
    Key{"vector", ByForm{CCPoint(0, -0.5f), CCPointZero}, &Layout::setBackGroundColorVector},
    Key{"bgColorOpacity", ByForm{100, 0}, &Layout::setBackGroundColorOpacity},
    Key{"colorType", ByForm{ui::LayoutBackGroundColorType::solid, ui::LayoutBackGroundColorType::none},
        &Layout::setBackGroundColorType},
    Key{"color", ccWHITE, &Layout::setBackGroundImageColor},
    Key{"opacity", 255, &Layout::setBackGroundImageOpacity},
    Key{"layoutType", ui::LayoutType::absolute, &Layout::setLayoutType},
};

constexpr Key kCapInsets{"capInsets", ByForm{CCRect(0, 0, 1, 1), CCRectZero}, &Layout::setBackGroundImageCapInsets};

struct Colors {
    ccColor3B solid, gradientStart, gradientEnd;
};

// What a JSON file means that doesn't say its background's colours.
Colors usualColors(const Layout &panel) {
    // The first match counts, so a class must be asked for before any class it derives from.
    if (dynamic_cast<const ui::PageView *>(&panel))
        return {ccc3(150, 150, 100), ccWHITE, ccc3(255, 150, 100)};
    if (dynamic_cast<const ui::ListView *>(&panel))
        return {ccc3(150, 150, 255), ccWHITE, ccc3(150, 150, 255)};
    if (dynamic_cast<const ui::ScrollView *>(&panel))
        return {ccc3(255, 150, 100), ccWHITE, ccc3(255, 150, 100)};
    return {ccc3(150, 200, 255), ccWHITE, ccc3(150, 200, 255)};
}

} // namespace

void setOwnProps(Layout &panel, const LayoutOptions &options) {
    // A binary file that leaves out a part of a colour means 0 for it, whatever the class of the
    // panel.
    const Colors usual = options.isBinary() ? Colors{ccBLACK, ccBLACK, ccBLACK} : usualColors(panel);
    panel.setBackGroundColor(options.get("bgColor", usual.solid));
    // Both ends are set by one call, which is why they aren't entries of the table.
    panel.setBackGroundGradientColors(options.get("bgStartColor", usual.gradientStart),
                                      options.get("bgEndColor", usual.gradientEnd));
    readKeys(kKeys, options, panel);
    // The flag is asked back from the panel, where readKeys has just put it. Without scale 9 the
    // insets in the file are ignored.
    if (panel.isBackGroundImageScale9Enabled())
        kCapInsets.read(options, panel);

    // Other than the pictures of other widgets, this one lies beside the layout file, whatever its form.
    const std::string &folder = GUIReader::shareReader()->getFilePath();
    const ResourcePath image = options.getObject("backGroundImageData").getResourcePath(folder);
    // An empty path means that no picture is named, and the background image is left alone.
    if (!image.path.empty())
        panel.setBackGroundImage(image.path.c_str(), image.type);
}

} // namespace orvel2d::extension
