/*
 * Shows one hero in a popup and keeps it in step with his equipment. The free functions at the top
 * open it through openHeroInfo, which puts it into the scene first and lets the caller fill it
 * afterwards. SetHeroProInfo remembers the hero and paints everything; SetOnlyEquipInfo repaints
 * just the slots, properties and bonds after a change of pieces. Later taps and repaints ask
 * hero() again, so a hero who can't be found any more leads to no action. On leaving, the team's
 * screen and a running heroes' list are refreshed.
 */
#include "Classes/UI/Heroes/RHeroInfoLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Heroes/CHeroListLayer.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Heroes/SkillPopups.h"
#include "Classes/UI/Shared/RisingTexts.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "Classes/UI/Team/TeamScreens.h"
#include "engine/actions/CCActionProperties.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;

namespace {

// The skill icons carry the tags 5, 6 and so on, for slots that count from 0. Both the taps and
// showSkill count from here.
constexpr int kFirstSkillTag = 5;
constexpr ccColor3B kActive{51, 0, 1}, kActiveBond{255, 255, 0}, kInactive{107, 107, 107};

// Null while one is open.
RHeroInfoLayer *openHeroInfo(int priority) {
    RHeroInfoLayer *popup = RHeroInfoLayer::isOpen() ? nullptr : RHeroInfoLayer::create(priority);
    if (popup)
        Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
    return popup;
}

} // namespace

// Over a screen it stays behind the popups of a piece, which have -100.
void AddHeroInfoLayer(CHero *hero) {
    // A null hero opens nothing, and neither does a second call while the popup is there: the hero
    // already shown stays.
    if (RHeroInfoLayer *popup = hero ? openHeroInfo(kUnderResultsPriority) : nullptr)
        popup->SetHeroProInfo(*hero);
}

// Over the handbook, and behind the popup of a skill.
void showHeroPreviewInfo(const SHeroBaseData &base) {
    // The preview is made only when there is a popup to own it.
    if (RHeroInfoLayer *popup = openHeroInfo(kThirdPopupPriority))
        popup->SetHeroProInfo(CHero::CreatePreviewHero(&base));
}

// Both places are refreshed, whichever of them opened the piece, since the popup may lie over the
// team's screen.
void refreshWornEquipment() {
    if (RHeroInfoLayer::isOpen())
        RHeroInfoLayer::instance()->SetOnlyEquipInfo();
    refreshDeck();
}

void showEquipChangeOnHero(int property, float change) {
    // The two receivers want different units for a percentage. A change of 5 goes to the team's
    // screen as 0.05, but to the popup as the whole number 5, which it writes as "+5%". Properties
    // up to Defence are plain amounts and go undivided to both.
    if (g_EquipDeckInfo.opener == OpenedByDeck)
        showEquipChangeOnDeck(property, property > Defence ? change / 100 : change);
    else if (g_EquipDeckInfo.opener == OpenedByHeroInfo && RHeroInfoLayer::isOpen())
        RHeroInfoLayer::instance()->ShowEquipChangeProp(wholeOf(change), property);
}

namespace Dunmarrow {

RHeroInfoLayer *RHeroInfoLayer::create(int priority) {
    return createWith<RHeroInfoLayer>(&RHeroInfoLayer::initWithPriority, priority);
}

// Wires the layout only; no hero is known yet. Each tap must therefore ask for him when it comes.
bool RHeroInfoLayer::initWithPriority(int priority) {
    if (!initializeFilterLayerFromJsonFile("json/heroinfo_pro_layer.json", priority))
        return false;
    m_modelPanel = find(2, find("window"));
    m_propPanel = find(1, find("window"));
    // The figure's panel is the one shown at first, so its position is the place where either
    // panel stands when shown. It has to be read before switchPanels moves anything.
    m_panelPlace = m_modelPanel->getPosition();
    m_scroll = find(15);
    onTap(13, [this] { close(); });
    onTap(12, [this] { switchPanels(); });
    // Equipment slots count from 1, as do their tags, while the array counts from 0: slot 1 is
    // m_slots[0].
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot) {
        m_slots[slot - 1] = EquipSlot(find(slot, m_scroll));
        onTap(
            m_slots[slot - 1].widget, [this, slot] { openSlot(slot); }, kEquipSound);
    }
    for (int slot = 0; slot < CHero::kSkillSlots; ++slot)
        onQuietTap(find(kFirstSkillTag + slot, m_scroll), [this, slot] {
            // The hero is looked up at the tap, since he may have changed or gone since the popup
            // was wired.
            if (const CHero *shown = hero())
                AddSkillInfoLayer(shown->GetSkillBaseDataByPos(slot), shown->GetSkillLvlByPos(slot));
        });
    return true;
}

