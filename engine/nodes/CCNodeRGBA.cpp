/*
 * Keeps the colour and opacity a node was given apart from those it is drawn with, and carries
 * changes down the tree. A setter stores the value; if the node cascades, it then fetches the
 * parent's displayed value and runs the update method. That multiplies the two and passes the
 * result to the children that have colours. The walk ends at a node that does not cascade, though
 * that node has still updated itself.
 */
#include "engine/nodes/CCNodeRGBA.h"

#include "engine/nodes/CCLayer.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/nodes/ChildWalk.h"

namespace orvel2d {

namespace {

// Multiplies two channels as fractions of 255 and rounds down: 128 under 128 gives 16384 / 255 =
// 64. The product is an int, so it cannot overflow the byte.
constexpr std::uint8_t combine(std::uint8_t own, std::uint8_t parent) {
    return own * parent / 255;
}

} // namespace

template <class Node>
bool Colored<Node>::init() {
    if (!Node::init())
        return false;
    m_displayedOpacity = m_realOpacity = 255;
    m_displayedColor = m_realColor = ccWHITE;
    setCascadeOpacityEnabled(false);
    setCascadeColorEnabled(false);
    return true;
}

template <class Node>
void Colored<Node>::setOpacity(std::uint8_t opacity) {
    m_displayedOpacity = m_realOpacity = opacity;
    if (!m_cascadeOpacityEnabled)
        return;
    const auto *parent = dynamic_cast<const CCRGBAProtocol *>(this->m_parent);
    // 255 changes nothing in the product; it stands in for a parent that is absent, has no opacity
    // or does not cascade.
    updateDisplayedOpacity(parent && parent->isCascadeOpacityEnabled() ? parent->getDisplayedOpacity() : 255);
}

template <class Node>
void Colored<Node>::updateDisplayedOpacity(std::uint8_t parentOpacity) {
    m_displayedOpacity = combine(m_realOpacity, parentOpacity);
    if (!m_cascadeOpacityEnabled)
        return;
    for (CCNode *child : ChildWalk(this))
        if (auto *colored = dynamic_cast<CCRGBAProtocol *>(child))
            colored->updateDisplayedOpacity(m_displayedOpacity);
}

template <class Node>
void Colored<Node>::setColor(const ccColor3B &color) {
    m_displayedColor = m_realColor = color;
    if (!m_cascadeColorEnabled)
        return;
    const auto *parent = dynamic_cast<const CCRGBAProtocol *>(this->m_parent);
    updateDisplayedColor(parent && parent->isCascadeColorEnabled() ? parent->getDisplayedColor() : ccWHITE);
}

template <class Node>
void Colored<Node>::updateDisplayedColor(const ccColor3B &parentColor) {
    m_displayedColor = {combine(m_realColor.r, parentColor.r), combine(m_realColor.g, parentColor.g),
                        combine(m_realColor.b, parentColor.b)};
    if (!m_cascadeColorEnabled)
        return;
    for (CCNode *child : ChildWalk(this))
        if (auto *colored = dynamic_cast<CCRGBAProtocol *>(child))
            colored->updateDisplayedColor(m_displayedColor);
}

// The template's bodies are in this source, so a node class used elsewhere needs its instantiation
// here to link.
template class Colored<CCNode>;
template class Colored<CCLayer>;
template class Colored<CCSpriteBatchNode>;

} // namespace orvel2d
