/*
 * Plays a summon's awards as cards that fly out of a gate. StartCallAnimation resets the layer and
 * starts the effect, whose length decides when StartFlyCards begins. From there FlyNextCard,
 * OnCardArrived and ShowNextCardOrFinish go round once for each card, with m_next as the place
 * reached, and a hero's preview holds up the round until it calls back. Clearing m_cards marks the
 * end and lets a touch close the layer.
 */
#include "Classes/UI/Summon/CCallHeroFirstStatgeAnimationLayer.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/CCallOnePreviewLayer.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"

using namespace orvel2d;
using namespace Dunmarrow::GameNet;

namespace Dunmarrow {

namespace {

const CCPoint kGate(375, 869);
constexpr std::size_t kTen = 10, kInARow = 5, kSinglePlace = 2;
constexpr int kNameTag = 100;

// Two rows of five: index 3 lies at x 92 + 150 * 3 = 542, y 627, and index 7 at x 92 + 150 * 2 =
// 392, y 424. A single card takes place 2, the middle of the upper row.
CCPoint placeOfCard(std::size_t index) {
    return {92 + 150 * float(index % kInARow), index < kInARow ? 627.f : 424.f};
}

const SHeroBaseData *heroOf(const SNetDropLottery &award) {
    return award.kind == AwardHero ? CGameDataManager::getInstance().GetBaseHeroData(award.id) : nullptr;
}

// A hero whom the player had already has come as souls. The name is hidden while it flies.
ui::ImageView *createCard(const SNetDropLottery &award) {
    auto *card = ui::ImageView::create();
    auto *name = ui::Label::create();
    name->setFontSize(25);
    name->setFitWidth(140);
    name->setPosition({0, -78});
    name->setVisible(false);
    card->addChild(name, 0, kNameTag);
    if (const SHeroBaseData *hero = heroOf(award); hero && award.isOwned) {
        setGoodsIcon(card, name, AwardHeroDebris, award.id, hero->duplicateFragments);
        setAwardQualityFrame(card, 1);
    } else {
        setGoodsIcon(card, name, award.kind, award.id, award.count);
    }
    addAwardStarIcons(card, 0);
    return card;
}

// He has a page of his own, and his card doesn't stay.
bool isOneHero(const std::vector<SNetDropLottery> &awards) {
    return awards.size() == 1 && heroOf(awards.front());
}

void unfold(ui::Widget &ground, float seconds) {
    ground.setVisible(true);
    ground.setScale(0.1f);
    ground.runAction(CCScaleTo::create(seconds, 1));
}

} // namespace

CCallHeroFirstStatgeAnimationLayer *CCallHeroFirstStatgeAnimationLayer::getInstance() {
    return isOpen() ? instance() : createObject<CCallHeroFirstStatgeAnimationLayer>();
}

bool CCallHeroFirstStatgeAnimationLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/hero_call_animation.json", kSummoningPriority))
        return false;
    m_table = find("cards");
    return true;
}

void CCallHeroFirstStatgeAnimationLayer::StartCallAnimation(std::vector<SNetDropLottery> awards) {
    constexpr float kGateOpensAt = 0.6f; // of the effect's length
    m_cards = std::move(awards);
    // An empty list would become one default award here, which is why at least one must be passed.
    if (m_cards.size() != kTen)
        m_cards.resize(1);
    m_next = 0;
    if (CCallOnePreviewLayer::isOpen()) // when it closes, the show that is interrupted would go on beside this one
        CCallOnePreviewLayer::instance()->removeFromParentAndCleanup(true);
    // The table also runs the timers, so this drops steps still waiting from an earlier show;
    // otherwise two rounds would run at once.
    m_table->stopAllActions();
    m_table->removeAllChildren();
    for (const char *ground : {"one", "ten"})
        find(ground)->setVisible(false);
    find("gate")->setVisible(false);
    find("onward")->setVisible(false);
    // A new layer from getInstance has no parent yet; one that is still open stays where it is.
    if (!getParent())
        Game::CRootScene::getInstance()->Add2ndNodeChild(this);

    PushSoundEffectMsg(kSummonSound);
    m_effect.show(find("effect"), 0, kSummonedEffect, kGate);
    // If the effect lasts 2 seconds, the cards start at 1.2 and the effect goes at 2. Without an
    // armature both delays are 0, and the cards still fly.
    const float seconds = m_effect.armature() ? m_effect.armature()->GetArmatureTotalTime() : 0;
    callAfter(m_table, seconds * kGateOpensAt, [this] { StartFlyCards(); });
    callAfter(m_table, seconds, [this] { m_effect.remove(); });
}

void CCallHeroFirstStatgeAnimationLayer::StartFlyCards() {
    find("gate")->setVisible(true); // it stays when that of the effect fades
    FlyNextCard();
}

void CCallHeroFirstStatgeAnimationLayer::FlyNextCard() {
    const bool isTen = m_cards.size() == kTen;
    const float seconds = isTen ? 0.1f : 0.2f;
    if (m_next == 0 && !isOneHero(m_cards))
        unfold(*find(isTen ? "ten" : "one"), seconds);
    ui::ImageView *card = createCard(m_cards[m_next]);
    card->setPosition(kGate);
    card->setScale(0.1f);
    m_table->addChild(card);
    // Growing, turning and moving run together, and the arrival is reported after them. CCMoveBy
    // takes a distance, so the gate is subtracted from the target: for a single card 392 - 375 =
    // 17 and 627 - 869 = -242.
    card->runAction(CCSequence::create(
        CCSpawn::create(CCScaleTo::create(seconds, 1), CCRotateBy::create(seconds, 360),
                        CCMoveBy::create(seconds, placeOfCard(isTen ? m_next : kSinglePlace) - kGate)),
        callAction([this, card] { OnCardArrived(card); })));
}

void CCallHeroFirstStatgeAnimationLayer::OnCardArrived(ui::ImageView *card) {
    find(kNameTag, card)->setVisible(true);
    // m_next moves on before the next step is chosen, since ShowNextCardOrFinish compares it with
    // the number of cards: after the tenth it is 10, and the show ends.
    const SNetDropLottery award = m_cards[m_next++];
    const SHeroBaseData *hero = heroOf(award);
    CCallOnePreviewLayer *preview = hero ? CCallOnePreviewLayer::getInstance() : nullptr;
    if (!preview)
        return ShowNextCardOrFinish();
    // The callback asks for the open instance instead of capturing this, because the layer may be
    // gone when the preview calls back.
    preview->updateCallHeroInfo(hero, award.isOwned, [] {
        if (isOpen())
            instance()->ShowNextCardOrFinish();
    });
}

void CCallHeroFirstStatgeAnimationLayer::ShowNextCardOrFinish() {
    if (m_next < m_cards.size())
        return FlyNextCard();
    // Has to be asked before the clear, as it reads the cards.
    const bool isSeen = isOneHero(m_cards);
    m_cards.clear();
    if (isSeen)
        return leave();
    find("onward")->setVisible(true);
    awaitGlance();
}

// Both endings come through here, the touch and the single hero, so the guide can move on either
// way.
void CCallHeroFirstStatgeAnimationLayer::leave() {
    close();
    nextGuideStepIfTriggerIn({kAfterGoldSummonTrigger, kAfterDiamondSummonTrigger});
}

void CCallHeroFirstStatgeAnimationLayer::ccTouchEnded(CCTouch *, CCEvent *) {
    if (m_cards.empty())
        leave();
}

} // namespace Dunmarrow
