/*
 * Puts a small installed game into a temporary folder and drives the patcher over it. install()
 * writes the packaged manifest and settings, useServer() writes them anew with another address,
 * and update() registers this object as the delegate, starts the patcher, waits for its end and
 * returns what the callbacks noted. The patcher is one instance shared by the whole process, so
 * whatever a test sets there has to be undone before the next.
 */
#pragma once

#include "Classes/Patch/AssetsKits.h"
#include "Classes/Patch/patcher-loader.h"
#include "tests/patch/PatchServer.h"
#include "tests/support/TemporaryFolder.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>

// Keys are paths relative to the folder. Folders themselves are left out, so an empty one doesn't
// show. The folder must exist, or the iterator throws.
inline Files filesBelow(const std::string &folder) {
    Files files;
    for (const auto &entry : std::filesystem::recursive_directory_iterator(folder)) {
        std::ifstream file(entry.path(), std::ios::binary);
        if (entry.is_regular_file())
            files[entry.path().lexically_relative(folder)] = {std::istreambuf_iterator<char>(file), {}};
    }
    return files;
}

// No file grows beyond a few kilobytes while this lives.
class FullDisk {
public:
    FullDisk() {
        // Ignoring the signal turns a write beyond the limit into an ordinary error. By default it
        // would kill the process.
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_before);
        // Only the soft limit drops to 2048 bytes. The hard one stays, because an ordinary process
        // could not raise it again.
        const rlimit little{2048, m_before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &little);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_before); }

private:
    rlimit m_before{};
};

// A small game of version 1.0.0 on somebody's disk, and the patcher set to look after it.
class Installation : CDownloadDelegateCallBack {
public:
    inline static const Files kPackaged = {{"json/menu.json", "menu"}, {"data/Hero.dat", "heroes"}, {"a.txt", "a"}};
    static constexpr char kNoServer[] = "http://127.0.0.1:1/";
    static constexpr std::chrono::hours kForEver{1}; // so that a slow machine is no fault

    Installation() {
        std::signal(SIGPIPE, SIG_IGN);
        install("1.0.0");
        kits.setPaths(folder.path() + "package", folder.path() + "download/");
        kits.setPatience({kForEver, kForEver, kForEver});
    }
    virtual ~Installation() {
        // The patcher must stand still before the delegate goes, or its threads could call an
        // object that is being destroyed. The platform is set back for the next test.
        kits.stop();
        kits.SetCallBackDelete(nullptr);
        kits.setPlatform(patcher::AssetsKits::kIos);
    }

    // Remembers the version so that useServer() can write the same settings with a new address.
    void install(const std::string &version) {
        m_version = version;
        folder.write("package/resource_md5.json", manifestOf(kPackaged));
        folder.write("package/app_internal.json",
                     R"({"platform": "ios", "res_version": ")" + version + R"(", "IosURL": ")" + m_server +
                         R"(", "AndroidURL": ")" + m_server + R"(", "AndroidResAndLibURL": ")" + m_server +
                         R"(code/", "lib_version": "1.0.0", "ios_version": "1.0.0", "jni_apk_version": "1.0.0",
                         "full_apk_version": "1.0.0"})");
    }
    void useServer(const std::string &address) {
        m_server = address;
        install(m_version);
    }

    // All that the delegate has heard by the end: "finished", or "error" with the status.
    std::string update() {
        start();
        return end();
    }
    // Needs an update() or start() before it, since it registers no delegate itself.
    std::string tryAgain() {
        kits.executeCommand(patcher::AssetsKits::kRestart);
        return end();
    }
    void start() {
        kits.SetCallBackDelete(this);
        kits.startUpdate();
    }
    std::string end() {
        // m_heard has no lock, so it is read after the patcher has stopped being busy. Emptying it
        // lets the next run report for itself.
        while (kits.isBusy())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return std::exchange(m_heard, "");
    }

    Files patched() const { return filesBelow(kits.getPatchAssetsPath()); }
    std::string recorded() const { return folder.read("download/app_local.json"); }

    TemporaryFolder folder;
    patcher::AssetsKits &kits = patcher::AssetsKits::getInstance();

private:
    void onDownloadFinished() override { m_heard += "finished"; }
    void onDownloadError() override { m_heard += "error " + std::to_string(kits.getStatus()); }
    // Just notes the question; nothing here answers it.
    void onNeedDownload(int, std::uint64_t) override { m_heard += "asked"; }

    std::string m_version;
    std::string m_server = kNoServer;
    std::string m_heard;
};
