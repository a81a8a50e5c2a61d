// The three lines of the home page's bar for what is said.

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Data/Player/countDown.h"
#include "Classes/Game/FrameRoutine.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/worldNoticeText.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/Studio/GUI/RichText.h"

#include <functional>
#include <utility>

using namespace orvel2d;

// Holds for notices and for chat lines, each in its own queue. The one on screen counts too, since
// it stays at the front until it is done. When a queue is full, the newcomer is dropped and not
// the oldest.
static constexpr std::size_t kMostWaiting = 20;
// Kept outside the bar, so the time runs on while there is no bar.
static int s_gmNoticeTime = 0; // seconds left

static const Countdown s_countdown(updateGMNoticeTime);

void updateGMNoticeTime(int seconds) {
    // 0 also stands for a notice without a time limit. Returning here keeps such a notice from
    // being hidden: HideGMNotice runs only on the step from a positive time to 0.
    if (s_gmNoticeTime <= 0)
        return;
    s_gmNoticeTime = countDown(s_gmNoticeTime, seconds);
    Dunmarrow::CMainBottomLayer2 *bar = Dunmarrow::CMainBottomLayer2::instance();
    if (s_gmNoticeTime == 0 && bar)
        bar->HideGMNotice();
}

namespace Dunmarrow {

using GameNet::S_Net_WorldNotice;
using GameNet::SChatWorld;
using GameNet::SGMNoticeInfo;

// The text passes from x on to the left, until its end is there.
static void pass(ui::Widget *text, float x, std::function<void()> whenDone) {
    constexpr float kEnd = 100, kPointsPerSecond = 100;
    // The way grows with the text, so the speed is the same for all. A text 300 wide that starts
    // at 500 goes 300 + 500 - 100 = 700 points in 7 seconds and stops at x = -200, with its right
    // end at 100.
    const float way = text->getSize().width + x - kEnd;
    text->setPositionX(x);
    text->runAction(
        CCSequence::create(CCMoveBy::create(way / kPointsPerSecond, {-way, 0}), callAction(std::move(whenDone))));
}

void CMainBottomLayer2::bindTickers() {
    m_worldNoticePanel = find<ui::Layout>(WorldNoticePanel);
    m_worldNoticePanel->setVisible(false);
    m_worldNotice = ui::RichText::create();
    // The size must follow the content, because pass reads the width to find the length of the
    // way. The anchor at the left edge makes x the beginning of the text.
    m_worldNotice->ignoreContentAdaptWithSize(true);
    m_worldNotice->setAnchorPoint({0, 0.5f});
    m_worldNotice->setPositionY(28);
    m_worldNotice->setZOrder(10);
    m_worldNoticePanel->addChild(m_worldNotice);

    m_gmNoticePanel = find<ui::Layout>(GMNoticePanel);
    m_gmNoticePanel->setVisible(false);
    m_gmNotice = find<ui::Label>(1, m_gmNoticePanel);

    m_chatPanel = find<ui::Layout>(1, find(Chat));
    m_chatPanel->setVisible(false);
    m_chatLine = find<ui::Label>(1, m_chatPanel);
    onTap(find<ui::ImageView>(2, m_chatPanel), [this] { openChat(); });
    // Lines said before the bar was made are played first, in the order of the history.
    m_chatLines.assign(g_ChatHistory[WorldChat].begin(), g_ChatHistory[WorldChat].end());
}

// What happened to players

void CMainBottomLayer2::PushWorldNotice(const S_Net_WorldNotice &notice) {
    if (m_worldNotices.size() >= kMostWaiting)
        return;
    m_worldNotices.push_back(notice);
    // A visible panel means that a notice is passing, and OnWorldNoticeDone will fetch this one.
    // Off screen it just waits for onEnter.
    if (IsLayoutRunning() && !m_worldNoticePanel->isVisible())
        ShowNextWorldNotice();
}

void CMainBottomLayer2::ShowNextWorldNotice() {
    constexpr float kBegin = 500;
    if (m_worldNotices.empty())
        return;
    BuildWorldNoticeText(m_worldNotices.front());
    m_worldNoticePanel->setVisible(true);
    pass(m_worldNotice, kBegin, [this] { OnWorldNoticeDone(); });
}

void CMainBottomLayer2::OnWorldNoticeDone() {
    // Removed only now, after its pass, so the front of the queue is the notice on screen. The
    // panel is hidden before the next is tried, and with an empty queue it stays hidden, which
    // tells PushWorldNotice that the line is free.
    m_worldNotices.pop_front();
    m_worldNoticePanel->setVisible(false);
    ShowNextWorldNotice();
}

void CMainBottomLayer2::BuildWorldNoticeText(const S_Net_WorldNotice &notice) {
    constexpr float kFontSize = 30;
    m_worldNotice->removeAllElements();
    for (int tag = 0; const auto &[text, color] : worldNoticeText(notice)) {
        CCLabelTTF *label = CCLabelTTF::create(text.c_str(), BlackFont.c_str(), kFontSize);
        label->setFontSize(kFontSize); // whatever it is created with, its first text sets the size back
        label->setColor(color);
        m_worldNotice->pushBackElement(ui::RichElementCustomNode::create(tag++, color, 255, label));
    }
    // Lays out the new elements, so that pass, which comes next, measures this text and not the
    // one before.
    m_worldNotice->formatText();
}

// What players say

static std::string spoken(const SChatWorld &line) {
    return oneLine(fieldText(line.name) + GetWord(":") + fieldText(line.text));
}

void CMainBottomLayer2::PushChatWorld(const SChatWorld &line) {
    if (m_isChatBlocked || m_chatLines.size() >= kMostWaiting)
        return;
    m_chatLines.push_back(line);
    if (IsLayoutRunning())
        ShowNextChatWorld();
}

// A line rolls in from below and, if others wait by then, stays for a while and rolls out.
void CMainBottomLayer2::ShowNextChatWorld() {
    // One roll ends at -11 + 33 = 22, the same height as kInPlace in ShowLatestChat; a second one
    // takes the line out to 55. With the stay between them that makes 0.66 + 2 + 0.66 = 3.32
    // seconds.
    constexpr float kBelow = -11, kRise = 33, kSeconds = 0.66f, kStay = 2;
    if (!m_chatMayShow)
        return;
    m_chatLine->stopAllActions();
    // With nothing waiting, the last line simply stays in view where it stopped.
    if (m_chatLines.empty())
        return;
    m_chatLine->setText(spoken(m_chatLines.front()));
    m_chatLine->setPositionY(kBelow);
    m_chatLine->setVisible(true);
    m_chatPanel->setVisible(true);
    const auto roll = [] { return CCMoveBy::create(kSeconds, {0, kRise}); };
    auto *done = callAction([this] { OnChatWorldDone(); });
    // The line about to roll is still in the queue, so more than one means that another waits
    // behind it.
    if (m_chatLines.size() > 1)
        m_chatLine->runAction(CCSequence::create(roll(), CCDelayTime::create(kStay), roll(), done));
    else
        m_chatLine->runAction(CCSequence::create(roll(), done));
    m_chatMayShow = false;
}

void CMainBottomLayer2::OnChatWorldDone() {
    // openChat may have emptied the queue, and pop_front must not be called on an empty one.
    if (m_chatLines.empty())
        return;
    m_chatLines.pop_front();
    m_chatMayShow = true;
    ShowNextChatWorld();
}

// Undoes what openChat did: new lines are accepted and may roll again. The newest line of the
// history is put in place without rolling; if there is none, the label keeps its text.
void CMainBottomLayer2::ShowLatestChat() {
    constexpr float kInPlace = 22;
    m_isChatBlocked = false;
    m_chatMayShow = true;
    m_chatPanel->setVisible(true);
    m_chatLine->setPositionY(kInPlace);
    m_chatLine->setVisible(true);
    const auto &history = g_ChatHistory[WorldChat];
    if (history.size() > 0)
        m_chatLine->setText(spoken(history[history.size() - 1]));
}

// What the game's masters say

void CMainBottomLayer2::onGMNotice(const SGMNoticeInfo &notice) {
    ShowGMNotice(&notice);
    // Replaces what was left of an earlier notice's time, so a new notice gets its own full time.
    s_gmNoticeTime = notice.seconds;
}

void CMainBottomLayer2::ShowGMNotice(const SGMNoticeInfo *notice) {
    constexpr float kBegin = 620;
    if (notice) {
        m_gmNoticePanel->setVisible(true);
        // The earlier text may be halfway; without the stop, two moves would pull at the same
        // label.
        m_gmNotice->stopAllActions();
        m_gmNotice->setText(oneLine(fieldText(notice->text)));
    }
    // The end of one pass starts the next with null, which keeps the text and the panel as they
    // are. This goes on until the actions are stopped, by HideGMNotice or by a new notice.
    pass(m_gmNotice, kBegin, [this] { ShowGMNotice(nullptr); });
}

void CMainBottomLayer2::HideGMNotice() {
    m_gmNotice->stopAllActions();
    m_gmNoticePanel->setVisible(false);
}

} // namespace Dunmarrow
