#pragma once

#include "engine/nodes/CCLayerColor.h"

namespace orvel2d {

// A rectangle that runs from the layer's own colour to an end colour along a direction; downwards unless told.
class CCLayerGradient : public CCLayerColor {
public:
    static CCLayerGradient *create();
    bool init() override;
    using CCLayerColor::initWithColor;
    virtual bool initWithColor(const ccColor4B &start, const ccColor4B &end);
    virtual bool initWithColor(const ccColor4B &start, const ccColor4B &end, const CCPoint &vector);

    virtual const ccColor3B &getStartColor() const { return m_realColor; }
    virtual void setStartColor(const ccColor3B &color);
    virtual const ccColor3B &getEndColor() const { return m_endColor; }
    virtual void setEndColor(const ccColor3B &color);
    virtual std::uint8_t getStartOpacity() const { return m_startOpacity; }
    virtual void setStartOpacity(std::uint8_t opacity);
    virtual std::uint8_t getEndOpacity() const { return m_endOpacity; }
    virtual void setEndOpacity(std::uint8_t opacity);
    virtual const CCPoint &getVector() const { return m_alongVector; }
    virtual void setVector(const CCPoint &vector); // of length 0: the plain start colour
    // Whether both full colours lie inside the rectangle also along a slanting direction.
    virtual void setCompressedInterpolation(bool compressed);
    virtual bool isCompressedInterpolation() const { return m_compressedInterpolation; }

protected:
    void updateColor() override;

    ccColor3B m_endColor{};
    std::uint8_t m_startOpacity = 0;
    std::uint8_t m_endOpacity = 0;
    CCPoint m_alongVector;
    bool m_compressedInterpolation = false;
};

} // namespace orvel2d
