// All tables of the package: asked for every row of their sources, and damaged in every way.
#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/Tables/AllianceTables.h"
#include "Classes/Data/Tables/AwardTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Data/Tables/HandbookTable.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/ItemTable.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/NoticeTables.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/RobotTables.h"
#include "Classes/Data/Tables/SevenDayTables.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Data/Tables/SoundTable.h"
#include "Classes/Data/Tables/StoryTable.h"
#include "Classes/Data/Tables/TaskTables.h"
#include "Classes/Data/Tables/TreasureTable.h"
#include "Classes/Data/Tables/WhereToGetTables.h"
#include "Classes/Data/Tables/WizardTables.h"
#include "Classes/Game/SearchPaths.h"
#include "engine/files/CCFileUtils.h"
#include "tests/data/TableSource.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

#include <fstream>
#include <ranges>
#include <sstream>
#include <thread>

using namespace Dunmarrow;
using testing::Each;
using testing::IsEmpty;
using testing::Not;

namespace {

CGameDataManager &game() {
    return CGameDataManager::getInstance();
}

// The tables as the loading thread fills them, once for all tests here.
class PackageTables : public testing::Test {
protected:
    // The order matters: the paths come first, because the tables are read from files; the log is
    // opened before the thread starts, so that it catches what loading says; and the thread is
    // joined at once, so that the tests see only finished tables.
    static void SetUpTestSuite() {
        initializePaths();
        LogLines log;
        // The counter is global to the process and may already hold the loads of other tests, so
        // only the difference is kept.
        const int before = g_iLoadedTableNum;
        std::thread([] { game().InitAllData(); }).join();
        s_log = log.take();
        s_loaded = g_iLoadedTableNum - before;
    }
    // Drops the shared file utilities, so a later suite starts with a fresh object.
    static void TearDownTestSuite() { orvel2d::CCFileUtils::purgeFileUtils(); }

