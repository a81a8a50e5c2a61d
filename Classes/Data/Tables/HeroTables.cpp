/*
 * Reads heroes and their collocation bonuses, and answers questions about a hero's line. Each hero
 * row is scaled and given its derived members as it is read, then filed by quality. Lookups across
 * forms rest on the ids of a line being consecutive, so a form is reached by arithmetic on the id.
 * Skills, other forms and partners are fetched through CGameDataManager, so those methods need its
 * tables loaded.
 */
#include "Classes/Data/Tables/HeroTables.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/races.h"

#include <algorithm>
#include <iterator>

namespace Dunmarrow {

void CHeroBaseDataList::readBuffer() {
    const auto readRow = [](auto &cells, SHeroBaseData &row) {
        std::int32_t strikePercent = 0;
        // The id has to be read before the rest, because IsMainRoleHero tests it.
        cells(row.id);
        // The name cell of a main role form is passed over but still consumed, which keeps the
        // later cells in step; SetHeroName supplies the name.
        if (row.IsMainRoleHero())
            cells(skipText);
        else
            cells(row.name);
        cells(row.description, row.displayNumber, row.quality, strikePercent, row.icon, row.race, row.levelLimit,
              row.stepInLine, row.breakThrough, row.skillIds, row.mainProps, row.criticalRate, row.criticalDamage,
              row.values24, row.speed, row.value27, row.props6To9, row.values32, row.soundId, row.energyPerSecond,
              row.castEffectId, row.hitEffectId, row.captainShotEffectId, row.duplicateFragments, row.composeFragments,
              row.raiseTargetId);
        // The file holds percent: 150 becomes 1.5.
        row.strikeCoefficient = strikePercent / 100.0f;
        row.speed /= 1000;
        row.value27 /= 1000;
        row.raceBit = Battle::getRaceAttributeBit(row.race);
        // Kept apart because SetMainRoleGender overwrites icon and needs the file's value to go
        // back to.
        row.ownIcon = row.icon;
    };
    readRows(readRow, &SHeroBaseData::id);
}

// The lists point into the table's rows, so they hold only while the rows stay where they are.
void CHeroBaseDataList::rowRead(SHeroBaseData &row) {
    if (row.quality >= 1 && row.quality < std::ssize(m_byQuality))
        m_byQuality[row.quality].push_back(&row);
}

const std::vector<const SHeroBaseData *> &CHeroBaseDataList::heroesOfQuality(int quality) const {
    // A quality out of range is sent to list 0, which rowRead never fills, so the reference
    // returned is valid for any argument.
    return m_byQuality[quality >= 1 && quality < std::ssize(m_byQuality) ? quality : 0];
}

int SHeroBaseData::GetFirstPropValueByLvl(int level) const {
    // The fraction is dropped: 100 with a growth of 7.5 is 122.5 at level 4, so 122.
    return static_cast<int>(mainProps[0].at(level));
}

int SHeroBaseData::GetSecondPropValueByLvl(int level) const {
    return static_cast<int>(mainProps[1].at(level));
}

// Life 1000, attack 200, defence 50, critical rate 0.5 and critical damage 1.5 give 50 + 100 + 200
// + 5 + 150 + 10 = 515.
int SHeroBaseData::GetBaseBattleValue() const {
    const auto &[life, attack, defence] = mainProps;
    return static_cast<int>(life.value / 20 + defence.value * 2 + attack.value + criticalRate * 10 +
                            criticalDamage * 100 + 10);
}

const SKillBaseData *SHeroBaseData::GetBaseSkillData(int slot) const {
    if (slot < 0 || slot >= std::ssize(skillIds) || skillIds[slot] == 0)
        return nullptr;
    return CGameDataManager::getInstance().GetBaseSkillData(skillIds[slot]);
}

void SHeroBaseData::SetMainRoleGender(int gender) {
    constexpr int kGenderOneIcon = 6;
    icon = gender == 1 ? kGenderOneIcon : ownIcon;
}

const SHeroBaseData *getHeroBaseDataOfLine(int heroId, int step) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SHeroBaseData *hero = tables.GetBaseHeroData(heroId);
    // Going back by stepInLine reaches the first form: id 1003 with stepInLine 2 and step 5 gives
    // 1003 - 2 + 5 - 1 = 1005.
    return hero ? tables.GetBaseHeroData(heroId - hero->stepInLine + step - 1) : nullptr;
}

void CHeroCollocationData::readBuffer() {
    const auto readRow = [](auto &cells, SHeroCollocationData &row) {
        cells(row.lineId, row.entryCount);
        row.entryCount = std::min<std::int32_t>(checkedCount(row.entryCount), std::size(row.entries));
        // Every row has cells for all four entries, so unfilled ones are read and dropped. The
        // seven numbers and two texts must match what SHeroCollocationItem::readCells takes, or
        // the following cells shift.
        for (int i = 0; i < std::ssize(row.entries); ++i) {
            std::int32_t unused[7];
            if (i < row.entryCount)
                cells(row.entries[i]);
            else
                cells(unused, skipText, skipText);
        }
    };
    readRows(readRow, &SHeroCollocationData::lineId);
}

const SHeroCollocationData *CHeroCollocationData::GetHeroCollocationByID(int heroId) const {
    const SHeroBaseData *hero = CGameDataManager::getInstance().GetBaseHeroData(heroId);
    // Rows are keyed by the first form: id 1003 of quality 3 looks for 1001.
    return hero ? findRow(hero->GetHeroPrimitiveID()) : nullptr;
}

bool SHeroCollocationItem::IsHeroInCollocation(int heroId) const {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SHeroBaseData *hero = tables.GetBaseHeroData(heroId);
    if (type != WithHeroes || !hero)
        return false;
    // First forms are compared, so a partner counts in whichever form either side is given. For
    // other types the partners aren't heroes, hence the test above.
    return std::ranges::any_of(partners, [&](int partnerId) {
        const SHeroBaseData *partner = partnerId != 0 ? tables.GetBaseHeroData(partnerId) : nullptr;
        return partner && partner->GetHeroPrimitiveID() == hero->GetHeroPrimitiveID();
    });
}

} // namespace Dunmarrow
