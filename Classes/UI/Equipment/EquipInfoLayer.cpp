/*
 * Shows one piece on several cards: its level, its refining and its set. It is filled either from
 * a piece the player has or from base data alone, and in the second case the buttons that lead on
 * are hidden. Those buttons share one handler, which looks the piece up again and closes this
 * popup once the next one has been opened. The functions outside the class are the ways in; the
 * one for a slot goes straight to the choice of pieces when the slot is empty.
 */
#include "Classes/UI/Equipment/EquipInfoLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Equipment/CEquipEnhanceLayer.h"
#include "Classes/UI/Equipment/EquipRefineLayer.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CEquip;
using Dunmarrow::Data::CHero;

namespace {

constexpr int kName = 3, kIcon = 4, kDescription = 6, kChange = 12, kCards = 14;
// On the first two cards.
constexpr int kLevel = 2, kButton = 5;
// Tags of the labels for the first and second property, by index. The level card uses index 0
// alone, the refining card both.
constexpr int kPropNames[] = {3, 7}, kPropValues[] = {4, 6};

void showInfo(const SEquipBaseData &base, const CEquip *equip) {
    // One such popup at a time: while it is open, further calls are ignored and it keeps the piece
    // it shows.
    if (EquipInfoLayer::isOpen())
        return;
    EquipInfoLayer *info = EquipInfoLayer::create();
    if (info)
        info->SetInfo(base, equip);
    Game::CRootScene::getInstance()->Add2ndNodeChild(info);
}

// Each of these says whether it has led on.

bool openEnhancing(CEquip &equip) {
    checkNoviceGuideClickAt(kEnhancePieceStep);
    showEquipEnhanceLayer(equip);
    return true;
}

bool openRefining(CEquip &equip) {
    // False leaves the information open, since onPieceTap() closes it only after a function that
    // returns true.
    if (!isRefiningOpen())
        return false;
    showEquipRefineLayer(equip);
    return true;
}

bool openChoice(CEquip &equip) {
    // Must come before the popup is made, which copies hero and slot from here. The opener is
    // carried over: the right side is evaluated in full before the assignment, so it still reads
    // the old value.
    g_EquipDeckInfo = {&equip, equip.GetOwner(), equip.GetEquipType(), g_EquipDeckInfo.opener};
    showEquipSelectListLayer(SelectToWear);
    return true;
}

} // namespace

void showEquipInfoLayer(CEquip *equip) {
    if (equip)
        showInfo(*equip->GetBase(), equip);
}

void openEquipSlot(Data::CHero &hero, int slot, EquipOpener opener) {
    // Filled in for both ways on, so that the opener is known even if the player first sees the
    // information and goes on to the choice from there.
    g_EquipDeckInfo = {.equip = hero.GetEquipByPos(slot), .hero = &hero, .slot = slot, .opener = opener};
    if (g_EquipDeckInfo.equip)
        return showEquipInfoLayer(g_EquipDeckInfo.equip);
    g_SelectIndexList.clear();
    showEquipSelectListLayer(SelectToWear);
}

void showEquipInfoLayer(const SEquipBaseData &piece) {
    showInfo(piece, nullptr);
}

namespace Dunmarrow {

bool EquipInfoLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/equip_infolayer.json", kPopupPriority))
        return false;
    m_cards = find(kCards);
    m_levelCard = find("level", m_cards);
    m_refineCard = find("refined", m_cards);
    m_setCard = find("set", m_cards);
    onTap("close", [this] { close(); });
    onPieceTap(find(kChange), openChoice);
    onPieceTap(find(kButton, m_levelCard), openEnhancing);
    onPieceTap(find(kButton, m_refineCard), openRefining);
    markGuideTarget(find(kButton, m_levelCard), kEnhancePieceStep);
    return true;
}

// The piece is looked up at the tap, not bound to the button when init() runs, because SetInfo()
// names it later and it may be gone by then. If it can't be found, the popup just closes.
void EquipInfoLayer::onPieceTap(ui::Widget *button, bool (*open)(CEquip &)) {
    onTap(button, [this, open] {
        if (CEquip *equip = m_equip.find(); !equip || open(*equip))
            close();
    });
}

void EquipInfoLayer::onEnter() {
    CFilterLayer::onEnter();
    nextGuideStepIf(kEnhancePieceStep);
}

