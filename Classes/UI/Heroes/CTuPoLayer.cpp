/*
 * Shows what the next form would bring and carries the change out once the server agrees. The
 * button checks gold and souls and sends the request; OnBreakThroughSuccess then replaces the hero
 * in the player's data, has the lists read anew and, if the page is still running, plays the
 * effect that leads to the result. The same nextFormOf builds the form for the preview and for the
 * real change, so the two agree.
 */
#include "Classes/UI/Heroes/CTuPoLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/Breakthrough2Layer.h"
#include "Classes/UI/Heroes/CHeroTrainLayer.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

constexpr std::uint32_t kLastFormText = 71, kTooFewSoulsText = 72, kWithoutSoulsText = 508;
constexpr int kSoulSourceTag = 36;

// Null for nobody, and for the last form.
const SHeroBreakData *breakThroughOf(const CHero *hero) {
    return hero ? hero->GetBreakThroughData() : nullptr;
}

// Not yet the player's. Null where there is no such form.
std::unique_ptr<CHero> nextFormOf(const CHero &hero, std::uint64_t uniqueCode) {
    const SHeroBreakData *row = breakThroughOf(&hero);
    if (!row)
        return nullptr;
    // The form is made from a record like those of the server, filled with what he has learned:
    // evolution, rank, level and skills. His place and equipment aren't in it; breakThrough hands
    // them on.
    GameNet::SSCHero record{.id = fit<std::uint16_t>(row->nextHeroId),
                            .uniqueCode = uniqueCode,
                            .evolutionStep = fit<std::uint8_t>(hero.GetEvoLvl()),
                            .rankUpLevel = fit<std::uint16_t>(hero.GetShengGeLvl()),
                            .rankUpExp = fit<std::uint16_t>(hero.GetShengGeExp()),
                            .level = fit<std::uint16_t>(hero.GetLevel())};
    for (int slot = 0; slot < CHero::kSkillSlots; ++slot)
        record.skillLevels[slot] = fit<std::uint16_t>(hero.GetSkillLvlByPos(slot));
    std::unique_ptr<CHero> next = CHero::CreateHeroFromRecord(&record);
    if (next && next->IsHeroBeMainRole())
        next->SetLevel(CPlayer::getInstance().GetLevel()); // this form may have held him back
    return next;
}

// The next form gets his place and his pieces, and he is gone. Null, and nothing changes, where that can't be.
CHero *breakThrough(CHero &hero, std::uint64_t uniqueCode) {
    CPlayer &player = CPlayer::getInstance();
    std::unique_ptr<CHero> next = nextFormOf(hero, uniqueCode);
    // The new code may be the hero's own, as he leaves before the heir comes, but not that of
    // another hero.
    const CHero *namesake = player.GetHeroByUniqueCode(uniqueCode);
    if (!next || (namesake && namesake != &hero))
        return nullptr;
    // Must come before he is removed, since it still reads his ID and his cost. The souls counted
    // are those of the old form.
    useUpFragments(GameNet::AwardHeroDebris, hero.GetID(), breakThroughOf(&hero)->fragmentCost);

    // Place and equipment are copied out now, because the hero can't be read once he is removed.
    // The slots count from 1, so the array has one element more and the first stays 0.
    const int position = hero.GetPos();
    std::uint64_t worn[CHero::kEquipSlots + 1] = {};
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot)
        worn[slot] = hero.GetEquipUniqueIdByPos(slot);
    player.DestoryHeroObject(&hero);
    CHero *heir = player.AddHero(std::move(next));
    if (heir) {
        heir->SetHeroPos(position, true);
        player.SetDeckHeroByPos(heir, position);
        heir->EquipAll(worn);
        player.CalcDeckPassiveSkills(); // joining has given him a share in them, even on the bench
    }
    return heir;
}

} // namespace

bool CTuPoLayer::init() {
    if (!initPage("json/tupolayer.json"))
        return false;
    m_props = findChanges<kTrainedProps>(m_layout, 28);
    m_levelLimit = BeforeAndAfter(find("limit"));
    m_breakThrough = onTap(2, [this] { OnBreakThroughClicked(); });
    markGuideTarget(m_breakThrough, kBreakThroughTrigger);
    onTap(find(kSoulSourceTag, find("souls")), [this] { OnSoulSourceClicked(); });
    return true;
}

void CTuPoLayer::onExit() {
    stopAllActions(); // or a result that is still to open would do so at his next visit
    // Leaving in the middle of the effect must lift the touch block too, or it would outlast the
    // page.
    endEffect();
    CTrainingPage::onExit();
}

