#pragma once

#include "Classes/Patch/CDownloadDelegateCallBack.h"
#include "Classes/Patch/Status.h"
#include "platform/Errand.h"

#include <array>
#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <rapidjson/fwd.h>
#include <string>
#include <thread>

namespace patcher {

class DownFileList;
class FileLock;
class downloader;
struct Patience;

// The resource patcher. It asks the patch server for its versions, fetches the files that differ from the package's
// into the patch folder, where the game looks first, and tells its delegate how that ended:
//
//     AssetsKits::getInstance().SetCallBackDelete(this);
//     AssetsKits::getInstance().startUpdate();
//
// An update is a row of phases. The update thread does what is due and sleeps otherwise; it hands transfers to the
// download thread, which shares the files among four workers. Only the thread whose turn it is touches versions and
// list; the turn changes with the position, under `m_lock`. What the main thread reads meanwhile is atomic.
//
// Whenever the program ends, the patch folder holds whole files only: they are fetched into "incoming/" beside it,
// checked, and then moved. That folder is there for as long as an update is unfinished. Of several games on one machine
// one updates at a time; the next then finds the work done.
class AssetsKits {
public:
    enum Platform { kIos = 1, kAndroid, kWindows };
    // What can be out of date. Those that replace code count on Android only, and nothing here installs them.
    enum Kind : unsigned {
        kPackage = 1,
        kLibrary = 2,
        kResources = 4,
        kFullPackage = 8,
        kApplication = 16,
        kErrorMark = 32,
    };
    enum Command { kDownload = 1, kRestart };
    enum Age { kOlder, kEqual, kNewer };

    static AssetsKits &getInstance();
    static Age compareVersion(const std::string &version, const std::string &other); // by "major.minor.patch"

    // Between updates only.
    void setPaths(const std::string &internalFolder, const std::string &localFolder);
    void setPlatform(Platform platform) { m_platform = platform; }
    void setPatience(const Patience &patience);
    void loadInternalVersion(); // which names the server, too
    void doubtPatch() const;    // if there is one, the next update compares its files, and fetches anew what differs

    std::string getPatchAssetsPath() const { return m_localFolder + "assets/"; }
    std::string getApkPath() const { return packageFolder() + "apk/" + kPackageFile; }
    std::string getFullApkPath() const { return packageFolder() + "Full_apk/" + kPackageFile; }
    std::string getLibPath() const { return m_internalFolder + "lib/liborvel2dcpp.so"; }
    std::string getIosUpdatePageUrl() const { return m_updateUrl + "ipa/vemto-ios.html"; }

    // Null is nobody: the one before is not told anything once this has returned.
    void SetCallBackDelete(CDownloadDelegateCallBack *delegate);
    void startUpdate(); // one that is under way goes on
    void executeCommand(int command);
    void confirmDownload() { executeCommand(kDownload); }
    // Ends the threads, wherever they are, without a report. The next update goes on from what has arrived.
    void stop();

    bool isBusy() const;     // from the start until the delegate has been told
    bool isFetching() const; // it knows how much there is to come
    Status getStatus() const { return m_status; }
    bool couldNotWrite() const { return m_couldNotWrite; } // the error lies with the disk, not with the server
    std::string getProgressString() const;                 // "50-1.5MB/3.0MB"

private:
    friend void patcherFinishHook();
    friend void patcherClearPatchHook();

    static constexpr char kPackageFile[] = "rud.apk";
    static constexpr int kWorkers = 4;

    enum Phase {
        kIdle,
        kReadVersions,
        kAskServer,
        kMeasure,
        kAppStore,
        kFetchPackage,
        kFetchLibrary,
        kFetchResources,
        kReport,
        kEnded,
    };
    enum Step { kDue = 0, kStarted = 1, kSucceeded = 3, kFailed = 4 };

    struct Versions {
        std::string library, resources, application, package, fullPackage;
    };
    // What the server has of one kind.
    struct Offer {
        std::string version, path, md5;
        int size = 0;
    };
    struct Offers {
        Offer fullPackage, package, application, library, resources;
    };
    // In bytes.
    struct Progress {
        std::atomic<std::int64_t> total = 0;
        std::atomic<std::int64_t> present = 0; // before the transfer began
        std::atomic<std::int64_t> transferred = 0;

        void clear() { total = present = transferred = 0; }
        static int follow(void *self, double toDownload, double downloaded, double, double); // told by a downloader
    };

    AssetsKits();
    ~AssetsKits();
    static void initCurl();

    // A file among many, whose bytes count while they arrive.
    struct Arrival {
        AssetsKits &kits;
        std::int64_t bytes = 0;

        void reach(std::int64_t now); // less than before when it is tried again
        static int follow(void *self, double, double downloaded, double, double);
    };

