// The JSON form of armature files and the binary one, which hold the same tree.

#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "extensions/Studio/Armature/reader/CCDataReaderHelper.h"
#include "extensions/Studio/Armature/reader/readingRules.h"
#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"

#include <algorithm>
#include <cstring>
#include <optional>
#include <string_view>

namespace orvel2d::extension {

namespace {

constexpr float kVersionWithFrameIndexes = 0.3f; // before it, key frames tell how long they last
// Tracks of files before this version go through makeSkewsContinuous.
constexpr float kVersionWithPlainSkews = 1.0f;
// Before this version the JSON form gives no colour at all, and the binary one gives it by place
// instead of by key.
constexpr float kVersionWithColors = 1.1f;

// The two kinds of nodes answer alike by key. What stands below "Differences" is what the forms tell each in its own
// way.
class JsonNode {
public:
    // Keeps a reference only, so a node must not outlive the document it was made from.
    explicit JsonNode(const JsonValue &value) : m_value(value) {}

    std::string text(const char *key) const { return DictionaryHelper::getStringValue_json(m_value, key, ""); }
    int integer(const char *key, int absent = 0) const {
        return boundedNumber(DictionaryHelper::getIntValue_json(m_value, key, absent));
    }
    float number(const char *key, float absent = 0) const {
        return boundedNumber(DictionaryHelper::getFloatValue_json(m_value, key, absent));
    }
    bool flag(const char *key, bool absent) const {
        return DictionaryHelper::getBooleanValue_json(m_value, key, absent);
    }
    template <class Read>
    void each(const char *key, Read read) const {
        // A key that is missing or holds something other than an array leads to no calls, so
        // callers need no check of their own.
        const JsonValue &array = DictionaryHelper::getSubDictionary_json(m_value, key);
        if (!array.IsArray())
            return;
        for (const JsonValue &element : array.GetArray())
            read(JsonNode(element));
    }
    // Only a real JSON number counts; a number written as a string gives 0, whereas the binary
    // form converts text.
    float ownNumber() const { return m_value.IsNumber() ? boundedNumber(m_value.GetFloat()) : 0; }
    // Null tells the caller that the element is no string, which is how addSpriteSheet knows the
    // end of its list.
    const char *ownText() const { return m_value.IsString() ? m_value.GetString() : nullptr; }

    // Differences
    static constexpr float kAbsentPivot = 0;

    // Members are found by key here, so no count of children has to be met first.
    bool isArmature() const { return true; }
    std::string armatureName() const { return text("name"); }
    // An armature without a version counts as 0.1, which is below all three limits: its frames are
    // placed by duration, its skews are made continuous and its colours are not read.
    float armatureVersion() const { return number("version", 0.1f); }
    template <class Read>
    void eachBone(Read read) const {
        each("bone_data", read);
    }
    // An absent type reads as 0, so this form never answers with nothing and no display is left
    // out.
    std::optional<int> displayType() const { return integer("displayType"); }
    std::string displayName() const { return text("name"); }
    std::optional<JsonNode> skin() const {
        const JsonValue &array = DictionaryHelper::getSubDictionary_json(m_value, "skin_data");
        // Only the first skin is used; an empty or missing list means that the sprite keeps its
        // default skin place.
        if (!DictionaryHelper::isArrayIndexValid_json(array, 0))
            return std::nullopt;
        return JsonNode(array[0]);
    }
    // A movement without a length has no speed of its own either.
    float movementScale() const { return DictionaryHelper::checkObjectExist_json(m_value, "dr") ? number("sc", 1) : 1; }
    void readColor(CCBaseData &data, float version) const {
        // Leaving here keeps both useColorInfo and the channels as the record was made.
        if (version < kVersionWithColors || !DictionaryHelper::checkObjectExist_json(m_value, "color"))
            return;
        const JsonNode color(DictionaryHelper::getSubDictionary_json(m_value, "color"));
        data.useColorInfo = true;
        // A channel that is missing from the colour counts as full, 255.
        data.a = colorPart(color.integer("a", 255));
        data.r = colorPart(color.integer("r", 255));
        data.g = colorPart(color.integer("g", 255));
        data.b = colorPart(color.integer("b", 255));
    }
    CCContourVertex2 vertex() const { return {number("x"), number("y")}; }

private:
    const JsonValue &m_value;
};

// A light view of one node, made anew for each child. Values are stored as text and converted when
// asked for. It refers to the loader and the node without owning them, so both must outlive it.
class BinaryNode {
public:
    BinaryNode(const StudioLoader &loader, const StudioNode &node) : m_loader(loader), m_node(node) {}

