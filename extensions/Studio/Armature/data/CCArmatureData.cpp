/*
 * Copies display records and looks bones up by name.
 */
#include "extensions/Studio/Armature/data/CCArmatureData.h"

namespace orvel2d::extension {

void CCDisplayData::copy(const CCDisplayData &other) {
    displayType = other.displayType;
    displayName = other.displayName;
}

void CCSpriteDisplayData::copy(const CCDisplayData &other) {
    CCDisplayData::copy(other);
    // The base copy has taken over the other's type already; without a sprite as source the skin's
    // place stays as it was.
    if (const auto *sprite = dynamic_cast<const CCSpriteDisplayData *>(&other))
        skinData = sprite->skinData;
}

CCBoneData *CCArmatureData::getBoneData(const std::string &bone) const {
    return static_cast<CCBoneData *>(boneDataDic.objectForKey(bone));
}

} // namespace orvel2d::extension
