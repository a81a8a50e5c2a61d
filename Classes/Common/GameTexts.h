#pragma once

#include <cstdint>

// The texts that screens show by number, and those of the server's error codes. Filled once at start, then only read,
// from any thread.
void LoadStrings();
void LoadErrorTips();

// The text of an id; that of id 1 for an id that the file doesn't reach. Null where the file has no text.
const char *GetString(std::uint32_t id);
// Null for a code without a text.
const char *GetErrorTips(std::uint32_t code);
