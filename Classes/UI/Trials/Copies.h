#pragma once

#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/UI/Shared/ShapeRows.h"

// Hunts for material and event copies: battles that may be fought a few times each day.

namespace Dunmarrow {

// Of those that the server has named, in the order of their page.
std::vector<const ActivityItem *> openCopies(bool (*isWanted)(int activityId));

std::string nameOf(const ActivityItem &copy);
int attemptsLeft(const ActivityItem &copy);
DoorRow doorOf(const ActivityItem &copy, int level); // to its stages

} // namespace Dunmarrow
