#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

namespace standin {

struct Message {
    int type = 0;
    int id = 0;
    std::string payload;
};

// The server's side of the wire: the keys of one connection, and its frames.
class Wire {
public:
    Wire(); // with keys of its own

    std::string keyRecord() const; // the first bytes of a connection

    std::string encode(const Message &message) const;
    // Takes the first message out of what has arrived; none while it isn't whole. A frame that is damaged or out of
    // order throws.
    std::optional<Message> decode(std::string &arrived);

private:
    void scramble(char *bytes, std::size_t count) const;

    std::uint32_t m_mask;
    std::array<char, 16> m_key;
    std::uint32_t m_sequence = 0;
};

} // namespace standin
