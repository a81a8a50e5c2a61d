#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/SingleInstance.h"

// The bar at the foot of most full-screen interfaces. There is one, and the interface on screen has it: it takes it as
// the last step of its `onEnter` and lets go of it in its `onExit`.
void attachMainBottomLayer(orvel2d::CCNode *screen);
void detachMainBottomLayer();

namespace Dunmarrow {

// The ways to the six main places of the game. That of the place where the player is looks different.
class CMainBottomLayer : public CGameBaseLayer, public SingleInstance<CMainBottomLayer>, public Data::CPlayerObserver {
public:
    static CMainBottomLayer *create() { return orvel2d::createObject<CMainBottomLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void SetLayerTouchEnabled(bool enabled) override;

    void RefreshActivityRedPoint();
    void RefreshSpriteRedPoint(); // the line-up has a free place, and there is a hero for it
    void RefreshCallRedPoint();   // a summon is free, and the bag has room for what it may bring

    void onLevelSet(bool) override { RefreshSpriteRedPoint(); }

private:
    void onSecond(float); // heroes and pieces come on many pages, and not all tell the bar

    orvel2d::ui::ImageView *m_eventCopyDot = nullptr;
    orvel2d::ui::ImageView *m_deckDot = nullptr;
    orvel2d::ui::ImageView *m_summonDot = nullptr;
};

} // namespace Dunmarrow
