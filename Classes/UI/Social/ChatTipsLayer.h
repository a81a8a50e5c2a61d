#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/NetWork/ChatRecords.h"

namespace Dunmarrow {

// Who has written a line of the chat, and the way to ask him to be a friend.
class ChatTipsLayer : public CFilterLayer {
public:
    static ChatTipsLayer *create() { return orvel2d::createObject<ChatTipsLayer>(); }
    bool init() override;

    void SetChatWorld(const GameNet::SChatWorld &line);

private:
    std::uint64_t m_senderId = 0;
};

} // namespace Dunmarrow
