/*
 * Switches between the pages of the events through a strip of tabs. Requests from taps and other
 * screens pass the checks of setJumpEventIndex; showPage then swaps the page, opens its tab and
 * brings it into view. refreshEventTips, called each second and on changes of the model, lays the
 * tabs out again or leaves a page whose event has ended. A page exists only between onEnter and
 * onExit, so the refreshes first check that the hub is running or has a page.
 */
#include "Classes/UI/Events/CEventMainLayer.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Events/HubPages.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Shared/Affording.h"

#include <algorithm>
#include <cmath>

using namespace orvel2d;

void openEventPage(EventPage page) {
    // Has to come first, as setJumpEventIndex ignores a hub that isn't running.
    OpenInterface(EventInterface);
    if (Dunmarrow::CEventMainLayer *hub = Dunmarrow::CEventMainLayer::instance())
        hub->setJumpEventIndex(page);
}

EventPage shownEventPage() {
    const Dunmarrow::CEventMainLayer *hub = Dunmarrow::CEventMainLayer::instance();
    return hub ? hub->shownPage() : SignInPage;
}

namespace Dunmarrow {

static const InterfaceScreen<CEventMainLayer> s_screen(EventInterface, ScreenNeeds::OnlyTheModel);

// In the order of their tabs, whose tags are the pages' numbers.
static constexpr EventPage kPages[] = {FirstDaysPage,   SignInPage,          AchievementsPage,    PrayerPage,
                                       AuguryPage,      MonthCardPage,       FirstChargePage,     SingleChargePage,
                                       TotalChargePage, PlotCompetitionPage, SuccessiveChargePage};

static constexpr float kTabsApart = 167; // a quarter of the strip

static std::size_t tabOf(EventPage page) {
    // The page must be one of kPages; for another the result would lie one past the last tab.
    return std::ranges::find(kPages, page) - std::begin(kPages);
}

static EventPage mostPromisingPage() {
    // The first page with a reward wins, in the order of the tabs; without one it is the first
    // that is there. The second search relies on at least one being there.
    const EventPage *withReward = std::ranges::find_if(kPages, hasEventReward);
    return withReward != std::end(kPages) ? *withReward : *std::ranges::find_if(kPages, isEventPageThere);
}

bool CEventMainLayer::init() {
    if (!initializeLayerFromJsonFile("json/events_hub.json"))
        return false;
    onTap("back", [] { OpenInterface(HomePageInterface); });
    m_strip = find<ui::ScrollView>("strip");
    m_strip->setRestsApart(kTabsApart);
    // Added in the order of kPages, so that the place tabOf finds is also the button's index in
    // m_tabs.
    for (const EventPage page : kPages)
        m_tabs.add(*this, find<ui::Button>(int(page), m_strip), [this, page] { setJumpEventIndex(page); });
    return true;
}

void CEventMainLayer::onEnter() {
    CGameBaseLayer::onEnter();
    // Goes straight to showPage, since setJumpEventIndex would do nothing if the page equals
    // m_shown, as SignInPage does on a first visit.
    showPage(mostPromisingPage());
    schedule(schedule_selector(CEventMainLayer::followTheClock), 1);
    attachMainBottomLayer(this);
    AddMainTopLayer(this);
}

void CEventMainLayer::onExit() {
    unschedule(schedule_selector(CEventMainLayer::followTheClock));
    detachMainBottomLayer();
    RemoveMainTopLayer();
    if (m_page)
        std::exchange(m_page, nullptr)->removeFromParentAndCleanup(true);
    CGameBaseLayer::onExit();
}

void CEventMainLayer::setJumpEventIndex(EventPage page) {
    if (!isRunning() || page == m_shown)
        return;
    // The level is asked for achievements alone, and only if their page is there. After a refusal
    // the tab of the page still shown is opened again, to keep strip and page in agreement.
    if (isEventPageThere(page) && (page != AchievementsPage || hasLevel(LevelFunctionLimit.Open_Achievement)))
        showPage(page);
    else
        m_tabs.open(tabOf(m_shown));
}

void CEventMainLayer::showPage(EventPage page) {
    constexpr int kBehindTheStrip = -1;
    if (m_page)
        m_page->removeFromParentAndCleanup(true);
    m_shown = page;
    m_page = Event::createHubPage(page);
    if (m_page)
        addChild(m_page, kBehindTheStrip);
    // The order matters: scrollToOpenTab goes by the opened tab and by the places that arrangeTabs
    // gives. It is called here as well because arrangeTabs scrolls only when the strip's length
    // has changed.
    m_tabs.open(tabOf(page));
    arrangeTabs();
    scrollToOpenTab();
}

void CEventMainLayer::refreshEventTips() {
    if (!isRunning())
        return;
    if (isEventPageThere(m_shown))
        arrangeTabs();
    else
        showPage(mostPromisingPage());
}

void CEventMainLayer::refreshAllPages() {
    refreshEventTips();
    if (m_page)
        m_page->refill();
}

void CEventMainLayer::onChargeGroupTick(ChargeKind, ChargeStep step, int, bool force) {
    // A tick within a group that goes on alters nothing on the page, so it isn't rebuilt for it
    // unless forced.
    if (force || step != GroupGoesOn)
        refreshAllPages();
}

// Those that are there follow each other. A strip that a finger holds is left alone unless its length has changed.
void CEventMainLayer::arrangeTabs() {
    float width = 0;
    for (const EventPage page : kPages) {
        ui::Button *tab = m_tabs.buttons()[tabOf(page)];
        const bool isThere = isEventPageThere(page);
        if (tab->isVisible() != isThere)
            setShown(tab, isThere);
        m_tabs.setNews(tabOf(page), hasEventReward(page));
        // A hidden tab gets a place but adds no width, so the next one takes that place. With the
        // second of three hidden, the first is at 83.5, the other two at 250.5, and the width
        // comes to 334.
        tab->setPositionX(width + kTabsApart / 2);
        width += isThere ? kTabsApart : 0;
    }
    // At least as wide as the strip itself, which keeps the bounds in scrollToOpenTab in order
    // when there are few tabs.
    const CCSize inner(std::max(width, m_strip->getSize().width), m_strip->getSize().height);
    if (inner.width == m_strip->getInnerContainerSize().width)
        return;
    m_strip->setInnerContainerSize(inner);
    scrollToOpenTab();
}

// No further than it takes to see all of it, and always to whole tabs.
void CEventMainLayer::scrollToOpenTab() {
    const ui::Button *tab = m_tabs.buttons()[m_tabs.opened()];
    const ui::Widget *tabs = m_strip->getInnerContainer();
    const float room = m_strip->getSize().width;
    // The nearest place at which the whole tab is in view. In a strip of 668 that stands at 0, a
    // tab from 668 to 835 gives the bounds -668 and -167, so the tabs move to -167, just one tab
    // further.
    const float inView = std::clamp(tabs->getPositionX(), -tab->getLeftInParent(), room - tab->getRightInParent());
    // Rounded to whole tabs, then held between the two ends of the strip so that no gap opens
    // beyond the first or last tab.
    const float place = std::clamp(std::round(inView / kTabsApart) * kTabsApart, room - tabs->getSize().width, 0.0f);
    m_strip->startAutoScrollChildrenWithDestination({place, tabs->getPositionY()}, 0, false); // it may still glide
}

} // namespace Dunmarrow