    // What loading logged and how many tables it counted, kept for LoadWholeOnTheirThread. They
    // are static because the set-up runs before there is a test object.
    static inline std::vector<std::string> s_log;
    static inline int s_loaded = 0;
};

template <class... Values>
std::string shown(const Values &...values) {
    // A '|' follows every value, the last included, so shown(7, "x") gives "7|x|". Numbers pass
    // through a stream with its default format, at most six significant digits, so 0.05f reads
    // 0.05 and can equal the text of a source.
    std::ostringstream text;
    const auto show = [&](const auto &value) {
        // A null text is shown as "0", since a null pointer must not be streamed. The choice is
        // made at compile time, because the expression with "0" wouldn't compile for a number.
        if constexpr (std::is_convertible_v<decltype(value), const char *>)
            text << (value ? value : "0") << '|';
        else
            text << value << '|';
    };
    (show(values), ...);
    return text.str();
}

// One way of asking the tables: columns of a source row, and the call that should give the same
// values. Both sides become text and are compared as a whole, so the columns and the values must
// stand in the same order. A file may have several cases, such as one for a getter by id and one
// for a getter by position.
struct Case {
    const char *file;
    // Names separated by blanks, so "id name" stands for two cells.
    const char *columns; // that are compared
    // Gets the whole source row, because the key for the getter is worked out from its cells or
    // its place. A miss gives "nothing found", which can't equal the wanted text, as that ends in
    // '|'.
    std::function<std::string(const Source &)> loaded;
};

// The row that a getter finds, `it`, and what it shows of the columns named.
#define FOUND(GETTER, ...)                                                                                             \
    [](const Source &row) {                                                                                            \
        const auto *it = GETTER;                                                                                       \
        return it ? shown(__VA_ARGS__) : "nothing found";                                                              \
    }

// Where a table is reached through the one made last, which may be that of another test.
template <class Table>
Table &tableOf(const std::string &file) {
    // Held in a variable, so that the iterator from find stays valid while it is read. The file
    // must be one of the listed names, since the result is used directly, and Table must be the
    // class of that table, since static_cast doesn't check it.
    const auto tables = game().tables();
    return static_cast<Table &>(*std::ranges::find(tables, file, &std::pair<std::string, CProperty *>::first)->second);
}

// Turns a row's place, counted from 1, into the position that the table works with: nine rows to a
// floor, in three groups of three. Place 14 gives floor 13 / 9 + 1 = 2, group 13 / 3 % 3 + 1 = 2
// and index 13 % 3 = 1. The setters change the shared table and must come before the getter, which
// depends on them.
const SCrazyAdventureData *adventureAt(int place) {
    auto &adventure = tableOf<CCrazyAdventureData>("CrazyAdventureData");
    adventure.setFloorHeight((place - 1) / 9 + 1);
    adventure.setGuangKaID((place - 1) / 3 % 3 + 1);
    return adventure.getNowAdventureData((place - 1) % 3);
}

// One of the two lists is shorter: 0.
int battleValueActivity(int list, int place) {
    // List 2 is compared with the column rewardId and list 1 with finishedId. A place past the end
    // of its list finds no activity, and 0 stands for that in the comparison.
    const SActivityBasicData *activity = game().GetBattleValueActivityInfo(list, place);
    return activity ? activity->id : 0;
}

// Getters that count from 0 take row.place - 1. Some keys are packed from several cells: points 3
// and level 2 make 3 * 65536 + 2 = 196610, race 2 and step 5 make 204, and mission 10305 with kind
// 1 and step 2 makes 1030512. SkipToSoul asks with the line plus 3, so an id further along the
// line has to find it too. PKScoreShop sets the shop type before asking, because its getter takes
// the id less the base of that shop; ids from 300 up share type 3.
const Case kCases[] = {
    {"30daysSignDebris", "hero count", FOUND(game().Get30DaysDebrisByMonth(row.place), it->debrisId, it->count)},
    {"Achieve", "id icon target",
     FOUND(game().GetAchieveBaseDataList().GetAchieveIdx(row["id"]), it->id, it->icon, it->target)},
    {"ActivityTypeIDData", "rewardId", [](const Source &row) { return shown(battleValueActivity(2, row["id"])); }},
    {"ActivityTypeIDData", "finishedId", [](const Source &row) { return shown(battleValueActivity(1, row["id"])); }},
    {"AllianceJiFen", "points level",
     FOUND(game().GetAllianceJiFenData(row["points"] * 65536 + row["level"]), it->points, it->level)},
    {"AllianceLVL", "level exp donationsPerDay",
     FOUND(game().GetAllianceLvlData(row["level"]), it->level, it->exp, it->donationsPerDay)},
    {"AllianceShop", "id price",
     FOUND(&game().GetAllianceLvlData(row["level"])->goods.at(row.place - 1), it->id, it->price)},
    {"Baoku", "name mission", FOUND(game().GetMyseriousTreasureBaseData(row.place - 1), it->name, it->missionId)},
    {"BattleLvReward", "chapter stars",
     FOUND(tableOf<CBattleLvRewardData>("BattleLvReward").getBattleLvRewardBase(row.place), it->chapter, it->stars)},
    {"ChapterData", "id name eliteMission",
     FOUND(game().GetBaseChapterData(row["id"]), it->id, it->name, it->eliteMission)},
    {"ChapterData", "id", FOUND(game().GetBaseChapterDataByIndex(row.place - 1), it->id)},
    {"ChapterData", "id", FOUND(game().GetChapterBaseByEliteMissionID(row["eliteMission"]), it->id)},
    {"CrazyAdventureAddBuff", "id", FOUND(game().GetCrazyAddBuffDataByID(row["id"]), it->id)},
    {"CrazyAdventureData", "mission reputation", FOUND(adventureAt(row.place), it->missionId, it->reputation)},
    {"EquipBaseData", "id name refineLimit growth souls",
     FOUND(game().GetEquipBaseData(row["id"]), it->id, it->name, it->refineLimit, it->growth, it->composeCount)},
    {"EquipCollocation", "id text4", FOUND(game().GetEquipBaseData(row["pieces"])->set, it->id, it->fullBonus.text)},
    {"EquipEnhance", "level", FOUND(game().GetEquipEhanceDataByLvl(row["level"]), it->level)},
    {"EquipEvolution", "level", FOUND(game().GetEquipRefineDataByRefineLvl(row["level"]), it->level)},
    {"EveryDayTask", "id name activityPoints",
     FOUND(game().GetEveryDayTaskBaseDataByID(row["id"]), it->id, it->name, it->activityPoints)},
    {"GameActivity", "id name dailyChallenges",
     FOUND(game().GetGameActivity(row["id"]), it->id, it->name, it->dailyChallenges)},
    {"GameSound", "id ios loops", FOUND(game().GetSoundBaseDataByMap(row["id"]), it->id, it->file, it->loop)},
    {"GameSound", "id", FOUND(game().GetSoundBaseDataByArray(row.place - 1), it->id)},
    {"GrowthPlan", "id diamonds", FOUND(game().GetGrowUpData(row["id"]), it->id, it->amount)},
    {"HeroBaseData", "id description levelLimit critical sound raised",
     FOUND(game().GetBaseHeroData(row["id"]), it->id, it->description, it->levelLimit, it->criticalRate, it->soundId,
           it->raiseTargetId)},
    {"HeroBreak", "id next souls",
     FOUND(game().GetBreakThroughDataById(row["id"]), it->heroId, it->nextHeroId, it->fragmentCost)},
    {"HeroCollocation", "line count name1",
     FOUND(game().GetHeroCollocationByID(row["line"]), it->lineId, it->entryCount, it->entries[0].name)},
    {"HeroEvolutionMaterial", "race step gold",
     FOUND(game().GetHeroEvolutionDataByUnion(row["race"] * 100 + row["step"] - 1), it->race, it->step, it->goldCost)},
    {"HeroEvolutionValue", "step critical heroLevel",
     FOUND(game().GetEvolutionCoefficientData(row["step"]), it->step, it->criticalRate, it->heroLevel)},
    {"HeroLottery", "type diamonds freeTimes",
     FOUND(game().GetLotteryDataByType(row["type"]), it->type, it->diamonds, it->freeTimes)},
    {"ItemBaseData", "id name value", FOUND(game().GetItemBaseByID(row["id"]), it->id, it->name, it->useValue)},
    {"LimitActivity", "id text canGo", FOUND(game().GetLimitBaseData(row["id"]), it->id, it->text, it->canGo)},
    {"MagicRobot", "id name battleValue",
     FOUND(game().GetMagicRobotData(row["id"]), it->id, it->name, it->battleValue)},
    {"MissionBaseData", "id name waves rewards",
     FOUND(game().GetBaseMissionData(row["id"]), it->id, it->name, it->waveCount, it->rewardCount)},
    {"MissionBaseData", "id", FOUND(game().GetBaseMissionDataByIndex(row.place - 1), it->id)},
    {"MonsterBaseData", "id name critical",
     FOUND(game().GetBaseMonsterData(row["id"]), it->id, it->name, it->criticalRate)},
    {"OpenNewFunction", "level name pointerY",
     FOUND(game().GetOpenFunctionBaseByLvl(row["level"]), it->level, it->name, it->pointerY)},
    {"PKScoreShop", "id limit",
     FOUND((game().setShopType(std::min(row["id"] / 100, 3)), game().GetPkShopData(row["id"] - game().getShopBaseID())),
           it->id, it->limit)},
    {"PlayerBag", "times equipSlots", FOUND(game().GetEnlargeBagBaseByTimes(row["times"]), it->times, it->equipSlots)},
    {"PlayerBaseData", "level exp giftStamina",
     FOUND(game().GetPlayerBaseByLvl(row["level"]), it->level, it->exp, it->giftStamina)},
    {"ReSetBuyTimes", "kind", FOUND(game().getRestTimeBaseData(row["kind"]), it->kind)},
    {"SevenDay", "id text canGo", FOUND(game().GetSevenDayBaseData(row["id"]), it->id, it->text, it->canGo)},
    {"SevenDayAward", "level", FOUND(game().GetSevenDayAllAwardData(row["level"]), it->level)},
    {"ShopRecharge", "id money", FOUND(game().GetShopRechargeDataIndex(row.place - 1), it->id, it->money)},
    {"SkillBaseData", "id name kind hits buffTarget",
     FOUND(game().GetBaseSkillData(row["id"]), it->id, it->name, it->kindText, it->hitCount, it->secondTarget)},
    {"SkillEffectData", "id flight sound",
     FOUND(game().GetSkillEffectByID(row["id"]), it->id, it->flight, it->soundId)},
    {"SkillEnhance", "level", FOUND(game().GetSkillEhanceDataByLvl(row["level"]), it->level)},
    {"SkipToMaterial", "item", FOUND(game().GetSkipMaterialBaseByID(row["item"]), it->itemId)},
    {"SkipToSoul", "line text", FOUND(game().GetSkipHeroSoulDataBaseByID(row["line"] + 3), it->lineId, it->text)},
    {"TuJian", "heroes", FOUND(game().getTypeZiZHiHero(row["race"], 14 - row["aptitude"]), it->heroes[0])},
    {"VIP", "level threshold giftCount",
     FOUND(game().GetVipBaseDataByVipLvl(row["level"]), it->level, it->threshold, it->giftCount)},
    {"VIPbonus", "auguryMinutes", FOUND(game().GetVipPrivilegeDataByVipLvl(row.place - 1), it->auguryMinutes)},
    {"WizardMatch", "id mission", FOUND(game().GetWizardBaseItem(row["lowestLevel"]), it->id, it->mission)},
    {"WizardRankAward", "rankFrom rankTo",
     FOUND(game().GetWizardRankBaseItem(row.place - 1), it->rankFrom, it->rankTo)},
    {"WorldNotice", "type text2", FOUND(game().GetNoticeBaseByType(row["type"]), it->type, it->segments[1].text)},
    {"competitionhonur", "id honour", FOUND(game().GetCompetitionHonurData(row["id"]), it->id, it->honour)},
    {"fresh_player_Tips", "id text trigger", FOUND(game().GetGuideInfoData(row["id"]), it->id, it->text, it->trigger)},
    {"gonggao", "number title", FOUND(game().GetNoticeDataIndex(row.place - 1), it->number, it->text)},
    {"money_product", "diamonds",
     [](const Source &row) { return shown(game().GetCostDiamondNumByTimes(row["times"])); }},
    {"monstergroup", "id", FOUND(game().GetMonsterGroup(row["id"]), it->id)},
    {"pkrobot", "id", FOUND(game().GetPkRobootData(row["id"]), it->id)},
    {"plot", "kind lines text1",
     FOUND(game().GetBasePlotData(row["mission"] * 100 + row["kind"] * 10 + row["step"]), it->kind, it->lines.size(),
           it->lines[0].text)},
    {"randomShop", "id price",
     FOUND(CGroceryShopData::getInstance().GetGroceryShopDataByID(row["id"]), it->id, it->price)},
    {"shenge", "level itemsPerPoint", FOUND(game().GetShengGeDataByLvl(row["level"]), it->level, it->costPerPoint)},
};

} // namespace

