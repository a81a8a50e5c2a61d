/*
 * Formats twice: the first pass measures on a copy, because it uses the list up, and a failure
 * there gives empty text.
 */
#include "engine/base/formatText.h"

namespace orvel2d {

std::string formatText(std::size_t most, const char *format, std::va_list arguments) {
    std::va_list again;
    va_copy(again, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, again);
    va_end(again);

    std::string text(std::clamp<std::ptrdiff_t>(length, 0, most), '\0');
    std::vsnprintf(text.data(), text.size() + 1, format, arguments);
    return text;
}

} // namespace orvel2d
