#pragma once

#include <cstdarg>
#include <cstddef>
#include <string>

namespace orvel2d {

// printf into a string, cut after `most` bytes.
std::string formatText(std::size_t most, const char *format, std::va_list arguments);

} // namespace orvel2d
