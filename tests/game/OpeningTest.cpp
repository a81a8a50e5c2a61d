/*
 * Lets the opening run to its end and checks that it leads into a battle on the client, with the
 * wait overlay up. The fixture resets the play globals, which outlive the test.
 */
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/NetDelayLayer.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;

namespace {

class Opening : public HomeStage {
protected:
    ~Opening() override {
        g_playMode = 2;
        g_nCurMissionId = g_nBattleMode = 0;
    }
};

} // namespace

TEST_F(Opening, endsInTheFirstBattle) {
    g_playMode = 0;
    OpenInterface(OpeningInterface);
    stage.frames(2);
    stage.savePicture("opening");
    // Each round is 10 * 0.1 = 1 second, so an opening that doesn't end fails after 60.
    for (int seconds = 0; g_playMode == 0 && seconds < 60; ++seconds)
        stage.frames(10, 0.1);
    EXPECT_EQ(g_playMode, 1);
    EXPECT_EQ(g_nCurMissionId, 10000);
    EXPECT_TRUE(isClientBattle());
    EXPECT_TRUE(CNetDelayLayer::isOpen());
}
