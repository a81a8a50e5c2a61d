/*
 * Checks the skill tables by writing rows, loading them and asking for values by id and level. The
 * skill tests share addSkill, which fills a row with fixed numbers except for the few that Skill
 * lets a case change. A value grows evenly from level 1, as base + step * (level - 1).
 */
#include "Classes/Data/Tables/SkillTables.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using testing::ElementsAre;

namespace {

// The columns that the cases change; the defaults make a row that loads without an error.
struct Skill {
    int target = 3;
    int passiveProperty = 1;
    double passive[2] = {0.05, 0.01};
    int buffKind = 1;
};

void addSkill(TableFile &file, int id, const Skill &skill) {
    const int kinds[] = {2, 0, 3}, effects[] = {51, 22, 0}, unused[4] = {};
    // Each pair is the value at level 1 and its growth per level, so the buff time at level 11 is
    // 5000 + 10 * 100 = 6000, which is read as 6.
    const double damage[] = {-20, -5}, buff[] = {30, 1}, buffTime[] = {5000, 100};
    file.row(id, "name", "%s and %s", kinds, "kind", 6, 1, 2, 2500.0, 8000.0, skill.target, skill.passiveProperty,
             skill.passive, 4, damage, skill.buffKind, 7, buff, buffTime, effects, unused);
}

} // namespace

TEST(SkillTables, ReadValuesAndTimes) {
    TableFile file;
    addSkill(file, 11, {});
    // A target of 0 is logged as an error, but the row is kept and can be found.
    addSkill(file, 12, {.target = 0});
    CSkillBaseData skills;
    LogLines log;
    ASSERT_TRUE(file.load(skills));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: Info{skill object error} {readBuffer, 98}"));
    EXPECT_TRUE(skills.GetSkillBaseDataByID(12));
    EXPECT_FALSE(skills.GetSkillBaseDataByID(13));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ERROR: [13] {GetSkillBaseDataByID, 133}"));

    const SKillBaseData &skill = *skills.GetSkillBaseDataByID(11);
    EXPECT_EQ(skill.valueCount, 2);
    EXPECT_EQ(skill.chantTime, 2.5f);
    EXPECT_EQ(skill.coolDown, 8);
    EXPECT_EQ(skill.hitCount, 4);
    EXPECT_EQ(skill.secondTarget, 7);
    EXPECT_FLOAT_EQ(skill.buffTime.GetLevelValue(11), 6);
    EXPECT_EQ(skill.effectIds[1], 22);
    EXPECT_FLOAT_EQ(skill.GetSkillValueByLvl(1, 6), 0.1f);
    EXPECT_EQ(skill.GetSkillValueByLvl(2, 3), 30) << "without its sign";
    // Level 0 isn't raised to 1: 30 + 1 * (0 - 1) = 29.
    EXPECT_EQ(skill.GetSkillValueByLvl(3, 0), 29);
    EXPECT_EQ(skill.GetSkillValueByLvl(4, 1), 0);
}

TEST(SkillTables, KnowWhatIsShownAsPercent) {
    // Being a percentage and being scaled are separate answers. At level 6 the passive value is
    // 0.05 + 5 * 0.01 = 0.1 and the buff 30 + 5 * 1 = 35. Property 5 and buff kind 3 are divided
    // by 100 as well, while kinds 7, 12 and 19 stay at 35 yet count as percentages.
    const struct {
        Skill skill;
        int effect;
        bool isPercent;
        float shown; // at level 6
    } cases[] = {
        {{.passiveProperty = 2}, 1, false, 0.1f},
        {{.passiveProperty = 3}, 1, true, 0.1f},
        {{.passiveProperty = 5}, 1, true, 0.001f},
        {{.buffKind = 3}, 3, true, 0.35f},
        {{.buffKind = 4}, 3, false, 35},
        {{.buffKind = 7}, 3, true, 35},
        {{.buffKind = 11}, 3, false, 35},
        {{.buffKind = 12}, 3, true, 35},
        {{.buffKind = 19}, 3, true, 35},
        {{.buffKind = 20}, 3, false, 35},
        {{}, 2, false, 45},
    };
    for (const auto &[row, effect, isPercent, shown] : cases) {
        TableFile file;
        addSkill(file, 1, row);
        CSkillBaseData skills;
        ASSERT_TRUE(file.load(skills));
        const SKillBaseData &skill = *skills.GetSkillBaseDataByID(1);
        EXPECT_EQ(skill.IsPercentValue(effect), isPercent) << row.passiveProperty << ' ' << row.buffKind;
        EXPECT_FLOAT_EQ(skill.GetSkillValueForShow(effect, 6), shown);
    }
}

// The name is the file's name up to its extension. With nothing before the dot, or no file at all,
// it is an empty string and not null.
TEST(SkillTables, NameTheFigureOfAnEffect) {
    CSkillEffectData effects;
    ASSERT_TRUE(TableFile()
                    .row(1, 0, "a.png", "a.plist", "jntx_a_001.ExportJson", 61)
                    .row(2, 0, "", "", ".ExportJson", 0)
                    .row(3, 0, "", "", "", 0)
                    .load(effects));
    EXPECT_STREQ(effects.GetSkillEffectDataByID(1)->armatureName, "jntx_a_001");
    EXPECT_STREQ(effects.GetSkillEffectDataByID(2)->armatureName, "");
    EXPECT_STREQ(effects.GetSkillEffectDataByID(3)->armatureName, "");
}

TEST(SkillTables, FindCostsByLevel) {
    CSkillEhanceData costs;
    ASSERT_TRUE(TableFile().row(1, 10, 20, 30, 40).row(2, 11, 21, 31, 41).load(costs));
    EXPECT_EQ(costs.GetSkillEhanceDataByLvl(2)->goldCosts[3], 41);
    LogLines log;
    EXPECT_FALSE(costs.GetSkillEhanceDataByLvl(0));
    EXPECT_FALSE(costs.GetSkillEhanceDataByLvl(3));
    EXPECT_EQ(log.take().size(), 2);
}
