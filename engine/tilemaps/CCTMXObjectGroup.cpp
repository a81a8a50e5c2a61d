/*
 * Gives every group an empty dictionary and an empty array from construction on, so that the map
 * reader can add to them without creating them.
 */
#include "engine/tilemaps/CCTMXObjectGroup.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCDictionary.h"

namespace orvel2d {

CCTMXObjectGroup::CCTMXObjectGroup() : m_properties(CCDictionary::create()), m_objects(CCArray::create()) {}
CCTMXObjectGroup::~CCTMXObjectGroup() = default;

void CCTMXObjectGroup::setProperties(CCDictionary *properties) {
    m_properties = properties;
}

void CCTMXObjectGroup::setObjects(CCArray *objects) {
    m_objects = objects;
}

} // namespace orvel2d
