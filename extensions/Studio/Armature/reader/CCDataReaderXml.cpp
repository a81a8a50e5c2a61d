// The XML form of armature files. It has conventions of its own, which end here: y points down, skews are in degrees,
// all poses are given in the armature's space, and blending, colours and pivots have other units.

#include "extensions/Studio/Armature/colliders/CCTransformHelp.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "extensions/Studio/Armature/reader/CCDataReaderHelper.h"
#include "extensions/Studio/Armature/reader/readingRules.h"

#include <cstring>
#include <string_view>
#include <tinyxml2.h>

namespace orvel2d::extension {

namespace {

using tinyxml2::XMLElement;

// Pi / 180, so 90 degrees become about 1.5708.
constexpr float kRadiansPerDegree = 0.017453292f;
constexpr float kVersionWithLongNames = 2.0f; // of the attributes for places and pivots

// A null parent is allowed and leads to no calls, so a file may lack a whole group. Only direct
// children with the given name are visited.
template <class Read>
void each(const XMLElement *parent, const char *name, Read read) {
    for (const XMLElement *child = parent ? parent->FirstChildElement(name) : nullptr; child;
         child = child->NextSiblingElement(name))
        read(*child);
}

std::string text(const XMLElement &element, const char *name) {
    // Attribute gives null for a missing name, and a std::string must not be made from null.
    const char *value = element.Attribute(name);
    return value ? value : "";
}

int integer(const XMLElement &element, const char *name, int absent = 0) {
    // The query writes only when it succeeds, so the default stays for an attribute that is
    // missing or can't be read as a number. The parameter serves as both default and result.
    element.QueryIntAttribute(name, &absent);
    return boundedNumber(absent);
}

float number(const XMLElement &element, const char *name, float absent = 0) {
    element.QueryFloatAttribute(name, &absent);
    return boundedNumber(absent);
}

int easing(const XMLElement &element) {
    constexpr int kOldInOut = 2, kSineInOut = 3;
    const int type = integer(element, "twE"); // "NaN" is none
    // Type 2 is replaced by 3, so that an old file gets the sine curve; all other types pass
    // unchanged.
    return type == kOldInOut ? kSineInOut : type;
}

// Turns the file's mode number into a pair of OpenGL factors. A frame without a mode comes in as 0
// and gets the usual premultiplied blending.
ccBlendFunc blending(int mode) {
    switch (mode) {
    case 3:                      // multiply
        return {0x0306, 0x0303}; // GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA
    case 5:                      // screen
        return {1, 0x0301};      // GL_ONE, GL_ONE_MINUS_SRC_COLOR
    case 8:                      // add
        return kBlendAdditive;
    default:
        return kBlendPremultiplied;
    }
}

// A percentage of the full channel and an offset.
int channel(const XMLElement &transform, const char *percentage, const char *offset) {
    // A percentage of 50 with an offset of 10 gives 127.5 + 10, cut to 137. The sum can leave the
    // range of a channel, so it goes through colorPart.
    return colorPart(static_cast<int>(integer(transform, percentage, 100) * 2.55 + integer(transform, offset)));
}

class XmlReader {
public:
    explicit XmlReader(DataInfo &info) : m_info(info) {}

    void read(const XMLElement &root) {
        // Must come first, as place chooses the attribute names by it for every pose and pivot.
        m_info.xmlVersion = number(root, "version");
        // Armatures first: animations refer to their bones.
        each(root.FirstChildElement("armatures"), "armature", [this](const XMLElement &element) {
            if (const auto armature = readArmatureData(element))
                m_manager.addArmatureData(armature->name, armature, m_info.filePath);
        });
        each(root.FirstChildElement("animations"), "animation", [this](const XMLElement &element) {
            if (const auto animation = readAnimationData(element))
                m_manager.addAnimationData(animation->name, animation, m_info.filePath);
        });
        each(root.FirstChildElement("TextureAtlas"), "SubTexture", [this](const XMLElement &element) {
            const auto texture = readTextureData(element);
            m_manager.addTextureData(texture->name, texture, m_info.filePath);
        });
    }

private:
    // Newer files write the names of places and pivots with a word of their exporter in front: "…2d_x".
    float place(const XMLElement &element, const char *name, float absent = 0) const {
        // Older files use the bare name, such as "x".
        if (m_info.xmlVersion < kVersionWithLongNames)
            return number(element, name, absent);
        // Only the ending is compared, so the word in front may be anything, and the first
        // attribute that fits wins. An attribute that is found but holds no number gives 0, not
        // the default.
        const std::string ending = std::string("2d_") + name;
        for (auto *attribute = element.FirstAttribute(); attribute; attribute = attribute->Next())
            if (std::string_view(attribute->Name()).ends_with(ending))
                return boundedNumber(attribute->FloatValue());
        return absent;
    }

