/*
 * Reports the end of a battle to the server and keeps what is needed to report it again.
 * sendBattleResult picks the request by the kind of battle; then either a result screen opens at
 * once, or the status becomes ResultSent and s_report holds the function that repeats the request.
 * A touch on the scene or a line that comes back calls that function. The first reply passes
 * takeBattleReply, which turns later ones away.
 */
#include "Classes/Battle/Results/BattleResults.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Trials/CEventWizardManager.h"

#include <optional>

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;
using Data::CPlayer;
using Front::CWarFront;

namespace {

// The report of the last battle. Who waits for its reply says how it is sent again.
struct Report : Data::CPlayerObserver {
    // Null while no reply is awaited. It points at the function for one kind of battle, so a
    // repeat doesn't go through sendPveResult again.
    void (*sendAgain)() = nullptr;
    bool isSentAgain = false;
    bool hasWonRank = false;
    std::optional<int> lostRun; // of the crazy adventure, by the resets before it
    int bossFightsBefore = 0;

    // The last call takes the same way as a touch: it does nothing unless a result is unanswered,
    // can be repeated and has no overlay open.
    void onLineBack() override {
        CWarFront::getInstance().AskForBossDamage();
        repeatLostRun();
        CBattleLayerData::getInstance().onBattleScreenTouched();
    }
    // A defeat gets no reply. Whether it has arrived shows in the player record of the next line.
    void repeatLostRun() const {
        const GameNet::_SAdventureInfo run = *CCrazyAdventureData::getInstance().getAdventureSelfData();
        // An empty lostRun equals no count, so nothing is sent without a defeat. A run lost at
        // reset count 2 is sent again only while the count is still 2 and the flag is not set;
        // after a reset it is 3 and the old defeat no longer matters.
        if (lostRun != run.resetCount || CPlayer::getInstance().getCrazyAdventureFlag())
            return;
        SendRequest(kCrazyAdventureResult, run.floor, run.stage, std::uint8_t{0});
        // Keeps the next call from sending the same defeat once more while the flag stands.
        CPlayer::getInstance().setCrazyAdventureFlag(true);
    }
    void onPlayerLeaves() override {
        // s_report lives as long as the program, so the next player would otherwise repeat the
        // request of the one who left.
        sendAgain = nullptr;
        lostRun.reset();
        g_nBattleResultExp = g_nBattleResultValue = 0;
    }
};
Report s_report;

} // namespace

static CBattleLayerData &battle() {
    return CBattleLayerData::getInstance();
}

static std::uint8_t isWon() {
    return CWarFront::getInstance().getWarSuccessFlag();
}

// Nobody waits behind the overlay for what could not be sent.
static void awaitReply(bool isSent, void (*sendAgain)()) {
    battle().setEndMsgStatus(ResultSent);
    // Kept even when the request could not be sent: then no overlay is opened, and a touch can
    // send it again. With the overlay open, onBattleScreenTouched does nothing.
    s_report.sendAgain = sendAgain;
    if (isSent)
        AddNetDelayLayer(true);
}

// Most defeats get no reply.
static void awaitReplyIf(bool isAnswered, bool isSent, void (*sendAgain)()) {
    // The request went out when the caller worked out isSent, so a defeat is reported too; only
    // the waiting depends on isAnswered.
    if (isAnswered)
        awaitReply(isSent, sendAgain);
    else
        showBattleFailLayer();
}

static void sendDropReport() {
    SendRequest(kBattleExtraLoot, std::int32_t{battle().getGoldDropNum()},
                fit<std::uint16_t>(battle().getBoxDropNum()));
}

static void sendMissionResult() {
    const auto stars = static_cast<std::uint8_t>(CWarFront::getInstance().GetWarStars());
    sendDropReport();
    awaitReplyIf(isWon(), SendRequest(kMissionResult, g_nCurMissionId, isWon(), stars), sendMissionResult);
}

static void sendChallengeResult() {
    sendDropReport();
    // A defeat waits for its reply too, unless the activity is one for materials; then the fail
    // layer opens at once.
    awaitReplyIf(isWon() || !IsMaterialActivity(g_nCurActivityId),
                 SendRequest(kActivityResult, g_nCurMissionId, g_nCurActivityId, isWon()), sendChallengeResult);
}

void sendWizardBattleResult() {
    const strWizardPlayerInfo &self = CEventWizardManager::getInstance().getSelfWizardInfo();
    std::vector<std::int32_t> times;
    for (int turn = 0; turn < GameNet::kWizardTurns; ++turn)
        times.push_back(self.getEveryTrunkTime(turn));
    // Must be read before awaitReply, which sets ResultSent and would make a first report look
    // like a repeat.
    s_report.isSentAgain = battle().getEndMsgStatus() == ResultSent;
    awaitReplyIf(isWon(), SendRequest(kWizardResult, isWon(), fit<std::uint8_t>(self.getRank()), times),
                 sendWizardBattleResult);
}

// Without its kind, the reply leads back to the challenge and not to the boss's end.
static void sendKillBossResult() {
    constexpr int kReviveSeconds = 120;
    if (!isWon()) {
        CKillBossData::getInstance().setReviveTime(kReviveSeconds);
        g_pveBattleType = 0;
    }
    // A repeat calls this function directly, so it still works after the kind above has been set
    // to 0.
    awaitReply(CWarFront::getInstance().ReportBossDamageFinal(), sendKillBossResult);
}

