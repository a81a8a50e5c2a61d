/*
 * Shows one group of the formation as a row of slots and a set of pages with figures. Slots go by
 * deck index, pages by an order of their own, and two functions translate between them. After a
 * change of heroes or page the owner calls fill, which matches the number of pages to the heroes,
 * corrects the shown page, sets the figures near it and refreshes the slots. Heroes are read from
 * the player on each call; only a small key per page is kept, to tell whether its figure must be
 * drawn again.
 */
#include "Classes/UI/Team/DeckGroup.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/findWidget.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/Kinds.h"

using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

// Tags of the parts within a slot, counted from 1.
enum SlotPart { kAddMark = 1, kLock, kHeroIcon };
constexpr int kPagePicture = 1;

// For one hero, for two, and so on: the page of each deck index.
constexpr int kPageOrder[CPlayer::kLineUpSize][CPlayer::kLineUpSize] = {
    {0},
    {1, 0},
    {1, 0, 2},
    {1, 0, 2, 3},
    {1, 0, 2, 3, 4},
    {1, 0, 2, 3, 5, 4},
    {1, 0, 2, 3, 6, 4, 5},
    {2, 0, 3, 4, 7, 5, 6, 1},
    {2, 0, 4, 5, 8, 6, 7, 1, 3},
    {2, 0, 4, 5, 9, 6, 8, 1, 3, 7},
    {2, 0, 4, 5, 10, 6, 9, 1, 3, 7, 8},
};

// By group and deck index: the picture that names the level at which a slot opens.
constexpr int kLockPictures[][CPlayer::kLineUpSize] = {{0, 0, 0, 1, 1, 1, 1, 3, 3, 5, 5}, {0, 0, 8, 8, 9, 9}};

} // namespace

DeckGroup::DeckGroup(Kind kind, ui::Widget *panel, std::vector<ui::Widget *> slots, ui::PageView *pages,
                     std::function<void(ui::Widget *)> onNewPicture)
    : m_kind(kind), m_panel(panel), m_slots(std::move(slots)), m_pages(pages), m_onNewPicture(std::move(onNewPicture)) {
    if (!m_pages->getPage(0)) // the model of all others
        m_pages->addPage(ui::Layout::create());
    // Page 0 is announced here because makePages begins at page 1 and announces only what it
    // clones.
    m_onNewPicture(GetPageImage(0));
    for (ui::Widget *slot : m_slots)
        runBlinkAction(findWidget(slot, kAddMark));
}

// Who stands where

std::vector<CHero *> DeckGroup::heroes() const {
    std::vector<CHero *> heroes;
    CPlayer::getInstance().GetDeckHeroes(heroes, m_kind);
    heroes.resize(std::min(heroes.size(), m_slots.size())); // the formation has one place more than the bench shows
    return heroes;
}

int DeckGroup::openSlots() const {
    return getThresholdGrade(CPlayer::getInstance().GetLevel(), m_kind);
}

int DeckGroup::freePosition() const {
    // The bench's positions follow those of the main group, so its search begins at kLineUpSize.
    // Only open positions are tried: with 3 open slots the main group looks at 0, 1 and 2.
    const int first = m_kind == Main ? 0 : CPlayer::kLineUpSize;
    for (int position = first; position < first + openSlots(); ++position)
        if (!CPlayer::getInstance().GetDeckHeroByPos(position))
            return position;
    return -1;
}

// With 5 heroes in the main group, deck index 0 stands on page 1 and index 1 on page 0; the bench
// uses the index as it is. An index outside the group also gives 0, so a result of 0 alone does
// not prove that the index was valid.
int DeckGroup::GetPageOfDeckIndex(int index) const {
    const int heroes = count();
    if (index < 0 || index >= heroes)
        return 0;
    return m_kind == Main ? kPageOrder[heroes - 1][index] : index;
}

// Inverts GetPageOfDeckIndex by trying each valid index: with 8 heroes in the main group, page 7
// leads to index 4. An empty group has nothing to try and gives -1 for its one page.
int DeckGroup::GetDeckIndexOfPage(int page) const {
    for (int index = count() - 1; index >= 0; --index)
        if (GetPageOfDeckIndex(index) == page)
            return index;
    return -1;
}