TEST_F(PackageTables, LoadWholeOnTheirThread) {
    EXPECT_EQ(s_loaded, 70);
    EXPECT_EQ(g_iTableTotalNum, 63);
    // A line without TIPS, such as the error of a single table, fails the test. No lines at all
    // would pass.
    EXPECT_THAT(s_log, Each(testing::HasSubstr("TIPS")));
    // Each table must hold as many rows as its source, so rows lost on loading show up here under
    // the table's name.
    for (const auto &[name, table] : game().tables()) {
        EXPECT_EQ(table->loadState(), CProperty::LoadState::Loaded) << name;
        EXPECT_EQ(table->GetBaseDataNum(), readSource(name).size()) << name;
    }
    EXPECT_THAT(game().GetSensitiveWord(), Not(IsEmpty()));
}

TEST_F(PackageTables, AnswerForEveryRowOfTheirSources) {
    // Goes through every source row and not a sample. EXPECT lets it go on after a difference, so
    // one run names all the rows that differ.
    for (const Case &table : kCases) {
        for (const Source &row : readSource(table.file)) {
            // Built the way shown() builds its text: cells 5 and 12 under "id icon" make "5|12|".
            std::string wanted;
            std::istringstream columns(table.columns);
            for (std::string column; columns >> column;)
                wanted += row.text(column) + '|';
            EXPECT_EQ(table.loaded(row), wanted) << row.line;
        }
    }
}

