/*
 * Does the transfers of an update on a thread of its own, which ends by moving the phase on and so
 * wakes the update thread. A package or library is a single file that downloader 0 resumes;
 * resources are shared among workers with a downloader each, which take files from the common list
 * and move each into the patch folder once it is whole. What is missing has to be measured before
 * a transfer starts, because the progress is worked out from the total set there. Whether the
 * resources succeeded is read from `m_status`, which therefore has to be kNoError when the workers
 * begin.
 */
#include "Classes/Patch/AssetsKits.h"

#include "Classes/Patch/DownFileList.h"
#include "Classes/Patch/patcher-files.h"
#include "Classes/Patch/patcher-loader.h"
#include "Classes/Patch/patcher-log.h"

#include <system_error>

namespace patcher {

// The download thread

void AssetsKits::startDownloadThread(Phase phase) {
    // Assigning joins the old thread, which needs `m_lock` for its last moveOn. Waiting here with
    // that lock held could deadlock; runPhase is called without it.
    m_downloadThread = {}; // that of the phase before
    try {
        m_downloadThread = std::jthread([this, phase] { finishDownload(phase); });
    } catch (const std::system_error &) {
        patcherErrorLog("error: [download APK]- %s", "create thread error!");
        // The step is already kStarted, so without a thread nothing else would ever leave this
        // phase.
        end(false);
    }
}

void AssetsKits::finishDownload(Phase phase) {
    if (phase == kFetchResources) {
        createResourceChildThread();
        return end(m_status == kNoError);
    }
    const bool succeeded = m_downloaders[0]->download() == downloader::kSuccess;
    if (!succeeded)
        noteFailure(m_downloaders[0]->failure());
    // A package ends the run here. After a library the resources phase follows even when no
    // resources were chosen; downloadRes then ends the run as a success.
    if (!succeeded || phase == kFetchPackage)
        return end(succeeded);
    completeLibProgress();
    moveOn(kFetchResources);
}

// Resources: many small files, each one whole or not at all

void AssetsKits::downloadRes() {
    if (!(m_chosenKinds & kResources))
        return end(true);
    patcherDebugLog("downloadRes start, tag = %d", m_chosenKinds);
    startDownloadThread(kFetchResources);
}

// Returns when all workers have ended. Fewer than four do the same work.
void AssetsKits::createResourceChildThread() {
    std::vector<std::jthread> workers;
    try {
        for (int worker = 0; worker < kWorkers; ++worker)
            workers.emplace_back([this, worker] { downloadResourceLoop(worker); });
    } catch (const std::system_error &) {
        patcherErrorLog("create resource child thread[%zu] failed!", workers.size());
    }
    // Without this status the run would pass for a success, as no worker was there to report a
    // failure.
    if (workers.empty()) {
        m_status = kNoWorker;
        return;
    }
    // Destroying a jthread joins it, so the status that finishDownload reads next is final.
    workers.clear();
    patcherDebugLog("%s: resource all child thread over!", __func__);
    patcherDebugLog("%s: function finished!", __func__);
}

void AssetsKits::downloadResourceLoop(int worker) {
    downloader &loader = *m_downloaders[worker];
    // One name for each worker, such as "incoming/2", so that no two of them write to the same
    // file.
    const std::string incoming = incomingFolder() + std::to_string(worker);
    patcherDebugLog("%s: loop start [%p]", __func__, static_cast<void *>(&loader));
    while (const strDownInfo *file = m_list->nextDownloadInfo()) {
        // Tested only with a file in hand, so a worker that finds the list used up leaves the
        // status alone. Whichever of the two failure statuses is written last, finishDownload sees
        // a failure.
        if (m_list->hasFailed()) {
            m_status = kAnotherDownloadFailed;
            break;
        }
        // Lives for one file only, so the downloader has to be given the new address before each
        // download.
        Arrival arrival{*this};
        loader.setProgressCallback(&arrival, Arrival::follow, true);
        loader.setDownloadInfo(resourceUrl() + escapePath(file->path), incoming, false, "0.0.0.0", file->md5, true,
                               file->size);
        const bool hasArrived = loader.download() == downloader::kSuccess;
        if (!hasArrived || !moveFile(incoming, getPatchAssetsPath() + file->path)) {
            // A file that arrived but couldn't be moved is the disk's fault, even if the
            // downloader itself had no trouble writing.
            if (hasArrived || loader.couldNotWrite())
                m_couldNotWrite = true;
            noteFailure(hasArrived ? "it can't be written: " + std::string(file->path) : loader.failure());
            m_list->addFailed();
            m_status = kDownloadFailed;
            removeFile(incoming);
            break;
        }
        // Settles the count at the listed size, whatever the last progress report said.
        arrival.reach(std::int64_t(file->size));
    }
    patcherDebugLog("%s: loop finished [%p]", __func__, static_cast<void *>(&loader));
}

void AssetsKits::addDownloadedSize(std::int64_t bytes) {
    m_resourceProgress.transferred += bytes;
}

// Adds only the difference to the last report: 300 and then 500 bytes add 200. When a retry starts
// over and reports 100, it adds -400, so the shared sum stays right.
void AssetsKits::Arrival::reach(std::int64_t now) {
    kits.addDownloadedSize(now - std::exchange(bytes, now));
}

int AssetsKits::Arrival::follow(void *self, double, double downloaded, double, double) {
    static_cast<Arrival *>(self)->reach(std::int64_t(downloaded));
    return 0;
}

// Package and library: one large file each, which goes on where it stopped

std::int64_t AssetsKits::getFullApkRemainSize() {
    return checkLocalPackage(getFullApkPath(), m_web.fullPackage, m_packageProgress);
}

std::int64_t AssetsKits::getApkRemainSize() {
    return checkLocalPackage(getApkPath(), m_web.package, m_packageProgress);
}

std::int64_t AssetsKits::getLibRemainSize() {
    return checkLocalPackage(getLibPath(), m_web.library, m_libraryProgress);
}

// Keeps what an earlier run fetched of this very version, and gives the bytes that are still missing.
std::int64_t AssetsKits::checkLocalPackage(const std::string &file, const Offer &offer, Progress &progress) {
    progress.total = offer.size;
    const auto length = fileSize(file);
    // A shorter file of the same version is kept unchecked, since its digest can't match yet; a
    // complete one must match, and a longer one is dropped. With 600 of 1000 bytes there,
    // `present` becomes 600 and the result 400.
    if (length && readMarker(file) == offer.version &&
        (*length < offer.size || (*length == offer.size && checkFileMd5WithHex(file, offer.md5, true) == 0))) {
        progress.present = *length;
        return offer.size - *length;
    }
    if (removeFile(markerOf(file)) == 0)
        patcherErrorLog("Patcher: delete file[%s],version[%s],md5[%s] - version info.", file.c_str(),
                        offer.version.c_str(), offer.md5.c_str());
    patcherErrorLog("Patcher: delete file[%s],version[%s],md5[%s].", file.c_str(), offer.version.c_str(),
                    offer.md5.c_str());
    removeFile(file);
    return offer.size;
}

void AssetsKits::downloadApk() {
    // decideUpdate chooses one program at most, so this one bit tells the two packages apart.
    const bool isFull = m_chosenKinds & kFullPackage;
    const Offer &offer = isFull ? m_web.fullPackage : m_web.package;
    const std::string url = m_updateUrl + offer.path, file = isFull ? getFullApkPath() : getApkPath();
    patcherDebugLog("%s start, url=%s, file=%s", isFull ? "downloadFullApk" : "downloadApk", url.c_str(), file.c_str());
    prepareFileDownload(url, file, offer, m_packageProgress);
    startDownloadThread(kFetchPackage);
}

void AssetsKits::downloadLib() {
    const std::string url = m_resAndLibUrl + m_web.library.path;
    patcherDebugLog("downloadLib start, url=%s, file=%s", url.c_str(), getLibPath().c_str());
    prepareFileDownload(url, getLibPath(), m_web.library, m_libraryProgress);
    startDownloadThread(kFetchLibrary);
}

void AssetsKits::prepareFileDownload(const std::string &url, const std::string &file, const Offer &offer,
                                     Progress &progress) {
    m_downloaders[0]->setProgressCallback(&progress, Progress::follow, true);
    m_downloaders[0]->setDownloadInfo(url, file, true, offer.version, offer.md5, true, offer.size);
}

int AssetsKits::Progress::follow(void *self, double toDownload, double downloaded, double, double) {
    auto &progress = *static_cast<Progress *>(self);
    if (toDownload > 0 && toDownload <= double(progress.total)) {
        progress.present = progress.total - std::int64_t(toDownload);
        progress.transferred = std::int64_t(downloaded);
    }
    return 0;
}

void AssetsKits::completeLibProgress() {
    // With a total of 1000 and 600 present this sets 400, so the library counts in full while the
    // resources are fetched, whatever was reported last.
    m_libraryProgress.transferred = m_libraryProgress.total - m_libraryProgress.present;
}

} // namespace patcher
