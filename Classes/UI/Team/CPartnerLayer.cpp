#include "Classes/UI/Team/CPartnerLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/showScrollArrows.h"
#include "Classes/UI/Team/TeamScreens.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace {

const InterfaceScreen<CPartnerLayer> s_screen(DeckInterface, ScreenNeeds::OnlyTheModel);

constexpr int kUpgradeTip = 1; // of the button that trains

enum Tag {
    kHeroPower = 1,
    kReplace = 3,
    kTrain = 5,
    kRace = 7,
    kMainPanel = 11,
    kName,
    kLife,
    kAttack,
    kMainPages,
    kLevel = 24,
    kTeamPower,
    kBenchPanel = 28,
    kSwitch,
    kBenchPages,
    kAptitude,
    kDefence = 64,
    kFirstCollocation,
    kHeroInfo = 69,
};

// The last byte of a name is a blank, and the label has room for 15 at most.
std::string collocationName(std::string_view name) {
    constexpr std::size_t kMostBytes = 15;
    std::size_t length = std::min(name.empty() ? 0 : name.size() - 1, kMostBytes);
    while (length > 0 && (name[length] & 0xC0) == 0x80) // not in the middle of a character
        --length;
    return std::string(name.substr(0, length));
}

std::string getBenchButtonImage(DeckGroup::Kind shown) {
    constexpr int kToBench = 4, kToMainGroup = 3;
    return formatString("json/texture/btn/btn_guaji_%03d.png", shown == DeckGroup::Main ? kToBench : kToMainGroup);
}

} // namespace

void openDeckOnCaptain() {
    if (CPartnerLayer *deck = CPartnerLayer::instance())
        deck->showCaptain();
    OpenInterface(DeckInterface);
}

void refreshDeck() {
    if (CPartnerLayer *deck = CPartnerLayer::instance())
        deck->RefreshEquipInfo();
}

