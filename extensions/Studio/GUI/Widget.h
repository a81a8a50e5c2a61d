#pragma once

#include "engine/nodes/CCNodeRGBA.h"
#include "extensions/Studio/GUI/Listener.h"

#include <array>
#include <string>

namespace orvel2d {
class CCArray;
class CCEvent;
class CCLabelTTF;
class CCTouch;
} // namespace orvel2d

namespace orvel2d::ui {

class LayoutParameter;
enum class LayoutParameterType : int;

enum class TouchEventType : int { began, moved, ended, cancelled }; // released outside is cancelled
enum class BrightStyle : int { none = -1, normal, highlight };
enum class SizeType : int { absolute, percent };
enum class PositionType : int { absolute, percent };
enum class WidgetType : int { plain, container };
enum class TextureResType : int { file, spriteFrame }; // what a picture's name is the name of

using SEL_TouchEvent = void (CCObject::*)(CCObject *, TouchEventType); // (the widget, the event)
#define touchevent_selector(FUNCTION) static_cast<orvel2d::ui::SEL_TouchEvent>(&FUNCTION)

// The element of a screen: everything that a layout file describes, from a panel to a single text.
//
// A widget's position is that of its anchor point, which is also the origin of its own coordinates: its box runs from
// (-width × anchor x, -height × anchor y). (A container differs: see Layout.) Size and position are absolute or
// fractions of the parent's size. What shows the widget, its renderers, are plain nodes below its children; its
// children are widgets, and other nodes join through addNode.
//
// Touches come from the TouchGroup that the tree hangs in. An invisible widget still takes them; a disabled one, which
// isn't drawn either, does not.
class Widget : public CCNodeRGBA {
public:
    Widget();
    ~Widget() override;

    static Widget *create();
    bool init() override;

    // States
    virtual void setEnabled(bool enabled); // of all widgets below too
    bool isEnabled() const { return m_enabled; }
    virtual void setTouchEnabled(bool enabled) { m_touchEnabled = enabled; }
    bool isTouchEnabled() const { return m_touchEnabled; }
    void setBright(bool bright); // false shows the disabled look
    bool isBright() const { return m_bright; }
    void setBrightStyle(BrightStyle style);
    void setFocused(bool focused); // under a finger that began here

    // Children are widgets; each lookup takes the first match among the direct ones.
    using CCNodeRGBA::addChild;
    void addChild(CCNode *child, int z, int tag) override;
    using CCNodeRGBA::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    Widget *getChildByTag(int tag) const override;
    virtual Widget *getChildByName(const char *name) const;
    CCArray *getChildren() const override { return m_widgetChildren; }
    unsigned getChildrenCount() const override;
    void sortAllChildren() override;
    Widget *getWidgetParent() const; // null where the parent is no widget

    // Other nodes
    void addNode(CCNode *node);
    void addNode(CCNode *node, int z);
    virtual void addNode(CCNode *node, int z, int tag);
    virtual CCNode *getNodeByTag(int tag) const;
    virtual CCArray *getNodes() const { return m_nodes; }
    virtual void removeNode(CCNode *node, bool cleanup);
    virtual void removeNodeByTag(int tag, bool cleanup);
    virtual void removeAllNodes();

    // Size. It follows the content while the custom size is ignored, else it is the custom size.
    virtual void setSize(const CCSize &size); // the custom one
    const CCSize &getSize() const { return m_size; }
    virtual void setSizePercent(const CCPoint &percent);
    const CCPoint &getSizePercent() const { return m_sizePercent; }
    void setSizeType(SizeType type) { m_sizeType = type; }
    SizeType getSizeType() const { return m_sizeType; }
    virtual void ignoreContentAdaptWithSize(bool ignore); // the custom size, that is
    const CCSize &getContentSize() const override { return m_size; }
    virtual const CCSize &getLayoutSize() const { return m_size; } // what the children's fractions refer to

    // Position
    using CCNodeRGBA::setPosition;
    void setPosition(const CCPoint &position) override;
    void setPositionPercent(const CCPoint &percent);
    const CCPoint &getPositionPercent() const { return m_positionPercent; }
    void setPositionType(PositionType type) { m_positionType = type; }
    PositionType getPositionType() const { return m_positionType; }
    void updateSizeAndPosition();
    void updateSizeAndPosition(const CCSize &parentSize);
    float getLeftInParent() const;
    float getBottomInParent() const;
    float getRightInParent() const;
    float getTopInParent() const;
    CCPoint getWorldPosition();
    void updateAnchorPoint(); // gives new renderers the anchor point

    // Touches, in scene coordinates
    void addTouchEventListener(CCObject *target, SEL_TouchEvent selector) { m_touchListener.set(target, selector); }
    // The same with a listener that lives as long as the widget needs it.
    void keepTouchEventListener(CCObject *listener, SEL_TouchEvent selector);
    const CCPoint &getTouchStartPos() const { return m_touchStartPos; }
    const CCPoint &getTouchEndPos() const { return m_touchEndPos; }
    CCTouch *getCurrentTouch() const { return m_currentTouch; } // the one that it tells of just now
    bool isTouchMovedFurtherThan(float distance) const;         // sideways
    virtual bool hitTest(const CCPoint &scenePoint);
    bool isInClippingParentArea(const CCPoint &scenePoint);
    bool isHit() const { return m_hit; } // the last touch offered to the widget began on it
    virtual bool onTouchBegan(CCTouch *touch, CCEvent *event);
    virtual void onTouchMoved(CCTouch *touch, CCEvent *event);
    virtual void onTouchEnded(CCTouch *touch, CCEvent *event);
    virtual void onTouchCancelled(CCTouch *touch, CCEvent *event);
    // Each widget reports its touches to its parent, and the report climbs to whoever moves its content under the
    // finger.
    virtual void interceptTouchEvent(TouchEventType phase, Widget *sender, const CCPoint &point);

