#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

// The binary form of layout and armature files: a JSON document turned into tables. Every value is a node of a fixed
// size, objects of a kind share their keys, and what isn't an object or an array is a text.
namespace orvel2d::extension {

class StudioLoader;

// Real files, the JSON ones too, nest some thirty deep. What goes further down than this is refused, so that whoever
// walks through a file may call himself.
constexpr int kDeepestNesting = 256;

enum class StudioNodeType : int { null, isFalse, isTrue, object, array, string, number };

// What a text begins with, as C reads it; 0 where that is no number. Only 1 is true.
int valueToInt(const char *text);
float valueToFloat(const char *text);
bool valueToBool(const char *text);

#pragma pack(push, 1)

struct StudioFileHeader {
    char unused[64];
    std::uint32_t inflatedSize;
    std::uint32_t compressedSize; // 0: the body isn't packed
    std::uint32_t unused2;
    std::uint32_t attribDescArea; // where the areas begin in the body; the object descriptors come first
    std::uint32_t nodeArea;
    std::uint32_t stringArea;
};
static_assert(sizeof(StudioFileHeader) == 88);

// A key of one kind of object.
struct StudioAttribDesc {
    const char *GetName(const StudioLoader &loader) const;

    std::int8_t type; // of its values: a letter, counted from N
    char unused[3];
    std::uint32_t name;
};
static_assert(sizeof(StudioAttribDesc) == 8);

// A kind of object.
struct StudioObjectDesc {
    const char *GetName(const StudioLoader &loader) const;
    const StudioAttribDesc *GetAttribDescArray(const StudioLoader &loader) const;

    std::uint32_t unused;
    std::uint32_t name;
    std::uint32_t attributes;
};
static_assert(sizeof(StudioObjectDesc) == 12);

// A value with its key. Texts and other nodes live as long as the loader.
class StudioNode {
public:
    StudioNodeType GetType(const StudioLoader &loader) const;
    const char *GetName(const StudioLoader &loader) const;
    const char *GetValue(const StudioLoader &loader) const; // a string "null" is empty
    int GetChildNum() const { return isElement() ? 0 : m_childNum; }
    std::span<const StudioNode> GetChildArray(const StudioLoader &loader) const;
    const StudioNode *findChild(const StudioLoader &loader, const char *name) const; // the first, or null

private:
    friend class StudioLoader;

    bool isElement() const { return m_object < 0 && m_attribute >= 0; } // of an array, and neither object nor array
    const StudioAttribDesc &attribute(const StudioLoader &loader) const;
    int declaredType(const StudioLoader &loader) const;

    std::int16_t m_object; // the places of the descriptors; below 0 it has none
    std::int16_t m_attribute;
    std::uint8_t m_childNum; // of an element: its type
    [[maybe_unused]] char m_unused[3];
    std::uint32_t m_value;
    std::uint32_t m_children; // of an element: its name
};
static_assert(sizeof(StudioNode) == 16);

#pragma pack(pop)

// Holds a binary file for those who walk through its nodes. The file is checked once, as it comes in.
class StudioLoader {
public:
    // The bytes of a whole file, which may go afterwards. False for one that is damaged, runs in circles or nests
    // deeper than any real file. A loader keeps the first file that it takes, and then says true.
    bool ReadStudioBinBuff(std::span<const std::uint8_t> file);
    const StudioNode *GetRootStudioNode() const; // null before

private:
    friend struct StudioAttribDesc;
    friend struct StudioObjectDesc;
    friend class StudioNode;

    template <class Record>
    const Record *at(std::size_t offset) const {
        return reinterpret_cast<const Record *>(m_body.data() + offset);
    }
    template <class Record>
    bool holds(std::size_t offset, std::size_t count) const {
        return offset + count * sizeof(Record) <= m_body.size();
    }
    const char *text(std::uint32_t offset) const { return at<char>(std::size_t{m_header.stringArea} + offset); }
    bool holdsText(std::uint32_t offset) const { return std::size_t{m_header.stringArea} + offset < m_textEnd; }

    bool isSound() const;
    bool isSound(const StudioNode &node) const;

    StudioFileHeader m_header{};
    std::vector<std::uint8_t> m_body;
    std::size_t m_textEnd = 0; // every text that begins before it has an end
};

} // namespace orvel2d::extension
