#pragma once

namespace orvel2d {

// One line on the console, from any thread; a message is cut after 16383 characters.
void CCLog(const char *format, ...) __attribute__((format(printf, 1, 2)));

// The same for what was asked for and isn't there, or can't be used. The listener hears of it too, on the same thread.
void CCLogError(const char *format, ...) __attribute__((format(printf, 1, 2)));
void setErrorListener(void (*listener)(const char *text));

} // namespace orvel2d
