/*
 * Owns the game's data tables and hands out their rows. One object serves the whole program:
 * getInstance creates it on first use with empty tables, and InitAllData then reads the data files
 * into them, so lookups belong after that call. The lookups pass their arguments to a table and
 * return its answer untested, which leaves null checks to the caller. Some tables also keep marks
 * of the current player, which are shared by all callers and reset by clearPlayerMarks.
 */
#include "Classes/Data/Tables/CGameDataManager.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/Tables/AllianceTables.h"
#include "Classes/Data/Tables/AwardTables.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/EffectTable.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Data/Tables/HandbookTable.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/ItemTable.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/NoticeTables.h"
#include "Classes/Data/Tables/PartnerTables.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/RobotTables.h"
#include "Classes/Data/Tables/RoleTables.h"
#include "Classes/Data/Tables/SensitiveWords.h"
#include "Classes/Data/Tables/SevenDayTables.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Data/Tables/SoundTable.h"
#include "Classes/Data/Tables/StoryTable.h"
#include "Classes/Data/Tables/TaskTables.h"
#include "Classes/Data/Tables/TreasureTable.h"
#include "Classes/Data/Tables/UnusedTables.h"
#include "Classes/Data/Tables/WhereToGetTables.h"
#include "Classes/Data/Tables/WizardTables.h"
#include "engine/files/CCFileUtils.h"

// Being atomic, it can be set on one thread and read on another without a lock. InitAllData
// neither reads nor changes it.
std::atomic<TableLoadState> g_nTableLoadState = TablesPending;

