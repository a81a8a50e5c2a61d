#pragma once

#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/ShapeRows.h"

#include <vector>

// The ranking that is current in CRankListData, as every screen shows it.

namespace Dunmarrow {

std::vector<RankRow> rankRows();
RankRow ownRankRow();
const char *rankingTitle(int type);    // of a RankType
void setNobodyIsRanked(RowList &list); // what it says while it is empty

} // namespace Dunmarrow
