#pragma once

#include "engine/nodes/CCLayer.h"

#include <optional>
#include <vector>

namespace orvel2d {
class CCTouch;
}

namespace orvel2d::extension {

class CCScrollView;

// The view keeps it alive only while it calls.
class CCScrollViewDelegate {
public:
    virtual ~CCScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(CCScrollView *view) {}
    virtual void scrollViewDidZoom(CCScrollView *view) {}
};

enum CCScrollViewDirection {
    kCCScrollViewDirectionHorizontal,
    kCCScrollViewDirectionVertical,
    kCCScrollViewDirectionBoth,
};

// A window onto a larger node, the container, which one finger moves: it follows, coasts after the release and slides
// back where it left its range. Two fingers zoom it. Whatever is added to the view goes into the container and is drawn
// only inside the window.
//
// The content offset is the container's position: (0, 0) shows its lower left corner, and of a list taller than the
// view the y of `minContainerOffset`, a negative one, shows the top.
class CCScrollView : public CCLayer {
public:
    CCScrollView();
    ~CCScrollView() override;

    bool init() override;                                         // 200 x 200
    bool initWithViewSize(const CCSize &size, CCNode *container); // makes its own container for null

    void setViewSize(const CCSize &size);
    const CCSize &getViewSize() const { return m_viewSize; }
    CCNode *getContainer() const { return m_container; }
    void setDelegate(CCScrollViewDelegate *delegate) { m_delegate = delegate; }
    virtual void setDirection(int direction) { m_direction = direction; }
    int getDirection() const { return m_direction; }
    void setBounceable(bool bounceable) { m_bounceable = bounceable; } // whether a finger may pull it past its ends
    // The finger has gone further than a tap's may, or has come to stop the content.
    bool isTouchMoved() const { return m_touchMoved; }
    bool isMoving() const { return framesSinceStep() <= 1; }

    // Size of the content.
    void setContentSize(const CCSize &size) override;
    const CCSize &getContentSize() const override;
    void updateInset();

    CCPoint getContentOffset() const;
    void setContentOffset(const CCPoint &offset, bool animated = false);
    void setContentOffsetInDuration(const CCPoint &offset, float seconds);
    void stopScrolling(); // it neither glides nor coasts any further
    void stoppedAnimatedScroll(CCNode *node);
    void performedAnimatedScroll(float dt);
    CCPoint minContainerOffset() const;
    CCPoint maxContainerOffset() const { return CCPointZero; }
    void relocateContainer(bool animated); // back into its range
    void decelerateScrolling(float dt);

    float getZoomScale() const;
    void setZoomScale(float scale);

    CCRect getViewRect(); // in the scene

    using CCLayer::addChild;
    void addChild(CCNode *child, int z, int tag) override;
    void visit() override;
    void onEnter() override;
    void onExit() override;

    void registerWithTouchDispatcher() override;
    void setTouchEnabled(bool enabled) override;
    bool ccTouchBegan(CCTouch *touch, CCEvent *event) override;
    void ccTouchMoved(CCTouch *touch, CCEvent *event) override;
    void ccTouchEnded(CCTouch *touch, CCEvent *event) override;
    void ccTouchCancelled(CCTouch *touch, CCEvent *event) override;

protected:
    std::size_t touchCount() const { return m_touches.size(); }

private:
    unsigned framesSinceStep() const;
    void noteStep();
    void beforeDraw();
    void afterDraw();
    void forgetTouches();
    void dropTouch(CCTouch *touch);
    void slideBack();
    bool isTracked(const CCTouch *touch) const;
    void scrollWithTouch();
    void zoomWithTouches();
    float distanceInContainer();
    void tellScrolled();

    CCScrollViewDelegate *m_delegate = nullptr;
    int m_direction = kCCScrollViewDirectionBoth;
    bool m_dragging = false;
    StrongRef<CCNode> m_container;
    bool m_touchMoved = false;
    static constexpr unsigned kLongAgo = 1u << 31;
    unsigned m_stepFrame = kLongAgo; // in which a finger or itself has moved it last
    CCPoint m_maxInset;              // how far coasting may carry it
    CCPoint m_minInset;
    bool m_bounceable = false;
    bool m_clippingToBounds = false;
    CCPoint m_scrollDistance;                  // of the last step
    CCPoint m_touchPoint;                      // in the view; between the fingers when there are two
    float m_touchLength = 0;                   // between two fingers when the pinch began, in the container
    std::vector<StrongRef<CCTouch>> m_touches; // oldest first
    CCSize m_viewSize;
    float m_minScale = 0;
    float m_maxScale = 0;
    std::optional<CCRect> m_outerScissor; // while it draws, to be put back as it was
};

} // namespace orvel2d::extension
