#pragma once

namespace orvel2d::extension {

// Through it an armature file's sprite sheet comes into the cache of sprite frames.
class CCSpriteFrameCacheHelper {
public:
    static CCSpriteFrameCacheHelper *sharedSpriteFrameCacheHelper();

    void addSpriteFrameFromFile(const char *plistPath, const char *imagePath);
};

} // namespace orvel2d::extension
