/*
 * Three popups around a match of the quiz: one waits for an opponent, one tells the rules, one
 * shows the result. Each loads its layout in init and ties its buttons or timers there. What
 * depends on the finished match is filled in only when the end screen enters, out of
 * CPkToTheEndData and CPlayer. Waiting in vain and leaving the result both lead back to the quiz
 * entry.
 */
#include "Classes/UI/Quiz/QuizPopups.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPkToTheEndData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Quiz/CEventPKToEndLayer.h"
#include "extensions/Studio/GUI/LabelAtlas.h"

using namespace orvel2d;
using namespace orvel2d::ui;

namespace Dunmarrow {

using Data::CPlayer;

bool CPkToTheEndWaitLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/pk_waitlayer.json", kPopupPriority))
        return false;
    // Two timers that know nothing of each other: one moves the number, the other ends the
    // waiting. The number reaching 0 closes nothing.
    schedule(schedule_selector(CPkToTheEndWaitLayer::countDown), 1);
    schedule(schedule_selector(CPkToTheEndWaitLayer::onNobodyCame), kQuizPatience);
    return true;
}

void CPkToTheEndWaitLayer::onEnter() {
    CFilterLayer::onEnter();
    PushMusicMsg(kQuizMusic);
}

// The number is lowered before it is shown: from 10, the first tick shows 9 and the tenth 0, where
// it stays.
void CPkToTheEndWaitLayer::countDown(float) {
    if (m_secondsLeft > 0)
        find<LabelAtlas>("Image")->setStringValue(std::to_string(--m_secondsLeft));
}

void CPkToTheEndWaitLayer::onNobodyCame(float) {
    constexpr std::uint32_t kNobodyCameText = 1407;
    ShowTipsMessage(GetString(kNobodyCameText));
    returnToQuizEntry();
    stopWaiting(); // one who still comes opens the match
}

bool CPkToTheEndInfo::init() {
    if (!initializeFilterLayerFromJsonFile("json/askpk_infolayer.json", kPopupPriority))
        return false;
    onTap("BtnClose", [this] { close(); });
    return true;
}

bool CPkEndLayer::init() {
    if (!initializeLayerFromJsonFileWithPriorityAndTouch("json/askpk_endlayer.json", kPopupPriority, true))
        return false;
    onTap("BtnExit", [this] { leave(); });
    return true;
}

void CPkEndLayer::onEnter() {
    CGameBaseLayer::onEnter();
    PushSoundEffectMsg(kQuizEndSound);

    const CPkToTheEndData &quiz = CPkToTheEndData::getInstance();
    // The portraits count from 1: gender 0 takes zj_001.png, any other zj_002.png.
    const int portrait = CPlayer::getInstance().GetRoleGender() == 0 ? 1 : 2;
    find<ImageView>("Icon", find("BtnIcon"))->loadTexture(formatString("json/texture/zhujiao/zj_%03d.png", portrait));
    showResult();
    find<Label>("Label1")->setText(std::to_string(quiz.getWinNum()));
    find<Label>("label2")->setText(std::to_string(quiz.getAnsNum()));
    showTotal(quiz.getWinNum() + quiz.getAnsNum());
}

// A result that the game doesn't know has no headline.
void CPkEndLayer::showResult() {
    constexpr std::pair<PkResult, const char *> kHeadlines[] = {
        {PkResult::Win, "json/texture/pic/pic_yzdd_010.png"},
        {PkResult::Draw, "json/texture/pic/pic_yzdd_009.png"},
        {PkResult::Loss, "json/texture/pic/pic_yzdd_011.png"},
    };
    auto *headline = find<ImageView>("image");
    // Hidden before the search, or the layout's own picture would stay for a result that the table
    // lacks.
    headline->setVisible(false);
    for (const auto &[result, picture] : kHeadlines) {
        if (result == CPkToTheEndData::getInstance().getResult()) {
            headline->loadTexture(picture);
            headline->setVisible(true);
        }
    }
}

// Digits fill the three pictures from the left, and what is left over is hidden: 45 puts 4 and 5
// into the first two, and the third disappears. Points are expected between 0 and 999.
void CPkEndLayer::showTotal(int points) {
    const std::string digits = std::to_string(points);
    for (std::size_t place = 0; const char *name : {"imageNum1", "imageNum2", "imageNum3"}) {
        auto *digit = find<ImageView>(name);
        digit->setVisible(place < digits.size());
        // The place moves on only with a digit, so after the last one it stays at the end and
        // hides the remaining pictures.
        if (place < digits.size())
            digit->loadTexture(formatString("json/texture/pic/sz/pic_shuzi7_%03d.png", digits[place++] - '0'));
    }
}

void CPkEndLayer::leave() {
    CPlayer::getInstance().addPkNum();
    close();
    returnToQuizEntry();
}

} // namespace Dunmarrow