    StrongRef<CCArmatureData> readArmatureData(const XMLElement &element) {
        // Without a name the armature couldn't be asked for, so it is left out, as are unnamed
        // bones below.
        if (!element.Attribute("name"))
            return nullptr;
        auto armature = StrongRef<CCArmatureData>::adopt(new CCArmatureData());
        armature->name = text(element, "name");
        each(&element, "b", [&](const XMLElement &bone) {
            if (bone.Attribute("name"))
                armature->addBoneData(readBoneData(bone));
        });
        return armature;
    }

    // Only the name, the parent, the order and the displays come from here; in this form the poses
    // stand in the key frames.
    StrongRef<CCBoneData> readBoneData(const XMLElement &element) {
        auto bone = StrongRef<CCBoneData>::adopt(new CCBoneData());
        bone->name = text(element, "name");
        bone->parentName = text(element, "parent");
        bone->zOrder = integer(element, "z");
        each(&element, "d", [&](const XMLElement &display) { bone->addDisplayData(readDisplayData(display)); });
        return bone;
    }

    StrongRef<CCDisplayData> readDisplayData(const XMLElement &element) {
        // This form tells only two kinds of display apart: another armature or a sprite.
        const bool isArmature = integer(element, "isArmature") != 0;
        auto display = StrongRef<CCDisplayData>::adopt(
            isArmature ? static_cast<CCDisplayData *>(new CCArmatureDisplayData()) : new CCSpriteDisplayData());
        display->displayName = text(element, "name");
        return display;
    }

    StrongRef<CCAnimationData> readAnimationData(const XMLElement &element) {
        // The bones are needed to find each track's parent. The armature may come from this file
        // or from one that was loaded earlier; without it the animation is left out.
        const auto armature = m_manager.getArmatureData(text(element, "name"));
        if (!armature)
            return nullptr;
        auto animation = StrongRef<CCAnimationData>::adopt(new CCAnimationData());
        animation->name = armature->name;
        each(&element, "mov", [&](const XMLElement &movement) {
            if (movement.Attribute("name"))
                animation->addMovement(readMovementData(movement, *armature));
        });
        return animation;
    }

    StrongRef<CCMovementData> readMovementData(const XMLElement &element, const CCArmatureData &armature) {
        auto movement = StrongRef<CCMovementData>::adopt(new CCMovementData());
        movement->name = text(element, "name");
        movement->duration = integer(element, "dr");
        movement->durationTo = integer(element, "to");
        movement->durationTween = integer(element, "drTW");
        movement->loop = integer(element, "lp", 1) != 0;
        movement->tweenEasing = easing(element);
        each(&element, "b", [&](const XMLElement &track) {
            const std::string name = text(track, "name");
            const CCBoneData *bone = armature.getBoneData(name);
            // A track for a bone that the armature lacks is passed over, and of two tracks for one
            // bone the first counts. The parent's track goes along because this form gives poses
            // in the armature's space.
            if (bone && !movement->getMovementBoneData(name))
                movement->addMovementBoneData(readMovementBoneData(track, trackOf(element, bone->parentName)));
        });
        return movement;
    }

    // Null for a bone without a parent, and also when the parent has no track in this movement.
    // The poses then stay as the file gives them.
    static const XMLElement *trackOf(const XMLElement &movement, const std::string &bone) {
        const XMLElement *track = bone.empty() ? nullptr : movement.FirstChildElement("b");
        while (track && text(*track, "name") != bone)
            track = track->NextSiblingElement("b");
        return track;
    }

    StrongRef<CCMovementBoneData> readMovementBoneData(const XMLElement &element, const XMLElement *parentTrack) {
        auto track = StrongRef<CCMovementBoneData>::adopt(new CCMovementBoneData());
        track->name = text(element, "name");
        track->scale = number(element, "sc", 1);
        track->delay = number(element, "dl");
        // A delay of 5 is kept as 4, while 0 stays 0.
        if (track->delay > 0)
            track->delay -= 1;
        // The parent's key frame that lasts while this one begins; its last one lasts for ever.
        const XMLElement *parentFrame = parentTrack ? parentTrack->FirstChildElement("f") : nullptr;
        // The point in time at which the parent's current key frame ends, counted in frames from
        // the track's start.
        float parentEnd = parentFrame ? integer(*parentFrame, "dr", 1) : 0;
        each(&element, "f", [&](const XMLElement &frame) {
            // track->duration is where the next key frame begins. With parent frames of 5 and 10,
            // a frame that begins at 7 is past the first end, 5, so the second is taken and the
            // end moves to 15. The test for a sibling keeps the last parent frame from being left.
            // It never steps back, as the starts only grow.
            while (parentFrame && track->duration >= parentEnd && parentFrame->NextSiblingElement("f")) {
                parentFrame = parentFrame->NextSiblingElement("f");
                parentEnd += integer(*parentFrame, "dr", 1);
            }
            // The frame is read before it is added, while the track's length is still its start.
            addFrameInTurn(*track, readFrameData(frame, parentFrame));
        });
        // Comes after the parents' poses have been taken out, so it works on the skews that will
        // be played.
        makeSkewsContinuous(*track);
        addClosingFrame(*track);
        return track;
    }

