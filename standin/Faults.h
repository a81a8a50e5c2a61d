#pragma once

#include <string>

namespace standin {

// How a server misbehaves, until it is told otherwise.
struct Faults {
    bool refuse = false;  // nobody listens at its port
    bool silent = false;  // it takes everything and says nothing, not even its keys
    int close = -1;       // it closes the line as soon as it has sent so many bytes; 0: at once
    int pieces = 0;       // it sends so many bytes at a time
    int join = 0;         // it keeps messages back until there are so many
    int cut = -1;         // its messages end after so many bytes of payload
    int result = 0;       // it turns requests down with this code
    bool endless = false; // its texts fill their fields, without a zero at the end

    // Adds a fault by its name: "silent", "close 40". "well" ends them all. False for anything else.
    bool add(const std::string &words);
};

} // namespace standin
