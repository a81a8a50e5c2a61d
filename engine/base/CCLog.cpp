#include "engine/base/CCLog.h"

#include "engine/base/formatText.h"

namespace orvel2d {

void CCLog(const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    // Written at once, so that lines of several threads stay whole.
    const std::string line = "Orvel2d: " + formatText(16383, format, arguments) + "\n";
    va_end(arguments);
    std::fwrite(line.data(), 1, line.size(), stdout);
}

} // namespace orvel2d
