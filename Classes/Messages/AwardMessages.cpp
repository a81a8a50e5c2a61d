// The answers to the claims of the events. Each gives its rewards and marks what was claimed, whether or not the screen
// that asked is still open.

#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/Awards.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Events/CEventMainLayer.h"
#include "Classes/UI/Events/CGrowUpLayer.h"
#include "Classes/UI/Events/EventClaims.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/CDropItemFlyLayer.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;
using Claim = std::optional<int>; // what was asked for; empty when nothing was

static std::vector<GameNet::SShowRaiseHero> readRewards(Reader &reader) {
    std::vector<GameNet::SShowRaiseHero> rewards;
    ReadShowRaiseHeroes(reader, rewards);
    return rewards;
}

// The rewards are read by the caller beforehand, so the message is used up even when the hub is
// closed and nothing flies.
static void showOnHub(const std::vector<GameNet::SShowRaiseHero> &rewards) {
    if (CEventMainLayer::isOpen())
        showDropItemFly(rewards);
}

// --- The hub

static void Recv_NET_GS_AWARD_EVENT_REWARD(Reader &reader, Claim) {
    ReadAwardItems(reader, true);
    player().SetStateFlag(CPlayer::LoginAwardTaken, true);
    // The guide is tried only on the open hub, after the flag is set.
    if (CEventMainLayer::isOpen())
        tryShowNoviceGuide();
}

static void Recv_NET_GS_AWARD_SIGN_IN(Reader &reader, Claim) {
    ReadAwardItems(reader, true);
    player().SetStateFlag(CPlayer::SignedInToday, true);
}

static void Recv_NET_GS_AWARD_ACHIEVEMENT(Reader &reader, Claim id) {
    showOnHub(readRewards(reader));
    // Without a claim, or with an id that the table lacks, the rewards are still shown and nothing
    // is marked.
    if (strAchieveItem *item = id ? tables().GetAchieveBaseDataList().GetAchieveIdx(*id) : nullptr)
        item->SetReceived();
}

static void Recv_NET_GS_AWARD_PRAY(Reader &reader, Claim window) {
    // The message holds nothing but an amount. The entry is made up here so that the energy can
    // fly like any other reward.
    GameNet::SShowRaiseHero energy{};
    energy.kind = int(Currency::Energy);
    energy.count = reader.PopRef<std::int32_t>();
    player().AddCurTili(energy.count);
    // The energy is given in any case; the window is marked only when it is known which one was
    // asked for.
    if (window)
        player().SetPrayFlag(true, *window);
    showOnHub({energy});
}

static void Recv_NGL_Augury(Reader &reader, Claim) {
    showOnHub(readRewards(reader));
    const SVipPrivilegeData *privilege = tables().GetVipPrivilegeDataByVipLvl(player().GetVipLvl());
    player().AddCurAuguryVal(-1);
    // The table has minutes and the player's record takes seconds: 10 minutes become 600. Without
    // an entry for the VIP level there is no wait.
    player().SetAuguryLeftTime(privilege ? privilege->auguryMinutes * 60 : 0);
    countForTask(kAuguryTask);
}

static void Recv_NET_GS_AWARD_MONTH_CARD(Reader &reader, Claim) {
    ReadAwardItems(reader, true);
    // Stands behind the items in the message, so it can be read only after them.
    player().setMonthlyCardTime(reader.PopRef<std::int32_t>());
    player().SetStateFlag(CPlayer::MonthCardAwardGone, true);
}

static void Recv_NET_GS_AWARD_CHARGE_SUCCESSION(Reader &reader, Claim row) {
    ReadAwardItems(reader, true);
    if (row)
        player().SetCZSuccessionAwardFlag(*row, true);
}

static void Recv_NET_GS_AWARD_PLOT_COMPETITION(Reader &reader, Claim row) {
    ReadAwardItems(reader, true);
    if (!row)
        return;
    player().SetPlotCompetitionAwardFlag(*row, true);
    // The message doesn't tell how many have taken each prize, so the player's own claim is added
    // here. With row 2 claimed and 14 takers so far, that entry becomes 15 and the other six are
    // copied as they were. The setter takes all seven together.
    std::uint16_t takers[7];
    for (int i = 0; i < std::ssize(takers); ++i)
        takers[i] = fit<std::uint16_t>(player().GetPlotCompetitionDoneNum(i) + (i == *row));
    player().SetPlotCompetitionDoneNum(takers);
}

// The state of the charge events follows, and marks it.
static void Recv_NET_GS_AWARD_PLAIN(Reader &reader, Claim) {
    ReadAwardItems(reader, true);
}

// --- The home page's popups, and the week of power

// The diamonds have come before it.
static void Recv_NET_GS_AWARD_GROWTH_FUND(Reader &, Claim level) {
    if (level)
        CGrowUpLayer::markTaken(*level);
    // Plays even when no claim was waiting; only the mark depends on the level.
    playRewardAnimation(kChestAnimation);
}

