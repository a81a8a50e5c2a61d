/*
 * Loads armature files on another thread while the test's own thread draws frames, and checks the
 * progress told, how later requests join in and what is left after removal. The fixture writes
 * small figures that share one sheet, asks the manager for them and gathers in m_progress what
 * onProgress is told. Waiting means drawing frames, since results are taken over in them. The
 * manager is shared, so each test removes at its end what it has loaded.
 */
#include "engine/nodes/CCSpriteFrameCache.h"
#include "tests/armature/LoadedFigure.h"
#include "tests/armature/writeSheet.h"
#include "tests/support/Stage.h"

#include <chrono>
#include <gmock/gmock.h>
#include <thread>

using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;

namespace {

// CCObject is a base because the manager calls back through a target and a selector.
class ArmatureLoading : public testing::Test, public CCObject {
public:
    void onProgress(float progress) {
        m_progress.push_back(progress);
        // m_next is emptied before the first load, so a call that comes from within load finds
        // nothing left and each request is made once.
        for (const std::string &path : std::exchange(m_next, {}))
            load(path);
    }

protected:
    ArmatureLoading() {
        writeSheet(m_folder, "sheet", {{"red.png", ccc3(220, 60, 50)}});
        writeSheet(m_folder, "other", {{"blue.png", ccc3(60, 100, 230)}});
    }

    // Gives its path.
    std::string write(const std::string &name) const {
        // In swing the body moves 5 to the right while the arm, which hangs on it, turns by 90
        // degrees. The armature is named like the file, so CCArmature::create finds it by the name
        // given here.
        const Figure figure{.name = name,
                            .bones = {{"body", "", 0, 0, {"red.png"}}, {"arm", "body", 0, 0, {"red.png"}}},
                            .movements = {{"swing", 21, {{"body", {{0}, {20, 5}}}, {"arm", {{0}, {20, 0, 0, 90}}}}}},
                            .sheet = "sheet.plist"};
        return m_folder.write(name + ".ExportJson", figure.json());
    }
    void load(const std::string &path) {
        m_manager.addArmatureFileInfoAsync(path, this, schedule_selector(ArmatureLoading::onProgress));
    }
    void waitFor(std::size_t files) {
        // Gives up after 60000 tries, at least a minute, so a call that doesn't come fails the
        // expectations afterwards instead of hanging the test.
        for (int tries = 0; tries < 60000 && m_progress.size() < files; ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            m_stage.frame();
        }
    }
    static bool hasFrame(const char *name) {
        return CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(name);
    }

    // Has to come first: it is there before the manager is fetched, and outlives the members
    // below.
    Stage m_stage{96, 160};
    TemporaryFolder m_folder;
    CCArmatureDataManager &m_manager = *CCArmatureDataManager::sharedArmatureDataManager();
    std::vector<float> m_progress;
    std::vector<std::string> m_next; // to ask for in the next call
};

} // namespace

TEST_F(ArmatureLoading, tellsHowFarItIs) {
    const std::string one = write("one"), two = write("two"), lost = m_folder.path() + "lost.json";
    load(one);
    load(lost);
    load(one); // under way already
    // The repeated request is answered at once: none of two files is done, 0 / 2.
    EXPECT_THAT(m_progress, ElementsAre(0));
    load(two);
    m_manager.addArmatureFileInfo(two); // too, and not read twice
    EXPECT_FALSE(hasFrame("red.png"));  // the other thread may have read it by now, but sheets come with a frame
    waitFor(4);
    // The missing file counts as done too, or the row would not get to 1: first 0 of 2, then 1, 2
    // and 3 of 3.
    EXPECT_THAT(m_progress, ElementsAre(0, 1 / 3.0f, 2 / 3.0f, 1));
    EXPECT_TRUE(CCArmature::create("one"));
    EXPECT_TRUE(CCArmature::create("two"));
    EXPECT_TRUE(hasFrame("red.png"));
    load(two);
    EXPECT_EQ(m_progress.back(), 1);

    m_manager.removeArmatureFileInfo(one);
    EXPECT_FALSE(CCArmature::create("one"));
    EXPECT_FALSE(hasFrame("red.png"));
    m_progress.clear();
    m_manager.addArmatureFileInfoAsyncWithPlist(m_folder.path() + "other.png", m_folder.path() + "other.plist", one,
                                                this, schedule_selector(ArmatureLoading::onProgress));
    waitFor(1);
    EXPECT_THAT(m_progress, ElementsAre(1));
    EXPECT_TRUE(CCArmature::create("one"));
    EXPECT_TRUE(hasFrame("blue.png"));
    EXPECT_FALSE(hasFrame("red.png")); // the file's own sheet stays out
    for (const std::string &path : {one, two, lost})
        m_manager.removeArmatureFileInfo(path);
}

TEST_F(ArmatureLoading, whatIsAskedForInTheLastCallJoinsIn) {
    const std::string one = write("one"), two = write("two"), three = write("three");
    m_next = {two, three};
    load(one);
    waitFor(3);
    // The first file is 1 of 1 when its call asks for two more. They add to the count instead of
    // starting a new one, so 2 of 3 and 3 of 3 follow.
    EXPECT_THAT(m_progress, ElementsAre(1, 2 / 3.0f, 1));
    for (const std::string &path : {one, two, three})
        m_manager.removeArmatureFileInfo(path);
}

// A battle opens: files come in while armatures play, and others go, also those that are being shown.
TEST_F(ArmatureLoading, whileOthersPlayAndGo) {
    constexpr int kFiles = 24;
    std::vector<std::string> paths;
    for (int i = 0; i < kFiles; ++i)
        paths.push_back(write("figure" + std::to_string(i)));
    for (int round = 0; round < 3; ++round) {
        m_progress.clear();
        for (const std::string &path : paths)
            load(path);
        std::vector<StrongRef<CCArmature>> shown;
        while (m_progress.size() < kFiles) {
            m_stage.frame();
            // Relies on files arriving in the order asked for: with 5 calls received and 4
            // armatures shown, figure4 must be there.
            const std::string name = "figure" + std::to_string(shown.size());
            if (CCArmature *armature = m_progress.size() > shown.size() ? CCArmature::create(name.c_str()) : nullptr) {
                armature->getAnimation()->play("swing");
                m_stage.show(armature);
                shown.push_back(armature);
                // Takes out figure0, figure2 and so on right after they start to play, so their
                // data go while they are on the stage.
                if (shown.size() % 2)
                    m_manager.removeArmatureFileInfo(paths[shown.size() - 1]);
            }
        }
        EXPECT_GT(shown.size(), kFiles / 2u);
        // Removes some files a second time, which must do no harm; the next round loads all of
        // them anew.
        for (const std::string &path : paths)
            m_manager.removeArmatureFileInfo(path);
        m_stage.frames(30);
        for (CCArmature *armature : shown)
            armature->removeFromParent();
    }
}
