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
//
// Either way it looks as it was when it was drawn: its node may change or go before the frame is complete, and its
// program and its textures with it.
namespace orvel2d::Canvas {

// Draws quads under the current matrices, with the program and its uniforms, the textures and the blend function that
// are current, inside the GL's scissor box where that is switched on, and inside the openings under way. The program
// gets the corners in place already, and matrices that leave them there: its `a_position` is the picture's, not the
// node's.
void draw(std::span<const ccV3F_C4B_T2F_Quad> quads);

// While one lives, what is drawn shows only inside a rectangle and inside the openings round it. It lies at the origin
// of the matrices that are current when it is made, and may be turned and slanted as they like.
class Opening {
public:
    explicit Opening(const CCSize &size);
    Opening(const Opening &) = delete;
    Opening &operator=(const Opening &) = delete;
    ~Opening();
};

// While one lives, drawings are painted at once also in the middle of a frame, and no opening from outside cuts them:
// they go into a texture.
class Aside {
public:
    Aside();
    Aside(const Aside &) = delete;
    Aside &operator=(const Aside &) = delete;
    ~Aside();

private:
    bool m_wasRecording;
    std::size_t m_firstEdge;
};

void startFrame();
bool paintFrame(); // false where the picture is the last frame's
using platform::Display::Box;
std::span<const Box> changedParts(); // since the last frame; none where the whole picture may have changed

void forget();                      // the last frame's picture is lost: the next one is painted as a whole
void forgetTexture(GLuint texture); // it shows something else from now on, or nothing
// Once the frame is painted that is being recorded and may show it. False, and nothing happens, where there is none.
bool deleteTextureLater(GLuint texture);

} // namespace orvel2d::Canvas
