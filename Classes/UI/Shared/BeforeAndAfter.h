#pragma once

#include <string>

namespace orvel2d::ui {
class Label;
class Widget;
} // namespace orvel2d::ui

namespace Dunmarrow {

// A line of the kind `change`: what a value is, an arrow, and what it will be. Where that is the same, the value stands
// alone.
class BeforeAndAfter {
public:
    // Of its children.
    struct Tags {
        int before = 2;
        int arrow = 3;
        int after = 4;
    };

    BeforeAndAfter() = default;
    BeforeAndAfter(orvel2d::ui::Widget *line, const Tags &tags);
    explicit BeforeAndAfter(orvel2d::ui::Widget *line) : BeforeAndAfter(line, {}) {}

    void blink() const; // the arrow and what is to come

    void show(const std::string &before, const std::string &after) const;
    void showProp(int prop, float before, float after) const; // a battle property

private:
    orvel2d::ui::Label *m_before = nullptr;
    orvel2d::ui::Widget *m_arrow = nullptr;
    orvel2d::ui::Label *m_after = nullptr;
};

} // namespace Dunmarrow
