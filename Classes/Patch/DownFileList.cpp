/*
 * Turns two parsed manifests into the list of files to fetch. Both are parsed before
 * buildDownloadList, which works in two passes: readFolder checks the server's manifest folder by
 * folder and collects its files, and only when none was refused does the second pass touch the
 * disk and fill m_entries. Workers then draw from m_entries through the shared counter m_next, so
 * the list mustn't be built or reset while they run. Without a usable local manifest each folder
 * counts as new.
 */
#include "Classes/Patch/DownFileList.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Patch/AssetsKits.h"
#include "Classes/Patch/patcher-log.h"

#include <climits>

using rapidjson::Value;

namespace patcher {

namespace {

// A folder's key is kept once for each of its files: a long one would turn a small manifest into gigabytes.
constexpr std::size_t kLongestPath = 512;

// A file of the server's manifest whose entry is sound.
struct ListedFile {
    std::string path;
    std::string md5;
    int size = 0;
    bool isAsPackaged = false;
};

bool parse(rapidjson::Document &manifest, const std::string &text) {
    // A fresh document also frees the memory of an earlier parse, which Parse alone would keep in
    // the allocator.
    manifest = rapidjson::Document();
    manifest.Parse<rapidjson::kParseIterativeFlag>(text.c_str()); // however deep it is nested
    return !manifest.HasParseError() && manifest.IsObject();
}

// Takes the length along, so that a NUL within the text survives until staysInside looks for it.
std::string textOf(const Value &text) {
    return {text.GetString(), text.GetStringLength()};
}

// Null where it is missing or null.
const Value *memberOf(const Value *object, const Value &name) {
    if (!object || !object->IsObject())
        return nullptr;
    const auto found = object->FindMember(name);
    return found == object->MemberEnd() || found->value.IsNull() ? nullptr : &found->value;
}

// "json" gives "json/"; "." gives "./", which is cut to nothing, so its files lie at the top.
std::string prefixOf(const std::string &folderKey) {
    const std::string prefix = folderKey + "/";
    return prefix.starts_with("./") ? prefix.substr(2) : prefix;
}

// The added slashes let one search find ".." at the start, in the middle and at the end: ".."
// becomes "/../", while "a..b" passes. A NUL would cut the path short wherever it is used as a C
// string.
bool staysInside(const std::string &path) {
    return !path.starts_with('/') && ("/" + path + "/").find("/../") == path.npos && path.find('\0') == path.npos &&
           path.size() <= kLongestPath;
}

// What ends in "/" or "/." is a folder.
bool isFileName(const std::string &name) {
    // Without a slash rfind gives npos, and npos + 1 is 0: the whole name is the last part.
    const std::string last = name.substr(name.rfind('/') + 1);
    return staysInside(name) && !last.empty() && last != "." && last.size() <= NAME_MAX;
}

bool readEntry(const Value &entry, ListedFile &file) {
    // The digest must fit strDownInfo::md5 with its terminator, so 39 characters are the limit.
    return getJsonString(entry, "md5", file.md5) == 0 && file.md5.size() < sizeof strDownInfo::md5 &&
           getJsonInt(entry, "size", file.size) == 0 && file.size >= 0;
}

Status readFolder(const Value &key, const Value &folder, const Value *packagedFolder, std::vector<ListedFile> &files) {
    if (packagedFolder && !packagedFolder->IsObject())
        return kBadPackageFolder;
    const Status badNewFile = packagedFolder ? kBadEntryOfNewFile : kBadEntryInNewFolder;
    const std::string prefix = prefixOf(textOf(key));
    if (!folder.IsObject() || !staysInside(prefix))
        return badNewFile;
    for (const auto &[name, entry] : folder.GetObject()) {
        const Value *packagedEntry = memberOf(packagedFolder, name);
        if (packagedEntry && !packagedEntry->IsObject())
            return kBadPackageEntry;
        const std::string fileName = textOf(name);
        ListedFile file, packaged;
        if (!isFileName(fileName) || !readEntry(entry, file) || (packagedEntry && !readEntry(*packagedEntry, packaged)))
            return packagedEntry ? kBadEntryOfPackagedFile : badNewFile;
        // Checking the halves apart is enough: the prefix is empty or ends in "/", so no ".." can
        // form where they meet.
        file.path = prefix + fileName;
        // The digest alone decides; a different size in the package's entry changes nothing.
        file.isAsPackaged = packagedEntry && packaged.md5 == file.md5;
        files.push_back(std::move(file));
    }
    return kNoError;
}

} // namespace

bool DownFileList::parseWebManifest(const std::string &text) {
    return parse(m_webManifest, text);
}

bool DownFileList::parseLocalManifest(const std::string &text) {
    return parse(m_localManifest, text);
}

Status DownFileList::buildDownloadList() {
    reset();
    if (!m_webManifest.IsObject())
        return kServerManifestNotFetched;
    std::vector<ListedFile> files;
    for (const auto &[key, folder] : m_webManifest.GetObject()) {
        if (const Status status = readFolder(key, folder, memberOf(&m_localManifest, key), files)) {
            patcherErrorLog("the manifest is refused for its folder [%s]", key.GetString());
            return status;
        }
    }
    std::string madeFolder;
    for (const ListedFile &file : files) {
        if (file.isAsPackaged) {
            removePatchAssetsFile(file.path);
        } else if (isPatchAssetsFileChanged(file.path, file.md5)) {
            if (!addDownloadInfo(file.path, file.md5, file.size))
                return kBadEntryOfNewFile;
            if (!isPatchAssetsFile(file.path))
                removePatchAssetsFile(file.path); // no file can take the place of a folder
            // "json/a.json" gives "json/", and "a.json" gives an empty folder. Neighbours in one
            // folder have it made once, as exchange returns the folder of the file before.
            const std::string folder = file.path.substr(0, file.path.rfind('/') + 1);
            if (std::exchange(madeFolder, folder) != folder)
                createPatchAssetsFolder(folder);
        }
    }
    return kNoError;
}

// The path is copied into m_paths because the caller's list of files is gone when the build ends,
// while the entries live on.
bool DownFileList::addDownloadInfo(const std::string &path, const std::string &md5, int size) {
    const char *kept = m_paths.addString2Cache(path);
    if (!kept)
        return false;
    m_entries.push_back({.path = kept, .size = std::uint64_t(size), .md5 = {}});
    copyStringN(m_entries.back().md5, md5.c_str());
    m_totalSize += std::uint64_t(size);
    return true;
}

void DownFileList::reset() {
    m_entries.clear();
    m_totalSize = 0;
    m_next = 0;
    m_failed = 0;
}

void DownFileList::getTotal(std::uint64_t &bytes, std::uint64_t &files) const {
    bytes = m_totalSize;
    files = m_entries.size();
}

// The atomic step gives each caller an index of its own. With two entries the calls get 0, 1 and
// then 2, which is past the end and yields null, as do later ones.
const strDownInfo *DownFileList::nextDownloadInfo() {
    const std::size_t index = m_next++;
    return index < m_entries.size() ? &m_entries[index] : nullptr;
}

} // namespace patcher
