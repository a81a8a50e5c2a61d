/*
 * Keeps armature, animation and texture data by name, and for each config file a record of the
 * names and plists that came with it. Reading is left to the helpers, and removeArmatureFileInfo
 * follows a file's record to take its data out again. One mutex guards the data and the records,
 * since the loading thread may be at work too; it is held for the short steps on the maps and not
 * while the helpers run.
 */
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"

#include "engine/nodes/CCSpriteFrameCache.h"
#include "extensions/Studio/Armature/reader/CCDataReaderHelper.h"
#include "extensions/Studio/Armature/reader/CCSpriteFrameCacheHelper.h"

namespace orvel2d::extension {

CCArmatureDataManager *CCArmatureDataManager::sharedArmatureDataManager() {
    static auto *const manager = new CCArmatureDataManager(); // never destroyed: the loading thread may be using it
    return manager;
}

// Files

void CCArmatureDataManager::addArmatureFileInfo(const std::string &configFilePath) {
    m_autoLoadSpriteFile = true;
    CCDataReaderHelper::sharedDataReaderHelper()->addDataFromFile(configFilePath);
}

void CCArmatureDataManager::addArmatureFileInfoAsync(const std::string &configFilePath, CCObject *target,
                                                     SEL_SCHEDULE selector) {
    m_autoLoadSpriteFile = true;
    CCDataReaderHelper::sharedDataReaderHelper()->addDataFromFileAsync("", "", configFilePath, target, selector);
}

bool CCArmatureDataManager::completeNextFile() {
    return CCDataReaderHelper::sharedDataReaderHelper()->completeNextFile();
}

void CCArmatureDataManager::addArmatureFileInfoWithPlist(const std::string &imagePath, const std::string &plistPath,
                                                         const std::string &configFilePath) {
    // The caller names the plist and the image, so they are added below, after the config file.
    m_autoLoadSpriteFile = false;
    CCDataReaderHelper::sharedDataReaderHelper()->addDataFromFile(configFilePath);
    addSpriteFrameFromFile(plistPath, imagePath, configFilePath);
}

void CCArmatureDataManager::addArmatureFileInfoAsyncWithPlist(const std::string &imagePath,
                                                              const std::string &plistPath,
                                                              const std::string &configFilePath, CCObject *target,
                                                              SEL_SCHEDULE selector) {
    m_autoLoadSpriteFile = false;
    // The paths of image and plist travel with the request instead of being added here.
    CCDataReaderHelper::sharedDataReaderHelper()->addDataFromFileAsync(imagePath, plistPath, configFilePath, target,
                                                                       selector);
}

void CCArmatureDataManager::addSpriteFrameFromFile(const std::string &plistPath, const std::string &imagePath,
                                                   const std::string &configFilePath) {
    {
        // operator[] makes the file's record if there is none. The lock ends with this block, so
        // nobody waits for it while the frames load.
        const std::lock_guard lock(m_mutex);
        m_relativeData[configFilePath].plistFiles.push_back(plistPath);
    }
    CCSpriteFrameCacheHelper::sharedSpriteFrameCacheHelper()->addSpriteFrameFromFile(plistPath.c_str(),
                                                                                     imagePath.c_str());
}

void CCArmatureDataManager::removeArmatureFileInfo(const std::string &configFilePath) {
    // The record moves out under the lock, so that its plists can be worked through afterwards.
    // For an unknown path it stays empty and the loops do nothing.
    CCRelativeData gone;
    {
        const std::lock_guard lock(m_mutex);
        if (auto entry = m_relativeData.extract(configFilePath))
            gone = std::move(entry.mapped());
        // A name may be listed twice or be removed already; erasing a missing key does nothing.
        for (const std::string &name : gone.armatures)
            m_armatureData.erase(name);
        for (const std::string &name : gone.animations)
            m_animationData.erase(name);
        for (const std::string &name : gone.textures)
            m_textureData.erase(name);
    }
    for (const std::string &plist : gone.plistFiles)
        CCSpriteFrameCache::sharedSpriteFrameCache()->removeSpriteFramesFromFile(plist.c_str());
    CCDataReaderHelper::sharedDataReaderHelper()->removeLoadedConfigFile(configFilePath);
}

void CCArmatureDataManager::addRelativeData(const std::string &configFilePath) {
    const std::lock_guard lock(m_mutex);
    // try_emplace leaves a record that already has names as it is.
    m_relativeData.try_emplace(configFilePath);
}

CCRelativeData CCArmatureDataManager::getRelativeData(const std::string &configFilePath) const {
    const std::lock_guard lock(m_mutex);
    const auto entry = m_relativeData.find(configFilePath);
    // Returns a copy, because a reference into the map would be used after the lock is gone.
    return entry == m_relativeData.end() ? CCRelativeData() : entry->second;
}

// Data

template <class Data>
StrongRef<Data> CCArmatureDataManager::find(const Shelf<Data> &shelf, const std::string &name) const {
    const std::lock_guard lock(m_mutex);
    const auto entry = shelf.find(name);
    // The returned reference is made while the lock is held, so the data lives on for the caller
    // even if another thread erases the entry right after.
    return entry == shelf.end() ? nullptr : entry->second;
}

template <class Data>
void CCArmatureDataManager::add(Shelf<Data> &shelf, std::vector<std::string> CCRelativeData::*names,
                                const std::string &name, Data *data, const std::string &configFilePath) {
    // Record and data change under one lock, so removeArmatureFileInfo can't come in between and
    // leave data that no record names.
    const std::lock_guard lock(m_mutex);
    (m_relativeData[configFilePath].*names).push_back(name);
    // Data that was there under the same name is let go.
    shelf[name] = data;
}

template <class Data>
void CCArmatureDataManager::remove(Shelf<Data> &shelf, const std::string &name) {
    const std::lock_guard lock(m_mutex);
    // The name stays in its file's record until the file is removed.
    shelf.erase(name);
}

StrongRef<CCArmatureData> CCArmatureDataManager::getArmatureData(const std::string &name) const {
    return find(m_armatureData, name);
}

void CCArmatureDataManager::addArmatureData(const std::string &name, CCArmatureData *data,
                                            const std::string &configFilePath) {
    // Map and list of names must match: removeArmatureFileInfo erases the names of each list from
    // one fixed map.
    add(m_armatureData, &CCRelativeData::armatures, name, data, configFilePath);
}

void CCArmatureDataManager::removeArmatureData(const std::string &name) {
    remove(m_armatureData, name);
}

StrongRef<CCAnimationData> CCArmatureDataManager::getAnimationData(const std::string &name) const {
    return find(m_animationData, name);
}

void CCArmatureDataManager::addAnimationData(const std::string &name, CCAnimationData *data,
                                             const std::string &configFilePath) {
    add(m_animationData, &CCRelativeData::animations, name, data, configFilePath);
}

void CCArmatureDataManager::removeAnimationData(const std::string &name) {
    remove(m_animationData, name);
}

// CCDisplayFactory asks with the ending taken off. Null means that there is no data by this name,
// and the skin then keeps the anchor point it has.
StrongRef<CCTextureData> CCArmatureDataManager::getTextureData(const std::string &name) const {
    return find(m_textureData, name);
}

void CCArmatureDataManager::addTextureData(const std::string &name, CCTextureData *data,
                                           const std::string &configFilePath) {
    add(m_textureData, &CCRelativeData::textures, name, data, configFilePath);
}

void CCArmatureDataManager::removeTextureData(const std::string &name) {
    // Skins made earlier keep their anchor point, which was set when they got their display.
    remove(m_textureData, name);
}

} // namespace orvel2d::extension