    // Gives the pose with y pointing up and skews in radians: y 30 becomes -30, and skews of 90
    // and 90 become about 1.5708 and -1.5708. Turning the y axis round changes the sign of one
    // skew only.
    void readPose(CCBaseData &pose, const XMLElement &element) const {
        pose.x = place(element, "x");
        pose.y = -place(element, "y");
        pose.skewX = number(element, "kX") * kRadiansPerDegree;
        pose.skewY = -number(element, "kY") * kRadiansPerDegree;
    }

    StrongRef<CCFrameData> readFrameData(const XMLElement &element, const XMLElement *parentFrame) {
        auto frame = StrongRef<CCFrameData>::adopt(new CCFrameData());
        readPose(*frame, element);
        frame->scaleX = number(element, "cX", 1);
        frame->scaleY = number(element, "cY", 1);
        frame->duration = integer(element, "dr", 1);
        frame->displayIndex = integer(element, "dI");
        frame->zOrder = integer(element, "z");
        frame->tweenRotate = number(element, "twR");
        frame->tweenEasing = easing(element);
        // An absent or unreadable attribute leaves the record's own default.
        element.QueryBoolAttribute("tweenFrame", &frame->isTween);
        frame->blendFunc = blending(integer(element, "bd"));
        frame->event = text(element, "evt");
        frame->movement = text(element, "mov");
        frame->sound = text(element, "sd");
        frame->soundEffect = text(element, "sdE");
        // A frame is marked as coloured only if it has this child; otherwise the record's channels
        // stay untouched.
        if (const XMLElement *transform = element.FirstChildElement("colorTransform")) {
            frame->useColorInfo = true;
            frame->a = channel(*transform, "aM", "a");
            frame->r = channel(*transform, "rM", "r");
            frame->g = channel(*transform, "gM", "g");
            frame->b = channel(*transform, "bM", "b");
        }
        // Done last, on the finished pose. The parent's pose goes through the same readPose, so
        // both are in the same units and directions before one is taken out of the other. Without
        // a parent frame the pose already is what is wanted.
        if (parentFrame) {
            CCBaseData parent;
            readPose(parent, *parentFrame);
            CCTransformHelp::transformFromParent(*frame, parent);
        }
        return frame;
    }

    StrongRef<CCTextureData> readTextureData(const XMLElement &element) {
        auto texture = StrongRef<CCTextureData>::adopt(new CCTextureData());
        texture->name = text(element, "name");
        const float width = number(element, "width"), height = number(element, "height");
        // Guards the divisions below; a texture without a size keeps the record's default pivot.
        if (width != 0 && height != 0) {
            // Pixels become a part of the size, and an absent pivot is the middle, 0.5. A pX of 20
            // in a width of 80 gives 0.25.
            texture->pivotX = place(element, "pX", width / 2) / width;
            // Measured from the top in the file and from the bottom in the record: a pY of 30 in a
            // height of 100 gives (100 - 30) / 100 = 0.7.
            texture->pivotY = (height - place(element, "pY", height / 2)) / height;
        }
        each(&element, "con", [&](const XMLElement &contour) { texture->addContourData(readContourData(contour)); });
        return texture;
    }

    StrongRef<CCContourData> readContourData(const XMLElement &element) {
        auto contour = StrongRef<CCContourData>::adopt(new CCContourData());
        each(&element, "con_vt", [&](const XMLElement &vertex) {
            // Negating y mirrors the outline and thereby turns its winding round, so the order of
            // the points is kept as it is.
            contour->addVertex({number(vertex, "x"), -number(vertex, "y")});
        });
        return contour;
    }

    // Written as well as read: the version found at the root is kept here for place.
    DataInfo &m_info;
    CCArmatureDataManager &m_manager = *CCArmatureDataManager::sharedArmatureDataManager();
};

} // namespace

void CCDataReaderHelper::addDataFromXml(std::span<const unsigned char> file, DataInfo &info) {
    tinyxml2::XMLDocument document(true, tinyxml2::PRESERVE_WHITESPACE);
    document.Parse(reinterpret_cast<const char *>(file.data()), file.size());
    // The text is parsed as a whole before anything is read from it, so a file with broken XML
    // adds nothing, not even what stands before the error. An empty file counts as an error too.
    if (!document.Error() && document.RootElement())
        XmlReader(info).read(*document.RootElement());
}

} // namespace orvel2d::extension
