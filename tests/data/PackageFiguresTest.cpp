// The figures of the package, as the game loads and plays them; build/shots/figure-….png shows how they move.
#include "Classes/Data/Tables/EffectTable.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "engine/director/CCDirector.h"
#include "engine/labels/CCLabelTTF.h"
#include "engine/nodes/CCLayerColor.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "tests/data/TableSource.h"
#include "tests/widgets/PackageStage.h"

#include <gmock/gmock.h>

#include <set>

using namespace Dunmarrow;
using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;
using testing::IsSupersetOf;

namespace {

using Names = std::vector<std::string>;
// Every fighter needs these five movements, and huxi must be the first of all that its figure has.
const Names kFighter{"huxi", "gongji", "gongji2", "souji", "dead"};
// Captains have these besides kFighter. For the effects compared below they are the complete list,
// in this order.
const Names kBlows{"hui01", "hui02", "hui03", "hui04", "hui05"};

// Pads the number to four digits, so 17 becomes m_b_0017. It must not have more than four, because
// the padding length is unsigned and would wrap below zero.
std::string fighter(int look) {
    std::string number = std::to_string(look);
    return "m_b_" + std::string(4 - number.size(), '0') + number;
}

// Keeps a stage and the paths of the figure files that a test loads. load() must run before a
// figure is created by name, as showStrips does, because it registers the file that describes the
// figure.
class PackageFigures : public testing::Test {
protected:
    // The pictures go with the stage, and come only with a file that isn't known yet.
    ~PackageFigures() override {
        // This body runs before the members are destroyed, so the stage still stands while the
        // files are removed.
        for (const std::string &file : m_files)
            CCArmatureDataManager::sharedArmatureDataManager()->removeArmatureFileInfo(file);
    }

    // The figure's movements in their order; none when it isn't there.
    Names load(const std::string &folder, const std::string &name, const std::string &file = "") {
        // The file is named separately when it holds a figure of another name, as jntx_a_1001
        // holds qte_01.
        const std::string path = "json/texture/" + folder + '/' + (file.empty() ? name : file) + ".ExportJson";
        m_files.insert(path);
        CCArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo(path);
        CCArmature *figure = CCArmature::create(name.c_str());
        return figure ? figure->getAnimation()->getAnimationData()->movementNames : Names();
    }

    static bool loadTable(CProperty &table, const std::string &name) {
        return table.LoadDataFile(CCFileUtils::sharedFileUtils()->fullPathForFilename("data/" + name + ".dat").c_str());
    }

    struct Strip {
        std::string figure;
        std::string movement;
    };

    // A movement a row, from its beginning on.
    void showStrips(const std::string &picture, const std::vector<Strip> &strips, float scale, float foot) {
        constexpr int kColumns = 10;
        const CCSize size = m_stage.director()->getWinSize();
        // On a stage of 1250 by 960 with five strips, a cell is 125 by 192, and a foot of 0.25
        // puts the figure 48 above its bottom.
        const float width = size.width / kColumns, height = size.height / strips.size();
        // The ground fills the window and covers an earlier picture of the same test. ccc3 carries
        // no alpha, so the opacity is set apart.
        CCLayerColor *ground = CCLayerColor::create();
        ground->setColor(ccc3(0x28, 0x64, 0x6B));
        ground->setOpacity(255);
        ground->setContentSize(size);
        m_stage.show(ground);
        for (std::size_t row = 0; row < strips.size(); ++row) {
            const auto &[figure, movement] = strips[row];
            // Rows go from the top down while y grows upwards: the first of five has its bottom at
            // 960 - 192 = 768.
            const float bottom = size.height - height * (row + 1);
            const float length = CCArmature::create(figure.c_str())->getAnimation()->GetMovementTotalTime(movement);
            for (int i = 0; i < kColumns; ++i) {
                const CCPoint place(width * (i + 0.5f), bottom + height * foot);
                // The moments are tenths of the length, from 0 to 9/10, so the very end isn't
                // shown.
                showMoment(figure, movement, length * i / kColumns, place, scale);
                const std::string caption = i ? "" : movement + ' ';
                // Captions count in sixtieths of a second: in a movement of half a second, column
                // 4 reads 0.5 * 60 * 4 / 10 = 12. Only the first column carries the name.
                showText(caption + std::to_string(std::lround(length * 60 * i / kColumns)),
                         CCPoint(place.x, bottom + 12));
            }
        }
        m_stage.frame(0);
        m_stage.savePicture("figure-" + picture);
    }

    PackageStage m_stage{1250, 960};

private:
    void showMoment(const std::string &name, const std::string &movement, float seconds, const CCPoint &place,
                    float scale) {
        CCArmature *figure = CCArmature::create(name.c_str());
        figure->getAnimation()->play(movement, 0, -1, 0);
        // Advances by at most a sixtieth of a second at a time, the last step being shorter: 0.04
        // seconds takes two whole steps and about 0.0067. For 0 nothing advances, so the first
        // column shows the start.
        for (float left = seconds; left > 0; left -= 1 / 60.0f)
            figure->update(std::min(left, 1 / 60.0f));
        figure->getAnimation()->pause();
        figure->setPosition(place);
        figure->setScale(scale);
        m_stage.show(figure);
    }

    void showText(const std::string &text, const CCPoint &middle) {
        CCLabelTTF *label = CCLabelTTF::create(text.c_str(), "Noto Sans CJK SC", 16);
        label->setPosition(middle);
        m_stage.show(label);
    }

