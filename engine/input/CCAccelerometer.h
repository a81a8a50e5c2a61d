#pragma once

namespace orvel2d {

struct CCAcceleration {
    double x = 0, y = 0, z = 0;
    double timestamp = 0;
};

class CCAccelerometerDelegate {
public:
    // The record is the same one for every sample.
    virtual void didAccelerate(CCAcceleration *acceleration) = 0;

protected:
    ~CCAccelerometerDelegate() = default;
};

// Hands acceleration samples to one delegate, on the main thread. They come over the network, as
// AccelerometerDispatcher says.
class CCAccelerometer {
public:
    void setDelegate(CCAccelerometerDelegate *delegate);    // null for none
    void removeDelegate(CCAccelerometerDelegate *delegate); // if it is still the one
    void setAccelerometerInterval(float seconds);           // samples come when they are sent, whatever this says
};

} // namespace orvel2d
