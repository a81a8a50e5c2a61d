#pragma once

#include <cstdint>

namespace Dunmarrow::EventSystem {
struct strEventMsg;
}

// How the game starts: everything is made ready, then one step follows another, each an event of its own: the logo, the
// update, the settings and tables, the sounds, the login screen.

void initializeRoutine(); // once, when the director has its view

// Who answers the game's events: the steps of the start, a lost connection, what screens show of the player, sounds.
// The start calls it; it stands with the handlers, in Messages/.
void RegisterEventTypeHandlers();
void RegisterBattleEventHandlers(); // and those of a battle

void SetAppLaunchNumber(std::int32_t number); // before the start: from the third launch on, the game looks for updates

void setStartupStatus(int status);
void onStartupShowLogo(Dunmarrow::EventSystem::strEventMsg *event);
void onStartupUpdateCheck(Dunmarrow::EventSystem::strEventMsg *event);
void loadLocalConfigFiles(Dunmarrow::EventSystem::strEventMsg *event);
void onStartupOpenLogin(Dunmarrow::EventSystem::strEventMsg *event);
void onReturnToLogin(Dunmarrow::EventSystem::strEventMsg *event);
void onStartupStatusNone(Dunmarrow::EventSystem::strEventMsg *event);

void startLoadDataThread();
void updateSoundPreload(float dt);

// Signs the player out of everything but the connection: the model is empty and every screen is gone. Whoever calls
// opens the next one.
void resetGameState();

void appDidEnterBackground();
void appWillEnterForeground();

// The one way out of the program, for its buttons and for the window's.
void quitGame();
