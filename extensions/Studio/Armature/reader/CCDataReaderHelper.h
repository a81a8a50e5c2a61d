#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <cstddef>
#include <deque>
#include <set>
#include <span>
#include <string>
#include <vector>

namespace orvel2d::extension {

// An armature file on its way into the data manager: what its decoder needs to know, and what it tells beside the data.
struct DataInfo {
    std::string filePath; // as it was asked for
    std::string basePath; // its folder, with the last "/"
    float contentScale = 1;
    float dataVersion = 0; // of a JSON or a binary file
    float xmlVersion = 0;
    std::vector<std::string> spriteSheets; // that the file names, without their endings
};

// Reads armature files into the data manager, each path once until the manager drops it. A file is read at once, or on
// a thread of its own and then completed on the main thread, one in a frame: only there sprite sheets become textures.
class CCDataReaderHelper : public CCObject {
public:
    static CCDataReaderHelper *sharedDataReaderHelper();

    void addDataFromFile(const std::string &filePath);
    void addDataFromFileAsync(const std::string &imagePath, const std::string &plistPath, const std::string &filePath,
                              CCObject *target, SEL_SCHEDULE selector);
    // The oldest file that has been read, without waiting for its frame. False while there is none.
    bool completeNextFile();
    void removeLoadedConfigFile(const std::string &filePath) { m_loadedConfigFiles.erase(filePath); }

    // Any thread. What is damaged adds nothing, or what stands before the damage.
    static void addDataFromXml(std::span<const unsigned char> file, DataInfo &info);
    static void addDataFromJson(std::span<const unsigned char> file, DataInfo &info);
    static void addDataFromBinary(std::span<const unsigned char> file, DataInfo &info);

private:
    struct Request {
        std::string imagePath; // of a sheet that comes with the file; both or none
        std::string plistPath;
        bool autoLoadSpriteFile;
        StrongRef<CCObject> target;
        SEL_SCHEDULE selector;
    };

    CCDataReaderHelper() = default;
    void completeAsyncData(float) { completeNextFile(); }
    float progress() const;

    std::set<std::string> m_loadedConfigFiles; // or about to be
    std::deque<Request> m_requests;            // under way, the oldest first
    std::size_t m_totalAsyncCount = 0;         // those and the ones completed since there were none
};

} // namespace orvel2d::extension
