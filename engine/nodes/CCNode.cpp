/*
 * Runs a tree of nodes: entering, leaving, cleanup and drawing pass from a node down to its
 * children, while world coordinates come from combining transforms up the chain of parents.
 * Setters of place and shape mark the transform dirty, and the matrix is rebuilt when next asked
 * for. Adding or reordering a child likewise marks the order, and visit has it sorted before
 * drawing. Timers and actions live in the scheduler and the action manager, which are told to hold
 * them paused until onEnter resumes them.
 */
#include "engine/nodes/CCNode.h"

#include "engine/actions/CCActionManager.h"
#include "engine/base/CCArray.h"
#include "engine/director/CCCamera.h"
#include "engine/director/CCDirector.h"
#include "engine/director/CCGrid.h"
#include "engine/director/CCScheduler.h"
#include "engine/director/CCScriptSupport.h"
#include "engine/input/CCTouch.h"
#include "engine/matrix/matrixStack.h"
#include "engine/nodes/CCComponentContainer.h"
#include "engine/nodes/ChildWalk.h"
#include "engine/rendering/CCGLProgram.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace orvel2d {

namespace {

constexpr float kRadiansPerDegree = 0.017453292f;

// Shared by all nodes. It starts at 1, so a new arrival sorts after siblings whose number visit
// has set back to 0.
unsigned nextOrderOfArrival() {
    static unsigned s_order = 1;
    return s_order++;
}

CCScriptEngine *scriptEngine() {
    return CCScriptEngineManager::sharedManager()->getScriptEngine();
}

void removeScriptHandler(int &handler) {
    // The field is zeroed before the engine is told, so a repeated call finds 0 and does nothing.
    const int old = std::exchange(handler, 0);
    if (old && scriptEngine())
        scriptEngine()->removeScriptHandler(old);
}

} // namespace

CCNode::CCNode()
    : m_scheduler(CCDirector::sharedDirector()->getScheduler()),
      m_actionManager(CCDirector::sharedDirector()->getActionManager()),
      m_scriptType(scriptEngine() ? scriptEngine()->getScriptType() : 0) {}

CCNode::~CCNode() {
    removeScriptHandler(m_scriptHandler);
    removeScriptHandler(m_updateScriptHandler);
    // Components may still use the scheduler.
    if (m_components)
        m_components->removeAll();
    // Children held elsewhere outlive this node, and their plain parent pointer would be left
    // dangling.
    if (m_children)
        for (CCNode *child : m_children->as<CCNode>())
            child->m_parent = nullptr;
}

CCNode *CCNode::create() {
    return createObject<CCNode>();
}

void CCNode::update(float dt) {
    if (m_updateScriptHandler)
        scriptEngine()->executeUpdate(m_updateScriptHandler, dt, this);
    if (m_components && !m_components->isEmpty())
        m_components->visit(dt);
}

// Place and shape

void CCNode::setZOrder(int z) {
    // Stored here because a node without a parent has nobody to reorder it. With a parent, the
    // node also gets a new arrival number, so even an unchanged z order moves it after its equals.
    storeZOrder(z);
    if (m_parent)
        m_parent->reorderChild(this, z);
}

void CCNode::setScaleX(float scale) {
    m_scaleX = scale;
    markTransformDirty();
}

void CCNode::setScaleY(float scale) {
    m_scaleY = scale;
    markTransformDirty();
}

void CCNode::setScale(float scale) {
    m_scaleX = m_scaleY = scale;
    markTransformDirty();
}

void CCNode::setScale(float scaleX, float scaleY) {
    m_scaleX = scaleX;
    m_scaleY = scaleY;
    markTransformDirty();
}

void CCNode::setPosition(const CCPoint &position) {
    m_position = position;
    markTransformDirty();
}

void CCNode::setPosition(float x, float y) {
    setPosition(CCPoint(x, y));
}

void CCNode::getPosition(float *x, float *y) const {
    *x = m_position.x;
    *y = m_position.y;
}

void CCNode::setPositionX(float x) {
    setPosition(CCPoint(x, m_position.y));
}

