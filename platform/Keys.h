#pragma once

#include <functional>

// The two keys a phone has beside its screen; here Escape and the menu key.
namespace platform::Keys {

enum class Key { back, menu };

void listen(std::function<void(Key key)> listener); // the one listener; null for none

} // namespace platform::Keys
