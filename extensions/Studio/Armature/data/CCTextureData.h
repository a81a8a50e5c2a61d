#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <string>
#include <vector>

namespace orvel2d::extension {

struct CCContourVertex2 {
    float x, y;
};

// A closed outline for collisions, in the sprite frame's coordinates.
class CCContourData : public CCObject {
public:
    void addVertex(CCContourVertex2 vertex) { vertexList.push_back(vertex); }

    std::vector<CCContourVertex2> vertexList;
};

// What an armature file says of a sprite frame.
class CCTextureData : public CCObject {
public:
    void addContourData(CCContourData *data) { contourDataList.emplace_back(data); }

    std::string name; // without an ending
    float width = 0;
    float height = 0;
    float pivotX = 0.5f; // the skin's anchor point
    float pivotY = 0.5f;
    std::vector<StrongRef<CCContourData>> contourDataList;
};

} // namespace orvel2d::extension
