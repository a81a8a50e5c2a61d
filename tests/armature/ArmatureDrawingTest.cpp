/*
 * Draws armatures on a stage and checks single pixels and the number of draw calls. The fixture
 * writes two sprite sheets to a temporary folder and loads their frames, and its helpers show a
 * figure at a fixed place, read pixels beside that place and count the calls of one frame. Most
 * tests describe a figure in code, play a movement for a number of frames and compare colours at
 * points worked out from the squares' positions; a few look at opacity, nesting or the links
 * between nodes instead.
 */
#include "engine/base/CCArray.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCScene.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "engine/rendering/ccGLStateCache.h"
#include "extensions/Studio/Armature/displays/CCSkin.h"
#include "tests/armature/LoadedFigure.h"
#include "tests/armature/writeSheet.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>
#include <list>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

constexpr ccColor3B kRed = ccc3(220, 60, 50), kGreen = ccc3(60, 180, 80), kBlue = ccc3(60, 100, 230);

class ArmatureDrawing : public testing::Test {
protected:
    ArmatureDrawing() {
        // White gets a sheet of its own, so it has another texture than the three colours. The
        // test of the draw calls depends on this.
        writeSheet(m_folder, "colors", {{"red.png", kRed}, {"green.png", kGreen}, {"blue.png", kBlue}});
        writeSheet(m_folder, "others", {{"white.png", ccWHITE}});
        for (const char *sheet : {"colors", "others"})
            CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(
                (m_folder.path() + sheet + ".plist").c_str());
    }

    CCArmature *show(const LoadedFigure &figure) {
        CCArmature *armature = figure.make();
        armature->setPosition(kPlace);
        m_stage.show(armature);
        return armature;
    }
    // Beside the armature's place
    ccColor3B at(float x, float y) const { return m_stage.pixel(kPlace.x + x, kPlace.y + y); }
    unsigned drawCalls() {
        // The counter is global and goes on from frame to frame, so it is set back first. A frame
        // of no time draws the pose as it stands.
        g_drawCalls = 0;
        m_stage.frame(0);
        return g_drawCalls;
    }

    static constexpr CCPoint kPlace{300, 300};
    Stage m_stage;
    TemporaryFolder m_folder;
};

// Gives each bone two equal keys, at frames 0 and 10, so the figure plays a movement but keeps its
// pose.
Figure::Movement still(const std::vector<Figure::Bone> &bones) {
    Figure::Movement movement{.name = "still", .duration = 11, .tracks = {}};
    for (const Figure::Bone &bone : bones)
        movement.tracks.push_back({bone.name, {{0}, {10}}});
    return movement;
}

// Of 20 points, on its lower left corner.
CCLayerColor *yellowSquare() {
    CCLayerColor *square = CCLayerColor::create();
    square->setColor(ccc3(255, 255, 0));
    square->setOpacity(255);
    square->setContentSize(CCSize(20, 20));
    return square;
}

} // namespace

// Squares of 32 points: the blue one hangs on the red one, the green one lies behind both.
TEST_F(ArmatureDrawing, showsBonesWhereTheyAre) {
    // The last number of a key picks the display: at frame 20 the red bone changes to its second
    // picture, white, and the green one, with -1, shows nothing.
    const LoadedFigure figure({.name = "squares",
                               .bones = {{"red", "", 0, 0, {"red.png", "white"}, 2},
                                         {"green", "", 20, 0, {"green.png"}, 1},
                                         {"blue", "red", 0, 40, {"blue.png"}, 5}},
                               .movements = {{"turn",
                                              21,
                                              {{"red", {{0}, {10, 0, 0, 90}, {20, 0, 0, 90, {}, 0, 1}}},
                                               {"green", {{0}, {10}, {20, 0, 0, 0, {}, 0, -1}}},
                                               {"blue", {{0}, {20, 0, -20}}}},
                                              0,
                                              false}}});
    CCArmature *armature = show(figure);
    armature->getAnimation()->play("turn");
    m_stage.frame(0);
    // Red covers -16 to 16 and green 4 to 36, so both hold the point at 14, where red wins by its
    // higher z order. Blue starts at a height of 24, which leaves a gap above red at 20.
    EXPECT_EQ(at(14, 0), kRed);
    EXPECT_EQ(at(30, 0), kGreen);
    EXPECT_EQ(at(0, 40), kBlue);
    EXPECT_EQ(at(0, 20), ccBLACK);
    // By frame 10 blue has come from 40 to 30 away from red, and red's quarter turn has swung it
    // to (30, 0), in front of green.
    m_stage.frames(10);
    EXPECT_EQ(at(30, 10), kBlue); // turned to the right, and half the way nearer
    EXPECT_EQ(at(0, 40), ccBLACK);
    // That makes 25 frames in all. The last key is at 20 and the movement doesn't loop, so the end
    // pose is held.
    m_stage.frames(15);
    EXPECT_EQ(at(-10, 0), ccWHITE); // now another picture
    EXPECT_EQ(at(10, 0), kBlue);
    EXPECT_EQ(at(36, 0), ccBLACK); // nobody lies behind any more

    // Nothing moves when the armature is given another anchor point but the whole of it.
    const CCSize size = armature->getContentSize();
    EXPECT_NEAR(size.width, 52, 0.1f);
    EXPECT_NEAR(size.height, 72, 0.1f);
    EXPECT_NEAR(armature->getOffsetOriginPoint().x, 10, 0.1f);
    EXPECT_NEAR(armature->getOffsetOriginPoint().y, 20, 0.1f);
    // Now the lower left corner of that box lies on the armature's place, so the red bone's middle
    // moves to (16, 16). The point 10 to its left is clear of the blue square, which begins 4 to
    // its right.
    armature->setAnchorPoint(CCPointZero);
    m_stage.frame();
    EXPECT_EQ(at(16 - 10, 16), ccWHITE);
}

