/*
 * Interfaces through which code can read and set an object's blend function, and in the second
 * also its texture, without knowing its class.
 */
#pragma once

#include "engine/base/ccTypes.h"

namespace orvel2d {

class CCTexture2D;

class CCBlendProtocol {
public:
    virtual ~CCBlendProtocol() = default;

    virtual void setBlendFunc(ccBlendFunc blendFunc) = 0;
    virtual ccBlendFunc getBlendFunc() const = 0;
};

class CCTextureProtocol : public CCBlendProtocol {
public:
    virtual CCTexture2D *getTexture() const = 0;
    virtual void setTexture(CCTexture2D *texture) = 0;
};

} // namespace orvel2d
