#pragma once

// The heartbeat of the game. Once a frame it hands out events and messages, then moves on whatever counts time.

void updateRoutine(float dt);

// Tells the player of a connection that was lost or is back.
void updateDisconnectWatchdog(float dt);

// What the rooms of the game do once a frame, in this order.
enum class FrameStep { mysteriousTreasure, notices, battleValueActivity, warFront, battleData };
inline constexpr int kFrameStepCount = 5;

// Registers such a step:
//     static const FrameTicker s_ticker(FrameStep::warFront, tickWarFront);
struct FrameTicker {
    FrameTicker(FrameStep step, void (*tick)(float dt));
};
