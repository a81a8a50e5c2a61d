/*
 * Shows what the next level would give a hero and sells levels for gold, singly or up to ten at
 * once. Showing and buying both rest on levelsFor, so the price on a button and the price sent
 * come from the same reckoning. A purchase is applied locally as soon as the request has gone out:
 * the old values are noted, the level is raised, and the difference is shown. When the player's
 * data change, only the offers are drawn again.
 */
#include "Classes/UI/Heroes/CEnhanceLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/LevelOffer.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;
using Dunmarrow::Data::LevelOffer;
using Dunmarrow::Data::levelsFor;

namespace Dunmarrow {

namespace {

constexpr int kMostLevels = 10;
constexpr std::uint32_t kAtPlayersLevelText = 36, kAtFormsLimitText = 37, kAtLastLevelText = 507;

} // namespace

bool CEnhanceLayer::init() {
    if (!initPage("json/enhancelayer.json"))
        return false;
    m_level = BeforeAndAfter(find(23));
    m_level.blink();
    m_props = findChanges<Defence + 1>(m_layout, 24);
    std::ranges::for_each(m_props, &BeforeAndAfter::blink);
    m_oneLevel = onTap(5, [this] { enhance(1); });
    m_tenLevels = onTap(2, [this] { enhance(kMostLevels); });
    markGuideTarget(m_tenLevels, kTenLevelsTrigger);
    return true;
}

void CEnhanceLayer::onPlayerChanged() {
    // Off stage there is nothing to update: CHeroTrainLayer refreshes a page whenever it shows it
    // again.
    if (const CHero *shown = isRunning() ? hero() : nullptr)
        showOffers(*shown);
}

void CEnhanceLayer::SetHeroInfo() {
    if (const CHero *shown = hero()) {
        showValues(*shown);
        showOffers(*shown);
    }
}

void CEnhanceLayer::showValues(const CHero &hero) {
    const bool canGrow = hero.GetLevel() < hero.GetLevelUpLimit();
    // The flag counts as 0 or 1: level 30 of 40 shows 30 and 31, while 40 of 40 shows 40 twice,
    // with no gain below.
    m_level.show(std::to_string(hero.GetLevel()), std::to_string(hero.GetLevel() + canGrow));
    for (int prop = MaxHp; prop <= Defence; ++prop) {
        const float now = hero.GetBattlePropValue(prop);
        const float gain = canGrow ? withBonuses(hero, prop, hero.GetHeroModifyPropValue(prop)) : 0;
        m_props[prop].showProp(prop, now, now + gain);
    }
}

void CEnhanceLayer::showOffers(const CHero &hero) {
    constexpr int kMainRoleMarkTag = 27;
    const bool canRise = levelsFor(hero, 1).levels > 0, risesWithPlayer = hero.IsHeroBeMainRole();
    ui::Widget *limit = find("limit");
    limit->setVisible(!canRise);
    // With breakthrough data the hero has only reached the limit of his present form; without them
    // there is no further form to reach.
    find<ui::Label>("text", limit)
        ->setText(GetString(hero.GetBreakThroughData() ? kAtFormsLimitText : kAtLastLevelText));
    find(kMainRoleMarkTag)->setVisible(canRise && risesWithPlayer);
    for (const auto &[button, mostLevels] : {std::pair{m_oneLevel, 1}, {m_tenLevels, kMostLevels}}) {
        const LevelOffer offer = levelsFor(hero, mostLevels);
        setShown(button, canRise && !risesWithPlayer);
        // If ten levels shrink to one, both buttons would read the same, so this one gets its own
        // word. With seven on offer it names the seven.
        const bool isLikeTheOther = button == m_tenLevels && offer.levels == 1;
        find<ui::Label>("word", button)->setText(isLikeTheOther ? say(kMaxText) : say(kUpText, offer.levels));
        setPrice(button, Currency::Gold, offer.price);
    }
}

void CEnhanceLayer::enhance(int mostLevels) {
    CHero *trained = hero();
    if (!trained)
        return;
    if (trained->GetLevel() >= CPlayer::getInstance().GetLevel())
        return ShowTipsMessage(GetString(kAtPlayersLevelText));
    // Reckoned anew at the tap, since gold or level may have changed since the buttons were drawn.
    // The request only says whether it is more than one level, so the ten-level button with one on
    // offer sends 0.
    const LevelOffer offer = levelsFor(*trained, mostLevels);
    if (offer.levels == 0 || !SendRequestAndApply({.gold = offer.price}, kEnhanceHero, trained->GetUniqueCode(),
                                                  std::uint8_t{offer.levels > 1}))
        return;

    // Asked before the click is reported below, which may move the guide on.
    const bool isGuided = mostLevels == kMostLevels && isGuideTriggerIn({kTenLevelsTrigger});
    if (isGuided) { // the player is to watch, until the guide speaks again
        AddNetDelayLayer(false);
        checkNoviceGuideClick();
    }
    // Must be taken before SetLevel, or showGains would have no difference to show.
    const TrainedProps before = trainedPropsOf(*trained);
    countForTask(kHeroLevelTask, offer.levels);
    trained->SetLevel(trained->GetLevel() + offer.levels);
    m_effects.play(m_layout, kEnhancedEffect, {kMiddle, 1.5f});
    // The callback undoes the delay layer added above, so it has to run for input to return. It
    // holds only the flag and needs neither page nor hero.
    showGains(GetString(kLevelUpText), *trained, before, [isGuided] {
        if (!isGuided)
            return;
        RemoveNetDelayLayer();
        nextGuideStepIfTriggerIn({kEnhancedTrigger});
    });
    PushSoundEffectMsg(kEnhanceSound);
    onTrained();
}

} // namespace Dunmarrow
