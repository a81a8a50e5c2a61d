// How the player comes into the game: who it is, what it owns, how far it has come, and in through the door.

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Social/CActivateKeyLayer.h"
#include "Classes/UI/Trials/TrialScreens.h"

#include <algorithm>
#include <optional>

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;

// --- How requests of every module end without an answer

// Some errors speak of the account, and some refuse what isn't awaited: a master's command, a gift code.
static bool refusesOpenRequest(int error) {
    constexpr int kElsewhere = 5, kSuspended = 16, kKickedByMaster = 18, kBadCommand = 21;
    constexpr int kFirstOfGiftCode = 113, kLastOfGiftCode = 118;
    return error != kElsewhere && error != kSuspended && error != kKickedByMaster && error != kBadCommand &&
           (error < kFirstOfGiftCode || error > kLastOfGiftCode);
}

static void Recv_NGL_ServerError(Reader &reader) {
    constexpr int kKicked = 4, kOffline = 10;
    const int code = reader.PopRef<std::int32_t>();
    awaitPage(0); // or a later admission would pull the player to his alliance
    if (CActivateKeyLayer::isOpen())
        CActivateKeyLayer::instance()->onRefusal();
    RemoveNetDelayLayer();
    const char *text = GetErrorTips(std::uint32_t(code));
    if (text)
        ShowTipsMessage(text);
    if (code == kKicked || code == kOffline)
        AddNetDisconnectTipsLayer(text ? text : GetString(kConnectionLostText));
    else if (g_nServerStage != AtGameServer && g_bInGame)
        disconnectGameNetwork(); // nobody is signed in on the new line: it is as good as lost
    else if (g_nServerStage == AtGameServer && refusesOpenRequest(code))
        g_pGameNetManager->openRequests().onRefusal();
}

// All that was asked before the heartbeat has been dealt with.
static void Recv_NGL_Heartbeat(Reader &) {
    if (g_pGameNetManager->openRequests().onHeartbeat())
        RemoveNetDelayLayer();
}

// --- Who the player is

static void Recv_NGL_OpenRoleSelect(Reader &) {
    if (g_bInGame) // the role has gone while the line was down
        resetGameState();
    OpenInterface(SelectRoleInterface);
}

// The novice guide goes on behind the step that the player has reached, but waits at some for the level that opens a
// feature.
static int guideStepAfterLogin(int reached, int level) {
    const SFreshmanGuide *row = tables().GetGuideInfoData(std::uint16_t(reached));
    const bool isWaiting = std::ranges::any_of(
        levelLessons(), [&](const LevelLesson &lesson) { return reached == lesson.step && level < lesson.level; });
    return row && !isWaiting ? row->nextStep : reached;
}

// To half a record's player nothing of what follows belongs: it counts as a lost line.
static const _SSCPlayerData &readPlayer(Reader &reader) {
    try {
        return reader.PopRef<_SSCPlayerData>();
    } catch (const Net::PacketEndException &) {
        disconnectGameNetwork();
        RemoveNetDelayLayer();
        ShowTipsMessage(GetString(kConnectionLostText));
        throw;
    }
}

// Where the guide stands for him. Who has no step yet begins with the opening, also if his line went while the role was
// being made.
static void takeUpGuide(const _SSCPlayerData &record) {
    g_bGuideStepShown = false;
    if (record.guideStep > 0) {
        forgetNewRole(); // he was making another one
        g_GuideId = std::uint16_t(guideStepAfterLogin(record.guideStep, record.level));
    } else if (FreshmanStatus == 1) {
        g_playMode = OpeningDue;
        g_GuideId = kOpeningStep;
    }
}

static void storePlayer(_SSCPlayerData record) {
    constexpr int kAuguriesADay = 10;
    g_nServerStage = AtGameServer;
    g_pGameNetManager->openRequests().onNewLine();
    SendRequest(kHeartbeat);
    awaitPage(0);
    record.auguries = std::int8_t(kAuguriesADay - record.auguries);
    g_MissionProgress.shownPlotId = std::int32_t(record.shownPlotId);
    CPlayer::getInstance().SetCurTiliTickTime(record.staminaTime);
    CPlayer::getInstance().InitPlayerData(&record);
}

struct Place {
    int page;
    EventPage eventPage;
};
static std::optional<Place> s_placeBefore; // where his line was lost, until all has come

// The line was lost and is back, and what the screens show is over. The login screen is there for a line that goes
// again before all has come.
static void leaveWhatIsOver() {
    s_placeBefore = {Game::CRootScene::getInstance()->GetCurInterfaceLayer(), shownEventPage()};
    resetGameState();
    OpenInterface(LoginInterface);
    AddNetDelayLayer(true);
}

static void Recv_NGL_PlayerData(Reader &reader) {
    const _SSCPlayerData &record = readPlayer(reader);
    s_placeBefore.reset();
    if (g_bInGame)
        leaveWhatIsOver();
    CPlayer::getInstance().ReleaseAllData();
    takeUpGuide(record);
    g_bRechargeOpen = record.isRechargeOpen;
    storePlayer(record);
    writeLoginInfo();
    CEveryDayUIData::getInstance().InitFromPlayer();
    UpdatePlatformRoleInfo();
}

// The line was lost and is back, in the middle of something that goes on.
static void Recv_NGL_PlayerDataReload(Reader &reader) {
    const _SSCPlayerData &record = readPlayer(reader);
    g_bReconnect = 0;
    RemoveNetDelayLayer();
    CCompetitionRankData::getInstance().forgetOpenLists();
    storePlayer(record);
    CPlayerObserver::tell(&CPlayerObserver::onLineBack);
}

