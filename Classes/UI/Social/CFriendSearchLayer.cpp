/*
 * Finds people whom the player can ask to be friends and shows them as rows. The results lie in a
 * shared friend list outside the layer, read by place through getFriendListItem. Whoever changes
 * that list must have the rows rebuilt with reloadList(), which openFriendSearchLayer() does for a
 * layer that is already open. Leaving the layer releases the results. The text box serves both
 * names and game master commands, and onSearchButton() tells them apart.
 */
#include "Classes/UI/Social/CFriendSearchLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/TextBox.h"
#include "Classes/UI/Social/PersonRow.h"

#include <array>

using namespace Dunmarrow;
using namespace orvel2d;
using Data::CFriend;
using Data::CPlayer;

namespace {

enum Tag : int { Name = 2, Close = 4, Search = 8, FriendCount, Recommend = 11 };

constexpr std::uint32_t kKnownText = 59, kAskVerb = 1540, kAskedWord = 1541;

// One of those who were found, by his place among them.
class CFriendSearchItemLayer : public PersonRow {
public:
    static CFriendSearchItemLayer *create() { return createObject<CFriendSearchItemLayer>(); }

    // Only the place is kept, and person() reads the entry anew each time. If there is no entry at
    // that place, the row is left unchanged.
    void setFriend(unsigned index) {
        m_index = index;
        const CFriend *someone = person();
        if (!someone)
            return;
        show(*someone, GetString(kAskVerb));
        if (someone->GetStateHasDone())
            showDone(GetString(kAskedWord));
    }

private:
    CFriend *person() const override { return getFriendListItem(m_index); }

    // The mark is put on the shared entry, not on the row, so it outlives a rebuilding of the
    // rows. The row is then drawn again from that entry.
    void onVerb(CFriend &someone) override {
        if (!askToBeFriends(someone.GetUniqueCode()))
            return;
        someone.SetStateHasDone(true);
        setFriend(m_index);
    }

    unsigned m_index = 0;
};

// Something must follow the prefix: "/gm " alone has 4 characters and is no command. Without the
// flag the text is searched for as a name, whatever it begins with.
bool isGmCommand(const std::string &text) {
    constexpr std::string_view kPrefix = "/gm ";
    return text.size() > kPrefix.size() && text.starts_with(kPrefix) && CPlayer::getInstance().GetGMFlag() == 1;
}

constexpr int kLongestCommand = 4094; // bytes: what a packet holds

void sendGmCommand(const std::string &text) {
    if (text.size() > kLongestCommand)
        return ShowTipsMessage(GetString(kTooLongText));
    // The text goes without a terminator of its own, so the zero is added as a last field.
    SendRequest(kGmCommand, std::vector(text.begin(), text.end()), '\0');
}

} // namespace

// The old results go before the layer opens or reloads, or they would be seen until the answer
// comes.
void requestFriendRecommend() {
    releaseFriendList();
    openFriendSearchLayer();
    SendRequestAndWait(kRecommendFriends);
}

void openFriendSearchLayer() {
    if (CFriendSearchLayer::isOpen())
        CFriendSearchLayer::instance()->reloadList();
    else
        showPopup<CFriendSearchLayer>();
}

namespace Dunmarrow {

bool CFriendSearchLayer::init() {
    constexpr std::uint32_t kHintText = 1502;
    if (!initializeFilterLayerFromJsonFile("json/friend_searchl_ayer.json", kPopupPriority))
        return false;
    m_list = RowList::create(find("rows"));
    // The box takes the length of a command, far more than a name may have, so searchFor() must
    // check the length again.
    m_name = TextBox::create(find(Name), GetString(kHintText), kLongestCommand);
    if (!m_name)
        return false;
    onTap(Search, [this] { onSearchButton(); });
    m_name->onReturn([this] { onSearchButton(); });
    onTap(Recommend, requestFriendRecommend);
    onTap(Close, [this] { close(); });
    return true;
}

void CFriendSearchLayer::onEnter() {
    CFilterLayer::onEnter();
    onFriendsChanged();
    reloadList();
    nextGuideStepIf(kSearchOpensStep);
}

// The list is shared, so it is emptied here and not left for the next opening.
void CFriendSearchLayer::onExit() {
    releaseFriendList();
    CFilterLayer::onExit();
}

void CFriendSearchLayer::onFriendsChanged() {
    find<ui::Label>(FriendCount)->setText(friendCountText());
}

void CFriendSearchLayer::reloadList() {
    m_list->show<CFriendSearchItemLayer>(
        getFriendListNum(), [](CFriendSearchItemLayer &row, std::size_t index) { row.setFriend(unsigned(index)); });
    m_list->toStart();
}

void CFriendSearchLayer::onSearchButton() {
    const std::string text = m_name->getText();
    if (isGmCommand(text))
        sendGmCommand(text);
    else if (!text.empty())
        searchFor(text);
}

// His own name and those of his friends are answered with a tip, without asking the server.
void CFriendSearchLayer::searchFor(const std::string &name) {
    const CPlayer &player = CPlayer::getInstance();
    std::array<char, sizeof(GameNet::SSCFriendData::name)> field{};
    if (name == player.GetPlayerName() || player.getFriendsNameInBag(name.c_str()))
        return ShowTipsMessage(GetString(kKnownText));
    // One byte must stay for the final zero: a field of n bytes takes a name of at most n - 1. As
    // the array starts zeroed, the copied name is then terminated.
    if (name.size() >= field.size())
        return ShowTipsMessage(GetString(kTooLongText));
    name.copy(field.data(), field.size());
    SendRequestAndWait(kSearchFriend, field);
    // Reached only when a request was made; a refused name stays in the box to be corrected.
    m_name->setText("");
}

} // namespace Dunmarrow