// Pictures of one texture go out together, as far as nothing comes between them.
TEST_F(ArmatureDrawing, drawsInAFewCalls) {
    const std::vector<Figure::Bone> bones = {{"a", "", 0, 0, {"red.png"}},    {"b", "", 40, 0, {"green.png"}},
                                             {"c", "", 80, 0, {"white.png"}}, {"d", "", 120, 0, {"blue.png"}},
                                             {"e", "", 160, 0, {"red.png"}},  {"f", "", 200, 0, {"green.png"}}};
    const LoadedFigure figure({.name = "row", .bones = bones, .movements = {still(bones)}});
    CCArmature *armature = show(figure);
    // Three runs of one texture: a and b, then c from the other sheet, then d, e and f.
    const unsigned others = drawCalls() - 3;
    EXPECT_EQ(others, 0u);
    // Without c nothing parts the two runs, and all five pictures go out in one call.
    armature->getBone("c")->changeDisplayWithIndex(-1, true);
    EXPECT_EQ(drawCalls(), 1u);
    // A change of blending parts a run just as a change of texture does: a and b make one call, d,
    // e and f another.
    armature->getBone("a")->setBlendFunc(kBlendAdditive);
    armature->getBone("b")->setBlendFunc(kBlendAdditive);
    EXPECT_EQ(drawCalls(), 2u);

    // Any other child is drawn in its turn.
    CCLayerColor *layer = yellowSquare();
    // The square covers 155 to 175, on top of e, whose picture reaches from 144 to 176. It has the
    // same z order as the bones but was added later, so it is drawn after them and costs a call of
    // its own.
    layer->setPosition(CCPoint(155, -10));
    armature->addChild(layer, 0);
    EXPECT_EQ(drawCalls(), 3u);
    EXPECT_EQ(at(165, 0), ccc3(255, 255, 0));
    EXPECT_EQ(at(200, 0), kGreen);
    armature->setVisible(false);
    EXPECT_EQ(drawCalls(), 0u);
}

TEST_F(ArmatureDrawing, tintsWithItsKeyFrames) {
    const std::string half = R"(, "color": {"a": 255, "r": 128, "g": 255, "b": 255})";
    const std::string faint = R"(, "color": {"a": 0, "r": 128, "g": 255, "b": 255})";
    const LoadedFigure figure(
        {.name = "lamp",
         .bones = {{"light", "", 0, 0, {"white.png"}}},
         .movements = {
             {"fade", 21, {{"light", {{0, 0, 0, 0, {}, 0, 0, half}, {20, 0, 0, 0, {}, 0, 0, faint}}}}, 0, false}}});
    CCArmature *armature = show(figure);
    armature->getAnimation()->play("fade");
    m_stage.frame(0);
    EXPECT_EQ(at(0, 0), ccc3(128, 255, 255));
    // The armature's colour multiplies the one from the key: red stays 128 times 255 / 255, green
    // becomes 255 times 128 / 255, and blue 0.
    armature->setColor(ccc3(255, 128, 0));
    m_stage.frame(0);
    EXPECT_EQ(at(0, 0), ccc3(128, 128, 0));
    armature->setColor(ccWHITE);
    m_stage.frames(10);
    // Alpha falls by 12.75 a frame over 20 frames, so after 10 about half of the white is left on
    // black. The tolerance of 14 allows for little more than one frame.
    EXPECT_NEAR(at(0, 0).g, 128, 14);
    m_stage.frames(20);
    EXPECT_EQ(at(0, 0), ccBLACK);
}

