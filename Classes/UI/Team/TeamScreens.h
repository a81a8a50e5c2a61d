#pragma once

// The team's screen, as those reach it who change a hero or what he wears. Without that screen nothing happens.

void refreshDeck();
void showEquipChangeOnDeck(int property, float change); // the shown hero wears another piece; 0.01 is a percent
