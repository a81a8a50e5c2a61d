/*
 * Draws one row of the chat, either as a player's line or as a notice, by showing one half of the
 * layout and hiding the other. Both halves are prepared once in init(), and the two setters fill
 * them and switch between them. The row keeps a copy of the line, from which a tap on the portrait
 * shows the sender.
 */
#include "Classes/UI/Social/ChatMsgItemLayer.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/worldNoticeText.h"
#include "Classes/UI/Social/ChatTipsLayer.h"
#include "extensions/Studio/GUI/RichText.h"

#include <ctime>

using namespace orvel2d;

namespace Dunmarrow {

// Hours and minutes by the device's own time zone, padded to two digits: five past nine is 09:05.
static const char *getTimeInfo(std::time_t time) {
    std::tm local{};
    localtime_r(&time, &local);
    return formatString("%02d:%02d", local.tm_hour, local.tm_min);
}

bool ChatMsgItemLayer::init() {
    if (!initRow("json/liaotianitemlayer.json"))
        return false;
    m_speech = find("speech");
    m_sender = {find<ui::ImageView>("head", m_speech), find<ui::Label>("name", m_speech),
                find<ui::Label>("level", m_speech)};
    onQuietTap(m_sender.head, [this] { ShowSenderTips(); });

    m_notice = find("notice");
    ui::Widget *place = find("text", m_notice);
    m_noticeText = ui::RichText::create();
    // Without this the text would take its size from its content, and the size set next wouldn't
    // hold.
    m_noticeText->ignoreContentAdaptWithSize(false);
    m_noticeText->setSize(place->getSize());
    m_noticeText->setPosition(CCPoint(place->getSize().width / 2, place->getSize().height / 2));
    place->addChild(m_noticeText);
    return true;
}

void ChatMsgItemLayer::SetChatWorld(const GameNet::SChatWorld &line) {
    // Copied, not pointed to, so the tap on the portrait doesn't depend on the chat history, which
    // may have moved on by then.
    m_line = line;
    setShown(m_speech, true);
    setShown(m_notice, false);
    m_sender.show(fieldText(line.name), line.gender, line.level);
    find<ui::Label>("time", m_speech)->setText(getTimeInfo(line.time));
    setTextInside(find<ui::Label>("text", m_speech), oneLine(fieldText(line.text)));
}

void ChatMsgItemLayer::SetWorldNotice(const GameNet::S_Net_WorldNotice &notice) {
    constexpr float kFontSize = 24;
    setShown(m_speech, false);
    setShown(m_notice, true);
    // Elements are appended, so those of an earlier notice must go first. Each coloured piece of
    // the new one becomes an element, tagged from 0 up.
    m_noticeText->removeAllElements();
    for (int tag = 0; const auto &[text, color] : worldNoticeText(notice))
        m_noticeText->pushBackElement(
            ui::RichElementText::create(tag++, false, color, 255, text.c_str(), BlackFont.c_str(), kFontSize));
}

void ChatMsgItemLayer::ShowSenderTips() const {
    ChatTipsLayer *sender = ChatTipsLayer::create();
    if (!sender)
        return;
    sender->SetChatWorld(m_line);
    // Hung on the scene and not on the row, so that it isn't bound to the row's place in the list.
    Game::CRootScene::getInstance()->Add2ndNodeChild(sender);
}

} // namespace Dunmarrow
