#include "platform/Display.h"
#include "platform/Complaint.h"
#include "platform/sdl/Heap.h"
#include "platform/sdl/Screen.h"

#include <EGL/egl.h>
#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <SDL.h>
#include <chrono>
#include <optional>

namespace platform {

namespace {

using Steady = std::chrono::steady_clock;

// Where the picture lies in the window, in the window's pixels from its top left corner.
struct Place {
    float x, y, scale;
};

struct Slide {
    float from = 0, to = 0; // pixels of the picture
    Steady::time_point start;
    double seconds = 0;

    float now() const {
        const std::chrono::duration<double> passed = Steady::now() - start;
        return passed.count() >= seconds ? to : from + (to - from) * float(passed.count() / seconds);
    }
};

// Mesa's painter has a way of its own for upright pictures. It is no quicker here, and rounds colours otherwise, so
// that a part painted anew would differ from the rest. Set now, because no other thread may run yet.
const int s_paintsAlike = ::setenv("LP_PERF", "no_rast_linear", 0);

SDL_Window *s_window = nullptr;
SDL_GLContext s_context = nullptr;
bool s_keepsPicture = false;
Display::Size s_size;
Slide s_slide;

// Over the picture. Its texture is made when it is first shown.
struct Cover {
    Picture picture;
    GLuint texture = 0;
};
std::optional<Cover> s_cover;

// What decides beside the picture how the window looks.
struct Setting {
    Display::Size window;
    float slide = 0;
    int changes = 0; // of the cover, and times that the window was uncovered

    bool operator==(const Setting &) const = default;
};
Setting s_setting;
int s_changes = 0;

Display::Size s_surface; // when it was last asked for its size
int s_framesToRepaint = 0;

GLuint s_program = 0;
GLint s_isCover = 0;
GLuint s_corners = 0;
GLuint s_vertexArray = 0;
PFNGLBINDVERTEXARRAYOESPROC s_bindVertexArray = nullptr;

Place place() {
    int width = 0, height = 0;
    SDL_GetWindowSize(s_window, &width, &height);
    const float scale = std::min(float(width) / float(s_size.width), float(height) / float(s_size.height));
    return {(float(width) - float(s_size.width) * scale) / 2,
            (float(height) - float(s_size.height) * scale) / 2 - s_slide.now() * scale, scale};
}

bool isOffscreen() {
    return SDL_strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0;
}

// Whether the window still has its picture after showing it. With a graphics chip most have another one by then.
bool keepsPicture() {
    return isOffscreen() || eglSurfaceAttrib(eglGetCurrentDisplay(), eglGetCurrentSurface(EGL_DRAW), EGL_SWAP_BEHAVIOR,
                                             EGL_BUFFER_PRESERVED);
}

Display::Size windowSize() {
    Display::Size window;
    SDL_GL_GetDrawableSize(s_window, &window.width, &window.height);
    return window;
}

// What the GL paints into. It asks the screen, and so can have the window's new size before the event has come.
Display::Size surfaceSize() {
    const EGLDisplay display = eglGetCurrentDisplay();
    const EGLSurface surface = eglGetCurrentSurface(EGL_DRAW);
    Display::Size size;
    eglQuerySurface(display, surface, EGL_WIDTH, &size.width);
    eglQuerySurface(display, surface, EGL_HEIGHT, &size.height);
    return size;
}

// The largest picture of three to five that the screen has room for, up to 768 x 1280.
Display::Size sizeForScreen() {
    constexpr int kTitleBar = 40;
    SDL_Rect room{0, 0, 768, 1280 + kTitleBar};
    if (!isOffscreen()) // what nobody sees takes no room
        SDL_GetDisplayUsableBounds(0, &room);
    const int unit = std::clamp(std::min(room.w / 3, (room.h - kTitleBar) / 5), 1, 256);
    return {unit * 3, unit * 5};
}

GLuint compile(GLenum kind, const char *source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    return shader;
}

// One square over the whole viewport, textured.
bool makePainter() {
    const auto extension = [](const char *name) { return SDL_GL_GetProcAddress(name); };
    s_bindVertexArray = PFNGLBINDVERTEXARRAYOESPROC(extension("glBindVertexArrayOES"));
    const auto genVertexArrays = PFNGLGENVERTEXARRAYSOESPROC(extension("glGenVertexArraysOES"));
    if (!s_bindVertexArray || !genVertexArrays || !SDL_GL_ExtensionSupported("GL_OES_vertex_array_object"))
        return false;

    s_program = glCreateProgram();
    const GLuint shaders[] = {
        compile(GL_VERTEX_SHADER, "attribute vec2 corner; varying vec2 place; uniform mediump float isCover;"
                                  "void main() { place = vec2(corner.x, abs(isCover - corner.y));"
                                  "gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0); }"),
        compile(GL_FRAGMENT_SHADER,
                "precision mediump float; varying vec2 place; uniform sampler2D picture;"
                "uniform mediump float isCover; void main() { vec4 color = texture2D(picture, place);"
                "gl_FragColor = vec4(color.rgb, max(color.a, 1.0 - isCover)); }")};
    for (const GLuint shader : shaders) {
        glAttachShader(s_program, shader);
        glDeleteShader(shader);
    }
    glBindAttribLocation(s_program, 0, "corner");
    glLinkProgram(s_program);
    GLint linked = 0;
    glGetProgramiv(s_program, GL_LINK_STATUS, &linked);
    s_isCover = glGetUniformLocation(s_program, "isCover");

    const GLfloat corners[] = {0, 0, 1, 0, 0, 1, 1, 1};
    glGenBuffers(1, &s_corners);
    genVertexArrays(1, &s_vertexArray);
    s_bindVertexArray(s_vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, s_corners);
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STATIC_DRAW);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 0, nullptr);
    glEnableVertexAttribArray(0);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    s_bindVertexArray(0);
    return linked;
}

