/*
 * Holds the one shared store of animations by name, made at the first request; after a purge, the
 * next request starts an empty one.
 */
#include "engine/nodes/CCAnimationCache.h"

#include "engine/base/CCDictionary.h"
#include "engine/nodes/CCAnimation.h"

namespace orvel2d {

static StrongRef<CCAnimationCache> s_cache;

CCAnimationCache *CCAnimationCache::sharedAnimationCache() {
    if (!s_cache) {
        s_cache = StrongRef<CCAnimationCache>::adopt(new CCAnimationCache());
        s_cache->init();
    }
    return s_cache;
}

void CCAnimationCache::purgeSharedAnimationCache() {
    s_cache = nullptr;
}

// Defined here, where CCDictionary is a complete type; the header only declares it.
CCAnimationCache::~CCAnimationCache() = default;

bool CCAnimationCache::init() {
    m_animations = StrongRef<CCDictionary>::adopt(new CCDictionary());
    return true;
}

CCAnimation *CCAnimationCache::animationByName(const char *name) {
    return m_animations->find<CCAnimation>(name);
}

} // namespace orvel2d
