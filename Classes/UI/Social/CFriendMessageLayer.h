#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

#include <cstdint>

namespace Dunmarrow::Data {
class CFriend;
}

void openFriendMessageLayer(Dunmarrow::Data::CFriend &someone);
void refreshFriendMessageLayer(std::uint64_t senderId); // a message has come: it is read, if its sender is shown

namespace Dunmarrow {

class RowList;
class TextBox;

// What the player and one friend write to each other, the newest on top. It closes when the friendship ends.
class CFriendMessageLayer : public CFilterLayer,
                            public SingleInstance<CFriendMessageLayer>,
                            public Data::CPlayerObserver {
public:
    static CFriendMessageLayer *create() { return orvel2d::createObject<CFriendMessageLayer>(); }
    bool init() override;

    void SetFriend(Data::CFriend &someone);
    void RefreshFriendMessage(std::uint64_t friendId);
    void onFriendsChanged() override;

private:
    void showMessages();
    void send();

    TextBox *m_text = nullptr;
    RowList *m_list = nullptr;
    std::uint64_t m_friendId = 0;
};

} // namespace Dunmarrow
