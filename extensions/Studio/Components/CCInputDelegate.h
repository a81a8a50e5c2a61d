#pragma once

#include "engine/input/CCAccelerometer.h"
#include "engine/input/CCKeypadDispatcher.h"
#include "engine/input/CCTouchDelegate.h"

namespace orvel2d::extension {

// Takes input for an object that is no layer: each kind from the moment it is switched on until it is switched off,
// wherever the object is. The object must be a CCObject too; touches and keys keep it alive.
class CCInputDelegate : public CCTouchDelegate, public CCAccelerometerDelegate, public CCKeypadDelegate {
public:
    ~CCInputDelegate() override;

    bool ccTouchBegan(CCTouch *, CCEvent *) override { return true; }
    void didAccelerate(CCAcceleration *) override {}

    virtual bool isTouchEnabled() const { return m_touchEnabled; }
    virtual void setTouchEnabled(bool enabled);
    virtual bool isAccelerometerEnabled() const { return m_accelerometerEnabled; }
    virtual void setAccelerometerEnabled(bool enabled);
    virtual bool isKeypadEnabled() const { return m_keypadEnabled; }
    virtual void setKeypadEnabled(bool enabled);

    virtual void setTouchMode(int mode); // ccTouchesMode
    virtual int getTouchMode() const { return m_touchMode; }
    virtual void setTouchPriority(int priority); // counts one by one only
    virtual int getTouchPriority() const { return m_touchPriority; }

private:
    void registerTouchesAnew();

    bool m_touchEnabled = false;
    bool m_accelerometerEnabled = false;
    bool m_keypadEnabled = false;
    int m_touchPriority = 0;
    int m_touchMode = 0;
};

} // namespace orvel2d::extension
