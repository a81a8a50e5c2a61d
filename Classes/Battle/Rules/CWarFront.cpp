// How a war is set up, how its time passes and how it ends.

#include "Classes/Battle/Rules/CWarFront.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/CBattleStage.h"
#include "Classes/Battle/Rules/TargetSeekers.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace Dunmarrow::Front {

using namespace Battle;
using Data::CHero;
using Data::CPlayer;
using Hero::CHeroInWar;

// Seconds
constexpr float kShotInterval = 1.0f / 7;
constexpr float kPauseBeforeResult = 2;
constexpr float kBossReportInterval = 180;

CWarFront::CWarFront() = default;
CWarFront::~CWarFront() = default;

CWarFront &CWarFront::getInstance() {
    static CWarFront s_front;
    return s_front;
}

void tickWarFront(float dt) {
    CWarFront::getInstance().Update(dt);
}

static bool opensStory() {
    return CBattleStage::current() && CBattleStage::current()->OpenBattleStory();
}

// Setting up

void CWarFront::ResetWar() {
    // The fighters go first and all counts and timers follow, so that nothing of the last war can
    // reach the next.
    m_own.clear();
    m_enemy.clear();
    m_mission = nullptr;
    m_status = NoWar;
    m_isResultHeld = false;
    m_wave = m_ownDead = m_pvpMinutes = 0;
    // The damage dealt before this war is kept as the base from which OnBossDamageOfDay counts;
    // the other members go back to their defaults.
    m_bossDamage = {.ofDayBefore = CKillBossData::getInstance().getSelfHurtValue()};
    m_waveTime = 0;
    m_timers = {};
}

void CWarFront::InitWar() {
    ResetWar();
    InitOurSide();
    if (isClientBattle()) {
        m_mission = CGameDataManager::getInstance().GetBaseMissionData(g_nCurMissionId);
        if (!m_mission) {
            logErrorValue(g_nCurMissionId);
            // Without a mission there is nothing to fight: the war is lost at once, and the return
            // keeps the status from being set to running below.
            return decide(false);
        }
        LoadMonsterWave();
    } else {
        InitEnemySide();
    }
    // Must be set before judge(), which does nothing unless a war is on. The story is asked for
    // last, so a war that is already decided isn't paused.
    m_status = WarRunning;
    judge(); // a side may be empty
    if (IsWarStart() && opensStory())
        m_status = WarPaused;
}

static int captainShieldAt(int playerLevel) {
    constexpr int kWithoutRow = 1000;
    const SPlayerBaseData *row = CGameDataManager::getInstance().GetPlayerBaseByLvl(playerLevel);
    // A missing row and a shield of 0 in the row both give 1000.
    return row && row->captainShieldHp != 0 ? row->captainShieldHp : kWithoutRow;
}

void CWarFront::InitOurSide() {
    const CPlayer &player = CPlayer::getInstance();
    std::vector<CHero *> reserves;
    player.GetDeckHeroes(reserves, BenchRange);
    m_own.lineUp(GetOurHeroes(), reserves, captainShieldAt(player.GetLevel()));
}

void CWarFront::InitEnemySide() {
    const CCompetitionRankData &arena = CCompetitionRankData::getInstance();
    m_enemy.lineUp(arena.getChallengeHeroes(), arena.getChallengeBenchHeroes(),
                   captainShieldAt(arena.getCompetitionRankData().level));
}

// The pointers are only lent. Those of the opening battle belong to m_prologueHeroes and hold
// until ReleasePrologueHeroes; that cast is made once and used again.
std::vector<CHero *> CWarFront::GetOurHeroes() {
    std::vector<CHero *> heroes;
    if (!isOpeningBattle()) {
        CPlayer::getInstance().GetDeckHeroes(heroes, LineUpRange);
        return heroes;
    }
    if (m_prologueHeroes.empty())
        CreatePrologueHeroes();
    for (const auto &hero : m_prologueHeroes)
        heroes.push_back(hero.get());
    return heroes;
}

