/*
 * Shows what a reward is in a small panel near a given point, one panel at a time. Opening removes
 * the panel that is there, builds a new one with its optional parts hidden, hangs it on the root
 * scene and then fills it by the kind of reward. Heroes get a race and a number, items a
 * description, equipment a property with its value. A reward that gets no picture leaves the panel
 * hidden.
 */
#include "Classes/UI/Shared/ItemTipLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/BattleProps.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/ItemTable.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/ScreenResolution.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "Classes/UI/Shared/HeroDisplay.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::CItemTipInfoLayer;

void AddItemTipInfoLayer(int kind, int id, const CCPoint &position) {
    RemoveItemTipInfoLayer(); // a new one keeps nothing of the last reward
    auto *tip = CItemTipInfoLayer::create();
    if (!tip)
        return;
    Dunmarrow::Game::CRootScene::getInstance()->AddItemTipNodeChild(tip);
    tip->SetItemTipInfo(kind, id, position);
}

void RemoveItemTipInfoLayer() {
    if (CItemTipInfoLayer::isOpen())
        CItemTipInfoLayer::instance()->removeFromParentAndCleanup(true);
}

namespace Dunmarrow {
using enum Dunmarrow::GameNet::EAwardKind;

static void show(ui::Label *label, const char *text) {
    label->setVisible(true);
    label->setText(text ? text : "");
}

bool CItemTipInfoLayer::init() {
    if (!initializeLayerFromJsonFile("json/item_tip_info.json"))
        return false;
    m_icon = find<ui::ImageView>(2);
    m_race = find<ui::ImageView>(3);
    m_name = find<ui::Label>(4);
    m_caption = find<ui::Label>(5);
    m_value = find<ui::Label>(6);
    m_description = find<ui::Label>(7);
    for (CCNode *part : std::initializer_list<CCNode *>{m_layout, m_race, m_caption, m_value, m_description})
        part->setVisible(false); // until there is something to say
    return true;
}

// The point is one of the screen. Near its edge, the tip stays inside.
void CItemTipInfoLayer::moveTo(const CCPoint &point) {
    // The screen offset comes off first, because the limits below are those of an area of 768 by
    // 1280. A tip 300 wide that is asked for at x 600 goes to 468, so that its right edge ends at
    // 768.
    const CCPoint corner = point - GetScreenOffset();
    const CCSize size = m_layout->getSize();
    setPosition({std::clamp(corner.x, 0.0f, 768 - size.width), std::clamp(corner.y, 0.0f, 1280 - size.height)});
}

void CItemTipInfoLayer::SetItemTipInfo(int kind, int id, const CCPoint &position) {
    moveTo(position);
    // The result decides whether the tip shows at all, and the return below keeps a reward that
    // was turned down from being looked up in the tables.
    m_layout->setVisible(setAwardPicture(m_icon, m_name, kind, id));
    if (!m_layout->isVisible())
        return;
    const CGameDataManager &tables = CGameDataManager::getInstance();
    // Debris shares the path of the whole hero or piece, so its id is looked up in the same table.
    if (kind == AwardHero || kind == AwardHeroDebris)
        showHero(*tables.GetBaseHeroData(id));
    else if (kind == AwardItem)
        show(m_description, tables.GetItemBaseByID(id)->description);
    else if (kind == AwardEquip || kind == AwardEquipDebris)
        showEquip(*tables.GetEquipBaseData(id));
}

void CItemTipInfoLayer::showHero(const SHeroBaseData &hero) {
    setRaceBadge(m_race, hero.race);
    // The caption stays the one that the layout came with; only equipment puts another in its
    // place.
    showValue(m_caption->getStringValue(), hero.displayNumber);
}

void CItemTipInfoLayer::showEquip(const SEquipBaseData &equip) {
    // For a kind outside this range, caption and value stay hidden as init left them.
    if (equip.propKind >= 0 && equip.propKind < SpeedPercent)
        showValue(formatString("%s:", GetWord(BattlePropName[equip.propKind])), equip.baseValueShown);
}

void CItemTipInfoLayer::showValue(const char *caption, int value) {
    constexpr float kGap = 10;
    show(m_caption, caption);
    show(m_value, formatString("%d", value));
    // Placed only now, since the caption's width depends on its new text: a caption at x 20 and 90
    // wide puts the value at x 120.
    m_value->setPositionX(m_caption->getPositionX() + m_caption->getContentSize().width + kGap);
}

} // namespace Dunmarrow
