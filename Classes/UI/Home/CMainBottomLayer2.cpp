#include "Classes/UI/Home/CMainBottomLayer2.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/ComingScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Home/sharedBar.h"
#include "Classes/UI/Menu/CJoinQQGroupsTipsLayer.h"
#include "Classes/UI/Menu/CMenuLayer.h"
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

void CMainBottomLayer2::bindButtons() {
    constexpr int kEventStep = 1188, kFirstChargePage = 1, kGroceryShop = 4, kSilent = 0;
    const auto opens = [](int interface, int guideTrigger) {
        return [=] {
            checkNoviceGuideClickAtTrigger(guideTrigger);
            OpenInterface(interface);
        };
    };
    onTap(Heroes, opens(HeroListInterface, 23));
    onTap(Equips, [this] {
        checkNoviceGuideClickAtTrigger(44);
        OpenEquipListLayer();
    });
    onTap(Items, [] { OpenInterface(ItemListInterface); });
    onTap(Friends, opens(FriendInterface, 42));
    onTap(DailyTasks, [this] { OpenEveryDayTaskLayer(); });
    onTap(Menu, [this] { openPopup(CMenuLayer::create()); });
    onTap(Chat, [this] { openChat(); });
    onTap(Shop, [] {
        CGameDataManager::getInstance().setShopType(kGroceryShop);
        g_bAllShopIsOpen = true;
        OpenInterface(AllShopInterface);
    });
    onTap(Groups, [this] { openPopup(CJoinQQGroupsTipsLayer::create()); });
    onTap(Ranks, [this] { openRanks(1, RankListInterface); });
    onTap(GrowUp, [this] { openPopup(CGrowUpLayer::create()); });
    onTap(Events, [] {
        checkNoviceGuideClickAt(kEventStep);
        OpenInterface(EventInterface);
    });
    onTap(Festival, [this] { openPopup(CChristmasLayer::create()); });
    onTap(FirstCharge, [] {
        OpenInterface(EventInterface);
        if (CEventMainLayer *events = CEventMainLayer::instance())
            events->setJumpEventIndex(kFirstChargePage);
    });
    onTap(
        SevenDays, [this] { openInFront(CSevenDayCarnivalLayer::create()); }, kSilent);
    onTap(Alliance, [this] { openAlliance(); });
    onTap(BattleValue, [this] { openRanks(2, BattleValueActivityInterface); });
    onTap(
        LimitedActivities, [this] { openInFront(CLimiteActivityLayer::create()); }, kSilent);
}

void CMainBottomLayer2::onEnter() {
    CGameBaseLayer::onEnter();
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
    if (!m_worldNoticePanel->isVisible())
        ShowNextWorldNotice();
    ShowNextChatWorld();
}

// Red dots

void CMainBottomLayer2::showDot(Tag button, bool isShown) const {
    find<ui::ImageView>(1, find(button))->setVisible(isShown);
}

void CMainBottomLayer2::showEvent(Tag button, bool isThere, bool hasNews) const {
    find(button)->setEnabled(isThere);
    showDot(button, isThere && hasNews);
    closeGaps();
}

// Down both sides of the screen the buttons that are there follow each other.
void CMainBottomLayer2::closeGaps() const {
    constexpr Tag kColumns[][5] = {{Events, SevenDays, FirstCharge, GrowUp, Festival},
                                   {DailyTasks, Ranks, Menu, BattleValue, LimitedActivities}};
    constexpr float kStep = 136;
    for (const auto &column : kColumns) {
        float y = find(column[0])->getPositionY(); // this one is always there
        for (const Tag button : column) {
            find(button)->setPositionY(y);
            if (find(button)->isEnabled())
                y -= kStep;
        }
    }
}

void CMainBottomLayer2::RefreshHeroEquipFriendRedPoints() {
    constexpr int kOfHeroes = 0, kOfEquips = 1;
    const CPlayer &player = CPlayer::getInstance();
    showDot(Equips, player.IsDebrisCanCompose(kOfEquips));
    showDot(Heroes, player.HasHeroUpgradeTip() || player.IsDebrisCanCompose(kOfHeroes));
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
    showEvent(GrowUp, !tables.IsGrowUpOver(), tables.IsCanReceiveGrowUp());
}

void CMainBottomLayer2::RefreshEventRedPoint() {
    showDot(Events, CPlayer::getInstance().IsEventRedPoint());
}

void CMainBottomLayer2::RefreshFestivalButton() {
    const std::int64_t now = platform::Clock::seconds();
    showEvent(Festival, now >= FestivalLimt.BeginTimesTamp && now <= FestivalLimt.EndTimesTamp, false);
}

void CMainBottomLayer2::RefreshSevenDayButton() {
    const CSevenDayUIData &carnival = CSevenDayUIData::getInstance();
    showEvent(SevenDays, carnival.getOpenDay() != 0, carnival.hasClaimableTask());
}

void CMainBottomLayer2::RefreshFirstChargeButton() {
    showEvent(FirstCharge, CPlayer::getInstance().getFeeRewardTag() == 0, false);
}

void CMainBottomLayer2::RefreshBattleValueActivityButton() {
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
    openPopup(CEveryDayTaskLayer::create());
}

void CMainBottomLayer2::openInFront(CGameBaseLayer *popup) {
    if (!popup)
        return;
    Game::CRootScene::getInstance()->Add1stNodeChild(popup);
    popup->SetParentLayer(this, false);
}

void CMainBottomLayer2::openAlliance() {
    constexpr std::uint32_t kTooEarly = 249;
    const CPlayer &player = CPlayer::getInstance();
    const int openLevel = LevelFunctionLimit.Open_AllianceEvent;
    if (player.GetLevel() < openLevel)
        return ShowTipsMessage(formatString(GetString(kTooEarly), openLevel));
    if (!player.IsBelongAlliance())
        return OpenInterface(NotAllianceMemberInterface);
    if (!HasInterface(AllianceHomeInterface)) // nobody would take the answer
        return OpenInterface(AllianceHomeInterface);
    SendRequestAndWait(kAllianceInfo);
    g_bAllianceOpenHome = true;
    g_bAllianceHomeIsAsked = true;
}

void CMainBottomLayer2::openRanks(int askedBy, int interface) {
    constexpr int kBattleValues = 1;
    CRankListData &rankings = CRankListData::getInstance();
    rankings.setRankType(kBattleValues);
    rankings.setRankListLayerType(askedBy);
    rankings.clearRankData(kBattleValues);
    OpenInterface(interface);
    CPlayer::getInstance().SendHeroBattleValue(false);
    SendRequestAndWait(kBattleValueRanking);
}

void CMainBottomLayer2::openChat() {
    ChatMsgLayer *chat = ChatMsgLayer::isOpen() ? nullptr : ChatMsgLayer::create();
    if (!chat)
        return;
    Game::CRootScene::getInstance()->Add2ndNodeChild(chat);
    m_chatLines.clear();
    m_isChatBlocked = true;
    m_chatPanel->setVisible(false);
    m_chatLine->stopAllActions();
}

} // namespace Dunmarrow
