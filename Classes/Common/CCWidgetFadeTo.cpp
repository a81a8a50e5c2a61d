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

void CCWidgetFadeTo::startWithTarget(CCNode *target) {
    CCActionInterval::startWithTarget(target);
    if (const auto *widget = dynamic_cast<ui::Widget *>(target))
        m_fromOpacity = widget->getOpacity();
}

void CCWidgetFadeTo::update(float progress) {
    if (auto *widget = dynamic_cast<ui::Widget *>(m_target))
        widget->setOpacity(opacityAt(progress));
}

} // namespace Dunmarrow