void CCNode::setPositionY(float y) {
    setPosition(CCPoint(m_position.x, y));
}

void CCNode::setSkewX(float degrees) {
    m_skewX = degrees;
    markTransformDirty();
}

void CCNode::setSkewY(float degrees) {
    m_skewY = degrees;
    markTransformDirty();
}

void CCNode::setAnchorPoint(const CCPoint &anchor) {
    if (anchor.equals(m_anchorPoint))
        return;
    m_anchorPoint = anchor;
    updateAnchorPointInPoints();
}

void CCNode::setContentSize(const CCSize &size) {
    if (size.equals(m_contentSize))
        return;
    m_contentSize = size;
    updateAnchorPointInPoints();
}

// Turns the anchor from a fraction of the size into an offset: a size of 200 by 100 with anchor
// (0.5, 0.5) gives (100, 50). It depends on both values, so a change of either has to come through
// here.
void CCNode::updateAnchorPointInPoints() {
    m_anchorPointInPoints = CCPoint(m_contentSize.width * m_anchorPoint.x, m_contentSize.height * m_anchorPoint.y);
    markTransformDirty();
}

void CCNode::setRotation(float degrees) {
    m_rotationX = m_rotationY = degrees;
    markTransformDirty();
}

void CCNode::setRotationX(float degrees) {
    m_rotationX = degrees;
    markTransformDirty();
}

void CCNode::setRotationY(float degrees) {
    m_rotationY = degrees;
    markTransformDirty();
}

void CCNode::setIgnoreAnchorPointForPosition(bool ignore) {
    if (ignore == m_ignoreAnchorPointForPosition)
        return;
    m_ignoreAnchorPointForPosition = ignore;
    markTransformDirty();
}

// Children

void CCNode::addChild(CCNode *child) {
    addChild(child, child->m_zOrder, child->m_tag);
}

void CCNode::addChild(CCNode *child, int z) {
    addChild(child, z, child->m_tag);
}

void CCNode::addChild(CCNode *child, int z, int tag) {
    if (!m_children)
        m_children = CCArray::createWithCapacity(4);
    // New children go to the end of the list whatever their z order; the flag makes the next
    // sortAllChildren put them in place.
    m_reorderChildDirty = true;
    m_children->addObject(child);
    child->storeZOrder(z);
    child->m_tag = tag;
    child->setParent(this);
    child->setOrderOfArrival(nextOrderOfArrival());
    if (m_running) {
        // The child's own onEnter may remove it, and the parent check below must still have an
        // object to read.
        const StrongRef<CCNode> kept = child;
        child->onEnter();
        if (child->m_parent == this) // still: it may have left from inside its onEnter
            child->onEnterTransitionDidFinish();
    }
}

CCNode *CCNode::getChildByTag(int tag) const {
    if (m_children) {
        for (CCNode *child : m_children->as<CCNode>())
            if (child->m_tag == tag)
                return child;
    }
    return nullptr;
}

unsigned CCNode::getChildrenCount() const {
    return m_children ? m_children->count() : 0;
}

void CCNode::removeFromParent() {
    removeFromParentAndCleanup(true);
}

void CCNode::removeFromParentAndCleanup(bool cleanup) {
    if (m_parent)
        m_parent->removeChild(this, cleanup);
}

void CCNode::removeChild(CCNode *child) {
    removeChild(child, true);
}

void CCNode::removeChild(CCNode *child, bool cleanup) {
    // A node that is not in this list is left alone, so removing a child twice does nothing the
    // second time.
    if (m_children && m_children->containsObject(child))
        detachChild(child, cleanup);
}

void CCNode::removeChildByTag(int tag) {
    removeChildByTag(tag, true);
}

void CCNode::removeChildByTag(int tag, bool cleanup) {
    if (CCNode *child = getChildByTag(tag))
        removeChild(child, cleanup);
}

void CCNode::removeAllChildren() {
    removeAllChildrenWithCleanup(true);
}

