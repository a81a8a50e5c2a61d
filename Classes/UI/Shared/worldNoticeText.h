#pragma once

#include "Classes/NetWork/ChatRecords.h"
#include "engine/base/ccTypes.h"

#include <string>
#include <vector>

namespace Dunmarrow {

struct ColoredText {
    std::string text;
    orvel2d::ccColor3B color = orvel2d::ccWHITE;
};

// What a notice says, piece by piece, for a dark ground. What the tables don't know is left out.
std::vector<ColoredText> worldNoticeText(const GameNet::S_Net_WorldNotice &notice);

} // namespace Dunmarrow