GLuint current(GLenum what) {
    GLint value = 0;
    glGetIntegerv(what, &value);
    return GLuint(value);
}

// The state that showing the picture changes, put back when it goes.
class KeptState {
public:
    KeptState() {
        glActiveTexture(GL_TEXTURE0);
        m_texture = current(GL_TEXTURE_BINDING_2D);
        glGetIntegerv(GL_VIEWPORT, m_viewport);
        glGetIntegerv(GL_SCISSOR_BOX, m_scissor);
        glGetFloatv(GL_COLOR_CLEAR_VALUE, m_clearColor);
        for (size_t i = 0; i < std::size(kSwitches); ++i) {
            m_on[i] = glIsEnabled(kSwitches[i]);
            glDisable(kSwitches[i]);
        }
    }
    KeptState(const KeptState &) = delete;
    KeptState &operator=(const KeptState &) = delete;
    ~KeptState() {
        glBindFramebuffer(GL_FRAMEBUFFER, m_framebuffer);
        s_bindVertexArray(m_vertexArray);
        glUseProgram(m_program);
        glBindTexture(GL_TEXTURE_2D, m_texture);
        glActiveTexture(m_activeTexture);
        glViewport(m_viewport[0], m_viewport[1], m_viewport[2], m_viewport[3]);
        glScissor(m_scissor[0], m_scissor[1], m_scissor[2], m_scissor[3]);
        glClearColor(m_clearColor[0], m_clearColor[1], m_clearColor[2], m_clearColor[3]);
        for (size_t i = 0; i < std::size(kSwitches); ++i)
            if (m_on[i])
                glEnable(kSwitches[i]);
    }

private:
    static constexpr GLenum kSwitches[] = {GL_BLEND, GL_SCISSOR_TEST, GL_STENCIL_TEST, GL_DEPTH_TEST, GL_CULL_FACE};

    GLuint m_framebuffer = current(GL_FRAMEBUFFER_BINDING);
    GLuint m_vertexArray = current(GL_VERTEX_ARRAY_BINDING_OES);
    GLuint m_program = current(GL_CURRENT_PROGRAM);
    GLuint m_activeTexture = current(GL_ACTIVE_TEXTURE);
    GLuint m_texture; // of unit 0
    GLint m_viewport[4];
    GLint m_scissor[4];
    GLfloat m_clearColor[4];
    bool m_on[std::size(kSwitches)];
};

