/*
 * Passes each step of a fade on to CCFadeTo only while the target is a ui::Widget, and lets the
 * step go by otherwise.
 */
#include "Classes/Common/CCWidgetFadeTo.h"

#include "extensions/Studio/GUI/Widget.h"

using namespace orvel2d;

namespace Dunmarrow {

CCWidgetFadeTo *CCWidgetFadeTo::create(float seconds, std::uint8_t opacity) {
    return createWith<CCWidgetFadeTo>(&CCWidgetFadeTo::initWithDuration, seconds, opacity);
}

CCObject *CCWidgetFadeTo::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCWidgetFadeTo::m_toOpacity);
}

void CCWidgetFadeTo::update(float progress) {
    // The cast gives null for a null target too.
    if (dynamic_cast<ui::Widget *>(m_target))
        CCFadeTo::update(progress);
}

} // namespace Dunmarrow