    // Look, handed on to the renderers
    virtual void setFlipX(bool flip);
    virtual bool isFlipX() const { return m_flippedX; }
    virtual void setFlipY(bool flip);
    virtual bool isFlipY() const { return m_flippedY; }
    void setColor(const ccColor3B &color) override;
    void setOpacity(std::uint8_t opacity) override;
    virtual CCNode *getVirtualRenderer() { return this; } // the node that shows the widget

    // What others attach
    void setName(const char *name) { m_name = name; }
    const char *getName() const { return m_name.c_str(); }
    void setActionTag(int tag) { m_actionTag = tag; } // binds the widget to the animations of its layout file
    int getActionTag() const { return m_actionTag; }
    WidgetType getWidgetType() const { return m_widgetType; }
    virtual const char *getDescription() const { return "Widget"; } // the class name in layout files
    void setLayoutParameter(LayoutParameter *parameter);
    LayoutParameter *getLayoutParameter(LayoutParameterType type) const;
    template <class Parameter>
    Parameter *getLayoutParameter() const {
        return static_cast<Parameter *>(getLayoutParameter(Parameter::kType));
    }
    virtual CCObject *getWidgetUserObject() const { return m_widgetUserObject; }
    virtual void setWidgetUserObject(CCObject *object) { m_widgetUserObject = object; }

    Widget *clone(); // with everything in it, without listeners, user objects and other nodes

    void onEnter() override;
    void onExit() override;
    void visit() override;

protected:
    virtual void onSizeChanged();
    virtual void initRenderer() {}
    virtual void onPressStateChangedToNormal() {}
    virtual void onPressStateChangedToPressed() {}
    virtual void onPressStateChangedToDisabled() {}
    virtual void updateFlippedX() {}
    virtual void updateFlippedY() {}
    virtual Widget *createCloneInstance(); // an empty one of the same class
    virtual void copySpecialProperties(Widget *model) {}
    virtual void copyClonedWidgetChildren(Widget *model);

    // Runs one of the updates below over all renderers that take the widget's colour and opacity.
    using RendererUpdate = void (Widget::*)(CCNode *) const;
    virtual void updateRenderers(RendererUpdate update) {}
    virtual void updateTextureColor() { updateRenderers(&Widget::updateColorToRenderer); }
    virtual void updateTextureOpacity() { updateRenderers(&Widget::updateOpacityToRenderer); }
    virtual void updateTextureRGBA() { updateRenderers(&Widget::updateRGBAToRenderer); }

    // Renderers lie below the children and are none of them.
    void addRenderer(CCNode *renderer, int z) { CCNodeRGBA::addChild(renderer, z, kCCNodeTagInvalid); }
    void removeRenderer(CCNode *renderer) { CCNodeRGBA::removeChild(renderer, true); }
    // With the custom size ignored the widget becomes as large as the renderer, else the renderer is stretched over it.
    // Answers the renderer's scale.
    CCPoint fitRenderer(CCNode *renderer);
    CCPoint fitText(CCLabelTTF *label); // wraps it in a custom size first
    void updateColorToRenderer(CCNode *renderer) const;
    void updateOpacityToRenderer(CCNode *renderer) const;
    void updateRGBAToRenderer(CCNode *renderer) const;

    // Each of these may end this widget's screen: whoever goes on after it keeps what he needs alive.
    void tellTouch(TouchEventType phase, CCTouch *touch, TouchEventType event);
    void tellParent(TouchEventType phase, const CCPoint &point);
    void callTouchListener(TouchEventType event) { m_touchListener.call(this, event); }

    bool m_enabled = true;
    bool m_bright = true;
    bool m_touchEnabled = false;
    bool m_focused = false;
    bool m_hit = false;
    bool m_ignoreSize = false;
    bool m_flippedX = false;
    bool m_flippedY = false;
    BrightStyle m_brightStyle = BrightStyle::none;
    WidgetType m_widgetType = WidgetType::plain;
    CCPoint m_touchStartPos;
    CCPoint m_touchMovePos;
    CCPoint m_touchEndPos;
    CCSize m_size;
    CCSize m_customSize;

private:
    friend class TouchGroup;

    void copyProperties(Widget *model);
    CCSize sizeOfParent() const;

    Listener<CCObject *, TouchEventType> m_touchListener;
    StrongRef<CCObject> m_keptListener;
    bool m_isParentPressed = false; // the parents have heard a touch begin, and not yet its end
    CCTouch *m_currentTouch = nullptr;
    StrongRef<CCTouch> m_touch; // from its beginning here until the widget hears of its end
    std::string m_name = "default";
    int m_actionTag = 0;
    SizeType m_sizeType = SizeType::absolute;
    PositionType m_positionType = PositionType::absolute;
    CCPoint m_sizePercent;
    CCPoint m_positionPercent;
    StrongRef<CCArray> m_widgetChildren;
    StrongRef<CCArray> m_nodes;
    std::array<StrongRef<LayoutParameter>, 3> m_layoutParameters; // by type
    StrongRef<CCObject> m_widgetUserObject;
};

} // namespace orvel2d::ui
