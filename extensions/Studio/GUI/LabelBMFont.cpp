#include "extensions/Studio/GUI/LabelBMFont.h"

#include "engine/labels/CCLabelBMFont.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("LabelBMFont", &LabelBMFont::createInstance);

constexpr int kTextZ = -1;

} // namespace

LabelBMFont *LabelBMFont::create() {
    return createObject<LabelBMFont>();
}

void LabelBMFont::initRenderer() {
    m_label = CCLabelBMFont::create();
    addRenderer(m_label, kTextZ);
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
    fitRenderer(m_label);
    setText(m_text.c_str());
}

void LabelBMFont::setText(const char *text) {
    if (!text)
        return;
    m_text = std::string(text);
    if (!m_fontLoaded)
        return;
    m_label->setString(m_text.c_str());
    fitRenderer(m_label);
}

void LabelBMFont::setAnchorPoint(const CCPoint &anchor) {
    Widget::setAnchorPoint(anchor);
    m_label->setAnchorPoint(anchor);
}

const CCSize &LabelBMFont::getContentSize() const {
    return m_label->getContentSize();
}

CCNode *LabelBMFont::getVirtualRenderer() {
    return m_label;
}

void LabelBMFont::onSizeChanged() {
    Widget::onSizeChanged();
    fitRenderer(m_label);
}

void LabelBMFont::updateRenderers(RendererUpdate update) {
    (this->*update)(m_label);
}

Widget *LabelBMFont::createCloneInstance() {
    return create();
}

void LabelBMFont::copySpecialProperties(Widget *model) {
    if (const auto *label = dynamic_cast<LabelBMFont *>(model)) {
        setFntFile(label->m_fontFile.c_str());
        setText(label->m_text.c_str());
    }
}

} // namespace orvel2d::ui
