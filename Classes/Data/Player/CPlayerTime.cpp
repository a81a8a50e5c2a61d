#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/NetWork/GameEvents.h"

#include <cstring>
#include <iterator>
#include <utility>

// What counts down between two words of the server. A frame brings at most one second; what goes beyond is dropped.

namespace Dunmarrow::Data {

// Whether a second has gone. Some times wait until it is over, others until it is reached.
static bool isSecondOver(float &clock, float dt) {
    clock += dt;
    if (clock <= 1)
        return false;
    clock = 0;
    return true;
}

static bool isSecondReached(float &clock, float dt) {
    clock += dt;
    if (clock < 1)
        return false;
    clock = 0;
    return true;
}

void CPlayer::UpdateTime(float dt) {
    if (!m_isLoaded)
        return;
    if (isSecondOver(m_clocks.events, dt))
        tickEvents();
    tickFreeSummon(dt);
    tickMonthCard(dt);
    tickSkillPoints(dt);
    tickStamina(dt);
    DispatchChangeFlags();
    if (isSecondOver(m_clocks.shop, dt)) {
        CGroceryShopData &shop = CGroceryShopData::getInstance();
        shop.SubRefreshLeftTime();
        if (shop.GetRefreshLeftTime() != 0)
            EventSystem::UI::PushSecondTickUIMsg();
    }
    if (isSecondOver(m_clocks.arena, dt) && m_record.arenaCoolDown > 0)
        m_record.arenaCoolDown -= 1;
}

void CPlayer::tickEvents() {
    if (m_record.successiveChargeTime > 0) {
        m_record.successiveChargeTime -= 1;
        CPlayerObserver::tell(&CPlayerObserver::onSuccessiveChargeTick, m_record.successiveChargeTime);
    }
    if (m_record.plotCompetitionTime > 0) {
        m_record.plotCompetitionTime -= 1;
        CPlayerObserver::tell(&CPlayerObserver::onPlotCompetitionTick, m_record.plotCompetitionTime);
    }
    if (m_record.auguries > 0 && m_record.auguryTime > 0) {
        m_record.auguryTime -= 1;
        EventSystem::UI::PushAuguryTimeUIMsg();
    }
    updateChargeGroups(1, false);
}

void CPlayer::tickFreeSummon(float dt) {
    if (m_record.freeSummonTime <= 0 || !isSecondReached(m_clocks.freeSummon, dt))
        return;
    m_record.freeSummonTime -= 1;
    CPlayerObserver::tell(&CPlayerObserver::onFreeSummonTick);
}

void CPlayer::tickMonthCard(float dt) {
    if (m_monthCardTime <= 0)
        return;
    m_monthCardTime -= dt;
    if (m_monthCardTime > 0)
        return;
    SetStateFlag(MonthCardAwardGone, true);
    CPlayerObserver::tell(&CPlayerObserver::onMonthCardRanOut);
}

void CPlayer::tickSkillPoints(float dt) {
    if (m_record.skillPoints >= kMostSkillPoints)
        return;
    if (m_record.skillPointTime == 0)
        m_record.skillPointTime = kSkillPointSeconds;
    if (m_record.skillPointTime < 0 || !isSecondReached(m_clocks.skillPoints, dt))
        return;
    m_record.skillPointTime -= 1;
    m_changeFlags |= SkillPointsChanged;
}

void CPlayer::tickStamina(float dt) {
    if (IsTiLiFull() || !isSecondOver(m_clocks.stamina, dt))
        return;
    if (--m_staminaSeconds < 0) {
        m_staminaSeconds = 59;
        if (--m_staminaMinutes < 0) {
            m_staminaMinutes = kMinutesForStamina;
            m_staminaSeconds = 0;
        }
    }
    EventSystem::UI::PushUpdateSelfTiliTimeUIMsg(false);
}

void CPlayer::DispatchChangeFlags() {
    const std::uint32_t changes = std::exchange(m_changeFlags, 0);
    if (changes == 0)
        return;
    if (changes & StaminaChanged)
        EventSystem::UI::PushRefreshPlayerUIMsg();
    if (changes & SkillPointsChanged)
        CPlayerObserver::tell(&CPlayerObserver::onSkillPointsChanged);
    CPlayerObserver::tell(&CPlayerObserver::onPlayerChanged);
}

// --- Rewards for money spent

static void countDown(GameNet::SChargeGroup &group, int seconds) {
    if (group.secondsToStart > 0)
        group.secondsToStart -= seconds;
    if (group.secondsToEnd > 0)
        group.secondsToEnd -= seconds;
}

// Of the groups that run, the last counts.
void CPlayer::updateChargeGroups(int seconds, bool force) {
    auto &[single, total, unused] = m_record.extraCharges;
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
        countDown(single[i], seconds);
        running = single[i].isRunning() ? i + 1 : running;
    }
    tell(CPlayerObserver::SingleCharge, m_singleCharge, running);

    running = 0;
    for (int i = 0; i < std::ssize(total); ++i) {
        countDown(total[i].group, seconds);
        running = total[i].group.isRunning() ? i + 1 : running;
    }
    tell(CPlayerObserver::TotalCharge, m_totalCharge, running);
}

void CPlayer::InitExtraChargeData(const void *record) {
    std::memcpy(&m_record.extraCharges, record, sizeof(m_record.extraCharges));
    updateChargeGroups(0, true);
}

// The last group of each kind counts, but nobody asks for its awards.
const GameNet::SChargeGroup &CPlayer::singleCharge(int group) const {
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
