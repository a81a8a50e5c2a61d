/*
 * Feeds figures in JSON, XML and a binary layout to their decoders and checks the data that
 * arrives in the shared armature data manager. A small helper class decodes the bytes, gives
 * access to what came in, and takes it out of the manager when it goes, so that one test leaves
 * nothing for the next. One test plays the same figure from all three forms and compares the
 * poses. The rest cover the removal of whatever was added under one file's name, the kinds of
 * display data, and copying.
 */
#include "engine/base/CCAutoreleasePool.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "extensions/Studio/Armature/data/CCData.h"
#include "extensions/Studio/Armature/reader/CCSpriteFrameCacheHelper.h"
#include "tests/armature/LoadedFigure.h"
#include "tests/armature/writeSheet.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>
#include <numeric>

using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;

namespace {

using Decoder = void (*)(std::span<const unsigned char>, DataInfo &);

// What a file of one form brings in, until this goes.
class Contents {
public:
    // The decoder puts its data into the shared manager under the path "file", while the sheets it
    // names are collected in m_info. The base path is there to be seen in front of the particle
    // files.
    Contents(Decoder decoder, const std::string &bytes) {
        m_info.basePath = "figures/";
        decoder({reinterpret_cast<const unsigned char *>(bytes.data()), bytes.size()}, m_info);
    }
    // A copy would take the same file's data out of the manager a second time.
    Contents(const Contents &) = delete;
    ~Contents() { manager().removeArmatureFileInfo(m_info.filePath); }

    const std::vector<std::string> &sheets() const { return m_info.spriteSheets; }
    // The look-ups go through pointers that aren't checked, so a test's file must have an armature
    // and an animation "a". The references stand for data in the manager and are meant for use
    // while this object lives.
    const CCBoneData &bone(const char *name) const { return *manager().getArmatureData("a")->getBoneData(name); }
    const CCMovementData &movement(const char *name) const {
        return *manager().getAnimationData("a")->getMovement(name);
    }
    const std::vector<StrongRef<CCFrameData>> &frames(const char *bone) const {
        return movement("m").getMovementBoneData(bone)->frameList;
    }
    StrongRef<CCTextureData> texture() const { return manager().getTextureData("t"); }

private:
    static CCArmatureDataManager &manager() { return *CCArmatureDataManager::sharedArmatureDataManager(); }

    DataInfo m_info{.filePath = "file", .basePath = {}, .spriteSheets = {}};
};

std::vector<int> indexesOf(const std::vector<StrongRef<CCFrameData>> &frames) {
    std::vector<int> indexes;
    for (const CCFrameData *frame : frames)
        indexes.push_back(frame->frameIndex);
    return indexes;
}

// Takes the first outline alone; at() throws if the texture has none.
std::vector<std::pair<float, float>> cornersOf(const CCTextureData &texture) {
    std::vector<std::pair<float, float>> corners;
    for (const CCContourVertex2 &vertex : texture.contourDataList.at(0)->vertexList)
        corners.emplace_back(vertex.x, vertex.y);
    return corners;
}

} // namespace

TEST(ArmatureFiles, jsonByVersion) {
    struct Version {
        const char *number;
        std::vector<int> frames;
        float firstSkew;
        int alpha;
    };
    // Version 0.2 counts its frames from the durations: the first key starts at 0, the second at
    // 3, and the repeated one at 3 + 2 = 5. Later versions take the index from "fi". Before 1.0
    // the first skew is moved by a whole turn, since from 3 to -3 is more than half a turn; it
    // becomes -3.28, close to the next key. The bone's colour counts from 1.1 on.
    const Version versions[] = {
        {"0.2", {0, 3, 5}, 3 - 6.2831853f, 255}, // key frames last, and the last one is repeated
        {"0.5", {4, 9}, 3 - 6.2831853f, 255},
        {"1.0", {4, 9}, 3, 255},
        {"1.1", {4, 9}, 3, 128},
    };
    for (const Version &version : versions) {
        SCOPED_TRACE(version.number);
        // The version is put in as a bare number, and the rest of the text is the same for each
        // round.
        const Contents file(
            &CCDataReaderHelper::addDataFromJson,
            R"({"armature_data": [{"name": "a", "version": )" + std::string(version.number) +
                R"(, "bone_data": [{"name": "b", "color": {"a": 128}}]}], "animation_data": [{"name": "a",
            "mov_data": [{"name": "m", "mov_bone_data": [{"name": "b", "frame_data":
            [{"fi": 4, "dr": 3, "kX": 3.0, "evt": "e"}, {"fi": 9, "dr": 2, "kX": -3.0}]}]}]}]})");
        EXPECT_EQ(indexesOf(file.frames("b")), version.frames);
        EXPECT_FLOAT_EQ(file.frames("b")[0]->skewX, version.firstSkew);
        EXPECT_EQ(file.frames("b").back()->event, "");
        EXPECT_EQ(file.bone("b").a, version.alpha);
        EXPECT_EQ(file.bone("b").useColorInfo, version.alpha != 255);
    }
}

