/*
 * Each box hands its own type to the base as Class, so that create returns exactly that type and
 * the visitor's overload for it is chosen at compile time.
 */
#pragma once

#include "engine/base/CCDataVisitor.h"
#include "engine/base/CCObject.h"

namespace orvel2d {

// A plain value as an object, so that containers can hold it.
template <class Class, class Value>
class CCBoxedValue : public CCObject {
public:
    explicit CCBoxedValue(Value value) : m_value(value) {}

    // The constructor's reference goes to the autorelease pool, so a caller that keeps the object
    // must retain it.
    static Class *create(Value value) {
        auto *object = new Class(value);
        object->autorelease();
        return object;
    }

    Value getValue() const { return m_value; }
    void acceptVisitor(CCDataVisitor &visitor) override { visitor.visit(static_cast<const Class *>(this)); }

private:
    Value m_value;
};

class CCBool : public CCBoxedValue<CCBool, bool> {
    using CCBoxedValue::CCBoxedValue;
};
class CCInteger : public CCBoxedValue<CCInteger, int> {
    using CCBoxedValue::CCBoxedValue;
};
class CCFloat : public CCBoxedValue<CCFloat, float> {
    using CCBoxedValue::CCBoxedValue;
};
class CCDouble : public CCBoxedValue<CCDouble, double> {
    using CCBoxedValue::CCBoxedValue;
};

} // namespace orvel2d