TEST_F(PackageTables, LetHeroesKnowTheirLineAndPartners) {
    // Any id of a line leads to the whole line: 10504 with 1 gives 10501, and 10501 with 6 gives
    // 10506. An id that has no line, or a number past the line's end, gives null.
    EXPECT_EQ(getHeroBaseDataOfLine(10504, 1)->id, 10501);
    EXPECT_EQ(getHeroBaseDataOfLine(10501, 6)->id, 10506);
    EXPECT_FALSE(getHeroBaseDataOfLine(5, 1));
    EXPECT_FALSE(getHeroBaseDataOfLine(10501, 90));

    // Asked for with 10103 but stored under 10101, so a hero's later forms share the entry of the
    // line.
    const SHeroCollocationData *partners = game().GetHeroCollocationByID(10103);
    ASSERT_TRUE(partners);
    EXPECT_EQ(partners->lineId, 10101);
    const SHeroCollocationItem &sameRiver = partners->entries[0];
    EXPECT_EQ(sameRiver.partnerCount, 2);
    EXPECT_TRUE(sameRiver.IsHeroInCollocation(10405)) << "any form of the partner";
    EXPECT_FALSE(sameRiver.IsHeroInCollocation(10501));
    EXPECT_FALSE(sameRiver.IsHeroInCollocation(5));
    EXPECT_FALSE(partners->entries[2].IsHeroInCollocation(1022)) << "that is a piece of equipment";

    EXPECT_EQ(game().GetBaseHeroData(10101)->GetBaseSkillData(0)->id, 11);
    // A hero's skill slots run from 0 to 3, so 4 is the first one past them.
    EXPECT_FALSE(game().GetBaseHeroData(10101)->GetBaseSkillData(4));
}