void CTuPoLayer::SetTuPoInfo() {
    const CHero *shown = hero();
    if (!shown)
        return;
    const SHeroBreakData *row = breakThroughOf(shown);
    setShown(m_breakThrough, row);
    setPrice(m_breakThrough, Currency::Gold, row ? row->goldCost : 0);
    // There are three cases: a form that costs souls shows them, one that costs none shows the
    // remark for that, and the last form shows its own remark and no button.
    const bool takesSouls = row && row->fragmentCost > 0;
    setShown(find("souls"), takesSouls);
    ui::Widget *remark = find("remark");
    remark->setVisible(!takesSouls);
    find<ui::Label>("text", remark)->setText(GetString(row ? kWithoutSoulsText : kLastFormText));
    auto *picture = find<ui::ImageView>("picture", find("souls"));
    setHeroPortrait(picture, *shown);
    setAwardMark(picture, GameNet::AwardHeroDebris);
    showValues(*shown);
    RefreshFragmentProgress();
}

void CTuPoLayer::showValues(const CHero &hero) {
    // Made only to be compared, with 0 for a code; it never joins the player's heroes and is gone
    // when this returns.
    const std::unique_ptr<CHero> next = nextFormOf(hero, 0);
    m_levelLimit.show(std::to_string(hero.GetLevelUpLimit()), std::to_string((next ? *next : hero).GetLevelUpLimit()));
    for (int prop = 0; prop < kTrainedProps; ++prop) {
        const float now = hero.GetBattlePropValue(prop);
        // Only the base values are compared, and the difference is put on top of what he has now.
        // If the base goes from 100 to 140 and his shares come to 10 percent, the line promises 44
        // more.
        const float gain = next ? next->GetBaseBattlePropValue(prop) - hero.GetBaseBattlePropValue(prop) : 0;
        m_props[prop].showProp(prop, now, now + withBonuses(hero, prop, gain));
    }
}

void CTuPoLayer::RefreshFragmentProgress() {
    const CHero *shown = hero();
    if (!shown)
        return;
    const SHeroBreakData *row = breakThroughOf(shown);
    if (row)
        setProgress(find(4, find("souls")), soulsHeld(shown->GetID()), row->fragmentCost);
}

void CTuPoLayer::OnSoulSourceClicked() {
    if (const CHero *shown = hero())
        AddHeroSoulSkipLayer(CHeroTrainLayer::instance(), shown->GetID(), HeroTrainInterface);
}

void CTuPoLayer::OnBreakThroughClicked() {
    const CHero *trained = hero();
    // Also null when nobody is on the stage, so the check of the row covers the hero as well.
    const SHeroBreakData *row = breakThroughOf(trained);
    if (!row || !canPayGold(row->goldCost))
        return;
    if (soulsHeld(trained->GetID()) < row->fragmentCost)
        return ShowTipsMessage(GetString(kTooFewSoulsText));
    // The hero is kept with the request, because another may be on the stage when the answer
    // comes.
    m_request.send(trained, kBreakThrough, trained->GetUniqueCode());
}

// The show is only for a player who is still here.
void CTuPoLayer::OnBreakThroughSuccess(std::uint64_t uniqueCode) {
    // Taking the request also ends it, so an answer without one changes nothing, nor does one
    // whose hero has gone.
    CHero *before = m_request.take().value_or(nullptr).find();
    if (!before)
        return;
    checkNoviceGuideClickAtTrigger(kBreakThroughTrigger);
    // This and the critical rate are read before breakThrough, which removes the hero; `before`
    // mustn't be used after it.
    const bool isOnStage = before == hero();
    const float criticalRateBefore = before->GetBattlePropValue(CriticalRate);
    const CHero *after = breakThrough(*before, uniqueCode);
    if (!after)
        return logAssertInfo("the next form can be made");
    // If the player has turned to another hero meanwhile, that one stays on the stage.
    CHeroTrainLayer::showHeroesAnew(isOnStage ? after : hero());
    if (isRunning())
        PlayBreakThroughEffect(after, criticalRateBefore);
}

// The result opens under the effect, and nothing can be touched until that is over.
void CTuPoLayer::PlayBreakThroughEffect(const Remembered<CHero> &hero, float criticalRateBefore) {
    constexpr float kSecondsToResult = 0.8f;
    // An effect that still plays is ended first, so each touch block that is added is also taken
    // away.
    endEffect();
    AddNetDelayLayer(false);
    m_effectHost = CCNode::create();
    // The host hangs on the root scene and doesn't leave with the page, so endEffect has to remove
    // it.
    Game::CRootScene::getInstance()->Add1stNodeChild(m_effectHost);
    m_effects.play(m_effectHost, kBreakthroughEffect, {kMiddle, 2}, [this] { endEffect(); });
    // The delay runs on this page, which lets onExit cancel it. The hero is looked up only when
    // the result opens.
    callAfter(this, kSecondsToResult, [=] { ShowBreakthrough2Layer(hero.find(), criticalRateBefore); });
    PushSoundEffectMsg(kBreakthroughSound);
}

void CTuPoLayer::endEffect() {
    // Both the effect's end and onExit come here; emptying the member first makes a second call do
    // nothing. The local reference holds the node until it is removed.
    if (const StrongRef<CCNode> host = std::exchange(m_effectHost, nullptr)) {
        host->removeFromParentAndCleanup(true);
        RemoveNetDelayLayer();
    }
}

} // namespace Dunmarrow
