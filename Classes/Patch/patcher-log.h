#pragma once

namespace patcher {

// The patcher's own lines on the console, from any thread, cut after 4095 characters. All three give 0.
int patcherDebugLog(const char *format, ...) __attribute__((format(printf, 1, 2)));
int patcherWarnLog(const char *format, ...) __attribute__((format(printf, 1, 2)));
int patcherErrorLog(const char *format, ...) __attribute__((format(printf, 1, 2)));

} // namespace patcher