TEST(ArmatureFiles, json) {
    // Holds wrong types, nulls and missing members among good ones, to show what each of them
    // turns into. The content scale stands at the very end and still applies to everything before
    // it.
    const Contents file(&CCDataReaderHelper::addDataFromJson, R"({
        "texture_data": [{"name": "t", "width": 40, "pY": 0.25, "contour_data": [{"vertex": [{}, {"x": 10}, {"x": 10, "y": 9}]}]}],
        "animation_data": [{"name": "a", "mov_data": [
            {"name": "m", "dr": 9, "sc": 2, "lp": false, "mov_bone_data": [{"name": "b", "dl": 0.25, "frame_data": [
                {"x": 1, "y": "far", "cX": null, "dI": 7.9, "twEP": [0.5, null, 1.5], "bd_src": 770}]}]},
            {"name": "n", "sc": 2}, 5]}],
        "armature_data": [{"name": "a", "version": 1.6, "bone_data": [{"name": "b", "x": 3, "y": -4, "z": 2, "display_data": [
            {"name": "hand.png", "skin_data": [{"x": 5, "kX": 0.5}]}, {"displayType": 1, "name": "other"},
            {"displayType": 2, "plist": "fire.plist"}, {"displayType": 7, "name": "unknown"}]}]}],
        "config_file_path": ["hero.plist", "monster", null, "late.plist"],
        "content_scale": 2})");
    // Places are multiplied by the content scale of 2, while the z order and, further down, angles
    // are not.
    const CCBoneData &bone = file.bone("b");
    EXPECT_EQ(bone.x, 6);
    EXPECT_EQ(bone.y, -8);
    EXPECT_EQ(bone.zOrder, 2);
    // The particle file gets the base path in front. A display of an unknown type stays in the
    // list with an empty name, so the indexes of the others don't shift.
    std::vector<std::pair<int, std::string>> displays;
    for (const CCDisplayData *display : bone.displayDataList)
        displays.emplace_back(display->displayType, display->displayName);
    EXPECT_THAT(displays, ElementsAre(std::pair(0, "hand.png"), std::pair(1, "other"),
                                      std::pair(2, "figures/fire.plist"), std::pair(7, "")));
    const auto &hand = static_cast<const CCSpriteDisplayData &>(*bone.displayDataList[0]);
    EXPECT_EQ(hand.skinData.x, 10);
    EXPECT_EQ(hand.skinData.skewX, 0.5f);

    const CCFrameData &frame = *file.frames("b").at(0);
    EXPECT_EQ(frame.x, 2);
    EXPECT_EQ(frame.y, 0); // no number
    // A null counts as a missing member: the scale falls back to 1, and the null among the easing
    // parameters becomes 0 but keeps its place.
    EXPECT_EQ(frame.scaleX, 1);
    EXPECT_EQ(frame.displayIndex, 7);
    EXPECT_THAT(frame.easingParams, ElementsAre(0.5f, 0, 1.5f));
    // Only the source factor is given, and the destination falls back to the one that belongs to
    // this blending.
    EXPECT_EQ(frame.blendFunc, kBlendNonPremultiplied);
    EXPECT_EQ(file.movement("m").scale, 2);
    EXPECT_FALSE(file.movement("m").loop);
    EXPECT_EQ(file.movement("m").getMovementBoneData("b")->delay, 0.25f);
    EXPECT_EQ(file.movement("n").scale, 1); // it has no length
    EXPECT_TRUE(file.movement("n").loop);

    // Neither the size of the texture nor its outline is multiplied by the content scale. The
    // outline comes out in reverse, so the empty vertex, read as (0, 0), is the last.
    EXPECT_EQ(file.texture()->width, 40);
    EXPECT_EQ(file.texture()->pivotX, 0);
    EXPECT_EQ(file.texture()->pivotY, 0.25f);
    EXPECT_THAT(cornersOf(*file.texture()), ElementsAre(std::pair(10, 9), std::pair(10, 0), std::pair(0, 0)));
    // The ending is cut off where there is one. The list stops at the null, so the sheet after it
    // isn't taken.
    EXPECT_THAT(file.sheets(), ElementsAre("hero", "monster"));
}

