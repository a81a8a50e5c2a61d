#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/base/rawArrays.h"

#include <iterator>
#include <span>

namespace orvel2d {

// What a range-for over an array sees, each object as a T. It goes by index, so a loop whose body adds to the array or
// removes from it reads nothing stale; objects added behind the current one are still visited.
template <class T>
class ObjectRange {
public:
    class Iterator {
    public:
        explicit Iterator(const std::vector<CCObject *> &items) : m_items(&items) {}

        T *operator*() const { return static_cast<T *>((*m_items)[m_index]); }
        Iterator &operator++() {
            ++m_index;
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return m_index >= m_items->size(); }

    private:
        const std::vector<CCObject *> *m_items;
        std::size_t m_index = 0;
    };

    explicit ObjectRange(const std::vector<CCObject *> &items) : m_items(items) {}

    Iterator begin() const { return Iterator(m_items); }
    std::default_sentinel_t end() const { return {}; }

private:
    const std::vector<CCObject *> &m_items;
};

// The list of objects that the engine and the game hand around; it keeps a reference for each slot.
//     for (CCObject *object : *array)
//     for (CCNode *child : array->as<CCNode>())
class CCArray : public CCObject {
public:
    static CCArray *create();
    static CCArray *createWithCapacity(unsigned capacity);

    CCArray();
    CCArray(const CCArray &) = delete;
    CCArray &operator=(const CCArray &) = delete;
    ~CCArray() override;

    bool init();
    bool initWithCapacity(unsigned capacity);

    unsigned count() const { return m_data->count(); }
    unsigned capacity() const { return m_data->capacity(); }
    CCObject *objectAtIndex(unsigned index) const { return m_data->items[index]; }
    CCObject *lastObject() const { return count() ? m_data->items.back() : nullptr; }
    unsigned indexOfObject(const CCObject *object) const; // kNotFound when absent
    bool containsObject(const CCObject *object) const;

    void addObject(CCObject *object);
    void insertObject(CCObject *object, unsigned index);
    // Without `release` the caller takes over the array's reference.
    void removeObject(CCObject *object, bool release = true);
    void removeObjectAtIndex(unsigned index, bool release = true);
    void removeAllObjects();

    auto begin() const { return as<CCObject>().begin(); }
    auto end() const { return as<CCObject>().end(); }
    template <class T>
    ObjectRange<T> as() const {
        return ObjectRange<T>(m_data->items);
    }
    // The slots themselves, for sorting in place.
    std::span<CCObject *> slots() const { return m_data->items; }

    // Copies the elements too; one that cannot be copied is shared.
    CCObject *copyWithZone(CCZone *zone) override;
    void acceptVisitor(CCDataVisitor &visitor) override;

private:
    ObjectArray *m_data;
};

// What a container's copy holds in an element's place.
StrongRef<CCObject> copyOrShare(CCObject *element);

} // namespace orvel2d
