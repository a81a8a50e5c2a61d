#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/base/TypeInfo.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace orvel2d {

class CCAccelerometer;
class CCActionManager;
class CCEGLView;
class CCKeypadDispatcher;
class CCLabelAtlas;
class CCScene;
class CCScheduler;
class CCTouchDispatcher;

enum ccDirectorProjection { kCCDirectorProjection2D, kCCDirectorProjection3D, kCCDirectorProjectionCustom };

using DirectorHook = void (*)(float dt);

// Runs the engine. Once a display frame it steps the scheduler, changes to a waiting scene, draws the running one and
// swaps the buffers. Paused, it goes on drawing while the scheduler rests; stopped, only the loop hook still runs.
class CCDirector : public CCObject, public TypeInfo {
public:
    static CCDirector *sharedDirector();

    virtual bool init();
    long getClassTypeInfo() override;

    virtual void setAnimationInterval(double seconds) = 0;
    virtual void stopAnimation() = 0;
    virtual void startAnimation() = 0;
    virtual void mainLoop() = 0; // one tick of the display

    void runWithScene(CCScene *scene); // the first scene, from the next frame on
    void end();                        // the next tick takes the whole engine down
    void pause();
    void resume();
    virtual bool isResting() const { return m_paused; } // paused or stopped: nothing on the stage moves
    void drawScene();                                   // one frame

    // The update hook runs inside every frame, after the scene was drawn; the loop hook ends every tick, also while the
    // director is stopped. Null takes a hook away.
    void SetUpdateFunction(DirectorHook hook) { m_updateHook = hook; }
    void SetLoopFunction(DirectorHook hook) { m_loopHook = hook; }

    void setOpenGLView(CCEGLView *view);
    CCEGLView *getOpenGLView() const { return m_view; }
    void setGLDefaultValues();
    void setProjection(ccDirectorProjection projection);
    ccDirectorProjection getProjection() const { return m_projection; }
    void createStatsLabel();
    void setDisplayStats(bool display) { m_displayStats = display; }

    const CCSize &getWinSize() const { return m_winSize; } // points
    void setWinSize(const CCSize &size) { m_winSize = size; }
    CCSize getWinSizeInPixels() const { return m_winSize; }
    float getContentScaleFactor() const { return 1; }    // pixels of a picture for each point
    CCPoint convertToGL(const CCPoint &viewPoint) const; // from the top left corner to the scene's coordinates

    virtual CCScheduler *getScheduler() { return m_scheduler; }
    virtual void setScheduler(CCScheduler *scheduler);
    virtual CCActionManager *getActionManager() { return m_actionManager; }
    virtual void setActionManager(CCActionManager *manager);
    virtual CCTouchDispatcher *getTouchDispatcher() { return m_touchDispatcher; }
    virtual void setTouchDispatcher(CCTouchDispatcher *dispatcher);
    virtual CCKeypadDispatcher *getKeypadDispatcher() { return m_keypadDispatcher; }
    virtual void setKeypadDispatcher(CCKeypadDispatcher *dispatcher);
    virtual CCAccelerometer *getAccelerometer() { return m_accelerometer.get(); }
    virtual void setAccelerometer(CCAccelerometer *accelerometer); // takes it over

    virtual float getDeltaTime() { return m_deltaTime; }
    double getAnimationInterval() const { return m_animationInterval; }
    unsigned getTotalFrames() const { return m_totalFrames; }

    // Skeletal animations below the index stand still.
    int getAnimationAllStopIndex() const { return m_animationAllStopIndex; }
    int getAnimationAllStopOffset() const { return 0; }
    void clearAnimationAllStopIndex() { m_animationAllStopIndex = 0; }

protected:
    CCDirector();
    ~CCDirector() override;

    void calculateDeltaTime();
    void stampLastUpdate();
    void purgeDirector(); // destroys the director

    double m_animationInterval = 0;
    bool m_purgeInNextLoop = false;
    DirectorHook m_updateHook = nullptr;
    DirectorHook m_loopHook = nullptr;
    float m_deltaTime = 0;

private:
    void readSettings();
    void setNextScene();
    void leaveRunningScene(bool cleanup);
    void showStats();
    void releaseStatsLabels();

    StrongRef<CCScheduler> m_scheduler;
    StrongRef<CCActionManager> m_actionManager;
    StrongRef<CCTouchDispatcher> m_touchDispatcher;
    StrongRef<CCKeypadDispatcher> m_keypadDispatcher;
    std::unique_ptr<CCAccelerometer> m_accelerometer;

    CCEGLView *m_view = nullptr; // lives as long as the program
    ccDirectorProjection m_projection = kCCDirectorProjection3D;
    CCSize m_winSize;

    StrongRef<CCScene> m_runningScene;
    CCScene *m_nextScene = nullptr; // kept by the stack
    std::vector<StrongRef<CCScene>> m_sceneStack;

    bool m_paused = false;
    double m_oldAnimationInterval = 0; // while paused
    std::int64_t m_lastUpdate = 0;     // in microseconds since the epoch

    bool m_displayStats = false;
    StrongRef<CCLabelAtlas> m_fpsLabel;
    StrongRef<CCLabelAtlas> m_secondsPerFrameLabel;
    StrongRef<CCLabelAtlas> m_drawsLabel;
    unsigned m_frames = 0; // since the labels last changed
    float m_accumulatedDelta = 0;
    float m_secondsPerFrame = 0;
    unsigned m_totalFrames = 0;

    int m_animationAllStopIndex = 0;
};

// The director of this system, driven by the display.
class CCDisplayLinkDirector : public CCDirector {
public:
    void setAnimationInterval(double seconds) override;
    void stopAnimation() override;
    void startAnimation() override;
    void mainLoop() override;
    bool isResting() const override { return m_stopped || CCDirector::isResting(); }

private:
    bool m_stopped = false;
};

} // namespace orvel2d
