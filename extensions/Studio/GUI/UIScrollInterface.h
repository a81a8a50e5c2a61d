#pragma once

#include "engine/base/CCGeometry.h"

namespace orvel2d::ui {

class Widget;
enum class TouchEventType : int;

// What moves its content under the finger. Points are in scene coordinates.
class UIScrollInterface {
public:
    virtual ~UIScrollInterface() = default;

    virtual void handlePressLogic(const CCPoint &point) = 0;
    virtual void handleMoveLogic(const CCPoint &point) = 0;
    virtual void handleReleaseLogic(const CCPoint &point) = 0;
    // What the view makes of a touch on a widget inside it. Its interceptTouchEvent, where the report of the touch
    // arrives, runs this; a view that derives from another overrides this one.
    virtual void handleChildTouchEvent(Widget *sender, TouchEventType phase, const CCPoint &point) = 0;
};

} // namespace orvel2d::ui
