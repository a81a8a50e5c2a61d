#pragma once

#include "engine/actions/CCActionProperties.h"

namespace Dunmarrow {

// Fades a widget through the widget's own opacity; other nodes stay as they are.
class CCWidgetFadeTo : public orvel2d::CCFadeTo {
public:
    static CCWidgetFadeTo *create(float seconds, std::uint8_t opacity);

    orvel2d::CCObject *copyWithZone(orvel2d::CCZone *zone) override;
    void update(float progress) override;
};

} // namespace Dunmarrow
