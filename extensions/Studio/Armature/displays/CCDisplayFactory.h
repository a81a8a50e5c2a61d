#pragma once

#include "engine/base/StrongRef.h"

#include <string>

namespace orvel2d {
class CCNode;
}

namespace orvel2d::extension {

class CCBone;
class CCColliderDetector;
class CCDecorativeDisplay;
class CCSkin;

// Makes what bones show, and takes it along with them.
class CCDisplayFactory {
public:
    // Without its sprite frame, armature or particle file a display stays empty.
    static void createDisplay(CCBone &bone, CCDecorativeDisplay &display);
    // The skin's anchor point and contours, if an armature file tells them.
    static void initSpriteDisplay(CCBone &bone, CCDecorativeDisplay &display, const std::string &displayName,
                                  CCSkin &skin);
    static void placeParticles(CCBone &bone, CCNode &system);

    static void updateDisplay(CCBone &bone, float dt, bool dirty); // dirty: the bone or its armature has moved

private:
    static void createSpriteDisplay(CCBone &bone, CCDecorativeDisplay &display);
    static void createArmatureDisplay(CCBone &bone, CCDecorativeDisplay &display);
    static void createParticleDisplay(CCBone &bone, CCDecorativeDisplay &display);
    static void updateNode(const CCBone &bone, const StrongRef<CCNode> &node, int type, float dt);
    static void updateCollider(CCBone &bone, CCSkin &skin, CCColliderDetector &detector);
};

} // namespace orvel2d::extension
