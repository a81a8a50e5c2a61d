#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "extensions/Studio/GUI/TextField.h"

namespace Dunmarrow {

// The sign-in. Where the game is published through a channel, its login service says who the player is; elsewhere the
// player types an account. The login server's answer goes on to the choice of a game server.
class CLoginLayer : public CGameBaseLayer {
public:
    static CLoginLayer *create() { return orvel2d::createObject<CLoginLayer>(); }
    bool init() override;

    static bool IsValidAccountString(const char *text); // letters, digits and _ . @

private:
    void RefreshLoginPanels();
    void OnAccountLoginButton();

    orvel2d::ui::Widget *m_accountPanel = nullptr;
    orvel2d::ui::Widget *m_channelPanel = nullptr;
    orvel2d::ui::TextField *m_account = nullptr;
    orvel2d::ui::TextField *m_password = nullptr;
};

} // namespace Dunmarrow
