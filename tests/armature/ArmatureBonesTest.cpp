/*
 * Checks where bones end up, what becomes of them when they are re-parented, removed or replaced,
 * and the arithmetic of poses beneath all that. The fixture loads a three-bone figure and makes an
 * armature from it; its tests change bones and read their world positions through a helper that
 * updates the armature first. The last two tests need no armature: they take differences of poses
 * and turn poses into matrices and back.
 */
#include "extensions/Studio/Armature/colliders/CCTransformHelp.h"
#include "tests/armature/LoadedFigure.h"
#include "tests/armature/writeSheet.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>
#include <numbers>

using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;

namespace {

// Each bone is 10 from its parent, so at rest a, b and c stand at x 10, 20 and 30. The movement
// turns a by 90 degrees over 60 frames, while b and c have a single key each.
Figure chain() {
    return {.name = "chain",
            .bones = {{"a", "", 10, 0}, {"b", "a", 10, 0}, {"c", "b", 10, 0}},
            .movements = {{"turn", 61, {{"a", {{0}, {60, 0, 0, 90}}}, {"b", {{0}}}, {"c", {{0}}}}, 0, false}}};
}

class ArmatureBones : public testing::Test {
protected:
    CCPoint at(const char *bone) {
        // An update of no time makes the bones take in a changed position or parent without moving
        // the animation on. Rounding to hundredths lets the tests compare with exact numbers.
        m_armature->update(0);
        const CCBaseData &place = m_armature->getBone(bone)->getWorldInfo();
        return {std::round(place.x * 100) / 100, std::round(place.y * 100) / 100};
    }

    Stage m_stage{64, 64};
    // The order of these members matters: the armature is made from the loaded figure, and its
    // reference is dropped before the figure goes.
    LoadedFigure m_figure{chain()};
    StrongRef<CCArmature> m_armature = m_figure.make();
};

} // namespace

TEST_F(ArmatureBones, moveWithTheirParents) {
    EXPECT_EQ(at("c").x, 30);
    m_armature->getAnimation()->play("turn");
    for (int i = 0; i < 600; ++i) // b and c have long been still
        m_armature->update(1 / 60.0f);
    EXPECT_EQ(at("b").x, 10);
    EXPECT_EQ(at("c").y, -20);
    // The turned chain hangs straight down from (10, 0). The new position is added to b's own (10,
    // 0); a's clockwise turn takes the sum (10, 5) to (5, -10), so b stands at (15, -10). With b
    // turned as well, c lies 10 to its left, at (5, -10).
    m_armature->getBone("b")->setPosition(0, 5); // the game moves it on
    m_armature->getBone("b")->setRotation(90);
    EXPECT_EQ(at("b").x, 15);
    EXPECT_EQ(at("c").x, 5);
    EXPECT_EQ(at("c").y, -10);
}

TEST_F(ArmatureBones, changeParentsAndGo) {
    m_armature->changeBoneParent(m_armature->getBone("c"), "a");
    EXPECT_EQ(at("c").x, 20);
    // With a parent name that no bone has, c stands on its own, at its own 10.
    m_armature->changeBoneParent(m_armature->getBone("c"), "nobody");
    EXPECT_EQ(at("c").x, 10);
    m_armature->changeBoneParent(m_armature->getBone("c"), "b");
    // c hangs on a by way of b, so this would close a loop. That c stays at 30 shows the chain is
    // kept.
    m_armature->changeBoneParent(m_armature->getBone("a"), "c"); // which hangs on it
    EXPECT_EQ(at("c").x, 30);

    CCBone *extra = CCBone::create("extra");
    m_armature->addBone(extra, "c");
    extra->setPosition(7, 0);
    EXPECT_EQ(at("extra").x, 37);

    // Held here because b is looked at again after the armature has been let go.
    const StrongRef<CCBone> b = m_armature->getBone("b");
    m_armature->getAnimation()->play("turn");
    m_armature->removeBone(b, true);
    EXPECT_FALSE(m_armature->getBone("b"));
    // c can still be found in the armature, but neither it nor the bone below it has a parent now.
    EXPECT_FALSE(m_armature->getBone("c")->getParentBone());
    EXPECT_FALSE(extra->getParentBone());
    // The playing movement still has a track for b, which is gone.
    m_armature->update(0.5f);
    m_armature = nullptr;
    EXPECT_FALSE(b->getArmature());
}

