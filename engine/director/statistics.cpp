// The director's statistics: frames a second, seconds a frame and draw calls, in the lower left corner.
#include "engine/director/CCDirector.h"

#include "engine/files/CCFileUtils.h"
#include "engine/files/CCImage.h"
#include "engine/labels/CCLabelAtlas.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/rendering/CCTexture2D.h"
#include "engine/rendering/CCTextureCache.h"
#include "engine/rendering/ccGLStateCache.h"
#include "platform/Folders.h"
#include "platform/WholeFile.h"

namespace orvel2d {

namespace {

constexpr const char *kDigitsFile = "cc_fps_images.png";
constexpr const char *kDigitsKey = "cc_fps_images";
constexpr float kSecondsBetweenChanges = 0.5f;

// The program's own picture, whatever the search paths say. Null without it: the game runs without its statistics too.
CCTexture2D *loadDigits() {
    std::size_t size = 0;
    const auto bytes = platform::readWholeFile(platform::Folders::package() + kDigitsFile, size);
    const auto image = StrongRef<CCImage>::adopt(new CCImage);
    // A missing file and an unreadable picture end alike, with null and nothing added to the
    // texture cache.
    if (!bytes || !image->initWithImageData(bytes.get(), static_cast<int>(size)))
        return nullptr;
    // The default format is shared by the whole program. It is changed for this one picture and
    // put back at once, or textures made later would get 16 bits a pixel too.
    const CCTexture2DPixelFormat usual = CCTexture2D::defaultAlphaPixelFormat();
    CCTexture2D::setDefaultAlphaPixelFormat(kCCTexture2DPixelFormat_RGBA4444);
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addUIImage(image, kDigitsKey);
    CCTexture2D::setDefaultAlphaPixelFormat(usual);
    return texture;
}

StrongRef<CCLabelAtlas> createLabel(const char *text, CCTexture2D *digits, const CCPoint &position, float scale) {
    auto label = StrongRef<CCLabelAtlas>::adopt(new CCLabelAtlas);
    label->setIgnoreContentScaleFactor(true);
    label->initWithString(text, digits, 12, 32, '.');
    label->setScale(scale);
    label->setPosition(position);
    return label;
}

void setNumber(CCLabelAtlas &label, const char *format, double number) {
    char text[16];
    // Longer text is cut to 15 characters and the closing zero.
    std::snprintf(text, sizeof text, format, number);
    label.setString(text);
}

} // namespace

void CCDirector::createStatsLabel() {
    // On a repeated call the old labels and their texture go first, so the picture is read anew.
    // If that fails the labels stay null, and `showStats` draws none.
    if (m_fpsLabel && m_secondsPerFrameLabel) {
        releaseStatsLabels();
        CCTextureCache::sharedTextureCache()->removeTextureForKey(kDigitsKey);
        CCFileUtils::sharedFileUtils()->purgeCachedEntries();
    }
    CCTexture2D *digits = loadDigits();
    if (!digits)
        return;
    // The lines are laid out for a height of 320. At a height of 640 the scale is 2, and they
    // start 0, 34 and 68 points above the origin.
    const float scale = m_winSize.height / 320;
    const CCPoint origin = m_view ? m_view->getVisibleOrigin() : CCPointZero;
    m_fpsLabel = createLabel("00.0", digits, origin, scale);
    m_secondsPerFrameLabel = createLabel("0.000", digits, origin + CCPoint(0, 17 * scale), scale);
    m_drawsLabel = createLabel("000", digits, origin + CCPoint(0, 34 * scale), scale);
}

void CCDirector::releaseStatsLabels() {
    m_fpsLabel = nullptr;
    m_secondsPerFrameLabel = nullptr;
    m_drawsLabel = nullptr;
}

void CCDirector::showStats() {
    ++m_frames;
    m_accumulatedDelta += m_deltaTime;
    if (m_fpsLabel && m_secondsPerFrameLabel && m_drawsLabel) {
        if (m_accumulatedDelta > kSecondsBetweenChanges) {
            setNumber(*m_secondsPerFrameLabel, "%.3f", m_secondsPerFrame);
            // Averages over the time since the last change: 26 frames in 0.52 seconds show as
            // 50.0. The divisor is above 0.5 here, so it can't be zero.
            setNumber(*m_fpsLabel, "%.1f", m_frames / m_accumulatedDelta);
            // Read before the labels are visited, and the counter is cleared after them, so their
            // own draw calls don't show.
            setNumber(*m_drawsLabel, "%4.0f", g_drawCalls);
            m_frames = 0;
            m_accumulatedDelta = 0;
        }
        m_drawsLabel->visit();
        m_fpsLabel->visit();
        m_secondsPerFrameLabel->visit();
    }
    // Done without labels too, so that each count covers one frame.
    g_drawCalls = 0;
}

} // namespace orvel2d
