#pragma once

#include <cstdint>

// What one part of the game wants done by another, a frame later. Events are handed out once a frame, in the order they
// were posted; those that a handler posts wait for the next frame. Main thread only.

namespace Dunmarrow::EventSystem {

enum EventType : std::int16_t { GameEvent = 1, NetEvent, UIEvent, SoundEvent };

struct strEventMsg {
    const std::int16_t type;
    const std::int16_t subType;

    virtual void Release() { delete this; }

protected:
    strEventMsg(std::int16_t eventType, std::int16_t eventSubType) : type(eventType), subType(eventSubType) {}
    virtual ~strEventMsg() = default;
};

namespace Game {
enum GameStep : std::int16_t { Startup = 1, Preloaded, LoadSettings, ConfigLoaded, ReturnToLogin };

struct strGameMsg : strEventMsg {
    explicit strGameMsg(std::int16_t step) : strEventMsg(GameEvent, step) {}
};
} // namespace Game

namespace Net {
enum NetSubType : std::int16_t { Disconnected = 1 };

struct strNetMsg : strEventMsg {
    explicit strNetMsg(std::int16_t what) : strEventMsg(NetEvent, what) {}
};
} // namespace Net

namespace UI {

enum UISubType : std::int16_t { AuguryTime = 1, SelfTiliTime, RefreshPlayer, DailyTask, SecondTick };

struct strUIMsg : strEventMsg {
    explicit strUIMsg(std::int16_t what) : strEventMsg(UIEvent, what) {}
};
struct strAuguryTimeUIMsg : strUIMsg {
    std::uint8_t flag = 1;
    strAuguryTimeUIMsg() : strUIMsg(AuguryTime) {}
};
struct strUpdateSelfTiliTimeUIMsg : strUIMsg {
    std::uint8_t flag;
    explicit strUpdateSelfTiliTimeUIMsg(bool f) : strUIMsg(SelfTiliTime), flag(f) {}
};
struct strUpdateDailyTaskUIMsg : strUIMsg {
    std::uint8_t boxFlag; // a reward box was taken, not a task's reward
    explicit strUpdateDailyTaskUIMsg(std::uint8_t box) : strUIMsg(DailyTask), boxFlag(box) {}
};

void PushAuguryTimeUIMsg();
void PushUpdateSelfTiliTimeUIMsg(bool flag);
void PushRefreshPlayerUIMsg();
void PushUpdateDailyTaskUIMsg(std::uint8_t boxFlag);
void PushSecondTickUIMsg();

} // namespace UI

namespace Sound {
enum SoundKind : std::int16_t { Effect, Music };
enum PlayMode : std::int32_t { Play = 1 };
struct strSoundMsg : strEventMsg {
    std::int32_t soundId;
    std::int32_t playMode = Play;
    strSoundMsg(std::int16_t kind, std::int32_t id) : strEventMsg(SoundEvent, kind), soundId(id) {}
};
} // namespace Sound

} // namespace Dunmarrow::EventSystem

using GameEventHandler = void (*)(Dunmarrow::EventSystem::strEventMsg *event);

void PushEvent(Dunmarrow::EventSystem::strEventMsg *event); // the queue owns it from here on
void DispatchEvents(float frameTime);
void RegisterEventHandler(int type, GameEventHandler handler);
void ClearEvents();

// The steps from the launch to the login screen, and back to it.
void PushGameMsgStartup();
void PushGameMsgPreloaded();
void PushGameMsgLoadSettings();
void PushGameMsgConfigLoaded();
void PushGameMsgReturnToLogin();

// The line is gone. Of many calls in a row only every sixth posts an event again, until a connect or the closed popup
// begins anew.
void generateDisconnectMsg();
extern int g_nDisconnectMsgCount;

// Sounds go by their id in the sound table; 0 and less is silence.
void PushSoundEffectMsg(int soundId);
void PushMusicMsg(int musicId);
