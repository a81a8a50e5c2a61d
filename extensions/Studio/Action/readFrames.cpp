#include "extensions/Studio/Action/readFrames.h"

#include "engine/base/CCLog.h"
#include "extensions/Studio/Reader/LayoutOptions.h"

#include <algorithm>
#include <span>

namespace orvel2d::extension {

namespace {

// An element of the list of frames. In a binary file it leaves out what is as in the one before.
class Element {
public:
    explicit Element(std::span<const LayoutOptions> upToThis) : m_upToThis(upToThis) {}

    const LayoutOptions &own() const { return m_upToThis.back(); }
    int whole(const char *key) const { return holderOf(key).get(key, 0); }
    float number(const char *key) const { return holderOf(key).get(key, 0.f); }
    std::uint8_t colorPart(const char *key) const { // these are full where a binary file leaves them out
        return static_cast<std::uint8_t>(own().get(key, own().isBinary() ? 255 : 0));
    }

private:
    const LayoutOptions &holderOf(const char *key) const {
        if (!own().isBinary())
            return own();
        const auto hasKey = [key](const LayoutOptions &element) { return element.has(key); };
        const auto holder = std::find_if(m_upToThis.rbegin(), m_upToThis.rend(), hasKey);
        return holder != m_upToThis.rend() ? *holder : own();
    }

    std::span<const LayoutOptions> m_upToThis;
};

ActionFrame *makeMoveFrame(const Element &element) {
    auto *frame = new ActionMoveFrame;
    frame->setPosition(CCPoint(element.number("positionx"), element.number("positiony")));
    return frame;
}

ActionFrame *makeScaleFrame(const Element &element) {
    auto *frame = new ActionScaleFrame;
    frame->setScaleX(element.number("scalex"));
    frame->setScaleY(element.number("scaley"));
    return frame;
}

ActionFrame *makeRotationFrame(const Element &element) {
    auto *frame = new ActionRotationFrame;
    frame->setRotation(element.number("rotation"));
    return frame;
}

ActionFrame *makeTintFrame(const Element &element) {
    auto *frame = new ActionTintFrame;
    frame->setColor({element.colorPart("colorr"), element.colorPart("colorg"), element.colorPart("colorb")});
    return frame;
}

ActionFrame *makeFadeFrame(const Element &element) {
    auto *frame = new ActionFadeFrame;
    frame->setOpacity(element.whole("opacity"));
    return frame;
}

// An element yields a frame of each type whose key it has: in JSON that of the type's first value, in a binary file
// that of the last.
struct FrameMaker {
    const char *jsonKey;
    const char *binaryKey;
    ActionFrame *(*make)(const Element &);
};
constexpr FrameMaker kMakers[kFrameTypes] = {
    {"positionx", "positiony", makeMoveFrame},   {"scalex", "scaley", makeScaleFrame},
    {"rotation", "rotation", makeRotationFrame}, {"colorr", "colorr", makeTintFrame},
    {"opacity", "opacity", makeFadeFrame},
};

} // namespace

FrameTracks readFrames(const LayoutOptions &description) {
    constexpr std::size_t kMostFrames = 5000; // their actions lie one inside the other, and the stack has an end
    FrameTracks tracks;
    const std::vector<LayoutOptions> list = description.getObjects("actionframelist");
    if (list.size() > kMostFrames) {
        CCLog("An animation of %zu frames is left out", list.size());
        return tracks;
    }
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Element element(std::span(list).first(i + 1));
        for (int type = 0; type < kFrameTypes; ++type) {
            const auto &[jsonKey, binaryKey, make] = kMakers[type];
            if (!list[i].has(list[i].isBinary() ? binaryKey : jsonKey))
                continue;
            const auto frame = StrongRef<ActionFrame>::adopt(make(element));
            frame->setFrameIndex(element.whole("frameid"));
            frame->setEasingType(element.whole("tweenType"));
            frame->setEasingParameters(list[i].getNumbers("tweenParameter"));
            tracks[type].push_back(frame);
        }
    }
    return tracks;
}

} // namespace orvel2d::extension
