#pragma once

#include "engine/base/CCObject.h"

namespace orvel2d {

class CCLayer;
class CCNode;
class CCSet;
class CCTouch;
struct CCAcceleration;

// What nodes and layers would ask of a script engine. The game sets none, so these hooks rest.
class CCScriptEngine {
public:
    virtual ~CCScriptEngine() = default;

    virtual int getScriptType() = 0; // above 0
    virtual void removeScriptHandler(int handler) = 0;
    virtual void executeNodeEvent(CCNode *node, int event) = 0;
    virtual void executeUpdate(int handler, float dt, CCNode *node) = 0;
    virtual int executeLayerTouchEvent(CCLayer *layer, int phase, CCTouch *touch) = 0;
    virtual int executeLayerTouchesEvent(CCLayer *layer, int phase, CCSet *touches) = 0;
    virtual int executeLayerKeypadEvent(CCLayer *layer, int key) = 0;
    virtual int executeAccelerometerEvent(CCLayer *layer, CCAcceleration *acceleration) = 0;
};

class CCScriptEngineManager {
public:
    static CCScriptEngineManager *sharedManager();

    CCScriptEngine *getScriptEngine() const { return m_engine; }

private:
    CCScriptEngine *m_engine = nullptr;
};

// A handler that a script registered; it is taken back when the entry goes.
class CCScriptHandlerEntry : public CCObject {
public:
    ~CCScriptHandlerEntry() override;

    int getHandler() const { return m_handler; } // 0: none
    int getEntryId() const { return m_entryId; }

protected:
    explicit CCScriptHandlerEntry(int handler);

private:
    int m_handler;
    int m_entryId; // counted from 1
};

class CCTouchScriptHandlerEntry : public CCScriptHandlerEntry {
public:
    static CCTouchScriptHandlerEntry *create(int handler, bool isMultiTouches, int priority, bool swallowsTouches);

    bool isMultiTouches() const { return m_isMultiTouches; }
    int getPriority() const { return m_priority; }
    bool getSwallowsTouches() const { return m_swallowsTouches; }

private:
    CCTouchScriptHandlerEntry(int handler, bool isMultiTouches, int priority, bool swallowsTouches);

    bool m_isMultiTouches;
    int m_priority;
    bool m_swallowsTouches;
};

} // namespace orvel2d
