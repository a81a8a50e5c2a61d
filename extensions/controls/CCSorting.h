#pragma once

#include "engine/base/CCArray.h"

namespace orvel2d::extension {

class CCSortableObject {
public:
    virtual ~CCSortableObject() = default;
    virtual void setObjectID(unsigned id) = 0;
    virtual unsigned getObjectID() const = 0;
};

// Only an id, to search with.
class CCSortedObject : public CCObject, public CCSortableObject {
public:
    void setObjectID(unsigned id) override { m_objectId = id; }
    unsigned getObjectID() const override { return m_objectId; }

private:
    unsigned m_objectId = 0;
};

// Objects that are sortable too, in ascending order of their ids.
class CCArrayForObjectSorting : public CCArray {
public:
    static constexpr unsigned kInvalidIndex = ~0u;

    // The first place whose object has this id or a higher one; the count where there is none.
    unsigned indexOfSortedObject(const CCSortableObject *object) const;
    void insertSortedObject(CCSortableObject *object);
    void removeSortedObject(const CCSortableObject *object); // the first with the same id
    CCObject *objectWithObjectID(unsigned id) const;         // null when there is none

private:
    bool holdsIdAt(unsigned index, unsigned id) const;
};

} // namespace orvel2d::extension
