/*
 * Makes the pages of the hub. createHubPage gives four pages a poster of their own class; the
 * others share CListPage, which takes its rows and its headline from the page's entry in kLists.
 * The builders of award rows go through a table, ask the player's state about each award and hand
 * both to rowOf or dayRow, which choose the button. A claim leaves through claimVerb, whose first
 * argument is what g_claim keeps for the answer. Pages store nothing of the model, so a refill
 * shows it as it is.
 */
#include "Classes/UI/Events/HubPages.h"

#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/AwardTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Events/EventClaims.h"
#include "Classes/UI/Events/EventTexts.h"
#include "Classes/UI/Shared/CEntryShape.h"
#include "Classes/UI/Shared/CListShape.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shops/ShopScreens.h"

namespace Dunmarrow::Event {

namespace {

using Data::CPlayer;
using Rows = std::vector<ClaimRow>;

const CAwardBaseData &awards() {
    return CGameDataManager::getInstance().GetAwardBaseData();
}

void showDiamondShop() {
    showRechargeShopLayer(nullptr, false);
}

// A row that isn't ready leads to the shop, if it has a button at all.
template <class Award>
ClaimRow rowOf(const Award &award, std::string text, ClaimState state, const Verb &claim = {}) {
    const Verb toTheShop{.act = showDiamondShop};
    // The span keeps to the first rewardCount entries, so unused places at the end of the array
    // never become rewards.
    return {.title = award.title,
            .text = std::move(text),
            .rewards = listOf(std::span(award.rewards, award.rewardCount)),
            .vipLevel = award.vipBadge,
            .state = state,
            .verb = state == ClaimState::Ready ? claim : toTheShop};
}

// --- A row for each day

std::string namesOf(const std::vector<SRewardItem> &rewards) {
    std::string names;
    for (const SRewardItem &reward : rewards)
        names += formatString(names.empty() ? "%s" : ", %s", getAwardNameText(reward.kind, reward.id));
    return names;
}

// With today's row 3, rows 0 to 2 are Taken, row 3 is Ready while the page has a reward and Taken
// afterwards, and the rest are Locked. Row 4 opens with the text for tomorrow, the others with
// their own title.
ClaimRow dayRow(const SAwardBaseData &award, int row, int todaysRow, EventPage page, MessageName claim) {
    const bool isDue = row == todaysRow && hasEventReward(page);
    ClaimRow day = rowOf(award, "", stateOf(row <= todaysRow && !isDue, isDue, ClaimState::Locked),
                         claimVerb(row, claim, std::uint8_t(row)));
    day.opens = row == todaysRow + 1 ? say(kTomorrowText) : day.title;
    return day;
}

// timegm carries an overflowing day into the next month: 31 January becomes 32, then 1 February,
// so the day reads 1. The date comes by value, which leaves the caller's as it was.
bool isLastOfMonth(std::tm day) {
    ++day.tm_mday;
    timegm(&day);
    return day.tm_mday == 1;
}

Rows firstDaysRows() {
    Rows rows;
    for (int row = 0; const SAwardBaseData *award = awards().getOpenServerAwardData(row); ++row) {
        rows.push_back(dayRow(*award, row, player().GetLoginAwardIndx(), FirstDaysPage, kClaimLoginAward));
        rows.back().text = namesOf(rows.back().rewards);
    }
    return rows;
}

Rows signInRows() {
    // tm_mon counts from 0, the table's months from 1.
    const S30DaysDebrisData *souls =
        CGameDataManager::getInstance().Get30DaysDebrisByMonth(player().GetServerGmTime().tm_mon + 1);
    Rows rows;
    for (int row = 0; const SAwardBaseData *award = awards().getSigninAwardData(row); ++row) {
        ClaimRow day = dayRow(*award, row, player().GetSignIndx(), SignInPage, kClaimSignIn);
        // Rewards of this kind take their id and count from the month's entry; if the month has
        // none, the award's own stay. This has to precede namesOf, which would otherwise name the
        // reward that was replaced.
        for (SRewardItem &reward : day.rewards)
            if (souls && reward.kind == GameNet::AwardHeroDebris)
                reward = {reward.kind, souls->debrisId, souls->count};
        day.text = namesOf(day.rewards);
        if (isLastOfMonth(player().GetServerGmTime())) // tomorrow it begins with the first day
            day.opens = day.title;
        if (award->vipBadge > 0)
            day.text = say(kDoubledText, day.text.c_str(), award->vipBadge);
        rows.push_back(std::move(day));
    }
    return rows;
}

std::string signInLine() {
    // The index leaves out today, so the flag adds 1 once today's is done: 4 earlier sign-ins and
    // today's make 5.
    return say(kSignInsText, player().GetSignIndx() + player().GetStateFlag(CPlayer::SignedInToday));
}

// --- Achievements

ClaimRow achievementRow(strAchieveItem &item) {
    constexpr int kArenaPlace = 15;
    ClaimRow row{.picture = formatString("json/texture/pic/%s.png", item.icon),
                 .title = item.name,
                 .text = item.description,
                 .done = item.GetProgress(),
                 .aim = item.target,
                 .rewards = listOf(item.rewards),
                 .state = stateOf(item.IsReceived(), item.IsComplete(), ClaimState::OnTheWay),
                 .verb = claimVerbWithPower(kClaimAchievement, std::int32_t{item.id})};
    if (item.kind == kArenaPlace && row.state == ClaimState::OnTheWay) { // less is more: no bar can show that
        row.state = ClaimState::None;
        // For this kind the progress is the place itself, so 0 means there is none yet and gets
        // its own text.
        row.text =
            row.done > 0 ? say(kOwnPlaceText, item.description, int(row.done)) : say(kNoPlaceText, item.description);
    }
    return row;
}

Rows achievementRows() {
    CAchieveBaseDataList &achievements = CGameDataManager::getInstance().GetAchieveBaseDataList();
    std::vector<strAchieveItem *> current;
    // The update comes first so that the list and the rows read current states.
    achievements.UpdateAllAchieveState();
    achievements.GetAchieveShowList(current);
    Rows rows;
    for (strAchieveItem *item : current)
        rows.push_back(achievementRow(*item));
    return rows;
}

// --- What payments bring

template <EventPage kPage>
Rows chargeRows() {
    // The page is a template argument, not a parameter, so each instance fits the plain function
    // pointer in kLists.
    const ChargeEvent event(kPage);
    const SChargeExtraBaseData *group =
        CGameDataManager::getInstance().GetChargeExtraBaseData().getExtraChargeData(event.group, event.activity);
    Rows rows;
    // event.rows() is the bound for group, which is a bare pointer. g_claim keeps the row, while
    // the request carries the group, the activity and the award's value.
    for (int row = 0; row < event.rows(); ++row)
        rows.push_back(
            rowOf(group[row], say(event.isTotal ? kTotalChargeText : kSingleChargeText),
                  stateOf(event.isReceived(row), event.isDue(row), ClaimState::Go),
                  claimVerb(row, event.isTotal ? kClaimTotalCharge : kClaimSingleCharge, std::uint8_t(event.group),
                            std::uint8_t(event.activity), std::uint32_t(group[row].value))));
    return rows;
}

template <EventPage kPage>
std::string chargeLine() {
    return timeLeftText(ChargeEvent(kPage).secondsLeft());
}

Rows successiveChargeRows() {
    Rows rows;
    for (int row = 0; const SAwardBaseData *award = awards().getChargeSuccesssionAwardData(row); ++row) {
        const ClaimState state =
            stateOf(player().GetCZSuccessionAwardFlag(row), isSuccessiveChargeAwardDue(row), ClaimState::Go);
        rows.push_back(
            rowOf(*award, say(kDaysInARowText), state, claimVerb(row, kClaimSuccessiveCharge, std::uint8_t(row))));
        rows.back().done = player().GetCZSuccessionDays();
        rows.back().aim = daysForSuccessiveChargeAward(row);
    }
    return rows;
}

// --- The race through the story

Rows plotCompetitionRows() {
    Rows rows;
    // The claim sends rows from 1, while g_claim and the flags count from 0: the first row is kept
    // as 0 and sent as 1.
    for (int row = 0; const SAwardBaseData *award = awards().getPlotCompetitionAwardData(row); ++row)
        rows.push_back(
            rowOf(*award, say(kPlacesGoneText, player().GetPlotCompetitionDoneNum(row), award->target),
                  stateOf(player().GetPlotCompetitionAwardFlag(row), isPlotCompetitionAwardDue(row), ClaimState::None),
                  claimVerb(row, kClaimPlotCompetition, std::uint8_t(row + 1))));
    return rows;
}

// Plain pointers to functions, so an entry can hold a lambda only while it captures nothing.
struct ListContent {
    EventPage page;
    Rows (*rows)();
    std::string (*headLine)();
};

// A page without a class of its own in createHubPage needs an entry here, as the search there
// counts on finding one.
constexpr ListContent kLists[] = {
    {FirstDaysPage, firstDaysRows, [] { return say(kFirstDaysText); }},
    {SignInPage, signInRows, signInLine},
    {AchievementsPage, achievementRows, [] { return std::string(); }},
    {SingleChargePage, chargeRows<SingleChargePage>, chargeLine<SingleChargePage>},
    {TotalChargePage, chargeRows<TotalChargePage>, chargeLine<TotalChargePage>},
    {PlotCompetitionPage, plotCompetitionRows, [] { return timeLeftText(player().GetPlotCompetitionTime()); }},
    {SuccessiveChargePage, successiveChargeRows, [] { return timeLeftText(player().GetCZSuccessioTime()); }},
};

// A page's title sits at its own number after kTitleText: page 3 has text 1203.
std::string titleOf(EventPage page) {
    return say(kTitleText + std::uint32_t(page));
}

// A page that is a list of rewards.
class CListPage : public CListShape {
public:
    bool init() override { return initList(ShapeFrame::inset()); }
    void setContent(const ListContent &content) { m_content = &content; }

private:
    void fill() override {
        setTitle(titleOf(m_content->page));
        showRows(m_content->rows());
    }
    std::string headLine() const override { return m_content->headLine(); }

