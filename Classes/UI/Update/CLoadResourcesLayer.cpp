/*
 * Shows the update and takes the patcher's reports over into the game. onEnter() starts
 * AssetsKits, whose callbacks leave a state that update() acts on: a size leads to the prompt, or
 * straight to loading if there is nothing to fetch, and a finished download leads to loading too.
 * Loading renews caches and texts, pushes the settings message and ends in kDone. A failure brings
 * up the error popup, from which tryAgain() goes back to checking.
 */
#include "Classes/UI/Update/CLoadResourcesLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/Patch/AssetsKits.h"
#include "engine/base/CCLog.h"
#include "engine/files/CCFileUtils.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "engine/rendering/CCTextureCache.h"

using namespace orvel2d;
using Dunmarrow::CLoadResourcesLayer;
using patcher::AssetsKits;

void onNetExceptionButton() {
    if (CLoadResourcesLayer *screen = CLoadResourcesLayer::instance())
        screen->tryAgain();
}

namespace Dunmarrow {

static const InterfaceScreen<CLoadResourcesLayer> s_screen(UpdateInterface);

static constexpr int kStoppedText = 10, kCheckingText = 32, kLoadingText = 33, kNotSavedText = 1700;

static const char *textOf(int id) {
    const char *text = GetString(id);
    return text ? text : "";
}

// A name may now lead to another file, and a file have another content. What is on the screen keeps its pictures.
static void renewLoadedFiles() {
    CCFileUtils::sharedFileUtils()->purgeCachedEntries();
    CCSpriteFrameCache::purgeSharedSpriteFrameCache();
    CCTextureCache::purgeSharedTextureCache();
    // The texts come after the purge, so that they are read from the new files.
    LoadStrings();
    LoadErrorTips();
}

bool CLoadResourcesLayer::init() {
    if (!initializeLayerFromJsonFile("json/deal_resources.json"))
        return false;
    find<ui::ImageView>(1)->setScale(2);
    m_stateLabel = find<ui::Label>(4);
    m_progressPanel = find<ui::ImageView>(2);
    m_bar = find<ui::LoadingBar>(1, m_progressPanel);
    m_bar->setPercent(0);
    m_progressLabel = find<ui::Label>(3, m_progressPanel);
    m_progressLabel->setText("0MB/0MB");
    m_prompt = UpdateTipsLayer::create();
    m_errorPopup = NetExceptionTipsLayer::create();
    // Later code uses both without a test, so the screen fails here if either is missing.
    return m_prompt && m_errorPopup;
}

void CLoadResourcesLayer::onEnter() {
    CGameBaseLayer::onEnter();
    setLoadingState(kChecking);
    // The state and the callback are set before the start, so that no early report is overwritten
    // or missed.
    AssetsKits::getInstance().SetCallBackDelete(this);
    AssetsKits::getInstance().startUpdate();
    scheduleUpdate();
}

void CLoadResourcesLayer::onExit() {
    unscheduleUpdate();
    AssetsKits::getInstance().SetCallBackDelete(nullptr);
    CGameBaseLayer::onExit();
}

void CLoadResourcesLayer::onNeedDownload(int count, std::uint64_t bytes) {
    m_reportedCount = count;
    m_reportedSize = bytes;
    // Written last: whoever sees this state finds the count and the size already in place.
    m_state = kSizeReported;
}

void CLoadResourcesLayer::update(float dt) {
    constexpr float kSecondsApart = 1;
    // One copy for the whole chain. A report that arrives meanwhile waits for the next frame.
    const State state = m_state;
    if (state == kFailed) {
        showError();
    } else if (state == kSizeReported) {
        moveOn(state, m_reportedSize != 0 || m_reportedCount != 0 ? kAsking : kLoading);
    } else if (state == kFinishReported) {
        moveOn(state, kLoading);
    } else if ((state == kDownloading || state == kChecking) && (m_sinceProgress += dt) > kSecondsApart) {
        // With frames of 0.25 s the sum after four is 1, which isn't above 1, so the fifth comes
        // here.
        m_sinceProgress = 0;
        if (state == kChecking && AssetsKits::getInstance().isFetching())
            moveOn(state, kDownloading);
        updateProgress();
    }
    // Reads the state anew, so a step to kLoading just above is carried out in the same frame.
    if (m_state == kLoading) {
        renewLoadedFiles();
        PushGameMsgLoadSettings();
        setLoadingState(kDone);
    }
}

void CLoadResourcesLayer::confirm() {
    moveOn(kAsking, kDownloading);
    AssetsKits::getInstance().confirmDownload();
}

void CLoadResourcesLayer::tryAgain() {
    m_errorPopup->removeFromParentAndCleanup(true);
    // Before the restart, because this overwrites whatever state is there.
    setLoadingState(kChecking);
    AssetsKits::getInstance().executeCommand(AssetsKits::kRestart);
}

void CLoadResourcesLayer::setLoadingState(State state) {
    m_state = state;
    show(state);
}

// Unless the patcher has reported something else meanwhile, which must not get lost.
void CLoadResourcesLayer::moveOn(State from, State to) {
    // A failed exchange writes the present state into from, which is only a copy. If kFailed has
    // replaced kAsking, it stays, and the next frame shows the error.
    if (m_state.compare_exchange_strong(from, to))
        show(to);
}

void CLoadResourcesLayer::show(State state) {
    if (state == kDone)
        return;
    m_stateLabel->setVisible(state == kChecking || state == kLoading);
    m_stateLabel->setText(textOf(state == kLoading ? kLoadingText : kCheckingText));
    m_progressPanel->setVisible(state == kDownloading);
    // Taken off first in each state, so it never gets a second parent; m_prompt keeps it alive.
    m_prompt->removeFromParentAndCleanup(true);
    if (state == kAsking) {
        m_touchGroup->addChild(m_prompt);
        m_prompt->ShowDownloadSize(GetTotalSize());
    } else if (state == kLoading) {
        CCLog("Enum_LoadingResources %s", textOf(kLoadingText));
    }
}

void CLoadResourcesLayer::showError() {
    // update() calls this each frame while the state is kFailed, but the popup is added once.
    if (m_errorPopup->getParent())
        return;
    show(kFailed);
    m_touchGroup->addChild(m_errorPopup);
    m_errorPopup->SetTipsText(textOf(AssetsKits::getInstance().couldNotWrite() ? kNotSavedText : kStoppedText));
}

void CLoadResourcesLayer::updateProgress() {
    const std::string progress = AssetsKits::getInstance().getProgressString();
    // "45-3MB/7MB" sets the bar to 45 and the label to "3MB/7MB". Without a dash, npos + 1 is 0
    // and the label gets the whole string.
    m_bar->setPercent(std::atoi(progress.c_str()));
    m_progressLabel->setText(progress.substr(progress.find('-') + 1));
}

} // namespace Dunmarrow
