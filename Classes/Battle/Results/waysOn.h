#pragma once

// What the screens of victory and defeat have in common, and where they lead.

namespace orvel2d {
class CCNode;
}

inline constexpr float kBattleResultSlide = 640; // from so far above it comes down

void showBattleResult(orvel2d::CCNode *screen); // over the scene, until another interface opens
void offerStoryAfterBattle();

void leaveBattle(bool isWon);          // for the screen that its kind belongs to
void enterMissionAfter(int missionId); // ordinary or elite; or says why not