// Other pieces have changed what the screen below shows.
void RHeroInfoLayer::onExit() {
    CFilterLayer::onExit();
    refreshDeck();
    // A list that exists but isn't running is left alone.
    if (CHeroListLayer *list = CHeroListLayer::instance(); list && list->isRunning())
        list->refill();
}

// Takes over the preview, which must not be null. It is stored before the other overload runs,
// because that one reads him back through hero(), and hero() prefers a preview to a remembered
// hero.
void RHeroInfoLayer::SetHeroProInfo(std::unique_ptr<CHero> preview) {
    m_preview = std::move(preview);
    SetHeroProInfo(*m_preview);
}

void RHeroInfoLayer::SetHeroProInfo(const CHero &hero) {
    constexpr int kNameTag = 3, kLevelTag = 5, kAptitudeTag = 6, kRaceTag = 11, kDescriptionTag = 16;
    // Must come before SetOnlyEquipInfo, which takes no hero and finds him by hero().
    m_hero = &hero;
    showHeroArmatureInWidget(find("figure", m_modelPanel), hero.GetIconId(), kCentred, 1);
    HeroNameCard(m_layout, kNameTag, kRaceTag).show(hero);
    find<ui::Label>(kDescriptionTag)->setText(hero.GetBase()->description);
    find<ui::Label>(kAptitudeTag)->setText(std::to_string(hero.GetBase()->displayNumber));
    find<ui::Label>(kLevelTag)->setText(formatString("%d/%d", hero.GetLevel(), hero.GetLevelUpLimit()));
    SetOnlyEquipInfo();
    for (int slot = 0; slot < CHero::kSkillSlots; ++slot)
        showSkill(hero, slot);
}

void RHeroInfoLayer::showSkill(const CHero &hero, int slot) {
    constexpr int kLevelTag = 1, kNameTag = 2;
    auto *icon = find<ui::ImageView>(kFirstSkillTag + slot, m_scroll);
    const SKillBaseData *skill = hero.GetSkillBaseDataByPos(slot);
    // A skill that isn't open yet is greyed and reads "Lv.0", whatever level is stored for it. An
    // empty slot gets an empty name.
    const bool isOpen = hero.IsHeroSkillActiativeForPos(slot);
    setSkillIcon(icon, skill);
    icon->setColor(isOpen ? ccWHITE : kInactive);
    find<ui::Label>(kNameTag, icon)->setText(skill ? skill->name : "");
    find<ui::Label>(kLevelTag, icon)->setText(formatString("Lv.%d", isOpen ? hero.GetSkillLvlByPos(slot) : 0));
    for (const int tag : {kLevelTag, kNameTag})
        find(tag, icon)->setColor(isOpen ? kActive : kInactive);
}

void RHeroInfoLayer::SetOnlyEquipInfo() {
    const CHero *shown = hero();
    if (!shown)
        return;
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot) {
        // A preview's slots take no touch, so his pieces can't be changed from here.
        m_slots[slot - 1].widget->setTouchEnabled(!m_preview);
        m_slots[slot - 1].show(shown->GetEquipByPos(slot));
    }
    showProps(*shown);
    showBonds(*shown);
}

