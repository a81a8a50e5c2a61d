/*
 * Formats a message and writes it to stdout as one line with a prefix; errors also go to a
 * listener, if one is set.
 */
#include "engine/base/CCLog.h"

#include "engine/base/formatText.h"

namespace orvel2d {

static std::atomic<void (*)(const char *)> s_errorListener = nullptr;

// Written at once, so that lines of several threads stay whole.
static std::string print(const char *format, std::va_list arguments) {
    std::string text = formatText(16383, format, arguments);
    const std::string line = "Orvel2d: " + text + "\n";
    std::fwrite(line.data(), 1, line.size(), stdout);
    return text;
}

void CCLog(const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    print(format, arguments);
    va_end(arguments);
}

void CCLogError(const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    const std::string text = print(format, arguments);
    va_end(arguments);
    // Loaded once, so that another thread can't set it to null between the test and the call. The
    // text lives only until the listener returns.
    if (const auto listener = s_errorListener.load())
        listener(text.c_str());
}

void setErrorListener(void (*listener)(const char *text)) {
    s_errorListener = listener;
}

} // namespace orvel2d
