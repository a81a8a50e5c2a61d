#pragma once

#include "Classes/Battle/Rules/CWarSide.h"
#include "Classes/Battle/Rules/WarEvents.h"

#include <memory>
#include <vector>

namespace Dunmarrow::Front {

enum WarStatus {
    NoWar,
    WarRunning,
    WarPaused, // for a dialogue, the guide, or between two waves; hits that are in the air do no damage
    WarWon,
    WarLost,
    WarResultShown, // two seconds later, until the next war
};

// The referee of the one war that is fought at a time: the player's formation against the waves of a mission, or
// against the heroes of an opponent in the arena. It sets the sides up, lets the fighters move on while the war runs,
// finds the targets of what they want to do, brings hits and buffs to them, and says when the war is decided. What is
// decided stays so. It knows no screen: it hears and speaks through events.
class CWarFront {
public:
    static CWarFront &getInstance();

    // The war that the battle mode, the current mission and the battle data describe. The stage must be there.
    void InitWar();
    void ResetWar();                           // no war, and nobody on the field
    std::vector<Data::CHero *> GetOurHeroes(); // who will line up: the formation, or the cast of the opening battle
    void ReleasePrologueHeroes();              // that cast goes, and its war with it

    void Update(float dt);

    WarStatus GetWarStatus() const { return m_status; }
    bool IsWarStart() const { return m_status == WarRunning; }
    bool IsWarPause() const { return m_status == WarPaused; }
    bool IsWarIng() const { return IsWarStart() || IsWarPause(); }
    bool IsWarOver() const { return m_status == WarWon || m_status == WarLost; }
    bool IsWaitMsg() const { return m_status == WarResultShown; }
    void setWarStart(); // also lets out a result that has waited for a dialogue
    void setWarPause();
    void exitWar(); // the player gives up

    bool getWarSuccessFlag() const { return m_isWon; } // of the last war that was decided
    int GetSelfHeroDeadNum() const { return m_ownDead; }
    int GetWarStars() const;

    int getMonsterSchedule() const { return m_wave; } // the current wave, from 0
    int GetKillMonsterNum() const;                    // how many waves there are
    bool IsLastMonster() const { return m_wave + 1 == GetKillMonsterNum(); }
    // A stop watch of the seconds that the war has run.
    float getOneMonsterDeadTime() const { return m_waveTime; }
    void initOneMonsterDeadTime() { m_waveTime = 0; }

    Hero::CHeroInWar *GetHeroInWar(int position); // null for what is no position
    Hero::CHeroInWar *getSelfCaptain() { return &m_own[0]; }
    Battle::TargetList SeekTargets(Battle::TargetKind kind, const Hero::CHeroInWar &seeker) const;
    void AddKillEnergy(int amount); // for all own heroes
    void FillEnergy(int slot);      // an own one, from 0

    // The world boss, whom other players hurt too.
    Hero::CHeroInWar *GetKillBossMonster() { return &m_enemy[0]; }
    void SyncWorldBossHp() { GetKillBossMonster()->SetWorldBossHp(); }
    void SetWarWon(const Hero::CHeroInWar &boss); // the server says that he is dead
    bool ReportBossDamageFinal() const;           // false when it could not be sent, or not yet
    // The line is back: a report may have been lost with it, or only the server's answer. So he is asked.
    void AskForBossDamage();
    void OnBossDamageOfDay(int damage); // that the player has done by the server's count

    // The events of the rules.
    void AutoReleaseOwn();
    void HandleManualRelease(const Battle::strManualReleaseEvent &event);
    void CheckUltimateReady(int position);
    void HandleHeroAction(const Battle::strHeroActionEvent &event);
    void HandleMonsterAction(const Battle::strMonsterActionEvent &event);
    void HandleChantedSkill(const Battle::strChantDoneEvent &event);
    void HandleSkillHit(const Battle::strSkillHitEvent &event);
    void DropCaptainUltimate(); // the war has stopped running before it could be shown
    void HandleAttackData(const Battle::strAddBuffEvent &event);
    void HandlePassiveSkill(const Battle::strPassiveSkillEvent &event);
    void HandleDamage(const Battle::strDamageEvent &event);
    void HandleDeath(const Battle::strDeathEvent &event);
    void HandleNextWave();

private:
    CWarFront();
    ~CWarFront();

    void CreatePrologueHeroes();
    void InitOurSide();
    void InitEnemySide();
    void LoadMonsterWave();
    void RenewPassiveSkillOnMonster();

    void UpdateFighters(float dt);
    void UpdateWarOver(float dt);
    void UpdatePvpMinute(float dt);
    void UpdateAutoRelease(float dt);
    void UpdateEnemyRelease(float dt);
    void UpdateBossReport(float dt);
    void ReportBossDamage();

    Hero::CHeroInWar *livingAt(int position);
    Hero::CHeroInWar *randomTargetOf(const Hero::CHeroInWar &fighter);
    void AutoReleaseEnemy();
    void shoot(const Hero::CHeroInWar &captain);
    Battle::TargetList SeekMainTargets(Battle::Action action, const Hero::CHeroInWar &fighter) const;
    Battle::TargetList SeekSecondTargets(Battle::Action action, const Hero::CHeroInWar &fighter,
                                         const Battle::TargetList &mainTargets) const;
    bool tryAction(Hero::CHeroInWar &fighter, Battle::Action action, Battle::Grade grade);
    Battle::TargetList SeekPassiveSkillTarget(int slot, const Hero::CHeroInWar &owner) const;
    void HandleMonsterDeath(const Hero::CHeroInWar &monster);
    void HandleHeroDeath(Hero::CHeroInWar &hero);
    void judge();
    void decide(bool isWon);

    CWarSide m_own{true};
    CWarSide m_enemy{false};
    std::vector<std::unique_ptr<Data::CHero>> m_prologueHeroes;
    const SMissionBaseData *m_mission = nullptr; // none in the arena

    WarStatus m_status = NoWar;
    bool m_isWon = false;
    bool m_isResultHeld = false; // by a dialogue
    int m_wave = 0;
    int m_ownDead = 0;
    int m_pvpMinutes = 0;
    struct {
        int ofDayBefore; // by the server's count
        int done;
        int reported;
        unsigned question; // to the server, how much has arrived; nothing is reported before the answer
    } m_bossDamage{};

    float m_waveTime = 0;
    struct {
        float over, pvpMinute, ownShot, enemyShot, bossReport;
    } m_timers{};
};

void tickWarFront(float dt);

} // namespace Dunmarrow::Front
