/*
 * Shows the entry page of the quiz: the matches left today, the score, the rank and the best
 * players, with ways to the rules, the shop and a match. poster() gathers the content, and
 * askForMatch sends the request that starts a match. returnToQuizEntry is the way back for other
 * screens, and has the page refill itself.
 */
#include "Classes/UI/Quiz/CEventPKToEndLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPkToTheEndData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Quiz/QuizPopups.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shops/ShopScreens.h"

using namespace Dunmarrow;
using Data::CPlayer;

namespace {

const InterfaceScreen<CEventPKToEndLayer> s_screen(EventPkInterface, ScreenNeeds::OnlyTheModel);

constexpr int kMatchesADay = 10;
constexpr std::uint32_t kTitleText = 335, kRulesText = 1400, kMatchesLeftText = 1401, kScoreText = 1402,
                        kRankText = 1403, kBestText = 1404, kStartText = 1405;

int matchesLeft() {
    // Three matches played leave 7, and 12 played leave 0, not -2.
    return std::max(kMatchesADay - CPlayer::getInstance().getPkNum(), 0);
}

// The answer brings a popup to wait with, so there is no overlay.
void askForMatch() {
    // Without a match left nothing is sent. The isolation layer comes only after a request that
    // went out, since otherwise no answer would follow.
    if (matchesLeft() == 0)
        ShowTipsMessage(GetString(kNoChallengesText));
    else if (SendRequest(kQuizStart))
        AddTouchIsolationLayer();
}

void showRules() {
    Game::CRootScene::getInstance()->Add2ndNodeChild(CPkToTheEndInfo::create());
}

std::vector<Fact> facts() {
    const CPkToTheEndData &quiz = CPkToTheEndData::getInstance();
    std::vector<Fact> facts{{GetString(kMatchesLeftText), progressText(matchesLeft(), kMatchesADay)},
                            {GetString(kScoreText), std::to_string(CPlayer::getInstance().getPkScroce())}};
    // A rank of zero or less is left out of the facts.
    if (quiz.getRank() > 0)
        facts.push_back({GetString(kRankText), std::to_string(quiz.getRank())});
    std::string best;
    // The comma comes before every name but the first. With no names at all the text stays empty,
    // and the fact is dropped.
    for (int place = 0; place < quiz.getRankItemNum(); ++place)
        best += (place > 0 ? ", " : "") + oneLine(fieldText(quiz.getPkRankPlayerInfo(place)->name));
    if (!best.empty())
        facts.push_back({GetString(kBestText), best});
    return facts;
}

} // namespace

void returnToQuizEntry() {
    if (Game::CRootScene::getInstance()->GetCurInterfaceLayer() == BattleInterface)
        return; // a late result doesn't end it
    PushMusicMsg(kHomeMusic);
    OpenInterface(EventPkInterface);
    // The page may have been filled before the match, so its counts are drawn anew.
    if (CEventPKToEndLayer *entry = CEventPKToEndLayer::instance())
        entry->updatePkInfo();
}

namespace Dunmarrow {

bool CEventPKToEndLayer::init() {
    if (!initEntry(ShapeFrame::page(EventCopyInterface)))
        return false;
    setBackdrop("json/texture/quiz/poster.png");
    return true;
}

CEntryShape::Poster CEventPKToEndLayer::poster() {
    // Built afresh at each call, so the facts hold the counts of that moment.
    return {.title = GetString(kTitleText),
            .picture = "json/texture/quiz/rivals.png",
            .rules = GetString(kRulesText),
            .facts = facts(),
            .verb = {GetString(kStartText), askForMatch},
            .ways = {{Way::Rules, showRules}, {Way::Shop, [this] { openPopup(createExchangeShop(QuizShop)); }}}};
}

} // namespace Dunmarrow
