/*
 * Builds small battles from fighters described in numbers and plays them frame by frame. Decks and
 * waves become blanked rows of tables that are loaded once per process; starting a war takes them
 * up, and the helpers then send time, wounds and energy through it while the chronicle collects
 * the events. Tables, player, war and layer data are singletons that outlive a test, so the
 * constructor signs in afresh, and a test that loops over cases does the same between them. Decks
 * and mission settings have to stand before the war starts.
 */
#pragma once

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Game/SearchPaths.h"
#include "Classes/NetWork/GameEvents.h"
#include "engine/files/CCFileUtils.h"
#include "platform/Chance.h"
#include "tests/support/TableFile.h"
#include "tests/war/Chronicle.h"
#include "tests/war/StandInStage.h"

#include <gmock/gmock.h>

namespace Dunmarrow::Battle {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// A skill as a test wants it. Its damage and its buff grow by a tenth with each level.
struct Skill {
    // The number of a kind goes straight into the damageType of the skill's row, so the order
    // counts. For None, makeSkill writes no row and returns 0.
    enum Kind { None, Hits, Heals, OnlyBuffs, Talent } kind = None;
    TargetKind target = TargetRandomFrontEnemy;
    float value = 0; // of the damage, the healing or the talent
    int hits = 1;
    float chant = 0;
    float coolDown = 1000;
    int prop = 0; // of the talent
    BuffKind buff = Buff_None;
    TargetKind buffTarget = TargetNone;
    float buffValue = 0;
    float buffTime = 0;
};

// A hero or monster as a test wants it. Left as it is, it does nothing by chance, and nothing twice.
struct Fighter {
    float life = 1000, attack = 100, defence = 0;
    float interval = 1000;
    int race = 1;
    float critical = 0, criticalDamage = 0.5f, resistance = 0;
    float block = 0, blockShare = 0, blockBreak = 0;
    int energyPerSecond = 0;
    int killEnergy = 0, startEnergy = 0; // of a monster
    // Used for monsters alone: makeHero passes it over, and a hero strikes with his bare attack.
    Skill blow;                          // its normal attack
    Skill small, ultimate, talent;
    // Reaches the heroes of lineUp and bench; opponent leaves it out of its record.
    int skillLevel = 1; // of a hero
};
using Fighters = std::vector<Fighter>;

// A war without a screen, on tables whose rows are blank until a test fills them. Icons count up from 1 as fighters are
// made. The player's captain has a shield of 100 and half his attack in a shot; the opponent's has 1000.
class Field : public testing::Test {
protected:
    using CHeroInWar = Hero::CHeroInWar;

    static constexpr float kFrame = 1.0f / 64; // adds up without an error
    // kRows bounds what one sign-in may use up. The largest random war has 11 + 7 + 22 = 40
    // fighters with at most 3 skills each, so 120 rows of skills.
    static constexpr int kRows = 200, kMission = 1, kHitEffect = 7, kFirstHero = 101, kFirstOfOpening = 30001;
    static constexpr float kHitEffectTime = 0.75f;

    Field() {
        // A static of the constructor is shared by every fixture derived from Field, so the files
        // are written and read once.
        static const bool s_isLoaded = loadTables();
        static_cast<void>(s_isLoaded);
        tables.GetSkillEffectByID(kHitEffect)->animationTime = kHitEffectTime;
        signIn();
    }
    ~Field() override {
        // This ends a war that still runs; clearing the queue afterwards keeps its last events
        // from reaching the next test.
        player.ReleaseAllData();
        ClearEvents();
    }

    // Also called in the middle of a test to begin the next case. Icons and rows are handed out
    // from the beginning again, and the globals return to a mission fought by hand, so whatever
    // should differ has to be set after this call. The chronicle and the stage keep what they
    // have.
    void signIn(int gender = 0) {
        player.ReleaseAllData();
        GameNet::_SSCPlayerData record{};
        record.roleId = 7000;
        record.level = 1;
        record.gender = std::uint8_t(gender);
        player.InitPlayerData(&record);
        platform::Chance::seed(1);
        m_fighters = m_skills = 0;
        g_nBattleMode = 1;
        g_nCurMissionId = kMission;
        g_nCurActivityId = 0;
        g_playMode = 2;
        g_GuideId = 1101;
        BuffShowStatus.fill(1);
        g_pveBattleType = MissionBattle;
        data.setTapState(ManualControl);
        data.clearDropNums();
    }

    // The captain comes first.
    void lineUp(const Fighters &heroes, int firstSlot = 0) {
        for (const Fighter &hero : heroes) {
            // Members are initialised in order, so makeHero has already raised m_fighters when
            // uniqueCode reads it: the first hero gets code 1.
            GameNet::SSCHero record{.id = makeHero(hero), .uniqueCode = std::uint64_t(m_fighters)};
            record.evolutionStep = kAllSkillsOpen;
            record.position = std::int16_t(firstSlot++);
            for (int slot = 0; slot < 4; ++slot)
                record.skillLevels[slot] = std::uint16_t(hero.skillLevel);
            player.AddHero(Data::CHero::CreateHeroFromRecord(&record));
        }
    }
    void bench(const Fighters &heroes) { lineUp(heroes, kSideSize); }

