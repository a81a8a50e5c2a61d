#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/ChatRecords.h"

#include <deque>

namespace orvel2d::ui {
class RichText;
}

// The home page takes the bar when it enters and lets go of it when it leaves.
void attachMainBottomLayer2(orvel2d::CCNode *screen);
void detachMainBottomLayer2();

void updateGMNoticeTime(int seconds); // whatever screen is shown

namespace Dunmarrow {

// What surrounds the home page: the ways to everything that the main bar has no room for, with a red dot where
// something waits, and three lines for what is said. It goes on where it was when the home page returns.
class CMainBottomLayer2 : public CGameBaseLayer,
                          public SingleInstance<CMainBottomLayer2>,
                          public Data::CPlayerObserver {
public:
    static CMainBottomLayer2 *create() { return orvel2d::createObject<CMainBottomLayer2>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // Red dots, and the buttons that are there only while their event runs
    void refreshButtons(); // all of them
    void RefreshHeroEquipFriendRedPoints();
    void RefreshGiftRedPoint();
    void RefreshDailyTaskRedPoint();
    void RefreshGrowUpButton();
    void RefreshEventRedPoint();
    void RefreshFestivalButton();
    void RefreshSevenDayButton();
    void RefreshFirstChargeButton();
    void RefreshBattleValueActivityButton();
    void RefreshLimitActivityButton();

    void OpenEquipListLayer();
    void OpenEveryDayTaskLayer();

    // A player's luck, which passes from right to left. 20 notices wait at most.
    void PushWorldNotice(const GameNet::S_Net_WorldNotice &notice);
    void ShowNextWorldNotice();
    // What players say, a line that rolls on. 20 wait at most, none while the chat is open.
    void PushChatWorld(const GameNet::SChatWorld &line);
    void ShowNextChatWorld();
    void ShowLatestChat(); // the chat was closed
    // What the game's masters say passes again and again until its time is up; if it has none, until they say something
    // else. Null begins the same text anew.
    void ShowGMNotice(const GameNet::SGMNoticeInfo *notice);
    void HideGMNotice();

    void onFirstChargeTagSet() override { RefreshFirstChargeButton(); }
    void onDailyTasksReloaded() override { RefreshDailyTaskRedPoint(); }
    void onGiftsChanged() override { RefreshGiftRedPoint(); }
    void onFriendsChanged() override { RefreshHeroEquipFriendRedPoints(); }
    void onFriendNews() override { RefreshHeroEquipFriendRedPoints(); }
    void onAchievementsChanged() override { RefreshEventRedPoint(); }
    void onBattleValueActivityChanged() override { RefreshBattleValueActivityButton(); }
    void onLimitActivitiesChanged() override { RefreshLimitActivityButton(); }
    void onWorldNotice(const GameNet::S_Net_WorldNotice &notice) override { PushWorldNotice(notice); }
    void onWorldChat(const GameNet::SChatWorld &line) override { PushChatWorld(line); }
    void onGMNotice(const GameNet::SGMNoticeInfo &notice) override;

private:
    // What is found below the root of the layout. The red dot of a button is its child 1.
    enum Tag : int {
        Heroes = 1,
        Equips,
        Items,
        Friends,
        DailyTasks,
        Menu,
        Chat,
        Shop,
        Groups,
        Ranks,
        GrowUp,
        Events,
        WorldNoticePanel,
        Festival,
        FirstCharge,
        SevenDays,
        Alliance,
        BattleValue,
        GMNoticePanel,
        LimitedActivities
    };

    void bindButtons();
    void bindTickers();
    void onSecond(float dt);
    void showDot(Tag button, bool isShown) const;
    void showEvent(Tag button, bool isThere, bool hasNews) const;
    void closeGaps() const;
    void openInFront(CGameBaseLayer *popup);
    void openChat();

    void BuildWorldNoticeText(const GameNet::S_Net_WorldNotice &notice);
    void OnWorldNoticeDone();
    void OnChatWorldDone();

    std::deque<GameNet::S_Net_WorldNotice> m_worldNotices; // the first is on screen
    orvel2d::ui::Layout *m_worldNoticePanel = nullptr;
    orvel2d::ui::RichText *m_worldNotice = nullptr;

    std::deque<GameNet::SChatWorld> m_chatLines; // likewise
    orvel2d::ui::Layout *m_chatPanel = nullptr;
    orvel2d::ui::Label *m_chatLine = nullptr;
    bool m_isChatBlocked = false; // the chat is open
    bool m_chatMayShow = true;    // no line is rolling

    orvel2d::ui::Layout *m_gmNoticePanel = nullptr;
    orvel2d::ui::Label *m_gmNotice = nullptr;
};

} // namespace Dunmarrow
