#pragma once

#include "engine/nodes/CCLayer.h"

namespace orvel2d {
class CCLabelTTF;
}

// A short message in the middle of the screen, above all else. It unrolls, stays until it can have been read and goes
// by itself.
void ShowTipsMessage(const char *text);

namespace Dunmarrow {

class CTipsLayer : public orvel2d::CCLayer {
public:
    static CTipsLayer *create() { return orvel2d::createObject<CTipsLayer>(); }
    bool init() override;

    void SetTipsText(const char *text); // and begins

    void onEnter() override;
    void onExit() override;
    void update(float dt) override;

private:
    enum Stage { kWaiting, kOpening, kHolding, kClosing, kRemoving };
    void enter(Stage stage);

    orvel2d::CCLabelTTF *m_label = nullptr;
    float m_elapsed = 0; // in this stage
    float m_holdSeconds = 0;
    Stage m_stage = kWaiting;
};

} // namespace Dunmarrow
