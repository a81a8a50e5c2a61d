/*
 * Builds and fills the rows of two lists, one of whole pieces and one of their fragments, and
 * passes taps on to the popups or to the list itself. A row is wired once in init and then given
 * its content by SetEquip or SetDebris. The tap handlers look up the row's piece when they run, so
 * a row can take another piece without being wired again.
 */
#include "Classes/UI/Equipment/EquipListItems.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Equipment/CEquipEnhanceLayer.h"
#include "Classes/UI/Equipment/CEquipListLayer.h"
#include "Classes/UI/Equipment/EquipInfoLayer.h"
#include "Classes/UI/Equipment/EquipRefineLayer.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Kinds.h"

using namespace orvel2d;
using Dunmarrow::Data::CEquip;

namespace Dunmarrow {

// Strict, so a piece at level 4 of 5 passes and one at 5 of 5 doesn't. The guide's mark in
// SetEquip and the tap in openRefining go by the same test.
static bool canBeRefined(const CEquip &equip) {
    return equip.GetRefineLvl() < equip.GetRefineLimt();
}

static void openRefining(CEquip &equip) {
    constexpr std::uint32_t kAtLimitText = 30;
    // Reported before the checks below, so the guide hears of the tap even if refining is still
    // locked or the piece is at its limit.
    checkNoviceGuideClickAtTrigger(kOpenRefiningTrigger);
    if (!isRefiningOpen())
        return;
    if (canBeRefined(equip))
        showEquipRefineLayer(equip);
    else
        ShowTipsMessage(GetString(kAtLimitText));
}

static void openEnhancing(CEquip &equip) {
    constexpr std::uint32_t kAtLimitText = 31;
    if (equip.IsReachMaxLvl())
        ShowTipsMessage(GetString(kAtLimitText));
    else
        showEquipEnhanceLayer(equip);
}

bool CEquipListItem::init() {
    constexpr int kRefine = 15, kEnhance = 16;
    if (!initRow("json/equiplistitemlayer.json"))
        return false;
    m_row.emplace(m_layout);
    m_refine = find(kRefine);
    // Needs the row emplaced above, as the icon is taken from it.
    onPieceTap(m_row->thing.icon, ShowEquipInfo);
    onPieceTap(m_refine, openRefining);
    onPieceTap(find(kEnhance), openEnhancing);
    return true;
}

void CEquipListItem::onPieceTap(ui::Widget *widget, void (*act)(CEquip &)) {
    onTap(widget, [this, act] {
        HideGuideAnimation();
        // Looked up at the tap rather than captured at init. If the piece is gone, the guide's
        // animation is hidden all the same and nothing opens.
        if (CEquip *equip = m_equip.find())
            act(*equip);
    });
}

void CEquipListItem::SetEquip(const CEquip *equip) {
    m_equip = equip;
    m_layout->setVisible(equip);
    // An empty row and a piece at its limit get 0, which also replaces a mark set for the piece
    // shown before.
    markGuideTarget(m_refine, equip && canBeRefined(*equip) ? kOpenRefiningTrigger : 0);
    if (equip)
        m_row->show(*equip);
}

void CEquipListItem::ShowEquipInfo(CEquip &equip) {
    if (equip.IsEquipUsed())
        g_EquipDeckInfo = {&equip, equip.GetOwner(), equip.GetEquipType(), OpenedByEquipList};
    showEquipInfoLayer(&equip);
}

bool CEquipSoulListItem::init() {
    constexpr int kIcon = 3, kName = 4, kHeld = 5, kNeeded = 6, kCompose = 9;
    if (!initRow("json/equiplistitemlayer_1.json"))
        return false;
    // The handlers here and on the compose button dereference m_piece, which is null until
    // SetDebris has run, so a row must be filled before it can be tapped.
    m_thing = {onTap<ui::ImageView>(kIcon, [this] { showEquipInfoLayer(*m_piece); }), find<ui::Label>(kName)};
    setAwardMark(m_thing.icon, GameNet::AwardEquipDebris);
    m_held = find<ui::Label>(kHeld);
    m_needed = find<ui::Label>(kNeeded);
    m_compose = onTap(kCompose, [this] {
        if (CEquipListLayer *list = CEquipListLayer::instance())
            list->compose(*m_piece);
    });
    return true;
}

void CEquipSoulListItem::SetDebris(const SEquipBaseData &piece) {
    const Data::CDebrisItem *pile = Data::CPlayer::getInstance().GetDebrisById(GameNet::AwardEquipDebris, piece.id);
    // Just the address is kept, so the piece must outlive the row's use of it.
    m_piece = &piece;
    m_thing.show(&piece);
    // A player without a pile of these fragments holds 0 of them, and the button below turns grey.
    m_held->setText(std::to_string(pile ? pile->GetDebrisPileNum() : 0));
    m_needed->setText(std::to_string(piece.composeCount));
    setButtonLook(m_compose, pile && pile->IsEnough() ? ButtonLook::Gold : ButtonLook::Grey);
}

} // namespace Dunmarrow