void RHeroInfoLayer::showProps(const CHero &hero) {
    constexpr int kFirstPanelTag = 1, kFirstMainTag = 7, kPowerTag = 10;
    constexpr std::uint32_t kIntervalText = 88;
    find<ui::Label>(kPowerTag)->setText(std::to_string(wholeOf(hero.GetHeroBattleValue())));
    // Tags follow the property's number: number 2 goes to tag 3 in the panel. The properties up to
    // Defence also stand on the popup's front, where number 2 has tag 9. New properties in between
    // would shift the tags of those behind them.
    for (int prop = MaxHp; prop <= BlockBreak; ++prop) {
        const float value = hero.GetBattlePropValue(prop);
        const std::string text =
            prop == AttackInterval ? say(kIntervalText, double(value)) : battlePropText(prop, value);
        find<ui::Label>(kFirstPanelTag + prop, m_propPanel)->setText(text);
        if (prop <= Defence)
            find<ui::Label>(kFirstMainTag + prop)->setText(text);
    }
}

void RHeroInfoLayer::showBonds(const CHero &hero) {
    constexpr int kPanelTag = 10, kFirstBondTag = 2, kMostBonds = 4;
    const SHeroCollocationData *bonds = CGameDataManager::getInstance().GetHeroCollocationByID(hero.GetID());
    for (int i = 0; i < kMostBonds; ++i) {
        ui::Widget *line = find(kFirstBondTag + i, find(kPanelTag, m_scroll));
        line->setVisible(bonds && i < bonds->entryCount);
        if (!line->isVisible())
            continue;
        const SHeroCollocationItem &bond = bonds->entries[i];
        const bool isActive = hero.IsCollocationActive(bond.id);
        find<ui::Label>("name", line)->setText(bond.name);
        find("name", line)->setColor(isActive ? kActiveBond : kInactive);
        find("ground", line)->setVisible(isActive);
        find<ui::Label>("text", line)->setText(bond.description);
        find("text", line)->setColor(isActive ? kActive : kInactive);
    }
}

// The figure leaves its window to the right as the properties come in, and back.
void RHeroInfoLayer::switchPanels() {
    constexpr float kWay = 460, kSeconds = 0.25f;
    m_showsProps = !m_showsProps;
    for (ui::Widget *panel : {m_modelPanel, m_propPanel}) {
        // True for the properties' panel when they are wanted, and for the figure's panel when
        // they aren't, so exactly one panel goes to the shown place and the other 460 to its
        // right.
        const bool isShown = (panel == m_propPanel) == m_showsProps;
        // A second tap may come during the slide. The old move is dropped, and as the new one has
        // a fixed goal, the panels end in the right place from wherever they were.
        panel->stopAllActions();
        panel->runAction(CCMoveTo::create(kSeconds, {m_panelPlace.x + (isShown ? 0 : kWay), m_panelPlace.y}));
    }
}

void RHeroInfoLayer::openSlot(int slot) {
    CHero *shown = hero();
    if (!shown)
        return;
    // Kept for ShowEquipChangeProp, which is told the property but not the slot.
    m_selectedSlot = slot;
    openEquipSlot(*shown, slot, OpenedByHeroInfo);
}

void RHeroInfoLayer::ShowEquipChangeProp(int change, int property) {
    showChangeText(m_layout,
                   formatString(GetWord("%s:%+d%s"), battlePropName(property), change, property > Defence ? "%" : ""));
    SetOnlyEquipInfo();
    // The effect plays on the slot opened last, and only if it holds a piece now: after one is
    // taken off, the text alone appears.
    if (const CHero *shown = hero(); shown && shown->GetEquipByPos(m_selectedSlot))
        m_effects.play(m_slots[m_selectedSlot - 1].widget, kWornEffect, {});
}

} // namespace Dunmarrow
