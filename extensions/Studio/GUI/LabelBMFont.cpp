/*
 * Keeps a text and a font file name, makes a new label each time a font is set, and shows the text
 * once a font has loaded.
 */
#include "extensions/Studio/GUI/LabelBMFont.h"

#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("LabelBMFont", &LabelBMFont::createInstance);

} // namespace

LabelBMFont *LabelBMFont::create() {
    return createObject<LabelBMFont>();
}

void LabelBMFont::setFntFile(const char *file) {
    if (!file || !*file)
        return;
    m_fontFile = std::string(file);
    removeRenderer(m_label);
    initRenderer();
    m_fontLoaded = m_label->initWithString("", m_fontFile.c_str());
    updateAnchorPoint();
    updateTextureRGBA();
    fit();
    setText(m_text.c_str());
}

void LabelBMFont::setText(const char *text) {
    if (!text)
        return;
    // The temporary string copies the characters before m_text changes, which matters because
    // setFntFile passes m_text's own buffer.
    m_text = std::string(text);
    if (!m_fontLoaded)
        return;
    m_label->setString(m_text.c_str());
    fit();
}

void LabelBMFont::copySpecialProperties(Widget *model) {
    if (const auto *label = dynamic_cast<LabelBMFont *>(model)) {
        // An empty font name returns early here, and the text is then just handed to setText.
        setFntFile(label->m_fontFile.c_str());
        setText(label->m_text.c_str());
    }
}

} // namespace orvel2d::ui
