/*
 * Passes the engine's view calls on to the EAGLView. That view has to exist before
 * sharedOpenGLView is first called, because the constructor reads the frame size from it.
 */
#include "engine/platform/ios/CCEGLView.h"
#include "engine/platform/ios/CCDirectorCaller.h"
#include "engine/platform/ios/EAGLView.h"

#include <cassert>

namespace orvel2d {

CCEGLView *CCEGLView::sharedOpenGLView() {
    static CCEGLView view;
    return &view;
}

CCEGLView::CCEGLView() {
    const EAGLView *view = EAGLView::sharedEGLView();
    assert(view);
    setFrameSize(float(view->getWidth()), float(view->getHeight()));
}

void CCEGLView::end() {
    // The frames stop before the view is removed, so none is begun on a view that is going away.
    CCDirectorCaller::destroy();
    if (EAGLView *view = EAGLView::sharedEGLView())
        view->removeFromSuperview();
}

bool CCEGLView::isOpenGLReady() {
    // Ready means no more than that the view exists.
    return EAGLView::sharedEGLView();
}

void CCEGLView::swapBuffers() {
    if (EAGLView *view = EAGLView::sharedEGLView())
        view->swapBuffers();
}

void CCEGLView::setIMEKeyboardState(bool open) {
    EAGLView *view = EAGLView::sharedEGLView();
    if (!view)
        return;
    if (open)
        view->becomeFirstResponder();
    else
        view->resignFirstResponder();
}

bool CCEGLView::setContentScaleFactor(float factor) {
    // Only allowed while no resolution policy has been chosen.
    assert(m_resolutionPolicy == kResolutionUnKnown);
    m_scaleX = m_scaleY = factor;
    EAGLView::sharedEGLView()->layoutSubviews();
    return true;
}

} // namespace orvel2d