// They follow the bone, but don't turn with it.
TEST_F(ArmatureDrawing, showsParticles) {
    std::string list = "<?xml version=\"1.0\"?><plist version=\"1.0\"><dict>";
    // No speed is given, so the particles stay where they come out, within 10 points of the bone.
    // That is why the point 30 above it has to be black.
    for (const auto &[key, value] :
         std::initializer_list<std::pair<const char *, const char *>>{{"maxParticles", "10"},
                                                                      {"particleLifespan", "9"},
                                                                      {"duration", "-1"},
                                                                      {"startColorRed", "1"},
                                                                      {"startColorAlpha", "1"},
                                                                      {"finishColorRed", "1"},
                                                                      {"finishColorAlpha", "1"},
                                                                      {"startParticleSize", "20"},
                                                                      {"finishParticleSize", "20"},
                                                                      {"blendFuncSource", "1"},
                                                                      {"textureFileName", "others.png"}})
        list += std::string("<key>") + key + "</key><string>" + value + "</string>";
    const std::string file = m_folder.write("sparks.plist", list + "</dict></plist>");
    const std::vector<Figure::Bone> bones = {{"hand", "", 0, 50, {"particles:" + file}}};
    const LoadedFigure figure({.name = "juggler", .bones = bones, .movements = {still(bones)}});
    CCArmature *armature = show(figure);
    // Particles come out over time, so the stage runs for a while before the pixels are read.
    m_stage.frames(90);
    EXPECT_EQ(at(0, 50), ccc3(255, 0, 0));
    EXPECT_EQ(at(0, 80), ccBLACK);
    // The node is held so that it can still be asked for its parent once the armature has left the
    // stage.
    const StrongRef<CCNode> particles = armature->getBone("hand")->getDisplayRenderNode();
    armature->removeFromParent();
    m_stage.frame();
    EXPECT_FALSE(particles->getParent());

    // Dropped in the frame of its making, an armature goes before its bones.
    StrongRef<CCArmature> brief = figure.make();
    // This keeps the bone, and with it the display, beyond the armature that owned it.
    const StrongRef<CCBone> hand = brief->getBone("hand");
    brief = nullptr;
    m_stage.frame();
    EXPECT_FALSE(hand->getDisplayRenderNode()->getParent());
}

TEST_F(ArmatureDrawing, aFirstMovementWithoutColoursDropsTheTintOfTheFirstPose) {
    const Figure::Key faint{.frame = 0, .more = R"(, "color": {"a": 16, "r": 255, "g": 255, "b": 255})"};
    const LoadedFigure figure({.name = "ghost",
                               .bones = {{"body", "", 0, 0, {"red.png"}}},
                               .movements = {{"appear", 2, {{"body", {faint}}}}, {"stand", 2, {{"body", {{0}}}}}}});
    const auto armature = figure.make();
    // This movement's key has no colour that could write over the alpha of 16, so full opacity has
    // to come from the change of movement itself.
    armature->getAnimation()->play("stand");
    EXPECT_EQ(static_cast<CCSkin *>(armature->getBone("body")->getDisplayRenderNode())->getOpacity(), 255);
}

TEST_F(ArmatureDrawing, nestsOnlySoDeep) {
    std::list<LoadedFigure> dolls;
    // Each doll shows the next one and the last shows the first, so making one would go on without
    // end if nothing stopped it. The ring is longer than the expected depth, so no doll has come
    // round again when the nesting stops. A std::list leaves its elements where they are as it
    // grows.
    for (int i = 0; i < 12; ++i) {
        const std::vector<Figure::Bone> bones = {{"in", "", 0, 0, {"armature:doll" + std::to_string((i + 1) % 12)}}};
        dolls.emplace_back(Figure{.name = "doll" + std::to_string(i), .bones = bones, .movements = {still(bones)}});
    }
    const auto outermost = dolls.front().make();
    int depth = 0;
    // Counts the outermost doll too, so 8 means seven nested ones. The bone of the eighth has no
    // child armature, which ends the loop.
    for (const CCArmature *doll = outermost; doll; doll = doll->getBone("in")->getChildArmature())
        ++depth;
    EXPECT_EQ(depth, 8);
}

