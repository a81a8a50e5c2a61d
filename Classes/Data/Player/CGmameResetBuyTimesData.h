#pragma once

#include "Classes/NetWork/PlayerRecords.h"

#include <cstdint>
#include <map>

namespace Dunmarrow {

// What the player has done in each mission and activity: attempts, resets bought, and stars, which are also summed up
// by big chapter. Kinds of chapters: 1 ordinary, 2 elite, 3 the crazy adventure.
class CGmameResetBuyTimesData {
public:
    static constexpr int kChapters = 50;
    static constexpr int kKinds = 3;

    static CGmameResetBuyTimesData &getInstance();

    // Another player signs in.
    void ResetData() { *this = {}; }

    // Missions
    const auto &GetMissions() const { return m_missions; }
    void setMissionChallengeData(const GameNet::SMissionChallengeDataInfo *record);
    const GameNet::SMissionChallengeDataInfo *getMissionChallengeData(std::uint32_t missionId) const;
    void ClearMissionChallengeData() { m_missions.clear(); }
    enum ChangeKind { Attempts = 1, BoughtReset };
    void changeMissionChallengeTimes(std::uint32_t missionId, int kind, int count);
    void setMissionStar(std::uint32_t missionId, int stars); // only ever more

    // Stars
    int getChapterLvNum(int chapter, int kind) const;
    void addChapterLvNum(int chapter, int kind, int stars);
    int GetTotalStarNum() const;                      // without the crazy adventure
    int getAchieveStarNum(int achievementKind) const; // up to where the player is; 5 ordinary, 6 elite missions

    // The chapter last shown on the map of each kind
    int getChapterID(int kind) const { return isKind(kind) ? m_shownChapters[kind - 1] : 0; }
    void setChapterID(int chapter, int kind);

    // Activities
    using Activities = std::map<std::uint16_t, GameNet::_SSCActivityInfo>;
    const Activities &GetActivitys() const { return m_activities; }
    const GameNet::_SSCActivityInfo *getActivityInfo(std::uint16_t activityId) const;
    void ClearActivityInfo() { m_activities.clear(); }
    void addActivityInfo(const GameNet::_SSCActivityInfo *record);
    void changeActivityChallengeTimes(std::uint16_t activityId); // one more
    void resertActivityChallenge(std::uint16_t activityId);      // a reset was bought

private:
    static bool isKind(int kind) { return kind >= 1 && kind <= kKinds; }
    void addMissionStars(std::uint32_t missionId, int stars);
    GameNet::_SSCActivityInfo *activityToChange(std::uint16_t activityId);

    std::map<std::uint32_t, GameNet::SMissionChallengeDataInfo> m_missions;
    Activities m_activities;
    std::int32_t m_stars[kChapters][kKinds] = {};
    std::int32_t m_shownChapters[kKinds] = {};
};

} // namespace Dunmarrow

// Whether the player may still buy a reset of the arena challenges today.
bool isPvPResetTimesLeft();
