#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/ccTypes.h"
#include "platform/Picture.h"

#include <memory>
#include <string>

namespace orvel2d {
class CCDirector;
class CCNode;
class CCScene;
class EAGLView;
} // namespace orvel2d

// The engine as the game starts it, in a window of a chosen size that nobody sees. Frames run by hand, in time chosen
// by the test, and random numbers are the same each time. A test makes a stage as its first variable; when it goes, the
// engine is taken down.
//
//     TEST(Sprite, flips) {
//         Stage stage;
//         stage.show(CCSprite::create("arrow.png"));
//         stage.frame();
//         EXPECT_EQ(stage.pixel(10, 20), ccc3(255, 0, 0));
//     }
class Stage {
public:
    explicit Stage(int width = 768, int height = 1280);
    ~Stage();
    Stage(const Stage &) = delete;
    Stage &operator=(const Stage &) = delete;

    orvel2d::CCDirector *director() const;
    orvel2d::CCScene *scene() const { return m_scene; } // running since before the first frame

    void show(orvel2d::CCNode *node); // adds it to the scene
    void frame(double seconds = 1.0 / 60);
    void frames(int count, double seconds = 1.0 / 60);

    // Fingers, in design points of the scene: up is up.
    void touchBegan(const orvel2d::CCPoint &point, int finger = 0);
    void touchMoved(const orvel2d::CCPoint &point, int finger = 0);
    void touchEnded(const orvel2d::CCPoint &point, int finger = 0);
    void touchCancelled(const orvel2d::CCPoint &point, int finger = 0);
    void tap(const orvel2d::CCPoint &point);

    // What the last frame shows at a point, in design points of the scene.
    orvel2d::ccColor3B pixel(float x, float y) const;
    platform::Picture picture() const;               // the whole of it, rows from the top
    void savePicture(const std::string &name) const; // as build/shots/NAME.png

protected:
    // Of the frames of one call only the last is painted. From here on none is, and who looks is shown the scene as it
    // stands then.
    void paintOnlyWhenLookedAt() { m_paintsFrames = false; }

private:
    class Application;

    void run(double seconds, bool paints);
    void look() const;

    std::unique_ptr<Application> m_application;
    std::unique_ptr<orvel2d::EAGLView> m_view;
    orvel2d::CCScene *m_scene;
    bool m_paintsFrames = true;
    mutable bool m_isPainted = false;
};
