/*
 * Lets a test paint a scene at once, read the result back as a picture or a PNG, and touch it at a
 * point given in the scene's own coordinates. Painting comes first, since the picture is read from
 * whatever framebuffer is bound at the time.
 */
#include "tests/support/shownPicture.h"
#include "engine/nodes/CCNode.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/rendering/Canvas.h"
#include "platform/Display.h"
#include "tests/support/Unpainted.h"

#include <GLES2/gl2.h>
#include <cstdio>
#include <filesystem>
#include <vector>

void paintScene(orvel2d::CCNode *scene) {
    const Unpainted painted(false);
    orvel2d::Canvas::forget();
    orvel2d::Canvas::startFrame();
    scene->visit();
    orvel2d::Canvas::paintFrame();
}

platform::Picture shownPicture() {
    const auto [width, height] = platform::Display::size();
    platform::Picture picture{.width = width, .height = height};
    const std::size_t row = std::size_t(width) * 4;
    std::vector<std::uint8_t> &pixels = picture.pixels;
    pixels.resize(row * std::size_t(height));
    // OpenGL counts rows from the bottom, the picture from the top: in a window 1280 high, row 0
    // is read from 1279.
    for (int y = 0; y < height; ++y)
        glReadPixels(0, height - 1 - y, width, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixels[std::size_t(y) * row]);
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        pixels[i] = 255; // a window has no alpha
    return picture;
}

void saveShownPicture(const std::string &name) {
    std::filesystem::create_directories("build/shots");
    if (!platform::writePng("build/shots/" + name + ".png", shownPicture()))
        std::fprintf(stderr, "build/shots/%s.png could not be written\n", name.c_str());
}

orvel2d::CCPoint toPixels(orvel2d::CCPoint point) {
    // Scaled first, then moved by the viewport's corner: with a scale of 0.5 and a corner at 10,
    // 100 becomes 60.
    const orvel2d::CCEGLView *view = orvel2d::CCEGLView::sharedOpenGLView();
    return {point.x * view->getScaleX() + view->getViewPortRect().origin.x,
            point.y * view->getScaleY() + view->getViewPortRect().origin.y};
}

void touchAt(platform::Touches::Phase phase, const orvel2d::CCPoint &point, int finger) {
    const orvel2d::CCPoint pixels = toPixels(point);
    // Touches count y from the top: at a height of 1280, a pixel y of 1000 is sent as 280.
    const platform::Touches::Touch touch{finger, pixels.x, float(platform::Display::size().height) - pixels.y};
    platform::Touches::send(phase, {&touch, 1});
}
