/*
 * Loads the picture, plist and armature files of effects and builds playing armatures from them.
 * Each row's loadState decides whether files are fetched: the synchronous path loads and sets it
 * at once, while the asynchronous path only starts the loading and needs setEffectsLoaded
 * afterwards. Releasing puts the state back, so that the next use loads again.
 */
#include "Classes/Data/Tables/EffectTable.h"

#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"

#include <string>

using namespace orvel2d;
using orvel2d::extension::CCArmature;
using orvel2d::extension::CCArmatureDataManager;

namespace Dunmarrow {

static std::string pathOf(const SEffectAnimationData &effect, const char *file, const char *ending) {
    // Folder "hit", file "hit0" and ending ".png" give json/texture/hit/hit0.png.
    return std::string("json/texture/") + effect.folder + "/" + file + ending;
}

static std::string armaturePath(const SEffectAnimationData &effect) {
    return pathOf(effect, effect.armatureFile, ".ExportJson");
}

bool SEffectAnimationData::syncLoadArmatureFile() {
    if (loadState == Loaded)
        return false;
    CCArmatureDataManager *files = CCArmatureDataManager::sharedArmatureDataManager();
    files->addArmatureFileInfoWithPlist(pathOf(*this, imageFile, ".png"), pathOf(*this, plistFile, ".plist"),
                                        armaturePath(*this));
    // The manager is asked for the armature by name, so files that are missing or hold another
    // armature leave the row unloaded and a later call tries again.
    loadState = files->getArmatureData(armatureName) ? Loaded : Unloaded;
    return loadState == Loaded;
}

void SEffectAnimationData::loadArmatureFileAsync(CCObject *target, SEL_SCHEDULE selector) {
    // With the files already there nothing is started, and the target hears nothing from this
    // call.
    if (loadState == Loaded)
        return;
    logTipsFormat(__func__, __LINE__, "synchronous loading effect[ID=%d]", id);
    // The state stays Unloaded here, since the files arrive later.
    CCArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfoAsyncWithPlist(
        pathOf(*this, imageFile, ".png"), pathOf(*this, plistFile, ".plist"), armaturePath(*this), target, selector);
}

CCArmature *SEffectAnimationData::syncCreateAnimation() {
    // The result is no use here, as it is false for files loaded earlier too; loadState tells both
    // cases apart.
    syncLoadArmatureFile();
    if (loadState == Loaded)
        return CCArmature::create(armatureName);
    logErrorFormat(__func__, __LINE__, "Synchrounous Create Animation[ID=%d, loadState=%d]", id, loadState);
    return nullptr;
}

void CEffectAnimationData::readBuffer() {
    readRows([](auto &cells, SEffectAnimationData &row) {
        cells(row.id, row.armatureName, row.imageFile, row.plistFile, row.armatureFile, row.value6, row.folder,
              row.value8);
    });
}

void CEffectAnimationData::syncLoadEffects(std::initializer_list<int> effects) {
    for (const int effect : effects)
        if (SEffectAnimationData *row = rowAt(effect, 1))
            row->syncLoadArmatureFile();
}

void CEffectAnimationData::loadEffectAsync(int effect, CCObject *target, SEL_SCHEDULE selector) {
    if (SEffectAnimationData *row = rowAt(effect, 1))
        row->loadArmatureFileAsync(target, selector);
}

void CEffectAnimationData::setEffectsLoaded(std::initializer_list<int> effects) {
    // Taken on the caller's word, without asking the manager. Set too early, it makes
    // syncCreateAnimation skip the loading and build from data that isn't there yet.
    for (const int effect : effects)
        if (SEffectAnimationData *row = rowAt(effect, 1))
            row->loadState = SEffectAnimationData::Loaded;
}

void CEffectAnimationData::releaseEffects(std::initializer_list<int> effects) {
    for (const int effect : effects) {
        if (SEffectAnimationData *row = rowAt(effect, 1)) {
            row->loadState = SEffectAnimationData::Unloaded;
            // The path must be built just as it was for loading, since it names the files to the
            // manager.
            CCArmatureDataManager::sharedArmatureDataManager()->removeArmatureFileInfo(armaturePath(*row));
        }
    }
}

CCArmature *CEffectAnimationData::createEffectArmature(int effect, const CCPoint &position, int loop, float scale,
                                                       int movement) {
    // The effect is a place in the table, not the id column: 1 is the first row.
    SEffectAnimationData *row = rowAt(effect, 1);
    CCArmature *armature = row ? row->syncCreateAnimation() : nullptr;
    if (!armature)
        return nullptr;
    armature->getAnimation()->playWithIndex(movement, -1, -1, loop);
    armature->setScale(scale);
    armature->setPosition(position);
    // It has no parent yet; the caller must add it to the screen.
    return armature;
}

} // namespace Dunmarrow
