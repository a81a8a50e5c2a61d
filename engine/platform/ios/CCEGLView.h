#pragma once

#include "engine/platform/ios/CCEGLViewProtocol.h"

namespace orvel2d {

// The engine's view of the screen, of the size that the shared EAGLView had when this was first asked for.
class CCEGLView : public CCEGLViewProtocol {
public:
    static CCEGLView *sharedOpenGLView();

    void end() override; // stops the frame loop and takes the platform's view off the screen
    bool isOpenGLReady() override;
    void swapBuffers() override;
    void setIMEKeyboardState(bool open) override;
    virtual bool setContentScaleFactor(float factor); // only before a design resolution is set

private:
    CCEGLView();
};

} // namespace orvel2d
