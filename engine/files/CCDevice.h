#pragma once

namespace orvel2d {

class CCDevice {
public:
    // Dots per inch: 163 on a phone and 132 on a tablet, times the screen's scale.
    static int getDPI();
};

} // namespace orvel2d
