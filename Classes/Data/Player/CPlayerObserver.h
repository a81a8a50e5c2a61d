#pragma once

#include "Classes/NetWork/NetPacket.h"

#include <cstddef>
#include <type_traits>
#include <vector>

namespace Dunmarrow::GameNet {
struct S_Net_WorldNotice;
struct SChatWorld;
struct SGMNoticeInfo;
struct SShowRaiseHero;
} // namespace Dunmarrow::GameNet

namespace Dunmarrow::Data {

class CHero;

// Hears of the player's changes and of what the server tells, the moment it happens, for as long as it lives. Screens
// that show some of it, lists that are kept for one player and reports about the player derive from it; so does a
// static object that opens a screen. It may end itself or others meanwhile.
class CPlayerObserver {
public:
    CPlayerObserver(const CPlayerObserver &) = delete;
    CPlayerObserver &operator=(const CPlayerObserver &) = delete;

    // Once a frame at most: gold, diamonds, stamina, experience, level or skill points have been set.
    virtual void onPlayerChanged() {} // CMainTopLayer::RefreshInfo, CTopMoneyLayer::RefreshMoney, RefreshProductInfo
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

    // The server has told what else there is for the player.
    virtual void onPlayerLoaded(bool isAgain) {}   // UpdatePlatformRoleInfo; again, after the line was lost:
                                                   // CEventMainLayer::refreshAllPages
    virtual void onGiftsChanged() {}               // CGiftLayer::refreshAfterReceive, RefreshGiftRedPoint
    virtual void onFriendsChanged() {}             // CFriendRankLayer::refreshFriendList
    virtual void onFriendNews() {}                 // a message, a follower or stamina has come, or was seen to
    virtual void onAchievementsChanged() {}        // CMainBottomLayer2::RefreshEventRedPoint
    virtual void onPlotCompetitionCounted() {}     // CEventMainLayer::RecvDoneNumFromServer, refreshEventTips
    virtual void onBattleValueActivityChanged() {} // CMainBottomLayer2::RefreshBattleValueActivityButton
    virtual void onLimitActivitiesChanged() {}     // CMainBottomLayer2::RefreshLimitActivityButton
    virtual void onRankList() {}                   // refreshRankList of who asked
    virtual void onPurchase(int kind) {}           // 1 stamina: CTiLiTipsLayer::OnBuyTiliResult
    using HeroAwards = std::vector<GameNet::SShowRaiseHero>;
    virtual void onHeroesAwarded(const HeroAwards &) {} // showRewardItems, without heroes too

    // What is said. The lists of ChatHistory.h have it already.
    virtual void onWorldChat(const GameNet::SChatWorld &) {}          // CMainBottomLayer2::PushChatWorld
    virtual void onWorldNotice(const GameNet::S_Net_WorldNotice &) {} // CMainBottomLayer2::PushWorldNotice
    virtual void onGMNotice(const GameNet::SGMNoticeInfo &) {}        // CMainBottomLayer2::ShowGMNotice
    virtual void onChatChanged(int channel) {}                        // ChatMsgLayer::refreshChannel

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
