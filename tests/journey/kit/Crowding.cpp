/*
 * Finds texts that are cut, squeezed, run over an edge or touch each other, and gives a sentence
 * for each case. crowdedTexts goes once through allShown, from the foremost node to the hindmost,
 * and collects the visible texts and the grounds they may stand on; the place in that order tells
 * what lies in front of what. Then, with all grounds known, it tests each text against its box,
 * its ground, the sides of the picture and the texts before it. Positions are compared in the
 * scene.
 */
#include "tests/journey/kit/Crowding.h"

#include "engine/base/CCArray.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/Layout.h"
#include "platform/TextPainter.h"
#include "tests/journey/kit/Sights.h"

using namespace orvel2d;
using ui::Widget;

namespace sights {

namespace {

struct Text {
    CCLabelTTF *label;
    CCNode *screen;
    CCRect ink;             // of its capitals and small letters, in the scene
    // An index and not a pointer, as the list of grounds still grows while texts are collected.
    std::size_t groundFrom; // of all grounds, the first behind it
};

// What texts stand on: a card, a button, a tag, or a picture that holds all of the text.
struct Ground {
    CCNode *screen;
    CCRect box;
    bool isPicture;
};

// The nearest node upwards that has a layout, the node itself included; null if there is none, and
// then its text is not looked at.
CCNode *screenOf(CCNode *node) {
    while (node && layoutOf(node).empty())
        node = node->getParent();
    return node;
}

CCLabelTTF *labelOf(CCNode *node) {
    if (auto *label = dynamic_cast<CCLabelTTF *>(node))
        return label;
    // The label that draws a widget's text is among the children of the plain node, so the call
    // names CCNode to get that list.
    CCArray *renderers = dynamic_cast<Widget *>(node) ? node->CCNode::getChildren() : nullptr;
    for (unsigned i = 0; renderers && i < renderers->count(); ++i)
        if (auto *label = dynamic_cast<CCLabelTTF *>(renderers->objectAtIndex(i)))
            return label;
    return nullptr;
}

CCSize needed(const CCLabelTTF &label, const CCSize &box) {
    const auto size = platform::TextPainter::measure(label.getString(), {label.getFontName(), int(label.getFontSize())},
                                                     {int(box.width), int(box.height)});
    return {float(size.width), float(size.height)};
}

CCRect inkOf(CCLabelTTF &label) {
    constexpr float kAboveCapitals = 0.22f, kBelowBaseline = 0.24f; // of the size
    const float size = label.getFontSize();
    const CCSize text = needed(label, label.getDimensions()), picture = label.getContentSize();
    // Alignment counts 0, 1, 2 from left to right: a text of 120 in a picture of 200 leaves 80,
    // and centred it begins at 80 * 1 / 2 = 40. Upright it counts from the top while y grows
    // upwards, hence the 1 minus.
    const float x = (picture.width - text.width) * float(label.getHorizontalAlignment()) / 2;
    const float y = (picture.height - text.height) * (1 - float(label.getVerticalAlignment()) / 2);
    return inScene(&label,
                   {x, y + size * kBelowBaseline, text.width, text.height - size * (kAboveCapitals + kBelowBaseline)});
}

bool contains(const CCRect &outer, const CCRect &inner) {
    return outer.getMinX() <= inner.getMinX() && outer.getMaxX() >= inner.getMaxX() &&
           outer.getMinY() <= inner.getMinY() && outer.getMaxY() >= inner.getMaxY();
}

CCPoint middleOf(const CCRect &box) {
    return box.origin + CCPoint(box.size.width, box.size.height) / 2;
}

// The smallest ground below its middle.
const Ground *groundOf(const Text &text, const std::vector<Ground> &grounds) {
    const Ground *found = nullptr;
    for (std::size_t i = text.groundFrom; i < grounds.size(); ++i) {
        const Ground &ground = grounds[i];
        // For a card or button the middle is enough, or a text that runs over its edge would lose
        // its ground and go unnoticed. A picture must hold it all.
        const bool isBelow =
            ground.isPicture ? contains(ground.box, text.ink) : ground.box.containsPoint(middleOf(text.ink));
        if (ground.screen == text.screen && isBelow &&
            (!found || ground.box.size.width * ground.box.size.height < found->box.size.width * found->box.size.height))
            found = &ground;
    }
    return found;
}

// What slides through a window, or has slid out of it, may be cut.
bool isInWindow(CCNode *node, const CCRect &ink) {
    for (CCNode *parent = node->getParent(); parent; parent = parent->getParent())
        if (auto *window = dynamic_cast<ui::Layout *>(parent);
            window && window->isClippingEnabled() && !contains(boxOf(window), ink))
            return false;
    return !listThatHides(node);
}

bool isCut(const CCLabelTTF &label) {
    const CCSize &box = label.getDimensions();
    // A height of 0 sets no limit to the measuring. If the text then needs more than within its
    // box, lines are missing.
    return box.height > 0 && needed(label, {box.width, 0}).height > needed(label, box).height;
}

bool isSqueezed(const CCLabelTTF &label) {
    // Only labels with a fixed width count; others may be scaled at will. The 0.99 leaves room for
    // rounding.
    return label.getDimensions().width > 0 && std::min(label.getScaleX(), label.getScaleY()) < 0.99f;
}

bool touch(const Text &one, const Text &other) {
    constexpr float kJoined = 1; // as "2/" and "5" are, which make one line
    const CCRect &a = one.ink, &b = other.ink;
    // Inks from 10 to 50 and from 49 to 80 share just 1, and pass as joined. In height any overlap
    // counts.
    return one.screen == other.screen &&
           std::min(a.getMaxX(), b.getMaxX()) - std::max(a.getMinX(), b.getMinX()) > kJoined &&
           std::min(a.getMaxY(), b.getMaxY()) > std::max(a.getMinY(), b.getMinY());
}

std::string describe(const Text &text) {
    return "'" + std::string(text.label->getString()) + "' of " + std::string(layoutOf(text.screen));
}

} // namespace

std::vector<std::string> crowdedTexts() {
    std::vector<Text> texts;
    std::vector<Ground> grounds;
    for (CCNode *node : allShown()) {
        CCNode *screen = screenOf(node);
        CCLabelTTF *label = screen ? labelOf(node) : nullptr;
        if (label && *label->getString() && label->getOpacity() > 0) {
            const CCRect ink = inkOf(*label);
            // The grounds collected so far lie in front, so one that holds the whole ink covers
            // the text. Pictures don't count as covering.
            const auto hides = [&ink](const Ground &ground) { return !ground.isPicture && contains(ground.box, ink); };
            if (isInWindow(node, ink) && std::ranges::none_of(grounds, hides))
                texts.push_back({label, screen, ink, grounds.size()});
        }
        // Added after the node's own text was dealt with, so a button's face counts as behind its
        // label. Only nearly opaque grounds are taken.
        if (auto *ground = dynamic_cast<ui::Scale9Widget *>(node); ground && ground->getOpacity() > 200)
            grounds.push_back({screen, boxOf(node), !ground->isScale9Enabled() && !dynamic_cast<ui::Button *>(node)});
    }

    std::vector<std::string> found;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const Text &text = texts[i];
        const Ground *ground = groundOf(text, grounds);
        if (isCut(*text.label))
            found.push_back(describe(text) + " ends before its last word");
        if (isSqueezed(*text.label))
            found.push_back(describe(text) + " is squeezed into its box");
        if (ground && !contains(ground->box, text.ink))
            found.push_back(describe(text) + " runs over the edge of what it stands on");
        if (text.ink.getMinX() < 0 || text.ink.getMaxX() > 768)
            found.push_back(describe(text) + " runs out of the picture");
        // Only earlier texts are compared, so each pair is told once.
        for (std::size_t other = 0; other < i; ++other)
            if (touch(text, texts[other]))
                found.push_back(describe(text) + " touches " + describe(texts[other]));
    }
    return found;
}

} // namespace sights
