/*
 * Runs the engine's frame loop and owns the services that scenes rely on. The first sharedDirector
 * call builds the director and its services; setOpenGLView then connects the view and sets up GL,
 * and runWithScene queues a scene and starts the loop. Each mainLoop turn advances the scheduler,
 * swaps in a queued scene, paints, and empties the autorelease pool. Scene changes and the
 * shutdown are only noted when asked for and carried out at fixed points of the loop, so that
 * nothing is taken away from under code that is still running.
 */
#include "engine/director/CCDirector.h"

#include "engine/actions/CCActionManager.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/director/CCConfiguration.h"
#include "engine/director/CCScheduler.h"
#include "engine/files/CCFileUtils.h"
#include "engine/input/CCAccelerometer.h"
#include "engine/input/CCKeypadDispatcher.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/labels/CCLabelAtlas.h"
#include "engine/labels/CCLabelBMFont.h"
#include "engine/matrix/matrixStack.h"
#include "engine/nodes/CCAnimationCache.h"
#include "engine/nodes/CCScene.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "engine/platform/ios/CCApplication.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/rendering/CCDrawingPrimitives.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTexture2D.h"
#include "engine/rendering/CCTextureCache.h"
#include "engine/rendering/Canvas.h"
#include "engine/rendering/ccGLStateCache.h"

#include <typeinfo>

