/*
 * Binds the buttons around the home page to their screens and popups, and keeps their red dots and
 * their presence up to date. refreshButtons asks the player's data and the event data about all of
 * them, on entry and then once a second; the single Refresh methods let an observer's call update
 * one part at once. Buttons of events go through showEvent, which also closes the gaps that hidden
 * ones leave. Opening the chat from here stops the chat line, which shares its state with the
 * tickers.
 */
#include "Classes/UI/Home/CMainBottomLayer2.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Home/sharedBar.h"
#include "Classes/UI/Menu/CJoinQQGroupsTipsLayer.h"
#include "Classes/UI/Menu/CMenuLayer.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "Classes/UI/Social/SocialScreens.h"
#include "platform/Clock.h"

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

void attachMainBottomLayer2(CCNode *screen) {
    Dunmarrow::attachSharedBar<Dunmarrow::CMainBottomLayer2>(screen);
}

void detachMainBottomLayer2() {
    Dunmarrow::detachSharedBar<Dunmarrow::CMainBottomLayer2>(false);
}

namespace Dunmarrow {

bool CMainBottomLayer2::init() {
    if (!initializeLayerFromJsonFile("json/mainbottomlayer_01.json"))
        return false;
    bindButtons();
    bindTickers();
    return true;
}

// The ranking is asked for first: the screen enters with its type, and without the records of last time.
static void openRanks(InterfaceIndex interface, RankAsker asker) {
    requestRanking(BattleValueRanks, asker);
    OpenInterface(interface);
}

void CMainBottomLayer2::bindButtons() {
    // One trigger serves twice: it marks the button as the guide's target and is reported when the
    // button is tapped, so the two cannot drift apart. The inner closure copies its values,
    // because the parameters are gone by the time of the tap.
    const auto onGuidedTap = [this](Tag button, int trigger, int interface) {
        onTap(button, [=] {
            checkNoviceGuideClickAtTrigger(trigger);
            OpenInterface(interface);
        });
        markGuideTarget(find(button), trigger);
    };
    onGuidedTap(Heroes, kToHeroesTrigger, HeroListInterface);
    onGuidedTap(Equips, kToEquipmentTrigger, EquipListInterface);
    onGuidedTap(Friends, kToFriendsTrigger, FriendInterface);
    onTap(Items, [] { OpenInterface(ItemListInterface); });
    onTap(DailyTasks, [this] { OpenEveryDayTaskLayer(); });
    onTap(Menu, [this] { openPopup(CMenuLayer::create()); });
    onTap(Chat, [this] { openChat(); });
    onTap(Shop, [] { openAllShops(GroceryShop); });
    onTap(Groups, [this] { openPopup(CJoinQQGroupsTipsLayer::create()); });
    onTap(Ranks, [] { openRanks(RankListInterface, RanksForRankList); });
    onTap(GrowUp, [this] { openPopup(createGrowthFundPopup()); });
    onTap(Events, [] {
        // Events is marked with a step and not a trigger, so it needs the other check and cannot
        // use onGuidedTap.
        checkNoviceGuideClickAt(kEventsStep);
        OpenInterface(EventInterface);
    });
    onTap(Festival, [this] { openPopup(createFestivalPopup()); });
    markGuideTarget(find(Events), kEventsStep);
    onTap(FirstCharge, [] { openEventPage(FirstChargePage); });
    onQuietTap(SevenDays, [this] { openInFront(createCarnivalPopup()); });
    onTap(Alliance, enterAlliance);
    onTap(BattleValue, [] { openRanks(BattleValueActivityInterface, RanksForBattleValueActivity); });
    onQuietTap(LimitedActivities, [this] { openInFront(createLimitedActivitiesPopup()); });
}

void CMainBottomLayer2::onEnter() {
    CGameBaseLayer::onEnter();
    refreshButtons();
    schedule(schedule_selector(CMainBottomLayer2::onSecond), 1);
    // A visible panel means that a notice was still passing when the bar left. Starting again
    // would put a second move on the same text. The chat needs no such test here, since
    // ShowNextChatWorld looks at m_chatMayShow itself.
    if (!m_worldNoticePanel->isVisible())
        ShowNextWorldNotice();
    ShowNextChatWorld();
}

void CMainBottomLayer2::onExit() {
    unschedule(schedule_selector(CMainBottomLayer2::onSecond));
    CGameBaseLayer::onExit();
}

// Red dots

void CMainBottomLayer2::refreshButtons() {
    // The alliance's dot has no Refresh method of its own, so this is the one place that sets it.
    showDot(Alliance, CPlayer::getInstance().HasAllianceBoxToOpen());
    RefreshHeroEquipFriendRedPoints();
    RefreshGiftRedPoint();
    RefreshDailyTaskRedPoint();
    RefreshGrowUpButton();
    RefreshEventRedPoint();
    RefreshFestivalButton();
    RefreshSevenDayButton();
    RefreshFirstChargeButton();
    RefreshBattleValueActivityButton();
    RefreshLimitActivityButton();
}

// Much happens at home that nobody tells the bar: an event ends, a purchase fulfils a task, a letter brings souls.
void CMainBottomLayer2::onSecond(float) {
    refreshButtons();
}

void CMainBottomLayer2::showDot(Tag button, bool isShown) const {
    find<ui::ImageView>(1, find(button))->setVisible(isShown);
}

// For buttons that come and go. News alone shows no dot: the event must be there too. The gaps are
// closed on each call, because one button's change can move those after it.
void CMainBottomLayer2::showEvent(Tag button, bool isThere, bool hasNews) const {
    find(button)->setEnabled(isThere);
    showDot(button, isThere && hasNews);
    closeGaps();
}

// The buttons that are there follow each other, from the place of the first.
void CMainBottomLayer2::closeGaps() const {
    const auto lineUp = [this](std::initializer_list<Tag> buttons, const CCPoint &step) {
        // The first button is put back where it already is, so repeated calls do not let the row
        // wander. A hidden button gets a place but does not use it up. With Events at y 1000 and
        // SevenDays hidden, SevenDays and FirstCharge both get 864; if FirstCharge is there,
        // GrowUp gets 728. If the first button is hidden, the next takes its place.
        CCPoint place = find(*buttons.begin())->getPosition();
        for (const Tag button : buttons) {
            find(button)->setPosition(place);
            if (find(button)->isEnabled())
                place = place + step;
        }
    };
    constexpr CCPoint kDown(0, -136), kLeft(-120, 0);
    lineUp({Events, SevenDays, FirstCharge, GrowUp, Festival}, kDown);
    lineUp({DailyTasks, Ranks, Menu}, kDown);
    lineUp({BattleValue, LimitedActivities}, kLeft);
}

void CMainBottomLayer2::RefreshHeroEquipFriendRedPoints() {
    const CPlayer &player = CPlayer::getInstance();
    showDot(Equips, player.IsDebrisCanCompose(EquipDebris));
    // Either reason is enough: a hero with an upgrade tip, or pieces that make up a hero.
    showDot(Heroes, player.HasHeroUpgradeTip() || player.IsDebrisCanCompose(HeroDebris));
    showDot(Friends, player.HasFriendRedPoint());
}

void CMainBottomLayer2::RefreshGiftRedPoint() {
    showDot(Menu, CGiftData::getInstance().hasUnreceivedGift());
}

void CMainBottomLayer2::RefreshDailyTaskRedPoint() {
    showDot(DailyTasks, CEveryDayUIData::getInstance().HasRewardToReceive());
}

void CMainBottomLayer2::RefreshGrowUpButton() {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    // The button stays until the whole growth fund is over; the dot depends on whether something
    // can be received now.
    showEvent(GrowUp, !tables.IsGrowUpOver(), tables.IsCanReceiveGrowUp());
}

void CMainBottomLayer2::RefreshEventRedPoint() {
    showDot(Events, CPlayer::getInstance().IsEventRedPoint());
}

void CMainBottomLayer2::RefreshFestivalButton() {
    const std::int64_t now = platform::Clock::seconds();
    // Both ends belong to the festival: it is there in its first second and in its last. It has no
    // news of its own, so its dot stays hidden.
    showEvent(Festival, now >= FestivalLimt.BeginTimesTamp && now <= FestivalLimt.EndTimesTamp, false);
}

void CMainBottomLayer2::RefreshSevenDayButton() {
    const CSevenDayUIData &carnival = CSevenDayUIData::getInstance();
    // An open day of 0 means that no carnival is running, and hides the button.
    showEvent(SevenDays, carnival.getOpenDay() != 0, carnival.hasClaimableTask());
}

void CMainBottomLayer2::RefreshFirstChargeButton() {
    // Any tag but 0 takes the button away, and FirstCharge's place goes to the next one in the
    // column.
    showEvent(FirstCharge, CPlayer::getInstance().getFeeRewardTag() == 0, false);
}

void CMainBottomLayer2::RefreshBattleValueActivityButton() {
    // The button lives by the time left: at 0 it goes, and LimitedActivities moves to its place.
    showEvent(BattleValue, g_nBattleValueActivityTime > 0,
              CGameDataManager::getInstance().IsExistBattleValueActivityRedFlag());
}

void CMainBottomLayer2::RefreshLimitActivityButton() {
    const CLimitUiData &activities = CLimitUiData::getInstance();
    showEvent(LimitedActivities, activities.IsShow(), activities.HasRewardToReceive());
}

// Ways to other screens

void CMainBottomLayer2::OpenEquipListLayer() {
    OpenInterface(EquipListInterface);
}

void CMainBottomLayer2::OpenEveryDayTaskLayer() {
    openPopup(createDailyTasksPopup());
}

// Puts a popup into the root scene instead of below the bar, and names the bar as its parent
// layer. A null popup is ignored, so callers may pass on what a create function returns without a
// check.
void CMainBottomLayer2::openInFront(CGameBaseLayer *popup) {
    if (!popup)
        return;
    Game::CRootScene::getInstance()->Add1stNodeChild(popup);
    popup->SetParentLayer(this, false);
}

void CMainBottomLayer2::openChat() {
    // If the chat does not open, the line must go on as before, so nothing is touched until this
    // has succeeded.
    if (!openChatLayer())
        return;
    // The waiting lines are dropped, and PushChatWorld refuses new ones while the flag is set.
    // Stopping the actions also drops the pending OnChatWorldDone, so m_chatMayShow can stay false
    // until ShowLatestChat sets both flags right again.
    m_chatLines.clear();
    m_isChatBlocked = true;
    m_chatPanel->setVisible(false);
    m_chatLine->stopAllActions();
}

} // namespace Dunmarrow