void CWarFront::CreatePrologueHeroes() {
    constexpr int kLevel = 100, kCaptainSkills = 3, kFirstRolesCaptain = 30001, kSecondRolesCaptain = 30003;
    const int captain = CPlayer::getInstance().GetRoleGender() != 0 ? kSecondRolesCaptain : kFirstRolesCaptain;
    const int cast[] = {captain, 30002, 30004, 30005, 30006, 30007, 30008, 30009, 30010};
    for (int slot = 0; slot < std::ssize(cast); ++slot) {
        std::unique_ptr<CHero> hero = CHero::CreateHeroByID(cast[slot], slot);
        // A hero that can't be created is left out, so the ones after it move up in the list,
        // though each keeps the slot it was created with.
        if (!hero)
            continue;
        hero->SetLevel(kLevel);
        // The test of the slot is part of the loop's condition, so the skills are raised for the
        // captain alone.
        for (int skill = 0; slot == 0 && skill < kCaptainSkills; ++skill)
            hero->SetSkillLvlByPos(skill, kLevel, false);
        m_prologueHeroes.push_back(std::move(hero));
    }
}

void CWarFront::ReleasePrologueHeroes() {
    // The fighters work through pointers to these heroes, so the sides are emptied before the
    // heroes are destroyed.
    ResetWar();
    m_prologueHeroes.clear();
}

// A wave without monsters is beaten already.
void CWarFront::LoadMonsterWave() {
    // If the second of three waves is empty, m_wave goes on from 1 to 2 and the third is loaded.
    // Without a mission the count is 0, so m_mission isn't touched.
    for (; m_wave < GetKillMonsterNum(); ++m_wave) {
        m_enemy.loadWave(*m_mission, m_wave);
        if (m_enemy.hasLiving() || IsLastMonster())
            return;
    }
}

int CWarFront::GetKillMonsterNum() const {
    return m_mission ? m_mission->waveCount : 0;
}

// The fighters

CHeroInWar *CWarFront::GetHeroInWar(int position) {
    // Our positions count up from 1 and the enemy's down from -1: 3 is m_own[2], and -3 is
    // m_enemy[2]. Any position outside both ranges gives null.
    if (isOwnPosition(position))
        return &m_own[position - 1];
    return isEnemyPosition(position) ? &m_enemy[-position - 1] : nullptr;
}

TargetList CWarFront::SeekTargets(TargetKind kind, const CHeroInWar &seeker) const {
    const bool isOwn = isOwnPosition(seeker.GetPos());
    // The sides are handed over as the seeker sees them, its own first, so one set of rules serves
    // both.
    return seekTargets(kind, {seeker, isOwn ? m_own : m_enemy, isOwn ? m_enemy : m_own});
}

void CWarFront::AddKillEnergy(int amount) {
    for (CHeroInWar &hero : m_own)
        hero.AddEnergyIfHero(amount);
}

void CWarFront::FillEnergy(int slot) {
    // Slots count from 0 and positions from 1, hence the step before the range is tested.
    if (isOwnPosition(slot + 1))
        m_own[slot].AddEnergyIfHero(kFullEnergy);
}

// Time

// Counts on, and begins anew when the interval is full.
static bool isDue(float &timer, float dt, float interval) {
    timer += dt;
    if (timer < interval)
        return false;
    // The surplus is dropped, so the real interval is a whole number of frames: at 0.05 a frame, a
    // seventh of a second is full at 0.15.
    timer = 0;
    return true;
}

void CWarFront::Update(float dt) {
    // A paused war passes neither this test nor the next, so fighters, shots and reports all stand
    // still.
    if (IsWarOver())
        UpdateWarOver(dt);
    if (!IsWarStart())
        return;
    UpdateFighters(dt);
    m_waveTime += dt;
    if (isServerBattle())
        UpdatePvpMinute(dt);
    UpdateAutoRelease(dt);
    if (isServerBattle())
        UpdateEnemyRelease(dt);
    if (IsKillBossBattle())
        UpdateBossReport(dt);
}

void CWarFront::UpdateFighters(float dt) {
    for (CHeroInWar &fighter : m_own)
        fighter.Update(dt);
    for (CHeroInWar &fighter : m_enemy)
        fighter.Update(dt);
}

void CWarFront::UpdatePvpMinute(float dt) {
    // Tested before dt is added, so a minute is told in the first update after the 60 seconds are
    // full.
    if (m_timers.pvpMinute >= 60) {
        m_timers.pvpMinute = 0;
        PushPvpMinuteEvent(++m_pvpMinutes);
    }
    m_timers.pvpMinute += dt;
}

void CWarFront::UpdateAutoRelease(float dt) {
    // The tap state is asked first, so the shot timer doesn't run while the player taps by hand.
    if (!CBattleLayerData::getInstance().isTapStateNormal() && isDue(m_timers.ownShot, dt, kShotInterval))
        AutoReleaseOwn();
}

void CWarFront::UpdateEnemyRelease(float dt) {
    if (isDue(m_timers.enemyShot, dt, kShotInterval))
        AutoReleaseEnemy();
}

