/*
 * Turns a list of text, picture and node elements into renderers laid out in lines. Changes just
 * set m_formatDirty; the next visit() runs formatText(), which gathers renderers in m_lines, and
 * placeRenderers() then hands them to m_container and empties the lines. With m_ignoreSize
 * everything goes on one line that sets the widget's size. Otherwise lines break at the width of
 * m_customSize, and m_spaceLeft tracks what the current one still has free.
 */
#include "extensions/Studio/GUI/RichText.h"

#include "engine/base/CCArray.h"
#include "engine/files/textEncoding.h"
#include "engine/labels/CCLabelTTF.h"
#include "engine/nodes/CCSprite.h"

#include <algorithm>
#include <string_view>

namespace orvel2d::ui {

namespace {

constexpr int kRendererZ = 1;
constexpr int kTagsOfALine = 10;
constexpr int kLongestRun = 160; // characters: no line holds more, and a longer picture may be too large for the GL

// A label takes a size only after it was made, and draws nothing while it is empty.
CCLabelTTF *createLabel(std::string_view text, float fontSize) {
    CCLabelTTF *label = CCLabelTTF::create();
    label->setFontSize(fontSize);
    // The view may end in the middle of a longer text without a terminating zero, hence the copy.
    label->setString(std::string(text).c_str());
    return label;
}

// Where a line of the text may end, near a place in it: a word in Latin letters stays whole, and a space goes before
// the break.
std::size_t lineEndNear(std::string_view text, std::size_t place) {
    // Bytes of longer UTF-8 characters fail this test whether char is signed or not, so a line may
    // break between any two such characters. The place itself must be the start of a character.
    const auto isInWord = [text](std::size_t i) { return text[i] > ' ' && text[i] < 0x7F; };
    while (place < text.size() && text[place] == ' ')
        ++place;
    // In "hello world" place 8 goes back to 6, the start of "world", and place 5 has moved on to 6
    // over the space. A single word goes back to 0, which the caller has to handle.
    while (place > 0 && place < text.size() && isInWord(place - 1) && isInWord(place))
        --place;
    return place;
}

void dress(CCNode *renderer, const ccColor3B &color, std::uint8_t opacity) {
    // A node without this protocol keeps its own colour and opacity.
    if (auto *colored = dynamic_cast<CCRGBAProtocol *>(renderer)) {
        colored->setColor(color);
        colored->setOpacity(opacity);
    }
}

} // namespace

// Elements

bool RichElement::init(int tag, const ccColor3B &color, std::uint8_t opacity) {
    m_tag = tag;
    m_color = color;
    m_opacity = opacity;
    return true;
}

RichElementText *RichElementText::create(int tag, bool endsLine, const ccColor3B &color, std::uint8_t opacity,
                                         const char *text, const char *fontName, float fontSize) {
    using Init =
        bool (RichElementText::*)(int, bool, const ccColor3B &, std::uint8_t, const char *, const char *, float);
    // init() is overloaded, so the pointer type has to name the one that is meant.
    return createWith<RichElementText, Init>(&RichElementText::init, tag, endsLine, color, opacity, text, fontName,
                                             fontSize);
}

bool RichElementText::init(int tag, const ccColor3B &color, std::uint8_t opacity, const char *text,
                           const char *fontName, float fontSize) {
    return init(tag, false, color, opacity, text, fontName, fontSize);
}

bool RichElementText::init(int tag, bool endsLine, const ccColor3B &color, std::uint8_t opacity, const char *text,
                           const char *fontName, float fontSize) {
    m_text = text;
    m_fontSize = fontSize;
    m_endsLine = endsLine;
    return RichElement::init(tag, color, opacity);
}

RichElementImage *RichElementImage::create(int tag, const ccColor3B &color, std::uint8_t opacity,
                                           const char *filePath) {
    using Init = bool (RichElementImage::*)(int, const ccColor3B &, std::uint8_t, const char *);
    return createWith<RichElementImage, Init>(&RichElementImage::init, tag, color, opacity, filePath);
}

bool RichElementImage::init(int tag, const ccColor3B &color, std::uint8_t opacity, const char *filePath) {
    m_filePath = filePath;
    return RichElement::init(tag, color, opacity);
}

RichElementCustomNode *RichElementCustomNode::create(int tag, const ccColor3B &color, std::uint8_t opacity,
                                                     CCNode *node) {
    using Init = bool (RichElementCustomNode::*)(int, const ccColor3B &, std::uint8_t, CCNode *);
    return createWith<RichElementCustomNode, Init>(&RichElementCustomNode::init, tag, color, opacity, node);
}

bool RichElementCustomNode::init(int tag, const ccColor3B &color, std::uint8_t opacity, CCNode *node) {
    m_node = node;
    return RichElement::init(tag, color, opacity);
}

// The text

RichText *RichText::create() {
    return createObject<RichText>();
}

bool RichText::init() {
    m_elements = CCArray::create();
    return Widget::init();
}

void RichText::initRenderer() {
    m_container = CCNode::create();
    m_container->setAnchorPoint(CCPoint(0.5f, 0.5f));
    addRenderer(m_container, 0);
}

void RichText::pushBackElement(RichElement *element) {
    m_elements->addObject(element);
    m_formatDirty = true;
}

void RichText::removeAllElements() {
    m_elements->removeAllObjects();
    m_formatDirty = true;
}

void RichText::setAnchorPoint(const CCPoint &anchor) {
    Widget::setAnchorPoint(anchor);
    // The container has to turn about the same point as the widget: with (0, 1) the text hangs
    // down and to the right of the container's position.
    m_container->setAnchorPoint(anchor);
}

// This is the size of the last layout; after a change the old one holds until formatText() has
// run.
const CCSize &RichText::getContentSize() const {
    return m_container->getContentSize();
}

void RichText::ignoreContentAdaptWithSize(bool ignore) {
    if (ignore == m_ignoreSize)
        return;
    // The switch goes between one unbroken line and lines cut to a width, so the pieces must be
    // made anew.
    m_formatDirty = true;
    Widget::ignoreContentAdaptWithSize(ignore);
}

void RichText::visit() {
    if (!m_enabled)
        return;
    // Runs before the base draws, so that new renderers appear in this very frame. A disabled text
    // isn't laid out and stays dirty until it is enabled.
    formatText();
    Widget::visit();
}

// Layout

void RichText::formatText() {
    if (!std::exchange(m_formatDirty, false))
        return;
    // Also takes custom nodes off the container. They are used again as they are, and a node must
    // have no parent when it is added.
    m_container->removeAllChildren();
    // appendToLine() writes to the last line, so there has to be one from the start.
    startNewLine();
    for (const RichElement *element : m_elements->as<RichElement>()) {
        if (!m_ignoreSize && element->m_type == RichElement::Type::text) {
            layoutTextRun(static_cast<const RichElementText &>(*element));
            continue;
        }
        CCNode *renderer = createRenderer(*element);
        // A picture that can't be loaded gives no sprite; its element is passed over.
        if (!renderer)
            continue;
        if (m_ignoreSize) {
            dress(renderer, element->m_color, element->m_opacity);
            appendToLine(renderer);
        } else {
            layoutNode(renderer);
        }
    }
    placeRenderers();
}

CCNode *RichText::createRenderer(const RichElement &element) const {
    switch (element.m_type) {
    case RichElement::Type::text: {
        const auto &run = static_cast<const RichElementText &>(element);
        return createLabel(run.m_text, run.m_fontSize);
    }
    case RichElement::Type::image:
        return CCSprite::create(static_cast<const RichElementImage &>(element).m_filePath.c_str());
    case RichElement::Type::customNode:
        return static_cast<const RichElementCustomNode &>(element).m_node;
    }
    return nullptr;
}

void RichText::startNewLine() {
    m_lines.emplace_back();
    m_spaceLeft = m_customSize.width;
}

void RichText::appendToLine(CCNode *renderer) {
    m_lines.back().emplace_back(renderer);
}

// What doesn't fit goes on with the next line. How much fits is taken from the run's mean width of a character.
void RichText::layoutTextRun(const RichElementText &element) {
    const auto createPiece = [&](std::string_view text) {
        CCLabelTTF *label = createLabel(text, element.m_fontSize);
        dress(label, element.m_color, element.m_opacity);
        return label;
    };
    for (std::string_view rest = element.m_text;;) {
        // A text of 400 characters is taken in runs of 160, 160 and 80, which go on in the same
        // line as long as they fit.
        const std::string_view run = utf8Substring(rest, 0, kLongestRun);
        CCLabelTTF *label = createPiece(run);
        float width = label->getContentSize().width;
        // The last piece of such an element claims the rest of the line. That leaves no space, so
        // whatever has a width after it starts a new line.
        if (element.m_endsLine && run.size() == rest.size())
            width = std::max(width, m_spaceLeft);
        // An empty run has nothing to show, and the division below needs a width.
        if (width <= 0)
            return;
        m_spaceLeft -= width;
        std::size_t end = run.size();
        if (m_spaceLeft >= 0) {
            appendToLine(label);
        } else {
            // A run of 20 characters, 200 wide, with 150 free oversteps by 50 / 200 = 0.25, so 15
            // characters are kept. After a node wider than its line the space was negative already
            // and the share passes 1, hence the lower limit of 0.
            const float overstep = -m_spaceLeft / width;
            const int keep = std::max(0, static_cast<int>(countUtf8Chars(run) * (1 - overstep)));
            // utf8Substring() turns the number of characters into a place in bytes: five
            // characters of three bytes each end at 15.
            end = lineEndNear(run, utf8Substring(run, 0, keep).size());
            // If the line holds something already, end stays 0 and the word is tried again on a
            // new line. On an empty line at least one character is taken, without which the loop
            // would not end.
            if (end == 0 && m_lines.back().empty()) // a word longer than the line, which takes one letter at least
                end = utf8Substring(run, 0, std::max(1, keep)).size();
            if (end > 0)
                appendToLine(createPiece(run.substr(0, end)));
        }
        rest.remove_prefix(end);
        if (rest.empty())
            return;
        // A cut run leaves the space negative even though its first part fitted. If the text ended
        // with it, the return above keeps that value, and the next element begins the new line.
        if (m_spaceLeft < 0)
            startNewLine();
    }
}

void RichText::layoutNode(CCNode *node) {
    const float width = node->getContentSize().width;
    m_spaceLeft -= width;
    if (m_spaceLeft < 0) {
        startNewLine();
        // Counted from the full width again: a node 50 wide that finds 30 free in a line of 200
        // leaves 150 on the next. One wider than a whole line is placed all the same.
        m_spaceLeft -= width;
    }
    appendToLine(node);
}

void RichText::placeRenderers() {
    float longest = 0;
    // Lines are stacked from the top down: in a height of 100, lines of 20 and 30 have their
    // bottoms at 80 and 50. Their renderers stand on that bottom, the tallest one setting the
    // height.
    float bottom = m_ignoreSize ? 0 : m_customSize.height;
    float height = 0;
    for (std::size_t i = 0; i < m_lines.size(); ++i) {
        height = 0;
        for (const CCNode *renderer : m_lines[i])
            height = std::max(height, renderer->getContentSize().height);
        if (!m_ignoreSize)
            bottom -= height;
        float x = 0;
        for (std::size_t j = 0; j < m_lines[i].size(); ++j) {
            CCNode *renderer = m_lines[i][j];
            renderer->setAnchorPoint(CCPointZero);
            renderer->setPosition(CCPoint(x, bottom));
            // The tag is made of line and place, both from 0: the third piece of the second line
            // gets 12.
            m_container->addChild(renderer, kRendererZ, static_cast<int>(i * kTagsOfALine + j));
            x += renderer->getContentSize().width;
        }
        longest = std::max(longest, x);
    }
    // The next layout adds its lines from the front again, so old ones must not remain.
    m_lines.clear();
    m_container->setContentSize(m_ignoreSize ? CCSize(longest, height) : m_size);
    // getContentSize() reads the container, whose size therefore has to be set first.
    m_size = m_ignoreSize ? getContentSize() : m_customSize;
}

} // namespace orvel2d::ui
