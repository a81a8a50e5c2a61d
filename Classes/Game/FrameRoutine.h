#pragma once

#include "Classes/Common/Hook.h"

// The heartbeat of the game. Once a frame it hands out events and messages, then moves on whatever counts time.

void updateRoutine(float dt);

// Tells the player of a connection that was lost or is back.
void updateDisconnectWatchdog(float dt);

// What moves with the frames, in this order.
enum class FrameStep { connectAgain, warFront, battleData, noviceGuide, count };

// Beside the code of such a step, this is all it takes to be called:
//     static const FrameTicker s_ticker(FrameStep::warFront, tickWarFront);
struct FrameTicker {
    FrameTicker(FrameStep step, void (*tick)(float dt));
};

// What counts down for the server goes by the clock, and hears of whole seconds: an hour is an hour, also while the
// window is minimised or the machine sleeps, and is then told at once. Beside the code:
//     static const Countdown s_countdown(tickKillBossData);
using Countdown = Hook<struct SecondsPassed, void(int seconds)>;
