#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "Classes/UI/Shared/ScreenEffects.h"

#include <vector>

enum RewardAnimation { kChestAnimation = 1, kGoldRainAnimation = 2 };

// Something has been given. While one plays, a second is of the first one's kind.
void playRewardAnimation(int kind);
// The chest, and then the preview of these heroes. ReadAwardItems leads here by itself.
void showRewardItems(const std::vector<Dunmarrow::GameNet::SShowRaiseHero> &heroes);

namespace Dunmarrow {

// One effect over the whole screen, during which nothing can be touched.
class CRewardAnimationLayer : public CFilterLayer, public SingleInstance<CRewardAnimationLayer> {
public:
    static CRewardAnimationLayer *create() { return orvel2d::createObject<CRewardAnimationLayer>(); }
    bool init() override;

    void SetTxId(int kind);
    void addHeroes(const std::vector<GameNet::SShowRaiseHero> &heroes);
    void PlayAnimation(); // the first that ends closes the layer

private:
    void OnAnimationMovement(); // the effect has ended

    int m_effect = 0;
    std::vector<GameNet::SShowRaiseHero> m_heroes;
    ScreenEffects m_effects;
};

} // namespace Dunmarrow
