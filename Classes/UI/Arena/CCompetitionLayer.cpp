/*
 * Runs the arena screen, whose three tabs share one row list: the opponents, the ranking and the
 * honour shop. m_type says which of them the list holds, and reloadList fills it accordingly from
 * the shared arena data or the shop. A challenge goes from a row's button to challenge(), which
 * sends the request or, with none left, offers more. After a change from outside, refreshArena
 * renews the figures and the open list without switching the tab.
 */
#include "Classes/UI/Arena/CCompetitionLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Arena/CCompetitionRankItem.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Shared/CBattleReminder.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shops/CPkShopItemLayer.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::CCompetitionLayer;
using Dunmarrow::Data::CPlayer;

// One that is out of sight fills itself when it enters.
void refreshArena() {
    if (!CCompetitionLayer::isOpen())
        return;
    CCompetitionLayer::instance()->updateCompetitionInfo();
    CCompetitionLayer::instance()->reloadList();
}

namespace Dunmarrow {

// Ties the screen to CompetitionInterface, the page that requestArenaRanks awaits.
static const InterfaceScreen<CCompetitionLayer> s_screen(CompetitionInterface);

static constexpr int kDailyChallenges = 10;

static CCompetitionRankData &arena() {
    return CCompetitionRankData::getInstance();
}

static int challengesLeft() {
    // The player's count may exceed the daily number: 12 used gives -2, which becomes 0. The
    // callers compare with 0, so a negative rest would count as challenges left.
    return std::max(kDailyChallenges - CPlayer::getInstance().getPvPChallengeNum(), 0);
}

bool CCompetitionLayer::init() {
    if (!initializeLayerFromJsonFile("json/jjc_layer.json"))
        return false;
    constexpr const char *kTabs[] = {"BtnCompetition", "BtnRank", "BtnExchange"};
    // The names are indexed by the type, so kTabs must keep the order of the enum. A tap on the
    // tab that is already open does nothing and keeps the scroll position.
    for (const CompetitionType type : {Competition, Rank, Exchange})
        m_tabs.add(*this, find<ui::Button>(kTabs[type]), [this, type] {
            if (type != m_type)
                setCompetitionType(type);
        });
    onTap("AddChangeNumBtn", [this] { offerMoreChallenges(); });
    m_list = RowList::create(find("rows"));
    // Without a list the creation fails, because the other methods use m_list unchecked.
    return m_list;
}

void CCompetitionLayer::onEnter() {
    tryShowNoviceGuide();
    checkNoviceGuideClickAt(kArenaStep); // a lesson that begins here needn't show the way
    CGameBaseLayer::onEnter();
    // The data is there by now, so the wait that began in enterCompetition ends.
    RemoveNetDelayLayer();
    attachMainBottomLayer(this);
    updateCompetitionInfo();
    setCompetitionType(Competition);
}

void CCompetitionLayer::onExit() {
    detachMainBottomLayer();
    CGameBaseLayer::onExit();
    checkNoviceGuideClickAt(kChallengeStep);
}

void CCompetitionLayer::updateCompetitionInfo() {
    find<ui::Label>("Labelpaiming")->setText(std::to_string(arena().getMyRankValue()));
    find<ui::Label>("Labelrongyuzhi")->setText(std::to_string(CPlayer::getInstance().getHonor()));
    find<ui::Label>("LabelNum")->setText(formatString("%d/%d", challengesLeft(), kDailyChallenges));
    ui::Widget *more = find("AddChangeNumBtn");
    constexpr std::uint8_t kOpaque = 255, kFaint = 70; // the tint alone makes it the darkest spot of the card
    // More can be asked for only when nothing is left; until then the button stays visible but
    // takes no touch.
    const bool isOffered = challengesLeft() == 0;
    more->setTouchEnabled(isOffered);
    more->setColor(isOffered ? ccWHITE : kDimmed);
    more->setOpacity(isOffered ? kOpaque : kFaint);
}

// The lists

void CCompetitionLayer::setCompetitionType(CompetitionType type) {
    // The type is stored first, since reloadList chooses the list by it.
    m_type = type;
    m_tabs.open(type);
    reloadList();
    // The other two lists scroll themselves as they are filled. The shop doesn't, so that a
    // refresh after a purchase leaves it in place, and only the change of tab takes it to the
    // start.
    if (type == Exchange)
        m_list->toStart();
}

void CCompetitionLayer::reloadList() {
    switch (m_type) {
    case Competition:
        return showOpponents();
    case Rank:
        return showRankList();
    case Exchange:
        return CPkShopItemLayer::showAll(*m_list, HonourShop);
    }
}

void CCompetitionLayer::showOpponents() {
    m_list->show<CCompetitionRankItem>(arena().getCompetitionRankNum(), [this](CCompetitionRankItem &row, int slot) {
        row.setItemInfo(arena().getCompetitionRankInfo(slot), [this, slot] { challenge(slot); });
        // The guide points at the opponent just above the player's own row: with his index at 4,
        // slot 3 gets the step, as 3 + 1 == 4. Every other row is given 0, and an index of 0 marks
        // none.
        markGuideTarget(row.find("Btn2"), slot + 1 == arena().getMyCompetitionIndex() ? kChallengeStep : 0);
    });
    m_list->toStart();
    const int own = arena().getMyCompetitionIndex(); // it may be that of an older list
    if (arena().getCompetitionRankInfo(own).roleId == CPlayer::getInstance().GetRoleId())
        m_list->scrollTo(own);
}

void CCompetitionLayer::showRankList() {
    m_list->show<CCompetitionRankItem>(arena().getAreanRankNum(), [](CCompetitionRankItem &row, int slot) {
        row.setItemInfo(arena().getAreanRankInfo(slot));
    });
    m_list->toStart();
}

// Challenges

void CCompetitionLayer::challenge(int slot) {
    // The challenge buttons stay active when none are left, so the rest is checked at the tap, and
    // the tap leads to the offer instead.
    if (challengesLeft() == 0)
        return offerMoreChallenges();
    const std::uint64_t opponent = arena().getCompetitionRankData(slot).roleId;
    arena().buildChallengeHeroes(slot);
    SendRequestAndWait(kArenaStart, opponent);
}

void CCompetitionLayer::offerMoreChallenges() {
    if (!isPvPResetTimesLeft())
        return ShowTipsMessage(GetString(kNoChallengesText));
    // refreshArena is handed over as a plain function, which looks for the open screen itself and
    // does nothing if there is none.
    showBattleReminder(ArenaReminder, this, 0, refreshArena);
}

} // namespace Dunmarrow
