/*
 * Declares a layer that keeps a coloured quad in step with its size, colour and opacity and draws
 * it with a blend function that can be replaced.
 */
#pragma once

#include "engine/nodes/CCLayer.h"
#include "engine/nodes/CCTextureProtocol.h"

namespace orvel2d {

// A filled rectangle as large as the layer.
class CCLayerColor : public CCLayerRGBA, public CCBlendProtocol {
public:
    static CCLayerColor *create();
    bool init() override; // transparent black, as large as the window
    virtual bool initWithColor(const ccColor4B &color, float width, float height);
    virtual bool initWithColor(const ccColor4B &color);

    void setContentSize(const CCSize &size) override;
    void draw() override;
    void setColor(const ccColor3B &color) override;
    void setOpacity(std::uint8_t opacity) override;
    ccBlendFunc getBlendFunc() const override { return m_blendFunc; }
    void setBlendFunc(ccBlendFunc blendFunc) override { m_blendFunc = blendFunc; }

protected:
    // Runs inside initWithColor too, so an override must have the fields it reads filled before
    // that call.
    virtual void updateColor();

    ccV3F_C4B_T2F_Quad m_square{};
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
};

} // namespace orvel2d
