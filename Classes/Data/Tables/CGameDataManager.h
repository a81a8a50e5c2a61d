#pragma once

#include "engine/base/CCGeometry.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace orvel2d::extension {
class CCArmature;
}

// Written by the loading thread when all tables are there, by the main thread when the sound effects are too. Nobody
// asks a table before.
enum TableLoadState : int { TablesPending, TablesLoaded, SoundsLoaded };
extern std::atomic<TableLoadState> g_nTableLoadState;

namespace Dunmarrow {

class CAchieveBaseDataList;
class CAwardBaseData;
class CChargeExtraBaseData;
class CEffectAnimationData;
class CProperty;
struct ActivityItem;
struct S30DaysDebrisData;
struct SActivityBasicData;
struct SAllianceJiFenData;
struct SAllianceLvlData;
struct SChapterBaseData;
struct SCompetitionHonurData;
struct SCrazyAdventureAddBuffData;
struct SEnlargeBagData;
struct SEquipBaseData;
struct SEquipEhanceData;
struct SEquipRefineData;
struct SEveryDayTaskData;
struct SEvolutionCoefficientData;
struct SFreshmanGuide;
struct SFunctionOpen;
struct SGrowUpData;
struct SHeroBaseData;
struct SHeroBreakData;
struct SHeroCollocationData;
struct SHeroEnhanceData;
struct SHeroEvolutionData;
struct SHeroLotteryData;
struct SHeroShengGeData;
struct SHeroSoulSkipData;
struct SItemBaseData;
struct SKillBaseData;
struct SLimitActivityData;
struct SMagicRobotData;
struct SMaterialSkipData;
struct SMissionBaseData;
struct SMonsterBaseData;
struct SMonsterGroupData;
struct SMyseriousTreasureBaseData;
struct SNoticeData;
struct SPkRobootData;
struct SPkScoreShopData;
struct SPlayerBaseData;
struct SPlotBaseData;
struct SResetPurchaseData;
struct SRewardItem;
struct SRoleTalkData;
struct SSevenDayAwardData;
struct SSevenDayCarnivalData;
struct SShopRechargeBaseData;
struct SSkillEffectData;
struct SSkillEnhanceData;
struct STuJianPage;
struct SVipBaseData;
struct SVipPrivilegeData;
struct SWizardMatchData;
struct SWizardRankBaseData;
struct SWorldNoticeData;
struct strSoundBaseData;

// Owns all configuration tables and answers for them. The loading thread makes it and fills the tables once, while the
// logo is shown; after that the main thread asks it, for as long as the program runs.
//
// What is looked up and not there is null or 0, unless said otherwise, and often leaves a line in the log. A level, a
// type or a number of times counts from 1, an index from 0. The rows' structures stand with their tables.
class CGameDataManager {
public:
    static CGameDataManager &getInstance();

    CGameDataManager(); // all tables, empty
    ~CGameDataManager();

    void InitAllData();
    // Each table with the name of its file, data/NAME.dat, in the order of loading.
    std::vector<std::pair<std::string, CProperty *>> tables();
    // Another player signs in: what this one bought, reached and received is forgotten, the random shop's offer too.
    void clearPlayerMarks();

    // Heroes
    SHeroBaseData *GetBaseHeroData(int id) const;
    const SHeroCollocationData *GetHeroCollocationByID(int heroId) const;
    const SHeroEnhanceData *GetHeroEnhanceDataByLvl(int level) const;
    const SHeroEvolutionData *GetHeroEvolutionDataByUnion(int key) const; // race * 100 + the hero's step
    const SEvolutionCoefficientData *GetEvolutionCoefficientData(int step) const;
    int GetEvoLvlLimit() const;
    const SHeroBreakData *GetBreakThroughDataById(int heroId) const;
    const SHeroShengGeData *GetShengGeDataByLvl(int level) const;
    int GetMaxShengGeLvl() const;
    const SHeroSoulSkipData *GetSkipHeroSoulDataBaseByID(int heroId) const;
    const SHeroLotteryData *GetLotteryDataByType(int type) const;  // 0 to 3
    const STuJianPage *getTypeZiZHiHero(int type, int slot) const; // both 0 to 3

    // Skills
    const SKillBaseData *GetBaseSkillData(int id) const;
    const SSkillEnhanceData *GetSkillEhanceDataByLvl(int level) const;
    const SSkillEffectData *GetSkillEffectByID(int id) const;

    // Equipment and items
    const SEquipBaseData *GetEquipBaseData(int id) const;
    const SEquipEhanceData *GetEquipEhanceDataByLvl(int level) const;
    int GetEquipEhanceLvlLimt() const;
    const SEquipRefineData *GetEquipRefineDataByRefineLvl(int level) const;
    const SItemBaseData *GetItemBaseByID(int id) const;
    const SMaterialSkipData *GetSkipMaterialBaseByID(int itemId) const;

    // Missions and what stands in them
    const SMissionBaseData *GetBaseMissionData(int id) const;
    const SMissionBaseData *GetBaseMissionDataByIndex(int index) const;
    int GetBaseMissionDataNum() const;
    // The mission and all before it, nearest first.
    void GetPlotMissionIdVector(std::vector<int> &ids, int missionId) const;
    void GetEliteMissionIdVector(std::vector<int> &ids, int eliteMissionId) const;
    int GetFinalMissionId() const;
    int GetFinalEliterMissionId() const;
    const SMonsterBaseData *GetBaseMonsterData(int id) const;
    const SMonsterGroupData *GetMonsterGroup(int id) const;
    const SChapterBaseData *GetBaseChapterData(int id) const;
    const SChapterBaseData *GetBaseChapterDataByIndex(int index) const;
    const SChapterBaseData *GetChapterBaseByEliteMissionID(int missionId) const;
    const SChapterBaseData *GetEndChapterBaseByBigID(int bigId) const;
    const SPlotBaseData *GetBasePlotData(int key) const; // mission * 100 + kind * 10 + step
    const SCrazyAdventureAddBuffData *GetCrazyAddBuffDataByID(int id) const;
    const SMyseriousTreasureBaseData *GetMyseriousTreasureBaseData(int index) const; // 0 to 4

