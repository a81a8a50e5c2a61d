#pragma once

#include <atomic>
#include <cstdint>
#include <utility>

namespace orvel2d {

class CCObject;
class CCDataVisitor;

// Where a copy goes: into `object`, or into a new one when that is null.
class CCZone {
public:
    explicit CCZone(CCObject *object = nullptr) : object(object) {}

    CCObject *object;
};

class CCCopying {
public:
    virtual ~CCCopying() = default;

    // The caller owns the result; null for a class that cannot be copied.
    virtual CCObject *copyWithZone(CCZone *zone);
};

// Base of everything in the engine and the game that lives on the heap. An object starts with one reference and is
// destroyed with its last; `autorelease` leaves one to the current pool, which gives it up at the end of the frame.
// Counts may change on any thread. Members keep objects with StrongRef, not by hand.
class CCObject : public CCCopying {
public:
    CCObject();
    // Only the data of a derived class is copied: each object keeps an id and counts of its own.
    CCObject(const CCObject &) : CCObject() {}
    CCObject &operator=(const CCObject &) { return *this; }
    ~CCObject() override;

    void retain() { m_references.fetch_add(1, std::memory_order_relaxed); }
    void release();
    CCObject *autorelease();
    CCObject *copy() { return copyWithZone(nullptr); }
    unsigned retainCount() const { return m_references.load(std::memory_order_relaxed); }
    unsigned objectId() const { return m_id; }

    virtual bool isEqual(const CCObject *other) { return this == other; }
    virtual void acceptVisitor(CCDataVisitor &visitor);
    virtual void update(float dt) {}

protected:
    friend class CCAutoreleasePool;
    friend class CCPoolManager;

    std::uint32_t m_id;
    std::int32_t m_scriptId = 0;
    std::atomic<std::uint32_t> m_references{1};
    std::atomic<std::uint32_t> m_pendingReleases{0}; // entries in autorelease pools
};

class CCNode;
class CCEvent;

// Member functions that the engine calls back. A target keeps its own type; the macros below cast.
using SEL_SCHEDULE = void (CCObject::*)(float);
using SEL_CallFunc = void (CCObject::*)();
using SEL_CallFuncN = void (CCObject::*)(CCNode *);
using SEL_CallFuncND = void (CCObject::*)(CCNode *, void *);
using SEL_CallFuncO = void (CCObject::*)(CCObject *);

#define schedule_selector(FUNCTION) static_cast<orvel2d::SEL_SCHEDULE>(&FUNCTION)
#define callfunc_selector(FUNCTION) static_cast<orvel2d::SEL_CallFunc>(&FUNCTION)
#define callfuncN_selector(FUNCTION) static_cast<orvel2d::SEL_CallFuncN>(&FUNCTION)
#define callfuncND_selector(FUNCTION) static_cast<orvel2d::SEL_CallFuncND>(&FUNCTION)
#define callfuncO_selector(FUNCTION) static_cast<orvel2d::SEL_CallFuncO>(&FUNCTION)

// The two steps of every `create`: a new T, then its init with the arguments. Null where init fails; otherwise the
// object is the current pool's, and dies with the frame unless somebody keeps it.
template <class T, class Init, class... Arguments>
T *createWith(Init init, Arguments &&...arguments) {
    T *object = new T();
    if ((object->*init)(std::forward<Arguments>(arguments)...)) {
        object->autorelease();
        return object;
    }
    object->release();
    return nullptr;
}

template <class T>
T *createObject() {
    T *object = new T();
    if (object->init()) {
        object->autorelease();
        return object;
    }
    object->release();
    return nullptr;
}

} // namespace orvel2d
