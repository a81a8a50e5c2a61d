/*
 * Turns replies and actions into changes of the player's numbers, which are kept in the shared
 * m_record. Many of these changes also raise a bit in m_changeFlags, which DispatchChangeFlags
 * passes on once a frame; others reach observers or screens at once. Gold and diamonds that are
 * spent go through countForEvents too. Gold needs an order of calls: PayGold as a request leaves,
 * SetCurGold when the server tells its sum, and ForgetPaidGold once nothing is pending.
 * CheckLevelUp likewise belongs after a gain of experience, which it turns into levels and
 * stamina.
 */
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/EventPages.h"
#include "Classes/Data/Tables/AwardTables.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/NetWork/GameEvents.h"

#include <algorithm>
#include <cstring>
#include <numeric>

int g_nLevelUpStamina = 0;

// The closing hour is outside: 12:59 gives 0, 13:00 gives -1. The result fits GetPrayFlag and
// SetPrayFlag, which take -1 as no window.
int getPrayTimeIndex(const std::tm &localTime) {
    const int hour = localTime.tm_hour;
    return hour >= 11 && hour < 13 ? 0 : hour >= 17 && hour < 19 ? 1 : -1;
}

void countForEvents(int kind, std::int64_t amount) {
    const int counted = fit<int>(amount);
    Dunmarrow::CSevenDayUIData::getInstance().addSevenDayTypeProgress(kind, counted);
    Dunmarrow::CLimitUiData::getInstance().addLimitProgress(kind, counted);
}

