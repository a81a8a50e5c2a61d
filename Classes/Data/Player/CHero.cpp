/*
 * Builds heroes from server records or base data and works out their battle values. InitLevel lays
 * down the values for level and evolution in m_levelProps; SetLevel and SetEvoLvl later add to
 * them and then call SetShengGeLvl, whose bonuses are percentages of them. GetBattlePropValue puts
 * these together with passives, equipment and sets, and damage and battle value are computed from
 * its results. The last part tells whether the player can afford the next improvement.
 */
#include "Classes/Data/Player/CHero.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Data/shorthands.h"
#include "engine/base/CCLog.h"
#include "platform/Chance.h"

#include <algorithm>

namespace Dunmarrow::Data {

// A second hero of a line is worth fragments of it.
static bool turnIntoDebris(const SHeroBaseData &base) {
    // When this ends in true the fragments have already been added, so the caller must not make
    // the hero as well.
    if (!CPlayer::getInstance().GetHeroById(base.id))
        return false;
    CDebrisItem::CreateOrAddDebris({.kind = GameNet::AwardHeroDebris,
                                    .id = static_cast<std::uint16_t>(base.id),
                                    .count = base.duplicateFragments});
    return true;
}

std::unique_ptr<CHero> CHero::CreateHero(const GameNet::SSCHero *record) {
    const SHeroBaseData *base = record ? tables().GetBaseHeroData(record->id) : nullptr;
    if (!base || turnIntoDebris(*base))
        return nullptr;
    return createFromRecord(record, false);
}

std::unique_ptr<CHero> CHero::CreateHeroFromRecord(const GameNet::SSCHero *record) {
    // No look at the heroes already owned, so unlike CreateHero this never turns the record into
    // fragments.
    return createFromRecord(record, false);
}

std::unique_ptr<CHero> CHero::CreateHeroForPvp(const GameNet::SSCHero *record) {
    return createFromRecord(record, true);
}

// The order matters: levels need the evolution step, the rank's bonuses all that stands before them.
std::unique_ptr<CHero> CHero::createFromRecord(const GameNet::SSCHero *record, bool isOfOtherPlayer) {
    const SHeroBaseData *base = record ? tables().GetBaseHeroData(record->id) : nullptr;
    if (!base)
        return nullptr;
    auto hero = std::make_unique<CHero>(*base);
    hero->SetUniqueCode(record->uniqueCode);
    // Set directly, since InitLevel adds the gains of steps 1 up to this one itself. Set after it,
    // they would be missing.
    hero->m_evolutionStep = record->evolutionStep;
    hero->InitLevel(record->level);
    hero->SetHeroPos(record->position, false);
    // A skill level of 0 in the record is raised to 1.
    for (int slot = 0; slot < kSkillSlots; ++slot)
        hero->SetSkillById(base->skillIds[slot], slot, std::max<int>(record->skillLevels[slot], 1));
    if (isOfOtherPlayer)
        hero->InitPvpCollocation(*record);
    hero->SetShengGeLvl(record->rankUpLevel);
    hero->SetShengGeExp(record->rankUpExp);
    // The hero's equipment slots count from 1, the record's from 0.
    for (int slot = 1; slot <= kEquipSlots; ++slot)
        hero->m_equipCodes[slot] = record->equipUniqueCodes[slot - 1];
    return hero;
}

std::unique_ptr<CHero> CHero::createNew(const SHeroBaseData &base, std::uint64_t uniqueCode) {
    auto hero = std::make_unique<CHero>(base);
    hero->SetUniqueCode(uniqueCode);
    hero->InitLevel(1);
    for (int slot = 0; slot < kSkillSlots; ++slot)
        hero->SetSkillById(base.skillIds[slot], slot, 1);
    return hero;
}

std::unique_ptr<CHero> CHero::CreateHeroByID(int heroId, std::uint64_t uniqueCode) {
    const SHeroBaseData *base = tables().GetBaseHeroData(heroId);
    const bool isOpeningFought = g_playMode == OpeningFought; // until then, heroes only appear on the stage
    if (!base || (isOpeningFought && turnIntoDebris(*base)))
        return nullptr;
    return createNew(*base, uniqueCode);
}

std::unique_ptr<CHero> CHero::CreatePreviewHero(const SHeroBaseData *base) {
    return base ? createNew(*base, 0) : nullptr;
}

void CHero::InitLevel(int level) {
    // The level must be stored first, because GetBaseBattlePropValue reads it. The values are
    // assigned, not added, so calling this again does no harm. The level is not held to
    // GetLevelUpLimit as in SetLevel.
    m_level = static_cast<std::uint16_t>(level);
    for (int prop = 0; prop < BattlePropCount; ++prop)
        m_levelProps[prop] = GetBaseBattlePropValue(prop);
    for (int step = 1; step <= m_evolutionStep; ++step)
        for (int prop = MaxHp; prop <= CriticalRate; ++prop)
            m_levelProps[prop] += GetAddedValForEvolution(prop, step);
}

void CHero::SetLevel(int level) {
    level = std::min(level, GetLevelUpLimit());
    if (level <= m_level)
        return;
    // Only the growth of the new levels is added: with a growth of 10, going from level 5 to 8
    // adds 30, which is what InitLevel would give for level 8.
    for (int prop = MaxHp; prop <= Defence; ++prop)
        m_levelProps[prop] += GetHeroModifyPropValue(prop) * (level - m_level);
    m_level = static_cast<std::uint16_t>(level);
    SetShengGeLvl(m_rankUpLevel);
}

void CHero::SetEvoLvl(int step) {
    // Only the gain of the given step is added, so steps must be taken one at a time to match the
    // sum InitLevel makes.
    if (step <= m_evolutionStep)
        return;
    for (int prop = MaxHp; prop <= CriticalRate; ++prop)
        m_levelProps[prop] += GetAddedValForEvolution(prop, step);
    // The number of open skills is read before and after the step changes; if it has grown, the
    // skill at the newest place starts at level 1.
    const int openBefore = GetOpenSkillNum();
    m_evolutionStep = static_cast<std::uint8_t>(step);
    const int open = GetOpenSkillNum();
    if (open > openBefore) {
        orvel2d::CCLog("Activate skill pos = %d", open);
        SetSkillLvlByPos(open, 1, true);
    }
    // The rank stays the same, but its bonus is a share of the values just raised.
    SetShengGeLvl(m_rankUpLevel);
}

const SEvolutionCoefficientData *CHero::GetEvolutionCoefficientData(int step) {
    return step > 0 ? tables().GetEvolutionCoefficientData(step) : nullptr;
}

int CHero::GetEvoNeedLvl() const {
    // At the last step there is no next one, so that step's own row is used.
    const SEvolutionCoefficientData *row =
        GetEvolutionCoefficientData(std::min(m_evolutionStep + 1, tables().GetEvoLvlLimit()));
    return row ? row->heroLevel : 1;
}

int CHero::GetEvoColorLvl() const {
    const SEvolutionCoefficientData *row = GetCurEvolutionCoefficientData();
    return row ? row->colourGrade : 1;
}

int CHero::GetEvoPlusNum() const {
    const SEvolutionCoefficientData *row = GetCurEvolutionCoefficientData();
    return row ? row->nameSuffix : 0;
}

float CHero::GetAddedValForEvolution(int prop, int step) const {
    if (prop < MaxHp || prop > CriticalRate) {
        logAssert();
        return 0;
    }
    const bool isStep = step >= 1 && step <= tables().GetEvoLvlLimit();
    const SEvolutionCoefficientData *row = isStep ? GetEvolutionCoefficientData(step) : nullptr;
    if (!row)
        return 0;
    if (prop == CriticalRate)
        return row->criticalRate;
    // The growth comes from the first form of the hero's line, not from m_base. A growth of 12 and
    // a factor of 5 give 60; the critical rate above is taken from the row as it stands.
    const SHeroBaseData *firstForm = getHeroBaseDataOfLine(m_base.id, 1);
    return firstForm ? firstForm->mainProps[prop].growth * row->growthFactors[prop] : 0;
}

void CHero::SetShengGeLvl(int level) {
    m_rankUpLevel = static_cast<std::uint16_t>(level);
    // The bonus is worked out afresh, not added up, so this may be called with an unchanged level.
    // With 1000 in m_levelProps, 200 of it from the hero's own passives, and 5 + 10 percent, it is
    // 800 * 15 / 100 = 120. Without a row only the collocation percent counts.
    const SHeroShengGeData *row = tables().GetShengGeDataByLvl(m_rankUpLevel);
    for (int prop = MaxHp; prop <= Defence; ++prop) {
        const float percent = m_collocationPercents[prop] + (row ? row->percents[prop] : 0);
        m_rankUpProps[prop] = (m_levelProps[prop] - m_selfPassives[prop]) * percent / 100;
    }
}

bool CHero::IsReachMaxShengGeLvl() const {
    return m_rankUpLevel == tables().GetMaxShengGeLvl();
}

float CHero::GetHeroBasePropValue(int prop) const {
    switch (prop) {
    case MaxHp:
    case Attack:
    case Defence:
        return m_base.mainProps[prop].value;
    case CriticalRate:
        return m_base.criticalRate;
    case CriticalDamage:
        return m_base.criticalDamage;
    case AttackInterval:
        return m_base.speed;
    case CriticalResistance:
    case BlockRate:
    case BlockReduction:
    case BlockBreak:
        return m_base.props6To9[prop - CriticalResistance];
    }
    if (!isProp(prop))
        logAssertInfo("error index");
    return 0;
}

float CHero::GetHeroModifyPropValue(int prop) const {
    if (prop < 0 || prop > BattlePropCount)
        logAssertInfo("error index");
    return prop >= MaxHp && prop <= Defence ? m_base.mainProps[prop].growth : 0;
}

float CHero::GetBaseBattlePropValue(int prop) const {
    if (!isProp(prop)) {
        logAssertInfo("out of range");
        return 0;
    }
    // The base value belongs to level 1: a value of 100 with a growth of 10 gives 140 at level 5.
    // Level 0 counts as level 1.
    return GetHeroBasePropValue(prop) + GetHeroModifyPropValue(prop) * std::max(m_level - 1, 0);
}

float CHero::speedPercent() const {
    return m_levelProps[SpeedPercent] + m_receivedPassives[SpeedPercent];
}

float CHero::attackInterval() const {
    const float interval = GetHeroBasePropValue(AttackInterval);
    const float gain = speedPercent() / 100;
    // A gain divides and a loss multiplies, so a heavy slowdown can't bring the divisor to zero.
    // An interval of 2 becomes 1.6 at 25 percent and 2.5 at -25 percent.
    return gain > 0 ? interval / (1 + gain) : interval * (1 - gain);
}

float CHero::GetBattlePropValue(int prop) const {
    if (!isProp(prop))
        return 0;
    // The interval comes from the speed percentages alone; the sums below don't apply to it.
    if (prop == AttackInterval)
        return attackInterval();
    float value = m_levelProps[prop];
    // Passives count only while the hero stands in the formation.
    if (IsHeroOndeck())
        value += m_receivedPassives[prop] + GetSelfAllSkillVal(prop);
    if (prop <= Defence)
        value += m_rankUpProps[prop];
    return value + m_equipProps[prop] + m_setProps[prop];
}

float CHero::GetBattlePropValueByRate(int prop, float rate) const {
    if (prop >= MaxHp && prop <= CriticalDamage)
        return GetBattlePropValue(prop) * (1 + rate);
    if (prop != AttackInterval)
        return 0;
    // For the interval the rate joins the speed gain before the division: an interval of 2, 20
    // percent and a rate of 0.3 give 2 / 1.5, about 1.33.
    const float gain = speedPercent() / 100 + rate;
    const float interval = GetHeroBasePropValue(AttackInterval);
    return gain > 0 ? interval / (1 + gain) : interval;
}

float CHero::GetHeroBattleValue() const {
    int skillLevels = 0;
    // Slot 0 is counted besides the open skills, hence the <=.
    for (int slot = 0; slot <= GetOpenSkillNum(); ++slot)
        skillLevels += m_skills[slot].level;
    // With 2000 health, 50 defence, 300 attack, a critical rate of 0.2, critical damage of 0.5 and
    // 10 skill levels this is 100 + 100 + 300 + 2 + 50 + 100 = 652. Critical damage is taken
    // without passives and equipment.
    return GetBattlePropValue(MaxHp) / 20 + GetBattlePropValue(Defence) * 2 + GetBattlePropValue(Attack) +
           GetBattlePropValue(CriticalRate) * 10 + m_levelProps[CriticalDamage] * 100 + 10.0f * skillLevels;
}

float CHero::RollCritical(float bonusRate, float bonusDamage, float resistance) const {
    // The chance is a fraction: 0.2 + 0.1 - 0.05 = 0.25, so a draw below 2500 is a critical hit.
    // The result 0 means none and leaves the damage in hurtValue as it is.
    const float chance = GetBattlePropValue(CriticalRate) + bonusRate - resistance;
    return platform::Chance::below(10000) < chance * 10000 ? GetBattlePropValue(CriticalDamage) + bonusDamage : 0;
}

static int wholeDamage(float damage) {
    // A blow takes at least 1, even if the defence outweighs the attack.
    return damage > 1 ? wholeOf(damage) : 1;
}

float CHero::hurtValue(int defence, int bonusAttack, float damageRate, float factor, float critical) const {
    // Defence is taken off after the two rates but before the factor: (20 + 180) * 1.1 * 1.5 =
    // 330, less 130 is 200, and a factor of 0.5 leaves 100.
    return ((bonusAttack + GetBattlePropValue(Attack)) * (1 + damageRate) * (1 + critical) - defence) * factor;
}

int CHero::CalcHurtValue(int defence, int bonusAttack, float damageRate, float factor, float critical) const {
    return wholeDamage(hurtValue(defence, bonusAttack, damageRate, factor, critical));
}

int CHero::CalcHurtValueWithCoef(int defence, int bonusAttack, float damageRate, float factor, float critical) const {
    // The coefficient is applied before the damage is made whole, so no fraction is lost and the
    // minimum of 1 holds for the final number.
    return wholeDamage(hurtValue(defence, bonusAttack, damageRate, factor, critical) * m_base.strikeCoefficient);
}

void CHero::SetHeroPos(int position, bool joinsOrLeaves) {
    if (position < 0 || position >= CPlayer::kFormationSize)
        position = -1;
    if (position == m_position)
        return;
    // This runs while m_position still holds the old place. The flag is meant for entering or
    // leaving the formation; when a record is loaded it is false.
    if (joinsOrLeaves)
        CalcPassiveSkillOnDeckChange(position != -1);
    m_position = static_cast<std::int16_t>(position);
}

// --- What can be done for a hero

static bool isAffordable(std::optional<int> price) {
    // An empty price means that some other condition isn't met, so it is never affordable. Gold
    // equal to the price is enough.
    return price && *price <= player().GetCurGold();
}

std::optional<int> CHero::priceOfEvolution() const {
    if (player().GetLevel() < LevelFunctionLimit.Open_HeroEvo || m_evolutionStep >= tables().GetEvoLvlLimit())
        return {};
    // The row is that of the present step: race 2 at step 3 has the key 203.
    const SHeroEvolutionData *row = tables().GetHeroEvolutionDataByUnion(GetRace() * 100 + m_evolutionStep);
    const auto isHeld = [](const SHeroEvolutionData::Material &material) {
        const CItem *pile = material.itemId != 0 ? player().GetItemInBagById(material.itemId) : nullptr;
        // Item id 0 marks an unused place for a material and counts as held.
        return material.itemId == 0 || (pile && pile->GetPileNum() >= material.count);
    };
    if (!row || m_level < GetEvoNeedLvl() || !std::ranges::all_of(row->materials, isHeld))
        return {};
    // Gold is not checked here; isAffordable does that.
    return row->goldCost;
}

const SHeroBreakData *CHero::GetBreakThroughData() const {
    return m_base.breakThrough > 0 ? tables().GetBreakThroughDataById(GetID()) : nullptr;
}

std::optional<int> CHero::priceOfBreakThrough() const {
    const SHeroBreakData *row = GetBreakThroughData();
    if (!row || player().GetLevel() < LevelFunctionLimit.Open_TuPo)
        return {};
    const CDebrisItem *souls = player().GetDebrisById(GameNet::AwardHeroDebris, GetID());
    if ((souls ? souls->GetDebrisPileNum() : 0) < row->fragmentCost)
        return {};
    return row->goldCost;
}

// The captain rises with the player.
bool CHero::IsCanLevelUp() const {
    const SHeroEnhanceData *row = tables().GetHeroEnhanceDataByLvl(m_level);
    // The hero must be below both limits: at level 30 with a player of level 30 the answer is
    // false, with one of level 31 it can be true.
    return row && !IsHeroBeMainRole() && m_level < std::min(GetLevelUpLimit(), player().GetLevel()) &&
           isAffordable(row->goldCost);
}

bool CHero::IsSkillCanLevelUp() const {
    if (player().GetCurSkillTips() <= 0)
        return false;
    // A skill stays at or below the hero's level; one open skill that can be paid for is enough.
    for (int slot = 0; slot <= GetOpenSkillNum(); ++slot)
        if (m_skills[slot].level < m_level && isAffordable(priceOfSkillLevel(slot)))
            return true;
    return false;
}

bool CHero::IsCanEvolution() const {
    return isAffordable(priceOfEvolution());
}

bool CHero::IsCanBreakThrough() const {
    return isAffordable(priceOfBreakThrough());
}

bool CHero::HasUpgradeTip() const {
    // A breakthrough is pointed out for heroes outside the formation too, the other improvements
    // only for those in it.
    return IsCanBreakThrough() || (IsHeroOndeck() && (IsSkillCanLevelUp() || IsCanLevelUp() || IsCanEvolution()));
}

void CHero::UpdateSortData() {
    // 0 is the hero in the first place, 1 the rest of the formation, 2 everyone else. Both sort
    // fields are snapshots, so this must run again before sorting once a hero has changed.
    m_sortPosition = !IsHeroOndeck() ? 2 : m_position == 0 ? 0 : 1;
    m_sortValue = GetHeroBattleValue();
}

} // namespace Dunmarrow::Data
