/*
 * Declares colour and opacity as an interface, and a template that implements it on top of a
 * chosen node class. Because the interface is separate from the node classes, the cascade can find
 * it with dynamic_cast in any child, whatever node that child is built on. Values flow downwards:
 * a parent calls the update methods of its children with its own displayed values, and the real
 * values are left as they were set.
 */
#pragma once

#include "engine/base/ccTypes.h"
#include "engine/nodes/CCNode.h"

namespace orvel2d {

// What has a colour and an opacity. The real values are those it was given; the displayed ones, with which it is
// drawn, also hold the parent's when the parent cascades.
class CCRGBAProtocol {
public:
    virtual ~CCRGBAProtocol() = default;

    virtual void setColor(const ccColor3B &color) = 0;
    virtual const ccColor3B &getColor() const = 0;
    virtual const ccColor3B &getDisplayedColor() const = 0;
    virtual std::uint8_t getDisplayedOpacity() const = 0;
    virtual std::uint8_t getOpacity() const = 0;
    virtual void setOpacity(std::uint8_t opacity) = 0;
    // Says whether the colour channels are to be multiplied by the opacity, as premultiplied
    // textures need. Colored ignores the request and answers false; CCSprite overrides both.
    virtual void setOpacityModifyRGB(bool modify) = 0;
    virtual bool isOpacityModifyRGB() const = 0;
    virtual bool isCascadeColorEnabled() const = 0;
    virtual void setCascadeColorEnabled(bool enabled) = 0;
    virtual void updateDisplayedColor(const ccColor3B &parentColor) = 0;
    virtual bool isCascadeOpacityEnabled() const = 0;
    virtual void setCascadeOpacityEnabled(bool enabled) = 0;
    virtual void updateDisplayedOpacity(std::uint8_t parentOpacity) = 0;
};

// Gives a kind of node (CCNode, CCLayer) a colour and an opacity.
template <class Node>
class Colored : public Node, public CCRGBAProtocol {
public:
    bool init() override;

    std::uint8_t getOpacity() const override { return m_realOpacity; }
    std::uint8_t getDisplayedOpacity() const override { return m_displayedOpacity; }
    void setOpacity(std::uint8_t opacity) override;
    void updateDisplayedOpacity(std::uint8_t parentOpacity) override;
    bool isCascadeOpacityEnabled() const override { return m_cascadeOpacityEnabled; }
    // Sets the flag alone. Nothing is recomputed here, so the children keep their displayed
    // opacity until the next setOpacity or update.
    void setCascadeOpacityEnabled(bool enabled) override { m_cascadeOpacityEnabled = enabled; }
    const ccColor3B &getColor() const override { return m_realColor; }
    const ccColor3B &getDisplayedColor() const override { return m_displayedColor; }
    void setColor(const ccColor3B &color) override;
    void updateDisplayedColor(const ccColor3B &parentColor) override;
    bool isCascadeColorEnabled() const override { return m_cascadeColorEnabled; }
    void setCascadeColorEnabled(bool enabled) override { m_cascadeColorEnabled = enabled; }
    void setOpacityModifyRGB(bool) override {}
    bool isOpacityModifyRGB() const override { return false; }

protected:
    std::uint8_t m_displayedOpacity = 255;
    std::uint8_t m_realOpacity = 255;
    ccColor3B m_displayedColor = ccWHITE;
    ccColor3B m_realColor = ccWHITE;
    bool m_cascadeColorEnabled = false;
    bool m_cascadeOpacityEnabled = false;
};

// Stops sources that include this header from instantiating the CCNode variant again; they link to
// the one instantiated next to the method bodies.
extern template class Colored<CCNode>;

class CCNodeRGBA : public Colored<CCNode> {};

} // namespace orvel2d
