#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace standin {

// The payload of an answer, field by field as it stands on the wire: little-endian and without gaps. A record with many
// fields that stay 0 gets its size first, and then only what it needs:
//     Payload(753).at(8).text(role.name, 24).at(33).u16(role.level)
class Payload {
public:
    static constexpr std::size_t kMostBytes = 4096;

    explicit Payload(int size = 0) : m_bytes(size, '\0') {}

    Payload &at(int place) {
        m_place = place;
        return *this;
    }

    Payload &u8(int value) { return number(std::uint8_t(value)); }
    Payload &u16(int value) { return number(std::uint16_t(value)); }
    Payload &i32(std::int64_t value) { return number(std::int32_t(value)); }
    Payload &u64(std::uint64_t value) { return number(value); }
    Payload &text(std::string_view value, int width); // with zeros behind it; cut so that one always fits
    Payload &bytes(std::string_view value);
    Payload &add(const Payload &record) { return bytes(record.str()); }

    const std::string &str() const { return m_bytes; }

    // Misbehaviour: fills the fields of texts to their last byte.
    void fillTexts();

private:
    template <class Number>
    Payload &number(Number value) {
        return bytes({reinterpret_cast<const char *>(&value), sizeof value});
    }

    struct TextEnd {
        int place;
        int zeros;
    };

    std::string m_bytes;
    int m_place = 0;
    std::vector<TextEnd> m_textEnds;
};

// Reads a request the same way. What is too short throws.
class Fields {
public:
    explicit Fields(std::string_view payload) : m_rest(payload) {}

    int u8() { return number<std::uint8_t>(); }
    int u16() { return number<std::uint16_t>(); }
    std::int32_t i32() { return number<std::int32_t>(); }
    std::uint64_t u64() { return number<std::uint64_t>(); }
    std::string text(int width); // up to its first zero
    std::string_view bytes(int count);
    std::string text() { return text(int(m_rest.size())); } // all that is left
    bool isEmpty() const { return m_rest.empty(); }
    Fields &skip(int count) {
        bytes(count);
        return *this;
    }

private:
    template <class Number>
    Number number() {
        Number value;
        bytes(sizeof value).copy(reinterpret_cast<char *>(&value), sizeof value);
        return value;
    }

    std::string_view m_rest;
};

} // namespace standin
