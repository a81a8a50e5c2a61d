#pragma once

namespace Dunmarrow {

// Those of these shapes (each a SingleInstance) that are open show the model anew.
template <class... Screens>
void refillIfOpen() {
    ((Screens::isOpen() ? Screens::instance()->refill() : void()), ...);
}

} // namespace Dunmarrow
