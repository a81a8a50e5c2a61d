/*
 * Takes events from the parts of the game and passes each to the one handler registered for its
 * type. The Push functions build an event and give it to s_events through PushEvent;
 * DispatchEvents then looks the handler up in s_handlers. An event whose type has no handler is
 * passed over without a word, so the handlers must be registered before the first dispatch.
 */
#include "Classes/NetWork/GameEvents.h"

#include "Classes/Common/GameLog.h"
#include "Classes/NetWork/EventChannels.h"

#include <algorithm>
#include <array>
#include <vector>

using namespace Dunmarrow::EventSystem;

// Counts from the call that posted an event; at 0 the next call posts at once.
int g_nDisconnectMsgCount = 0;

namespace {

// The destructor of strEventMsg is protected, so an event can only go through its own Release().
struct Release {
    void operator()(strEventMsg *event) const { event->Release(); }
};
EventChannels<strEventMsg, Release> s_events;
// The types run from 1 to 4 and serve as the index; slot 0 stays empty.
std::array<GameEventHandler, 5> s_handlers{}; // by type

bool isEventType(int type) {
    return type >= GameEvent && type <= SoundEvent;
}

} // namespace

void PushEvent(strEventMsg *event) {
    s_events.push(event);
}

// A sound effect starts once in a frame: eleven of the same would add up to a bang.
static bool isEcho(const strEventMsg &event, std::vector<std::int32_t> &effects) {
    const auto *sound = dynamic_cast<const Sound::strSoundMsg *>(&event);
    // Subtype 0 is Sound::Effect; music is never an echo.
    if (!sound || event.subType != 0)
        return false;
    // The id goes in before the count, so the first one counts 1 and passes. With 7, 9, 7 the
    // third counts 2 and is dropped.
    effects.push_back(sound->soundId);
    return std::ranges::count(effects, sound->soundId) > 1;
}

void DispatchEvents(float) {
    // A new list for each dispatch: the same effect may start again in the next one.
    std::vector<std::int32_t> effects;
    s_events.dispatch([&effects](strEventMsg *event) {
        if (isEcho(*event, effects))
            return;
        if (isEventType(event->type) && s_handlers[event->type])
            s_handlers[event->type](event);
    });
}

void RegisterEventHandler(int type, GameEventHandler handler) {
    if (isEventType(type))
        s_handlers[type] = handler;
}

void ClearEvents() {
    s_events.clear();
}

void PushGameMsgStartup() {
    PushEvent(new Game::strGameMsg(Game::Startup));
}
void PushGameMsgPreloaded() {
    PushEvent(new Game::strGameMsg(Game::Preloaded));
}
void PushGameMsgLoadSettings() {
    PushEvent(new Game::strGameMsg(Game::LoadSettings));
}
void PushGameMsgConfigLoaded() {
    PushEvent(new Game::strGameMsg(Game::ConfigLoaded));
}
void PushGameMsgReturnToLogin() {
    PushEvent(new Game::strGameMsg(Game::ReturnToLogin));
}

// Posts on calls 1, 7, 13 and so on: the first finds 0, the next five find 1 to 5 and only log,
// the seventh finds 6.
void generateDisconnectMsg() {
    constexpr int kCallsForOneEvent = 6;
    if (g_nDisconnectMsgCount == 0) {
        PushEvent(new Net::strNetMsg(Net::Disconnected));
    } else if (g_nDisconnectMsgCount >= kCallsForOneEvent) {
        g_nDisconnectMsgCount = 0;
        PushEvent(new Net::strNetMsg(Net::Disconnected));
        logTips("generateDisconnectMsg repeated!!");
    } else {
        logTips("generateDisconnectMsg already!!");
    }
    // Also after the reset above, so the count goes on from 1 and the next call doesn't post
    // again.
    ++g_nDisconnectMsgCount;
}

namespace Dunmarrow::EventSystem::UI {

void PushAuguryTimeUIMsg() {
    PushEvent(new strAuguryTimeUIMsg);
}
void PushUpdateSelfTiliTimeUIMsg(bool flag) {
    PushEvent(new strUpdateSelfTiliTimeUIMsg(flag));
}
void PushRefreshPlayerUIMsg() {
    PushEvent(new strUIMsg(RefreshPlayer));
}
void PushUpdateDailyTaskUIMsg(std::uint8_t boxFlag) {
    PushEvent(new strUpdateDailyTaskUIMsg(boxFlag));
}
void PushSecondTickUIMsg() {
    PushEvent(new strUIMsg(SecondTick));
}

} // namespace Dunmarrow::EventSystem::UI

void PushSoundEffectMsg(int soundId) {
    if (soundId > 0)
        PushEvent(new Sound::strSoundMsg(Sound::Effect, soundId));
}

void PushMusicMsg(int musicId) {
    if (musicId > 0)
        PushEvent(new Sound::strSoundMsg(Sound::Music, musicId));
}
