/*
 * Tracks skill levels and spreads passive values over the hero and the formation. A skill that
 * serves only its hero goes straight into that hero's level sum, while one for the formation is
 * kept by the giver and added to what each other hero has received. These received sums are
 * changed by differences when a skill rises or a hero joins or leaves, or built anew by
 * CalcPassiveSkillForDeck after they were cleared. Whether a slot counts depends on the evolution
 * step.
 */
#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "engine/base/CCLog.h"

#include <algorithm>

// A hero's skills and what the passive ones give outside the fight. Each hero keeps what it gives to the formation and
// what the others give to it, and whoever changes one side changes the other.

namespace Dunmarrow::Data {

using orvel2d::CCLog;

constexpr int kPassive = 4; // type of damage
// The targets that count outside the fight. A skill with another one adds nothing to the sums
// here.
enum PassiveTarget { OnlyItself = 7, WholeFormation = 9 };

static bool isPassive(const SKillBaseData *skill, PassiveTarget target) {
    return skill && skill->damageType == kPassive && skill->target == target;
}

// Where skills speak of the attack interval, they mean the speed percentage.
static int raisedProp(int prop) {
    return prop == AttackInterval ? SpeedPercent : prop;
}

// Counts the thresholds reached: at step 9 these are 4 and 8, so the result is 2 and slots 0 to 2
// are open.
int CHero::GetOpenSkillNum() const {
    constexpr int kOpeningSteps[] = {4, 8, 13};
    return static_cast<int>(std::ranges::count_if(kOpeningSteps, [this](int step) { return m_evolutionStep >= step; }));
}

int CHero::GetSkillLvlByPos(int slot) const {
    return isSkillSlot(slot) ? m_skills[slot].level : 0;
}

const SKillBaseData *CHero::GetSkillBaseDataByPos(int slot) const {
    if (isSkillSlot(slot))
        return m_skills[slot].base;
    logAssert();
    return nullptr;
}

// The row is that of the present level. A slot out of range has no base data and so yields an
// empty result before goldCosts is indexed.
std::optional<int> CHero::priceOfSkillLevel(int slot) const {
    const SSkillEnhanceData *row = CGameDataManager::getInstance().GetSkillEhanceDataByLvl(GetSkillLvlByPos(slot));
    return row && GetSkillBaseDataByPos(slot) ? std::optional<int>(row->goldCosts[slot]) : std::nullopt;
}

// The slot isn't checked, so it must be 0 to 3. The evolution step has to be set before, since it
// decides whether a skill for the hero alone counts.
void CHero::SetSkillById(int skillId, int slot, int level) {
    const SKillBaseData *skill = skillId != 0 ? CGameDataManager::getInstance().GetBaseSkillData(skillId) : nullptr;
    m_skills[slot] = {static_cast<std::uint16_t>(level), skill};
    const int prop = skill ? raisedProp(skill->passiveProperty) : -1;
    const float value = skill ? skill->GetSkillValueByLvl(1, m_skills[slot].level) : 0;
    if (value <= 0 || !isProp(prop))
        return;
    // Stored even while the slot is locked; GetSelfAllSkillVal holds it back until the slot opens.
    if (isPassive(skill, WholeFormation))
        m_formationPassives[prop] = value;
    else if (isPassive(skill, OnlyItself) && IsHeroSkillActiativeForPos(slot)) {
        m_levelProps[prop] += value;
        m_selfPassives[prop] += value;
    }
}

void CHero::SetSkillLvlByPos(int slot, int level, bool isFirst) {
    if (!isSkillSlot(slot)) {
        logAssert();
        return;
    }
    Skill &skill = m_skills[slot];
    const int levelBefore = skill.level;
    skill.level = static_cast<std::uint16_t>(level);
    if (!skill.base || !IsHeroSkillActiativeForPos(slot))
        return;
    const SLevelValue &passive = skill.base->passiveValue;
    // Opening a slot brings the whole starting value, a later rise only the difference: with a
    // growth of 2, going from level 3 to 5 adds 4.
    const float added = isFirst ? passive.value : passive.growth * (level - levelBefore);
    const int prop = raisedProp(skill.base->passiveProperty);
    if (added <= 0 || !isProp(prop))
        return;
    if (isPassive(skill.base, WholeFormation)) {
        // Opening replaces the sum, because SetSkillById may have stored the value while the slot
        // was locked. Adding would count it twice.
        m_formationPassives[prop] = isFirst ? added : m_formationPassives[prop] + added;
        CCLog("E_SelfAll: %s Cal Skill addedVal for all deckHero iType=%d, addedVal=%.02f", GetHeroName(), prop, added);
        HeroList formation;
        CPlayer::getInstance().GetDeckHeroes(formation, LineUpRange);
        AddExternSkillVal(*skill.base, formation, added);
    } else if (isPassive(skill.base, OnlyItself)) {
        m_levelProps[prop] += added;
        m_selfPassives[prop] += added;
    }
}

// Compares with the property as the skill names it, before raisedProp. Slot 0 is also the answer
// when nothing is found, so the caller has to check the skill again.
int CHero::GetSelfAllSkillPos(int prop) const {
    const auto found = std::ranges::find_if(m_skills, [prop](const Skill &skill) {
        return isPassive(skill.base, WholeFormation) && skill.base->passiveProperty == prop;
    });
    return found != m_skills.end() ? static_cast<int>(found - m_skills.begin()) : 0;
}

// The sum is read under the raised property but the slot is searched under the original one. For
// AttackInterval the value thus comes from SpeedPercent, while the skill is found by
// AttackInterval.
float CHero::GetSelfAllSkillVal(int prop) const {
    const float value = isProp(prop) ? m_formationPassives[raisedProp(prop)] : 0;
    if (value <= 0)
        return 0;
    const int slot = GetSelfAllSkillPos(prop);
    return isPassive(m_skills[slot].base, WholeFormation) && IsHeroSkillActiativeForPos(slot) ? value : 0;
}

// Adds to the other heroes and leaves this one out. Callers must pass only what is new, or clear
// the received sums first. A hero outside the formation gives nothing.
void CHero::AddExternSkillVal(const SKillBaseData &skill, const HeroList &formation, float value) const {
    const int prop = raisedProp(skill.passiveProperty);
    if (!IsHeroOndeck() || !isProp(prop))
        return;
    for (CHero *other : formation) {
        if (other == this)
            continue;
        float &received = other->m_receivedPassives[prop];
        received += value;
        CCLog("Extern: %s Cal Skill ExternSkillVal=%.02f, AddedVal=%.2f", other->GetHeroName(), received, value);
    }
}

// Call ClearReceivedPassives on all in the formation before the first hero gives, or the old
// values are counted twice.
void CHero::CalcPassiveSkillForDeck(const HeroList &formation) const {
    for (int slot = 0; slot <= GetOpenSkillNum(); ++slot) {
        const auto &[level, skill] = m_skills[slot];
        const float value = skill && skill->target == WholeFormation ? skill->passiveValue.at(level) : 0;
        if (value <= 0)
            continue;
        const int prop = raisedProp(skill->passiveProperty);
        CCLog("%s cal passive skill iType=%d, val %.2f, for all other deck heros.", GetHeroName(), prop, value);
        AddExternSkillVal(*skill, formation, value);
        CCLog("%s cal passive skill val Over!", GetHeroName());
    }
}

// The hero has its old position still.
void CHero::CalcPassiveSkillOnDeckChange(bool joins) {
    HeroList others;
    CPlayer::getInstance().GetDeckHeroes(others, LineUpRange);
    // The hero must not count as one of its own givers, nor have its own share added to what it
    // receives.
    std::erase(others, this);
    for (int skillProp = MaxHp; skillProp <= AttackInterval; ++skillProp) {
        const int prop = raisedProp(skillProp);
        const float own = GetSelfAllSkillVal(skillProp);
        float &received = m_receivedPassives[prop];
        // If one of the others gives 5 and has received 3 from the rest, the newcomer receives 8.
        // This must be read before the loop below adds the newcomer's own share to the others.
        if (!joins)
            received = 0;
        else if (!others.empty()) // what any one of them gives and receives is the sum of all
            received = others.front()->GetSelfAllSkillVal(skillProp) + others.front()->m_receivedPassives[prop];
        if (received != 0)
            CCLog("%s %s->cal other passive_skill val for self: iType=%d, ExternaddedVal=%.02f", GetHeroName(),
                  joins ? "Shang Zhen" : "Xia Zhen", prop, received);
        for (CHero *other : others)
            other->m_receivedPassives[prop] += joins ? own : -own;
    }
}

} // namespace Dunmarrow::Data