    // fill and headLine read through this pointer, so setContent has to come before either;
    // createHubPage calls it right after creation. The entry isn't copied and has to outlive the
    // page, as kLists does.
    const ListContent *m_content = nullptr;
};

// Energy for coming by at the right hour.
class CPrayLayer : public CEntryShape {
public:
    bool init() override { return initEntry(ShapeFrame::inset()); }

private:
    static std::string stateOfWindow(int window) {
        // The flag is asked first, so a window that is still open reads kPrayedText once it has
        // been used.
        return say(player().GetPrayFlag(window)      ? kPrayedText
                   : window == currentPrayerWindow() ? kOpenNowText
                                                     : kClosedText);
    }

    Poster poster() override {
        const int window = currentPrayerWindow();
        // Only its act is used: without a reward the button keeps its label and has an empty act.
        const Verb pray = hasEventReward(PrayerPage) ? claimVerb(window, kClaimPrayer, std::uint8_t(window)) : Verb{};
        return {.title = titleOf(PrayerPage),
                .picture = "json/texture/events/prayer.png",
                .rules = say(kPrayerRulesText),
                .facts = {{say(kNoonText), stateOfWindow(0)}, {say(kEveningText), stateOfWindow(1)}},
                .verb = {say(kPrayText), pray.act}};
    }
};

// A small gift by chance, with a rest between two.
class CAuguryLayer : public CEntryShape {
public:
    bool init() override { return initEntry(ShapeFrame::inset()); }

private:
    Poster poster() override {
        const int left = player().GetCurAuguryVal(), seconds = player().GetAuguryLeftTime();
        // The number left goes first: with none left the answer is tomorrow, even while a rest
        // still runs.
        const std::string next = left <= 0 ? say(kTomorrowText) : seconds > 0 ? clockText(seconds) : say(kNowText);
        const Verb ask = hasEventReward(AuguryPage) ? claimVerb(0, kAskAugury, std::uint8_t{1}) : Verb{};
        return {.title = titleOf(AuguryPage),
                .picture = "json/texture/events/augury.png",
                .rules = say(kAuguryRulesText),
                .facts = {{say(kAuguriesLeftText), std::to_string(left)}, {say(kNextAuguryText), next}},
                .verb = {say(kAskText), ask.act}};
    }
};

// A null award gives an empty list, so a poster can still be built without rewards.
std::vector<SRewardItem> rewardsOf(const SAwardBaseData *award) {
    return award ? listOf(std::span(award->rewards, award->rewardCount)) : std::vector<SRewardItem>();
}

// Claims nothing: its button leads to the shop whatever the player's state.
class CFirstGiftLayer : public CEntryShape {
public:
    bool init() override { return initEntry(ShapeFrame::inset()); }

private:
    Poster poster() override {
        return {.title = titleOf(FirstChargePage),
                .picture = "json/texture/events/gift.png",
                .rules = say(kFirstChargeText),
                .rewards = rewardsOf(awards().getFirstRechargeAwardData()),
                .verb = {say(kBuyDiamondsText), showDiamondShop}};
    }
};

Verb monthCardVerb() {
    // Asked before the days left, so a reward still due can be claimed when they read 0.
    if (hasEventReward(MonthCardPage))
        return {GetString(kClaimText), claimVerb(0, kClaimMonthCard, std::int32_t{0}).act};
    if (player().getMonthlyCardDays() <= 0)
        return {say(kBuyDiamondsText), showDiamondShop};
    // Here the card still has days but nothing is due, so the button has a label and no act.
    return {say(player().checkAwardMonthlyCardAward() ? kCardOverText : kClaimedText), nullptr};
}

// Diamonds for whoever comes by while his card lasts.
class CMonthCardLayer : public CEntryShape {
public:
    bool init() override { return initEntry(ShapeFrame::inset()); }

private:
    Poster poster() override {
        const int days = player().getMonthlyCardDays();
        return {.title = titleOf(MonthCardPage),
                .picture = "json/texture/events/card.png",
                .rules = say(kCardRulesText) + "\n\n" + (days > 0 ? say(kCardDaysText, days) : say(kNoCardText)),
                .rewards = rewardsOf(awards().getMonthCardAwardData()),
                .verb = monthCardVerb()};
    }
};

} // namespace

CShapeLayer *createHubPage(EventPage page) {
    if (page == FirstChargePage)
        return orvel2d::createObject<CFirstGiftLayer>();
    if (page == MonthCardPage)
        return orvel2d::createObject<CMonthCardLayer>();
    if (page == PrayerPage)
        return orvel2d::createObject<CPrayLayer>();
    if (page == AuguryPage)
        return orvel2d::createObject<CAuguryLayer>();
    if (page == PlotCompetitionPage) // others may have taken places meanwhile
        SendRequest(kPlotCompetitionCounts);
    CListPage *list = orvel2d::createObject<CListPage>();
    if (list)
        list->setContent(*std::ranges::find(kLists, page, &ListContent::page));
    return list;
}

} // namespace Dunmarrow::Event
