#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/ccTypes.h"

namespace orvel2d::extension {

// What the `create` of each kind of record does. It dies with the frame unless somebody keeps it.
template <class Record>
Record *createRecord() {
    auto *record = new Record();
    record->autorelease();
    return record;
}

// A pose with a colour: how a bone rests, where it stands at a key frame, how a skin lies on its bone, and also the
// difference between two poses, through which a tween runs.
class CCBaseData : public CCObject {
public:
    virtual void copy(const CCBaseData &other) { *this = other; }
    // Makes this what leads from one pose to the other; the z order stays. With `limit` a turn goes the shorter way
    // round. The whole turns that `to` asks for come on top.
    void subtract(const CCBaseData &from, const CCBaseData &to, bool limit);
    void setColor(const ccColor4B &color);
    ccColor4B getColor() const;

    float x = 0;
    float y = 0;
    float skewX = 0; // radians: clockwise by t is (t, -t)
    float skewY = 0;
    float scaleX = 1;
    float scaleY = 1;
    float tweenRotate = 0; // whole turns on the way to this pose
    int zOrder = 0;
    bool useColorInfo = false;
    int a = 255;
    int r = 255;
    int g = 255;
    int b = 255;
};

} // namespace orvel2d::extension
