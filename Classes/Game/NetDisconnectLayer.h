#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

// The line to the game server is gone: the player may connect again. With a message it is the server that ended it: the
// player may only leave.
void AddNetDisconnectTipsLayer(const char *message = nullptr);
// For a button that leads nowhere without the server. False has told of the loss, as a request would.
bool hasLine();
// The update has failed, and the player has read it. The update screen defines this: it tries again.
void onNetExceptionButton();

namespace Dunmarrow {

class CNetDisconnectTipsLayer : public CFilterLayer, public SingleInstance<CNetDisconnectTipsLayer> {
public:
    static CNetDisconnectTipsLayer *create() { return orvel2d::createObject<CNetDisconnectTipsLayer>(); }
    bool init() override;
    void onExit() override;

    void SetTipsText(const char *message);

private:
    void restart();

    orvel2d::ui::Button *m_restart = nullptr;
    orvel2d::ui::Button *m_back = nullptr;
    orvel2d::ui::Button *m_exit = nullptr;
    orvel2d::ui::Label *m_label = nullptr;
};

// What the update screen shows when the update has failed.
class NetExceptionTipsLayer : public CFilterLayer, public SingleInstance<NetExceptionTipsLayer> {
public:
    static NetExceptionTipsLayer *create() { return orvel2d::createObject<NetExceptionTipsLayer>(); }
    bool init() override;

    void SetTipsText(const char *text);

private:
    orvel2d::ui::Label *m_label = nullptr;
};

} // namespace Dunmarrow
