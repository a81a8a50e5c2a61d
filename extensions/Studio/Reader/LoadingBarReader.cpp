/*
 * Sets up a loading bar from its options: first scale 9 and its cap insets, then the texture,
 * direction and percentage from the table.
 */
#include "extensions/Studio/GUI/LoadingBar.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::LoadingBar;

static constexpr std::tuple kKeys{
    Key{"textureData", kIfPresent, &LoadingBar::loadTexture},
    Key{"direction", ui::LoadingBarType::left, &LoadingBar::setDirection},
    Key{"percent", ByForm{100, 0}, &LoadingBar::setPercent},
};

static constexpr Key kCapInsets{"capInsets", ByForm{CCRect(0, 0, 1, 1), CCRectZero}, &LoadingBar::setCapInsets};

void setOwnProps(LoadingBar &bar, const LayoutOptions &options) {
    bar.setScale9Enabled(options.get("scale9Enable", false));
    // The insets are read only for a bar with scale 9; otherwise the file's values are ignored.
    if (bar.isScale9Enabled())
        kCapInsets.read(options, bar);
    readKeys(kKeys, options, bar);
}

} // namespace orvel2d::extension