// A call that finds nothing, and what it leaves in the log.
#define MISS(CALL, ...)                                                                                                \
    {                                                                                                                  \
        #CALL, [] { return !(game().CALL); }, {                                                                        \
            __VA_ARGS__                                                                                                \
        }                                                                                                              \
    }

// MISS makes three things of a call: its text, a function that is true when the call finds
// nothing, and the log lines that it should leave. A case without lines demands silence, so a
// message on a quiet miss fails as well.
TEST_F(PackageTables, SayWhatTheyMiss) {
    const struct {
        const char *call;
        // A plain function pointer is enough, because the lambdas reach the tables through game()
        // and capture nothing. MISS negates the call as a whole, so the cases that end in `!= 1`
        // come out true when the first row is returned.
        bool (*misses)();
        // In the order of logging and without their common prefix. They are compared word for
        // word, the numbers in them included, so a change to a message must be followed here.
        std::vector<std::string> lines;
    } cases[] = {
        MISS(GetBaseHeroData(0)),
        MISS(GetHeroCollocationByID(0)),
        MISS(GetHeroEnhanceDataByLvl(0)),
        MISS(GetHeroEvolutionDataByUnion(0)),
        MISS(GetEvolutionCoefficientData(0), "ASSERT: {GetEvolutionCoefficientData, 133}"),
        MISS(GetBreakThroughDataById(0)),
        MISS(GetShengGeDataByLvl(0)),
        MISS(GetSkipHeroSoulDataBaseByID(5), "ASSERT: {GetSkipHeroSoulDataBaseByID, 97}"),
        MISS(GetLotteryDataByType(4), "ASSERT: {GetLotteryDataByType, 47}"),
        MISS(getTypeZiZHiHero(4, 0)),
        MISS(GetBaseSkillData(5), "ERROR: [5] {GetSkillBaseDataByID, 133}"),
        MISS(GetSkillEhanceDataByLvl(0), "ASSERT: {GetSkillEhanceDataByLvl, 174}"),
        MISS(GetSkillEffectByID(0), "ASSERT: {GetSkillEffectDataByID, 60}"),
        MISS(GetEquipBaseData(0), "ERROR: [0] {GetEquipBaseByID, 95}"),
        MISS(GetEquipEhanceDataByLvl(0), "ASSERT: {GetEquipEhanceDataByLvl, 153}",
             "ASSERT: {GetEquipEhanceDataByLvl, 159}"),
        MISS(GetEquipRefineDataByRefineLvl(0), "ASSERT: {GetEquipRefineDataByRefineLvl, 193}"),
        MISS(GetItemBaseByID(0), "ERROR: [0] {GetItemBaseByID, 53}"),
        MISS(GetSkipMaterialBaseByID(0), "ASSERT: {GetSkipMaterialBaseByID, 46}"),
        MISS(GetBaseMissionData(0)),
        MISS(GetBaseMissionDataByIndex(-1), "ASSERT: {GetMissionBaseByIndex, 125}"),
        MISS(GetBaseMonsterData(0), "ERROR: [0] {GetMonsterBaseByID, 155}"),
        MISS(GetMonsterGroup(0)),
        MISS(GetBaseChapterData(0)),
        MISS(GetBaseChapterDataByIndex(-1)),
        MISS(GetChapterBaseByEliteMissionID(1)),
        MISS(GetEndChapterBaseByBigID(0), "ASSERT: {GetEndChapterBaseByBigID, 115}"),
        MISS(GetBasePlotData(0)),
        MISS(GetCrazyAddBuffDataByID(0), "ASSERT: {getCrazyAdventureAddBuffData, 241}"),
        MISS(GetMyseriousTreasureBaseData(5)),
        MISS(getRestTimeBaseData(0), "ASSERT: {getResetTimesBaseData, 57}"),
        MISS(GetGuideInfoData(0)),
        MISS(GetOpenFunctionBaseByLvl(0)),
        MISS(GetEveryDayTaskBaseDataByID(0), "ASSERT: {GetEveryDayTaskBaseDataByID, 115}"),
        MISS(GetEveryDayTaskBaseDataIDByType(16)),
        MISS(GetDailyBoxData(3, 0)),
        MISS(GetVipBaseDataByVipLvl(0)),
        MISS(GetVipPrivilegeDataByVipLvl(-1)),
        MISS(GetTotalTimesByVipLvl(-1)),
        MISS(GetCostDiamondNumByTimes(0)),
        MISS(GetPkShopData(5000), "ASSERT: {GetPkShopDataByID, 98}"),
        MISS(IsShopCanBuy(5000)),
        MISS(GetPkRobootData(0), "ASSERT: {GetPkRobootDataByID, 46}"),
        MISS(GetCompetitionHonurData(0), "ASSERT: {GetCompetitionHonurDataByID, 161}"),
        MISS(GetAllianceLvlData(0), "ERROR: [0] {GetAllianceLvlData, 50}"),
        MISS(GetAllianceJiFenData(0)),
        MISS(GetMagicRobotData(0), "ASSERT: {GetMagicRobotDataByID, 48}"),
        MISS(GetWizardBaseItem(0), "ASSERT: {getWizardMatchBase, 62}"),
        MISS(GetWizardRankBaseItem(-1), "ASSERT: {getWizardRankBase, 59}"),
        MISS(GetGameActivity(0), "ASSERT: {getGameActivity, 79}"),
        MISS(GetLimitBaseData(0)),
        MISS(GetLimitTypeByID(0)),
        MISS(GetSevenDayBaseData(0)),
        MISS(GetSevenDayAllAwardData(0)),
        MISS(Get30DaysDebrisByMonth(13)),
        MISS(GetGrowUpData(-1), "ASSERT: {GetGrowUpDataByID, 39}"),
        MISS(GetBattleValueActivityInfo(2, 0), "ASSERT: {getValueRewardID, 61}", "ASSERT: {getActivityBasicData, 54}"),
        MISS(GetBattleValueActivityInfo(1, 0), "ASSERT: {getValueFineshedID, 50}",
             "ASSERT: {getActivityBasicData, 54}"),
        MISS(GetNoticeBaseByType(0), "ASSERT: {GetNoticeBaseByType, 121}"),
        MISS(GetNoticeDataIndex(-1), "ASSERT: {GetNoticeData, 29}"),
        MISS(GetSoundBaseDataByMap(0)),
        MISS(GetSoundBaseDataByArray(-1), "ASSERT: {getSoundByArray, 77}"),
        // These have their first row for whatever isn't there.
        MISS(GetPlayerBaseByLvl(0)->level != 1, "ERROR: [0] {GetPlayerBaseByLvl, 87}"),
        MISS(GetEnlargeBagBaseByTimes(-3)->times != 1, "ERROR: [-3] {GetEnlargeBagBaseByTimes, 34}"),
        MISS(GetShopRechargeDataIndex(99)->id != 1, "ERROR: [99] {GetShopRechargeDataByIndex, 77}"),
    };
    LogLines log;
    // The suite shares one manager, and the PKScoreShop case may have left another shop type
    // behind, on which GetPkShopData depends.
    game().setShopType(0);
    for (const auto &[call, misses, lines] : cases) {
        EXPECT_TRUE(misses()) << call;
        // transform writes into elements that exist already, so the vector gets its size first.
        std::vector<std::string> wanted(lines.size());
        std::ranges::transform(lines, wanted.begin(), [](const std::string &line) { return "[E][ORVEL]: " + line; });
        // take() has to come after the call, and it also empties the log, so the next case starts
        // without these lines.
        EXPECT_EQ(log.take(), wanted) << call;
    }
}

