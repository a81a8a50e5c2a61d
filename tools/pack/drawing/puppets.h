#pragma once

#include "tools/pack/drawing/Painter.h"

namespace pack {

// One card of a puppet. It turns on its joint, and those that hang on it turn along.
struct PuppetCard {
    Look::Joint joint;
    std::function<void(Painter &painter, bool isAwake)> draw; // with the joint at (0, 0)
    bool hasEyes = false;
};

// From back to front. It faces left, and (0, 0) lies between its feet.
using Puppet = std::vector<PuppetCard>;

Puppet makeHero(const Look &look, int number);
Puppet makeMonster(const Look &look, int number);
void drawPuppet(Painter &painter, const Puppet &puppet, const Look::Pose &pose);

} // namespace pack
