/*
 * Runs the loading of armature files, at once or through a worker thread, and ties each file to
 * the request it came from. Both ways first put the path into m_loadedConfigFiles, which turns
 * away a second request. A background file goes from m_files to the worker, which decodes it and
 * queues a DataInfo in m_results; completeNextFile then takes that on the main thread, adds the
 * sprite sheets and tells the target. Requests and results carry no common key: they match because
 * both queues keep the order in which the files were asked for.
 */
#include "extensions/Studio/Armature/reader/CCDataReaderHelper.h"

#include "engine/base/CCAutoreleasePool.h"
#include "engine/director/CCDirector.h"
#include "engine/director/CCScheduler.h"
#include "engine/files/CCFileUtils.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "platform/Errand.h"

#include <condition_variable>
#include <mutex>
#include <optional>
#include <thread>

namespace orvel2d::extension {

namespace {

using Decoder = void (*)(std::span<const unsigned char>, DataInfo &);

// Null for any other ending.
Decoder decoderOf(const std::string &filePath) {
    constexpr std::pair<std::string_view, Decoder> kDecoders[] = {{".xml", &CCDataReaderHelper::addDataFromXml},
                                                                  {".json", &CCDataReaderHelper::addDataFromJson},
                                                                  {".ExportJson", &CCDataReaderHelper::addDataFromJson},
                                                                  {".csb", &CCDataReaderHelper::addDataFromBinary}};
    // The comparison heeds case, so "hero.XML" finds no decoder here.
    for (const auto &[ending, decoder] : kDecoders)
        if (filePath.ends_with(ending))
            return decoder;
    return nullptr;
}

DataInfo readFile(const std::string &filePath, Decoder decoder) {
    // A path without a slash makes rfind give npos, and npos + 1 wraps round to 0, so basePath is
    // empty. "hero/run.xml" gives "hero/".
    DataInfo info{.filePath = filePath, .basePath = filePath.substr(0, filePath.rfind('/') + 1)};
    unsigned long size = 0;
    const auto bytes = CCFileUtils::sharedFileUtils()->getFileData(filePath, "rb", &size);
    // A file that can't be read or has no decoder still yields an info with its paths, so each
    // request gets exactly one result.
    if (bytes && decoder)
        decoder({bytes.get(), size}, info);
    return info;
}

// Reads the files that it is given, one by one and in their order.
class LoadingThread {
public:
    void read(const std::string &filePath) {
        {
            const std::lock_guard lock(m_mutex);
            m_files.emplace_back(filePath, platform::Errand());
        }
        m_fileAdded.notify_one();
    }

    // The next file that is through, if there is one.
    std::optional<DataInfo> takeResult() {
        const std::lock_guard lock(m_mutex);
        if (m_results.empty())
            return std::nullopt;
        DataInfo result = std::move(m_results.front());
        m_results.pop_front();
        return result;
    }

private:
    // The lock is held except while a file is decoded, so read and takeResult never wait for a
    // whole file.
    void run(const std::stop_token &stop) {
        std::unique_lock lock(m_mutex);
        // At a stop the wait still gives true when files are queued, hence the second check, which
        // leaves them unread.
        while (m_fileAdded.wait(lock, stop, [this] { return !m_files.empty(); }) && !stop.stop_requested()) {
            // Both are moved out before the entry goes. The errand lives until the end of this
            // turn, so it ends only after the result is queued.
            const auto [filePath, errand] = std::move(m_files.front());
            m_files.pop_front();
            lock.unlock();
            DataInfo result = readOne(filePath);
            lock.lock();
            m_results.push_back(std::move(result));
        }
    }

    static DataInfo readOne(const std::string &filePath) {
        // Stands before the decoding, so it covers all of it, and goes when this one file is done.
        const CCThreadAutoreleasePool pool;
        // Here a file without one of the known endings counts as XML.
        const Decoder decoder = decoderOf(filePath);
        return readFile(filePath, decoder ? decoder : &CCDataReaderHelper::addDataFromXml);
    }

