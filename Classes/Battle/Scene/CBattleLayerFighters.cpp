// Who comes and who goes, and what they leave behind.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Battle/Scene/CExitBattleLayer.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Trials/CEventWizardManager.h"
#include "engine/actions/CCActionProperties.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "platform/Chance.h"

#include <algorithm>
#include <span>

using namespace orvel2d;
using orvel2d::extension::CCArmature;
namespace Chance = platform::Chance;

namespace Dunmarrow::Battle {

using namespace Effect;
using Front::CWarFront;

// The enemy's captain slot holds a hero only in a server battle. Elsewhere a monster stands there,
// and it gets no shield bar.
static bool isHeroCaptain(int slot) {
    return slot == kOwnCaptain || (slot == kEnemyCaptain && isServerBattle());
}

// Slots are shifted by kSideSize: with 11 to a side, -11 is at index 0 and 11 at index 22. A slot
// that belongs to neither side gets the node in the middle, so the index stays inside the array.
CBattleHeroNode &CBattleLayer::GetFighterNode(int slot) {
    return m_fighters[kSideSize + (isOwnPosition(slot) || isEnemyPosition(slot) ? slot : kNobody)];
}

int CBattleLayer::getTrueNowSchedule() const {
    return CWarFront::getInstance().getMonsterSchedule() + 1;
}

// Coming

static float monsterScale(const SMissionBaseData::Wave &wave, int slot) {
    // Enemy slots count down from -1, the table's places up from 0: slot -1 reads place 0, slot -4
    // place 3. A wave without a group leaves the monsters at scale 1.
    const SMonsterGroupData *group = CGameDataManager::getInstance().GetMonsterGroup(wave.monsterGroup);
    return group ? group->positions[-slot - 1].scale : 1;
}

void CBattleLayer::ShowFighter(const strFighterEnterEvent &event) {
    const int slot = event.position;
    if (!isRunning())
        return;
    if (slot > 0 || isServerBattle()) {
        GetFighterNode(slot).InitHero(event.iconId, event.race, slot, m_layout);
    } else if (m_mission) {
        // The schedule shown counts from 1 and the waves from 0, hence the -1. A bossPosition of 3
        // makes the monster in slot -3 the boss.
        const SMissionBaseData::Wave &wave = m_mission->waves[getTrueNowSchedule() - 1];
        GetFighterNode(slot).InitMonster(event.iconId, event.race, slot, wave.bossPosition == -slot,
                                         monsterScale(wave, slot), m_layout);
        m_waveLabel->setStringValue(std::to_string(getTrueNowSchedule()));
    }
    if (isHeroCaptain(slot))
        showShield(slot, true);
}

void CBattleLayer::PreloadReserve(const SHeroBaseData &hero) {
    CBattleLayerData::getInstance().loadReserveHeroEffects(hero);
}

void CBattleLayer::ShowReplacementFighter(const strFighterEnterEvent &event) {
    const int slot = event.position;
    // Monsters have no replacements, so an enemy slot is accepted in a server battle only.
    if (!isRunning() || (slot < 0 && !isServerBattle()))
        return;
    GetFighterNode(slot).ReplaceHero(event.iconId, event.race, slot, m_layout);
    PlayEffectAtFighter(slot, EntranceEffect);
    if (isHeroCaptain(slot))
        showShield(slot, true);
}

void CBattleLayer::showShield(int captain, bool isShown) {
    const ShieldBar &shield = m_shields[captain > 0 ? 0 : 1];
    shield.ground->setVisible(isShown);
    shield.bar->setVisible(isShown);
    // The bar is filled at every change of sight, so a new captain doesn't start with what was
    // left of the last one's shield.
    shield.bar->setPercent(100);
}

void CBattleLayer::SetCaptainShieldPercent(int position, int percent) {
    m_shields[position > 0 ? 0 : 1].bar->setPercent(percent);
}

// Going

void CBattleLayer::ShowFighterDeath(int position) {
    CBattleHeroNode &fighter = GetFighterNode(position);
    if (!fighter.IsLive())
        return;
    if (isHeroCaptain(position))
        showShield(position, false);
    // The grave waits until the death has been played. The node is looked at again then, because a
    // replacement may have taken the slot, and a grave under a living fighter would be wrong.
    callAfter(this, fighter.PlayDeath(), [this, &fighter] {
        if (!fighter.IsLive()) // or somebody from the bench stands there by now
            PlaceGraveMark(fighter.getHeroPos());
    });
}

void CBattleLayer::PlaceGraveMark(int slot) {
    constexpr int kGraveTags = 5000;
    // Slot 3 gets tag 5003 and slot -4 gets 4996, well apart from the tags from 6000 on that
    // fillStage uses.
    if (CCArmature *grave = addSkillEffect(m_layout, GraveEffect, AsDrawn, GetHeroNodePoint(slot), GroundDepth))
        grave->setTag(kGraveTags + slot);
}

void CBattleLayer::ShowCaptainChange(const strCaptainChangeEvent &event) {
    constexpr float kFlight = 0.3f;
    const int captain = event.captain, successor = event.successor;
    // Until OnCaptainChangeDone clears this, ShowTapAttack drops the shots of both sides.
    m_isCaptainChanging = true;
    GetFighterNode(captain).PlayDeadAction();
    const float seconds = PlayEffectAtFighter(successor, SuccessorEffect);
    callAfter(this, seconds, [=, this] {
        if (CCArmature *crown = addEffect(CrownFlightEffect, AsDrawn, GetFighterCenter(successor))) {
            crown->runAction(CCMoveTo::create(kFlight, GetFighterCenter(captain)));
            OnEffectDoneAfter(crown, kFlight);
        }
    });
    // This timer doesn't depend on the crown: if the crown can't be made, the change still comes
    // to its end. With a successor's effect of 1 s, the crown starts at 1 s and the change is done
    // at 1.3 s.
    callAfter(this, seconds + kFlight, [=, this] { OnCaptainChangeDone(captain, successor); });
}

// The successor's grave mark goes to the slot he leaves. The old captain's node is cleared by
// PlayDeath before the successor takes over his place. For the shield the successor's old slot
// does as well, as showShield looks only at the sign.
void CBattleLayer::OnCaptainChangeDone(int captain, int successor) {
    PlaceGraveMark(successor);
    GetFighterNode(captain).PlayDeath();
    GetFighterNode(successor).BecomeCaptain(captain, successor);
    GetFighterNode(successor).PlayEffect(CrowningEffect);
    showShield(successor, true);
    CWarFront::getInstance().setWarStart();
    m_isCaptainChanging = false;
}

void CBattleLayer::ShowMonsterRemoval(const strMonsterDeathEvent &event) {
    PushSoundEffectMsg(event.soundId);
    GetFighterNode(event.position).RemoveFighter([this] { OnEnemyRemoved(); });
}

void CBattleLayer::OnEnemyRemoved() {
    // The first kSideSize nodes are the enemy's slots. Each removal asks this, and the wave ends
    // with the one that leaves none of them live.
    const auto enemies = std::span(m_fighters).first(kSideSize);
    if (std::ranges::any_of(enemies, &CBattleHeroNode::IsLive))
        return;
    // The rewards read the wave from the war's schedule, so they are dropped before EndWave asks
    // for the next one.
    DropWaveRewards();
    EndWave();
}

void CBattleLayer::EndWave() {
    if (!IsWizardBattle())
        return PushNextWaveEvent();
    // The standings would hide the question, and get no touch.
    CExitBattleLayer::dismiss();
    CWarFront &war = CWarFront::getInstance();
    if (!war.IsWarIng() && !war.getWarSuccessFlag())
        return; // who has given up meanwhile has no turn to count
    // The time is read before it is set back, or the turn would be reported without the seconds it
    // took.
    const float seconds = war.getOneMonsterDeadTime();
    war.initOneMonsterDeadTime();
    CEventWizardManager::getInstance().onBattleTurnEnd(war.getMonsterSchedule(), seconds);
}

// Loot

void CBattleLayer::DropWaveRewards() {
    const int wave = getTrueNowSchedule() - 1;
    m_loot->setLastTouchPoint(std::nullopt);
    DropWaveBox(wave);
    if (m_mission)
        DropWaveGold(wave);
}

void CBattleLayer::DropWaveBox(int wave) {
    if (CBattleLayerData::getInstance().getDropBoxFlag(wave) != 0)
        m_loot->AddParticle(BoxLoot, 1);
}

void CBattleLayer::DropWaveGold(int wave) {
    constexpr int kCoins = 6, kCoinsOfBoss = 16, kSpread = 6;
    const SMissionBaseData::Wave &row = m_mission->waves[wave];
    // A common wave gives 6 to 11 coins, one with a boss 16 to 21. The number of coins doesn't
    // change the sum: a base of 100 at a rate of 1.5 is 150 gold either way.
    const int coins = int(Chance::below(kSpread)) + (row.bossPosition != 0 ? kCoinsOfBoss : kCoins);
    const int gold = wholeOf(float(m_mission->goldBase) * row.goldRate);
    if (gold == 0)
        return;
    for (const int coin : splitIntoCoins(gold, coins))
        m_loot->AddParticle(GoldLoot, coin);
    PushSoundEffectMsg(kCoinSound);
}

// The results of these battles don't tell the server what has fallen, so nobody would pay it.
static bool isLootUnpaid() {
    return IsWizardBattle() || IsKillBossBattle() || IsTreasureBattle();
}

void CBattleLayer::GrantPromptReward(Grade grade) {
    constexpr int kGoldForLevel = 10;
    const int gold = Data::CPlayer::getInstance().GetLevel() * kGoldForLevel;
    StartShake();
    // The shake has already answered the prompt, so a low grade or an unpaid battle still gets
    // that much.
    if (grade < GreatGrade || gold == 0 || isLootUnpaid())
        return;
    // The gold is ten times the level, 200 at level 20, and comes in 2 to grade + 1 coins.
    for (const int coin : splitIntoCoins(gold, int(Chance::below(grade)) + 2))
        PushGoldDropEvent(coin);
    if (grade == PerfectGrade) {
        m_loot->AddParticle(BoxLoot, 1);
        // A wave's box is read from the battle's data, but this one is new to it, so it has to be
        // added there as well as shown.
        CBattleLayerData::getInstance().addBoxDropNum(1);
    }
}

void CBattleLayer::ShowGoldDrop(int gold) {
    m_loot->AddParticle(GoldLoot, gold);
    PushSoundEffectMsg(kCoinSound);
}

void CBattleLayer::count(LootKind kind, int value) {
    int &sum = kind == GoldLoot ? m_gold : m_boxes;
    ui::Label *label = kind == GoldLoot ? m_goldLabel : m_boxLabel;
    // The sum is made in 64 bits, so that adding can't overflow before fit brings it back to an
    // int.
    sum = fit<int>(std::int64_t{sum} + value);
    label->setText(std::to_string(sum));
    // A shrinking still under way from the last coin is stopped, or it would pull at the scale
    // together with the new one.
    label->stopAllActions();
    label->setScale(1.25f);
    label->runAction(CCScaleTo::create(0.15f, 1));
}

} // namespace Dunmarrow::Battle
