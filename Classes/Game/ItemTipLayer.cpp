/*
 * Shows a small tip about a reward at a point of the screen. AddItemTipInfoLayer replaces the open
 * tip with a fresh one, puts it into the scene's container and calls SetItemTipInfo. That places
 * the tip and picks a show method by the kind of award, which reads a table row or the fixed list
 * below. These methods share showThing, which makes the layout visible, and showValue for a
 * caption with a number.
 */
#include "Classes/Game/ItemTipLayer.h"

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

#include <algorithm>
#include <iterator>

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

namespace {

// Indexed by race minus 1, as the races count from 1.
constexpr const char *kRaceMarks[] = {"json/texture/pic/pic_timu_lan.png", "json/texture/pic/pic_timu_hong.png",
                                      "json/texture/pic/pic_timu_huang.png"};

// A kind of award that is described without an id: the number of its name among the game texts,
// and its picture.
struct FixedGoods {
    int kind;
    std::uint32_t text;
    const char *icon;
};
constexpr FixedGoods kFixedGoods[] = {
    {4, 7, "json/texture/daoju/daoju_001.png"},    {5, 278, "json/texture/daoju/daoju_003.png"},
    {6, 8, "json/texture/daoju/daoju_002.png"},    {9, 151, "json/texture/daoju/daoju_006.png"},
    {10, 126, "json/texture/daoju/daoju_005.png"}, {11, 127, "json/texture/daoju/daoju_007.png"},
    {12, 150, "json/texture/daoju/daoju_036.png"}, {13, 253, "json/texture/daoju/daoju_057.png"},
};

void show(ui::Label *label, const char *text) {
    label->setVisible(true);
    label->setText(text ? text : "");
}

} // namespace

bool CItemTipInfoLayer::init() {
    if (!initializeLayerFromJsonFile("json/item_tip_info.json"))
        return false;
    m_icon = find<ui::ImageView>(2);
    m_race = find<ui::ImageView>(3);
    m_name = find<ui::Label>(4);
    m_caption = find<ui::Label>(5);
    m_value = find<ui::Label>(6);
    m_description = find<ui::Label>(7);
    // The show methods make visible what they fill. When an id has no table row, nothing is filled
    // and the whole layout stays hidden.
    for (CCNode *part : std::initializer_list<CCNode *>{m_layout, m_race, m_caption, m_value, m_description})
        part->setVisible(false); // until there is something to say
    return true;
}

// The point is one of the screen. Near its edge, the tip stays inside.
void CItemTipInfoLayer::moveTo(const CCPoint &point) {
    // From the screen to the layouts' area of 768 by 1280. A tip 300 wide that is asked for at x
    // 600 is moved to 468, so that its right edge meets 768. The clamp needs a tip that is no
    // larger than the area, or its upper bound would fall below 0.
    const CCPoint corner = point - GetScreenOffset();
    const CCSize size = m_layout->getSize();
    setPosition({std::clamp(corner.x, 0.0f, 768 - size.width), std::clamp(corner.y, 0.0f, 1280 - size.height)});
}

// For the kinds that showFixedGoods handles, the id plays no part.
void CItemTipInfoLayer::SetItemTipInfo(int kind, int id, const CCPoint &position) {
    moveTo(position);
    const CGameDataManager &tables = CGameDataManager::getInstance();
    if (kind == AwardHero || kind == AwardHeroDebris)
        showHero(tables.GetBaseHeroData(id), kind == AwardHeroDebris);
    else if (kind == AwardItem)
        showItem(tables.GetItemBaseByID(id));
    else if (kind == AwardEquip || kind == AwardEquipDebris)
        showEquip(tables.GetEquipBaseData(id), kind == AwardEquipDebris);
    else
        showFixedGoods(kind);
}

void CItemTipInfoLayer::showThing(const char *name, const char *icon) {
    m_layout->setVisible(true);
    show(m_name, name);
    m_icon->loadTexture(icon);
}

void CItemTipInfoLayer::showValue(const char *caption, int value) {
    constexpr float kGap = 10;
    show(m_caption, caption);
    show(m_value, formatString("%d", value));
    // Placed after the caption has its text, because the caption's width decides the place: a
    // caption at x 100 that is 80 wide puts the value at 190.
    m_value->setPositionX(m_caption->getPositionX() + m_caption->getContentSize().width + kGap);
}

// Without a corner picture, none is set; whole heroes, items and whole equipment come this way.
void CItemTipInfoLayer::showReward(const char *name, const char *icon, int quality, const char *corner) {
    showThing(name, icon);
    m_name->setColor(getQualityColor(quality));
    setAwardQualityFrame(m_icon, quality);
    if (corner)
        setAwardCornerImage(m_icon, corner);
}

void CItemTipInfoLayer::showHero(const SHeroBaseData *hero, bool isSoul) {
    constexpr int kGrey = 1, kPurple = 4;
    if (!hero)
        return;
    // The quality of a hero doesn't come from the table row: a whole hero gets 1, a soul 4. An
    // icon number of 7 gives m_a_0007.png.
    showReward(hero->name, formatString("json/texture/monster/a/m_a_%04d.png", hero->icon), isSoul ? kPurple : kGrey,
               isSoul ? "json/texture/pic/pic_chenghao2_013.png" : nullptr);
    // Race 3 takes the last mark, at index 2. For a number outside 1 to 3 the mark stays hidden,
    // as init left it.
    if (hero->race >= 1 && hero->race <= int(std::size(kRaceMarks))) {
        m_race->setVisible(true);
        m_race->loadTexture(kRaceMarks[hero->race - 1]);
    }
    // The caption gets its own text from the layout back; the call serves to show it and to place
    // the number beside it.
    showValue(m_caption->getStringValue(), hero->displayNumber);
}

void CItemTipInfoLayer::showItem(const SItemBaseData *item) {
    if (!item)
        return;
    showReward(item->name, formatString("json/texture/daoju/daoju_%03d.png", item->icon), item->quality);
    show(m_description, item->description);
}

void CItemTipInfoLayer::showEquip(const SEquipBaseData *equip, bool isShard) {
    if (!equip)
        return;
    showReward(equip->name, formatString("json/texture/zhuangbei/a/zb_a_%03d.png", equip->icon), equip->quality,
               isShard ? "json/texture/pic/pic_chenghao2_013_02.png" : nullptr);
    // Keeps the index within the property names. Equipment whose property is SpeedPercent or
    // beyond shows its name and icon, but no value.
    if (equip->propKind >= 0 && equip->propKind < SpeedPercent)
        showValue(formatString("%s:", GetWord(BattlePropName[equip->propKind])), equip->baseValueShown);
}

void CItemTipInfoLayer::showFixedGoods(int kind) {
    // Compares the kind alone: 10 finds the row with text 126. A kind that isn't listed leaves the
    // tip hidden.
    const auto *goods = std::ranges::find(kFixedGoods, kind, &FixedGoods::kind);
    if (goods != std::end(kFixedGoods))
        showThing(GetString(goods->text), goods->icon);
}

} // namespace Dunmarrow
