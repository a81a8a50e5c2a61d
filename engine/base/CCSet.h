/*
 * Holds objects in a std::set of plain pointers and counts the references by hand. Loops run over
 * it either as CCObject pointers or through the typed range that as gives, which casts each member
 * on the way out.
 */
#pragma once

#include "engine/base/CCObject.h"

#include <set>

namespace orvel2d {

// Each object once, in the order of their addresses; it keeps a reference for each.
//     for (CCTouch *touch : touches->as<CCTouch>())
class CCSet : public CCObject {
public:
    using Members = std::set<CCObject *>;

    template <class T>
    class Range {
    public:
        class Iterator {
        public:
            explicit Iterator(Members::const_iterator place) : m_place(place) {}

            // The cast isn't checked: the caller must know that every member is a T.
            T *operator*() const { return static_cast<T *>(*m_place); }
            Iterator &operator++() {
                // Steps on from the current place, so the body of a loop must not remove the
                // member it was given; removing another one leaves this iterator valid.
                ++m_place;
                return *this;
            }
            bool operator==(const Iterator &) const = default;

        private:
            Members::const_iterator m_place;
        };

        explicit Range(const Members &members) : m_members(members) {}

        Iterator begin() const { return Iterator(m_members.begin()); }
        Iterator end() const { return Iterator(m_members.end()); }

    private:
        // Refers to the set's own members, so the set must outlive the range.
        const Members &m_members;
    };

    CCSet() = default;
    CCSet(const CCSet &other);
    CCSet &operator=(const CCSet &) = delete;
    ~CCSet() override;

    // A new set with the same members; the caller owns it.
    CCSet *copy() const { return new CCSet(*this); }
    CCSet *mutableCopy() const { return copy(); }

    unsigned count() const { return static_cast<unsigned>(m_members.size()); }
    void addObject(CCObject *object);
    void removeObject(CCObject *object);
    bool containsObject(CCObject *object) const { return m_members.contains(object); }

    Members::const_iterator begin() const { return m_members.begin(); }
    Members::const_iterator end() const { return m_members.end(); }
    template <class T>
    Range<T> as() const {
        return Range<T>(m_members);
    }

    void acceptVisitor(CCDataVisitor &visitor) override;

private:
    // One reference is held for each pointer here, so whatever inserts or erases must retain or
    // release to match.
    Members m_members;
};

} // namespace orvel2d
