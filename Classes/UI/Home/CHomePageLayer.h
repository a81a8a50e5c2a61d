#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"
#include "extensions/Studio/GUI/ScrollView.h"

namespace Dunmarrow {

// Where the player comes back to between all that he does: his own figure before the lit gate, and all the bars. The
// land behind is wider than the screen and follows the finger. The figure has something to say when it is touched.
class CHomePageLayer : public CGameBaseLayer, public SingleInstance<CHomePageLayer> {
public:
    static CHomePageLayer *create() { return orvel2d::createObject<CHomePageLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;

    // Popups that move their own content switch it off while they are open.
    void setScrollViewTouchEnable(bool enabled) { m_scrollView->setTouchEnabled(enabled); }

private:
    void buildBackground();
    void buildRole();
    void ShowArmature();
    void OnShow();
    void ShowImageNotice();
    void OnRoleTouched();

    orvel2d::ui::ScrollView *m_scrollView = nullptr;
    orvel2d::ui::ImageView *m_background = nullptr;
    orvel2d::ui::ImageView *m_bubble = nullptr;
    orvel2d::ui::Label *m_talk = nullptr;
    float m_bubbleTime = 0; // seconds that it has been shown
    EffectFigure m_role;
    EffectFigure m_hills;
};

} // namespace Dunmarrow
