/*
 * Keeps reference counts in step with membership: a copy retains every member, the destructor
 * releases them, and adding or removing an object touches its count only if the set really
 * changed.
 */
#include "engine/base/CCSet.h"

#include "engine/base/CCDataVisitor.h"

namespace orvel2d {

CCSet::CCSet(const CCSet &other) : CCObject(other), m_members(other.m_members) {
    for (CCObject *member : m_members)
        member->retain();
}

CCSet::~CCSet() {
    for (CCObject *member : m_members)
        member->release();
}

void CCSet::addObject(CCObject *object) {
    if (object && m_members.insert(object).second)
        object->retain();
}

void CCSet::removeObject(CCObject *object) {
    if (m_members.erase(object))
        object->release();
}

void CCSet::acceptVisitor(CCDataVisitor &visitor) {
    visitor.visit(this);
}

} // namespace orvel2d
