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

// The names that an armature file has brought in.
struct CCRelativeData {
    std::vector<std::string> plistFiles;
    std::vector<std::string> armatures;
    std::vector<std::string> animations;
    std::vector<std::string> textures;
};

// All that armature files have told, by name, and the door through which the game loads and drops such files. A file is
// known by its path as the caller writes it. Of two files that use one name the later counts, and dropping either drops
// the name.
//
// Files are loaded and dropped on the main thread; the data may be added and asked for on any.
class CCArmatureDataManager : public CCObject {
public:
    static CCArmatureDataManager *sharedArmatureDataManager();

    // With the sprite sheets that the file names.
    void addArmatureFileInfo(const std::string &configFilePath);
    // On the loading thread. Each time a file is done, whoever asked for it learns which part of all that are being
    // loaded are done: 1 is the last. For a file that is known already that is told at once.
    void addArmatureFileInfoAsync(const std::string &configFilePath, CCObject *target, SEL_SCHEDULE selector);
    // One of those files is completed in each frame. Who waits for many may complete more: false when none is ready.
    bool completeNextFile();
    // With this sprite sheet alone.
    void addArmatureFileInfoWithPlist(const std::string &imagePath, const std::string &plistPath,
                                      const std::string &configFilePath);
    void addArmatureFileInfoAsyncWithPlist(const std::string &imagePath, const std::string &plistPath,
                                           const std::string &configFilePath, CCObject *target, SEL_SCHEDULE selector);
    // The armatures on the screen keep what they play from.
    void removeArmatureFileInfo(const std::string &configFilePath);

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

    void addSpriteFrameFromFile(const std::string &plistPath, const std::string &imagePath,
                                const std::string &configFilePath);
    bool isAutoLoadSpriteFile() const { return m_autoLoadSpriteFile; } // in the last request
    void addRelativeData(const std::string &configFilePath);           // an empty one, for a file that has none yet
    CCRelativeData getRelativeData(const std::string &configFilePath) const;

private:
    template <class Data>
    using Shelf = std::unordered_map<std::string, StrongRef<Data>>;

    CCArmatureDataManager() = default;
    template <class Data>
    StrongRef<Data> find(const Shelf<Data> &shelf, const std::string &name) const;
    template <class Data>
    void add(Shelf<Data> &shelf, std::vector<std::string> CCRelativeData::*names, const std::string &name, Data *data,
             const std::string &configFilePath);
    template <class Data>
    void remove(Shelf<Data> &shelf, const std::string &name);

    bool m_autoLoadSpriteFile = false;
    mutable std::mutex m_mutex; // for the rest
    Shelf<CCArmatureData> m_armatureData;
    Shelf<CCAnimationData> m_animationData;
    Shelf<CCTextureData> m_textureData;
    std::map<std::string, CCRelativeData> m_relativeData; // by file
};

} // namespace orvel2d::extension
