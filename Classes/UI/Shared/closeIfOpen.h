#pragma once

namespace Dunmarrow {

// The one popup of its kind (a SingleInstance), if it is open.
template <class Popup>
void closeIfOpen() {
    if (Popup::isOpen())
        Popup::instance()->removeFromParentAndCleanup(true);
}

} // namespace Dunmarrow
