#pragma once

// The heartbeat of the game. Once a frame it hands out events and messages, then moves on whatever counts time.

void updateRoutine(float dt);

// Tells the player of a connection that was lost or is back.
void updateDisconnectWatchdog(float dt);

// What counts time, in this order.
enum class FrameStep {
    connectAgain,
    killBoss,
    mysteriousTreasure,
    notices,
    battleValueActivity,
    limitedActivities,
    warFront,
    battleData,
    sevenDays,
    noviceGuide,
    count
};

// Beside the code of such a step, this is all it takes to be called:
//     static const FrameTicker s_ticker(FrameStep::warFront, tickWarFront);
struct FrameTicker {
    FrameTicker(FrameStep step, void (*tick)(float dt));
};
