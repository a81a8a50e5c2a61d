/*
 * Runs an update as a state machine: a phase and a step, changed under `m_lock`, and one thread
 * that sleeps until the step asks for work. Control goes from reading versions through asking the
 * server and measuring to fetching and reporting; a phase either moves on itself or starts a
 * download thread that does so later. Failures inside a phase are noted and lead through
 * `end(false)` to the report, where finishProcess closes the run. The update thread outlives the
 * run and waits for the next one, until stop() ends it.
 */
#include "Classes/Patch/AssetsKits.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Patch/DownFileList.h"
#include "Classes/Patch/patcher-files.h"
#include "Classes/Patch/patcher-loader.h"
#include "Classes/Patch/patcher-log.h"

#include <algorithm>
#include <system_error>

namespace patcher {

// What the game asks for

void AssetsKits::SetCallBackDelete(CDownloadDelegateCallBack *delegate) {
    // Notifications hold this lock during the call, so this waits for one that another thread is
    // making.
    const std::lock_guard lock(m_lock);
    m_delegate = delegate;
}

void AssetsKits::startUpdate() {
    const std::lock_guard lock(m_lock);
    if (isBusy())
        return;
    // No thread uses the list or the downloaders now, as finishProcess joins the download thread
    // before it sets kEnded.
    resetState();
    initUpdateFlags();
    m_command = kDownload;
    if (!startPhaseProcess())
        return notifyError();
    m_errand.emplace();
    setPhase(kReadVersions, kDue);
}

void AssetsKits::executeCommand(int command) {
    const std::lock_guard lock(m_lock);
    if (command == kDownload) {
        startChosenDownload();
    } else if (command == kRestart) {
        restartUpdate();
    } else {
        m_status = kUnknownCommand;
        setPhase(kReport, kFailed);
    }
}

void AssetsKits::restartUpdate() {
    if (isBusy())
        return;
    startUpdate();
    // This isn't too late: executeCommand still holds `m_lock`, which the update thread needs
    // before it can begin the run.
    m_command = kRestart;
}

void AssetsKits::stop() {
    m_stop.request_stop();
    // Joined before the download thread, because the update thread is the one that assigns
    // `m_downloadThread`. A thread can't join itself, so stop() must not be called on the update
    // thread, where finishProcess calls the delegate; nor may the caller hold `m_lock`.
    if (m_updateThread.joinable())
        m_updateThread.join();
    m_downloadThread = {};
    // A stop request can't be withdrawn, so a later update needs a new source.
    m_stop = {};
    m_folderLock.reset();
    m_errand.reset();
    resetState();
}

bool AssetsKits::isBusy() const {
    const std::lock_guard lock(m_lock);
    return m_phase != kIdle && m_phase != kEnded;
}

bool AssetsKits::isFetching() const {
    const std::lock_guard lock(m_lock);
    // Relies on the three fetching phases standing next to each other in the enum.
    return m_phase >= kFetchPackage && m_phase <= kFetchResources;
}

std::string formatByteSize(float bytes) {
    constexpr float kKilo = 1024, kMega = kKilo * kKilo;
    char text[64];
    // The unit is chosen before rounding: 1536 gives "1.5KB", while 1048575 is still below a
    // megabyte and gives "1024.0KB".
    if (bytes >= kMega)
        std::snprintf(text, sizeof text, "%.1fMB", bytes / kMega);
    else if (bytes >= kKilo)
        std::snprintf(text, sizeof text, "%.1fKB", bytes / kKilo);
    else
        std::snprintf(text, sizeof text, "%.1fB", bytes);
    return text;
}

std::string AssetsKits::getProgressString() const {
    std::int64_t done = 0, total = 0;
    // A total of 4096 with 1024 present and 1024 transferred gives "50-2.0KB/4.0KB". The numbers
    // are read one by one without the lock, so they may stem from slightly different moments.
    for (const Progress *progress : {&m_resourceProgress, &m_packageProgress, &m_libraryProgress}) {
        done += progress->present + progress->transferred;
        total += progress->total;
    }
    done = std::min(done, total); // a file may be longer than its list says
    const std::int64_t percent = total > 0 ? done * 100 / total : 0;
    return std::to_string(percent) + "-" + formatByteSize(float(done)) + "/" + formatByteSize(float(total));
}

// The position, and the thread that follows it

void AssetsKits::initUpdateFlags() {
    // Indexed by Platform, which starts at 1, so the first entry is a filler and a new platform
    // needs an entry at its own number. Android is 2 and gets 1 | 2 | 4 | 8 = 15.
    constexpr unsigned kByPlatform[] = {0, kResources | kApplication, kPackage | kLibrary | kResources | kFullPackage,
                                        kResources};
    m_enabledKinds = kByPlatform[m_platform];
}

void AssetsKits::resetState() {
    setPhase(kIdle, kDue);
    m_status = kNoError;
    m_couldNotWrite = false;
    m_failure.clear();
    m_chosenKinds = 0;
    m_list.reset();
    m_downloaders = {};
    for (Progress *progress : {&m_resourceProgress, &m_packageProgress, &m_libraryProgress})
        progress->clear();
}

void AssetsKits::setPhase(Phase phase, Step step) {
    // The mutex has to be recursive, as moveOn and startUpdate come here with it held.
    const std::lock_guard lock(m_lock);
    m_phase = phase;
    m_step = step;
    m_moved.notify_all();
}

bool AssetsKits::isPhaseStep(Phase phase, Step step) const {
    const std::lock_guard lock(m_lock);
    return m_phase == phase && m_step == step;
}

// A run that was ended from outside meanwhile stays so.
void AssetsKits::moveOn(Phase phase, Step step) {
    const std::lock_guard lock(m_lock);
    // moveOn doesn't leave kReport, so the first end() of a run decides, and a download that
    // finishes later can't turn a failure into a success.
    if (m_phase != kReport)
        setPhase(phase, step);
}

bool AssetsKits::startPhaseProcess() {
    try {
        // A thread left from an earlier run is still waiting and serves this one, too.
        if (!m_updateThread.joinable())
            m_updateThread = std::thread(&AssetsKits::updateProcedureThread, this, m_stop.get_token());
        return true;
    } catch (const std::system_error &) {
        patcherErrorLog("error: [startPhaseProcess]- %s", "create thread error!");
        return false;
    }
}

void AssetsKits::updateProcedureThread(const std::stop_token &stop) {
    patcherDebugLog("Patcher: main Thread step into - [%s]", "update Procedure Thread");
    // kStarted means that the phase is being worked on, here or by the download thread. The report
    // comes with kSucceeded or kFailed instead of kDue, and that counts as work as well.
    const auto hasWork = [this] { return isBusy() && m_step != kStarted; };
    std::unique_lock lock(m_lock);
    // The wait also gives true when a stop is requested while work is due, so the stop has to be
    // tested again.
    while (m_moved.wait(lock, stop, hasWork) && !stop.stop_requested()) {
        const Phase phase = m_phase;
        // Set before the phase runs: afterwards it would overwrite the step of a phase that has
        // moved on. Without it the loop would start the same download over and over. The report's
        // step is kept, because finishProcess reads the outcome from it.
        if (m_step == kDue)
            m_step = kStarted;
        // Phases wait for disk, network and other threads, and meanwhile the main thread and the
        // download thread need the lock.
        lock.unlock();
        runPhase(phase);
        lock.lock();
    }
}

void AssetsKits::runPhase(Phase phase) {
    switch (phase) {
    case kReadVersions:
        return initializeInfo();
    case kAskServer:
        return checkVersion();
    case kMeasure:
        return checkRequest();
    case kAppStore: // the login server will send the player there
        return end(true);
    case kFetchPackage:
        return downloadApk();
    case kFetchLibrary:
        return downloadLib();
    case kFetchResources:
        return downloadRes();
    case kReport:
        return finishProcess();
    case kIdle:
    case kEnded:
        return;
    }
}

// What is out of date

void AssetsKits::initializeInfo() {
    patcherDebugLog("Patcher: initializeInfo into - [%d,%d]", kReadVersions, kDue);
    // Has to come before the local version is read, as another game may be changing that file and
    // the patch folder until then.
    if (!awaitFolder())
        return;
    loadInternalVersion();
    if (m_status != kNoError) {
        patcherErrorLog("Patcher: initializeInfo error - [%d,%d]", kReadVersions, kStarted);
        noteFailure(m_internalFolder + "app_internal.json: not what it should be");
        return end(false);
    }
    initLocallVersion();
    moveOn(kAskServer);
}

// Until no other game updates it. False when told to stop, or when the other one hangs.
bool AssetsKits::awaitFolder() {
    using Clock = std::chrono::steady_clock;
    // The lock file lies in this folder, so the folder has to be there first.
    createDirectories(m_localFolder);
    m_folderLock = std::make_unique<FileLock>(m_localFolder + "lock");
    const auto latest = Clock::now() + m_patience->folder;
    while (!m_folderLock->take()) {
        // No end() is needed here: stop() waits for this thread and then resets the state itself.
        if (m_stop.stop_requested())
            return false;
        if (Clock::now() > latest) {
            m_status = kFolderInUse;
            noteFailure(m_localFolder + "lock: another game holds it");
            end(false);
            return false;
        }
        usleepMs(20);
    }
    return true;
}

void AssetsKits::createDownloaders() {
    // Made anew in each run, because stop() replaces `m_stop` and a token of the old source would
    // stay stopped.
    for (auto &slot : m_downloaders)
        slot = std::make_unique<downloader>(m_stop.get_token(), *m_patience);
}

// Until `parse` is content with what came, ten times at most.
template <class Parse>
bool AssetsKits::fetchDocument(const std::string &url, int pauseMs, const Parse &parse) {
    constexpr int kTries = 10;
    std::string text;
    for (int tries = 0; tries < kTries && !m_stop.stop_requested(); ++tries) {
        if (m_downloaders[0]->downloadToString(url, text) && parse(text))
            return true;
        usleepMs(pauseMs);
    }
    const std::string &failure = m_downloaders[0]->failure();
    // With no failure of the downloader to name, the content is given as the reason.
    noteFailure(failure.empty() ? url + ": not what it should be" : failure);
    return false;
}

void AssetsKits::checkVersion() {
    createDownloaders();
    const std::string url = m_updateUrl + "http_server.json";
    patcherDebugLog("Patcher: szPatchVersionURL - [%s]", url.c_str());
    // Stands if no text arrives at all; otherwise the parser replaces it with kNoError or
    // kServerVersionInvalid.
    m_status = kServerVersionNotFetched;
    const auto parse = [this](const std::string &text) {
        parseWebServerVersion(text);
        return m_status == kNoError;
    };
    if (!fetchDocument(url, 1, parse)) {
        patcherErrorLog("Patcher: checkVersion error - [%d,%d,%d]", kAskServer, kStarted, m_status.load());
        return end(false);
    }
    patcherDebugLog("Patcher: Download resource_md5.json and parseWebServerVersion Success.");
    decideUpdate();
    moveOn(kMeasure);
}

// A new program brings its own library and resources.
void AssetsKits::decideUpdate() {
    const struct {
        Kind kind;
        const char *name;
        const std::string &internal, &web;
    } programs[] = {{kApplication, "ios application package", m_internal.application, m_web.application.version},
                    {kPackage, "APK", m_internal.package, m_web.package.version},
                    {kFullPackage, "Full APK", m_internal.fullPackage, m_web.fullPackage.version}};
    // The first that is out of date wins. With both Android packages at 1.2.0 and the server at
    // 1.3.0, kPackage is chosen and kFullPackage isn't looked at.
    for (const auto &[kind, name, internal, web] : programs) {
        if ((m_enabledKinds & kind) && compareVersion(internal, web) == kOlder) {
            m_chosenKinds = kind;
            patcherDebugLog("Patcher: need update %s - [inter=%s,web=%s]", name, internal.c_str(), web.c_str());
            if (isUnfinished()) // this program will never get the rest, and must not run on files of two versions
                patcherClearPatchHook();
            return;
        }
    }
    if (m_enabledKinds & kLibrary)
        decideLibrary();
    if (m_enabledKinds & kResources)
        decideResources();
}

void AssetsKits::decideLibrary() {
    patcherDebugLog("Patcher: lib InternalVersion=%s, m_szWebLibVersion=%s", m_internal.library.c_str(),
                    m_web.library.version.c_str());
    // Any version other than the package's is wanted, also a lower one; it is fetched unless the
    // local file already has the server's digest.
    if (compareVersion(m_internal.library, m_web.library.version) == kEqual) {
        removeFile(getLibPath());
        patcherDebugLog("not need update LIB, but delete local lib for using Internal lib");
    } else if (checkLocalLibMd5WihtWeb() != 0) {
        m_chosenKinds |= kLibrary;
        patcherDebugLog("Patcher: need update LIB");
    }
}

int AssetsKits::checkLocalLibMd5WihtWeb() const {
    const int differs = checkFileMd5WithHex(getLibPath(), m_web.library.md5, true);
    patcherDebugLog("checkLocalLibMd5WihtWeb , tag = %d, Path=%s", differs, getLibPath().c_str());
    return differs;
}

// The server's version holds, also one older than the patch: so that can be taken back, but not further than to the
// package.
void AssetsKits::decideResources() {
    const std::string &local = m_szLocalResVersion, &web = m_web.resources.version;
    // With the patch at 1.4.0 and the server at 1.3.0, a package at 1.2.0 leads to fetching 1.3.0.
    // A package at 1.3.0 already has what is wanted, so the patch is dropped instead.
    if (compareVersion(local, web) == kEqual && !isUnfinished())
        return;
    if (compareVersion(m_internal.resources, web) != kOlder) {
        patcherClearPatchHook();
        patcherDebugLog("not need check and update res; need del patch res path. [local=%s,Internal=%s]", local.c_str(),
                        m_internal.resources.c_str());
    } else {
        m_chosenKinds |= kResources;
        patcherDebugLog("Patcher: need update RES - [local=%s,web=%s]", local.c_str(), web.c_str());
    }
}

// What there is to fetch

void AssetsKits::checkRequest() {
    // A chosen program counts as needed even when its file is complete. The two package calls
    // below are made for what they do to the progress and to unusable files, not for their result.
    bool need = m_chosenKinds & (kFullPackage | kPackage | kApplication);
    if (m_chosenKinds & kFullPackage)
        getFullApkRemainSize();
    if (m_chosenKinds & kPackage)
        getApkRemainSize();
    if (m_chosenKinds & kLibrary)
        need |= getLibRemainSize() != 0;
    if (m_chosenKinds & kResources)
        need |= checkResources();
    if (m_status == kNoError)
        return dispatchRequest(need);
    patcherDebugLog("checkRequest failed,%d", m_status.load());
    noteFailure(resourceUrl() + "resource_md5.json: it can't be compared with the package's");
    end(false);
}

// Whether any file is to be fetched, be it an empty one.
bool AssetsKits::checkResources() {
    m_list = std::make_unique<DownFileList>();
    downloadWebResourceMd5();
    if (m_status == kNoError)
        loadLocalResourceMd5();
    if (m_status != kNoError)
        return false;
    // Set only after both lists have been read, so a server that can't be reached leaves a
    // finished patch unmarked.
    markUnfinished();
    m_status = m_list->buildDownloadList();
    std::uint64_t bytes = 0, files = 0;
    m_list->getTotal(bytes, files);
    m_resourceProgress.total = std::int64_t(bytes);
    return files > 0;
}

void AssetsKits::downloadWebResourceMd5() {
    const auto parse = [this](const std::string &text) { return m_list->parseWebManifest(text); };
    if (!fetchDocument(resourceUrl() + "resource_md5.json", 2, parse))
        m_status = kServerManifestNotFetched;
}

void AssetsKits::loadLocalResourceMd5() {
    const std::string path = m_internalFolder + "resource_md5.json";
    const auto text = readWholeFile(path);
    if (!text) {
        patcherErrorLog("load local Resource Md5 file failed![%s]", path.c_str());
        m_status = kPackageManifestUnreadable;
    } else if (!m_list->parseLocalManifest(*text)) {
        m_status = kPackageManifestInvalid;
    }
}

// The player isn't asked.
void AssetsKits::dispatchRequest(bool need) {
    if (!need) {
        patcherDebugLog("checkRequest:don't need to download file[tag=%d][num=%d][size=%d]", m_chosenKinds, 0, 0);
        // Still goes through saveLocalVersion: when the chosen resources turn out to match
        // already, the server's version is recorded and the mark removed.
        return end(true);
    }
    long long size = 0;
    for (const Progress *progress : {&m_resourceProgress, &m_packageProgress, &m_libraryProgress})
        size += progress->total - progress->present;
    patcherDebugLog("checkRequest:need to download file[tag=%d][size=%lld]", m_chosenKinds, size);

    // Held over both calls, so that no command from another thread comes between the end of
    // measuring, which startChosenDownload tests for, and the start of the download.
    const std::lock_guard lock(m_lock);
    patcherDebugLog("update silently [command=%d][size=%lld]", m_command, size);
    moveOn(kMeasure, kSucceeded);
    executeCommand(kDownload);
}

// Only what has just been measured: not a download that is under way, nor the list of a run that failed.
void AssetsKits::startChosenDownload() {
    if (!isPhaseStep(kMeasure, kSucceeded))
        return;
    // Programs go alone, since decideUpdate chooses nothing beside them. A library goes before the
    // resources, which finishDownload lets follow.
    if (m_chosenKinds & (kFullPackage | kPackage)) {
        moveOn(kFetchPackage);
    } else if (m_chosenKinds & kApplication) {
        patcherDebugLog("executeCommand: begin to download ios app.....");
        moveOn(kAppStore);
    } else if (m_chosenKinds & kLibrary) {
        patcherDebugLog("executeCommand: begin to download lib.....");
        moveOn(kFetchLibrary);
    } else {
        moveOn(kFetchResources);
    }
}

// The end

void AssetsKits::finishProcess() {
    // Joined first, so that no worker is still moving files when saveLocalVersion vouches for the
    // folder.
    m_downloadThread = {};
    const bool succeeded = isPhaseStep(kReport, kSucceeded);
    if (succeeded)
        saveLocalVersion();
    else
        logError("The update has failed with status %d: %s", m_status.load(), m_failure.c_str());
    // Released after the version file is written, so that the next game to take the lock reads the
    // new version.
    m_folderLock.reset();

    // In one step: whoever has been told may start anew at once.
    const std::lock_guard lock(m_lock);
    // Set before anyone is told, so isBusy() is already false during the notification.
    setPhase(kEnded, kDue);
    if (!succeeded)
        notifyError();
    else if (m_chosenKinds & (kFullPackage | kPackage))
        patcherRestartHook(m_chosenKinds);
    else
        patcherFinishHook();
    m_errand.reset();
}

void AssetsKits::notifyFinished() {
    const std::lock_guard lock(m_lock);
    if (m_delegate)
        m_delegate->onDownloadFinished();
}

void AssetsKits::noteFailure(const std::string &reason) {
    const std::lock_guard lock(m_lock);
    // Several workers may fail in one run, each on its own thread; the first reason stays until
    // resetState.
    if (m_failure.empty())
        m_failure = reason;
}

void AssetsKits::notifyError() {
    const std::lock_guard lock(m_lock);
    // The mark sets this tag apart from that of a success: a failed library update gives 2 | 32 =
    // 34.
    if (m_platform == kAndroid)
        patcherErrorHook(m_chosenKinds | kErrorMark);
    else if (m_delegate)
        m_delegate->onDownloadError();
}

} // namespace patcher
