#pragma once

#include "engine/input/CCAccelerometer.h"
#include "engine/input/CCKeypadDispatcher.h"
#include "engine/input/CCTouchDelegate.h"
#include "engine/nodes/CCNodeRGBA.h"

namespace orvel2d {

class CCScriptHandlerEntry;
class CCTouchScriptHandlerEntry;

enum ccTouchesMode { kCCTouchesAllAtOnce, kCCTouchesOneByOne };

// The node that receives input, base of every screen, list cell and popup. It is registered for each input that is
// switched on while it belongs to the running scene.
class CCLayer : public CCNode, public CCTouchDelegate, public CCAccelerometerDelegate, public CCKeypadDelegate {
public:
    CCLayer();
    ~CCLayer() override;

    static CCLayer *create();
    bool init() override; // as large as the window
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;

    // One touch at a time, or all touches of an event at once; the mode decides which four are called.
    bool ccTouchBegan(CCTouch *touch, CCEvent *event) override;
    void ccTouchMoved(CCTouch *touch, CCEvent *event) override;
    void ccTouchEnded(CCTouch *touch, CCEvent *event) override;
    void ccTouchCancelled(CCTouch *touch, CCEvent *event) override;
    void ccTouchesBegan(CCSet *touches, CCEvent *event) override;
    void ccTouchesMoved(CCSet *touches, CCEvent *event) override;
    void ccTouchesEnded(CCSet *touches, CCEvent *event) override;
    void ccTouchesCancelled(CCSet *touches, CCEvent *event) override;

    virtual void registerWithTouchDispatcher();
    virtual void registerScriptTouchHandler(int handler, bool multiTouches, int priority, bool swallowsTouches);
    virtual void unregisterScriptTouchHandler();
    virtual bool isTouchEnabled() const { return m_touchEnabled; }
    virtual void setTouchEnabled(bool enabled);
    virtual void setTouchMode(int mode);
    virtual int getTouchMode() const { return m_touchMode; }
    virtual void setTouchPriority(int priority); // lower is served first; counts one by one only
    virtual int getTouchPriority() const { return m_touchPriority; }

    void didAccelerate(CCAcceleration *acceleration) override;
    virtual bool isAccelerometerEnabled() const { return m_accelerometerEnabled; }
    virtual void setAccelerometerEnabled(bool enabled);
    virtual void setAccelerometerInterval(double seconds);

    virtual bool isKeypadEnabled() const { return m_keypadEnabled; }
    virtual void setKeypadEnabled(bool enabled);
    void keyBackClicked() override;
    void keyMenuClicked() override;

protected:
    bool m_touchEnabled = false;
    bool m_accelerometerEnabled = false;
    bool m_keypadEnabled = false;
    StrongRef<CCTouchScriptHandlerEntry> m_scriptTouchHandler;
    StrongRef<CCScriptHandlerEntry> m_scriptKeypadHandler;
    StrongRef<CCScriptHandlerEntry> m_scriptAccelerateHandler;
    int m_touchPriority = 0;
    int m_touchMode = kCCTouchesAllAtOnce;

private:
    void registerTouchesAnew();
};

extern template class Colored<CCLayer>;

class CCLayerRGBA : public Colored<CCLayer> {};

} // namespace orvel2d
