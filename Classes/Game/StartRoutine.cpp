/*
 * Brings the game from launch to the login screen, and takes it back there or out of the program.
 * initializeRoutine prepares the parts and pushes the first message; after that the steps run as
 * event handlers, and most pass control on by pushing a message or opening a screen. The tables
 * load on a thread of their own, which reports through g_nTableLoadState, and update functions on
 * the director wait for that. s_status holds the step reached.
 */
#include "Classes/Game/StartRoutine.h"

#include "Classes/Common/CharBuffer.h"
#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/ResourceUnreadable.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CPrivateChatHistory.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CSoundManager.h"
#include "Classes/Game/FrameRoutine.h"
#include "Classes/Game/ScreenResolution.h"
#include "Classes/Game/SearchPaths.h"
#include "Classes/NetWork/FrameCoding.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/Patch/AssetsKits.h"
#include "audio/SimpleAudioEngine.h"
#include "engine/base/CCLog.h"
#include "engine/director/CCDirector.h"
#include "engine/files/CCFileUtils.h"
#include "platform/Clock.h"
#include "platform/Errand.h"

#include <csignal>
#include <system_error>
#include <thread>

using namespace orvel2d;
using Dunmarrow::CGameDataManager;
using Dunmarrow::Data::CPlayer;
using Dunmarrow::EventSystem::strEventMsg;
using Dunmarrow::Game::CRootScene;

enum StartupStatus { kLogo = 1, kUpdateCheck, kLoaded, kLogin };

static int s_status = 0;
// At 0, when nobody has set it, the game doesn't look for updates.
static std::int32_t s_launchNumber = 0;
static bool s_looksForUpdates = true;
static bool s_inBackground = false;
// quitGame joins it before anything is taken down.
static std::jthread s_loader;

void SetAppLaunchNumber(std::int32_t number) {
    s_launchNumber = number;
}

void initializeRoutine() {
    constexpr int kFirstLaunchWithUpdates = 3;
    constexpr char kLine[] = "-------------------------------------------------------------";
    CCLog("INFO: initialize routine start");
    std::signal(SIGPIPE, SIG_IGN); // writing to a closed connection is an error like any other
    setErrorListener([](const char *text) {
        logError("%s", text);
        ResourceUnreadable::runAll(); // a damaged file can be behind any of them, and to look costs little
    });
    initializePaths();
    logTips(kLine);
    logTipsFormat(__func__, __LINE__, "----Application Build[%s..%s]----", __DATE__, __TIME__);
    logTips(kLine);

    initializeResolution();
    Dunmarrow::CCharBuffer::getInstance().initialize();
    initializeNetwork();
    initializeGameNetwork();
    RegisterNetHandlers();
    RegisterEventTypeHandlers();
    RegisterBattleEventHandlers();
    // Stands before the first push of this function, so the startup message at its end is not
    // cleared away.
    ClearEvents();
    LoadStrings();
    LoadErrorTips();
    CCFileUtils::sharedFileUtils()->setPopupNotify(true);

    CCDirector *director = CCDirector::sharedDirector();
    director->SetUpdateFunction(nullptr);
    director->SetLoopFunction(updateRoutine);
    CRootScene *scene = CRootScene::getInstance();
    scene->initializeInterface();
    director->runWithScene(scene);
    logTips("initialize Routine successful!");

    // Launch 2 goes without, launch 3 looks. onStartupUpdateCheck reads the flag later.
    s_looksForUpdates = s_launchNumber >= kFirstLaunchWithUpdates;
    logTipsFormat(__func__, __LINE__,
                  s_looksForUpdates ? "----update by start number[%d] [%s..%s]----"
                                    : "----update not to start begin[%d] [%s..%s]----",
                  s_launchNumber, __DATE__, __TIME__);
    // Last, because the steps it sets off need the handlers, the texts and the running scene.
    PushGameMsgStartup();
}

// Steps

void setStartupStatus(int status) {
    s_status = status;
    CCLog("[RUD]:swith to the statup status[%d]", status);
}

// The way into the game. A patch that has spoilt one of its screens goes, or it would keep every later one away. False
// when the screen doesn't open without it either.
static bool opensOnTheWayIn(InterfaceIndex screen) {
    const auto opens = [screen] {
        OpenInterface(screen);
        // OpenInterface is not asked for a result: the screen has opened if it is now the current
        // one.
        return CRootScene::getInstance()->GetCurInterfaceLayer() == screen;
    };
    if (opens())
        return true;
    patcher::patcherClearPatchHook();
    // Entries found while the patch was there could still lead to its files, so they go before the
    // second try.
    CCFileUtils::sharedFileUtils()->purgeCachedEntries();
    return opens();
}

