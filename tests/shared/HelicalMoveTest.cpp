/*
 * Steps a spiral move by hand until it is done and checks that it calls back once and ends exactly
 * on its target, with short frames and with a huge one.
 */
#include "Classes/UI/Heroes/CCHelicalMove.h"
#include "engine/nodes/CCNode.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

// Whoever waits for the arrival would keep the screen locked without it.
TEST(HelicalMove, arrivesOnceHoweverTheFramesCome) {
    Stage stage;
    // 89 frames of 1/60 s make about 1.48 s; a single frame of 20 s is far longer than that, yet
    // the move still takes two steps.
    for (const auto &[frame, steps] : {std::pair{1.f / 60, 89}, {20.f, 2}}) {
        CCNode *node = CCNode::create();
        auto *spiral = Dunmarrow::CCHelicalMove::create(8, 0, 15.7f, 350, {384, 623});
        int arrivals = 0, taken = 0;
        spiral->SetCallBack([&arrivals] { ++arrivals; });
        spiral->startWithTarget(node);
        for (; !spiral->isDone(); ++taken)
            spiral->step(frame);
        EXPECT_EQ(arrivals, 1);
        EXPECT_EQ(taken, steps);
        EXPECT_TRUE(node->getPosition().equals({384, 623}));
    }
}
