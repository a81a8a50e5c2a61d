#pragma once

#include <utility>

// While one lives, everything is drawn as always and nothing is painted: the calls that would colour pixels never reach
// the GL. Without a graphics card those are nearly all that a frame costs.
class Unpainted {
public:
    explicit Unpainted(bool isSo = true) : m_before(std::exchange(s_isSo, isSo)) {}
    Unpainted(const Unpainted &) = delete;
    Unpainted &operator=(const Unpainted &) = delete;
    ~Unpainted() { s_isSo = m_before; }

    static bool isSo() { return s_isSo; }

private:
    static inline bool s_isSo = false;
    bool m_before;
};
