/*
 * Passes delegates on to the shared dispatcher, so all CCAccelerometer objects set the same single
 * one.
 */
#include "engine/input/CCAccelerometer.h"
#include "engine/input/AccelerometerDispatcher.h"

namespace orvel2d {

void CCAccelerometer::setDelegate(CCAccelerometerDelegate *delegate) {
    AccelerometerDispatcher::sharedAccelerometerDispather()->addDelegate(delegate);
}

void CCAccelerometer::removeDelegate(CCAccelerometerDelegate *delegate) {
    AccelerometerDispatcher::sharedAccelerometerDispather()->removeDelegate(delegate);
}

// Only makes sure that the dispatcher exists, and so listens.
void CCAccelerometer::setAccelerometerInterval(float seconds) {
    AccelerometerDispatcher::sharedAccelerometerDispather();
}

} // namespace orvel2d
