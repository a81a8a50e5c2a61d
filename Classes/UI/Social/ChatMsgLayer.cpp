/*
 * Runs the chat drawer: it slides in, shows one channel at a time, sends what the player types and
 * slides out. The lines live in g_ChatHistory and the notices in g_WorldNotices; the layer only
 * draws from them. A change of channel goes through SwitchChannel(), which sets the tabs and the
 * writing tools and then calls refreshChannel() for the rows. A sent line is put into the history
 * here, without waiting for it to come back.
 */
#include "Classes/UI/Social/ChatMsgLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CChatRules.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/SensitiveWords.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/TextBox.h"
#include "Classes/UI/Social/ChatMsgItemLayer.h"
#include "Classes/UI/Social/SocialScreens.h"
#include "engine/actions/CCActionProperties.h"
#include "platform/Clock.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Data::CPlayer;
using GameNet::SChatWorld;

namespace {

// A tab's tag is FirstTab plus its channel's value, so the channels' values must agree with the
// layout.
enum Tag : int { Send = 1, Close = 4, Input, FirstTab = 50 }; // in the drawer

constexpr ChatChannel kChannels[] = {WorldChat, AllianceChat, WorldNotices};
constexpr std::size_t kLongestLine = sizeof(SChatWorld::text);
constexpr float kSlideWay = 760, kSlideSeconds = 0.15f;

SChatWorld ownLine(const std::string &text) {
    const CPlayer &player = CPlayer::getInstance();
    SChatWorld line{};
    line.roleId = player.GetRoleId();
    copyStringN(line.name, player.GetPlayerName());
    line.gender = std::uint8_t(player.GetRoleGender());
    line.level = std::uint16_t(player.GetLevel());
    line.battleValue = player.GetDeckBattleValue();
    line.time = fit<std::int32_t>(platform::Clock::seconds());
    // Cut to the field if the text is longer. A text that fills the field leaves no final zero, so
    // the field is to be read with fieldText() and not as a plain C string.
    text.copy(line.text, kLongestLine);
    return line;
}

bool mayLeave(ChatChannel channel, const SChatWorld &line) {
    const ChatVerdict verdict = CChatRules::getInstance().CanSendChatMsg(channel, line.time, fieldText(line.text));
    // The tip and the permission are apart: a tip may be shown for a line that is allowed, too.
    if (verdict.tip != ChatVerdict::NoTip)
        ShowTipsMessage(say(verdict.tip, verdict.number).c_str());
    return verdict.isAllowed;
}

} // namespace

// False if the chat is already open or couldn't be made, so true means that a new one was put on
// the scene.
bool openChatLayer() {
    ChatMsgLayer *chat = ChatMsgLayer::isOpen() ? nullptr : ChatMsgLayer::create();
    if (chat)
        Game::CRootScene::getInstance()->Add2ndNodeChild(chat);
    return chat != nullptr;
}

