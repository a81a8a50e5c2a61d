#pragma once

#include "Classes/Data/Player/CPlayer.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/PageView.h"

#include <cstdint>
#include <functional>
#include <vector>

namespace Dunmarrow {

namespace Data {
class CHero;
}

// One half of the formation on the team's screen: a slot for each place, and a page with the figure of each hero. A
// hero's deck index is his rank among those of the group; the main group's pages follow the order in which they stand
// in battle. It keeps no hero, for a breakthrough replaces them: whatever it shows is read from the formation anew.
class DeckGroup {
public:
    enum Kind { Main = LineUpRange, Bench = BenchRange };

    DeckGroup() = default;
    // `onNewPicture` hears of the picture of every page, once.
    DeckGroup(Kind kind, orvel2d::ui::Widget *panel, std::vector<orvel2d::ui::Widget *> slots,
              orvel2d::ui::PageView *pages, std::function<void(orvel2d::ui::Widget *)> onNewPicture);

    std::vector<Data::CHero *> heroes() const; // by deck index
    int count() const { return int(heroes().size()); }
    int openSlots() const;    // at the player's level
    int freePosition() const; // the first in the formation; -1 when the group is full

    int GetDeckIndexOfPage(int page) const; // -1 for a page without a hero
    int GetPageOfDeckIndex(int index) const;

    int page() const { return m_page; }
    void setPage(int page) { m_page = page; } // `fill` shows it
    Data::CHero *shownHero() const;           // null only in an empty group
    orvel2d::ui::Widget *shownSlot() const;   // likewise

    const std::vector<orvel2d::ui::Widget *> &slots() const { return m_slots; }
    orvel2d::ui::PageView *pages() const { return m_pages; }

    void setShown(bool isShown);
    void fill();
    void RefreshSlotFrames();

private:
    // Whose figure a page has, and in which light.
    struct Figure {
        std::uint64_t hero = 0;
        int grade = 0;

        bool operator==(const Figure &) const = default;
    };

    void RefreshSlotLock(int index, bool isEmpty);
    void makePages(int count);
    orvel2d::ui::Widget *GetPageImage(int page) const;
    void SetPageHero(int page, const Data::CHero *hero);

    Kind m_kind = Main;
    orvel2d::ui::Widget *m_panel = nullptr;
    std::vector<orvel2d::ui::Widget *> m_slots;
    orvel2d::ui::PageView *m_pages = nullptr;
    std::function<void(orvel2d::ui::Widget *)> m_onNewPicture;
    std::vector<Figure> m_figures; // by page
    int m_page = 0;
};

} // namespace Dunmarrow
