/*
 * Builds the single scene of the game: the interfaces at the bottom and, above them, containers
 * for popups, tips and messages, stacked by z. Requests to open an interface pass through here,
 * which creates the layer if it isn't held yet and leaves the showing to CInterfaceLayer. The
 * shared layers and the guide animation are kept beside the scene in static references, which its
 * destructor releases.
 */
#include "Classes/Game/CRootScene.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Game/ScreenResolution.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/NetWork/ServerConnections.h"
#include "engine/base/CCLog.h"
#include "extensions/Studio/Armature/CCArmature.h"

#include <vector>

using namespace orvel2d;
using Dunmarrow::Game::CRootScene;
using orvel2d::extension::CCArmature;

// Doesn't own the scene. The constructor sets it, not getInstance, so that a call to getInstance
// during init already finds this scene instead of making another.
static CRootScene *s_instance = nullptr;
static std::vector<StrongRef<CCNode>> s_sharedLayers;
static StrongRef<CCArmature> s_guideAnimation;

void KeepSharedLayer(CCNode *layer) {
    s_sharedLayers.emplace_back(layer);
}

void ReleaseSharedLayers() {
    resetHeartbeatTimer();
    SignOutReset::runAll();
    for (CCNode *layer : s_sharedLayers)
        layer->cleanup(); // what still moves on it would keep it
    s_sharedLayers.clear();
    s_guideAnimation = nullptr;
    Dunmarrow::InstancePointer::forgetAll();
}

void CreateGuideAnimation() {
    if (s_guideAnimation)
        return;
    // If this fails the reference stays null, and the next call tries again.
    s_guideAnimation =
        Dunmarrow::CGameDataManager::getInstance().createAnimationByID(kFingerEffect, CCPointZero, -1, 1, 0);
    if (!s_guideAnimation)
        return;
    // Set before adding, since addTo passes no order of its own. The 200 counts only among the
    // children of m_second, so whatever is in m_first still covers the finger.
    s_guideAnimation->setZOrder(200);
    s_guideAnimation->setVisible(false);
    CRootScene::getInstance()->Add2ndNodeChild(s_guideAnimation);
}

CCArmature *GetGuideAnimation() {
    return s_guideAnimation;
}

void HideGuideAnimation() {
    if (s_guideAnimation)
        s_guideAnimation->setVisible(false);
}

namespace Dunmarrow::Game {

CRootScene *CRootScene::getInstance() {
    return s_instance ? s_instance : createObject<CRootScene>();
}

CRootScene::CRootScene() {
    s_instance = this;
}

CRootScene::~CRootScene() {
    // Comes before the pointer is cleared: a getInstance call made while things are released would
    // otherwise create a new scene.
    ReleaseSharedLayers();
    s_instance = nullptr;
}

bool CRootScene::init() {
    m_interfaces = createObject<CInterfaceLayer>();
    m_interfaces->setPosition(CCPointZero);
    addChild(m_interfaces, 0);
    // The numbers decide what covers what, not the order of the list: m_second at 50 lies above
    // the interfaces at 0 but below m_first at 100, and messages at 150 are on top.
    for (const auto &[container, z] :
         {std::pair{&m_first, 100}, {&m_second, 50}, {&m_itemTip, 110}, {&m_disconnected, 120}, {&m_messages, 150}}) {
        *container = CCNode::create();
        addChild(*container, z);
    }
    return CCScene::init();
}

void CRootScene::initializeInterface() {
    const CCPoint &offset = GetScreenOffset();
    const CCSize &frame = GetFrameSize();
    logTipsFormat(__func__, __LINE__, "Screen Offset[%f,%f], Frame Size[%f,%f]", offset.x, offset.y, frame.width,
                  frame.height);
    // Moves the whole scene, so the containers and all in them shift with it.
    setPosition(offset);
}

void CRootScene::onEnter() {
    CCScene::onEnter();
    // The scene may enter more than once; the notifiers are registered the first time only.
    if (m_notifierStatus != NotRegistered)
        return;
    m_notifierStatus = Registered;
    CCLog("register vemto platform");
    RegisterPlatformNotifiers();
}

void CRootScene::OpenInterfaceLayer(int index) {
    const int current = GetCurInterfaceLayer();
    // Battle is the exception: opened while it is shown, it is taken out and added again by
    // switchTo, so it goes through onExit and onEnter. Its result popup is removed below in that
    // case too.
    if (index == current && index != BattleInterface)
        return;
    awaitPage(0);
    if (current == BattleInterface)
        Remove2ndNodeChildByTag(kBattleResultTag);
    if (!m_interfaces->GetInterfaceLayer(index)) {
        CCLayer *layer = CInterfaceLayer::CreateInterfaceLayer(index);
        // The screen shown until now stays, because switchTo hasn't been called yet.
        if (!layer)
            return logTipsFormat(__func__, __LINE__, "load Interface{%d} failed", index);
        m_interfaces->AddInterfaceLayer(layer, index);
    }
    m_interfaces->switchTo(index);
}

int CRootScene::GetCurInterfaceLayer() const {
    return m_interfaces->GetCurInterfaceLayer();
}

void CRootScene::CloseInterfaceLayer(int index) {
    m_interfaces->CloseInterfaceLayer(index);
}

// m_messages is left out, so a message on display outlasts the clearing.
void CRootScene::ClearAllLayers() {
    m_interfaces->CloseAllInterfaceLayers();
    for (CCNode *container : {m_first, m_second, m_itemTip, m_disconnected})
        container->removeAllChildrenWithCleanup(true);
}

static void addTo(CCNode *container, CCNode *node, const char *function) {
    if (!node)
        return gameLog::assertion(function, __LINE__);
    // The old parent may hold the last reference, and without this one the node would die between
    // removal and adding. Removing without cleanup lets its actions go on in the new container.
    // The caller's name is passed in so that the log tells which of the public methods got null.
    const StrongRef<CCNode> kept = node;
    node->removeFromParentAndCleanup(false);
    container->addChild(node);
}

void CRootScene::Add1stNodeChild(CCNode *node) {
    addTo(m_first, node, __func__);
}

void CRootScene::Add2ndNodeChild(CCNode *node) {
    addTo(m_second, node, __func__);
}

void CRootScene::AddItemTipNodeChild(CCNode *node) {
    addTo(m_itemTip, node, __func__);
}

void CRootScene::AddNDTipsNodeChild(CCNode *node) {
    addTo(m_disconnected, node, __func__);
}

void CRootScene::Remove1stNodeChild(CCNode *node) {
    // With cleanup, unlike the move in addTo: the node's actions stop, and a CGameBaseLayer stops
    // hearing of the player.
    m_first->removeChild(node, true);
}

void CRootScene::Remove2ndNodeChildByTag(int tag) {
    m_second->removeChildByTag(tag, true);
}

void CRootScene::ShowTipsMessage(const char *text) {
    // One below the largest 32-bit int. All messages share this order, so a later one is drawn
    // over an earlier one.
    constexpr int kInFront = 2147483646;
    CTipsLayer *message = CTipsLayer::create();
    message->setTag(1);
    message->SetTipsText(text);
    m_messages->addChild(message, kInFront);
}

} // namespace Dunmarrow::Game
