#pragma once

// Makes a process ready to run the game without a display or a loudspeaker, and under the sanitizers. Called first.
void prepareSurroundings();