    // Gives each wave a monster group of its own, numbered from 1; the tables hold 20. The first
    // monster of a wave stands at -1, and an empty list makes a wave of nobody. The row is
    // returned so that a test can alter it before start().
    SMissionBaseData &waves(const std::vector<Fighters> &waves) {
        SMissionBaseData &mission = blank(tables.GetBaseMissionData(kMission));
        mission.levels = mission.bossLevels = {1, 1, 1};
        for (const Fighters &monsters : waves) {
            const int group = mission.waveCount + 1;
            mission.waves[mission.waveCount++].monsterGroup = group;
            auto *position = blank(tables.GetMonsterGroup(group)).positions;
            for (const Fighter &monster : monsters)
                position++->monsterId = makeMonster(monster);
        }
        return mission;
    }

    void opponent(const Fighters &heroes) {
        GameNet::SRankBaseInfo record{.roleId = 1, .level = 2};
        for (int slot = 0; slot < std::ssize(heroes); ++slot)
            record.heroes[slot] = {.id = makeHero(heroes[slot]), .level = 1, .evolutionStep = kAllSkillsOpen};
        challenge(record);
    }
    void challenge(const GameNet::SRankBaseInfo &record) {
        CCompetitionRankData &arena = CCompetitionRankData::getInstance();
        arena.addCompetitionRankInfo(record);
        arena.setComIndex(0);
        arena.buildChallengeHeroes(0);
        // These two replace what signIn has set, so a sign-in must come before the challenge, and
        // another tap state after it.
        g_nBattleMode = 2;
        data.setTapState(AutoWithUltimates);
    }

    // All have entered, and no time has passed.
    void start() {
        war.InitWar();
        DispatchBaseEvents();
        chronicle.take();
    }
    void start(const Fighters &heroes, const Fighters &monsters) {
        lineUp(heroes);
        waves({monsters});
        start();
    }
    void frames(int count) {
        for (int i = 0; i < count; ++i)
            stage.frame(kFrame);
    }
    // A rest shorter than a frame is cut off. 0.375 s are exactly 24 frames.
    void seconds(float time) { frames(int(time / kFrame)); }

    // GetHeroInWar gives null for 0 and beyond 11 on either side, so the position has to exist,
    // though nobody need stand there. The player's side is positive, the enemy's negative.
    CHeroInWar &at(int position) { return *war.GetHeroInWar(position); }
    void give(int position, BuffKind kind, float value, float time = 1000) {
        at(position).AddBuff({kind, value, time});
    }
    // A frame dispatches events before it ticks. The first one applies the wound and queues what
    // follows from it, and the second delivers those events, such as a death.
    void wound(int position, int damage) {
        at(position).AddHurt(damage);
        frames(2);
    }
    void kill(int position) { wound(position, 1'000'000); }

    // The life that one hit costs its target, behind a shield too.
    int damageOf(int attacker, int target, Action action = NormalAttack) {
        // HurtTarget is called directly, without the movement and flight of an attack, so one
        // frame is enough. Healing comes out negative: from 900 back to 1000 is -100.
        const int before = at(target).GetHp() + at(target).GetShield();
        at(attacker).HurtTarget(action, 0, at(target));
        frames(1);
        return before - at(target).GetHp() - at(target).GetShield();
    }

    CGameDataManager &tables = CGameDataManager::getInstance();
    Data::CPlayer &player = Data::CPlayer::getInstance();
    Front::CWarFront &war = Front::CWarFront::getInstance();
    CBattleLayerData &data = CBattleLayerData::getInstance();
    StandInStage stage;
    Chronicle chronicle;

    // Takes the next row from kFirstHero on, or a given one for the opening. A hero's skills lie
    // in the order ultimate, small skill, talent; a monster's are blow, small skill, ultimate.
    std::uint16_t makeHero(const Fighter &fighter, int id = 0) {
        SHeroBaseData &row = blank(tables.GetBaseHeroData(id != 0 ? id : kFirstHero + m_fighters));
        describe(row, fighter);
        row.icon = ++m_fighters;
        row.quality = 1;
        row.levelLimit = 100;
        row.speed = fighter.interval;
        row.strikeCoefficient = 0.5f;
        row.hitEffectId = kHitEffect;
        std::ranges::copy(std::array{makeSkill(fighter.ultimate), makeSkill(fighter.small), makeSkill(fighter.talent)},
                          row.skillIds);
        return std::uint16_t(row.id);
    }

private:
    static constexpr int kAllSkillsOpen = 13;

