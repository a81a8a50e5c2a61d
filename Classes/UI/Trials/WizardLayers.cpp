// The wizard contest: its poster, what its ranking brings, the standings, and the result.

#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Data/Tables/WizardTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shared/CListShape.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/closeIfOpen.h"
#include "Classes/UI/Trials/CAfterBattlePage.h"
#include "Classes/UI/Trials/CEventWizardManager.h"
#include "Classes/UI/Trials/TrialScreens.h"
#include "Classes/UI/Trials/TrialTexts.h"

using namespace Dunmarrow::Trial;
using namespace orvel2d;

namespace Dunmarrow {

// The poster: what can be scored, and the way to a contest.
class CEventWizardLayer : public CEntryShape {
public:
    static CEventWizardLayer *create() { return createObject<CEventWizardLayer>(); }
    bool init() override;

private:
    Poster poster() override;
};

// What the places of the day's ranking bring.
class CWizardRewardLayer : public CListShape {
public:
    static CWizardRewardLayer *create() { return createObject<CWizardRewardLayer>(); }
    bool init() override { return initList(ShapeFrame::popup("ranking")); }

private:
    void fill() override;
    std::string headLine() const override { return GetString(kPrizesByLetterText); }
};

// The ten of a contest, before its battle and after each turn. Then the battle waits for its button, so it can't be
// closed otherwise.
class CWizardJoinLayer : public CListShape, public SingleInstance<CWizardJoinLayer> {
public:
    static CWizardJoinLayer *create(WizardJoinMode mode) {
        // initWithMode() is private; its address can be taken here because this is inside the
        // class.
        return createWith<CWizardJoinLayer>(&CWizardJoinLayer::initWithMode, mode);
    }

private:
    bool initWithMode(WizardJoinMode mode);
    void fill() override;
    // Names the order of the rows, so it has to follow the same mode as the values in rowOf().
    std::string headLine() const override { return GetString(m_mode == WizardEntrants ? kByPowerText : kByTimeText); }
    RankRow rowOf(const strWizardPlayerInfo &entry) const;
    Verb wayOn();

