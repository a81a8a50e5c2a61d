/*
 * Gives an image view its props from a layout file: the scale-9 switch, then what counts only with
 * it on, and the picture last.
 */
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::ImageView;

static constexpr Key kPicture{"fileNameData", kIfPresent, &ImageView::loadTexture};
// With a default for each form the insets are set in either, found or not.
static constexpr Key kCapInsets{"capInsets", ByForm{CCRect(0, 0, 1, 1), CCRectZero}, &ImageView::setCapInsets};
static constexpr Key kScale9Size{"scale9", CCSize(80, 80), &ImageView::setSize};

void setOwnProps(ImageView &view, const LayoutOptions &options) {
    view.setScale9Enabled(options.get("scale9Enable", false));
    if (view.isScale9Enabled()) {
        kCapInsets.read(options, view);
        if (!options.isBinary()) // there the common width and height hold
            kScale9Size.read(options, view);
    }
    kPicture.read(options, view);
}

} // namespace orvel2d::extension
