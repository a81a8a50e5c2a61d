#pragma once

#include "tools/pack/drawing/Look.h"
#include "tools/pack/figures/Motion.h"
#include "tools/pack/screens/Line.h"

#include <string>
#include <vector>

namespace pack {

// How one kind of puppet moves, as the sources tell it:
//     moves hero battle
//       loose head 6 0.5
//       huxi 192 loops
//         0  stand
//         48 body+1.5 head-2
//         shut 150 155
class Moves {
public:
    // What the whole puppet does at a frame, and each card of it.
    using Pose = Look::Pose;

    struct Movement {
        std::string name;
        int length = 0;
        int comesIn = 0;
        bool loops = false;
        std::vector<std::string> wielders; // of whom it is; empty: of all others
        std::vector<std::pair<int, int>> shut;

        Pose poseAt(double frame) const;

        struct Key {
            int frame;
            Pose pose;
            Ease ease;
        };
        std::vector<Key> keys;
    };

    Moves(const Look &look, const Line &line);

    // One for each name; of those that differ by weapon, that for this one.
    std::vector<const Movement *> movementsWith(std::string_view weapon) const;
    const Loose *loose(std::string_view card) const;

private:
    Movement readMovement(const Look &look, const Line &line) const;
    void readPose(const Look &look, const Line &line, Movement &movement) const;

    std::string m_puppet;
    std::vector<Movement> m_movements;
    std::map<std::string, Loose, std::less<>> m_loose;
};

} // namespace pack
