/*
 * Fetches one file or one short text over HTTP with libcurl. For a file, setDownloadInfo comes
 * first; download then repeats downloadOnce, which decides whether a partial file may be
 * continued, asks the server for its size, transfers the rest and lets the digest have the last
 * word. m_status and m_localSize carry the state between these steps. The requests of one
 * downloader share a single curl handle, which newRequest sets up afresh, so they must run one
 * after another.
 */
#include "Classes/Patch/patcher-loader.h"

#include "Classes/Patch/patcher-files.h"
#include "Classes/Patch/patcher-log.h"
#include "platform/WholeFile.h"

#include <algorithm>
#include <cstring>

namespace patcher {

static constexpr long kWhole = 200, kPartial = 206; // answers of HTTP

// Bytes that a server may send without having promised them.
static constexpr std::int64_t kMostUnpromised = 16 << 20;

// Only spaces are replaced, so escapes that the address already has stay as they are.
static std::string escapeSpaces(std::string url) {
    for (std::size_t space; (space = url.find(' ')) != url.npos;)
        url.replace(space, 1, "%20");
    return url;
}

// Works byte by byte: a space becomes "%20", "%" becomes "%25", and the two UTF-8 bytes C3 A9
// become "%C3%A9". Slashes stay, as they divide the path. Escaping a path twice would spoil it.
std::string escapePath(std::string_view path) {
    constexpr std::string_view kPlain = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-._~/";
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char letter : path)
        if (kPlain.find(letter) != kPlain.npos)
            escaped += letter;
        else
            escaped += {'%', kDigits[std::uint8_t(letter) >> 4], kDigits[letter & 15]};
    return escaped;
}

// The marker: the length of the version's text in 32 bits, then the text.

std::string markerOf(const std::string &file) {
    return file + ".dl.info";
}

std::optional<std::string> readMarker(const std::string &file) {
    char version[32] = "000.000.000.000";
    std::uint32_t length = 0;
    const auto marker = readWholeFile(markerOf(file));
    if (!marker || marker->size() < sizeof length)
        return std::nullopt;
    std::memcpy(&length, marker->data(), sizeof length);
    // The terminator needs a byte too, so a version has at most 31 characters.
    if (length >= sizeof version) {
        patcherWarnLog("error:%s", "read the file failed!");
        return std::nullopt;
    }
    // The size check above is what lets copy start at byte 4. It takes no more than the marker
    // holds, however long the version claims to be.
    marker->copy(version, length, sizeof length);
    version[length] = '\0';
    return version;
}

// Without a marker the next try begins anew, which is no reason to fail this one.
void downloader::writeDownloadInfo() const {
    if (!m_useMarker)
        return;
    const auto length = std::uint32_t(m_version.size());
    platform::replaceFile(markerOf(m_path),
                          std::string(reinterpret_cast<const char *>(&length), sizeof length) + m_version);
}

bool downloader::readDownloadInfo() {
    // A missing or unreadable marker is an empty optional, which equals no version, not even an
    // empty one.
    if (readMarker(m_path) == m_version)
        return true;
    removeFile(markerOf(m_path));
    return false;
}

// The job

downloader::downloader(std::stop_token stop, const Patience &patience)
    : m_stop(std::move(stop)), m_patience(patience) {}

void downloader::setProgressCallback(void *owner, ProgressFunction function, bool enabled) {
    m_progressOwner = owner;
    m_progress = enabled ? function : nullptr;
}

void downloader::setDownloadInfo(const std::string &url, const std::string &path, bool useMarker,
                                 const std::string &version, const std::string &md5, bool checkMd5,
                                 std::optional<std::int64_t> size) {
    // The address is escaped here once, for the size query and the transfer alike.
    m_url = escapeSpaces(url);
    m_path = path;
    m_useMarker = useMarker;
    m_version = version;
    m_md5 = md5;
    m_checkMd5 = checkMd5;
    // Without a size writeFileCallback sets no limit.
    m_promisedSize = size;
}

// With m_retryTimes at 3, left runs 3, 2, 1 and there are at most three tries; even 0 allows one.
// A requested stop ends the loop after the current try.
int downloader::download() {
    for (int left = m_retryTimes; downloadOnce() != kSuccess && !m_stop.stop_requested(); --left) {
        usleepMs(5);
        patcherErrorLog("%d Times down failed, but try next\n", left);
        if (left <= 1)
            break;
    }
    return m_status;
}

int downloader::downloadOnce() {
    // Failure is assumed until a step proves otherwise, so a step that gives up early need not set
    // it.
    m_status = kFailure;
    m_couldNotWrite = false;
    prepareLocalFile();
    if (checkLocalFile()) {
        // The marker goes out before the first byte: if the transfer breaks off, the next try can
        // tell which version the partial file belongs to.
        writeDownloadInfo();
        performDownload();
    }
    checkFileMD5();
    return m_status;
}

void downloader::prepareLocalFile() {
    // A partial file is kept only when its marker names the wanted version. Otherwise bytes of two
    // versions could end up in one file.
    m_mayResume = m_useMarker && readDownloadInfo();
    if (!m_mayResume)
        removeFile(m_path);
}