    std::string text(const char *key) const {
        // The child is looked up by key, and null stands for an absent one; the other getters
        // below use that to choose their default.
        const StudioNode *member = m_node.findChild(m_loader, key);
        return member ? member->GetValue(m_loader) : "";
    }
    int integer(const char *key, int absent = 0) const {
        const StudioNode *member = m_node.findChild(m_loader, key);
        return member ? boundedNumber(valueToInt(member->GetValue(m_loader))) : absent;
    }
    float number(const char *key, float absent = 0) const {
        const StudioNode *member = m_node.findChild(m_loader, key);
        return member ? boundedNumber(valueToFloat(member->GetValue(m_loader))) : absent;
    }
    bool flag(const char *key, bool absent) const {
        const StudioNode *member = m_node.findChild(m_loader, key);
        return member ? valueToBool(member->GetValue(m_loader)) : absent;
    }
    template <class Read>
    void each(const char *key, Read read) const {
        // No check of the node's kind is made: whatever stands under the key has its children
        // read.
        if (const StudioNode *array = m_node.findChild(m_loader, key))
            BinaryNode(m_loader, *array).eachChild(read);
    }
    template <class Read>
    void eachChild(Read read) const {
        for (const StudioNode &child : m_node.GetChildArray(m_loader))
            read(BinaryNode(m_loader, child));
    }
    const char *key() const { return m_node.GetName(m_loader); }
    float ownNumber() const { return boundedNumber(valueToFloat(ownText())); }
    const char *ownText() const { return m_node.GetValue(m_loader); }

    // Differences: some members are known by their place, whatever their key.
    static constexpr float kAbsentPivot = 0.5f;

    // Places 1 to 3 are read for the version, the name and the bones, so there must be at least
    // four children. addArmatureData asks this before it reads any of them.
    bool isArmature() const { return m_node.GetChildNum() > 3; }
    std::string armatureName() const { return member(2).ownText(); }
    float armatureVersion() const { return member(1).ownNumber(); }
    template <class Read>
    void eachBone(Read read) const {
        member(3).eachChild(read);
    }
    // The type must be the second child and also carry the right key. Otherwise there is no type,
    // and the bone leaves the display out.
    std::optional<int> displayType() const {
        if (m_node.GetChildNum() < 2 || std::strcmp(member(1).key(), "displayType") != 0)
            return std::nullopt;
        return boundedNumber(valueToInt(member(1).ownText()));
    }
    // Called only after displayType has given a value, which proves that there are children to
    // read.
    std::string displayName() const { return member(0).ownText(); }
    std::optional<BinaryNode> skin() const {
        // The skins are the third child, and the first of them is used. Both counts are checked
        // first because member doesn't check its index.
        if (m_node.GetChildNum() < 3 || member(2).m_node.GetChildNum() == 0)
            return std::nullopt;
        return member(2).member(0);
    }
    float movementScale() const { return number("sc", 1); }
    // Older files have the colour in front.
    void readColor(CCBaseData &data, float version) const {
        const StudioNode *color = m_node.findChild(m_loader, "color");
        // In old files the first child is the colour only if it has children itself; a plain value
        // in that place, such as a coordinate, means that there is no colour.
        if (version < kVersionWithColors)
            color = m_node.GetChildNum() > 0 && member(0).m_node.GetChildNum() > 0 ? &member(0).m_node : nullptr;
        if (!color)
            return;
        // Set as soon as a colour node is found. If that node doesn't have the expected four
        // parts, the channels keep the values the record was made with.
        data.useColorInfo = true;
        if (color->GetType(m_loader) != StudioNodeType::object || color->GetChildNum() != 4)
            return;
        // The order of the parts in the file, alpha first, whatever their keys say.
        int *const parts[] = {&data.a, &data.r, &data.g, &data.b};
        for (int i = 0; i < 4; ++i)
            *parts[i] = colorPart(valueToInt(BinaryNode(m_loader, *color).member(i).ownText()));
    }
    CCContourVertex2 vertex() const {
        // A vertex with fewer than two children becomes a default one, so the contour keeps its
        // count of points.
        if (m_node.GetChildNum() < 2)
            return {};
        return {member(0).ownNumber(), member(1).ownNumber()};
    }

private:
    // The index isn't checked: each caller must know from GetChildNum that the child exists.
    BinaryNode member(int index) const { return {m_loader, m_node.GetChildArray(m_loader)[index]}; }

