#include "extensions/controls/CCSorting.h"

namespace orvel2d::extension {

static unsigned idOf(const CCObject *object) {
    return dynamic_cast<const CCSortableObject *>(object)->getObjectID();
}

unsigned CCArrayForObjectSorting::indexOfSortedObject(const CCSortableObject *object) const {
    if (!object)
        return kInvalidIndex;
    const std::span<CCObject *> objects = slots();
    return unsigned(std::ranges::lower_bound(objects, object->getObjectID(), {}, idOf) - objects.begin());
}

bool CCArrayForObjectSorting::holdsIdAt(unsigned index, unsigned id) const {
    return index < count() && idOf(objectAtIndex(index)) == id;
}

void CCArrayForObjectSorting::insertSortedObject(CCSortableObject *object) {
    if (object)
        insertObject(dynamic_cast<CCObject *>(object), indexOfSortedObject(object));
}

void CCArrayForObjectSorting::removeSortedObject(const CCSortableObject *object) {
    const unsigned index = indexOfSortedObject(object);
    if (object && holdsIdAt(index, object->getObjectID()))
        removeObjectAtIndex(index);
}

CCObject *CCArrayForObjectSorting::objectWithObjectID(unsigned id) const {
    CCSortedObject wanted;
    wanted.setObjectID(id);
    const unsigned index = indexOfSortedObject(&wanted);
    return holdsIdAt(index, id) ? objectAtIndex(index) : nullptr;
}

} // namespace orvel2d::extension
