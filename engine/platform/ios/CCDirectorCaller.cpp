/*
 * Has the display drive the engine: on each call from the frame source the view begins its frame,
 * then the director runs its main loop once.
 */
#include "engine/platform/ios/CCDirectorCaller.h"
#include "engine/director/CCDirector.h"
#include "engine/platform/ios/EAGLView.h"
#include "platform/FrameSource.h"

namespace orvel2d {

static std::unique_ptr<CCDirectorCaller> s_sharedCaller;

CCDirectorCaller *CCDirectorCaller::sharedDirectorCaller() {
    if (!s_sharedCaller)
        s_sharedCaller.reset(new CCDirectorCaller);
    return s_sharedCaller.get();
}

void CCDirectorCaller::destroy() {
    platform::FrameSource::stop(); // not in the destructor: when the process ends, the source may have gone first
    s_sharedCaller.reset();
}

void CCDirectorCaller::startMainLoop() {
    // The interval is handed over here, so setInterval has no effect until the next start. The
    // callback looks the caller up each time and keeps no pointer to it.
    platform::FrameSource::start(m_interval, [] { sharedDirectorCaller()->doCaller(); });
}

void CCDirectorCaller::setAnimationInterval(double seconds) {
    // Sixty display frames to the second: 0.5 becomes 30.
    m_interval = int(seconds * 60);
    startMainLoop();
}

void CCDirectorCaller::doCaller() {
    if (EAGLView *view = EAGLView::sharedEGLView())
        view->beginFrame();
    CCDirector::sharedDirector()->mainLoop();
}

} // namespace orvel2d
