/*
 * Runs samples one by one through a second-order filter. The kind, pitch, sharpness and gain
 * become five factors in tune, and next applies them while keeping two sums from earlier samples.
 * Since tune leaves those sums alone, the pitch can move between samples; separate signals need
 * separate filters.
 */
#pragma once

#include "tools/pack/sounding/Note.h"

#include <cmath>
#include <numbers>

namespace pack {

// A resonance or a slope, at a pitch that may move while it runs.
class Filter {
public:
    enum class Kind { Low, High, Band, HighShelf };

    Filter(Kind kind, double hz, double sharpness, double decibels = 0)
        : m_kind(kind), m_sharpness(sharpness), m_gain(std::pow(10, decibels / 40)) {
        tune(hz);
    }

    void tune(double hz) {
        // The pitch is capped at 0.45 of the rate, 19845 Hz, which keeps w below pi and the sine
        // above zero.
        double w = 2 * std::numbers::pi * std::fmin(hz, 0.45 * kRate) / kRate;
        double c = std::cos(w), alpha = std::sin(w) / (2 * m_sharpness), a0 = 1 + alpha;
        m_a1 = -2 * c;
        m_a2 = 1 - alpha;
        switch (m_kind) {
        case Kind::Low:
            m_b0 = m_b2 = (1 - c) / 2;
            m_b1 = 1 - c;
            break;
        case Kind::High:
            m_b0 = m_b2 = (1 + c) / 2;
            m_b1 = -1 - c;
            break;
        case Kind::Band:
            m_b0 = alpha;
            m_b1 = 0;
            m_b2 = -alpha;
            break;
        case Kind::HighShelf: {
            double g = m_gain, slope = 2 * std::sqrt(g) * alpha;
            a0 = (g + 1) - (g - 1) * c + slope;
            m_a1 = 2 * ((g - 1) - (g + 1) * c);
            m_a2 = (g + 1) - (g - 1) * c - slope;
            m_b0 = g * ((g + 1) + (g - 1) * c + slope);
            m_b1 = -2 * g * ((g - 1) + (g + 1) * c);
            m_b2 = g * ((g + 1) + (g - 1) * c - slope);
            break;
        }
        }
        // Dividing by a0 here spares next a division for each sample.
        for (double *factor : {&m_a1, &m_a2, &m_b0, &m_b1, &m_b2})
            *factor /= a0;
    }

    float next(float in) {
        double out = m_b0 * in + m_s1;
        // The order counts: m_s1 needs the old m_s2, which is replaced after it.
        m_s1 = m_b1 * in - m_a1 * out + m_s2;
        m_s2 = m_b2 * in - m_a2 * out;
        return float(out);
    }

private:
    Kind m_kind;
    double m_sharpness;
    double m_gain;
    double m_a1 = 0, m_a2 = 0, m_b0 = 0, m_b1 = 0, m_b2 = 0;
    double m_s1 = 0, m_s2 = 0;
};

} // namespace pack