    const StudioLoader &m_loader;
    const StudioNode &m_node;
};

// Turns the tree into the records that armatures play from.
template <class Node>
class TreeReader {
public:
    // The info is both input and state: contentScale and dataVersion, as they stand when a group
    // is read, decide how its numbers are taken. The order in which the groups are handed in
    // therefore matters.
    explicit TreeReader(DataInfo &info) : m_info(info) {}

    void addArmatureData(const Node &node) {
        if (!node.isArmature())
            return;
        // The whole armature is built before it is handed over, so another thread that asks the
        // manager by name never meets a half-filled one.
        const auto armature = readArmatureData(node);
        m_manager.addArmatureData(armature->name, armature, m_info.filePath);
    }
    void addAnimationData(const Node &node) {
        const auto animation = readAnimationData(node);
        m_manager.addAnimationData(animation->name, animation, m_info.filePath);
    }
    void addTextureData(const Node &node) {
        const auto texture = readTextureData(node);
        m_manager.addTextureData(texture->name, texture, m_info.filePath);
    }
    // False for what is no name: the list ends there.
    bool addSpriteSheet(const Node &node) {
        const char *name = node.ownText();
        // The ending goes because addSpriteSheets later puts ".plist" and ".png" behind the same
        // stem.
        if (name)
            m_info.spriteSheets.emplace_back(withoutEnding(name));
        return name;
    }

private:
    template <class Record>
    static StrongRef<Record> make() {
        return StrongRef<Record>::adopt(new Record());
    }

    StrongRef<CCArmatureData> readArmatureData(const Node &node) {
        auto armature = make<CCArmatureData>();
        armature->name = node.armatureName();
        // All that follows in the file goes by the version of the last armature.
        m_info.dataVersion = armature->dataVersion = node.armatureVersion();
        node.eachBone([&](const Node &bone) { armature->addBoneData(readBoneData(bone)); });
        return armature;
    }

    StrongRef<CCBoneData> readBoneData(const Node &node) {
        auto bone = make<CCBoneData>();
        readBaseData(*bone, node);
        bone->name = node.text("name");
        bone->parentName = node.text("parent");
        node.each("display_data", [&](const Node &element) {
            // A display without a type is dropped and leaves no empty place in the list.
            if (const StrongRef<CCDisplayData> display = readDisplayData(element))
                bone->addDisplayData(display);
        });
        return bone;
    }

    void readBaseData(CCBaseData &data, const Node &node) {
        // The place is read by a method of its own because a skin has a place too, but no order or
        // colour.
        readPlace(data, node);
        data.zOrder = node.integer("z");
        node.readColor(data, m_info.dataVersion);
    }

    void readPlace(CCBaseData &data, const Node &node) {
        // The product is bounded again, as two numbers within the bounds can multiply to one
        // beyond them. With a content scale of 0.5 an x of 120 becomes 60.
        data.x = boundedNumber(node.number("x") * m_info.contentScale);
        data.y = boundedNumber(node.number("y") * m_info.contentScale);
        // Skews are taken as they are and don't depend on the content scale. An absent scale is 1,
        // so the part keeps its size.
        data.skewX = node.number("kX");
        data.skewY = node.number("kY");
        data.scaleX = node.number("cX", 1);
        data.scaleY = node.number("cY", 1);
    }

