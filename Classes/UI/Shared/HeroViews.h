#pragma once

#include "Classes/UI/Shared/HeroDisplay.h"

// The widgets that show a hero together, each made of the kind in kinds.ui that it names. A screen finds them once and
// tells them whom to show; they keep nobody.

namespace Dunmarrow {

// `herorow`: portrait, race, name, stars, level, strength, aptitude and the place in the team. The list adds its
// button or check box at the right end.
class HeroRow {
public:
    // What differs between the lists' layouts.
    struct Tags {
        int aptitude = 22;
        int deckBadge = 18;
    };

    HeroRow(orvel2d::ui::Widget *row, const Tags &tags);
    explicit HeroRow(orvel2d::ui::Widget *row) : HeroRow(row, {}) {}

    void show(const Data::CHero &hero) const;

    orvel2d::ui::ImageView *portrait;
    orvel2d::ui::ImageView *deckBadge;

private:
    orvel2d::ui::ImageView *m_race;
    orvel2d::ui::Label *m_name;
    orvel2d::ui::Label *m_level;
    orvel2d::ui::Label *m_strength;
    orvel2d::ui::Label *m_aptitude;
    StarIcons m_stars;
};

// `namecard`: race, name and stars, above or below a hero's figure.
class HeroNameCard {
public:
    HeroNameCard() = default;
    HeroNameCard(orvel2d::ui::Widget *parent, int nameTag, int raceTag, int starsCentre = 566);

    void show(const Data::CHero &hero) const;
    void show(const SHeroBaseData &base) const; // as it comes to the player

private:
    orvel2d::ui::Label *m_name = nullptr;
    orvel2d::ui::ImageView *m_race = nullptr;
    StarIcons m_stars{};
    int m_starsCentre = 0;
};

} // namespace Dunmarrow
