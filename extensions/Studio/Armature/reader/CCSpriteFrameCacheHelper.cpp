/*
 * Passes a plist and its image on to the shared sprite frame cache, through one helper object made
 * on first use.
 */
#include "extensions/Studio/Armature/reader/CCSpriteFrameCacheHelper.h"

#include "engine/nodes/CCSpriteFrameCache.h"

namespace orvel2d::extension {

CCSpriteFrameCacheHelper *CCSpriteFrameCacheHelper::sharedSpriteFrameCacheHelper() {
    static CCSpriteFrameCacheHelper s_helper;
    return &s_helper;
}

void CCSpriteFrameCacheHelper::addSpriteFrameFromFile(const char *plistPath, const char *imagePath) {
    CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(plistPath, imagePath);
}

} // namespace orvel2d::extension
