/*
 * Puts off releases: an object that is autoreleased goes into the last pool of its thread's
 * manager, and clearing that pool gives the release it is owed. The manager is made on first use,
 * one for each thread, and purged when the thread ends.
 */
#include "engine/base/CCAutoreleasePool.h"

namespace orvel2d {

void CCAutoreleasePool::addObject(CCObject *object) {
    m_objects.push_back(object);
    ++object->m_pendingReleases;
}

void CCAutoreleasePool::removeObject(CCObject *object) {
    std::erase(m_objects, object);
}

void CCAutoreleasePool::clear() {
    // One by one: what dies here may autorelease others, or leave entries of its own behind.
    while (!m_objects.empty()) {
        CCObject *object = m_objects.back();
        m_objects.pop_back();
        // Lowered before the release: an object that dies here without another entry then finds 0
        // in its destructor, which spares the search through the pools.
        --object->m_pendingReleases;
        object->release();
    }
}

static thread_local CCPoolManager *s_manager = nullptr;

CCPoolManager *CCPoolManager::sharedPoolManager() {
    if (!s_manager) {
        struct PurgeAtThreadEnd {
            ~PurgeAtThreadEnd() { purge(); }
        };
        static thread_local PurgeAtThreadEnd purgeAtThreadEnd;
        s_manager = new CCPoolManager();
    }
    return s_manager;
}

void CCPoolManager::purge() {
    if (!s_manager)
        return;
    // By index and with the size read anew, since a destructor may push a pool meanwhile. The
    // manager still stands for such calls and goes last.
    for (std::size_t i = 0; i < s_manager->m_pools.size(); ++i)
        s_manager->m_pools[i]->clear();
    delete std::exchange(s_manager, nullptr);
}

void CCPoolManager::push() {
    m_pools.push_back(StrongRef<CCAutoreleasePool>::adopt(new CCAutoreleasePool()));
}

void CCPoolManager::pop() {
    if (m_pools.empty())
        return;
    m_pools.back()->clear();
    if (m_pools.size() > 1)
        m_pools.pop_back();
}

void CCPoolManager::addObject(CCObject *object) {
    if (m_pools.empty())
        push();
    m_pools.back()->addObject(object);
}

void CCPoolManager::removeObject(CCObject *object) {
    for (const auto &pool : m_pools)
        pool->removeObject(object);
}

} // namespace orvel2d
