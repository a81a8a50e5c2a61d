/*
 * Fits the layout into the screen and keeps the margin that is left over. The getters and the
 * conversions only read what initializeResolution has stored, so it must run before them.
 */
#include "Classes/Game/ScreenResolution.h"

#include "Classes/Common/GameLog.h"
#include "engine/platform/ios/CCEGLView.h"

using namespace orvel2d;

static CCSize s_frameSize;
static CCPoint s_offset;

void initializeResolution() {
    constexpr float kWidth = 768, kHeight = 1280;
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    s_frameSize = view->getFrameSize();
    s_offset = CCPointZero;
    const float scaleX = s_frameSize.width / kWidth, scaleY = s_frameSize.height / kHeight;
    // Stays when both scales are equal or the frame has no size; the offset is then zero.
    ResolutionPolicy policy = kResolutionShowAll;
    if (scaleX > 0 && scaleX < scaleY) {
        policy = kResolutionFixedWidth;
        // A frame of 1536 x 3072 has scales 2 and 2.4: it is 1536 points high, which leaves 128
        // above and below.
        s_offset.y = (s_frameSize.height / scaleX - kHeight) / 2;
    } else if (scaleY > 0 && scaleX > scaleY) {
        policy = kResolutionFixedHeight;
        // A frame of 1536 x 2048 has scales 2 and 1.6: it is 960 points wide, which leaves 96 on
        // each side.
        s_offset.x = (s_frameSize.width / scaleY - kWidth) / 2;
    }
    view->setDesignResolutionSize(kWidth, kHeight, policy);
    logTips("Screen info detail!");
    logTipsFormat(__func__, __LINE__, "Screen Offset[%f,%f]", s_frameSize.width, s_frameSize.height);
    logTipsFormat(__func__, __LINE__, "Screen Offset[%f,%f], Policy[%d]", s_offset.x, s_offset.y, policy);
}

const CCSize &GetFrameSize() {
    return s_frameSize;
}

const CCPoint &GetScreenOffset() {
    return s_offset;
}

float AddScreenOffsetX(float x) {
    return x + s_offset.x;
}

float AddScreenOffsetY(float y) {
    return y + s_offset.y;
}
