#pragma once

#include "engine/base/StrongRef.h"
#include "engine/base/TypeInfo.h"

#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

namespace orvel2d {

class CCArray;
class CCDictionary;

// Finds and reads every file of the game. A short name such as "json/login.json" is looked for in each search path in
// turn, and there in each resolution folder; what was found is remembered until the paths change or the cache is
// purged. The main, the table-loading and the armature-loading thread all use it.
class CCFileUtils : public TypeInfo {
public:
    static CCFileUtils *sharedFileUtils();
    static void purgeFileUtils(); // back to the state of a fresh start

    long getClassTypeInfo() override;
    virtual bool init();

    // The name itself when it is absolute or found nowhere.
    virtual std::string fullPathForFilename(const std::string &name);
    // The name in the folder of the other file. The text is the current autorelease pool's.
    virtual const char *fullPathFromRelativeFile(const std::string &name, const std::string &relativeTo);
    virtual void purgeCachedEntries();

    // The whole file, or null when there is no such regular file. Not terminated; an empty file gives a buffer of no
    // bytes.
    virtual std::unique_ptr<unsigned char[]> getFileData(const std::string &name, const char *mode,
                                                         unsigned long *size);
    virtual std::unique_ptr<unsigned char[]> getFileDataFromZip(const std::string &archive, const std::string &entry,
                                                                unsigned long *size);

    // A dictionary that gives files other names: those that it holds are looked for under the name it holds for them.
    virtual void loadFilenameLookupDictionaryFromFile(const std::string &name);
    virtual void setFilenameLookupDictionary(CCDictionary *names);

    virtual void setSearchResolutionsOrder(const std::vector<std::string> &folders);
    virtual void addSearchResolutionsOrder(const std::string &folder);
    virtual std::vector<std::string> getSearchResolutionsOrder() const;
    virtual void setSearchPaths(const std::vector<std::string> &paths);
    // In front, the path changes places with the one that was first.
    virtual void addSearchPath(const std::string &path, bool front = false);
    virtual void removeSearchPath(const std::string &path);
    virtual std::vector<std::string> getSearchPaths() const;

    virtual std::string getWritablePath() = 0; // ends with "/"
    virtual bool isFileExist(const std::string &path) = 0;
    virtual bool isAbsolutePath(const std::string &path) = 0;

    // Whether a file that cannot be read is worth a line in the log.
    virtual void setPopupNotify(bool notify);
    virtual bool isPopupNotify();

    // Property lists. The caller owns what is created: a dictionary, or null when the file cannot be read as one, and
    // an array, which is then empty.
    virtual CCDictionary *createCCDictionaryWithContentsOfFile(const std::string &name) = 0;
    virtual CCArray *createCCArrayWithContentsOfFile(const std::string &name) = 0;
    virtual bool writeToFile(CCDictionary *dictionary, const std::string &fullPath) = 0;

protected:
    // The path of the file in the folder when there is one, else empty. Runs on any thread, with the paths locked.
    virtual std::string getFullPathForDirectoryAndFilename(const std::string &directory, const std::string &file) = 0;

private:
    void reset();
    std::string normalizedSearchPath(const std::string &path);
    // These three expect m_mutex to be held.
    std::string getNewFilename(const std::string &name) const;
    std::string getPathForFilename(const std::string &name, const std::string &resolutionFolder,
                                   const std::string &searchPath);
    std::string find(const std::string &name);

    mutable std::mutex m_mutex;
    StrongRef<CCDictionary> m_lookupDictionary;
    std::vector<std::string> m_searchResolutionsOrder;
    std::vector<std::string> m_searchPaths;
    std::string m_defaultResourceRoot;
    std::unordered_map<std::string, std::string> m_fullPathCache;
};

} // namespace orvel2d
