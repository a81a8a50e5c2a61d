/*
 * Shows a hero's skills with their prices and raises them one level at a time. SetSkillInfo paints
 * the line of skill points and then each slot, and a change of points repaints that line alone. A
 * tap on a slot's button goes to raise, which checks the price and the hero's level, sends the
 * request, applies the new level to the hero at once and shows what he has gained. It ends in
 * onTrained.
 */
#include "Classes/UI/Heroes/SkillLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/SkillPopups.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

// The last one is the first of a row of texts, one for each slot: slot 2 takes 251.
constexpr std::uint32_t kCountdownText = 74, kAtHerosLevelText = 75, kPointsText = 76, kNoPurchaseLeftText = 130,
                        kFirstSlotShutText = 249;

// Tags inside one slot's panel. The buttons differ from panel to panel: slot 2 has its button at
// 102.
enum SlotTag { Icon = 1, Description = 3, KindText = 4, Level = 6, Name = 7, Cost = 8, FirstButton = 100 };

// What the next level adds to each value of the description: "+14  +0.5%".
std::string gainsText(const SKillBaseData &skill, int level) {
    std::string text;
    for (const int kind : skill.valueKinds) {
        // A kind of 0 marks an entry without a value and gains nothing. A value of 40 that becomes
        // 54 at the next level gives "+14"; values that stay or fall are left out.
        const float gain =
            kind ? skill.GetSkillValueForShow(kind, level + 1) - skill.GetSkillValueForShow(kind, level) : 0;
        if (gain > 0)
            text += (text.empty() ? "+" : "  +") + formatValueText(gain, skill.IsPercentValue(kind));
    }
    return text;
}

void offerPoints() {
    if (skillPointPurchasesLeft() > 0)
        AddBuySkillPointsTipsLayer();
    else
        ShowTipsMessage(GetString(kNoPurchaseLeftText));
}

} // namespace

bool SkillLayer::init() {
    constexpr int kFirstSlotTag = 7;
    if (!initPage("json/heroinfo_skill_layer.json"))
        return false;
    m_buy = onTap(6, offerPoints);
    for (int slot = 0; slot < CHero::kSkillSlots; ++slot) {
        m_slots[slot] = find(kFirstSlotTag + slot, find("skills"));
        onTap(find(FirstButton + slot, m_slots[slot]), [this, slot] { raise(slot); });
    }
    // The guide points at the first slot's button, and raise reports the step when a button is
    // tapped.
    markGuideTarget(find(FirstButton, m_slots[0]), kFirstSkillStep);
    return true;
}

void SkillLayer::SetSkillInfo() {
    // The points belong to the player, so they are shown even when there is no hero.
    UpdateSkillPoints();
    if (const CHero *shown = hero())
        for (int slot = 0; slot < CHero::kSkillSlots; ++slot)
            showSkill(*shown, slot);
}

void SkillLayer::showSkill(const CHero &hero, int slot) {
    ui::Widget *panel = m_slots[slot];
    const SKillBaseData *skill = hero.GetSkillBaseDataByPos(slot);
    // An empty slot is hidden whole, and nothing below may run for it, since the skill's data is
    // read there.
    setShown(panel, skill);
    if (!skill)
        return;
    const bool isOpen = hero.IsHeroSkillActiativeForPos(slot);
    const int level = hero.GetSkillLvlByPos(slot);
    const auto write = [&](const WidgetKey &key, const char *text) { find<ui::Label>(key, panel)->setText(text); };
    setSkillIcon(find<ui::ImageView>(Icon, panel), skill);
    write(Name, skill->name);
    write(Level, formatString("Lv.%d", isOpen ? level : 0));
    write(KindText, isOpen ? skill->kindText : GetString(kFirstSlotShutText + slot));
    write(Description, GetSkillDescription(skill, level));

    // No price means that no further level is offered: the button turns grey, and cost and gain
    // stay empty. A shut skill that has a price still shows it, but on a grey button and without
    // the gain.
    const std::optional<int> price = hero.priceOfSkillLevel(slot);
    auto *button = find<ui::Button>(FirstButton + slot, panel);
    setButtonLook(button, isOpen && price ? ButtonLook::Gold : ButtonLook::Grey);
    find<ui::Label>(Cost, button)->setText(price ? std::to_string(*price) : "");
    write("gain", isOpen && price ? gainsText(*skill, level).c_str() : "");
}

void SkillLayer::onSkillPointsChanged() {
    if (isRunning())
        UpdateSkillPoints();
}

void SkillLayer::UpdateSkillPoints() {
    constexpr int kLineTag = 1, kFullMarkTag = 4, kCountTag = 5;
    const CPlayer &player = CPlayer::getInstance();
    const int points = player.GetCurSkillTips();
    const int seconds = player.GetLeftSkillPointsTime();
    // The countdown is written only while there are no points: 125 seconds left are given as 2 and
    // 5.
    const bool isAwaited = points == 0 && seconds > 0;
    if (points > 0 || isAwaited) // between two countdowns the line stays
        find<ui::Label>(kLineTag)->setText(isAwaited ? say(kCountdownText, seconds / 60, seconds % 60)
                                                     : GetString(kPointsText));
    find<ui::Label>(kCountTag)->setText(std::to_string(points));
    find(kCountTag)->setVisible(points > 0);
    find(kFullMarkTag)->setVisible(points >= CPlayer::kMostSkillPoints);
    // Buying is offered at exactly 0 points, which is also when the count is hidden.
    setShown(m_buy, points == 0);
}

void SkillLayer::raise(int slot) {
    checkNoviceGuideClickAt(kFirstSkillStep);
    CHero *trained = hero();
    // Asked anew at the tap, so the price paid doesn't depend on what the button last showed. It
    // is empty without a hero, too.
    const std::optional<int> price = trained ? trained->priceOfSkillLevel(slot) : std::nullopt;
    if (!price)
        return;
    const int level = trained->GetSkillLvlByPos(slot);
    // A skill can't pass its hero's level: with a hero of level 20, a skill goes from 19 to 20 and
    // no further.
    if (level >= trained->GetLevel())
        return ShowTipsMessage(GetString(kAtHerosLevelText));
    // When this returns false, nothing on the hero has been touched yet.
    if (!SendRequestAndApply({.gold = *price, .skillPoints = 1}, kRaiseSkill, trained->GetUniqueCode(),
                             static_cast<std::uint8_t>(slot)))
        return;

    // Has to be taken before the level is set, as showGains compares the hero with it.
    const TrainedProps before = trainedPropsOf(*trained);
    trained->SetSkillLvlByPos(slot, level + 1, false);
    m_effects.play(find(Icon, m_slots[slot]), kSkillRaisedEffect, {.scale = 1.5f});
    showGains(formatString("%s Lv.%d", trained->GetSkillBaseDataByPos(slot)->name, level + 1), *trained, before);
    PushSoundEffectMsg(kSkillSound);
    onTrained();
}

} // namespace Dunmarrow