TEST_F(ArmatureBones, areOthersInAnotherFigure) {
    const LoadedFigure other(
        {.name = "other", .bones = {{"a", "", 1, 0}}, .movements = {{"rest", 61, {{"a", {{0}, {60}}}}}}});
    const StrongRef<CCBone> old = m_armature->getBone("a");
    m_armature->getAnimation()->play("turn");
    // A second init replaces the bones instead of adding to them. Both figures have a bone "a",
    // told apart by its x: 10 before, 1 now.
    ASSERT_TRUE(m_armature->init("other"));
    EXPECT_EQ(m_armature->getBoneDic()->count(), 1u);
    EXPECT_EQ(m_armature->getChildrenCount(), 1u);
    m_armature->getAnimation()->play("rest");
    m_armature->update(0.5f);
    EXPECT_EQ(at("a").x, 1);
    EXPECT_FALSE(old->getArmature());
}

TEST_F(ArmatureBones, noteThatTheirBlendingHasChanged) {
    CCBone *bone = m_armature->getBone("a");
    EXPECT_FALSE(bone->isBlendDirty());
    bone->setBlendFunc(kBlendAdditive);
    EXPECT_TRUE(bone->isBlendDirty());
    bone->setBlendDirty(false);
    // Setting the same value again is no change, so the flag stays down.
    bone->setBlendFunc(kBlendAdditive);
    EXPECT_FALSE(bone->isBlendDirty());
}

TEST_F(ArmatureBones, carryOutlines) {
    const TemporaryFolder folder;
    writeSheet(folder, "sheet", {{"red.png", ccc3(220, 60, 50)}});
    const std::string file = folder.write("box.json", R"({"config_file_path": ["sheet.plist"],
        "texture_data": [{"name": "red", "pX": 0.5, "pY": 0.5, "contour_data": [{"vertex": [{"x": 4, "y": 0}, {"x": -4, "y": 3}]}]}],
        "armature_data": [{"name": "box", "version": 1.6, "bone_data": [{"name": "b", "x": 10, "display_data": [{"name": "red.png"}]}]}],
        "animation_data": [{"name": "box", "mov_data": [{"name": "m", "dr": 9, "mov_bone_data": [{"name": "b", "frame_data": [{"kX": 1.5707964, "kY": -1.5707964}]}]}]}]})");
    auto *manager = CCArmatureDataManager::sharedArmatureDataManager();
    manager->addArmatureFileInfo(file);
    CCArmature *box = CCArmature::create("box");
    box->setPosition(100, 0);
    box->getAnimation()->play("m");
    CCBone *bone = box->getBone("b");
    ASSERT_TRUE(bone->getColliderBodyList());
    std::vector<std::pair<float, float>> corners;
    // The corners include the armature's own position and come in the reverse order of the file.
    // The key turns (-4, 3) clockwise to (3, 4), which beside the bone at x 110 gives (113, 4);
    // (4, 0) becomes (110, -4).
    for (const CCContourVertex2 &vertex : bone->getColliderBodyList()->at(0).getCalculatedVertexList())
        corners.emplace_back(std::round(vertex.x), std::round(vertex.y));
    EXPECT_THAT(corners, ElementsAre(std::pair(113, 4), std::pair(110, -4)));

    // One of another's own
    CCColliderDetector *detector = CCColliderDetector::create(bone);
    EXPECT_EQ(detector->getBone(), bone);
    detector->setBone(m_armature->getBone("a"));
    EXPECT_EQ(detector->getBone(), m_armature->getBone("a"));
    CCContourData *contour = bone->getColliderBodyList()->at(0).getContourData();
    detector->addContourData(contour);
    detector->setActive(true);
    // A plain shift by (5, 5), so each corner is 5 off the contour's own.
    detector->updateTransform(CCAffineTransformMake(1, 0, 0, 1, 5, 5));
    EXPECT_EQ(detector->getColliderBodyList().at(0).getCalculatedVertexList().at(0).x, contour->vertexList.at(0).x + 5);

    // Index -1 shows nothing, and without a display there is no outline.
    bone->changeDisplayWithIndex(-1, false);
    EXPECT_FALSE(bone->getColliderBodyList());
    manager->removeArmatureFileInfo(file);
}