    template <class Row>
    static Row &blank(const Row *row) {
        // The tables hand out const rows, hence the cast. Everything but the id falls back to
        // zero, which wipes what an earlier test left there. The id must be one that loadTables
        // has written, since the pointer is dereferenced.
        Row &own = const_cast<Row &>(*row);
        own = {.id = row->id};
        return own;
    }

    // Life, attack and defence grow by a tenth with each level.
    static void describe(auto &row, const Fighter &fighter) {
        // Indexed by the property, so MaxHp has to be 0 and Defence 2. Each pair is the value at
        // level 1 and its growth: a life of 1000 becomes 1200 at level 3.
        const float main[] = {fighter.life, fighter.attack, fighter.defence};
        for (int prop = MaxHp; prop <= Defence; ++prop)
            row.mainProps[prop] = {main[prop], main[prop] / 10};
        row.race = fighter.race;
        row.criticalRate = fighter.critical;
        row.criticalDamage = fighter.criticalDamage;
        row.energyPerSecond = fighter.energyPerSecond;
        std::ranges::copy(std::array{fighter.resistance, fighter.block, fighter.blockShare, fighter.blockBreak},
                          row.props6To9);
    }

    int makeMonster(const Fighter &fighter) {
        // The counter is shared with the heroes, and id, model and icon are one number: after two
        // heroes the first monster is 3.
        SMonsterBaseData &row = blank(tables.GetBaseMonsterData(++m_fighters));
        describe(row, fighter);
        row.model = m_fighters;
        row.speed.value = fighter.interval;
        row.killEnergy = fighter.killEnergy;
        row.startEnergy = fighter.startEnergy;
        std::ranges::copy(std::array{makeSkill(fighter.blow), makeSkill(fighter.small), makeSkill(fighter.ultimate)},
                          row.skillIds);
        return row.id;
    }

    int makeSkill(const Skill &skill) {
        if (skill.kind == Skill::None)
            return 0;
        SKillBaseData &row = blank(tables.GetBaseSkillData(++m_skills));
        row.damageType = skill.kind;
        row.target = skill.target;
        (skill.kind == Skill::Talent ? row.passiveValue : row.damageValue) = {skill.value, skill.value / 10};
        row.hitCount = skill.hits;
        row.chantType = skill.chant > 0 ? 2 : 1;
        row.chantTime = skill.chant;
        row.coolDown = skill.coolDown;
        row.passiveProperty = skill.prop;
        row.buffKind = skill.buff;
        row.secondTarget = skill.buffTarget;
        row.buffValue = {skill.buffValue, skill.buffValue / 10};
        row.buffTime = {skill.buffTime, 0};
        row.effectIds[0] = row.effectIds[1] = kHitEffect;
        return row.id;
    }

    // An empty text lies in a file as a 0 does.
    static TableFile blankRows(int firstId, int count, int cells, int filler = 0, TableFile file = TableFile()) {
        // The id is the first cell, hence one filler less. Passing a file in appends to it, which
        // joins ranges with a gap, such as heroes 101 to 300 and 30001 to 30010.
        for (int id = firstId; id < firstId + count; ++id)
            file.row(id, std::vector<int>(cells - 1, filler));
        return file;
    }

    static bool loadTables() {
        const TemporaryFolder folder;
        const auto write = [&](const char *name, const TableFile &file) {
            folder.write("data/" + std::string(name) + ".dat", file.bytes());
        };
        TableFile skills;
        for (int id = 1; id <= kRows; ++id)
            skills.row(id, std::vector<int>(11), int(TargetSelf), std::vector<int>(19));
        write("SkillBaseData", skills);
        write("HeroBaseData", blankRows(kFirstOfOpening, 10, 44, 0, blankRows(kFirstHero, kRows, 44)));
        write("HeroEvolutionValue", blankRows(1, kAllSkillsOpen, 8));
        write("MonsterBaseData", blankRows(1, kRows, 29));
        write("monstergroup", blankRows(1, 20, 23));
        write("MissionBaseData", blankRows(kMission, 1, 160));
        write("SkillEffectData", blankRows(kHitEffect, 1, 6));
        write("PlayerBaseData", blankRows(2, 1, 21, 0, blankRows(1, 1, 21, 100)));
        initializePaths();
        // The folder object lasts until the function returns, so InitAllData has to read the files
        // before that. The purge then drops the file utilities that still have this path.
        orvel2d::CCFileUtils::sharedFileUtils()->addSearchPath(folder.path(), true);
        CGameDataManager::getInstance().InitAllData();
        orvel2d::CCFileUtils::purgeFileUtils();
        g_nTableLoadState = TablesLoaded;
        return true;
    }

    int m_fighters = 0;
    int m_skills = 0;
};

} // namespace Dunmarrow::Battle
