/*
 * Works out the screen's density on the first call and keeps it for later ones.
 */
#include "engine/files/CCDevice.h"

#include "platform/Device.h"

namespace orvel2d {

static int dotsForEachPoint() {
    using platform::Device::Kind;
    switch (platform::Device::kind()) {
    case Kind::phone:
        return 163;
    case Kind::tablet:
        return 132;
    default:
        return 160;
    }
}

int CCDevice::getDPI() {
    // A phone with a scale of 2 gives 326.
    static const int dpi = static_cast<int>(platform::Device::scale() * dotsForEachPoint());
    return dpi;
}

} // namespace orvel2d