    StrongRef<CCDisplayData> readDisplayData(const Node &node) {
        // Null is passed to readBoneData, which then skips the display.
        const std::optional<int> type = node.displayType();
        if (!type)
            return nullptr;
        // The type picks the class of the record. Any number other than those for armatures and
        // particles ends as a sprite record.
        StrongRef<CCDisplayData> display;
        if (type == kDisplayArmature) {
            display = make<CCArmatureDisplayData>().get();
            display->displayName = node.displayName();
        } else if (type == kDisplayParticle) {
            display = make<CCParticleDisplayData>().get();
            // Particles are named by a path, not by a bare name: basePath "hero/" and plist
            // "fire.plist" give "hero/fire.plist".
            display->displayName = m_info.basePath + node.text("plist");
        } else {
            auto sprite = make<CCSpriteDisplayData>();
            // A type that isn't known gets a sprite record with no name or skin from the file.
            if (type == kDisplaySprite) {
                sprite->displayName = node.displayName();
                if (const auto skin = node.skin())
                    readPlace(sprite->skinData, *skin);
            }
            display = sprite.get();
        }
        // Set from the file for all classes, so an unknown type keeps its own number although its
        // record is a sprite's.
        display->displayType = *type;
        return display;
    }

    StrongRef<CCAnimationData> readAnimationData(const Node &node) {
        auto animation = make<CCAnimationData>();
        animation->name = node.text("name");
        node.each("mov_data", [&](const Node &movement) { animation->addMovement(readMovementData(movement)); });
        return animation;
    }

    StrongRef<CCMovementData> readMovementData(const Node &node) {
        auto movement = make<CCMovementData>();
        movement->name = node.text("name");
        movement->duration = node.integer("dr");
        movement->durationTo = node.integer("to");
        movement->durationTween = node.integer("drTW");
        // A movement that says nothing about looping loops.
        movement->loop = node.flag("lp", true);
        movement->tweenEasing = node.integer("twE");
        movement->scale = node.movementScale();
        node.each("mov_bone_data",
                  [&](const Node &track) { movement->addMovementBoneData(readMovementBoneData(track)); });
        return movement;
    }

    StrongRef<CCMovementBoneData> readMovementBoneData(const Node &node) {
        auto track = make<CCMovementBoneData>();
        track->name = node.text("name");
        track->delay = node.number("dl");
        // Decides where frames stand in time. From 0.3 on each frame has its index in "fi"; before
        // that it has only a length, so the frames must be added in the order of the file and the
        // track closed at the end.
        const bool haveIndexes = m_info.dataVersion >= kVersionWithFrameIndexes;
        node.each("frame_data", [&](const Node &element) {
            const auto frame = readFrameData(element);
            if (haveIndexes)
                track->addFrameData(frame);
            else
                addFrameInTurn(*track, frame);
        });
        // Works on the whole track, so it waits until all frames are in, and it comes before the
        // closing frame so that it sees only frames from the file.
        if (m_info.dataVersion < kVersionWithPlainSkews)
            makeSkewsContinuous(*track);
        if (!haveIndexes)
            addClosingFrame(*track);
        return track;
    }

    StrongRef<CCFrameData> readFrameData(const Node &node) {
        auto frame = make<CCFrameData>();
        readBaseData(*frame, node);
        // Just one of the two fields is read, by the same limit as in readMovementBoneData; the
        // two tests must stay alike. An absent length counts as one frame.
        if (m_info.dataVersion < kVersionWithFrameIndexes)
            frame->duration = node.integer("dr", 1);
        else
            frame->frameIndex = node.integer("fi");
        frame->displayIndex = node.integer("dI");
        frame->isTween = node.flag("tweenFrame", true);
        frame->tweenEasing = node.integer("twE");
        // The parameters keep their order; one that is no number stays in the list as 0, so those
        // behind it don't shift.
        node.each("twEP", [&](const Node &parameter) { frame->easingParams.push_back(parameter.ownNumber()); });
        // Each half has its own default, so a frame may name the source factor alone and keep the
        // usual destination.
        frame->blendFunc.src = node.integer("bd_src", kBlendPremultiplied.src);
        frame->blendFunc.dst = node.integer("bd_dst", kBlendPremultiplied.dst);
        frame->event = node.text("evt");
        return frame;
    }

