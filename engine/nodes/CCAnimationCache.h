#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

namespace orvel2d {

class CCAnimation;
class CCDictionary;

// Animations by name.
class CCAnimationCache : public CCObject {
public:
    static CCAnimationCache *sharedAnimationCache();
    static void purgeSharedAnimationCache();
    ~CCAnimationCache() override;
    bool init();

    CCAnimation *animationByName(const char *name); // null when there is none

private:
    StrongRef<CCDictionary> m_animations;
};

} // namespace orvel2d