namespace Dunmarrow {

bool ChatMsgLayer::init() {
    constexpr std::uint32_t kHintText = 1501;
    if (!initializeFilterLayerFromJsonFile("json/liaotianlayer.json", kSecondPopupPriority))
        return false;
    m_drawer = find("drawer");
    m_list = RowList::create(find("rows", m_drawer));
    m_box = TextBox::create(find(Input, m_drawer), GetString(kHintText), kLongestLine);
    if (!m_box)
        return false;
    onQuietTap(find(Send, m_drawer), [this] { send(); });
    m_box->onReturn([this] { send(); });
    onTap(find(Close, m_drawer), [this] { slideOut(); });
    for (const ChatChannel channel : kChannels)
        onQuietTap(find(FirstTab + int(channel), m_drawer), [this, channel] { chooseChannel(channel); });
    // Comes after the list and the box are made, since switching uses both.
    SwitchChannel(WorldChat);

    // The drawer starts 760 to the left of its place in the layout and moves back by the same way,
    // so it ends where the layout has it.
    m_drawer->setPositionX(m_drawer->getPositionX() - kSlideWay);
    m_drawer->runAction(CCMoveBy::create(kSlideSeconds, {kSlideWay, 0}));
    return true;
}

// The open tab is passed over without a sound. A player without an alliance gets a tip, and the
// channel stays as it was.
void ChatMsgLayer::chooseChannel(ChatChannel channel) {
    constexpr std::uint32_t kNoAllianceText = 264;
    if (channel == m_channel)
        return;
    if (channel == AllianceChat && !CPlayer::getInstance().IsBelongAlliance())
        return ShowTipsMessage(GetString(kNoAllianceText));
    PushSoundEffectMsg(kButtonSound);
    SwitchChannel(channel);
}

void ChatMsgLayer::SwitchChannel(ChatChannel channel) {
    constexpr ccColor3B kOpenTab{0xFF, 0xD5, 0x6B}, kClosedTab{0xD5, 0xE6, 0xE0};
    m_channel = channel;
    for (const ChatChannel each : kChannels) {
        auto *tab = find<ui::Button>(FirstTab + int(each), m_drawer);
        // The open tab is the one that isn't bright, so it wears the button's other look.
        tab->setBright(each != channel);
        setWordColor(tab, each == channel ? kOpenTab : kClosedTab);
    }
    // Notices can only be read, so the writing tools give way to the herald.
    const bool canWrite = channel != WorldNotices;
    setShown(find(Input, m_drawer), canWrite);
    setShown(find(Send, m_drawer), canWrite);
    m_box->setVisible(canWrite);
    find("herald", m_drawer)->setVisible(!canWrite);
    refreshChannel(channel);
    m_list->toStart();
}

void ChatMsgLayer::onChatChanged(int channel) {
    // The refresh is put off, and the lambda reads m_channel when it runs. If the player has
    // changed tabs meanwhile, the channel open by then is drawn.
    if (channel == m_channel)
        callSoon(this, [this] { refreshChannel(m_channel); });
}

void ChatMsgLayer::refreshChannel(int channel) {
    if (channel != m_channel)
        return;
    // SwitchChannel() calls back here, but with WorldChat, so it doesn't go round again. Returning
    // matters, as the rows below would be those of the alliance.
    if (channel == AllianceChat && !CPlayer::getInstance().IsBelongAlliance()) // he was thrown out meanwhile
        return SwitchChannel(WorldChat);
    const int count = channel == WorldNotices ? g_WorldNotices.size() : g_ChatHistory[channel].size();
    m_list->show<ChatMsgItemLayer>(count, [channel, count](ChatMsgItemLayer &row, std::size_t place) {
        // Lines are stored oldest first and shown newest first: of 5 lines, place 0 shows index 4
        // and place 4 shows index 0.
        const int index = count - 1 - int(place);
        if (channel == WorldNotices)
            row.SetWorldNotice(g_WorldNotices[index]);
        else
            row.SetChatWorld(g_ChatHistory[channel][index]);
    });
}

// The length is checked in bytes, so letters of several bytes count for more. A text refused here
// or further down stays in the box.
void ChatMsgLayer::send() {
    const std::string typed = m_box->getText();
    if (typed.size() > kLongestLine)
        return ShowTipsMessage(GetString(kTooLongText));
    if (typed.empty() || m_channel == WorldNotices)
        return;
    const SChatWorld line = ownLine(ReplaceSensitiveWord(typed));
    const MessageName request = m_channel == WorldChat ? kWorldChatLine : kAllianceChatLine;
    // The order counts: without a connection the chat rules aren't asked and give no tip, and
    // nothing is sent that they forbid. Only a line that was sent gets into the history.
    if (!hasLine() || !mayLeave(m_channel, line) || !SendRequest(request, std::to_array(line.text)))
        return;
    g_ChatHistory[m_channel].PushBackData(line);
    refreshChannel(m_channel);
    m_list->toStart();
    m_box->setText("");
}

void ChatMsgLayer::slideOut() {
    // Touches are turned off first, so nothing can be tapped, and no second closing started, while
    // the drawer moves.
    m_touchGroup->setTouchEnabled(false);
    m_drawer->runAction(CCMoveBy::create(kSlideSeconds, {-kSlideWay, 0}));
    // Waits as long as the slide takes, or the layer would vanish before the drawer is out.
    callAfter(this, kSlideSeconds, [this] { close(); });
    if (CMainBottomLayer2 *bar = CMainBottomLayer2::instance())
        bar->ShowLatestChat();
}

} // namespace Dunmarrow
