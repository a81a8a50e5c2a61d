/*
 * Lists the player's friends and lets him act on each of them, with ways to the mail and the
 * search. A row keeps the friend's id and no pointer, and looks the friend up again at each tap.
 * The list is filled on entering and again when the friends change; mere news about them only
 * touches the mail's dot. The bars above and below the page are attached on entering and taken off
 * on leaving.
 */
#include "Classes/UI/Social/CFriendRankLayer.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Social/CFriendMailLayer.h"
#include "Classes/UI/Social/CFriendMessageLayer.h"
#include "Classes/UI/Social/CFriendSearchLayer.h"
#include "Classes/UI/Social/People.h"

using namespace orvel2d;

namespace Dunmarrow {

using Data::CFriend;

namespace {

const InterfaceScreen<CFriendRankLayer> s_screen(FriendInterface, ScreenNeeds::OnlyTheModel);

// Tags of widgets in the page's layout, so they must agree with the json; NewTip is 8 and Search
// 9.
enum Tag : int { Mail = 7, NewTip, Search, Count = 13 };

// One friend. He keeps his place when he is given stamina, until the list is made anew.
class CFriendRankItemLayer : public ListRow {
public:
    static CFriendRankItemLayer *create() { return createObject<CFriendRankItemLayer>(); }

    bool init() override {
        if (!initRow("json/friendrankitemlayer.json"))
            return false;
        m_person = {find<ui::ImageView>(Head), find<ui::Label>(Name), find<ui::Label>(Level), find<ui::Label>(Power)};
        onFriendTap(Head, [](CFriend &someone) { showDeckOf(someone, true); });
        onFriendTap(Write, [](CFriend &someone) { openFriendMessageLayer(someone); });
        onFriendTap(Give, [this](CFriend &someone) { give(someone); });
        return true;
    }

    // Also called by give() to redraw the row, since the button and the "given" mark both follow
    // the friend's flag. With null the row stays as it was.
    void setFriend(const CFriend *someone) {
        if (!someone)
            return;
        m_friendId = someone->GetUniqueCode();
        m_person.show(*someone);
        setShown(find(Give), someone->IsGiveFlagAvailable());
        find("given")->setVisible(!someone->IsGiveFlagAvailable());
    }

private:
    enum RowTag : int { Level = 1, Head = 3, Write, Name, Power = 7, Give };

    // The friend is looked up when the tap comes, not when the row is made. If he is gone by then,
    // the tap does nothing, and act can count on a living friend.
    void onFriendTap(RowTag widget, std::function<void(CFriend &)> act) {
        onTap(find(widget), [this, act = std::move(act)] {
            if (CFriend *someone = findFriend(m_friendId))
                act(*someone);
        });
    }

    // The flag changes only once the request has gone through; after a failure the button stays,
    // and he can try again.
    void give(CFriend &someone) {
        if (!SendRequestAndApply(kGiveFriendStamina, m_friendId))
            return;
        someone.SetGiveTiLiFlag(false);
        setFriend(&someone);
    }

    PersonView m_person;
    std::uint64_t m_friendId = 0;
};

} // namespace

bool CFriendRankLayer::init() {
    if (!initializeLayerFromJsonFile("json/friendranklayer.json"))
        return false;
    m_list = RowList::create(find("rows"));
    onTap(Mail, [] {
        checkNoviceGuideClickAt(kFriendMailStep);
        openFriendMailLayer();
    });
    onTap(Search, [] {
        checkNoviceGuideClickAtTrigger(kSearchFriendsTrigger);
        requestFriendRecommend();
    });
    markGuideTarget(find(Mail), kFriendMailStep);
    markGuideTarget(find(Search), kSearchFriendsTrigger);
    return true;
}

// The list and the dot are brought up to date first, as the friends may have changed while the
// page was away.
void CFriendRankLayer::onEnter() {
    onFriendsChanged();
    CGameBaseLayer::onEnter();
    attachMainBottomLayer(this);
    AddMainTopLayer(this);
    tryShowNoviceGuide();
}

void CFriendRankLayer::onExit() {
    detachMainBottomLayer();
    RemoveMainTopLayer();
    CGameBaseLayer::onExit();
}

void CFriendRankLayer::onFriendsChanged() {
    refreshFriendList();
    showNewTip();
}

void CFriendRankLayer::refreshFriendList() {
    const std::vector<std::uint64_t> friends = friendIds(CFriend::Friends);
    find<ui::Label>(Count)->setText(friendCountText());
    // The lambda holds its own copy of the ids, so each row's index fits the count given to
    // show().
    m_list->show<CFriendRankItemLayer>(friends.size(), [friends](CFriendRankItemLayer &row, std::size_t index) {
        row.setFriend(findFriend(friends[index]));
    });
}

void CFriendRankLayer::showNewTip() {
    // The kinds are bits joined into one mask, so a single call asks about messages, followers and
    // gifts.
    constexpr int kAnything = CFriend::WithNewMessage | CFriend::Followers | CFriend::WithWaitingGift;
    find(NewTip)->setVisible(Data::CPlayer::getInstance().HasFriendTip(kAnything));
}

} // namespace Dunmarrow