namespace orvel2d {

namespace {

constexpr double kPausedInterval = 0.25;

CCDirector *s_sharedDirector = nullptr;

std::int64_t microsecondsNow() {
    timeval time;
    getTimeOfDay(&time);
    // Multiplied in 64 bits, because the seconds of today times a million do not fit in 32.
    return time.tv_sec * std::int64_t{1000000} + time.tv_usec;
}

} // namespace

CCDirector::CCDirector() = default;

CCDirector *CCDirector::sharedDirector() {
    if (!s_sharedDirector) {
        // Stored before init, so that a sharedDirector call made during init gets this object and
        // does not build a second one.
        s_sharedDirector = new CCDisplayLinkDirector;
        s_sharedDirector->init();
    }
    return s_sharedDirector;
}

bool CCDirector::init() {
    // The pool comes first, because readSettings may build the configuration, whose values are
    // autoreleased.
    CCPoolManager::sharedPoolManager()->push();
    readSettings();
    m_scheduler = StrongRef<CCScheduler>::adopt(new CCScheduler);
    m_actionManager = StrongRef<CCActionManager>::adopt(new CCActionManager);
    m_scheduler->scheduleUpdateForTarget(m_actionManager, CCScheduler::kPriorityLowest, false);
    m_touchDispatcher = StrongRef<CCTouchDispatcher>::adopt(new CCTouchDispatcher);
    m_touchDispatcher->init();
    m_keypadDispatcher = StrongRef<CCKeypadDispatcher>::adopt(new CCKeypadDispatcher);
    m_accelerometer = std::make_unique<CCAccelerometer>();
    stampLastUpdate();
    return true;
}

// Names that are not recognised fall through to the last choice: 3D projection and RGBA8888. A
// frame rate of 30 gives an interval of 0.0333 seconds.
void CCDirector::readSettings() {
    const CCConfiguration &configuration = *CCConfiguration::sharedConfiguration();
    m_animationInterval = 1 / configuration.getNumber("orvel2d.x.fps", 60);
    m_displayStats = configuration.getBool("orvel2d.x.display_fps", false);

    const std::string_view projection = configuration.getCString("orvel2d.x.gl.projection", "3d");
    m_projection = projection == "2d"       ? kCCDirectorProjection2D
                   : projection == "custom" ? kCCDirectorProjectionCustom
                                            : kCCDirectorProjection3D;

    const std::string_view format = configuration.getCString("orvel2d.x.texture.pixel_format_for_png", "rgba8888");
    CCTexture2D::setDefaultAlphaPixelFormat(format == "rgba4444"   ? kCCTexture2DPixelFormat_RGBA4444
                                            : format == "rgba5551" ? kCCTexture2DPixelFormat_RGB5A1
                                                                   : kCCTexture2DPixelFormat_RGBA8888);
    CCTexture2D::PVRImagesHavePremultipliedAlpha(
        configuration.getBool("orvel2d.x.texture.pvrv2_has_alpha_premultiplied", false));
}

CCDirector::~CCDirector() {
    releaseStatsLabels();
    m_runningScene = nullptr;
    m_sceneStack.clear();
    m_scheduler = nullptr;
    m_actionManager = nullptr;
    m_touchDispatcher = nullptr;
    m_keypadDispatcher = nullptr;
    m_accelerometer = nullptr;
    CCPoolManager::sharedPoolManager()->pop();
    CCPoolManager::purge();
    // Cleared last, so that objects dying above which ask for the shared director still get this
    // one.
    s_sharedDirector = nullptr;
}

long CCDirector::getClassTypeInfo() {
    static const long id = typeInfoOf(typeid(CCDirector).name());
    return id;
}

// The scene is only queued; drawScene makes it enter, after the scheduler's update.
void CCDirector::runWithScene(CCScene *scene) {
    m_sceneStack.emplace_back(scene);
    m_nextScene = scene;
    startAnimation();
}

void CCDirector::end() {
    // purgeDirector gives up the director's own reference, so it waits for the next mainLoop, when
    // no frame is under way.
    m_purgeInNextLoop = true;
}

void CCDirector::pause() {
    // A second pause would store the slow paused interval as the one to return to.
    if (m_paused)
        return;
    m_oldAnimationInterval = m_animationInterval;
    setAnimationInterval(kPausedInterval);
    m_paused = true;
}

void CCDirector::resume() {
    if (!m_paused)
        return;
    setAnimationInterval(m_oldAnimationInterval);
    // Together with the zero delta this keeps the time spent paused out of the next step.
    stampLastUpdate();
    m_paused = false;
    m_deltaTime = 0;
}

void CCDirector::stampLastUpdate() {
    m_lastUpdate = microsecondsNow();
}

void CCDirector::calculateDeltaTime() {
    const std::int64_t now = microsecondsNow();
    // A frame 16667 microseconds after the last gives about 0.0167 seconds. A clock set back gives
    // 0, and the next step counts from the new time.
    m_deltaTime = std::max<std::int64_t>(now - m_lastUpdate, 0) / 1e6f; // clocks are set back at times
    m_lastUpdate = now;
}

void CCDirector::drawScene() {
    calculateDeltaTime();
    // While paused the scheduler stands still, but the scene is still visited, so the picture
    // stays current.
    if (!m_paused)
        m_scheduler->update(m_deltaTime);

    // After the update, so that a scene queued during it is entered and painted in this same
    // frame.
    if (m_nextScene)
        setNextScene();

    kmGLPushMatrix();
    Canvas::startFrame();
    if (m_runningScene)
        m_runningScene->visit();
    const bool hasChanged = Canvas::paintFrame();
    // Read after the scene is painted, so that a difference further down can only come from the
    // hook.
    const unsigned drawn = g_drawCalls;
    if (m_updateHook)
        m_updateHook(m_deltaTime);
    const bool isDrawnOver = m_displayStats || g_drawCalls != drawn;
    if (m_displayStats)
        showStats();
    if (isDrawnOver)
        Canvas::forget(); // the scene's own picture
    kmGLPopMatrix();

    ++m_totalFrames;
    // With nothing changed and nothing drawn on top, the buffer shown last is still right and the
    // swap is left out.
    if (m_view && (hasChanged || isDrawnOver))
        m_view->swapBuffers();
    // Counts from the stamp that calculateDeltaTime took at the start of the frame, so update,
    // painting and swap are all in it.
    if (m_displayStats)
        m_secondsPerFrame = (microsecondsNow() - m_lastUpdate) / 1e6f;
}

void CCDirector::setNextScene() {
    leaveRunningScene(false);
    // The queue is emptied before onEnter runs, so a scene queued from there is kept for the next
    // frame.
    m_runningScene = std::exchange(m_nextScene, nullptr);
    m_runningScene->onEnter();
    m_runningScene->onEnterTransitionDidFinish();
}

void CCDirector::leaveRunningScene(bool cleanup) {
    if (!m_runningScene)
        return;
    m_runningScene->onExitTransitionDidStart();
    m_runningScene->onExit();
    if (cleanup)
        m_runningScene->cleanup();
    // Let go only after the callbacks, which can still reach the scene through the director.
    m_runningScene = nullptr;
}

// Where the line of sight through a point of the view meets the scene's plane. Leaving depth out of it keeps touches
// exact: next to a far plane this large, depths are too coarse to calculate back from.
CCPoint CCDirector::convertToGL(const CCPoint &viewPoint) const {
    if (!m_view)
        return viewPoint;
    const CCSize &size = m_view->getDesignResolutionSize();
    // Maps the view to -1…1 with y turned upwards: in a view of 480 by 320 the point (120, 80)
    // becomes (-0.5, 0.5).
    const float x = 2 * viewPoint.x / size.width - 1, y = 1 - 2 * viewPoint.y / size.height;

    kmMat4 projection, modelView, transform;
    kmGLGetMatrix(KM_GL_PROJECTION, &projection);
    kmGLGetMatrix(KM_GL_MODELVIEW, &modelView);
    kmMat4Multiply(&transform, &projection, &modelView);
    // The matrix is stored by columns, and on the plane Z = 0 the third column drops out. With the
    // 2D projection and an identity model view the example solves to X = 0.5 / (2 / 480) = 120 and
    // Y = 1.5 / (2 / 320) = 240.
    const float *t = transform.mat;
    // Two equations a·X + b·Y = c, one for each coordinate of the view.
    const float ax = t[0] - x * t[3], bx = t[4] - x * t[7], cx = x * t[15] - t[12];
    const float ay = t[1] - y * t[3], by = t[5] - y * t[7], cy = y * t[15] - t[13];
    const float determinant = ax * by - bx * ay;
    // The equations have no single solution, as when the plane is seen edge-on, so the point comes
    // back unchanged.
    if (determinant == 0)
        return viewPoint;
    return {(cx * by - bx * cy) / determinant, (ax * cy - cx * ay) / determinant};
}

void CCDirector::setScheduler(CCScheduler *scheduler) {
    m_scheduler = scheduler;
}

void CCDirector::setActionManager(CCActionManager *manager) {
    m_actionManager = manager;
}

void CCDirector::setTouchDispatcher(CCTouchDispatcher *dispatcher) {
    m_touchDispatcher = dispatcher;
    // The view got the former dispatcher in setOpenGLView, so it has to be told of the new one.
    if (m_view)
        m_view->setTouchDelegate(dispatcher);
}

void CCDirector::setKeypadDispatcher(CCKeypadDispatcher *dispatcher) {
    m_keypadDispatcher = dispatcher;
}

void CCDirector::setAccelerometer(CCAccelerometer *accelerometer) {
    // Takes ownership. Resetting to the pointer already held would delete the accelerometer and
    // keep its address.
    if (accelerometer != m_accelerometer.get())
        m_accelerometer.reset(accelerometer);
}

void CCDirector::setOpenGLView(CCEGLView *view) {
    if (view == m_view)
        return;
    // Asks the GL driver, so the view's context must be current by now.
    CCConfiguration::sharedConfiguration()->gatherGPUInfo();
    m_view = view;
    // Needed before setGLDefaultValues, whose setProjection builds the matrices from this size.
    m_winSize = view->getDesignResolutionSize();
    createStatsLabel();
    setGLDefaultValues();
    view->setTouchDelegate(m_touchDispatcher);
    m_touchDispatcher->setDispatchEvents(true);
}

void CCDirector::setGLDefaultValues() {
    ccGLBlendFunc(kBlendPremultiplied.src, kBlendPremultiplied.dst);
    // Without the depth test, what is drawn later covers what was drawn before.
    glDisable(GL_DEPTH_TEST);
    setProjection(m_projection);
    glClearColor(0, 0, 0, 1);
}

// A custom projection changes only the viewport and leaves both matrices to the caller. The other
// two end in model view mode, so that later multiplications do not land in the projection.
void CCDirector::setProjection(ccDirectorProjection projection) {
    const auto [width, height] = m_winSize;
    if (m_view)
        m_view->setViewPortInPoints(0, 0, width, height);

    if (projection != kCCDirectorProjectionCustom) {
        kmMat4 matrix;
        kmGLMatrixMode(KM_GL_PROJECTION);
        kmGLLoadIdentity();
        if (projection == kCCDirectorProjection2D) {
            kmGLMultMatrix(kmMat4OrthographicProjection(&matrix, 0, width, 0, height, -1024, 1024));
            kmGLMatrixMode(KM_GL_MODELVIEW);
            kmGLLoadIdentity();
        } else {
            // From this height the scene's plane fills the view to the pixel: half of it under half of 60 degrees.
            const float eyeZ = height / 1.1547005f;
            // A height of 320 gives an eye at 277.1 and a far plane at 554.3, so the scene's plane
            // lies halfway into the visible depth.
            if (kmMat4PerspectiveProjection(&matrix, 60, width / height, 0.1f, eyeZ * 2))
                kmGLMultMatrix(&matrix);
            kmGLMatrixMode(KM_GL_MODELVIEW);
            kmGLLoadIdentity();
            const kmVec3 eye{width / 2, height / 2, eyeZ}, centre{width / 2, height / 2, 0}, up{0, 1, 0};
            kmGLMultMatrix(kmMat4LookAt(&matrix, &eye, &centre, &up));
        }
    }
    m_projection = projection;
}

// Last act of the director: the engine is taken down, and the next sharedDirector call begins anew.
void CCDirector::purgeDirector() {
    m_scheduler->unscheduleAll();
    m_actionManager->removeAllActions(); // they keep screens that were put aside, and those keep the manager
    m_touchDispatcher->removeAllDelegates();
    leaveRunningScene(true);
    m_nextScene = nullptr;
    m_sceneStack.clear();
    stopAnimation();
    releaseStatsLabels();
    // Emptied while the scheduler, the dispatchers and the caches below still exist.
    CCPoolManager::sharedPoolManager()->pop(); // what dies now may still call on all of this

    CCLabelBMFont::purgeCachedData();
    drawPrimitivesFree();
    CCAnimationCache::purgeSharedAnimationCache();
    CCSpriteFrameCache::purgeSharedSpriteFrameCache();
    CCTextureCache::purgeSharedTextureCache();
    CCShaderCache::purgeSharedShaderCache();
    CCFileUtils::purgeFileUtils();
    CCConfiguration::purgeConfiguration();
    ccGLInvalidateStateCache();

    // The member is null before end runs, so calls that reach the director from there find no
    // view.
    if (CCEGLView *view = std::exchange(m_view, nullptr)) {
        view->setTouchDelegate(nullptr);
        view->end();
    }
    // Must stay last, because it may delete this object.
    release();
}

void CCDisplayLinkDirector::mainLoop() {
    // The flag is cleared beforehand and the loop left at once, because the director may be gone
    // after purgeDirector.
    if (std::exchange(m_purgeInNextLoop, false)) {
        purgeDirector();
        return;
    }
    if (!m_stopped) {
        drawScene();
        // Objects autoreleased during the frame live until here.
        CCPoolManager::sharedPoolManager()->pop();
    }
    // Asked again instead of using else, because drawScene may have stopped the loop. A stopped
    // loop still measures time, so that the hook gets a true delta.
    if (m_stopped)
        calculateDeltaTime();
    if (m_loopHook)
        m_loopHook(m_deltaTime);
}

void CCDisplayLinkDirector::startAnimation() {
    // Time that passed while stopped must not count as one long step.
    stampLastUpdate();
    m_stopped = false;
    CCApplication::sharedApplication()->setAnimationInterval(m_animationInterval);
}

void CCDisplayLinkDirector::stopAnimation() {
    // Sets only the flag: mainLoop then skips drawing but goes on calling its hook.
    m_stopped = true;
}

void CCDisplayLinkDirector::setAnimationInterval(double seconds) {
    m_animationInterval = seconds;
    // A running loop is restarted to hand the new interval to the application; a stopped one picks
    // it up in startAnimation.
    if (!m_stopped) {
        stopAnimation();
        startAnimation();
    }
}

} // namespace orvel2d