namespace {

// The two kinds of column that are told apart here. A cell of another kind takes four bytes like a
// whole number, but withExtremes leaves it alone.
constexpr int kWholeNumber = 0, kText = 2;

// Calls `visit` with the row, the kind and the end of every cell in a table's file.
template <class Visit>
void visitCells(const std::string &file, const Visit &visit) {
    // Copies the bytes, because a text of odd length puts what follows it at an address that isn't
    // aligned for an int. The number is read in the machine's own byte order, which must be that
    // of the file.
    const auto word = [&](std::size_t at) {
        std::int32_t value;
        std::memcpy(&value, file.data() + at, 4);
        return value;
    };
    // The head is one word that isn't read here, the number of rows at 4, the number of columns at
    // 8, and from 12 on a kind for each column. With two columns the cells begin at 12 + 4 * 2 =
    // 20.
    const int rows = word(4), columns = word(8);
    std::size_t end = 12 + std::size_t{4} * columns;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const int kind = word(12 + 4 * column);
            // word(end) is still read at the beginning of the cell, where a text keeps its length:
            // a text of 3 bytes that begins at 20 ends at 20 + 4 + 3 = 27. Any other cell is just
            // its 4 bytes.
            end += 4 + (kind == kText ? word(end) : 0);
            visit(row, kind, end);
        }
    // The walk must stop exactly at the end of the file. Otherwise the layout assumed above is
    // wrong, and the cuts would fall at places other than the ends of cells.
    EXPECT_EQ(end, file.size());
}