    StrongRef<CCTextureData> readTextureData(const Node &node) {
        auto texture = make<CCTextureData>();
        texture->name = node.text("name");
        texture->width = node.number("width");
        texture->height = node.number("height");
        // The default depends on the form: 0 in JSON and 0.5, the middle, in binary files.
        texture->pivotX = node.number("pX", Node::kAbsentPivot);
        texture->pivotY = node.number("pY", Node::kAbsentPivot);
        node.each("contour_data", [&](const Node &contour) { texture->addContourData(readContourData(contour)); });
        return texture;
    }

    StrongRef<CCContourData> readContourData(const Node &node) {
        auto contour = make<CCContourData>();
        node.each("vertex", [&](const Node &vertex) { contour->addVertex(vertex.vertex()); });
        // Points listed as a, b, c end as c, b, a, which turns the winding round. The XML reader
        // gets the same turn by negating y.
        std::ranges::reverse(contour->vertexList);
        return contour;
    }

    DataInfo &m_info;
    // Shared with the main thread while a file is read in the background; the manager's own lock
    // guards each addition.
    CCArmatureDataManager &m_manager = *CCArmatureDataManager::sharedArmatureDataManager();
};

} // namespace

// The groups are read in one order, wherever they stand in the file.
void CCDataReaderHelper::addDataFromJson(std::span<const unsigned char> file, DataInfo &info) {
    rapidjson::Document document;
    // A text that can't be parsed leaves here, before anything is added or the info is changed.
    if (!DictionaryHelper::parse({reinterpret_cast<const char *>(file.data()), file.size()}, document))
        return;
    const JsonNode root(document);
    TreeReader<JsonNode> reader(info);
    // Read before the armatures and animations, because readPlace multiplies every position by it.
    info.contentScale = root.number("content_scale", 1);
    // Armatures come before animations because they set dataVersion, which tells how key frames
    // are to be read. A file without armatures keeps 0 and is read by the oldest rules.
    root.each("armature_data", [&](const JsonNode &armature) { reader.addArmatureData(armature); });
    root.each("animation_data", [&](const JsonNode &animation) { reader.addAnimationData(animation); });
    root.each("texture_data", [&](const JsonNode &texture) { reader.addTextureData(texture); });
    // The walk can't be broken off, so this flag stands in for that: after the first element that
    // is no string, the && skips all the others.
    bool more = true;
    root.each("config_file_path", [&](const JsonNode &sheet) { more = more && reader.addSpriteSheet(sheet); });
}

// The groups are read as they stand in the file: a content scale holds for what comes behind it.
void CCDataReaderHelper::addDataFromBinary(std::span<const unsigned char> file, DataInfo &info) {
    StudioLoader loader;
    // The root is looked at only if the buffer could be read; a root that is no object has no
    // named groups to go through.
    if (!loader.ReadStudioBinBuff(file) || loader.GetRootStudioNode()->GetType(loader) != StudioNodeType::object)
        return;
    TreeReader<BinaryNode> reader(info);
    info.contentScale = 1;
    // One pass over the root's children, so each group meets the info as the groups before it left
    // it.
    BinaryNode(loader, *loader.GetRootStudioNode()).eachChild([&](const BinaryNode &member) {
        // Content scale first and armatures next is what gives animations their proper scale and
        // version. An armature in front of the scale is read with 1, an animation in front of all
        // armatures with version 0. Other keys are passed over.
        const std::string_view key = member.key();
        if (key == "content_scale")
            info.contentScale = member.ownNumber();
        else if (key == "armature_data")
            member.eachChild([&](const BinaryNode &armature) { reader.addArmatureData(armature); });
        else if (key == "animation_data")
            member.eachChild([&](const BinaryNode &animation) { reader.addAnimationData(animation); });
        else if (key == "texture_data")
            member.eachChild([&](const BinaryNode &texture) { reader.addTextureData(texture); });
        else if (key == "config_file_path")
            member.eachChild([&](const BinaryNode &sheet) { reader.addSpriteSheet(sheet); });
    });
}

} // namespace orvel2d::extension
