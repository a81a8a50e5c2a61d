/*
 * Feeds damaged armature files to the JSON, XML and binary decoders and uses whatever comes out;
 * getting through is all that is asked. victim() describes the healthy figure, damage() makes the
 * variants of its file, and use() decodes, plays, draws and removes each of them. The last test
 * loads well-formed files with odd trees of bones instead, and checks where rings are opened and
 * when no armature can be made.
 */
#include "engine/base/CCAutoreleasePool.h"
#include "engine/nodes/CCScene.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "tests/armature/LoadedFigure.h"
#include "tests/armature/writeSheet.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>
#include <random>
#include <regex>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

using Decoder = void (*)(std::span<const unsigned char>, DataInfo &);

// Reads a file and, if it still tells of the armature, plays and draws that. What comes of it doesn't matter.
void use(Stage &stage, Decoder decoder, const std::string &bytes) {
    // Declared first and so destroyed last: an armature in the pool outlives the removal of its
    // data below, yet is let go before the next of many calls.
    const CCThreadAutoreleasePool pool;
    DataInfo info{.filePath = "damaged", .basePath = {}, .spriteSheets = {}};
    decoder({reinterpret_cast<const unsigned char *>(bytes.data()), bytes.size()}, info);
    // If the damage hit the name or the structure, there may be no victim; then only decoding and
    // removing are tried.
    if (CCArmature *armature = CCArmature::create("victim")) {
        // Sets the parent without making the armature a child of the scene, so updating and
        // visiting are done by hand, and the parent is taken away again at the end.
        armature->setParent(stage.scene());
        for (int movement = 0; movement < 2; ++movement) {
            armature->getAnimation()->playWithIndex(movement);
            for (const float step : {0.01f, 0.1f, 0.9f, 0.9f})
                armature->update(step);
            armature->getAnimation()->gotoAndPlay(3);
            armature->update(0.3f);
            armature->visit();
        }
        armature->setParent(nullptr);
    }
    CCArmatureDataManager::sharedArmatureDataManager()->removeArmatureFileInfo("damaged");
}

Figure victim() {
    // b shows the very armature it belongs to, so the figure contains itself, and its other
    // display, red, is no frame of the sheet, which has red.png. The first key of a picks display
    // 1 and carries an event and an easing.
    return {.name = "victim",
            .bones = {{"a", "", 1, 2, {"red.png", "red.png"}, 1}, {"b", "a", 3, 4, {"armature:victim", "red"}, 2}},
            .movements = {{"go",
                           21,
                           {{"a", {{0, 5, 6, 7, "e", 3, 1}, {20, 8, 9, 10, "f", 22}}}, {"b", {{0}, {9}, {20}}}},
                           4,
                           true,
                           2},
                          {"stay", 9, {{"a", {{0}}}}, 1, false, 3}}};
}

// Cut off anywhere, with single bytes changed, and with each of its numbers replaced by what nobody would write.
void damage(Decoder decoder, const std::string &file) {
    Stage stage(64, 64);
    const TemporaryFolder folder;
    writeSheet(folder, "sheet", {{"red.png", ccc3(220, 60, 50)}});
    CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile((folder.path() + "sheet.plist").c_str());
    use(stage, decoder, file);
    // Makes at most a hundred cuts whatever the size, beginning with an empty file: 1000 bytes
    // give steps of 11 and 91 cuts.
    for (std::size_t length = 0; length < file.size(); length += 1 + file.size() / 100)
        use(stage, decoder, file.substr(0, length));
    // The seed is fixed, so each run does the same damage and a failure can be repeated.
    std::mt19937 random(1);
    for (int i = 0; i < 300; ++i) {
        std::string changed = file;
        changed[random() % changed.size()] = char(random());
        use(stage, decoder, changed);
    }
    const std::regex number("-?[0-9]+(\\.[0-9]+)?");
    // The matches point into file, so each value goes into a fresh copy. 1e999 is too large even
    // for a double, and -1e-40 is below the normal range of a float.
    for (std::sregex_iterator match(file.begin(), file.end(), number), end; match != end; ++match)
        for (const char *strange : {"-1", "2147483647", "-2147483648", "1e38", "-1e-40", "1e999", "nan", "0"})
            use(stage, decoder, std::string(file).replace(match->position(), match->length(), strange));
}

} // namespace

TEST(DamagedArmatureFiles, json) {
    damage(&CCDataReaderHelper::addDataFromJson, victim().json());
}

TEST(DamagedArmatureFiles, xml) {
    damage(&CCDataReaderHelper::addDataFromXml, victim().xml());
}

TEST(DamagedArmatureFiles, binary) {
    damage(&CCDataReaderHelper::addDataFromBinary, victim().binary());
}

// Bones that hang on each other in a ring, on nobody, or in an endless row; armatures without movements.
TEST(DamagedArmatureFiles, strangeTrees) {
    Stage stage(64, 64);
    // Bone 0 hangs on 5000, the last one, which closes a ring of 5001 bones.
    std::vector<Figure::Bone> row{{"0", "5000"}};
    for (int i = 1; i <= 5000; ++i)
        row.push_back({std::to_string(i), std::to_string(i - 1)});
    const std::pair<std::vector<Figure::Bone>, float> trees[] = {
        {{{"a", "b"}, {"b", "c"}, {"c", "a"}, {"d", "a"}}, 0}, // the ring is open before a
        {{{"a", "a"}, {"b", "a"}, {"d", "b"}}, 7},
        {{{"a", "nobody"}, {"b", "a"}, {"d", "b"}}, 7},
        {row, 7},
    };
    for (const auto &[bones, x] : trees) {
        const LoadedFigure figure({.name = "tree", .bones = bones, .movements = {{"m", 10, {}}}});
        const auto armature = figure.make();
        ASSERT_TRUE(armature);
        EXPECT_EQ(armature->getBoneDic()->count(), bones.size());
        // Moving the second bone shows where a ring was opened. In the first tree d hangs on a,
        // which has become a root, so d stays at 0; if a still hung on b, it would get the 7. In
        // the other trees the last bone hangs on the second, in the row through 4999 links, and
        // moves along.
        armature->getBone(bones[1].name)->setPositionX(7);
        armature->update(0);
        EXPECT_EQ(armature->getBone(bones.back().name)->getWorldInfo().x, x);
    }
    // A name whose data have no movements gives no armature, like a name without data; only create
    // without a name needs neither.
    const LoadedFigure still({.name = "still", .bones = row, .movements = {}});
    EXPECT_FALSE(still.make());
    EXPECT_FALSE(CCArmature::create("unheard of"));
    EXPECT_TRUE(CCArmature::create());
}