// Where its head ends, and the cells of the first two rows and of the last.
std::vector<std::size_t> cellEnds(const std::string &file) {
    // The ends come out in rising order, which damageEveryTable relies on. Only three rows give
    // their cells, so the number of cuts doesn't grow with the length of the table.
    std::int32_t size[2]; // rows, columns
    std::memcpy(size, file.data() + 4, sizeof size);
    // The ends of the first word, of the row count, of the column count and of the column kinds.
    std::vector<std::size_t> ends{4, 8, 12, 12 + std::size_t{4} * size[1]};
    visitCells(file, [&](int row, int, std::size_t end) {
        // A single condition, so that a table of one or two rows gives each end once. The last row
        // also brings the end of the file itself, which the caller takes off.
        if (row < 2 || row == size[0] - 1)
            ends.push_back(end);
    });
    return ends;
}

// Whole numbers as large and as small as they can be, from row to row.
std::string withExtremes(const std::string &file) {
    std::string extreme = file;
    // Only the four bytes of whole numbers change, neither the lengths of texts nor the size of
    // the file, so it can still be read to its end. Even rows get 2147483647 and odd rows
    // -2147483648, so with more than two rows each such column repeats its values, ids included.
    visitCells(file, [&](int row, int kind, std::size_t end) {
        const std::int32_t value =
            row % 2 ? std::numeric_limits<std::int32_t>::min() : std::numeric_limits<std::int32_t>::max();
        if (kind == kWholeNumber)
            std::memcpy(extreme.data() + end - 4, &value, 4);
    });
    return extreme;
}

