#pragma once

// The player has asked for a screen that the game doesn't have yet: he is told so, and stays where he is.
void sayNotOpenYet();
