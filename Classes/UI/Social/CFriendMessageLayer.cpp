/*
 * Shows the private conversation with one friend, newest line first, and sends new lines to him.
 * The screen keeps the friend's id and the history keeps the messages; showMessages joins the two
 * whenever a line is sent, one arrives or the friend is changed. Opening it for somebody else
 * reuses the open screen. Showing a conversation also marks it as read, and SetFriend tells the
 * observers so.
 */
#include "Classes/UI/Social/CFriendMessageLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CPrivateChatHistory.h"
#include "Classes/Data/Tables/SensitiveWords.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/ChatRecords.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/TextBox.h"
#include "Classes/UI/Social/People.h"
#include "platform/Clock.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Data::CFriend;

namespace {

enum Tag : int { Close = 4, Send = 7, Text = 10 };

// One byte of the field is kept for the terminator.
constexpr std::size_t kLongestLine = sizeof(GameNet::_SChatInfo::text) - 1;

CPrivateChatHistory &history() {
    return CPrivateChatHistory::getInstance();
}

std::string ageText(std::uint64_t time) {
    constexpr struct {
        std::uint64_t seconds;
        std::uint32_t text;
    } kUnits[] = {{86400, 54}, {3600, 55}, {60, 56}};
    constexpr std::uint32_t kJustNowText = 57;
    const auto now = std::uint64_t(platform::Clock::seconds());
    // A message from the future gets the age 0; a plain unsigned subtraction would wrap round to
    // an enormous one.
    const std::uint64_t age = now - std::min(time, now); // the clock may have been set back
    // Works because the units run from long to short. An age of 7300 seconds is less than a day
    // but at least an hour, and 7300 / 3600 gives 2 hours. Below 60 none fits.
    for (const auto &unit : kUnits)
        if (age >= unit.seconds)
            return say(unit.text, int(age / unit.seconds));
    return GetString(kJustNowText);
}

// A message in its bubble. It has a layout for the player's and one for the friend's, and shows one of them.
class CFriendMessageItemLayer : public ListRow {
public:
    static CFriendMessageItemLayer *create() { return createObject<CFriendMessageItemLayer>(); }

    bool init() override {
        if (!initRow("json/friendmessageitemlayer.json"))
            return false;
        // The second layout joins the touch group next to the row's own. Without it the row fails
        // to be created, so SetMessage needn't test for it.
        m_received = loadLayout("json/friendmessageitem2layer.json");
        if (m_received)
            m_touchGroup->addWidget(m_received);
        return m_received != nullptr;
    }

    void SetMessage(const CFriend &someone, const SRecordChatMsg &message) {
        const Data::CPlayer &player = Data::CPlayer::getInstance();
        m_layout->setVisible(message.isSent());
        m_received->setVisible(!message.isSent());
        // Both layouts use the same names for their widgets, so every search below has to start
        // from the one that is shown.
        ui::Widget *shown = message.isSent() ? m_layout : m_received;
        const PersonView writer{find<ui::ImageView>("ImageView_pic", shown), find<ui::Label>("Label_name", shown),
                                find<ui::Label>("Label_lvl", shown)};
        if (message.isSent())
            writer.show(player.GetPlayerName(), player.GetRoleGender(), player.GetLevel());
        else
            writer.show(someone);
        find<ui::Label>("Label_state", shown)->setText(ageText(message.time));
        setTextInside(find<ui::Label>("Label_message", shown), oneLine(message.words()));
    }

private:
    ui::Layout *m_received = nullptr;
};

} // namespace

void openFriendMessageLayer(CFriend &someone) {
    CFriendMessageLayer *screen =
        CFriendMessageLayer::isOpen() ? CFriendMessageLayer::instance() : CFriendMessageLayer::create();
    if (!screen)
        return;
    // Done for a new screen and an open one alike; only one that has no parent yet is then added
    // to the scene.
    screen->SetFriend(someone);
    if (!screen->getParent())
        Game::CRootScene::getInstance()->Add2ndNodeChild(screen);
}

