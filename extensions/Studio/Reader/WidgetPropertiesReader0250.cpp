/*
 * Builds the widgets of older layout files. createGUI finds the class name in a table and calls
 * the make function of that kind, which creates the widget and applies the basic options, those of
 * the kind, the look and the colour, in this order. The options of a kind are set by the overloads
 * of setOlderProps, from tables of keys, from loadPictures for the pictures, and from single calls
 * where one value depends on another. Switches such as scale 9 are set first and then asked back
 * from the widget, to decide whether the keys that belong to them are read.
 */
#include "engine/director/CCDirector.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/CheckBox.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/GUI/LabelBMFont.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "extensions/Studio/GUI/ScrollView.h"
#include "extensions/Studio/GUI/Slider.h"
#include "extensions/Studio/GUI/TextField.h"
#include "extensions/Studio/Reader/GUIReader.h"
#include "extensions/Studio/Reader/LayoutKeys.h"
#include "extensions/Studio/Reader/WidgetPropertiesReader.h"
#include "extensions/Studio/Reader/WidgetReader.h"

#include <algorithm>
#include <string_view>

namespace orvel2d::extension {

using namespace ui;

namespace {

// Pictures are plain names: of files beside the layout, or of sprite frames in a widget that uses merged textures.
template <class Widget>
struct Picture {
    // The option that holds the plain name of the picture.
    const char *key;
    void (Widget::*load)(const char *, TextureResType);
};

// An empty name stays empty; otherwise a missing picture would turn into the path of the folder.
std::string fileBeside(const std::string &name) {
    return name.empty() ? name : GUIReader::shareReader()->getFilePath() + name;
}

template <class Widget>
void loadPictures(Widget &widget, const LayoutOptions &options, std::initializer_list<Picture<Widget>> pictures) {
    // One switch counts for all pictures of a widget. With it "ok.png" is passed on as the name of
    // a frame, without it as a file with the reader's path in front.
    const bool areFrames = options.get("useMergedTexture", false);
    for (const auto &[key, load] : pictures) {
        // A missing key doesn't skip the call: the widget's load method then gets an empty name.
        // The text it gets is a temporary that lives only until the call returns.
        const std::string name = options.get(key, "");
        (widget.*load)((areFrames ? name : fileBeside(name)).c_str(),
                       areFrames ? TextureResType::spriteFrame : TextureResType::file);
    }
}

// Other than in newer files, most of what is missing here is 0, or stays as it is.

void setOlderProps(Button &button, const LayoutOptions &options) {
    // A size has two keys in the file, so "scale9" stands for scale9Width and scale9Height.
    static constexpr std::tuple kScale9Keys{
        Key{"capInsets", CCRectZero, &Button::setCapInsets},
        Key{"scale9", kIfPresent, &Button::setSize},
    };
    static constexpr std::tuple kTitleKeys{
        Key{"textColor", ccWHITE, &Button::setTitleColor},
        Key{"fontSize", kIfPresent, &setFontSizeOf<Button>},
        Key{"fontName", kIfPresent, &Button::setTitleFontName},
        Key{"text", kIfPresent, &Button::setTitleText},
    };
    button.setScale9Enabled(options.get("scale9Enable", false));
    loadPictures(button, options,
                 {{"normal", &Button::loadTextureNormal},
                  {"pressed", &Button::loadTexturePressed},
                  {"disabled", &Button::loadTextureDisabled}});
    // Without scale 9 the button ignores both the insets and the size given for it.
    if (button.isScale9Enabled())
        readKeys(kScale9Keys, options, button);
    readKeys(kTitleKeys, options, button);
}

// A check box has no options of its own but its five pictures, and each load method is called even
// where the file names none.
void setOlderProps(CheckBox &box, const LayoutOptions &options) {
    loadPictures(box, options,
                 {{"backGroundBox", &CheckBox::loadTextureBackGround},
                  {"backGroundBoxSelected", &CheckBox::loadTextureBackGroundSelected},
                  {"frontCross", &CheckBox::loadTextureFrontCross},
                  {"backGroundBoxDisabled", &CheckBox::loadTextureBackGroundDisabled},
                  {"frontCrossDisabled", &CheckBox::loadTextureFrontCrossDisabled}});
}

void setOlderProps(ImageView &view, const LayoutOptions &options) {
    static constexpr std::tuple kScale9Keys{
        Key{"scale9", kIfPresent, &ImageView::setSize},
        Key{"capInsets", CCRectZero, &ImageView::setCapInsets},
    };
    view.setScale9Enabled(options.get("scale9Enable", false));
    loadPictures(view, options, {{"fileName", &ImageView::loadTexture}});
    // The switch was set before the picture was loaded; size and insets follow only when it is on.
    if (view.isScale9Enabled())
        readKeys(kScale9Keys, options, view);
}

void setOlderProps(Label &label, const LayoutOptions &options) {
    // The plus before the lambda turns it into a plain function pointer. A missing text clears the
    // label, while a missing size, font or alignment leaves it as it was.
    static constexpr std::tuple kKeys{
        Key{"touchScaleEnable", false, &Label::setTouchScaleChangeEnabled},
        Key{"fontSize", kIfPresent, &setFontSizeOf<Label>},
        Key{"fontName", kIfPresent, &Label::setFontName},
        Key{"area", kIfPresent, &Label::setTextAreaSize},
        Key{"hAlignment", kIfPresent, &Label::setTextHorizontalAlignment},
        Key{"vAlignment", kIfPresent, &Label::setTextVerticalAlignment},
        Key{"text", "", +[](Label &label, const std::string &text) { label.setText(text); }},
    };
    readKeys(kKeys, options, label);
}

void setOlderProps(LabelAtlas &label, const LayoutOptions &options) {
    const std::string map = fileBeside(options.get("charMapFile", ""));
    // All or nothing: if one of the four keys or the map file is missing, the label keeps what
    // create and the basic options gave it. A key that is there but null counts as present.
    const bool isWhole = options.has("stringValue") && options.has("itemWidth") && options.has("itemHeight") &&
                         options.has("startCharMap") && !map.empty();
    if (!isWhole)
        return;
    const auto inPoints = [&](const char *key) {
        // The cast drops the fraction: with a scale factor of 2, a width of 48 gives 24, and 25
        // gives 12.
        return static_cast<int>(options.get(key, 0.f) / CCDirector::sharedDirector()->getContentScaleFactor());
    };
    label.setProperty(options.get("stringValue", ""), map, inPoints("itemWidth"), inPoints("itemHeight"),
                      options.get("startCharMap", ""));
}

void setOlderProps(LabelBMFont &label, const LayoutOptions &options) {
    // The font file is set before the text that is to be shown with it.
    label.setFntFile(fileBeside(options.get("fileName", "")).c_str());
    label.setText(options.get("text", ""));
}

void setOlderProps(LoadingBar &bar, const LayoutOptions &options) {
    static constexpr std::tuple kKeys{
        Key{"direction", LoadingBarType::left, &LoadingBar::setDirection},
        Key{"percent", 0, &LoadingBar::setPercent},
    };
    // Neither scale 9 nor cap insets are read for a bar here.
    loadPictures(bar, options, {{"texture", &LoadingBar::loadTexture}});
    readKeys(kKeys, options, bar);
}

void setOlderProps(Slider &slider, const LayoutOptions &options) {
    // The switch has a key of its own here, unlike the scale9Enable of the other widgets.
    slider.setScale9Enabled(options.get("barTextureScale9Enable", false));
    loadPictures(slider, options,
                 {{"barFileName", &Slider::loadBarTexture},
                  {"progressBarFileName", &Slider::loadProgressBarTexture},
                  {"ballNormal", &Slider::loadSlidBallTextureNormal},
                  {"ballPressed", &Slider::loadSlidBallTexturePressed},
                  {"ballDisabled", &Slider::loadSlidBallTextureDisabled}});
    // The length counts only for a scale 9 slider whose file names a bar. If the length itself is
    // missing, the width becomes 0. The height is taken after the pictures were loaded.
    if (slider.isScale9Enabled() && options.has("barFileName"))
        slider.setSize(CCSize(options.get("length", 0.f), slider.getContentSize().height));
    slider.setPercent(options.get("percent", 0));
}

void setOlderProps(TextField &field, const LayoutOptions &options) {
    static constexpr std::tuple kKeys{
        Key{"placeHolder", kIfPresent, &TextField::setPlaceHolder},
        Key{"fontSize", kIfPresent, &setFontSizeOf<TextField>},
        Key{"fontName", kIfPresent, &TextField::setFontName},
        Key{"touchSize", kIfPresent, &TextField::setTouchSize},
        Key{"maxLengthEnable", false, &TextField::setMaxLengthEnabled},
        Key{"passwordEnable", false, &TextField::setPasswordEnabled},
    };
    readKeys(kKeys, options, field);
    // Asked after readKeys, which sets the switch. A limit that is on but has no maxLength becomes
    // 0.
    if (field.isMaxLengthEnabled())
        field.setMaxLength(options.get("maxLength", 0));
    if (field.isPasswordEnabled())
        field.setPasswordStyleText(options.get("passwordStyleText", ""));
    // Set last, after the limit and the password style, and cleared where the file has no text.
    field.setText(options.get("text", ""));
}

void setOlderProps(Layout &panel, const LayoutOptions &options) {
    static constexpr std::tuple kKeys{
        Key{"backGroundScale9Enable", false, &Layout::setBackGroundImageScale9Enabled},
        Key{"bgColor", ccBLACK, &Layout::setBackGroundColor},
        Key{"vector", CCPointZero, &Layout::setBackGroundColorVector},
        Key{"bgColorOpacity", 0, &Layout::setBackGroundColorOpacity},
        Key{"colorType", LayoutBackGroundColorType::none, &Layout::setBackGroundColorType},
    };
    readKeys(kKeys, options, panel);
    // One call takes both ends of the gradient, so they can't be entries of the table.
    panel.setBackGroundGradientColors(options.get("bgStartColor", ccBLACK), options.get("bgEndColor", ccBLACK));
    loadPictures(panel, options, {{"backGroundImage", &Layout::setBackGroundImage}});
    // The switch comes from the table above, so this can't move before readKeys.
    if (panel.isBackGroundImageScale9Enabled())
        panel.setBackGroundImageCapInsets(options.get("capInsets", CCRectZero));
    // Scroll views come here through their own overload. The cast sees the real class behind the
    // reference, so their clipAble is never read.
    if (!dynamic_cast<ScrollView *>(&panel)) // which always clips
        panel.setClippingEnabled(options.get("clipAble", false));
}

void setOlderProps(ScrollView &view, const LayoutOptions &options) {
    static constexpr std::tuple kKeys{
        Key{"inner", CCSizeZero, &ScrollView::setInnerContainerSize},
        Key{"direction", ScrollDirection::none, &ScrollView::setDirection},
        Key{"bounceEnable", false, &ScrollView::setBounceEnabled},
    };
    // The cast picks the overload for panels. Without it this function would call itself without
    // end.
    setOlderProps(static_cast<Layout &>(view), options);
    readKeys(kKeys, options, view);
}

template <class Kind>
Widget *make(const LayoutOptions &options) {
    Kind *widget = Kind::create();
    WidgetReader::setBasicProps(*widget, options);
    // The overload is picked by the type of Kind at compile time, so each class in the table needs
    // one that accepts it.
    setOlderProps(*widget, options);
    WidgetReader::setLookProps(*widget, options);
    // Comes last and so replaces a colour set before. With only colorR in the file, at 10, the
    // colour is 10, 255, 255.
    widget->setColor(options.get("color", ccWHITE)); // here each part of it counts by itself
    return widget;
}

struct Class {
    std::string_view name;
    // Points to the make function for one kind of widget.
    Widget *(*make)(const LayoutOptions &options);
};

// Several names can share one kind: TextArea makes a Label, and DragPanel a ScrollView. Names must
// match exactly, including upper and lower case.
constexpr Class kClasses[] = {
    {"Button", &make<Button>},           {"CheckBox", &make<CheckBox>},     {"Label", &make<Label>},
    {"LabelAtlas", &make<LabelAtlas>},   {"LoadingBar", &make<LoadingBar>}, {"ScrollView", &make<ScrollView>},
    {"TextArea", &make<Label>},          {"TextButton", &make<Button>},     {"TextField", &make<TextField>},
    {"ImageView", &make<ImageView>},     {"Panel", &make<Layout>},          {"Slider", &make<Slider>},
    {"LabelBMFont", &make<LabelBMFont>}, {"DragPanel", &make<ScrollView>},
};

} // namespace

Widget *WidgetPropertiesReader0250::createGUI(const LayoutOptions &node) const {
    // A node without a class name gives "", which is not in the table, and so ends in null.
    const std::string_view className = node.get("classname", "");
    const auto *kind = std::ranges::find(kClasses, className, &Class::name);
    // If the node has no options, a binary file still gives a widget, set up from the fallbacks.
    return kind != std::end(kClasses) ? kind->make(node.getObject("options")) : nullptr;
}

} // namespace orvel2d::extension