TEST(ArmatureFiles, xml) {
    // The animations stand before the armatures here, although the keys of "low" can't be worked
    // out without knowing its parent. Also in it are an animation and an armature that don't
    // belong to "a", and a track for a bone that "a" doesn't have.
    const auto document = [](const char *version, const char *track) {
        return std::string("<skeleton") + version + R"(>
            <TextureAtlas><SubTexture name="t" pX="10" pY="30" any2d_pX="20" any2d_pY="20" width="40" height="40">
                <con><con_vt x="0" y="0"/><con_vt x="10" y="5"/></con></SubTexture></TextureAtlas>
            <animations><animation name="nobody"><mov name="m"/></animation>
                <animation name="a"><mov name="m" dr="8" lp="0" twE="2"><b name="stranger"><f/></b>)" +
               track + R"(</mov></animation></animations>
            <armatures><armature/><armature name="a"><b name="top" z="3"><d name="s.png"/><d isArmature="1" name="o"/></b>
                <b name="low" parent="top"/></armature></armatures></skeleton>)";
    };
    // The child's track comes before its parent's, and the parent has a second track, which must
    // not replace the first: its x of 99 turns up nowhere.
    const std::string frames = R"(
        <b name="low" sc="0.5" dl="3"><f x="15" dr="2"/><f x="15" dr="2"/><f x="15" dr="2"/><f x="15" dr="2"/></b>
        <b name="top" dl="0.5"><f x="10" y="20" any2d_x="1" any2d_y="2" dr="4" evt="e" bd="8" twE="NaN"/>
            <f x="12" kX="90" kY="90" dr="4" bd="3" twE="5"><colorTransform a="0" aM="100" r="0" rM="50" gM="0" g="7"/></f></b>
        <b name="top"><f x="99"/></b>)";
    {
        // Both files of this test go by the same path, so the first has to leave the manager, at
        // the end of this block, before the second comes in.
        const Contents file(&CCDataReaderHelper::addDataFromXml, document(R"( version="1.5")", frames.c_str()));
        const auto &top = file.frames("top"), &low = file.frames("low");
        // Two keys of 4 frames start at 0 and 4, and the last one is repeated at 8, the end of the
        // movement.
        EXPECT_EQ(indexesOf(top), std::vector({0, 4, 8}));
        EXPECT_EQ(top[0]->x, 10);
        // Heights point down in these files, so y changes its sign, and so does kY.
        EXPECT_EQ(top[0]->y, -20);
        EXPECT_EQ(top[0]->blendFunc, kBlendAdditive);
        // "NaN" as the easing is read as 0.
        EXPECT_EQ(top[0]->tweenEasing, 0);
        EXPECT_FLOAT_EQ(top[1]->skewX, 1.5707964f);
        EXPECT_FLOAT_EQ(top[1]->skewY, -1.5707964f);
        EXPECT_EQ(top[1]->blendFunc, (ccBlendFunc{774, 771}));
        EXPECT_EQ(top[1]->tweenEasing, 5);
        // Percentages are multiplied by 2.54 and the offsets added: red 50 gives 127, green 0 plus
        // 7 gives 7. Blue has no attributes and counts as 100 percent, which is 254.
        EXPECT_EQ(top[1]->getColor(), ccc4(127, 7, 254, 254));
        EXPECT_EQ(top[2]->x, 12); // the last one again, without its event
        EXPECT_EQ(indexesOf(low), std::vector({0, 2, 4, 6, 8}));
        // At frame 2 the parent's first key still holds, at (10, -20) and not turned, so (15, 0)
        // lies at (5, 20) from it. The parent isn't taken between its keys. From frame 4 its
        // second key holds, at (12, 0) and turned by 90 degrees, which makes (3, 0) into (0, 3).
        EXPECT_FLOAT_EQ(low[1]->x, 5); // beside the parent as it stands at the time
        EXPECT_FLOAT_EQ(low[1]->y, 20);
        EXPECT_NEAR(low[2]->x, 0, 1e-5f);
        EXPECT_FLOAT_EQ(low[2]->y, 3);
        // The easing 2 of the file is turned into 3.
        EXPECT_EQ(file.movement("m").tweenEasing, 3);
        EXPECT_FALSE(file.movement("m").loop);
        // The delay is the file's number less 1, so 3 becomes 2 and 0.5 becomes -0.5.
        EXPECT_EQ(file.movement("m").getMovementBoneData("low")->delay, 2);
        EXPECT_EQ(file.movement("m").getMovementBoneData("low")->scale, 0.5f);
        EXPECT_EQ(file.movement("m").getMovementBoneData("top")->delay, -0.5f);
        EXPECT_FALSE(file.movement("m").getMovementBoneData("stranger"));
        EXPECT_EQ(file.bone("top").zOrder, 3);
        EXPECT_EQ(file.bone("top").displayDataList[1]->displayType, kDisplayArmature);
        // Pivots are given in points from the top left: 10 / 40 across, and 40 - 30 = 10 of 40
        // from below.
        EXPECT_EQ(file.texture()->pivotX, 0.25f);
        EXPECT_EQ(file.texture()->pivotY, 0.25f);
        // Only the heights change here; the order of the corners stays that of the file, unlike in
        // JSON.
        EXPECT_THAT(cornersOf(*file.texture()), ElementsAre(std::pair(0, 0), std::pair(10, -5)));
    }
    // From the same text, version 2.0 takes the attributes that begin with any2d_: x 1 instead of
    // 10, and a pivot of 20 / 40.
    const Contents file(&CCDataReaderHelper::addDataFromXml, document(R"( version="2.0")", frames.c_str()));
    EXPECT_EQ(file.frames("top")[0]->x, 1);
    EXPECT_EQ(file.frames("top")[0]->y, -2);
    EXPECT_EQ(file.texture()->pivotX, 0.5f);
}

