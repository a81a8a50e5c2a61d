// What the shown hero wears: his four places, the best of the bag at one press, and all pieces strengthened at another.

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/LevelOffer.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RisingTexts.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Team/CPartnerLayer.h"
#include "Classes/UI/Team/TeamScreens.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace orvel2d;

namespace {

constexpr int kOneKeyEnhance = 27;
constexpr std::uint32_t kAtLimitText = 180, kWearsNothingText = 181, kNothingBetterText = 226;

int worthOf(CEquip *equip) {
    if (!equip)
        return 0;
    equip->UpdateQSortKey();
    return equip->GetEquipQSortKey();
}

std::vector<const CEquip *> piecesOf(const CHero &hero) {
    std::vector<const CEquip *> pieces;
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot)
        if (const CEquip *equip = hero.GetEquipByPos(slot))
            pieces.push_back(equip);
    return pieces;
}

// One level of one piece is enough. Else the player is told why not.
bool CanOneKeyEnhance(const CHero &hero) {
    const std::vector<const CEquip *> pieces = piecesOf(hero);
    if (std::ranges::any_of(pieces, &CEquip::IsCanLevelUp))
        return canPayGold(levelsFor(pieces).price);
    const bool areAtLimit = std::ranges::all_of(pieces, &CEquip::IsReachMaxLvl);
    ShowTipsMessage(GetString(pieces.empty() ? kWearsNothingText
                              : areAtLimit   ? kAtLimitText
                                             : kPieceAtPlayersLevelText));
    return false;
}

} // namespace

void showEquipChangeOnDeck(int property, float change) {
    if (CPartnerLayer *deck = CPartnerLayer::instance())
        deck->ShowEquipChangeProp(property, change);
}

namespace Dunmarrow {

void CPartnerLayer::initEquipment() {
    constexpr int kFirstSlot = 16, kOneKeyEquip = 33;
    for (int i = 0; i < CHero::kEquipSlots; ++i)
        m_equipSlots[i] = EquipSlot(onTap(
            kFirstSlot + i, [this, i] { EquipSelectBtn(i + 1); }, kEquipSound));
    markGuideTarget(m_equipSlots[0].widget, kEquipSlotTrigger);
    onTap(kOneKeyEquip, [this] { RequestBatchEquip(); });
    onQuietTap(kOneKeyEnhance, [this] { OneKeyEnhanceBtn(); });
    m_touchGroup->addChild(m_risingTexts = CCNode::create());
}

// One piece

void CPartnerLayer::EquipSelectBtn(int slot) {
    CHero *hero = shownHero();
    if (!hero)
        return;
    m_touchedSlot = slot;
    checkNoviceGuideClickAtTrigger(kEquipSlotTrigger);
    openEquipSlot(*hero, slot, OpenedByDeck);
}

void CPartnerLayer::ShowEquipChangeProp(int property, float change) {
    RefreshEquipInfo();
    const CHero *hero = shownHero();
    if (!isRunning() || !hero)
        return;
    showChangeText(m_risingTexts, propChangeText(property, change));
    if (hero->GetEquipByPos(m_touchedSlot))
        m_effects.play(m_equipSlots[m_touchedSlot - 1].widget, kWornEffect, {});
}

// The best of the bag

void CPartnerLayer::RequestBatchEquip() {
    CHero *hero = shownHero();
    if (!hero)
        return;
    Outfit outfit{.hero = hero};
    std::vector<std::uint64_t> codes;
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot) {
        CEquip *best = CPlayer::getInstance().getFirstEquipForTypeInBag(EquipPos(slot));
        if (best && worthOf(best) > worthOf(hero->GetEquipByPos(slot))) {
            outfit.pieces.emplace_back(best);
            codes.push_back(best->GetUniqueCode());
        }
    }
    if (codes.empty())
        return ShowTipsMessage(GetString(kNothingBetterText));
    m_outfitting.send(std::move(outfit), kWearEquips, hero->GetUniqueCode(), std::uint8_t(codes.size()), codes);
}

void CPartnerLayer::OnBatchEquipSuccess() {
    const Outfit outfit = m_outfitting.take().value_or(Outfit{});
    CHero *hero = outfit.hero.find();
    if (!hero)
        return;
    Gains gains{};
    for (const Remembered<CEquip> &piece : outfit.pieces) {
        CEquip *equip = piece.find();
        if (!equip || !CHero::isEquipSlot(equip->GetEquipType()))
            continue;
        const float before = hero->GetBattlePropValue(equip->GetEquipProType());
        equip->SetOwner(hero);
        gains[equip->GetEquipType() - 1] = wholeOf(hero->GetBattlePropValue(equip->GetEquipProType()) - before);
    }
    showGains(*hero, gains, false);
}

// Strengthening all

void CPartnerLayer::showEnhancingPrice(const CHero &hero) {
    setPrice(find(kOneKeyEnhance), Currency::Gold, levelsFor(piecesOf(hero)).price);
}

void CPartnerLayer::OneKeyEnhanceBtn() {
    if (const CHero *hero = shownHero(); hero && CanOneKeyEnhance(*hero))
        m_enhancing.send(hero, kEnhanceWornEquips, hero->GetUniqueCode());
}

void CPartnerLayer::OnOneKeyEnhanceSuccess(Net::_SNetPacket::Iterator &reader) {
    CHero *hero = m_enhancing.take().value_or(nullptr).find();
    if (!hero)
        return;
    Gains gains{};
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot) {
        const int level = reader.PopRef<std::uint16_t>();
        CEquip *equip = hero->GetEquipByPos(slot);
        if (!equip || level <= equip->GetLevel())
            continue;
        const int levels = level - equip->GetLevel();
        gains[slot - 1] = wholeOf(equip->GetModifyPropValue() * float(levels));
        countForTask(kEquipLevelTask, levels);
        equip->SetOwner(nullptr); // the hero counts a piece's values when it is put on
        equip->SetLevel(level);
        equip->SetOwner(hero);
    }
    showGains(*hero, gains, true);
}

// What either has brought

void CPartnerLayer::showGains(const CHero &hero, const Gains &gains, bool areLevels) {
    RefreshEquipInfo();
    if (!isRunning() || &hero != shownHero())
        return;
    PlayEquipEffects(gains, areLevels);
    ShowPropChangeTexts(gains, areLevels);
}

void CPartnerLayer::PlayEquipEffects(const Gains &gains, bool areLevels) {
    for (std::size_t i = 0; i < gains.size(); ++i)
        if (gains[i] > 0)
            m_effects.play(m_equipSlots[i].widget, areLevels ? kEnhancedEffect : kWornEffect,
                           {.scale = areLevels ? 0.5f : 1.5f});
    PushSoundEffectMsg(areLevels ? kEnhanceSound : kEquipSound);
}

void CPartnerLayer::ShowPropChangeTexts(const Gains &gains, bool areLevels) {
    constexpr float kHeadlineY = 815, kFirstY = 740, kApart = 50, kSeconds = 2.5f;
    constexpr int kRise = 260;
    std::vector<RisingText> texts;
    for (const auto &[property, gain] :
         {std::pair(Attack, gains[0]), {Defence, gains[1]}, {MaxHp, gains[2] + gains[3]}})
        if (gain != 0)
            texts.push_back({propChangeText(property, float(gain)), kFirstY - kApart * float(texts.size())});
    if (areLevels)
        texts.push_back({GetString(kLevelUpText), kHeadlineY});
    showRisingTexts(m_risingTexts, texts, kRise, kSeconds);
}

} // namespace Dunmarrow
