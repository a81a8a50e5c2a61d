#pragma once

#include "tools/pack/drawing/puppets.h"
#include "tools/pack/figures/Moves.h"

namespace pack {

// A puppet that moves.
struct Actor {
    bool isHero = true;
    int number = 1; // of its look
    double size = 1;
    std::vector<std::shared_ptr<const Moves>> moves;
};

// The three files of the figure, as printFigure gives them.
std::vector<std::string> makeActor(const Look &look, const std::string &name, const Actor &actor);

} // namespace pack
