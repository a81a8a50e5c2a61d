#pragma once

#include "Classes/Data/Tables/CGameDataManager.h"

// The tables of the package, for those who need a search path to it anyway. Once for all tests of the program.
inline void loadPackageTables() {
    if (g_nTableLoadState != TablesPending)
        return;
    Dunmarrow::CGameDataManager::getInstance().InitAllData();
    g_nTableLoadState = TablesLoaded;
}
