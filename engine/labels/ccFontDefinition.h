#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/ccTypes.h"

#include <string>

namespace orvel2d {

// A text's style, as labels hand it to the texture that renders it.
struct ccFontDefinition {
    std::string fontName;
    int fontSize = 0; // pixels
    CCTextAlignment horizontalAlignment = kCCTextAlignmentCenter;
    CCVerticalTextAlignment verticalAlignment = kCCVerticalTextAlignmentTop;
    CCSize dimensions; // the text's box; (0, 0) fits it to the text
    ccColor3B fillColor = ccWHITE;

    bool shadowEnabled = false;
    CCSize shadowOffset;
    float shadowBlur = 0;
    float shadowOpacity = 0;

    bool strokeEnabled = false;
    ccColor3B strokeColor{};
    float strokeSize = 0;
};

} // namespace orvel2d
