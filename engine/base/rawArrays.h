#pragma once

#include "engine/base/CCObject.h"

#include <vector>

// The lists under the engine's containers, for owners that need no counted object. A full list doubles, nothing shrinks
// one, and removing keeps the order. Indexes are the caller's to check.
namespace orvel2d {

inline constexpr unsigned kNotFound = 0xffffffff;

// Keeps one reference for each slot; null is never stored.
struct ObjectArray {
    std::vector<CCObject *> items;

    unsigned count() const { return static_cast<unsigned>(items.size()); }
    unsigned capacity() const { return static_cast<unsigned>(items.capacity()); }
};

ObjectArray *objectArrayNew(unsigned capacity);
void objectArrayFree(ObjectArray *&array);
void objectArrayRemoveAll(ObjectArray *array); // last first
void objectArrayDoubleCapacity(ObjectArray *array);
void objectArrayEnsureExtraCapacity(ObjectArray *array, unsigned extra);
unsigned objectArrayIndexOf(const ObjectArray *array, const CCObject *object); // kNotFound when absent
bool objectArrayContains(const ObjectArray *array, const CCObject *object);
void objectArrayAppend(ObjectArray *array, CCObject *object);
void objectArrayAppendGrowing(ObjectArray *array, CCObject *object);
void objectArrayInsertAtIndex(ObjectArray *array, CCObject *object, unsigned index);
// Without `release` the caller takes over the slot's reference.
void objectArrayRemoveAtIndex(ObjectArray *array, unsigned index, bool release = true);
void objectArrayRemoveObject(ObjectArray *array, CCObject *object, bool release = true);

// Plain pointers, without references.
struct ValueArray {
    std::vector<void *> items;

    unsigned count() const { return static_cast<unsigned>(items.size()); }
    unsigned capacity() const { return static_cast<unsigned>(items.capacity()); }
};

ValueArray *valueArrayNew(unsigned capacity);
void valueArrayFree(ValueArray *array);
void valueArrayRemoveAll(ValueArray *array);
bool valueArrayContains(const ValueArray *array, const void *value);
void valueArrayAppend(ValueArray *array, void *value);
void valueArrayInsertAtIndex(ValueArray *array, void *value, unsigned index);
void valueArrayRemoveAtIndex(ValueArray *array, unsigned index);
void valueArrayRemove(ValueArray *array, const void *value);

} // namespace orvel2d
