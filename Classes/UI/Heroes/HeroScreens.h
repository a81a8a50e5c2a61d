#pragma once

#include <functional>

// The team, the heroes and their training, as other screens reach them. WhereToGet.h has the way to a material and
// back.

namespace orvel2d {
class CCNode;
}
namespace Dunmarrow {
class CGameBaseLayer;
struct SHeroBaseData;
namespace Data {
class CHero;
}
} // namespace Dunmarrow

// The team's screen, on the captain's page. OpenInterface(DeckInterface) opens it where it was left.
void openDeckOnCaptain();

enum TrainingTab { EnhanceTab, SkillTab, EvolutionTab, BreakthroughTab, PromotionTab };
// A tab that the player's level keeps shut says so. Back leads to the team if `isFromDeck`, else to the heroes' list.
void openHeroTraining(Dunmarrow::Data::CHero *hero, TrainingTab tab, bool isFromDeck);

void AddHeroInfoLayer(Dunmarrow::Data::CHero *hero);            // all about one of the player's heroes
void showHeroPreviewInfo(const Dunmarrow::SHeroBaseData &base); // the same over a popup, of one as it would come to him

// The player chooses the order of the heroes' lists. The popup is a child of the list's screen.
void showHeroesFilterLayer(orvel2d::CCNode *parent, std::function<void()> onConfirm);

// The player chooses a hero. The mode is the interface that asks: DeckInterface, or TreasureExploreInterface, which
// hears of the choice by setSelectedTreasureHero. Fill g_SelectIndexList first.
void showHeroSelectListLayer(int mode);

Dunmarrow::CGameBaseLayer *createHandbookPopup(); // for openPopup; null when it can't be made

// For the equipment's popups. They reach the team's screen or the hero's popup, whichever g_EquipDeckInfo names as the
// opener, if it is still there.
void refreshWornEquipment();                            // a worn piece was enhanced or refined
void showEquipChangeOnHero(int property, float change); // another piece is worn; a percentage counts in hundredths
