/*
 * Sets the size of the inner container, the direction and the bouncing of a scroll view from one
 * table of keys. The options it has as a panel are not read here.
 */
#include "extensions/Studio/GUI/ScrollView.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::ScrollView;

static constexpr std::tuple kKeys{
    Key{"inner", ByForm{CCSize(200, 200), CCSizeZero}, &ScrollView::setInnerContainerSize},
    Key{"direction", ui::ScrollDirection::vertical, &ScrollView::setDirection},
    Key{"bounceEnable", false, &ScrollView::setBounceEnabled},
};

void setOwnProps(ScrollView &view, const LayoutOptions &options) {
    readKeys(kKeys, options, view);
}

} // namespace orvel2d::extension
