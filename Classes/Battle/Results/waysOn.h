#pragma once

#include <functional>

// What the screens of victory and defeat have in common, and where they lead.

namespace orvel2d {
class CCNode;
}

void showBattleResult(orvel2d::CCNode *screen); // over the scene, until another interface opens
void slideIn(orvel2d::CCNode *layout, std::function<void()> then);

void leaveBattle(bool isWon);          // for the screen that its kind belongs to
bool isMissionAfter(int missionId);    // ordinary or elite, that is open
void enterMissionAfter(int missionId); // or says why not