TEST(CCBaseData, subtract) {
    CCBaseData from, to, way;
    way.zOrder = 4;
    from.skewX = 0.1f;
    to.skewX = 6.2f;
    // The difference, 6.1, is more than half a turn. With true a whole turn is taken off, leaving
    // about -0.18, the short way round; with false it stays 6.1.
    way.subtract(from, to, true);
    EXPECT_FLOAT_EQ(way.skewX, 6.1f - 6.2831855f);
    way.subtract(from, to, false);
    EXPECT_FLOAT_EQ(way.skewX, 6.1f);
    // One extra turn is put on after the shortening: skewX comes back up to 6.1, and skewY, whose
    // own difference is 0, gets the turn with the opposite sign.
    to.tweenRotate = 1;
    way.subtract(from, to, true);
    EXPECT_FLOAT_EQ(way.skewX, 6.1f);
    EXPECT_FLOAT_EQ(way.skewY, -6.2831855f);
    EXPECT_EQ(way.zOrder, 4);
    EXPECT_EQ(way.a, 0);
    EXPECT_FALSE(way.useColorInfo);
    from.useColorInfo = true;
    from.a = 100;
    way.subtract(from, to, true);
    EXPECT_EQ(way.a, 155);
    from.useColorInfo = false; // once coloured, always coloured
    way.subtract(from, to, true);
    EXPECT_EQ(way.a, 155);
}

TEST(CCTransformHelp, turnsPosesIntoMatricesAndBack) {
    constexpr float kPi = std::numbers::pi_v<float>;
    for (const float skew : {0.0f, 0.5f, -1.2f, kPi / 2}) {
        CCBaseData pose, back;
        pose.x = 3;
        pose.scaleX = 2;
        pose.skewX = skew;
        // Opposite skews make a plain turn, the second pair a slant. At a quarter turn the cosine
        // of skewX all but vanishes, so the angle can't be had from a ratio with it below the
        // line.
        for (const float other : {-skew, skew + 0.3f}) {
            pose.skewY = other;
            CCTransformHelp::matrixToNode(CCTransformHelp::nodeToMatrix(pose), back);
            EXPECT_NEAR(back.skewX, pose.skewX, 1e-5f);
            EXPECT_NEAR(back.skewY, pose.skewY, 1e-5f);
            EXPECT_NEAR(back.scaleX, 2, 1e-5f);
            EXPECT_EQ(back.x, 3);
        }
    }
    CCBaseData node, parent;
    node.x = 15;
    parent.x = 10;
    CCTransformHelp::transformFromParent(node, parent);
    EXPECT_EQ(node.x, 5);
    // Concatenating adds member by member, so two scales of 1 give 2, and nodeSub takes the same
    // off again.
    CCTransformHelp::nodeConcat(node, parent);
    EXPECT_EQ(node.x, 15);
    EXPECT_EQ(node.scaleX, 2); // added too
    CCTransformHelp::nodeSub(node, parent);
    EXPECT_EQ(node.x, 5);
    EXPECT_EQ(node.scaleX, 1);
    // A scale of 0 leaves the parent's matrix without an inverse, and the node stays as it was.
    parent.scaleX = 0; // has no inside
    CCTransformHelp::transformFromParent(node, parent);
    EXPECT_EQ(node.x, 5);
}
