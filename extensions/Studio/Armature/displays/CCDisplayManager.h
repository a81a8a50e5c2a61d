#pragma once

#include "engine/nodes/CCNodeRGBA.h"
#include "extensions/Studio/Armature/colliders/CCColliderDetector.h"
#include "extensions/Studio/Armature/data/CCArmatureData.h"

#include <vector>

namespace orvel2d::extension {

// One thing that a bone can show.
class CCDecorativeDisplay : public CCObject {
public:
    CCNode *getDisplay() const { return m_display; } // null where it could not be made
    void setDisplay(CCNode *display) { m_display = display; }
    CCDisplayData *getDisplayData() const { return m_displayData; }
    void setDisplayData(CCDisplayData *data) { m_displayData = data; }
    CCColliderDetector *getColliderDetector() const { return m_colliderDetector; } // of a skin that has contours
    void setColliderDetector(CCColliderDetector *detector) { m_colliderDetector = detector; }

private:
    StrongRef<CCDisplayData> m_displayData;
    StrongRef<CCNode> m_display;
    StrongRef<CCColliderDetector> m_colliderDetector;
};

// What a bone can show and what of it it shows just now: one skin, armature, particle system or other node, or
// nothing. All are made when the bone learns its data; after that only the choice changes. The node is no child of
// anything: the armature draws it.
class CCDisplayManager {
public:
    explicit CCDisplayManager(CCBone &bone) : m_bone(bone) {}
    CCDisplayManager(const CCDisplayManager &) = delete;
    CCDisplayManager &operator=(const CCDisplayManager &) = delete;
    ~CCDisplayManager();

    void initDisplayList(const CCBoneData &boneData);
    // An index outside the list appends; the new display is shown once it is chosen.
    void addDisplay(CCNode *display, int index);
    // An index outside the list shows nothing. With `force` key frames leave the choice alone from now on.
    void changeDisplayWithIndex(int index, bool force);
    int getCurrentDisplayIndex() const { return m_displayIndex; }
    bool isForceChangeDisplay() const { return m_forceChangeDisplay; }
    void setForceChangeDisplay(bool force) { m_forceChangeDisplay = force; }

    CCDecorativeDisplay *getDecorativeDisplayByIndex(int index) const; // null outside the list
    CCDecorativeDisplay *getCurrentDecorativeDisplay() const { return m_currentDecoDisplay; }
    void setCurrentDecorativeDisplay(CCDecorativeDisplay *display);
    CCNode *getDisplayRenderNode() const { return m_displayRenderNode; }
    CCRGBAProtocol *getRenderNodeColor() const { return m_renderNodeColor; } // null for a node without colour
    int getCurrentDisplayType() const { return m_displayType; }              // kDisplayOther without a node

    void setVisible(bool visible); // without a node nothing is remembered
    bool isVisible() const { return m_visible; }
    // Whether a point of the scene lies in the area that the shown skin marks: its child with tag 0.
    bool containPoint(const CCPoint &point) const;
    bool containPoint(float x, float y) const { return containPoint(CCPoint(x, y)); }
    CCRect getBoundingBox() const; // in the armature

private:
    CCBone &m_bone;
    StrongRef<CCNode> m_displayRenderNode;
    CCRGBAProtocol *m_renderNodeColor = nullptr;
    int m_displayType = kDisplayOther;
    int m_displayIndex = -1;
    bool m_forceChangeDisplay = false;
    bool m_visible = true;
    StrongRef<CCDecorativeDisplay> m_currentDecoDisplay;
    std::vector<StrongRef<CCDecorativeDisplay>> m_decoDisplayList;
};

} // namespace orvel2d::extension
