/*
 * Writes payloads at a movable place and reads requests from the front.
 */
#include "standin/Payload.h"

#include <algorithm>

namespace standin {

Payload &Payload::bytes(std::string_view value) {
    // Only grows: inside a record of a given size, bytes are overwritten and the length stays.
    m_bytes.resize(std::max(m_bytes.size(), m_place + value.size()));
    value.copy(m_bytes.data() + m_place, value.size());
    m_place += int(value.size());
    return *this;
}

// In a width of 8, "abc" gets 5 zeros; 8 letters are cut to 7.
Payload &Payload::text(std::string_view value, int width) {
    value = value.substr(0, width - 1);
    const int zeros = width - int(value.size());
    bytes(value);
    m_textEnds.push_back({m_place, zeros});
    return bytes(std::string(zeros, '\0'));
}

void Payload::fillTexts() {
    for (const auto &[place, zeros] : m_textEnds)
        std::fill_n(m_bytes.begin() + place, zeros, '~');
}

std::string_view Fields::bytes(int count) {
    if (count > int(m_rest.size()))
        throw std::out_of_range("shorter than its fields");
    const std::string_view taken = m_rest.substr(0, count);
    m_rest.remove_prefix(count);
    return taken;
}

// Takes the whole width, even if the text ends sooner, so the next field is read from its own
// place.
std::string Fields::text(int width) {
    const std::string_view field = bytes(width);
    return std::string(field.substr(0, field.find('\0')));
}

} // namespace standin
