/*
 * Makes the surface that the engine draws into and passes the platform's touches, typing and
 * keyboard notices on to the engine. A view becomes the shared one and starts to listen once its
 * surface is complete, and the shared view stops listening when it is destroyed. Touches go to
 * CCEGLView in pixels, typed text goes to the IME dispatcher, and keyboard notices are turned into
 * design points on their way there. A frame runs from beginFrame through the drawing to
 * swapBuffers, with the renderer behind both.
 */
#include "engine/platform/ios/EAGLView.h"
#include "engine/base/CCLog.h"
#include "engine/director/CCDirector.h"
#include "engine/input/CCIMEDispatcher.h"
#include "engine/platform/ios/CCEGLView.h"
#include "platform/Device.h"
#include "platform/Display.h"
#include "platform/Life.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

namespace orvel2d {

static EAGLView *s_sharedView = nullptr;

EAGLView *EAGLView::sharedEGLView() {
    return s_sharedView;
}

std::unique_ptr<EAGLView> EAGLView::viewWithFrame(const CCRect &frame, const char *pixelFormat, unsigned depthFormat) {
    std::unique_ptr<EAGLView> view(new EAGLView(frame, pixelFormat, depthFormat));
    return view->setupSurface() ? std::move(view) : nullptr;
}

EAGLView::EAGLView(const CCRect &frame, const char *pixelFormat, unsigned depthFormat)
    : m_frame(frame), m_pixelFormat(pixelFormat), m_depthFormat(depthFormat) {}

bool EAGLView::setupSurface() {
    // The renderer's GL calls need a current context.
    makeCurrent();
    // Any name other than the 565 one gives RGBA8.
    m_renderer =
        CCES2Renderer::create(m_depthFormat, m_pixelFormat == kEAGLColorFormatRGB565 ? GL_RGB565 : GL_RGBA8_OES);
    if (!m_renderer || !m_renderer->resize(getWidth(), getHeight())) {
        CCLog("OpenGL ES 2.O is required.");
        return false;
    }
    m_surfaceSize = CCSize(float(m_renderer->backingWidth()), float(m_renderer->backingHeight()));

    // From here on nothing fails, so a view without a surface is destroyed without ever having
    // been shared or listened.
    s_sharedView = this;
    platform::Touches::listen([this](auto phase, auto touches) { onTouches(phase, touches); });
    platform::TextEntry::listen([this](const auto &notice) { onUIKeyboardNotification(notice); });
    return true;
}

EAGLView::~EAGLView() {
    platform::TextEntry::end(*this);
    // A view made later has taken over the pointer and the listeners, and clearing them would cut
    // it off.
    if (s_sharedView != this)
        return;
    s_sharedView = nullptr;
    // The listeners captured this view's address, so they must not outlive it.
    platform::Touches::listen(nullptr);
    platform::TextEntry::listen(nullptr);
}

int EAGLView::getWidth() const {
    return int(m_frame.size.width * contentScaleFactor());
}

int EAGLView::getHeight() const {
    return int(m_frame.size.height * contentScaleFactor());
}

float EAGLView::contentScaleFactor() const {
    return platform::Device::scale();
}

CCPoint EAGLView::convertPointFromViewToSurface(const CCPoint &point) const {
    // Takes off the frame's corner, then scales by the share of the frame: with a frame 480 wide
    // at x 0 and a surface 960 wide, x 120 becomes 240.
    return {(point.x - m_frame.origin.x) / m_frame.size.width * m_surfaceSize.width,
            (point.y - m_frame.origin.y) / m_frame.size.height * m_surfaceSize.height};
}

CCRect EAGLView::convertRectFromViewToSurface(const CCRect &rect) const {
    const CCPoint origin = convertPointFromViewToSurface(rect.origin);
    return {origin.x, origin.y, rect.size.width / m_frame.size.width * m_surfaceSize.width,
            rect.size.height / m_frame.size.height * m_surfaceSize.height};
}

void EAGLView::makeCurrent() {
    platform::Display::makeCurrent();
}

void EAGLView::beginFrame() {
    makeCurrent();
    m_renderer->beginFrame();
}

void EAGLView::layoutSubviews() {
    m_renderer->resize(getWidth(), getHeight());
    m_surfaceSize = CCSize(float(m_renderer->backingWidth()), float(m_renderer->backingHeight()));
    // The resized surface starts with undefined pixels, so the scene is drawn at once.
    CCDirector::sharedDirector()->drawScene();
}

void EAGLView::swapBuffers() {
    m_renderer->present();
}

void EAGLView::removeFromSuperview() {
    platform::Life::quit();
}

// The keyboard covers nothing here, so a touch that ends the typing also reaches what it was meant for.
void EAGLView::onTouches(platform::Touches::Phase phase, std::span<const platform::Touches::Touch> touches) {
    using Phase = platform::Touches::Phase;
    constexpr size_t kMost = 10;

    // A touch that the text field takes ends here and does not reach the engine.
    if (m_isKeyboardShown && phase == Phase::began && handleTouchesAfterKeyboardShow(touches))
        return;

    int ids[kMost];
    float xs[kMost], ys[kMost];
    int count = 0;
    // Touches past the tenth are dropped, as the arrays have no room for them.
    for (const auto &touch : touches.first(std::min(touches.size(), kMost))) {
        ids[count] = touch.id;
        xs[count] = touch.x;
        ys[count] = touch.y;
        ++count;
    }
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    switch (phase) {
    case Phase::began:
        return view->handleTouchesBegin(count, ids, xs, ys);
    case Phase::moved:
        return view->handleTouchesMove(count, ids, xs, ys);
    case Phase::ended:
        return view->handleTouchesEnd(count, ids, xs, ys);
    case Phase::cancelled:
        return view->handleTouchesCancel(count, ids, xs, ys);
    }
}

// True when the touch is the text field's own, to set its caret.
bool EAGLView::handleTouchesAfterKeyboardShow(std::span<const platform::Touches::Touch> touches) {
    platform::TextResponder *responder = platform::TextEntry::responder();
    if (!responder)
        return false;
    if (std::ranges::any_of(touches, [&](const auto &each) { return responder->takeTouch(each.x, each.y); }))
        return true;
    // Another responder has the keyboard, so this view has no typing of its own to finish.
    if (responder != this) {
        platform::TextEntry::end(*responder);
        return false;
    }
    // The held text goes in first, because didResignResponder drops whatever is still held when
    // the keyboard is given up.
    unmarkText();
    if (CCIMEDelegate *typing = CCIMEDispatcher::sharedDispatcher()->getAttachedDelegate())
        typing->detachWithIME();
    else
        resignFirstResponder();
    return false;
}

bool EAGLView::becomeFirstResponder() {
    platform::TextEntry::begin(*this);
    return true;
}

bool EAGLView::resignFirstResponder() {
    platform::TextEntry::end(*this);
    return true;
}

void EAGLView::insertText(const std::string &text) {
    // A line break closes the composition: with "ab" held, the engine gets "ab" first and the line
    // break after it.
    if (text == "\n")
        unmarkText(); // it was typed, too
    m_markedText.clear();
    CCIMEDispatcher::sharedDispatcher()->dispatchInsertText(text.c_str(), int(text.size()));
}

void EAGLView::deleteBackward() {
    m_markedText.clear();
    CCIMEDispatcher::sharedDispatcher()->dispatchDeleteBackward();
}

void EAGLView::setMarkedText(const std::string &text, int caret) {
    m_markedText = text;
}

void EAGLView::unmarkText() {
    // The copy is needed because insertText clears m_markedText before it passes its argument on.
    if (!m_markedText.empty())
        insertText(std::string(m_markedText));
}

void EAGLView::didResignResponder() {
    m_markedText.clear();
}

// Makes y count from the bottom: in a view 640 high, a keyboard at y 400 that is 240 high lands at
// 640 - 400 - 240 = 0.
static CCRect fromTopLeft(const platform::Rect &rect, float viewHeight) {
    return {rect.x, viewHeight - rect.y - rect.height, rect.width, rect.height};
}

void EAGLView::onUIKeyboardNotification(const platform::KeyboardNotice &notice) {
    const CCEGLView *view = CCEGLView::sharedOpenGLView();
    CCRect begin = fromTopLeft(notice.begin, float(getHeight()));
    CCRect end = fromTopLeft(notice.end, float(getHeight()));
    const float belowScreen = view->getViewPortRect().origin.y;
    // A cropped design area reaches below the screen, and the heights are counted from its lower
    // edge: with the viewport at -40, 240 pixels become 280, which is 140 points at a scale of 2.
    if (belowScreen < 0) {
        begin.origin.y += belowScreen;
        begin.size.height -= belowScreen;
        end.size.height -= belowScreen;
    }
    const auto toPoints = [view](const CCRect &pixels) {
        return CCRect(pixels.origin.x / view->getScaleX(), pixels.origin.y / view->getScaleY(),
                      pixels.size.width / view->getScaleX(), pixels.size.height / view->getScaleY());
    };
    CCIMEKeyboardNotificationInfo info{toPoints(begin), toPoints(end), float(notice.duration)};

    CCIMEDispatcher *dispatcher = CCIMEDispatcher::sharedDispatcher();
    switch (notice.phase) {
    case platform::KeyboardNotice::willShow:
        // Kept so that doAnimationWhenAnotherEditBeClicked can send it again.
        m_keyboardShowNotification = notice;
        return dispatcher->dispatchKeyboardWillShow(info);
    case platform::KeyboardNotice::didShow:
        m_isKeyboardShown = true;
        return dispatcher->dispatchKeyboardDidShow(info);
    case platform::KeyboardNotice::willHide:
        return dispatcher->dispatchKeyboardWillHide(info);
    case platform::KeyboardNotice::didHide:
        m_isKeyboardShown = false;
        return dispatcher->dispatchKeyboardDidHide(info);
    }
}

void EAGLView::doAnimationWhenKeyboardMoveWithDuration(float duration, float distance) {
    // Points become pixels: 100 points at a scale of 2 slide the view by 200.
    platform::Display::slide(duration, std::max(distance, 0.0f) * CCEGLView::sharedOpenGLView()->getScaleY());
}

void EAGLView::doAnimationWhenAnotherEditBeClicked() {
    // Before the first willShow there is nothing to repeat. The kept notice has that phase, so
    // sending it again leaves m_isKeyboardShown alone.
    if (m_keyboardShowNotification)
        onUIKeyboardNotification(*m_keyboardShowNotification);
}

} // namespace orvel2d
