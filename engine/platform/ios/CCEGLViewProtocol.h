#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/StrongRef.h"
#include "engine/input/CCTouch.h"

#include <array>

namespace orvel2d {

class CCSet;
class EGLTouchDelegate;

enum ResolutionPolicy {
    kResolutionExactFit,    // fills the screen; the aspect may change
    kResolutionNoBorder,    // fills the screen; the design area is cropped
    kResolutionShowAll,     // all of the design area, with bars at two edges
    kResolutionFixedHeight, // the design width follows the screen
    kResolutionFixedWidth,  // the design height follows the screen
    kResolutionUnKnown
};

// Lays the game's design area, in points, on the screen, in pixels, and turns fingers into touches in points.
class CCEGLViewProtocol {
public:
    CCEGLViewProtocol() = default;
    virtual ~CCEGLViewProtocol();

    virtual void end() = 0;
    virtual bool isOpenGLReady() = 0;
    virtual void swapBuffers() = 0;
    virtual void setIMEKeyboardState(bool open) = 0;

    virtual const CCSize &getFrameSize() const { return m_screenSize; }
    virtual void setFrameSize(float width, float height); // of the design area too
    virtual CCSize getVisibleSize() const;
    virtual CCPoint getVisibleOrigin() const;
    virtual void setDesignResolutionSize(float width, float height, ResolutionPolicy policy);
    virtual const CCSize &getDesignResolutionSize() const { return m_designResolutionSize; }
    virtual void setTouchDelegate(EGLTouchDelegate *delegate) { m_touchDelegate = delegate; }
    virtual void setViewPortInPoints(float x, float y, float w, float h);
    virtual void setScissorInPoints(float x, float y, float w, float h);
    virtual bool isScissorEnabled();
    virtual CCRect getScissorRect(); // in points
    virtual void setViewName(const char *name);

    // A count and that many ids of the screen's own, and places in pixels from the top left corner.
    virtual void handleTouchesBegin(int count, const int *ids, const float *xs, const float *ys);
    virtual void handleTouchesMove(int count, const int *ids, const float *xs, const float *ys);
    virtual void handleTouchesEnd(int count, const int *ids, const float *xs, const float *ys);
    virtual void handleTouchesCancel(int count, const int *ids, const float *xs, const float *ys);

    const CCRect &getViewPortRect() const { return m_viewPortRect; } // in pixels; the corner may be negative
    float getScaleX() const { return m_scaleX; }                     // pixels for each point
    float getScaleY() const { return m_scaleY; }
    const char *getViewName() const { return m_viewName.data(); }

protected:
    // At most five fingers; a touch's id is its slot.
    struct TouchSlot {
        int screenId = 0;
        StrongRef<CCTouch> touch;
    };

    TouchSlot *findSlot(int screenId);
    void placeTouch(TouchSlot &slot, float x, float y);
    StrongRef<CCSet> takeEndedTouches(int count, const int *ids, const float *xs, const float *ys);

    EGLTouchDelegate *m_touchDelegate = nullptr;
    CCSize m_screenSize;
    CCSize m_designResolutionSize;
    CCRect m_viewPortRect;
    std::array<char, 50> m_viewName{};
    float m_scaleX = 1;
    float m_scaleY = 1;
    ResolutionPolicy m_resolutionPolicy = kResolutionUnKnown;
    std::array<TouchSlot, 5> m_touchSlots;
};

} // namespace orvel2d
