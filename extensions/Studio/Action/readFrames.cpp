#include "extensions/Studio/Action/readFrames.h"

#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"

#include <map>
#include <string_view>

namespace orvel2d::extension {

namespace {

constexpr char kList[] = "actionframelist";
constexpr char kEasingParameters[] = "tweenParameter";

// The values of one element of the list, by key.
class Element {
public:
    virtual int whole(const char *key) const = 0;
    virtual float number(const char *key) const = 0;
    std::uint8_t byte(const char *key) const { return static_cast<std::uint8_t>(whole(key)); }

    std::vector<float> easingParameters;

protected:
    ~Element() = default;
};

class JsonElement final : public Element {
public:
    explicit JsonElement(const JsonValue &object) : m_object(object) {
        const int count = DictionaryHelper::getArrayCount_json(object, kEasingParameters);
        for (int i = 0; i < count; ++i)
            easingParameters.push_back(DictionaryHelper::getFloatValueFromArray_json(object, kEasingParameters, i));
    }

    int whole(const char *key) const override { return DictionaryHelper::getIntValue_json(m_object, key); }
    float number(const char *key) const override { return DictionaryHelper::getFloatValue_json(m_object, key); }

private:
    const JsonValue &m_object;
};

// Goes through the whole list: an element leaves out what is as in the one before, except colours and easings.
class BinaryElement final : public Element {
public:
    int whole(const char *key) const override { return valueToInt(text(key)); }
    float number(const char *key) const override { return valueToFloat(text(key)); }

    void begin() {
        easingParameters.clear();
        m_texts["colorr"] = m_texts["colorg"] = m_texts["colorb"] = "255";
    }
    void read(const StudioLoader &loader, const StudioNode &value) {
        if (value.GetName(loader) == std::string_view(kEasingParameters)) {
            for (const StudioNode &parameter : value.GetChildArray(loader))
                easingParameters.push_back(valueToFloat(parameter.GetValue(loader)));
        } else {
            m_texts[value.GetName(loader)] = value.GetValue(loader);
        }
    }

private:
    const char *text(const char *key) const {
        const auto found = m_texts.find(key);
        return found != m_texts.end() ? found->second : "";
    }

    std::map<std::string_view, const char *> m_texts;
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
    frame->setColor({element.byte("colorr"), element.byte("colorg"), element.byte("colorb")});
    return frame;
}

ActionFrame *makeFadeFrame(const Element &element) {
    auto *frame = new ActionFadeFrame;
    frame->setOpacity(element.whole("opacity"));
    return frame;
}

// An element yields a frame of each type whose key it has: in JSON that of the type's first value, in a binary file,
// which is read in order, that of the last.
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

void addFrame(FrameTracks &tracks, int type, const Element &element) {
    const auto frame = StrongRef<ActionFrame>::adopt(kMakers[type].make(element));
    frame->setFrameIndex(element.whole("frameid"));
    frame->setEasingType(element.whole("tweenType"));
    frame->setEasingParameters(element.easingParameters);
    tracks[type].push_back(frame);
}

} // namespace

FrameTracks readFrames(const JsonValue &description) {
    FrameTracks tracks;
    const int count = DictionaryHelper::getArrayCount_json(description, kList);
    for (int i = 0; i < count; ++i) {
        const JsonValue &object = DictionaryHelper::getDictionaryFromArray_json(description, kList, i);
        const JsonElement element(object);
        for (int type = 0; type < kFrameTypes; ++type) {
            if (DictionaryHelper::checkObjectExist_json(object, kMakers[type].jsonKey))
                addFrame(tracks, type, element);
        }
    }
    return tracks;
}

FrameTracks readFrames(const StudioLoader &loader, const StudioNode &description) {
    FrameTracks tracks;
    const StudioNode *list = description.findChild(loader, kList);
    if (!list)
        return tracks;
    BinaryElement element;
    for (const StudioNode &object : list->GetChildArray(loader)) {
        element.begin();
        for (const StudioNode &value : object.GetChildArray(loader)) {
            element.read(loader, value);
            for (int type = 0; type < kFrameTypes; ++type) {
                if (value.GetName(loader) == std::string_view(kMakers[type].binaryKey))
                    addFrame(tracks, type, element);
            }
        }
    }
    return tracks;
}

} // namespace orvel2d::extension
