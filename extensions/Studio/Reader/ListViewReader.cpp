/*
 * Sets the direction, gravity and item margin of a list from one table of keys, each with the
 * value that counts where the file doesn't give it.
 */
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::ListView;

static constexpr std::tuple kKeys{
    Key{"direction", ui::ScrollDirection::horizontal, &ListView::setDirection}, // a scroll view's is vertical
    Key{"gravity", ui::ListViewGravity::top, &ListView::setGravity},
    Key{"itemMargin", 0.f, &ListView::setItemsMargin},
};

void setOwnProps(ListView &list, const LayoutOptions &options) {
    readKeys(kKeys, options, list);
}

} // namespace orvel2d::extension
