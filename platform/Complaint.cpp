/*
 * Formats a message once, for both the console and the listener.
 */
#include "platform/Complaint.h"

#include <array>
#include <atomic>
#include <cstdarg>
#include <cstdio>

namespace platform {

static std::atomic<void (*)(const char *)> s_listener = nullptr;

void complain(const char *format, ...) {
    std::array<char, 4096> text;
    std::va_list arguments;
    va_start(arguments, format);
    // Longer text is cut to 4095 characters and the closing null.
    std::vsnprintf(text.data(), text.size(), format, arguments);
    va_end(arguments);
    std::fprintf(stderr, "%s\n", text.data());
    // Loaded once, so that the pointer tested is the one called.
    if (const auto listener = s_listener.load())
        listener(text.data());
}

void setComplaintListener(void (*listener)(const char *text)) {
    s_listener = listener;
}

} // namespace platform
