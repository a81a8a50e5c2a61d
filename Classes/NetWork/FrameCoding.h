#pragma once

#include <cstddef>
#include <cstdint>

void initializeNetwork(); // called once at start, before any connection

// The checksum of client frames. It feeds the bytes in at the low end and so differs from the usual CRC-32.
std::uint32_t Crc32(const void *bytes, std::size_t length);

// Scrambles and unscrambles alike, with a key of 16 bytes.
void XorScramble(void *bytes, std::size_t count, const void *key);
