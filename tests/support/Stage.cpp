/*
 * Starts the engine in an unseen window, drives it by hand and takes it down again. Frames go
 * through run(), which moves the held clock, runs the main queue and then calls the director, with
 * painting held back where nobody will look. m_isPainted remembers whether the surface shows the
 * scene as it stands; pixel(), picture() and savePicture() go through look(), which paints it
 * first if it doesn't.
 */
#include "tests/support/Stage.h"
#include "engine/director/CCDirector.h"
#include "engine/nodes/CCScene.h"
#include "engine/platform/ios/CCApplication.h"
#include "engine/platform/ios/CCDirectorCaller.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/platform/ios/EAGLView.h"
#include "platform/Chance.h"
#include "platform/Clock.h"
#include "platform/Display.h"
#include "platform/MainQueue.h"
#include "platform/Touches.h"
#include "tests/support/Unpainted.h"
#include "tests/support/shownPicture.h"

#include <GLES2/gl2.h>

using namespace orvel2d;

namespace {

// The design area as the game lays it on a screen: whole, unstretched and without bars.
void layDesignArea(CCEGLView &view) {
    constexpr float kWidth = 768, kHeight = 1280;
    // The smaller scale decides which side is held. At 768 by 1664 the scales are 1 and 1.3, so
    // the width is; at 1536 by 1280 they are 2 and 1, so the height is.
    const float scaleX = view.getFrameSize().width / kWidth, scaleY = view.getFrameSize().height / kHeight;
    view.setDesignResolutionSize(kWidth, kHeight,
                                 scaleX == scaleY  ? kResolutionShowAll
                                 : scaleX < scaleY ? kResolutionFixedWidth
                                                   : kResolutionFixedHeight);
}

} // namespace

class Stage::Application : public CCApplication {
public:
    bool applicationDidFinishLaunching() override {
        CCEGLView *view = CCEGLView::sharedOpenGLView();
        const EAGLView *surface = EAGLView::sharedEGLView();
        view->setFrameSize(float(surface->getWidth()), float(surface->getHeight())); // it outlives a stage
        CCDirector *director = CCDirector::sharedDirector();
        director->setOpenGLView(view);
        director->setDisplayStats(false);
        director->setAnimationInterval(1.0 / 60);
        layDesignArea(*view);
        return true;
    }
    void applicationDidEnterBackground() override {}
    void applicationWillEnterForeground() override {}
};

Stage::Stage(int width, int height) {
    // Time and chance are fixed before the engine starts, so that it sees the same values in each
    // run.
    platform::Clock::hold(1'750'000'000'000'000);
    platform::Chance::seed(1);
    if (!platform::Display::open("Stage", {width, height}))
        std::abort();
    // The view must exist before the application runs, which asks the shared one for its size.
    m_view = EAGLView::viewWithFrame({0, 0, float(width), float(height)}, kEAGLColorFormatRGBA8);
    m_application = std::make_unique<Application>();
    m_application->run();
    m_scene = CCScene::create();
    director()->runWithScene(m_scene);
    // No time passes here and nothing is painted, which leaves m_isPainted false and makes look()
    // paint.
    run(0, false);
    look(); // a clean surface, for a test that draws by itself
}

Stage::~Stage() {
    platform::Touches::cancelAll();
    director()->end();
    // The director gets one more frame after end(), while application, view and display still
    // stand. Those then go in the reverse of the order they were made in.
    run(1.0 / 60, false);
    m_application.reset();
    m_view.reset();
    platform::Display::close();
    platform::Clock::release();
}

CCDirector *Stage::director() const {
    return CCDirector::sharedDirector();
}

void Stage::show(CCNode *node) {
    m_scene->addChild(node);
}

void Stage::run(double seconds, bool paints) {
    // Holds until run() returns, so it covers the director's drawing below.
    const Unpainted unpainted(!paints);
    m_isPainted = paints;
    // The clock counts microseconds: a sixtieth of a second is 16667. It moves first, so the queue
    // and the frame both see the new time.
    platform::Clock::advance(std::llround(seconds * 1e6));
    platform::MainQueue::run();
    CCDirectorCaller::sharedDirectorCaller()->doCaller();
}

void Stage::frame(double seconds) {
    run(seconds, m_paintsFrames);
}

void Stage::frames(int count, double seconds) {
    // Of three frames the first two go unpainted and the third is painted, unless the stage paints
    // only when looked at.
    for (int left = count; left > 0; --left)
        run(seconds, m_paintsFrames && left == 1);
}

void Stage::look() const {
    // Marks the scene as painted while asking, so several looks at one frame paint it at most
    // once.
    if (!std::exchange(m_isPainted, true))
        paintScene(m_scene);
}

void Stage::touchBegan(const CCPoint &point, int finger) {
    touchAt(platform::Touches::Phase::began, point, finger);
}

void Stage::touchMoved(const CCPoint &point, int finger) {
    touchAt(platform::Touches::Phase::moved, point, finger);
}

void Stage::touchEnded(const CCPoint &point, int finger) {
    touchAt(platform::Touches::Phase::ended, point, finger);
}

void Stage::touchCancelled(const CCPoint &point, int finger) {
    touchAt(platform::Touches::Phase::cancelled, point, finger);
}

void Stage::tap(const CCPoint &point) {
    touchBegan(point);
    // A frame passes with the finger down, so the touch doesn't begin and end in the same one.
    run(1.0 / 60, false);
    touchEnded(point);
    frame();
}

ccColor3B Stage::pixel(float x, float y) const {
    look();
    const CCPoint at = toPixels({x, y});
    std::uint8_t color[4] = {};
    // GL counts rows from the bottom, so up stays up. Rounding down picks the pixel that the point
    // lies in.
    glReadPixels(int(std::floor(at.x)), int(std::floor(at.y)), 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, color);
    return {color[0], color[1], color[2]};
}

platform::Picture Stage::picture() const {
    look();
    return shownPicture();
}

void Stage::savePicture(const std::string &name) const {
    look();
    saveShownPicture(name);
}
