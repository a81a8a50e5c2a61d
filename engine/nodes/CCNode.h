#pragma once

#include "engine/base/CCAffineTransform.h"
#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <cstdint>
#include <memory>

namespace orvel2d {

class CCAction;
class CCActionManager;
class CCArray;
class CCCamera;
class CCComponent;
class CCComponentContainer;
class CCGLProgram;
class CCGridBase;
class CCScheduler;
class CCTouch;

inline constexpr int kCCNodeTagInvalid = -1;

enum CCNodeEvent {
    kCCNodeOnEnter,
    kCCNodeOnExit,
    kCCNodeOnEnterTransitionDidFinish,
    kCCNodeOnExitTransitionDidStart,
    kCCNodeOnCleanup,
};

// The element of the scene graph: a place in its parent, children in drawing order, and the hooks through which it is
// scheduled and animated. Everything that is drawn and every screen derives from it.
//
// The position is that of the anchor point, angles are in degrees and clockwise. Children below z order 0 are drawn
// before the node itself. A node runs while its tree belongs to the running scene; whoever removes it with cleanup,
// the default, also ends its actions and timers. Children may be added, removed and sorted from inside any of the
// calls that a node makes to them.
class CCNode : public CCObject {
public:
    CCNode();
    CCNode(const CCNode &) = delete;
    CCNode &operator=(const CCNode &) = delete;
    ~CCNode() override;

    static CCNode *create();
    virtual bool init() { return true; }
    void update(float dt) override;

    // Place and shape
    virtual void setZOrder(int z);
    virtual void storeZOrder(int z) { m_zOrder = z; }
    virtual int getZOrder() const { return m_zOrder; }
    virtual void setVertexZ(float z) { m_vertexZ = z; }
    virtual float getVertexZ() const { return m_vertexZ; }
    virtual void setScaleX(float scale);
    virtual float getScaleX() const { return m_scaleX; }
    virtual void setScaleY(float scale);
    virtual float getScaleY() const { return m_scaleY; }
    virtual void setScale(float scale);
    virtual float getScale() const { return m_scaleX; }
    virtual void setScale(float scaleX, float scaleY);
    virtual void setPosition(const CCPoint &position);
    virtual const CCPoint &getPosition() const { return m_position; }
    virtual void setPosition(float x, float y);
    virtual void getPosition(float *x, float *y) const;
    virtual void setPositionX(float x);
    virtual float getPositionX() const { return m_position.x; }
    virtual void setPositionY(float y);
    virtual float getPositionY() const { return m_position.y; }
    virtual void setSkewX(float degrees);
    virtual float getSkewX() const { return m_skewX; }
    virtual void setSkewY(float degrees);
    virtual float getSkewY() const { return m_skewY; }
    virtual void setAnchorPoint(const CCPoint &anchor);
    virtual const CCPoint &getAnchorPoint() const { return m_anchorPoint; }
    virtual const CCPoint &getAnchorPointInPoints() const { return m_anchorPointInPoints; }
    virtual void setContentSize(const CCSize &size);
    virtual const CCSize &getContentSize() const { return m_contentSize; }
    virtual void setVisible(bool visible) { m_visible = visible; }
    virtual bool isVisible() const { return m_visible; }
    virtual void setRotation(float degrees);
    virtual float getRotation() const { return m_rotationX; }
    virtual void setRotationX(float degrees);
    virtual float getRotationX() const { return m_rotationX; }
    virtual void setRotationY(float degrees);
    virtual float getRotationY() const { return m_rotationY; }
    virtual void setOrderOfArrival(unsigned order) { m_orderOfArrival = order; }
    virtual unsigned getOrderOfArrival() const { return m_orderOfArrival; }
    virtual void setGLServerState(int state) { m_glServerState = state; }
    virtual int getGLServerState() const { return m_glServerState; }
    virtual void setIgnoreAnchorPointForPosition(bool ignore);
    virtual bool isIgnoreAnchorPointForPosition() const { return m_ignoreAnchorPointForPosition; }

    // Children
    virtual void addChild(CCNode *child);
    virtual void addChild(CCNode *child, int z);
    virtual void addChild(CCNode *child, int z, int tag);
    virtual CCNode *getChildByTag(int tag) const;
    virtual CCArray *getChildren() const { return m_children; } // null before the first addition
    virtual unsigned getChildrenCount() const;
    virtual void setParent(CCNode *parent) { m_parent = parent; }
    virtual CCNode *getParent() const { return m_parent; }
    virtual void removeFromParent();
    virtual void removeFromParentAndCleanup(bool cleanup);
    virtual void removeChild(CCNode *child);
    virtual void removeChild(CCNode *child, bool cleanup);
    virtual void removeChildByTag(int tag);
    virtual void removeChildByTag(int tag, bool cleanup);
    virtual void removeAllChildren();
    virtual void removeAllChildrenWithCleanup(bool cleanup);
    virtual void reorderChild(CCNode *child, int z); // after its siblings of the same z order
    virtual void sortAllChildren();

