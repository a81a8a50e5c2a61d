#pragma once

#include <chrono>
#include <cstdint>
#include <cstdio>
#include <curl/curl.h>
#include <memory>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>

namespace patcher {

// How long a server may keep the patcher waiting, in each try, and another game that holds the patch folder.
struct Patience {
    std::chrono::milliseconds connection{10'000};
    std::chrono::milliseconds sizeQuery{15'000};
    std::chrono::seconds silence{15}; // the whole may take as long as it likes
    std::chrono::milliseconds folder{120'000};
};

// Beside a file that can be resumed lies a marker, which says for what version it was begun.
std::string markerOf(const std::string &file);
std::optional<std::string> readMarker(const std::string &file); // none without a marker, or with a damaged one

// Any file's path, as an address takes it.
std::string escapePath(std::string_view path);

// Fetches one file after another over HTTP, on the thread that calls it, and keeps its connection from one to the next.
// A job is tried several times, and has succeeded only when the file has its digest. What a failed job leaves on the
// disk is not to be read.
class downloader {
public:
    enum Result { kSuccess = 0, kFailure = 2 };
    // Bytes to download, downloaded, to upload and uploaded, by this transfer. Anything but 0 ends it.
    using ProgressFunction = int (*)(void *owner, double toDownload, double downloaded, double toUpload,
                                     double uploaded);

    // Once it is told to stop, it gives up within a second.
    explicit downloader(std::stop_token stop = {}, const Patience &patience = {});

    void setRetryTimes(int times) { m_retryTimes = times; }
    void setProgressCallback(void *owner, ProgressFunction function, bool enabled);
    // With the marker, a file that was begun for the same version goes on where it stopped.
    void setDownloadInfo(const std::string &url, const std::string &path, bool useMarker, const std::string &version,
                         const std::string &md5, bool checkMd5, std::optional<std::int64_t> size = std::nullopt);
    int download();
    bool couldNotWrite() const { return m_couldNotWrite; } // the last try failed for the disk, not for the server

    // Up to 16 MiB. It leaves the job alone.
    bool downloadToString(const std::string &url, std::string &text);

    const std::string &failure() const { return m_failure; } // the address and the reason; of the last one

private:
    int downloadOnce();
    void prepareLocalFile();
    bool readDownloadInfo();
    void writeDownloadInfo() const;
    bool checkLocalFile();
    std::int64_t queryRemoteFileSize(int tries);
    bool getRemoteFileSize(std::int64_t &size);
    void performDownload();
    CURLcode transferInto(std::FILE *file);
    void checkFileMD5();

    CURL *newRequest(const std::string &url);
    long responseCode() const;
    void noteFailure(const std::string &url, CURLcode code);

    static std::size_t writeFileCallback(const char *data, std::size_t size, std::size_t count, void *self);
    static int progressCallback(void *self, curl_off_t, curl_off_t, curl_off_t, curl_off_t);
    static int debugCallback(CURL *, curl_infotype kind, char *data, std::size_t size, void *);

    std::stop_token m_stop;
    Patience m_patience;
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> m_curl{curl_easy_init(), curl_easy_cleanup};
    int m_retryTimes = 10;
    void *m_progressOwner = nullptr;
    ProgressFunction m_progress = nullptr;

    // The job
    std::string m_url;
    std::string m_path;
    bool m_useMarker = false;
    std::string m_version;
    std::string m_md5;
    bool m_checkMd5 = false;
    std::optional<std::int64_t> m_promisedSize;

    // One try
    int m_status = kFailure;
    std::string m_failure;
    bool m_mayResume = false;
    bool m_couldNotWrite = false;
    std::int64_t m_localSize = 0;
    std::FILE *m_file = nullptr; // during the transfer
};

} // namespace patcher
