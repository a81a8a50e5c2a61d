#pragma once

namespace orvel2d {

// One line on the console, from any thread; a message is cut after 16383 characters.
void CCLog(const char *format, ...) __attribute__((format(printf, 1, 2)));

} // namespace orvel2d
