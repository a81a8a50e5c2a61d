#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

// The way to all that is not part of the play: notices, the player's own page, letters, the handbook, settings.
class CMenuLayer : public CFilterLayer, public SingleInstance<CMenuLayer>, public Data::CPlayerObserver {
public:
    static CMenuLayer *create() { return orvel2d::createObject<CMenuLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void SetLayerTouchEnabled(bool enabled) override;

    void SetPresentRedPoint(bool isShown);
    void onGiftsChanged() override;

private:
    void onMenuTap(const char *name, std::function<void()> action);

    orvel2d::ui::ImageView *m_presentDot = nullptr;
};

} // namespace Dunmarrow
