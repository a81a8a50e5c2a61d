/*
 * Puts a reference-counted object interface over an ObjectArray, which does the storing and
 * searching. The array exists from construction to destruction, so the methods use m_data without
 * a check.
 */
#include "engine/base/CCArray.h"

#include "engine/base/CCDataVisitor.h"

namespace orvel2d {

CCArray *CCArray::create() {
    return createObject<CCArray>();
}

CCArray *CCArray::createWithCapacity(unsigned capacity) {
    return createWith<CCArray>(&CCArray::initWithCapacity, capacity);
}

// Makes an array usable right after plain new, and gives initWithCapacity something to free.
CCArray::CCArray() : m_data(objectArrayNew(1)) {}

CCArray::~CCArray() {
    objectArrayFree(m_data);
}

bool CCArray::init() {
    return initWithCapacity(1);
}

// Replaces the storage, so calling it again drops the former contents.
bool CCArray::initWithCapacity(unsigned capacity) {
    objectArrayFree(m_data);
    m_data = objectArrayNew(capacity);
    return true;
}

unsigned CCArray::indexOfObject(const CCObject *object) const {
    return objectArrayIndexOf(m_data, object);
}

bool CCArray::containsObject(const CCObject *object) const {
    return objectArrayContains(m_data, object);
}

void CCArray::addObject(CCObject *object) {
    objectArrayAppendGrowing(m_data, object);
}

void CCArray::insertObject(CCObject *object, unsigned index) {
    objectArrayInsertAtIndex(m_data, object, index);
}

void CCArray::removeObject(CCObject *object, bool release) {
    objectArrayRemoveObject(m_data, object, release);
}

void CCArray::removeObjectAtIndex(unsigned index, bool release) {
    objectArrayRemoveAtIndex(m_data, index, release);
}

void CCArray::removeAllObjects() {
    objectArrayRemoveAll(m_data);
}

CCObject *CCArray::copyWithZone(CCZone *zone) {
    auto *copy = new CCArray();
    copy->initWithCapacity(count());
    // The temporary reference ends with the statement, leaving the copy's slot to hold the
    // element.
    for (CCObject *element : *this)
        copy->addObject(copyOrShare(element));
    return copy;
}

void CCArray::acceptVisitor(CCDataVisitor &visitor) {
    visitor.visit(this);
}

StrongRef<CCObject> copyOrShare(CCObject *element) {
    CCObject *copy = element->copy();
    // A fresh copy already comes with a reference, which is taken over; a shared element needs one
    // more.
    return copy ? StrongRef<CCObject>::adopt(copy) : StrongRef<CCObject>(element);
}

} // namespace orvel2d
