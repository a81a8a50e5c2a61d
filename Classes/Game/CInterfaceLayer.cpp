/*
 * Keeps the opened interfaces in a table by index and has the current one as its child. Static
 * InterfaceScreen objects register creators and needs before main. CRootScene then creates a
 * layer, files it with AddInterfaceLayer and calls switchTo, which needs it to be in the table.
 */
#include "Classes/Game/CInterfaceLayer.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/CRootScene.h"
#include "engine/base/CCLog.h"

using namespace orvel2d;
using Dunmarrow::Game::CRootScene;

void OpenInterface(int index) {
    CRootScene::getInstance()->OpenInterfaceLayer(index);
}

void CloseInterface(int index) {
    CRootScene::getInstance()->CloseInterfaceLayer(index);
}

// constinit has the table ready before the static objects of other sources run their constructors,
// whatever their order.
static constinit std::array<InterfaceCreator, kInterfaceCount> s_creators{}; // filled before main

InterfaceCreator RegisterInterface(int index, InterfaceCreator create) {
    // `at` throws for an index outside 0 to 50.
    return std::exchange(s_creators.at(index), create);
}

static constinit std::array<ScreenNeeds, kInterfaceCount> s_needs{}; // likewise

void RegisterNeeds(int index, ScreenNeeds needs) {
    s_needs.at(index) = needs;
}

bool canComeBackTo(int index) {
    return s_needs.at(index) == ScreenNeeds::OnlyTheModel;
}

namespace Dunmarrow::Game {

static bool isInterface(int index) {
    return index > 0 && index < kInterfaceCount;
}

void CInterfaceLayer::onEnter() {
    logDebug("CInterfaceLayer::onEnter");
    CCLayer::onEnter();
}

void CInterfaceLayer::onEnterTransitionDidFinish() {
    logDebug("CInterfaceLayer::onEnterTransitionDidFinish");
    CCLayer::onEnterTransitionDidFinish();
}

CCLayer *CInterfaceLayer::CreateInterfaceLayer(int index) {
    // Being in range isn't enough: 5 lies between 1 and 50 but has no name in the enum, and
    // without a creator it ends in the log line.
    if (isInterface(index) && s_creators[index])
        return s_creators[index]();
    CCLog("wrong layerIndex = %d", index);
    return nullptr;
}

CCLayer *CInterfaceLayer::GetInterfaceLayer(int index) const {
    return isInterface(index) ? m_layers[index].get() : nullptr;
}

void CInterfaceLayer::AddInterfaceLayer(CCLayer *layer, int index) {
    // The index isn't checked here, so it must be one that CreateInterfaceLayer accepted.
    m_layers[index] = layer;
    layer->setTag(index);
}

void CInterfaceLayer::switchTo(int index) {
    const StrongRef<CCLayer> next = GetInterfaceLayer(index);
    if (!next)
        return logAssert();
    // m_current changes before the old layer leaves, because its onExit may open another
    // interface. Going from 16 to 11, if 16 opens 9 on its way out, m_current is 9 afterwards and
    // 11 isn't added.
    showNothing(index);
    if (m_current == index) // unless the one that left has opened another
        addChild(next);
}

// What was shown stays as it is, until it is opened again.
void CInterfaceLayer::showNothing(int next) {
    if (CCLayer *shown = GetInterfaceLayer(std::exchange(m_current, next)))
        shown->removeFromParentAndCleanup(false);
}

void CInterfaceLayer::CloseInterfaceLayer(int index) {
    const StrongRef<CCLayer> layer = GetInterfaceLayer(index);
    if (!layer)
        return;
    if (index == m_current)
        m_current = 0;
    // The table lets go first, so code that runs during the removal finds the interface closed;
    // `layer` keeps it alive to the end.
    m_layers[index] = nullptr;
    layer->removeFromParentAndCleanup(false);
    layer->cleanup(); // also where it was out of sight, and had no parent
    if (auto *screen = dynamic_cast<CGameBaseLayer *>(layer.get()))
        screen->OnInterfaceClosed();
}

void CInterfaceLayer::CloseAllInterfaceLayers() {
    // Takes the login screen out of sight too, though the loop from 2 to 50 leaves it in the
    // table.
    showNothing();
    for (int index = LoginInterface + 1; index < kInterfaceCount; ++index)
        CloseInterfaceLayer(index);
}

} // namespace Dunmarrow::Game