// The world boss

void CWarFront::UpdateBossReport(float dt) {
    if (isDue(m_timers.bossReport, dt, kBossReportInterval))
        ReportBossDamage();
}

static bool isAwaited(OpenRequests::Number question) {
    return g_pGameNetManager && g_pGameNetManager->openRequests().isOpen(question);
}

void CWarFront::ReportBossDamage() {
    const int unreported = m_bossDamage.done - m_bossDamage.reported;
    // Nothing is sent while an answer is awaited, as that answer may still correct what counts as
    // reported. The mark moves only after a successful send, so with 5000 done and 3000 reported,
    // a failed 2000 goes into the next report.
    if (unreported != 0 && !isAwaited(m_bossDamage.question) && SendRequest(kBossDamage, std::int32_t{unreported}))
        m_bossDamage.reported = m_bossDamage.done;
}

// A result that was lost with the line is sent again, and the server counts one.
bool CWarFront::ReportBossDamageFinal() const {
    // False means that the result didn't go out, either because an answer is still awaited or
    // because sending failed.
    return !isAwaited(m_bossDamage.question) &&
           SendRequest(kBossResult, std::int32_t{m_bossDamage.done - m_bossDamage.reported});
}

void CWarFront::AskForBossDamage() {
    // If nothing was reported, there is nothing that could have been lost.
    if (m_bossDamage.reported == 0)
        return;
    if (Net::_SNetPacket *question = writeRequest(kBossState))
        m_bossDamage.question = g_pGameNetManager->SendPacket(question, OpenRequests::Awaited);
}

void CWarFront::OnBossDamageOfDay(int damage) {
    // The answer is the total of the day. With 10000 from before, 5000 reported and a total of
    // 13000, only 3000 arrived; the mark falls back to 3000 and the other 2000 are sent again. The
    // clamp keeps the mark from rising above what was sent.
    m_bossDamage.reported = std::clamp(damage - m_bossDamage.ofDayBefore, 0, m_bossDamage.reported);
}

void CWarFront::SetWarWon(const CHeroInWar &boss) {
    if (!IsWarIng())
        return;
    decide(true);
    if (boss.IsMonster())
        PushMonsterDeathEvent(boss.GetPos(), boss.getMonsterBase()->deathSoundId);
}

// Pauses, and the end

void CWarFront::setWarStart() {
    // A result held back for a story is told now, and only once, since the flag is cleared as it
    // is read. Otherwise the order of the status values matters: those above WarPaused are decided
    // and can't be set running again.
    if (std::exchange(m_isResultHeld, false))
        PushWarOverEvent(m_isWon);
    else if (m_status <= WarPaused)
        m_status = WarRunning;
}

// The opening battle is paused even before it is set up.
void CWarFront::setWarPause() {
    if (m_status <= WarPaused)
        m_status = WarPaused;
}

void CWarFront::exitWar() {
    // Leaving a war that is on counts as a defeat.
    if (IsWarIng())
        decide(false);
}

// When the last of both sides fall together, the player has won. After a wave the war waits for the stage.
void CWarFront::judge() {
    if (!IsWarIng())
        return;
    // m_wave counts from 0: in a mission of three waves the last is 2, and 3 < 3 is false. Without
    // a mission no wave is to come.
    const bool isWaveToCome = m_wave + 1 < GetKillMonsterNum();
    if (m_enemy.isBeaten() && !isWaveToCome)
        decide(true);
    else if (m_own.isBeaten())
        decide(false);
    else if (m_enemy.isBeaten())
        m_status = WarPaused;
}

void CWarFront::decide(bool isWon) {
    m_isWon = isWon;
    m_status = isWon ? WarWon : WarLost;
    // Starts the pause that UpdateWarOver lets pass before the result is told.
    m_timers.over = 0;
}

void CWarFront::UpdateWarOver(float dt) {
    if (m_timers.over <= kPauseBeforeResult) {
        m_timers.over += dt;
        return;
    }
    // Leaves the decided state before the story is opened. If a story opens, the result waits for
    // setWarStart to tell it.
    m_status = WarResultShown;
    m_isResultHeld = opensStory();
    if (!m_isResultHeld)
        PushWarOverEvent(m_isWon);
}

int CWarFront::GetWarStars() const {
    // Each of our dead counted in m_ownDead costs one star, but the last star is never lost.
    return std::max(kAllStars - m_ownDead, 1);
}

} // namespace Dunmarrow::Front