void EquipInfoLayer::SetInfo(const SEquipBaseData &base, const CEquip *equip) {
    m_equip = equip;
    ThingView{find<ui::ImageView>(kIcon), label(kName, m_layout), label(kDescription, m_layout)}.show(&base);
    label(kPropNames[0], m_levelCard)->setText(battlePropName(base.propKind));
    label(kPropNames[0], m_refineCard)->setText(battlePropName(equip ? base.propKind : base.refineProps[0].kind));
    label(kPropNames[1], m_refineCard)->setText(battlePropName(base.refineProps[1].kind));

    // Replacing is offered just for a worn piece, as openChoice() takes the hero from its owner.
    setShown(find(kChange), equip && equip->IsEquipUsed());
    setShown(find(kButton, m_levelCard), equip);
    setShown(find(kButton, m_refineCard), equip);
    if (equip)
        SetEquipInfo(*equip);
    else
        SetEquipDebrisInfo(base);
    // Without a wearer no member counts as worn, so every bonus of the set stays grey.
    SetCollocationInfo(base, equip ? equip->GetOwner() : nullptr);
}

void EquipInfoLayer::SetEquipInfo(const CEquip &equip) {
    label(kLevel, m_levelCard)->setText(formatString("%d/%d", equip.GetLevel(), equip.GetLevelUpLimit()));
    label(kPropValues[0], m_levelCard)->setText(formatString("+%d", equip.GetCurBasePropValue()));
    label(kLevel, m_refineCard)->setText(formatString("%d/%d", equip.GetRefineLvl(), equip.GetRefineLimt()));
    for (const int i : {0, 1})
        setBattlePropText(label(kPropValues[i], m_refineCard), equip.GetBase()->refineProps[i].kind, "+",
                          equip.GetRefinePropValueByLvl(equip.GetRefineLvl(), i));
}

// A piece that isn't made yet has no refining level, so that label is hidden and both refined
// values read 0. Its main value comes from the base data.
void EquipInfoLayer::SetEquipDebrisInfo(const SEquipBaseData &base) {
    label(kPropValues[0], m_levelCard)->setText(formatString("+%d", base.baseValueShown));
    label(kLevel, m_refineCard)->setVisible(false);
    for (const int tag : kPropValues)
        label(tag, m_refineCard)->setText("0");
}

void EquipInfoLayer::SetCollocationInfo(const SEquipBaseData &base, const CHero *wearer) {
    constexpr int kSetName = 5, kFirstBonus = 6, kFewestForBonus = 2;
    constexpr ccColor3B kIdle{107, 107, 107}, kActive{51, 0, 1};
    // Exactly one of the two is visible: the card of the set, or the one for a piece that belongs
    // to none.
    m_setCard->setVisible(base.set);
    find("alone", m_cards)->setVisible(!base.set);
    if (!base.set)
        return;
    const SEquipCollocationData &set = *base.set;
    label(kSetName, m_setCard)->setText(set.name);
    label(kSetName, m_setCard)->setColor(getGradeColor(base.quality));

    const int worn = showMembers(set, wearer);
    const char *bonuses[] = {set.bonuses[0].text, set.bonuses[1].text, set.fullBonus.text};
    for (int i = 0; i < std::ssize(bonuses); ++i) {
        ui::Label *line = label(kFirstBonus + i, m_setCard);
        line->setText(bonuses[i]);
        // The three lines need 2, 3 and 4 worn members. With 3 worn, the first two are in the
        // active colour and the last is idle.
        line->setColor(worn >= kFewestForBonus + i ? kActive : kIdle);
    }
}

// Those that are worn together glow.
int EquipInfoLayer::showMembers(const SEquipCollocationData &set, const CHero *wearer) {
    constexpr int kMemberName = 2, kMemberIcon = 3, kGlowZ = 100;
    std::vector<ui::ImageView *> worn;
    for (int i = 0; i < std::ssize(set.pieces); ++i) {
        const SEquipBaseData *member = CGameDataManager::getInstance().GetEquipBaseData(set.pieces[i]);
        // The places on the card are tagged from 1, in the order of set.pieces.
        ui::Widget *place = find(i + 1, m_setCard);
        const ThingView view{find<ui::ImageView>(kMemberIcon, place), label(kMemberName, place)};
        view.show(member);
        // Looks in the slot where this member would be worn. Another piece in that slot doesn't
        // count, so the base ids are compared as well; any copy of the member will do.
        const CEquip *there = member && wearer ? wearer->GetEquipByPos(member->type) : nullptr;
        if (there && there->GetBase()->id == member->id)
            worn.push_back(view.icon);
    }
    // A single worn member doesn't glow, in keeping with the first bonus, which needs two. Each
    // worn member takes the next figure of m_glows, which has room for four, so a set with more
    // members would need a larger array.
    for (std::size_t i = 0; worn.size() > 1 && i < worn.size(); ++i)
        m_glows[i].show(worn[i], kGlowZ, kSetCompleteEffect, CCPointZero);
    return int(worn.size());
}

} // namespace Dunmarrow
