/*
 * Connects a layer to the touch, accelerometer and key dispatchers while it is in the scene, and
 * passes their events on to the script engine. The enabled flags record what is wanted: a setter
 * on a layer that is not running changes only the flag, and onEnter registers by it later. onExit
 * takes the registrations back but leaves the flags, so that entering again restores them. Events
 * reach the script only when the layer has a script type or, for keys, a keypad handler.
 */
#include "engine/nodes/CCLayer.h"

#include "engine/director/CCDirector.h"
#include "engine/director/CCScriptSupport.h"
#include "engine/input/CCTouchDispatcher.h"

namespace orvel2d {

namespace {

enum TouchPhase { kBegan, kMoved, kEnded, kCancelled };
enum Key { kKeyBack = 1, kKeyMenu = 2 };
// A layer of this script type gets the back key even without a keypad handler.
constexpr int kScriptTypeWithBackKey = 2;

CCScriptEngine *scriptEngine() {
    return CCScriptEngineManager::sharedManager()->getScriptEngine();
}

CCTouchDispatcher *touchDispatcher() {
    return CCDirector::sharedDirector()->getTouchDispatcher();
}

CCKeypadDispatcher *keypadDispatcher() {
    return CCDirector::sharedDirector()->getKeypadDispatcher();
}

CCAccelerometer *accelerometer() {
    return CCDirector::sharedDirector()->getAccelerometer();
}

} // namespace

CCLayer::CCLayer() {
    m_ignoreAnchorPointForPosition = true;
    setAnchorPoint(CCPoint(0.5f, 0.5f));
}

CCLayer::~CCLayer() = default;

CCLayer *CCLayer::create() {
    return createObject<CCLayer>();
}

bool CCLayer::init() {
    setContentSize(CCDirector::sharedDirector()->getWinSize());
    m_touchEnabled = false;
    m_accelerometerEnabled = false;
    return true;
}

void CCLayer::onEnter() {
    // Before the children, so that among equal priorities theirs come first.
    if (m_touchEnabled)
        registerWithTouchDispatcher();
    CCNode::onEnter();
    if (m_accelerometerEnabled)
        accelerometer()->setDelegate(this);
    if (m_keypadEnabled)
        keypadDispatcher()->addDelegate(this);
}

void CCLayer::onEnterTransitionDidFinish() {
    // Claimed a second time, because a layer that leaves during the transition may have cleared
    // the delegate in its onExit after this one entered.
    if (m_accelerometerEnabled)
        accelerometer()->setDelegate(this);
    CCNode::onEnterTransitionDidFinish();
}

void CCLayer::onExit() {
    if (m_touchEnabled)
        touchDispatcher()->removeDelegate(this);
    if (m_accelerometerEnabled)
        accelerometer()->setDelegate(nullptr);
    if (m_keypadEnabled)
        keypadDispatcher()->removeDelegate(this);
    CCNode::onExit();
}

// Touches

void CCLayer::registerWithTouchDispatcher() {
    // A script handler goes before the layer's own mode. One for single touches brings its own
    // priority and swallowing; one for multiple touches registers with priority 0, as does the
    // all-at-once mode, so neither uses m_touchPriority. What remains is a targeted delegate that
    // swallows its touches.
    if (m_scriptTouchHandler && !m_scriptTouchHandler->isMultiTouches()) {
        touchDispatcher()->addTargetedDelegate(this, m_scriptTouchHandler->getPriority(),
                                               m_scriptTouchHandler->getSwallowsTouches());
    } else if (m_scriptTouchHandler || m_touchMode == kCCTouchesAllAtOnce) {
        touchDispatcher()->addStandardDelegate(this, 0);
    } else {
        touchDispatcher()->addTargetedDelegate(this, m_touchPriority, true);
    }
}

void CCLayer::registerScriptTouchHandler(int handler, bool multiTouches, int priority, bool swallowsTouches) {
    // Only stored here: the dispatcher learns of it at the next registerWithTouchDispatcher, so a
    // layer that is already registered keeps its old registration until then.
    m_scriptTouchHandler = CCTouchScriptHandlerEntry::create(handler, multiTouches, priority, swallowsTouches);
}

void CCLayer::unregisterScriptTouchHandler() {
    m_scriptTouchHandler = nullptr;
}

void CCLayer::setTouchEnabled(bool enabled) {
    if (enabled == m_touchEnabled)
        return;
    // Set before the test for running, so that onEnter finds the choice.
    m_touchEnabled = enabled;
    if (!m_running)
        return;
    if (enabled)
        registerWithTouchDispatcher();
    else
        touchDispatcher()->removeDelegate(this);
}

void CCLayer::setTouchMode(int mode) {
    if (mode == m_touchMode)
        return;
    m_touchMode = mode;
    registerTouchesAnew();
}

void CCLayer::setTouchPriority(int priority) {
    if (priority == m_touchPriority)
        return;
    m_touchPriority = priority;
    registerTouchesAnew();
}

// The dispatcher was given the old mode and priority, so the layer leaves and registers again. It
// goes off and on because setTouchEnabled ignores a value that is already set. Outside the scene
// only the flag flips, and onEnter uses the new values.
void CCLayer::registerTouchesAnew() {
    if (m_touchEnabled) {
        setTouchEnabled(false);
        setTouchEnabled(true);
    }
}

bool CCLayer::ccTouchBegan(CCTouch *touch, CCEvent *) {
    // Without a script type the answer is true, so the layer takes the touch; otherwise the script
    // decides.
    return !m_scriptType || scriptEngine()->executeLayerTouchEvent(this, kBegan, touch);
}

void CCLayer::ccTouchMoved(CCTouch *touch, CCEvent *) {
    if (m_scriptType)
        scriptEngine()->executeLayerTouchEvent(this, kMoved, touch);
}

void CCLayer::ccTouchEnded(CCTouch *touch, CCEvent *) {
    if (m_scriptType)
        scriptEngine()->executeLayerTouchEvent(this, kEnded, touch);
}

void CCLayer::ccTouchCancelled(CCTouch *touch, CCEvent *) {
    if (m_scriptType)
        scriptEngine()->executeLayerTouchEvent(this, kCancelled, touch);
}

void CCLayer::ccTouchesBegan(CCSet *touches, CCEvent *) {
    if (m_scriptType)
        scriptEngine()->executeLayerTouchesEvent(this, kBegan, touches);
}

void CCLayer::ccTouchesMoved(CCSet *touches, CCEvent *) {
    if (m_scriptType)
        scriptEngine()->executeLayerTouchesEvent(this, kMoved, touches);
}

void CCLayer::ccTouchesEnded(CCSet *touches, CCEvent *) {
    if (m_scriptType)
        scriptEngine()->executeLayerTouchesEvent(this, kEnded, touches);
}

void CCLayer::ccTouchesCancelled(CCSet *touches, CCEvent *) {
    if (m_scriptType)
        scriptEngine()->executeLayerTouchesEvent(this, kCancelled, touches);
}

// Accelerometer and keys

void CCLayer::didAccelerate(CCAcceleration *acceleration) {
    if (m_scriptType)
        scriptEngine()->executeAccelerometerEvent(this, acceleration);
}

void CCLayer::setAccelerometerEnabled(bool enabled) {
    if (enabled == m_accelerometerEnabled)
        return;
    m_accelerometerEnabled = enabled;
    // Switching off clears the delegate, whoever holds it at that moment.
    if (m_running)
        accelerometer()->setDelegate(enabled ? this : nullptr);
}

void CCLayer::setAccelerometerInterval(double seconds) {
    // An interval given while the layer is disabled or outside the scene is dropped, not kept for
    // later, so set it after entering.
    if (m_accelerometerEnabled && m_running)
        accelerometer()->setAccelerometerInterval(static_cast<float>(seconds));
}

void CCLayer::setKeypadEnabled(bool enabled) {
    if (enabled == m_keypadEnabled)
        return;
    m_keypadEnabled = enabled;
    if (!m_running)
        return;
    if (enabled)
        keypadDispatcher()->addDelegate(this);
    else
        keypadDispatcher()->removeDelegate(this);
}

void CCLayer::keyBackClicked() {
    if (m_scriptKeypadHandler || m_scriptType == kScriptTypeWithBackKey)
        scriptEngine()->executeLayerKeypadEvent(this, kKeyBack);
}

void CCLayer::keyMenuClicked() {
    // Unlike the back key, this one needs a keypad handler whatever the script type.
    if (m_scriptKeypadHandler)
        scriptEngine()->executeLayerKeypadEvent(this, kKeyMenu);
}

} // namespace orvel2d
