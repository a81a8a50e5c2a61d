#pragma once

#include "engine/base/CCGeometry.h"
#include "platform/Picture.h"
#include "platform/Touches.h"

#include <string>

namespace orvel2d {
class CCNode;
}

void paintScene(orvel2d::CCNode *scene); // as it stands, after frames that weren't painted; no time passes

platform::Picture shownPicture();                  // what the last frame shows, rows from the top
void saveShownPicture(const std::string &name);    // as build/shots/NAME.png
orvel2d::CCPoint toPixels(orvel2d::CCPoint point); // of the scene's design points; up is up in both
void touchAt(platform::Touches::Phase phase, const orvel2d::CCPoint &point, int finger = 0); // of the scene