    // The player: levels, bag, names, guide, daily tasks. Outside the levels and the bag's enlargements: the first row.
    const SPlayerBaseData *GetPlayerBaseByLvl(int level) const;
    int GetMaxPlayerLvl() const;
    const SEnlargeBagData *GetEnlargeBagBaseByTimes(int times) const;
    int GetLageBagDataNum() const;
    const SResetPurchaseData *getRestTimeBaseData(unsigned int kind) const;
    int getVipResetTimes(unsigned int kind) const; // allowed at the player's VIP level
    const char *GetRandRoleNameBase() const;       // good until the next call
    const SRoleTalkData *GetRoleTalkByGenderAndLvl(int gender, int level) const;
    const SFreshmanGuide *GetGuideInfoData(std::uint16_t step) const;
    const SFunctionOpen *GetOpenFunctionBaseByLvl(int level) const;
    const SEveryDayTaskData *GetEveryDayTaskBaseDataByID(int id) const;
    int GetEveryDayTaskBaseDataIDByType(int type) const;           // for the player's level
    const SRewardItem *GetDailyBoxData(int box, int reward) const; // both 0 to 2, for the player's level

    // Shops and VIP levels
    const SVipBaseData *GetVipBaseDataByVipLvl(int level) const;
    const SVipPrivilegeData *GetVipPrivilegeDataByVipLvl(int level) const; // from 0
    int GetMaxVipLvl() const;
    int GetTotalTimesByVipLvl(int level) const; // purchases of gold allowed
    int GetCostDiamondNumByTimes(int times) const;
    const SShopRechargeBaseData *GetShopRechargeDataIndex(int index) const; // outside the table: the first row
    int GetShopRechargeDataNum() const;
    void setShopType(int type); // the shop that the next five speak of
    int getShopType() const;
    int getShopBaseID() const;
    int getPkShopDataNum() const;
    const SPkScoreShopData *GetPkShopData(int position) const;
    bool IsShopCanBuy(int position) const;
    void setPkShopBuyTime(int goodsId, int count); // adds the count
    void clearPkShopBuyTimes();                    // before the server's list of them is applied

    // Arena, alliance, wizard contest
    const SPkRobootData *GetPkRobootData(int id) const;
    const SCompetitionHonurData *GetCompetitionHonurData(int id) const;
    int getCompetitionHonurDataNum() const;
    const SAllianceLvlData *GetAllianceLvlData(int level) const;
    int GetMaxAllianceLvl() const;
    const SAllianceJiFenData *GetAllianceJiFenData(int key) const; // by SAllianceJiFenData::keyOf
    const SMagicRobotData *GetMagicRobotData(int id) const;
    int GetMagicRobotNum() const;
    const SWizardMatchData *GetWizardBaseItem(int playerLevel) const;
    const SWizardRankBaseData *GetWizardRankBaseItem(int index) const;
    int GetWizardRankNum() const;

    // Events
    const ActivityItem *GetGameActivity(int id) const;
    const SLimitActivityData *GetLimitBaseData(int id) const;
    int GetLimitTypeByID(int id) const;
    const SSevenDayCarnivalData *GetSevenDayBaseData(int id) const;
    int GetSevenDayBaseDataNum() const;
    int GetSevenDayFinishReward() const;
    void SetSevenDayBaseDataRewardFlag(int row, bool isReceived); // row from 1
    const SSevenDayAwardData *GetSevenDayAllAwardData(int id) const;
    int GetSevenDayMaxLevel() const;
    const S30DaysDebrisData *Get30DaysDebrisByMonth(int month) const;
    const SGrowUpData *GetGrowUpData(int id) const;
    int GetGrowUpDataNum() const;
    bool IsGrowUpOver() const;
    bool IsCanReceiveGrowUp() const;
    const SActivityBasicData *GetBattleValueActivityInfo(int kind, int row) const; // 2 rewards, else goals
    const SActivityBasicData *GetBattleValueRewardInfo(int row) const;
    const SActivityBasicData *GetBattleValueFinishedInfo(int row) const;
    int GetBattleValueRewardItemNum() const;
    int GetBattleValueFinishedItemNum() const;
    void SetBattleValueFinishedAwardFlag(int activityId);
    bool IsExistBattleValueActivityRedFlag() const;
    CAchieveBaseDataList &GetAchieveBaseDataList();
    const CAwardBaseData &GetAwardBaseData() const;
    const CChargeExtraBaseData &GetChargeExtraBaseData() const;

    // Texts, sounds, effects
    const SWorldNoticeData *GetNoticeBaseByType(int type) const;
    const SNoticeData *GetNoticeDataIndex(int index) const;
    int GetNoticeDataLine() const;
    const std::vector<std::string> &GetSensitiveWord() const;
    const strSoundBaseData *GetSoundBaseDataByMap(unsigned int id) const;
    const strSoundBaseData *GetSoundBaseDataByArray(unsigned int index) const;
    int GetSoundBaseDataNum() const;
    CEffectAnimationData &GetEffectData();
    // A new figure of the effect that plays the movement of that index.
    orvel2d::extension::CCArmature *createAnimationByID(int effect, const orvel2d::CCPoint &position, int loop,
                                                        float scale, int movement);

private:
    struct Tables;
    std::unique_ptr<Tables> m_tables;
};

} // namespace Dunmarrow