// Some members are known by their place alone, whatever their key.
TEST(ArmatureFiles, binary) {
    // The test's file is written as JSON for easy reading and then laid out in the binary form,
    // which keeps the order of the members.
    const auto fileOf = [](const char *json) {
        rapidjson::Document document;
        document.Parse(json);
        return BinaryLayoutFile(document).bytes();
    };
    // An armature's version, name and bones are its second, third and fourth members, whatever
    // they are called. The second armature has too few members to be read that way.
    const Contents file(&CCDataReaderHelper::addDataFromBinary, fileOf(R"({
        "armature_data": [{"one": 0, "two": 1.2, "three": "a", "four": [
            {"name": "b", "x": 3, "color": {"p": 10, "q": 20, "r": 30, "s": 40}, "display_data": [
                {"n": "sword", "displayType": 1}, {"n": "shield", "displaytype": 1},
                {"n": "hand.png", "displayType": 0, "s": [{"x": 5, "cX": 2}]}, {"plist": "fire.plist", "displayType": 2}]}]},
            {"name": "short"}],
        "content_scale": 2,
        "texture_data": [{"name": "t", "width": 40, "contour_data": [{"vertex": [{"a": 0, "b": 0}, {"a": 10, "b": 0}, {"a": 10, "b": 9}, {"a": 1}]}]}],
        "animation_data": [{"name": "a", "mov_data": [{"name": "m", "sc": 2, "lp": "true", "mov_bone_data": [
            {"name": "b", "frame_data": [{"fi": 4, "x": 3, "tweenFrame": false, "twEP": [0.5, 1.5]}]}]}]}],
        "config_file_path": ["hero.plist", "monster"]})"));
    const CCBoneData &bone = file.bone("b");
    EXPECT_EQ(bone.x, 3); // the scale came later
    // The four members of a colour are alpha, red, green and blue in this order, so 10 is the
    // alpha.
    EXPECT_EQ(bone.getColor(), ccc4(20, 30, 40, 10));
    // One of the four is left out: the shield, whose "displaytype" isn't spelled as in the others.
    ASSERT_EQ(bone.displayDataList.size(), 3u);
    EXPECT_EQ(bone.displayDataList[0]->displayName, "sword");
    EXPECT_EQ(static_cast<const CCSpriteDisplayData &>(*bone.displayDataList[1]).skinData.scaleX, 2);
    EXPECT_EQ(bone.displayDataList[2]->displayName, "figures/fire.plist");
    const CCFrameData &frame = *file.frames("b").at(0);
    EXPECT_EQ(frame.frameIndex, 4);
    // The animations stand behind the content scale in this file, so their places are doubled,
    // unlike the bone's.
    EXPECT_EQ(frame.x, 6);
    EXPECT_FALSE(frame.isTween);
    EXPECT_THAT(frame.easingParams, ElementsAre(0.5f, 1.5f));
    EXPECT_EQ(file.movement("m").scale, 2); // without a length too
    // The string "true" doesn't make the movement loop.
    EXPECT_FALSE(file.movement("m").loop);
    // A missing pivot is the middle here, where it is 0 in JSON.
    EXPECT_EQ(file.texture()->pivotX, 0.5f);
    // The reverse order as in JSON. The vertex with a single member is read as (0, 0) and comes
    // first.
    EXPECT_THAT(cornersOf(*file.texture()),
                ElementsAre(std::pair(0, 0), std::pair(10, 9), std::pair(10, 0), std::pair(0, 0)));
    EXPECT_THAT(file.sheets(), ElementsAre("hero", "monster"));
}

