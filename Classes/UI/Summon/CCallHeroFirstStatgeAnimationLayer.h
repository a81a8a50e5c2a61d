#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <vector>

namespace Dunmarrow {

// The show of a summon: the gate rises, and one card after the other flies out of it. A hero takes the stage before
// the next card comes. Until the last has landed no touch does anything; then one closes it.
class CCallHeroFirstStatgeAnimationLayer : public CFilterLayer,
                                           public SingleInstance<CCallHeroFirstStatgeAnimationLayer> {
public:
    static CCallHeroFirstStatgeAnimationLayer *getInstance(); // the open one, or a new one; null without its layout
    bool init() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    // Ten awards are ten cards; of any other number, at least one, only the first is shown.
    void StartCallAnimation(std::vector<GameNet::SNetDropLottery> awards);

private:
    void StartFlyCards();
    void FlyNextCard();
    void OnCardArrived(orvel2d::ui::ImageView *card);
    void ShowNextCardOrFinish();
    void leave();

    std::vector<GameNet::SNetDropLottery> m_cards; // empty when the show is over
    std::size_t m_next = 0;
    orvel2d::ui::Widget *m_table = nullptr; // holds the cards, and keeps the time
    EffectFigure m_effect;
};

} // namespace Dunmarrow
