#include "Classes/UI/Heroes/CEnhanceLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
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

namespace Dunmarrow {

namespace {

constexpr int kMostLevels = 10;
constexpr std::uint32_t kAtPlayersLevelText = 36, kAtLimitText = 37, kUpText = 500, kMaxText = 506;

struct Offer {
    int levels = 0; // 0 only where the table ends
    std::int64_t price = 0;
};

// The next level, and as many more as the player's level and gold allow.
Offer offerFor(const CHero &hero, int mostLevels) {
    const CPlayer &player = CPlayer::getInstance();
    const int last = std::min({hero.GetLevel() + mostLevels, hero.GetLevelUpLimit(), player.GetLevel()});
    Offer offer;
    for (int level = hero.GetLevel(); offer.levels == 0 || level < last; ++level) {
        const SHeroEnhanceData *row = CGameDataManager::getInstance().GetHeroEnhanceDataByLvl(level);
        if (!row || (offer.levels > 0 && offer.price + row->goldCost > player.GetCurGold()))
            break;
        offer = {offer.levels + 1, offer.price + row->goldCost};
    }
    return offer;
}

bool canGrow(const CHero &hero) {
    return hero.GetLevel() < hero.GetLevelUpLimit();
}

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
    const std::string level = std::to_string(hero.GetLevel());
    canGrow(hero) ? m_level.show(level, std::to_string(hero.GetLevel() + 1)) : m_level.show(level);
    for (int prop = MaxHp; prop <= Defence; ++prop) {
        const float now = hero.GetBattlePropValue(prop);
        if (canGrow(hero))
            m_props[prop].showProp(prop, now, now + withBonuses(hero, prop, hero.GetHeroModifyPropValue(prop)));
        else
            m_props[prop].show(battlePropText(prop, now));
    }
}

// The captain rises with the player.
void CEnhanceLayer::showOffers(const CHero &hero) {
    constexpr int kMainRoleMarkTag = 27;
    find(kMainRoleMarkTag)->setVisible(hero.IsHeroBeMainRole());
    for (const auto &[button, mostLevels] : {std::pair{m_oneLevel, 1}, {m_tenLevels, kMostLevels}}) {
        const Offer offer = canGrow(hero) ? offerFor(hero, mostLevels) : Offer{};
        setShown(button, !hero.IsHeroBeMainRole());
        const int levels = offer.levels > 0 ? offer.levels : mostLevels;
        const bool isLikeTheOther = button == m_tenLevels && levels == 1;
        find<ui::Label>("word", button)->setText(isLikeTheOther ? say(kMaxText) : say(kUpText, levels));
        find("price", button)->setVisible(offer.levels > 0);
        setPrice(button, Currency::Gold, offer.price);
    }
}

void CEnhanceLayer::enhance(int mostLevels) {
    CHero *trained = hero();
    if (!trained)
        return;
    if (!canGrow(*trained))
        return ShowTipsMessage(GetString(kAtLimitText));
    if (trained->GetLevel() >= CPlayer::getInstance().GetLevel())
        return ShowTipsMessage(GetString(kAtPlayersLevelText));
    const Offer offer = offerFor(*trained, mostLevels);
    if (offer.levels == 0 || !SendRequestAndApply({.gold = offer.price}, kEnhanceHero, trained->GetUniqueCode(),
                                                  std::uint8_t{offer.levels > 1}))
        return;

    const bool isGuided = mostLevels == kMostLevels && isGuideTriggerIn({kTenLevelsTrigger});
    if (isGuided) { // the player is to watch, until the guide speaks again
        AddNetDelayLayer(false);
        checkNoviceGuideClick();
    }
    const TrainedProps before = trainedPropsOf(*trained);
    countForTask(kHeroLevelTask, offer.levels);
    trained->SetLevel(trained->GetLevel() + offer.levels);
    m_effects.play(m_layout, kEnhancedEffect, {kMiddle, 1.5f});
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
