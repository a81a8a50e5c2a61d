#pragma once

#include <string>

namespace platform::Device {

enum class Kind { phone, tablet, other };

Kind kind();
float scale();          // pixels of the screen for each of its points
std::string language(); // code of the language that the user prefers: "en", "zh"; "" when none is set

// Opens an http or https address in the user's browser. False for any other address, and where nothing can open it.
bool openAddress(const std::string &address);

} // namespace platform::Device
