/*
 * Lets the player choose what one hero wears in one slot. The hero and the slot are taken from
 * g_EquipDeckInfo when the popup is made, so the opener must fill that in first. A tick changes
 * nothing but the selection; the confirm button compares it with what is worn and either closes at
 * once or sends a request. The change itself is made in the static answer handler, from what was
 * remembered with the request, and so doesn't depend on the popup.
 */
#include "Classes/UI/Equipment/CEquipSelectListLayer.h"

#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Equipment/CEquipListLayer.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/HeroScreens.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CEquip;
using Dunmarrow::Data::CHero;

namespace {

struct Change {
    Remembered<CHero> hero;
    Remembered<CEquip> equip;
    bool isPutOn = false;
};

PendingRequest<Change> s_change;
const SignOutReset s_reset([] { s_change = {}; });

} // namespace

void showEquipSelectListLayer(EquipSelectMode mode) {
    showPopup<CEquipSelectListLayer>(mode);
}

namespace Dunmarrow {

CEquipSelectListLayer *CEquipSelectListLayer::create(EquipSelectMode mode) {
    return createWith<CEquipSelectListLayer>(&CEquipSelectListLayer::initWithMode, mode);
}

bool CEquipSelectListLayer::initWithMode(EquipSelectMode mode) {
    constexpr int kConfirm = 4;
    if (!initChoice("json/selectheequiplayer.json", kOverDetailsPriority, mode))
        return false;
    // Copied here because finish() resets g_EquipDeckInfo; everything later works from these two
    // members.
    m_hero = g_EquipDeckInfo.hero;
    m_slot = g_EquipDeckInfo.slot;
    markGuideTarget(onTap(
                        kConfirm, [this] { SendEquipChangeRequest(); }, kEquipSound),
                    kConfirmPieceTrigger);
    return true;
}

void CEquipSelectListLayer::onEnter() {
    RefreshEquipList();
    CEquipChoiceLayer::onEnter();
    nextGuideStepIfTriggerIn({kTickPieceTrigger});
}

// What the hero wears is ticked, whatever another list has left.
void CEquipSelectListLayer::RefreshEquipList() {
    constexpr int kCount = 3;
    g_SelectIndexList.clear();
    if (const CHero *hero = m_hero.find(); hero && hero->GetEquipByPos(m_slot))
        setTicked(*hero->GetEquipByPos(m_slot), true);
    std::vector<CEquip *> equips;
    Data::CPlayer::getInstance().getEquipInBag(equips);
    find<ui::Label>(kCount)->setText(std::to_string(equips.size()));
    showEquips(equips);
}

void CEquipSelectListLayer::onTicked(CEquip &equip, bool isTicked) {
    // Emptying the list before each tick is what keeps the choice to one piece: with A ticked, a
    // tick on B leaves B alone. Unticking leaves nothing, which on confirming means that the slot
    // is to be bare.
    g_SelectIndexList.clear();
    if (!isTicked)
        return;
    setTicked(equip, true);
    checkNoviceGuideClickAtTrigger(kTickPieceTrigger);
    nextGuideStepIfTriggerIn({kConfirmPieceTrigger});
}

void CEquipSelectListLayer::SendEquipChangeRequest() {
    const CHero *hero = m_hero.find();
    const std::vector<CEquip *> ticked = tickedEquips();
    const CEquip *wanted = ticked.empty() ? nullptr : ticked.front();
    // With nothing ticked and nothing worn both sides are null, so that also counts as no change.
    if (m_mode != SelectToWear || !hero || wanted == hero->GetEquipByPos(m_slot))
        return finish();
    const bool isPutOn = wanted;
    // Never null here: if nothing is wanted, the check above has made sure that something is worn,
    // and that is the piece to take off.
    const CEquip *moved = isPutOn ? wanted : hero->GetEquipByPos(m_slot);
    // The popup stays open after this; OnEquipChangeSuccess() calls finish().
    s_change.send({hero, moved, isPutOn}, kChangeEquip, std::uint8_t{isPutOn},
                  static_cast<std::uint8_t>(moved->GetEquipType()), hero->GetUniqueCode(), moved->GetUniqueCode());
}

void CEquipSelectListLayer::finish() {
    g_EquipDeckInfo.InitData();
    close();
}

void CEquipSelectListLayer::OnEquipChangeSuccess() {
    const Change change = s_change.take().value_or(Change{});
    CHero *hero = change.hero.find();
    CEquip *equip = change.equip.find();
    if (!hero || !equip)
        return;
    checkNoviceGuideClickAtTrigger(kConfirmPieceTrigger);
    const int prop = equip->GetEquipProType();
    // Must be read before SetOwner(), since the gain or loss shown is the difference between the
    // two readings.
    const float before = hero->GetBattlePropValue(prop);
    equip->SetOwner(change.isPutOn ? hero : nullptr);
    // From CriticalRate on, the difference is multiplied for display: 0.05 becomes 5. For the
    // kinds before it, 30 stays 30.
    g_EquipDeckInfo.change = (hero->GetBattlePropValue(prop) - before) * (prop >= CriticalRate ? 100 : 1);
    showEquipChangeOnHero(prop, g_EquipDeckInfo.change);
    refreshEquipList();
    if (isOpen())
        instance()->finish();
    else
        refreshWornEquipment(); // nobody is named as the opener any more
    nextGuideStepIfTriggerIn({kWornTrigger});
}

} // namespace Dunmarrow
