#pragma once

#include <string>

namespace orvel2d {
class CCParticleSystemQuad;
}

namespace orvel2d::extension {

class CCArmature;
class CCBone;
class CCDecorativeDisplay;
class CCSkin;

// Makes the nodes that bones show, and takes them along with their bones.
class CCDisplayFactory {
public:
    // Without its sprite frame, armature or file a display stays without a node.
    static void createDisplay(CCBone &bone, CCDecorativeDisplay &display);
    // Anchor point and contours, as far as an armature file tells them.
    static void initSpriteDisplay(CCBone &bone, CCDecorativeDisplay &display, const std::string &displayName,
                                  CCSkin &skin);

    static void updateDisplay(CCBone &bone, float dt, bool dirty); // `dirty`: the bone or its armature has moved

private:
    static void createSpriteDisplay(CCBone &bone, CCDecorativeDisplay &display);
    static void createArmatureDisplay(CCBone &bone, CCDecorativeDisplay &display);
    static void createParticleDisplay(CCBone &bone, CCDecorativeDisplay &display);
    static void updateParticleDisplay(CCBone &bone, CCParticleSystemQuad &system, float dt);
    static void updateArmatureDisplay(CCArmature &armature, float dt);
};

} // namespace orvel2d::extension
