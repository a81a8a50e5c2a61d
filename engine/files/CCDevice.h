#pragma once

namespace orvel2d {

class CCDevice {
public:
    // Dots per inch: 163 on a phone, 132 on a tablet, 160 elsewhere, times the screen's scale.
    static int getDPI();
};

} // namespace orvel2d
