/*
 * Takes the seconds that have passed off the player's timers and tells the screens, partly by
 * calls to the observers at once, partly by messages pushed to EventSystem::UI. UpdateTime()
 * drives the timers, but only once the record is loaded. Skill points merely set a bit in
 * m_changeFlags; DispatchChangeFlags() takes the bits and makes the calls, so several changes
 * between two dispatches are told once. Groups of charge rewards run on the same tick, and
 * InitExtraChargeData() sends a new record down that path with 0 seconds.
 */
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/countDown.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/NetWork/GameEvents.h"

#include <cstring>
#include <iterator>
#include <utility>

// What counts down between two words of the server. After a long sleep many seconds pass at once.

namespace Dunmarrow::Data {

// To the next of what comes again and again. 0:00 is shown for a second of its own.
static int countRound(int left, int seconds, int interval) {
    left -= seconds;
    // With an interval of 300 and 10 left, 10 seconds give 0, 11 give 300 - 0 % 300 = 300, and 312
    // give 300 - 301 % 300 = 299. However long the sleep, the result stays between 0 and the
    // interval.
    return left >= 0 ? left : interval - (-left - 1) % interval;
}

void CPlayer::UpdateTime(int seconds) {
    if (!m_isLoaded)
        return;
    tickEvents(seconds);
    tickFreeSummon(seconds);
    tickMonthCard(seconds);
    tickSkillPoints(seconds);
    tickStamina(seconds);
    CGroceryShopData &shop = CGroceryShopData::getInstance();
    shop.SubRefreshLeftTime(seconds);
    if (shop.GetRefreshLeftTime() != 0)
        EventSystem::UI::PushSecondTickUIMsg();
    m_record.arenaCoolDown = countDown(m_record.arenaCoolDown, seconds);
}

void CPlayer::tickEvents(int seconds) {
    // Looks at the time before it is counted, so the tick that uses it up is still told, and the
    // ones after it are not.
    if (m_record.successiveChargeTime > 0) {
        m_record.successiveChargeTime = countDown(m_record.successiveChargeTime, seconds);
        CPlayerObserver::tell(&CPlayerObserver::onSuccessiveChargeTick, m_record.successiveChargeTime);
    }
    if (m_record.plotCompetitionTime > 0) {
        m_record.plotCompetitionTime = countDown(m_record.plotCompetitionTime, seconds);
        CPlayerObserver::tell(&CPlayerObserver::onPlotCompetitionTick, m_record.plotCompetitionTime);
    }
    if (m_record.auguries > 0 && m_record.auguryTime > 0) {
        m_record.auguryTime = countDown(m_record.auguryTime, seconds);
        EventSystem::UI::PushAuguryTimeUIMsg();
    }
    updateChargeGroups(seconds, false);
}

void CPlayer::tickFreeSummon(int seconds) {
    if (m_record.freeSummonTime <= 0)
        return;
    m_record.freeSummonTime = countDown(m_record.freeSummonTime, seconds);
    CPlayerObserver::tell(&CPlayerObserver::onFreeSummonTick);
}

void CPlayer::tickMonthCard(int seconds) {
    // A card that has already run out stops here, so the flag and the call below come once, on the
    // tick that ends it.
    if (m_record.monthCardTime <= 0)
        return;
    m_record.monthCardTime = countDown(m_record.monthCardTime, seconds);
    if (m_record.monthCardTime > 0)
        return;
    SetStateFlag(MonthCardAwardGone, true);
    CPlayerObserver::tell(&CPlayerObserver::onMonthCardRanOut);
}

void CPlayer::tickSkillPoints(int seconds) {
    if (m_record.skillPoints >= kMostSkillPoints)
        return;
    // From 0 a tick of one second leaves kSkillPointSeconds - 1; countRound() alone would give the
    // whole interval.
    if (m_record.skillPointTime == 0)
        m_record.skillPointTime = kSkillPointSeconds;
    m_record.skillPointTime = countRound(m_record.skillPointTime, seconds, kSkillPointSeconds);
    m_changeFlags |= SkillPointsChanged;
}

// Whoever has his fill begins with a whole interval when he spends some.
void CPlayer::tickStamina(int seconds) {
    if (IsTiLiFull()) {
        m_staminaTime = kStaminaSeconds;
        return;
    }
    m_staminaTime = countRound(m_staminaTime, seconds, kStaminaSeconds);
    EventSystem::UI::PushUpdateSelfTiliTimeUIMsg(false);
}

void CPlayer::DispatchChangeFlags() {
    // Emptied before anybody is told: a bit that an observer sets meanwhile stays for the next
    // dispatch instead of being wiped.
    const std::uint32_t changes = std::exchange(m_changeFlags, 0);
    if (changes == 0)
        return;
    if (changes & StaminaChanged)
        EventSystem::UI::PushRefreshPlayerUIMsg();
    if (changes & SkillPointsChanged)
        CPlayerObserver::tell(&CPlayerObserver::onSkillPointsChanged);
    // Comes after the special calls, whichever bit was set.
    CPlayerObserver::tell(&CPlayerObserver::onPlayerChanged);
}

// --- Rewards for money spent

static void passTime(GameNet::SChargeGroup &group, int seconds) {
    group.secondsToStart = countDown(group.secondsToStart, seconds);
    group.secondsToEnd = countDown(group.secondsToEnd, seconds);
}

// Of the groups that run, the last counts.
void CPlayer::updateChargeGroups(int seconds, bool force) {
    auto &[single, total, unused] = m_record.extraCharges;
    // Compares the group with the one of the last tick: 0 to 2 is GroupBegins, 2 to 2 GroupGoesOn,
    // 2 to 0 NoGroupLeft, and 0 to 0 says nothing. The new number is stored before the call, so an
    // observer that asks the model finds it there.
    const auto tell = [force](CPlayerObserver::ChargeKind kind, int &current, int group) {
        const int previous = std::exchange(current, group);
        if (previous == 0 && group == 0)
            return;
        const auto step = group == 0          ? CPlayerObserver::NoGroupLeft
                          : group == previous ? CPlayerObserver::GroupGoesOn
                                              : CPlayerObserver::GroupBegins;
        CPlayerObserver::tell(&CPlayerObserver::onChargeGroupTick, kind, step, group, force);
    };

    int running = 0;
    for (int i = 0; i < std::ssize(single); ++i) {
        passTime(single[i], seconds);
        // Groups are numbered from 1, which leaves 0 for none: if the first and the third run,
        // this ends at 3.
        running = single[i].isRunning() ? i + 1 : running;
    }
    tell(CPlayerObserver::SingleCharge, m_singleCharge, running);

    running = 0;
    for (int i = 0; i < std::ssize(total); ++i) {
        passTime(total[i].group, seconds);
        running = total[i].group.isRunning() ? i + 1 : running;
    }
    tell(CPlayerObserver::TotalCharge, m_totalCharge, running);
}

void CPlayer::InitExtraChargeData(const void *record) {
    // The caller must hand over at least as many bytes as extraCharges has, laid out the same way;
    // no size comes along to check.
    std::memcpy(&m_record.extraCharges, record, sizeof(m_record.extraCharges));
    // No time passes, but the observers hear of a running group even if its number is the same as
    // before.
    updateChargeGroups(0, true);
}

// The last group of each kind counts, but nobody asks for its awards.
const GameNet::SChargeGroup &CPlayer::singleCharge(int group) const {
    // The caller gets a reference, so what stands for no group has to outlive the call.
    static constexpr GameNet::SChargeGroup kNone{};
    const auto &groups = m_record.extraCharges.single;
    return group >= 1 && group < std::ssize(groups) ? groups[group - 1] : kNone;
}

const GameNet::SChargeGroup &CPlayer::totalCharge(int group) const {
    static constexpr GameNet::SChargeGroup kNone{};
    const auto &groups = m_record.extraCharges.total;
    return group >= 1 && group < std::ssize(groups) ? groups[group - 1].group : kNone;
}

} // namespace Dunmarrow::Data