// Whether there is something to transfer.
bool downloader::checkLocalFile() {
    m_localSize = 0;
    if (!m_mayResume)
        return true;
    // Continuing needs the full size. If the server won't tell it, this try fails, but the partial
    // file stays for the next.
    const std::int64_t remoteSize = queryRemoteFileSize(3);
    if (remoteSize <= 0)
        return false;
    // Suppose the server has 1000 bytes. With 300 here the transfer goes on at byte 300; with 1000
    // nothing is transferred, though the digest is still checked; with 1200 the file can't be a
    // beginning of it and is dropped.
    m_localSize = fileSize(m_path).value_or(0);
    if (m_localSize == remoteSize) {
        patcherWarnLog("File already be downloaded,url [%s]", m_url.c_str());
        m_status = kSuccess;
        return false;
    }
    if (m_localSize > remoteSize) {
        patcherWarnLog("local file downloaded error ,url [%s], re-download", m_url.c_str());
        removeFile(m_path);
        m_localSize = 0;
    }
    return true;
}

void downloader::performDownload() {
    // Stands for the case that the file can't be opened, when no transfer sets the code.
    CURLcode code = CURLE_WRITE_ERROR;
    // "a" appends to the bytes kept for resuming, "w" empties the file, and "e" closes it in
    // programs started from here.
    if (std::FILE *file = std::fopen(m_path.c_str(), m_mayResume ? "abe" : "wbe")) {
        code = transferInto(file);
        // fclose writes out what is still buffered, so a full disk may show only here, after a
        // transfer that seemed to succeed.
        if (std::fclose(file) != 0) {
            m_couldNotWrite = true;
            code = CURLE_WRITE_ERROR;
        }
    } else {
        patcherErrorLog("can't open the file:%s", m_path.c_str());
        m_couldNotWrite = true;
    }
    if (code == CURLE_FILESIZE_EXCEEDED)
        removeFile(m_path); // nothing to go on from
    if (code == CURLE_OK)
        m_status = kSuccess;
    else
        noteFailure(m_url, code);
}

void downloader::checkFileMD5() {
    if (m_status != kSuccess || !m_checkMd5 || checkFileMd5WithHex(m_path, m_md5, false) == 0)
        return;
    m_failure = m_url + ": its digest is not as promised";
    patcherErrorLog("checkFileMD5 failed, %s", m_failure.c_str());
    m_status = kFailure;
    // A file of full length would pass for complete at the next try and fail its digest again.
    // With it gone, the next try starts from byte 0.
    removeFile(m_path);
}

// Requests

// What all of them have in common. Null when libcurl has no handle to give.
CURL *downloader::newRequest(const std::string &url) {
    m_failure.clear();
    CURL *const curl = m_curl.get();
    if (!curl)
        return nullptr;
    // Drops the options of the request before but keeps its open connections. Otherwise the
    // CURLOPT_NOBODY of a size query would leave the following transfer without a body.
    curl_easy_reset(curl);
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_AUTOREFERER, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 20L);
    curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L); // an error page is not what was asked for
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, long(m_patience.connection.count()));
    // Together with the next option this ends a transfer that stays below one byte a second for
    // that many seconds. A slow but living download has no limit on its total time.
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, long(m_patience.silence.count()));
    // libcurl mustn't use signals for its timeouts where several threads run.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L); // doesn't wait for a name that is being looked up
    curl_easy_setopt(curl, CURLOPT_DEBUGFUNCTION, debugCallback);
    curl_easy_setopt(curl, CURLOPT_VERBOSE, 0L);
    // Turns the progress callback on, through which a requested stop reaches a running transfer.
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, progressCallback);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    return curl;
}

long downloader::responseCode() const {
    long code = 0;
    curl_easy_getinfo(m_curl.get(), CURLINFO_RESPONSE_CODE, &code);
    return code;
}

void downloader::noteFailure(const std::string &url, CURLcode code) {
    const bool hasRefused = code == CURLE_HTTP_RETURNED_ERROR;
    // An HTTP refusal is told by its status, such as "HTTP 404", because curl's own text wouldn't
    // name it.
    m_failure = url + ": " + (hasRefused ? "HTTP " + std::to_string(responseCode()) : curl_easy_strerror(code));
    patcherErrorLog("down failed:[%d] %s", code, m_failure.c_str());
}

// -1 when the server doesn't say.
std::int64_t downloader::queryRemoteFileSize(int tries) {
    std::int64_t size = -1;
    // With 3 tries there are at most three requests. An answer without a length counts as an
    // answer, so it isn't asked for again.
    while (!getRemoteFileSize(size) && --tries > 0 && !m_stop.stop_requested())
        usleepMs(1);
    return size;
}

bool downloader::getRemoteFileSize(std::int64_t &size) {
    CURL *const curl = newRequest(m_url);
    if (!curl)
        return false;
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(m_patience.sizeQuery.count()));
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    // Asks for the headers only. The size is written only after a plain 200, so after a failure
    // the caller's -1 stands.
    curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
    return curl_easy_perform(curl) == CURLE_OK && responseCode() == kWhole &&
           curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size) == CURLE_OK;
}

