/*
 * Keeps the player's mission and activity records by id, and beside them a running sum of stars
 * for each chapter and kind. The sums are never rebuilt from the records: whatever changes a
 * mission's stars passes the difference to addMissionStars first and stores the new number after.
 * Activity counters are changed in place and need a record that addActivityInfo has put there.
 */
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/shorthands.h"

#include <vector>

namespace Dunmarrow {

enum MissionKind { Ordinary = 1, Elite = 2 };

CGmameResetBuyTimesData &CGmameResetBuyTimesData::getInstance() {
    static CGmameResetBuyTimesData s_data;
    return s_data;
}

// --- Missions

void CGmameResetBuyTimesData::setMissionChallengeData(const GameNet::SMissionChallengeDataInfo *record) {
    auto &stored = m_missions[std::uint32_t{record->missionId}]; // no reference into a message
    // A mission seen for the first time starts with zero stars, so all of its stars are added. A
    // record that goes from 2 stars to 3 adds only 1, and the same record sent twice adds nothing.
    addMissionStars(record->missionId, record->stars - stored.stars);
    stored = *record;
}

const GameNet::SMissionChallengeDataInfo *
CGmameResetBuyTimesData::getMissionChallengeData(std::uint32_t missionId) const {
    const auto found = m_missions.find(missionId);
    return found != m_missions.end() ? &found->second : nullptr;
}

void CGmameResetBuyTimesData::changeMissionChallengeTimes(std::uint32_t missionId, int kind, int count) {
    // For a mission without a record, kind and count are not looked at: it gets its first record
    // with fixed values.
    const auto [place, isNew] = m_missions.try_emplace(missionId);
    auto &record = place->second;
    if (isNew)
        record = {missionId, 1, 0, 0};
    else if (kind == Attempts)
        record.attempts = fit<std::uint8_t>(std::int64_t{record.attempts} + count);
    else if (kind == BoughtReset) {
        record.attempts = 0;
        // Buying a reset empties the attempts and counts itself; count plays no part in it.
        record.resets = fit<std::uint8_t>(record.resets + 1);
    }
}

void CGmameResetBuyTimesData::setMissionStar(std::uint32_t missionId, int stars) {
    // Nothing happens without a record, or if the number is not higher than the stored one, or is
    // above kAllStars. Going from 1 star to 3 adds 2 to the chapter.
    const auto found = m_missions.find(missionId);
    if (found == m_missions.end() || stars <= found->second.stars || stars > kAllStars)
        return;
    addMissionStars(missionId, stars - found->second.stars);
    found->second.stars = static_cast<std::uint8_t>(stars);
}

// --- Stars

void CGmameResetBuyTimesData::addMissionStars(std::uint32_t missionId, int stars) {
    const int id = static_cast<int>(missionId);
    // A mission missing from the tables adds to no chapter, though its record is still kept.
    const SMissionBaseData *mission = tables().GetBaseMissionData(id);
    if (!mission)
        return;
    // Other missions carry their chapter in the id: 120034 / 10000 gives chapter 12. For elite
    // ones it has to be looked up in the chapter table.
    if (mission->kind != Elite)
        addChapterLvNum(id / 10000, mission->kind, stars);
    else if (const SChapterBaseData *chapter = tables().GetChapterBaseByEliteMissionID(id))
        addChapterLvNum(chapter->bigId, Elite, stars);
}

static bool isChapter(int chapter) {
    return chapter >= 1 && chapter <= CGmameResetBuyTimesData::kChapters;
}

int CGmameResetBuyTimesData::getChapterLvNum(int chapter, int kind) const {
    return isChapter(chapter) && isKind(kind) ? m_stars[chapter - 1][kind - 1] : 0;
}

void CGmameResetBuyTimesData::addChapterLvNum(int chapter, int kind, int stars) {
    // Chapters and kinds count from 1, the array from 0. Values outside it are dropped, which
    // keeps the write within m_stars.
    if (isChapter(chapter) && isKind(kind))
        m_stars[chapter - 1][kind - 1] += stars;
}

int CGmameResetBuyTimesData::GetTotalStarNum() const {
    int total = 0;
    for (const auto &stars : m_stars)
        total += stars[Ordinary - 1] + stars[Elite - 1];
    return total;
}

int CGmameResetBuyTimesData::getAchieveStarNum(int achievementKind) const {
    // An achievement of another kind leaves this list empty and so gives 0. Missions without a
    // record add nothing.
    std::vector<int> missions;
    if (achievementKind == kStarsAchievement)
        tables().GetPlotMissionIdVector(missions, g_MissionProgress.missionId);
    else if (achievementKind == kEliteStarsAchievement)
        tables().GetEliteMissionIdVector(missions, g_MissionProgress.eliteMissionId);
    int stars = 0;
    for (const int mission : missions)
        if (const auto *record = getMissionChallengeData(mission))
            stars += record->stars;
    return stars;
}

void CGmameResetBuyTimesData::setChapterID(int chapter, int kind) {
    if (isKind(kind))
        m_shownChapters[kind - 1] = chapter;
}

// --- Activities

const GameNet::_SSCActivityInfo *CGmameResetBuyTimesData::getActivityInfo(std::uint16_t activityId) const {
    const auto found = m_activities.find(activityId);
    if (found != m_activities.end())
        return &found->second;
    // An unknown id is logged as well as answered with null, so callers should ask only for
    // activities that were added.
    gameLog::assertion("getActivityInfo", 269);
    return nullptr;
}

GameNet::_SSCActivityInfo *CGmameResetBuyTimesData::activityToChange(std::uint16_t activityId) {
    // The cast is sound because this method is not const, so the map it points into may be
    // changed.
    return const_cast<GameNet::_SSCActivityInfo *>(getActivityInfo(activityId));
}

void CGmameResetBuyTimesData::addActivityInfo(const GameNet::_SSCActivityInfo *record) {
    // The first record for an id stays; a later one is ignored until ClearActivityInfo.
    m_activities.try_emplace(std::uint16_t{record->activityId}, *record);
}

void CGmameResetBuyTimesData::changeActivityChallengeTimes(std::uint16_t activityId) {
    GameNet::_SSCActivityInfo *record = activityToChange(activityId);
    if (!record)
        return;
    record->challenges = fit<std::uint8_t>(record->challenges + 1);
    // The table is only checked for the log; the attempt has been counted by then.
    if (!tables().GetGameActivity(activityId))
        gameLog::assertion("changeActivityChallengeTimes", 280);
}

void CGmameResetBuyTimesData::resertActivityChallenge(std::uint16_t activityId) {
    GameNet::_SSCActivityInfo *record = activityToChange(activityId);
    if (!record)
        return;
    record->challenges = 0;
    record->resets = fit<std::uint8_t>(record->resets + 1);
    if (!tables().GetGameActivity(activityId))
        gameLog::assertion("resertActivityChallenge", 292);
}

} // namespace Dunmarrow

bool isPvPResetTimesLeft() {
    const int bought = Dunmarrow::Data::CPlayer::getInstance().getPvPChallengeInfo().resets;
    // With a limit of 3, the answer is true after two bought resets and false after the third.
    return Dunmarrow::CGameDataManager::getInstance().getVipResetTimes(ArenaReset) != bought;
}
