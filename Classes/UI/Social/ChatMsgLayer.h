#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

class RowList;
class TextBox;

// The chat, a drawer at the left of the home page: what everybody says, what the alliance says and what has happened to
// players, the newest on top. The player's own lines stand there as soon as he sends them.
class ChatMsgLayer : public CFilterLayer, public SingleInstance<ChatMsgLayer>, public Data::CPlayerObserver {
public:
    static ChatMsgLayer *create() { return orvel2d::createObject<ChatMsgLayer>(); }
    bool init() override;

    void SwitchChannel(ChatChannel channel);
    void refreshChannel(int channel); // if it is the one that is shown
    void onChatChanged(int channel) override;

private:
    void chooseChannel(ChatChannel channel);
    void send();
    void slideOut();

    orvel2d::ui::Widget *m_drawer = nullptr;
    RowList *m_list = nullptr;
    TextBox *m_box = nullptr;
    ChatChannel m_channel = WorldChat;
};

} // namespace Dunmarrow
