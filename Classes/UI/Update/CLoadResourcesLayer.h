#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/Patch/CDownloadDelegateCallBack.h"
#include "Classes/UI/Update/UpdateTipsLayer.h"
#include "extensions/Studio/GUI/LoadingBar.h"

#include <atomic>

namespace Dunmarrow {

// The screen between the logo and the sign-in. It starts the patcher and has the game go on when that has finished;
// nobody gets past it otherwise. The patcher's thread only leaves a state here, which the next frame acts on.
class CLoadResourcesLayer : public CGameBaseLayer,
                            public CDownloadDelegateCallBack,
                            public SingleInstance<CLoadResourcesLayer> {
public:
    enum State {
        kChecking = 0,
        kSizeReported = 1,
        kAsking = 2,
        kDownloading = 3,
        kFinishReported = 5,
        kLoading = 6,
        kDone = 7,
        kFailed = 8,
    };

    static CLoadResourcesLayer *create() { return orvel2d::createObject<CLoadResourcesLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;

    void onDownloadError() override { m_state = kFailed; }
    void onNeedDownload(int count, std::uint64_t bytes) override;
    void onDownloadFinished() override { m_state = kFinishReported; }

    void confirm(); // the player has agreed to the download
    void tryAgain();
    std::uint64_t GetTotalSize() const { return m_reportedSize; }
    State GetDownloadStatus() const { return m_state; }

private:
    void setLoadingState(State state);
    void moveOn(State from, State to);
    void show(State state);
    void showError();
    void updateProgress();

    std::atomic<State> m_state = kChecking;
    std::atomic<int> m_reportedCount = 0;
    std::atomic<std::uint64_t> m_reportedSize = 0;
    float m_sinceProgress = 0;

    orvel2d::ui::Label *m_stateLabel = nullptr;
    orvel2d::ui::ImageView *m_progressPanel = nullptr;
    orvel2d::ui::LoadingBar *m_bar = nullptr;
    orvel2d::ui::Label *m_progressLabel = nullptr;
    // Made before the patcher starts: later their files may be of two versions.
    orvel2d::StrongRef<UpdateTipsLayer> m_prompt;
    orvel2d::StrongRef<NetExceptionTipsLayer> m_errorPopup;
};

} // namespace Dunmarrow
