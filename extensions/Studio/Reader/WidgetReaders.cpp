/*
 * Finds the reader for a widget in two ways. The static table names the readers for the object
 * factory, which is how createGUI asks first; when no reader has that name, readerByKind tests the
 * widget's dynamic type instead and ends at the plain WidgetReader.
 */
#include "extensions/Studio/Reader/WidgetReaders.h"

#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/CheckBox.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/GUI/LabelBMFont.h"
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "extensions/Studio/GUI/PageView.h"
#include "extensions/Studio/GUI/Slider.h"
#include "extensions/Studio/GUI/TextField.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::extension {

static const ObjectFactory::TInfo s_types[] = {
    {"WidgetReader", &WidgetReader::createInstance},
    {"ButtonReader", &ButtonReader::createInstance},
    {"CheckBoxReader", &CheckBoxReader::createInstance},
    {"ImageViewReader", &ImageViewReader::createInstance},
    {"LabelReader", &LabelReader::createInstance},
    {"LabelAtlasReader", &LabelAtlasReader::createInstance},
    {"LabelBMFontReader", &LabelBMFontReader::createInstance},
    {"LayoutReader", &LayoutReader::createInstance},
    {"ListViewReader", &ListViewReader::createInstance},
    {"LoadingBarReader", &LoadingBarReader::createInstance},
    {"PageViewReader", &PageViewReader::createInstance},
    {"ScrollViewReader", &ScrollViewReader::createInstance},
    {"SliderReader", &SliderReader::createInstance},
    {"TextFieldReader", &TextFieldReader::createInstance},
};

template <class First, class... Others>
static WidgetReader &firstReaderFor(const ui::Widget &widget) {
    if (dynamic_cast<const typename First::Kind *>(&widget))
        return *First::getInstance();
    // Each step drops the first reader. Without if constexpr the last one would ask for
    // firstReaderFor with no arguments, which does not compile.
    if constexpr (sizeof...(Others) > 0)
        return firstReaderFor<Others...>(widget);
    return *WidgetReader::getInstance();
}

WidgetReader &readerByKind(const ui::Widget &widget) {
    // The first match wins, so derived kinds stand before their bases: a ListView is also a
    // ScrollView and a Layout, and with LayoutReader in front its list and scroll keys would go
    // unread.
    return firstReaderFor<ButtonReader, CheckBoxReader, ImageViewReader, LabelReader, LabelAtlasReader,
                          LabelBMFontReader, LoadingBarReader, SliderReader, TextFieldReader, ListViewReader,
                          ScrollViewReader, LayoutReader>(widget);
}

} // namespace orvel2d::extension
