#pragma once

#include "Classes/Patch/Status.h"
#include "Classes/Patch/patcher-cache.h"

#include <atomic>
#include <cstdint>
#include <rapidjson/document.h>
#include <string>
#include <vector>

namespace patcher {

struct strDownInfo {
    const char *path; // below the patch folder, and below the server's folder of this version
    std::uint64_t size;
    char md5[40];
};

// Which files an update must fetch. A manifest names every file of a version, by folder:
//     {"json": {"menulayer.json": {"md5": "…", "size": 812}}, ".": {…}}
// The server's is compared with the package's and with what lies in the patch folder already. It is a stranger's input:
// one entry that is malformed or leads out of the patch folder refuses the whole of it, before any file is touched.
// The update thread builds the list; the workers then take its entries, each one once.
class DownFileList {
public:
    // False for anything but a JSON object.
    bool parseWebManifest(const std::string &text);
    bool parseLocalManifest(const std::string &text);

    // Also removes the patched copies of files that are again as in the package, and makes the folders for the others.
    Status buildDownloadList();
    void reset();
    void getTotal(std::uint64_t &bytes, std::uint64_t &files) const;

    const strDownInfo *nextDownloadInfo(); // null after the last
    void addFailed() { ++m_failed; }
    bool hasFailed() const { return m_failed > 0; }

private:
    bool addDownloadInfo(const std::string &path, const std::string &md5, int size);

    rapidjson::Document m_webManifest;
    rapidjson::Document m_localManifest;
    StringCache m_paths;
    std::vector<strDownInfo> m_entries;
    std::uint64_t m_totalSize = 0;
    std::atomic<std::size_t> m_next = 0;
    std::atomic<int> m_failed = 0;
};

} // namespace patcher