void refreshFriendMessageLayer(std::uint64_t senderId) {
    if (CFriendMessageLayer::isOpen())
        CFriendMessageLayer::instance()->RefreshFriendMessage(senderId);
}

namespace Dunmarrow {

bool CFriendMessageLayer::init() {
    constexpr std::uint32_t kHintText = 1501;
    constexpr int kFontSize = 22; // the longest line takes three
    if (!initializeFilterLayerFromJsonFile("json/friendmessagelayer.json", kSecondPopupPriority))
        return false;
    // The saved messages have to be there before SetFriend sorts and shows them.
    history().loadPrivateChatRecords();
    m_list = RowList::create(find("rows"));
    m_text = TextBox::create(find(Text), GetString(kHintText), kLongestLine);
    if (!m_text)
        return false;
    m_text->setFontSize(kFontSize);
    onTap(Send, [this] { send(); });
    m_text->onReturn([this] { send(); });
    onTap(Close, [this] { close(); });
    return true;
}

void CFriendMessageLayer::SetFriend(CFriend &someone) {
    m_friendId = someone.GetUniqueCode();
    // Cleared before the observers are told at the end, since they count the friends with new
    // messages again at that call.
    someone.SetNewMessageTag(false);
    find<ui::Label>("text", find("title"))->setText(oneLine(someone.GetRoleName()));
    // The rows rely on the order of time, because they are read from the end.
    history().sortByTime(m_friendId);
    showMessages();
    m_list->toStart();
    CPlayerObserver::tell(&CPlayerObserver::onFriendNews);
}

void CFriendMessageLayer::RefreshFriendMessage(std::uint64_t friendId) {
    // A line from anybody else changes nothing here, and his mark for new messages stays.
    CFriend *someone = friendId == m_friendId ? findFriend(friendId) : nullptr;
    if (!someone)
        return;
    someone->SetNewMessageTag(false);
    // The history is read when the call comes round, not at this moment.
    callSoon(this, [this] { showMessages(); });
}

void CFriendMessageLayer::showMessages() {
    const std::size_t count = history().conversationWith(m_friendId).size();
    // Only the id is captured, and friend and conversation are looked up for each row, as either
    // may have changed since `count` was taken.
    m_list->show<CFriendMessageItemLayer>(count, [id = m_friendId](CFriendMessageItemLayer &row, std::size_t place) {
        const CFriend *writer = findFriend(id);
        if (!writer)
            return;
        // Counts from the back: of 5 messages, row 0 shows the one at 4 and row 4 the one at 0.
        if (const auto &messages = history().conversationWith(id); place < messages.size())
            row.SetMessage(*writer, messages.rbegin()[place]);
    });
}

void CFriendMessageLayer::onFriendsChanged() {
    // Without the friend there is nobody to write to, and the rows would find no writer.
    if (!findFriend(m_friendId))
        close();
}

void CFriendMessageLayer::send() {
    GameNet::_SChatInfo message{m_friendId, {}};
    const std::string typed = m_text->getText();
    // Measured in bytes, as the field is, and before any word is replaced. The text stays in the
    // box to be shortened.
    if (typed.size() > kLongestLine)
        return ShowTipsMessage(GetString(kTooLongText));
    if (typed.empty())
        return;
    const std::string words = ReplaceSensitiveWord(typed);
    copyStringN(message.text, words.c_str());
    if (!SendRequest(kPrivateChatLine, message))
        return;
    // Reached only if the request went out; otherwise the typed text is kept and the history has
    // no line that wasn't sent. The player sees the words as they were sent, with the
    // replacements. Appended last, the line appears in row 0, which is why the list goes to its
    // start.
    history().append(m_friendId, SRecordChatMsg::kSent, words);
    showMessages();
    m_list->toStart();
    m_text->setText("");
}

} // namespace Dunmarrow
