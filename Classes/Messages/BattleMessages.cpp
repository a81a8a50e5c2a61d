// The starts of battles, and their results. A start only has the battle prepared: its scene opens when all is loaded.
// The experience of a result is added by the screen that shows it.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Results/BattleResults.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/Awards.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Trials/CEventWizardManager.h"
#include "Classes/UI/Trials/TrialScreens.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;
using GameNet::SSAwardItem;

static CBattleLayerData &battle() {
    return CBattleLayerData::getInstance();
}

// Reads nothing from the message but takes the reader all the same, so that it has the signature
// of a handler and can stand in the table itself for starts that need nothing more.
static void prepareBattle(Reader &) {
    battle().initPreloadEffectList();
}

static void showVictory() {
    RemoveNetDelayLayer();
    showBattleWinLayer();
}

// What has fallen comes before the result. A result that is answered twice brings nothing the second time, and leaves
// the list as it is.
static void Recv_NET_GS_BATTLE_SWEEP_DROPS(Reader &reader) {
    CBoxDropData &drops = CBoxDropData::getInstance();
    // The old list and the waiting heroes go only while the result is still unanswered. Once it is
    // answered, the drops on the screen belong to it and have to stay.
    if (battle().getEndMsgStatus() != ResultAnswered) {
        drops.Clear();
        player().ClearWaitingHeroes();
    }
    // The whole list is read before the first award is given, so the batch below holds nothing but
    // awards.
    std::vector<SSAwardItem> awards;
    reader.PopList<std::uint8_t, SSAwardItem>([&](const SSAwardItem &award) { awards.push_back(award); });
    // The batch has to be closed by EndAwardBatch(), so nothing between the two may return early.
    player().BeginAwardBatch();
    for (const SSAwardItem &award : awards) {
        AddOneItemAward(award);
        drops.AddDropItem(award.kind, award.id, award.count);
    }
    player().EndAwardBatch();
}

// --- Missions, hunts and event copies

static void Recv_NET_GS_BATTLE_MISSION_START(Reader &reader) {
    // The flags come in the order of the waves, and the lambda counts along: flags 1, 0, 1 are set
    // for waves 0, 1 and 2. They are stored before the battle is prepared.
    reader.PopList<std::uint8_t, std::uint16_t>(
        [wave = 0](int flag) mutable { battle().setDropBoxFlagFromServer(flag, wave++); });
    prepareBattle(reader);
}

static void Recv_NET_GS_BATTLE_ACTIVITY_START(Reader &reader) {
    closeChallengeInnerLayer();
    // The rest of the message is laid out like that of a mission, so the same reader is passed on
    // from where it stands.
    Recv_NET_GS_BATTLE_MISSION_START(reader);
    // Begun hunts and event copies are counted here, at the start, whatever the result will be. An
    // activity that is neither isn't counted.
    if (IsMaterialActivity(g_nCurActivityId))
        countForEvents(kHuntsBegun, 1);
    else if (IsEventCopyActivity(g_nCurActivityId))
        countForEvents(kEventCopiesBegun, 1);
}

// A reply that is cut short is none: the result can be sent again.
static bool takeExperienceAndGold(Reader &reader) {
    // Both numbers are read before the reply is judged, but they reach the globals only once
    // takeBattleReply() has accepted it. On false the caller has to stop, as nothing was stored.
    const std::int32_t experience = reader.PopRef<std::int32_t>();
    const std::int32_t gold = reader.PopRef<std::int32_t>();
    if (!takeBattleReply())
        return false;
    g_nBattleResultExp = experience;
    g_nBattleResultValue = gold;
    // A result that was counted before still gets its screen, but its kills don't add to the
    // achievement again.
    if (!wasResultCountedBefore())
        player().AddAchieveCount(Front::CWarFront::getInstance().GetKillMonsterNum(), kWavesAchievement);
    return true;
}

static void Recv_NET_GS_BATTLE_MISSION_RESULT(Reader &reader) {
    if (!takeExperienceAndGold(reader))
        return;
    // Stamina and progress concern missions alone. The cost is taken when the result comes, not at
    // the start, and only the first time; a mission missing from the tables costs nothing.
    // Progress is brought up to date before the victory is shown.
    if (IsMissionBattle()) {
        const SMissionBaseData *mission = CGameDataManager::getInstance().GetBaseMissionData(g_nCurMissionId);
        if (mission && !wasResultCountedBefore())
            player().SubCurTili(mission->staminaCost);
        updateMissionProgress();
        setNextMissionInfo();
    }
    showVictory();
}

static void Recv_NET_GS_BATTLE_ACTIVITY_RESULT(Reader &reader) {
    if (!takeExperienceAndGold(reader))
        return;
    showVictory();
    // The task counts for event copies only, and only for an accepted result. Hunts come through
    // here too, but without it.
    if (IsEventCopyActivity(g_nCurActivityId))
        countForTask(kEventCopyTask);
}

