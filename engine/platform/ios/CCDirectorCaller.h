#pragma once

namespace orvel2d {

// Calls the director's main loop once every `interval` display frames.
class CCDirectorCaller {
public:
    static CCDirectorCaller *sharedDirectorCaller();
    static void destroy();

    CCDirectorCaller(const CCDirectorCaller &) = delete;
    CCDirectorCaller &operator=(const CCDirectorCaller &) = delete;

    void startMainLoop();
    void setAnimationInterval(double seconds);
    void doCaller(); // one call, as the display makes it

    int interval() const { return m_interval; }
    void setInterval(int displayFrames) { m_interval = displayFrames; }

private:
    CCDirectorCaller() = default;

    int m_interval = 1;
};

} // namespace orvel2d