// A bone can show what the game hangs on it, and another armature, which moves and is drawn with it.
TEST_F(ArmatureDrawing, showsOtherNodes) {
    const std::vector<Figure::Bone> spinner = {{"arm", "", 0, 0, {}}, {"tip", "arm", 30, 0, {"green.png"}}};
    const LoadedFigure inner(
        {.name = "spinner",
         .bones = spinner,
         .movements = {{"spin", 21, {{"arm", {{0}, {10, 0, 0, 90}, {20, 0, 0, 90}}}, {"tip", {{0}, {20}}}}}}});
    // Three displays for one bone: a picture, another armature, and the very figure this bone
    // belongs to.
    const std::vector<Figure::Bone> bones = {{"hand", "", 0, 50, {"red.png", "armature:spinner", "armature:holder"}}};
    const LoadedFigure outer({.name = "holder", .bones = bones, .movements = {still(bones)}});
    CCArmature *armature = show(outer);
    CCBone *hand = armature->getBone("hand");
    m_stage.frame(0);
    EXPECT_EQ(at(0, 50), kRed);

    // The nested armature takes the red picture's place, and its tip is drawn 30 to the right of
    // the hand.
    hand->changeDisplayWithIndex(1, true);
    ASSERT_TRUE(hand->getChildArmature());
    EXPECT_EQ(drawCalls(), 1u);
    EXPECT_EQ(at(30, 50), kGreen);
    // After 30 frames the movement is past its last key, with the arm turned by 90 degrees. The
    // tip hangs 30 below the hand, at a height of 20.
    hand->getChildArmature()->getAnimation()->play("spin", 0, -1, 0);
    m_stage.frames(30);
    EXPECT_EQ(at(0, 20), kGreen);
    // Half a turn of the hand carries the whole nested armature round, so the tip goes from 30
    // below to 30 above it.
    hand->setRotation(180);
    m_stage.frame();
    EXPECT_EQ(at(0, 80), kGreen);
    hand->getDisplayManager()->setVisible(false);
    m_stage.frame();
    EXPECT_EQ(at(0, 80), ccBLACK);
    hand->getDisplayManager()->setVisible(true);

    // One that would show itself is left out, as is an index without a display.
    for (const int index : {2, 3, -5}) {
        hand->changeDisplayWithIndex(index, true);
        EXPECT_FALSE(hand->getDisplayRenderNode()) << index;
        EXPECT_FALSE(hand->getChildArmature());
    }

    // The first picture is replaced at its own index. The square stands on its corner at the hand,
    // so it covers nothing to the left, whereas the skin that follows is centred and does.
    hand->addDisplay(yellowSquare(), 0);
    hand->changeDisplayWithIndex(0, true);
    hand->setRotation(0);
    m_stage.frames(2);
    EXPECT_EQ(at(10, 60), ccWHITE); // the bone gives it its own colour
    EXPECT_EQ(at(-10, 50), ccBLACK);
    CCSkin *skin = CCSkin::createWithSpriteFrameName("blue.png");
    hand->addDisplay(skin, 0); // in its place at once
    EXPECT_FALSE(hand->getDisplayManager()->isForceChangeDisplay());
    m_stage.frame();
    EXPECT_EQ(at(-10, 50), kBlue);

    // A skin's child with tag 0 marks where it can be touched.
    EXPECT_FALSE(hand->getDisplayManager()->containPoint(kPlace.x, kPlace.y + 50));
    CCNode *area = CCNode::create();
    area->setContentSize(CCSize(10, 10));
    // The area lies on the skin's lower left corner, which is 16 left of and below the hand, and
    // covers 10 points each way. A point at -12 is inside it; the middle of the picture is not.
    skin->addChild(area, 0, 0);
    EXPECT_TRUE(hand->getDisplayManager()->containPoint(kPlace.x - 12, kPlace.y + 50 - 12));
    EXPECT_FALSE(hand->getDisplayManager()->containPoint(kPlace.x, kPlace.y + 50));

    // Held because the next display takes its index, and the skin has to lose its link to the bone
    // then.
    const StrongRef<CCSkin> kept = skin;
    hand->addDisplay(yellowSquare(), 0);
    EXPECT_FALSE(kept->getBone());
}
