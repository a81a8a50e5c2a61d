/*
 * Holds the training pages of one hero at a time, with a strip of all listed heroes to switch
 * between. SetCurHero chooses the hero and rebuilds the strip, SelectTab chooses the page, and
 * refresh brings stage, page and news marks into line with both. So the hero has to be set before
 * a tab is selected. Pages are made when first needed, kept, and only detached while another is
 * open. Icon i of the strip belongs to entry i of m_heroes, and the loops over the icons rely on
 * it.
 */
#include "Classes/UI/Heroes/CHeroTrainLayer.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/CEnhanceLayer.h"
#include "Classes/UI/Heroes/CEvolutionLayer.h"
#include "Classes/UI/Heroes/CHeroListLayer.h"
#include "Classes/UI/Heroes/CShengGeProLayer.h"
#include "Classes/UI/Heroes/CTuPoLayer.h"
#include "Classes/UI/Heroes/SkillLayer.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/showScrollArrows.h"
#include "Classes/UI/Team/TeamScreens.h"
#include "extensions/Studio/GUI/ListView.h"

#include <algorithm>

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace {

const InterfaceScreen<CHeroTrainLayer> s_screen(HeroTrainInterface);

constexpr std::uint32_t kEvolutionShutText = 146, kPromotionShutText = 147, kBreakthroughShutText = 163;
constexpr int kFirstTabTag = 50;
constexpr int kIconNewsTag = 1, kIconBadgeTag = 2;

// Gives the differing create functions one signature, so that they fit the same column of the
// table.
template <class Page>
CTrainingPage *make() {
    return Page::create();
}

// Indexed by TrainingTab, so the rows must keep the order of that enum. A null level means that
// the page is open from the start, and trigger 0 that no guide step hangs on the tab. The level is
// a pointer to a member, so its value is read when a tab is chosen and not when this table is
// built.
constexpr struct {
    CTrainingPage *(*create)();
    int guideTrigger = 0;
    std::int32_t SLevelFunctionLimit::*level = nullptr; // that opens it
    std::uint32_t shutText = 0;
} kTabs[] = {
    {make<CEnhanceLayer>},
    {make<SkillLayer>, kSkillTabTrigger},
    {make<CEvolutionLayer>, kEvolutionTabTrigger, &SLevelFunctionLimit::Open_HeroEvo, kEvolutionShutText},
    {make<CTuPoLayer>, 0, &SLevelFunctionLimit::Open_TuPo, kBreakthroughShutText},
    {make<CShengGeProLayer>, kPromotionTabTrigger, &SLevelFunctionLimit::Open_HeroShenGe, kPromotionShutText},
};

} // namespace

void openHeroTraining(CHero *hero, TrainingTab tab, bool isFromDeck) {
    // Has to come before the screen opens: onEnter would otherwise carry on with the old way.
    SkipLayerInfoData::getInstance().RestSkipData(); // a way that the player has left was about another hero
    OpenInterface(HeroTrainInterface);
    CHeroTrainLayer *training = CHeroTrainLayer::instance();
    if (!training)
        return;
    training->setReturnsToDeck(isFromDeck);
    training->SetCurHero(hero);
    // The wanted tab may still be locked. The first one has no level condition and can't refuse,
    // so some page is always open.
    if (!training->SelectTab(tab))
        training->SelectTab(EnhanceTab);
}

