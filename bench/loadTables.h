#pragma once

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/SearchPaths.h"

// The tables of the package, once for all benchmarks: they can't be loaded again.
inline void loadTables() {
    if (g_nTableLoadState != TablesPending)
        return;
    initializePaths();
    Dunmarrow::CGameDataManager::getInstance().InitAllData();
    g_nTableLoadState = TablesLoaded;
}