CHero *DeckGroup::shownHero() const {
    const int index = GetDeckIndexOfPage(m_page);
    return index < 0 ? nullptr : heroes()[index];
}

ui::Widget *DeckGroup::shownSlot() const {
    const int index = GetDeckIndexOfPage(m_page);
    return index < 0 ? nullptr : m_slots[index];
}

// Showing

void DeckGroup::setShown(bool isShown) {
    Dunmarrow::setShown(m_panel, isShown);
    Dunmarrow::setShown(m_pages, isShown);
}

// Only the pages that a finger can draw into view have a figure: eleven would be read and moved for nothing.
void DeckGroup::fill() {
    const std::vector<CHero *> all = heroes();
    // The pages come first, as they set the size of m_figures by which the page is clamped. An
    // empty group still keeps one page. If six heroes become four while page 5 is shown, page 3 is
    // shown instead.
    makePages(std::max(int(all.size()), 1));
    m_page = std::clamp(m_page, 0, int(m_figures.size()) - 1);
    for (int page = 0; page < std::ssize(m_figures); ++page) {
        const int index = GetDeckIndexOfPage(page);
        // With page 3 shown, pages 2 to 4 get their figures and the others are emptied. The owner
        // must therefore fill again after each turn of a page, or the next one would come into
        // view empty.
        SetPageHero(page, index >= 0 && std::abs(page - m_page) <= 1 ? all[index] : nullptr);
    }
    m_pages->jumpToPage(m_page);
    RefreshSlotFrames();
}

void DeckGroup::RefreshSlotFrames() {
    const std::vector<CHero *> all = heroes();
    for (int index = 0; index < std::ssize(m_slots); ++index) {
        const CHero *hero = index < std::ssize(all) ? all[index] : nullptr;
        RefreshSlotLock(index, !hero);
        auto *icon = findWidget<ui::ImageView>(m_slots[index], kHeroIcon);
        icon->setVisible(hero);
        if (hero) {
            setHeroPortrait(icon, *hero);
            setAwardCountLabel(icon, hero->GetEvoPlusNum());
        }
    }
}

void DeckGroup::RefreshSlotLock(int index, bool isEmpty) {
    ui::Widget *slot = m_slots[index];
    // A slot with a hero in it is never locked, even if the player's level would not open it. An
    // empty one shows either the add mark or the lock.
    const bool isLocked = isEmpty && index >= openSlots();
    slot->setTouchEnabled(!isLocked);
    findWidget(slot, kAddMark)->setVisible(isEmpty && !isLocked);
    auto *lock = findWidget<ui::ImageView>(slot, kLock);
    lock->setVisible(isLocked);
    if (isLocked)
        lock->loadTexture(formatString("json/texture/pic/pic_kaiqi_%03d.png", kLockPictures[m_kind][index]));
}

void DeckGroup::makePages(int count) {
    // Removing a page moves the later ones down, so the same index is asked until nothing is left
    // there.
    while (m_pages->getPage(count))
        m_pages->removePageAtIndex(count);
    for (int page = 1; page < count; ++page) {
        if (m_pages->getPage(page))
            continue;
        m_pages->addPage(static_cast<ui::Layout *>(m_pages->getPage(0)->clone()));
        m_onNewPicture(GetPageImage(page));
    }
    // New entries start as the empty figure, and those of removed pages are dropped with them.
    m_figures.resize(count);
}

ui::Widget *DeckGroup::GetPageImage(int page) const {
    return findWidget<ui::ImageView>(m_pages->getPage(page), kPagePicture);
}

// Draws only when the hero or his evolution colour differs from what the page has, since loading a
// figure is costly. Other changes to a hero do not redraw him here. A null hero has the empty key
// and clears the picture.
void DeckGroup::SetPageHero(int page, const CHero *hero) {
    const Figure figure = hero ? Figure{hero->GetUniqueCode(), hero->GetEvoColorLvl()} : Figure{};
    if (std::exchange(m_figures[page], figure) == figure)
        return;
    ui::Widget *picture = GetPageImage(page);
    if (!hero)
        return picture->removeAllNodes();
    showHeroArmatureInWidget(picture, hero->GetIconId(), kFeetBelow, 1);
    showHeroEvoEffect(picture, hero);
}

} // namespace Dunmarrow
