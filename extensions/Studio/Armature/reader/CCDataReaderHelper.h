#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <deque>
#include <set>
#include <span>
#include <string>
#include <vector>

namespace orvel2d::extension {

// An armature file on its way into the data manager: what its decoder has to know, and what it has found out.
struct DataInfo {
    std::string filePath; // as it was asked for
    std::string basePath; // its folder, with the last "/"
    float contentScale = 1;
    float dataVersion = 0; // of a JSON or binary file
    float xmlVersion = 0;
    std::vector<std::string> spriteSheets; // that the file names, without ending
};

// Reads armature files, each path once until the data manager forgets it: at once, or on a thread of its own. What that
// thread has read is completed on the main thread, one file a frame, because sprite sheets become textures there.
class CCDataReaderHelper : public CCObject {
public:
    static CCDataReaderHelper *sharedDataReaderHelper();

    void addDataFromFile(const std::string &filePath);
    // The sheet may be empty. The selector learns how much of all that is being read is done.
    void addDataFromFileAsync(const std::string &imagePath, const std::string &plistPath, const std::string &filePath,
                              CCObject *target, SEL_SCHEDULE selector);
    void removeLoadedConfigFile(const std::string &filePath) { m_loadedConfigFiles.erase(filePath); }

    // The three forms. A damaged file adds nothing, or what it holds before the damage.
    static void addDataFromXml(std::span<const unsigned char> file, DataInfo &info);
    static void addDataFromJson(std::span<const unsigned char> file, DataInfo &info);
    static void addDataFromBinary(std::span<const unsigned char> file, DataInfo &info);

private:
    struct Request {
        std::string imagePath;
        std::string plistPath;
        StrongRef<CCObject> target;
        SEL_SCHEDULE selector;
        bool autoLoadSpriteFile;
    };

    void completeAsyncData(float);
    void addSpriteSheets(const DataInfo &info);
    float progress() const;

    std::set<std::string> m_loadedConfigFiles;
    std::deque<Request> m_requests;    // that the thread hasn't answered, or whose answer waits for its frame
    std::size_t m_totalAsyncCount = 0; // since there was last nothing to do
};

} // namespace orvel2d::extension