static void sendCrazyAdventureResult() {
    const GameNet::_SAdventureInfo run = *CCrazyAdventureData::getInstance().getAdventureSelfData();
    const auto stars = static_cast<std::uint8_t>(isWon() ? getBattleStars() : 0);
    // Noted before sending, so that repeatLostRun can tell later whether the run in the player
    // record is still the one that was lost. A report with 0 stars stands for a defeat.
    if (!isWon())
        s_report.lostRun = run.resetCount;
    sendDropReport();
    awaitReplyIf(isWon(), SendRequest(kCrazyAdventureResult, run.floor, run.stage, stars), sendCrazyAdventureResult);
}

static void sendTreasureResult() {
    const auto treasure = fit<std::uint8_t>(CMyseriousTreasureUIData::getInstance().getSelectTreasureBaseID());
    awaitReplyIf(isWon(), SendRequest(kTreasureResult, treasure, isWon()), sendTreasureResult);
}

// Nobody loses at a festival.
static void sendFestivalResult() {
    sendDropReport();
    awaitReply(SendRequest(kFestivalResult, std::uint8_t{1}), sendFestivalResult);
}

static void sendPveResult() {
    // A defeat shown at once leaves this status behind as well, but sendAgain is null then and a
    // touch sends nothing.
    battle().setEndMsgStatus(ResultSent);
    switch (g_pveBattleType) {
    case MissionBattle:
        return sendMissionResult();
    case ActivityBattle:
        return sendChallengeResult();
    case WizardBattle:
        return sendWizardBattleResult();
    case BossBattle:
        // Counted here and not in sendKillBossResult, since a repeat runs only the latter and
        // would overwrite the count from before the first report.
        s_report.bossFightsBefore = CPlayer::getInstance().GetAttackBossCount();
        return sendKillBossResult();
    case CrazyAdventureBattle:
        return sendCrazyAdventureResult();
    case TreasureBattle:
        return sendTreasureResult();
    case FestivalBattle:
        return sendFestivalResult();
    }
}

// The arena

static bool sendArenaOutcome() {
    const std::uint64_t opponent = CCompetitionRankData::getInstance().getCompetitionRankData().roleId;
    return SendRequestAndApply(kArenaResult, isWon(), opponent);
}

// The server may have moved the ranks already, and then tells them only when it is asked.
static void askForArenaRanks() {
    // The lists are asked for only if the outcome could be sent. A repeat sends the outcome again
    // as well.
    awaitReply(sendArenaOutcome() && SendRequest(kArenaRanking) && SendRequest(kArenaOpponents), askForArenaRanks);
}

static void sendPvpResult() {
    constexpr int kCoolDownSeconds = 300;
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    arena.setOpenLaterType(CCompetitionRankData::ShowVictory);
    // Settled before the outcome goes out, because the win screen asks for it when the lists have
    // already moved.
    s_report.hasWonRank = isWon() && arena.isRankImproved();
    // If the outcome can't be sent, this whole function is repeated later. The attempt, the
    // cool-down and the honour are therefore booked only after it went out, and once: from then on
    // a repeat runs askForArenaRanks, which books nothing.
    if (!sendArenaOutcome())
        return awaitReply(false, sendPvpResult);

    CPlayer &player = CPlayer::getInstance();
    player.addPvPChallengeNum();
    player.setPvPCDTime(kCoolDownSeconds);
    player.AddHonor(isWon() ? kHonourWon : kHonourLost);
    if (s_report.hasWonRank)
        awaitReply(true, askForArenaRanks);
    else
        showPvpResult();
}

void showPvpResult() {
    // A late second reply still refreshes the arena, but opens no second screen.
    refreshArena();
    if (!takeBattleReply())
        return;
    RemoveNetDelayLayer();
    isWon() ? showBattleWinLayer() : showBattleFailLayer();
}

bool hasWonArenaRank() {
    return s_report.hasWonRank;
}

// All kinds

int getBattleStars() {
    // The chosen level gives the stars directly: level 2 gives two, and a level below 1 still
    // gives one.
    return IsCrazyAdventureBattle() ? std::clamp(CCrazyAdventureData::getInstance().getSelectLv(), 1, kAllStars)
                                    : CWarFront::getInstance().GetWarStars();
}

void CBattleLayerData::sendBattleResult() {
    // Returns before s_report is cleared, as a wizard result that is already under way must keep
    // its repeat.
    if (IsWizardBattle() && isWon()) // the last standings report it, and may have done so already
        return resetBattleData();
    s_report.sendAgain = nullptr;
    s_report.isSentAgain = s_report.hasWonRank = false;
    if (isClientBattle())
        sendPveResult();
    else if (isServerBattle())
        sendPvpResult();
    resetBattleData();
}

void CBattleLayerData::onBattleScreenTouched() {
    if (m_resultStatus != ResultSent || !s_report.sendAgain || CNetDelayLayer::isOpen())
        return;
    s_report.isSentAgain = true;
    s_report.sendAgain();
}

bool takeBattleReply() {
    // The old status is read before it is overwritten, so of two replies to one result the first
    // gets true and the second false.
    const bool isFirst = battle().getEndMsgStatus() != ResultAnswered;
    battle().setEndMsgStatus(ResultAnswered);
    return isFirst;
}

bool wasResultCountedBefore() {
    return s_report.isSentAgain && g_nBattleResultExp == 0 && g_nBattleResultValue == 0;
}

bool wasBossFightCountedBefore() {
    // With 4 fights before the report and 5 now, a repeated report was counted the first time.
    return s_report.isSentAgain && CPlayer::getInstance().GetAttackBossCount() > s_report.bossFightsBefore;
}
