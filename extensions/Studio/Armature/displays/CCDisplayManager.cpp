/*
 * Holds a bone's displays and keeps the shown node, its type and its collider in step.
 * initDisplayList fills the list and shows nothing yet; changeDisplayWithIndex looks an entry up,
 * and setCurrentDecorativeDisplay ends the old display before it starts the new one. addDisplay
 * replaces or appends an entry and switches again if its index is the current one. Nodes can point
 * back to the bone or its armature, and takeLeaveOf clears such pointers when a node is replaced
 * or the manager ends.
 */
#include "extensions/Studio/Armature/displays/CCDisplayManager.h"

#include "engine/nodes/hitTests.h"
#include "engine/particles/CCParticleSystemQuad.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/displays/CCDisplayFactory.h"
#include "extensions/Studio/Armature/displays/CCSkin.h"

namespace orvel2d::extension {

// The type follows the node's class, and null ends as kDisplayOther because each dynamic_cast then
// gives null. m_colored points into the same object as m_display, so both have to change together.
void CCDecorativeDisplay::setDisplay(CCNode *display) {
    m_display = display;
    m_colored = dynamic_cast<CCRGBAProtocol *>(display);
    if (dynamic_cast<CCSkin *>(display))
        m_displayType = kDisplaySprite;
    else if (dynamic_cast<CCArmature *>(display))
        m_displayType = kDisplayArmature;
    else if (dynamic_cast<CCParticleSystemQuad *>(display))
        m_displayType = kDisplayParticle;
    else
        m_displayType = kDisplayOther;
}

// Calls into the bone, which must still be usable at this time. The current display goes first, so
// that its collider is switched off.
CCDisplayManager::~CCDisplayManager() {
    setCurrentDecorativeDisplay(nullptr);
    for (const CCDecorativeDisplay *display : m_decoDisplayList)
        takeLeaveOf(*display);
}

// Somebody may keep the node longer than the bone lives.
void CCDisplayManager::takeLeaveOf(const CCDecorativeDisplay &display) {
    // A skin or an armature may belong to another bone by now, so its pointer is cleared only if
    // it leads to this one.
    CCNode *node = display.getDisplay();
    if (auto *skin = dynamic_cast<CCSkin *>(node); skin && skin->getBone() == &m_bone)
        skin->setBone(nullptr);
    else if (auto *armature = dynamic_cast<CCArmature *>(node); armature && armature->getParentBone() == &m_bone)
        armature->setParentBone(nullptr);
    else if (display.getDisplayType() == kDisplayParticle)
        node->setParent(nullptr);
}

void CCDisplayManager::initDisplayList(const CCBoneData &boneData) {
    // Lets go of the old choice, and of a forced one, before the list goes.
    changeDisplayWithIndex(-1, false);
    m_decoDisplayList.clear();
    for (CCDisplayData *data : boneData.displayDataList) {
        CCDecorativeDisplay *display = CCDecorativeDisplay::create();
        display->setDisplayData(data);
        CCDisplayFactory::createDisplay(m_bone, *display);
        // A display without a node still takes its place, so that indices stay those of the bone
        // data.
        m_decoDisplayList.emplace_back(display);
    }
}

// Choice

void CCDisplayManager::changeDisplayWithIndex(int index, bool force) {
    // Set before the early return, so that a call with the same index can still change it.
    m_forceChangeDisplay = force;
    if (index == m_displayIndex)
        return;
    m_displayIndex = index;
    CCDecorativeDisplay *display = getDecorativeDisplayByIndex(index);
    if (display || m_displayRenderNode)
        setCurrentDecorativeDisplay(display);
}

void CCDisplayManager::setCurrentDecorativeDisplay(CCDecorativeDisplay *display) {
    if (m_currentDecoDisplay && m_currentDecoDisplay->getColliderDetector())
        m_currentDecoDisplay->getColliderDetector()->setActive(false);
    m_currentDecoDisplay = display;
    if (display && display->getColliderDetector())
        display->getColliderDetector()->setActive(true);

    // m_displayType is still the old display's here, so this has to come before the new one is
    // stored.
    if (m_displayType == kDisplayArmature)
        m_bone.setChildArmature(nullptr);
    if (m_displayRenderNode)
        m_displayRenderNode->removeFromParentAndCleanup(true);
    m_displayRenderNode = display ? display->getDisplay() : nullptr;
    m_displayType = display ? display->getDisplayType() : kDisplayOther;
    if (!m_displayRenderNode)
        return;
    if (m_displayType == kDisplayArmature) {
        auto *armature = static_cast<CCArmature *>(m_displayRenderNode.get());
        m_bone.setChildArmature(armature);
        armature->setParentBone(&m_bone);
    } else if (m_displayType == kDisplayParticle) {
        static_cast<CCParticleSystemQuad *>(m_displayRenderNode.get())->resetSystem();
    }
    // The new node takes over the visibility of the one before: a hidden bone stays hidden through
    // a switch.
    m_displayRenderNode->setVisible(m_visible);
    m_bone.updateColor();
    m_bone.setTransformDirty(true); // the node has to come here
}

CCDecorativeDisplay *CCDisplayManager::getDecorativeDisplayByIndex(int index) const {
    return index >= 0 && index < std::ssize(m_decoDisplayList) ? m_decoDisplayList[index].get() : nullptr;
}

void CCDisplayManager::addDisplay(CCNode *display, int index) {
    // With two entries, index 5 finds none and the new display lands at 2.
    StrongRef<CCDecorativeDisplay> entry = getDecorativeDisplayByIndex(index);
    if (entry) {
        takeLeaveOf(*entry);
    } else {
        entry = CCDecorativeDisplay::create();
        m_decoDisplayList.push_back(entry);
    }
    entry->setDisplay(display);
    entry->setColliderDetector(nullptr);
    switch (entry->getDisplayType()) {
    case kDisplaySprite:
        addSkin(*entry, *static_cast<CCSkin *>(display));
        break;
    case kDisplayArmature: {
        auto *armature = static_cast<CCArmature *>(display);
        armature->setParentBone(&m_bone);
        entry->setDisplayData(CCArmatureDisplayData::create());
        entry->getDisplayData()->displayName = armature->getName();
        break;
    }
    case kDisplayParticle:
        CCDisplayFactory::placeParticles(m_bone, *display);
        entry->setDisplayData(CCParticleDisplayData::create());
        break;
    case kDisplayOther:
        entry->setDisplayData(CCDisplayData::create());
        break;
    }
    if (index == m_displayIndex) {
        // The index is the same, so changeDisplayWithIndex would return at once; -1 makes it show
        // the new node. The false also ends a forced choice.
        m_displayIndex = -1;
        changeDisplayWithIndex(index, false);
    }
}

// It lies on the bone as the skin did that it replaces, or else as the last one before it.
void CCDisplayManager::addSkin(CCDecorativeDisplay &entry, CCSkin &skin) {
    const auto *model = dynamic_cast<CCSpriteDisplayData *>(entry.getDisplayData());
    // The entry is already in the list, so size() - 1 can't wrap. For an appended entry the search
    // begins just before it: with three entries it looks at 1, then at 0.
    for (std::size_t i = m_decoDisplayList.size() - 1; !model && i-- > 0;)
        model = dynamic_cast<CCSpriteDisplayData *>(m_decoDisplayList[i]->getDisplayData());
    CCSpriteDisplayData *data = CCSpriteDisplayData::create();
    data->displayName = skin.getDisplayName();
    // Copied before setDisplayData, which may free the model: it can be this entry's old data.
    if (model)
        data->skinData = model->skinData;
    entry.setDisplayData(data);
    skin.setBone(&m_bone);
    CCDisplayFactory::initSpriteDisplay(m_bone, entry, data->displayName, skin);
    skin.setSkinData(data->skinData);
}

// What is shown

void CCDisplayManager::setVisible(bool visible) {
    if (!m_displayRenderNode)
        return;
    m_visible = visible;
    m_displayRenderNode->setVisible(visible);
}

bool CCDisplayManager::containPoint(const CCPoint &point) const {
    // The type kDisplaySprite comes only with a node, so m_displayRenderNode isn't null below.
    if (!m_visible || m_displayIndex < 0 || m_displayType != kDisplaySprite)
        return false;
    CCNode *area = m_displayRenderNode->getChildByTag(0);
    if (!area)
        return false;
    // The skin has no parent: what lies on it knows only where it is in the armature.
    CCArmature *armature = m_bone.getArmature();
    CCPoint inArea;
    return IsPointInNodeRect(area, armature ? armature->getTopArmature().convertToNodeSpace(point) : point, inArea);
}

CCRect CCDisplayManager::getBoundingBox() const {
    return m_displayRenderNode ? m_displayRenderNode->boundingBox() : CCRectZero;
}

} // namespace orvel2d::extension