// --- The arena

static void Recv_NET_GS_BATTLE_ARENA_START(Reader &reader) {
    // The mode is set before the battle is prepared. The achievement, the task and the event all
    // count the battle as begun, so a lost one counts as well.
    g_nBattleMode = ServersBattle;
    player().AddAchieveCount(1, kArenaAchievement);
    prepareBattle(reader);
    countForTask(kArenaTask);
    countForEvents(kArenaBattlesBegun, 1);
}

// --- The wizard contest

static void Recv_NET_GS_BATTLE_WIZARD_LIST(Reader &reader) {
    CEventWizardManager &contest = CEventWizardManager::getInstance();
    const int count = reader.PopRef<std::uint8_t>();
    contest.resetData();
    // With a count of 3, slots 0 to 2 are filled and all from slot 3 on are cleared. The player's
    // own entry is set after that, and the layer opens last, when the list is complete.
    for (int slot = 0; slot < count; ++slot)
        contest.setPlayerInfo(slot, reader.PopRef<GameNet::SWizardCharInfo>());
    contest.clearPlayerInfoFrom(count);
    contest.setSelfInfo();
    openWizardJoinLayer(WizardEntrants);
    RemoveNetDelayLayer();
    countForTask(kWizardTask);
    countForEvents(kWizardContests, 1);
}

static void Recv_NET_GS_BATTLE_WIZARD_RESULT(Reader &reader) {
    // Read before the reply is judged, and kept in g_WizardAward only if it is accepted.
    const auto award = reader.PopRef<GameNet::SSCWizardAward>();
    if (!takeBattleReply())
        return;
    g_WizardAward = award;
    // A first result counts even with a score of 0. One that was counted before counts only if it
    // still brings a score: 0 then changes nothing, while 30 adds 30 and one more time.
    if (!wasResultCountedBefore() || award.score > 0) {
        player().AddScore(award.score);
        player().addWizardTime();
        player().AddAchieveCount(Front::CWarFront::getInstance().GetKillMonsterNum(), kWavesAchievement);
    }
    closeWizardJoinLayer();
    RemoveNetDelayLayer();
    OpenInterface(WizardEndInterface);
}

// --- The world boss

static void Recv_NET_GS_ACTIVITY_BOSS_INFO(Reader &reader) {
    // The new state has to be stored first, as the damage of the day passed on below is read back
    // from it.
    CKillBossData::getInstance().setSelfInfo(reader.PopPtr<GameNet::_SKillBossSelfInfo>());
    // The screen opens only if this page was being waited for. Otherwise the message just renews
    // the numbers behind whatever is open.
    if (takeAwaitedPage(KillBossShowInterface))
        OpenInterface(KillBossShowInterface);
    RemoveNetDelayLayer();
    Front::CWarFront::getInstance().OnBossDamageOfDay(CKillBossData::getInstance().getSelfHurtValue());
    battle().onBattleScreenTouched(); // a result may have waited for it
}

static void Recv_NET_GS_ACTIVITY_BOSS_KILLED(Reader &) {
    Front::CWarFront &war = Front::CWarFront::getInstance();
    // Only in a battle against this boss is the war front asked for its monster, which is
    // dereferenced at once. News of the kill that comes during another battle, or none, changes
    // nothing.
    if (IsKillBossBattle())
        war.SetWarWon(*war.GetKillBossMonster());
}

static void Recv_NET_GS_BATTLE_BOSS_START(Reader &reader) {
    // The health is stored before the battle is prepared, so that it is there for whatever the
    // preparation sets up.
    battle().setWorldBossHp(reader.PopRef<std::int32_t>());
    prepareBattle(reader);
    countForTask(kBossTask);
}

// The same value as at the start, but for a war that is already going on: it is stored first, then
// the war front is told to bring its boss into line with it.
static void Recv_NET_GS_BATTLE_BOSS_HP(Reader &reader) {
    battle().setWorldBossHp(reader.PopRef<std::int32_t>());
    Front::CWarFront::getInstance().SyncWorldBossHp();
}

static void Recv_NET_GS_BATTLE_BOSS_END(Reader &reader) {
    // The player's standing is taken over even if the reply itself is then refused. The count of
    // attacks and the screens need an accepted one.
    CKillBossData::getInstance().setSelfInfo(reader.PopPtr<GameNet::_SKillBossSelfInfo>());
    if (!takeBattleReply())
        return;
    if (!wasBossFightCountedBefore())
        player().AddAttackBossCount(1);
    RemoveNetDelayLayer();
    // The end layer is shown after the interface is opened, so that it comes on top of it. A boss
    // battle of another kind just returns to its challenge screen.
    if (IsKillBossBattle()) {
        g_pveBattleType = 0;
        OpenInterface(KillBossShowInterface);
        showKillBossEndLayer();
    } else {
        OpenInterface(KillBossChallengeInterface);
    }
    PushMusicMsg(kOpeningMusic);
}