    // Settled once by initWithMode(). Another mode means another popup, as in
    // openWizardJoinLayer().
    WizardJoinMode m_mode = WizardEntrants;
};

// The result of a contest that was fought to its end.
class CWizardEndLayer : public CAfterBattlePage, public SingleInstance<CWizardEndLayer> {
public:
    static CWizardEndLayer *create() { return createObject<CWizardEndLayer>(); }
    bool init() override;
    void onEnter() override;

private:
    Poster poster() override;
};

static const InterfaceScreen<CEventWizardLayer> s_posterScreen(EventWizardInterface, ScreenNeeds::OnlyTheModel);
static const InterfaceScreen<CWizardEndLayer> s_endScreen(WizardEndInterface);
static const UnderWay s_underWay(CWizardEndLayer::isOpen);

static constexpr const char *kBackdrop = "json/texture/back/wizard.png";

static const CEventWizardManager &contest() {
    return CEventWizardManager::getInstance();
}

// Null when the table has no row for the player's level, so both callers test it: the poster then
// leaves out the ranks, and beginContest() sends nothing.
static const SWizardMatchData *matchOfLevel() {
    return CGameDataManager::getInstance().GetWizardBaseItem(Data::CPlayer::getInstance().GetLevel());
}

static Fact fact(std::uint32_t caption, int value) {
    return {GetString(caption), std::to_string(value)};
}

static std::string timeText(std::int64_t milliseconds) {
    // Divided as a double to keep the fraction: 12345 milliseconds become 12.345 seconds.
    return say(kTimeText, double(milliseconds) / 1000);
}

// The poster

static int entriesLeft() {
    constexpr int kEntriesADay = 3;
    // With 1 entry used 2 are left. A count above 3 gives 0 rather than a negative number, which
    // is why askForOpponents() can test for 0 alone.
    return std::max(kEntriesADay - Data::CPlayer::getInstance().getWizardTime(), 0);
}

static void askForOpponents() {
    // Counted again at the tap, since the poster may have been filled before the last entry was
    // used.
    if (entriesLeft() == 0)
        return ShowTipsMessage(GetString(kNoChallengesText));
    SendRequestAndWait(kWizardOpponents);
}

bool CEventWizardLayer::init() {
    if (!initEntry(ShapeFrame::page(EventCopyInterface)))
        return false;
    setBackdrop(kBackdrop);
    return true;
}

CEntryShape::Poster CEventWizardLayer::poster() {
    constexpr std::uint32_t kRanksShown = 3;
    std::vector<Fact> facts;
    // Without a row for this level the three facts are left out and the rest of the poster stands.
    // Ranks count from 0 here, so rank 2 takes the third caption and the third entry of the table.
    if (const SWizardMatchData *match = matchOfLevel())
        for (std::uint32_t rank = 0; rank < kRanksShown; ++rank)
            facts.push_back(fact(kFirstRankText + rank, match->ranks[rank][0]));
    facts.push_back(fact(kScoreText, Data::CPlayer::getInstance().GetScore()));
    facts.push_back(fact(kEntriesLeftText, entriesLeft()));
    return {.title = GetString(kWizardsText),
            .picture = "json/texture/trials/wizard.png",
            .rules = GetString(kWizardRulesText),
            .facts = std::move(facts),
            .verb = {GetString(kStartText), askForOpponents},
            .ways = {{Way::Ranking, [] { requestRanking(WizardRanks, RanksForPopup); }},
                     {Way::Rewards, [this] { openPopup(CWizardRewardLayer::create()); }}}};
}

// A row for places 4 to 10 names both, one from 2 to 2 names a single place. The last row is open
// at its end: only its rankFrom is shown, and its rankTo isn't looked at.
static std::string placesText(const SWizardRankBaseData &prize, bool isLast) {
    if (isLast)
        return say(kFromPlaceText, prize.rankFrom);
    if (prize.rankFrom == prize.rankTo)
        return say(kPlaceText, prize.rankFrom);
    return say(kPlacesText, prize.rankFrom, prize.rankTo);
}

void CWizardRewardLayer::fill() {
    setTitle(GetString(kPrizesText));
    const CGameDataManager &tables = CGameDataManager::getInstance();
    std::vector<ClaimRow> rows;
    for (int i = 0, count = tables.GetWizardRankNum(); i < count; ++i) {
        // Dereferenced without a test, so the table must have a row for each index below
        // GetWizardRankNum().
        const SWizardRankBaseData &prize = *tables.GetWizardRankBaseItem(i);
        // The last row is known by its index: of 5 rows it is the one with i = 4.
        rows.push_back({.title = placesText(prize, i + 1 == count),
                        .rewards = {std::begin(prize.rewards), std::end(prize.rewards)}});
    }
    showRows(std::move(rows));
}

// The standings

bool CWizardJoinLayer::initWithMode(WizardJoinMode mode) {
    // Set before initList(), so that whatever that calls in this class already finds the right
    // mode.
    m_mode = mode;
    if (!initList(ShapeFrame::popup("ranking")))
        return false;
    // After a turn the button at the foot is the way on, and closing would leave the battle
    // waiting.
    setShown(closeButton(), mode == WizardEntrants);
    return true;
}

// Title, values and button all depend on the mode. After a turn, the title and the times use the
// same number of turns played, so they speak of the same moment.
void CWizardJoinLayer::fill() {
    setTitle(m_mode == WizardEntrants ? GetString(kEntrantsText)
                                      : say(kTurnText, contest().getTurnsPlayed(), GameNet::kWizardTurns));
    std::vector<RankRow> rows;
    for (const strWizardPlayerInfo &entry : contest().getEntries())
        rows.push_back(rowOf(entry));
    // The entries needn't come in the order of their places. Rows with an equal place may end up
    // either way round, as this sort isn't stable.
    std::ranges::sort(rows, {}, &RankRow::place);
    // The player's own row is handed over separately as well, made by the same rowOf() and so with
    // the same kind of value as the list.
    showRows(std::move(rows), rowOf(contest().getSelfWizardInfo()));
    setFootButton(wayOn());
}

// Before the battle the value is the power, afterwards the time for the turns played so far. The
// kind of the entry, not its name, marks the player's own row.
RankRow CWizardJoinLayer::rowOf(const strWizardPlayerInfo &entry) const {
    return {.place = entry.getRank(),
            .gender = entry.info.gender,
            .name = fieldText(entry.info.name),
            .level = entry.info.level,
            .value = m_mode == WizardEntrants ? std::to_string(entry.info.battleValue)
                                              : timeText(entry.timeOfTurns(contest().getTurnsPlayed())),
            .isOwn = entry.kind == strWizardPlayerInfo::Self};
}

static void beginContest() {
    // The level decides which mission is fought, through the same row that gives the poster its
    // scores.
    if (const SWizardMatchData *match = matchOfLevel())
        SendEnterBattleRequest(match->mission, 0, WizardBattle, false);
}

// After the last turn the popup stays until the result is answered, so its button can send that again.
Verb CWizardJoinLayer::wayOn() {
    // Three cases, and the order counts: the entrants are shown before there is a turn to ask
    // about, so the mode is tested before isLastWave().
    if (m_mode == WizardEntrants)
        return {GetString(kFightText), beginContest};
    if (isLastWave())
        return {GetString(kFinishText), sendWizardBattleResult};
    // The popup closes before the next turn starts, so the standings don't lie over it.
    return {GetString(kNextTurnText), [this] {
                close();
                startNextWave();
            }};
}

// The result

bool CWizardEndLayer::init() {
    if (!initEntry(ShapeFrame::barePage()))
        return false;
    setBackdrop(kBackdrop);
    return true;
}

// The music is asked for on entering, not in init(), so it comes when the page is shown rather
// than when it is made.
void CWizardEndLayer::onEnter() {
    CAfterBattlePage::onEnter();
    PushMusicMsg(kHomeMusic);
}

// Draws on two sources. The line of rules tells the player's time and rank as CEventWizardManager
// holds them; the facts show what g_WizardAward holds, and the player's score.
CEntryShape::Poster CWizardEndLayer::poster() {
    const strWizardPlayerInfo &self = contest().getSelfWizardInfo();
    // Over all the turns of a contest, not those played so far as in the standings. It has a name
    // because say() below gets a pointer into it.
    const std::string ownTime = timeText(self.timeOfTurns(GameNet::kWizardTurns));
    return {.title = GetString(kContestOverText),
            .picture = "json/texture/trials/winner.png",
            .rules = say(kOwnRaceText, ownTime.c_str(), self.getRank()),
            .facts = {fact(kOwnRankText, g_WizardAward.rank),
                      {GetString(kOwnTimeText), timeText(g_WizardAward.milliseconds)},
                      fact(kScoreWonText, g_WizardAward.score),
                      fact(kScoreText, Data::CPlayer::getInstance().GetScore()),
                      fact(kPlaceTodayText, g_WizardAward.place)},
            .verb = {GetString(kOnwardText), [] { OpenInterface(EventWizardInterface); }}};
}

} // namespace Dunmarrow

using namespace Dunmarrow;

void openWizardJoinLayer(WizardJoinMode mode) {
    // A popup keeps the mode it was made with, so one that is open is replaced, not switched. If
    // there is none, this does nothing.
    closeWizardJoinLayer();
    showPopup<CWizardJoinLayer>(mode);
}

void closeWizardJoinLayer() {
    closeIfOpen<CWizardJoinLayer>();
}
