// From the server's consent to the open scene: all that a battle will show is loaded first, so that it never stalls.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleEffects.h"
#include "Classes/Battle/Scene/CEffectManage.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/UI/Shared/closeIfOpen.h"

#include <span>

namespace Dunmarrow::Battle {

using EffectManage::CEffectManage;
using Front::CWarFront;
using enum CBattleLayerData::PreloadList;

static const SignOutReset s_reset([] { CEffectManage::getInstance().cancel(); });

// Keeps fingers off until the scene opens, so that the team that fights is the one that was loaded. The wait overlay
// doesn't do for that: it goes with a lost line, and with any answer.
class CPreloadCover : public CFilterLayer, public SingleInstance<CPreloadCover> {
public:
    static CPreloadCover *create() { return orvel2d::createObject<CPreloadCover>(); }
    bool init() override {
        constexpr int kBehindTheLostLine = -2047; // whose popup still takes touches
        m_popupPriority = kBehindTheLostLine;
        return CFilterLayer::init();
    }
};

static constexpr int kEffectsOfEveryBattle[] = {
    OwnCastEffect,      OwnGreatCastEffect, StrikeEffect,    BlockEffect,        EnemyCastEffect,  EnemyGreatCastEffect,
    MonsterChantEffect, ShotEffect,         EntranceEffect,  GraveEffect,        SuccessorEffect,  CrownFlightEffect,
    CrowningEffect,     DeathEffect,        BossDeathEffect, SpotlightEffect,    StrikeMarkEffect, PromptEffect,
    GoodEffect,         GreatEffect,        PerfectEffect,   NumberCarrierEffect};

int CBattleLayerData::getCaptainGender(int side) {
    return side > 0 ? Data::CPlayer::getInstance().GetRoleGender()
                    : CCompetitionRankData::getInstance().getChallangeCaptainSex();
}

int CBattleLayerData::getCaptainArmatureId(int side) {
    constexpr int kOwn = 1, kEnemy = 2, kToSecondRole = 2;
    return (side > 0 ? kOwn : kEnemy) + (getCaptainGender(side) != 0 ? kToSecondRole : 0);
}

// What flies and what hits, for the first skills of a hero or monster.
static std::vector<int> skillEffectsOf(const auto &fighter, int skills) {
    std::vector<int> effects;
    for (int slot = 0; slot < skills; ++slot)
        if (const SKillBaseData *skill = fighter.GetBaseSkillData(slot))
            effects.insert(effects.end(), {skill->effectIds[0], skill->effectIds[1]});
    return effects;
}

static std::vector<int> effectsOf(const SHeroBaseData &hero) {
    constexpr int kActiveSkills = 2;
    std::vector<int> effects = skillEffectsOf(hero, kActiveSkills);
    effects.insert(effects.begin(), {hero.castEffectId, hero.hitEffectId, hero.captainShotEffectId});
    return effects;
}

static void addPreloadEffects(std::span<const int> effects) {
    for (const int effect : effects)
        CBattleLayerData::getInstance().addPreloadId(SkillEffects, effect);
}

static void addPreloadHeroEffects(int side, const std::vector<Data::CHero *> &heroes) {
    CBattleLayerData &data = CBattleLayerData::getInstance();
    data.addPreloadId(Figures, CBattleLayerData::getCaptainArmatureId(side));
    for (const Data::CHero *hero : heroes) {
        addPreloadEffects(effectsOf(*hero->GetBase()));
        data.addPreloadId(Figures, hero->GetBase()->icon);
    }
}

static void addPreloadWaveEffects(const SMonsterGroupData &group) {
    for (const SMonsterGroupData::Position &place : group.positions) {
        const SMonsterBaseData *monster =
            place.monsterId != 0 ? CGameDataManager::getInstance().GetBaseMonsterData(place.monsterId) : nullptr;
        if (!monster)
            continue;
        addPreloadEffects(skillEffectsOf(*monster, std::ssize(monster->skillIds)));
        CBattleLayerData::getInstance().addPreloadId(Figures, monster->model);
    }
}

static void addPreloadMonsterEffects() {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SMissionBaseData *mission = tables.GetBaseMissionData(g_nCurMissionId);
    for (int wave = 0; mission && wave < mission->waveCount; ++wave)
        if (const SMonsterGroupData *group = tables.GetMonsterGroup(mission->waves[wave].monsterGroup))
            addPreloadWaveEffects(*group);
}

void CBattleLayerData::initPreloadEffectList() {
    clearDropNums();
    setEndMsgStatus(ResultNotSent);
    addPreloadEffects(kEffectsOfEveryBattle);
    if (isOpeningBattle())
        addPreloadEffects(std::array<int, 2>{OpeningGateEffect, OpeningCurtainEffect});
    addPreloadHeroEffects(kOwnCaptain, CWarFront::getInstance().GetOurHeroes());
    if (isClientBattle())
        addPreloadMonsterEffects();
    else if (isServerBattle())
        addPreloadHeroEffects(kEnemyCaptain, CCompetitionRankData::getInstance().getChallengeHeroes());

    std::vector<std::string> figures;
    for (const int figure : m_preloadIds[Figures])
        figures.push_back(fighterFigureFile(figure));
    if (IsWizardBattle())
        AddNetDelayLayer(true); // no request has put it up, and nothing else may be begun meanwhile
    showFrontPopup<CPreloadCover>();
    CEffectManage::getInstance().loadAsync(m_preloadIds[SkillEffects], figures, [this] { onPreloadComplete(); });
}

void CBattleLayerData::onPreloadComplete() {
    CWarFront &war = CWarFront::getInstance();
    RemoveNetDelayLayer();
    closeIfOpen<CPreloadCover>();
    Game::CRootScene::getInstance()->Remove2ndNodeChildByTag(kBattleResultTag);
    if (isServerBattle())
        setTapState(AutoWithUltimates);
    else if (Data::CPlayer::getInstance().GetLevel() < LevelFunctionLimit.Open_Auto_Tap)
        setTapState(ManualControl); // he can't have chosen otherwise, but who has played here before him can
    war.ResetWar(); // a scene that is left in the middle of a war would take the new files along
    OpenInterface(BattleInterface);
    if (!isOpeningBattle())
        return war.InitWar();
    CloseInterface(OpeningInterface);
    war.setWarPause(); // its story comes first
}

void CBattleLayerData::loadReserveHeroEffects(const SHeroBaseData &hero) {
    for (const int effect : effectsOf(hero))
        addLoadedId(SkillEffects, effect);
    addLoadedId(Figures, hero.icon);
}

void CBattleLayerData::addLoadedId(PreloadList list, int id) {
    if (hasPreloadId(list, id))
        return;
    addPreloadId(list, id);
    if (list == SkillEffects)
        CEffectManage::loadSkillEffect(id);
    else
        CEffectManage::loadArmature(fighterFigureFile(id));
}

} // namespace Dunmarrow::Battle
