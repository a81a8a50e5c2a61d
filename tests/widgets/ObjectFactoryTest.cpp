/*
 * Checks that widgets can be made from their names. createObject knows the current names,
 * createGUI also takes three older ones, and a name that neither knows gives null.
 */
#include "extensions/Studio/Reader/ObjectFactory.h"

#include "extensions/Studio/GUI/Button.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using orvel2d::extension::ObjectFactory;

TEST(ObjectFactory, makesEveryWidgetByItsName) {
    Stage stage;
    const ObjectFactory &factory = *ObjectFactory::getInstance();
    for (const char *name : {"Button", "CheckBox", "ImageView", "Label", "LabelAtlas", "LabelBMFont", "Layout",
                             "ListView", "LoadingBar", "PageView", "ScrollView", "Slider", "TextField"}) {
        // The cast yields null for a missing object as well as for one that is no widget, and the
        // assertion then ends the test before the pointer is used.
        const auto *widget = dynamic_cast<ui::Widget *>(factory.createObject(name));
        ASSERT_TRUE(widget) << name;
        EXPECT_STREQ(widget->getDescription(), name);
    }
    EXPECT_NE(factory.createObject("Button"), factory.createObject("Button"));
    const struct {
        const char *older, *name;
    } names[] = {{"Panel", "Layout"}, {"TextArea", "Label"}, {"TextButton", "Button"}};
    for (const auto &[older, name] : names) {
        EXPECT_STREQ(dynamic_cast<ui::Widget *>(factory.createGUI(older))->getDescription(), name);
        // Only createGUI translates the older names; createObject must keep refusing them.
        EXPECT_FALSE(factory.createObject(older));
    }
    for (const char *unknown : {"", "button", "Panel ", "DragPanel"})
        EXPECT_FALSE(factory.createGUI(unknown)) << unknown;
}

TEST(ObjectFactory, theFirstOfANameStays) {
    ObjectFactory *factory = ObjectFactory::getInstance();
    const ObjectFactory::TInfo first("Nothing", nullptr);
    // Offers the taken name again, now with a working creator. The first entry has none, so a null
    // below shows that it was not replaced.
    const ObjectFactory::TInfo second(
        "Nothing", +[] { return (new CCObject)->autorelease(); });
    EXPECT_FALSE(factory->createObject("Nothing"));
}
