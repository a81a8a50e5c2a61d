/*
 * Turns a JSON tree into one string of bytes: a header, then tables of objects, attributes and
 * nodes, then a pool of zero-terminated texts. The constructor walks the document once and fills
 * the tables; bytes() just lays them out, so it can be called repeatedly, packed or not. Tables
 * refer to each other by number or byte offset, never by pointer, since the vectors grow during
 * the walk.
 */
#pragma once

#include <cstdint>
#include <map>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <string>
#include <vector>
#include <zlib.h>

// Writes a JSON document as the editor's binary files have it. In those, what names a picture gives its path, its sheet
// and its type in that order.
class BinaryLayoutFile {
public:
    explicit BinaryLayoutFile(const rapidjson::Value &document) {
        m_nodes.emplace_back();
        fill(0, document);
    }

    std::string bytes(bool isPacked = false) const {
        std::string objects, attributes, nodes;
        // An attribute takes two words, so an object whose first attribute is number 3 points 24
        // bytes into the attribute table.
        for (const auto &[name, firstAttribute] : m_objects)
            objects += word(0) + word(name) + word(firstAttribute * 8);
        for (const auto &[type, name] : m_attributes)
            attributes += word(type) + word(name);
        // The casts to 16 bits keep a -1 from spreading over its neighbour: object -1 with
        // attribute 0 becomes 0x0000FFFF.
        for (const Node &node : m_nodes)
            nodes += word(std::uint16_t(node.object) | std::uint32_t(std::uint16_t(node.attribute)) << 16) +
                     word(node.count) + word(node.value) + word(node.children);
        const std::string body = objects + attributes + nodes + m_texts;
        const std::string rest = isPacked ? packed(body) : body;
        const std::size_t nodeArea = objects.size() + attributes.size();
        // The last three offsets count from the start of the unpacked body, even when what follows
        // is packed. A packed size of 0 marks a plain body.
        return std::string(64, '\0') + word(body.size()) + word(isPacked ? rest.size() : 0) + word(0) +
               word(objects.size()) + word(nodeArea) + word(nodeArea + nodes.size()) + rest;
    }

private:
    using Value = rapidjson::Value;

    struct Node {
        std::int16_t object = -1, attribute = -1;
        std::uint8_t count = 0;
        std::uint32_t value = 0, children = 0;
    };

    // The lowest byte goes first, whatever the machine: 258 becomes 2, 1, 0, 0.
    static std::string word(std::size_t number) {
        return {char(number), char(number >> 8), char(number >> 16), char(number >> 24)};
    }

    static std::string packed(const std::string &body) {
        // zlib takes the room there is in size and leaves the length it used there, so the string
        // is cut afterwards.
        uLongf size = compressBound(body.size());
        std::string result(size, '\0');
        compress(reinterpret_cast<Bytef *>(result.data()), &size, reinterpret_cast<const Bytef *>(body.data()),
                 body.size());
        result.resize(size);
        return result;
    }

    static std::string textOf(const Value &value) {
        if (value.IsObject() || value.IsArray())
            return "";
        if (value.IsString())
            return value.GetString();
        if (value.IsBool())
            return value.GetBool() ? "1" : "0";
        // Numbers and null are spelled as in JSON: 12 gives "12".
        rapidjson::StringBuffer text;
        rapidjson::Writer writer(text);
        value.Accept(writer);
        return text.GetString();
    }

    // Gives a text's byte offset in the pool and stores equal texts once. In an empty pool "ab"
    // lies at 0 and, with its closing zero, puts the next new text at 3.
    std::uint32_t text(const std::string &text) {
        const auto [place, isNew] = m_textPlaces.emplace(text, m_texts.size());
        if (isNew)
            m_texts += text + '\0';
        return place->second;
    }

    void fill(std::size_t place, const Value &value) {
        m_nodes[place].value = text(textOf(value));
        if (!value.IsObject() && !value.IsArray())
            return;
        // Room for all children is taken before any is filled, so siblings lie side by side and
        // deeper nodes come after them.
        const std::size_t first = m_nodes.size(), count = value.IsObject() ? value.MemberCount() : value.Size();
        m_nodes[place].count = std::uint8_t(count);
        // With its padding a Node is 16 bytes, as long as the four words that bytes() writes for
        // it. Children starting at node 2 thus have offset 32.
        m_nodes[place].children = std::uint32_t(first * sizeof(Node));
        m_nodes.resize(first + count);
        value.IsObject() ? fillMembers(place, first, value) : fillElements(first, value);
    }

    void fillMembers(std::size_t place, std::size_t first, const Value &object) {
        const auto kind = std::int16_t(m_objects.size());
        m_objects.emplace_back(text("kind " + std::to_string(kind)), m_attributes.size());
        // A member already carries its parent's kind and its own place there, and keeps them. The
        // root and objects in arrays have no attribute, so they name their own kind.
        if (m_nodes[place].attribute < 0)
            m_nodes[place].object = kind;
        for (const auto &member : object.GetObject()) // letters count from N in the order of rapidjson's types
            m_attributes.emplace_back('N' + member.value.GetType(), text(member.name.GetString()));
        // A second pass, because fill() adds the attributes of nested objects: this object's own
        // must already stand together.
        for (std::size_t i = 0; i < object.MemberCount(); ++i) {
            m_nodes[first + i].object = kind;
            m_nodes[first + i].attribute = std::int16_t(i);
            fill(first + i, object.MemberBegin()[std::ptrdiff_t(i)].value);
        }
    }

    void fillElements(std::size_t first, const Value &array) {
        for (const Value &element : array.GetArray()) {
            fill(first, element);
            // A plain element has no children, so those fields serve otherwise: count holds
            // rapidjson's type, 5 for a string, and children the offset of a text.
            if (!element.IsObject() && !element.IsArray()) {
                m_nodes[first].attribute = 0;
                m_nodes[first].count = std::uint8_t(element.GetType());
                m_nodes[first].children = text("element");
            }
            ++first;
        }
    }

    std::vector<std::pair<std::uint32_t, std::size_t>> m_objects;      // name, first attribute
    std::vector<std::pair<std::uint32_t, std::uint32_t>> m_attributes; // letter, name
    std::vector<Node> m_nodes;
    std::string m_texts;
    std::map<std::string, std::uint32_t> m_textPlaces;
};
