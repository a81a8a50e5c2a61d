#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/platform/ios/CCES2Renderer.h"
#include "platform/TextEntry.h"
#include "platform/Touches.h"

#include <memory>
#include <optional>
#include <string>

namespace orvel2d {

inline constexpr const char *kEAGLColorFormatRGB565 = "EAGLColorFormat565";
inline constexpr const char *kEAGLColorFormatRGBA8 = "EAGLColorFormatRGBA8";
inline constexpr unsigned kDepth24Stencil8 = 0x88F0;

// The platform's side of the GL view: it owns the surface that the engine draws into, and takes touches and typing from
// the platform to the engine. The application makes one before the engine starts and keeps it.
class EAGLView : public platform::TextResponder {
public:
    static EAGLView *sharedEGLView(); // the view made last; null when there is none

    // Null, with a log line, where the surface cannot be made.
    static std::unique_ptr<EAGLView>
    viewWithFrame(const CCRect &frame, const char *pixelFormat = kEAGLColorFormatRGB565, unsigned depthFormat = 0);
    EAGLView(const EAGLView &) = delete;
    EAGLView &operator=(const EAGLView &) = delete;
    virtual ~EAGLView();

    int getWidth() const; // pixels
    int getHeight() const;
    float contentScaleFactor() const;
    const CCSize &surfaceSize() const { return m_surfaceSize; }
    const std::string &pixelFormat() const { return m_pixelFormat; }
    unsigned depthFormat() const { return m_depthFormat; }
    CCPoint convertPointFromViewToSurface(const CCPoint &point) const;
    CCRect convertRectFromViewToSurface(const CCRect &rect) const;

    void makeCurrent();
    void beginFrame(); // makes it current, and chooses where this frame is drawn
    void layoutSubviews();
    void swapBuffers();
    void removeFromSuperview(); // ends the program's run

    bool becomeFirstResponder(); // asks for the keyboard
    bool resignFirstResponder();
    bool isKeyboardShown() const { return m_isKeyboardShown; }

    void insertText(const std::string &text) override;
    void deleteBackward() override;
    void setMarkedText(const std::string &text, int caret) override;
    void unmarkText(); // inserts what the input method holds
    void didResignResponder() override;

    // Slides the view up by design points, out of the keyboard's way; 0 or less puts it back.
    void doAnimationWhenKeyboardMoveWithDuration(float duration, float distance);
    // Tells everybody of the keyboard once more, for the box that now has it.
    void doAnimationWhenAnotherEditBeClicked();

private:
    EAGLView(const CCRect &frame, const char *pixelFormat, unsigned depthFormat);

    bool setupSurface();
    void onTouches(platform::Touches::Phase phase, std::span<const platform::Touches::Touch> touches);
    bool handleTouchesAfterKeyboardShow(std::span<const platform::Touches::Touch> touches);
    void onUIKeyboardNotification(const platform::KeyboardNotice &notice);

    CCRect m_frame;
    std::string m_pixelFormat;
    unsigned m_depthFormat;
    std::unique_ptr<CCES2Renderer> m_renderer;
    CCSize m_surfaceSize;
    std::string m_markedText;
    std::optional<platform::KeyboardNotice> m_keyboardShowNotification;
    bool m_isKeyboardShown = false;
};

} // namespace orvel2d
