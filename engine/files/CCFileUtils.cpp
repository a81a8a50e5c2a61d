/*
 * Turns file names into full paths and reads files, from folders or out of a zip archive. A name
 * is first translated by the lookup dictionary, then tried in each search path with each
 * resolution folder, and a hit is cached. One mutex guards the dictionary, the lists and the
 * cache, because loader threads use the same object; the reading itself is done without it.
 */
#include "engine/files/CCFileUtils.h"

#include "engine/base/CCDictionary.h"
#include "engine/base/CCLog.h"
#include "engine/base/CCString.h"
#include "engine/files/CCFileUtilsIOS.h"
#include "platform/WholeFile.h"

#include <algorithm>
#include <atomic>
#include <typeinfo>
#include <unzip.h>

namespace orvel2d {

namespace {

// One gibibyte. It bounds the memory that an archive's header can ask for, and lets the size fit
// the `unsigned` and `int` used for reading.
constexpr unsigned long kLargestZipEntry = 1ul << 30;

std::atomic<bool> s_popupNotify{true};

// Everything up to and including the last "/".
std::string folderOf(const std::string &path) {
    // "img/a.png" gives "img/". Without a slash `rfind` returns `npos`, which plus 1 wraps to 0,
    // so the result is empty.
    return path.substr(0, path.rfind('/') + 1);
}

std::string withSlash(std::string folder) {
    if (!folder.empty() && folder.back() != '/')
        folder += '/';
    return folder;
}

} // namespace

CCFileUtils *CCFileUtils::sharedFileUtils() {
    static CCFileUtils *const instance = [] {
        auto *utils = new CCFileUtilsIOS();
        utils->init();
        return utils;
    }();
    return instance;
}

// The object itself stays: a loader's thread may be inside it.
void CCFileUtils::purgeFileUtils() {
    sharedFileUtils()->reset();
}

void CCFileUtils::reset() {
    {
        // The block gives the lock up before `init`, which takes it itself.
        const std::lock_guard lock(m_mutex);
        m_lookupDictionary = nullptr;
        m_searchResolutionsOrder.clear();
        m_searchPaths.clear();
        m_fullPathCache.clear();
    }
    init();
}

long CCFileUtils::getClassTypeInfo() {
    return typeInfoOf(typeid(CCFileUtils).name());
}

bool CCFileUtils::init() {
    const std::lock_guard lock(m_mutex);
    // Only appends, so `reset` has to empty the lists first. The empty resolution folder stands
    // for the plain search path.
    m_searchPaths.push_back(m_defaultResourceRoot);
    m_searchResolutionsOrder.emplace_back();
    return true;
}

std::string CCFileUtils::fullPathForFilename(const std::string &name) {
    if (isAbsolutePath(name))
        return name;
    const std::lock_guard lock(m_mutex);
    if (const auto known = m_fullPathCache.find(name); known != m_fullPathCache.end())
        return known->second;
    std::string path = find(getNewFilename(name));
    // A miss returns the name unchanged and isn't cached, so a file that turns up later can still
    // be found.
    if (path.empty())
        return name;
    // The key is the name as asked for, not its translation, so the next call skips the dictionary
    // as well.
    m_fullPathCache.emplace(name, path);
    return path;
}

// Reads the lists without locking; the caller must hold `m_mutex`. With the paths A/ and B/ and
// the folders hd/ and "" it tries A/hd/, A/, B/hd/ and B/, and the first hit wins.
std::string CCFileUtils::find(const std::string &name) {
    for (const std::string &searchPath : m_searchPaths) {
        if (searchPath.empty())
            continue;
        for (const std::string &resolutionFolder : m_searchResolutionsOrder) {
            std::string path = getPathForFilename(name, resolutionFolder, searchPath);
            if (!path.empty())
                return path;
        }
    }
    return {};
}

std::string CCFileUtils::getPathForFilename(const std::string &name, const std::string &resolutionFolder,
                                            const std::string &searchPath) {
    // The resolution folder goes between the name's own folder and the file: "img/a.png" with
    // "hd/" under "/r/" is looked for as "a.png" in "/r/img/hd/".
    const std::string folder = folderOf(name);
    return getFullPathForDirectoryAndFilename(searchPath + folder + resolutionFolder, name.substr(folder.size()));
}

std::string CCFileUtils::getNewFilename(const std::string &name) const {
    const auto *newName = m_lookupDictionary ? m_lookupDictionary->find<CCString>(name) : nullptr;
    // Without a dictionary, or with a missing or empty translation, the name stays as it is.
    return newName && newName->length() ? newName->str() : name;
}

const char *CCFileUtils::fullPathFromRelativeFile(const std::string &name, const std::string &relativeTo) {
    const std::lock_guard lock(m_mutex);
    // Only joins the names, without searching: "b.png" relative to "ui/a.plist" gives "ui/b.png".
    // The text belongs to an autoreleased string, so a caller that keeps it must copy it.
    return CCString::create(folderOf(relativeTo) + getNewFilename(name))->getCString();
}

void CCFileUtils::purgeCachedEntries() {
    const std::lock_guard lock(m_mutex);
    m_fullPathCache.clear();
}

// The mode says "rb", "r" or "rt"; here they read the same.
std::unique_ptr<unsigned char[]> CCFileUtils::getFileData(const std::string &name, const char *mode,
                                                          unsigned long *size) {
    *size = 0;
    const std::string path = fullPathForFilename(name);
    // A name that no search path knows must not lead into the folder that the game was started from.
    auto bytes = isAbsolutePath(path) ? platform::readWholeFile(path, *size) : nullptr;
    if (!bytes && isPopupNotify())
        CCLogError("Get data from file(%s) failed!", name.c_str());
    return bytes;
}

std::unique_ptr<unsigned char[]> CCFileUtils::getFileDataFromZip(const std::string &archive, const std::string &entry,
                                                                 unsigned long *size) {
    *size = 0;
    // A null pointer is never passed to `unzClose`, so a failed opening needs no case of its own.
    const std::unique_ptr<void, decltype(&unzClose)> zip(archive.empty() ? nullptr : unzOpen(archive.c_str()),
                                                         &unzClose);
    unz_file_info info;
    // The order matters: the entry must be located before its info is read, and the size checked
    // before anything is allocated. The 1 makes the name's case count.
    if (!zip || unzLocateFile(zip.get(), entry.c_str(), 1) != UNZ_OK ||
        unzGetCurrentFileInfo(zip.get(), &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK ||
        info.uncompressed_size > kLargestZipEntry || unzOpenCurrentFile(zip.get()) != UNZ_OK)
        return nullptr;

    auto bytes = std::make_unique_for_overwrite<unsigned char[]>(info.uncompressed_size);
    // A negative result is an error and a smaller one a short read; both fail the comparison
    // below. An empty entry succeeds, with a pointer that isn't null and a size of 0.
    const int length = unzReadCurrentFile(zip.get(), bytes.get(), unsigned(info.uncompressed_size));
    // Closing is what compares the checksum.
    if (unzCloseCurrentFile(zip.get()) != UNZ_OK || length != int(info.uncompressed_size))
        return nullptr;
    *size = info.uncompressed_size;
    return bytes;
}

void CCFileUtils::loadFilenameLookupDictionaryFromFile(const std::string &name) {
    const auto *list = CCDictionary::createWithContentsOfFile(fullPathForFilename(name).c_str());
    const auto *metadata = list ? list->find<CCDictionary>("metadata") : nullptr;
    // With another version, or a file that can't be read, the present dictionary stays in use.
    if (metadata && metadata->valueForKey("version")->intValue() == 1)
        setFilenameLookupDictionary(list->find<CCDictionary>("filenames"));
}

void CCFileUtils::setFilenameLookupDictionary(CCDictionary *names) {
    const std::lock_guard lock(m_mutex);
    // Cached paths were found through the old translations. Null as the new dictionary ends
    // translating.
    m_fullPathCache.clear();
    m_lookupDictionary = names;
}

void CCFileUtils::setSearchResolutionsOrder(const std::vector<std::string> &folders) {
    const std::lock_guard lock(m_mutex);
    m_fullPathCache.clear();
    m_searchResolutionsOrder.clear();
    std::ranges::transform(folders, std::back_inserter(m_searchResolutionsOrder), withSlash);
    // Adds the plain folder last unless the caller placed it: {"hd"} becomes {"hd/", ""}.
    if (std::ranges::find(folders, "") == folders.end())
        m_searchResolutionsOrder.emplace_back();
}

void CCFileUtils::addSearchResolutionsOrder(const std::string &folder) {
    const std::lock_guard lock(m_mutex);
    m_searchResolutionsOrder.push_back(folder);
}

std::vector<std::string> CCFileUtils::getSearchResolutionsOrder() const {
    const std::lock_guard lock(m_mutex);
    return m_searchResolutionsOrder;
}

std::string CCFileUtils::normalizedSearchPath(const std::string &path) {
    // Relative paths hang below the resource root, and an absolute one stays where it is. As "dlc"
    // and "dlc/" come out the same, `removeSearchPath` finds a path in either spelling.
    return withSlash(isAbsolutePath(path) ? path : m_defaultResourceRoot + path);
}

void CCFileUtils::setSearchPaths(const std::vector<std::string> &paths) {
    const std::lock_guard lock(m_mutex);
    m_fullPathCache.clear();
    m_searchPaths.clear();
    for (const std::string &path : paths)
        m_searchPaths.push_back(normalizedSearchPath(path));
    // The root is searched last unless the caller gave it a place, so the program's own files are
    // still found.
    if (std::ranges::find(m_searchPaths, m_defaultResourceRoot) == m_searchPaths.end())
        m_searchPaths.push_back(m_defaultResourceRoot);
}

void CCFileUtils::addSearchPath(const std::string &path, bool front) {
    const std::lock_guard lock(m_mutex);
    m_searchPaths.push_back(normalizedSearchPath(path));
    if (front)
        std::swap(m_searchPaths.front(), m_searchPaths.back());
}

void CCFileUtils::removeSearchPath(const std::string &path) {
    const std::lock_guard lock(m_mutex);
    const auto found = std::ranges::find(m_searchPaths, normalizedSearchPath(path));
    if (found != m_searchPaths.end())
        m_searchPaths.erase(found);
}

std::vector<std::string> CCFileUtils::getSearchPaths() const {
    // Returns a copy made under the lock, which the caller may read while other threads change the
    // list.
    const std::lock_guard lock(m_mutex);
    return m_searchPaths;
}

void CCFileUtils::setPopupNotify(bool notify) {
    // Atomic, so neither this nor `isPopupNotify` needs the mutex.
    s_popupNotify = notify;
}

bool CCFileUtils::isPopupNotify() {
    return s_popupNotify;
}

} // namespace orvel2d