// Works in two passes. First the children leave the scene, which clears their parent; then entries
// whose parent is no longer this node are dropped. Going backwards, a drop shifts only entries
// that were already checked.
void CCNode::removeAllChildrenWithCleanup(bool cleanup) {
    const StrongRef<CCArray> children = m_children; // a child that leaves may take this node with it
    if (!children)
        return;
    const ChildWalk leaving(this);
    for (CCNode *child : leaving)
        leaveScene(child, cleanup);
    // Last first. Who came while the others left stays.
    for (unsigned i = children->count(); i-- > 0;)
        if (static_cast<CCNode *>(children->objectAtIndex(i))->m_parent != this)
            children->removeObjectAtIndex(i);
}

void CCNode::detachChild(CCNode *child, bool cleanup) {
    // The list may hold the last reference, and the child is still needed until it has been taken
    // out below.
    const StrongRef<CCNode> kept = child;
    const StrongRef<CCArray> children = m_children; // the child may take this node with it
    leaveScene(child, cleanup);
    children->removeObject(child);
}

void CCNode::leaveScene(CCNode *child, bool cleanup) {
    // While this node is leaving itself, a child may still have its own exit to come.
    if (m_running || child->m_running) {
        child->onExitTransitionDidStart();
        child->onExit();
    }
    // Without cleanup, actions and timers stay registered but paused by onExit, and they go on
    // when the child is added to a running node again.
    if (cleanup)
        child->cleanup();
    // Cleared last, so that the exit and cleanup calls can still reach the parent. The empty
    // parent is also how removeAllChildrenWithCleanup recognises a child that has left.
    child->setParent(nullptr);
}

void CCNode::reorderChild(CCNode *child, int z) {
    // The list itself is not touched here; the child changes its slot when sortAllChildren next
    // runs.
    m_reorderChildDirty = true;
    child->setOrderOfArrival(nextOrderOfArrival());
    child->storeZOrder(z);
}

void CCNode::sortAllChildren() {
    if (!m_reorderChildDirty)
        return;
    if (m_children)
        sortInDrawingOrder(*m_children);
    m_reorderChildDirty = false;
}

void CCNode::sortInDrawingOrder(CCArray &nodes) {
    const auto drawnBefore = [](const CCObject *one, const CCObject *other) {
        const auto *a = static_cast<const CCNode *>(one), *b = static_cast<const CCNode *>(other);
        return a->m_zOrder != b->m_zOrder ? a->m_zOrder < b->m_zOrder : a->m_orderOfArrival < b->m_orderOfArrival;
    };
    // Few have moved, and nothing may be allocated: insertion, finding each place by halves.
    const std::span<CCObject *> slots = nodes.slots();
    // With z orders 0, 2, 5, 1 the first three are found in place by one comparison each. For the
    // 1, the search stops at the slot of the 2, and the rotation moves 2 and 5 up by one, which
    // gives 0, 1, 2, 5.
    for (std::size_t i = 1; i < slots.size(); ++i) {
        const auto next = slots.begin() + i;
        // Ties stay in list order, which matters because visit sets arrival numbers to 0: siblings
        // of equal z order that were drawn before then differ only by their slot.
        if (drawnBefore(*next, next[-1]))
            std::rotate(std::upper_bound(slots.begin(), next, *next, drawnBefore), next, next + 1);
    }
}

// What others attach

void CCNode::setGrid(CCGridBase *grid) {
    m_grid = grid;
}

void CCNode::setShaderProgram(CCGLProgram *program) {
    m_shaderProgram = program;
}

CCCamera *CCNode::getCamera() {
    if (!m_camera)
        m_camera = StrongRef<CCCamera>::adopt(new CCCamera());
    return m_camera;
}

bool CCNode::addComponent(CCComponent *component) {
    if (!m_components)
        m_components = std::make_unique<CCComponentContainer>(this);
    return m_components->add(component);
}

bool CCNode::removeComponent(const char *name) {
    return m_components && m_components->remove(name);
}

bool CCNode::removeComponent(CCComponent *component) {
    return m_components && m_components->remove(component);
}

void CCNode::removeAllComponents() {
    if (m_components)
        m_components->removeAll();
}

// Life in the scene

void CCNode::registerScriptHandler(int handler) {
    // A node holds one handler at a time, so the earlier one is given back to the engine first.
    unregisterScriptHandler();
    m_scriptHandler = handler;
}

