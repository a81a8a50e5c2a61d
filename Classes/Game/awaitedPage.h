#pragma once

// A page that opens when the server has told what it shows:
//     awaitPage(TreasureInterface);
//     SendRequestAndWait(kTreasureBoxList);
// and in the answer's handler:
//     if (takeAwaitedPage(TreasureInterface))
//         OpenInterface(TreasureInterface);
// The answer may come so late that the overlay is gone and the player has opened another page; then he stays there.
void awaitPage(int index);       // 0 for none; the last one counts
bool takeAwaitedPage(int index); // true once, when it is this one