void onStartupShowLogo(strEventMsg *) {
    setStartupStatus(kLogo);
    opensOnTheWayIn(LogoInterface);
}

void onStartupUpdateCheck(strEventMsg *) {
    setStartupStatus(kUpdateCheck);
    // The settings follow at once when there is nothing to look for or the update screen doesn't
    // open, so a spoilt screen can't stop the start.
    if (!s_looksForUpdates || !opensOnTheWayIn(UpdateInterface)) // which goes on by itself
        PushGameMsgLoadSettings();
}

void loadLocalConfigFiles(strEventMsg *) {
    readMusicSettings();
    ApplySoundVolume();
    readLoginInfo();
    readAppInternalConfig();
    readPlatformConfig();
    // Comes after the settings have been read, so they are in place before the tables begin to
    // load.
    startLoadDataThread();
}

void onStartupOpenLogin(strEventMsg *) {
    constexpr int kPlatformWithoutLogin = 1;
    setStartupStatus(kLogin);
    // Such a platform gets the status but no screen, and the game flags stay as they are.
    if (g_nPlatformId == kPlatformWithoutLogin)
        return;
    g_bInGame = false;
    g_fDisconnectedTime = 0;
    opensOnTheWayIn(LoginInterface);
}

void onReturnToLogin(strEventMsg *) {
    // resetGameState leaves the connection alone, so it is closed here.
    disconnectGameNetwork();
    resetGameState();
    HasLastLoginInfo = BackAtLogin;
}

void onStartupStatusNone(strEventMsg *) {}

// Tables and sounds

static void loadDataThreadMain(platform::Errand) {
    CGameDataManager::getInstance().InitAllData();
    // Set only when all tables are in, since updateSoundPreload takes it as leave to go on.
    g_nTableLoadState = TablesLoaded;
}

void startLoadDataThread() {
    try {
        s_loader = std::jthread(loadDataThreadMain, platform::Errand());
    } catch (const std::system_error &error) {
        logErrorFormat(__func__, __LINE__, "the tables are loaded without a thread: %s", error.what());
        // The caller waits until the tables are loaded, but the state is set just the same and the
        // start goes on.
        loadDataThreadMain({});
    }
}

static void startupUpdateHook(float) {
    if (s_status != kLoaded)
        return;
    // Takes itself off first, so that the message is pushed once.
    CCDirector::sharedDirector()->SetUpdateFunction(nullptr);
    PushGameMsgConfigLoaded();
}

// Called again and again until the tables are in. Moving the state on to SoundsLoaded keeps the
// sounds from being loaded twice.
void updateSoundPreload(float) {
    if (g_nTableLoadState != TablesLoaded)
        return;
    const std::int64_t begin = platform::Clock::now();
    preloadAllSoundEffect();
    // The clock counts microseconds: a difference of 250000 is logged as 0.25 s.
    CCLog("[Function]:Exec[%s][time=%.4fs]", "preloadAllSoundEffect", double(platform::Clock::now() - begin) / 1e6);
    g_nTableLoadState = SoundsLoaded;
    setStartupStatus(kLoaded);
    CCDirector::sharedDirector()->SetUpdateFunction(startupUpdateHook);
}

// The way out and back

void resetGameState() {
    g_nServerStage = SignedOut;
    g_bInGame = false;
    g_fDisconnectedTime = 0;
    forgetNewRole();
    // The model is emptied before the screens go, so whatever a screen does while it is cleared
    // finds no player data.
    CPlayer::getInstance().ReleaseAllData();
    CRootScene::getInstance()->ClearAllLayers();
    ReleaseSharedLayers();
}

void appDidEnterBackground() {
    logTips("Enter Background!");
    s_inBackground = true;
    CPlayer::getInstance().SendHeroBattleValue(true);
    Dunmarrow::CPrivateChatHistory::getInstance().savePrivateChatRecords(); // it may be ended there without a word
}

void appWillEnterForeground() {
    logTips("Enter Foreground!");
    // The exchange lets one return from the background count once. A line that closed meanwhile is
    // reported now, when the player can see it.
    if (std::exchange(s_inBackground, false) && getNetConnectState() == LineClosed)
        generateDisconnectMsg();
}

void quitGame() {
    patcher::AssetsKits::getInstance().stop();
    // The thread still writes to the tables, so the program waits for it to finish, however far it
    // has come.
    if (s_loader.joinable())
        s_loader.join();
    CCDirector *director = CCDirector::sharedDirector();
    director->SetUpdateFunction(nullptr);
    // Without the loop function no further frame runs updateRoutine while the parts are taken
    // down.
    director->SetLoopFunction(nullptr);
    resetGameState(); // what is kept for the player is saved
    stopGameNetwork();
    OrvelSound::SimpleAudioEngine::end();
    director->end();
}