// --- The crazy adventure

static void addAdventureReputation() {
    // The chosen level counts from 1 and the lookup from 0, so level 3 asks for entry 2. Where
    // there is no such entry, no reputation is added.
    const CCrazyAdventureData &adventure = CCrazyAdventureData::getInstance();
    if (const SCrazyAdventureData *stage = adventure.getNowAdventureData(adventure.getSelectLv() - 1))
        player().AddReputation(stage->reputation);
}

static void Recv_NET_GS_BATTLE_ADVENTURE_START(Reader &reader) {
    prepareBattle(reader);
    countForTask(kCrazyAdventureTask);
}

static void Recv_NET_GS_BATTLE_ADVENTURE_RESULT(Reader &reader) {
    const SSAwardItem crystals = reader.PopRef<SSAwardItem>();
    if (!takeBattleReply())
        return;
    // The number of the chosen level is what counts as stars: a win at level 2 adds 2.
    countForEvents(kCrazyAdventureStars, CCrazyAdventureData::getInstance().getSelectLv());
    if (crystals.count > 0) { // none when it was counted before
        addAdventureReputation();
        AddOneItemAward(crystals);
    }
    showVictory();
}

// Pays its own item and reputation, apart from those of the result.
static void Recv_NET_GS_BATTLE_ADVENTURE_PASS(Reader &reader) {
    AddOneItemAward(reader.PopRef<SSAwardItem>());
    onCrazyFloorPassed();
    addAdventureReputation();
}

// --- The treasure and the festival

static void Recv_NET_GS_BATTLE_TREASURE_RESULT(Reader &reader) {
    // Gold and property are both read before the reply is judged. A refused one leaves the
    // treasure as it was, an accepted one frees it and notes the property of the box to be opened.
    const std::int32_t gold = reader.PopRef<std::int32_t>();
    const auto property = reader.PopRef<std::uint8_t>();
    if (!takeBattleReply())
        return;
    g_nBattleResultValue = gold;
    CMyseriousTreasureUIData::getInstance().setTreasureState(TreasureFree);
    CMyseriousTreasureUIData::getInstance().setSelectTreasureBoxProperty(property);
    showVictory();
}

static void Recv_NET_GS_BATTLE_FESTIVAL_RESULT(Reader &) {
    if (!takeBattleReply())
        return;
    // The drops have come in their own message before this one. A repeated result that brought
    // none doesn't use up another time.
    if (!wasResultCountedBefore() || CBoxDropData::getInstance().GetDropNum() > 0) // its gold is among the drops
        player().addFestivalLimtChallengeTime();
    showVictory();
}

static constexpr MessageHandler kHandlers[] = {
    {kMissionStart, Recv_NET_GS_BATTLE_MISSION_START},
    {kMissionResult, Recv_NET_GS_BATTLE_MISSION_RESULT},
    {kBattleDrops, Recv_NET_GS_BATTLE_SWEEP_DROPS},
    {kActivityStart, Recv_NET_GS_BATTLE_ACTIVITY_START},
    {kActivityResult, Recv_NET_GS_BATTLE_ACTIVITY_RESULT},
    {kArenaStart, Recv_NET_GS_BATTLE_ARENA_START},
    {kWizardOpponents, Recv_NET_GS_BATTLE_WIZARD_LIST},
    {kWizardResult, Recv_NET_GS_BATTLE_WIZARD_RESULT},
    {kBossState, Recv_NET_GS_ACTIVITY_BOSS_INFO},
    {kBossKilled, Recv_NET_GS_ACTIVITY_BOSS_KILLED},
    {kBossStart, Recv_NET_GS_BATTLE_BOSS_START},
    {kBossDamage, Recv_NET_GS_BATTLE_BOSS_HP},
    {kBossResult, Recv_NET_GS_BATTLE_BOSS_END},
    {kCrazyAdventureStart, Recv_NET_GS_BATTLE_ADVENTURE_START},
    {kCrazyAdventureResult, Recv_NET_GS_BATTLE_ADVENTURE_RESULT},
    {kPassCrazyAdventureFloor, Recv_NET_GS_BATTLE_ADVENTURE_PASS},
    {kTreasureStart, prepareBattle},
    {kTreasureResult, Recv_NET_GS_BATTLE_TREASURE_RESULT},
    {kFestivalStart, prepareBattle},
    {kFestivalResult, Recv_NET_GS_BATTLE_FESTIVAL_RESULT},
};
// Built before main() starts, which is why nothing calls it. The list it takes is constexpr and
// therefore complete by then, whatever the order in which files are initialized. A new message
// needs a line in the list and nothing else here.
static const MessageTable s_table(kHandlers);
