/*
 * Formats printf-style messages into a fixed buffer and writes each as a prefixed line to standard
 * output. The three public functions differ in nothing but the level they pass to one shared
 * printer, which drops whatever lies below the threshold.
 */
#include "Classes/Patch/patcher-log.h"

#include <cstdarg>
#include <cstdio>

namespace patcher {

enum Level { kDebug = 1, kWarning, kError };
// The levels start at 1, so 0 lets all three through; 2 would drop debug lines and keep warnings
// and errors.
static constexpr int kThreshold = 0; // the lowest level that is printed

__attribute__((format(printf, 2, 0))) static void print(Level level, const char *format, std::va_list arguments) {
    if (level < kThreshold)
        return;
    // On the stack, so that threads don't write into each other's text.
    char text[4096];
    std::vsnprintf(text, sizeof text, format, arguments);
    std::printf("Patcher debug info %s\n", text);
}

#define DEFINE_PATCHER_LOG(NAME, LEVEL)                                                                                \
    int NAME(const char *format, ...) {                                                                                \
        std::va_list arguments;                                                                                        \
        va_start(arguments, format);                                                                                   \
        print(LEVEL, format, arguments);                                                                               \
        va_end(arguments);                                                                                             \
        return 0;                                                                                                      \
    }

DEFINE_PATCHER_LOG(patcherDebugLog, kDebug)
DEFINE_PATCHER_LOG(patcherWarnLog, kWarning)
DEFINE_PATCHER_LOG(patcherErrorLog, kError)

} // namespace patcher
