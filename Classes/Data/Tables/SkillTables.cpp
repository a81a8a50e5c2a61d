/*
 * Fills three tables and answers for their rows: skills, the gold that raising them costs, and the
 * effects that battles show. Each readBuffer hands the base table a lambda that names the fields
 * of a row in the order of its cells. What a cell can't give directly is worked out from the row:
 * counts, seconds and armature names. Values for display build on GetSkillValueByLvl, so range
 * check and sign are settled there once. The length of an animation is measured on first demand
 * and then kept in the row.
 */
#include "Classes/Data/Tables/SkillTables.h"

#include "Classes/Common/CharBuffer.h"
#include "Classes/Data/Tables/BuffKinds.h"
#include "extensions/Studio/Armature/CCArmature.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace Dunmarrow {

using enum Battle::BuffKind;

static constexpr int kFirstFraction = 3, kSpeed = 5; // among the properties of a fighter

void CSkillBaseData::readBuffer() {
    const auto readRow = [](auto &cells, SKillBaseData &row) {
        // Follows the cells, not the struct: hitCount, for one, comes between the passive and the
        // damage value.
        cells(row.id, row.name, row.description, row.valueKinds, row.kindText, row.icon, row.damageType, row.chantType,
              row.chantTime, row.coolDown, row.target, row.passiveProperty, row.passiveValue, row.hitCount,
              row.damageValue, row.buffKind, row.secondTarget, row.buffValue, row.buffTime, row.effectIds,
              row.values29);
        // Kinds 1, 3, 0 hold one zero, so the count is 2.
        row.valueCount = 3 - static_cast<std::int32_t>(std::ranges::count(row.valueKinds, 0));
        // A cell of 1500 becomes 1.5. Both parts of buffTime are divided, or they would differ in
        // unit.
        for (float *milliseconds : {&row.chantTime, &row.coolDown, &row.buffTime.value, &row.buffTime.growth})
            *milliseconds /= 1000;
    };
    readRows(readRow, &SKillBaseData::id);
}

void CSkillBaseData::rowRead(SKillBaseData &row) {
    if (row.target == 0)
        gameLog::assertInfo("skill object error", "readBuffer", 98);
}

const SKillBaseData *CSkillBaseData::GetSkillBaseDataByID(int id) const {
    return findRow(id, errorLine("GetSkillBaseDataByID", 133));
}

float SKillBaseData::GetSkillValueByLvl(int effect, std::uint16_t level) const {
    if (effect < Passive || effect > Buff)
        return 0;
    // In the order of Effect, as effect - Passive is the index: Damage, 2, takes entry 1. The
    // check above keeps the index from 0 to 2.
    const SSkillCommonData *values[] = {&passiveValue, &damageValue, &buffValue};
    return std::fabs(values[effect - Passive]->GetLevelValue(level));
}

float SKillBaseData::GetSkillValueForShow(int effect, std::uint16_t level) const {
    // A speed of 150 is shown as 1.5; a Damage value is never divided.
    const bool isHundredfold =
        (effect == Passive && passiveProperty == kSpeed) || (effect == Buff && buffKind == Buff_AttackSpeedVary);
    return GetSkillValueByLvl(effect, level) / (isHundredfold ? 100 : 1);
}

// The last test takes in every kind from Buff_Rebound_Inc to Buff_DamageRate_Change, so it depends
// on their order in BuffKind. Damage is never a percentage.
bool SKillBaseData::IsPercentValue(int effect) const {
    if (effect == Passive)
        return passiveProperty >= kFirstFraction;
    return effect == Buff && (buffKind == Buff_AttackSpeedVary || buffKind == Buff_CriticalPowerVary ||
                              (buffKind >= Buff_Rebound_Inc && buffKind <= Buff_DamageRate_Change));
}

void CSkillEhanceData::readBuffer() {
    readRows([](auto &cells, SSkillEnhanceData &row) { cells(row.level, row.goldCosts); });
}

const SSkillEnhanceData *CSkillEhanceData::GetSkillEhanceDataByLvl(int level) const {
    return rowAt(level, 1, assertLine("GetSkillEhanceDataByLvl", 174));
}

void CSkillEffectData::readBuffer() {
    const auto readRow = [](auto &cells, SSkillEffectData &row) {
        cells(row.id, row.flight, row.imageFile, row.plistFile, row.armatureFile, row.soundId);
    };
    readRows(readRow, &SSkillEffectData::id);
}

void CSkillEffectData::rowRead(SSkillEffectData &row) {
    constexpr std::string_view kEnding = ".ExportJson";
    const std::string_view file = row.armatureFile ? row.armatureFile : "";
    row.armatureName = "";
    // "fire.ExportJson" gives "fire". No file, or a name no longer than the ending, leaves the
    // armature name empty.
    if (file.size() > kEnding.size()) {
        const std::string name(file.substr(0, file.size() - kEnding.size()));
        row.armatureName = CCharBuffer::getInstance().cacheString(name.c_str());
    }
}

const SSkillEffectData *CSkillEffectData::GetSkillEffectDataByID(int id) const {
    return findRow(id, assertLine("GetSkillEffectDataByID", 60));
}

// Only a time above 0 is kept. After a 0 the next call measures again, so an armature that is
// loaded later still gets its time.
float SSkillEffectData::GetAnimationTime() const {
    if (animationTime > 0)
        return animationTime;
    if (orvel2d::extension::CCArmature *figure = orvel2d::extension::CCArmature::create(armatureName)) {
        // The animation is started first, since the time asked for next is that of what the figure
        // plays.
        figure->getAnimation()->playWithIndex(0, -1, -1, 0);
        animationTime = figure->GetArmatureTotalTime();
    }
    return animationTime;
}

} // namespace Dunmarrow
