#pragma once

#include "Classes/NetWork/ChatRecords.h"
#include "Classes/UI/Shared/ListRow.h"
#include "Classes/UI/Social/People.h"

namespace orvel2d::ui {
class RichText;
}

namespace Dunmarrow {

// A row of the chat: somebody's line in its bubble, or a notice. The portrait tells who it was.
class ChatMsgItemLayer : public ListRow {
public:
    static ChatMsgItemLayer *create() { return orvel2d::createObject<ChatMsgItemLayer>(); }
    bool init() override;

    void SetChatWorld(const GameNet::SChatWorld &line);
    void SetWorldNotice(const GameNet::S_Net_WorldNotice &notice);

private:
    void ShowSenderTips() const;

    orvel2d::ui::Widget *m_speech = nullptr; // one of these two is shown
    orvel2d::ui::Widget *m_notice = nullptr;
    orvel2d::ui::RichText *m_noticeText = nullptr;
    PersonView m_sender;
    GameNet::SChatWorld m_line{};
};

} // namespace Dunmarrow
