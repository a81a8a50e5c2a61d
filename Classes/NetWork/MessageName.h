#pragma once

#include <cstdint>

// A message of the protocol: the server's module, and the message's number in it. A request and its reply mostly share
// both, and then have one name. What is marked "told" only ever comes from the server.
struct MessageName {
    std::uint8_t type;
    std::uint8_t id;

    constexpr bool operator==(const MessageName &) const = default;
};
