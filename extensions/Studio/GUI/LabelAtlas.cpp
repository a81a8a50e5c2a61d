/*
 * Shows a string through cells cut from a character picture, with a widget around an inner label.
 * LabelAtlas keeps its own copy of the text and picture settings, hands them to the UICCLabelAtlas
 * in m_label, and then updates anchor and fit. Until setProperty has given the label a picture,
 * setStringValue only stores its text. Copying replays the stored values through setProperty.
 */
#include "extensions/Studio/GUI/LabelAtlas.h"

#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("LabelAtlas", &LabelAtlas::createInstance);

} // namespace

UICCLabelAtlas *UICCLabelAtlas::create() {
    auto *label = new UICCLabelAtlas;
    label->autorelease();
    return label;
}

bool UICCLabelAtlas::setProperty(const std::string &text, const std::string &charMapFile, int itemWidth, int itemHeight,
                                 int startCharMap) {
    return initWithString(text.c_str(), charMapFile.c_str(), static_cast<unsigned>(itemWidth),
                          static_cast<unsigned>(itemHeight), static_cast<unsigned>(startCharMap));
}

void UICCLabelAtlas::updateDisplayedOpacity(std::uint8_t opacity) {
    setOpacity(opacity);
}

LabelAtlas *LabelAtlas::create() {
    return createObject<LabelAtlas>();
}

void LabelAtlas::setProperty(const std::string &text, const std::string &charMapFile, int itemWidth, int itemHeight,
                             const std::string &startCharMap) {
    m_text = text;
    m_charMapFile = charMapFile;
    m_itemWidth = itemWidth;
    m_itemHeight = itemHeight;
    m_startCharMap = startCharMap;
    // Only the first byte of the string counts, passed on as a number: "0" gives 48.
    m_label->setProperty(text, charMapFile, itemWidth, itemHeight, static_cast<signed char>(startCharMap.c_str()[0]));
    updateAnchorPoint();
    fit();
}

void LabelAtlas::setStringValue(const std::string &text) {
    // Stored before the check, so getStringValue and copies have the text even while the label
    // can't show it.
    m_text = text;
    if (!m_label->getTextureAtlas())
        return; // it has no characters yet
    m_label->setString(text.c_str());
    fit();
}

void LabelAtlas::copySpecialProperties(Widget *model) {
    if (const auto *label = dynamic_cast<LabelAtlas *>(model))
        setProperty(label->m_text, label->m_charMapFile, label->m_itemWidth, label->m_itemHeight,
                    label->m_startCharMap);
}

} // namespace orvel2d::ui
