#pragma once

#include "engine/rendering/Canvas.h"

#include <utility>

// While one lives, everything is drawn as always and nothing is painted: the calls that would colour pixels never reach
// the GL. Without a graphics card those are nearly all that a frame costs.
class Unpainted {
public:
    explicit Unpainted(bool isSo = true) : m_before(s_isSo) { set(isSo); }
    Unpainted(const Unpainted &) = delete;
    Unpainted &operator=(const Unpainted &) = delete;
    ~Unpainted() { set(m_before); }

    static bool isSo() { return s_isSo; }

private:
    static void set(bool isSo) {
        if (std::exchange(s_isSo, isSo) && !isSo)
            orvel2d::Canvas::forget(); // the window doesn't show what was drawn meanwhile
    }

    static inline bool s_isSo = false;
    bool m_before;
};
