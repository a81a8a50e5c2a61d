#pragma once

#include <array>
#include <cstdint>

// The Data Encryption Standard, block by block, for the key record that opens a connection.

using DesSubkeys = std::array<std::uint64_t, 16>;

DesSubkeys DesSetKey(const char *keyText); // its first eight bytes
void DesCryptBlock(std::uint8_t *block, const DesSubkeys &subkeys, bool decrypt);

enum DesFlags { DesDecrypt = 1, DesAnswerFalse = 2 };
// In place; the length is rounded up to whole blocks of eight bytes, which the buffer must hold.
bool DesCryptBuffer(const char *keyText, void *buffer, int length, int flags);
