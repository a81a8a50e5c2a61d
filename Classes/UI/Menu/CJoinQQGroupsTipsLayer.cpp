/*
 * Shows the numbers of two QQ groups and opens the join link of the first. While on stage, the
 * layer is also a targeted touch delegate: it claims touches outside the button, and closes when a
 * claimed one ends beside the card. Adding and removing the delegate must stay paired in onEnter
 * and onExit.
 */
#include "Classes/UI/Menu/CJoinQQGroupsTipsLayer.h"

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Game/TouchPriorities.h"
#include "engine/director/CCDirector.h"
#include "engine/input/CCTouch.h"
#include "engine/input/CCTouchDispatcher.h"

using namespace orvel2d;

namespace Dunmarrow {

static CCTouchDispatcher *touchDispatcher() {
    return CCDirector::sharedDirector()->getTouchDispatcher();
}

bool CJoinQQGroupsTipsLayer::init() {
    if (!initializeLayerFromJsonFile("json/QQ_quntips_layer.json"))
        return false;
    find<ui::Label>(3)->setText(fieldText(QQJoinGroups["QQ1"].Id));
    find<ui::Label>(5)->setText(fieldText(QQJoinGroups["QQ2"].Id));
    onTap(6, [this] { OnJoinButton(); });
    return true;
}

void CJoinQQGroupsTipsLayer::OnJoinButton() {
    onPlatformLinkButton(fieldText(QQJoinGroups["QQ1"].key).c_str());
}

void CJoinQQGroupsTipsLayer::onEnter() {
    CGameBaseLayer::onEnter();
    touchDispatcher()->addTargetedDelegate(this, kDetailPriority, true);
}

void CJoinQQGroupsTipsLayer::onExit() {
    touchDispatcher()->removeDelegate(this);
    CGameBaseLayer::onExit();
}

CCPoint CJoinQQGroupsTipsLayer::placeOf(const CCTouch *touch) const {
    return m_layout->convertToNodeSpace(touch->getLocation());
}

// Only the button's touches pass.
bool CJoinQQGroupsTipsLayer::ccTouchBegan(CCTouch *touch, CCEvent *) {
    // The button spans x 308 to 432 and y 569 to 622 in the layout's own coordinates.
    constexpr float kX = 308, kY = 569, kWidth = 124, kHeight = 53;
    return !CCRect(kX, kY, kWidth, kHeight).containsPoint(placeOf(touch));
}

void CJoinQQGroupsTipsLayer::ccTouchEnded(CCTouch *touch, CCEvent *) {
    // Where the finger lifts decides, not where it came down: a drag from the card to the outside
    // closes the popup.
    constexpr float kX = 170, kY = 560, kWidth = 417, kHeight = 185;
    if (!CCRect(kX, kY, kWidth, kHeight).containsPoint(placeOf(touch)))
        close();
}

} // namespace Dunmarrow