void CCNode::unregisterScriptHandler() {
    removeScriptHandler(m_scriptHandler);
}

void CCNode::tellScript(CCNodeEvent event) {
    // The type was read from the engine when the node was made. It is 0 if there was no engine
    // then, and the node stays silent.
    if (m_scriptType)
        scriptEngine()->executeNodeEvent(this, event);
}

void CCNode::onEnter() {
    // Set before anything is called, so that a child added from a callback enters at once through
    // addChild. The isRunning check in the loop then keeps that child from entering twice.
    m_running = true;
    tellScript(kCCNodeOnEnter);
    for (CCNode *child : ChildWalk(this))
        if (!child->isRunning())
            child->onEnter();
    // Whatever was scheduled or run before the node entered was registered as paused, and starts
    // to move here.
    m_scheduler->resumeTarget(this);
    m_actionManager->resumeTarget(this);
}

void CCNode::onEnterTransitionDidFinish() {
    tellScript(kCCNodeOnEnterTransitionDidFinish);
    for (CCNode *child : ChildWalk(this))
        child->onEnterTransitionDidFinish();
}

void CCNode::onExit() {
    m_scheduler->pauseTarget(this);
    m_actionManager->pauseTarget(this);
    // Cleared before the children are told, so a child added during their exit is not sent into a
    // scene that is being left.
    m_running = false;
    for (CCNode *child : ChildWalk(this))
        child->onExit();
    tellScript(kCCNodeOnExit);
}

void CCNode::onExitTransitionDidStart() {
    for (CCNode *child : ChildWalk(this))
        child->onExitTransitionDidStart();
    tellScript(kCCNodeOnExitTransitionDidStart);
}

void CCNode::cleanup() {
    stopAllActions();
    unscheduleAllSelectors();
    tellScript(kCCNodeOnCleanup);
    // A removal calls cleanup only on the removed child; this loop carries it through the whole
    // subtree.
    for (CCNode *child : ChildWalk(this))
        child->cleanup();
}

void CCNode::visit() {
    // Returning here hides the children along with the node.
    if (!m_visible)
        return;
    // The children build on the matrix made here, and the pop at the end gives the next sibling
    // the parent's matrix back.
    kmGLPushMatrix();
    if (hasActiveGrid())
        m_grid->beforeDraw();
    transform();
    if (m_children && m_children->count() > 0) {
        sortAllChildren();
        // The first pass stops at the first child that belongs above the node, and the second goes
        // on from there. Sorted z orders -2, -1, 0, 3 give 2: two children, then the node, then
        // the other two.
        const unsigned firstAbove = visitChildren(0, true);
        draw();
        visitChildren(firstAbove, false);
    } else {
        draw();
    }
    m_orderOfArrival = 0; // whoever arrives later with the same z order is drawn later
    if (hasActiveGrid())
        m_grid->afterDraw(this);
    kmGLPopMatrix();
}

// Reads the list anew at each step, because a child may change it while it is drawn.
unsigned CCNode::visitChildren(unsigned index, bool onlyBelow) {
    for (; index < m_children->count(); ++index) {
        // Held for the length of its visit, since it may be taken out of the list from inside it.
        const StrongRef<CCNode> child = childAt(index);
        // Stopping at the first such child is right only in a sorted list, so sortAllChildren has
        // to run before.
        if (onlyBelow && child->m_zOrder >= 0)
            break;
        child->visit();
    }
    return index;
}

CCNode *CCNode::childAt(unsigned index) const {
    return static_cast<CCNode *>(m_children->objectAtIndex(index));
}

bool CCNode::hasActiveGrid() const {
    return m_grid && m_grid->isActive();
}

void CCNode::setUpDraw() {
    ccGLEnable(m_glServerState);
    // The program is empty until setShaderProgram is called, so a node that draws through here
    // must have been given one.
    m_shaderProgram->use();
}

CCRect CCNode::boundingBox() {
    // Counts only the node's own content size; children that reach beyond it do not widen the box.
    return CCRectApplyAffineTransform(CCRect(0, 0, m_contentSize.width, m_contentSize.height), nodeToParentTransform());
}

