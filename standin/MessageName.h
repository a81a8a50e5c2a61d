#pragma once

#include <compare>

namespace standin {

// A message of the protocol: a module of the server, and the number in it. The names are those that the client has for
// them; the numbers are written down on both sides, so that a slip on one of them shows.
struct MessageName {
    int type;
    int id;

    auto operator<=>(const MessageName &) const = default;
};

} // namespace standin
