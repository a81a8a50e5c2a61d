/*
 * Helpers that the social screens share: fitting text into a label, filling in a person's
 * portrait, name and level, and reaching friends through CPlayer. friendIds copies out ids and
 * findFriend turns one back into a pointer at the moment of use, so a screen need not hold a
 * pointer that may go stale.
 */
#include "Classes/UI/Social/People.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "platform/TextPainter.h"

using namespace orvel2d;

namespace Dunmarrow {

using Data::CFriend;
using Data::CPlayer;

// Tries sizes from 24 down to 14 in steps of 2 and keeps the first at which the text is no higher
// than the label. At 14 it stops without measuring, so a very long text may still be too high.
void setTextInside(ui::Label *label, std::string_view text) {
    constexpr int kLargest = 24, kSmallest = 14;
    const CCSize room = label->getSize();
    const auto fits = [&](int size) {
        return platform::TextPainter::measure(text, {"", size}, {int(room.width), 0}).height <= room.height;
    };
    int size = kLargest;
    while (size > kSmallest && !fits(size))
        size -= 2;
    label->setFontSize(size);
    label->setText(std::string(text));
}

void PersonView::show(std::string_view roleName, int gender, int roleLevel) const {
    head->loadTexture(GetHeadPicture(gender));
    name->setText(oneLine(roleName));
    level->setText(say(kLevelNumberText, roleLevel));
}

void PersonView::show(const CFriend &someone) const {
    constexpr std::uint32_t kPowerText = 90;
    show(someone.GetRoleName(), someone.GetGender(), someone.GetLevel());
    if (power)
        power->setText(say(kPowerText, someone.GetFriendBattleVal()));
}

std::vector<std::uint64_t> friendIds(int selection) {
    std::vector<CFriend *> people;
    CPlayer::getInstance().GetFriendInBag(people, selection);
    std::vector<std::uint64_t> ids;
    for (const CFriend *someone : people)
        ids.push_back(someone->GetUniqueCode());
    return ids;
}

CFriend *findFriend(std::uint64_t id) {
    return CPlayer::getInstance().GetFriendByUniqueCode(id);
}

// Somebody who is a friend already costs no request: the player is just told so, and the result is
// true. When sending fails, no tip is shown from here.
bool askToBeFriends(std::uint64_t roleId) {
    constexpr std::uint32_t kKnownText = 59, kAskedText = 60;
    const bool isKnown = CPlayer::getInstance().isFriend(roleId);
    if (!isKnown && !SendRequest(kAddFriend, roleId))
        return false;
    ShowTipsMessage(GetString(isKnown ? kKnownText : kAskedText));
    return true;
}

const char *friendCountText() {
    const CPlayer &player = CPlayer::getInstance();
    return formatString("%d/%d", player.GetFriendNum(), player.GetFriendsNumLimt());
}

void showDeckOf(const CFriend &someone, bool canDelete) {
    AddFriendDeckHeroesLayer(*someone.GetFriendDetailInfo(), std::uint32_t(someone.GetFriendBattleVal()), canDelete);
}

} // namespace Dunmarrow
