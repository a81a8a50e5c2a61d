/*
 * Plays one effect over the screen, then passes on the heroes gathered meanwhile and closes. Both
 * free functions get their layer from openLayer, so an award that comes while the effect runs adds
 * its heroes to the same list and starts its effect on the same layer. The first effect to end
 * runs OnAnimationMovement, which empties that list into the preview for all of them.
 */
#include "Classes/UI/Shared/CRewardAnimationLayer.h"

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shared/CCallOnePreviewLayer.h"

using namespace Dunmarrow;

namespace {

// The kind is used just when the layer is made. One that is already open keeps the effect it began
// with.
CRewardAnimationLayer *openLayer(int kind) {
    if (!CRewardAnimationLayer::isOpen()) {
        CRewardAnimationLayer *layer = CRewardAnimationLayer::create();
        layer->SetTxId(kind);
        Game::CRootScene::getInstance()->Add1stNodeChild(layer);
    }
    return CRewardAnimationLayer::instance();
}

struct : Data::CPlayerObserver {
    void onHeroesAwarded(const HeroAwards &heroes) override { showRewardItems(heroes); }
} s_presenter;

} // namespace

void playRewardAnimation(int kind) {
    openLayer(kind)->PlayAnimation();
}

void showRewardItems(const std::vector<GameNet::SShowRaiseHero> &heroes) {
    CRewardAnimationLayer *layer = openLayer(kChestAnimation);
    layer->addHeroes(heroes);
    layer->PlayAnimation();
}

namespace Dunmarrow {

bool CRewardAnimationLayer::init() {
    m_popupPriority = kRewardAnimationPriority;
    m_effect = kChestEffect;
    return CFilterLayer::init();
}

// Any kind but the gold rain keeps the chest effect that init has set, so this must come after
// create.
void CRewardAnimationLayer::SetTxId(int kind) {
    if (kind == kGoldRainAnimation)
        m_effect = kGoldRainEffect;
}

void CRewardAnimationLayer::addHeroes(const std::vector<GameNet::SShowRaiseHero> &heroes) {
    m_heroes.insert(m_heroes.end(), heroes.begin(), heroes.end());
}

void CRewardAnimationLayer::PlayAnimation() {
    PushSoundEffectMsg(kRewardSound);
    m_effects.play(this, m_effect, {.position = {384, 640}}, [this] { OnAnimationMovement(); });
}

// The heroes go to the preview before close, as the list belongs to this layer. With no preview
// open they are not shown, and the layer still closes.
void CRewardAnimationLayer::OnAnimationMovement() {
    m_effects.clear();
    if (!m_heroes.empty())
        if (CCallOnePreviewLayer *preview = CCallOnePreviewLayer::getInstance())
            preview->ShowHeroList(m_heroes);
    close();
}

} // namespace Dunmarrow
