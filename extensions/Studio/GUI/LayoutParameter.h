#pragma once

#include "engine/base/CCObject.h"

#include <string>

namespace orvel2d::ui {

// Space kept free around a widget, always in the order left, top, right, bottom.
class Margin {
public:
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    constexpr Margin() = default;
    constexpr Margin(float left, float top, float right, float bottom)
        : left(left), top(top), right(right), bottom(bottom) {}

    void setMargin(float newLeft, float newTop, float newRight, float newBottom) {
        *this = Margin(newLeft, newTop, newRight, newBottom);
    }
};

enum class LayoutParameterType : int { none, linear, relative };

// Across the direction in which a linear container stacks its widgets.
enum class LinearGravity : int { none, left, top, right, bottom, centerVertical, centerHorizontal };

// The first ones place a widget in its container, those from `aboveLeft` on beside a sibling.
enum class RelativeAlign : int {
    none,
    topLeft,
    topCenter,
    topRight,
    leftCenter,
    center,
    rightCenter,
    bottomLeft,
    bottomCenter,
    bottomRight,
    aboveLeft,
    aboveCenter,
    aboveRight,
    leftOfTop,
    leftOfCenter,
    leftOfBottom,
    rightOfTop,
    rightOfCenter,
    rightOfBottom,
    belowLeft,
    belowCenter,
    belowRight
};

// What a widget tells the container that it sits in about its place. A widget holds one of each type, and a container
// reads the type that it understands.
class LayoutParameter : public CCObject {
public:
    static LayoutParameter *create();

    void setMargin(const Margin &margin) { m_margin = margin; }
    const Margin &getMargin() const { return m_margin; }
    LayoutParameterType getLayoutType() const { return m_layoutType; }
    LayoutParameter *clone();

protected:
    explicit LayoutParameter(LayoutParameterType type = LayoutParameterType::none) : m_layoutType(type) {}

    virtual LayoutParameter *createCloneInstance();
    virtual void copyProperties(const LayoutParameter *model); // of another class: only its margin

private:
    Margin m_margin;
    LayoutParameterType m_layoutType;
};

// For containers that stack their widgets.
class LinearLayoutParameter : public LayoutParameter {
public:
    static constexpr LayoutParameterType kType = LayoutParameterType::linear;

    static LinearLayoutParameter *create();

    void setGravity(LinearGravity gravity) { m_gravity = gravity; }
    LinearGravity getGravity() const { return m_gravity; }

protected:
    LinearLayoutParameter() : LayoutParameter(kType) {}

    LayoutParameter *createCloneInstance() override;
    void copyProperties(const LayoutParameter *model) override;

private:
    LinearGravity m_gravity = LinearGravity::none;
};

// For containers that place each widget by their own edges or beside another widget.
class RelativeLayoutParameter : public LayoutParameter {
public:
    static constexpr LayoutParameterType kType = LayoutParameterType::relative;

    static RelativeLayoutParameter *create();

    void setAlign(RelativeAlign align) { m_align = align; }
    RelativeAlign getAlign() const { return m_align; }
    // The relative name of the sibling that this widget is placed beside.
    void setRelativeToWidgetName(const char *name) { m_relativeToWidgetName = name; }
    const char *getRelativeToWidgetName() const { return m_relativeToWidgetName.c_str(); }
    // The name by which siblings refer to this widget; it has nothing to do with the widget's own.
    void setRelativeName(const char *name) { m_relativeName = name; }
    const char *getRelativeName() const { return m_relativeName.c_str(); }

protected:
    RelativeLayoutParameter() : LayoutParameter(kType) {}

    LayoutParameter *createCloneInstance() override;
    void copyProperties(const LayoutParameter *model) override;

private:
    friend class Layout;

    RelativeAlign m_align = RelativeAlign::none;
    std::string m_relativeToWidgetName;
    std::string m_relativeName;
    bool m_placed = false; // by the layout pass under way
};

} // namespace orvel2d::ui
