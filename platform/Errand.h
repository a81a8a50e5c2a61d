#pragma once

#include <atomic>

namespace platform {

// Work that another thread does for the main thread: a file that is read, an address that is fetched. It is made on the
// main thread when the work is handed over, and goes when the result can be taken. Whoever holds the clock lets no time
// pass meanwhile, so that a slow machine plays the same game as a fast one.
//
//     m_thread = std::jthread([](platform::Errand) { load(); }, platform::Errand());
class Errand {
public:
    Errand() {
        ++s_count;
        ++s_begun;
    }
    Errand(Errand &&other) noexcept : m_counts(other.m_counts) { other.m_counts = false; }
    Errand &operator=(Errand &&) = delete;
    ~Errand() { s_count -= m_counts; }

    static bool isAnyUnderWay() { return s_count > 0; }
    static int begun() { return s_begun; } // since the launch

private:
    static inline std::atomic<int> s_count = 0, s_begun = 0;
    bool m_counts = true;
};

} // namespace platform
