#pragma once

#include <functional>
#include <map>
#include <string>

namespace platform::Web {

struct Reply {
    long status = 0; // of HTTP; 0 when no whole answer came
    std::string body;
};

// Fetches an http or https address in the background. The answer comes on the main thread, unless the program ends
// before.
void get(const std::string &address, std::function<void(const Reply &reply)> answered);

// Likewise, with a form.
using Form = std::map<std::string, std::string>;
void post(const std::string &address, const Form &form, std::function<void(const Reply &reply)> answered);

} // namespace platform::Web
