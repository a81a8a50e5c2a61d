#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <vector>

namespace orvel2d {

// Owes one release to an object for each `autorelease`, and gives them when it is cleared.
class CCAutoreleasePool : public CCObject {
public:
    CCAutoreleasePool() = default;
    CCAutoreleasePool(const CCAutoreleasePool &) = delete;
    CCAutoreleasePool &operator=(const CCAutoreleasePool &) = delete;
    ~CCAutoreleasePool() override { clear(); }

    void addObject(CCObject *object);
    void removeObject(CCObject *object); // all its entries, without releasing it
    void clear();                        // last first

private:
    std::vector<CCObject *> m_objects;
};

// The pools of one thread; `autorelease` uses the last that was pushed. The director pushes the main thread's and pops
// it after each frame, which empties it: the bottom pool stays.
class CCPoolManager {
public:
    static CCPoolManager *sharedPoolManager();
    static void purge();

    void push();
    void pop();
    void addObject(CCObject *object);
    void removeObject(CCObject *object);

private:
    CCPoolManager() = default;

    std::vector<StrongRef<CCAutoreleasePool>> m_pools;
};

// A pool for a stretch of work: what is autoreleased while it stands dies with it, unless somebody kept it. Threads
// other than the main one open one around their work, and so do tests.
class CCThreadAutoreleasePool {
public:
    CCThreadAutoreleasePool() { CCPoolManager::sharedPoolManager()->push(); }
    CCThreadAutoreleasePool(const CCThreadAutoreleasePool &) = delete;
    CCThreadAutoreleasePool &operator=(const CCThreadAutoreleasePool &) = delete;
    ~CCThreadAutoreleasePool() { CCPoolManager::sharedPoolManager()->pop(); }
};

} // namespace orvel2d
