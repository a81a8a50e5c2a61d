#pragma once

#include "Classes/NetWork/NetPacket.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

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
//
// A screen derives from it in public, so that its base can say when it is over: a closed one may live on until the
// frame ends, but what it still began then would keep it.
class CPlayerObserver {
public:
    CPlayerObserver(const CPlayerObserver &) = delete;
    CPlayerObserver &operator=(const CPlayerObserver &) = delete;

    // Once a frame at most: gold, diamonds, stamina, experience, level or skill points have been set.
    virtual void onPlayerChanged() {}                          // also after a payment
    virtual void onSkillPointsChanged() {}                     // or the time until the next
    virtual void onLevelSet(bool hasRisen) {}                  // also to the same, or a lower one
    virtual void onHeroPutOnDeck(int position, CHero &hero) {} // a new hero has taken a free place by himself
    virtual void onFreeSummonTick() {}                         // a second less until the next
    virtual void onFirstChargeTagSet() {}                      // which offers for a first payment are taken
    virtual void onDailyTasksReloaded() {}                     // for another level or VIP level

    // A frame after the change, from the event queue.
    virtual void onStaminaChanged() {}           // whoever has changed it
    virtual void onStaminaTick(bool countToo) {} // the time until the next point
    virtual void onAuguryTick() {}               // the time until the next augury
    virtual void onShopTick() {}                 // the time until the grocery has new goods
    virtual void onDailyTaskReceived() {}        // a task's reward was taken
    virtual void onDailyScoreChanged() {}        // that, or a box's

    // The pages of the events hub, CEventMainLayer. A tick that leaves 0 seconds is the last: the page goes.
    virtual void onSuccessiveChargeTick(int secondsLeft) {} // payments on days in a row
    virtual void onSuccessiveChargeDaysChanged() {}         // another day of them
    virtual void onPlotCompetitionTick(int secondsLeft) {}  // the race through the story
    virtual void onMonthCardRanOut() {}                     // while he plays
    enum ChargeKind { SingleCharge, TotalCharge };
    enum ChargeStep { GroupBegins, GroupGoesOn, NoGroupLeft };
    // Each second while a group of rewards for payments runs; `force` when the server has told of them anew.
    virtual void onChargeGroupTick(ChargeKind kind, ChargeStep step, int group, bool force) {}

    // The server has told what else there is for the player.
    virtual void onLineBack() {}                   // his record, for what goes on (connectAgain.h)
    virtual void onGiftsChanged() {}               // letters have come, or were claimed
    virtual void onFriendsChanged() {}             // the list of friends and followers
    virtual void onFriendNews() {}                 // a message, a follower or stamina has come, or was seen to
    virtual void onAchievementsChanged() {}        // which of them are taken
    virtual void onPlotCompetitionCounted() {}     // how many players have taken each reward
    virtual void onBattleValueActivityChanged() {} // its time, and the rewards that are taken
    virtual void onLimitActivitiesChanged() {}     // which of them run, and how far he is
    virtual void onRankList() {}                   // the ranking that was asked for is whole
    virtual void onPurchase(int kind) {}           // is in the model: 1 stamina, 7 skill points
    using HeroAwards = std::vector<GameNet::SShowRaiseHero>;
    virtual void onHeroesAwarded(const HeroAwards &) {} // the heroes of a list of awards; there may be none

    // What is said. The lists of ChatHistory.h have it already.
    virtual void onWorldChat(const GameNet::SChatWorld &) {}          // a line to everybody
    virtual void onWorldNotice(const GameNet::S_Net_WorldNotice &) {} // a player's luck
    virtual void onGMNotice(const GameNet::SGMNoticeInfo &) {}        // a word of the game masters
    virtual void onChatChanged(int channel) {}                        // a channel has other lines

    // The player signs out. The model can still be asked for all; what is kept for this player should go now.
    virtual void onPlayerLeaves() {}

    void setHearing(bool hears) { m_hears = hears; } // at first it does

    // For the player model.
    template <class... Arguments>
    static void tell(void (CPlayerObserver::*what)(Arguments...), std::type_identity_t<Arguments>... arguments) {
        const Telling telling;
        for (std::size_t i = 0; i < observers().size(); ++i) {
            CPlayerObserver *observer = observers()[i];
            if (!observer || !observer->m_hears)
                continue;
            const orvel2d::StrongRef kept = dynamic_cast<orvel2d::CCObject *>(observer); // it may close itself
            (observer->*what)(arguments...);
        }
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

    bool m_hears = true;
};

} // namespace Dunmarrow::Data
