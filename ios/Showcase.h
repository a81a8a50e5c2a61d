#pragma once

#include "engine/input/CCTextFieldTTF.h"
#include "engine/nodes/CCLayer.h"
#include "engine/nodes/CCScene.h"
#include "engine/particles/CCParticleSystemQuad.h"

// What `./play` opens until there is a game: the engine's pictures, texts and motions on one page. A finger draws a
// trail of sparks; a tap on the line below opens it for typing.
class Showcase : public orvel2d::CCLayer {
public:
    static orvel2d::CCScene *create();

    bool init() override;
    bool ccTouchBegan(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void ccTouchMoved(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

private:
    void addPortraits();
    void addSparks();

    orvel2d::StrongRef<orvel2d::CCTextFieldTTF> m_field;
    orvel2d::StrongRef<orvel2d::CCParticleSystemQuad> m_sparks;
};
