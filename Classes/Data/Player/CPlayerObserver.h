#pragma once

#include <cstddef>
#include <type_traits>
#include <vector>

namespace Dunmarrow::Data {

class CHero;

// Hears of the player's changes the moment they happen, for as long as it lives. Screens that show some of them, lists
// that are kept for one player and reports about the player derive from it. It may end itself or others meanwhile.
class CPlayerObserver {
public:
    CPlayerObserver(const CPlayerObserver &) = delete;
    CPlayerObserver &operator=(const CPlayerObserver &) = delete;

    // Once a frame at most: gold, diamonds, stamina, experience, level or skill points have been set.
    virtual void onPlayerChanged() {}                          // CMainTopLayer::RefreshInfo
    virtual void onSkillPointsChanged() {}                     // SkillLayer::UpdateSkillPoints
    virtual void onLevelSet(bool hasRisen) {}                  // CPartnerLayer::RefreshLockedSlots
    virtual void onHeroPutOnDeck(int position, CHero &hero) {} // CPartnerLayer::OnAutoPutHero
    virtual void onFreeSummonTick() {}                         // CCallEquipLayer::UpdateFriendCardTime
    virtual void onFirstChargeTagSet() {}                      // CMainBottomLayer2::RefreshFirstChargeButton
    virtual void onDailyTasksReloaded() {}                     // CMainBottomLayer2::RefreshDailyTaskRedPoint

    // A frame after the change, from the event queue.
    virtual void onStaminaChanged() {}           // CMainTopLayer::RefreshTili, CSelf_RoleInfoLayer::RefreshTiliInfo
    virtual void onStaminaTick(bool countToo) {} // CSelf_RoleInfoLayer::RefreshTiliInfo
    virtual void onAuguryTick() {}               // CAuguryLayer::updateLeftTime
    virtual void onShopTick() {}                 // CAllShopLayer::UpdateRefreshTime
    virtual void onDailyTaskReceived() {}        // CEveryDayTaskLayer::reloadTaskList
    virtual void onDailyScoreChanged() {}        // CEveryDayTaskLayer::refreshScoreBoxes

    // The pages of the events hub, CEventMainLayer. A tick that leaves 0 seconds is the last: the page goes.
    virtual void onSuccessiveChargeTick(int secondsLeft) {} // RefreshCZSuccessionTime
    virtual void onSuccessiveChargeDaysChanged() {}         // RefreshAllBtnSateForChargeSuccession
    virtual void onPlotCompetitionTick(int secondsLeft) {}  // RefreshPlotCompetitionTime
    virtual void onMonthCardRanOut() {}                     // updateEventLayer
    enum ChargeKind { SingleCharge, TotalCharge };
    enum ChargeStep { GroupBegins, GroupGoesOn, NoGroupLeft };
    // selectEachExtraChargeTab, RefreshEachExtraChargeTime, and their like for the total
    virtual void onChargeGroupTick(ChargeKind kind, ChargeStep step, int group, bool force) {}

    // The player signs out. The model can still be asked for all; what is kept for this player should go now.
    virtual void onPlayerLeaves() {}

    // For the player model.
    template <class... Arguments>
    static void tell(void (CPlayerObserver::*what)(Arguments...), std::type_identity_t<Arguments>... arguments) {
        const Telling telling;
        for (std::size_t i = 0; i < observers().size(); ++i)
            if (CPlayerObserver *observer = observers()[i])
                (observer->*what)(arguments...);
    }

protected:
    CPlayerObserver();
    virtual ~CPlayerObserver();

private:
    // While one lives, an observer that ends leaves a gap in the list.
    struct Telling {
        Telling();
        ~Telling();
    };

    static std::vector<CPlayerObserver *> &observers();
};

} // namespace Dunmarrow::Data