namespace Dunmarrow {

bool CPartnerLayer::init() {
    if (!initializeLayerFromJsonFile("json/deckhero.json"))
        return false;
    initMainGroup();
    initBench();
    initEquipment();
    m_nameCard = HeroNameCard(m_layout, kName, kRace);
    m_selectionFrame = find<ui::ImageView>("chosen");
    markGuideTarget(onTap(kTrain, [this] { TrainBtn(); }), kTrainFromTeamTrigger);
    onTap(kReplace, [this] { ChangeHeroBtn(); });
    onQuietTap(kSwitch, [this] { SwitchGroupBtn(); });
    SlotTouchEvent(find(kHeroInfo), [this] { HeroPicTouchEvent(); });
    return true;
}

void CPartnerLayer::initMainGroup() {
    ui::Widget *panel = find(kMainPanel);
    std::vector<ui::Widget *> slots;
    for (int tag = 1; tag <= CPlayer::kLineUpSize; ++tag)
        slots.push_back(find(tag, panel));
    initGroup(DeckGroup::Main, panel, std::move(slots), kMainPages);
}

void CPartnerLayer::initBench() {
    constexpr int kSlots = 6, kModel = 2;
    ui::Widget *panel = find(kBenchPanel);
    m_benchList = find<ui::ListView>(1, panel);
    m_benchList->setClippingEnabled(false);
    const ui::Widget *model = m_benchList->getItem(kModel);
    m_benchList->setItemModel(model ? m_benchList->getItem(kModel)->clone() : ui::Widget::create());
    m_benchList->addScrollStateListener(this, callfunc_selector(CPartnerLayer::BenchListScrollEvent));
    std::vector<ui::Widget *> slots;
    for (int index = 0; index < kSlots; ++index) {
        if (!m_benchList->getItem(index))
            m_benchList->pushBackDefaultItem();
        slots.push_back(m_benchList->getItem(index));
    }
    m_benchList->refreshView(); // the selection frame needs their places
    initGroup(DeckGroup::Bench, panel, std::move(slots), kBenchPages);
}

void CPartnerLayer::initGroup(DeckGroup::Kind kind, ui::Widget *panel, std::vector<ui::Widget *> slots, int pagesTag) {
    for (int index = 0; index < std::ssize(slots); ++index)
        SlotTouchEvent(slots[index], [this, index] { MainSlotTouchEvent(index); });
    auto *pages = find<ui::PageView>(pagesTag);
    pages->addEventListenerPageView(this, pageviewevent_selector(CPartnerLayer::PicpageViewEvent));
    m_groups[kind] = DeckGroup(kind, panel, std::move(slots), pages, [this](ui::Widget *picture) {
        SlotTouchEvent(picture, [this] { HeroPicTouchEvent(); });
    });
}

// A finger that has wandered sideways meant to turn a page.
void CPartnerLayer::SlotTouchEvent(ui::Widget *widget, std::function<void()> handler) {
    onTouch(widget, [this, widget, handler = std::move(handler)](ui::TouchEventType event) {
        constexpr float kFarthest = 35;
        if (event == ui::TouchEventType::began) {
            m_isTouchMoved = false;
        } else if (event == ui::TouchEventType::moved) {
            m_isTouchMoved |= widget->isTouchMovedFurtherThan(kFarthest);
        } else if (event == ui::TouchEventType::ended && !m_isTouchMoved) {
            PushSoundEffectMsg(kButtonSound);
            handler();
        }
    });
}

void CPartnerLayer::onEnter() {
    m_excludesOnDeck = false;
    CGameBaseLayer::onEnter();
    if (std::exchange(m_isFirstEnter, false))
        showCaptain();
    else
        ApplyGroup();
    attachMainBottomLayer(this);
    if (m_groups[DeckGroup::Main].count() == 2)
        replaceGuideStep(kBeforePlacingStep, kAfterPlacingStep);
    tryShowNoviceGuide();
}

void CPartnerLayer::onExit() {
    detachMainBottomLayer();
    m_risingTexts->removeAllChildrenWithCleanup(true);
    m_effects.clear();
    CGameBaseLayer::onExit();
}

// What is shown

void CPartnerLayer::showCaptain() {
    m_isFirstEnter = !isRunning();
    if (m_isFirstEnter)
        return;
    m_group = DeckGroup::Main;
    m_groups[DeckGroup::Bench].setPage(0);
    group().setPage(group().GetPageOfDeckIndex(0));
    ApplyGroup();
}

void CPartnerLayer::ApplyGroup() {
    for (const DeckGroup::Kind kind : {DeckGroup::Main, DeckGroup::Bench})
        m_groups[kind].setShown(kind == m_group);
    const std::string picture = getBenchButtonImage(m_group);
    find<ui::Button>(kSwitch)->loadTextures(picture.c_str(), picture.c_str(), picture.c_str());
    ShowPage(group().page());
}

void CPartnerLayer::ShowPage(int page) {
    group().setPage(page);
    RefreshEquipInfo();
    if (const CHero *hero = shownHero())
        SelectHero(*hero);
}

void CPartnerLayer::SelectHero(const CHero &hero) {
    PushSoundEffectMsg(hero.GetBase()->soundId);
    m_selectionFrame->setPosition(m_layout->convertToNodeSpace(group().shownSlot()->convertToWorldSpace(CCPointZero)));
    const bool isCaptain = hero.GetPos() == 0; // his slot is the larger
    if (std::exchange(m_isFrameOnCaptain, isCaptain) == isCaptain)
        return;
    const auto [large, small] = isCaptain ? std::pair(1.2f, 1.f) : std::pair(0.9f, 0.8f);
    m_selectionFrame->stopAllActions();
    m_selectionFrame->setScale(large);
    m_selectionFrame->runAction(createScalePulseAction(large, small));
}

// Out of sight nothing is refreshed: the screen does that when it comes back.
void CPartnerLayer::RefreshEquipInfo() {
    if (!isRunning())
        return;
    group().fill();
    const std::vector<ui::Widget *> &slots = m_groups[DeckGroup::Main].slots();
    for (int index = 0, firstEmpty = m_groups[DeckGroup::Main].count(); index < std::ssize(slots); ++index)
        markGuideTarget(slots[index], index == firstEmpty ? kEmptySlotTrigger : 0);

    const CHero *hero = shownHero();
    if (!hero)
        return;
    RefreshHeroInfo(*hero);
    RefreshCollocation(*hero);
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot)
        m_equipSlots[slot - 1].show(hero->GetEquipByPos(slot));
    showEnhancingPrice(*hero);
}

