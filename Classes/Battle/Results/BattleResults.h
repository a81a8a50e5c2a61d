#pragma once

// What comes of a battle: the request that reports it (CBattleLayerData::sendBattleResult), and what its reply leaves
// for the result screens.

// The first thing that the reply to a result does. False when it has been answered before: it was sent twice, and the
// first reply was only late.
bool takeBattleReply();
// A reply that brings nothing, to a result that was sent again: the server has counted the first, whose reply was lost
// with the line, and the player record that came with the new line holds it.
bool wasResultCountedBefore();
bool wasBossFightCountedBefore(); // likewise; its reply looks the same both times

int getBattleStars(); // 1 to 3: by the heroes who fell; in the crazy adventure the difficulty

inline constexpr int kHonourWon = 20, kHonourLost = 10;
void showPvpResult();   // of the battle in the arena, once
bool hasWonArenaRank(); // by that battle; the lists have moved since

// The mission g_nCurMissionId has been won.
void updateMissionProgress(); // its attempt and its stars
void setNextMissionInfo();    // the first win opens the next

void countMissionsWon(int missionId, int times); // for tasks and events; a sweep counts too
