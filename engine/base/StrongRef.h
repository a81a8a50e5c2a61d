#pragma once

#include <cstddef>
#include <utility>

namespace orvel2d {

// A member or a local that keeps an object alive: it retains what is stored and releases what it held before, in that
// order, so that storing the same object again is safe.
template <class T>
class StrongRef {
public:
    StrongRef() = default;
    StrongRef(std::nullptr_t) {}
    StrongRef(T *object) : m_object(object) { retain(); }
    StrongRef(const StrongRef &other) : m_object(other.m_object) { retain(); }
    StrongRef(StrongRef &&other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    ~StrongRef() { release(m_object); }

    // Takes over the reference that a constructor or `copy` left with the caller.
    static StrongRef adopt(T *object) {
        StrongRef result;
        result.m_object = object;
        return result;
    }

    StrongRef &operator=(StrongRef other) noexcept {
        std::swap(m_object, other.m_object);
        return *this;
    }

    T *get() const { return m_object; }
    T *operator->() const { return m_object; }
    T &operator*() const { return *m_object; }
    operator T *() const { return m_object; }

private:
    void retain() const {
        if (m_object)
            m_object->retain();
    }
    static void release(T *object) {
        if (object)
            object->release();
    }

    T *m_object = nullptr;
};

} // namespace orvel2d