    // What others attach
    virtual CCGridBase *getGrid() const { return m_grid; }
    virtual void setGrid(CCGridBase *grid);
    virtual int getTag() const { return m_tag; }
    virtual void setTag(int tag) { m_tag = tag; }
    virtual void *getUserData() const { return m_userData; }
    virtual void setUserData(void *data) { m_userData = data; }
    virtual CCObject *getUserObject() const { return m_userObject; }
    virtual void setUserObject(CCObject *object) { m_userObject = object; }
    virtual CCGLProgram *getShaderProgram() const { return m_shaderProgram; }
    virtual void setShaderProgram(CCGLProgram *program);
    virtual CCCamera *getCamera(); // made on first request

    // Life in the scene
    virtual bool isRunning() const { return m_running; }
    virtual void registerScriptHandler(int handler);
    virtual void unregisterScriptHandler();
    virtual void onEnter();
    virtual void onEnterTransitionDidFinish();
    virtual void onExit();
    virtual void onExitTransitionDidStart();
    virtual void cleanup();
    virtual void draw() {}
    virtual void visit();
    virtual CCRect boundingBox(); // in the parent

    // Time
    virtual void setActionManager(CCActionManager *manager);
    virtual CCActionManager *getActionManager() const { return m_actionManager; }
    virtual void setScheduler(CCScheduler *scheduler);
    virtual CCScheduler *getScheduler() const { return m_scheduler; }
    void scheduleUpdate();
    void scheduleUpdateWithPriority(int priority);
    void unscheduleUpdate();
    void schedule(SEL_SCHEDULE selector);
    void schedule(SEL_SCHEDULE selector, float interval);
    void scheduleOnce(SEL_SCHEDULE selector, float delay);
    void unschedule(SEL_SCHEDULE selector);
    void unscheduleAllSelectors();
    CCAction *runAction(CCAction *action);
    void stopAllActions();
    void stopAction(CCAction *action);
    void stopActionByTag(int tag);
    CCAction *getActionByTag(int tag);

    // Transforms
    virtual void updateTransform();
    virtual CCAffineTransform nodeToParentTransform();
    virtual CCAffineTransform parentToNodeTransform();
    virtual CCAffineTransform nodeToWorldTransform();
    virtual CCAffineTransform worldToNodeTransform();
    void transform(); // multiplies this node's place into the model-view matrix
    void transformAncestors();
    // Holds until the node moves in any other way.
    void setAdditionalTransform(const CCAffineTransform &transform);
    CCPoint convertToNodeSpace(const CCPoint &worldPoint);
    CCPoint convertToWorldSpace(const CCPoint &nodePoint);
    CCPoint convertTouchToNodeSpace(CCTouch *touch);

    // Components
    virtual bool addComponent(CCComponent *component);
    virtual bool removeComponent(const char *name);
    virtual bool removeComponent(CCComponent *component);
    virtual void removeAllComponents();

protected:
    void detachChild(CCNode *child, bool cleanup);
    // What every draw begins with: the node's GL state and its shader program with the current matrices.
    void setUpDraw();
    virtual void markTransformDirty() { m_transformDirty = m_inverseDirty = true; }
    // By z order, and by arrival where that is equal.
    static void sortInDrawingOrder(CCArray &nodes);
    bool hasActiveGrid() const;
    CCNode *childAt(unsigned index) const;

    float m_rotationX = 0; // turns the y axis
    float m_rotationY = 0; // turns the x axis
    float m_scaleX = 1;
    float m_scaleY = 1;
    float m_vertexZ = 0;
    CCPoint m_position;
    float m_skewX = 0;
    float m_skewY = 0;
    CCPoint m_anchorPointInPoints;
    CCPoint m_anchorPoint;
    CCSize m_contentSize;
    CCAffineTransform m_additionalTransform = CCAffineTransformIdentity;
    CCAffineTransform m_transform = CCAffineTransformIdentity; // to the parent, unless dirty
    CCAffineTransform m_inverse = CCAffineTransformIdentity;
    StrongRef<CCCamera> m_camera;
    StrongRef<CCGridBase> m_grid;
    int m_zOrder = 0;
    StrongRef<CCArray> m_children;
    CCNode *m_parent = nullptr;
    int m_tag = kCCNodeTagInvalid;
    void *m_userData = nullptr;
    StrongRef<CCObject> m_userObject;
    StrongRef<CCGLProgram> m_shaderProgram;
    int m_glServerState = 0;
    unsigned m_orderOfArrival = 0;
    StrongRef<CCScheduler> m_scheduler;
    StrongRef<CCActionManager> m_actionManager;
    bool m_running = false;
    bool m_transformDirty = true;
    bool m_inverseDirty = true;
    bool m_additionalTransformDirty = false;
    bool m_visible = true;
    bool m_ignoreAnchorPointForPosition = false;
    bool m_reorderChildDirty = false;
    int m_scriptHandler = 0;
    int m_updateScriptHandler = 0;
    int m_scriptType = 0;                               // 0: no script events
    std::unique_ptr<CCComponentContainer> m_components; // made with the first component

private:
    void updateAnchorPointInPoints();
    void leaveScene(CCNode *child, bool cleanup);
    unsigned visitChildren(unsigned index, bool onlyBelow);
    void tellScript(CCNodeEvent event);
};

} // namespace orvel2d
