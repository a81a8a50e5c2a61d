#pragma once

#include "engine/input/CCAccelerometer.h"

#include <memory>
#include <string>

namespace orvel2d {

// Takes acceleration samples to the one delegate. A sample is a text sent to UDP port 10552: "any,timestamp,x,y,z".
class AccelerometerDispatcher {
public:
    static AccelerometerDispatcher *sharedAccelerometerDispather(); // listens from its first use on

    void addDelegate(CCAccelerometerDelegate *delegate) { m_delegate = delegate; } // in place of the last one
    void removeDelegate(CCAccelerometerDelegate *delegate) {
        if (m_delegate == delegate)
            m_delegate = nullptr;
    }
    void processSample(const std::string &text); // on the main thread

private:
    class Receiver;

    AccelerometerDispatcher();
    ~AccelerometerDispatcher();

    CCAccelerometerDelegate *m_delegate = nullptr;
    CCAcceleration m_acceleration;
    std::unique_ptr<Receiver> m_receiver;
};

} // namespace orvel2d
