#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "extensions/Studio/Armature/data/CCAnimationData.h"
#include "extensions/Studio/Armature/data/CCArmatureData.h"
#include "extensions/Studio/Armature/data/CCTextureData.h"

#include <map>
#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

namespace orvel2d::extension {

// What an armature file has brought in, by name.
struct CCRelativeData {
    std::vector<std::string> plistFiles;
    std::vector<std::string> armatures;
    std::vector<std::string> animations;
    std::vector<std::string> textures;
};

// Everything that armature files have told, by name, and the door through which the game loads and drops them. A file
// is known by its path as the caller writes it. Of two files that use one name the later holds, and dropping either
// drops the name. Data may be added and asked for on any thread; files are loaded and dropped on the main thread.
class CCArmatureDataManager : public CCObject {
public:
    static CCArmatureDataManager *sharedArmatureDataManager(); // lives as long as the program

    // With the sprite sheets that the file itself names.
    void addArmatureFileInfo(const char *configFilePath);
    // On the loading thread. The selector learns how much of all that is being loaded is done: 1 is everything. Where
    // the file is known already, it is told at once.
    void addArmatureFileInfoAsync(const char *configFilePath, CCObject *target, SEL_SCHEDULE selector);
    // With this sprite sheet alone.
    void addArmatureFileInfoWithPlist(const char *imagePath, const char *plistPath, const char *configFilePath);
    void addArmatureFileInfoAsyncWithPlist(const char *imagePath, const char *plistPath, const char *configFilePath,
                                           CCObject *target, SEL_SCHEDULE selector);
    // Armatures that are being shown keep what they need.
    void removeArmatureFileInfo(const char *configFilePath);

    // Null for an unknown name.
    StrongRef<CCArmatureData> getArmatureData(const std::string &name) const;
    StrongRef<CCAnimationData> getAnimationData(const std::string &name) const;
    StrongRef<CCTextureData> getTextureData(const std::string &name) const;
    void addArmatureData(const std::string &name, CCArmatureData *data, const std::string &configFilePath);
    void addAnimationData(const std::string &name, CCAnimationData *data, const std::string &configFilePath);
    void addTextureData(const std::string &name, CCTextureData *data, const std::string &configFilePath);
    void removeArmatureData(const std::string &name);
    void removeAnimationData(const std::string &name);
    void removeTextureData(const std::string &name);

    // For whoever reads files
    void addSpriteFrameFromFile(const std::string &plistPath, const std::string &imagePath,
                                const std::string &configFilePath);
    bool isAutoLoadSpriteFile() const { return m_autoLoadSpriteFile; } // as the last file was asked for
    CCRelativeData getRelativeData(const std::string &configFilePath) const;

private:
    template <class Data>
    using Shelf = std::unordered_map<std::string, StrongRef<Data>>;

    CCArmatureDataManager() = default;
    template <class Data>
    StrongRef<Data> find(const Shelf<Data> &shelf, const std::string &name) const;

    mutable std::mutex m_mutex; // for all that follows but the flag
    Shelf<CCArmatureData> m_armatureData;
    Shelf<CCAnimationData> m_animationData;
    Shelf<CCTextureData> m_textureData;
    std::map<std::string, CCRelativeData> m_relativeData;
    bool m_autoLoadSpriteFile = false; // main thread only
};

} // namespace orvel2d::extension
