#pragma once

#include "Classes/Common/Hook.h"

// While the line was down the server went on alone, and nobody knows what it has still done of the player's requests.
// So he signs in anew, and comes back to the page that he was on. It serves too when the server refuses what the client
// has applied already.
//
// What no sign-in brings back goes on first, with no more than the player's record.
void connectAgain();
bool takeWhetherTold(); // that he is connected again, while what was under way went on

// A battle, a match, a box that can be opened only now. Beside the code of such a screen or popup, this is all it
// takes:
//     static const UnderWay s_underWay(CWizardEndLayer::isOpen);
using UnderWay = Hook<struct LineLost, bool()>;
