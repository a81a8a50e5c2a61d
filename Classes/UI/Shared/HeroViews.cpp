/*
 * Fills a hero's row in a list, or the card with a hero's name, race and stars, through the
 * functions of HeroDisplay. The widgets are found once by tag on building, and show can then be
 * called again for another hero. The card also takes a bare base record, for which it shows the
 * name as not evolved.
 */
#include "Classes/UI/Shared/HeroViews.h"

#include "Classes/Data/Player/CHero.h"
#include "Classes/Game/findWidget.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"

using orvel2d::ui::ImageView;
using orvel2d::ui::Label;
using orvel2d::ui::Widget;

namespace Dunmarrow {

HeroRow::HeroRow(Widget *row, const Tags &tags)
    : portrait(findWidget<ImageView>(row, 3)), deckBadge(findWidget<ImageView>(row, tags.deckBadge)),
      m_race(findWidget<ImageView>(row, 2)), m_name(findWidget<Label>(row, 9)), m_level(findWidget<Label>(row, 20)),
      m_strength(findWidget<Label>(row, 10)), m_aptitude(findWidget<Label>(row, tags.aptitude)),
      m_stars(findStarIcons(row)) {}

void HeroRow::show(const Data::CHero &hero) const {
    constexpr int kStarsApart = 20;
    setHeroPortrait(portrait, hero);
    setDeckBadge(deckBadge, hero);
    setRaceBadge(m_race, hero.GetRace());
    setHeroNameLabel(m_name, &hero);
    m_level->setText(std::to_string(hero.GetLevel()));
    m_strength->setText(std::to_string(wholeOf(hero.GetHeroBattleValue())));
    m_aptitude->setText(std::to_string(hero.GetBase()->displayNumber));
    // The stars begin where the name does.
    const int stars = hero.GetQuality();
    // Half the row's width is added to get its centre. With the name at 200, five stars are
    // centred on 250 and the leftmost stands at 210; four are centred on 240 and begin at 210 too.
    layoutStarIcons(m_stars, stars, kMostStars, int(m_name->getPositionX()) + stars * kStarsApart / 2, kStarsApart);
}

HeroNameCard::HeroNameCard(Widget *parent, int nameTag, int raceTag, int starsCentre)
    : m_name(findWidget<Label>(parent, nameTag)), m_race(findWidget<ImageView>(parent, raceTag)),
      m_stars(findStarIcons(parent)), m_starsCentre(starsCentre) {}

// The order matters: the base record writes the plain name in the colour of grade 1, and the
// hero's own name, with its grade and plus, then replaces it.
void HeroNameCard::show(const Data::CHero &hero) const {
    show(*hero.GetBase());
    setHeroNameLabel(m_name, &hero);
}

void HeroNameCard::show(const SHeroBaseData &base) const {
    constexpr int kStarsApart = 40;
    setHeroNameLabelByCoefficient(m_name, base.name, nullptr);
    setRaceBadge(m_race, base.race);
    layoutStarIcons(m_stars, base.quality, kMostStars, m_starsCentre, kStarsApart);
}

} // namespace Dunmarrow