namespace Dunmarrow::Data {

// The time is copied because gmtime_r wants a pointer to a time_t. It fills the struct given to
// it, in UTC, and not a shared buffer.
std::tm CPlayerCounters::GetServerGmTime() const {
    const std::time_t seconds = m_record.serverTime;
    std::tm time{};
    gmtime_r(&seconds, &time);
    return time;
}

// --- Gold, diamonds and stamina

std::int64_t CPlayer::paidGold() const {
    return std::accumulate(m_paidGold.begin(), m_paidGold.end(), std::int64_t{0});
}

// The server may not have taken yet what is paid here, and may tell of several payments at once. The purse shows what
// he can still spend; events count what the server tells.
void CPlayer::SetCurGold(int value) {
    // The purse is already short of the pending prices, so adding them back gives the sum told
    // last. Told 100, then paid 30 and 20: the purse shows 50, left is 100.
    std::int64_t left = m_record.gold + paidGold(); // as told before, then after one payment, after two...
    // Must stand before the search, which changes left.
    countForEvents(value < left ? kGoldSpent : kGoldGained, std::abs(value - left));
    // Takes prices off, oldest first, until the rest equals what was told. If 70 is told in that
    // example, 30 is settled and 20 stays pending, so the purse still shows 50. If no step
    // matches, all prices stay pending.
    const auto last = std::ranges::find_if(m_paidGold, [&](int price) { return (left -= price) == value; });
    if (last != m_paidGold.end())
        m_paidGold.erase(m_paidGold.begin(), last + 1);
    m_record.gold = fit<int>(value - paidGold());
    m_isGoldTold = true;
    m_changeFlags |= GoldChanged;
}

// The price is kept so that SetCurGold can recognise it later. Events aren't told here, or the
// payment would count twice. Nothing stops the purse at 0; the caller has to check the price
// first.
void CPlayer::PayGold(int price) {
    m_paidGold.push_back(price);
    m_isGoldTold = false;
    m_record.gold -= price;
    m_changeFlags |= GoldChanged;
}

// Adding the leftover prices back restores the sum told last. Before the server has told one, that
// would only undo the payment on the screen, hence the early return.
void CPlayer::ForgetPaidGold() {
    if (m_paidGold.empty() || !m_isGoldTold)
        return;
    m_record.gold = fit<int>(m_record.gold + paidGold());
    m_paidGold.clear();
    m_changeFlags |= GoldChanged;
}

void CPlayer::SetCurDiamond(int value) {
    if (value < m_record.diamonds) {
        const std::int64_t spent = std::int64_t{m_record.diamonds} - value;
        m_diamondsSpent += spent;
        countForEvents(kDiamondsSpent, spent);
    }
    m_record.diamonds = value;
    m_changeFlags |= DiamondsChanged;
}

void CPlayer::AddChargeValue(int amount) {
    countForEvents(kDiamondsRecharged, amount);
    m_record.charged = sum(m_record.charged, amount);
}

// Takes 64 bits so that callers can add without overflow. The cap of 9999 isn't the limit of the
// level, so awards may lift stamina above GetTiliLimt.
void CPlayer::setStamina(std::int64_t value) {
    const int stamina = static_cast<int>(std::min<std::int64_t>(value, kMostStamina));
    if (stamina == m_record.stamina)
        return;
    m_record.stamina = stamina;
    m_changeFlags |= StaminaChanged;
}

void CPlayer::SetCurTili(int value) {
    setStamina(value);
}

void CPlayer::AddCurTili(int amount) {
    setStamina(std::int64_t{m_record.stamina} + amount);
}

void CPlayer::SubCurTili(int amount) {
    setStamina(std::max<std::int64_t>(std::int64_t{m_record.stamina} - amount, 0));
}

void CPlayer::ResetCurTili(int value) {
    // Compared before the field is written; an equal or lower value leaves the countdown running.
    if (value > m_record.stamina) // a point has come
        m_staminaTime = kStaminaSeconds;
    m_record.stamina = value;
    EventSystem::UI::PushUpdateSelfTiliTimeUIMsg(true);
    EventSystem::UI::PushRefreshPlayerUIMsg();
}

int CPlayer::GetTiliLimt() const {
    return m_levelRow->staminaLimit;
}

void CPlayer::SetCurTiliTickTime(int seconds) {
    // From 360 seconds on, 300 is taken; a negative time becomes 0.
    m_staminaTime = seconds < kStaminaSeconds + 60 ? std::max(seconds, 0) : kStaminaSeconds; // 5:01 is kept
}

void CPlayer::GetCurTiliTickTime(int &minutes, int &seconds) const {
    minutes = m_staminaTime / 60;
    seconds = m_staminaTime % 60;
}

// --- Experience and level

void CPlayer::AddExp(int amount) {
    SetExp(sum(m_record.exp, amount));
}

void CPlayer::SetExp(int value) {
    m_record.exp = value;
    m_changeFlags |= ExpChanged;
}

// The level is stored before its table row is taken and before the captain gets it. Observers hear
// of it last, when these agree.
void CPlayer::SetLevel(int level) {
    const int levelBefore = GetLevel();
    m_record.level = fit<std::uint16_t>(level);
    m_changeFlags |= LevelChanged;
    takeLevelRow();
    const bool hasRisen = GetLevel() > levelBefore;
    if (hasRisen)
        CEveryDayUIData::getInstance().ReloadTasks();
    if (m_formation[0])
        m_formation[0]->SetLevel(GetLevel()); // the captain stands for the player
    CPlayerObserver::tell(&CPlayerObserver::onLevelSet, hasRisen);
}

// Pays for as many levels as the experience allows. At level 3 with 250 points, and rows asking
// 100, 120 and 200, the level becomes 5 and 30 points remain. Equal levels on return mean no rise,
// and g_nLevelUpStamina is 0 then.
void CPlayer::CheckLevelUp(std::uint16_t &oldLevel, std::uint16_t &newLevel) {
    oldLevel = newLevel = m_record.level;
    g_nLevelUpStamina = 0;
    int exp = m_record.exp;
    int stamina = 0;
    while (newLevel < tables().GetMaxPlayerLvl()) {
        const SPlayerBaseData *row = tables().GetPlayerBaseByLvl(newLevel);
        if (exp < row->exp)
            break;
        exp -= row->exp;
        stamina += row->levelUpStamina;
        ++newLevel;
    }
    if (newLevel == oldLevel)
        return;
    g_nLevelUpStamina = stamina;
    SetLevel(newLevel);
    SetExp(exp);
    AddCurTili(stamina);
}

// --- VIP level

void CPlayer::UpdateVipLvl() {
    const int highest = tables().GetMaxVipLvl();
    if (GetVipLvl() >= highest)
        return;
    // Counts up from 0 on each call. With 60 paid diamonds and thresholds of 10, 50 and 100 it
    // ends at 2. A missing row doesn't stop the climb.
    int level = 0;
    while (level < highest) {
        const SVipBaseData *next = tables().GetVipBaseDataByVipLvl(level + 1);
        if (next && GetNoGiveAwayStone() < next->threshold)
            break;
        ++level;
    }
    SetVipLvl(level);
}

void CPlayer::ClampAuguryLeftTime() {
    if (GetVipLvl() >= tables().GetMaxVipLvl())
        return;
    const SVipPrivilegeData *privilege = tables().GetVipPrivilegeDataByVipLvl(GetVipLvl());
    // Only shortens: with 10 minutes allowed, 900 seconds become 600 and 400 stay. Without a row
    // the time becomes 0.
    SetAuguryLeftTime(std::min(GetAuguryLeftTime(), privilege ? privilege->auguryMinutes * 60 : 0));
    EventSystem::UI::PushAuguryTimeUIMsg();
}

bool CPlayer::IsOneMoneyProductTimesEnough() const {
    return GetMoneyProductTimes() < tables().GetTotalTimesByVipLvl(m_record.vipLevel);
}

bool CPlayer::IsTenMoneyProductTimesEnough() const {
    return GetMoneyProductTimes() + 10 <= tables().GetTotalTimesByVipLvl(m_record.vipLevel);
}

// --- Skill points

void CPlayer::AddCurSkillTips(std::int64_t amount) {
    // Judged by the points before the change: spending from a full 20 starts the two minutes,
    // while at 12 a running countdown goes on.
    if (m_record.skillPoints == kMostSkillPoints || m_record.skillPointTime == 0)
        m_record.skillPointTime = kSkillPointSeconds;
    m_record.skillPoints = std::max(sum(int{m_record.skillPoints}, amount), 0);
    if (m_record.skillPoints >= kMostSkillPoints)
        m_record.skillPointTime = 0;
    if (m_record.skillPoints >= kMostSkillPoints || m_record.skillPoints == 0)
        m_changeFlags |= SkillPointsChanged;
}

void CPlayer::SetCurSkillTips(int value) {
    // Passing on the difference lets the countdown follow: at 18 points, a value of 25 adds 2.
    AddCurSkillTips(std::int64_t{std::min(value, kMostSkillPoints)} - m_record.skillPoints);
}

void CPlayer::ResetCurSkillTips(int value) {
    m_record.skillPoints = value;
    m_record.skillPointTime = kSkillPointSeconds;
    CPlayerObserver::tell(&CPlayerObserver::onSkillPointsChanged);
}

// --- Summons and boss fights

void CPlayer::AddEquipCallLeftTimesForGold(int amount) {
    if (m_record.freeGoldSummons != 0)
        m_record.freeGoldSummons = sum(m_record.freeGoldSummons, amount);
}

// Free before the first attack. After that it costs 1 with no revive yet, 4 after three, and 5
// from four on.
int CPlayer::GetReviveCost() const {
    if (m_record.bossAttacks == 0 && m_record.bossRevives == 0)
        return 0;
    constexpr int kHighestCost = 5;
    return std::min(m_record.bossRevives + 1, kHighestCost);
}

// --- Achievements

void CPlayer::AddAchieveCount(int amount, int kind) {
    if (kind == kWavesAchievement)
        m_record.monstersKilled = sum(m_record.monstersKilled, amount);
    else if (kind == kArenaAchievement)
        m_record.arenaBattles = sum(m_record.arenaBattles, amount);
    else if (kind == kSkillsAchievement)
        m_record.skillLevelUps = sum(m_record.skillLevelUps, amount);
}

// The threshold matters only for the kinds that search the bag, where the progress is the number
// found. An unknown kind gives 0.
int CPlayer::GetAchieveProgress(int kind, int threshold) const {
    switch (kind) {
    case kLevelAchievement:
        return GetLevel();
    case kGoldAchievement:
        return fit<int>(m_record.goldCoinRecord);
    case kWavesAchievement:
        return m_record.monstersKilled;
    case kArenaAchievement:
        return m_record.arenaBattles;
    case kPowerAchievement:
        return GetDeckBattleValue();
    case kStarsAchievement:
    case kEliteStarsAchievement:
        return CGmameResetBuyTimesData::getInstance().getAchieveStarNum(kind);
    case kCrazyStarsAchievement:
        return CCrazyAdventureData::getInstance().getAdventureSelfData()->bestStars;
    case kRefinedPiecesAchievement:
    case kPieceQualityAchievement: {
        std::vector<CEquip *> equips;
        GetEquipInBagForPro(equips, threshold, kind);
        return static_cast<int>(equips.size());
    }
    case kSkillsAchievement:
        return m_record.skillLevelUps;
    case kHeroQualityAchievement:
    case kEvolvedHeroesAchievement:
    case kHeroLevelAchievement:
    case kPromotedHeroesAchievement: {
        std::vector<CHero *> heroes;
        GetHeroInBagForPro(heroes, threshold, kind);
        return static_cast<int>(heroes.size());
    }
    case kArenaRankAchievement:
        return fit<int>(m_record.arenaRank);
    }
    return 0;
}

// --- Events

void CPlayer::setFeeRewardTag(int tag) {
    m_record.firstChargeTag = static_cast<std::uint16_t>(tag);
    CPlayerObserver::tell(&CPlayerObserver::onFirstChargeTagSet);
}

void CPlayer::SetCZSuccessionDays(int days) {
    const bool isNew = days != m_record.successiveChargeDays;
    m_record.successiveChargeDays = fit<std::uint16_t>(days);
    if (isNew)
        CPlayerObserver::tell(&CPlayerObserver::onSuccessiveChargeDaysChanged);
}

void CPlayer::SetPlotCompetitionDoneNum(const std::uint16_t *counts) {
    std::memcpy(m_plotCompetitionDone.data(), counts, sizeof(m_plotCompetitionDone)); // at any place of a message
}

int CPlayer::GetPlotCompetitionDoneNum(int award) const {
    return award >= 0 && award < std::ssize(m_plotCompetitionDone) ? m_plotCompetitionDone[award] : 0;
}

void CPlayer::setMonthlyCardTime(int seconds) {
    m_record.monthCardTime = seconds;
}

bool CPlayer::IsLoginAwardOver() const {
    // Indexes count from 0: with 7 awards it is over at 7, or at 6 once that award is taken.
    const int last = tables().GetAwardBaseData().getOpenServerAwardNum() - 1;
    return GetLoginAwardIndx() > last || (GetLoginAwardIndx() == last && GetStateFlag(LoginAwardTaken));
}

bool CPlayer::IsEventAwardCanReceive(int page) const {
    return (page == PlotCompetitionPage || page == SuccessiveChargePage) && hasEventReward(EventPage(page));
}

bool CPlayer::IsEventRedPoint() const {
    // Walks the pages as a plain range of numbers, both ends included, so a page outside it
    // wouldn't light the red point.
    for (int page = FirstChargePage; page <= PrayerPage; ++page)
        if (hasEventReward(EventPage(page)))
            return true;
    return false;
}

} // namespace Dunmarrow::Data
