/*
 * Adds what has been advanced to the held moment or the system's time.
 */
#include "standin/Clock.h"

#include <chrono>

namespace standin {

double Clock::seconds() const {
    const std::chrono::duration<double> real = std::chrono::system_clock::now().time_since_epoch();
    return (m_heldAt ? double(*m_heldAt) : real.count()) + m_advanced;
}

} // namespace standin
