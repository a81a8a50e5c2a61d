#pragma once

#include <algorithm>
#include <cstdint>

namespace Dunmarrow::GameNet {

// How far the player is in the adventure.
struct Pass_SSCTaskInfo {
    std::int32_t chapterId = 0;
    std::int32_t missionId = 0;
    std::int32_t shownPlotId = 0;  // of the last dialogue shown
    std::int32_t missionIndex = 0; // within the chapter, from 0
    std::int32_t eliteMissionId = 0;
    bool hasStars = false; // won in the mission: the next one is open

    void InitData() { *this = {}; }
};

} // namespace Dunmarrow::GameNet

inline Dunmarrow::GameNet::Pass_SSCTaskInfo g_MissionProgress;

inline constexpr int kFirstMission = 10101;
inline constexpr int kAllStars = 3; // of one mission

// The last digit of its id counts the missions of a chapter from 1.
constexpr int missionIndexOf(int missionId) {
    return std::max(missionId % 10 - 1, 0);
}