    std::set<std::string> m_files;
};

TEST_F(PackageFigures, StandForEveryFighterOfTheTables) {
    // A set, because heroes and monsters may share a look and one check of it is enough.
    std::set<int> looks{1, 2, 3, 4}; // captains
    for (const Source &hero : readSource("HeroBaseData"))
        looks.insert(hero["icon"]);
    for (const Source &monster : readSource("MonsterBaseData"))
        looks.insert(monster["model"]);
    for (const int look : looks) {
        const Names movements = load("monster/b", fighter(look));
        // Has to stop the test when a figure is missing, since the next line reads its first
        // movement.
        ASSERT_THAT(movements, IsSupersetOf(kFighter)) << look;
        EXPECT_EQ(movements[0], "huxi") << look;
        if (look <= 4) {
            EXPECT_THAT(movements, IsSupersetOf(kBlows)) << look;
            EXPECT_THAT(movements, IsSupersetOf({"jn01", "jn02"})) << look;
        }
    }
}

TEST_F(PackageFigures, StandForEveryEffectOfScreens) {
    CEffectAnimationData effects;
    ASSERT_TRUE(loadTable(effects, "EffectData"));
    // Looks at the first movement only. It takes the created armature for granted, so the check
    // that every effect can be created comes before its first use.
    const auto loops = [&effects](int effect) {
        const CCAnimationData *data =
            effects.createEffectArmature(effect, CCPointZero, -1, 1, 0)->getAnimation()->getAnimationData();
        return data->getMovement(data->movementNames[0])->loop;
    };
    // Asks for 1 up to the number of rows, so the ids have to run without gaps.
    for (int effect = 1; effect <= effects.GetBaseDataNum(); ++effect)
        ASSERT_TRUE(effects.createEffectArmature(effect, CCPointZero, -1, 1, 0)) << effect;
    for (const int untilItComesRound : {58})
        EXPECT_TRUE(loops(untilItComesRound)) << untilItComesRound;
    for (const int untilItEnds : {11, 12, 14, 18, 38, 45, 60, 61, 64, 65})
        EXPECT_FALSE(loops(untilItEnds)) << untilItEnds;
}

TEST_F(PackageFigures, StandForEveryEffectOfBattles) {
    CSkillEffectData effects;
    ASSERT_TRUE(loadTable(effects, "SkillEffectData"));
    for (const Source &row : readSource("SkillEffectData")) {
        const SSkillEffectData *effect = effects.GetSkillEffectDataByID(row["id"]);
        const Names movements = load("jntx2", effect->armatureName);
        EXPECT_GT(effect->GetAnimationTime(), 0) << effect->id;
        if (effect->id == 1000)
            EXPECT_EQ(movements, kBlows);
    }
    for (const Source &hero : readSource("HeroBaseData")) {
        const std::string named = hero.text("effects");
        // Takes the last number of the list: "3 7 1000" leaves " 1000", whose space stoi skips.
        // The list needs at least one space, or substr would throw.
        const int ofCaptain = std::stoi(named.substr(named.rfind(' ')));
        EXPECT_EQ(load("jntx2", effects.GetSkillEffectDataByID(ofCaptain)->armatureName), kBlows) << hero.line;
    }
    for (const Source &skill : readSource("SkillBaseData")) {
        // A skill with buff 0 is passed over. Buff 2 asks for jntx_a_302_1 to jntx_a_302_4.
        for (int way = 1; way <= 4 && skill["buff"] != 0; ++way) {
            const std::string name = "jntx_a_" + std::to_string(300 + skill["buff"]) + '_' + std::to_string(way);
            // load() returns no names for a missing figure, so a size of 1 also proves that it
            // exists.
            EXPECT_EQ(load("jntx2", name).size(), 1u) << name;
        }
    }
    EXPECT_EQ(load("jntx2", "jntx_a_2000").size(), 2u);
    EXPECT_TRUE(CCArmature::create("jntx_a_2000")->getBone("Layer1")) << "it carries numbers";
}

TEST_F(PackageFigures, GradeTheMomentOfAStrike) {
    ASSERT_EQ(load("jntx2", "qte_01", "jntx_a_1001").size(), 1u);
    // The event selector calls a method of a CCObject, so the listener derives from it. It lives
    // on the stack, so frames may run only while this test does.
    struct Ears : CCObject {
        void hear(CCBone *, const std::string &event, int, int) { heard.push_back(event); }
        Names heard;
    } ears;
    CCArmature *prompt = CCArmature::create("qte_01");
    // Set before playing starts, so that the first event isn't missed.
    prompt->getAnimation()->setFrameEventCallFunc(&ears, frameevent_selector(Ears::hear));
    prompt->getAnimation()->playWithIndex(0);
    m_stage.show(prompt);
    m_stage.frames(80);
    // The 80 frames must bring all six events, in order and once each, as a repeat would fail too.
    EXPECT_THAT(ears.heard, ElementsAre("1", "2", "3", "4", "5", "6"));
}

TEST_F(PackageFigures, BreatheStrikeReelAndFall) {
    const auto show = [this](const std::string &picture, int look, const Names &movements, float scale) {
        std::vector<Strip> strips;
        load("monster/b", fighter(look));
        for (const std::string &movement : movements)
            strips.push_back({fighter(look), movement});
        showStrips(picture, strips, scale, 0.25f);
    };
    show("hero", 17, kFighter, 0.5f);
    show("monster", 103, kFighter, 0.9f);
    show("captain", 1, {"jn01", "jn02", "hui01", "hui04", "hui05"}, 0.5f);
}

} // namespace
