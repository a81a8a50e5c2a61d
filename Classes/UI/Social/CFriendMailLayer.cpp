/*
 * Lists the people who have sent the player something and answers them, singly or all at once. The
 * open tab decides nearly everything: kTabs tells whom to list and which texts to use, and each
 * row keeps its tab to know what its button does. Answers go to the server without touching the
 * list here; refreshTab rebuilds it when the observer calls report a change among the friends.
 */
#include "Classes/UI/Social/CFriendMailLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Social/CFriendMessageLayer.h"
#include "Classes/UI/Social/PersonRow.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Data::CFriend;
using Data::CPlayer;

namespace {

enum Tag : int { FirstTab = 1, Close = 4, FriendCount = 9, Batch = 11, Counter };
enum Tab : std::size_t { Messages, Requests, Stamina };
enum Answer : std::uint8_t { Refuse, Accept, AcceptAll };
enum Taking : std::uint8_t { TakeOne, TakeAll };

// The texts of a tab follow each other.
enum TabText : std::uint32_t { CounterText, EmptyText, EmptyHint, RowVerb, DoneWord, BatchVerb };
// In the order of Tab, which is the index. On the stamina tab the list is wider than the news:
// gifts already taken stay listed, but only a waiting one lights the dot.
constexpr struct {
    CFriend::Selection listed, news;
    std::uint32_t firstText;
} kTabs[] = {{CFriend::WithNewMessage, CFriend::WithNewMessage, 1510},
             {CFriend::Followers, CFriend::Followers, 1520},
             {CFriend::WithGift, CFriend::WithWaitingGift, 1530}};

const char *textOf(Tab tab, TabText text) {
    return GetString(kTabs[tab].firstText + text);
}

int giftsLeftToTake() {
    return CPlayer::getInstance().GetGiveFriendTiliTimes(FromFriends);
}

// A filled stamina list isn't enough to tell, since it also holds people whose gift was taken.
bool doesGiftWait() {
    return std::ranges::any_of(friendIds(CFriend::WithGift), [](std::uint64_t id) {
        return findFriend(id)->GetFriendGiveTiLiFlag() == CFriend::GiftWaits;
    });
}

// Or says that he can't.
bool mayTakeStamina() {
    constexpr std::uint32_t kNoMoreTodayText = 185;
    if (giftsLeftToTake() == 0)
        ShowTipsMessage(GetString(kNoMoreTodayText));
    return giftsLeftToTake() > 0;
}

void acceptAllApply() {
    constexpr std::ptrdiff_t kMostInARequest = 511;
    const std::vector<std::uint64_t> followers = friendIds(CFriend::Followers);
    for (auto next = followers.begin(); next != followers.end();) {
        // exchange hands back the old position while `next` moves on, so [first, next) is one
        // portion. 1100 followers go out as 511, 511 and 78; with none, the loop sends nothing.
        const auto first = std::exchange(next, next + std::min(kMostInARequest, followers.end() - next));
        SendRequestAndWait(kAnswerFollower, std::uint8_t{AcceptAll}, std::vector(first, next));
    }
}

// Somebody who has sent something, and what the player can do about it on this tab.
class CFriendMailItemLayer : public PersonRow {
public:
    static CFriendMailItemLayer *create() { return createObject<CFriendMailItemLayer>(); }

    void setFriend(const CFriend *someone, Tab tab) {
        // The row is filled from an id, and its owner may no longer be found by then.
        if (!someone)
            return;
        m_friendId = someone->GetUniqueCode();
        m_tab = tab;
        const bool isTaken = tab == Stamina && someone->GetFriendGiveTiLiFlag() != CFriend::GiftWaits;
        show(*someone, textOf(tab, RowVerb));
        // Comes after show, which has just set the row up with the tab's ordinary verb.
        if (isTaken)
            showDone(textOf(tab, DoneWord));
        // Only somebody who asks to be a friend can be tapped on the head or declined. Set both
        // ways, so that a row used again for another tab doesn't keep the old state.
        find(Head)->setTouchEnabled(tab == Requests);
        setShown(find(Decline), tab == Requests);
    }

private:
    // Looked up anew each time, so the row holds no pointer to a friend who may be removed
    // meanwhile.
    CFriend *person() const override { return findFriend(m_friendId); }