    // Folders and version files: AssetsKits.cpp
    std::string packageFolder() const { return m_localFolder + "Internal/"; }
    std::string incomingFolder() const { return m_localFolder + "incoming/"; }
    std::string localVersionFile() const { return m_localFolder + "app_local.json"; }
    std::string resourceUrl() const { return m_resAndLibUrl + m_web.resources.path; }
    void initLocallVersion();
    bool keepsLocalVersion();
    void saveLocalVersion();
    void parseInternalVersion(const std::string &text);
    void parseLocalVersion(const std::string &text);
    void parseWebServerVersion(const std::string &text);
    int readInternalVersion(const rapidjson::Value &root);
    int readWebServerVersion(const rapidjson::Value &root);
    void markUnfinished() const;
    bool isUnfinished() const;
    void clearPatch() const;

    // The phases: AssetsKitsProcedure.cpp
    void initUpdateFlags();
    bool startPhaseProcess();
    void updateProcedureThread(const std::stop_token &stop);
    void runPhase(Phase phase);
    void setPhase(Phase phase, Step step);
    bool isPhaseStep(Phase phase, Step step) const;
    void moveOn(Phase phase, Step step = kDue);
    void end(bool succeeded) { moveOn(kReport, succeeded ? kSucceeded : kFailed); }
    void resetState();
    void restartUpdate();
    void initializeInfo();
    bool awaitFolder();
    void checkVersion();
    void createDownloaders();
    template <class Parse>
    bool fetchDocument(const std::string &url, int pauseMs, const Parse &parse);
    void decideUpdate();
    void decideLibrary();
    void decideResources();
    int checkLocalLibMd5WihtWeb() const;
    void checkRequest();
    bool checkResources();
    void downloadWebResourceMd5();
    void loadLocalResourceMd5();
    void dispatchRequest(bool need);
    void startChosenDownload();
    void finishProcess();
    void notifyFinished();
    void notifyError();
    void noteFailure(const std::string &reason);

    // Transfers: AssetsKitsDownloads.cpp
    std::int64_t getFullApkRemainSize();
    std::int64_t getApkRemainSize();
    std::int64_t getLibRemainSize();
    static std::int64_t checkLocalPackage(const std::string &file, const Offer &offer, Progress &progress);
    void downloadApk();
    void downloadLib();
    void downloadRes();
    void prepareFileDownload(const std::string &url, const std::string &file, const Offer &offer, Progress &progress);
    void startDownloadThread(Phase phase);
    void finishDownload(Phase phase);
    void completeLibProgress();
    void createResourceChildThread();
    void downloadResourceLoop(int worker);
    void addDownloadedSize(std::int64_t bytes);

    Platform m_platform = kIos;
    std::string m_internalFolder; // the package; both end with "/"
    std::string m_localFolder;
    std::unique_ptr<Patience> m_patience;

    std::string m_updateUrl;
    std::string m_resAndLibUrl;
    Versions m_internal;
    std::string m_szLocalResVersion; // of what the patch folder holds
    Offers m_web;
    unsigned m_enabledKinds = 0;
    unsigned m_chosenKinds = 0;
    int m_command = 0; // by which this run began
    std::unique_ptr<FileLock> m_folderLock;
    std::unique_ptr<DownFileList> m_list;
    std::array<std::unique_ptr<downloader>, kWorkers> m_downloaders;

    std::atomic<Status> m_status = kNoError;
    std::atomic<bool> m_couldNotWrite = false;
    Progress m_resourceProgress;
    Progress m_packageProgress;
    Progress m_libraryProgress;

    mutable std::recursive_mutex m_lock; // for the five below
    Phase m_phase = kIdle;
    Step m_step = kDue;
    CDownloadDelegateCallBack *m_delegate = nullptr;
    std::optional<platform::Errand> m_errand; // while it is busy
    std::string m_failure;                    // the first of this run
    std::condition_variable_any m_moved;

    std::stop_source m_stop;
    std::thread m_updateThread;
    std::jthread m_downloadThread;
};

// Files of the patch folder, by their path in it.
bool createPatchAssetsFolder(const std::string &path);
void removePatchAssetsFile(const std::string &path); // also a folder of its name
bool isPatchAssetsFile(const std::string &path);
bool isPatchAssetsFileChanged(const std::string &path, const std::string &md5);

// 0 when the object has such a member, 1 when it is missing, 2 when it is of another type.
int getJsonString(const rapidjson::Value &object, const char *name, std::string &text);
int getJsonInt(const rapidjson::Value &object, const char *name, int &number);
int checkJsonObject(const rapidjson::Value &object, const char *name);

std::string formatByteSize(float bytes); // "1.5MB"

// What is the platform's part in an update.
void patcherFinishHook();
void patcherClearPatchHook(); // the patch folder has nothing to add to the package any more
void patcherRestartHook(unsigned kinds);
void patcherErrorHook(unsigned kinds);

} // namespace patcher
