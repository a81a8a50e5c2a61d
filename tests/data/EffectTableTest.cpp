/*
 * Checks that an effect row becomes an armature with the wanted place, size and movement, and that
 * loaded files are kept until they are released. The fixture writes a figure with its picture into
 * a temporary folder and makes that folder a search path. Tests then rewrite the figure with
 * another number of frames, so the frame count tells whether the old or the new file was used.
 */
#include "Classes/Data/Tables/EffectTable.h"

#include "engine/files/CCFileUtils.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "tests/armature/Figure.h"
#include "tests/armature/writeSheet.h"
#include "tests/support/Stage.h"
#include "tests/support/TableFile.h"

#include <gtest/gtest.h>

using namespace Dunmarrow;
using namespace orvel2d;
using orvel2d::extension::CCArmature;

namespace {

class EffectTable : public testing::Test {
protected:
    EffectTable() {
        CCFileUtils::sharedFileUtils()->addSearchPath(m_folder.path());
        const auto row = [](TableFile &file, int id, const char *name) {
            file.row(id, name, name, name, name, 0, "effect", "");
        };
        TableFile file;
        row(file, 1, "ball");
        row(file, 2, "missing");
        EXPECT_TRUE(file.load(effects));
        writeFigure("ball", 20);
    }
    // The file utilities are shared, so they are dropped here; the next test would otherwise
    // search a folder that is gone.
    ~EffectTable() override { CCFileUtils::purgeFileUtils(); }

    void writeFigure(const std::string &name, int frames) {
        const Figure ball{
            .name = name,
            .bones = {{.name = "ball", .displays = {"ball.png"}}},
            .movements = {{"first", 10, {}}, {"second", frames, {{"ball", {{.frame = 0}, {.frame = 10, .x = 9}}}}}}};
        m_folder.write("json/texture/effect/" + name + ".ExportJson", ball.json());
        writeSheet(m_folder, "json/texture/effect/" + name, {{"ball.png", {255, 0, 0}}});
    }
    // The 2 is the scale, and the last argument picks the movement, counted from 0: "second" with
    // its 20 frames, not "first" with 10.
    CCArmature *create(int effect) { return effects.createEffectArmature(effect, {100, 200}, -1, 2, 1); }

    Stage stage;
    CEffectAnimationData effects;

private:
    TemporaryFolder m_folder;
};

} // namespace

TEST_F(EffectTable, aFigurePlaysWhereItIsWanted) {
    CCArmature *ball = create(1);
    ASSERT_TRUE(ball);
    EXPECT_TRUE(ball->getPosition().equals({100, 200}));
    EXPECT_EQ(ball->getScale(), 2);
    EXPECT_EQ(ball->getAnimation()->getFrameCount(), 20);
    // Effect 2 has a row but no file; the others have no row.
    for (const int effect : {0, 2, 3, -1})
        EXPECT_FALSE(create(effect)) << effect;
}

TEST_F(EffectTable, filesAreReadAgainOnceTheyWereReleased) {
    // The strong reference keeps this figure alive while the data it was made from is released and
    // read anew.
    const StrongRef<CCArmature> shown = create(1);
    stage.show(shown);
    writeFigure("ball", 30);
    EXPECT_EQ(create(1)->getAnimation()->getFrameCount(), 20);
    // Ids without a row, 0 and 9, are passed over and don't keep 1 from being released.
    effects.releaseEffects({0, 1, 9});
    EXPECT_EQ(create(1)->getAnimation()->getFrameCount(), 30);
    effects.releaseEffect(1);
    stage.frames(3);
    EXPECT_EQ(stage.pixel(100, 200), ccc3(255, 0, 0)); // who plays keeps his pictures

    // A failed load is remembered like a successful one, so the file written next is found only
    // after releaseEffect.
    EXPECT_FALSE(create(2)); // its file comes too late
    writeFigure("missing", 10);
    effects.releaseEffect(2);
    EXPECT_TRUE(create(2));
}
