/*
 * Picks the copies that the server's activity records name and turns their table rows into what a
 * page or a door shows. openCopies() gathers and orders the rows; the other functions each work on
 * one of them.
 */
#include "Classes/UI/Trials/Copies.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/UI/Trials/TrialScreens.h"

#include <algorithm>

namespace Dunmarrow {

static const char *textOf(const char *cell) {
    return cell ? cell : "";
}

std::vector<const ActivityItem *> openCopies(bool (*isWanted)(int activityId)) {
    std::vector<const ActivityItem *> copies;
    for (const auto &[id, record] : CGmameResetBuyTimesData::getInstance().GetActivitys())
        if (const ActivityItem *copy = isWanted(id) ? CGameDataManager::getInstance().GetGameActivity(id) : nullptr)
            copies.push_back(copy);
    // Stable, so copies with the same pageSlot stay in the order in which the records were walked.
    std::ranges::stable_sort(copies, {}, &ActivityItem::pageSlot);
    return copies;
}

std::string nameOf(const ActivityItem &copy) {
    return textOf(copy.name);
}

int attemptsLeft(const ActivityItem &copy) {
    const auto *record = CGmameResetBuyTimesData::getInstance().getActivityInfo(std::uint16_t(copy.id));
    // Without a record nothing counts as used: 3 a day leaves 3. With 5 used of 3, the -2 is
    // raised to 0.
    return std::max(copy.dailyChallenges - (record ? record->challenges : 0), 0);
}

DoorRow doorOf(const ActivityItem &copy, int level) {
    return {.picture = formatString("json/texture/pic/%s.png", textOf(copy.picture)),
            .name = nameOf(copy),
            .line = textOf(copy.line),
            .level = level,
            .enter = {.act = [id = copy.id] { openCopyStages(id); }}};
}

} // namespace Dunmarrow