// Loads a damaged file into a table of its own.
void loadDamaged(std::size_t table, const std::string &path, const std::string &what) {
    // A manager of its own keeps the damage away from the tables that game() shares. The table is
    // picked by its position, so every manager must list its tables in the same order.
    CGameDataManager tables;
    const auto [name, damaged] = tables.tables()[table];
    // Opened after the manager is made, so that it collects only what the load says.
    LogLines log;
    EXPECT_FALSE(damaged->LoadDataFile(path.c_str())) << name << ' ' << what;
    // Only the last line is compared, as others may come before it, and it must name the path that
    // failed.
    EXPECT_EQ(log.take().back(), "[F][marrow] read file failed[" + path + "]!") << name << ' ' << what;
}

void damageEveryTable() {
    const TemporaryFolder folder;
    std::size_t table = 0;
    for (const auto &[name, whole] : game().tables()) {
        // Opened as binary, since a translation of line ends would change the bytes and with them
        // every offset.
        std::ifstream stream(getBundlePath() + "data/" + name + ".dat", std::ios::binary);
        const std::string file{std::istreambuf_iterator<char>(stream), {}};
        std::vector<std::size_t> ends = cellEnds(file);
        ends.pop_back(); // that is the whole file
        const std::string path = folder.write("cut.dat", file);
        // One file serves all cuts, because they go from the longest to the shortest. In the other
        // order resize_file would have to lengthen the file, and it would fill up with zeros
        // instead of the bytes cut off before.
        for (const std::size_t end : ends | std::views::reverse) {
            std::filesystem::resize_file(path, end);
            loadDamaged(table, path, "cut at " + std::to_string(end));
        }
        // Words 1 and 2 are the numbers of rows and columns. Read with the lowest byte first, FF
        // FF FF 7F is 2147483647 and FF FF FF FF is -1, so each number is tried both far too large
        // and negative, while the other keeps its value.
        for (const int word : {1, 2})
            for (const char byte : {'\x7F', '\xFF'}) {
                std::string absurd = file;
                absurd.replace(word * 4, 4, std::string(3, '\xFF') + byte);
                loadDamaged(table, folder.write("count.dat", absurd), "absurd count");
            }
        // The result isn't checked, because the file keeps its layout and only its values are
        // extreme; the load just has to come to an end. The temporary manager lives until the end
        // of the statement, and its table with it.
        CGameDataManager().tables()[table].second->LoadDataFile(
            folder.write("extreme.dat", withExtremes(file)).c_str());
        // Keeps step with the loop over tables(), since loadDamaged finds its table by this
        // position.
        table += 1;
    }
}

} // namespace

// In a process of its own, because some tables are reached through the one made last.
TEST_F(PackageTables, BearDamageOfEveryKind) {
    // Failed expectations in the child process don't reach this test by themselves, so HasFailure
    // turns them into exit code 1, and a crash doesn't give code 0 either. The comma runs all the
    // damage first, and exit ends the child before it could go on with other tests. The empty
    // pattern accepts whatever the child writes to its error output.
    EXPECT_EXIT((damageEveryTable(), std::exit(HasFailure() ? 1 : 0)), testing::ExitedWithCode(0), "");
}
