// An update of many files of 20 kB from the loopback address, and beside it what four bare handles of libcurl need to
// bring the same files to the disk.

#include "Classes/Patch/AssetsKits.h"
#include "standin/ServerThread.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/pack/patches.h"

#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <future>

namespace {

// Measures how long many small files take from a local server to the disk, once through the
// patcher and once through libcurl alone. Scene lays out an old game and a new version and
// publishes the new one; its measure() runs one download per round and clears the target folder
// off the clock, so that each round starts with nothing fetched. update() sleeps on a promise
// until the patcher's delegate is called, whereas bare() lets four threads draw file numbers from
// one counter.
std::string pathOf(int file) {
    return "files/" + std::to_string(file);
}

// An empty game, and a server that has the files as its next version.
struct Scene {
    explicit Scene(int files) {
        for (const auto &[package, version] : {std::pair{"old", "1.0.0"}, {"new", "1.0.1"}})
            folder.write(std::string(package) + "/app_internal.json",
                         R"({"platform": "ios", "IosURL": ")" + address + R"(", "res_version": ")" + version +
                             R"(", "lib_version": "1", "ios_version": "1", "jni_apk_version": "1",
                             "full_apk_version": "1"})");
        for (int file = 0; file < files; ++file)
            folder.write("new/" + pathOf(file), std::string(20'000, char(file)));
        // Gets nothing but a folder's path, so the files must be in place by now.
        pack::writeManifest(folder.path() + "old");
        pack::writeManifest(folder.path() + "new");
        pack::publish(folder.path() + "new", servers.patchFolder());
    }

    template <class Fetch>
    void measure(benchmark::State &state, const Fetch &fetch) const {
        for (auto _ : state) {
            fetch();
            state.PauseTiming();
            std::filesystem::remove_all(download);
            state.ResumeTiming();
        }
    }

    // The order of these members matters: the servers live inside the folder and the address needs
    // their port. They go in reverse, the servers before the folder.
    TemporaryFolder folder;
    standin::ServerThread servers{folder.path() + "servers"};
    std::string address = "http://127.0.0.1:" + std::to_string(servers.webPort()) + "/";
    std::string download = folder.path() + "download/";
};

// Good for one download, as a promise takes its value only once; update() makes a new one per
// round.
struct Waiting final : CDownloadDelegateCallBack {
    void onDownloadFinished() override { hasFinished.set_value(true); }
    void onDownloadError() override { hasFinished.set_value(false); }
    std::promise<bool> hasFinished;
};

void update(benchmark::State &state) {
    const Scene scene(int(state.range(0)));
    auto &kits = patcher::AssetsKits::getInstance();
    kits.setPaths(scene.folder.path() + "old", scene.download);
    scene.measure(state, [&] {
        Waiting waiting;
        std::future<bool> hasFinished = waiting.hasFinished.get_future();
        kits.SetCallBackDelete(&waiting);
        kits.startUpdate();
        if (!hasFinished.get())
            state.SkipWithError("the update failed");
        // The delegate ends with this round, so the patcher must let go of it first.
        kits.SetCallBackDelete(nullptr);
    });
    kits.stop();
}

void bare(benchmark::State &state) {
    const int files = int(state.range(0));
    const Scene scene(files);
    std::atomic<int> next;
    const auto work = [&] {
        CURL *curl = curl_easy_init();
        // Each number goes to one thread. With 1000 files the four threads stop at 1000 to 1003.
        for (int file = next++; file < files; file = next++) {
            std::FILE *target = std::fopen((scene.download + pathOf(file)).c_str(), "wb");
            curl_easy_setopt(curl, CURLOPT_URL, (scene.address + "res/1.0.1/" + pathOf(file)).c_str());
            curl_easy_setopt(curl, CURLOPT_WRITEDATA, target);
            curl_easy_perform(curl);
            std::fclose(target);
        }
        curl_easy_cleanup(curl);
    };
    scene.measure(state, [&] {
        next = 0;
        std::filesystem::create_directories(scene.download + "files");
        // The threads are joined when the array goes, so the round lasts until the last file is
        // closed.
        const std::jthread workers[] = {std::jthread(work), std::jthread(work), std::jthread(work), std::jthread(work)};
    });
}

BENCHMARK(update)->Name("Patcher")->Arg(1000)->UseRealTime()->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK(bare)->Name("Patcher/bare")->Arg(1000)->UseRealTime()->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

} // namespace