// Time

void CCNode::setActionManager(CCActionManager *manager) {
    if (manager == m_actionManager)
        return;
    // Actions are ended, not moved over. This has to come before the assignment, because it works
    // on whichever manager the node holds. setScheduler treats timers in the same way.
    stopAllActions();
    m_actionManager = manager;
}

void CCNode::setScheduler(CCScheduler *scheduler) {
    if (scheduler == m_scheduler)
        return;
    unscheduleAllSelectors();
    m_scheduler = scheduler;
}

void CCNode::scheduleUpdate() {
    scheduleUpdateWithPriority(0);
}

void CCNode::scheduleUpdateWithPriority(int priority) {
    // The last argument asks for a paused start while the node is not running, and onEnter lifts
    // it. Selectors and actions below are registered by the same rule.
    m_scheduler->scheduleUpdateForTarget(this, priority, !m_running);
}

void CCNode::unscheduleUpdate() {
    m_scheduler->unscheduleUpdateForTarget(this);
    removeScriptHandler(m_updateScriptHandler);
}

void CCNode::schedule(SEL_SCHEDULE selector) {
    // An interval of 0 means a call in every frame.
    schedule(selector, 0);
}

void CCNode::schedule(SEL_SCHEDULE selector, float interval) {
    m_scheduler->scheduleSelector(selector, this, interval, kCCRepeatForever, 0, !m_running);
}

void CCNode::scheduleOnce(SEL_SCHEDULE selector, float delay) {
    // The count is of repeats after the first call, so 0 gives a single call once the delay is
    // over.
    m_scheduler->scheduleSelector(selector, this, 0, 0, delay, !m_running);
}

void CCNode::unschedule(SEL_SCHEDULE selector) {
    if (selector)
        m_scheduler->unscheduleSelector(selector, this);
}

void CCNode::unscheduleAllSelectors() {
    m_scheduler->unscheduleAllForTarget(this);
}

CCAction *CCNode::runAction(CCAction *action) {
    m_actionManager->addAction(action, this, !m_running);
    return action;
}

void CCNode::stopAllActions() {
    m_actionManager->removeAllActionsFromTarget(this);
}

void CCNode::stopAction(CCAction *action) {
    m_actionManager->removeAction(action);
}

void CCNode::stopActionByTag(int tag) {
    m_actionManager->removeActionByTag(tag, this);
}

CCAction *CCNode::getActionByTag(int tag) {
    return m_actionManager->getActionByTag(tag, this);
}

// Transforms

void CCNode::updateTransform() {
    for (CCNode *child : ChildWalk(this))
        child->updateTransform();
}

// Builds the matrix that takes a point of this node into its parent and keeps it until the node is
// marked dirty. A point is moved by minus the anchor offset, then skewed, scaled, rotated and at
// last moved to the position. The anchor shift is written late but acts first, because
// CCAffineTransformTranslate puts its shift in front of the matrix it is given.
CCAffineTransform CCNode::nodeToParentTransform() {
    if (!m_transformDirty)
        return m_transform;

    float x = m_position.x, y = m_position.y;
    // Cancels the anchor shift for a node that is not scaled, turned or skewed: position 10 with
    // anchor offset 50 gives 60, and 60 - 50 puts the left edge at 10. Scaling and turning still
    // happen about the anchor.
    if (m_ignoreAnchorPointForPosition) {
        x += m_anchorPointInPoints.x;
        y += m_anchorPointInPoints.y;
    }
    float cosX = 1, sinX = 0, cosY = 1, sinY = 0;
    if (m_rotationX != 0 || m_rotationY != 0) {
        // Negated because angles here run clockwise while the functions count the other way. A
        // rotation of 90 gives cosine 0 and sine -1, so the x axis (1, 0) ends up at (0, -1),
        // pointing down.
        cosX = std::cos(-m_rotationX * kRadiansPerDegree);
        sinX = std::sin(-m_rotationX * kRadiansPerDegree);
        const bool plain = m_rotationX == m_rotationY;
        cosY = plain ? cosX : std::cos(-m_rotationY * kRadiansPerDegree);
        sinY = plain ? sinX : std::sin(-m_rotationY * kRadiansPerDegree);
    }
    m_transform = CCAffineTransformMake(cosY * m_scaleX, sinY * m_scaleX, -sinX * m_scaleY, cosX * m_scaleY, x, y);
    if (m_skewX != 0 || m_skewY != 0) {
        // The tangent is the shift per unit along the other axis: a skewX of 45 moves a point at
        // height 10 by 10 to the right.
        const CCAffineTransform skew = CCAffineTransformMake(1, std::tan(m_skewY * kRadiansPerDegree),
                                                             std::tan(m_skewX * kRadiansPerDegree), 1, 0, 0);
        m_transform = CCAffineTransformConcat(skew, m_transform);
    }
    m_transform = CCAffineTransformTranslate(m_transform, -m_anchorPointInPoints.x, -m_anchorPointInPoints.y);
    // The flag is taken down as it is used, so the extra transform goes into this one rebuild. The
    // next change of place or shape leads to a matrix without it.
    if (std::exchange(m_additionalTransformDirty, false))
        m_transform = CCAffineTransformConcat(m_transform, m_additionalTransform);
    m_transformDirty = false;
    return m_transform;
}