// One figure, told in each of the forms, stands alike at all times, whatever its easing.
TEST(ArmatureFiles, allFormsGiveTheSamePoses) {
    Stage stage(64, 64);
    std::vector<int> easings(31);
    std::iota(easings.begin(), easings.end(), 0);
    // Besides 0 to 30 come -1, which takes its curve from parameters, and two numbers outside that
    // range.
    easings.insert(easings.end(), {-1, 31, 10000});
    for (const int easing : easings) {
        SCOPED_TRACE(easing);
        const std::string curve = easing == -1 ? R"(, "twEP": [0, 0, 0.2, 0.1, 0.7, 1.3, 1, 1])" : "";
        // All three bones have their keys at the same frames. XML keys are reckoned against the
        // parent's key and not against its pose in between, so a child's key at another frame
        // would come out differently there.
        const Figure figure{
            .name = "a",
            .bones = {{"body", "", 10, 20}, {"arm", "body", 5, 3}, {"hand", "arm", 0, -8}},
            .movements = {
                {"m",
                 31,
                 {{"body", {{0, 0, 0, 0, {}, easing, 0, curve}, {15, 10, 4, -30, {}, easing, 0, curve}, {30}}},
                  {"arm", {{0, 0, 0, 0, {}, easing, 0, curve}, {15, 0, 0, 90}, {30, 2, 2, 150}}},
                  {"hand", {{0, 1, 1}, {15, 0, 0, 20, {}, easing, 0, curve}, {30}}}},
                 3}}};
        const auto posesIn = [&](Decoder decoder, const std::string &file) {
            const Contents contents(decoder, file);
            CCArmature *armature = CCArmature::create("a");
            armature->getAnimation()->play("m");
            std::vector<float> poses;
            // Samples 45 frames, which is past the 31 of the movement, so what follows its end is
            // compared as well. Each sample is the whole matrix of each bone.
            for (int frame = 0; frame < 45; ++frame) {
                for (const char *bone : {"body", "arm", "hand"}) {
                    const CCAffineTransform t = armature->getBone(bone)->getNodeToArmatureTransform();
                    poses.insert(poses.end(), {t.a, t.b, t.c, t.d, t.tx, t.ty});
                }
                armature->update(1 / 60.0f);
            }
            return poses;
        };
        const std::vector<float> poses = posesIn(&CCDataReaderHelper::addDataFromJson, figure.json());
        // Binary files have to match to the last bit. XML files hold degrees and places that
        // aren't relative to the parent, and working these back costs a little precision, hence
        // the tolerance.
        EXPECT_EQ(posesIn(&CCDataReaderHelper::addDataFromBinary, figure.binary()), poses);
        // 2 is left out because the XML decoder reads it as 3, as the xml test shows.
        if (easing != 2 && easing != -1) // which XML files can't tell
            EXPECT_THAT(posesIn(&CCDataReaderHelper::addDataFromXml, figure.xml()),
                        testing::Pointwise(testing::FloatNear(2e-3f), poses));
    }
}

