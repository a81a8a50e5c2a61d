/*
 * Creates and copies the parameters that tell a container where to put a widget. Cloning runs in
 * two virtual steps: createCloneInstance picks the class and copyProperties fills in the values,
 * each subclass calling its base first for the margin.
 */
#include "extensions/Studio/GUI/LayoutParameter.h"

namespace orvel2d::ui {

namespace {

// The object's first reference goes to the autorelease pool, so a caller that wants to keep it
// must retain it.
template <class Parameter>
Parameter *autoreleased(Parameter *parameter) {
    parameter->autorelease();
    return parameter;
}

} // namespace

LayoutParameter *LayoutParameter::create() {
    return autoreleased(new LayoutParameter);
}

LayoutParameter *LayoutParameter::clone() {
    LayoutParameter *copy = createCloneInstance();
    copy->copyProperties(this);
    return copy;
}

LayoutParameter *LayoutParameter::createCloneInstance() {
    return create();
}

void LayoutParameter::copyProperties(const LayoutParameter *model) {
    // The layout type is not copied, as the constructor of each class sets it.
    m_margin = model->m_margin;
}

LinearLayoutParameter *LinearLayoutParameter::create() {
    return autoreleased(new LinearLayoutParameter);
}

LayoutParameter *LinearLayoutParameter::createCloneInstance() {
    return create();
}

void LinearLayoutParameter::copyProperties(const LayoutParameter *model) {
    LayoutParameter::copyProperties(model);
    if (const auto *linear = dynamic_cast<const LinearLayoutParameter *>(model))
        m_gravity = linear->m_gravity;
}

RelativeLayoutParameter *RelativeLayoutParameter::create() {
    return autoreleased(new RelativeLayoutParameter);
}

LayoutParameter *RelativeLayoutParameter::createCloneInstance() {
    return create();
}

void RelativeLayoutParameter::copyProperties(const LayoutParameter *model) {
    LayoutParameter::copyProperties(model);
    // m_placed is left out because it belongs to a running layout pass, which resets it at its
    // start.
    if (const auto *relative = dynamic_cast<const RelativeLayoutParameter *>(model)) {
        m_align = relative->m_align;
        m_relativeName = relative->m_relativeName;
        m_relativeToWidgetName = relative->m_relativeToWidgetName;
    }
}

} // namespace orvel2d::ui
