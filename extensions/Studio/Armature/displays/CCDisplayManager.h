#pragma once

#include "engine/nodes/CCNodeRGBA.h"
#include "extensions/Studio/Armature/colliders/CCColliderDetector.h"
#include "extensions/Studio/Armature/data/CCArmatureData.h"

#include <vector>

namespace orvel2d::extension {

class CCSkin;

// One thing that a bone can show.
class CCDecorativeDisplay : public CCObject {
public:
    static CCDecorativeDisplay *create() { return createRecord<CCDecorativeDisplay>(); }

    CCNode *getDisplay() const { return m_display; } // null where it could not be made
    void setDisplay(CCNode *display);
    DisplayType getDisplayType() const { return m_displayType; } // by the kind of node
    CCRGBAProtocol *getColored() const { return m_colored; }     // the node, if it has a colour
    CCDisplayData *getDisplayData() const { return m_displayData; }
    void setDisplayData(CCDisplayData *data) { m_displayData = data; }
    CCColliderDetector *getColliderDetector() const { return m_colliderDetector; } // of a skin with contours
    void setColliderDetector(CCColliderDetector *detector) { m_colliderDetector = detector; }

private:
    StrongRef<CCNode> m_display;
    DisplayType m_displayType = kDisplayOther;
    CCRGBAProtocol *m_colored = nullptr;
    StrongRef<CCDisplayData> m_displayData;
    StrongRef<CCColliderDetector> m_colliderDetector;
};

// What a bone can show, and which of it is shown just now: a skin, an armature, a particle system, any other node, or
// nothing. All of it is made when the bone learns its data; after that only the choice changes. The node that is shown
// is nobody's child: the armature draws it.
class CCDisplayManager {
public:
    explicit CCDisplayManager(CCBone &bone) : m_bone(bone) {}
    CCDisplayManager(const CCDisplayManager &) = delete;
    CCDisplayManager &operator=(const CCDisplayManager &) = delete;
    ~CCDisplayManager();

    void initDisplayList(const CCBoneData &boneData);
    // In place of the display at the index, or behind the last one where there is none.
    void addDisplay(CCNode *display, int index);
    // An index without a display shows nothing. With `force` key frames don't change the choice from now on.
    void changeDisplayWithIndex(int index, bool force);
    bool isForceChangeDisplay() const { return m_forceChangeDisplay; }
    void setForceChangeDisplay(bool force) { m_forceChangeDisplay = force; }

    CCDecorativeDisplay *getDecorativeDisplayByIndex(int index) const; // null where there is none
    CCDecorativeDisplay *getCurrentDecorativeDisplay() const { return m_currentDecoDisplay; }
    void setCurrentDecorativeDisplay(CCDecorativeDisplay *display);
    CCNode *getDisplayRenderNode() const { return m_displayRenderNode; }
    DisplayType getCurrentDisplayType() const { return m_displayType; }

    void setVisible(bool visible); // forgotten where nothing is shown
    bool isVisible() const { return m_visible; }
    // Whether a point of the scene lies on the area that the skin marks with its child of tag 0.
    bool containPoint(const CCPoint &point) const;
    bool containPoint(float x, float y) const { return containPoint(CCPoint(x, y)); }
    CCRect getBoundingBox() const; // in the armature

private:
    void addSkin(CCDecorativeDisplay &entry, CCSkin &skin);
    void takeLeaveOf(const CCDecorativeDisplay &display);

    CCBone &m_bone;
    StrongRef<CCNode> m_displayRenderNode; // the current one's
    DisplayType m_displayType = kDisplayOther;
    int m_displayIndex = -1;
    bool m_forceChangeDisplay = false;
    bool m_visible = true;
    StrongRef<CCDecorativeDisplay> m_currentDecoDisplay;
    std::vector<StrongRef<CCDecorativeDisplay>> m_decoDisplayList;
};

} // namespace orvel2d::extension
