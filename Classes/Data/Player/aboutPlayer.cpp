/*
 * Lets the tables ask about the player, and report to his data, through plain functions instead of
 * his classes. The questions are passed straight on to the singletons and nothing is kept here.
 * The last three functions go the other way and write into the limited activities, the carnival
 * and the event counts.
 */
#include "Classes/Data/Tables/aboutPlayer.h"

#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/Counting.h"

namespace Dunmarrow::aboutPlayer {

using Data::CPlayer;

int level() {
    return CPlayer::getInstance().GetLevel();
}

int vipLevel() {
    return CPlayer::getInstance().GetVipLvl();
}

int deckBattleValue() {
    return CPlayer::getInstance().GetDeckBattleValue();
}

int achieveProgress(int kind, int parameter) {
    return CPlayer::getInstance().GetAchieveProgress(kind, parameter);
}

int chapterStars(int chapter, int kind) {
    return CGmameResetBuyTimesData::getInstance().getChapterLvNum(chapter, kind);
}

int firstChargesUsed() {
    return CPlayer::getInstance().getFeeRewardTag();
}

bool hasGrowthFund() {
    return CPlayer::getInstance().getGrowUpOpenFlag();
}

std::uint32_t growthGiftsTaken() {
    return CPlayer::getInstance().getGrowUpGiftJudge();
}

// CLimitActivityData calls this while its rows are being read, once for each goal whose kind is
// from 0 to 20.
void listLimitedActivity(int kind, int id) {
    CLimitUiData::getInstance().setLimitItemID(kind, id, 0);
}

void listCarnivalTask(int day, int tab, int type, int id) {
    CSevenDayUIData &carnival = CSevenDayUIData::getInstance();
    // One task makes two entries: its id goes in with the day and the tab, its type with the day
    // alone.
    carnival.setSevenDayUIItemInfo(day, tab, id);
    carnival.setSevenDayTypeAtDay(type, day);
}

void countAdventureStars(int stars) {
    countForEvents(kCrazyAdventureStars, stars);
}

} // namespace Dunmarrow::aboutPlayer