// Shared by the tasks and the boxes of the day. Without a claim there is neither a mark nor a
// message to the screen.
static void markForToday(Claim claim, bool isBox) {
    if (!claim)
        return;
    CEveryDayUIData::getInstance().setRewardType(*claim);
    EventSystem::UI::PushUpdateDailyTaskUIMsg(isBox);
}

static void Recv_NET_GS_AWARD_DAILY_TASK(Reader &reader, Claim type) {
    ReadAwardItems(reader, true);
    markForToday(type, false);
}

static void Recv_NET_GS_AWARD_DAILY_BOX(Reader &reader, Claim box) {
    // The reading is part of the condition, so it happens even when the list turns out to be
    // empty; then only the animation is left out.
    if (const auto rewards = readRewards(reader); !rewards.empty())
        showDropItemFly(rewards);
    markForToday(box, true);
}

static void Recv_NET_GS_AWARD_SEVEN_DAY(Reader &reader, Claim id) {
    ReadAwardItems(reader, true);
    if (!id)
        return;
    // The order matters: the second call takes no id and relies on the one set here.
    CSevenDayUIData::getInstance().setWaitAwardID(*id);
    CSevenDayUIData::getInstance().SetWaitAwardIDRewardFlag();
}

// There is one such prize, so a flag of the player is enough and the claim isn't needed.
static void Recv_NET_GS_AWARD_SEVEN_DAY_ALL(Reader &reader, Claim) {
    ReadAwardItems(reader, true);
    player().SetStateFlag(CPlayer::SevenDayRewardTaken, true);
}

static void Recv_NET_GS_AWARD_BATTLE_VALUE(Reader &reader, Claim id) {
    ReadAwardItems(reader, true);
    // The rewards above are given even without an id; only this mark needs one.
    if (id)
        tables().SetBattleValueFinishedAwardFlag(*id);
}

static void Recv_NET_GS_AWARD_LIMIT_ACTIVITY(Reader &reader, Claim id) {
    ReadAwardItems(reader, true);
    if (!id)
        return;
    // As with the seven days, the id has to be set before the flag, which is given none.
    CLimitUiData::getInstance().setWaitInfo(*id);
    CLimitUiData::getInstance().setRewardFlag();
}

// Ends the waiting before the handler runs, and shows its result afterwards.
template <void (*kHandler)(Reader &, Claim)>
static void answer(Reader &reader) {
    // The handler is a template argument, so each instance is a plain function that takes only the
    // reader, as the table wants it, and the claim is passed on from here.
    kHandler(reader, Event::g_claim.take());
    // Runs after each handler of the table, so none of them has to refresh the event screens
    // itself, even when it returned early for want of a claim.
    Event::refreshEventScreens();
}

// Each entry is wrapped in `answer`. A new handler needs the same, or the claim would stay
// waiting.
static constexpr MessageHandler kHandlers[] = {
    {kClaimLoginAward, answer<Recv_NET_GS_AWARD_EVENT_REWARD>},
    {kClaimSignIn, answer<Recv_NET_GS_AWARD_SIGN_IN>},
    {kClaimAchievement, answer<Recv_NET_GS_AWARD_ACHIEVEMENT>},
    {kClaimGrowthFund, answer<Recv_NET_GS_AWARD_GROWTH_FUND>},
    {kClaimPrayer, answer<Recv_NET_GS_AWARD_PRAY>},
    {kClaimMonthCard, answer<Recv_NET_GS_AWARD_MONTH_CARD>},
    {kClaimDailyTask, answer<Recv_NET_GS_AWARD_DAILY_TASK>},
    {kClaimDailyBox, answer<Recv_NET_GS_AWARD_DAILY_BOX>},
    {kClaimSuccessiveCharge, answer<Recv_NET_GS_AWARD_CHARGE_SUCCESSION>},
    {kClaimPlotCompetition, answer<Recv_NET_GS_AWARD_PLOT_COMPETITION>},
    {kClaimCarnivalTask, answer<Recv_NET_GS_AWARD_SEVEN_DAY>},
    {kClaimCarnivalPrize, answer<Recv_NET_GS_AWARD_SEVEN_DAY_ALL>},
    {kClaimBattleValueGoal, answer<Recv_NET_GS_AWARD_BATTLE_VALUE>},
    {kClaimLimitActivity, answer<Recv_NET_GS_AWARD_LIMIT_ACTIVITY>},
    {kClaimSingleCharge, answer<Recv_NET_GS_AWARD_PLAIN>},
    {kClaimTotalCharge, answer<Recv_NET_GS_AWARD_PLAIN>},
    {kAskAugury, answer<Recv_NGL_Augury>},
};
static const MessageTable s_table(kHandlers);
