#pragma once

namespace platform {

// What could not be done here, as a line on the console. The listener hears of it too, on the same thread.
void complain(const char *format, ...) __attribute__((format(printf, 1, 2)));
void setComplaintListener(void (*listener)(const char *text));

} // namespace platform