void fill(int x, int width, int height, const std::array<float, 3> &color) {
    glScissor(x, 0, width, height);
    glClearColor(color[0], color[1], color[2], 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

// What lies round the picture: the wings of a stage, whose curtains hang in folds, and the dark above and below it.
void drawSurroundings(const Place &at, int width, int height) {
    struct Fold {
        float width; // in parts of the picture's
        std::array<float, 3> color;
    };
    constexpr Fold kFolds[] = {{34 / 768.0f, {0.3f, 0.114f, 0.12f}},
                               {24 / 768.0f, {0.24f, 0.091f, 0.096f}},
                               {14 / 768.0f, {0.19f, 0.072f, 0.076f}}};
    constexpr std::array kDark{0.078f, 0.141f, 0.18f};

    glEnable(GL_SCISSOR_TEST);
    fill(0, width, height, kDark);
    const float pictureWidth = float(s_size.width) * at.scale;
    const int left = int(std::lround(at.x)), right = int(std::lround(at.x + pictureWidth));
    float reach = 0; // from the picture's sides
    for (std::size_t i = 0; reach < at.x; ++i) {
        const Fold &fold = kFolds[i % std::size(kFolds)];
        const int from = int(reach);
        reach += fold.width * pictureWidth;
        fill(left - int(reach), int(reach) - from, height, fold.color);
        fill(right + from, int(reach) - from, height, fold.color);
    }
    glDisable(GL_SCISSOR_TEST);
}

// A pixel of the picture also colours those of the window beside its own.
void drawParts(std::span<const Display::Box> parts, int left, int bottom, float scale) {
    const auto from = [scale](int pixel) { return int(std::floor(float(pixel - 1) * scale)); };
    const auto to = [scale](int pixel) { return int(std::ceil(float(pixel + 1) * scale)); };
    glEnable(GL_SCISSOR_TEST);
    for (const Display::Box &part : parts) {
        glScissor(left + from(part.left), bottom + from(part.bottom), to(part.right) - from(part.left),
                  to(part.top) - from(part.bottom));
        glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    }
    glDisable(GL_SCISSOR_TEST);
}

void drawCover(Cover &cover) {
    if (!cover.texture) {
        glGenTextures(1, &cover.texture);
        glBindTexture(GL_TEXTURE_2D, cover.texture);
        for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, cover.picture.width, cover.picture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     cover.picture.pixels.data());
        cover.picture = {};
    }
    const GLenum blending[] = {current(GL_BLEND_SRC_RGB), current(GL_BLEND_DST_RGB), current(GL_BLEND_SRC_ALPHA),
                               current(GL_BLEND_DST_ALPHA)};
    glBindTexture(GL_TEXTURE_2D, cover.texture);
    glUniform1f(s_isCover, 1);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glDisable(GL_BLEND);
    glBlendFuncSeparate(blending[0], blending[1], blending[2], blending[3]);
    glUniform1f(s_isCover, 0);
}

std::string whyNoScreen() {
    std::string named;
    for (const std::string variable : {"DISPLAY", "WAYLAND_DISPLAY"})
        if (const char *display = std::getenv(variable.c_str()); display && *display)
            named += (named.empty() ? "" : " or ") + variable + "=" + display;
    return named.empty() ? "DISPLAY and WAYLAND_DISPLAY name none" : "nothing answers at " + named;
}

bool fail(const char *what) {
    complain("The window cannot be opened: %s (%s)", what, SDL_GetError());
    Display::close();
    return false;
}

} // namespace

SDL_Window *Screen::window() {
    return s_window;
}

Touches::Touch Screen::toPicture(int id, float x, float y) {
    const Place at = place();
    return {id, (x - at.x) / at.scale, (y - at.y) / at.scale};
}

void Screen::toWindow(float &x, float &y) {
    const Place at = place();
    x = at.x + x * at.scale;
    y = at.y + y * at.scale;
}

void Screen::uncovered() {
    ++s_changes;
}

