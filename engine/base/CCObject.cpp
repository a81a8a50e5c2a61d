/*
 * Gives objects their ids and ends their lives: release destroys at the last reference, while
 * autorelease leaves that release to the thread's current pool.
 */
#include "engine/base/CCObject.h"

#include "engine/base/CCAutoreleasePool.h"
#include "engine/base/CCDataVisitor.h"

namespace orvel2d {

static std::atomic<std::uint32_t> s_lastId{0};

CCObject *CCCopying::copyWithZone(CCZone *zone) {
    return nullptr;
}

CCObject::CCObject() : m_id(s_lastId.fetch_add(1, std::memory_order_relaxed) + 1) {}

CCObject::~CCObject() {
    // Somebody released it once too often: no pool may do it again.
    if (m_pendingReleases > 0)
        CCPoolManager::sharedPoolManager()->removeObject(this);
}

void CCObject::release() {
    // fetch_sub returns the count before it, so 1 means the last reference. The acquire and
    // release order lets the destructor see what other threads wrote before they let go.
    if (m_references.fetch_sub(1, std::memory_order_acq_rel) == 1)
        delete this;
}

CCObject *CCObject::autorelease() {
    CCPoolManager::sharedPoolManager()->addObject(this);
    return this;
}

void CCObject::acceptVisitor(CCDataVisitor &visitor) {
    visitor.visitObject(this);
}

} // namespace orvel2d
