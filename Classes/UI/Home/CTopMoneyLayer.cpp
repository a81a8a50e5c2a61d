/*
 * Shows gold and diamonds in a title bar that moves from screen to screen. The bar fills itself in
 * when it enters a screen, and again at each change of the player while it runs.
 */
#include "Classes/UI/Home/CTopMoneyLayer.h"

#include "Classes/Data/Player/CPlayer.h"

using namespace orvel2d;
using Dunmarrow::CTopMoneyLayer;

void AddTopMoneyLayer(CCNode *screen) {
    // The strong reference keeps the bar alive between the two steps below, when no parent holds
    // it. It must leave the old parent first, since a node can have only one.
    const StrongRef<CTopMoneyLayer> bar = CTopMoneyLayer::instance() ?: CTopMoneyLayer::create();
    if (!bar)
        return;
    bar->removeFromParentAndCleanup(true);
    screen->addChild(bar);
}

void RemoveTopMoneyLayer() {
    if (CTopMoneyLayer *bar = CTopMoneyLayer::instance())
        bar->removeFromParentAndCleanup(true);
}

namespace Dunmarrow {

bool CTopMoneyLayer::init() {
    if (!initializeLayerFromJsonFile("json/titlelayer.json"))
        return false;
    m_diamonds = find<ui::Label>(2, find(1));
    m_gold = find<ui::Label>(2, find(2));
    return true;
}

void CTopMoneyLayer::onEnter() {
    CGameBaseLayer::onEnter();
    RefreshMoney();
}

void CTopMoneyLayer::onPlayerChanged() {
    if (IsLayoutRunning())
        RefreshMoney();
}

void CTopMoneyLayer::RefreshMoney() {
    const Data::CPlayer &player = Data::CPlayer::getInstance();
    m_diamonds->setText(std::to_string(player.GetCurDiamond()));
    m_gold->setText(std::to_string(player.GetCurGold()));
}

} // namespace Dunmarrow