void Screen::cover(std::optional<Picture> picture) {
    ++s_changes;
    if (s_cover && s_cover->texture)
        glDeleteTextures(1, &s_cover->texture);
    s_cover.reset();
    if (picture)
        s_cover = {std::move(*picture)};
}

bool Display::open(const std::string &title, Size size) {
    close();
    readyHeapForPictures();
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return fail("there is no screen");
    // SDL makes do without a screen; only who asks for that wants it.
    if (isOffscreen() && !std::getenv("SDL_VIDEODRIVER")) {
        SDL_SetError("%s", whyNoScreen().c_str());
        return fail("there is no screen");
    }
    SDL_DisableScreenSaver();
    SDL_StopTextInput();

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr part : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(part, 8);
    // Mesa's painter leaves out what an opaque drawing hides, but only where there is no depth: a third of the time.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    s_size = size.width > 0 && size.height > 0 ? size : sizeForScreen();
    s_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, s_size.width,
                                s_size.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!s_window)
        return fail("there is no window with OpenGL ES");
    s_context = SDL_GL_CreateContext(s_window);
    if (!s_context)
        return fail("there is no OpenGL ES 2.0");
    SDL_GL_SetSwapInterval(1);
    s_keepsPicture = keepsPicture();
    s_surface = surfaceSize();
    if (!makePainter())
        return fail("this OpenGL ES has no vertex array objects");
    return true;
}

void Display::close() {
    s_cover.reset();
    if (s_context)
        SDL_GL_DeleteContext(std::exchange(s_context, nullptr)); // with all that it holds
    if (s_window)
        SDL_DestroyWindow(std::exchange(s_window, nullptr));
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    s_slide = {};
}

bool Display::isOpen() {
    return s_context;
}

Display::Size Display::size() {
    return s_size;
}

void Display::makeCurrent() {
    if (SDL_GL_GetCurrentContext() != s_context)
        SDL_GL_MakeCurrent(s_window, s_context);
}

void Display::present(unsigned texture, std::span<const Box> changed) {
    if (!s_context)
        return;
    const bool isWhole = changed.empty() || !s_keepsPicture || s_cover;
    {
        const KeptState kept;
        const Place at = place();
        int width = 0, height = 0;
        SDL_GetWindowSize(s_window, &width, &height);
        const float pictureHeight = float(s_size.height) * at.scale;
        const int left = int(std::lround(at.x)), bottom = int(std::lround(float(height) - at.y - pictureHeight));
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        if (isWhole)
            drawSurroundings(at, width, height);
        glViewport(left, bottom, int(std::lround(float(s_size.width) * at.scale)), int(std::lround(pictureHeight)));
        glUseProgram(s_program);
        glBindTexture(GL_TEXTURE_2D, texture);
        const GLint filter = at.scale == 1 ? GL_NEAREST : GL_LINEAR; // the first is much faster without a graphics card
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
        s_bindVertexArray(s_vertexArray);
        if (isWhole)
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        else
            drawParts(changed, left, bottom, at.scale);
        if (s_cover)
            drawCover(*s_cover);
    }
    swap(isWhole);
}

bool Display::takesAsItIs(Size picture) {
    return s_context && s_keepsPicture && picture == s_size && windowSize() == s_size && s_slide.now() == 0 && !s_cover;
}

bool Display::isOutdated() {
    const Setting now{windowSize(), s_slide.now(), s_changes};
    const bool isLost = s_framesToRepaint > 0;
    s_framesToRepaint -= isLost;
    return std::exchange(s_setting, now) != now || isLost;
}

void Display::swap(bool isWhole) {
    if (!s_context)
        return;
    if (!isWhole) {
        const Size surface = surfaceSize();
        if (std::exchange(s_surface, surface) != surface) {
            // In another size it begins with an empty picture: since this frame, or when the next one has been shown.
            s_framesToRepaint = 2;
            return;
        }
    }
    SDL_GL_SwapWindow(s_window);
}

void Display::slide(double seconds, float distance) {
    s_slide = {s_slide.now(), distance, Steady::now(), seconds};
}

} // namespace platform
