#pragma once

#include "engine/base/CCDictionary.h"
#include "extensions/Studio/Armature/data/CCBaseData.h"

#include <string>
#include <vector>

// The still half of an armature file: its bones, and what each of them can show. Readers fill these records; after
// that nobody changes them, and all armatures of a name share them.
namespace orvel2d::extension {

enum DisplayType : int { kDisplaySprite, kDisplayArmature, kDisplayParticle, kDisplayOther };

class CCDisplayData : public CCObject {
public:
    static CCDisplayData *create() { return createRecord<CCDisplayData>(); }

    virtual void copy(const CCDisplayData &other);

    int displayType = kDisplayOther;
    std::string displayName; // of a sprite frame, with its ending, of an armature or of a particle file
};

class CCSpriteDisplayData : public CCDisplayData {
public:
    static CCSpriteDisplayData *create() { return createRecord<CCSpriteDisplayData>(); }
    CCSpriteDisplayData() { displayType = kDisplaySprite; }

    void copy(const CCDisplayData &other) override; // of another skin its place too

    CCBaseData skinData; // how the skin lies on its bone
};

class CCArmatureDisplayData : public CCDisplayData {
public:
    static CCArmatureDisplayData *create() { return createRecord<CCArmatureDisplayData>(); }
    CCArmatureDisplayData() { displayType = kDisplayArmature; }
};

class CCParticleDisplayData : public CCDisplayData {
public:
    static CCParticleDisplayData *create() { return createRecord<CCParticleDisplayData>(); }
    CCParticleDisplayData() { displayType = kDisplayParticle; }
};

// The pose is the one at rest, relative to the parent bone.
class CCBoneData : public CCBaseData {
public:
    void addDisplayData(CCDisplayData *data) { displayDataList.emplace_back(data); }

    std::string name;
    std::string parentName; // empty: a root
    std::vector<StrongRef<CCDisplayData>> displayDataList;
};

class CCArmatureData : public CCObject {
public:
    static CCArmatureData *create() { return createRecord<CCArmatureData>(); }

    // From this version on a key frame tells the way from the rest pose, and skins have places of their own.
    static constexpr float kVersionWithRestPoses = 0.3f;

    void addBoneData(CCBoneData *data) { boneDataDic.setObject(data, data->name); }
    CCBoneData *getBoneData(const std::string &bone) const;
    bool hasRestPoses() const { return dataVersion >= kVersionWithRestPoses; }

    std::string name;
    CCDictionary boneDataDic;
    float dataVersion = 0.1f;
};

} // namespace orvel2d::extension
