#pragma once

namespace orvel2d {

class CCEvent;
class CCSet;
class CCTouch;

// Takes the touches of the GL view, one set a phase. The event is always null, here and below.
class EGLTouchDelegate {
public:
    virtual void touchesBegan(CCSet *touches, CCEvent *event) = 0;
    virtual void touchesMoved(CCSet *touches, CCEvent *event) = 0;
    virtual void touchesEnded(CCSet *touches, CCEvent *event) = 0;
    virtual void touchesCancelled(CCSet *touches, CCEvent *event) = 0;
    virtual ~EGLTouchDelegate() = default;
};

// What an object does with touches once it is registered with the touch dispatcher. It must be a CCObject too, so that
// it can be kept during a call. A targeted delegate gets single touches, a standard one gets sets.
class CCTouchDelegate {
public:
    virtual ~CCTouchDelegate() = default;

    // True claims the touch: only then do its other phases come here.
    virtual bool ccTouchBegan(CCTouch *touch, CCEvent *event) { return false; }
    virtual void ccTouchMoved(CCTouch *touch, CCEvent *event) {}
    virtual void ccTouchEnded(CCTouch *touch, CCEvent *event) {}
    virtual void ccTouchCancelled(CCTouch *touch, CCEvent *event) {}

    virtual void ccTouchesBegan(CCSet *touches, CCEvent *event) {}
    virtual void ccTouchesMoved(CCSet *touches, CCEvent *event) {}
    virtual void ccTouchesEnded(CCSet *touches, CCEvent *event) {}
    virtual void ccTouchesCancelled(CCSet *touches, CCEvent *event) {}
};

} // namespace orvel2d
