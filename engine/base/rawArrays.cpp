/*
 * Implements two pointer lists on std::vector, one that counts references and one that does not.
 * An object is retained before it enters its slot, and the slot is gone before its reference is
 * released, so a destructor run by that release no longer finds it in the list.
 */
#include "engine/base/rawArrays.h"

namespace orvel2d {

template <class Array>
static Array *newWithCapacity(unsigned capacity) {
    auto *array = new Array();
    // At least 1, because doubling 0 gives 0 and objectArrayEnsureExtraCapacity would never end.
    array->items.reserve(std::max(capacity, 1u));
    return array;
}

ObjectArray *objectArrayNew(unsigned capacity) {
    return newWithCapacity<ObjectArray>(capacity);
}

void objectArrayFree(ObjectArray *&array) {
    if (!array)
        return;
    // Deleting the vector releases no objects, so the references have to go first.
    objectArrayRemoveAll(array);
    delete std::exchange(array, nullptr);
}

void objectArrayRemoveAll(ObjectArray *array) {
    // Reads the list afresh on each turn, because a release can run a destructor that changes it.
    while (!array->items.empty()) {
        CCObject *object = array->items.back();
        array->items.pop_back();
        object->release();
    }
}

void objectArrayDoubleCapacity(ObjectArray *array) {
    array->items.reserve(2 * array->items.capacity());
}

void objectArrayEnsureExtraCapacity(ObjectArray *array, unsigned extra) {
    // With 3 slots, all full, and 5 extra, 8 are needed: the capacity goes to 6 and then to 12.
    while (array->items.capacity() < array->items.size() + extra)
        objectArrayDoubleCapacity(array);
}

// Compares addresses, not contents, and gives the first match.
unsigned objectArrayIndexOf(const ObjectArray *array, const CCObject *object) {
    const auto found = std::find(array->items.begin(), array->items.end(), object);
    return found == array->items.end() ? kNotFound : static_cast<unsigned>(found - array->items.begin());
}

bool objectArrayContains(const ObjectArray *array, const CCObject *object) {
    return objectArrayIndexOf(array, object) != kNotFound;
}

void objectArrayAppend(ObjectArray *array, CCObject *object) {
    object->retain();
    array->items.push_back(object);
}

void objectArrayAppendGrowing(ObjectArray *array, CCObject *object) {
    objectArrayEnsureExtraCapacity(array, 1);
    objectArrayAppend(array, object);
}

// An index equal to the count appends.
void objectArrayInsertAtIndex(ObjectArray *array, CCObject *object, unsigned index) {
    objectArrayEnsureExtraCapacity(array, 1);
    object->retain();
    array->items.insert(array->items.begin() + index, object);
}

void objectArrayRemoveAtIndex(ObjectArray *array, unsigned index, bool release) {
    CCObject *object = array->items[index];
    array->items.erase(array->items.begin() + index);
    if (release)
        object->release();
}

// Of an object stored twice only the first slot goes; an absent one changes nothing.
void objectArrayRemoveObject(ObjectArray *array, CCObject *object, bool release) {
    const unsigned index = objectArrayIndexOf(array, object);
    if (index != kNotFound)
        objectArrayRemoveAtIndex(array, index, release);
}

ValueArray *valueArrayNew(unsigned capacity) {
    return newWithCapacity<ValueArray>(capacity);
}

void valueArrayFree(ValueArray *array) {
    delete array;
}

void valueArrayRemoveAll(ValueArray *array) {
    array->items.clear();
}

bool valueArrayContains(const ValueArray *array, const void *value) {
    return std::find(array->items.begin(), array->items.end(), value) != array->items.end();
}

void valueArrayAppend(ValueArray *array, void *value) {
    valueArrayInsertAtIndex(array, value, array->count());
}

// Accepts the count as index, which is how valueArrayAppend adds at the end.
void valueArrayInsertAtIndex(ValueArray *array, void *value, unsigned index) {
    array->items.insert(array->items.begin() + index, value);
}

void valueArrayRemoveAtIndex(ValueArray *array, unsigned index) {
    array->items.erase(array->items.begin() + index);
}

void valueArrayRemove(ValueArray *array, const void *value) {
    const auto found = std::find(array->items.begin(), array->items.end(), value);
    if (found != array->items.end())
        array->items.erase(found);
}

} // namespace orvel2d
