/*
 * Shows the writer of a chat line in a popup and offers to send him a friend request. init wires
 * the buttons and SetChatWorld fills in the sender, so it has to be called before the player can
 * tap: the add button sends whatever id is stored.
 */
#include "Classes/UI/Social/ChatTipsLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Social/People.h"

using namespace orvel2d;

namespace Dunmarrow {

namespace {

enum Tag : int { Portrait = 1, Close, AddFriend };
// Looked up inside the portrait, so these values may repeat those of Tag.
enum PortraitTag : int { Level = 1, Name, Power };

} // namespace

bool ChatTipsLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/liaotian_tipslayer.json", kDetailPriority))
        return false;
    onTap(Close, [this] { close(); });
    onTap(AddFriend, [this] {
        askToBeFriends(m_senderId);
        close();
    });
    return true;
}

void ChatTipsLayer::SetChatWorld(const GameNet::SChatWorld &line) {
    m_senderId = line.roleId;
    auto *portrait = find<ui::ImageView>(Portrait);
    // The power label is left out, because this overload of show fills only portrait, name and
    // level.
    const PersonView sender{portrait, find<ui::Label>(Name, portrait), find<ui::Label>(Level, portrait)};
    sender.show(fieldText(line.name), line.gender, line.level);
    sender.level->setText(std::to_string(line.level)); // it has a caption here
    find<ui::Label>(Power, portrait)->setText(std::to_string(line.battleValue));

    const Data::CPlayer &player = Data::CPlayer::getInstance();
    const bool canBeAsked = m_senderId != player.GetRoleId() && !player.isFriend(m_senderId);
    setButtonLook(find<ui::Button>(AddFriend), canBeAsked ? ButtonLook::Gold : ButtonLook::Grey);
}

} // namespace Dunmarrow
