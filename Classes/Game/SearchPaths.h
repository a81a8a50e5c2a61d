#pragma once

#include "Classes/Common/Paths.h"

// Looks for every resource in the folder of downloaded patches first, then in the package. Called once, before anything
// is loaded.
void initializePaths();
