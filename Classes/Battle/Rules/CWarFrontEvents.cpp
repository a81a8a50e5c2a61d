// What the war front does with the events of the rules. A frame has passed since each was raised: whom it names may
// have fallen meanwhile, and the war may be over.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/CBattleStage.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Rules/SkillEffects.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Tables/MonsterTable.h"

namespace Dunmarrow::Front {

using namespace Battle;
using Hero::CHeroInWar;

CHeroInWar *CWarFront::livingAt(int position) {
    CHeroInWar *fighter = GetHeroInWar(position);
    return fighter && fighter->IsAlive() ? fighter : nullptr;
}

// Shots and strikes go for somebody in front.

CHeroInWar *CWarFront::randomTargetOf(const CHeroInWar &fighter) {
    const TargetList found = SeekTargets(TargetRandomFrontEnemy, fighter);
    return found.empty() ? nullptr : GetHeroInWar(found[0]);
}

void CWarFront::shoot(const CHeroInWar &captain) {
    if (const CHeroInWar *target = captain.IsAlive() ? randomTargetOf(captain) : nullptr)
        captain.ReleaseAt(*target);
}

void CWarFront::AutoReleaseOwn() {
    shoot(*getSelfCaptain());
}

void CWarFront::AutoReleaseEnemy() {
    shoot(m_enemy[0]);
}

void CWarFront::HandleManualRelease(const strManualReleaseEvent &event) {
    CHeroInWar *hero = isOwnPosition(event.position) ? livingAt(event.position) : nullptr;
    if (CHeroInWar *target = hero ? randomTargetOf(*hero) : nullptr)
        hero->ManualStrikeAt(*target, event.multiplierIndex);
}

// Actions

void CWarFront::CheckUltimateReady(int position) {
    const CHeroInWar *hero = livingAt(position);
    if (hero && hero->CanAct(Ultimate) && IsWarIng())
        PushUltimateReadyEvent(position, true);
    else
        PushUltimateUnavailableEvent(position, true);
}

TargetList CWarFront::SeekMainTargets(Action action, const CHeroInWar &fighter) const {
    return SeekTargets(fighter.GetTargetKind(action), fighter);
}

// Where hit and buff both go for one enemy by chance, it is the same one.
TargetList CWarFront::SeekSecondTargets(Action action, const CHeroInWar &fighter, const TargetList &mainTargets) const {
    const TargetKind kind = fighter.GetSecondKind(action);
    const bool isByChance = kind == TargetRandomFrontEnemy || kind == TargetRandomBackEnemy;
    return isByChance && kind == fighter.GetTargetKind(action) ? mainTargets : SeekTargets(kind, fighter);
}

// The stage shows the attack, and says when it hits.
static void launch(CHeroInWar &fighter, const strAttack &attack, int effectId) {
    if (!fighter.IsOwnCaptainUltimate(attack.action))
        return PushAttackEffectEvent(attack, effectId, fighter.GetActionSpeed(attack.action));
    fighter.SetCaptainBusy(true);
    PushMissileAttackEvent(attack);
}

bool CWarFront::tryAction(CHeroInWar &fighter, Action action, Grade grade) {
    if (!fighter.CanAct(action))
        return false;
    const TargetList targets = SeekMainTargets(action, fighter);
    if (targets.empty())
        return false;
    const strAttack attack{fighter.GetPos(), targets, SeekSecondTargets(action, fighter, targets), action};
    if (fighter.IsChantedSkill(action)) {
        fighter.StartChant(attack);
        PushChantStartEvent(attack.attacker, fighter.IsHero() ? SpotlightEffect : MonsterChantEffect,
                            fighter.GetChantTime(action));
        fighter.SetCaptainBusy(true);
    } else {
        fighter.StartAction(action, grade);
        launch(fighter, attack, fighter.GetActionEffectId(action));
    }
    return true;
}

// An ultimate that nobody has pressed by hand gets one try. Any other can be pressed again.
void CWarFront::HandleHeroAction(const strHeroActionEvent &event) {
    CHeroInWar *hero = IsWarIng() ? livingAt(event.position) : nullptr;
    if (!hero || tryAction(*hero, event.action, event.grade) || event.action != Ultimate)
        return;
    if (CBattleLayerData::getInstance().getTapState() == AutoWithUltimates)
        hero->WasteUltimate();
    else if (isOwnPosition(event.position))
        PushUltimateUnavailableEvent(event.position, true);
}

void CWarFront::HandleMonsterAction(const strMonsterActionEvent &event) {
    if (CHeroInWar *monster = IsWarIng() ? livingAt(event.position) : nullptr)
        tryAction(*monster, event.action, NoGrade);
}

void CWarFront::HandleChantedSkill(const strChantDoneEvent &event) {
    CHeroInWar *fighter = IsWarIng() ? livingAt(event.attack.attacker) : nullptr;
    if (!fighter)
        return;
    if (event.attack.targets.empty())
        return fighter->CancelAction();
    fighter->EndChant(event.attack.action);
    launch(*fighter, event.attack, event.effectId);
}

void CWarFront::DropCaptainUltimate() {
    getSelfCaptain()->EndAction(Ultimate);
    getSelfCaptain()->SetCaptainBusy(false);
}

void CWarFront::HandleSkillHit(const strSkillHitEvent &event) {
    const auto &[position, targets, secondTargets, action] = event.attack;
    CHeroInWar *attacker = IsWarIng() ? livingAt(position) : nullptr;
    if (!attacker)
        return;
    if (action == CaptainShot) {
        if (CHeroInWar *target = livingAt(targets[0]))
            attacker->ManualStrike(*target, 0);
        return;
    }
    // It is of one who fell meanwhile. The reserve in his place has other skills, and would strike whom he meant to
    // heal.
    if (!attacker->HasBegun(action))
        return;
    for (const int hit : targets)
        if (CHeroInWar *target = livingAt(hit))
            attacker->HurtTarget(action, event.displayValue, *target);
    for (const int buffed : secondTargets)
        if (const CHeroInWar *target = livingAt(buffed))
            attacker->ApplySkillBuff(action, *target);
    attacker->EndAction(action);
}

// What comes of them

// A captain who is dazed in the opening would miss the great strike that he is taught there.
static bool isSpared(const strAddBuffEvent &event) {
    return isOpeningBattle() && event.position == kOwnCaptain &&
           (event.buff.kind == Buff_DizzyPower_Inc || event.buff.kind == Buff_SilentPower_Inc);
}

void CWarFront::HandleAttackData(const strAddBuffEvent &event) {
    if (CHeroInWar *fighter = livingAt(event.position); fighter && !isSpared(event))
        fighter->AddBuff(event.buff);
}

TargetList CWarFront::SeekPassiveSkillTarget(int slot, const CHeroInWar &owner) const {
    const TargetKind kind = owner.GetSkillTargetKind(slot);
    if (kind == TargetAllEnemies || kind == TargetSelf || kind == TargetAllAllies)
        return SeekTargets(kind, owner);
    logAssert();
    return {};
}

void CWarFront::HandlePassiveSkill(const strPassiveSkillEvent &event) {
    const CHeroInWar *owner = GetHeroInWar(event.position);
    if (!owner)
        return;
    for (const int position : SeekPassiveSkillTarget(event.skillSlot, *owner))
        if (event.isRemoved)
            owner->RemovePassiveProp(event.skillSlot, *GetHeroInWar(position));
        else
            owner->AddPassiveProp(event.skillSlot, *GetHeroInWar(position));
}

// The report to the server counts all damage of the boss's battle, whoever takes it.
void CWarFront::HandleDamage(const strDamageEvent &event) {
    if (CHeroInWar *target = livingAt(event.target))
        target->AddHurt(event.damage);
    if (IsKillBossBattle())
        m_bossDamage.done = fit<int>(std::int64_t{m_bossDamage.done} + event.damage);
}

// Deaths and waves

void CWarFront::HandleDeath(const strDeathEvent &event) {
    CHeroInWar *fallen = GetHeroInWar(event.position);
    if (!fallen || !fallen->IsOccupied())
        return;
    if (fallen->IsMonster())
        HandleMonsterDeath(*fallen);
    else
        HandleHeroDeath(*fallen);
    judge();
}

void CWarFront::HandleMonsterDeath(const CHeroInWar &monster) {
    if (!IsLastMonster())
        AddKillEnergy(monster.getMonsterBase()->killEnergy);
    PushMonsterDeathEvent(monster.GetPos(), monster.getMonsterBase()->deathSoundId);
}

void CWarFront::HandleHeroDeath(CHeroInWar &hero) {
    const int position = hero.GetPos();
    const bool isOwn = isOwnPosition(position);
    if (isOwn) {
        m_ownDead += 1;
        if (hero.IsEnergyFull())
            PushMaxSkillStateEvent(position, 0, UltimateSpent);
    }
    PushRemoveFighterEvent(position);
    const Data::CHero *reserve = (isOwn ? m_own : m_enemy).ReplaceWithReserve(hero);
    if (reserve && CBattleStage::current())
        CBattleStage::current()->PreloadReserve(*reserve->GetBase());
}

void CWarFront::HandleNextWave() {
    if (!IsWarIng() || m_enemy.hasLiving() || m_wave + 1 >= GetKillMonsterNum())
        return;
    m_wave += 1;
    LoadMonsterWave();
    RenewPassiveSkillOnMonster();
    m_status = WarRunning;
    judge(); // all that were left may have been empty
}

// What weakens the enemy must reach the new wave too.
void CWarFront::RenewPassiveSkillOnMonster() {
    for (const CHeroInWar &hero : m_own)
        hero.PushPassiveSkills();
}

} // namespace Dunmarrow::Front
