/*
 * Loads a layout file into one block of bytes and answers questions about its nodes from there.
 * Nodes and descriptors hold indices and offsets, which the loader turns into pointers, so the
 * loader has to outlive what they return. ReadStudioBinBuff comes first: it walks the tree from
 * the root once and drops the file if an offset leads outside. The accessors rely on that and
 * follow offsets without checking them.
 */
#include "extensions/Studio/Reader/BinaryLayout.h"

#include "engine/files/compression.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <limits>

namespace orvel2d::extension {

int valueToInt(const char *text) {
    constexpr long kLeast = std::numeric_limits<int>::min(), kMost = std::numeric_limits<int>::max();
    // "3000000000" becomes 2147483647, and a text without a leading number becomes 0.
    return static_cast<int>(std::clamp(std::strtol(text, nullptr, 10), kLeast, kMost));
}

float valueToFloat(const char *text) {
    const auto number = static_cast<float>(std::strtod(text, nullptr));
    // "nan" and numbers too large for a float, such as "1e999", become 0, so that they don't
    // spread through later sums.
    return std::isfinite(number) ? number : 0;
}

bool valueToBool(const char *text) {
    // "1" is true; "true" reads as the number 0 and is therefore false, as is "2".
    return valueToInt(text) == 1;
}

// Descriptors

const char *StudioAttribDesc::GetName(const StudioLoader &loader) const {
    return loader.text(name);
}

const char *StudioObjectDesc::GetName(const StudioLoader &loader) const {
    return loader.text(name);
}

const StudioAttribDesc *StudioObjectDesc::GetAttribDescArray(const StudioLoader &loader) const {
    // Widened before the addition, so that the sum isn't cut to the width of the header's field.
    return loader.at<StudioAttribDesc>(std::size_t{loader.m_header.attribDescArea} + attributes);
}

// Nodes

const StudioAttribDesc &StudioNode::attribute(const StudioLoader &loader) const {
    return loader.at<StudioObjectDesc>(0)[m_object].GetAttribDescArray(loader)[m_attribute];
}

int StudioNode::declaredType(const StudioLoader &loader) const {
    // An element has no children, and its m_childNum holds the type instead of a count.
    if (isElement())
        return m_childNum;
    if (m_object < 0)
        return static_cast<int>(StudioNodeType::array);
    // The type is stored as a letter counted from 'N': 'N' gives 0 and 'P' gives 2.
    return m_attribute < 0 ? static_cast<int>(StudioNodeType::object) : attribute(loader).type - 'N';
}

StudioNodeType StudioNode::GetType(const StudioLoader &loader) const {
    const auto type = static_cast<StudioNodeType>(declaredType(loader));
    if (type != StudioNodeType::isFalse && type != StudioNodeType::isTrue)
        return type;
    // For both boolean types the value decides, not the declared type: a text starting with '0' is
    // false, and others, even an empty one, are true.
    return *GetValue(loader) == '0' ? StudioNodeType::isFalse : StudioNodeType::isTrue;
}

const char *StudioNode::GetName(const StudioLoader &loader) const {
    // The source of the name depends on the kind of node. An element keeps its offset in
    // m_children, a node without an object uses its value, an attribute asks its descriptor, and
    // an object falls back on its class name if its value is empty.
    if (isElement())
        return loader.text(m_children);
    const char *value = loader.text(m_value);
    if (m_object < 0)
        return value;
    if (m_attribute >= 0)
        return attribute(loader).GetName(loader);
    return *value ? value : loader.at<StudioObjectDesc>(0)[m_object].GetName(loader);
}

const char *StudioNode::GetValue(const StudioLoader &loader) const {
    const char *value = loader.text(m_value);
    // The word stands for an empty text in strings alone; other types return it unchanged.
    const bool isNull =
        std::strcmp(value, "null") == 0 && declaredType(loader) == static_cast<int>(StudioNodeType::string);
    return isNull ? "" : value;
}

std::span<const StudioNode> StudioNode::GetChildArray(const StudioLoader &loader) const {
    if (GetChildNum() == 0)
        return {};
    return {loader.at<StudioNode>(std::size_t{loader.m_header.nodeArea} + m_children), std::size_t{m_childNum}};
}

const StudioNode *StudioNode::findChild(const StudioLoader &loader, const char *name) const {
    for (const StudioNode &child : GetChildArray(loader))
        if (std::strcmp(child.GetName(loader), name) == 0)
            return &child;
    return nullptr;
}

// The file

bool StudioLoader::ReadStudioBinBuff(std::span<const std::uint8_t> file) {
    // A loader keeps its first file: later calls succeed without looking at the new one.
    if (!m_body.empty())
        return true;
    if (file.size() < sizeof(StudioFileHeader))
        return false;
    // Copied, since the bytes of the file need not be aligned for the header.
    std::memcpy(&m_header, file.data(), sizeof(StudioFileHeader));
    file = file.subspan(sizeof(StudioFileHeader));
    // A size of 0 marks a body that is stored uncompressed. A compressed size beyond the end of
    // the file leaves the body empty, and so does an inflated size other than the declared one.
    if (m_header.compressedSize == 0) {
        m_body.assign(file.begin(), file.end());
    } else if (m_header.compressedSize <= file.size()) {
        ZipUtils::inflateMemoryWithHint(file.first(m_header.compressedSize), m_body, m_header.inflatedSize);
        if (m_body.size() != m_header.inflatedSize)
            m_body.clear();
    }
    const auto lastEnd = std::find(m_body.rbegin(), m_body.rend(), 0);
    // One past the last zero byte: for the bytes 'a', 0, 'b' it is 2. A text that begins before it
    // surely ends within the body.
    m_textEnd = static_cast<std::size_t>(m_body.rend() - lastEnd);
    if (!isSound())
        m_body.clear();
    return !m_body.empty();
}

const StudioNode *StudioLoader::GetRootStudioNode() const {
    return m_body.empty() ? nullptr : at<StudioNode>(m_header.nodeArea);
}

// Level by level, so that a file that nests without end can't exhaust the stack here. A node has one parent: where more
// are met than the file has room for, it leads back to its own beginning.
bool StudioLoader::isSound() const {
    // Comes first, because the subtraction below would wrap around if the nodes began beyond the
    // body.
    if (!holds<StudioNode>(m_header.nodeArea, 1))
        return false;
    const std::size_t mostNodes = (m_body.size() - m_header.nodeArea) / sizeof(StudioNode);
    std::size_t count = 1;
    std::vector<const StudioNode *> level{GetRootStudioNode()};
    for (int depth = 0; !level.empty(); ++depth) {
        if (depth > kDeepestNesting)
            return false;
        std::vector<const StudioNode *> next;
        for (const StudioNode *node : level) {
            // Counted before the children are collected, so that a huge number is refused before
            // it fills the next level.
            count += std::size_t(node->GetChildNum());
            if (count > mostNodes || !isSound(*node))
                return false;
            // Reached after isSound has accepted the node, which is what allows its children to be
            // followed.
            for (const StudioNode &child : node->GetChildArray(*this))
                next.push_back(&child);
        }
        level.swap(next);
    }
    return true;
}

bool StudioLoader::isSound(const StudioNode &node) const {
    if (node.isElement())
        return holdsText(node.m_value) && holdsText(node.m_children);
    if (node.m_object >= 0) {
        const std::size_t object = std::size_t(node.m_object);
        // The descriptor has to lie within the body before its fields are read below. Index 3
        // needs room for four, hence the added 1.
        if (!holds<StudioObjectDesc>(0, object + 1))
            return false;
        const StudioObjectDesc &description = at<StudioObjectDesc>(0)[object];
        if (node.m_attribute < 0 && !holdsText(description.name))
            return false;
        const std::size_t attributes = std::size_t{m_header.attribDescArea} + description.attributes;
        // The descriptor's place is checked before its name, as the name's offset is read from it.
        if (node.m_attribute >= 0 && !(holds<StudioAttribDesc>(attributes, std::size_t(node.m_attribute) + 1) &&
                                       holdsText(node.attribute(*this).name)))
            return false;
    }
    return holdsText(node.m_value) &&
           holds<StudioNode>(std::size_t{m_header.nodeArea} + node.m_children, std::size_t(node.GetChildNum()));
}

} // namespace orvel2d::extension
