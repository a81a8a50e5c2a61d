/*
 * Builds the menu popup, whose buttons open other screens, and keeps the red dot on the gifts
 * button up to date. Buttons set through onMenuTap first hide the guide animation, and onExit
 * hides it however the menu closes. The dot follows CGiftData, on entry and at each
 * onGiftsChanged.
 */
#include "Classes/UI/Menu/CMenuLayer.h"

#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Menu/CSelf_RoleInfoLayer.h"
#include "Classes/UI/Menu/CSettingLayer.h"
#include "Classes/UI/Social/CNoticeLayer.h"
#include "Classes/UI/Social/SocialScreens.h"

using namespace orvel2d;

namespace Dunmarrow {

bool CMenuLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/menulayer.json", kPopupPriority))
        return false;
    onMenuTap("Button_notice", [this] { openPopup(CNoticeLayer::create()); });
    onMenuTap("Button_roleinfo", AddSelfRoleInfoLayer);
    onMenuTap("Button_present", openGiftLayer);
    // The handbook takes the menu's place, while notices and settings open with the menu still
    // there.
    onMenuTap("Button_shop", [this] { // the handbook's, whatever it is called
        close();
        openPopup(createHandbookPopup());
    });
    onMenuTap("Button_setting", [this] { openPopup(CSettingLayer::create()); });
    onMenuTap("Button_help", [] {});
    onTap("Button_close", [this] { close(); });
    m_presentDot = find<ui::ImageView>("RedImage");
    return true;
}

void CMenuLayer::onMenuTap(const char *name, std::function<void()> action) {
    // The handler owns the action, because it runs long after this call has returned.
    onTap(name, [action = std::move(action)] {
        HideGuideAnimation();
        action();
    });
}

void CMenuLayer::onEnter() {
    CFilterLayer::onEnter();
    // Gifts may have changed before the menu came on stage, so the dot is read afresh.
    onGiftsChanged();
}

void CMenuLayer::onExit() {
    HideGuideAnimation();
    CFilterLayer::onExit();
}

void CMenuLayer::SetLayerTouchEnabled(bool enabled) {
    m_touchGroup->setTouchEnabled(enabled);
}

void CMenuLayer::SetPresentRedPoint(bool isShown) {
    m_presentDot->setEnabled(isShown);
}

void CMenuLayer::onGiftsChanged() {
    SetPresentRedPoint(CGiftData::getInstance().hasUnreceivedGift());
}

} // namespace Dunmarrow
