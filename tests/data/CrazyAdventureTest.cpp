/*
 * Plays the adventure over two floors of three stages, with three battles to choose from at each
 * stage. Floor, stage, stars and bonuses belong to one run that the calls change step by step: a
 * level is chosen, its stars are added and saved, and nextStage moves on. Resetting starts the run
 * again but keeps the best result. Positions and choices outside the table must find nothing.
 */
#include "Classes/Data/Tables/CrazyAdventure.h"

#include "Classes/Data/Player/CSevenDayUIData.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;

namespace {

// Two floors and a row too many; each battle's mission is its place.
class Adventure : public testing::Test {
protected:
    Adventure() {
        TableFile file;
        // Two floors of three stages with three battles fill places 0 to 17, so the nineteenth row
        // has nowhere to go.
        for (int place = 0; place < 19; ++place)
            file.row(0, 0, place, 0, 0, 0);
        EXPECT_TRUE(file.load(adventure));
    }

    void stand(int floor, int stage) {
        adventure.setFloorHeight(floor);
        adventure.setGuangKaID(stage);
    }
    // The level chosen is also the number of stars won. It has to be set first because the calls
    // after it take it from there; moving to the next stage is left to the caller.
    void win(int level) {
        adventure.setSelectLv(level);
        adventure.addOwnStarNum();
        adventure.saveStageSelectLv();
        adventure.updateMaxStarNum();
    }

    CCrazyAdventureData adventure;
};

} // namespace

TEST_F(Adventure, IsTheOneThatEverybodyAsks) {
    // The constructor registers the object, so each test's fixture stands in for the shared
    // instance.
    EXPECT_EQ(&CCrazyAdventureData::getInstance(), &adventure);
}

TEST_F(Adventure, OffersThreeBattlesAtEachStage) {
    stand(2, 3);
    // The place is (2 - 1) * 9 + (3 - 1) * 3 + 1 = 16: floor and stage count from 1, the choice
    // from 0.
    EXPECT_EQ(adventure.getNowAdventureData(1)->missionId, 16);
    const struct {
        int floor, stage, choice;
    } nowhere[] = {{0, 1, 0}, {3, 1, 1}, {1, 0, 0}, {1, 4, 0}, {1, 1, 3}, {1, 1, -1}};
    for (const auto &[floor, stage, choice] : nowhere) {
        stand(floor, stage);
        EXPECT_FALSE(adventure.getNowAdventureData(choice)) << floor << stage << choice;
    }
}

TEST_F(Adventure, RisesFloorByFloor) {
    stand(1, 1);
    for (const int level : {3, 3, 3}) {
        win(level);
        adventure.nextStage();
    }
    EXPECT_EQ(adventure.getFloorNowHeight(), 2);
    EXPECT_EQ(adventure.getGuangKaId(), 1);
    EXPECT_EQ(adventure.getLastFloorStarNum(), 9);
    // The answer is about the floor stood on. Floor 2 has no stars yet, while the 9 of floor 1 are
    // found again after going back.
    EXPECT_FALSE(adventure.isFloorPerfect());
    stand(1, 1);
    EXPECT_TRUE(adventure.isFloorPerfect());

    stand(2, 1);
    for (const int level : {3, 2, 3}) {
        win(level);
        adventure.nextStage();
    }
    EXPECT_EQ(adventure.getFloorNowHeight(), 2);
    // Stage 4 is one past the last and is how a finished run shows. The stars are 9 + 3 + 2 + 3 =
    // 17, of which 8 belong to this floor.
    EXPECT_EQ(adventure.getGuangKaId(), 4) << "nothing above";
    EXPECT_TRUE(adventure.isAdventureOver());
    EXPECT_EQ(adventure.getOwnStarNum(), 17);
    EXPECT_EQ(adventure.getNowFloorStarNum(), 8);
    EXPECT_EQ(adventure.getStageSelectLv(1), 2);
}

TEST_F(Adventure, PassesAPerfectFloorByItself) {
    stand(1, 2);
    adventure.AutoPassFloor();
    // Starting at stage 2, stages 2 and 3 are passed with three stars each. The run halts at stage
    // 3 and leaves the step to the next floor to nextStage.
    EXPECT_EQ(adventure.getOwnStarNum(), 6);
    EXPECT_EQ(adventure.getGuangKaId(), 3);
    EXPECT_EQ(adventure.getNowFloorStarNum(), 6);
    EXPECT_EQ(adventure.getAdventureSelfData()->bestStars, 6);
}

TEST_F(Adventure, StartsAgainWithItsRecord) {
    stand(2, 2);
    win(3);
    adventure.addConsumStarNum(2);
    adventure.addCrazyAdventureAddBuff(5, 8);
    // Stars left to spend are those won less those used, 3 - 2. Spending doesn't lower the best
    // result, which stays 3 through both resets.
    EXPECT_EQ(adventure.getNowRelayStarNum(), 1);
    EXPECT_EQ(adventure.getCrazyAdventureAddBuff(5), 8);
    adventure.ResetAdventure();
    adventure.ResetAdventure();
    const GameNet::_SAdventureInfo &run = *adventure.getAdventureSelfData();
    EXPECT_EQ(run.resetCount, 2);
    EXPECT_EQ(run.bestStars, 3);
    EXPECT_EQ(run.floor, 1);
    EXPECT_EQ(adventure.getNowRelayStarNum(), 0);
    EXPECT_EQ(adventure.getCrazyAdventureAddBuff(5), 0);
}

// Floor, stage and choices come from the server.
TEST_F(Adventure, IgnoresWhatIsNotThere) {
    GameNet::_SAdventureInfo run{};
    // The run now stands on a floor and stage far beyond the table, so calls that index by them
    // must change nothing and the questions must answer false or 0.
    run.floor = run.stage = 255;
    adventure.setAdventureSelfData(run);
    adventure.setMaxTaskStartNum(6, 3);
    adventure.setMaxTaskStartNum(-1, 3);
    win(3);
    adventure.setFloorPerfect(true);
    adventure.setFloorPerfect(false);
    EXPECT_FALSE(adventure.isFloorPerfect());
    EXPECT_EQ(adventure.getNowFloorStarNum(), 0);
    for (const int property : {-1, 6}) {
        adventure.addCrazyAdventureAddBuff(property, 5);
        EXPECT_EQ(adventure.getCrazyAdventureAddBuff(property), 0);
    }
}
