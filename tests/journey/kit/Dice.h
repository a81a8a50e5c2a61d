#pragma once

#include <random>

// A chance of one's own: the game's doesn't depend on how often these are thrown.
class Dice {
public:
    explicit Dice(unsigned seed) : m_engine(seed) {}

    int below(std::size_t count) { return int(m_engine() % count); }
    bool oneIn(int times) { return below(times) == 0; }
    float between(float low, float high) { return low + (high - low) * float(below(kSteps)) / kSteps; }
    const auto &among(const auto &things) { return things[below(std::size(things))]; }

    // One of them, each as often as `weightOf` says.
    const auto &among(const auto &things, auto weightOf) {
        float sum = 0;
        for (const auto &thing : things)
            sum += weightOf(thing);
        float left = between(0, sum);
        for (const auto &thing : things)
            if ((left -= weightOf(thing)) < 0)
                return thing;
        return things[0];
    }

private:
    static constexpr int kSteps = 1 << 20;

    std::mt19937 m_engine;
};
