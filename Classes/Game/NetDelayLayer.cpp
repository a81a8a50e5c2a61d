/*
 * Blocks the screen while an answer of the server is awaited. sendAndWait sends a request and
 * opens the overlay if it got a number; the requests themselves are kept by the net manager.
 * updateRoutine calls CheckTimeout once a frame, which gives up after too long a wait.
 */
#include "Classes/Game/NetDelayLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"

using namespace orvel2d;
using Dunmarrow::CNetDelayLayer;
using Dunmarrow::Game::CRootScene;

void AddNetDelayLayer(bool showLoading) {
    // If the overlay is already open, just the wheel's visibility changes. The time that has
    // passed goes on counting; ProlongNetDelayLayer is what restarts it.
    showFrontPopup<CNetDelayLayer>()->SetLoadingVisible(showLoading);
}

void RemoveNetDelayLayer() {
    if (CNetDelayLayer::isOpen())
        CRootScene::getInstance()->Remove1stNodeChild(CNetDelayLayer::instance());
}

void ProlongNetDelayLayer() {
    if (CNetDelayLayer::isOpen())
        CNetDelayLayer::instance()->RestartTimeout();
}

OpenRequests::Number sendAndWait(Dunmarrow::Net::_SNetPacket *request) {
    const OpenRequests::Number number = request ? g_pGameNetManager->SendPacket(request, OpenRequests::Awaited) : 0;
    if (number != 0)
        AddNetDelayLayer(true);
    return number;
}

bool isAwaited(OpenRequests::Number request) {
    // A request counts as awaited only while the line stands, so a lost connection ends the wait
    // even if the number is still listed as open.
    return g_pGameNetManager && g_pGameNetManager->IsConnected() && g_pGameNetManager->openRequests().isOpen(request);
}

void waitAgain(OpenRequests::Number request) {
    g_pGameNetManager->openRequests().waitAgain(request);
    AddNetDelayLayer(true);
}

namespace Dunmarrow {

bool CNetDelayLayer::init() {
    if (!CFilterLayer::init())
        return false;
    m_popupPriority = kWaitingPriority;
    m_touchGroup = ui::TouchGroup::create();
    m_layout = ui::Layout::create();
    m_touchGroup->addWidget(m_layout);
    addChild(m_touchGroup);

    auto *picture = ui::ImageView::create();
    picture->loadTexture("json/texture/pic/pic_loading.png");
    picture->setPosition({384, 640});
    picture->setScale(1.5f);
    picture->runAction(CCRepeatForever::create(CCRotateBy::create(1, 360)));
    picture->setOpacity(0); // most answers come before anybody would see it
    // Runs beside the rotation: unseen for 0.5 seconds, then fully visible at 0.7.
    picture->runAction(CCSequence::create(CCDelayTime::create(0.5f), CCFadeTo::create(0.2f, 255)));
    m_layout->addChild(picture);
    m_loading = picture;
    return true;
}

void CNetDelayLayer::onEnter() {
    CFilterLayer::onEnter();
    RestartTimeout();
}

void CNetDelayLayer::SetLoadingVisible(bool visible) {
    m_loading->setVisible(visible);
}

void CNetDelayLayer::CheckTimeout(float dt) {
    // The dt from updateRoutine is at most 0.25, so a frame that hangs for 10 seconds doesn't use
    // up the patience. The wait lasts more than 60 frames.
    constexpr float kPatience = 15;
    m_elapsed += dt;
    if (m_elapsed <= kPatience)
        return;
    logError("The server's answer didn't come within %g seconds", kPatience);
    g_pGameNetManager->openRequests().onWaitInVain();
    close();
}

} // namespace Dunmarrow
