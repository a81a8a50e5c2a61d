#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <istream>
#include <string>

// The MD5 digest of RFC 1321, by which the resource patcher knows a file.
class CMD5 {
public:
    CMD5() { reset(); }

    void reset();
    void update(const void *bytes, std::size_t length);
    void updateFromStream(std::istream &stream);
    // A file that cannot be opened adds nothing.
    void updateFromFile(const std::string &path);

    const std::array<std::uint8_t, 16> &digest();
    std::string hexdigest(); // 32 lower-case digits

    static std::string bytesToHexString(const std::uint8_t *bytes, std::size_t count);

private:
    void transform(const std::uint8_t *block);
    void finalize();

    std::array<std::uint32_t, 4> m_state;
    std::uint64_t m_length; // bytes fed so far
    std::array<std::uint8_t, 64> m_buffer;
    std::array<std::uint8_t, 16> m_digest;
    bool m_finished;
};