TEST(ArmatureFiles, whatEachBroughtInGoesWithIt) {
    const Stage stage;
    const TemporaryFolder folder;
    writeSheet(folder, "sheet", {{"red.png", ccc3(220, 60, 50)}});
    const std::string sheet = folder.path() + "sheet.plist", picture = folder.path() + "sheet.png";
    auto *manager = CCArmatureDataManager::sharedArmatureDataManager();
    // Opens the record under which the following calls note what they bring in. The removal
    // further down goes by this record.
    manager->addRelativeData("mine");
    manager->addArmatureData("a", CCArmatureData::create(), "mine");
    manager->addAnimationData("a", CCAnimationData::create(), "mine");
    manager->addSpriteFrameFromFile(sheet, picture, "mine");
    manager->addRelativeData("mine"); // it has one, which stays
    EXPECT_THAT(manager->getRelativeData("mine").armatures, ElementsAre("a"));
    EXPECT_THAT(manager->getRelativeData("mine").plistFiles, ElementsAre(sheet));
    CCSpriteFrameCache &frames = *CCSpriteFrameCache::sharedSpriteFrameCache();
    EXPECT_TRUE(frames.spriteFrameByName("red.png"));

    manager->removeArmatureFileInfo("mine");
    EXPECT_FALSE(manager->getArmatureData("a"));
    EXPECT_FALSE(manager->getAnimationData("a"));
    EXPECT_FALSE(frames.spriteFrameByName("red.png"));

    // Loads the same sheet again, which works only if the removal has also made the helper forget
    // that it had the sheet.
    CCSpriteFrameCacheHelper::sharedSpriteFrameCacheHelper()->addSpriteFrameFromFile(sheet.c_str(), picture.c_str());
    EXPECT_TRUE(frames.spriteFrameByName("red.png"));
    // This time the sheet was added under no file's name, so it has to be taken out by hand.
    frames.removeSpriteFramesFromFile(sheet.c_str());
}

TEST(ArmatureData, isMadeByKind) {
    // The create() calls below return objects that belong to an autorelease pool, and there is no
    // stage in this test, so it brings its own.
    const CCThreadAutoreleasePool pool;
    const std::pair<CCDisplayData *, DisplayType> displays[] = {
        {CCDisplayData::create(), kDisplayOther},
        {CCSpriteDisplayData::create(), kDisplaySprite},
        {CCArmatureDisplayData::create(), kDisplayArmature},
        {CCParticleDisplayData::create(), kDisplayParticle},
    };
    for (const auto &[display, type] : displays)
        EXPECT_EQ(display->displayType, type);
}

TEST(ArmatureData, copiesWhatBothKindsHave) {
    CCFrameData frame, other;
    other.x = 5;
    other.displayIndex = 2;
    other.easingParams = {1, 2};
    other.frameIndex = 7;
    other.event = "hit";
    // Copying goes through the base type, as in code that doesn't know which kind it holds. What
    // both sides have is copied, including the display index and easing that frames add. The
    // frame's index and event say when it happens and are left alone.
    CCBaseData &pose = frame;
    pose.copy(other);
    EXPECT_EQ(frame.x, 5);
    EXPECT_EQ(frame.displayIndex, 2);
    EXPECT_EQ(frame.easingParams.size(), 2u);
    EXPECT_EQ(frame.frameIndex, 0);
    EXPECT_EQ(frame.event, "");
    // A plain pose has no display index to give, so the base members are overwritten and the
    // frame's 2 stays.
    pose.copy(CCBaseData());
    EXPECT_EQ(frame.x, 0);
    EXPECT_EQ(frame.displayIndex, 2);

    CCSpriteDisplayData sprite, otherSprite;
    otherSprite.displayName = "arm.png";
    otherSprite.skinData.x = 5;
    CCDisplayData &display = sprite;
    display.copy(otherSprite);
    EXPECT_EQ(sprite.skinData.x, 5);
    // In the same way the name is emptied by a plain display, while the skin, which that one
    // lacks, keeps its x.
    display.copy(CCDisplayData());
    EXPECT_EQ(sprite.displayName, "");
    EXPECT_EQ(sprite.skinData.x, 5);
}

TEST(CCData, keepsACopy) {
    unsigned char bytes[] = {1, 0, 2};
    const auto data = StrongRef<CCData>::adopt(new CCData(bytes, sizeof(bytes)));
    // Changed after the object was made, so a kept pointer would show 9 here instead of 1.
    bytes[0] = 9;
    EXPECT_THAT(std::span(data->getBytes(), data->getSize()), ElementsAre(1, 0, 2));
    EXPECT_EQ(StrongRef<CCData>::adopt(new CCData(nullptr, 0))->getSize(), 0u);
}
