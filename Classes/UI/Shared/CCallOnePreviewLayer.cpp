/*
 * Presents new heroes one by one from a queue. updateCallHeroInfo and ShowHeroList fill the queue
 * through begin, and showNextOrClose takes the front hero, or closes and calls back when none is
 * left; a touch leads there again. The layer joins the scene only when there is a hero to show, so
 * getInstance may hand out one that has no parent yet.
 */
#include "Classes/UI/Shared/CCallOnePreviewLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shared/Animations.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"

using namespace orvel2d;

namespace Dunmarrow {

static constexpr float kSpinSeconds = 0.5f;

CCallOnePreviewLayer *CCallOnePreviewLayer::getInstance() {
    return isOpen() ? instance() : createObject<CCallOnePreviewLayer>();
}

bool CCallOnePreviewLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/callonelayer.json", kHeroPreviewPriority))
        return false;
    m_facts = find(7);
    m_souls = find(11);
    m_podium = find(5);
    m_nameCard = HeroNameCard(m_facts, 3, 1, 221);
    m_light.show(find(14), 0, kHeroLightEffect, {384, 700});
    return true;
}

void CCallOnePreviewLayer::onExit() {
    RemoveEffects();
    Data::CPlayer::getInstance().AutoPutHeroOnDeck();
    CFilterLayer::onExit();
}

void CCallOnePreviewLayer::ccTouchEnded(CCTouch *, CCEvent *) {
    showNextOrClose();
}

// A null hero makes an empty queue, which leads begin straight to closing, so `then` is still
// called.
void CCallOnePreviewLayer::updateCallHeroInfo(const SHeroBaseData *hero, bool isOwned, Then then) {
    begin(hero ? std::deque<NewHero>{{hero, isOwned}} : std::deque<NewHero>{}, std::move(then));
}

// Awards of other kinds and heroes without a table row are skipped. If none remains, `then` is
// dropped uncalled and a preview that is running goes on undisturbed. The span is read only during
// the call.
void CCallOnePreviewLayer::ShowHeroList(Awards awards, Then then) {
    std::deque<NewHero> heroes;
    for (const GameNet::SShowRaiseHero &award : awards)
        if (award.kind == GameNet::AwardHero)
            if (const SHeroBaseData *base = CGameDataManager::getInstance().GetBaseHeroData(award.id))
                heroes.push_back({base, award.isOwned != 0});
    if (!heroes.empty())
        begin(std::move(heroes), std::move(then));
}

// The new queue replaces the old one, so heroes still waiting there are not shown.
void CCallOnePreviewLayer::begin(std::deque<NewHero> heroes, Then then) {
    m_waiting = std::move(heroes);
    if (then) // else whoever waits for it to close still does
        m_then = std::move(then);
    showNextOrClose();
}

void CCallOnePreviewLayer::showNextOrClose() {
    RemoveEffects();
    if (m_waiting.empty()) {
        // Taken out of the member before close(), so that it can be called even if close() frees
        // the layer, and cannot be called twice.
        const Then then = std::exchange(m_then, {});
        close();
        if (then)
            then();
        return;
    }
    // True for the first hero; the later ones reuse the layer where it already is.
    if (!getParent())
        Game::CRootScene::getInstance()->Add1stNodeChild(this);
    const NewHero hero = m_waiting.front();
    m_waiting.pop_front();
    PushSoundEffectMsg(hero.base->soundId);
    showFacts(hero);
    spinIn(hero.base->icon);
    PushSoundEffectMsg(kPreviewSound);
}

void CCallOnePreviewLayer::showFacts(const NewHero &hero) {
    const SHeroBaseData &base = *hero.base;
    m_nameCard.show(base);
    // Each pair is the tag of a label within m_facts and the number it gets. The two properties
    // are those of level 1.
    for (const auto &[tag, value] : {std::pair{2, base.GetBaseBattleValue()},
                                     {4, base.GetFirstPropValueByLvl(1)},
                                     {5, base.GetSecondPropValueByLvl(1)},
                                     {9, base.displayNumber}})
        find<ui::Label>(tag, m_facts)->setText(std::to_string(value));
    find<ui::Label>(2, find(15))->setText(base.description);
    m_souls->setVisible(hero.isOwned);
    // showSouls splits the number into digits by division and expects no negative one, hence the
    // floor of 0.
    if (hero.isOwned)
        showSouls(std::max(base.duplicateFragments, 0));
}

// Builds the number from two digit pictures, the last two digits of the count: 37 gives 37 / 10 %
// 10 = 3 and 37 % 10 = 7. Below 10 the tens are hidden.
void CCallOnePreviewLayer::showSouls(int count) {
    constexpr char kDigit[] = "json/texture/pic/sz/pic_shuzi10_%03d.png";
    auto *tens = find<ui::ImageView>(1, m_souls);
    auto *units = find<ui::ImageView>(2, m_souls);
    tens->setVisible(count >= 10);
    tens->loadTexture(formatString(kDigit, count / 10 % 10));
    units->loadTexture(formatString(kDigit, count % 10));
    units->setPositionX(count <= 10 ? 215 : 225);
}

// The time is kept by the podium, so that a missing figure or effect holds nobody up.
void CCallOnePreviewLayer::spinIn(int figure) {
    if (CCNode *armature = showHeroArmatureInWidget(m_podium, figure, kFeetBelow, 1)) {
        armature->setScale(0.1f);
        // Grows from a tenth to full size while it makes two full turns, 720 degrees, both in the
        // same half second.
        armature->runAction(CCSpawn::create(CCScaleTo::create(kSpinSeconds, 1), CCRotateBy::create(kSpinSeconds, 720)));
    }
    // The sparks wait until the spin is over. The call hangs on the podium, where RemoveEffects
    // can stop it.
    callAfter(m_podium, kSpinSeconds, [this] { m_sparkle.show(m_layout, 100, kHeroSparksEffect, {384, 850}); });
    awaitGlance(kSpinSeconds);
}

// Stopping the podium's actions also cancels the sparks that spinIn has scheduled, so those of one
// hero cannot burst over the next or after the layer has left.
void CCallOnePreviewLayer::RemoveEffects() {
    m_sparkle.remove();
    m_podium->stopAllActions();
    m_podium->removeAllNodes();
}

} // namespace Dunmarrow
