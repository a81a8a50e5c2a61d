/*
 * Turns a t into a property's value along a curve and, if asked, stops the target at the end.
 */
#include "audio/CDPropertyModifier.h"

#include <cmath>

float CDFloatInterpolator::interpolate(float t) const {
    // Gives the end exactly; the rising exponential alone would stop at 0.999 of the way.
    if (t >= 1)
        return m_end;
    const auto along = [&](float factor) { return m_start + (m_end - m_start) * factor; };
    switch (m_type) {
    case CDInterpolation::linear:
        return along(t);
    case CDInterpolation::sCurve:
        return along(t * t * (3 - 2 * t));
    case CDInterpolation::exponential:
        if (m_end <= m_start)
            return along(1 - std::exp2(-10 * t));
        // Without the check, t = 0 would give 2^-10 - 0.001, a little below the start.
        return along(t == 0 ? 0 : std::exp2(10 * (t - 1)) - 0.001f);
    }
    return 0;
}

void CDPropertyModifier::modify(float t) {
    setTargetProperty(m_interpolator.interpolate(t));
    if (t >= 1 && m_stopTargetWhenComplete)
        stopTarget();
}