namespace Dunmarrow {

// The tables are plain members, so their addresses stay the same for as long as the manager lives,
// and the pointers from tables() rely on that. A new table with a file needs a member here and an
// entry in tables(); without the entry InitAllData passes it by. The grocery shop is the
// exception, with an instance of its own.
struct CGameDataManager::Tables {
    CHeroBaseDataList heroes;
    CHeroCollocationData heroCollocations;
    CMissionBaseDataList missions;
    CSkillBaseData skills;
    CSkillEhanceData skillEnhance;
    CPlayerBaseDataList playerLevels;
    CAllianceLvlData allianceLevels;
    // Bound to the member above by reference. A Tables object must therefore not be copied or
    // moved, or the shop would fill the levels of the old one.
    CAllianceShopData allianceShop{allianceLevels};
    CAllianceJiFenData allianceBoxes;
    CMonsterBaseDataList monsters;
    CPlotBaseDataList plots;
    CWorldNoticeDataList worldNotices;
    CChapterBaseDataList chapters;
    CRoleNameBaseData roleNames;
    CWorldDropBaseData worldDrops;
    CHeroEnhanceDataList heroEnhance;
    CHeroEvolutionDataList heroEvolution;
    CBreakThroughDataList heroBreak;
    CShopRechargeData recharges;
    CEnlargeBagDataList bag;
    CNoticeData notices;
    CAwardBaseData awards;
    CChargeExtraBaseData extraCharges;
    C30DaysDebrisTurn debrisTurn;
    CVipPrivilegeData vipPrivileges;
    CGameActivityData activities;
    CMagicRobotData magicRobots;
    CReportBuffData reportBuffs;
    CAchieveBaseDataList achievements;
    CWizardMatchData wizardMatches;
    CWizardRankBaseData wizardRanks;
    CFreshmanGuideData guide;
    CContinueAnswerData continueAnswers;
    CEvolutionCoefficientDataList evolutionCoefficients;
    CShengGeDataList shengGe;
    CEquipBaseData equips;
    // Bound to the equipment in the same way, and declared after it so that the equipment is
    // constructed first and destroyed later.
    CEquipCollocationData equipCollocations{equips};
    CEquipEhanceData equipEnhance;
    CEquipRefineData equipRefine;
    CSPkRobootData pkRobots;
    CHeroLotteryDataList lottery;
    CSpkScoreShopData scoreShop;
    CEffectAnimationData effects;
    CGrowUpData growUp;
    CSoundBaseData sounds;
    CSCompetitionHonurData competitionHonours;
    CAuguryBaseData auguries;
    CResetPurchaseBaseData resetPurchases;
    CRoleTalkData roleTalks;
    CSkipToMaterialData materialSources;
    CSkipToHeroSoulData soulSources;
    COpenFunctionData openFunctions;
    CMoneyProductData moneyProducts;
    CVipBaseData vips;
    CBattleLvRewardData chapterRewards;
    CItemBaseData items;
    CSkillEffectData skillEffects;
    CCrazyAdventureData crazyAdventure;
    CCrazyAdventureAddBuffData crazyAdventureBuffs;
    CEveryDayTaskData dailyTasks;
    CEveryDayTaskBox dailyBoxes;
    CMyseriousTreasureBaseData treasures;
    CSevenDayCarnivalData sevenDays;
    CSevenDayAllAwardData sevenDayAwards;
    CMonsterGroupDataList monsterGroups;
    CActivityTypeIDData activityTypes;
    CActivityBasicData battleValueActivities;
    CTuJianHeroData handbook;
    CLimitActivityData limitActivities;
    CPartnerBaseData partners; // these two have no files
    CPartnerEhanceData partnerEnhance;
    // Not a CProperty table but a plain list of strings, so it is left out of tables() and
    // InitAllData reads it separately.
    std::vector<std::string> sensitiveWords;
};

// The static local is initialised once even if several threads make the first call together; the
// others wait for it. That covers the construction only. This class puts no lock around loading or
// the setters, so calls that change a table must not overlap with lookups from other threads.
CGameDataManager &CGameDataManager::getInstance() {
    // Never destroyed: others may ask it until the very end.
    static CGameDataManager *const s_instance = new CGameDataManager;
    return *s_instance;
}

CGameDataManager::CGameDataManager() : m_tables(std::make_unique<Tables>()) {}
// Defaulted here, where Tables is a complete type: unique_ptr cannot delete an incomplete one, so
// this would not compile where Tables is only declared.
CGameDataManager::~CGameDataManager() = default;

// Loads the tables one after another in the order of tables(), then the word list, and returns
// when all calls are done. There is no result to test, and the closing log line does not depend on
// how the single loads went.
void CGameDataManager::InitAllData() {
    logTips("Initialize all data here!");
    // Set before the first load, so that the total is known while the tables come in. It is a
    // fixed number and not the length of the list, which has 70 entries; adding a table does not
    // change it.
    g_iTableTotalNum = 63; // with which the loading bar is full; the last few go by unseen
    orvel2d::CCFileUtils &fileUtils = *orvel2d::CCFileUtils::sharedFileUtils();
    // The name HeroBaseData becomes data/HeroBaseData.dat, which the engine resolves to a full
    // path. That path is a temporary string, valid until the call returns, so a table must not
    // keep the pointer. The list from tables() lives until the loop ends.
    for (const auto &[name, table] : tables())
        table->LoadDataFile(fileUtils.fullPathForFilename("data/" + name + ".dat").c_str());
    InitSensitiveData(m_tables->sensitiveWords, fileUtils.fullPathForFilename("data/SensitiveWord.txt"));
    logTips("Initialize all data successful!");
}

// Pairs each file's name, without folder and ending, with the table that reads it. The pointers
// are borrowed: they lead into m_tables, except for the grocery shop's, so nobody may delete them.
// The order of the entries is the load order. If the alliance's shop came before its levels,
// addGoods would loop over no rows and the goods would be lost without a message. The two partner
// tables are absent and are not loaded.
std::vector<std::pair<std::string, CProperty *>> CGameDataManager::tables() {
    // Tables that complete others follow them: the alliance's shop its levels, the sets the equipment.
    return {
        {"HeroBaseData", &m_tables->heroes},
        {"HeroCollocation", &m_tables->heroCollocations},
        {"MissionBaseData", &m_tables->missions},
        {"SkillBaseData", &m_tables->skills},
        {"SkillEnhance", &m_tables->skillEnhance},
        {"PlayerBaseData", &m_tables->playerLevels},
        {"AllianceLVL", &m_tables->allianceLevels},
        {"AllianceShop", &m_tables->allianceShop},
        {"AllianceJiFen", &m_tables->allianceBoxes},
        {"MonsterBaseData", &m_tables->monsters},
        {"plot", &m_tables->plots},
        {"WorldNotice", &m_tables->worldNotices},
        {"ChapterData", &m_tables->chapters},
        {"PlayerName", &m_tables->roleNames},
        {"WorldDrop", &m_tables->worldDrops},
        {"HeroEnhance", &m_tables->heroEnhance},
        {"HeroEvolutionMaterial", &m_tables->heroEvolution},
        {"HeroBreak", &m_tables->heroBreak},
        {"ShopRecharge", &m_tables->recharges},
        {"PlayerBag", &m_tables->bag},
        {"gonggao", &m_tables->notices},
        {"SigninAward", &m_tables->awards},
        {"ChargeActivityAward", &m_tables->extraCharges},
        {"30daysSignDebris", &m_tables->debrisTurn},
        {"VIPbonus", &m_tables->vipPrivileges},
        {"GameActivity", &m_tables->activities},
        {"MagicRobot", &m_tables->magicRobots},
        {"ReportBuff", &m_tables->reportBuffs},
        {"Achieve", &m_tables->achievements},
        {"WizardMatch", &m_tables->wizardMatches},
        {"WizardRankAward", &m_tables->wizardRanks},
        {"fresh_player_Tips", &m_tables->guide},
        {"ContinueAnswerBaseData", &m_tables->continueAnswers},
        {"HeroEvolutionValue", &m_tables->evolutionCoefficients},
        {"shenge", &m_tables->shengGe},
        {"EquipBaseData", &m_tables->equips},
        {"EquipCollocation", &m_tables->equipCollocations},
        {"EquipEnhance", &m_tables->equipEnhance},
        {"EquipEvolution", &m_tables->equipRefine},
        {"pkrobot", &m_tables->pkRobots},
        {"HeroLottery", &m_tables->lottery},
        {"PKScoreShop", &m_tables->scoreShop},
        {"EffectData", &m_tables->effects},
        {"GrowthPlan", &m_tables->growUp},
        {"GameSound", &m_tables->sounds},
        {"competitionhonur", &m_tables->competitionHonours},
        {"ZhanBuJiangLi", &m_tables->auguries},
        {"ReSetBuyTimes", &m_tables->resetPurchases},
        {"RoleTalk", &m_tables->roleTalks},
        {"SkipToMaterial", &m_tables->materialSources},
        {"SkipToSoul", &m_tables->soulSources},
        {"OpenNewFunction", &m_tables->openFunctions},
        {"money_product", &m_tables->moneyProducts},
        {"VIP", &m_tables->vips},
        {"BattleLvReward", &m_tables->chapterRewards},
        {"ItemBaseData", &m_tables->items},
        {"SkillEffectData", &m_tables->skillEffects},
        {"CrazyAdventureData", &m_tables->crazyAdventure},
        {"CrazyAdventureAddBuff", &m_tables->crazyAdventureBuffs},
        {"EveryDayTask", &m_tables->dailyTasks},
        {"EveryDayTaskBox", &m_tables->dailyBoxes},
        {"randomShop", &CGroceryShopData::getInstance()},
        {"Baoku", &m_tables->treasures},
        {"SevenDay", &m_tables->sevenDays},
        {"SevenDayAward", &m_tables->sevenDayAwards},
        {"monstergroup", &m_tables->monsterGroups},
        {"ActivityTypeIDData", &m_tables->activityTypes},
        {"ActivityInfoBasicData", &m_tables->battleValueActivities},
        {"TuJian", &m_tables->handbook},
        {"LimitActivity", &m_tables->limitActivities},
    };
}

// Resets what the tables keep about the player, such as the score shop's purchase counts, without
// reading the files again. A table that starts to keep such state has to be added here, or the
// marks of one player would still show for the next.
void CGameDataManager::clearPlayerMarks() {
    m_tables->achievements.clearPlayerMarks();
    m_tables->chapterRewards.clearPlayerMarks();
    m_tables->scoreShop.clearPkShopBuyTimes();
    m_tables->crazyAdventure.clearPlayerMarks();
    m_tables->plots.clearPlayerMarks();
    m_tables->sevenDays.clearPlayerMarks();
    m_tables->battleValueActivities.clearPlayerMarks();
    // Not part of m_tables, so it has to be reached through its own instance.
    CGroceryShopData::getInstance().clearPlayerMarks();
}

// Unlike the other row lookups, this returns a row that can be written to, although the method is
// const: the constness of a unique_ptr does not extend to what it points at. A change shows for
// everyone who holds the same row.
SHeroBaseData *CGameDataManager::GetBaseHeroData(int id) const {
    return m_tables->heroes.GetBaseHeroData(id);
}

const SHeroCollocationData *CGameDataManager::GetHeroCollocationByID(int heroId) const {
    return m_tables->heroCollocations.GetHeroCollocationByID(heroId);
}

const SHeroEnhanceData *CGameDataManager::GetHeroEnhanceDataByLvl(int level) const {
    return m_tables->heroEnhance.GetHeroEnhanceDataByLvl(level);
}

const SHeroEvolutionData *CGameDataManager::GetHeroEvolutionDataByUnion(int key) const {
    return m_tables->heroEvolution.GetHeroEvolutionDataByUnion(key);
}

const SEvolutionCoefficientData *CGameDataManager::GetEvolutionCoefficientData(int step) const {
    return m_tables->evolutionCoefficients.GetEvolutionCoefficientData(step);
}

int CGameDataManager::GetEvoLvlLimit() const {
    return m_tables->evolutionCoefficients.GetEvoLvlLimt();
}

const SHeroBreakData *CGameDataManager::GetBreakThroughDataById(int heroId) const {
    return m_tables->heroBreak.GetBreakThroughDataById(heroId);
}

const SHeroShengGeData *CGameDataManager::GetShengGeDataByLvl(int level) const {
    return m_tables->shengGe.GetShengGeDataByLvl(level);
}

// The row count serves as the highest level, which holds as long as the table has one row per
// level, starting at 1 and without gaps. Ten rows mean level 10.
int CGameDataManager::GetMaxShengGeLvl() const {
    return m_tables->shengGe.GetBaseDataNum();
}

const SHeroSoulSkipData *CGameDataManager::GetSkipHeroSoulDataBaseByID(int heroId) const {
    return m_tables->soulSources.GetSkipHeroSoulDataBaseByID(heroId);
}

const SHeroLotteryData *CGameDataManager::GetLotteryDataByType(int type) const {
    return m_tables->lottery.GetLotteryDataByType(type);
}

const STuJianPage *CGameDataManager::getTypeZiZHiHero(int type, int slot) const {
    return m_tables->handbook.getTypeZiZHiHero(type, slot);
}

const SKillBaseData *CGameDataManager::GetBaseSkillData(int id) const {
    return m_tables->skills.GetSkillBaseDataByID(id);
}

const SSkillEnhanceData *CGameDataManager::GetSkillEhanceDataByLvl(int level) const {
    return m_tables->skillEnhance.GetSkillEhanceDataByLvl(level);
}

const SSkillEffectData *CGameDataManager::GetSkillEffectByID(int id) const {
    return m_tables->skillEffects.GetSkillEffectDataByID(id);
}

const SEquipBaseData *CGameDataManager::GetEquipBaseData(int id) const {
    return m_tables->equips.GetEquipBaseByID(id);
}

const SEquipEhanceData *CGameDataManager::GetEquipEhanceDataByLvl(int level) const {
    return m_tables->equipEnhance.GetEquipEhanceDataByLvl(level);
}

int CGameDataManager::GetEquipEhanceLvlLimt() const {
    return m_tables->equipEnhance.GetEquipEhanceLvlLimt();
}

const SEquipRefineData *CGameDataManager::GetEquipRefineDataByRefineLvl(int level) const {
    return m_tables->equipRefine.GetEquipRefineDataByRefineLvl(level);
}

const SItemBaseData *CGameDataManager::GetItemBaseByID(int id) const {
    return m_tables->items.GetItemBaseByID(id);
}

const SMaterialSkipData *CGameDataManager::GetSkipMaterialBaseByID(int itemId) const {
    return m_tables->materialSources.GetSkipMaterialBaseByID(itemId);
}

const SMissionBaseData *CGameDataManager::GetBaseMissionData(int id) const {
    return m_tables->missions.GetBaseMissionData(id);
}

const SMissionBaseData *CGameDataManager::GetBaseMissionDataByIndex(int index) const {
    return m_tables->missions.GetMissionBaseByIndex(index);
}

int CGameDataManager::GetBaseMissionDataNum() const {
    return m_tables->missions.GetDataNum();
}

// The answer goes into the caller's vector, which is handed over with whatever it holds; pass an
// empty one if only this answer is wanted.
void CGameDataManager::GetPlotMissionIdVector(std::vector<int> &ids, int missionId) const {
    m_tables->missions.GetPlotMissionIdVector(ids, missionId);
}

// Same pattern, but the elite missions come from the chapters table and not from missions. The two
// final mission ids below are taken from the chapters as well.
void CGameDataManager::GetEliteMissionIdVector(std::vector<int> &ids, int eliteMissionId) const {
    m_tables->chapters.GetEliteMissionIdVector(ids, eliteMissionId);
}

int CGameDataManager::GetFinalMissionId() const {
    return m_tables->chapters.GetFinalMissionId();
}

int CGameDataManager::GetFinalEliterMissionId() const {
    return m_tables->chapters.GetFinalEliterMissionId();
}

const SMonsterBaseData *CGameDataManager::GetBaseMonsterData(int id) const {
    return m_tables->monsters.GetMonsterBaseByID(id);
}

const SMonsterGroupData *CGameDataManager::GetMonsterGroup(int id) const {
    return m_tables->monsterGroups.GetMonsterGroup(id);
}

const SChapterBaseData *CGameDataManager::GetBaseChapterData(int id) const {
    return m_tables->chapters.GetBaseChapterData(id);
}

// Four lookups reach the chapters: by id above, by position here, and below by elite mission and
// by big id. All of these are plain ints, so the compiler does not notice a mix-up.
const SChapterBaseData *CGameDataManager::GetBaseChapterDataByIndex(int index) const {
    return m_tables->chapters.GetChapterBaseByIndex(index);
}

const SChapterBaseData *CGameDataManager::GetChapterBaseByEliteMissionID(int missionId) const {
    return m_tables->chapters.GetChapterBaseByEliteMissionID(missionId);
}

const SChapterBaseData *CGameDataManager::GetEndChapterBaseByBigID(int bigId) const {
    return m_tables->chapters.GetEndChapterBaseByBigID(bigId);
}

const SPlotBaseData *CGameDataManager::GetBasePlotData(int key) const {
    return m_tables->plots.GetBasePlotData(key);
}

const SCrazyAdventureAddBuffData *CGameDataManager::GetCrazyAddBuffDataByID(int id) const {
    return m_tables->crazyAdventureBuffs.getCrazyAdventureAddBuffData(id);
}

const SMyseriousTreasureBaseData *CGameDataManager::GetMyseriousTreasureBaseData(int index) const {
    return m_tables->treasures.GetMyseriousTreasureBaseData(index);
}

const SPlayerBaseData *CGameDataManager::GetPlayerBaseByLvl(int level) const {
    return m_tables->playerLevels.GetPlayerBaseByLvl(level);
}

// Like GetMaxShengGeLvl, this takes the number of rows for the top level. Appending a row to the
// data raises the cap without a change in code, and a row lost in the middle lowers it.
int CGameDataManager::GetMaxPlayerLvl() const {
    return m_tables->playerLevels.GetBaseDataNum();
}

const SEnlargeBagData *CGameDataManager::GetEnlargeBagBaseByTimes(int times) const {
    return m_tables->bag.GetEnlargeBagBaseByTimes(times);
}

int CGameDataManager::GetLageBagDataNum() const {
    return m_tables->bag.GetDataNum();
}

// The kind is unsigned, so a negative int passed in turns into a huge number instead of staying
// below zero.
const SResetPurchaseData *CGameDataManager::getRestTimeBaseData(unsigned int kind) const {
    return m_tables->resetPurchases.getResetTimesBaseData(kind);
}

int CGameDataManager::getVipResetTimes(unsigned int kind) const {
    return m_tables->resetPurchases.getVipResetTimes(kind);
}

const char *CGameDataManager::GetRandRoleNameBase() const {
    return m_tables->roleNames.GetRoleNameBase();
}

const SRoleTalkData *CGameDataManager::GetRoleTalkByGenderAndLvl(int gender, int level) const {
    return m_tables->roleTalks.GetRoleTalkByGenderAndLvl(gender, level);
}

// A step is 16 bits wide: a larger int is cut to its low bits on the way in, so 65537 arrives as
// step 1.
const SFreshmanGuide *CGameDataManager::GetGuideInfoData(std::uint16_t step) const {
    return m_tables->guide.GetGuideInfoData(step);
}

const SFunctionOpen *CGameDataManager::GetOpenFunctionBaseByLvl(int level) const {
    return m_tables->openFunctions.GetOpenFunctionBaseByLvl(level);
}

const SEveryDayTaskData *CGameDataManager::GetEveryDayTaskBaseDataByID(int id) const {
    return m_tables->dailyTasks.GetEveryDayTaskBaseDataByID(id);
}

int CGameDataManager::GetEveryDayTaskBaseDataIDByType(int type) const {
    return m_tables->dailyTasks.GetEveryDayTaskBaseDataIDByType(type);
}

// Two numbers pick one reward: the box first, then the reward within it. Swapped arguments compile
// as well.
const SRewardItem *CGameDataManager::GetDailyBoxData(int box, int reward) const {
    return m_tables->dailyBoxes.GetDailyBoxData(box, reward);
}

const SVipBaseData *CGameDataManager::GetVipBaseDataByVipLvl(int level) const {
    return m_tables->vips.GetVipBaseDataByVipLvl(level);
}

const SVipPrivilegeData *CGameDataManager::GetVipPrivilegeDataByVipLvl(int level) const {
    return m_tables->vipPrivileges.GetVipPrivilegeDataByVipLvl(level);
}

int CGameDataManager::GetMaxVipLvl() const {
    return m_tables->vips.GetMaxVipLvl();
}

// Despite the VIP level in the argument, this reads the money products and not the VIP tables, as
// does the cost by times below.
int CGameDataManager::GetTotalTimesByVipLvl(int level) const {
    return m_tables->moneyProducts.GetTotalTimesByVipLvl(level);
}

int CGameDataManager::GetCostDiamondNumByTimes(int times) const {
    return m_tables->moneyProducts.GetCostDiamondNumByTimes(times);
}

const SShopRechargeBaseData *CGameDataManager::GetShopRechargeDataIndex(int index) const {
    return m_tables->recharges.GetShopRechargeDataByIndex(index);
}

int CGameDataManager::GetShopRechargeDataNum() const {
    return m_tables->recharges.GetDataNum();
}

// The chosen type is stored in the score shop's table and not with the caller, so there is one for
// the whole program, and setting it for one view sets it for the others too.
void CGameDataManager::setShopType(int type) {
    m_tables->scoreShop.setShopType(type);
}

int CGameDataManager::getShopType() const {
    return m_tables->scoreShop.getShopBaseType();
}

int CGameDataManager::getShopBaseID() const {
    return m_tables->scoreShop.getShopBaseID();
}

int CGameDataManager::getPkShopDataNum() const {
    return m_tables->scoreShop.getPkShopDataNum();
}

const SPkScoreShopData *CGameDataManager::GetPkShopData(int position) const {
    return m_tables->scoreShop.GetPkShopDataByID(position);
}

// Takes a position, as GetPkShopData does, whereas setPkShopBuyTime below takes the id of the
// goods; the two numbers are not interchangeable.
bool CGameDataManager::IsShopCanBuy(int position) const {
    return m_tables->scoreShop.IsShopCanBuy(position);
}

void CGameDataManager::setPkShopBuyTime(int goodsId, int count) {
    m_tables->scoreShop.setPkShopBuyTime(goodsId, count);
}

void CGameDataManager::clearPkShopBuyTimes() {
    m_tables->scoreShop.clearPkShopBuyTimes();
}

const SPkRobootData *CGameDataManager::GetPkRobootData(int id) const {
    return m_tables->pkRobots.GetPkRobootDataByID(id);
}

const SCompetitionHonurData *CGameDataManager::GetCompetitionHonurData(int id) const {
    return m_tables->competitionHonours.GetCompetitionHonurDataByID(id);
}

int CGameDataManager::getCompetitionHonurDataNum() const {
    return m_tables->competitionHonours.GetDataNum();
}

const SAllianceLvlData *CGameDataManager::GetAllianceLvlData(int level) const {
    return m_tables->allianceLevels.GetAllianceLvlData(level);
}

// GetAllianceLvlData counts from 1, so this row count is also the last level that it can find.
int CGameDataManager::GetMaxAllianceLvl() const {
    return m_tables->allianceLevels.GetDataNum();
}

// The caller builds the key: 200 points at alliance level 7 make 200 * 65536 + 7 = 13107207. The
// table answers with the last row whose key is not above that, so a level without a row of its own
// uses the nearest lower one. Null comes back if the key lies below the first row's.
const SAllianceJiFenData *CGameDataManager::GetAllianceJiFenData(int key) const {
    return m_tables->allianceBoxes.GetAllianceJiFenData(key);
}

const SMagicRobotData *CGameDataManager::GetMagicRobotData(int id) const {
    return m_tables->magicRobots.GetMagicRobotDataByID(id);
}

int CGameDataManager::GetMagicRobotNum() const {
    return m_tables->magicRobots.GetDataNum();
}

const SWizardMatchData *CGameDataManager::GetWizardBaseItem(int playerLevel) const {
    return m_tables->wizardMatches.getWizardMatchBase(playerLevel);
}

const SWizardRankBaseData *CGameDataManager::GetWizardRankBaseItem(int index) const {
    return m_tables->wizardRanks.getWizardRankBase(index);
}

int CGameDataManager::GetWizardRankNum() const {
    return m_tables->wizardRanks.GetWizardRankNum();
}

const ActivityItem *CGameDataManager::GetGameActivity(int id) const {
    return m_tables->activities.getGameActivity(id);
}

const SLimitActivityData *CGameDataManager::GetLimitBaseData(int id) const {
    return m_tables->limitActivities.GetLimitBaseData(id);
}

int CGameDataManager::GetLimitTypeByID(int id) const {
    return m_tables->limitActivities.GetLimitTypeByID(id);
}

const SSevenDayCarnivalData *CGameDataManager::GetSevenDayBaseData(int id) const {
    return m_tables->sevenDays.GetSevenDayBaseData(id);
}

int CGameDataManager::GetSevenDayBaseDataNum() const {
    return m_tables->sevenDays.GetSevenDayBaseDataNum();
}

int CGameDataManager::GetSevenDayFinishReward() const {
    return m_tables->sevenDays.GetSevenDayFinishReward();
}

// Takes a row and not the id that GetSevenDayBaseData wants. The flag is player state inside a
// shared table, one of those that clearPlayerMarks resets.
void CGameDataManager::SetSevenDayBaseDataRewardFlag(int row, bool isReceived) {
    m_tables->sevenDays.SetRewardFlag(row, isReceived);
}

const SSevenDayAwardData *CGameDataManager::GetSevenDayAllAwardData(int id) const {
    return m_tables->sevenDayAwards.GetSevenDayAllAwardData(id);
}

int CGameDataManager::GetSevenDayMaxLevel() const {
    return m_tables->sevenDayAwards.GetMaxLevel();
}

// A month above 12 gives null even if the table has more rows. January is 1.
const S30DaysDebrisData *CGameDataManager::Get30DaysDebrisByMonth(int month) const {
    return m_tables->debrisTurn.Get30DaysDebrisByMonth(month);
}

const SGrowUpData *CGameDataManager::GetGrowUpData(int id) const {
    return m_tables->growUp.GetGrowUpDataByID(id);
}

int CGameDataManager::GetGrowUpDataNum() const {
    return m_tables->growUp.GetDataNum();
}

bool CGameDataManager::IsGrowUpOver() const {
    return m_tables->growUp.IsGrowUpOver();
}

bool CGameDataManager::IsCanReceiveGrowUp() const {
    return m_tables->growUp.IsCanReceiveGrowUp();
}

// Kind 2 asks for the reward rows; any other number, 0 and negative ones included, falls through
// to the finished ones. So kind 1 with row 3 is the same as GetBattleValueFinishedInfo(3).
const SActivityBasicData *CGameDataManager::GetBattleValueActivityInfo(int kind, int row) const {
    constexpr int kRewards = 2;
    return kind == kRewards ? GetBattleValueRewardInfo(row) : GetBattleValueFinishedInfo(row);
}

// Two tables are joined here: activityTypes turns the row into an activity id, and
// battleValueActivities then looks that id up. Whatever the first step returns goes straight into
// the second, so both tables have to agree on their ids.
const SActivityBasicData *CGameDataManager::GetBattleValueRewardInfo(int row) const {
    return m_tables->battleValueActivities.getActivityBasicData(m_tables->activityTypes.getValueRewardID(row));
}

// The same join over the other list of ids, so a row number means something else here than in
// GetBattleValueRewardInfo.
const SActivityBasicData *CGameDataManager::GetBattleValueFinishedInfo(int row) const {
    return m_tables->battleValueActivities.getActivityBasicData(m_tables->activityTypes.getValueFineshedID(row));
}

int CGameDataManager::GetBattleValueRewardItemNum() const {
    return m_tables->activityTypes.getRewardItemNum();
}

int CGameDataManager::GetBattleValueFinishedItemNum() const {
    return m_tables->activityTypes.getFineshedItemNum();
}

// Takes an activity id and not a row number. This method can only set the flag, as it passes a
// fixed true; resetting is left to clearPlayerMarks, which clears the marks of the whole table.
void CGameDataManager::SetBattleValueFinishedAwardFlag(int activityId) {
    m_tables->battleValueActivities.SetBattleValueFinishedAwardFlag(activityId, true);
}

bool CGameDataManager::IsExistBattleValueActivityRedFlag() const {
    return m_tables->battleValueActivities.IsExistBattleValueActivityRedFlag();
}

// Gives out the live table for writing, so changes made through it reach all other users. Keep the
// result as a reference, since plain auto would ask for a copy.
CAchieveBaseDataList &CGameDataManager::GetAchieveBaseDataList() {
    return m_tables->achievements;
}

const CAwardBaseData &CGameDataManager::GetAwardBaseData() const {
    return m_tables->awards;
}

const CChargeExtraBaseData &CGameDataManager::GetChargeExtraBaseData() const {
    return m_tables->extraCharges;
}

const SWorldNoticeData *CGameDataManager::GetNoticeBaseByType(int type) const {
    return m_tables->worldNotices.GetNoticeBaseByType(type);
}

const SNoticeData *CGameDataManager::GetNoticeDataIndex(int index) const {
    return m_tables->notices.GetNoticeData(index);
}

int CGameDataManager::GetNoticeDataLine() const {
    return m_tables->notices.GetNoticeDataLine();
}

// Returns the one list by reference. It is empty until InitAllData has run, and the reference
// stays valid because the manager is never destroyed.
const std::vector<std::string> &CGameDataManager::GetSensitiveWord() const {
    return m_tables->sensitiveWords;
}

const strSoundBaseData *CGameDataManager::GetSoundBaseDataByMap(unsigned int id) const {
    return m_tables->sounds.GetSoundBaseDataByMap(id);
}

// Goes by position in the table, where GetSoundBaseDataByMap above takes the sound's id.
// GetSoundBaseDataNum belongs with this one.
const strSoundBaseData *CGameDataManager::GetSoundBaseDataByArray(unsigned int index) const {
    return m_tables->sounds.getSoundByArray(index);
}

int CGameDataManager::GetSoundBaseDataNum() const {
    return m_tables->sounds.GetSoundBaseDataNum();
}

CEffectAnimationData &CGameDataManager::GetEffectData() {
    return m_tables->effects;
}

// A shortcut for callers that need nothing else of the effects table. This method neither retains
// nor releases the armature, so its ownership is as createEffectArmature leaves it.
orvel2d::extension::CCArmature *CGameDataManager::createAnimationByID(int effect, const orvel2d::CCPoint &position,
                                                                      int loop, float scale, int movement) {
    return m_tables->effects.createEffectArmature(effect, position, loop, scale, movement);
}

} // namespace Dunmarrow