namespace Dunmarrow {

// What blinks on a page that isn't shown would keep it alive.
CHeroTrainLayer::~CHeroTrainLayer() {
    for (const auto &page : m_pages)
        if (page)
            page->cleanup();
}

bool CHeroTrainLayer::init() {
    if (!initializeLayerFromJsonFile("json/shengelayer.json"))
        return false;
    m_modelHolder = find(9);
    m_nameCard = HeroNameCard(find("name"), 4, 7);
    ui::Button *back = onTap(5, [this] {
        checkNoviceGuideClickAt(kLeaveTrainingStep);
        OpenInterface(m_returnsToDeck ? DeckInterface : HeroListInterface);
    });
    markGuideTarget(back, kLeaveTrainingStep);
    for (const TrainingTab tab : {EnhanceTab, SkillTab, EvolutionTab, BreakthroughTab, PromotionTab})
        addTab(tab);

    runBlinkAction(m_forwardArrow = find(7));
    runBlinkAction(m_backwardArrow = find(8));
    m_strip = find<ui::ListView>(6);
    // The icon in the layout is the pattern for all others, so it is cloned before the strip is
    // emptied.
    if (ui::Widget *icon = m_strip->getItem(0))
        m_strip->setItemModel(icon->clone());
    m_strip->removeAllItems();
    m_strip->addScrollStateListener(this, callfunc_selector(CHeroTrainLayer::showScrollArrows));
    return true;
}

void CHeroTrainLayer::addTab(TrainingTab tab) {
    const int trigger = kTabs[tab].guideTrigger;
    auto *button = find<ui::Button>(kFirstTabTag + tab);
    markGuideTarget(button, trigger);
    m_tabs.add(*this, button, [this, tab, trigger] {
        if (!SelectTab(tab))
            m_tabs.open(m_tab);
        else if (trigger != 0)
            checkNoviceGuideClickAtTrigger(trigger);
    });
}

void CHeroTrainLayer::onEnter() {
    CGameBaseLayer::onEnter();
    if (const SkipLayerInfoData &way = SkipLayerInfoData::getInstance(); way.isActive()) {
        // Setting the same hero again rebuilds the strip from the present heroes. Strip and page
        // are up to date before the way goes on.
        SetCurHero(GetCurHero()); // the battle may have brought a level, or a hero
        refresh();
        way.ExuteFunc();
    }
    tryShowNoviceGuide();
}

// The icons have their places only once they are drawn.
void CHeroTrainLayer::visit() {
    CGameBaseLayer::visit();
    // Scrolls once for each rebuilt strip: SetCurHero clears the flag, and the first drawing
    // afterwards sets it. Later frames leave the player's own scrolling alone.
    if (std::exchange(m_isScrolledToHero, true))
        return;
    const auto chosen = std::ranges::find(m_heroes, m_hero.code(), &Remembered<CHero>::code);
    if (chosen != m_heroes.end())
        m_strip->scrollToItem(int(chosen - m_heroes.begin()), ui::ListViewEdge::right);
    showScrollArrows();
}

void CHeroTrainLayer::showHeroesAnew(const CHero *trained) {
    if (CHeroTrainLayer *training = instance()) {
        // The strip is rebuilt as well, since training may change a hero's place in the order.
        training->SetCurHero(trained);
        training->refresh();
    }
    if (CHeroListLayer *list = CHeroListLayer::instance(); list && list->isRunning())
        list->refill();
    refreshDeck();
}

void CHeroTrainLayer::SetCurHero(const CHero *hero) {
    m_hero = hero;
    std::vector<CHero *> heroes;
    CPlayer::getInstance().GetHeroInBag(heroes, true);
    m_heroes = bestFirst(heroes);

    m_strip->removeAllItems();
    for (const Remembered<CHero> &each : m_heroes) {
        m_strip->pushBackDefaultItem();
        // The index is the entry's distance from the start of the vector: the third hero gets icon
        // 2.
        ui::Widget *icon = m_strip->getItem(int(&each - m_heroes.data()));
        // Without an icon the list is emptied, or the loops over m_heroes would ask for icons that
        // don't exist.
        if (!icon)
            return m_heroes.clear();
        setHeroPortrait(find<ui::ImageView>("face", icon), *each.find());
        setDeckBadge(find<ui::ImageView>(kIconBadgeTag, icon), *each.find());
        // The tap keeps its own copy of the entry, because the next rebuild replaces the vector.
        onQuietTap(icon, [this, each] { choose(each); });
    }
    m_isScrolledToHero = false;
    showChosenIcon();
}

void CHeroTrainLayer::choose(const Remembered<CHero> &hero) {
    if (hero.code() == m_hero.code())
        return;
    // The strip isn't rebuilt here, so it stays where the player has scrolled it; only the
    // highlight moves.
    m_hero = hero;
    showChosenIcon();
    refresh();
}

void CHeroTrainLayer::showChosenIcon() {
    constexpr float kLargest = 1.1f, kSmallest = 0.9f;
    for (int i = 0; i < std::ssize(m_heroes); ++i) {
        ui::Widget *highlight = find("highlight", m_strip->getItem(i));
        // Stopped and set back to full size first, or a second pulse would run on top of the first
        // when a hero is chosen again.
        highlight->stopAllActions();
        highlight->setVisible(m_heroes[i].code() == m_hero.code());
        highlight->setScale(kLargest);
        if (highlight->isVisible())
            highlight->runAction(createScalePulseAction(kLargest, kSmallest));
    }
}

void CHeroTrainLayer::showScrollArrows() {
    Dunmarrow::showScrollArrows(m_strip, m_backwardArrow, m_forwardArrow);
}

bool CHeroTrainLayer::SelectTab(TrainingTab tab) {
    // Checked before anything changes, so a refusal leaves tab and page as they were. The text
    // goes along for a player whose level is too low.
    if (kTabs[tab].level && !hasLevel(LevelFunctionLimit.*kTabs[tab].level, kTabs[tab].shutText))
        return false;
    // Set before refresh, which reads it to find the page.
    m_tab = tab;
    m_tabs.open(tab);
    refresh();
    return true;
}

void CHeroTrainLayer::refresh() {
    const CHero *hero = GetCurHero();
    // Made only for a hero and on the first visit; afterwards the same page is used again. Without
    // a hero the page area stays empty.
    if (hero && !m_pages[m_tab])
        m_pages[m_tab] = kTabs[m_tab].create();
    showOnStage(hero);
    showPage(hero ? m_pages[m_tab].get() : nullptr);
    RefreshHeroTips();
}

void CHeroTrainLayer::showOnStage(const CHero *hero) {
    find("name")->setVisible(hero);
    if (!hero)
        return m_modelHolder->removeAllNodes();
    m_nameCard.show(*hero);
    showHeroArmatureInWidget(m_modelHolder, hero->GetIconId(), kFeetBelow, 1);
    showHeroEvoEffect(m_modelHolder, hero);
}

void CHeroTrainLayer::showPage(CTrainingPage *page) {
    constexpr int kPageZ = 100;
    for (const auto &other : m_pages)
        if (other && other.get() != page)
            other->removeFromParentAndCleanup(false);
    if (!page)
        return;
    if (!page->getParent())
        m_layout->addNode(page, kPageZ);
    // Comes after the page is attached, and also for one that was there already, since the hero
    // may have changed while it stayed open.
    page->refresh();
}

void CHeroTrainLayer::RefreshHeroTips() {
    const CHero *hero = GetCurHero();
    m_tabs.setNews(EnhanceTab, hero && hero->IsCanLevelUp());
    m_tabs.setNews(SkillTab, hero && hero->IsSkillCanLevelUp());
    m_tabs.setNews(EvolutionTab, hero && hero->IsCanEvolution());
    m_tabs.setNews(BreakthroughTab, hero && hero->IsCanBreakThrough());
    for (int i = 0; i < std::ssize(m_heroes); ++i) {
        const CHero *each = m_heroes[i].find();
        // A hero may have gone since the strip was built; his icon stays until the next rebuild,
        // but without a mark.
        find(kIconNewsTag, m_strip->getItem(i))->setVisible(each && each->HasUpgradeTip());
    }
}

void CHeroTrainLayer::onPlayerChanged() {
    // Off stage the marks can wait: openHeroTraining selects a tab, and that refreshes them.
    if (isRunning())
        RefreshHeroTips();
}

} // namespace Dunmarrow
