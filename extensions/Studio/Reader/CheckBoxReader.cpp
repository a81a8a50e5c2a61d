/*
 * Loads the pictures of a check box from a layout file: setOwnProps hands the table to readKeys,
 * which goes through it row by row.
 */
#include "extensions/Studio/GUI/CheckBox.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetReaders.h"

namespace orvel2d::extension {

using ui::CheckBox;

// A row whose path is empty calls no setter, so that picture stays as it was.
static constexpr std::tuple kKeys{
    Key{"backGroundBoxData", kIfPresent, &CheckBox::loadTextureBackGround},
    Key{"backGroundBoxSelectedData", kIfPresent, &CheckBox::loadTextureBackGroundSelected},
    Key{"frontCrossData", kIfPresent, &CheckBox::loadTextureFrontCross},
    Key{"backGroundBoxDisabledData", kIfPresent, &CheckBox::loadTextureBackGroundDisabled},
    Key{"frontCrossDisabledData", kIfPresent, &CheckBox::loadTextureFrontCrossDisabled},
};

void setOwnProps(CheckBox &box, const LayoutOptions &options) {
    readKeys(kKeys, options, box);
}

} // namespace orvel2d::extension
