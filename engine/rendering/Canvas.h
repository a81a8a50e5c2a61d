#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/ccTypes.h"
#include "platform/Display.h"

#include <GLES2/gl2.h>
#include <optional>
#include <span>

// What the scene draws. While a frame is recorded nothing is painted; when it is complete, only those parts of the
// picture are in which a drawing differs from the last frame's. Without a graphics chip painting is nearly all that a
// frame costs, and so a page on which nothing moves costs nothing. Outside of a frame each drawing is painted at once.
namespace orvel2d::Canvas {

// Draws quads under the current matrices, with the program, the texture and the blend function that are current, inside
// the present clip and the openings under way. The uniforms of a program hold for the whole frame: what differs from
// drawing to drawing belongs in the corners.
void draw(std::span<const ccV3F_C4B_T2F_Quad> quads);

using platform::Display::Box;
const std::optional<Box> &clip();
void setClip(const std::optional<Box> &box);

// While one lives, what is recorded shows only inside a rectangle and inside the openings round it. It lies at the
// origin of the matrices that are current when it is made, and may be turned and slanted as they like.
class Opening {
public:
    explicit Opening(const CCSize &size);
    Opening(const Opening &) = delete;
    Opening &operator=(const Opening &) = delete;
    ~Opening();
};

void startFrame();
bool paintFrame();                   // false where the picture is the last frame's
std::span<const Box> paintedParts(); // by the last `paintFrame`; none where it painted the whole picture
// While `isOn` is false, drawings are painted at once also in the middle of a frame: into a texture. Tells how it was.
bool record(bool isOn);

void forget();                      // the last frame's picture is lost: the next one is painted as a whole
void forgetTexture(GLuint texture); // it shows something else from now on, or nothing

} // namespace orvel2d::Canvas
