/*
 * Keeps a scrolling row of icon buttons in step with the list of armed slots in CBattleLayerData.
 * That list gives the order and the count, from which the places, the row's width and the arrows
 * follow; the widgets are found by slot through their tags. A tap, or AutoPressUltimateIcons,
 * hands the slot to the callback given to init, which has to run before anything else. Adding
 * expects the slot to be in the list already, while removing takes it out of the list as well.
 */
#include "Classes/Battle/Scene/UltimateIconBar.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Scene/BattleEffects.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "Classes/UI/Shared/Kinds.h"
#include "engine/actions/CCActionEase.h"
#include "engine/actions/CCActionProperties.h"

#include <algorithm>

using namespace orvel2d;
using orvel2d::extension::CCArmature;

namespace Dunmarrow::Battle {

static constexpr float kApart = 115;
static constexpr float kGlow = 24;  // of the first and the last, beyond their places
static constexpr int kPressTag = 1; // of the effect, on its icon

// Index 0 lies at x = 81.5, index 1 at 196.5.
static CCPoint placeOfIcon(int index) {
    return {kGlow + kApart * (float(index) + 0.5f), 74};
}

void UltimateIconBar::init(CGameBaseLayer &screen, std::function<void(int)> onPress) {
    m_screen = &screen;
    m_onPress = std::move(onPress);
    m_row = findWidget<ui::ScrollView>(screen.GetLayout(), "ScrollView");
    m_row->setBounceEnabled(false);
    m_arrows[0] = screen.onTap("LeftArrow", [this] { scrollBy(-1); });
    m_arrows[1] = screen.onTap("RightArrow", [this] { scrollBy(1); });
    // Comes last, since it needs the row and both arrows.
    ResizeIconBar();
}

void UltimateIconBar::AddUltimateIcon(int lookId, int slot) {
    constexpr int kBehindPortrait = -3; // a button's pictures lie at -2
    // A slot has one icon at most; adding it again changes nothing.
    if (m_row->getChildByTag(slot))
        return;
    ResizeIconBar();
    const std::string portrait = formatString("json/texture/monster/a/m_a_%04d.png", lookId);
    ui::Button *icon = ui::Button::create();
    icon->loadTextures(portrait.c_str(), portrait.c_str(), portrait.c_str());
    // The data already counts this icon, so its index is the count less one: as the third it goes
    // to index 2, at x = 311.5.
    icon->setPosition(placeOfIcon(CBattleLayerData::getInstance().getMaxSkillIconCount() - 1));
    ui::ImageView *frame = ui::ImageView::create();
    frame->loadTexture("json/texture/battle/armed.png");
    icon->addChild(frame);
    if (CCArmature *glow =
            CGameDataManager::getInstance().createAnimationByID(kStrikeReadyEffect, CCPointZero, AsDrawn, 1, 0))
        icon->addNode(glow, kBehindPortrait);
    m_row->addChild(icon, 0, slot);
    icon->setScale(0.5f);
    icon->runAction(CCEaseBackOut::create(CCScaleTo::create(0.2f, 1)));
    // The slot is captured and not the index, because the index changes when an icon further left
    // is removed.
    m_screen->onQuietTap(icon, [this, slot] { m_onPress(slot); });
    if (slot == kOwnCaptain)
        markGuideTarget(icon, kPressIconStep);
}

void UltimateIconBar::RemoveUltimateIcon(int slot) {
    CBattleLayerData &data = CBattleLayerData::getInstance();
    if (ui::Widget *icon = m_row->getChildByTag(slot)) {
        // Must come before the removal, after which the pointer may no longer be valid.
        markGuideTarget(icon, 0);
        m_row->removeChild(icon, true);
    }
    // This gives the index that became free, or a negative number when there is no place to close
    // up. It is asked even if the slot had no widget, so that the list is cleared too.
    const int freed = data.removeMaxSkillIcon(slot);
    if (freed < 0)
        return;
    // The list has closed up already, so the icons from the freed index on move one place to the
    // left. If index 1 goes, the icon at 311.5 moves to 196.5.
    for (int index = freed; index < data.getMaxSkillIconCount(); ++index)
        if (ui::Widget *icon = m_row->getChildByTag(data.getMaxSkillIconSlot(index)))
            icon->setPosition(placeOfIcon(index));
    ResizeIconBar();
}

void UltimateIconBar::clear() {
    for (int slot = 1; slot <= kSideSize; ++slot)
        RemoveUltimateIcon(slot);
    // RemoveUltimateIcon returns before its own resize when a slot was not listed, so the row is
    // measured once more here.
    ResizeIconBar();
}

void UltimateIconBar::setIconEnabled(int slot, bool isEnabled) {
    if (ui::Widget *icon = m_row->getChildByTag(slot))
        icon->setTouchEnabled(isEnabled);
}

void UltimateIconBar::showPress(int slot) {
    ui::Widget *icon = m_row->getChildByTag(slot);
    // The tag lets one flash run at a time on an icon. A press during it shows nothing new.
    if (!icon || icon->getNodeByTag(kPressTag))
        return;
    if (CCArmature *flash =
            CGameDataManager::getInstance().createAnimationByID(kStrikePressedEffect, CCPointZero, Once, 1, 0)) {
        icon->addNode(flash, 1, kPressTag);
        // Once the flash is gone its tag is free, and the next press can be shown.
        removeAtEnd(flash);
    }
}

void UltimateIconBar::AutoPressUltimateIcons() {
    const CBattleLayerData &data = CBattleLayerData::getInstance();
    for (int index = 0; index < data.getMaxSkillIconCount(); ++index) {
        ui::Widget *icon = m_row->getChildByTag(data.getMaxSkillIconSlot(index));
        if (!icon || !icon->isTouchEnabled())
            continue;
        // Touch goes off before the callback, so the callback may enable the icon again or remove
        // it; the icon is not used afterwards.
        icon->setTouchEnabled(false);
        m_onPress(icon->getTag());
    }
}

void UltimateIconBar::ResizeIconBar() {
    // Four icons need 2 * 24 + 4 * 115 = 508.
    const float width = 2 * kGlow + kApart * float(CBattleLayerData::getInstance().getMaxSkillIconCount());
    m_row->setInnerContainerSize({width, m_row->getSize().height});
    for (ui::Widget *arrow : m_arrows)
        setShown(arrow, width > m_row->getSize().width);
}

void UltimateIconBar::scrollBy(float pages) {
    constexpr float kPage = 4 * kApart;
    const CCPoint now = m_row->getInnerContainer()->getPosition();
    // The container's x runs from 0, at the left end, down to this value. In a row 500 wide, six
    // icons take 738, so it is -238, and one page of 460 to the right stops there. std::clamp
    // needs it to be no greater than 0, so the content must be at least as wide as the row.
    const float furthest = m_row->getSize().width - m_row->getInnerContainerSize().width;
    m_row->startAutoScrollChildrenWithDestination({std::clamp(now.x - pages * kPage, furthest, 0.0f), now.y}, 0.2f,
                                                  false);
}

} // namespace Dunmarrow::Battle
