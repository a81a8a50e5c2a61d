#pragma once

#include <string>

// A few small values that outlive the program, in one file of the writable folder. Each change is on the disk when the
// call returns; a program that dies while writing leaves the old file whole.
namespace platform::Settings {

// What is absent, or of another kind, reads as 0, false or "".
long integer(const std::string &key);
bool flag(const std::string &key);
std::string text(const std::string &key);
bool has(const std::string &key);

void setInteger(const std::string &key, long value);
void setFlag(const std::string &key, bool value);
void setText(const std::string &key, const std::string &value);
void remove(const std::string &key);

} // namespace platform::Settings
