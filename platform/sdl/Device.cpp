/*
 * Gives fixed answers for kind and scale, takes the language from the environment, and opens web
 * addresses through SDL.
 */
#include "platform/Device.h"

#include <SDL.h>

namespace platform::Device {

Kind kind() {
    return Kind::other;
}

float scale() {
    return 1;
}

std::string language() {
    for (const char *variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
        // The first variable that isn't empty decides: de_DE.UTF-8 gives de, fr:en gives fr.
        const std::string_view value = std::getenv(variable) ? std::getenv(variable) : "";
        if (!value.empty())
            return std::string(value.substr(0, value.find_first_of("_.:@-")));
    }
    return "";
}

bool openAddress(const std::string &address) {
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        return false;
    return SDL_OpenURL(address.c_str()) == 0;
}

} // namespace platform::Device