// --- What the player owns

static void Recv_NGL_ObjectList(Reader &reader) {
    CPlayer &player = CPlayer::getInstance();
    const SSCItemInfo counts = reader.PopRef<SSCItemInfo>();
    for (int left = counts.heroes; left > 0; --left)
        player.AddHero(CHero::CreateHero(reader.PopPtr<SSCHero>()));
    for (int left = counts.debris; left > 0; --left) {
        const auto &pile = reader.PopRef<SSCDebris>();
        CDebrisItem::CreateOrAddDebris({pile.kind, pile.id, pile.count});
    }
    for (int left = counts.equips; left > 0; --left)
        player.AddEquip(CEquip::CreateEquip(reader.PopPtr<SSCEquip>()));
    for (int left = counts.partners; left > 0; --left)
        reader.PopPtr<SSCPartnerObject>();
    for (int left = counts.items; left > 0; --left)
        player.AddItem(CItem::CreateItem(reader.PopPtr<SSCItem>()));
}

// --- How far the player has come, the last message of the way in

static void setCurrentMission(int missionId) {
    if (missionId == 0)
        missionId = kFirstMission;
    const SChapterBaseData *chapter = tables().GetBaseChapterData(missionId / 100);
    if (!chapter) {
        gameLog::assertInfo("error wStoryId", "Recv_NGL_TaskInfo", __LINE__);
        if (const SChapterBaseData *first = tables().GetBaseChapterData(kFirstMission / 100)) {
            chapter = first;
            missionId = kFirstMission;
        }
    }
    g_MissionProgress.chapterId = missionId / 100;
    g_MissionProgress.missionIndex = chapter ? missionIndexOf(missionId) : 0;
    g_MissionProgress.missionId = chapter ? chapter->missions[g_MissionProgress.missionIndex] : missionId;
    if (g_MissionProgress.missionId != missionId)
        gameLog::assertInfo("error wMisssionId", "Recv_NGL_TaskInfo", __LINE__);
}

// What the server has named as worn is put on when it is there, fits the slot and is on no hero yet.
static void wearNamedEquip(CHero &hero, int slot) {
    const std::uint64_t code = hero.GetEquipUniqueIdByPos(slot);
    CEquip *equip = code != 0 ? CPlayer::getInstance().GetEquipByUniqueCode(code) : nullptr;
    if (equip && !equip->IsEquipUsed() && equip->GetEquipType() == slot)
        equip->SetOwner(&hero);
    else if (code != 0 && !hero.GetEquipByPos(slot))
        hero.SetEquipByPos(slot, 0);
}

// The heroes find their equipment, and those beside whom they are stronger.
static void LinkLoginObjects() {
    CPlayer &player = CPlayer::getInstance();
    std::vector<CHero *> heroes;
    player.GetHeroInBag(heroes, false);

    player.CalcDeckPassiveSkills();
    for (CHero *hero : heroes)
        hero->UpdateCollocation();
    for (CHero *hero : heroes)
        for (int slot = 1; slot <= CHero::kEquipSlots; ++slot)
            wearNamedEquip(*hero, slot);
    g_bCollocationEnabled = 1;
}

static void comeBackTo(const Place &place) {
    g_bReconnected = !takeWhetherTold();
    if (isNoviceGuideShown())
        return;
    const int page = place.page;
    if (page == EventInterface)
        openEventPage(place.eventPage);
    else if (canComeBackTo(page))
        OpenInterface(page);
    else if (page == KillBossShowInterface || page == KillBossChallengeInterface) // between two fights
        enterEventWithLevel14();
}

static void enterGame() {
    for (const int behind : {UpdateInterface, CreateRoleInterface, SelectRoleInterface, ServerListInterface,
                             SelectServerInterface, LogoInterface})
        CloseInterface(behind);
    onGameEntered();
    RemoveNetDelayLayer();
    if (g_playMode == OpeningDue) {
        g_MissionProgress.missionId = kOpeningMission;
        OpenInterface(OpeningInterface);
    } else {
        OpenInterface(HomePageInterface);
        if (const std::optional<Place> place = std::exchange(s_placeBefore, std::nullopt))
            comeBackTo(*place);
    }
    g_bInGame = true;
    g_fDisconnectedTime = 0;
}

static void Recv_NGL_TaskInfo(Reader &reader) {
    const std::uint32_t missionId = reader.PopRef<std::uint32_t>();
    const std::uint32_t eliteMissionId = reader.PopRef<std::uint32_t>();
    reader.PopList<std::uint32_t, SMissionChallengeDataInfo>([&](SMissionChallengeDataInfo record) {
        record.stars = std::min<std::uint8_t>(record.stars, kAllStars);
        CGmameResetBuyTimesData::getInstance().setMissionChallengeData(&record);
        if (record.missionId == missionId)
            g_MissionProgress.hasStars = record.stars > 0;
    });
    setCurrentMission(int(missionId));
    g_MissionProgress.eliteMissionId = int(eliteMissionId);
    LinkLoginObjects();
    enterGame();
}

static constexpr MessageHandler kHandlers[] = {
    {kServerError, Recv_NGL_ServerError},       {kHeartbeat, Recv_NGL_Heartbeat},
    {kNoRoleYet, Recv_NGL_OpenRoleSelect},      {kPlayerData, Recv_NGL_PlayerData},
    {kObjectList, Recv_NGL_ObjectList},         {kMissionProgress, Recv_NGL_TaskInfo},
    {kReloadPlayer, Recv_NGL_PlayerDataReload},
};
static const MessageTable s_table(kHandlers);