    void onDecline() override { SendRequestAndWait(kAnswerFollower, std::uint8_t{Refuse}, m_friendId); }

    void onVerb(CFriend &someone) override {
        if (m_tab == Messages)
            openFriendMessageLayer(someone);
        else if (m_tab == Requests)
            SendRequestAndWait(kAnswerFollower, std::uint8_t{Accept}, m_friendId);
        else if (mayTakeStamina())
            SendRequestAndWait(kTakeFriendStamina, std::uint8_t{TakeOne}, m_friendId);
    }

    std::uint64_t m_friendId = 0;
    Tab m_tab = Messages;
};

} // namespace

void openFriendMailLayer() {
    showPopup<CFriendMailLayer>();
}

namespace Dunmarrow {

bool CFriendMailLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/newmessagelayer.json", kPopupPriority))
        return false;
    m_list = RowList::create(find("rows"));
    // Added in the order of Tab, because refreshTab casts the number of the opened one straight
    // back. The buttons have the tags 1, 2 and 3.
    for (const Tab tab : {Messages, Requests, Stamina})
        m_tabs.add(*this, find<ui::Button>(FirstTab + int(tab)), [this] { onTabButton(); });
    markGuideTarget(m_tabs.buttons()[Stamina], kMailTabStep);
    onTap(Batch, [this] { onBatchButton(); });
    onTap(Close, [this] { close(); });
    // Needs the list and the tabs made above.
    refreshTab();
    return true;
}

void CFriendMailLayer::refreshTab() {
    const auto tab = Tab(m_tabs.opened());
    const std::vector<std::uint64_t> people = friendIds(kTabs[tab].listed);
    for (const Tab each : {Messages, Requests, Stamina})
        m_tabs.setNews(each, CPlayer::getInstance().HasFriendTip(kTabs[each].news));
    find<ui::Label>(FriendCount)->setText(friendCountText());
    find<ui::Label>("caption", find(Counter))->setText(textOf(tab, CounterText));
    // For stamina the number is how many gifts may still be taken, not how many people are listed.
    find<ui::Label>("value", find(Counter))
        ->setText(std::to_string(tab == Stamina ? giftsLeftToTake() : int(people.size())));
    setShown(find(Batch), tab != Messages);
    if (tab != Messages) {
        // Requests are all unanswered, so a filled list is enough; gifts have to be looked at one
        // by one.
        const bool isAnyWaiting = tab == Requests ? !people.empty() : doesGiftWait();
        find<ui::Button>(Batch)->setTitleText(textOf(tab, BatchVerb));
        setButtonLook(find<ui::Button>(Batch), isAnyWaiting ? ButtonLook::Gold : ButtonLook::Grey);
    }

    m_list->setEmptyTexts(textOf(tab, EmptyText), textOf(tab, EmptyHint));
    // The row filler owns copies of the ids and the tab, so it doesn't depend on this call's
    // locals. People are looked up only when a row is filled.
    m_list->show<CFriendMailItemLayer>(people.size(), [people, tab](CFriendMailItemLayer &row, std::size_t index) {
        row.setFriend(findFriend(people[index]), tab);
    });
}

void CFriendMailLayer::onTabButton() {
    refreshTab();
    // Done here and not in refreshTab, which also runs when friends change and shouldn't throw a
    // reader back to the top.
    m_list->toStart();
    nextGuideStepIf(kMailTabStep);
}

void CFriendMailLayer::onBatchButton() const {
    // The messages tab never gets here, as its batch button is hidden; what remains is stamina.
    if (m_tabs.opened() == Requests)
        acceptAllApply();
    else if (mayTakeStamina())
        SendRequestAndWait(kTakeFriendStamina, std::uint8_t{TakeAll});
}

} // namespace Dunmarrow
