#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <set>
#include <string>

namespace orvel2d {

class CCDictionary;
class CCSpriteFrame;
class CCTexture2D;

// All sprite frames by name, loaded from sprite sheets. The first frame of a name stays.
class CCSpriteFrameCache : public CCObject {
public:
    static CCSpriteFrameCache *sharedSpriteFrameCache();
    static void purgeSharedSpriteFrameCache();
    ~CCSpriteFrameCache() override;
    bool init();

    // A sheet is loaded once. Its picture is the one it names, else the one of its own name with ".png".
    void addSpriteFramesWithFile(const char *sheet);
    void addSpriteFramesWithFile(const char *sheet, const char *textureFileName);
    void addSpriteFramesWithFile(const char *sheet, CCTexture2D *texture);
    void addSpriteFramesWithDictionary(CCDictionary *sheet, CCTexture2D *texture);
    void removeSpriteFramesFromFile(const char *sheet);
    void removeSpriteFramesFromDictionary(CCDictionary *sheet);
    CCSpriteFrame *spriteFrameByName(const char *name); // or by alias; null when there is none

private:
    void addAliases(const CCDictionary &frame, const char *name);

    StrongRef<CCDictionary> m_spriteFrames;
    StrongRef<CCDictionary> m_spriteFrameAliases;
    std::set<std::string> m_loadedFileNames;
};

} // namespace orvel2d