CURLcode downloader::transferInto(std::FILE *file) {
    CURL *const curl = newRequest(m_url);
    if (!curl)
        return CURLE_FAILED_INIT;
    curl_easy_setopt(curl, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
    curl_easy_setopt(curl, CURLOPT_USERAGENT, "Mozilla/4.0 (compatible; MSIE 7.0; Windows NT 6.0)");
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, writeFileCallback);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
    // "300-" asks for everything from byte 300 on. libcurl copies the string, so the temporary may
    // go.
    if (m_localSize > 0)
        curl_easy_setopt(curl, CURLOPT_RANGE, (std::to_string(m_localSize) + "-").c_str());

    // Set only while the file is being transferred: writeFileCallback writes to it, and
    // progressCallback tells by it that this is no size query or text.
    m_file = file;
    const CURLcode code = curl_easy_perform(curl);
    m_file = nullptr;
    if (code != CURLE_OK && code != CURLE_HTTP_RETURNED_ERROR) {
        patcherErrorLog("curl perform error!");
        // curl reports a write error both when the disk fails and when writeFileCallback refuses
        // bytes. m_couldNotWrite tells them apart; a refusal becomes CURLE_FILESIZE_EXCEEDED, on
        // which performDownload removes the file.
        return code == CURLE_WRITE_ERROR && !m_couldNotWrite ? CURLE_FILESIZE_EXCEEDED : code;
    }
    // curl is content with other answers below 400 too, such as 204, but they don't bring the file
    // and count as refusals.
    if (responseCode() == kWhole || responseCode() == kPartial)
        return code;
    patcherErrorLog("exec result: code[%d], response code[%ld]", code, responseCode());
    return CURLE_HTTP_RETURNED_ERROR;
}

static std::size_t getUrlString(const char *data, std::size_t, std::size_t count, void *target) {
    auto &text = *static_cast<std::string *>(target);
    // Returning less than count makes curl end the transfer with a write error, so a text can't
    // outgrow the 16 MiB.
    if (text.size() + count > kMostUnpromised)
        return 0;
    text.append(data, count);
    return count;
}

// A single try, with no digest and no marker. On failure the text may hold the part that had
// arrived, so look at the result first.
bool downloader::downloadToString(const std::string &url, std::string &text) {
    text.clear();
    CURL *const curl = newRequest(escapeSpaces(url));
    if (!curl)
        return false;
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, getUrlString);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &text);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 100L); // bytes a second; nobody sees how far it has come
    const CURLcode code = curl_easy_perform(curl);
    if (code != CURLE_OK)
        noteFailure(url, code);
    return code == CURLE_OK;
}

// Taking fewer bytes than were given ends the transfer: so a server that never ends can't fill the disk. A length that
// is told wrong does no harm, for the digest decides.
std::size_t downloader::writeFileCallback(const char *data, std::size_t size, std::size_t count, void *self) {
    auto &job = *static_cast<downloader *>(self);
    const std::size_t bytes = size * count;
    // m_localSize includes the bytes resumed from. A file promised with 812 bytes may still grow
    // to 16 MiB, while one promised with 50,000,000 may reach exactly that.
    if (job.m_promisedSize && job.m_localSize + std::int64_t(bytes) > std::max(*job.m_promisedSize, kMostUnpromised))
        return 0;
    const std::size_t written = std::fwrite(data, 1, bytes, job.m_file);
    job.m_localSize += std::int64_t(written);
    job.m_couldNotWrite = written < bytes;
    return written;
}

int downloader::progressCallback(void *self, curl_off_t toDownload, curl_off_t downloaded, curl_off_t toUpload,
                                 curl_off_t uploaded) {
    const auto &job = *static_cast<downloader *>(self);
    // Anything but 0 aborts the transfer. curl calls this also while no data flows, so a stop
    // doesn't wait for the server.
    if (job.m_stop.stop_requested())
        return 1;
    if (!job.m_file || !job.m_progress)
        return 0;
    // The owner's answer goes straight to curl, so the owner can end the transfer as well.
    return job.m_progress(job.m_progressOwner, double(toDownload), double(downloaded), double(toUpload),
                          double(uploaded));
}

// Heard only by whoever switches CURLOPT_VERBOSE on.
int downloader::debugCallback(CURL *, curl_infotype kind, char *data, std::size_t size, void *) {
    // In the order of curl_infotype, whose value is the index. The kinds after these, encrypted
    // data, are passed over. The data has no terminator, hence the printed length.
    constexpr const char *kKinds[] = {"[TEXT]", "[HEADER_IN]", "[HEADER_OUT]", "[DATA_IN]", "[DATA_OUT]"};
    if (std::size_t(kind) < std::size(kKinds))
        std::printf("%s%.*s\n", kKinds[kind], int(size), data);
    return 0;
}

} // namespace patcher
