#pragma once

#include <span>
#include <string>

// The program's one window, with a current OpenGL ES 2.0 context. The game draws a picture of the size that the window
// had when it opened; the window shows that picture scaled, whatever its own size becomes, between the wings of a
// stage where it is wider and on a dark ground where it is higher.
namespace platform::Display {

struct Size {
    int width = 0;
    int height = 0;

    bool operator==(const Size &) const = default;
};

// Without a size the window takes 768 x 1280 pixels, or the same shape as large as the screen allows. False, with a
// line on the error output, where there is no screen or no OpenGL ES 2.0.
bool open(const std::string &title, Size size = {});
void close();
bool isOpen();

Size size(); // of the picture, in pixels; it never changes while the window is open
void makeCurrent();

struct Box { // pixels of the picture, from its lower left corner
    int left, bottom, right, top;

    bool operator==(const Box &) const = default;
};

// Shows the picture held by a texture, its first row at the bottom. Where it is known in which parts it differs from
// the one shown before, only these are painted. Leaves the GL state as it was.
void present(unsigned texture, std::span<const Box> changed = {});

// Whether a picture of this size can be drawn straight into the window just now, which has 8 bits a colour and neither
// depth nor stencil: it would fill it pixel for pixel, nothing slides or covers it, and the window keeps what was drawn
// into it when `swap` has shown it.
bool takesAsItIs(Size picture);
// Whether the window must be shown again even if the picture is the same: it was uncovered or has another size, or what
// slides and covers the picture has changed since the last call.
bool isOutdated();
// Shows what was painted: all of the picture, or the parts that have changed. These aren't shown where the window has
// lost the rest; it is outdated then.
void swap(bool isWhole);

// Moves the picture up by so many of its pixels, in so many seconds; touches follow it.
void slide(double seconds, float distance);

} // namespace platform::Display