CCAffineTransform CCNode::parentToNodeTransform() {
    // The inverse has a flag of its own, because rebuilding the forward matrix clears only
    // m_transformDirty.
    if (m_inverseDirty) {
        m_inverse = CCAffineTransformInvert(nodeToParentTransform());
        m_inverseDirty = false;
    }
    return m_inverse;
}

CCAffineTransform CCNode::nodeToWorldTransform() {
    // Combined anew on each call. Moving a node marks that node alone as dirty, so a stored result
    // would not notice that an ancestor had moved.
    CCAffineTransform transform = nodeToParentTransform();
    for (CCNode *ancestor = m_parent; ancestor; ancestor = ancestor->m_parent)
        transform = CCAffineTransformConcat(transform, ancestor->nodeToParentTransform());
    return transform;
}

CCAffineTransform CCNode::worldToNodeTransform() {
    return CCAffineTransformInvert(nodeToWorldTransform());
}

void CCNode::transform() {
    kmMat4 matrix;
    affineTransformToGLMatrix(nodeToParentTransform(), matrix.mat);
    // In this column-major matrix element 14 is the shift along z, which the flat transform cannot
    // supply.
    matrix.mat[14] = m_vertexZ;
    kmGLMultMatrix(&matrix);
    // The camera works about the anchor point: the origin is moved there, the camera applied, and
    // the origin moved back. With an active grid this step is left out.
    if (m_camera && !hasActiveGrid()) {
        kmGLTranslatef(m_anchorPointInPoints.x, m_anchorPointInPoints.y, 0);
        m_camera->applyToMatrix();
        kmGLTranslatef(-m_anchorPointInPoints.x, -m_anchorPointInPoints.y, 0);
    }
}

void CCNode::transformAncestors() {
    if (m_parent) {
        // The recursion comes before the multiplication, so the root's matrix goes in first and
        // the direct parent's last. The node's own transform is not included.
        m_parent->transformAncestors();
        m_parent->transform();
    }
}

void CCNode::setAdditionalTransform(const CCAffineTransform &transform) {
    m_additionalTransform = transform;
    m_additionalTransformDirty = true;
    markTransformDirty();
}

CCPoint CCNode::convertToNodeSpace(const CCPoint &worldPoint) {
    // Each call walks up to the root and inverts the result. For many points, it is cheaper to
    // take worldToNodeTransform once and apply it to each.
    return CCPointApplyAffineTransform(worldPoint, worldToNodeTransform());
}

CCPoint CCNode::convertToWorldSpace(const CCPoint &nodePoint) {
    return CCPointApplyAffineTransform(nodePoint, nodeToWorldTransform());
}

CCPoint CCNode::convertTouchToNodeSpace(CCTouch *touch) {
    return convertToNodeSpace(touch->getLocation());
}

} // namespace orvel2d