void CPartnerLayer::onPlayerChanged() {
    const CHero *hero = isRunning() ? shownHero() : nullptr;
    if (!hero)
        return;
    showEnhancingPrice(*hero);
    find(kUpgradeTip, find(kTrain))->setVisible(hero->HasUpgradeTip());
}

void CPartnerLayer::RefreshLockedSlots() {
    if (isRunning())
        group().RefreshSlotFrames();
}

void CPartnerLayer::RefreshHeroInfo(const CHero &hero) {
    constexpr std::uint32_t kTeamPowerText = 128;
    m_nameCard.show(hero);
    for (const auto &[tag, value] : {std::pair<int, int>{kLevel, hero.GetLevel()},
                                     {kAptitude, hero.GetBase()->displayNumber},
                                     {kLife, wholeOf(hero.GetBattlePropValue(MaxHp))},
                                     {kAttack, wholeOf(hero.GetBattlePropValue(Attack))},
                                     {kDefence, wholeOf(hero.GetBattlePropValue(Defence))},
                                     {kHeroPower, wholeOf(hero.GetHeroBattleValue())}})
        find<ui::Label>(tag)->setText(std::to_string(value));
    find<ui::Label>(kTeamPower)->setText(say(kTeamPowerText, CPlayer::getInstance().GetDeckBattleValue()));
    setShown(find(kReplace), !hero.IsHeroBeMainRole());
    find(kUpgradeTip, find(kTrain))->setVisible(hero.HasUpgradeTip());
}

void CPartnerLayer::RefreshCollocation(const CHero &hero) {
    constexpr int kLabels = 4;
    constexpr ccColor3B kActive{255, 255, 0}, kInactive{199, 213, 219};
    const SHeroCollocationData *bonuses = CGameDataManager::getInstance().GetHeroCollocationByID(hero.GetID());
    for (int i = 0; i < kLabels; ++i) {
        auto *label = find<ui::Label>(kFirstCollocation + i);
        label->setVisible(bonuses && i < bonuses->entryCount);
        if (!label->isVisible())
            continue;
        const SHeroCollocationItem &bonus = bonuses->entries[i];
        label->setText(collocationName(bonus.name ? bonus.name : ""));
        label->setColor(hero.IsCollocationActive(bonus.id) ? kActive : kInactive);
    }
}

// Touches

void CPartnerLayer::TrainBtn() {
    checkNoviceGuideClickAtTrigger(kTrainFromTeamTrigger);
    if (CHero *hero = shownHero())
        openHeroTraining(hero, EnhanceTab, true);
}

void CPartnerLayer::HeroPicTouchEvent() {
    if (CHero *hero = shownHero())
        AddHeroInfoLayer(hero);
}

void CPartnerLayer::MainSlotTouchEvent(int index) {
    if (index < group().count())
        return ShowPage(group().GetPageOfDeckIndex(index));
    checkNoviceGuideClickAtTrigger(kEmptySlotTrigger);
    chooseForEmptySlot();
}

void CPartnerLayer::PicpageViewEvent(CCObject *pages, ui::PageViewEventType) {
    if (const int page = group().pages()->getCurPageIndex(); pages == group().pages() && page != group().page())
        ShowPage(page);
}

void CPartnerLayer::BenchListScrollEvent() {
    constexpr int kArrowToStart = 2, kArrowToEnd = 3;
    showScrollArrows(m_benchList, find(kArrowToStart, find(kBenchPanel)), find(kArrowToEnd, find(kBenchPanel)));
}

} // namespace Dunmarrow
