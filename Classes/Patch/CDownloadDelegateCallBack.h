#pragma once

#include <cstdint>

// Who waits for an update. It is told on the patcher's own thread, once for each run, and should only take note.
class CDownloadDelegateCallBack {
public:
    virtual void onDownloadError() {}
    // For a patcher that asks before it downloads; ours doesn't.
    virtual void onNeedDownload(int count, std::uint64_t bytes) {}
    virtual void onDownloadFinished() {}

protected:
    ~CDownloadDelegateCallBack() = default;
};
