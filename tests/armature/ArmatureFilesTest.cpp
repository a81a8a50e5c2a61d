#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "tests/armature/Figure.h"
#include "tests/support/Stage.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

using Pose = std::vector<float>;

Pose poseOf(CCArmature &armature, const std::string &bone) {
    const CCAffineTransform t = armature.getBone(bone)->getNodeToArmatureTransform();
    return {t.a, t.b, t.c, t.d, t.tx, t.ty};
}

} // namespace

// One figure, told in each of the forms, stands alike at all times.
TEST(ArmatureFiles, allFormsGiveTheSamePoses) {
    Stage stage;
    const TemporaryFolder folder;
    const Figure figure{.name = "puppet",
                        .bones = {{"body", "", 10, 20}, {"arm", "body", 5, 3}, {"hand", "arm", 0, -8}},
                        .movements = {{"wave",
                                       31,
                                       {{"body", {{0}, {15, 10, 4, -30}, {30}}},
                                        {"arm", {{0}, {15, 0, 0, 90}, {30, 2, 2, 150}}},
                                        {"hand", {{0, 1, 1}, {15, 0, 0, 20}, {30}}}}}}};
    auto *manager = CCArmatureDataManager::sharedArmatureDataManager();
    std::vector<std::vector<Pose>> poses;
    for (const std::string &path :
         {folder.write("puppet.json", figure.json()), folder.write("puppet.xml", figure.xml())}) {
        manager->addArmatureFileInfo(path);
        CCArmature *armature = CCArmature::create("puppet");
        ASSERT_TRUE(armature);
        armature->getAnimation()->play("wave");
        std::vector<Pose> &taken = poses.emplace_back();
        for (int frame = 0; frame < 40; ++frame) {
            for (const char *bone : {"body", "arm", "hand"})
                taken.push_back(poseOf(*armature, bone));
            armature->update(1 / 60.0f);
        }
        manager->removeArmatureFileInfo(path);
    }
    for (std::size_t i = 0; i < poses[0].size(); ++i)
        EXPECT_THAT(poses[1][i], testing::Pointwise(testing::FloatNear(1e-3f), poses[0][i])) << i / 3;
}