    std::mutex m_mutex;
    std::condition_variable_any m_fileAdded;
    std::deque<std::pair<std::string, platform::Errand>> m_files;
    std::deque<DataInfo> m_results;
    // Declared last, so the mutex and the queues exist before run starts to use them.
    std::jthread m_thread{[this](const std::stop_token &stop) { run(stop); }}; // ends before the rest goes
};

// Started by the first file. At the program's end it finishes the one it is at.
LoadingThread &loadingThread() {
    static LoadingThread thread;
    return thread;
}

void addSpriteSheets(const DataInfo &info) {
    for (const std::string &sheet : info.spriteSheets) {
        const std::string path = info.basePath + sheet;
        CCArmatureDataManager::sharedArmatureDataManager()->addSpriteFrameFromFile(path + ".plist", path + ".png",
                                                                                   info.filePath);
    }
}

} // namespace

CCDataReaderHelper *CCDataReaderHelper::sharedDataReaderHelper() {
    static auto *const reader = new CCDataReaderHelper();
    return reader;
}

void CCDataReaderHelper::addDataFromFile(const std::string &filePath) {
    // The path stays in the set even if the reading brings nothing; only removeLoadedConfigFile
    // lets it be read again.
    if (!m_loadedConfigFiles.insert(filePath).second)
        return;
    const DataInfo info = readFile(filePath, decoderOf(filePath));
    if (CCArmatureDataManager::sharedArmatureDataManager()->isAutoLoadSpriteFile())
        addSpriteSheets(info);
}

void CCDataReaderHelper::addDataFromFileAsync(const std::string &imagePath, const std::string &plistPath,
                                              const std::string &filePath, CCObject *target, SEL_SCHEDULE selector) {
    // A known file may still be under way, so the part told here can be below 1.
    if (!m_loadedConfigFiles.insert(filePath).second) {
        if (target && selector)
            (target->*selector)(progress());
        return;
    }
    // Taken now and kept with the request, since another request may change the setting before
    // this file is completed.
    const bool autoLoad = CCArmatureDataManager::sharedArmatureDataManager()->isAutoLoadSpriteFile();
    m_requests.push_back({imagePath, plistPath, autoLoad, target, selector});
    ++m_totalAsyncCount;
    CCDirector::sharedDirector()->getScheduler()->scheduleSelector(
        schedule_selector(CCDataReaderHelper::completeAsyncData), this, 0, false);
    loadingThread().read(filePath);
}

bool CCDataReaderHelper::completeNextFile() {
    const std::optional<DataInfo> info = loadingThread().takeResult();
    if (!info)
        return false;
    // Moved out first, so that the target can ask for more files from its selector without
    // disturbing this request, which also holds the target until the end.
    const Request request = std::move(m_requests.front());
    m_requests.pop_front();
    if (!request.imagePath.empty() && !request.plistPath.empty())
        CCArmatureDataManager::sharedArmatureDataManager()->addSpriteFrameFromFile(request.plistPath, request.imagePath,
                                                                                   info->filePath);
    if (request.autoLoadSpriteFile)
        addSpriteSheets(*info);
    // The sheets are in by now, so the target can use the file's data and its sprite frames.
    if (request.target && request.selector)
        (request.target.get()->*request.selector)(progress());
    if (m_requests.empty()) { // the target may have asked for more
        m_totalAsyncCount = 0;
        CCDirector::sharedDirector()->getScheduler()->unscheduleSelector(
            schedule_selector(CCDataReaderHelper::completeAsyncData), this);
    }
    return true;
}

// Of all that is under way, in files; 1 when there is nothing.
float CCDataReaderHelper::progress() const {
    if (m_totalAsyncCount == 0)
        return 1;
    // The finished request has left the queue already: with four files asked for, the first gives
    // (4 - 3) / 4 = 0.25 and the last (4 - 0) / 4 = 1.
    return float(m_totalAsyncCount - m_requests.size()) / float(m_totalAsyncCount);
}

} // namespace orvel2d::extension
