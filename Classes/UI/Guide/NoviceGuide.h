#pragma once

#include "Classes/Data/Player/PlayState.h"
#include "Classes/UI/Guide/GuideTargets.h"

#include <array>
#include <initializer_list>

namespace Dunmarrow {
struct SFreshmanGuide;
}

// The novice guide leads a new player from step to step. It runs while FreshmanStatus is not 0. Its step is g_GuideId.
// Its overlay lies over the screen only while the step's control can be pressed; else the player plays freely, and the
// step waits. After a press that was refused the overlay stays away until a screen calls for the step again.

inline bool g_bGuideStepShown = false; // it waits for the player

// Where the guide stands: at a step, or at one that waits for an action or a screen (its trigger code). While it is
// switched off, it stands nowhere.
bool isGuideStep(int step);
bool isGuideStepIn(std::initializer_list<int> steps);
bool isGuideTriggerIn(std::initializer_list<int> triggers);

// Shows the next step when the guide stands at one of these.
void nextGuideStepIf(int step);
void nextGuideStepIfIn(std::initializer_list<int> steps);
void nextGuideStepIfTriggerIn(std::initializer_list<int> triggers);
void replaceGuideStep(int from, int to);

// The player has pressed what the step that is shown waits for: it goes on. The other two first ask whether it is that
// step, or one with that trigger.
void checkNoviceGuideClick();
void checkNoviceGuideClickAt(int step);
void checkNoviceGuideClickAtTrigger(int trigger);

void showNoviceGuide(); // the next step
void showNoviceGuide(const Dunmarrow::SFreshmanGuide &step);
int tryShowNoviceGuide();                    // 0 while a step waits for the player, else 1 with the next one shown
bool isNoviceGuideShown();                   // it lies over the screen
void hideNoviceGuide();                      // takes it off the screen; its step stays
void setGuidePointerVisible(bool isVisible); // its finger

// The map has opened, and a star reward is ready on its page: the first time, the guide leads to it (1600 to 1604).
void offerStarRewardGuide();
void onStarRewardTaken();  // with the guide or without it; it isn't offered again
void endStarRewardGuide(); // the rewards are closed; if none was taken, it is offered again

// The player has come home in the middle of a lesson that is held elsewhere. The rest of it is dropped, as it is when
// he signs in, or it would keep all later ones waiting.
void dropUnfinishedGuideGroup();

// Those that lead from one to the next, before the player goes his own way. Until then he is told no other news.
bool areFirstLessonsOver();

// The lessons that wait for the level that opens what they teach. Such a level needs no other news.
struct LevelLesson {
    int step, level;
};
std::array<LevelLesson, 4> levelLessons();
bool beginLessonOfLevel(int level); // false when it has none, or the guide is over

// The server keeps it for the next sign-in, unless it is one of the steps that lead to the first star reward.
void saveGuideIdToServer(int step);
