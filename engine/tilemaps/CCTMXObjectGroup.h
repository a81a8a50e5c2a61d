#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <string>

namespace orvel2d {

class CCArray;
class CCDictionary;

// Named places of a map. Each object is a dictionary of texts: "name", "type", "x", "y", "width", "height", "gid" and
// its own properties; a polygon also has "points", an array of dictionaries with "x" and "y".
class CCTMXObjectGroup : public CCObject {
public:
    CCTMXObjectGroup();
    ~CCTMXObjectGroup() override;

    const char *getGroupName() const { return m_groupName.c_str(); }
    void setGroupName(const char *name) { m_groupName = name; }
    virtual const CCPoint &getPositionOffset() const { return m_positionOffset; } // pixels
    virtual void setPositionOffset(const CCPoint &offset) { m_positionOffset = offset; }
    virtual CCDictionary *getProperties() const { return m_properties; }
    virtual void setProperties(CCDictionary *properties);
    virtual CCArray *getObjects() const { return m_objects; }
    virtual void setObjects(CCArray *objects);

private:
    CCPoint m_positionOffset;
    StrongRef<CCDictionary> m_properties;
    StrongRef<CCArray> m_objects;
    std::string m_groupName;
};

} // namespace orvel2d
